/*
 * Checks the lookup of game texts, the formats for numbers, damage and times, the filter for bad
 * words and the shipped text files. znGameText keeps its texts in static state, so the constructor
 * and Dispose clear it around each test, and the shared collection keeps these tests from running
 * in parallel with others in it. Most lookups load a small JSON document of a given kind first;
 * GameData.Lines gives the lines logged during an action. The last test reads the real files below
 * TestGame.Content instead.
 */
using System.Text.Json;

namespace Wardens.Game.Tests;

[Collection(nameof(GameData))]
public sealed class TextTests : IDisposable
{
    public TextTests()
    {
        Log.Forget();
        znGameText.Clear();
    }

    public void Dispose() => znGameText.Clear();

    /// <summary>
    /// Fixed numbers rule out string.GetHashCode, whose results differ from one process to the
    /// next.
    /// </summary>
    [Theory]
    [InlineData("", 371857150)]
    [InlineData("A", 372029405)]
    [InlineData("GT_Days", 1014858443)]
    [InlineData("abc", 1099313834)]
    public void Text_keys_keep_their_hashes(string key, int hash) => Assert.Equal(hash, znGameText.GetHash(key));

    [Fact]
    public void Game_texts_win_over_event_texts_and_the_first_of_two_duplicates_stays()
    {
        Assert.True(znGameText.LoadTextJson("""{ "GT_A": "start", }""", znTextKind.Start));
        // GT_A is already taken, so it is logged and the first text stays. Nested groups are
        // flattened, the comment at the end is accepted, and the escaped backslash with n becomes
        // a real line break.
        Assert.Equal(["Key값 중복! GT_A"], GameData.Lines(() => znGameText.LoadTextJson("""{ "one": { "GT_A": "data", "GT_B": "two\\nlines" }, "two": { "GT_C": "{0} of {1}" } } // end""", znTextKind.Data)));
        znGameText.LoadTextJson("""{ "GT_A": "event", "GT_D": "old" }""", znTextKind.Event);
        Assert.Equal(["start", "two\nlines", "3 of 4.5", "old"],
            new[] { znGameText.GetText("GT_A"), znGameText.GetText("GT_B"), znGameText.GetText("GT_C", 3, 4.5), znGameText.GetText("GT_D") });
        // IsHasText leaves event texts out: GT_D counts as absent although GetText finds it.
        Assert.Equal((true, false), (znGameText.IsHasText("GT_A"), znGameText.IsHasText("GT_D")));

        // An event document that cannot be parsed is logged and leaves the earlier event texts in
        // place.
        Assert.Single(GameData.Lines(() => Assert.False(znGameText.LoadTextJson("{ \"GT_D\": ", znTextKind.Event))));
        Assert.Equal("old", znGameText.GetText("GT_D"));
        // A valid document replaces all event texts, even when it is empty. GT_D is then gone, and
        // GetText logs this and returns the key itself.
        znGameText.LoadTextJson("{}", znTextKind.Event);
        Assert.Equal(["게임텍스트 없음! : GT_D"], GameData.Lines(() => Assert.Equal("GT_D", znGameText.GetText("GT_D"))));
    }

    [Fact]
    public void A_text_with_a_stray_brace_is_shown_unchanged()
    {
        znGameText.LoadTextJson("""{ "GT_A": "{0} and {" }""", znTextKind.Start);
        // The stray brace makes formatting fail, so the text comes back raw, with {0} unfilled,
        // and one line is logged.
        Assert.Single(GameData.Lines(() => Assert.Equal("{0} and {", znGameText.GetText("GT_A", 1))));
    }

