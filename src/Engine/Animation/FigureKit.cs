using System.Globalization;
using System.Text.RegularExpressions;
using System.Xml.Linq;

namespace Wardens.Engine;

/// <summary>One joint of a skeleton with the place where its drawing hangs. Points are those of the drawings (y down).</summary>
/// <param name="Pivot">What it turns about; null for the middle of what it shows.</param>
/// <param name="Slot">The name by which recipes dress it: "arm_upper" stands for both arms.</param>
/// <param name="Shift">How far the drawing is moved from where the kit shows it.</param>
/// <param name="Far">Drawn one tone darker, as it lies on the far side.</param>
sealed record KitJoint(string Name, int Parent, Vector2? Pivot, string Slot, Vector2 Shift, bool Far);

/// <summary>What figures are made of: a skeleton, drawings for its slots, colours and stances.</summary>
/// <remarks>
/// An XML file describes a kit that many recipes draw from; a single SVG, whose groups name their parent and pivot, is a kit for one creature.
/// </remarks>
sealed partial class FigureKit
{
    readonly Dictionary<string, PartDrawing> _drawings = [];
    readonly Dictionary<string, Dictionary<string, float>> _stances = [];

    /// <summary>The root first, then from back to front.</summary>
    public IReadOnlyList<KitJoint> Joints { get; private set; } = [];

    /// <summary>Indices of the joints, each after its parent.</summary>
    public int[] ParentsFirst { get; private set; } = [];

    public Palette Colours { get; private set; } = new([]);

    public IReadOnlyDictionary<string, Dictionary<string, float>> Stances => _stances;

    /// <summary>How wide a shadow lies under the feet.</summary>
    public float Shadow { get; private set; }

    /// <summary>The square of a picture of the face; null for the whole figure.</summary>
    public Box? FaceBox { get; private set; }

    /// <summary>Address of the motions that fit this skeleton.</summary>
    public string Motions { get; private set; } = "";

    public static FigureKit Read(XElement root, FigureLibrary library, Faults faults)
    {
        string Text(string name) => (string?)root.Attribute(name) ?? (string?)root.Attribute("data-" + name) ?? "";

        if (!float.TryParse(Text("shadow"), CultureInfo.InvariantCulture, out var shadow)) faults.Add(root, "expected the width of a shadow, 0 for none");
        var kit = new FigureKit { Motions = Text("motions"), Shadow = shadow };
        if (Text("face") != "") kit.FaceBox = ReadFace(root, root.Attribute("face") == null ? "data-face" : "face", faults);
        if (root.Name.LocalName == "svg") kit.ReadCreature(root, faults);
        else kit.ReadShared(root, library, faults);
        return kit;
    }

    public int IndexOf(string joint)
    {
        for (var i = 0; i < Joints.Count; i++)
            if (Joints[i].Name == joint) return i;
        return -1;
    }

    /// <summary>A drawing of a slot by the name of its variant, which is empty in the kit of a single creature.</summary>
    public PartDrawing? Drawing(string slot, string variant) => _drawings.GetValueOrDefault(variant == "" ? slot : $"{slot}.{variant}");

    /// <summary>What a part shows for a face such as "shut". A drawing with faces of its own ("tusks-shout" beside "tusks") shows only those.</summary>
    public PartDrawing? Face(string slot, string variant, string face)
    {
        var own = $"{slot}.{variant}-";
        return _drawings.GetValueOrDefault(own + face)
            ?? (_drawings.Keys.Any(name => name.StartsWith(own, StringComparison.Ordinal)) ? null : Drawing(slot, face));
    }

    public IEnumerable<string> Variants(string slot) =>
        _drawings.Keys.Where(name => name.StartsWith(slot + ".", StringComparison.Ordinal)).Select(name => name[(slot.Length + 1)..]);

    void ReadShared(XElement root, FigureLibrary library, Faults faults)
    {
        var joints = new List<(XElement, KitJoint, string)>();
        foreach (var part in root.Elements("part"))
        {
            var name = (string?)part.Attribute("name") ?? "";
            joints.Add((part, new KitJoint(name, 0, (string?)part.Attribute("pivot") == "middle" ? null : Point(part, "pivot", faults), (string?)part.Attribute("slot") ?? name,
                part.Attribute("shift") == null ? default : Point(part, "shift", faults), (string?)part.Attribute("side") == "far"),
                (string?)part.Attribute("parent") ?? ""));
        }
        Join(joints, root, faults);
        foreach (var stance in root.Elements("stance"))
            _stances[(string?)stance.Attribute("name") ?? ""] = ReadStance(stance, faults);
        foreach (var address in ((string?)root.Attribute("drawings") ?? "").Split(' '))
            if (!library.Sheet(address, ReadSheet)) faults.Add(root, $"expected the addresses of sound drawings, found \"{address}\"");
    }

    void ReadSheet(XElement svg, Faults faults)
    {
        ReadColours(svg, faults);
        var groups = Groups(svg).Where(g => g.Attribute("data-slot") != null).ToList();
        foreach (var group in groups)
        {
            Complete(group, groups);
            AddDrawing((string)group.Attribute("id")!, group, faults);
        }
    }

