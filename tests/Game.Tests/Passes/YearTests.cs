/*
 * Runs the game at chosen dates on one save folder to check that seasonal progress starts over
 * when a season returns, survives a clock set back, and changes over while a game stays open. Play
 * starts a signed-in game on the given date, and each using block closes its game before the next
 * one opens the same folder. Live makes progress in the seasonal features and returns it as Kept,
 * a string that later games are compared with. In a running game App.Step moves the clock, and
 * WaitMinute then lets the server notice the new date.
 */
using System.Globalization;

namespace Wardens.Game.Tests;

/// <summary>The seasons of the first year come back in each year that follows, and begin anew.</summary>
public sealed class YearTests : FolderTest
{
    const int Stars = 11, Boats = 12, Dolls = 13, Leaves = 14, Nights = 35;
    const int Special = 201, FirstBargain = 1101, SecondBargain = 1102, Orrek = 51, Tokens = 512;

    /// <summary>
    /// Single throws unless exactly one of the four feasts is running, so each read also checks
    /// that they do not overlap.
    /// </summary>
    static int Feast => Player.eventInfo.Single(info => info.key is Stars or Boats or Dolls or Leaves).key;

    static znEventInfoParam_Server_3 Board => Server.db_account.eventInfo.GetEventInfo_NonQuest(Stars)!;

    static znBattlePassInfoParam Pass => Player.battlepass.Single();

    static znRelayShopInfoParam Chain => Player.relayShopInfo.GetInfo(1)!;

    static znShopGachaPickUpInfoParam Bell => Player.shopGachaPickUpInfoList.Find(info => info.key == Orrek)!;

    /// <summary>A hundred dungeons in one season.</summary>
    static znQuestInfoParam Hundred => Server.db_quest.GetGroup(znE_QUEST_GROUP_TYPE.Pass_Achieve)!.infoList.Find(quest => quest.key == 12)!;

    /// <summary>The player's progress within a season: pass, trial, chain offers, feast and bell.</summary>
    static string Kept => $"{Pass.seasonKey} {Pass.buySpecial} {string.Join(',', Pass.normalRewardList)} {Held(znE_GOODS_TYPE.BattlePassPoint)}, "
        + $"{Player.trialInfo.key} {Player.trialInfo.step} {Held(znE_GOODS_TYPE.TrialPoint)}, {Chain.rewardIndex} {Chain.buyRewardIndex}, {Board.pointValue}, {Bell.currentPoint}";

    /// <summary>The player is away for a year, for eleven months or for three years, and then it turns out that only the clock was wrong.</summary>
    [Theory]
    [InlineData("2028-01-20")]
    [InlineData("2028-01-01")]
    [InlineData("2030-01-31")]
    public void Last_years_progress_starts_over_but_survives_a_wrong_clock(string date)
    {
        // Read by the parts of Kept: season 1, pass not bought, no rewards taken, which leaves two
        // spaces, and 0 points; trial 1 at step 0 with 0 points; then zeros for the chain, the
        // event board and the bell.
        const string fresh = "1 False  0, 1 0 0, 0 0, 0, 0";
        string kept;
        using (Play("2027-01-20"))
        {
            Assert.Equal(fresh, Kept);
            kept = Live();
        }
        // Each date lies in season 1 of a later year. 2028-01-01 is only 346 days after the first
        // game, so progress must start over even before a full year has passed.
        using (Play(date))
        {
            Assert.Equal(fresh, Kept);
            Assert.Equal((true, 0d), (Player.trialInfo.IsValid(), Hundred.value));
            // All rewards can be earned again, once.
            Assert.Equal(kept, Live());
        }
        // A clock set back to 2027 must not wipe the progress, nor must the return to the later
        // date.
        using (Play("2027-01-21")) Assert.Equal(kept, Kept);
        using (Play(date)) Assert.Equal(kept, Kept);
    }

    /// <summary>
    /// Each row holds the date, the season before and after midnight, and the feast before and
    /// after. 29 February lies in the middle of a season, so nothing may change there.
    /// </summary>
    [Theory]
    [InlineData("2027-12-31", 4, 1, Leaves, Stars)]
    [InlineData("2028-02-29", 1, 1, Stars, Stars)]
    [InlineData("2028-03-31", 1, 2, Stars, Boats)]
    [InlineData("2029-06-30", 2, 3, Boats, Dolls)]
    [InlineData("2029-12-31", 4, 1, Leaves, Stars)]
    public void A_game_open_over_midnight_changes_to_the_next_season(string date, int before, int after, int feast, int next)
    {
        using var game = Play(date);
        Guide(60);
        Assert.Equal((before, before, feast), (Pass.seasonKey, Player.trialInfo.key, Feast));
        // A bare date starts the game four hours before the day ends, so this step reaches
        // midnight.
        game.App.Step(4 * 3600);
        game.WaitMinute();
        Assert.Equal((after, after, next), (Pass.seasonKey, Player.trialInfo.key, Feast));
        Assert.Equal(after, znDataInfoRelayShopGroup.GetValidRelayShopData()!._key);
        Assert.True(Player.trialInfo.IsValid());
        Assert.All(All<znDataInfoShopCategory>().Single(tab => tab.type == znShopCategoryType.Gacha_2).dataList, group => Assert.True(group.dataList.Single().IsValid()));
        Assert.Equal([], game.Lines);
    }

