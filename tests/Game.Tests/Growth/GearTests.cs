/*
 * Works the gear page of the captain's panel with seven copies of one weapon, which the
 * constructor gives before it opens the page. The helper properties look up the list, the button
 * and the items anew at each use, so they stay right after the panel has been refilled. One test
 * presses its way through equipping, raising and forging, and the other checks the tab and sorting
 * after a refill.
 */
namespace Wardens.Game.Tests;

public sealed class GearTests : SignedInTest
{
    const int First = 301011, Second = 301012, Last = 301064;

    public GearTests()
    {
        Game.Named();
        Guide(60);
        Give(znRewardType.Item, First, 7);
        // Lets popups caused by the gift appear, so that they are closed before the panel opens.
        Game.Wait(1);
        Ui.AllClosePopup();
        Ui.CreatePanel("UIL_CharacterPanel");
        Game.Wait(0.2);
        Game.Press("BtnItem");
        Game.Wait(0.5);
    }

    static znUIItemListView List => Ui.CurPanel<znUICharacterPanel>()!.Node.GetAll<znUIItemPanel>()[0].listView;

    static Button CombineAll => List.Node.Find("BtnCombineAll")!.Get<Button>()!;

    static znItemInfo Item(int key) => Player.GetItemByKey(key)!;

    [Fact]
    public void Gear_can_be_equipped_raised_and_forged_and_the_screens_follow()
    {
        Game.Press("BtnAutoEquip");
        Assert.True(Player.isEquipItem(First));
        Game.Wait(0.5);
        Game.Press("BtnAutoEquip");
        Assert.Equal(znGameText.GetText("GT_AutoEquip_Duplicate"), Game.Box);
        Game.Press("BTN_OK");

        List.GetListItem(First)!.Get<znUIItemInfoCard>()!.Event_Click("");
        Give(znE_GOODS_TYPE.ItemPoint, 1000);
        // The popup was opened before the points were given, so it is filled again to take them
        // into account.
        Ui.CurPopup<znUIItemDescUI>()!.SetData();
        Game.Wait(0.2);
        // Asks for the attack value one level ahead. After the press, the value at offset 0 must
        // be the same text.
        var announced = Item(First).GetStatString(znE_STAT.Attack, 1, false);
        Game.Press("UIMainItemDescUI/BtnLevelup");
        Assert.Equal((2, announced), (Item(First).level, Item(First).GetStatString(znE_STAT.Attack, 0, false)));
        Assert.StartsWith("Lv.2 ", Game.TextOf("UIMainItemDescUI/Name"));

        // Seven make two, and one is left.
        Game.Press("UIMainItemDescUI/BtnCombine");
        Assert.Equal((1f, 2f, 1), (Item(First).count, Item(Second).count, Item(Second).level));
        Assert.False(Ui.CurPopup<znUIItemDescUI>());
        Assert.False(List.GetListItem(Second)!.Find("LockInfo")!.Active);
    }

    [Fact]
    public void The_gear_list_keeps_its_tab_and_sort_order_when_it_is_refilled()
    {
        Assert.False(CombineAll.LooksDisabled);
        Game.Press("BtnArmor");
        // The player has enough copies to forge only of a weapon.
        Assert.True(CombineAll.LooksDisabled);
        Game.Press("tgSort");
        // Refills the panel while the armor tab and the changed sorting are active; both must
        // still hold in the cards read below.
        Ui.CurPanel<znUICharacterPanel>()!.SetData();
        var shown = List.Node.GetAll<znUIItemInfoCard>().Where(card => card.Node.ActiveInTree).Select(card => card.info!.data!).ToList();
        Assert.All(shown, data => Assert.Equal(znE_ITEM_TYPE.Armor, data.type));
        Assert.Equal((int)znE_GRADE.SSR, shown[0].grade);
        Assert.Equal(Last, znGameUtil.GetMaxGradeItem(znE_ITEM_TYPE.Weapon, Player.itemInfoList)!.key);
    }
}
