using static Wardens.Game.znE_QUEST_TYPE;
using static Wardens.Game.znGameUtil;

namespace Wardens.Game;

/// <summary>Leads the player to where a quest is done.</summary>
public static class QuestShortCuts
{
    /// <summary>Whether there is such a place.</summary>
    /// <param name="isMove">Also goes there.</param>
    public static bool Move(this znQuestItemData quest, bool isMove)
    {
        var row = quest.data;
        if (Way(row) is not { } way) return false;
        if (isMove) way();
        return (row.type, row.subType) switch
        {
            // The list shows what it is about, but does not lead any further.
            (Leader, "Total_LevelSync") => false,
            (znE_QUEST_TYPE.SpecialWeapon, "TypeCount") => otherDataList.IsContentsOpen(znE_CONTENTS_OPEN_TYPE.SpecialWeapon),
            (Spawn, "SpecialWeapon") => !isMove || otherDataList.IsContentsOpen(znE_CONTENTS_OPEN_TYPE.GachaSpecialWeapon),
            _ => true,
        };
    }

    /// <summary>Goes there. Where no screen shows the quest, the player is told what counts.</summary>
    public static void Move(this znGuideQuestData guide)
    {
        if (guide.info is not { } quest) return;
        if (Way(quest.data) is null) Ui.MessageBoxGameText(quest.data.moveTooltip);
        else quest.Move(true);
    }

    static Action? Way(znDataInfoQuest row) => (row.type, row.subType) switch
    {
        (Character, "SkillLevel" or "TotalSkillLevel" or "SkillReinforce" or "TotalSkillReinforce" or "TotalEquipSkillCount") => () => MoveCharacter(znCharacterTab.Skill),
        (Character, "Level" or "TotalLevel") => () => MoveCharacter(znCharacterTab.Stat),
        (Goods, "Get") => Source(row.subType2),
        (Goods, "Use") => Use(row.subType2),
        (Leader, "Count") => () => MoveShopGacha(znShopPackageType.CharacterGacha),
        (Leader, "TotalLevel" or "LevelUpCount") => () => MoveWarden(znWardenTab.StatInfo),
        (Leader, "PotentialRoll") => () => MoveWarden(znWardenTab.Potential),
        (Leader, "TotalGrade" or "Total_LevelSync") => MoveWardenList,
        (Item, "TypeCount") => () => MoveContents(znE_CONTENTS_TYPE.Item),
        (Item, "CombineCount" or "EquipItem") => () => MoveCharacter(znCharacterTab.Item),
        (Item, "TypeLevel" or "TypeTotalLevel") => () => MoveCharacter(znCharacterTab.Item, Read(row.subType2, znE_ITEM_TYPE.None)),
        (Item, "InventoryUse") => () => MoveInventory((int)znInventoryTab.UseableItem),
        (TimeReward, _) => () => znOfflineRewardInfoPacket.Request(znOfflineRewardType.Normal),
        (DungionClear, "Clear" or "ClearCount" or "HighGradeCountByType") => () => MoveContents(Read(row.subType2.Split(',')[0], znE_CONTENTS_TYPE.None)),
        (DungionClear, "ClearCountByKey") => () => MoveContents(Find<znDataInfoContents>(Read(row.subType2, 0))?.type ?? znE_CONTENTS_TYPE.None),
        (DungionClear, "HighGradeCount") => () => MoveContents(znE_CONTENTS_TYPE.None),
        (StageClear, _) => MoveToNextStage,
        (Spawn, "Item") => () => MoveShopGacha(znShopPackageType.EquipmentGacha),
        (Spawn, "Skill") => () => MoveShopGacha(znShopPackageType.SkillGacha),
        (Spawn, "SpecialWeapon") => () => MoveShopGacha(znShopPackageType.SpecialWeaponGacha),
        (Spawn, "Character" or "PickUpCharacter") => () => MoveShopGacha(znShopPackageType.CharacterGacha),
        (Rune, "CombineCount") => MoveToCombine,
        (Rune, "DismentleCount") => () => MoveRuneLab(znRuneLabTab.Combine),
        (Rune, "Summon") => () => MoveRuneLab(znRuneLabTab.Summon),
        (Rune, "Equip" or "TotalEquip") => () => MoveWarden(znWardenTab.Rune),
        (Castle, "StartRequest" or "EndRequest" or "Get_RequestExp" or "RequestLevel") => MoveRequest,
        (znE_QUEST_TYPE.OpenUI, "Collection") => () => Look(znE_CONTENTS_OPEN_TYPE.Collection, "UIL_CollectPanel", row.subType),
        (znE_QUEST_TYPE.OpenUI, "Collection_Leader") => () => MoveCollect((int)znCollectType.Leader),
        (znE_QUEST_TYPE.OpenUI, "Collection_Item") => () => MoveCollect((int)znCollectType.Item),
        (znE_QUEST_TYPE.OpenUI, "Collection_Skill") => () => MoveCollect((int)znCollectType.Skill),
        (znE_QUEST_TYPE.OpenUI, "Collection_SpecialWeapon") => () => MoveCollect((int)znCollectType.SpecialWeapon),
        (znE_QUEST_TYPE.OpenUI, "Library_Relation") => () => Look(znE_CONTENTS_OPEN_TYPE.Relation, "UIRelationPanel", row.subType),
        (znE_QUEST_TYPE.OpenUI, "Subquest_Manual" or "Subquest_WardensStory") => () => MoveSubQuest(znE_SUBQUEST_GROUP_TYPE.None),
        (znE_QUEST_TYPE.OpenUI, "Profile") or (ETC, "Active_Portrait") => MovePortrait,
        (Library, "Get_Relation") => () => Enter(znE_CONTENTS_OPEN_TYPE.Relation, "UIRelationPanel"),
        (Library, "Get_Adventure") => () => OpenUI("UIAdventurePanel", false),
        (SubQuest, "ClearCount") => () => MoveSubQuest(Read(row.subType2, znE_SUBQUEST_GROUP_TYPE.None)),
        (SubQuest, "StageClear") => () => MoveToSubQuest(row),
        (Attendance, "Get_Attendance") => () => Enter(znE_CONTENTS_OPEN_TYPE.Attendance, "UIAttendance", isPopup: true),
        (ETC, "Get_Immediately_TimeReward") => AskForRider,
        (ETC, "AccountBuff_Active") => () => Enter(znE_CONTENTS_OPEN_TYPE.AccountBuff, "UIAccountBuffInfoUI", isPopup: true),
        (ETC, "Get_Collection") => () => Enter(znE_CONTENTS_OPEN_TYPE.Collection, "UIL_CollectPanel"),
        (znE_QUEST_TYPE.SpecialWeapon, "Equip" or "TotalEquipCount" or "TotalLevel") => () => MoveWarden(znWardenTab.SpecialWeapon),
        (znE_QUEST_TYPE.SpecialWeapon, "TypeCount") => MoveToSpecialWeapons,
        (Artifact, _) => MoveArtifact,
        _ => null,
    };

