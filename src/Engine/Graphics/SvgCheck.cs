/*
 * Walks once through the text of an SVG with an XML reader. SizeOf takes the size from the root
 * element, then tests the attributes of every element with Wanted and gathers ids and the
 * references to them, to be compared at the end. The first fault ends the walk with an
 * XmlException, the type that the reader itself throws for malformed XML, so Sprite.FromSvg
 * handles both in one catch.
 */
using System.Globalization;
using System.Xml;
using SkiaSharp;

namespace Wardens.Engine;

/// <summary>
/// Reads the size of an SVG and looks for faults. The drawing library leaves out what it does not understand, and a line in the log
/// is noticed sooner than a missing hand.
/// </summary>
static class SvgCheck
{
    /// <summary>The size in units.</summary>
    /// <exception cref="XmlException">Says what was expected, with the line.</exception>
    public static Vector2 SizeOf(string svg)
    {
        // A DOCTYPE is skipped; with the default settings the reader would throw on it.
        using var xml = XmlReader.Create(new StringReader(svg), new XmlReaderSettings { DtdProcessing = DtdProcessing.Ignore });
        var place = (IXmlLineInfo)xml;
        xml.MoveToContent();
        if (xml.LocalName != "svg") throw Expected("<svg>", $"<{xml.LocalName}>", place.LineNumber);
        var box = xml.GetAttribute("viewBox")?.Split([' ', ','], StringSplitOptions.RemoveEmptyEntries) ?? [];
        // The last two numbers count: "0 0 64 32" gives 64 x 32. Without four parts, or if one of
        // these two is no number, width and height step in, with 0 for what is missing.
        var size = box.Length == 4 && Number(box[2]) is { } w && Number(box[3]) is { } h
            ? new Vector2(w, h)
            : new Vector2(Number(xml.GetAttribute("width") ?? "") ?? 0, Number(xml.GetAttribute("height") ?? "") ?? 0);
        if (size is not { X: > 0, Y: > 0 }) throw Expected("a viewBox of four numbers", xml.GetAttribute("viewBox") ?? "none", place.LineNumber);

        HashSet<string> names = [];
        List<(string Name, int Line)> used = [];
        // The reader still stands on the root, so its attributes are tested before the first Read
        // moves on.
        do
        {
            while (xml.MoveToNextAttribute())
            {
                var value = xml.Value;
                if (Wanted(xml.LocalName, value) is { } wanted) throw Expected($"{wanted} in {xml.LocalName}", $"\"{value}\"", place.LineNumber);
                // Both forms of reference give the bare id: "#a" and "url(#a)" become "a".
                if (xml.LocalName == "id") names.Add(value);
                else if (xml.LocalName == "href" && value.StartsWith('#')) used.Add((value[1..], place.LineNumber));
                else if (value.StartsWith("url(#") && value.IndexOf(')') is > 0 and var end) used.Add((value[5..end], place.LineNumber));
            }
        }
        while (xml.Read());
        // This waits for the end because an id may be defined after its use.
        foreach (var (name, line) in used)
            if (!names.Contains(name)) throw Expected("something with an id that is used", $"none called \"{name}\"", line);
        return size;
    }

    /// <summary>
    /// XmlException appends the line to its message; Sprite.FromSvg cuts that off at " Line " and
    /// logs the number itself.
    /// </summary>
    static XmlException Expected(string wanted, string found, int line) => new($"expected {wanted}, found {found}", null, line, 0);

    /// <summary>What the attribute should hold, if it does not.</summary>
    static string? Wanted(string attribute, string value)
    {
        switch (attribute)
        {
            case "x" or "y" or "x1" or "y1" or "x2" or "y2" or "width" or "height" or "cx" or "cy" or "r" or "rx" or "ry"
                or "stroke-width" or "opacity" or "fill-opacity" or "stroke-opacity" or "stop-opacity" or "offset":
                return Number(value) is null ? "a number" : null;
            // Only colours with # are tested, with three or six hex digits; names and url(...)
            // fall through to the default and pass.
            case "fill" or "stroke" or "stop-color" when value.StartsWith('#'):
                return value.Length is 4 or 7 && value.AsSpan(1).IndexOfAnyExcept("0123456789abcdefABCDEF") < 0 ? null : "a colour like #14162B";
            case "d":
                using (var path = SKPath.ParseSvgPathData(value))
                    return path is null ? "path commands" : null;
            default:
                return null;
        }
    }

    /// <summary>
    /// Drops a closing % or px, so "50%" gives 50 and "12px" gives 12. Other units and empty text
    /// give null.
    /// </summary>
    static float? Number(string text) =>
        float.TryParse(text.EndsWith('%') ? text.AsSpan(0, text.Length - 1) : text.EndsWith("px") ? text.AsSpan(0, text.Length - 2) : text,
            NumberStyles.Float, CultureInfo.InvariantCulture, out var number) ? number : null;
}
