namespace Wardens.Game;

/// <summary>A lantern that swings while the game waits for an answer. Short waits pass without it.</summary>
public sealed class MiniLoading : Component
{
    const float ShowDelay = 0.4f, Swing = 14, Seconds = 1.6f;

    [Child] Node Lantern;

    Image _cover = null!;

    protected override void Created() => _cover = Node.Get<Image>()!;

    protected override void Activated()
    {
        Lantern.Active = false;
        Run(Appear());
    }

    protected override void Update()
    {
        Lantern.Angle = Swing * (float)Math.Sin(App.Current.Clock.RealNow / Seconds % 1 * Math.Tau);
        // A question that comes meanwhile can be answered.
        _cover.Catches = !Ui.IsMessageBox();
    }

    IEnumerator<Wait> Appear()
    {
        yield return Wait.RealSeconds(ShowDelay);
        Lantern.Active = true;
    }
}
