/*
 * Turns XML motions into clips and hands them out by name, with separate sets for stances. Read
 * takes the common motions first, then those for a stance, and ReadClip fills what a motion leaves
 * out from one common motion. Parts become tracks that point by index into the clip's targets;
 * marks become a list in order of time. Mistakes go to the faults while reading goes on, so that
 * one run can name many of them. Looking up a clip can add to the set, because missing names are
 * remembered.
 */
using System.Globalization;
using System.Xml.Linq;

namespace Wardens.Engine;

/// <summary>The clips that a figure, a screen or a timeline can play, by name.</summary>
/// <remarks>content/art/motions/motions-people.xml says how they are written. For a screen, parts are nodes by name, and "." is the animator's own.</remarks>
public sealed class ClipSet
{
    const float MissingLength = .5f;

    /// <summary>
    /// An attribute with several channels gives each a curve of its own from the same keys:
    /// scale="0:1 0.2:2" makes one track for ScaleX and one for ScaleY.
    /// </summary>
    static readonly Dictionary<string, Channel[]> Attributes = new()
    {
        ["angle"] = [Channel.Angle], ["x"] = [Channel.X], ["y"] = [Channel.Y], ["opacity"] = [Channel.Opacity],
        ["scale"] = [Channel.ScaleX, Channel.ScaleY], ["scale-x"] = [Channel.ScaleX], ["scale-y"] = [Channel.ScaleY],
        ["color"] = [Channel.Red, Channel.Green, Channel.Blue],
    };

    readonly Dictionary<string, Clip> _clips = [];
    readonly Dictionary<string, Clip> _missing = [];
    /// <summary>
    /// One full set per stance: the common clips, with the stance's own put over them. These sets
    /// hold no versions themselves, so ForStance on one returns that same set.
    /// </summary>
    readonly Dictionary<string, ClipSet> _versions = [];

    /// <summary>
    /// Of several clips with one name, the last stays.
    /// </summary>
    public ClipSet(IEnumerable<Clip> clips)
    {
        foreach (var clip in clips) _clips[clip.Name] = clip;
    }

    public static ClipSet Empty { get; } = new([]);

    public IReadOnlyCollection<string> Names => _clips.Keys;

    internal IReadOnlyCollection<Clip> All => _clips.Values;

    /// <summary>The clip of that name. One that is missing rests for half a second, so that no caller waits for its end in vain.</summary>
    public Clip this[string name]
    {
        get
        {
            if (_clips.TryGetValue(name, out var clip) || _missing.TryGetValue(name, out clip)) return clip;
            return _missing[name] = new Clip { Name = name, Length = MissingLength };
        }
    }

    /// <summary>The motions of figures in a stance, such as with a bow; this set if the stance has none of its own.</summary>
    public ClipSet ForStance(string stance) => _versions.GetValueOrDefault(stance, this);

    public bool Has(string name) => _clips.ContainsKey(name);

    internal static ClipSet Read(XElement root, Faults faults)
    {
        var set = new ClipSet([]);
        // The common motions first: those for a stance build on them.
        foreach (var motion in root.Elements().OrderBy(m => m.Attribute("for") != null))
        {
            var stances = (string?)motion.Attribute("for");
            var like = (string?)motion.Attribute("like") ?? (string?)motion.Attribute("name");
            // Without "like", a motion for a stance builds on the common one of its own name. Only
            // one step is taken: the "like" of the common motion is not followed.
            var common = root.Elements().FirstOrDefault(m => m != motion && m.Attribute("for") == null && (string?)m.Attribute("name") == like);
            var clip = ReadClip(motion, common, faults);
            // Of common motions that share a name the first stays. A motion for a stance never
            // enters the common set.
            if (stances == null && (clip.Name == "" || !set._clips.TryAdd(clip.Name, clip)))
                faults.Add(motion, $"expected a name of its own for each motion, found \"{clip.Name}\"");
            foreach (var stance in stances?.Split(' ') ?? [])
            {
                // The copy is made at the stance's first motion, when the sorting above has
                // already brought in every common clip.
                if (!set._versions.ContainsKey(stance)) set._versions[stance] = new ClipSet(set._clips.Values);
                set._versions[stance]._clips[clip.Name] = clip;
            }
        }
        return set;
    }

