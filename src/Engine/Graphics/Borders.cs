using System.Globalization;

namespace Wardens.Engine;

/// <summary>Widths in units, from each side, that keep their size when a picture is stretched; 0 lets that side stretch too.</summary>
public readonly record struct Borders(float Left, float Top, float Right, float Bottom)
{
    public bool None => this == default;

    /// <summary>
    /// Reads the borders of the pictures in a folder: a line for each, its name and the four numbers, after one line of headings.
    /// </summary>
    public static Dictionary<string, Borders> Read(string path)
    {
        var all = new Dictionary<string, Borders>();
        var lines = File.ReadAllLines(path);
        for (var i = 1; i < lines.Length; i++)
        {
            if (lines[i].Length == 0) continue;
            if (lines[i].Split('\t') is not [var name, var left, var top, var right, var bottom]
                || !Width(left, out var l) || !Width(top, out var t) || !Width(right, out var r) || !Width(bottom, out var b))
                Log.Error($"{path}({i + 1}): expected a name and four widths with tabs between them");
            else if (!all.TryAdd(name, new Borders(l, t, r, b))) Log.Error($"{path}({i + 1}): {name} stands here twice");
        }
        return all;

        static bool Width(string text, out float width) =>
            float.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out width) && width >= 0;
    }
}
