/*
 * Walks four tables of short cuts and yields a line of text for each entry whose target or
 * parameters do not fit its type. Leads makes the decision and Fault words the result. Run is an
 * iterator, so nothing is checked until its result is enumerated.
 */
namespace Wardens.Game;

/// <summary>Checks that the short cuts in the tables lead somewhere. In the game, a wrong one would just open the first tab.</summary>
public static class ShortCutCheck
{
    /// <summary>All faults. The tables must be loaded.</summary>
    public static IEnumerable<string> Run()
    {
        foreach (var (opened, way) in otherDataList.contentsOpenShortcutDic)
            if (!Leads(way.type, way.param1, way.param2)) yield return Fault($"ContentsOpenShortCut {opened}", way);
        foreach (var (goods, way) in otherDataList.goodsShortcutDic)
            if (!Leads(way.type, way.param1, way.param2)) yield return Fault($"GoodsShortCut {goods}", way);
        foreach (var row in All<znDataInfoCharacterCostume>())
            if (!Leads(row.shortCut, row.param1, row.param2)) yield return Fault($"CharacterCostume {row._key}", new(row.shortCut, row.param1, row.param2));
        // Banners hold their short cut as text, so it is parsed first, and an unknown name is
        // reported without judging its parameters. Here None means that param1 is the key of an
        // event, which must exist; Leads would instead demand an empty param1.
        foreach (var row in All<znDataInfoEventBanner>())
            if (!Cells.TryEnum<znE_SHORTCUT_TYPE>(row.shortCut, out var type)) yield return $"EventBanner {row._key}: there is no short cut {row.shortCut}";
            else if (type == znE_SHORTCUT_TYPE.None ? Find<znDataInfoEvent>(znGameUtil.Read(row.param1, 0)) is null : !Leads(type, row.param1, row.param2))
                yield return Fault($"EventBanner {row._key}", new(type, row.param1, row.param2));
    }

    static string Fault(string place, znShortcutInfo way) => $"{place}: {way.type} has no \"{way.param1}\" \"{way.param2}\"";

    /// <summary>
    /// Only Character, Shop and ExChange look at param2; for the other types it is ignored. A
    /// Request with param1 "3" fails, since that type takes no parameter.
    /// </summary>
    static bool Leads(znE_SHORTCUT_TYPE type, string param1, string param2) => type switch
    {
        znE_SHORTCUT_TYPE.None or znE_SHORTCUT_TYPE.Request or znE_SHORTCUT_TYPE.WorldMap => param1.Length == 0,
        znE_SHORTCUT_TYPE.Character => Cells.IsNameOrEmpty<znCharacterTab>(param1) && Cells.IsNameOrEmpty<znE_ITEM_TYPE>(param2),
        znE_SHORTCUT_TYPE.Wardens => Cells.IsNameOrEmpty<znWardenTab>(param1),
        znE_SHORTCUT_TYPE.Rune => Cells.IsNameOrEmpty<znRuneLabTab>(param1),
        znE_SHORTCUT_TYPE.Contents => Cells.IsNameOrEmpty<znE_CONTENTS_TYPE>(param1),
        znE_SHORTCUT_TYPE.SubQuest => Cells.IsNameOrEmpty<znE_SUBQUEST_GROUP_TYPE>(param1),
        znE_SHORTCUT_TYPE.ShopGacha => Cells.IsNameOrEmpty<znShopPackageType>(param1),
        znE_SHORTCUT_TYPE.Shop or znE_SHORTCUT_TYPE.ExChange => IsNumber(param1) && IsNumber(param2),
        // The game has no screens for the others.
        _ => false,
    };

    /// <summary>
    /// Tests the form alone: "" and "12" pass, "abc" fails, and no key is looked up.
    /// </summary>
    static bool IsNumber(string text) => text.Length == 0 || int.TryParse(text, out _);
}
