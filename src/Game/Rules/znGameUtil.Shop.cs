using System.Globalization;

namespace Wardens.Game;

public static partial class znGameUtil
{
    /// <summary>True when the player can buy nothing more of a product.</summary>
    public static bool CheckShopSequentialProduct(int key)
    {
        if (Player.GetShopInfo(key) is not { } info || Find<znDataInfoShop>(key) is not { } row) return false;
        return row.buyCount < 2 && info.complete || row.buyCount > 0 && info.buyCount == 0;
    }

    /// <summary>True when a product of a sequence is on offer: once the one before it is sold out. The last one then stays.</summary>
    public static bool CheckCreateShopSequentialItem(znDataInfoShop row) => row.shopKey < 1 ? !CheckShopSequentialProduct(row._key)
        : CheckShopSequentialProduct(row.shopKey) && (row.isSequentialEnd || !CheckShopSequentialProduct(row._key));

    /// <summary>Puts what can be bought before what cannot, and else follows the table.</summary>
    public static int Comparer(znDataInfoShop row1, znDataInfoShop row2)
    {
        return (Rank(row1), row1.sortIndex).CompareTo((Rank(row2), row2.sortIndex));

        static int Rank(znDataInfoShop row) =>
            !row.IsValid(true) ? 2 : row.buyCount > 0 && Player.GetPurchasesLeft(row) < 1 ? 1 : 0;
    }

    /// <summary>The goods that a price is paid in, which bear the same name; Count for none.</summary>
    public static znE_GOODS_TYPE ConvertGoodsType(znE_BUY_TYPE type)
    {
        if (type is znE_BUY_TYPE.Cash or znE_BUY_TYPE.Free or znE_BUY_TYPE.AD) return znE_GOODS_TYPE.Count;
        if (type < znE_BUY_TYPE.Count && Cells.TryEnum<znE_GOODS_TYPE>(type.ToString(), out var goods)) return goods;
        // Only logged: cells and red dots ask too, and an error box would take the player back to the login.
        Log.ErrorOnce($"Nothing in the purse is called {type}");
        return znE_GOODS_TYPE.Count;
    }

    /// <summary>The price of a product in words, and the icon of what it is paid with; cash has none.</summary>
    public static void GetBuyInfo(znDataInfoShop row, out string icon, out string value, int count = 1)
    {
        icon = BuyIcon(row.buyType);
        value = row.buyType == znE_BUY_TYPE.Free ? znGameText.GetText("GT_Get_Free") : BuyText(row, row.buyValue, count, " ");
    }

    /// <summary>Shows the price of one or more of a product, and what it is paid with.</summary>
    public static void SetBuyInfo(znDataInfoShop row, Image icon, Text value, int count = 1)
    {
        GetBuyInfo(row, out var sprite, out var price, count);
        SetBuyInfo(sprite, price, icon, value);
    }

    /// <summary>The same for an icon and a price that are already known. Cash and gifts have no icon.</summary>
    public static void SetBuyInfo(string sprite, string price, Image icon, Text value)
    {
        value.Value = price;
        icon.Node.Active = sprite.Length > 0;
        if (sprite.Length > 0) RulesHost.Now.SetImage(CommonAtlas, sprite, icon);
    }

    /// <summary>The same for another price.</summary>
    public static void GetBuyInfo(znDataInfoShop row, float price, out string value, int count = 1) =>
        value = BuyText(row, price, count, " ");

    public static void GetBuyInfoNoSpace(znDataInfoShop row, float price, out string value, int count = 1) =>
        value = BuyText(row, price, count, "");

    public static void GetBuyInfo(znE_BUY_TYPE type, float price, out string icon, out string value, int count = 1) =>
        (icon, value) = (BuyIcon(type), BuyText(type, price, count, " "));

    /// <summary>The sign of a currency, or its code when the game knows no sign. Wages are written as a word.</summary>
    public static string GetLocalizePriceSymbol(string currency) =>
        currency switch { "KRW" => "￦", "JPY" => "￥", "USD" => "＄", LocalStore.Currency => znGameText.GetText("GT_Store_Wages"), _ => currency };

    /// <summary>True while a product is for sale. Else the player is told, and the shop shows what is left.</summary>
    public static bool CheckShopDataValid(znDataInfoShop row)
    {
        if (row.IsValid(true) && Find<znDataInfoShopPackage>(row.packageKey)?.IsValid() != false) return true;
        RulesHost.Now.Screens.Refresh("UIL_ShopPanel");
        RulesHost.Now.Screens.MessageBox(znGameText.GetText("GT_Period_End_Desc"));
        return false;
    }