    /// <summary>
    /// Each row holds the expected text and the result, which is computed when the rows are built.
    /// Comma strings round (-2.5 gives -3), while short numbers are cut: 1999 gives 1.99K. After T
    /// the units go on with aa and ab. Whole numbers given to GetPercentString count tenths of a
    /// percent, so 155 gives 15%, while 0.005f gives 0.5%. 9,007,199,254,740,993 is one above 2 to
    /// the power of 53 and would lose its last digit as a double.
    /// </summary>
    public static TheoryData<string, string> Numbers => new()
    {
        { "1,234,567", znGameText.GetCommaString(1234567) }, { "18,446,744,073,709,551,615", znGameText.GetCommaString(ulong.MaxValue) },
        { "0", znGameText.GetCommaString(0.4) }, { "-3", znGameText.GetCommaString(-2.5) },
        { "1,234,567,890,123,456,768", znGameText.GetCommaString(1234567890123456768d) },
        { "9,007,199,254,740,993", znGameText.GetNumberLong(9007199254740993) }, { "12,345,678", znGameText.GetCommaString(12345678f) },
        { "1,234", znGameText.GetNumberLong(1234.9f) }, { "1,234.50", znGameText.GetNumberfloat(1234.5) },
        { "999", znGameText.GetNumberShort(999) }, { "1.00K", znGameText.GetNumberShort(1000) }, { "1.99K", znGameText.GetNumberShort(1999) },
        { "1.23K", znGameText.GetNumberShort(1234.5f) },
        { "12.3K", znGameText.GetNumberShort(12345L) }, { "123.4K", znGameText.GetNumberShort(123456) },
        { "1.00M", znGameText.GetNumberShort(1000000) }, { "-123.4K", znGameText.GetNumberShort(-123456) },
        { "123.4T", znGameText.GetGoodsString("123456789012345") }, { "1.23aa", znGameText.GetGoodsString("1234567890123456") },
        { "1.00ab", znGameText.GetGoodsString("1000000000000000000") },
        { "2", znGameText.GetFloatString(2) }, { "0.1235", znGameText.GetFloatString(0.12345f) }, { "0.5%", znGameText.GetPercentString(0.005f) },
        { "15%", znGameText.GetPercentString(155) }, { "836%", znGameText.GetPercentString(4.4f + 0.44f * 9) },
        { "[5~10%]", znGameText.GetStatRangeString(znE_STAT.CriticalDamage, false, 0.05f, 0.1f) },
        { "[1,000~2,000]", znGameText.GetStatRangeString(znE_STAT.HP, false, 1000.9f, 2000) },
        { "1.2", znGameText.GetStatString(znE_STAT.AtkSpeed, 1.2f) },
        { "-a\n-b", znGameText.CombineString("a", "b") }, { "-a\n", znGameText.CombineString("a", "") },
        { "-b", znGameText.CombineString("-b") }, { "-a", znGameText.CombineString("a") },
        { "abc…", znGameText.GetSubString("abcdef", 3, "…") }, { "abcdef", znGameText.GetSubString("abcdef", 6, "…") },
        { "<color=#FF8000>x</color>", znGameText.GetColorString(new(255, 128, 0, 10), "x") },
    };

    [Theory]
    [MemberData(nameof(Numbers))]
    public void Numbers_are_formatted_for_display(string expected, string written) => Assert.Equal(expected, written);

    /// <summary>
    /// 148,300 is 14 times 10,000 plus 8,300. Below 10,000 no unit word appears, and an empty word
    /// switches to commas.
    /// </summary>
    [Theory]
    [InlineData("萬", 148_300, "14萬8300")]
    [InlineData("萬", 9999, "9999")]
    [InlineData("", 148_300, "148,300")]
    [InlineData("", 999, "999")]
    public void Damage_is_written_with_the_number_words_of_the_language_or_with_commas(string word, double damage, string written)
    {
        znAddressables.NumberUnit.ReplaceWith(["GT_Unit_1"]);
        znGameText.LoadTextJson($$"""{ "GT_Unit_1": "{{word}}" }""", znTextKind.Start);
        Assert.Equal(written, znGameText.GetDamageString(damage));
    }

