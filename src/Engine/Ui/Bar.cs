namespace Wardens.Engine;

/// <summary>Shows a value as a filled length. It grows softly; what is lost stays pale for a moment, then follows.</summary>
public sealed class Bar : Component
{
    const float Pause = 0.25f;

    float _min, _max = 1, _value;
    Glide _fill, _loss;
    bool _live;

    public float Min
    {
        get => _min;
        set => Set(ref _min, value);
    }

    public float Max
    {
        get => _max;
        set => Set(ref _max, value);
    }

    public float Value
    {
        get => _value;
        set => Set(ref _value, value);
    }

    /// <summary>Its right end follows the value.</summary>
    public Rect? Fill { get; set; }

    /// <summary>Lies below the fill and shows what has just been lost.</summary>
    public Rect? Loss { get; set; }

    float Share => _max > _min ? Math.Clamp((_value - _min) / (_max - _min), 0, 1) : 0;

    protected override void Created() => Jump();

    protected override void Deactivated() => _live = false;

    internal override void Animate()
    {
        _live = true;
        var share = Share;
        if (share < _fill.Value) _fill = new Glide(share);
        _fill.Step(share);
        if (_loss.Value > _fill.Value) _loss.Step(share, Pause);
        else _loss = new Glide(_fill.Value);
        Put();
    }

    void Set(ref float field, float value)
    {
        field = value;
        // A value set before the bar is first seen shows at once, without moving there.
        if (IsCreated && !_live) Jump();
    }

    void Jump()
    {
        _fill = _loss = new Glide(Share);
        Put();
    }

    void Put()
    {
        if (Fill) Fill.AnchorMax = Fill.AnchorMax with { X = (float)_fill.Value };
        if (Loss) Loss.AnchorMax = Loss.AnchorMax with { X = (float)_loss.Value };
    }
}
