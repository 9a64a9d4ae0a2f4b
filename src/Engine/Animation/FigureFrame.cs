using System.Drawing;
using System.Globalization;
using System.Text;
using System.Xml.Linq;

namespace Wardens.Engine;

/// <summary>Puts figures into frames: one drawing with a place for anybody gives portraits and illustrations of all.</summary>
/// <remarks>
/// The place is an element with x, y, width and height, and data-figure="face", or "whole" for the figure on the lower edge.
/// data-motion="cast 0.3" shows a moment of a motion, data-without="weapon" leaves parts out. The frame may use the figure's colours by class, such as "glow".
/// </remarks>
static class FigureFrame
{
    public static string Fill(string frame, FigureData figure)
    {
        var root = XElement.Parse(frame, LoadOptions.SetLineInfo);
        foreach (var place in root.Descendants().Where(e => e.Attribute("data-figure") != null).ToList()) place.ReplaceWith(Show(place, figure));
        var box = Values.Numbers((string?)root.Attribute("viewBox") ?? "");
        if (box.Length != 4) throw new FormatException("a frame for figures needs a viewBox of four numbers");
        return new PartDrawing(root).Svg(figure.BaseSkin.Colours, far: false, new RectangleF(box[0], box[1], box[2], box[3]));
    }

    static XElement Show(XElement place, FigureData figure)
    {
        float Number(string name) => float.Parse((string?)place.Attribute(name) ?? "0", CultureInfo.InvariantCulture);

        var (at, size) = (new Vector2(Number("x"), Number("y")), new Vector2(Number("width"), Number("height")));
        var shown = (string?)place.Attribute("data-figure") == "face" ? figure.Face : figure.Bounds;
        var zoom = Math.Min(size.X / shown.Size.X, size.Y / shown.Size.Y);
        var toPlace = Matrix3x2.CreateTranslation(-shown.Center.X, -shown.Min.Y) * Matrix3x2.CreateScale(zoom, -zoom)
            * Matrix3x2.CreateTranslation(at.X + size.X / 2, at.Y + size.Y);

        var pose = new FigurePose(figure);
        if (((string?)place.Attribute("data-motion"))?.Split(' ') is [var motion, var time] && figure.Clips.Has(motion))
            pose.Show(figure.Clips[motion], float.Parse(time, CultureInfo.InvariantCulture));
        var svg = new StringBuilder("""<g xmlns:xlink="http://www.w3.org/1999/xlink">""", 65536);
        var without = ((string?)place.Attribute("data-without"))?.Split(' ') ?? [];
        for (var i = 1; i < figure.Bones.Count; i++)
        {
            if (without.Contains(figure.Bones[i]) || pose.Pose[i, Channel.Opacity] <= 0) continue;
            // The light behind somebody is the frame's.
            if (figure.BaseSkin.Picture(i, pose.Pose.Face(i)) is { Solid: not null } picture) picture.Write(svg, pose[i] * toPlace);
        }
        var drawn = XElement.Parse(svg.Append("</g>").ToString());
        drawn.RemoveAttributes();
        return drawn;
    }
}
