namespace Wardens.Engine;

/// <summary>Can be pressed and clicked. What stands on its face sinks with it.</summary>
public class Button : Control, IPress, IClick
{
    /// <summary>The name of the child that holds label and icon.</summary>
    internal const string Face = "Face";

    Rect? _face;
    Vector2 _top;
    float _depth;
    Job _move;

    /// <summary>Shown while it is held down.</summary>
    public Sprite? Pressed { get; set; }

    /// <summary>Shown while it is not interactable.</summary>
    public Sprite? Disabled { get; set; }

    /// <summary>The colour of its words while it is not interactable, or of its icon if it has no words.</summary>
    public Color? DisabledColor { get; set; }

    /// <summary>How far the face sinks.</summary>
    public float Sink { get; set; }

    /// <summary>How much lower the face lies while it is not interactable, because the picture for that has no raised edge.</summary>
    public float Flat { get; set; }

    /// <summary>Looks as if it were not interactable, but still takes clicks, so that a press can say what is missing.</summary>
    public bool LooksDisabled
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            if (IsCreated) Show();
        }
    }

    /// <summary>It is held down.</summary>
    public bool Held { get; private set; }

    /// <summary>Whether anything listens to its clicks.</summary>
    public virtual bool IsHeard => Clicked is not null;

    public event Action? Clicked;

    /// <summary>The button went down, and came up again wherever the pointer was.</summary>
    public event Action? WentDown, CameUp;

    /// <summary>The player clicked it although it is not interactable, and may want to know why.</summary>
    public event Action? Refused;

    public void Click(Pointer pointer)
    {
        if (!Interactable) Refused?.Invoke();
        if (!InteractableInTree) return;
        Accept();
        App.Current.Pointers.Accept(this);
        Clicked?.Invoke();
    }

    public void Down(Pointer pointer)
    {
        if (!InteractableInTree) return;
        Held = true;
        Show();
        Move(Sink, 0.08f, Ease.OutQuad);
        WentDown?.Invoke();
    }

    public void Up(Pointer pointer)
    {
        if (!Held) return;
        Held = false;
        Show();
        Move(Rest, 0.12f, Ease.OutBack);
        CameUp?.Invoke();
    }

    internal bool IsShownDisabled => !Interactable || LooksDisabled;

    float Rest => IsShownDisabled ? Flat : 0;

    /// <summary>Runs before <see cref="Clicked"/> is raised.</summary>
    private protected virtual void Accept() { }

    /// <summary>The picture and the colour of the words for its state; null for their usual ones.</summary>
    private protected virtual (Sprite? Sprite, Color? Color) State => IsShownDisabled ? (Disabled, DisabledColor) : (Held ? Pressed : null, null);

    protected override void Created()
    {
        _face = Node.ChildList.Find(child => child.Name == Face)?.Rect;
        _top = _face?.Place ?? default;
        Show();
    }

    protected override void Deactivated()
    {
        if (Held)
        {
            Held = false;
            Show();
        }
        Put(Rest);
    }

    protected override void Show()
    {
        var (sprite, color) = State;
        if (Node.Get<Image>() is { } image) image.OverrideSprite = sprite;
        if (_face is null) return;
        if (!TryTintWords(_face.Node, color)) Dim(_face.Node, IsShownDisabled ? color : null);
        if (!Held && !_move.Running) Put(Rest);
    }

    /// <summary>Colours all words below without changing their own colour; null ends that. False if there are no words.</summary>
    static bool TryTintWords(Node node, Color? color)
    {
        var hasWords = false;
        foreach (var child in node.ChildList) hasWords |= TryTintWords(child, color);
        if (node.Get<Text>() is not { } text) return hasWords;
        text.Look = text.Look with { Flash = color ?? default, FlashAmount = color is null ? 0 : 1 };
        return true;
    }

    static void Dim(Node node, Color? color)
    {
        foreach (var child in node.ChildList) Dim(child, color);
        if (node.Get<Image>() is { } image) image.Dim = color;
    }

    void Move(float depth, float seconds, Ease ease)
    {
        _move.Stop();
        if (_face is null || Sink == 0 || !ActiveInTree) return;
        var from = _depth;
        _move = Run(Tween.Run(seconds, ease, t => Put(float.Lerp(from, depth, t)), real: true));
    }

    void Put(float depth)
    {
        if (_face is null || _depth == depth) return;
        _depth = depth;
        _face.Place = _top - new Vector2(0, depth);
    }
}
