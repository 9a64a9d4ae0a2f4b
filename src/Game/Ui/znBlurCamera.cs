namespace Wardens.Game;

/// <summary>Freezes and blurs the world behind a panel.</summary>
public sealed class znBlurCamera
{
    public void Enable(bool isEnable) => App.Current.Renderer.Resting = isEnable;
}
