/*
 * Checks how rankings are kept, ordered and shown, from single scores up to the castles of a
 * contest. Rows and packets are built in place and handed to the ranking classes. The cache sorts
 * finished rows and keeps the player's own row beside them, while znRankingScoreData turns results
 * into rank values and creates the record for a ranking type, which then reads itself from a
 * packet or from saved JSON. Tests in which age or freshness counts set Now first, because the
 * outcome depends on it.
 */
using Wardens.Services;

namespace Wardens.Game.Tests;

public sealed class RankingTests : PlayerTest
{
    static znRankingScoreSimple Row(string player, double score, long ticks = 0) => new() { GameID = player, SCORE = score, LAST_CHANGE_TICKS = ticks };

    [Fact]
    public void A_ranking_lists_each_player_once_by_score_then_age()
    {
        Now = "2030-01-01 12:00:00";
        var (cache, own) = (new znRankingDataCache(), Row("b", 9, 20));
        // Player b is added twice, and the later row with 9 replaces the one with 1. It then ties
        // with c, whose 10 ticks are older than b's 20, so c comes first.
        foreach (var row in new[] { Row("a", 5), Row("b", 1), Row("c", 9, 10), Row("b", 9, 20) }) cache.AddRankingData(1, row.GameID, row);
        cache.AddMyRankingData(1, "b", own);
        Assert.Equal(["c1", "b2", "a3"], cache.SortData(1)!.Select(row => row.GameID + row.RANKING));
        // The own row is a different object from b's row in the list, so its place has to be
        // carried over to it.
        Assert.Equal(2, own.RANKING);

        Assert.False(cache.ValidRankingData(1));
        // One minute before Now counts as fresh; without a request time the same data was not
        // valid.
        cache.SetRequestTime(1, At("2030-01-01 11:59:00").Ticks);
        Assert.True(cache.ValidRankingData(1));
        cache.ClearRankingData(1);
        // Clearing drops the list but keeps the player's own row, which the next check needs.
        Assert.Equal((null, true), (cache.GetRankingData(1), cache.GetMyRankingData(1, out _)));
        // The own score is 9, so an equal score is no improvement and only 10 is.
        Assert.Equal((false, true), (cache.RefreshMyRankingData(1, 9), cache.RefreshMyRankingData(1, 10)));

        // An empty player name leaves ranking 2 with an empty list and no first place, while key 0
        // creates no list at all.
        cache.AddRankingData(2, "", own);
        cache.AddRankingData(0, "b", own);
        Assert.Equal((0, null, null), (cache.GetRankingData(2)!.Count, cache.GetRankingNo1Data(2), cache.GetRankingData(0)));
    }

    [Fact]
    public void Higher_results_rank_first_and_equal_ones_by_age()
    {
        Now = "2030-01-01 12:00:00";
        // 2.5 and 1.5 give the same value because halves round to the even number, here 2 for
        // both. Both values are made at the same Now, since the time is part of them.
        var (two, six) = (znRankingScoreData.ConvertRankValue(2.5), znRankingScoreData.ConvertRankValue(6));
        Assert.Equal((0, true, true), (znRankingScoreData.ConvertRankValue(0), two == znRankingScoreData.ConvertRankValue(1.5), two < six));
        Now = "2030-01-02 12:00:00";
        // The same result reached a day later is worth less, which puts the older one ahead.
        Assert.True(znRankingScoreData.ConvertRankValue(2) < two);
    }

    // Step 3, grade 2 and count 9 stand in the record.
    [Theory]
    [InlineData(4, 1, 1, true)]
    [InlineData(3, 3, 0, true)]
    [InlineData(3, 2, 9, true)]
    [InlineData(3, 2, 8, false)]
    [InlineData(2, 9, 9, false)]
    public void Dungeon_scores_rank_by_step_then_grade_then_count(int index, int grade, int count, bool taken)
    {
        var (record, score) = ((znRankingContentsScore)znRankingScoreData.Create(znRankingType.Contents_Rune)!, 0d);
        // The text "none" is no number and leaves stageKey at 0, which marks the record as
        // untouched in the cases below.
        Assert.True(record.SetData(ref score, "2", 9, 3, "none"));
        // The arguments run grade, count, step, unlike the test data. A full tie of 3, 2 and 9 is
        // still taken, so stageKey becomes 7; with count 8 the old record stays.
        Assert.Equal(taken, record.SetData(ref score, grade, count, index, 7));
        Assert.Equal((taken ? index : 3, taken ? 7 : 0), (record.index, record.stageKey));
        Assert.Equal(record.index, ((znRankingContentsScore)record.Parsing(SavedJson.Write(record))).index);
    }

