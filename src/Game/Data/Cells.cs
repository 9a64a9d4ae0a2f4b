using System.Globalization;

namespace Wardens.Game;

/// <summary>Reads the texts of table cells, always in the same culture.</summary>
public static class Cells
{
    /// <summary>Takes a member's name in exact case, or its number.</summary>
    public static bool TryEnum<T>(string text, out T value) where T : struct, Enum
    {
        if (!text.Contains(',') && Enum.TryParse(text, out value)) return true;
        value = default;
        return false;
    }

    public static bool TryNumber(string text, out double value) => double.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out value);

    public static bool TryDate(string text, out DateTime value) => DateTime.TryParse(text, CultureInfo.InvariantCulture, out value);

    /// <summary>Appends whole numbers separated by commas; false at the first item that is none, with those before it appended.</summary>
    public static bool IntList(string text, List<int> values)
    {
        foreach (var item in text.AsSpan().Split(','))
        {
            if (!int.TryParse(text.AsSpan()[item], CultureInfo.InvariantCulture, out var value)) return false;
            values.Add(value);
        }
        return true;
    }

    public static string Names<T>() where T : struct, Enum => EnumNames<T>.All;

    static class EnumNames<T> where T : struct, Enum
    {
        public static readonly string All = "name: " + string.Join(", ", Enum.GetNames<T>());
    }
}
