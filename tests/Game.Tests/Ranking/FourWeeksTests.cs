/*
 * Lives through 28 days in a loop: both contests are won on day 0, and after that the player only
 * looks in, answers letters and claims rewards. The game is closed and reopened from the same
 * folder on days 7, 14 and 21, and _days carries the elapsed time into the next start. Open,
 * Restart and Close manage the running game and, for the TCP case, the host that serves the
 * contests over a local port. At the end, the payments and thanks collected on the way are checked
 * against what was earned.
 */
using System.Net;
using Wardens.Services;

namespace Wardens.Game.Tests;

/// <summary>A month of a player who answers letters, wins a season of each contest, and misses the next.</summary>
public sealed class FourWeeksTests : FolderTest
{
    /// <summary>
    /// Strength and Castles are contest keys, Heron is the castle the player enters, and
    /// MasterFrame is a portrait key. The equal numbers are unrelated.
    /// </summary>
    const int Strength = 1, Castles = 2, Heron = 2, MasterFrame = 2;

    TestGame _game = null!;
    ContentsHost? _host;
    /// <summary>
    /// Days lived in the games already closed; the next game starts its clock this much later.
    /// </summary>
    double _days;
    /// <summary>
    /// Counts the answers to finished requests. It belongs to the test and not to the game, so it
    /// goes on across restarts.
    /// </summary>
    int _thanks;

    static znRankingManager Rankings => znRankingManager.Instance;

    static double Ribbons => Player.goodsInfo.GetGoods(znE_GOODS_TYPE.ContentsPoint_Ranking);

    static bool IsMaster => Server.db_portrait.GetPortraitInfo(znE_PORTRAIT_TYPE.Frame, MasterFrame)!.isOn;

    /// <summary>The letters, the contests, and what both have brought.</summary>
    static string Kept => SavedJson.Write(new List<object> { Server.db_requstboard.requestInfo, Server.db_contents.GetRankingInfo(Strength)!,
        Server.GetBastionMasterFBData()!, Ribbons, Player.goodsInfo.GetGoods(znE_GOODS_TYPE.Gold) });

    /// <summary>
    /// The same month is played twice: with the contest server called directly, and through a real
    /// socket.
    /// </summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Contest_rewards_of_a_month_are_paid_once_through_three_restarts(bool tcp)
    {
        Open(tcp);
        foreach (var warden in (int[])[10210001, 10210002, 10210003, 10210004, 10210005]) Give(znRewardType.Leader, warden);
        var (sent, paid) = (0, new List<double>());
        for (var day = 0; day < 28; day++)
        {
            // Competing only on the first day leaves the following seasons without a result, so
            // they may pay nothing.
            if (day == 0) Compete();
            if (day is 7 or 14 or 21)
            {
                // Compared as saved text, so a change in any of the kept values during the restart
                // shows up.
                var before = Kept;
                Restart(tcp);
                Assert.Equal(before, Kept);
            }
            Look();
            sent += AnswerLetters();
            foreach (var (type, key) in new[] { (znRankingType.Ranking_Damage, Strength), (znRankingType.Ranking_BastionMaster, Castles) })
            {
                // Taken anew for each contest, so that two rewards on one day are recorded as two
                // payments.
                var ribbons = Ribbons;
                // A second request, or one for nothing, gets nothing.
                for (var i = 0; i < 2; i++) znRankingRewardPacket.Request(type, key);
                if (Ribbons > ribbons) paid.Add(Ribbons - ribbons);
            }
            // The first castle week ends on Thursday: the player leads until then, and no player holds a place that he has not climbed to again.
            Assert.Equal(day < 5, IsMaster);
            _game.App.Step(86400);
            _game.Wait(1);
        }
        // Sorted from high to low, so the day of payment does not matter. A third payment anywhere
        // in the month would fail here.
        Assert.Equal([200, 120], paid.Order().Reverse());
        // Every request sent is thanked for once, except those still under way: with 30 sent and 2
        // proceeding, 28 thanks are due.
        Assert.Equal(sent - Server.db_requstboard.requestInfo.infoList.Count(letter => letter.state == znRequestState.Proceeding), _thanks);
        Assert.Equal(10, Player.requestInfo.level);
    }

    public override void Dispose()
    {
        // The game works in the folder, so it is closed before the base class cleans up.
        Close();
        base.Dispose();
    }

