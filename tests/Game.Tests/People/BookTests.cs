/*
 * Walks through the collection pages as a player would and checks rewards, locks and pictures.
 * Each test that needs a possession grants it through Give or Server.ProcessRewards, then presses
 * nodes by name and compares goods, texts or sprites. Pages that were open before a grant are
 * opened again, or paged away and back, so that they show the new state. Cells and items are
 * numbered from 0.
 */
namespace Wardens.Game.Tests;

/// <summary>The book of returned things, played from its pages.</summary>
public sealed class BookTests : GameTest
{
    static double Crystals => Player.goodsInfo.GetGoods(znE_GOODS_TYPE.Crystal);

    [Fact]
    public void Each_find_in_the_collection_book_pays_once()
    {
        Game.SignedIn().Named();
        // The five weapons fill cells 0 to 4, and cell 5 stays locked. The skill leaves a reward
        // open on another page, which the end of the test needs.
        Server.ProcessRewards([.. Player.specialWeaponInfoList.Take(5).Select(weapon => Reward(znRewardType.SpecialWeapon, weapon.key)),
            Reward(znRewardType.Skill, Player.skillInfoList[0].key)]);
        Ui.AllBackUI();
        Ui.CreatePanel("UIL_CollectPanel")!.AddMeta(znUIMetaType.Tap, (int)znCollectType.SpecialWeapon);
        Game.Wait(0.5);
        var (before, each) = (Crystals, Find<znDataInfoReward>(otherData.collectReward)!.count);
        Game.Press("CollectSpecialWeaponItem2/RewardInfo");
        Assert.Equal(each, Crystals - before);
        // Passes if the node is missing or inactive; otherwise the failure shows the node itself.
        Assert.Null(Cell(2).Find("RewardInfo") is { Active: true } waits ? waits : null);
        Ui.AllClosePopup();
        // A touch on a weapon only tells about it.
        Game.Press("CollectSpecialWeaponItem2/Gear");
        Assert.Equal("UICollectSpecialWeaponDesc", Ui.CurPopup<znUIPopup>()!.templateName);
        Ui.AllClosePopup();
        // The sixth is missing: it lies under its lock.
        Assert.Equal((false, true), (Cell(5).Find("RewardInfo")!.Active, Cell(5).Find("LockInfo")!.Active));

        Assert.True(Game.App.Scene.Find("BtnAll")!.Find("Notify")!.Active);
        Game.Press("BtnAll");
        Ui.AllClosePopup();
        Game.Wait(0.5);
        Game.Press("BtnAll");
        Assert.Equal(znGameText.GetText("GT_No_Get_Reward"), Game.Box);
        Game.Press("BTN_OK");
        // One reward came from cell 2 and four from the first press of BtnAll; the second press
        // paid nothing.
        Assert.Equal(5 * each, Crystals - before);
        Assert.False(Game.App.Scene.Find("BtnAll")!.Find("Notify")!.Active);
        // No reward is left here, but one on the page of the skills.
        Assert.True(Game.App.Scene.Find("BtnAll")!.Get<Button>()!.LooksDisabled);
        Game.Press("BtnSkill");
        Assert.False(Game.App.Scene.Find("BtnAll")!.Get<Button>()!.LooksDisabled);
        Assert.Equal([], Game.Lines);
    }

    [Fact]
    public void The_warden_pages_cycle_through_all_24_wardens()
    {
        Game.SignedIn().Named();
        Ui.CreatePanel("UIL_CollectPanel");
        Game.Wait(0.5);
        Game.Press("CollectLeaderItem0/BtnDetail");
        Game.Wait(0.5);
        var seen = new List<string>();
        // The name is read before the condition is tested, so seen[0] exists. The loop ends when
        // the first name comes round again, which puts the page back on the first warden.
        do
        {
            seen.Add(Game.TextOf("LeaderName"));
            Game.Press("BtnRight");
        }
        while (Game.TextOf("LeaderName") != seen[0]);
        Assert.Equal(24, seen.Distinct().Count());
        // One step back from the first page must lead to the last name that was collected.
        Game.Press("BtnLeft");
        Assert.Equal(seen[^1], Game.TextOf("LeaderName"));
        Assert.Null(Game.App.Scene.Find("BtnGetReward"));
        Assert.Equal([], Game.Lines);
    }