    /// <summary>Copies the drawings that this one refers to by "use" into it, since each picture is drawn on its own.</summary>
    static void Complete(XElement group, List<XElement> drawings)
    {
        foreach (var use in group.Elements().Where(e => e.Name.LocalName == "use").ToList())
            if (drawings.Find(drawing => $"#{(string?)drawing.Attribute("id")}" == use.Attributes().FirstOrDefault(a => a.Name.LocalName == "href")?.Value) is { } shown)
                use.ReplaceWith(new XElement(group.Name, shown.Elements()));
    }

    void ReadCreature(XElement svg, Faults faults)
    {
        ReadColours(svg, faults);
        var joints = new List<(XElement, KitJoint, string)>();
        foreach (var group in Groups(svg).Where(g => g.Attribute("data-parent") != null))
        {
            var name = (string?)group.Attribute("id") ?? "";
            joints.Add((group, new KitJoint(name, 0, Point(group, "data-pivot", faults), name, default, false), (string)group.Attribute("data-parent")!));
            AddDrawing(name, group, faults);
        }
        Join(joints, svg, faults);
    }

    void Join(List<(XElement At, KitJoint Joint, string Parent)> read, XElement root, Faults faults)
    {
        var names = read.Select(r => r.Joint.Name).Prepend("root").ToList();
        var joints = new List<KitJoint> { new("root", -1, Vector2.Zero, "root", default, false) };
        foreach (var (at, joint, parent) in read)
        {
            if (joint.Name == "" || names.IndexOf(joint.Name) != joints.Count) faults.Add(at, $"expected a name of its own for each part, found \"{joint.Name}\"");
            if (!names.Contains(parent)) faults.Add(at, $"expected \"root\" or a part of this kit as parent of \"{joint.Name}\", found \"{parent}\"");
            joints.Add(joint with { Parent = Math.Max(0, names.IndexOf(parent)) });
        }
        Joints = joints;

        var order = new List<int> { 0 };
        for (var i = 0; i < order.Count; i++)
            for (var child = 1; child < joints.Count; child++)
                if (joints[child].Parent == order[i]) order.Add(child);
        if (order.Count < joints.Count) faults.Add(root, "expected every part to hang on the root in the end; some hang on each other in a circle");
        ParentsFirst = [.. order];
    }

    /// <summary>Angles by joint, in degrees clockwise.</summary>
    public Dictionary<string, float> ReadStance(XElement stance, Faults faults)
    {
        var angles = new Dictionary<string, float>();
        foreach (var attribute in stance.Attributes().Where(a => a.Name != "name"))
            if (IndexOf(attribute.Name.LocalName) < 0)
                faults.Add(attribute, $"expected a joint, found \"{attribute.Name}\"; there are {string.Join(", ", Joints.Select(j => j.Name))}");
            else if (!float.TryParse(attribute.Value, CultureInfo.InvariantCulture, out var angle)) faults.Add(attribute, $"expected degrees, found \"{attribute.Value}\"");
            else angles[attribute.Name.LocalName] = angle;
        return angles;
    }

    // The sheet's own style holds the colours that a recipe may leave out, so the drawing looks right in any viewer.
    void ReadColours(XElement svg, Faults faults)
    {
        var style = svg.Elements().FirstOrDefault(e => e.Name.LocalName == "style");
        var found = ColourRule().Matches(style?.Value ?? "").ToDictionary(m => m.Groups[1].Value, m => m.Groups[2].Value);
        if (Palette.Slots.Where(slot => !found.ContainsKey(slot)).ToList() is { Count: > 0 } missing)
            faults.Add(svg, $"expected a style with the colours of {string.Join(", ", missing)}");
        Colours = new Palette(found);
    }

    void AddDrawing(string name, XElement group, Faults faults)
    {
        foreach (var transform in group.Descendants().Attributes("transform"))
            if (!PlainTransform().IsMatch(transform.Value)) faults.Add(transform, $"expected translate, rotate and scale, found \"{transform.Value}\"");
        if (!_drawings.TryAdd(name, new PartDrawing(group))) faults.Add(group, $"expected one drawing only of \"{name}\"");
    }

    static IEnumerable<XElement> Groups(XElement svg) => svg.Descendants().Where(e => e.Name.LocalName == "g");

    /// <summary>Left, top and side of a square, in the units of the drawings.</summary>
    public static Box? ReadFace(XElement at, string name, Faults faults)
    {
        var numbers = Values.Numbers((string)at.Attribute(name)!);
        if (numbers is [var left, var top, > 0 and var side]) return Box.Of(new Vector2(left, -top - side), new Vector2(side));
        faults.Add(at, $"expected {name}=\"left top side\"");
        return null;
    }

    static Vector2 Point(XElement at, string name, Faults faults)
    {
        if (((string?)at.Attribute(name))?.Split(' ') is [var x, var y]
            && float.TryParse(x, CultureInfo.InvariantCulture, out var left) && float.TryParse(y, CultureInfo.InvariantCulture, out var top))
            return new Vector2(left, top);
        faults.Add(at, $"expected {name}=\"x y\"");
        return default;
    }

    [GeneratedRegex(@"\.(skin|hair|cloth|trim|linen|metal|leather|glow)\{fill:(#[0-9A-Fa-f]{6})\}")]
    private static partial Regex ColourRule();

    [GeneratedRegex(@"^((translate|rotate|scale)\([-\d. ,]+\) ?)*$")]
    private static partial Regex PlainTransform();
}
