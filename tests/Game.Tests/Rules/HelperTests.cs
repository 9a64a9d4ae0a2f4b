/*
 * Checks small helpers of znGameUtil that need no game tables: flags, colours, parsing, random
 * values and drawing order. The tests are independent; the only shared state touched is
 * DataHost.Now, which gets a seeded Random so that the random test repeats.
 */
using Color = Microsoft.Xna.Framework.Color;

namespace Wardens.Game.Tests;

public sealed class HelperTests : GameDataTest
{
    [Fact]
    public void Flags_are_tested_singly_or_together()
    {
        // 6 has bits 2 and 4. IsValue wants a shared bit, so 0 fails; IsValueAll wants no bit
        // missing, so 7 fails for its bit 1 but 0 passes.
        Assert.Equal((true, false, true, false, true), (znGameUtil.IsValue(6, 2), znGameUtil.IsValue(6, 0), znGameUtil.IsValueAll(6, 6),
            znGameUtil.IsValueAll(6, 7), znGameUtil.IsValueAll(6, 0)));
        Assert.Equal((true, false, true), (znGameUtil.IsAttr(6, znE_STAT.AtkSpeed), znGameUtil.IsAttr(6, znE_STAT.Attack),
            znGameUtil.IsAttr(1ul << 18, znE_FILTER_GRADE.UnEquip)));
    }

    /// <summary>
    /// A leading # is optional and letter case is ignored. Any other length than six digits, as
    /// with five or seven here, gives white.
    /// </summary>
    [Theory]
    [InlineData("#029502", 2, 149, 2)]
    [InlineData("FDee01", 253, 238, 1)]
    [InlineData("12345", 255, 255, 255)]
    [InlineData("1234567", 255, 255, 255)]
    public void A_colour_is_read_from_six_digits(string text, byte r, byte g, byte b) =>
        Assert.Equal(new Color(r, g, b), znGameUtil.GetColotByString(text));

    [Fact]
    public void Helpers_parse_numbers_enums_and_colours()
    {
        var numbers = new List<int>();
        // Parsing stops at x: the numbers before it stay in the list and the 4 is never added.
        Assert.False(znGameUtil.ParsingIntList("1, 2,x,4", numbers));
        Assert.Equal([1, 2], numbers);
        // 0.5 × 255 = 127.5 is cut to 127, hence 7F.
        Assert.Equal("FF7F00", znGameUtil.GetStringByColor(1, 0.5f, 0));

        Assert.True(znGameUtil.GetEnum("Rune", out znE_ITEM_TYPE type));
        Assert.Equal(znE_ITEM_TYPE.Rune, type);
        Assert.Equal(["Enum Parsing Failed!! rune "], GameData.Lines(() => Assert.False(znGameUtil.GetEnum("rune", out type))));
    }

    [Fact]
    public void Random_numbers_and_places_stay_within_their_bounds()
    {
        DataHost.Now = DataHost.Now with { Random = new Random(7) };
        var pos = new Vector3(1, 0, 5);
        for (var i = 0; i < 50; i++)
        {
            // The upper bound is excluded, so 5 is not drawn.
            Assert.InRange(znGameUtil.IntRandom(3, 5), 3, 4);
            var moved = pos;
            znGameUtil.GetRandomPos(ref moved, 2);
            Assert.True(moved.X is >= -1 and <= 3 && moved.Y == 0 && moved.Z is >= 3 and <= 7, $"{moved}");
        }
        // With an empty or reversed range the first argument is returned.
        Assert.Equal((5, 7), (znGameUtil.IntRandom(5, 5), znGameUtil.IntRandom(7, 3)));
    }

    /// <summary>
    /// The order is 5000 − 10 × y, cut to a whole number at the end: 4987.5 becomes 4987 and 5012.5
    /// becomes 5012.
    /// </summary>
    [Theory]
    [InlineData(0, 5000)]
    [InlineData(1.25f, 4987)]
    [InlineData(-1.25f, 5012)]
    public void Lower_figures_are_drawn_in_front(float y, int order) => Assert.Equal(order, znGameUtil.GetSortingOrderByY(y));
}
