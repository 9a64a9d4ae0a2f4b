/*
 * Checks the inventory panel through its buttons and the texts in its cells. The constructor
 * writes goods and leader stones straight into the player's data, opens a bare Home panel and then
 * the inventory over it, so each test starts on the goods tab. Cells reads the counts of the cells
 * in view, and the tests compare them after each press.
 */
namespace Wardens.Game.Tests;

/// <summary>The bag with its tabs, and the popups that its cells open.</summary>
public sealed class BagTests : GameTest
{
    public BagTests()
    {
        Game.App.Run(() => Game.App.Scene.Find("UILogoPanel") is null);
        Player.goodsInfo.SetGoods(znE_GOODS_TYPE.Gold, 1500, false);
        Player.goodsInfo.SetGoods(znE_GOODS_TYPE.Crystal, 30, false);
        Player.goodsInfo.AddCashCrystal(5, false);
        Player.goodsInfo.leaderStone.infoList.Add(new znLeaderStoneInfo { key = 1, count = 2 });
        // This stone has no count, so the stone tab must leave it out and show only the "2" of the
        // first.
        Player.goodsInfo.leaderStone.infoList.Add(new znLeaderStoneInfo { key = 2 });
        Game.Add<Home>("Home");
        Ui.CreateSceneUI("Home");
        RulesHost.Now.Screens.OpenPanel("InventoryPanel");
        Game.App.Step();
    }

    List<string> Cells => Game.App.Scene.Find("ListView")!.GetAll<znUIInventoryItem>().Where(cell => cell.Node.ActiveInTree)
        .Select(cell => cell.Node.Find("Count")!.Get<Text>()!.Value).ToList();

    [Fact]
    public void Bag_tabs_list_the_players_goods_by_kind()
    {
        // 1,500 gold is shortened to 1.50K, while the 30 crystals and the 5 cash crystals share
        // one cell as 35.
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
    public void Bag_items_show_their_description_and_the_home_button_leads_to_the_lobby()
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
