namespace Wardens.Game;

/// <summary>The red dots of a screen: each button has one, the child "Notify", and shows it while something waits behind the button.</summary>
/// <param name="check">Finds what waits, all at once.</param>
public class znUIAlarmList<T>(Func<znAttrFlags<T>>? check = null) where T : unmanaged, Enum
{
    /// <summary>Seconds until new dots are set, so that one check is enough for all that are registered together.</summary>
    const float FirstDelay = 0.01f;

    readonly List<(int Index, Node Dot)> _alarmUIList_index = [];
    znCoroutineObject? _co, _co_index;

    public List<(T Value, Node Dot)> alarmUIList { get; } = [];

    /// <summary>Lets a button show whether something waits there.</summary>
    public void AddAlarm(T value, Node button)
    {
        if (RedDot.FindIn(button) is not { } dot) return;
        alarmUIList.Add((value, dot));
        UpdateAlarm(FirstDelay);
    }

    /// <summary>The same for several buttons of a screen, by their names.</summary>
    public void AddAlarms(Node screen, params ReadOnlySpan<(string Button, T Value)> buttons)
    {
        foreach (var (name, value) in buttons)
            if (screen.Find(name) is { } button) AddAlarm(value, button);
            else Log.Error($"{screen.Name} / {name} 없음!");
    }

    /// <summary>The same for one of several tabs that are only known by their place.</summary>
    public void AddIndexAlarm(int index, Node button)
    {
        if (RedDot.FindIn(button) is not { } dot) return;
        _alarmUIList_index.Add((index, dot));
        UpdateAlarm(index, FirstDelay);
    }

    /// <summary>Checks again after a delay in seconds of game time. Calls made meanwhile share that check.</summary>
    public void UpdateAlarm(float delay)
    {
        if (!_co) _co = znCoroutineRunner.SetCoroutine(delay, UpdateAlarm_);
    }

    /// <inheritdoc cref="UpdateAlarm(float)"/>
    public void UpdateAlarm(int index, float delay)
    {
        if (!_co_index) _co_index = znCoroutineRunner.SetCoroutine(delay, () => UpdateAlarm_(index));
    }

    protected virtual void UpdateAlarm_()
    {
        if (check is not null) UpdateUIList(check());
    }

    protected virtual void UpdateAlarm_(int index)
    {
    }

    protected void UpdateUIList(znAttrFlags<T> found)
    {
        foreach (var (value, dot) in alarmUIList) dot.Active = found.IsAttr(value);
    }

    /// <param name="found">A bit for each place.</param>
    protected void UpdateUIList_Index(ulong found)
    {
        foreach (var (index, dot) in _alarmUIList_index) dot.Active = (found >> index & 1) != 0;
    }
}

/// <summary>Red dots for things of the tables, each of which is asked for by its key.</summary>
public sealed class znUIKeyAlarmList(Func<int, bool> check)
{
    readonly List<(int Key, Node Dot)> _dots = [];
    znCoroutineObject? _co;

    public void AddAlarm(int key, Node button)
    {
        if (RedDot.FindIn(button) is not { } dot) return;
        dot.Active = false;
        _dots.Add((key, dot));
    }

    /// <summary>Checks again after a delay in seconds of game time. Calls made meanwhile share that check.</summary>
    public void UpdateAlarm(float delay)
    {
        if (!_co) _co = znCoroutineRunner.SetCoroutine(delay, () => _dots.ForEach(entry => entry.Dot.Active = check(entry.Key)));
    }
}
