namespace Wardens.Game;

/// <summary>The game's advertisement: a neighbour of the watch tells what he sells. The player gets the promised reward only if he hears him out.</summary>
public sealed class znUIAdCard : znUIPopup
{
    /// <summary>Real seconds that he needs.</summary>
    const float Length = 5;

    [Child] Node Neighbours;
    [Child] Bar Time;

    Action<bool>? _seen;
    float _time;

    /// <summary>Lets one of them speak.</summary>
    /// <param name="seen">Told once whether he was heard out.</param>
    public void Show(Action<bool> seen)
    {
        (_seen, _time) = (seen, 0);
        var all = Neighbours.Children;
        var speaker = DataHost.Now.CosmeticRandom.Next(all.Count);
        for (var i = 0; i < all.Count; i++) all[i].Active = i == speaker;
        Node.Active = true;
        Node.Index = int.MaxValue;
    }

    [Button("BtnLeave")]
    public override void Close() => End(false);

    // A click beside the card does not close it.
    [Button("TouchClose")]
    void IgnoreOutsideClick()
    {
    }

    protected override void Update()
    {
        _time += App.Current.Clock.SmoothDelta;
        Time.Value = _time / Length;
        if (_time >= Length) End(true);
    }

    // The scene may end while the card is open.
    protected override void Deactivated() => End(false);

    void End(bool isSeen)
    {
        if (_seen is not { } seen) return;
        _seen = null;
        Node.Active = false;
        seen(isSeen);
    }
}
