namespace Wardens.Game;

/// <summary>Base class of the component that runs a scene.</summary>
public abstract class znSceneBase : Component
{
    /// <summary>False in scenes that ignore how long the player was away.</summary>
    public virtual bool CanPause => true;

    /// <summary>Lets go of all that belongs to the scene. It runs before the change and once more when the scene is destroyed.</summary>
    public virtual void Clear()
    {
        znCoroutineRunner.Clear();
        znCharacterManager.Instance.Clear();
        znProjectileManager.Instance.Clear();
        znEffectManager.Instance.Clear();
        Ui.Clear();
        znSoundManager.Instance.Clear();
        znFindTargetTable.Instance.ClearIndicator();
    }

    /// <summary>Somewhere on the field.</summary>
    public virtual Vector3 GetRandomPosition() => default;

    public virtual Vector3 GetRandomPosition(Vector3 centerPos, float radius) => default;

    protected override void Created() => znGlobalObject.SetScene(this);

    protected override void Destroyed() => Clear();
}
