using System.Globalization;

namespace Wardens.Game;

/// <summary>Reads the texts of table cells, always in the same culture.</summary>
public static class Cells
{
    /// <summary>Reads a member by its exact name or its number. False when there is no such member.</summary>
    public static bool TryEnum<T>(string text, out T value) where T : struct, Enum
    {
        if (EnumNames<T>.Values.TryGetValue(text, out value)) return true;
        if (!text.Contains(',') && Enum.TryParse(text, out value) && Enum.IsDefined(value)) return true;
        value = default;
        return false;
    }

    /// <summary>True for the name of a member, and for an empty cell.</summary>
    public static bool IsNameOrEmpty<T>(string text) where T : struct, Enum => text.Length == 0 || TryEnum<T>(text, out _);

    public static bool TryNumber(string text, out double value) =>
        double.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out value);

    /// <summary>The text as a number; 0 when it is not one.</summary>
    public static float Number(string text) => TryNumber(text, out var value) ? (float)value : 0;

    public static bool TryDate(string text, out DateTime value) => DateTime.TryParse(text, CultureInfo.InvariantCulture, out value);

    /// <summary>The whole numbers in a text, up to the first item that is not one.</summary>
    public static List<int> IntList(string text)
    {
        var values = new List<int>();
        IntList(text, values);
        return values;
    }

    /// <summary>Appends whole numbers separated by commas. Any other item ends the list and returns false; with leaveOut it is skipped.</summary>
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
