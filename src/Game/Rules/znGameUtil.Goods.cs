namespace Wardens.Game;

public static partial class znGameUtil
{
    /// <summary>The goods that a kind of screen shows, or that are paid there; null for an unknown kind.</summary>
    public static IReadOnlyList<znE_GOODS_TYPE>? GetGoodsList(znE_NEED_GOODS_CONTENTS type)
    {
        if (ScreenBar.ByScreen.TryGetValue(type, out var bar)) return bar.Goods;
        znErrorLog.Print(true, znErrorLog.ERROR_CONTENTS_GOODS, type);
        return null;
    }

    /// <summary>The title over a kind of screen; without one it stays as it was.</summary>
    public static void GetTitleInfo(znE_NEED_GOODS_CONTENTS type, ref string title)
    {
        if (ScreenBar.ByScreen.GetValueOrDefault(type)?.Title is { } key) title = key.Length == 0 ? "" : znGameText.GetText(key);
        else znErrorLog.Print(true, znErrorLog.ERROR_CONTENTS_NAME, type);
    }

    /// <summary>The kind of screen that belongs to a dungeon.</summary>
    public static znE_NEED_GOODS_CONTENTS GetConvert(znE_CONTENTS_TYPE type)
    {
        if (type == znE_CONTENTS_TYPE.InfiniteKill) return znE_NEED_GOODS_CONTENTS.InfiniteKill;
        if (Cells.TryEnum<znE_NEED_GOODS_CONTENTS>($"Contents{type}", out var screen)) return screen;
        znErrorLog.Print(true, znErrorLog.ERROR_ENUM_CONVERT, type);
        return znE_NEED_GOODS_CONTENTS.ContentsGold;
    }

    public static znE_NEED_GOODS_CONTENTS GetConvert(znE_SUBQUEST_GROUP_TYPE _) => znE_NEED_GOODS_CONTENTS.SubQuest;

    public static bool CheckTitleBarInventoryGoods(znE_GOODS_TYPE type) => StartGoods(type)?.isShowTitleBar == true;

    public static bool CheckInventoryGoods(znE_GOODS_TYPE type) => StartGoods(type)?.isShowInventory == true;

    /// <summary>Tells the player that there is not enough of some goods.</summary>
    public static void ShowEmptyGoods(znE_GOODS_TYPE type) => RulesHost.Now.Screens.MessageBox(GetEmptyGoods(type));

    static string GetEmptyGoods(znE_GOODS_TYPE type) =>
        znGameText.GetText("GT_Shop_Purchase_Empty_Goods", znGameText.GetColorString(GetColotByString("#FFEB04"), GetGoodsName(type)));

    /// <summary>Says what is missing for a price, and how much of it.</summary>
    public static string GetMissingGoods(znE_GOODS_TYPE type, double price) =>
        znGameText.GetText("GT_Not_Enough_Goods", GetGoodsName(type), znGameText.GetNumberLong(Math.Ceiling(price - Player.goodsInfo.GetGoods(type))));

    /// <summary>The same for copies of a thing.</summary>
    public static string GetMissingCopies(double price, double held) =>
        znGameText.GetText("GT_Not_Enough_Goods", znGameText.GetText("GT_Copies"), znGameText.GetNumberLong(Math.Ceiling(price - held)));

    static znDataStartGoods? StartGoods(znE_GOODS_TYPE type)
    {
        if (type == znE_GOODS_TYPE.Count) return null;
        var found = otherDataList.startGoodsInfo.Find(goods => goods.type == type);
        if (found is null) Log.Error($"데이터 타입 없음 : {type}");
        return found;
    }
}
