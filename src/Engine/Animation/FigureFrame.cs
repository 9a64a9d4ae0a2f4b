using System.Drawing;
using System.Globalization;
using System.Text;
using System.Xml.Linq;

namespace Wardens.Engine;

/// <summary>Puts figures into drawings, so that one frame gives the portraits or illustrations of all figures.</summary>
/// <remarks>
/// A place is an element with x, y, width and height. Its data-figure says what fills it: the "face"; the "whole" figure, standing on the lower edge;
/// or the figure "beside" others, at the scale at which a person would fill the place. data-of="warden-odda" names the figure; without it the drawing
/// is a frame for every figure. data-motion="cast 0.3" shows a moment of a motion, data-without="weapon" leaves parts out.
/// The drawing may use the colours of its first figure by class, such as "glow".
/// </remarks>
static class FigureFrame
{
    static readonly Box Person = new(new Vector2(-64, 0), new Vector2(64, 256));

    public static bool HasFigures(string svg) => svg.Contains(" data-figure=", StringComparison.Ordinal);

    /// <param name="figures">Finds a figure by its address; null asks for the one that the frame is for.</param>
    /// <param name="skin">The skin of the figure that the frame is for.</param>
    public static string Fill(string frame, Func<string?, FigureData?> figures, string skin = "")
    {
        var root = XElement.Parse(frame, LoadOptions.SetLineInfo);
        FigureSkin? first = null;
        foreach (var place in root.Descendants().Where(e => e.Attribute("data-figure") != null).ToList())
        {
            var name = (string?)place.Attribute("data-of");
            var figure = figures(name) ?? throw new FormatException($"a drawing shows the figure \"{name}\", which is not there");
            var worn = figure.Skin(name is null ? skin : "");
            place.ReplaceWith(Show(place, figure, worn));
            first ??= worn;
        }
        var box = Values.Numbers((string?)root.Attribute("viewBox") ?? "");
        if (box.Length != 4) throw new FormatException("a drawing with figures needs a viewBox of four numbers");
        return new PartDrawing(root).Svg(first!.Colours, far: false, new RectangleF(box[0], box[1], box[2], box[3]));
    }

    static XElement Show(XElement place, FigureData figure, FigureSkin skin)
    {
        float Number(string name) => float.Parse((string?)place.Attribute(name) ?? "0", CultureInfo.InvariantCulture);

        var (at, size) = (new Vector2(Number("x"), Number("y")), new Vector2(Number("width"), Number("height")));
        var shown = (string?)place.Attribute("data-figure") switch { "face" => figure.Face, "beside" => Person, _ => skin.Bounds };
        var zoom = Math.Min(size.X / shown.Size.X, size.Y / shown.Size.Y);
        // A standing figure has its feet on the edge, even if its sword hangs lower.
        var floor = shown == figure.Face ? shown.Min.Y : 0;
        var toPlace = Matrix3x2.CreateTranslation(-shown.Center.X, -floor) * Matrix3x2.CreateScale(zoom, -zoom)
            * Matrix3x2.CreateTranslation(at.X + size.X / 2, at.Y + size.Y);

        var pose = new FigurePose(figure);
        if (((string?)place.Attribute("data-motion"))?.Split(' ') is [var motion, var time] && figure.Clips.Has(motion))
            pose.Show(figure.Clips[motion], float.Parse(time, CultureInfo.InvariantCulture));
        var without = ((string?)place.Attribute("data-without"))?.Split(' ') ?? [];
        var svg = new StringBuilder("""<g xmlns:xlink="http://www.w3.org/1999/xlink">""", 65536);
        for (var i = 1; i < figure.Bones.Count; i++)
        {
            if (without.Contains(figure.Bones[i]) || pose.Pose[i, Channel.Opacity] <= 0) continue;
            // Parts that are nothing but glow are left out: the frame brings its own light.
            if (skin.Picture(i, pose.Pose.Face(i)) is { Solid: not null } picture) picture.Write(svg, pose[i] * toPlace);
        }
        var drawn = XElement.Parse(svg.Append("</g>").ToString());
        drawn.RemoveAttributes();
        return drawn;
    }
}
