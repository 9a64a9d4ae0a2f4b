using Wardens.Services;

namespace Wardens.Game.Tests;

/// <summary>The contest of strength without a fight: what becomes of its scores and seasons.</summary>
public sealed class ContestTests : SignedInTest
{
    const int Ranking = 1, Stage = 301;

    static znRankingManager Rankings => znRankingManager.Instance;

    static znRankingContentsUserData? Own => Rankings.GetRankingContentsUserData(znRankingType.Ranking_Damage);

    static znRankingInfoParam Record => Server.db_contents.GetRankingInfo(Ranking)!;

    static double Tickets => Held(znE_GOODS_TYPE.Stamina_RankingDamage);

    void Fight(long damage)
    {
        Server.Handle(() => Server.BattleStart(new() { info = new() { bastionKey = Stage, param = Ranking, sector = 1, battleDeckIndex = 0 } }));
        Server.Handle(() => Server.BattleEndReq(new() { reason = znBattleEndReason.TimeOver, param = damage }));
        znRegistRankingScorePacket.Request(znRankingType.Ranking_Damage, Ranking, 1);
        Game.App.Step();
        Game.App.Step();
    }

    

    public ContestTests()
    {
        
        Game.Named();
        Give(znE_GOODS_TYPE.Stamina_RankingDamage, 3 - Tickets);
    }

    [Fact]
    public void A_score_that_is_taken_costs_a_ticket_and_the_season_pays_once()
    {
        var ribbons = Held(znE_GOODS_TYPE.ContentsPoint_Ranking);
        Fight(50_000_000);
        Assert.Equal((2, 50_000_000d, 1), (Tickets, Own!.bestScore, Own.currentRanking));
        Fight(10);
        Assert.Equal((1, 50_000_000d), (Tickets, Own!.bestScore));
        Assert.Equal(0, Rankings.GetCurrentRankingScroe(znRankingType.Ranking_Damage) - 50_000_000);

        // The doors are closed: nothing is taken, and the player hears why.
        var season = Rankings.GetRankingContentsData(znRankingType.Ranking_Damage)!;
        Game.App.Step((new DateTime(season.seasonEndTicks) - znGameUtil.GetServerTime()).TotalSeconds + 5);
        Game.Wait(1);
        var tickets = Tickets;
        Fight(60_000_000);
        Assert.Equal((tickets, znGameText.GetText("GT_Ranking_Contents_Season_End")), (Tickets, Game.Box));
        Assert.False(Record.isReward);

        Game.App.Step(900);
        Game.Wait(1);
        Assert.Equal((true, 1, 0), (Record.isReward, Own!.prevRanking, Own.currentJoinSeason));
        ribbons = Held(znE_GOODS_TYPE.ContentsPoint_Ranking);
        znRankingRewardPacket.Request(znRankingType.Ranking_Damage, Ranking);
        Assert.True(Held(znE_GOODS_TYPE.ContentsPoint_Ranking) > ribbons);
        Refused(() => znRankingRewardPacket.Request(znRankingType.Ranking_Damage, Ranking));
    }

    [Fact]
    public void Without_an_answer_the_player_is_told_and_nothing_is_taken()
    {
        Game.Services.ContentsServer!.Conduct.Silent = true;
        Fight(1000);
        Game.App.Step(21);
        Game.App.Step();
        Assert.Equal((3, znGameText.GetText("GT_Server_Wait_Time_Over")), (Tickets, Game.Box));
    }
}
