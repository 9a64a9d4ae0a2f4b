using System.Globalization;

namespace Wardens.Engine;

/// <summary>The colours of a figure: each slot has a base, from which its lighter, darker and far tones follow.</summary>
public sealed class Palette
{
    public const string Ink = "#14162B";

    public static readonly IReadOnlyList<string> Slots = ["skin", "hair", "cloth", "trim", "linen", "metal", "leather", "glow"];

    readonly Dictionary<string, string> _given;
    readonly Dictionary<string, string> _fills = new()
    {
        ["black"] = Ink, ["white"] = "#FFFDF5", ["shade"] = "#C3C4E0", ["blush"] = "#FF5A48",
    };

    /// <summary>Colours by slot ("hair"). Single tones can be given as well ("hair-l"), and so can "iris", which defaults to the glow.</summary>
    public Palette(IEnumerable<KeyValuePair<string, string>> colours)
    {
        _given = new(colours);
        foreach (var slot in Slots)
        {
            var value = _given.GetValueOrDefault(slot, "#FF00FF");
            var dark = _given.GetValueOrDefault(slot + "-d") ?? Darker(value, 1);
            _fills[slot] = value;
            _fills[slot + "-l"] = _given.GetValueOrDefault(slot + "-l") ?? (slot == "glow" ? Glowing(value) : Lighter(value));
            _fills[slot + "-d"] = dark;
            _fills[slot + "-s"] = Darker(dark, .7);
        }
        _fills["iris"] = _given.GetValueOrDefault("iris") ?? _fills["glow"];
    }

    public static bool Knows(string colour) =>
        colour == "iris" || Slots.Contains(colour) || colour[^2..] is "-l" or "-d" && Slots.Contains(colour[..^2]);

    public Palette With(IEnumerable<KeyValuePair<string, string>> colours)
    {
        var all = new Dictionary<string, string>(_given);
        foreach (var (name, colour) in colours) all[name] = colour;
        return new Palette(all);
    }

    /// <summary>The fill of a class in a drawing, or null when the class sets none.</summary>
    public string? Fill(string name) => _fills.GetValueOrDefault(name);

    /// <summary>The class that a limb on the far side shows: one tone darker. Lights keep their own.</summary>
    public static string FarSideClass(string name) => name switch
    {
        [.. var slot, '-', 'd'] => slot + "-s",
        [.. var slot, '-', 'l'] => slot,
        "glow" => name,
        _ => Slots.Contains(name) ? name + "-d" : name,
    };

    // Lighter tones are screened with lantern light, darker ones multiplied by the violet of dusk.
    static string Lighter(string colour)
    {
        var (r, g, b) = Parse(colour);
        var strength = .35 + .65 * Math.Min(1, (r * .4 + g * .5 + b * .2) / 150);
        return Text(r + (255 - r) * .42 * strength, g + (255 - g) * .35 * strength, b + (255 - b) * .22 * strength);
    }

    static string Darker(string colour, double strength)
    {
        var (r, g, b) = Parse(colour);
        return Text(r * (1 - .24 * strength), g * (1 - .34 * strength), b * (1 - .16 * strength));
    }

    static string Glowing(string colour)
    {
        var (r, g, b) = Parse(colour);
        return Text(r + (255 - r) * .65, g + (251 - g) * .65, b + (232 - b) * .65);
    }

    static (int R, int G, int B) Parse(string colour)
    {
        var value = int.Parse(colour.AsSpan(1), NumberStyles.HexNumber, CultureInfo.InvariantCulture);
        return (value >> 16, value >> 8 & 255, value & 255);
    }

    static string Text(double r, double g, double b) => $"#{(int)Math.Round(r):X2}{(int)Math.Round(g):X2}{(int)Math.Round(b):X2}";
}
