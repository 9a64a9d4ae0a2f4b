namespace Wardens.Engine;

/// <summary>A number on its way to another, as bars and counts show it.</summary>
internal struct Glide(double at)
{
    const float Seconds = 0.4f;

    double _from = at, _to = at;
    float _passed;

    public double Value { get; private set; } = at;

    /// <summary>Goes on by one frame; false while it rests.</summary>
    /// <param name="pause">Seconds that it waits before it sets out for a new number.</param>
    public bool Step(double to, float pause = 0)
    {
        if (to != _to) (_from, _to, _passed) = (Value, to, -pause);
        if (Value == _to) return false;
        _passed += App.Current.Clock.SmoothDelta;
        Value = _passed >= Seconds - 1e-4f ? _to : double.Lerp(_from, _to, Tween.At(Ease.OutCubic, Math.Max(0, _passed / Seconds)));
        return true;
    }
}
