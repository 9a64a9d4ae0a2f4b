namespace Wardens.Game;

/// <summary>Work that was scheduled for code without a component of its own.</summary>
public sealed class znCoroutineObject : Component
{
    internal Job _co;

    /// <summary>Ends the work; harmless when it has ended already.</summary>
    public void OnClear() => _co.Stop();
}

/// <summary>Schedules work for code without a component of its own. A change of scene ends all of it.</summary>
public static class znCoroutineRunner
{
    static Node? _go_corouine;

    /// <summary>Calls back after some seconds.</summary>
    public static znCoroutineObject SetCoroutine(float delay, Action cb, bool real_time = false) => Once(real_time ? Wait.RealSeconds(delay) : Wait.Seconds(delay), cb);

    /// <summary>Calls back as soon as the condition holds, which may be at once.</summary>
    public static znCoroutineObject SetCoroutine(Func<bool> condition, Action cb) => Once(Wait.Until(condition), cb);

    /// <summary>Calls back after a number of frames; with 0 at once.</summary>
    public static znCoroutineObject SetCoroutineFrameCount(int skipCount, Action cb) => Begin(co => Frames(co, skipCount, cb));

    /// <summary>Calls back again and again until it is cleared.</summary>
    public static znCoroutineObject SetCoroutineRepeat(float delay, float repeat_time, Action cb) => Begin(_ => Repeat(Wait.Seconds(delay), Wait.Seconds(repeat_time), cb));

    public static znCoroutineObject SetCoroutineRepeatRealTime(float delay, float repeat_time, Action cb) =>
        Begin(_ => Repeat(Wait.RealSeconds(delay), Wait.RealSeconds(repeat_time), cb));

    public static Job RunCoroutine(IEnumerator<Wait> body) => Begin(_ => body)._co;

    /// <summary>Slows the game down for some real seconds. If it is paused when they end, normal speed returns after the pause.</summary>
    public static Job SetTimeSlow(float time, float speed, Action? finish_cb = null) => RunCoroutine(TimeSlow(time, speed, finish_cb));

    public static void Clear()
    {
        if (!_go_corouine) return;
        foreach (var co in _go_corouine.GetAll<znCoroutineObject>()) Clear(co);
    }

    public static void Clear(znCoroutineObject co)
    {
        co.OnClear();
        co.Destroy();
    }

    static znCoroutineObject Once(Wait wait, Action cb) => Begin(co => Once(co, wait, cb));

    static znCoroutineObject Begin(Func<znCoroutineObject, IEnumerator<Wait>> body)
    {
        if (!_go_corouine)
        {
            _go_corouine = new Node("AICoroutineObject");
            _go_corouine.Persist();
        }
        var co = _go_corouine.Add<znCoroutineObject>();
        co._co = co.Run(body(co));
        return co;
    }

    static IEnumerator<Wait> Once(znCoroutineObject co, Wait wait, Action cb)
    {
        yield return wait;
        co.Destroy();
        cb();
    }

    static IEnumerator<Wait> Frames(znCoroutineObject co, int count, Action cb)
    {
        for (var i = 0; i < count; i++) yield return Wait.NextFrame;
        co.Destroy();
        cb();
    }

    static IEnumerator<Wait> Repeat(Wait first, Wait then, Action cb)
    {
        yield return first;
        while (true)
        {
            cb();
            yield return then;
        }
    }

    static IEnumerator<Wait> TimeSlow(float time, float speed, Action? finish_cb)
    {
        znGlobalObject.TimeSleep(speed);
        yield return Wait.SmoothSeconds(time);
        yield return Wait.Until(() => App.Current.Clock.Scale > 0);
        znGlobalObject.TimeSleep(1);
        finish_cb?.Invoke();
    }
}