    /// <summary>Quests count from the first day of a season, whether the game was started on that day or left open overnight.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Season_quests_count_from_the_first_day_on(bool isAwake)
    {
        using (var game = Play("2028-03-31"))
        {
            Server.UpdateQuest(znE_QUEST_TYPE.DungionClear, "ClearCount", "", 7);
            // Awake, the game passes midnight; otherwise one second goes by, and only the next
            // game sees the new season.
            game.App.Step(isAwake ? 4 * 3600 : 1);
            game.WaitMinute();
            if (isAwake) Look();
        }
        if (isAwake) return;
        using (Play("2028-04-01")) Look();

        static void Look()
        {
            // Integer division picks the quests with keys 20 to 29. Their values must be 1, 0, 0
            // and 0, so the seven dungeons cleared in the old season are not carried over.
            foreach (var list in (znE_QUEST_GROUP_TYPE[])[znE_QUEST_GROUP_TYPE.Pass_Weekly, znE_QUEST_GROUP_TYPE.Pass_Achieve])
                Assert.Equal([1, 0, 0, 0], Player.questGroupInfos.Find(group => group.type == list)!.infoList.Where(quest => quest.key / 10 == 2).Select(quest => quest.value));
        }
    }

    /// <summary>What was earned in an event and not taken comes by letter, once: to a player who is there when it ends, and to one who comes back long after.</summary>
    [Theory]
    [InlineData("2027-03-31", Stars, true, "MemberTicket 3 SkillTicket 8")]
    [InlineData("2027-03-31", Stars, false, "MemberTicket 3 SkillTicket 8")]
    [InlineData("2027-12-31", Leaves, true, "Crystal 30")]
    [InlineData("2027-12-31", Leaves, false, "Crystal 30")]
    [InlineData("2027-10-23", Nights, true, "KExp 1600 ItemTicket 4 Crystal 30 MemberTicket 5")]
    [InlineData("2027-10-23", Nights, false, "KExp 1600 ItemTicket 4 Crystal 30 MemberTicket 5")]
    public void What_an_event_still_owes_comes_by_letter(string date, int key, bool isAwake, string owed)
    {
        using (var game = Play(date))
        {
            var events = Server.db_account.eventInfo;
            if (key == Nights) events.NewEventInfo(key, Server);
            var info = events.All.Single(info => info.key == key);
            if (info is znEventInfoParam_Server_3 board) board.pointValue = 10;
            else if (info is znEventInfoParam_Server_2 days) days.questInfosList[0]._questInfoList.ForEach(Finish);
            // Two guests have come: one brings jam, which is eaten up with the feast.
            else ((znEventInfoParam_Server)info)._questInfo.value = 15;
            // The values were set directly in the server's objects, so they must be saved for the
            // next game to find them.
            Server.db_account.SaveEventInfo();
            // One reward is taken in time, so the letters may hold only the others.
            if (key == Stars) znEventGetRewardPacket.Request(key, 1101);
            Assert.Empty(Letters());
            game.App.Step(isAwake ? 4 * 3600 : 1);
            game.WaitMinute();
            if (isAwake) Assert.Equal(owed, string.Join(' ', Letters()));
        }
        using (Play("2028-02-01"))
        {
            // In the awake case the letters came in the first game already, and must not come a
            // second time here.
            Assert.Equal(owed, string.Join(' ', Letters()));
            znPostGetPacket.Request(Player.postList.ConvertAll(letter => letter.id));
        }
        using (Play("2028-02-02")) Assert.Empty(Letters());

        static void Finish(znQuestInfoParam_Server quest) => quest.value = quest._destValue;

        // Letters are known by the event's name in their title. Rewards other than goods are left
        // out, and each remaining one becomes a text such as Crystal 30.
        IEnumerable<string> Letters() => Player.postList.Where(letter => letter.title == Find<znDataInfoEvent>(key)!.GetName())
            .Select(letter => letter.reward).Where(reward => reward.pType == znRewardType.Goods).Select(reward => $"{(znE_GOODS_TYPE)reward.pValue} {reward.pCount}");
    }

