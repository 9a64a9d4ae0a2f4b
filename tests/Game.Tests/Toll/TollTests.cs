/*
 * Checks the toll chest and the fast rider, which pay out rewards for time that has passed. The
 * tests press the real buttons and compare what the popup shows with what reaches the purse. Time
 * is moved by waiting, by stepping the clock a whole day, or by shifting the server's record of
 * the last payout. Counts reads the amounts from the popup on top, so the right popup must be open
 * whenever it is used.
 */
namespace Wardens.Game.Tests;

public sealed class TollTests : SignedInTest
{
    /// <summary>
    /// Evaluated anew at each use, so it follows the popup as it refills. Hidden cells are skipped,
    /// as they would add amounts that the player does not see.
    /// </summary>
    IEnumerable<string> Counts => Ui.CurPopup<znUIPopup>()!.Node.GetAll<znUITimeRewardItem>()
        .Where(cell => cell.Node.ActiveInTree).Select(cell => cell.Node.Find("Count")!.Get<Text>()!.Value);

    [Fact]
    public void The_open_toll_chest_fills_up_and_pays_once()
    {
        Game.Named();
        Game.Press("BtnOffline");
        Assert.Equal(znGameText.GetText("GT_OfflineEmpty"), Game.TextOf("EmptyLabel"));
        Game.Press("BtnGetOfflineReward");
        Assert.Equal(znGameText.GetText("GT_Offline_Reward_Zero"), Game.Box);
        Game.Press("BTN_OK");

        Game.Wait(121);
        Assert.StartsWith("00h:02m:", Game.TextOf("txtTime"));
        // Refilling the screen does not reset its clock.
        Game.Wait(30);
        Ui.Refill();
        // 121 and 30 seconds make 151, which is 2 minutes and 31 seconds. Just the tens digit is
        // compared, so a few extra frames do no harm.
        Assert.StartsWith("00h:02m:3", Game.TextOf("txtTime"));
        Assert.NotEmpty(Counts);

        var full = Player.GetTimeRewardMaxTime();
        Assert.Contains($" {full / 3600} hours", Game.TextOf("TipLabel"));
        // Moves the last payout back until the chest is 3 seconds short of full. The packet after
        // it brings the new time to the client.
        Server.db_account.timeReward.timeRewardTakeitTime = znGameUtil.GetServerTime().AddSeconds(3 - full).Ticks;
        znOfflineRewardInfoPacket.Request(znOfflineRewardType.Normal);
        Game.Wait(70);
        // The wait of 70 seconds goes well past the limit, so this shows that the time stops at
        // the maximum.
        Assert.Equal(znGameText.GetTimeShortStringAttach(TimeSpan.FromSeconds(full)), Game.TextOf("txtTime"));

        // Both values have to be read before the press, which pays the toll out.
        var (gold, toll) = (Held(znE_GOODS_TYPE.Gold), Player.offlineRewardList[0].data.pCount);
        Game.Press("BtnGetOfflineReward");
        Assert.Equal(gold + toll, Held(znE_GOODS_TYPE.Gold));
        Game.Wait(1);
        Game.Press("UIPopupReward/BtnGet");
        Game.Press("BtnOffline");
        Assert.Empty(Counts);
    }

    [Fact]
    public void The_first_fast_rider_is_free_and_later_ones_cost_an_ad()
    {
        Game.Named();
        Player.guideQuestInfo.SetData(new() { groupType = znE_QUEST_GROUP_TYPE.Guide, key = 20, level = 1 });
        Game.Press("BtnOffline");
        Game.Press("BtnImmediately");
        // The chest behind him fills without a word.
        Game.Wait(121);
        var (gold, brought) = (Held(znE_GOODS_TYPE.Gold), Player.immediatelyOfflineRewardList[0].data.pCount);
        Assert.Equal(znGameText.GetNumberShort(brought), Counts.First());
        Game.Press("BtnFirstFree");
        Take();
        // Starts at 1 because the free ride counts towards the limit. With a limit of 3 there are
        // one free ride and two for an ad, and the next press is refused.
        for (var i = 1; i < otherData.immediatelyTimeRewardBuyCount; i++)
        {
            Game.Press("BtnBuyReceive");
            Take();
        }
        Game.Press("BtnBuyReceive");
        Assert.Equal(znGameText.GetText("GT_Remain_AD_Count_Zero"), Game.Box);
        Game.Press("BTN_OK");

        // A day later the count starts again, but the ride is taken with the ad button, since the
        // free one comes just once.
        Game.App.Step(86400);
        Game.WaitMinute();
        Assert.Equal(znGameText.GetNumberShort(brought), Counts.First());
        Game.Press("BtnBuyReceive");
        Game.Await("UIPopupReward");
        // The limit's worth of rides on the first day and one on the second: with a limit of 3,
        // four times the amount. The count of 1 belongs to the new day.
        Assert.Equal((gold + brought * (otherData.immediatelyTimeRewardBuyCount + 1), 1), (Held(znE_GOODS_TYPE.Gold), Player.timeRewardBuyCount));

        void Take()
        {
            Game.Await("UIPopupReward/BtnGet");
            Game.Press("UIPopupReward/BtnGet");
        }
    }

    [Fact]
    public void The_toll_shown_for_a_lamp_is_what_the_chest_pays_for_it()
    {
        Game.Named();
        Player.stageClearInfo.pClearIndex = 30;
        // The blessing raises the toll, so a screen that left it out would show other numbers than
        // its counterpart.
        Player.accountBuff.Find(blessing => blessing.index == otherDataList.GetAccountBuffInfo(znE_ACCOUNT_BUFF_TYPE.TimeReward)!.index)!.level = 10;
        Assert.Equal(PerHour("UIWorldStagePopup", Need<znDataInfoStage>(otherData.battleStageKey)!.GetSector(30)!), PerHour("UIOfflineRewardPopup", 0d));

        List<string> PerHour(string screen, object about)
        {
            Ui.CreatePopup(screen, about);
            Game.Wait(0.1f);
            return [.. Ui.CurPopup<znUIPopup>()!.Node.GetAll<Text>().Where(text => text.Node is { Name: "RewardCount", ActiveInTree: true }).Select(text => text.Value)];
        }
    }

    [Fact]
    public void Equal_reward_packages_are_listed_as_one()
    {
        // The test needs a package that holds an item, and any such row will do.
        var package = All<znDataInfoRewardPackage>().First(row => row.GetRewardType() == znRewardType.Item)._key;
        znTimeRewardInfoParam Entry(znRewardType type, int key, int count) =>
            new() { key = key, data = Reward(type, 1, count), atlasName = "CommonAtlas", iconName = "Ui_Icon_Item_Gold" };
        Game.Named();
        Player.immediatelyOfflineRewardList.ReplaceWith([
            Entry(znRewardType.InventoryUse, package, 10), Entry(znRewardType.Goods, 1, 7), Entry(znRewardType.InventoryUse, package, 20), Entry(znRewardType.Goods, 1, 7)]);
        Ui.CreatePopup("UIImmediatelyTimeRewardPopup");
        Game.App.Step();
        Game.App.Step();
        // The two packages of 10 and 20 merge into 30 at the place of the first. The two equal
        // goods entries stay apart, so equality alone does not merge entries.
        Assert.Equal(["30", "7", "7"], Counts);
    }
}
