using System.Globalization;

namespace Wardens.Engine;

/// <summary>Writes a number into the text of its node and counts up or down to it.</summary>
public sealed class Counter : Component
{
    double _number;
    Glide _shown;
    bool _live;

    public double Number
    {
        get => _number;
        set
        {
            _number = value;
            if (!IsCreated) return;
            // A number set before it is first seen shows at once, without counting.
            if (_live) Write();
            else Jump();
        }
    }

    /// <summary>How it is written, with thousands separators unless said otherwise.</summary>
    public string Format { get; set; } = "#,##0";

    protected override void Created() => Jump();

    protected override void Deactivated() => _live = false;

    internal override void Animate()
    {
        _live = true;
        if (_shown.Step(_number)) Write();
    }

    /// <summary>Shows the number at once, without counting.</summary>
    public void Jump()
    {
        _shown = new Glide(_number);
        Write();
    }

    void Write()
    {
        if (Node.Get<Text>() is { } text) text.Value = _shown.Value.ToString(Format, CultureInfo.InvariantCulture);
    }
}
