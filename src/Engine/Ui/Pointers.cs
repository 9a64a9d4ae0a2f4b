namespace Wardens.Engine;

/// <summary>Leads each event of pointer and keys to the control that it is meant for.</summary>
public sealed class Pointers
{
    /// <summary>Distance in units after which a press becomes a drag.</summary>
    public const float DragAfter = 8;

    /// <summary>Size in units that a finger needs: smaller controls also react around their edges, where nothing else can be clicked.</summary>
    const float Touch = 48;

    /// <summary>Seconds within which another press counts as the second one of a double click.</summary>
    const double Again = 0.3;

    readonly App _app;
    readonly Action<Input.Event> _handle;
    readonly Action _read;
    Vector2 _at, _pressedAt, _before;
    Node? _hit, _pressed, _clicked, _dragged, _done;
    string? _said;
    double _doneAt = double.NegativeInfinity, _pressedSince;
    Component? _focus;

    /// <summary>Raised when a control takes a click, so that a game can play a sound.</summary>
    public event Action<Control>? Accepted;

    internal Pointers(App app)
    {
        _app = app;
        _handle = Handle;
        _read = () => app.Input.OverUi = Hit(app.Input.Position) is not null;
    }

    /// <summary>The control that the keys belong to.</summary>
    public Component? Focus
    {
        get => _focus ? _focus : null;
        set
        {
            // With ==, a control that was destroyed with its screen would equal null and keep the keys.
            if (ReferenceEquals(_focus, value)) return;
            var old = _focus;
            _focus = value;
            _app.Input.KeysTaken = value is not null;
            _app.Input.Caret = null;
            if (old) ((IKeys)old).Blur();
        }
    }

    /// <summary>The topmost thing of the interface that catches a pointer there.</summary>
    public Node? Hit(Vector2 position)
    {
        var roots = _app.Renderer.Roots;
        Node? near = null;
        for (var i = roots.Count - 1; i >= 0; i--)
            if (Hit(roots[i].Node, position, ref near) is { } found) return near is null || Above<IClick>(found) is not null ? found : near;
        return near;
    }

    /// <summary>The pointer is where a press would reach a node.</summary>
    internal bool IsOver(Node node)
    {
        var over = Hit(_at);
        while (over && over != node) over = over.Parent;
        return over;
    }

    /// <summary>Called when a screen has come up anew or has done what was asked: the second press of a double click is then not meant for it,
    /// even if both hit the same button.</summary>
    public void Renew(Node screen)
    {
        var node = _done;
        while (node && node != screen) node = node.Parent;
        if (node) _said = null;
    }

    internal void Accept(Control control) => Accepted?.Invoke(control);

    internal void Run()
    {
        if (_focus is not null && !_focus.ActiveInTree) Focus = null;
        _app.Renderer.Roots.Sort(static (a, b) => a.Order.CompareTo(b.Order));
        _app.Input.Read(_handle, _read);
    }

    void Handle(Input.Event e)
    {
        switch (e.Kind)
        {
            case Input.Kind.Move: Move(e.Position); break;
            case Input.Kind.Press: Press(); break;
            case Input.Kind.Release: Release(); break;
            case Input.Kind.Scroll: Call<IWheel>(Above<IWheel>(Hit(_at)), c => c.Wheel(Now, e.Amount)); break;
            case Input.Kind.Strike: ToFocus(c => c.Strike(e.Key)); break;
            case Input.Kind.Text: ToFocus(c => c.Type(e.Text)); break;
            case Input.Kind.Compose: ToFocus(c => c.Compose(e.Text, (int)e.Amount)); break;
            case Input.Kind.Leave:
                Forget();
                ToFocus(c => c.Blur());
                // The input method drops its text when the player returns. A minimised window gets both events at once, when the next text may have begun.
                _app.Input.IsSettled = false;
                break;
        }
    }

    Pointer Now => new(_at, _pressedAt, _at - _before, _dragged);

    void Press()
    {
        // The press may have come right after the previous frame.
        _pressedSince = _app.Clock.RealNow - _app.Clock.RealDelta;
        // Nobody presses what he does not see yet.
        _hit = _app.Renderer.IsSeen ? Hit(_at) : null;
        if (IsAgain && Above<IClick>(_hit) != _done) _hit = null;
        // A second press does not count for a button that has changed, but it can still drag a list.
        var meant = IsAgain && _done && Said(_done) != _said ? null : _hit;
        _before = _pressedAt = _at;
        _pressed = Above<IPress>(meant);
        _clicked = Above<IClick>(meant);
        if (_focus && Above<IKeys>(_hit) != _focus.Node) Focus = null;
        Call<IPress>(_pressed, c => c.Down(Now));
    }

    /// <summary>Whether this press is the second one of a double click, and not meant for what the first brought up, such as a question that nobody has read.</summary>
    bool IsAgain => _pressedSince < _doneAt + Again && Vector2.Distance(_at, _pressedAt) <= DragAfter;

