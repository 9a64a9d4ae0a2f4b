namespace Wardens.Game;

/// <summary>Softens the world behind a panel.</summary>
public sealed class znBlurCamera
{
    public void Enable(bool isEnable)
    {
    }
}
