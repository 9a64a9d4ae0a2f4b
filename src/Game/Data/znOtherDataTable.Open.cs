using static Wardens.Game.znOtherDataType;

namespace Wardens.Game;

/// <summary>What opens in the course of the game.</summary>
public enum znE_CONTENTS_OPEN_TYPE
{
    TimeReward, RuneLab, Shop, Dungeon, Dungeon_Gold, Dungeon_Skill, Dungeon_Item, Dungeon_Rune, WardenGradeup, SubQuest, Garrison,
    Castellan, Request, ImmediatelyTimeReward, Chatting, AutoBattleStart, Ranking, Ranking_Damage, Ranking_Survival, Dungeon_Exp,
    MainCharacter, WardensLeader, SummonEquipment, AccountBuff, BastionMaster, SpecialWeapon, Trial, MainCharacterSkill, Event,
    Attendance, Dungeon_LavaGolem, GachaLeader, GachaSkill, GachaItem, GachaSpecialWeapon, Collection, Relation, MainCharacterItem,
    Costume, Artifact, Wardens_Potential, Wardens_List, Artifact_Levelup, Dungeon_InfiniteKill, Ranking_BastionMaster, Story, ExChange,
    Attendance_Pass, Count
}

/// <summary>What it takes to open something: a guide quest, a level of the captain, a sector, or a later version.</summary>
public enum znE_CONTENTS_OPEN_CHECK_TYPE { GuideKey, CharacterLevel, SectorClear, NextUpdate }

/// <summary>The places that a short cut leads to.</summary>
public enum znE_SHORTCUT_TYPE { Character, Wardens, Shop, Rune, Contents, SubQuest, Castle, Request, WorldMap, Garrison, ShopGacha, ExChange, None }

/// <summary>When something opens.</summary>
public sealed class znDataContentsOpen(RowReader e)
{
    public znE_CONTENTS_OPEN_TYPE openType { get; } = e.Enum<znE_CONTENTS_OPEN_TYPE>("Param1", "ContentsOpenInfo type [{1}] ??????");
    public znE_CONTENTS_OPEN_CHECK_TYPE checkType { get; } =
        e.Enum<znE_CONTENTS_OPEN_CHECK_TYPE>("Param2", "ContentsOpenInfo checkType [{1}] ??????");

    /// <summary>The index of the guide quest, the level or the key of the sector.</summary>
    public int checkValue { get; } = CheckValue(e);

    /// <summary>It opens with a tutorial.</summary>
    public bool isTutorial { get; } = e.Bool("Param5");

    /// <summary>The tutorial that runs once, when its screen is first opened.</summary>
    public string tutorialKey { get; } = e.Layout("Param6");

    /// <summary>The number that the player is told while it is closed.</summary>
    public int showIndex { get; } = e.Int("Param7");

    /// <summary>In an evaluation version, things open at other points than in the regular game.</summary>
    static int CheckValue(RowReader e)
    {
        var (evaluation, regular) = (e.Int("Param3", 0, "evaluationValue"), e.Int("Param4", 0, nameof(checkValue)));
        return DataHost.Now.IsEvaluation ? evaluation : regular;
    }
}

/// <summary>Where a short cut leads: a place, and its tab and sub-tab.</summary>
public sealed record znShortcutInfo(znE_SHORTCUT_TYPE type, string param1, string param2);

/// <summary>Where the plus beside some goods leads.</summary>
public sealed record znGoodsShortCutToolBarInfo(znE_SHORTCUT_TYPE type, int param1, int param2);

public sealed partial class znOtherDataTable
{
    public List<znDataContentsOpen> contentsOpen { get; } = [];
    public Dictionary<znE_GOODS_TYPE, znShortcutInfo> goodsShortcutDic { get; } = [];
    public Dictionary<znE_GOODS_TYPE, znGoodsShortCutToolBarInfo> goodsShortcutToolBarDic { get; } = [];
    public Dictionary<znE_CONTENTS_OPEN_TYPE, znShortcutInfo> contentsOpenShortcutDic { get; } = [];

