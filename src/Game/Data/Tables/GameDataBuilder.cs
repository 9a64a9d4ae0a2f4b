/*
 * Reads each table with TableFile and writes it into one JSON document with three parts: an array
 * of rows for each kind, a single object with the constants, and an array for each list. A missing
 * file gives an empty array or object, so readers find every name. Cells become booleans, numbers
 * or strings by their look alone, and empty ones are left out.
 */
using System.Security.Cryptography;
using System.Text;
using System.Text.Encodings.Web;
using System.Text.Json;
using System.Text.RegularExpressions;

namespace Wardens.Game;

/// <summary>Turns the tables that people edit into the one document that the game loads.</summary>
public static partial class GameDataBuilder
{
    public const string ConstantsFile = "Constants.tsv";

    public static string FileOf(znDataInfoType kind) => $"{kind}.tsv";

    public static string FileOf(znOtherDataType list) => Path.Combine("lists", $"{list}.tsv");

    /// <summary>Builds the document. Its DataNo changes with its content.</summary>
    public static string Build(string folder)
    {
        using var stream = new MemoryStream();
        // The writer has to be disposed before the stream is read, since that flushes what it
        // still holds.
        using (var json = new Utf8JsonWriter(stream, new JsonWriterOptions { Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping }))
        {
            json.WriteStartObject();
            json.WriteStartObject("GameData");
            for (var kind = znDataInfoType.Character; kind < znDataInfoType.Count; kind++)
                Write(json, kind.ToString(), TableFile.Read(Path.Combine(folder, FileOf(kind))), []);
            json.WriteEndObject();

            json.WriteStartObject("OtherDataOne");
            // A constant needs a name and a filled second cell; one without a value is left out,
            // and further cells are ignored.
            foreach (var (_, cells) in TableFile.Read(Path.Combine(folder, ConstantsFile))?.Rows ?? [])
                if (cells is [var name, { Length: > 0 } value, ..]) Write(json, name, value);
            json.WriteEndObject();

            json.WriteStartObject("OtherDataList");
            for (var list = znOtherDataType.ItemCombineKey; list < znOtherDataType.Count; list++)
                Write(json, list.ToString(), TableFile.Read(Path.Combine(folder, FileOf(list))), TableColumns.Of(list));
            json.WriteEndObject();
            json.WriteEndObject();
        }
        var content = Encoding.UTF8.GetString(stream.GetBuffer(), 0, (int)stream.Length);
        // The hash covers the document without DataNo, so equal tables give an equal number.
        // Cutting off the first brace lets DataNo stand in front.
        return $"{{\"DataNo\":\"{Convert.ToHexStringLower(SHA256.HashData(stream.ToArray()))[..12]}\",{content[1..]}";
    }

    /// <summary>The name of a column in the document. There, the small lists have numbered columns; in the files, these are named after the fields.</summary>
    internal static string NameOf(string column, IReadOnlyList<Column> columns) =>
        columns.FirstOrDefault(known => known.Field == column && known.FullName != "Key") is { Name: not null } field ? field.FullName : column;

    static void Write(Utf8JsonWriter json, string name, TableFile? file, IReadOnlyList<Column> columns)
    {
        json.WriteStartArray(name);
        foreach (var (_, cells) in file?.Rows ?? [])
        {
            json.WriteStartObject();
            // Numbered names are needed for the lists only; the other tables pass no columns and
            // keep their own.
            foreach (var (column, cell) in file!.Filled(cells)) Write(json, NameOf(column, columns), cell);
            json.WriteEndObject();
        }
        json.WriteEndArray();
    }

    static void Write(Utf8JsonWriter json, string name, string cell)
    {
        json.WritePropertyName(name);
        // `true` becomes a boolean and `-1.5` a number, while `007`, `+5` and `101,102` do not
        // match the pattern and stay strings.
        if (cell is "true" or "false") json.WriteBooleanValue(cell == "true");
        else if (Number().IsMatch(cell)) json.WriteRawValue(cell);
        else json.WriteStringValue(cell);
    }

    [GeneratedRegex(@"^-?(0|[1-9][0-9]*)(\.[0-9]+)?$")]
    private static partial Regex Number();
}