    /// <param name="common">The motion of which this is a version: what this one leaves out is taken from there.</param>
    static Clip ReadClip(XElement motion, XElement? common, Faults faults)
    {
        string? Text(string attribute) => (string?)motion.Attribute(attribute) ?? (string?)common?.Attribute(attribute);

        if (!float.TryParse(Text("length"), CultureInfo.InvariantCulture, out var length) || length <= 0)
        {
            faults.Add(motion, "expected length=\"seconds\"");
            length = 1;
        }
        var loops = Text("loop") == "true";
        var elements = motion.Elements().ToList();
        if (common != null)
        {
            var own = elements.Select(e => (string?)e.Attribute("name")).ToHashSet();
            var marked = elements.Exists(e => e.Name == "mark");
            // A part named here replaces the common part whole, not attribute by attribute, and a
            // single mark here drops all the common marks. Keys taken over are checked against
            // this motion's length: at length 0.5, a common key at 0.8 is reported and left out.
            elements.AddRange(common.Elements().Where(e => e.Name == "mark" ? !marked : !own.Contains((string?)e.Attribute("name"))));
        }

        var targets = new List<string>();
        var tracks = new List<Clip.Track>();
        var faces = new List<Clip.FaceTrack>();
        var marks = new List<Mark>();
        foreach (var element in elements)
            if (element.Name == "mark") marks.Add(ReadMark(element, length, faults));
            else if (element.Name == "part") ReadPart(element);
            else faults.Add(element, $"expected part or mark, found \"{element.Name}\"");
        // ClipPlayer walks the marks by a rising index and stops at the first that is not yet due,
        // so they must be sorted by time.
        return new Clip
        {
            Name = Text("name") ?? "", Length = length, Loops = loops, SpeedParameter = Text("speed"),
            Targets = targets, Tracks = [.. tracks], FaceTracks = [.. faces], Marks = [.. marks.OrderBy(mark => mark.Time)],
        };

        void ReadPart(XElement part)
        {
            var name = (string?)part.Attribute("name") ?? "";
            if (name == "" || targets.Contains(name)) faults.Add(part, $"expected each part once and with its name, found \"{name}\"");
            // Added even after a fault, since the tracks below take the last index as their
            // target.
            targets.Add(name);
            foreach (var attribute in part.Attributes().Where(a => a.Name != "name"))
                if (attribute.Name == "face") faces.Add(ReadFaces(attribute, targets.Count - 1, length, faults));
                else if (!Attributes.TryGetValue(attribute.Name.LocalName, out var channels))
                    faults.Add(attribute, $"expected {string.Join(", ", Attributes.Keys)} or face, found \"{attribute.Name}\"");
                else if (Keys(attribute, length, faults) is { Count: > 0 } keys)
                    foreach (var channel in channels)
                        tracks.Add(new Clip.Track(targets.Count - 1, channel, ReadCurve(attribute, keys, channel, loops ? length : 0, faults)));
        }
    }

    static Mark ReadMark(XElement mark, float length, Faults faults)
    {
        // A time equal to the length is allowed: ClipPlayer reports such a mark just before the
        // pass completes. An unreadable time counts as 0.
        if (!float.TryParse((string?)mark.Attribute("at"), CultureInfo.InvariantCulture, out var at) || at < 0 || at > length)
            faults.Add(mark, $"expected at=\"seconds\" from 0 to {length.ToString(CultureInfo.InvariantCulture)}");
        return new Mark(at, (string?)mark.Attribute("name") ?? "", (string?)mark.Attribute("value") ?? "");
    }

    static Curve ReadCurve(XAttribute at, List<(float Time, string Value, string? Way)> keys, Channel channel, float loop, Faults faults)
    {
        var values = new float[keys.Count];
        for (var i = 0; i < values.Length; i++)
        {
            var text = keys[i].Value;
            // Relies on the order of Channel: those before Red are plain numbers, and the distance
            // from Red gives the colour part, 0 to 2.
            var good = channel < Channel.Red
                ? float.TryParse(text, CultureInfo.InvariantCulture, out values[i])
                : TryColour(text, channel - Channel.Red, out values[i]);
            if (!good) faults.Add(at, $"expected {(channel < Channel.Red ? "a number" : "a colour such as #FFB454")}, found \"{text}\"");
        }
        return new Curve([.. keys.Select(key => key.Time)], values, [.. keys.Select(key => key.Way)], loop);
    }

    static bool TryColour(string text, int part, out float value)
    {
        // The single & makes the parse run at any length, so that colour is always assigned; Min
        // keeps an empty text from being cut past its end.
        var good = text.Length == 7 & int.TryParse(text.AsSpan(Math.Min(text.Length, 1)), NumberStyles.HexNumber, CultureInfo.InvariantCulture, out var colour);
        // For "#FFB454" and part 1 the shift is 8, which leaves B4, or 180, and so about 0.706.
        value = (colour >> (2 - part) * 8 & 255) / 255f;
        return good;
    }

    static Clip.FaceTrack ReadFaces(XAttribute at, int target, float length, Faults faults)
    {
        var keys = Keys(at, length, faults);
        // Faces take only times and names from the keys; words such as "linear" have no effect
        // here. "own" becomes null, which names no face.
        return new Clip.FaceTrack(target, [.. keys.Select(key => key.Time)], [.. keys.Select(key => key.Value == "own" ? null : key.Value)]);
    }

    /// <summary>Reads "0:0 0.18:-12 linear 0.24:16".</summary>
    static List<(float Time, string Value, string? Way)> Keys(XAttribute at, float length, Faults faults)
    {
        var keys = new List<(float, string, string?)>();
        // A word holds for the next key only: the example gives (0, "0", null), (0.18, "-12",
        // null), (0.24, "16", "linear"). Ahead of the first key it shapes the way from a loop's
        // last key back to the first.
        string? way = null;
        var last = -1f;
        foreach (var word in at.Value.Split((char[]?)null, StringSplitOptions.RemoveEmptyEntries))
            if (word.Split(':') is [var time, var value])
            {
                // Times must strictly grow, as Curve searches its pieces in that order. A rejected
                // key leaves the last time as it was, so the next is compared with the last one
                // accepted.
                if (!float.TryParse(time, CultureInfo.InvariantCulture, out var seconds) || seconds <= last || seconds > length)
                    faults.Add(at, $"expected times that grow from 0 to {length.ToString(CultureInfo.InvariantCulture)}, found \"{word}\"");
                else keys.Add((last = seconds, value, way));
                way = null;
            }
            else if (word is "linear" or "in" or "out" or "over" or "snap") way = word;
            else faults.Add(at, $"expected keys such as 0.18:-12, between them {Curve.EasingNames}, found \"{word}\"");
        if (keys.Count == 0) faults.Add(at, "expected at least one key such as 0:10");
        return keys;
    }
}
