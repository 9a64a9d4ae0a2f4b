namespace Wardens.Game;

/// <summary>Lets an arrow spring after the pointer while it is dragged. Nothing in the game leads here; it opens by its name.</summary>
public sealed class BattleScene_Projectile : znSceneBase
{
    [Child("Camera")] Camera _camera;
    [Child("ProjectileObject")] znSpringMove _spring;

    protected override void Update()
    {
        var input = App.Current.Input;
        if (input.IsDown) _spring.SetTargetPos(_camera.ToWorld(input.Position));
    }
}
