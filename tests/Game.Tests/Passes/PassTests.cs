/*
 * Plays through the rewards that come with time and progress: the nightly attendance, the season
 * pass, the attendance, common and three-day passes. Sleep moves the clock on, by a day unless
 * told otherwise, Clear puts windows away between steps, and Give hands out goods. Rewards are
 * taken through the buttons and also by sending the packets directly, which shows that the server
 * side refuses what the buttons would not offer. Pass and Season are looked up at each use, so
 * they follow the player into a new season.
 */
namespace Wardens.Game.Tests;

public sealed class PassTests : FeastTest
{
    /// <summary>
    /// Single throws unless the player has exactly one pass, so a new season has to replace the old
    /// pass and not add to it.
    /// </summary>
    static znBattlePassInfoParam Pass => Player.battlepass.Single();

    static znDataInfoPassRewardSeason Season => Find<znDataInfoPassRewardSeason>(Pass.seasonKey)!;

    static znDataInfoReward RewardOf(int group) => Find<znDataInfoRewardGroup>(group)!.GetReward()!;

    [Fact]
    public void The_night_book_pays_once_a_day_and_starts_over_after_its_last_page()
    {
        Clear();
        var pages = otherDataList.attendanceReward.Count;
        // One night more than there are pages, so the last round shows the return to the first
        // page.
        for (var night = 1; night <= pages + 1; night++)
        {
            Game.Press("BtnMenu");
            Game.Press("BtnAttendance");
            Assert.Null(Game.App.Scene.Find("BtnExit"));
            // Turns the running night into a page from 1 to pages. With 7 pages, night 7 gives 7 %
            // 7 = 0 from 6 % 7 + 1 = 7, and night 8 gives 7 % 7 + 1 = 1.
            var page = otherDataList.GetAttendanceReward((night - 1) % pages + 1)!;
            var reward = RewardOf(page.reward);
            // Meaningful only for goods; for other kinds of reward the number is read but not
            // compared.
            var before = Held((znE_GOODS_TYPE)reward.value);
            Game.Press("UIAttendance/BtnReward");
            if (reward.type == znRewardType.Goods) Assert.Equal(before + reward.count, Held((znE_GOODS_TYPE)reward.value));
            Assert.Equal((true, (night - 1) % pages + 1), (Player.isAttendance, Player.attendance));
            // A second request on the same day must be refused with this one line and pay nothing
            // more.
            znAttendanceRwardPacket.Request();
            Assert.Equal(["Server Alreay Rewarding!"], Game.Lines);
            Game.Lines.Clear();
            Clear();
            Sleep();
        }
    }