    /// <summary>The dungeon that gives some goods.</summary>
    static Action? Source(string goods) => Read(goods, znE_GOODS_TYPE.Count) switch
    {
        znE_GOODS_TYPE.Gold => () => MoveContents(znE_CONTENTS_TYPE.Gold),
        znE_GOODS_TYPE.KExp => () => MoveContents(znE_CONTENTS_TYPE.Exp),
        znE_GOODS_TYPE.SkillPoint => () => MoveContents(znE_CONTENTS_TYPE.Skill),
        znE_GOODS_TYPE.ItemPoint => () => MoveContents(znE_CONTENTS_TYPE.Item),
        znE_GOODS_TYPE.ArtifactTicket => () => MoveContents(znE_CONTENTS_TYPE.LavaGolem),
        znE_GOODS_TYPE.RuneTicket => () => MoveContents(znE_CONTENTS_TYPE.Rune),
        _ => null,
    };

    static Action? Use(string goods) => Read(goods, znE_GOODS_TYPE.Count) switch
    {
        znE_GOODS_TYPE.Gold => () => MoveCharacter(znCharacterTab.Stat),
        znE_GOODS_TYPE.Crystal => () => MoveToShop(otherData.shopDefaultGachaCategoryKey),
        znE_GOODS_TYPE.SkillPoint => () => MoveCharacter(znCharacterTab.Skill),
        znE_GOODS_TYPE.ItemPoint => () => MoveCharacter(znCharacterTab.Item),
        znE_GOODS_TYPE.RuneDismentle => () => MoveRuneLab(znRuneLabTab.Info),
        znE_GOODS_TYPE.MemberTicket => () => MoveShopGacha(znShopPackageType.CharacterGacha),
        znE_GOODS_TYPE.ItemTicket => () => MoveShopGacha(znShopPackageType.EquipmentGacha),
        _ => null,
    };

    static void MoveToNextStage()
    {
        OpenUI("UI_WorldMap", false);
        // Behind the last lamp there is nothing yet.
        var next = Player.GetStageClearStep() + 1;
        if (Need<znDataInfoStage>(otherData.battleStageKey)?.GetSector(next) is not null) Player.ReadyBattle(otherData.battleStageKey, 0, next, 0);
    }

    static void MoveToCombine()
    {
        if (Player.runeInfoList.Count > 0) MoveRuneLab(znRuneLabTab.Combine);
        else MoveWarden(znWardenTab.Rune);
    }

    static void MoveToShop(int categoryKey, znShopPackageType? type = null)
    {
        if (Find<znDataInfoShopCategory>(categoryKey) is { } category) MoveShop(category.sortIndex, type is { } package ? category.GetGroupIndex(package) : 0);
    }

    static void MoveToSpecialWeapons()
    {
        if (otherDataList.ContentsCheckAndMessage(znE_CONTENTS_OPEN_TYPE.SpecialWeapon))
            MoveToShop(otherData.shopDefaultSpecialWeaponCategoryKey, znShopPackageType.SpecialWeaponGacha);
    }

    static void MoveToSubQuest(znDataInfoQuest row)
    {
        if (Read(row.subType2, 0) is > 0 and var stage) MoveSubQuest(stage, row.param1);
        else Log.Error($"Quest {row._key}: '{row.subType2}' is no side quest");
    }

    static void AskForRider()
    {
        if (!otherDataList.ContentsCheckAndMessage(znE_CONTENTS_OPEN_TYPE.ImmediatelyTimeReward)) return;
        znOfflineRewardInfoPacket.Request(znOfflineRewardType.Normal);
        znImmediatelyOfflineRewardInfoPacket.Request();
    }

    /// <summary>Opens a screen, or tells what it takes until that can be.</summary>
    static bool Enter(znE_CONTENTS_OPEN_TYPE needed, string screen, bool isPopup = false)
    {
        if (!otherDataList.ContentsCheckAndMessage(needed)) return false;
        OpenUI(screen, isPopup);
        return true;
    }

    /// <summary>The same for one that some quests only want to be looked at.</summary>
    static void Look(znE_CONTENTS_OPEN_TYPE needed, string panel, string seen)
    {
        if (Enter(needed, panel)) RulesHost.Now.ReportGuideQuest(znE_QUEST_TYPE.OpenUI, seen, 1);
    }
}