    /// <summary>What a button promises for the next press: its words, whether it is switched on, and whether it is grey. One that says "Take off" instead of "Put on" is as new
    /// as another button. Numbers do not count: a price rises with each level, and players who raise levels press fast.</summary>
    static string Said(Node node) =>
        $"{node.Get<Toggle>()?.On} {node.Get<Button>()?.IsOff} {string.Join(' ', node.GetAll<Text>().Select(text => text.Key))}";

    /// <summary>Whether something else stood there when the player pressed, or just before.</summary>
    internal bool HasChanged(Node? node)
    {
        for (; node; node = node.Parent)
            foreach (var component in node.Components)
                if (component is IChanging changing && _pressedSince < changing.SeenSince) return true;
        return false;
    }

    void Move(Vector2 to)
    {
        _before = _at;
        _at = to;
        if (_dragged)
        {
            Call<IDrag>(_dragged, c => c.Drag(Now));
            return;
        }
        if (!_hit || Vector2.Distance(_at, _pressedAt) <= DragAfter || Draggable(_hit, _at - _pressedAt) is not { } source) return;
        _dragged = source;
        LetGo();
        _clicked = null;
        Call<IDrag>(source, c => c.DragBegin(Now));
        Call<IDrag>(source, c => c.Drag(Now));
    }

    void Release()
    {
        var target = Hit(_at);
        if (_dragged)
        {
            Call<IDrop>(Above<IDrop>(target), c => c.Drop(Now));
            Call<IDrag>(_dragged, c => c.DragEnd(Now));
        }
        else
        {
            LetGo();
            if (_clicked && Above<IClick>(target) == _clicked && !HasChanged(_clicked))
            {
                (_done, _doneAt, _said) = (_clicked, _app.Clock.RealNow, Said(_clicked));
                Call<IClick>(_clicked, c => c.Click(Now));
            }
        }
        _hit = _clicked = _dragged = null;
    }

    /// <summary>Ends presses and drags when the player leaves: a minimised window does not hear the mouse button come up, and they would go on by themselves.</summary>
    void Forget()
    {
        // A drag ends where it began, so that nothing is sent to where the pointer happened to be.
        Call<IDrag>(_dragged, c => c.DragEnd(new(_pressedAt, _pressedAt, default, _dragged)));
        LetGo();
        _hit = _clicked = _dragged = null;
    }

    void LetGo()
    {
        var pressed = _pressed;
        _pressed = null;
        Call<IPress>(pressed, c => c.Up(Now));
    }

    void ToFocus(Action<IKeys> call)
    {
        if (Focus is { } focus) Guard(focus, () => call((IKeys)focus));
    }

    static void Call<T>(Node? node, Action<T> call) where T : class
    {
        if (!node) return;
        foreach (var component in node.Components.ToArray())
            if (component is T receiver && component.Enabled && component.ActiveInTree) Guard(component, () => call(receiver));
    }

    static void Guard(Component component, Action call)
    {
        try { call(); }
        catch (Exception fault) { component.Report(fault); }
    }

    /// <summary>The nearest node, from the hit one up, with a component that is a <typeparamref name="T"/>.</summary>
    static Node? Above<T>(Node? node) where T : class
    {
        for (; node; node = node.Parent)
            foreach (var component in node.Components)
                if (component is T && component.Enabled) return node;
        return null;
    }

    /// <summary>The nearest node, from the hit one up, that can be dragged that way.</summary>
    static Node? Draggable(Node? node, Vector2 way)
    {
        for (; node; node = node.Parent)
            foreach (var component in node.Components)
                if (component is IDrag drag && component.Enabled && drag.Takes(way)) return node;
        return null;
    }

    /// <param name="near">The topmost small control so far that the position just misses.</param>
    static Node? Hit(Node node, Vector2 position, ref Node? near)
    {
        if (!node.ActiveInTree) return null;
        var place = node.Rect?.ToLocal(position) ?? new Vector2(float.NaN);
        var catches = false;
        foreach (var component in node.Components)
        {
            if (component is Veil { Catches: false }) return null;
            else if (component is Mask && node.Rect?.Local.Contains(place) == false) return null;
            else if (component is Mirror { Opens: { } behind }) return Hit(behind, position, ref near);
            else if (component is Drawable { Catches: true, Enabled: true } drawable && drawable.Covers(place)) catches = true;
            else if (component is Control && node.Rect?.Local.Contains(place) == true) catches = true;
        }
        for (var i = node.ChildList.Count - 1; i >= 0; i--)
            if (Hit(node.ChildList[i], position, ref near) is { } found) return found;
        if (catches) return node;
        if (near is null && node.Get<Control>() is not null && Near(node.Rect!.Local, place)) near = node;
        return null;
    }

    static bool Near(Box box, Vector2 place)
    {
        var more = Vector2.Max(Vector2.Zero, new Vector2(Touch) - box.Size) / 2;
        return new Box(box.Min - more, box.Max + more).Contains(place);
    }
}
