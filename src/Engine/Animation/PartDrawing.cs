/*
 * Turns one part's XML group into SVG text in a figure's colours, and measures the box that it
 * covers. Both jobs walk the element tree by recursion: Write copies elements and swaps each class
 * for fill, stroke and opacity attributes, while Measure joins the boxes of children and applies
 * group transforms through Moved. Frame adds a margin to that box, and Svg shows this area unless
 * the caller passes another.
 */
using System.Drawing;
using System.Globalization;
using System.Text;
using System.Xml.Linq;
using SkiaSharp;

namespace Wardens.Engine;

/// <summary>One part as it is drawn in a kit; writes its picture in the colours of a figure.</summary>
sealed class PartDrawing(XElement group)
{
    /// <summary>
    /// MeasurePath widens a box by half of Pen whatever the path's class, so Pen must not be less
    /// than the widest entry in Pens, here "ink" with 6.5.
    /// </summary>
    const float Pen = 6.5f, Rim = 3;

    static readonly Dictionary<string, string> Pens = new()
    {
        ["ink"] = "6.5", ["ink2"] = "4.5", ["ink3"] = "3", ["line"] = "4", ["fine"] = "2.8",
    };

    /// <summary>The box that the part covers, outlines included, in the units of the drawing (y down); empty if only glow is there and that is left out.</summary>
    public RectangleF Extent(bool withGlow) => Measure(group, withGlow);

    /// <summary>The part's box with a margin, without which the edges of a turned picture would be jagged.</summary>
    public RectangleF Frame
    {
        get
        {
            // Glow counts here because Svg draws it too and a smaller box would cut it off. An
            // empty part still gets a 6 by 6 frame around the origin.
            var frame = Extent(withGlow: true);
            frame.Inflate(Rim, Rim);
            return frame;
        }
    }

    /// <summary>A picture of its own: every class is replaced by what it stands for, so that drawing it needs no style sheet.</summary>
    public string Svg(Palette colours, bool far) => Svg(colours, far, Frame);

    /// <param name="box">The area to show.</param>
    public string Svg(Palette colours, bool far, RectangleF box)
    {
        var svg = new StringBuilder(2048);
        // The invariant culture keeps decimal points, since a comma would separate numbers in the
        // viewBox. The viewBox starts at the box's corner, so elements keep their own coordinates,
        // negative ones included.
        svg.Append(CultureInfo.InvariantCulture, $"""
            <svg xmlns="http://www.w3.org/2000/svg" xmlns:xlink="http://www.w3.org/1999/xlink" width="{box.Width}" height="{box.Height}" viewBox="{box.X} {box.Y} {box.Width} {box.Height}" stroke-linejoin="round" stroke-linecap="round">
            """);
        if (group.Descendants().Any(e => (string?)e.Attribute("fill") == "url(#halo)"))
        {
            var glow = colours.Fill("glow");
            svg.Append($"""
                <defs><radialGradient id="halo"><stop offset="0" stop-color="{glow}" stop-opacity=".7"/><stop offset=".5" stop-color="{glow}" stop-opacity=".22"/><stop offset="1" stop-color="{glow}" stop-opacity="0"/></radialGradient></defs>
                """);
        }
        Write(svg, colours, far);
        return svg.Append("</svg>").ToString();
    }

    /// <summary>Writes the part's elements into a larger picture.</summary>
    public void Write(StringBuilder svg, Palette colours, bool far)
    {
        // Only the children are written; Measure ignores the group's own attributes likewise. The
        // larger picture must itself declare the xlink prefix and define "halo" if the part uses
        // them.
        foreach (var child in group.Elements()) Write(svg, child, colours, far);
    }

    static void Write(StringBuilder svg, XElement element, Palette colours, bool far)
    {
        svg.Append('<').Append(element.Name.LocalName);
        foreach (var attribute in element.Attributes())
            if (attribute.Name == "class") WriteStyle(svg, attribute.Value, colours, far);
            else svg.Append(attribute.Name.Namespace == XNamespace.None ? " " : " xlink:")
                .Append(attribute.Name.LocalName).Append("=\"").Append(attribute.Value).Append('"');
        if (!element.HasElements)
        {
            svg.Append("/>");
            return;
        }
        svg.Append('>');
        foreach (var child in element.Elements()) Write(svg, child, colours, far);
        svg.Append("</").Append(element.Name.LocalName).Append('>');
    }

