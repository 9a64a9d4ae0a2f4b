using System.Globalization;

namespace Wardens.Engine;

/// <summary>Turns the text of an attribute into the value that a member wants.</summary>
public static class Values
{
    static readonly CultureInfo Plain = CultureInfo.InvariantCulture;

    static readonly Dictionary<Type, (string Expected, Func<string, object?> Parse)> Parsers = new()
    {
        [typeof(string)] = ("a text", text => text),
        [typeof(bool)] = ("true or false", text => bool.TryParse(text, out var value) ? value : null),
        [typeof(int)] = ("a whole number", text => int.TryParse(text, Plain, out var value) ? value : null),
        [typeof(float)] = ("a number", text => float.TryParse(text, Plain, out var value) ? value : null),
        [typeof(double)] = ("a number", text => double.TryParse(text, Plain, out var value) ? value : null),
        [typeof(Vector2)] = ("one or two numbers, or sides (left, right, top, bottom, center)", text => Numbers(text) switch
        {
            [var both] => new Vector2(both),
            [var x, var y] => new Vector2(x, y),
            _ => Sides(text),
        }),
        [typeof(Vector2[])] = ("three or more points, each two numbers", text => Numbers(text) is { Length: >= 6 } numbers && numbers.Length % 2 == 0
            ? numbers.Chunk(2).Select(point => new Vector2(point[0], point[1])).ToArray() : null),
        [typeof(Borders)] = ("one, two or four numbers (left, top, right, bottom)", text => Numbers(text) switch
        {
            [var all] => new Borders(all, all, all, all),
            [var x, var y] => new Borders(x, y, x, y),
            [var left, var top, var right, var bottom] => new Borders(left, top, right, bottom),
            _ => null,
        }),
    };

    /// <summary>Adds a parser for another type, with a description of the text that it expects. The parser returns null for any other text.</summary>
    public static void SetParser<T>(string expected, Func<string, object?> parse) => Parsers[typeof(T)] = (expected, parse);

    /// <summary>The value, or null with words for what was expected.</summary>
    public static object? Parse(Type type, string text, out string expected)
    {
        type = Nullable.GetUnderlyingType(type) ?? type;
        if (type.IsEnum)
        {
            expected = "one of " + string.Join(", ", Enum.GetNames(type));
            return Enum.TryParse(type, text, ignoreCase: true, out var value) && Enum.IsDefined(type, value) ? value : null;
        }
        if (!Parsers.TryGetValue(type, out var parser))
        {
            expected = $"nothing: a {type.Name} cannot be written as text";
            return null;
        }
        expected = parser.Expected;
        return parser.Parse(text);
    }

    /// <summary>Sides as shares from the left and from the bottom: "top left" is (0, 1), "right" is (1, 0.5).</summary>
    static object? Sides(string text)
    {
        var share = new Vector2(0.5f);
        var words = text.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        foreach (var word in words)
        {
            switch (word)
            {
                case "left": share.X = 0; break;
                case "right": share.X = 1; break;
                case "bottom": share.Y = 0; break;
                case "top": share.Y = 1; break;
                case "center": break;
                default: return null;
            }
        }
        return words.Length > 0 ? share : null;
    }

    /// <summary>The numbers of a text, or none where something in it is no number.</summary>
    public static float[] Numbers(string text)
    {
        var words = text.Split([' ', ','], StringSplitOptions.RemoveEmptyEntries);
        var numbers = new float[words.Length];
        for (var i = 0; i < words.Length; i++)
            if (!float.TryParse(words[i], Plain, out numbers[i])) return [];
        return numbers;
    }
}
