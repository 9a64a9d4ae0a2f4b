namespace Wardens.Engine;

/// <summary>How something of the interface comes and goes.</summary>
public enum EntranceKind
{
    /// <summary>A message box: grows a little too far and settles.</summary>
    Box,

    /// <summary>A whole screen: slides in from the right.</summary>
    Screen,
}

/// <summary>Animates its node each time it is switched on, and fades out a box when it is switched off.</summary>
public sealed class Entrance : Component
{
    const float GoingTime = 0.12f;

    Job _job;
    float _slid;
    double _left;

    /// <summary>The player wants less motion: everything only fades.</summary>
    public static bool IsMotionReduced { get; set; }

    public EntranceKind Kind { get; set; }

    protected override void Activated()
    {
        _job.Stop();
        _job = Run(App.Current.Renderer.IsHeld ? ComeLater() : Come());
    }

    /// <summary>Comes in once the pictures of a new screen are there.</summary>
    IEnumerator<Wait> ComeLater()
    {
        yield return Wait.Until(static () => !App.Current.Renderer.IsHeld);
        yield return Wait.For(Come());
    }

    IEnumerator<Wait> Come() => Kind switch
    {
        EntranceKind.Box => Tween.Run(0.18f, Ease.Linear, t => Show(Math.Min(1, t * 2), 0.92f + 0.08f * Pop(t), 0), real: true),
        _ => Tween.Run(0.22f, Ease.OutCubic, t => Show(t, 1, 32 * (1 - t)), real: true),
    };

    /// <summary>To the rest of the game the node is off at once; only its picture fades out.</summary>
    protected override void Deactivated()
    {
        _job.Stop();
        Show(1, 1, 0);
        if (Kind == EntranceKind.Screen || App.Current.Renderer is not { IsVisible: true, IsCovered: false }) return;
        _left = App.Current.Clock.RealNow;
        App.Current.Renderer.Leaving.Add(this);
    }

    /// <summary>Shows the next step of fading out; false when that has ended.</summary>
    internal bool Fade()
    {
        var time = (float)(App.Current.Clock.RealNow - _left) / GoingTime;
        if (IsDestroyed || ActiveInTree) return false;
        var isSeen = time < 1;
        var part = isSeen ? Tween.At(Ease.InQuad, time) : 0;
        Show(1 - part, 1 - 0.08f * part, 0);
        return isSeen;
    }

    /// <summary>Overshoots by half of the distance, which makes a box 4 % too large for a moment.</summary>
    static float Pop(float time)
    {
        const float Swing = 4.9f;
        var left = time - 1;
        return 1 + left * left * ((Swing + 1) * left + Swing);
    }

    void Show(float opacity, float scale, float slide)
    {
        Node.GetOrAdd<Veil>().Entered = opacity;
        if (IsMotionReduced) (scale, slide) = (1, 0);
        Node.Scale = new Vector3(scale, scale, 1);
        if (slide == _slid) return;
        Node.Position += new Vector3(slide - _slid, 0, 0);
        _slid = slide;
    }
}

/// <summary>Lets a light swell and fade like a breath, each in its own time.</summary>
public sealed class Breath : Component
{
    const float Seconds = 2.4f, Swell = 0.04f;

    internal override void Animate()
    {
        if (Entrance.IsMotionReduced) return;
        var time = App.Current.Clock.RealNow / Seconds + Serial * 0.37;
        var scale = 1 + Swell * MathF.Sin((float)(time % 1) * MathF.Tau);
        Node.Scale = new Vector3(scale, scale, 1);
    }
}

/// <summary>Lets its node float gently up and down.</summary>
public sealed class Floating : Component
{
    const float Seconds = 1.6f, Height = 3;

    float _risen;

    internal override void Animate()
    {
        if (Entrance.IsMotionReduced) return;
        var risen = Height * MathF.Sin((float)(App.Current.Clock.RealNow / Seconds % 1) * MathF.Tau);
        Node.Position += new Vector3(0, risen - _risen, 0);
        _risen = risen;
    }
}

/// <summary>Lets a ring grow from its place and fade, again and again.</summary>
public sealed class Ripple : Component
{
    const float Seconds = 1.8f, Growth = 0.28f;

    internal override void Animate()
    {
        var time = Entrance.IsMotionReduced ? 0 : (float)((App.Current.Clock.RealNow / Seconds + Serial * 0.37) % 1);
        var grown = 1 + Growth * Tween.At(Ease.OutQuad, time);
        Node.Scale = new Vector3(grown, grown, 1);
        Node.GetOrAdd<Veil>().Opacity = 1 - time;
    }
}
