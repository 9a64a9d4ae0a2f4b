/*
 * Holds the words of one line and a position among them, which the readers of instruments and
 * scores move forward. Word, Number, Take and the like use up what they accept; on a mismatch they
 * throw a RecipeFault with file and line, or Take returns false. Readers finish with End to refuse
 * surplus words.
 */
using System.Globalization;

namespace Wardens.Engine;

/// <summary>One written line of a recipe, read word by word.</summary>
sealed class RecipeLine(string file, int number, string[] words)
{
    /// <summary>
    /// Runs from 0 to the number of words. It moves only past a word that was accepted, so that
    /// Expected can name the one that did not fit.
    /// </summary>
    int _next;

    public string Text => string.Join(' ', words);
    public bool AtEnd => _next == words.Length;
    /// <summary>
    /// Empty at the end of the line, which is no number, so the loops in Numbers and Curve also
    /// stop there.
    /// </summary>
    public string Peek => AtEnd ? "" : words[_next];

    /// <summary>The words of a line; a # that begins a word begins a remark.</summary>
    public static string[] Split(string text)
    {
        foreach (var sign in "|[]") text = text.Replace(sign.ToString(), $" {sign} ");
        var words = text.Split((char[]?)null, StringSplitOptions.RemoveEmptyEntries);
        // Only a # in front counts, so F#4 stays a note. "|1 [3 5] # soft" becomes | 1 [ 3 5 ].
        var remark = Array.FindIndex(words, w => w[0] == '#');
        return remark < 0 ? words : words[..remark];
    }

    /// <summary>
    /// Lets the same line be read again, as ScoreReader does when it tries a line as a setting
    /// first and as a part later.
    /// </summary>
    public void Rewind() => _next = 0;

    public string Word(string expected = "a word") => AtEnd ? throw Expected(expected) : words[_next++];

    public bool Take(string word)
    {
        if (Peek != word) return false;
        _next++;
        return true;
    }

    public string[] Rest(string expected)
    {
        if (AtEnd) throw Expected(expected);
        var rest = words[_next..];
        _next = words.Length;
        return rest;
    }

    public float Number(string expected)
    {
        if (!TryNumber(Peek, out var value)) throw Expected(expected);
        _next++;
        return value;
    }

    public float[] Numbers(string expected)
    {
        var numbers = new List<float> { Number(expected) };
        while (TryNumber(Peek, out var next))
        {
            numbers.Add(next);
            _next++;
        }
        return [.. numbers];
    }

    /// <summary>Points such as "200 1400@.06 500@.2"; with an x behind each value they are multiples of the note's frequency.</summary>
    public SoundCurve Curve(string expected, out bool followsNote)
    {
        var points = new List<(float, float)>();
        followsNote = false;
        // A word that does not start with a number ends the curve and is left for the caller.
        while (!AtEnd && Peek.Split('@') is var parts && TryNumber(parts[0].TrimEnd('x'), out var value))
        {
            var time = 0f;
            if (parts.Length > 2 || parts.Length == 2 && !TryNumber(parts[1], out time)) throw Expected("value@seconds");
            // A point without a time lies at 0, so only the first can go without. Times must rise
            // strictly.
            if (points.Count > 0 && time <= points[^1].Item1) throw Expected("a later time than the point before");
            // One x is enough to make the whole curve follow the note.
            followsNote |= parts[0].EndsWith('x');
            points.Add((time, value));
            _next++;
        }
        return points.Count > 0 ? new SoundCurve([.. points]) : throw Expected(expected);
    }

    public void End()
    {
        if (!AtEnd) throw Expected("the end of the line");
    }

    public RecipeFault Expected(string what) => Fault($"expected {what}, found {(AtEnd ? "the end of the line" : $"\"{Peek}\"")}");

    public RecipeFault Fault(string what) => new($"{file}({number}): {what}");

    static bool TryNumber(string word, out float value) => float.TryParse(word, NumberStyles.Float, CultureInfo.InvariantCulture, out value);
}

/// <summary>What is wrong with a line of a recipe; ends the reading of that line only.</summary>
sealed class RecipeFault(string message) : Exception(message);
