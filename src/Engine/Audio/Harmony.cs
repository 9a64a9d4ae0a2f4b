using System.Globalization;

namespace Wardens.Engine;

/// <summary>A chord as a lead sheet names it: "Bm7", "A/C#".</summary>
readonly record struct Chord(int Root, int Bass, int[] Scale, int[] Degrees)
{
    static readonly int[] Major = [0, 2, 4, 5, 7, 9, 11], Minor = [0, 2, 3, 5, 7, 9, 10], Seventh = [0, 2, 4, 5, 7, 9, 10];

    static readonly Dictionary<string, (int[] Scale, int[] Degrees)> Kinds = new()
    {
        [""] = (Major, [1, 3, 5]), ["6"] = (Major, [1, 3, 5, 6]), ["maj7"] = (Major, [1, 3, 5, 7]), ["add9"] = (Major, [1, 2, 3, 5]),
        ["7"] = (Seventh, [1, 3, 5, 7]), ["9"] = (Seventh, [1, 2, 3, 7]),
        ["m"] = (Minor, [1, 3, 5]), ["m7"] = (Minor, [1, 3, 5, 7]), ["m9"] = (Minor, [1, 2, 3, 7]), ["madd9"] = (Minor, [1, 2, 3, 5]),
        ["sus2"] = (Major, [1, 2, 5]), ["sus4"] = (Major, [1, 4, 5]), ["7sus4"] = (Seventh, [1, 4, 5, 7]), ["5"] = (Major, [1, 5]),
    };

    public static string KindNames => string.Join(" ", Kinds.Keys.Skip(1));

    public static Chord? Parse(string word)
    {
        var slash = word.IndexOf('/');
        var name = slash < 0 ? word : word[..slash];
        if (Pitch.Class(name, out var length) is not { } root || !Kinds.TryGetValue(name[length..], out var kind)) return null;
        var bass = root;
        if (slash >= 0)
        {
            if (Pitch.Class(word[(slash + 1)..], out length) is not { } below || slash + 1 + length != word.Length) return null;
            bass = below;
        }
        return new Chord(root, bass, kind.Scale, kind.Degrees);
    }

    /// <summary>The note that is the given step of the chord's scale: 1 the root, 5 the fifth, 10 the third an octave up, 0 the bass.</summary>
    public int Step(int step, int lowest) =>
        step == 0 ? Pitch.AtOrAbove(Bass, lowest) : Pitch.AtOrAbove(Root, lowest) + Scale[(step - 1) % 7] + (step - 1) / 7 * 12;

    /// <summary>All notes of the chord within one octave, so that the voices move as little as possible from chord to chord.</summary>
    public IEnumerable<int> CloseVoicing(int lowest)
    {
        var (root, scale) = (Root, Scale);
        return Degrees.Select(d => Pitch.AtOrAbove(root + scale[d - 1], lowest)).Order();
    }
}

/// <summary>Names of notes: "F#5" is 78.</summary>
static class Pitch
{
    public static int? Parse(string word) =>
        Class(word, out var length) is { } pitch && int.TryParse(word.AsSpan(length), NumberStyles.None, CultureInfo.InvariantCulture, out var octave)
        && octave < 10 ? pitch + 12 * (octave + 1) : null;

    /// <summary>Semitones above C of the name with which the word begins.</summary>
    public static int? Class(string word, out int length)
    {
        length = 1;
        if (word.Length == 0 || "C D EF G A B".IndexOf(word[0]) is var pitch && (pitch < 0 || word[0] == ' ')) return null;
        if (word.Length > 1 && word[1] is '#' or 'b') pitch += word[length++] == '#' ? 1 : -1;
        return pitch;
    }

    public static int AtOrAbove(int pitch, int lowest) => lowest + ((pitch - lowest) % 12 + 12) % 12;
}