    /// <summary>
    /// The two-part form takes the largest parts that are not zero, so a day and five minutes give
    /// 01d:05m, and fills up with seconds. The last form stops at the first gap, giving 1d for the
    /// same time, and shows seconds only if nothing larger exists. Negative times count as run out.
    /// </summary>
    [Theory]
    [InlineData("0:00:00:59", "00:59", "59s", "00h:00m:59s", "59s")]
    [InlineData("0:01:00:00", "01:00:00", "01h:00s", "01h:00m:00s", "1h")]
    [InlineData("1:02:03:04", "01 Day 02:03:04", "01d:02h", "01d:02h:03m:04s", "1d 2h 3m")]
    [InlineData("1:00:05:00", "01 Day 05:00", "01d:05m", "01d:00h:05m:00s", "1d")]
    [InlineData("0:02:00:30", "02:00:30", "02h:30s", "02h:00m:30s", "2h")]
    [InlineData("0:00:00:00", "00:00", "00s", "00h:00m:00s", "0s")]
    [InlineData("-0:00:05:05", "00:00", "", "00h", "0s")]
    public void Times_are_formatted_for_display(string time, string clock, string twoParts, string all, string left)
    {
        znGameText.LoadTextJson("""{ "GT_Days": "{0}d", "GT_Hours": "{0}h", "GT_Minutes": "{0}m", "GT_Seconds": "{0}s" }""", znTextKind.Start);
        var span = TimeSpan.Parse(time, null);
        Assert.Equal((clock, twoParts, all, left), (znGameText.GetTimeShortString(span), znGameText.GetTimeTwoPartShortString(span),
            znGameText.GetTimeShortStringAttach(span), znGameUtil.GetStrTime(span)));
    }

    /// <summary>
    /// Case is ignored. In "xabcx" both ab and ABC match and the longer one is masked; in "aaaB"
    /// only the last two letters match.
    /// </summary>
    [Theory]
    [InlineData("xabcx", "x***x")]
    [InlineData("aaaB", "aa**")]
    [InlineData("ABAB ab", "**** **")]
    [InlineData("bbbb", "bbbb")]
    public void Bad_words_are_masked_and_the_longest_match_wins(string text, string masked)
    {
        var filter = new znSlangFilter();
        // The repeated word and the empty one must change nothing.
        foreach (var word in (string[])["ab", "ABC", "ab", ""]) filter.AddSlang(word);
        Assert.Equal(text != masked, filter.Filter(text, out var found));
        Assert.Equal(masked, found);
    }

    [Fact]
    public void Every_text_exists_in_each_language_with_the_same_placeholders()
    {
        foreach (var file in (string[])["GameStartText", "GameText"])
        {
            var (english, chinese) = (Texts($"{file}_ENG"), Texts($"{file}_TWN"));
            Assert.Equal(english.Keys.Order(), chinese.Keys.Order());
            Assert.All(english, text => Assert.Equal(Placeholders(text.Value), Placeholders(chinese[text.Key])));
        }

        // Takes what stands between each pair of braces: "{1} of {0}" gives 0 and 1. Sorting lets
        // a translation change their order, but not drop or repeat one.
        static IEnumerable<string> Placeholders(string text) => text.Split('{').Skip(1).Select(part => part.Split('}')[0]).Order();
    }

    /// <summary>
    /// Parses with the game's own JSON options and flattens groups by one level. ToDictionary
    /// throws if a key occurs twice, and it reads every string before the document is disposed.
    /// </summary>
    static Dictionary<string, string> Texts(string file)
    {
        using var document = JsonDocument.Parse(File.ReadAllText(Path.Combine(TestGame.Content, "texts", $"{file}.json")), znGameText.Json);
        return document.RootElement.EnumerateObject().SelectMany(member => member.Value.ValueKind == JsonValueKind.Object ? member.Value.EnumerateObject().ToArray() : [member])
            .ToDictionary(member => member.Name, member => member.Value.GetString()!);
    }
}
