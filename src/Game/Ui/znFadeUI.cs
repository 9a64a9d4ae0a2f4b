namespace Wardens.Game;

/// <summary>Covers the whole screen and uncovers it again. It keeps its pace whatever the game's is.</summary>
public sealed class znFadeUI : Component
{
    Image bg = null!;
    Job _co;

    /// <summary>Covers, calls, and uncovers.</summary>
    public void Run(float time, Action? cb, Action? endCB) => Start(C_RunFade(time, cb, endCB));

    /// <summary>Covers, waits for a task, and uncovers.</summary>
    public void Run(float time, Func<IEnumerator<Wait>> cb, Action? endCB) => Start(C_RunFadeTask(time, cb, endCB));

    public void FadeIn(float time, Action? endCB) => Start(C_RunIn(time, endCB));

    protected override void Created()
    {
        bg = Node.Get<Image>()!;
        Node.Active = false;
    }

    void Start(IEnumerator<Wait> fade)
    {
        Node.Active = true;
        _co.Stop();
        _co = Run(fade);
    }

    IEnumerator<Wait> C_RunFade(float time, Action? cb, Action? endCB)
    {
        yield return Wait.For(C_RunOut(time));
        cb?.Invoke();
        yield return Wait.For(C_RunIn(time, endCB));
    }

    IEnumerator<Wait> C_RunFadeTask(float time, Func<IEnumerator<Wait>> cb, Action? endCB)
    {
        yield return Wait.For(C_RunOut(time));
        yield return Wait.For(cb());
        yield return Wait.For(C_RunIn(time, endCB));
    }

    IEnumerator<Wait> C_RunOut(float time)
    {
        bg.Catches = true;
        return Tween.Run(time, Ease.Linear, Cover, real: true);
    }

    IEnumerator<Wait> C_RunIn(float time, Action? endCB)
    {
        // Whoever knows the way need not wait for the light.
        bg.Catches = false;
        yield return Wait.For(Tween.Run(time, Ease.Linear, part => Cover(1 - part), real: true));
        Node.Active = false;
        endCB?.Invoke();
    }

    void Cover(float part) => bg.Color = bg.Color with { A = (byte)(part * 255) };
}