    [Fact]
    public void A_pass_bought_late_also_pays_for_steps_already_reached()
    {
        Clear();
        // Enough points for exactly three steps, so indexes 0 to 2 are reached and index 3 is not.
        Give(Season.pointType, Season.levelupCost * 3);
        Game.Press("UILobbyBtnPass0");
        // The crystals are noted before the first reward, so the sum further down has to include
        // that one as well.
        var (steps, crystals, before) = (Season.rewardList, Held(znE_GOODS_TYPE.Crystal), Wealth);
        Game.Press("UIBattlePassRewardListItem0/NormalReward");
        Assert.Equal(before + RewardOf(steps[0].normalRewardKey).count, Wealth);
        Clear();
        Assert.Equal([steps[0]._key], Pass.normalRewardList);

        // Refused are rewards already taken, rows not bought and steps not reached.
        foreach (var (step, row) in ((int, znPassRewardType)[])[(0, znPassRewardType.Normal), (1, znPassRewardType.Special),
            (1, znPassRewardType.Premium), (3, znPassRewardType.Normal)])
            znBattlePassRewardPacket.Request(steps[step], row);
        // Each of the four requests is refused with one line.
        Assert.Equal(4, Game.Lines.Count);
        Game.Lines.Clear();

        Game.Press("UILobbyBtnPass0");
        Game.Press("UIBattlePassRewardView/BtnReceiveAll");
        Clear();
        // Pays for the special row. The 300 are given and spent again, which is why they do not
        // appear in the sum below.
        Give(znE_GOODS_TYPE.Crystal, 300);
        Game.Press("UILobbyBtnPass0");
        Game.Press("BtnBuySpecial");
        Game.Press("UIShopPurchasePopup2/BtnBuy");
        Clear();
        Game.Press("UILobbyBtnPass0");
        Game.Press("UIBattlePassRewardView/BtnReceiveAll");
        Clear();
        var three = steps.Take(3).Select(step => step._key);
        Assert.Equal(three, Pass.normalRewardList);
        Assert.Equal(three, Pass.specialRewardList);
        Assert.Empty(Pass.premiumRewardList);
        // Adds up the crystals among the normal and special rewards of the three steps. Other
        // goods are left out, as only the crystals are compared.
        var paid = steps.Take(3).SelectMany(step => (int[])[step.normalRewardKey, step.specialRewardKey]).Select(RewardOf)
            .Where(reward => reward.type == znRewardType.Goods && reward.value == (int)znE_GOODS_TYPE.Crystal).Sum(reward => reward.count);
        Assert.Equal(crystals + paid, Held(znE_GOODS_TYPE.Crystal));

        Give(znE_GOODS_TYPE.Crystal, 600);
        Game.Press("UILobbyBtnPass0");
        Game.Press("BtnBuyPremium");
        Game.Press("UIShopPurchasePopup2/BtnBuy");
        Clear();
        var more = steps.Take(3).Select(step => RewardOf(step.premiumRewardKey)).Where(reward => reward.type == znRewardType.Goods).ToLookup(reward => (znE_GOODS_TYPE)reward.value);
        Assert.NotEmpty(more);
        // Taken after the purchase and grouped by kind of goods, because several steps may pay the
        // same kind and their counts must be added.
        var held = more.ToDictionary(goods => goods.Key, goods => Held(goods.Key) + goods.Sum(reward => reward.count));
        znBattlePassRewardAllPacket.Request(Season);
        Assert.All(held, goods => Assert.Equal(goods.Value, Held(goods.Key)));
        Clear();

        // Everything reached has been taken in all three rows, so the answer is a message and no
        // reward.
        znBattlePassRewardAllPacket.Request(Season);
        Assert.Equal(znGameText.GetText("GT_Get_Pass_Reward_Zero"), Game.Box);
    }

    [Fact]
    public void A_new_season_has_its_own_pass_and_closes_the_window_of_the_old_one()
    {
        Clear();
        Give(Season.pointType, 100);
        // Stops 0.01 days, or 864 seconds, before the season ends, so the window can be opened in
        // the old season.
        Sleep((Season.endTime - znGameUtil.GetServerTime()).TotalDays - 0.01);
        Clear();
        Game.Press("UILobbyBtnPass0");
        Assert.NotNull(Ui.CurPopup<znUIBattlePassPopup>());
        // 864 + 5 seconds carry the clock just past the end while the window is still open.
        Game.App.Step(0.01 * 86400 + 5);
        Game.WaitMinute();
        Assert.Null(Ui.CurPopup<znUIBattlePassPopup>());
        // Season now comes from the new pass, and the 100 points of the old season are not carried
        // over.
        Assert.Equal((2, 0d), (Season._key, Held(Season.pointType)));
        Assert.Equal(Season.GetName(), Game.TextOf("UILobbyBtnPass0/Text"));
    }