    /// <summary>Tells the player why he could not buy this many of a product. When no other reason applies, the offer is over.</summary>
    public static void ShowPurchaseObstacle(znDataInfoShop? row, int count)
    {
        var isOver = row?.IsValid(true) != true || row.getType == znShopGetType.Personal && Player.GetPersonalShopInfo(row._key) is not { complete: false, openTick: > 0 };
        RulesHost.Now.Screens.MessageBox(
            isOver ? znGameText.GetText("GT_Period_End_Desc")
            : Player.GetPurchasesLeft(row!) < count ? znGameText.GetText("GT_Shop_BuyCount")
            : row!.buyType is not (znE_BUY_TYPE.Cash or znE_BUY_TYPE.Free or znE_BUY_TYPE.AD) && !CanPay(row, count) ? GetEmptyGoods(ConvertGoodsType(row.buyType))
            : !Player.goodsInfo.HasRoom(GetAllRewards(row, count)) ? znGameText.GetText("GT_Ticket_Max")
            : znGameText.GetText("GT_Period_End_Desc"));
    }

    /// <summary>True when the player can pay for this many draws. Also returns which of two products is used: the one for tickets goes first.</summary>
    public static bool CheckGachaAvailable(znDataInfoShop row, out znDataInfoShop used, int count)
    {
        used = row;
        if (!CheckShopDataValid(row)) return false;
        if (IsFree(row)) return row.buyCount <= 0 || Player.GetShopInfo(row._key) is not { } info || info.buyCount >= Math.Min(count, 1);
        if (Linked(row) is { } linked && CanPay(linked, count))
        {
            used = linked;
            return true;
        }
        if (CanPay(row, count)) return true;
        ShowEmptyGoods(ConvertGoodsType(row.buyType));
        return false;
    }

    /// <summary>The row by which a product is paid: a linked one, such as one for tickets, goes first if the player can pay for the whole count with it.</summary>
    public static znDataInfoShop GetPaidRow(znDataInfoShop row, int count) =>
        Linked(row) is { } linked && CanPay(linked, count) ? linked : row;

    /// <summary>What a draw is paid with, and its price; Count when it is free.</summary>
    public static znE_GOODS_TYPE GetGachaGoodsType(znDataInfoShop row, out float price, int minCount = 0)
    {
        price = row.buyValue;
        if (IsFree(row)) return znE_GOODS_TYPE.Count;
        if (Linked(row) is not { } linked || !CanPay(linked, minCount < 1 ? otherData.gachaBatchMinCount : minCount))
            return ConvertGoodsType(row.buyType);
        price = linked.buyValue;
        return ConvertGoodsType(linked.buyType);
    }

    static bool IsFree(znDataInfoShop row) => row.shopKey == 0 && row.IsFreeBuyType();

    /// <summary>Another row by which a product can be paid. In steps and bonuses, shopKey is the one before them; in subscriptions, what they pay each day.</summary>
    static znDataInfoShop? Linked(znDataInfoShop row) =>
        row is { shopKey: > 0, isSequential: false, getType: not (znShopGetType.Subscription or znShopGetType.Bonus) } ? Need<znDataInfoShop>(row.shopKey) : null;

    static bool CanPay(znDataInfoShop row, int count) => Player.goodsInfo.CheckGoods(ConvertGoodsType(row.buyType), row.buyValue * count);

    static string BuyIcon(znE_BUY_TYPE type) => type switch
    {
        znE_BUY_TYPE.Cash or znE_BUY_TYPE.Free => "",
        znE_BUY_TYPE.AD => "Ui_Icon_Item_AD",
        _ => GetGoodsIcon(ConvertGoodsType(type)),
    };

    static string BuyText(znDataInfoShop row, float price, int count, string space) =>
        BuyText(row.buyType, row.getType == znShopGetType.Bonus ? 0 : price, count, space);

    static string BuyText(znE_BUY_TYPE type, float price, int count, string space)
    {
        var amount = price <= 0 ? "" : (price * count).ToString(price * count >= 1000 ? "#,###" : "", CultureInfo.InvariantCulture);
        return type switch
        {
            znE_BUY_TYPE.AD => znGameText.GetText("GT_ADView"),
            znE_BUY_TYPE.Free => "Free",
            znE_BUY_TYPE.Cash when znDataInfoShop.nationValue.Contains("{0}") => znDataInfoShop.nationValue.Replace("{0}", amount),
            znE_BUY_TYPE.Cash => (znDataInfoShop.nationValue.Length > 0 ? znDataInfoShop.nationValue : "￦") + space + amount,
            _ => amount,
        };
    }
}
