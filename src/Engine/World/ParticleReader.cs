/*
 * Turns the XML text of an effect into a ParticleEffect, or into null where the file has faults.
 * The constructor must run first, since it registers with Values the parsers for the types that
 * emitter attributes use. Read then matches each attribute by name to a member of Emitter and lets
 * Values parse its text by that member's type. Faults are gathered along the way and reported
 * together at the end, so one slip doesn't hide the next.
 */
namespace Wardens.Engine;

/// <summary>Reads effects: XML with an <c>emitter</c> for each kind of particle, whose attributes are the members of <see cref="Emitter"/>.</summary>
/// <remarks>"2..5" is a number between two, "0 1 1 0" changes over the life of a particle, and a shape is "circle 12", "ring 12" or "box 40 10".</remarks>
internal sealed class ParticleReader
{
    /// <summary>More particles than that are a slip of the keyboard.</summary>
    const int MaxParticles = 1000;

    readonly Assets _assets;

    public ParticleReader(Assets assets, Lazy<Theme> theme)
    {
        _assets = assets;
        Values.SetParser<ParticleEffect>("the address of an effect", address => assets.LoadNow<ParticleEffect>(address));
        Values.SetParser<FloatRange>("a number, or two as 2..5", text => Number(text));
        Values.SetParser<FloatRange[]>("numbers over its life, each alone or as 2..5", text => All(text, Number));
        // The theme is lazy and is asked for only when a colour is parsed, not when this reader is
        // made.
        Values.SetParser<Color[]>("colors over its life, of the theme or #RRGGBB", text => All(text, word => theme.Value.Color(word)));
        // "circle 12" splits into its word and the numbers after the first space, giving a Size of
        // (12, 12). "point" has no space, so its whole text goes to Numbers, whose result is
        // ignored. A wrong count of numbers ends in null, which Read reports as a fault.
        Values.SetParser<EmitterShape>("point, circle 12, ring 12 or box 40 10", text => (text.Split(' ')[0], Values.Numbers(text[(text.IndexOf(' ') + 1)..])) switch
        {
            ("point", _) => default(EmitterShape),
            ("circle", [var radius]) => new EmitterShape(new(radius), Round: true, Edge: false),
            ("ring", [var radius]) => new EmitterShape(new(radius), Round: true, Edge: true),
            ("box", [var width, var height]) => new EmitterShape(new(width, height), Round: false, Edge: false),
            _ => null,
        });
    }

    public ParticleEffect? Read(AssetFile file)
    {
        var faults = new Faults(file.Place);
        var emitters = new List<Emitter>();
        foreach (var element in faults.Load(file.Text())?.Elements() ?? [])
        {
            if (element.Name != "emitter")
            {
                faults.Add(element, $"<{element.Name}>: expected <emitter>");
                continue;
            }
            var emitter = new Emitter();
            emitters.Add(emitter);
            foreach (var attribute in element.Attributes())
            {
                var name = attribute.Name.LocalName;
                if (!Members.Of(typeof(Emitter)).TryGetValue(name, out var member)) faults.Add(attribute, $"an emitter has no {name}");
                else if (member.Type == typeof(Sprite)) emitter.Sprite = faults.Picture(attribute, _assets);
                else if (Values.Parse(member.Type, attribute.Value, out var expected) is { } value) member.Set(emitter, value);
                else faults.Add(attribute, $"{name}=\"{attribute.Value}\": expected {expected}");
            }
            if (emitter.Sprite is null) faults.Add(element, "expected a sprite");
            // This check comes before MaxParticles, which divides by Duration for a loop. Looping
            // with rate 20, life 2, duration 1 and burst 10, that gives 40 + 1 + 10 * 3 = 71.
            if (emitter is not { Duration: > 0, Life: { From: > 0, To: > 0 }, Rate: >= 0, Burst: >= 0, Delay: >= 0, Drag: >= 0 })
                faults.Add(element, "expected a duration and a life of more than 0, and no rate, burst, delay or drag below 0");
            else if (emitter.MaxParticles > MaxParticles) faults.Add(element, $"expected at most {MaxParticles} particles at once, not {emitter.MaxParticles}");
        }
        return faults.Report() ? new ParticleEffect(emitters) : null;
    }

    /// <summary>
    /// "3" becomes 3 to 3, and "5..2" is put in order as 2 to 5. "2 5" without dots is refused.
    /// </summary>
    static FloatRange? Number(string text) => Values.Numbers(text.Replace("..", " ")) switch
    {
        [var one] => new FloatRange(one, one),
        [var from, var to] when text.Contains("..") => new FloatRange(Math.Min(from, to), Math.Max(from, to)),
        _ => null,
    };

    /// <summary>
    /// One bad word refuses the whole list, and so does blank text, so a parsed array has at least
    /// one entry.
    /// </summary>
    static T[]? All<T>(string text, Func<string, T?> parse) where T : struct
    {
        var parts = text.Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(parse).ToArray();
        return parts.Length > 0 && parts.All(part => part is not null) ? [.. parts.Select(part => part!.Value)] : null;
    }
}
