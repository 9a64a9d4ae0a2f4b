using System.Collections.Concurrent;
using System.Drawing;
using System.Globalization;
using System.Text;
using System.Xml.Linq;

namespace Wardens.Engine;

/// <summary>A figure as its recipe describes it: a skeleton in its set-up pose, skins to wear and motions to play. Shared by all who show it, on any thread.</summary>
/// <remarks>Units are those of the drawings, but y points up; the origin lies between the feet.</remarks>
public sealed class FigureData
{
    readonly Dictionary<string, FigureSkin> _skins = [];
    readonly ConcurrentDictionary<Clip, int[]> _bindings = [];

    FigureData(string name, FigureKit kit)
    {
        (Name, Kit) = (name, kit);
        Bones = [.. kit.Joints.Select(joint => joint.Name)];
        BaseAngles = new float[Bones.Count];
        BaseSkin = new FigureSkin(this, "", kit.Colours, kit.Joints.ToDictionary(joint => joint.Name, joint => kit.Drawing(joint.Name, "") == null ? null : ""));
    }

    public string Name { get; }

    /// <summary>Names of root and parts, from back to front.</summary>
    public IReadOnlyList<string> Bones { get; }

    public ClipSet Clips { get; private set; } = ClipSet.Empty;

    /// <summary>The box that the figure covers in its set-up pose, without its glow.</summary>
    public Box Bounds => BaseSkin.Bounds;

    /// <summary>The square that its face fills.</summary>
    public Box Face { get; private set; }

    /// <summary>How large it is beside others of its kit.</summary>
    public float Size { get; private set; } = 1;

    /// <summary>How wide a shadow it casts; 0 for none.</summary>
    public float Shadow => Kit.Shadow * Size;

    internal FigureKit Kit { get; }

    internal float[] BaseAngles { get; }

    /// <summary>What each bone turns about; y points up.</summary>
    internal Vector2[] Pivots { get; private set; } = [];

    internal FigureSkin BaseSkin { get; private set; }

    /// <summary>The index of a bone, or -1.</summary>
    public int IndexOf(string bone) => Kit.IndexOf(bone);

    /// <summary>The skin of that name; the plain one for an empty or unknown name.</summary>
    public FigureSkin Skin(string name) => _skins.GetValueOrDefault(name, BaseSkin);

    public bool HasSkin(string name) => _skins.ContainsKey(name);

    /// <summary>Which bone each target of a clip moves, -1 for none.</summary>
    internal int[] Bind(Clip clip) => _bindings.GetOrAdd(clip, static (clip, figure) => [.. clip.Targets.Select(figure.IndexOf)], this);

    internal static FigureData? Read(string name, XElement root, FigureLibrary library, Faults faults)
    {
        var address = (string?)root.Attribute("kit") ?? "";
        if (library.Kit(address) is not { } kit)
        {
            faults.Add(root, $"expected the address of a sound kit, found \"{address}\"");
            return null;
        }
        var motions = library.Clips((string?)root.Attribute("motions") ?? kit.Motions) ?? ClipSet.Empty;
        var figure = new FigureData(name, kit) { Clips = motions.ForStance((string?)root.Attribute("stance") ?? "") };
        figure.ReadStance(root, faults);
        figure.BaseSkin = figure.ReadSkin(root, "", faults);
        foreach (var skin in root.Elements("skin"))
            if ((string?)skin.Attribute("name") is not { Length: > 0 } skinName || !figure._skins.TryAdd(skinName, figure.ReadSkin(skin, skinName, faults)))
                faults.Add(skin, "expected a name of its own for each skin");
        foreach (var other in root.Elements().Where(e => e.Name.LocalName is not ("parts" or "colours" or "stance" or "skin")))
            faults.Add(other, $"expected parts, colours, stance or skin, found \"{other.Name}\"");
        foreach (var motion in figure.Clips.Names)
            foreach (var target in figure.Clips[motion].Targets.Where(target => figure.IndexOf(target) < 0))
                faults.Add(root, $"expected motions of the parts that the kit has, but \"{motion}\" moves \"{target}\"");
        figure.Pivots = [.. kit.Joints.Select((joint, i) => joint.Pivot is { } at ? new Vector2(at.X, -at.Y) : figure.BaseSkin.Picture(i)?.Frame.Center ?? default)];
        var pose = new FigurePose(figure);
        foreach (var skin in figure._skins.Values.Prepend(figure.BaseSkin)) (skin.Bounds, skin.Top) = (pose.MeasureBounds(skin), pose.MeasureBounds(skin, withHeld: false).Max.Y);
        var face = root.Attribute("face") == null ? kit.FaceBox : FigureKit.ReadFace(root, "face", faults);
        figure.Face = face is { } box ? new Box(box.Min * figure.Size, box.Max * figure.Size) : figure.Bounds;
        return figure;
    }

    void ReadStance(XElement root, Faults faults)
    {
        if (root.Attribute("size") is { } size)
            if (float.TryParse(size.Value, CultureInfo.InvariantCulture, out var factor) && factor > 0) Size = factor;
            else faults.Add(size, $"expected a size above 0, found \"{size.Value}\"");
        if (root.Attribute("stance") is { } stance)
            if (Kit.Stances.TryGetValue(stance.Value, out var angles)) Turn(angles);
            else faults.Add(stance, $"expected a stance of the kit, found \"{stance.Value}\"; there are {string.Join(", ", Kit.Stances.Keys)}");
        foreach (var own in root.Elements("stance")) Turn(Kit.ReadStance(own, faults));

        void Turn(Dictionary<string, float> angles)
        {
            foreach (var (bone, angle) in angles) BaseAngles[IndexOf(bone)] = angle;
        }
    }

