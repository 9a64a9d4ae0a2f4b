namespace Wardens.Engine;

/// <summary>Leads each event of pointer and keys to the control that it is meant for.</summary>
public sealed class Pointers
{
    /// <summary>Distance in units after which a press becomes a drag.</summary>
    public const float DragDistance = 8;

    /// <summary>Size in units that a finger needs: smaller controls also react around their edges, where nothing else can be clicked.</summary>
    const float MinTouchSize = 48;

    /// <summary>Seconds within which another press counts as the second one of a double click.</summary>
    const double DoubleClickSeconds = 0.3;

    readonly App _app;
    readonly Action<Input.Event> _handle;
    readonly Action _read;
    Vector2 _at, _pressedAt, _before;
    Node? _hit, _pressed, _clicked, _dragged, _lastClicked;
    string? _lastClickedState;
    double _lastClickTime = double.NegativeInfinity, _pressedSince;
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
            if (old) ((IKeyboardTarget)old).Blur();
        }
    }

    /// <summary>The topmost thing of the interface that catches a pointer there.</summary>
    public Node? Hit(Vector2 position)
    {
        var roots = _app.Renderer.Roots;
        Node? near = null;
        for (var i = roots.Count - 1; i >= 0; i--)
            if (Hit(roots[i].Node, position, ref near) is { } found) return near is null || FindReceiver<IClick>(found) is not null ? found : near;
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
    public void IgnoreSecondClick(Node screen)
    {
        var node = _lastClicked;
        while (node && node != screen) node = node.Parent;
        if (node) _lastClickedState = null;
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
            case Input.Kind.Scroll: Call<IWheel>(FindReceiver<IWheel>(Hit(_at)), c => c.Wheel(CurrentPointer, e.Amount)); break;
            case Input.Kind.KeyDown: ToFocus(c => c.KeyDown(e.Key)); break;
            case Input.Kind.Text: ToFocus(c => c.Type(e.Text)); break;
            case Input.Kind.Compose: ToFocus(c => c.Compose(e.Text, (int)e.Amount)); break;
            case Input.Kind.LeaveWindow:
                Forget();
                ToFocus(c => c.Blur());
                // The input method drops its text when the player returns. A minimised window gets both events at once, when the next text may have begun.
                _app.Input.MustDropComposition = false;
                break;
        }
    }

    Pointer CurrentPointer => new(_at, _pressedAt, _at - _before, _dragged);

    void Press()
    {
        // The press may have come right after the previous frame.
        _pressedSince = _app.Clock.RealNow - _app.Clock.RealDelta;
        // What is not visible yet cannot be pressed.
        _hit = _app.Renderer.IsSeen ? Hit(_at) : null;
        if (IsDoubleClick && FindReceiver<IClick>(_hit) != _lastClicked) _hit = null;
        // A second press does not count for a button that has changed, but it can still drag a list.
        var meant = IsDoubleClick && _lastClicked && StateOf(_lastClicked) != _lastClickedState ? null : _hit;
        _before = _pressedAt = _at;
        _pressed = FindReceiver<IPress>(meant);
        _clicked = FindReceiver<IClick>(meant);
        if (_focus && FindReceiver<IKeyboardTarget>(_hit) != _focus.Node) Focus = null;
        Call<IPress>(_pressed, c => c.Down(CurrentPointer));
    }

    /// <summary>Whether this press is the second one of a double click, and not meant for what the first brought up, such as a question that was not read yet.</summary>
    bool IsDoubleClick => _pressedSince < _lastClickTime + DoubleClickSeconds && Vector2.Distance(_at, _pressedAt) <= DragDistance;

    /// <summary>What a button promises for the next press: its words, whether it is switched on, and whether it is grey. One that says "Take off" instead of "Put on" is as new
    /// as another button. Numbers do not count: a price rises with each level, and players who raise levels press fast.</summary>
    static string StateOf(Node node) =>
        $"{node.Get<Toggle>()?.On} {node.Get<Button>()?.IsShownDisabled} {string.Join(' ', node.GetAll<Text>().Select(text => text.Key))}";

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
            Call<IDrag>(_dragged, c => c.Drag(CurrentPointer));
            return;
        }
        if (!_hit || Vector2.Distance(_at, _pressedAt) <= DragDistance || Draggable(_hit, _at - _pressedAt) is not { } source) return;
        _dragged = source;
        EndPress();
        _clicked = null;
        Call<IDrag>(source, c => c.DragBegin(CurrentPointer));
        Call<IDrag>(source, c => c.Drag(CurrentPointer));
    }

    void Release()
    {
        var target = Hit(_at);
        if (_dragged)
        {
            Call<IDrop>(FindReceiver<IDrop>(target), c => c.Drop(CurrentPointer));
            Call<IDrag>(_dragged, c => c.DragEnd(CurrentPointer));
        }
        else
        {
            EndPress();
            if (_clicked && FindReceiver<IClick>(target) == _clicked && !HasChanged(_clicked))
            {
                (_lastClicked, _lastClickTime, _lastClickedState) = (_clicked, _app.Clock.RealNow, StateOf(_clicked));
                Call<IClick>(_clicked, c => c.Click(CurrentPointer));
            }
        }
        _hit = _clicked = _dragged = null;
    }

    /// <summary>Ends presses and drags when the player leaves: a minimised window does not hear the mouse button come up, and they would go on by themselves.</summary>
    void Forget()
    {
        // A drag ends where it began, so that nothing is sent to where the pointer happened to be.
        Call<IDrag>(_dragged, c => c.DragEnd(new(_pressedAt, _pressedAt, default, _dragged)));
        EndPress();
        _hit = _clicked = _dragged = null;
    }

    void EndPress()
    {
        var pressed = _pressed;
        _pressed = null;
        Call<IPress>(pressed, c => c.Up(CurrentPointer));
    }

    void ToFocus(Action<IKeyboardTarget> call)
    {
        if (Focus is { } focus) Guard(focus, () => call((IKeyboardTarget)focus));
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
    static Node? FindReceiver<T>(Node? node) where T : class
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
                if (component is IDrag drag && component.Enabled && drag.CanDrag(way)) return node;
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
            else if (component is Mirror { PressTarget: { } behind }) return Hit(behind, position, ref near);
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
        var more = Vector2.Max(Vector2.Zero, new Vector2(MinTouchSize) - box.Size) / 2;
        return new Box(box.Min - more, box.Max + more).Contains(place);
    }
}