    [Fact]
    public void Ranking_rows_include_the_deck_and_low_places_a_percentage()
    {
        var row = new RankingDataPacket
        {
            ranking = 1234, rankingPer = 12.5f, score = 7, userInfo = new()
            {
                gameID = "g",
                deckDic = new() { [1] = [new() { key = 5, level = 3 }, new()] },
            },
        };
        var record = (znRankingScoreDetailA)znRankingScoreData.Create(znRankingType.Ranking_Damage)!.Parsing(row, znRankingType.Ranking_Damage)!;
        // The deck has two slots, but the one without a key is left out, so a single leader
        // remains.
        Assert.Equal(("g", "1,234(12.5%)", 5, 3), (record.GameID, record.GetRankNo(), Assert.Single(record.leaderList).key, record.leaderList[0].level));
        // Reads the same row into the same record under another type: this one takes no deck, and
        // the earlier leader must not linger.
        record.Parsing(row, znRankingType.Ranking_BastionMaster);
        Assert.Empty(record.leaderList);

        var user = new znBastionMasterContentsUserData();
        Assert.Equal(("-", "0"), (znRankingContentsUserData.GetRankNo(user), znRankingContentsUserData.GetPrevRankNo(user)));
        // The percentage is rounded to two places, so 12.3456 shows as 12.35.
        user.SetData(new CastleContestUserDataPacket { currentRanking = 1234, currentPer = 12.3456f, selectCastle = 3 });
        Assert.Equal(("1,234(12.35%)", 3), (znRankingContentsUserData.GetRankNo(user), user.playBastion));
        Assert.Equal(("-", "0", 1), (znRankingContentsUserData.GetRankNo(null), znRankingContentsUserData.GetScore(null), znRankingContentsUserData.GetSeason(null)));
    }

    [Fact]
    public void A_contest_lists_its_castles_and_the_best_of_the_last_season()
    {
        var damage = new znRankingContentsData();
        damage.SetData(new() { seasonIndex = 4, state = (int)znRankingState.ING, rankers = [.. new[] { 3, 1, 2, 5, 4 }.Select(place => new RankerPacket { _ranking = place })] });
        // Five places arrive unsorted; only the best three are kept, in order.
        Assert.Equal([1, 2, 3], damage.prevRankerList.Select(ranker => ranker.ranking));
        // Season 4 has 3 before it, and missing data counts as 1.
        Assert.Equal((true, 4, 3, 1), (damage.CheckStat(), znRankingContentsData.GetTotalSeason(damage), znRankingContentsData.GetPrevSeason(damage),
            znRankingContentsData.GetPrevSeason(null)));

        var castles = new znBastionMasterContentsData();
        castles.SetData(new()
        {
            dicCastle = new() { [CastleType.eCatleType_2] = new() { ownerUUID = "me", levelSupply = 6 }, [CastleType.eCatleType_1] = new() },
            dicCastleOwner = new() { [CastleType.eCatleType_2] = new() { [1] = new() { nick = "Ann" } } },
        });
        // Owners come in a separate dictionary and are joined to their castle by its type, so Ann
        // appears under castle 2 with its supply level of 6.
        Assert.Equal((2, 6, "Ann"), (castles.GetMasterData("me")!.bastionKey, castles.bastionData[0].levelSupply, castles.bastionData[0].rankerDic[1].nickName));
        // No state was given in this packet, so the contest does not count as running.
        Assert.False(castles.CheckStat());
    }
}
