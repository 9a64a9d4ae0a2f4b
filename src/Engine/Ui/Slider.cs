namespace Wardens.Engine;

/// <summary>Chooses a number by a knob on a track.</summary>
public sealed class Slider : Control, IPress, IDrag
{
    float _min, _max = 1, _value;
    bool _whole;

    /// <summary>The lowest value; raising it lifts a lower one.</summary>
    public float Min
    {
        get => _min;
        set => Bound(ref _min, value);
    }

    public float Max
    {
        get => _max;
        set => Bound(ref _max, value);
    }

    /// <summary>Takes whole numbers only.</summary>
    public bool Whole
    {
        get => _whole;
        set
        {
            _whole = value;
            Set(_value);
        }
    }

    /// <summary>Setting it raises no event; <see cref="Set"/> can.</summary>
    public float Value
    {
        get => _value;
        set => Set(value);
    }

    /// <summary>Where the value stands between its bounds: 0 to 1.</summary>
    public float Share => _max > _min ? (_value - _min) / (_max - _min) : 0;

    /// <summary>Grows from the left of its parent up to the knob.</summary>
    public Rect? Fill { get; set; }

    /// <summary>Moves along its parent.</summary>
    public Rect? Knob { get; set; }

    /// <summary>The player chose another value, or code did with <c>notify</c>.</summary>
    public event Action<float>? Changed;

    public void Set(float value, bool notify = false)
    {
        // A layout may name the value before its bounds.
        if (IsCreated) value = Settled(value);
        if (_value == value) return;
        _value = value;
        Show();
        if (notify) Changed?.Invoke(value);
    }

    public void Down(Pointer pointer) => Follow(pointer);

    public void Up(Pointer pointer) { }

    public void DragBegin(Pointer pointer) { }

    public void Drag(Pointer pointer) => Follow(pointer);

    public void DragEnd(Pointer pointer) { }

    protected override void Created()
    {
        _value = Settled(_value);
        Show();
    }

    protected override void Show()
    {
        if (Fill) Fill.AnchorMax = Fill.AnchorMax with { X = Share };
        if (Knob) (Knob.AnchorMin, Knob.AnchorMax) = (Knob.AnchorMin with { X = Share }, Knob.AnchorMax with { X = Share });
    }

    float Settled(float value) => Math.Clamp(_whole ? MathF.Floor(value + 0.5f) : value, _min, Math.Max(_min, _max));

    void Bound(ref float bound, float value)
    {
        bound = value;
        Set(_value);
        if (IsCreated) Show();
    }

    void Follow(Pointer pointer)
    {
        if (!InteractableInTree || (Knob?.ParentRect ?? Node.Rect) is not { Size.X: > 0 } track) return;
        var place = track.ToLocal(pointer.Position).X - track.Local.Min.X;
        Set(float.Lerp(_min, _max, Math.Clamp(place / track.Size.X, 0, 1)), notify: true);
    }
}