    /// <summary>The fights of the feast close with it, in a game that stays open too, and begin anew in the next year. A wrong clock ends none.</summary>
    [Fact]
    public void The_fights_of_a_feast_come_back_each_year()
    {
        using (var game = Play("2027-09-30"))
        {
            Assert.Null(Fights);
            // Four hours reach the end of September, and eight more lead into the first day of the
            // feast.
            game.App.Step(12 * 3600);
            game.WaitMinute();
            Assert.NotNull(Player.GetSubQuestInfo(znE_SUBQUEST_GROUP_TYPE.SubStory_1));
            // The 7 is a mark: it must be hidden in January, be there again when the clock goes
            // back to December, and be gone in the next year's feast.
            Fights!.firstRewardList.Add(7);
            Server.db_subquest.Save(Fights);
        }
        using (Play("2028-01-02")) Assert.Null(Fights);
        using (Play("2027-12-01")) Assert.Equal([7], Fights!.firstRewardList);
        using (Play("2028-10-02")) Assert.Empty(Fights!.firstRewardList);
    }

    static znSubQuestGroupInfoParam? Fights => Server.db_subquest.GetContentsInfo(znE_SUBQUEST_GROUP_TYPE.SubStory_1);

    /// <summary>Four minutes before the season ends, the player is about to enter the trial, or has just entered it.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Entering_or_fighting_the_trial_after_its_end_is_reported(bool isFighting)
    {
        using var game = Play("2028-03-31 03:56").Named();
        Guide(60);
        Give(znE_GOODS_TYPE.Stamina_Trial, 5);
        Assert.True(Showcase.PrepareBattle(Find<znDataInfoTrial>(1)!.stageKey, 1, 1));
        if (isFighting)
        {
            znBattleStartPacket.Request();
            game.App.Run(() => znBattleScene.battle?.uiDialog, 30);
            znBattleScene.battle!.uiDialog!.Doen();
            game.App.Run(() => znBattleScene.battle.isBattleActive, 5);
            znBattleScene.battle.BattleStop(true);
        }
        else Player.ShowBattleDeck(true);
        // The start at 03:56 left four minutes, or 240 seconds, so after 250 the season has
        // changed with the player still on this screen.
        game.Wait(250);
        Assert.Equal(2, Player.trialInfo.key);
        // The death of the foes ends the fight after its trial is over. ToList keeps the loop
        // independent of changes to the character list.
        if (isFighting)
            foreach (var foe in znCharacterManager.Instance.characterList.Where(actor => actor.info.data.teamType == znTeamType.Enemy).ToList()) foe.info.SelfDead();
        else game.Press("BtnBattleStart");
        game.App.Run(() => Ui.IsMessageBox(), 20);
        Assert.Equal(znGameText.GetText("GT_Period_End_Desc"), game.Box);
        game.Wait(1);
        game.Press("BTN_OK");
        game.App.Run(() => isFighting ? Ui.CurPanel<znUITrialPanel>() : Ui.CurPanel<znUIBattleDeckPanel>(), 20);
    }

    /// <summary>
    /// TestGame takes its date as an offset in days from 5 January 2030: 2028-01-20 becomes -716
    /// and 2030-01-31 becomes 26. The invariant culture keeps the parsing independent of the
    /// machine's settings, and the caller must dispose the game.
    /// </summary>
    TestGame Play(string date) =>
        new TestGame(Folder, days: (DateTime.Parse(date, CultureInfo.InvariantCulture) - new DateTime(2030, 1, 5)).TotalDays).Started().SignedIn();

    /// <summary>Makes some progress in each seasonal feature.</summary>
    static string Live()
    {
        Give(znE_GOODS_TYPE.Crystal, 1000);
        Give(znE_GOODS_TYPE.CharacterPickUpTicket, 20);
        Give(znE_GOODS_TYPE.BattlePassPoint, 300);
        Give(znE_GOODS_TYPE.TrialPoint, 50);
        znShopPurchasePacket.Request(Special, (int)znShopGetType.BattlePass, 1);
        znBattlePassRewardPacket.Request(Find<znDataInfoPassRewardSeason>(1)!.rewardList[0], znPassRewardType.Normal);
        znShopPurchasePacket.Request(FirstBargain, (int)znShopGetType.None, 1);
        znShopPurchasePacket.Request(SecondBargain, (int)znShopGetType.None, 1);
        znRelayShopGetBuyRewardPacket.Request(1);
        znShopGachaPurchasePacket.Request(Orrek, Tokens, 10);
        Server.UpdateQuest(znE_QUEST_TYPE.DungionClear, "ClearCount", "", 100);
        // The step is set on both sides, because no request carries it from one to the other here.
        Server.db_contents.trialInfo.step = Player.trialInfo.step = 3;
        Server.db_contents.SaveTrial();
        Board.pointValue = 5;
        Server.db_account.SaveEventInfo(Board);
        // Without this check, two runs in which nothing happened would give equal strings and
        // pass.
        Assert.Equal((true, 2, 1, 10d, 100d), (Pass.buySpecial, Chain.rewardIndex, Chain.buyRewardIndex, Bell.currentPoint, Hundred.value));
        return Kept;
    }
}
