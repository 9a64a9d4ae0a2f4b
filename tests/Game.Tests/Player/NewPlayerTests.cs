/*
 * Plays sessions of the game in a test folder and checks what lasts from one to the next and what
 * the resets give back. A session is a TestGame that is started and signed in; the next one on the
 * same Folder loads what the last one stored, and the days argument sets its clock. The tests
 * reach the running game through Server, Player and PlayerGame rather than through the game
 * variable, so each session is disposed before another begins. Resets are called directly instead
 * of waiting for the clock to reach them.
 */
namespace Wardens.Game.Tests;

public sealed class NewPlayerTests : FolderTest
{
    [Fact]
    public void A_new_player_has_all_documents_and_keeps_them_through_every_reset()
    {
        string documents;
        using (var game = new TestGame(Folder).Started().SignedIn())
        {
            // Documents is a single string, so one search covers it, and the comparisons further
            // down take in the whole text.
            Assert.DoesNotContain("\"isFirst\":true", PlayerGame.Documents);
            // Each of these needs a hook of another document to have run before.
            Assert.True(Server.db_player.info.uid > 0);
            Assert.Equal(Server.db_player.info.uid, Server.db_deck.GetDeckByIndex(3, 0)!.uid);
            Assert.Equal((znE_QUEST_GROUP_TYPE.Guide, 1), (Server.db_account.guideQuest.groupType, Server.db_account.guideQuest.key));
            Assert.True(Server.db_requstboard.requestInfo.infoList[1] is { state: znRequestState.Common, requestKey: > 0 });
            Assert.Equal([], game.Lines);
            documents = PlayerGame.Documents;
        }
        // 0.01 of a day is 14.4 minutes and 0.02 is 28.8, so time moves on a little between
        // sessions. A document that changed merely by being loaded would differ from the text kept
        // before.
        using (var game = new TestGame(Folder, days: 0.01).Started().SignedIn())
        {
            Assert.Equal(documents, PlayerGame.Documents);

            // Gives the resets something to clear: afterwards the flag is false again while the
            // count stays at 1.
            Server.db_account.SaveAttendance(true);
            // The cast is needed because a collection expression of method groups has no type of
            // its own to loop over.
            foreach (var reset in (Action[])[Server.OnResetDaily, Server.OnResetWeekly, Server.OnResetWeekly2, Server.OnResetMonthly]) reset();
            Assert.Equal((false, 1), (Server.db_account.isAttendance, Server.db_account.attendance));
            Assert.True(Server.db_account.goodsInfo.GetGoods(znE_GOODS_TYPE.Stamina_Gold) > 0);
            Assert.Equal([], game.Lines);
            znAttendanceInfoPacket.Request();
            // Taken after the resets and the attendance request, so that whatever they changed is
            // part of what the third session must load.
            documents = PlayerGame.Documents;
        }
        using (new TestGame(Folder, days: 0.02).Started().SignedIn()) Assert.Equal(documents, PlayerGame.Documents);
    }

    /// <summary>The clock is wrong for one evening after passes were bought. Afterwards the days continue as before.</summary>
    [Theory]
    [InlineData(400)]
    [InlineData(120)]
    [InlineData(-400)]
    public void A_wrong_clock_loses_no_season_progress(int days)
    {
        // The evenings are counted from here: with 400 the wrong clock stands at -690, with -400
        // at -1490, and the right evenings follow at -1089 to -1082.
        const double Now = -1090;
        const int Bell = 51, Tokens = 512;
        using (new TestGame(Folder, days: Now).Started().SignedIn())
        {
            Give(znRewardType.BattlePassPremium, Player.battlepass.Single().seasonKey, 1);
            Give(znRewardType.AttendPassPremium, 1, 1);
            Give(znE_GOODS_TYPE.TrialPoint, 50);
            Give(znE_GOODS_TYPE.EventShopCoin_01, 40);
            Give(znE_GOODS_TYPE.CharacterPickUpTicket, 10);
            znShopGachaPurchasePacket.Request(Bell, Tokens, 10);
        }
        // Shows that the wrong clock really leads out of the season; if the bought pass were still
        // there, the nights below would prove nothing.
        using (new TestGame(Folder, days: Now + days).Started().SignedIn()) Assert.DoesNotContain(Player.battlepass, pass => pass.buyPremium);
        var seen = new List<(int, bool)>();
        for (var night = 1; night <= 8; night++)
        {
            using var game = new TestGame(Folder, days: Now + night).Started().SignedIn();
            // 50 and 40 are the amounts given on the first evening, and 10 is the count in the
            // purchase request. Single also fails if a second pass is left over from the wrong
            // evening.
            Assert.Equal((true, 50, 40, 10), (Player.battlepass.Single().buyPremium, Held(znE_GOODS_TYPE.TrialPoint), Held(znE_GOODS_TYPE.EventShopCoin_01),
                Player.shopGachaPickUpInfoList.Find(info => info.key == Bell)!.currentPoint));
            seen.Add((Player.attendPassInfo.day, Player.attendPassInfo.isBuySpecial));
        }
        // Night 1 is day 2 and night 6 is day 7; night 7 starts a new round at day 1, without the
        // bought special pass. A day counted on the wrong evening would shift the list.
        Assert.Equal([(2, true), (3, true), (4, true), (5, true), (6, true), (7, true), (1, false), (2, false)], seen);
    }

