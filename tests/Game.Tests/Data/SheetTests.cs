/*
 * Feeds znDataLoader tables built in memory, in its binary form and as tab-separated text, and
 * checks both what it reads and what it logs. Binary lays out the bytes of one shared Sheet, which
 * the first test reads row by row and the second cuts short. Rows are reached in order: FindSheet,
 * Begin, then Next before the values of each row.
 */
using System.Text;

namespace Wardens.Game.Tests;

[Collection(nameof(GameData))]
public sealed class SheetTests
{
    /// <summary>Builds a binary file from texts, numbers and flags, as the format stores them.</summary>
    static byte[] Binary(params object[] parts)
    {
        using var stream = new MemoryStream();
        using var writer = new BinaryWriter(stream);
        foreach (var part in parts)
            switch (part)
            {
                case int number: writer.Write(number); break;
                case long number: writer.Write(number); break;
                case float number: writer.Write(number); break;
                case bool flag: writer.Write(flag); break;
                case string text:
                    // The length counts UTF-16 units, not bytes: "v7" is written as 2 and then
                    // four bytes.
                    writer.Write(text.Length);
                    writer.Write(Encoding.Unicode.GetBytes(text));
                    break;
            }
        return stream.ToArray();
    }

    /// <summary>
    /// After the sheet's name and its five columns, each column has a name, a type number, a count
    /// and pairs of row key and value. "Nothing" has row keys without values, and the second "Name"
    /// must lose to the first.
    /// </summary>
    static readonly byte[] Sheet = Binary("v7", 1, "Region", 5,
        "Key", 1, 2, 7, 7, 8, 8,
        "Nothing", 9, 1, 7,
        "Name", 5, 1, 7, "GT_燈",
        "Name", 2, 1, 7, "dropped",
        "Big", 6, 1, 8, 5L);

    [Fact]
    public void A_binary_file_is_read_as_sheets_with_typed_columns()
    {
        var loader = new znDataLoader();
        Assert.True(loader.LoadBinary("GameData_Client", Sheet));
        var sheet = loader.FindSheet("Region")!;
        sheet.Begin();
        Assert.True(sheet.Next() && sheet.GetData("Key", out int key, false, true) && key == 7);
        Assert.True(sheet.GetData("Name", out string? name, true, true) && name == "GT_燈");
        // The calls are joined by ||, so all three run only while each fails. The absent column
        // "None" fails without a line.
        Assert.Equal(["Error DataSheet(Region) : Colum type is STRINGTRANS type( Name )", "Error DataSheet(Region) : Not found data type( Big )"],
            GameData.Lines(() => Assert.False(sheet.GetData("Name", out string? _, false, false) || sheet.GetData("Big", out long _, false, false)
                || sheet.GetData("None", out int _, false, false))));
        Assert.True(sheet.Next() && sheet.GetData("Big", out long big, false, true) && big == 5 && sheet.GetData("Name", out name, true, true) && name == "");
        Assert.False(sheet.Next());
        Assert.Contains("\"Region\":[{\"Key\":7,\"Nothing\":null,\"Name\":\"GT_", loader.ToDocument());
    }

    [Theory]
    [InlineData(0)]
    [InlineData(9)]
    [InlineData(60)]
    public void A_truncated_binary_file_is_refused(int length)
    {
        // The lengths cut at the start, inside the sheet count (bytes 8 to 11) and inside the
        // second pair of "Key" (bytes 58 to 65).
        var loader = new znDataLoader();
        Assert.Single(GameData.Lines(() => Assert.False(loader.LoadBinary("GameData_Client", Sheet[..length]))));
    }

    [Theory]
    [InlineData("Key\tName\tOld\tRate\r\nint\tstring\tnone\tfloat\r\n\r\n7\tlamp\tx\t0.5", true)]
    [InlineData("Key\tName\tOld\tRate\nint\tstring\tnone\tfloat\n7\tlamp\tx\thalf", false)]
    [InlineData("Key\tName\tOld\tRate\nint\tstring\tnone\tfloat\n7\tlamp\tx\t1\n7\tlamp\tx\t1", false)]
    [InlineData("", false)]
    public void A_text_sheet_is_read_if_it_is_valid(string text, bool good)
    {
        var loader = new znDataLoader();
        // Blank lines and both line endings are accepted. A bad float, a repeated key and an empty
        // text each cost one line.
        Assert.Equal(good ? 0 : 1, GameData.Lines(() => Assert.Equal(good, loader.LoadText("Lamps", text))).Count);
        if (good) Assert.Equal(["Key", "Name", "Rate"], loader.FindSheet("Lamps")!._columList.Keys);
    }
}
