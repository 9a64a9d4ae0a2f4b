namespace Wardens.Game.Tests;

/// <summary>A panel with title bar, tabs, a list and what its cells open, as the player walks through it.</summary>
public sealed class BagTests : GameTest
{
    public BagTests()
    {
        Game.App.Run(() => Game.App.Scene.Find("UILogoPanel") is null);
        Player.goodsInfo.SetGoods(znE_GOODS_TYPE.Gold, 1500, false);
        Player.goodsInfo.SetGoods(znE_GOODS_TYPE.Crystal, 30, false);
        Player.goodsInfo.AddCashCrystal(5, false);
        Player.goodsInfo.leaderStone.infoList.Add(new znLeaderStoneInfo { key = 1, count = 2 });
        Player.goodsInfo.leaderStone.infoList.Add(new znLeaderStoneInfo { key = 2 });
        Game.Add<Home>("Home");
        Ui.CreateSceneUI("Home");
        RulesHost.Now.Screens.OpenPanel("InventoryPanel");
        Game.App.Step();
    }

    List<string> Cells => Game.App.Scene.Find("ListView")!.GetAll<znUIInventoryItem>().Where(cell => cell.Node.ActiveInTree)
        .Select(cell => cell.Node.Find("Count")!.Get<Text>()!.Value).ToList();

    [Fact]
    public void Tabs_show_what_the_player_has_of_each_kind()
    {
        Assert.Equal(["1.50K", "35"], Cells);
        Assert.Equal("1,500", Game.TextOf("Goods_1/Value"));
        Game.Press("BtnSoulStone");
        Assert.Equal(["2"], Cells);
        Game.Press("BtnUseableItem");
        Assert.Empty(Cells);
        // The tutorial presses the same buttons.
        Ui.CurPanel<znUIInventoryPanel>()!.Event_Click("BtnGoods");
        Assert.Equal(2, Cells.Count);
    }

    [Fact]
    public void A_thing_tells_what_it_is_for_and_the_house_leads_home()
    {
        Game.Press("InventoryItem1");
        Assert.Equal(znGameText.GetText("GT_GoodsName_Crystal"), Game.TextOf("UIItemShortCutUI/Name"));
        Assert.Equal(znGameText.GetText("Crystal", 5, 30), Game.TextOf("UIItemShortCutUI/Desc"));
        Game.Press("TouchClose", at: new Vector2(20, 20));
        Game.Press("BtnMore");
        Assert.True(Game.App.Scene.Find("Back")!.Get<Image>()!.Node.WorldPosition.X > 640);
        Game.Back();
        Game.Press("BtnLobby");
        Assert.IsType<Home>(Ui.CurPanel<znUIPanel>());
    }

    sealed class Home : znUIPanel;
}
