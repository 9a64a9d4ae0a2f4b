namespace Wardens.Game;

/// <summary>Lets the world rest, soft and still, behind a panel.</summary>
public sealed class znBlurCamera
{
    public void Enable(bool isEnable) => App.Current.Renderer.Resting = isEnable;
}
