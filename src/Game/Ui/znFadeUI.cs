namespace Wardens.Game;

/// <summary>Covers the whole screen and uncovers it again, in real time, at any speed of the game.</summary>
/// <remarks>Tasks that are added while the screen is covered run before it is uncovered, so that no fade cuts off the task of another.</remarks>
public sealed class znFadeUI : Component
{
    /// <summary>Longest time in real seconds that the screen stays dark while pictures are still missing.</summary>
    const double MaxDarkSeconds = 2;

    readonly Queue<Func<IEnumerator<Wait>>> _behind = [];
    Image bg = null!;
    Job _co;
    Action? _ended;

    /// <summary>True while the screen turns dark or is dark. Nothing below can be pressed then.</summary>
    public bool isCovering { get; private set; }

    /// <summary>Covers, calls, and uncovers.</summary>
    public void Run(float time, Action? cb, Action? endCB)
    {
        Run(time, Call, endCB);

        IEnumerator<Wait> Call()
        {
            cb?.Invoke();
            yield break;
        }
    }

    /// <summary>Covers, waits for a task, and uncovers.</summary>
    public void Run(float time, Func<IEnumerator<Wait>> cb, Action? endCB)
    {
        _behind.Enqueue(cb);
        _ended += endCB;
        if (!isCovering) Start(C_RunFade(time));
    }

    /// <param name="from">How dark it begins; a change of screens would flicker if it began with black. A screen that is darker already goes on from there.</param>
    /// <param name="free">Height at the top that stays uncovered.</param>
    public void FadeIn(float time, Action? endCB, float from = 1, float free = 0)
    {
        _ended += endCB;
        if (isCovering) return;
        if (Node.Active && bg.Color.A / 255f is var dark && dark > from) (from, free) = (dark, 0);
        Start(C_RunIn(time, from, free));
    }

    protected override void Created()
    {
        bg = Node.Get<Image>()!;
        Node.Active = false;
    }

    protected override void Deactivated() => App.Current.Renderer.IsCovered = false;

    void Start(IEnumerator<Wait> fade)
    {
        Node.Active = true;
        _co.Stop();
        _co = Run(fade);
    }

    IEnumerator<Wait> C_RunFade(float time)
    {
        isCovering = bg.Catches = true;
        Node.Rect!.OffsetMax = default;
        try
        {
            yield return Wait.For(Tween.Run(time, Ease.Linear, Cover, real: true));
            while (_behind.TryDequeue(out var task)) yield return Wait.For(task());
            isCovering = false;
        }
        finally
        {
            // When something fails behind the cover, the player is not left in the dark.
            if (isCovering)
            {
                _behind.Clear();
                _ended = null;
                Node.Active = isCovering = false;
            }
        }
        yield return Wait.For(C_RunIn(time));
    }

    IEnumerator<Wait> C_RunIn(float time, float from = 1, float free = 0)
    {
        // Players who know the way can press before the screen is light again.
        bg.Catches = false;
        Node.Rect!.OffsetMax = new(0, -free);
        if (from == 1)
        {
            // Only when a scene is drawn for the first time does it turn out which pictures are missing.
            Cover(1);
            var begun = App.Current.Clock.Frame;
            yield return Wait.NextFrame;
            yield return Wait.NextFrame;
            var end = App.Current.Clock.RealNow + MaxDarkSeconds;
            yield return Wait.Until(() => App.Current.Renderer.IsWholeAfter(begun) || App.Current.Clock.RealNow > end);
        }
        yield return Wait.For(Tween.Run(time, Ease.Linear, part => Cover(from * (1 - part)), real: true));
        Node.Active = false;
        var ended = _ended;
        _ended = null;
        ended?.Invoke();
    }

    void Cover(float part)
    {
        bg.Color = bg.Color with { A = (byte)(part * 255) };
        App.Current.Renderer.IsCovered = part == 1;
    }
}