    static void WriteStyle(StringBuilder svg, string classes, Palette colours, bool far)
    {
        foreach (var name in classes.Split(' '))
        {
            // SVG fills shapes black by default, so these classes have to turn that off.
            if (name is "no" or "line" or "fine") svg.Append(" fill=\"none\"");
            // Pens are looked up first, so outlines stay the same on the far side, while fills
            // shift: a far "hair ink" gets the fill of "hair-d" and a 6.5 stroke. A name that
            // neither knows writes nothing here.
            if (Pens.TryGetValue(name, out var width)) svg.Append($" stroke=\"{Palette.Ink}\" stroke-width=\"{width}\"");
            else if (colours.Fill(far ? Palette.FarSideClass(name) : name) is { } fill) svg.Append($" fill=\"{fill}\"");
            if (name == "blush") svg.Append(" opacity=\".22\"");
        }
    }

    static RectangleF Measure(XElement element, bool withGlow)
    {
        var all = RectangleF.Empty;
        foreach (var child in element.Elements())
        {
            // What is clipped lies inside the path that clips it, and that one is measured.
            if (child.Attribute("clip-path") != null || !withGlow && (string?)child.Attribute("fill") == "url(#halo)") continue;
            // Paths, circles and ellipses have a size of their own; another element counts as the
            // union of its children, so without children it adds nothing.
            var box = child.Name.LocalName switch
            {
                "path" => MeasurePath(child),
                "circle" => MeasureEllipse(child, "r", "r"),
                "ellipse" => MeasureEllipse(child, "rx", "ry"),
                _ => Measure(child, withGlow),
            };
            // RectangleF.Empty lies at the origin, and a union with it would stretch the result to
            // there.
            if (box.IsEmpty) continue;
            if (child.Name.LocalName == "g") box = Moved(box, (string?)child.Attribute("transform"));
            all = all.IsEmpty ? box : RectangleF.Union(all, box);
        }
        return all;
    }

    static RectangleF MeasurePath(XElement path)
    {
        using var shape = SKPath.ParseSvgPathData((string?)path.Attribute("d") ?? "");
        if (shape == null) return RectangleF.Empty;
        var box = shape.TightBounds;
        return RectangleF.FromLTRB(box.Left - Pen / 2, box.Top - Pen / 2, box.Right + Pen / 2, box.Bottom + Pen / 2);
    }

    static RectangleF MeasureEllipse(XElement circle, string rx, string ry)
    {
        float x = Number("cx"), y = Number("cy"), w = Number(rx), h = Number(ry);
        return RectangleF.FromLTRB(x - w, y - h, x + w, y + h);

        float Number(string name) => float.Parse((string?)circle.Attribute(name) ?? "0", CultureInfo.InvariantCulture);
    }

    static RectangleF Moved(RectangleF box, string? transform)
    {
        if (transform == null) return box;
        var matrix = Matrix3x2.Identity;
        foreach (var step in transform.Split(')', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries))
        {
            // Exactly one space or comma may part two numbers: "1, 2" yields an empty entry, on
            // which float.Parse throws.
            var n = step[(step.IndexOf('(') + 1)..].Split(' ', ',').Select(v => float.Parse(v, CultureInfo.InvariantCulture)).ToArray();
            // Putting each new step in front of the matrix makes the last one act first, as SVG
            // demands: "translate(10,0) scale(2)" takes x = 3 to 6 and then 16, not 26.
            matrix = step[..step.IndexOf('(')] switch
            {
                "translate" => Matrix3x2.CreateTranslation(n[0], n.Length > 1 ? n[1] : 0),
                "scale" => Matrix3x2.CreateScale(n[0], n.Length > 1 ? n[1] : n[0]),
                "rotate" => Matrix3x2.CreateRotation(n[0] * MathF.PI / 180, n.Length > 2 ? new Vector2(n[1], n[2]) : default),
                var other => throw new FormatException($"a kit's drawing uses the transform \"{other}\""),
            } * matrix;
        }
        return Transform(box, matrix);
    }

    /// <summary>The upright box around a box that was moved and turned.</summary>
    static RectangleF Transform(RectangleF box, Matrix3x2 matrix)
    {
        // A turn can make any corner the outermost, so all four are moved: a 10 by 2 box turned by
        // 90 degrees comes out 2 by 10.
        Span<Vector2> corners = [new(box.Left, box.Top), new(box.Right, box.Top), new(box.Right, box.Bottom), new(box.Left, box.Bottom)];
        var (min, max) = (new Vector2(float.MaxValue), new Vector2(float.MinValue));
        foreach (var corner in corners)
        {
            var at = Vector2.Transform(corner, matrix);
            (min, max) = (Vector2.Min(min, at), Vector2.Max(max, at));
        }
        return RectangleF.FromLTRB(min.X, min.Y, max.X, max.Y);
    }
}
