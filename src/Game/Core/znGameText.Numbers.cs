using System.Globalization;

namespace Wardens.Game;

public static partial class znGameText
{
    static readonly CultureInfo Invariant = CultureInfo.InvariantCulture;

    /// <summary>A number rounded to a whole one, with a comma between groups of three digits.</summary>
    public static string GetCommaString<T>(T value) where T : INumber<T> => Whole(value + value % T.One).ToString("N0", Invariant);

    public static string GetNumberLong<T>(T number) where T : INumber<T> => GetCommaString(Whole(number));

    public static string GetNumberfloat(double number) => number.ToString("n2", Invariant);

    /// <summary>A level as cells show it: Lv.7.</summary>
    public static string GetLevelString(int level) => string.Create(Invariant, $"Lv.{level}");

    /// <summary>An amount in at most four digits and a unit: 1.23K.</summary>
    public static string GetNumberShort<T>(T number) where T : INumber<T> => GetGoodsString(Whole(number).ToString("F0", Invariant));

    /// <summary>The digits of a whole number cut to three or four, with a unit: K, M, B, T, then aa, ab and so on.</summary>
    public static string GetGoodsString(string s_value)
    {
        if (s_value.StartsWith('-')) return "-" + GetGoodsString(s_value[1..]);
        if (s_value.Length < 4) return s_value;
        var (groups, rest) = Math.DivRem(s_value.Length - 1, 3);
        var head = rest + 1;
        var unit = groups < 5 ? $"{"KMBT"[groups - 1]}" : $"{(char)('a' + (groups - 5) / 10)}{(char)('a' + (groups - 5) % 10)}";
        return $"{s_value.AsSpan(0, head)}.{s_value.AsSpan(head, head == 1 ? 2 : 1)}{unit}";
    }

    /// <summary>The highest two groups of four digits, each with the word that the language has for it. Without such words all digits, with commas.</summary>
    public static string GetDamageString(double damage)
    {
        var digits = Math.Abs(damage).ToString("F0", Invariant);
        var (groups, head) = Math.DivRem(digits.Length, 4);
        if (groups == 0 || znAddressables.NumberUnit.Count < groups) return digits;
        if (Unit(0).Length == 0) return Math.Abs(damage).ToString("N0", Invariant);
        var next = int.Parse(digits.AsSpan(head, 4), Invariant);
        return (head, next) switch
        {
            (0, _) => $"{next}{Unit(groups - 2)}",
            (_, 0) => $"{digits.AsSpan(0, head)}{Unit(groups - 1)}",
            _ => $"{digits.AsSpan(0, head)}{Unit(groups - 1)}{next}{Unit(groups - 2)}",
        };

        static string Unit(int index) => index < 0 ? "" : GetText(znAddressables.NumberUnit[index]);
    }

    /// <summary>A number without its decimals. Large ones would lose their last digits in any other type.</summary>
    static T Whole<T>(T number) where T : INumber<T> => number - number % T.One;

    public static int ChangeNegative(int value) => Math.Abs(value);

    /// <summary>A number with up to four decimals.</summary>
    public static string GetFloatString(float value) => Math.Round((double)value, 6).ToString("0.####", Invariant);

    /// <summary>A fraction as a percentage: 0.5 is 50%.</summary>
    public static string GetPercentString(float value) => GetPercentValueString(value) + "%";

    /// <summary>Tenths of a percent in whole percent.</summary>
    public static string GetPercentString(long value) => $"{value / 10}%";

    /// <summary>Rounds to six digits, because sums of floats are not exact beyond that: 836% would read 836.0001%.</summary>
    public static string GetPercentValueString(float value) => (double.Parse(value.ToString("G6", Invariant), Invariant) * 100).ToString("0.####", Invariant);

    /// <summary>Writes a text in a colour.</summary>
    public static string GetColorString(Color color, string str) => $"<color=#{color.R:X2}{color.G:X2}{color.B:X2}>{str}</color>";

    /// <summary>The lines as a list with dashes.</summary>
    public static string CombineString(params string[] values)
    {
        if (values is [['-', ..]]) return values[0];
        return string.Concat(values.Select((value, i) => value.Length == 0 ? "" : i < values.Length - 1 ? $"-{value}\n" : $"-{value}"));
    }

    /// <summary>Number of letters as a reader counts them: one of them, such as an emoji, can be several characters.</summary>
    public static int CountLetters(string text) => new StringInfo(text).LengthInTextElements;

    /// <summary>Cuts a text that is longer than the limit, and appends strAppend to show that it goes on.</summary>
    public static string GetSubString(string str, int limit, string? strAppend = null) =>
        limit >= CountLetters(str) ? str : new StringInfo(str).SubstringByTextElements(0, limit) + strAppend;
}
