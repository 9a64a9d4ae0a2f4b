using System.Globalization;
using System.Xml.Linq;

namespace Wardens.Engine;

/// <summary>The look that all layouts share: colours by name, and attributes by control and style.</summary>
/// <remarks>
/// In the theme file <c>&lt;color name="ink" value="#14162B"/&gt;</c> names a colour; every other element holds the attributes of the
/// control of its name, <c>&lt;text font="18"/&gt;</c>, or of one style of it, <c>&lt;button.primary sprite="button-primary"/&gt;</c>.
/// A control can have several styles; attributes for a combination of them stand in <c>&lt;button.primary.small …/&gt;</c>.
/// </remarks>
public sealed class Theme
{
    readonly Dictionary<string, Color> _colors = [];
    readonly Dictionary<string, XAttribute[]> _styles = [];

    /// <summary>A colour of the present theme, for use in code: "short", "ink 35%".</summary>
    public static Color ColorOf(string text) =>
        App.Current.Assets.LoadNow<Theme>("theme")?.Color(text) ?? throw new ArgumentException($"the theme has no colour '{text}'");

    public static Theme Read(AssetFile file)
    {
        var theme = new Theme();
        var faults = new Faults(file.Place);
        foreach (var element in faults.Load(file.Text())?.Elements() ?? [])
        {
            var name = element.Name.LocalName;
            if (name != "color") theme._styles[name] = [.. element.Attributes()];
            else if (element.Attribute("name") is { } key && theme.Color(element.Attribute("value")?.Value ?? "") is { } color) theme._colors[key.Value] = color;
            else faults.Add(element, "expected a name, and a value such as #FFB454");
        }
        faults.Report();
        return theme;
    }

    /// <summary>The attributes that a control starts with; later ones take precedence.</summary>
    public IEnumerable<XAttribute> Style(string control, string[] styles)
    {
        var all = Of(control).Concat(styles.SelectMany(style => Of($"{control}.{style}")));
        return styles.Length > 1 ? all.Concat(Of($"{control}.{string.Join('.', styles)}")) : all;
    }

    public bool Has(string control, string style) => _styles.ContainsKey($"{control}.{style}");

    /// <summary>A colour's name or #RRGGBB, with an opacity behind it if wanted: "ink 35%".</summary>
    public Color? Color(string text)
    {
        if (_colors.TryGetValue(text, out var named)) return named;
        if (text.Split(' ') is [var solid, var opacity])
            return Color(solid) is { } found && float.TryParse(opacity.TrimEnd('%'), CultureInfo.InvariantCulture, out var percent)
                ? new Color(found.R, found.G, found.B, (int)(percent * 2.55f + 0.5f)) : null;
        if (text is not ['#', ..] || text.Length != 7 || !uint.TryParse(text.AsSpan(1), NumberStyles.HexNumber, CultureInfo.InvariantCulture, out var rgb)) return null;
        return new Color((byte)(rgb >> 16), (byte)(rgb >> 8), (byte)rgb, (byte)255);
    }

    XAttribute[] Of(string name) => _styles.GetValueOrDefault(name) ?? [];
}
