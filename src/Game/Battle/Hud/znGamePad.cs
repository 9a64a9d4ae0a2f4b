namespace Wardens.Game;

/// <summary>Steers the captain: wherever the player drags on the field, a pad appears and follows.</summary>
public sealed class znGamePad : Control, IDrag
{
    [Child] Rect PadBG;
    [Child] Node Stick;

    float _rate;

    /// <summary>The pad of the battle; none anywhere else.</summary>
    public static znGamePad? instance
    {
        get => field ? field : null;
        private set;
    }

    /// <summary>The actor that it steers.</summary>
    public znActorComponent? pc { get; private set; }

    public bool isDrag { get; private set; }

    /// <summary>The direction, with a length of 1; zero while the player does not drag.</summary>
    public Vector2 dir { get; private set; }

    public void SetTarget(znActorComponent? actor) => pc = actor;

    public void DragBegin(Pointer pointer)
    {
        PadBG.Node.Active = isDrag = true;
        PadBG.Node.WorldPosition = new(pointer.Pressed, 0);
    }

    public void Drag(Pointer pointer)
    {
        if (!isDrag) return;
        var (way, radius) = (PadBG.ToLocal(pointer.Position), PadBG.Size.X / 2);
        var length = way.Length();
        dir = length > 1e-5f ? way / length : Vector2.Zero;
        _rate = Math.Min(1, length / radius);
        Stick.Position = new(dir * _rate * radius, 0);
    }

    public void DragEnd(Pointer pointer) => OnEndDrag();

    /// <summary>Lets go; the captain stands, and thinks for himself again.</summary>
    public void OnEndDrag()
    {
        if (!isDrag) return;
        PadBG.Node.Active = isDrag = false;
        (dir, Stick.Position) = (Vector2.Zero, Vector3.Zero);
        if (pc) pc.ControlMove(0, 0, 0);
    }

    protected override void Created()
    {
        instance = this;
        PadBG.Node.Active = false;
    }

    protected override void Update()
    {
        if (isDrag && _rate > 0 && pc) pc.ControlMove(dir.X, dir.Y, _rate);
    }

    protected override void Deactivated() => OnEndDrag();
}
