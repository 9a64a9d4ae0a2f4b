namespace Wardens.Game;

/// <summary>Covers the whole screen and uncovers it again. It keeps its pace whatever the game's is.</summary>
/// <remarks>What is asked of it while the screen is covered happens in the same darkness, so that no fade cuts off what another one was for.</remarks>
public sealed class znFadeUI : Component
{
    /// <summary>So long it stays dark at the most while pictures are still to come.</summary>
    const double Patience = 2;

    readonly Queue<Func<IEnumerator<Wait>>> _behind = [];
    Image bg = null!;
    Job _co;
    Action? _ended;

    /// <summary>The screen goes dark, or is. Nothing that lies below can be reached.</summary>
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

    /// <param name="from">How dark it begins; from black to light a change of screens would blink. What is darker already goes on from there.</param>
    /// <param name="free">So much stays uncovered at the top.</param>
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
        // Whoever knows the way need not wait for the light.
        bg.Catches = false;
        Node.Rect!.OffsetMax = new(0, -free);
        if (from == 1)
        {
            // The first picture of a scene tells what it lacks.
            Cover(1);
            var begun = App.Current.Clock.Frame;
            yield return Wait.NextFrame;
            yield return Wait.NextFrame;
            var end = App.Current.Clock.RealNow + Patience;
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
