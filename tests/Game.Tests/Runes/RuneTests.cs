/*
 * Tests the rules for combining, wearing and rolling runes by sending requests directly, without
 * screens. Runes puts new ones into the list of the server, here called Box, and returns their
 * uids for the requests that follow. Several tests compare Box with the list of Player, since both
 * must tell the same story after an answer. Refused wraps the requests that the server has to turn
 * down. The last two tests measure the odds shown against many draws, and the worth of the options
 * against the power formula.
 */
namespace Wardens.Game.Tests;

/// <summary>The rules for runes.</summary>
public sealed class RuneTests : SignedInTest
{
    /// <summary>
    /// The last digit of a rune key is its grade, so these are grades 1, 2, 5 and 6.
    /// </summary>
    const int Pebble = 320001, Murmur = 320002, Choir = 320005, Vigil = 320006;
    const int Odda = 10210001, Other = 10210002;

    public RuneTests()
    {
        Give(znRewardType.Leader, Odda, 1);
        Give(znRewardType.Leader, Other, 1);
    }

    static List<znRuneInfoParam> Box => Server.db_rune.runeInfoList;

    /// <summary>
    /// One digit for each rune in ascending order: two of grade 1 and one of grade 3 read 113.
    /// </summary>
    static string Grades => string.Join("", Box.Select(rune => rune.key % 10).Order());

    static ulong[] Runes(int key, int count)
    {
        // New runes are added at the end of the list, so whatever lies beyond the old count is
        // what this call gave.
        var before = Box.Count;
        Give(znRewardType.Rune, key, count);
        return [.. Box.Skip(before).Select(rune => rune.uid)];
    }

    [Fact]
    public void Only_full_sets_of_free_runes_are_combined()
    {
        var runes = Runes(Pebble, 8);
        var (murmurs, vigils) = (Runes(Murmur, 1), Runes(Vigil, 3));
        znRuneLockPacket.Request(runes[7], true);
        znRuneEquipPacket.Request(runes[6], Odda, true);
        // In order: too few, one rune named three times, mixed grades, a worn rune, a locked rune,
        // an unknown uid, and the highest grade, which has nothing above it.
        foreach (ulong[] wrong in (ulong[][])[runes[..2], [runes[0], runes[0], runes[0]], [.. runes[..2], murmurs[0]], [.. runes[..2], runes[6]], [.. runes[..2], runes[7]], [.. runes[..2], 17], vigils])
            Refused(() => znRuneCombinePacket.Request(wrong));
        // Three of the eight pebbles become one murmur, which leaves five of grade 1, two of grade
        // 2 and the three vigils.
        znRuneCombinePacket.Request(runes[..5]);
        // Two of the five are beyond the set, and stay.
        Assert.Equal("1111122666", Grades);
        Assert.Equal(Grades, string.Join("", Player.runeInfoList.Select(rune => rune.data!.grade).Order()));
    }

    [Fact]
    public void Combining_all_runes_works_up_the_grades_and_shows_only_the_result()
    {
        // Seven pebbles make two murmurs and leave one. With the murmur given here that is three,
        // enough for one rune of grade 3. The two choirs are one short of a set, so 1355 remains.
        Runes(Pebble, 7);
        Runes(Murmur, 1);
        Runes(Choir, 2);
        var made = new List<int>();
        // Collects what the answer reports. The two murmurs made on the way are used up again and
        // must not appear, only 320003.
        Server.Answered += (_, answer) =>
        {
            if (answer is znRuneCombineAllTypePacket.ResponseData data) made.AddRange(data.results.Select(reward => reward.pValue));
        };
        var groups = new Dictionary<int, List<ulong>>();
        Player.GetRuneCombineAllEnableList(groups, (ulong)znE_FILTER_GRADE.None);
        // The groups were gathered under the filter None, so sending them with another filter must
        // be refused and change nothing for the valid request after it.
        Refused(() => znRuneCombineAllTypePacket.Request(groups, (ulong)znE_FILTER_GRADE.A));
        znRuneCombineAllTypePacket.Request(groups, (ulong)znE_FILTER_GRADE.None);
        Assert.Equal(("1355", "320003"), (Grades, string.Join(' ', made)));
    }

    [Fact]
    public void A_rune_moves_to_its_new_wearer_and_replaces_his_old_one()
    {
        var (first, second) = (Runes(Murmur, 1)[0], Runes(Choir, 1)[0]);
        znRuneEquipPacket.Request(first, Odda, true);
        znRuneEquipPacket.Request(second, Other, true);
        var (odda, other) = (Player.GetCharacterInfo(Odda)!, Player.GetCharacterInfo(Other)!);
        var power = other.combat;
        // The choir goes from Other to Odda in one request. This frees the murmur that Odda wore
        // and leaves Other with none, hence his lower power.
        znRuneEquipPacket.Request(second, Odda, true);
        Assert.Equal((0, Odda, second, 0ul), (Player.GetRuneInfo(first)!.param.ownerKey, Player.GetRuneInfo(second)!.param.ownerKey,
            odda.runeEquipInfo?.uid, other.runeEquipInfo?.uid ?? 0));
        Assert.True(other.combat < power);
        // Picks the murmur although the choir is better, because the choir is worn by Odda.
        znRuneAutoEquipPacket.Request(Other);
        Assert.Equal(first, other.runeEquipInfo?.uid);
        // Two ways to take a rune off, by its wearer and by the rune; both must clear the owner on
        // the player's side and on the server's.
        znRuneClearPacket.Request(Odda);
        znRuneEquipPacket.Request(first, Other, false);
        Assert.All(Player.runeInfoList, rune => Assert.Equal(0, rune.param.ownerKey));
        Assert.All(Box, rune => Assert.Equal(0, rune.ownerKey));
        Assert.Equal([], Game.Lines);
    }