    FigureSkin ReadSkin(XElement from, string name, Faults faults)
    {
        var colours = new Dictionary<string, string>();
        foreach (var colour in from.Elements("colours").Attributes())
            if (!Palette.Knows(colour.Name.LocalName)) faults.Add(colour, $"expected a colour slot, found \"{colour.Name}\"; there are {string.Join(", ", Palette.Slots)}, iris");
            else if (!IsColour(colour.Value)) faults.Add(colour, $"expected a colour such as #F4B68C, found \"{colour.Value}\"");
            else colours[colour.Name.LocalName] = colour.Value;

        var variants = new Dictionary<string, string?>(BaseSkin.Variants);
        foreach (var part in from.Elements("parts").Attributes())
        {
            var (slot, variant) = (part.Name.LocalName, part.Value);
            var joints = Kit.Joints.Where(joint => joint.Slot == slot || joint.Name == slot).ToList();
            if (joints.Count == 0)
                faults.Add(part, $"expected a slot of the kit, found \"{slot}\"; there are {string.Join(", ", Kit.Joints.Skip(1).Select(j => j.Slot).Distinct())}");
            else if (variant != "none" && Kit.Drawing(joints[0].Slot, variant) == null)
                faults.Add(part, $"expected a drawing for {slot}, found \"{variant}\"; there are {string.Join(", ", Kit.Variants(joints[0].Slot))}");
            foreach (var joint in joints) variants[joint.Name] = variant == "none" ? null : variant;
        }
        return new FigureSkin(this, name, colours.Count == 0 ? BaseSkin.Colours : BaseSkin.Colours.With(colours), variants);
    }

    static bool IsColour(string text) => text.Length == 7 && text[0] == '#' && text[1..].All(char.IsAsciiHexDigit);
}

/// <summary>What a figure wears: a drawing for each part, in its colours.</summary>
public sealed class FigureSkin
{
    readonly FigureData _figure;
    readonly FigurePicture?[] _plain;
    readonly ConcurrentDictionary<(int Part, string Face), FigurePicture> _faces = [];

    internal FigureSkin(FigureData figure, string name, Palette colours, Dictionary<string, string?> variants)
    {
        (_figure, Name, Colours, Variants) = (figure, name, colours, variants);
        _plain = new FigurePicture?[figure.Bones.Count];
        for (var i = 1; i < _plain.Length; i++)
            if (variants[figure.Bones[i]] is { } variant) _plain[i] = Picture(i, figure.Kit.Drawing(figure.Kit.Joints[i].Slot, variant));
    }

    public string Name { get; }

    /// <summary>The box that the figure covers in it in the set-up pose, without its glow.</summary>
    public Box Bounds { get; internal set; }

    /// <summary>How high it reaches in it, not counting what its hands hold.</summary>
    public float Top { get; internal set; }

    internal Palette Colours { get; }

    /// <summary>The variant that each part wears, by the part's name; null for none.</summary>
    internal Dictionary<string, string?> Variants { get; }

    /// <summary>The picture of a part, or null for none. A face that the part does not have gives its plain picture.</summary>
    public FigurePicture? Picture(int part, string? face = null)
    {
        if (face == null || _plain[part] is not { } plain) return _plain[part];
        if (_faces.TryGetValue((part, face), out var known)) return known;
        var drawing = _figure.Kit.Face(_figure.Kit.Joints[part].Slot, Variants[_figure.Bones[part]]!, face);
        // Two threads that ask at once get the same picture.
        return _faces.GetOrAdd((part, face), Picture(part, drawing) ?? plain);
    }

    FigurePicture? Picture(int part, PartDrawing? drawing) => drawing == null ? null : new FigurePicture(drawing, _figure.Kit.Joints[part], Colours);
}

/// <summary>A picture that a part of a figure can show.</summary>
public sealed class FigurePicture
{
    readonly PartDrawing _drawing;
    readonly KitJoint _joint;
    readonly Palette _colours;

    internal FigurePicture(PartDrawing drawing, KitJoint joint, Palette colours) => (_drawing, _joint, _colours) = (drawing, joint, colours);

    /// <summary>The picture as a drawing of its own that fills its frame.</summary>
    public string Svg => field ??= _drawing.Svg(_colours, _joint.Far);

    /// <summary>Adds the picture to a larger one.</summary>
    /// <param name="at">Transform of the part, from the figure's units (y up) to those of the larger picture (y down).</param>
    internal void Write(StringBuilder svg, in Matrix3x2 at)
    {
        var m = new Matrix3x2(1, 0, 0, -1, _joint.Shift.X, -_joint.Shift.Y) * at;
        svg.Append(CultureInfo.InvariantCulture, $"""<g transform="matrix({m.M11:0.####} {m.M12:0.####} {m.M21:0.####} {m.M22:0.####} {m.M31:0.##} {m.M32:0.##})">""");
        _drawing.Write(svg, _colours, _joint.Far);
        svg.Append("</g>");
    }

    /// <summary>Where the picture lies before its part is turned; y points up.</summary>
    public Box Frame => field == default ? field = Place(_drawing.Frame)!.Value : field;

    /// <summary>The box that the picture covers without its glow; null if it is nothing but glow.</summary>
    internal Box? Solid => Place(_drawing.Extent(withGlow: false));

    /// <summary>The picture for a <see cref="Painter"/>, to be drawn into <see cref="Frame"/>. All who show the figure share it.</summary>
    internal Sprite Sprite => field ??= Sprite.FromSvg(_joint.Name, Svg);

    Box? Place(RectangleF drawn) =>
        drawn.IsEmpty ? null : Box.Of(new Vector2(drawn.X + _joint.Shift.X, -drawn.Bottom - _joint.Shift.Y), new Vector2(drawn.Width, drawn.Height));
}
