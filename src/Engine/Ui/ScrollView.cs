namespace Wardens.Engine;

/// <summary>Shows a part of a larger content, which the player drags or rolls by the wheel.</summary>
/// <remarks>The content hangs at the top left: its place is (0, 0) at the start and grows upwards and to the left from there.</remarks>
public sealed class ScrollView : Control, IDrag, IWheel, IArranger
{
    // Distance that it scrolls for a notch of the wheel.
    const float Notch = 100;

    Vector2 _speed, _goal, _last;
    bool _dragged, _gliding;
    float _seconds;
    Job _move;
    IEnumerable<Wait>? _moving;

    /// <summary>The node that moves; the child "Content" by default.</summary>
    public Node? Content { get; set; }

    public bool Vertical { get; set; } = true;

    public bool Horizontal { get; set; }

    /// <summary>The player cannot move it; code still can.</summary>
    public bool Locked { get; set; }

    /// <summary>The place of the content: (0, 0) shows its start.</summary>
    [NotCopied]
    public Vector2 Position
    {
        get => Content?.Rect?.Place ?? default;
        set
        {
            if (Content?.Rect is not { } content || value == content.Place) return;
            content.Place = value;
            Scrolled?.Invoke();
        }
    }

    /// <summary>How far it is scrolled: 1 at the start, 0 at the end.</summary>
    [NotCopied]
    public float Normalized
    {
        get => 1 - (Vertical ? Range.Y > 0 ? Position.Y / Range.Y : 0 : Range.X < 0 ? Position.X / Range.X : 0);
        set => MoveTo(Range * (1 - value));
    }

    /// <summary>Another part of the content may be in sight.</summary>
    internal event Action? Scrolled;

    /// <summary>The place of the content at which its end shows.</summary>
    Vector2 Range
    {
        get
        {
            var more = Vector2.Max(Vector2.Zero, (Content?.Rect?.Size ?? default) - Node.Rect!.Size);
            return new Vector2(Horizontal ? -more.X : 0, Vertical ? more.Y : 0);
        }
    }

    /// <summary>Ends every motion.</summary>
    public void Stop()
    {
        _move.Stop();
        _speed = default;
        _gliding = false;
    }

    /// <summary>Moves the content, no further than it goes: at once or within some seconds.</summary>
    public Job MoveTo(Vector2 position, float seconds = 0)
    {
        Stop();
        _goal = ClampToRange(position);
        if (seconds <= 0 || _goal == Position || !ActiveInTree)
        {
            Position = _goal;
            return default;
        }
        _seconds = seconds;
        return _move = Run(_moving ??= Move());
    }

    /// <summary>Kept and run again, so that views that scroll by themselves leave no garbage behind.</summary>
    IEnumerable<Wait> Move()
    {
        var from = Position;
        for (var passed = 0f; passed < _seconds; passed += App.Current.Clock.SmoothDelta)
        {
            Position = Vector2.Lerp(from, _goal, Tween.At(Ease.OutCubic, passed / _seconds));
            yield return Wait.NextFrame;
        }
        Position = _goal;
    }

    /// <summary>Scrolls just far enough to bring a part of its content into sight.</summary>
    public Job Reveal(Rect child, float seconds = 0)
    {
        var view = Node.Rect!.Local;
        Vector2 low = Node.Rect.ToLocal(child.FromLocal(child.Local.Min)), high = Node.Rect.ToLocal(child.FromLocal(child.Local.Max));
        var by = Vector2.Max(Vector2.Zero, view.Min - low);
        by -= Vector2.Max(Vector2.Zero, high + by - view.Max);
        return MoveTo(Position + by, seconds);
    }

    /// <summary>Where all is in sight there is nothing to drag: a press that slips stays a press.</summary>
    public bool CanDrag(Vector2 way) => !Locked && InteractableInTree && (Math.Abs(way.Y) >= Math.Abs(way.X) ? Range.Y > 0 : Range.X < 0);

    public void DragBegin(Pointer pointer)
    {
        Stop();
        _dragged = true;
        _last = Position;
    }

    public void Drag(Pointer pointer)
    {
        if (Locked) return;
        var beyond = Vector2.Abs(Position - ClampToRange(Position)) / Vector2.Max(Vector2.One, Node.Rect!.Size);
        Position += new Vector2(Horizontal ? Pull(pointer.Moved.X, beyond.X) : 0, Vertical ? Pull(pointer.Moved.Y, beyond.Y) : 0);
    }

    public void DragEnd(Pointer pointer)
    {
        _dragged = false;
        _gliding = true;
    }

    public void Wheel(Pointer pointer, float notches)
    {
        if (Locked || !InteractableInTree) return;
        var from = _move.Running ? _goal : Position;
        MoveTo(from + (Vertical ? new Vector2(0, -notches) : new Vector2(notches, 0)) * Notch, 0.15f);
    }

    void IArranger.Placed()
    {
        if (!_dragged && !_gliding && !_move.Running) Position = ClampToRange(Position);
        Scrolled?.Invoke();
    }

    internal override void Animate()
    {
        var time = _dragged ? App.Current.Clock.HeardDelta : App.Current.Clock.SmoothDelta;
        if (!_dragged && !_gliding || time <= 0) return;
        if (_dragged)
        {
            _speed = Vector2.Lerp(_speed, (Position - _last) / time, Math.Min(1, time * 20));
            _last = Position;
            return;
        }
        var beyond = Position - ClampToRange(Position);
        _speed *= MathF.Exp((beyond == Vector2.Zero ? -2.5f : -25) * time);
        Position += _speed * time - beyond * (1 - MathF.Exp(-12 * time));
        if (_speed.Length() > 8 || beyond.Length() > 0.5f) return;
        Position = ClampToRange(Position);
        Stop();
    }

    protected override void Created()
    {
        Content ??= Node.Find("Content");
        if (Content?.Rect is not { } content) return;
        Node.Rect!.Arrangers++;
        if (content.Node.Get<Fit>() is { } fit) (fit.Width, fit.Height) = (Horizontal, Vertical);
        // With these corners the place of the content is (0, 0) at the start, in the rectangle as in the node.
        var corner = new Vector2(0, 1);
        Node.Rect.Pivot = content.Pivot = corner;
        (content.AnchorMin, content.AnchorMax) = (Vertical ? corner : Vector2.Zero, Horizontal ? corner : Vector2.One);
        (content.OffsetMin, content.OffsetMax) = (Vertical ? new Vector2(0, -content.Size.Y) : default, Horizontal ? new Vector2(content.Size.X, 0) : default);
    }

    protected override void Deactivated()
    {
        _dragged = false;
        Stop();
    }

    /// <summary>Past its end the content follows less and less.</summary>
    static float Pull(float by, float beyond) => beyond == 0 ? by : by * 0.5f * Math.Max(0, 1 - beyond * 3);

    Vector2 ClampToRange(Vector2 position) => new(Math.Clamp(position.X, Range.X, 0), Math.Clamp(position.Y, 0, Range.Y));
}
