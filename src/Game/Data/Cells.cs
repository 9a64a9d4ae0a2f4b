using System.Globalization;

namespace Wardens.Game;

/// <summary>Reads the texts of table cells, always in the same culture.</summary>
public static class Cells
{
    /// <summary>Takes a member's name in exact case, or its number. False for a number that no member has.</summary>
    public static bool TryEnum<T>(string text, out T value) where T : struct, Enum
    {
        if (EnumNames<T>.Values.TryGetValue(text, out value)) return true;
        if (!text.Contains(',') && Enum.TryParse(text, out value) && Enum.IsDefined(value)) return true;
        value = default;
        return false;
    }

    /// <summary>True for a member's name, and for a cell that names none.</summary>
    public static bool Names<T>(string text) where T : struct, Enum => text.Length == 0 || TryEnum<T>(text, out _);

    public static bool TryNumber(string text, out double value) =>
        double.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out value);

    /// <summary>The number that a text is; 0 when it is none.</summary>
    public static float Number(string text) => TryNumber(text, out var value) ? (float)value : 0;

    public static bool TryDate(string text, out DateTime value) => DateTime.TryParse(text, CultureInfo.InvariantCulture, out value);

    /// <summary>The whole numbers of a text, as far as the first item that is none.</summary>
    public static List<int> IntList(string text)
    {
        var values = new List<int>();
        IntList(text, values);
        return values;
    }

    /// <summary>Appends whole numbers separated by commas. An item that is none ends the list with false, or is left out.</summary>
    public static bool IntList(string text, List<int> values, bool leaveOut = false)
    {
        foreach (var item in text.AsSpan().Split(','))
        {
            if (int.TryParse(text.AsSpan()[item], CultureInfo.InvariantCulture, out var value)) values.Add(value);
            else if (!leaveOut) return false;
        }
        return true;
    }

    static class EnumNames<T> where T : struct, Enum
    {
        public static readonly Dictionary<string, T> Values = Enum.GetNames<T>().ToDictionary(name => name, Enum.Parse<T>);
    }
}
