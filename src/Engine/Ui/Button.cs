namespace Wardens.Engine;

/// <summary>Can be pressed and clicked; shows another picture while it is held down or switched off.</summary>
public sealed class Button : Control, IPress, IClick
{
    Sprite? _rest;
    bool _held, _shownOff;

    /// <summary>Shown while it is held down.</summary>
    public Sprite? Pressed { get; set; }

    /// <summary>Shown while it is not interactable.</summary>
    public Sprite? Disabled { get; set; }

    /// <summary>How far the label sinks with the face.</summary>
    public float Sink { get; set; }

    public event Action? Clicked;

    /// <summary>The button went down, and came up again wherever the pointer was.</summary>
    public event Action? Went, Came;

    public void Click(Pointer pointer)
    {
        if (Hears) Clicked?.Invoke();
    }

    public void Down(Pointer pointer)
    {
        if (!Hears) return;
        _held = true;
        Show();
        Went?.Invoke();
    }

    public void Up(Pointer pointer)
    {
        if (!_held) return;
        _held = false;
        Show();
        Came?.Invoke();
    }

    protected override void Created() => Show();

    protected override void Update()
    {
        if (_shownOff == Interactable) Show();
    }

    protected override void Deactivated()
    {
        if (!_held) return;
        _held = false;
        Show();
    }

    void Show()
    {
        _shownOff = !Interactable;
        if (Node.Get<Image>() is not { } image) return;
        var now = _shownOff ? Disabled : _held ? Pressed : null;
        if (image.Sprite != Pressed && image.Sprite != Disabled) _rest = image.Sprite;
        image.Sprite = now ?? _rest;
    }
}
