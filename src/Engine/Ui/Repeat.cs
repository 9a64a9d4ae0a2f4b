namespace Wardens.Engine;

/// <summary>Repeats its button while it is held: after half a second, then again and again. It pauses while the pointer is beside the button, and ends
/// when the button is about something else.</summary>
public sealed class Repeat : Component, IPress, IClick
{
    int _count;
    Job _job;

    /// <summary>Seconds until it repeats, between the first repeats, and at the fastest.</summary>
    public float Delay { get; set; } = 0.5f;

    public float Interval { get; set; } = 0.1f;

    public float Fastest { get; set; } = 0.01f;

    /// <summary>Repeats faster and faster.</summary>
    public bool Hurries { get; set; }

    /// <summary>Called at each repeat with their number so far; false ends them.</summary>
    public Func<int, bool>? Repeated { get; set; }

    /// <summary>Raised after the last repeat, with their number; a mere tap counts as one.</summary>
    public event Action<int>? Ended;

    public void Down(Pointer pointer)
    {
        _count = 0;
        _job.Stop();
        if (Node.Get<Control>() is not { InteractableInTree: false }) _job = Run(Hold());
    }

    public void Up(Pointer pointer)
    {
        _job.Stop();
        if (_count > 0 && !App.Current.Pointers.HasChanged(Node)) Ended?.Invoke(_count);
    }

    public void Click(Pointer pointer)
    {
        if (_count == 0 && Node.Get<Control>() is not { InteractableInTree: false }) Ended?.Invoke(1);
    }

    IEnumerator<Wait> Hold()
    {
        yield return Wait.RealSeconds(Delay);
        for (var interval = Interval; ; interval = Hurries ? Math.Max(Fastest, interval - 0.01f) : interval)
        {
            yield return Wait.Until(() => App.Current.Pointers.IsOver(Node));
            if (App.Current.Pointers.HasChanged(Node)) yield break;
            _count++;
            if (Repeated?.Invoke(_count) == false)
            {
                _count--;
                yield break;
            }
            yield return Wait.RealSeconds(interval);
        }
    }
}
