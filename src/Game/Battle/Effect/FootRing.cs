namespace Wardens.Game;

/// <summary>The ring under an actor's feet. It widens for a moment when a battle begins, and with each cast.</summary>
public sealed class FootRing : Component
{
    /// <summary>How long that takes, and how much wider it gets.</summary>
    const float Time = 0.2f, Growth = 24 / 46f;

    Vector3 _size;
    Job _widens;
    Action<float> _widen = null!;

    public void Widen()
    {
        if (!ActiveInTree || Entrance.IsMotionReduced) return;
        _widens.Stop();
        _widens = Run(Tween.Run(Time * 2, Ease.Linear, _widen));
    }

    protected override void Created() => (_size, _widen) = (Node.Scale, Swell);

    protected override void Deactivated() => Node.Scale = _size;

    void Swell(float part) => Node.Scale = _size * (1 + Growth * MathF.Sin(part * MathF.PI));
}