    [Fact]
    public void Locked_rune_options_stay_and_raise_the_price_of_a_roll()
    {
        var rune = Player.GetRuneInfo(Runes(Choir, 1)[0])!;
        // The exact price of two rolls: 780 with one option locked and 960 with two. The purse is
        // therefore empty after the second, and the third is refused.
        Give(znE_GOODS_TYPE.RuneDismentle, 780 + 960);
        znRuneOptionLockPacket.Request(rune.uid, rune.options[1].uid, true);
        // A rolled option gets a new uid, so comparing with these shows which ones were replaced.
        var before = rune.options.ConvertAll(option => option.uid);
        znRuneOptionPacket.Request(rune.uid);
        Assert.Equal([0, 2], rune.optionChangeIndex);
        Assert.Equal(960, Held(znE_GOODS_TYPE.RuneDismentle));
        Assert.Equal([false, true, false], rune.options.Select((option, i) => option.uid == before[i]));
        znRuneOptionLockPacket.Request(rune.uid, rune.options[0].uid, true);
        znRuneOptionPacket.Request(rune.uid);
        Assert.Equal(0, Held(znE_GOODS_TYPE.RuneDismentle));
        Refused(() => znRuneOptionPacket.Request(rune.uid));
        Give(znE_GOODS_TYPE.RuneDismentle, 10_000);
        znRuneOptionLockPacket.Request(rune.uid, rune.options[2].uid, true);
        // There is dust enough now; the roll is refused because all three options are locked and
        // nothing is left to change.
        Refused(() => znRuneOptionPacket.Request(rune.uid));
    }

    [Fact]
    public void The_rune_odds_shown_match_the_draws()
    {
        const int Draws = 40_000;
        DataHost.Now = DataHost.Now with { Random = new Random(7) };
        var drawn = new List<znRewardInfoParam>();
        znGameUtil.GetRewardInfoParamFromGroup(otherData.runeSummonRewardKey, Draws, drawn, false);
        // The rows run from the highest grade down, so row 0 is grade 6 and row 5 is grade 1.
        foreach (var (row, grade) in DrawOdds.OfRunes().Select((row, i) => (row, 6 - i)))
        {
            Close(row.Rate, drawn.Where(reward => reward.pValue % 10 == grade).Sum(reward => reward.pCount) / Draws);
            // A tenth of the draws, 4,000 for each grade, which is why the share below is
            // multiplied by 10 before it is divided by Draws.
            var counts = Enumerable.Range(0, Draws / 10).Select(_ => otherDataList.GetRandomRuneOptionCount(grade)).ToList();
            // The rate of an entry is told as a part of all draws. Divided by the rate of its row
            // it becomes the share within the grade, which is what was sampled here.
            foreach (var entry in row.Entries)
                Close(entry.Rate / row.Rate, counts.Count(count => entry.Text == znGameText.GetText("GT_Rune_Option_Count", count)) * 10d / Draws);
        }
        var options = new List<znItemOptionInfoParam>();
        znLocalServer.CreateItemOption(znE_ITEM_TYPE.Rune, Draws, options);
        foreach (var (row, grade) in DrawOdds.OfRuneOptions(znE_ITEM_TYPE.Rune, 0).Select((row, i) => (row, 6 - i)))
        {
            var ofGrade = options.FindAll(option => option.grade == grade);
            Close(row.Rate, ofGrade.Count / (double)Draws);
            // The text of an entry begins with the name of the stat, followed by its range in
            // angle brackets. Matching up to the bracket keeps a name from matching a longer one
            // that starts alike.
            foreach (var entry in row.Entries)
                Close(entry.Rate, ofGrade.Count(option => entry.Text.StartsWith($"{znGameUtil.GetStatString((znE_STAT)option.statType)} <")) / (double)Draws);
        }
        // Within its range each value is as likely as another: a quarter of them lies in its lowest quarter.
        Close(0.25, options.Count(option =>
        {
            var range = otherDataList.itemOptionGrade.Single(range => range.grade == option.grade);
            var (lowest, highest) = (Value(range.minKey), Value(range.maxKey));
            return option.value < lowest + (highest - lowest) / 4;

            float Value(int key) => Find<znDataInfoStat>(key, znDataInfoType.ItemStat)!.stat[option.statType];
        }) / (double)Draws);

        // The tolerance is wide enough for chance: with 4,000 samples the standard deviation of a
        // share is below 0.008.
        static void Close(double told, double found) => Assert.InRange(found, told - 0.02, told + 0.02);
    }

    [Fact]
    public void Every_rune_option_adds_power()
    {
        var stats = Player.pcInfo.stat;
        Assert.All(otherDataList.GetRuneSubOptionList(znE_ITEM_TYPE.Rune)!, type =>
        {
            // Measured anew for each option, since the 50 points added for the earlier ones stay
            // in the stats.
            var power = znGrowthFormula.GetCombat(stats);
            stats.stat[(int)type] += 50;
            Assert.True(znGrowthFormula.GetCombat(stats) > power);
        });
    }
}