    void LoadOpen(ListReader lists)
    {
        lists.Read(ContentsOpen, contentsOpen, e => new(e), goesOn: true);
        lists.Read(GoodsShortCut, goodsShortcutDic,
            e => e.Enum<znE_GOODS_TYPE>("Param1", "GoodsShortCut Param1 ???????? ????", BrokenEntryCode, "goods"),
            e => Shortcut(e, "GoodsShortCut Param2 ????"), "GoodsShortCut Param1 ???????? ????!!", BrokenEntryCode);
        lists.Read(GoodsShortCutToolBar, goodsShortcutToolBarDic,
            e => e.Enum<znE_GOODS_TYPE>("Param1", "GoodsShortCut Param1 ???????? ????", BrokenEntryCode, "goods"),
            e => new(e.Enum<znE_SHORTCUT_TYPE>("Param2", "GoodsShortCut Param2 ????", BrokenEntryCode, "type"), e.Int("Param3", 0, "param1"), e.Int("Param4", 0, "param2")),
            "GoodsShortCut Param1 ???????? ????!!", BrokenEntryCode);
        lists.Read(ContentsOpenShortCut, contentsOpenShortcutDic,
            e => e.Enum<znE_CONTENTS_OPEN_TYPE>("Param1", "ContentsOpenShort Param1", BrokenEntryCode, "contents"),
            e => Shortcut(e, "ContentsOpenShort Param2 ????"), "ContentsOpenShort Param1 ????", BrokenEntryCode);
    }

    public znDataContentsOpen? GetContentsOpenInfo(znE_CONTENTS_OPEN_TYPE type) => contentsOpen.Find(info => info.openType == type);

    /// <summary>True when something is open for the player now. What has no condition is open.</summary>
    public bool IsContentsOpen(znE_CONTENTS_OPEN_TYPE type)
    {
        if (GetContentsOpenInfo(type) is { } info) return IsContentsOpen(info);
        Log.ErrorOnce($"znE_CONTENTS_OPEN_TYPE {type} 비정상");
        return true;
    }

    public bool IsContentsOpen(znDataContentsOpen info)
    {
        switch (info.checkType)
        {
            case znE_CONTENTS_OPEN_CHECK_TYPE.NextUpdate: return false;
            case znE_CONTENTS_OPEN_CHECK_TYPE.CharacterLevel: return DataHost.Now.Player.CharacterLevel >= info.checkValue;
            case znE_CONTENTS_OPEN_CHECK_TYPE.GuideKey: return DataHost.Now.Player.GuideQuestIndex >= info.checkValue;
            default:
                Log.ErrorOnce($"znE_CONTENTS_OPEN_CHECK_TYPE {info.checkType} 비정상");
                return true;
        }
    }

    /// <summary>As <see cref="IsContentsOpen(znE_CONTENTS_OPEN_TYPE)"/>; also tells the player what is missing.</summary>
    public bool ContentsCheckAndMessage(znE_CONTENTS_OPEN_TYPE type)
    {
        if (IsContentsOpen(type)) return true;
        DataHost.Now.Toast(Condition(GetContentsOpenInfo(type)!));
        return false;
    }

    /// <summary>What it takes to open something; empty when it takes nothing.</summary>
    public string GetContentsOpenConditionMessage(znE_CONTENTS_OPEN_TYPE type) => GetContentsOpenInfo(type) switch
    {
        null => "",
        { checkType: znE_CONTENTS_OPEN_CHECK_TYPE.NextUpdate } => znGameText.GetText("GT_SeeYouNextUpdate"),
        var info => Condition(info),
    };

    /// <summary>What opens with a tutorial when a guide quest becomes the current one.</summary>
    public List<znE_CONTENTS_OPEN_TYPE> GetOpenContentsTypeList(int index) =>
        [.. contentsOpen.Where(info => info is { checkType: znE_CONTENTS_OPEN_CHECK_TYPE.GuideKey, isTutorial: true } && info.checkValue == index)
            .Select(info => info.openType)];

    public znShortcutInfo? GetGoodsShortCutInfo(znE_GOODS_TYPE type) => goodsShortcutDic.GetValueOrDefault(type);

    public znGoodsShortCutToolBarInfo? GetGoodsShortCutToolBarInfo(znE_GOODS_TYPE type) => goodsShortcutToolBarDic.GetValueOrDefault(type);

    public znShortcutInfo? GetContnetsOpenShortCutInfo(znE_CONTENTS_OPEN_TYPE type) => contentsOpenShortcutDic.GetValueOrDefault(type);

    static znShortcutInfo Shortcut(RowReader e, string message) =>
        new(e.Enum<znE_SHORTCUT_TYPE>("Param2", message, BrokenEntryCode, "type"), e.Text("Param3", 0, "param1"), e.Text("Param4", 0, "param2"));

    static string Condition(znDataContentsOpen info)
    {
        var what = info.checkType == znE_CONTENTS_OPEN_CHECK_TYPE.SectorClear ? SectorName(info.checkValue) : $"{info.showIndex}";
        return znGameText.GetText($"GT_ContentsOpen_{info.checkType}").Replace("{0}", what);
    }

    static string SectorName(int key) =>
        Find<znDataInfoSector>(key) is { } sector ? $"{sector.GetStage()?.GetName()} {sector.index}" : "";
}