    [Fact]
    public void A_coat_unlocks_a_picture_that_can_be_chosen_for_all_screens()
    {
        Game.SignedIn().Named();
        const int Odda = 10210001;
        Ui.CreatePanel("UILeaderIllustratedGuidePanel")!.AddMeta(znUIMetaType.key, Odda);
        Game.Wait(0.5);
        Game.Press("BtnIllustRightChange");
        Assert.True(Game.App.Scene.Find("LockIllust")!.Active);
        var coat = new List<znDataInfoReward>();
        Find<znDataInfoRewardGroup>(7110)!.GetAllRewards(coat);
        Server.ProcessRewards(coat.ConvertAll(reward => reward.GetInfoParam()));
        Ui.AllClosePopup();
        // Leaving the picture and coming back shows it anew, now with the coat owned.
        Game.Press("BtnIllustLeftChange");
        Game.Press("BtnIllustRightChange");
        Game.Press("BtnEquip");
        // Same compares the sprite object itself, so both loads must return one shared instance.
        Assert.Same(Picture("Odda_SundayGate"), Shown());
        Game.Press("BtnIllustLeftChange");
        Game.Press("BtnEquip");
        Assert.Same(Picture("Odda"), Shown());
        Assert.Equal([], Game.Lines);

        // Builds a new viewer outside the panel, so the result shows the stored choice and not
        // what the open page happens to draw.
        Sprite? Shown()
        {
            var place = new Node("place");
            place.Add<Rect>();
            place.Add<Image>();
            var viewer = place.Add<znUIIllustViewer>();
            viewer.SetProfileData(Odda);
            return viewer.viewer.Sprite;
        }
    }

    [Fact]
    public void A_picture_book_opens_with_its_last_lamp()
    {
        Game.SignedIn().Named();
        Read();
        Game.Press("UIIllustBookTapBtn1");
        Assert.True(Game.App.Scene.Find("CoverImg")!.Active);
        Game.Press("UIIllustBookTapBtn0");
        Assert.NotNull(Game.App.Scene.Find("IllustImg"));
        // Book 2 is the one under tab 1, because the tabs count from 0.
        Give(znRewardType.IllustBook, 2);
        Ui.AllBackUI();
        Read();
        Game.Press("UIIllustBookTapBtn1");
        for (var i = 0; i < 9; i++) Game.Press("RightBtn");
        Assert.Same(Picture("WispHeron"), Game.App.Scene.Find("IllustImg")!.Get<Image>()!.Sprite);
        Assert.Equal([], Game.Lines);

        void Read()
        {
            Ui.CreatePanel("UIIllustBookPanel");
            Game.Wait(0.5);
            Game.Press("UIIllustBookCatalogTapBtn0");
        }
    }

    [Fact]
    public void A_warden_selector_brings_the_chosen_warden_once()
    {
        Game.SignedIn().Named();
        Give(znRewardType.InventoryUse, 350006);
        Ui.AllBackUI();
        znGameUtil.MoveInventory((int)znInventoryTab.UseableItem);
        Game.Wait(0.5);
        Game.Press("InventoryItem0");
        Game.Press("LeaderSelectItem3");
        // The position in the list does not tell the key, so the warden is found by the name on
        // screen.
        var called = Player.leaderInfolist.Find(leader => leader.data.GetName() == Game.TextOf("UILeaderSelectItemPopup/LeaderName"))!;
        // A warden already owned would make the check below pass without the item.
        Assert.False(called.isActive);
        Game.Press("UILeaderSelectItemPopup/BtnConfirm");
        Game.Press("UIOfferMessageBox/BTN_OK");
        Assert.True(Player.GetCharacterInfo(called.key)!.isActive);
        // A used-up entry may stay in the inventory with a count of 0.
        Assert.DoesNotContain(Player.inventory, item => item.key == 350006 && item.count > 0);
        Assert.Equal([], Game.Lines);
    }

    Sprite? Picture(string name) => Game.App.Assets.LoadNow<Sprite>($"IllustAtlas[{name}]");

    Node Cell(int index) => Game.App.Scene.Find($"CollectSpecialWeaponItem{index}")!;
}
