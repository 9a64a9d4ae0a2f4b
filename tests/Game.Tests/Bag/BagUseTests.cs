/*
 * Uses items from the bag through the UIItemUseUI popup and compares the purse and the bag before
 * and after. The constructor gives five purses and two boxes, then closes the open popups so that
 * each test works with its own.
 */
namespace Wardens.Game.Tests;

public sealed class BagUseTests : SignedInTest
{
    const int GoldPurse = 350003, SmithBox = 350007;

    public BagUseTests()
    {
        Game.Named();
        Server.db_worldmap.stageClearInfo.clearIndex = 5;
        Give(znRewardType.InventoryUse, GoldPurse, 5);
        Give(znRewardType.InventoryUse, SmithBox, 2);
        Game.Wait(1);
        Ui.AllClosePopup();
    }

    [Fact]
    public void Using_several_purses_pays_the_amount_that_was_shown()
    {
        Ui.CreatePopup("UIItemUseUI", Player.GetInventoryItemInfo(GoldPurse)!);
        Game.Wait(0.3);
        // The count stays between 1 and the 5 purses held: BtnMinus stops at 1, BtnPlus stops at
        // 5, and the last BtnMinus leaves 4 to use.
        foreach (var (button, count) in new[] { ("BtnMinus", 1), ("BtnMax", 5), ("BtnPlus", 5), ("BtnMinus", 4) })
        {
            Game.Press($"UIItemUseUI/{button}");
            Assert.Equal($"{count}", Game.TextOf("UIItemUseUI/UseCount"));
        }
        // Both values are read before the use, because paying out changes the gold. Four of the
        // five purses go, so one remains.
        var (shown, held) = (Assert.Single(Player.immediatelyOfflineRewardList).data.pCount, Held(znE_GOODS_TYPE.Gold));
        Game.Press("UIItemUseUI/BtnUse");
        Assert.Equal((held + shown, 1), (Held(znE_GOODS_TYPE.Gold), (int)Player.GetInventoryItemInfo(GoldPurse)!.count));
    }

    [Fact]
    public void A_box_lists_its_possible_rewards_and_can_be_opened()
    {
        var popup = Ui.CreatePopup("UIItemUseUI", Player.GetInventoryItemInfo(SmithBox)!)!;
        Game.Wait(0.3);
        Assert.NotEmpty(popup.Node.GetAll<znUIInventoryRewardListView>()[0].itemList);
        Assert.Equal(znGameText.GetText("GT_Obtainable_Reward_List"), Game.TextOf("UIItemUseUI/Gives"));
        Game.Press("UIItemUseUI/BtnMax");
        Game.Press("UIItemUseUI/BtnUse");
        // BtnMax takes both boxes, and an item with none left must vanish from the bag.
        Assert.Null(Player.GetInventoryItemInfo(SmithBox));
        Assert.Equal([], Game.Lines);
    }
}