    /// <summary>Wins both contests, as far as it can be won on one evening.</summary>
    void Compete()
    {
        Give(znE_GOODS_TYPE.Stamina_RankingDamage, 3);
        Fight(301, Strength, znBattleEndReason.TimeOver, 50_000_000);
        znRegistRankingScorePacket.Request(znRankingType.Ranking_Damage, Strength, 1);
        Wait(() => Rankings.GetCurrentRankingScroe(znRankingType.Ranking_Damage) > 0);

        var castle = 0;
        znBastionMasterEntrancePacket.Request(Heron, Castles, entered => castle = entered);
        Wait(() => castle == Heron);
        for (var step = 1; step <= 40; step++)
        {
            Fight(302, Castles, znBattleEndReason.Clear, 0);
            // The ranking type is read from the server for each step and not fixed, and the wait
            // below makes sure the step has been counted before the next fight.
            znRegistBastionMasterRankingScorePacket.Request(Server.GetBastionMasterFBData()!.type, Castles, step, 1);
            Wait(() => Server.GetBastionMasterFBData()!.info.bastionMasterStep == step + 1);
        }
    }

    static void Fight(int stage, int ranking, znBattleEndReason reason, long damage)
    {
        Server.Handle(() => Server.BattleStart(new() { info = new() { bastionKey = stage, param = ranking, sector = 1, battleDeckIndex = 0 } }));
        if (reason == znBattleEndReason.Clear) FellAll();
        Server.Handle(() => Server.BattleEndReq(new() { reason = reason, param = damage }));
    }

    /// <summary>Takes the rewards of finished requests, and sends wardens on open ones.</summary>
    static int AnswerLetters()
    {
        var (sent, board) = (0, Server.db_requstboard.requestInfo);
        for (var i = 0; i < board.infoList.Count; i++)
        {
            // Asks twice for each letter; a second reward would make _thanks too high.
            for (var j = 0; j < 2; j++) znRequestDonePacket.Request(i, isAD: false);
            if (board.infoList[i] is not { state: znRequestState.Common } letter) continue;
            (letter.requireLeaderCount, letter.requireLeaderLevel, letter.requireLeaderAttrList, letter.requireLeaderClassList) = (1, 1, [], []);
            // Takes an active warden whom the board reports as usable. If there is none, the
            // letter stays open for another day.
            if (Player.leaderInfolist.Find(leader => leader.isActive && board.CheckUsable(leader.key)) is not { } warden) continue;
            znRequestStartPacket.Request(i, [warden.key]);
            sent++;
        }
        return sent;
    }

    /// <summary>Opens both contests.</summary>
    void Look()
    {
        var seen = 0;
        Rankings.RequestRankingContentsData(znRankingType.Ranking_Damage, () => seen++);
        Rankings.RequestBastionMasterData(_ => seen++);
        Wait(() => seen == 2);
        // Both answers must be in before the frame is checked, because IsMaster only reads what
        // this call has set.
        Rankings.CheckBastionMasterFrame();
    }

    void Wait(Func<bool> until) => _game.AwaitSlowly(until);

    void Open(bool tcp)
    {
        _game = new TestGame(Folder, days: _days).Started();
        if (tcp)
        {
            // Port 0 lets the system pick a free one, which is then written into the connection
            // data below. This has to happen before signing in, so that the game connects to the
            // host.
            _host = new(_game.Services.ContentsServer!, IPAddress.Loopback, 0);
            znConnectInfo.LoadConnectInfoJson($$"""
                { "ConnectInfo": "Net", "versionList": [{ "Name": "Net_{{znRegionConfig.SERVER_TYPE}}", "FB_SERVER_CONTENTS_IP": "127.0.0.1", "CONTENTSPORT": {{_host.Port}} }] }
                """);
        }
        _game.SignedInSlowly("guest");
        Server.Answered += (_, answer) => _thanks += answer is znRequestDonePacket.ResponseData ? 1 : 0;
        Wait(() => znVirtualServerManager.instance.GUILD_SERVER_CONNECT);
        // After a restart the name is already there, so it is asked for only on the first start.
        if (znAccountManager.Instance.nickName.Length > 0) return;
        znSetNicknamePacket.Request("Rowan", false);
        Wait(() => znAccountManager.Instance.nickName.Length > 0);
    }

    void Restart(bool tcp)
    {
        // Read before the game is closed. The clock counts seconds of this game only, so the days
        // add up: 7, then 14, then 21.
        var gone = _game.App.Clock.RealNow / 86400;
        Close();
        _days += gone;
        Open(tcp);
    }

    void Close()
    {
        // The host serves the game's own contest server, so it goes first. Without TCP there is
        // none.
        _host?.Dispose();
        _game.Dispose();
    }
}