    [Fact]
    public void Passes_and_attendance_pay_each_day_and_step_once()
    {
        Clear();
        Sleep();
        Sleep();
        Clear();
        var pass = Player.attendPassInfo;
        // Two nights later it is the third day, and nothing has been taken yet.
        Assert.Equal((3, 0), (pass.day, pass.rewardDay));
        Game.Press("BtnAttendPass");
        var before = Wealth;
        Game.Press("UIAttendPassPopup/BtnReceiveAll");
        Assert.True(Wealth > before);
        Clear();
        Give(znRewardType.AttendPassPremium, 1, 1);
        // Measured again, so that the second increase comes from the premium row alone, which pays
        // for the days already passed.
        before = Wealth;
        znAttendPassRewardPacket.Request();
        Assert.True(Wealth > before);
        Assert.Equal((3, 3), (Player.attendPassInfo.rewardDay, Player.attendPassInfo.specialRewardDay));
        Clear();

        Server.UpdateQuest(znE_QUEST_TYPE.Spawn, "Character", "", 65);
        Game.Press("BtnCommonPass");
        Game.Press("TapButtons/1");
        var crystals = Held(znE_GOODS_TYPE.Crystal);
        Game.Press("UI_CommonPass_1/BtnReceiveAll");
        Clear();
        // Asks again for what the button has just paid. The index stays at 3, the row not bought
        // at 0, and the crystals have grown by 20 only once.
        znCommonPassGetRewardPacket.Request(2);
        Assert.Equal((3, 0), (Player.commonPassInfo.GetInfo(2)!.normalRewardIndex, Player.commonPassInfo.GetInfo(2)!.specialRewardIndex));
        Assert.Equal(crystals + 20, Held(znE_GOODS_TYPE.Crystal));
        Game.Back();

        // The camp offers it as long as it can be bought.
        Player.threeDayPassInfo.expireBuyChanceTick = znGameUtil.GetServerTime().AddSeconds(3).Ticks;
        // The offer ends after 3 seconds: after 2 the button is still there, after 4 it is gone.
        Game.Wait(2);
        Assert.NotNull(Game.App.Scene.Find("BtnThreeDayPass"));
        Game.Wait(2);
        Assert.Null(Game.App.Scene.Find("BtnThreeDayPass"));
        // The old offer has just run out, so a new one is made before the pass is given.
        Server.db_account.CreateThreeDayPass();
        Give(znRewardType.ThreeDayPass, 1, 1);
        for (var day = 1; day <= 4; day++)
        {
            var tokens = Held(znE_GOODS_TYPE.MemberTicket);
            znThreeDayPassGetRewardPacket.Request();
            // The second request of the day must add nothing. Days 1 and 3 bring 5 tickets; day 4
            // lies beyond the pass, whose rewardDay stays at 3.
            znThreeDayPassGetRewardPacket.Request();
            Assert.Equal(day is 1 or 3 ? 5 : 0, Held(znE_GOODS_TYPE.MemberTicket) - tokens);
            Clear();
            Sleep();
        }
        Assert.Equal(3, Player.threeDayPassInfo.rewardDay);
        Assert.Null(Game.App.Scene.Find("BtnThreeDayPass"));
    }

    [Fact]
    public void The_road_pass_and_its_frames_cover_all_lamps()
    {
        var last = Find<znDataInfoStage>(otherData.battleStageKey)!.sectorCount;
        Server.db_worldmap.stageClearInfo.clearIndex = last;
        // The clear index was written directly, so the quest is updated by hand to make the pass
        // notice it.
        Server.UpdateQuest(znE_QUEST_TYPE.StageClear, "", "", 1);
        znCommonPassGetRewardPacket.Request(1);
        var step = Find<znDataInfoCommonPassGroup>(1)!.rewardList[^1];
        // The last step must ask for exactly the last sector, and one request has to collect up to
        // it.
        Assert.Equal((last, step.index), (step.value, Player.commonPassInfo.GetInfo(1)!.normalRewardIndex));
        var hours = All<znDataInfoWorldMapStage>().GroupBy(stretch => stretch.difficult).Select(hour => hour.Max(stretch => stretch.endIndex));
        // Each difficulty needs a portrait quest for its highest endIndex. If the ends were 100
        // and 200 and only 100 had a quest, Except would leave 200 and the test would fail.
        Assert.Empty(hours.Except(All<znDataInfoPortraitQuest>().Where(quest => quest.type == znE_QUEST_TYPE.StageClear).Select(quest => quest.param1)));
    }
}
