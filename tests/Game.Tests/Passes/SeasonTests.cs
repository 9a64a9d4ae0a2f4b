/*
 * Plays one account through fourteen evenings, then through the purchase of premium passes and the
 * end of an event, and checks that rewards pay once. Each evening claims through Press, whose
 * chain of buttons must raise the player's wealth, and then repeats claims in NothingMore, which
 * must leave Purse unchanged. After evenings 3, 8 and 13 the game restarts in between, so the
 * repeated claims also meet reloaded data. The order in the loop matters: quests are reported
 * before the pass is collected, and Sleep comes last.
 */
namespace Wardens.Game.Tests;

/// <summary>A player returns every evening for two weeks, and again when the season changes.</summary>
public sealed class SeasonTests : FeastTest
{
    const int Nights = 1, Lamp = 2, Mill = 3, Stars = 11, Boats = 12;

    /// <summary>
    /// Joins the amounts of the goods into one string, so a single comparison covers them together.
    /// GetValues sorts by value, so SkipLast drops the highest member of the enum.
    /// </summary>
    static string Purse => string.Join(' ', Enum.GetValues<znE_GOODS_TYPE>().SkipLast(1).Select(goods => Player.goodsInfo.GetGoods(goods)));

    [Fact]
    public void A_season_pays_each_reward_once_through_three_restarts()
    {
        var tokens = 0;
        for (var night = 1; night <= 14; night++)
        {
            Clear();
            Assert.Equal(night - 1, Player.attendance);
            Press("BtnMenu", "BtnAttendance", "UIAttendance/BtnReward");
            if (night > 1) Press("BtnOffline", "BtnGetOfflineReward");
            Play();
            Press("UILobbyBtnPass0", "BtnDaily", "UIBattlePassQuestListView/BtnReceiveAll");
            Press("BtnAttendPass", "UIAttendPassPopup/BtnReceiveAll");
            Assert.Equal(Player.attendPassInfo.day, Player.attendPassInfo.rewardDay);
            Push();
            tokens++;
            if (night <= 7) Job(night);
            if (night == 5) Press("BtnEvntInfo", "UIEvent/TapButtons/1", "EventType_1/BtnAll");
            if (night is 3 or 8 or 13)
            {
                var before = Purse;
                Restart();
                Clear();
                Assert.Equal(before, Purse);
            }
            NothingMore();
            Sleep();
        }
        Clear();
        // The fourteenth claim found attendance at 13 and brought it back to 0 instead of 14.
        Assert.Equal((0, 14), (Player.attendance, tokens));
        Assert.Equal(280, ((znEventQuestProgress)Info(Nights)).currPoint);
        // The lamp burns anew each week.
        Assert.False(Info(Lamp).param.isGetReward);

        znEventGetRewardPacket.RequestAll(Nights, Info(Nights).GetWillObtainItemkey());
        Clear();
        Assert.Null(Game.App.Scene.Find("BtnEventShortCut"));

        foreach (var type in (znRewardType[])[znRewardType.BattlePassSpecial, znRewardType.BattlePassPremium, znRewardType.AttendPassPremium, znRewardType.CommonPassPremium])
            Give(type, 1, 1);
        // The normal rewards were taken during the fourteen evenings; now the premium ones for the
        // same steps are paid, until both lists match.
        Press("UILobbyBtnPass0", "UIBattlePassRewardView/BtnReceiveAll");
        Assert.Equal(Player.battlepass[0].normalRewardList, Player.battlepass[0].premiumRewardList);
        // Two empty lists would also be equal, so the check above needs this one.
        Assert.NotEmpty(Player.battlepass[0].normalRewardList);
        Press("BtnCommonPass", "TapButtons/1", "UI_CommonPass_1/BtnReceiveAll");
        Game.Back();
        Press("BtnMenu", "BtnAttendance", "UIAttendance/BtnReward");
        Press("BtnAttendPass", "UIAttendPassPopup/BtnReceiveAll");
        Push();
        NothingMore();

        // Without coins in hand, the check for 0 after the season would prove nothing.
        Assert.True(Held(znE_GOODS_TYPE.EventShopCoin_01) > 100);
        // Sleep takes days; the extra 0.1 carries the clock past the end of the event.
        Sleep((Find<znDataInfoEvent>(Stars)!.endTime - znGameUtil.GetServerTime()).TotalDays + 0.1);
        Clear();
        Assert.Equal((0, 0, 2), (Held(znE_GOODS_TYPE.EventShopCoin_01), Held(znE_GOODS_TYPE.BattlePassPoint), Player.battlepass.Single().seasonKey));
        Assert.Equal((true, true), (Info(Stars) is null, Info(Boats) is not null));
        Assert.Equal([], Game.Lines);
    }

    /// <summary>Presses one button after the other; the last one pays.</summary>
    void Press(params string[] buttons) => Earn(() => Array.ForEach(buttons, button => Game.Press(button)));

    /// <summary>Takes the reward and closes all popups.</summary>
    void Earn(Action take)
    {
        var before = Wealth;
        take();
        // The rise must be strict, so a chain of buttons that opens windows but pays nothing fails
        // here.
        Assert.True(Wealth > before);
        Clear();
    }

    /// <summary>Reports an evening on the road to the quests.</summary>
    static void Play()
    {
        Server.UpdateQuest(znE_QUEST_TYPE.DungionClear, "ClearCount", "", 12);
        Server.UpdateQuest(znE_QUEST_TYPE.Leader, "LevelUpCount", "", 20);
        Server.UpdateQuest(znE_QUEST_TYPE.Spawn, "Character", "", 30);
        Server.UpdateQuest(znE_QUEST_TYPE.Spawn, "Item", "", 10);
        Server.UpdateQuest(znE_QUEST_TYPE.TimeReward, "", "", 2);
    }

    /// <summary>The mill gives one thing an evening.</summary>
    void Push()
    {
        OpenEvent(Mill);
        Game.Press("BtnClick");
        Game.Await("UIPopupReward");
        Clear();
    }

    /// <summary>The quests of a night of the newcomers; quests that count growth are taken as done.</summary>
    void Job(int night)
    {
        // The list starts at 0, so night 1 is entry 0, both here and in the request below.
        var day = Server.db_account.eventInfo.eventList_2.Single().questInfosList[night - 1];
        foreach (var quest in day._questInfoList) quest.value = quest._destValue;
        Earn(() => znEventQuestRewardAllPacket.Request(Nights, night - 1));
    }

    /// <summary>Further requests pay nothing, because all rewards have been taken.</summary>
    void NothingMore()
    {
        // Pass rewards that are still open are taken before the snapshot, or the second call below
        // would raise Purse.
        TakeLamps();
        var (before, lines) = (Purse, Game.Lines.Count);
        znAttendanceRwardPacket.Request();
        znAttendPassRewardPacket.Request();
        znEventRouletteRewardPacket3.Request((_, _, _) => { }, Mill);
        znEventGetRewardPacket.RequestAll(Lamp, [.. Info(Lamp).param.rewardList.Where(step => step.isGetReward).Select(step => step.key)]);
        TakeLamps();
        Assert.Equal(before, Purse);
        // Drops the lines added since the snapshot, because the season ends with a check that
        // Game.Lines is empty; older lines stay and still fail it.
        Game.Lines.RemoveRange(lines, Game.Lines.Count - lines);
        Clear();
    }

    void TakeLamps()
    {
        znBattlePassRewardAllPacket.Request(Find<znDataInfoPassRewardSeason>(Player.battlepass[0].seasonKey)!);
        if (Game.Box.Length > 0) Game.Press("BTN_OK");
    }
}