    /// <summary>Each thing is used up before every reset, and must return with the one named.</summary>
    [Fact]
    public void Limited_things_return_with_their_reset()
    {
        using var game = new TestGame(Folder).Started().SignedIn();
        // These objects are fetched once and captured by the lambdas, so a reset has to change
        // them in place. If it put new ones there, IsBack would go on reading the old ones.
        var (board, toll, blessing) = (Server.db_requstboard.requestInfo, Server.db_account.timeReward, Server.db_account.accountBuff.infoList[0]);
        // The extras set below raise what the day must restore: adCount to at least 2, and
        // freeChangeCount to one above requestFreeChangeCount.
        var entries = Server.db_contents.contentsInfoList[0];
        // As a patron has them.
        (entries.adAddCount, board.addChangeCount) = (2, 1);
        (string What, Action Use, Func<bool> IsBack, string By)[] things =
        [
            ("free changes of requests", () => board.freeChangeCount = 0, () => board.freeChangeCount == otherData.requestFreeChangeCount + 1, "day"),
            ("a patron's entries for advertisements", () => entries.adCount = 0, () => entries.adCount >= 2, "day"),
            ("blessings", () => blessing.count = 0, () => blessing.count > 0, "day"),
            ("toll of a fast rider", () => toll.buyCount = 9, () => toll.buyCount == 0, "day"),
            Duties("the day's duties", znE_QUEST_GROUP_TYPE.Daily, "day"),
            Duties("the week's duties", znE_QUEST_GROUP_TYPE.Week, "week passes"),
            Duties("the pass's duties of the day", znE_QUEST_GROUP_TYPE.Pass_Daily, "day"),
            Duties("the pass's duties of the week", znE_QUEST_GROUP_TYPE.Pass_Weekly, "week passes"),
            Slips("what slips buy once a week", znE_TIMER_TYPE.Weekly, "week"),
            Slips("what slips buy once a month", znE_TIMER_TYPE.Monthly, "month"),
            Wares("goods of the day", znE_TIMER_TYPE.Daily, "day"),
            Wares("goods of the week", znE_TIMER_TYPE.Weekly, "week"),
            Wares("goods of the month", znE_TIMER_TYPE.Monthly, "month"),
        ];
        (string Name, Action Act)[] resets =
            [("day", Server.OnResetDaily), ("week", Server.OnResetWeekly), ("passes", Server.OnResetWeekly2), ("month", Server.OnResetMonthly)];
        // Collects the names of the resets that brought a thing back. ToDictionary throws on a
        // repeated key, so each What must be unique.
        var back = things.ToDictionary(thing => thing.What, _ => new List<string>());
        foreach (var (name, reset) in resets)
        {
            // Everything is used up again before each reset, or a thing returned by the day would
            // still count as back after the week.
            foreach (var thing in things) thing.Use();
            // Stores the used-up state first, so that these direct changes cannot show up as
            // unsaved after the reset.
            PlayerGame.SaveAll();
            reset();
            Server.Save();
            Assert.Empty(PlayerGame.Unsaved(game.App));
            // No break after a hit: a thing may return with several resets, as the week's duties
            // do with "week" and "passes", which join to "week passes".
            foreach (var thing in things.Where(thing => thing.IsBack())) back[thing.What].Add(name);
        }
        // Compared in sequence, so a thing that never returned, or returned with one reset too
        // many, fails under its own name.
        Assert.Equal(things.Select(thing => $"{thing.What}: {thing.By}"), back.Select(thing => $"{thing.Key}: {string.Join(' ', thing.Value)}"));

        // Looks the group up at each call, unlike the helpers below, so it also works if a reset
        // replaces the duties.
        static (string, Action, Func<bool>, string) Duties(string what, znE_QUEST_GROUP_TYPE type, string by) =>
            (what, () => Server.db_quest.GetGroup(type)!.infoList[0].isGetReward = true, () => !Server.db_quest.GetGroup(type)!.infoList[0].isGetReward, by);

        static (string, Action, Func<bool>, string) Slips(string what, znE_TIMER_TYPE type, string by)
        {
            // Takes the first item whose data row has this reset type. If there is none, Find
            // gives null and the failure comes only when Use runs. Here buyCount is what is left,
            // so 0 means used up, whereas the toll's buyCount is back at 0.
            var item = Server.db_exchange.exChangeGroupInfo.infoList.Find(item => Find<znDataInfoExChangeItem>(item.key)!.resetType == type)!;
            return (what, () => item.buyCount = 0, () => item.buyCount > 0, by);
        }

        static (string, Action, Func<bool>, string) Wares(string what, znE_TIMER_TYPE type, string by)
        {
            var item = Server.db_shop.shopInfo.itemList.Find(item => Find<znDataInfoShop>(item.key)!.resetType == type)!;
            return (what, () => item.buyCount = 0, () => item.buyCount > 0, by);
        }
    }
}
