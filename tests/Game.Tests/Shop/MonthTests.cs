namespace Wardens.Game.Tests;

/// <summary>A month of purchases through the screens: stocks reset on their day, and the purse stays correct.</summary>
public sealed class MonthTests : FolderTest
{
    const int Coins = 101, CrateKeys = 102, Coat = 110, Handful = 112, Pouch = 113, Rope = 115, Oil = 116, BellToken = 121, Crate = 141;
    const int Counter = 2, Wardrobe = 3, Till = 4, Subscriptions = 6, Special = 8;

    TestGame _game = null!;
    double _days, _crystals;

    [Fact]
    public void A_month_of_purchases_and_resets_leaves_the_purse_correct()
    {
        Open();
        Give(znE_GOODS_TYPE.Crystal, 5000);
        _crystals = Held(znE_GOODS_TYPE.Crystal);
        var oilDays = 0;
        // From a Saturday in January over the first of February.
        for (var day = 0; day < 30; day++)
        {
            if (day is 9 or 18) Restart();
            var today = znGameUtil.GetServerTime();
            Look(Counter, group: 0);
            var gold = Held(znE_GOODS_TYPE.Gold);
            // One is free, for two more he watches the card.
            for (var left = 3; left > 0; left--) Buy(Coins, left, price: 0);
            Assert.Equal(gold + 3000, Held(znE_GOODS_TYPE.Gold));
            for (var left = 2; left > 0; left--) Buy(CrateKeys, left, price: 40);
            if (day == 0 || today.DayOfWeek == DayOfWeek.Monday)
            {
                Look(Counter, group: 1);
                for (var left = 3; left > 0; left--) Buy(BellToken, left, price: 25);
            }
            if (day == 0)
            {
                Look(Wardrobe);
                Buy(Coat, 1, price: 600);
            }
            if (day == 3 || today.Day == 1)
            {
                // After so many purchases, the shop opens at the shelf for patrons.
                Look(Special);
                Buy(Crate, 1, price: 150);
            }
            if (day is 0 or 7)
            {
                Look(Till);
                Pay(day == 0 ? Handful : Pouch);
                _crystals += day == 0 ? 300 : 800;
                Look(Subscriptions);
                Pay(Oil);
                _crystals += 70;
                oilDays = 7;
            }
            else if (oilDays > 0) _crystals += 20;
            OpenLetters();
            Assert.Equal((day, _crystals), (day, Held(znE_GOODS_TYPE.Crystal)));

            // The day changes while the shelf is open.
            Look(Counter, group: 0);
            Assert.Contains(">0<", Text(CrateKeys));
            Assert.False(Cell(CrateKeys).Node.Find("BtnBuy")!.Active);
            _game.App.Step(86400 - 60);
            _game.WaitMinute();
            oilDays--;
            Assert.Contains(">2<", Text(CrateKeys));
        }
        // The wages have paid rope. A little more is enough for the long one.
        Assert.Equal(10 + 10 + 30 + 10, Held(znE_GOODS_TYPE.ShopMileage));
        Give(znE_GOODS_TYPE.ShopMileage, 90);
        Look(Till);
        _game.Press($"{Cell(Rope).Node.Name}/BtnBuy");
        _game.Press("UIGachaBatchPopup/BtnGachaStart");
        _game.App.Run(() => Ui.IsPopupShow());
        Assert.Equal(0, Held(znE_GOODS_TYPE.ShopMileage));
        Assert.Equal([], _game.Lines);
    }

    public override void Dispose()
    {
        _game.Dispose();
        base.Dispose();
    }

    void Open()
    {
        _game = new TestGame(Folder, days: _days).Started().SignedIn();
        if (znAccountManager.Instance.nickName.Length == 0) _game.Named();
        Guide(60);
        Settle();
    }

    void Restart()
    {
        _days += _game.App.Clock.RealNow / 86400;
        _game.Dispose();
        Open();
    }

    /// <summary>Goes to a tab of the shop, and to a group of it.</summary>
    void Look(int tab, int? group = null)
    {
        if (!Ui.CurPanel<znUIShopPanel>())
        {
            // The lobby greets the player on a new day.
            _game.Wait(1);
            Settle();
            _game.Press("BtnShop");
        }
        Assert.True(Ui.CurPanel<znUIShopPanel>(), $"{znGameUtil.GetServerTime()} {Ui.CurPopup<znUIPopup>()?.Node.Name} {_game.Box} {string.Join(" | ", _game.Lines)}");
        var shop = Ui.CurPanel<znUIShopPanel>()!;
        var categories = new List<znDataInfoShopCategory>();
        znDataInfoShopCategory.GetCategoryData(categories);
        shop.Event_Click($"{categories.FindIndex(category => category._key == tab)}");
        _game.Wait(0.1);
        if (group is { } place) shop.currCategoryUI!.Event_Click($"{place}");
        _game.Wait(0.1);
    }

    znUIShopItem Cell(int key) => _game.App.Scene.Find("UIL_ShopPanel")!.GetAll<znUIShopItem>().Single(cell => cell.Node.Find("Name")!.ActiveInTree && cell.data is { } row && row._key == key);

    string Text(int key) => Cell(key).Node.Find("BuyCountText")!.Get<Text>()!.Value;

    /// <summary>Presses the price and confirms all questions.</summary>
    void Buy(int key, int left, double price)
    {
        Assert.Contains($">{left}<", Text(key));
        _game.Press($"{Cell(key).Node.Name}/BtnBuy");
        if (price > 0) _game.Press("UIGachaBatchPopup/BtnGachaStart");
        _crystals -= price;
        _game.App.Run(() => Ui.IsPopupShow());
        Settle();
    }

    void Pay(int key)
    {
        _game.Press($"{Cell(key).Node.Name}/BtnBuy");
        _game.Press("UIOfferMessageBox/BTN_OK");
        _game.Await("UIMessageBox");
        Settle();
    }

    void OpenLetters()
    {
        while (!Ui.CurPanel<znUILobby>()) _game.Back();
        Settle();
        _game.Press("BtnPost");
        _game.Press("UIPostPanel/BtnAll");
        Settle();
    }

    /// <summary>Closes all popups over the panel.</summary>
    void Settle()
    {
        for (var i = 0; i < 100 && (Ui.IsPopupShow() || Ui.IsMessageBox()); i++)
        {
            _game.Back();
            _game.Wait(0.2);
        }
        Assert.False(Ui.IsPopupShow());
    }
}
