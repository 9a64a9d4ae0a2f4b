/*
 * Maps the type and subtype of a quest to a Way: the content that must be open, and an action that
 * goes to the right screen. WayOf holds the whole mapping, and the public methods only ask it.
 * Move tells whether a quest has a way and can follow it, IsPlaceOpen checks the lock, and
 * MoveFrom combines the two for lists that have to close first. Building a Way opens nothing; only
 * its Go does. A new kind of quest needs an arm in WayOf, and without one it counts as having no
 * place.
 */
using static Wardens.Game.znE_QUEST_TYPE;
using static Wardens.Game.znGameUtil;
using Open = Wardens.Game.znE_CONTENTS_OPEN_TYPE;

namespace Wardens.Game;

/// <summary>Leads the player to where a quest is done.</summary>
public static class QuestShortCuts
{
    /// <summary>Whether there is such a place.</summary>
    /// <param name="isMove">Also goes there.</param>
    public static bool Move(this znQuestItemData quest, bool isMove)
    {
        var row = quest.data;
        // No arm in WayOf matches this quest, so there is nowhere to go and no message is shown.
        if (WayOf(row) is not { } way) return false;
        // If the place is still closed, IsPlaceOpen has told the player why, and the way is not
        // taken.
        if (isMove && quest.IsPlaceOpen(isShowMessage: true)) way.Go();
        // The result depends on the kind of quest, not on whether the move took place: a closed
        // place still gives true for most kinds. Total_LevelSync gives false even after the move
        // was made.
        return (row.type, row.subType) switch
        {
            // The list shows what it is about, but does not lead any further.
            (Leader, "Total_LevelSync") => false,
            (znE_QUEST_TYPE.SpecialWeapon, "TypeCount") => otherDataList.IsContentsOpen(Open.SpecialWeapon),
            (Spawn, "SpecialWeapon") => !isMove || otherDataList.IsContentsOpen(Open.GachaSpecialWeapon),
            _ => true,
        };
    }

    /// <summary>Whether the place where a quest is done has opened.</summary>
    /// <param name="isShowMessage">Also tells the player what is missing.</param>
    public static bool IsPlaceOpen(this znQuestItemData quest, bool isShowMessage = false) => WayOf(quest.data)?.Needs is not { } needed
        || (isShowMessage ? otherDataList.ContentsCheckAndMessage(needed) : otherDataList.IsContentsOpen(needed));

    /// <summary>Leaves a list for the place where one of its quests is done. As long as that is closed, the player hears why, and the list stays.</summary>
    /// <returns>False where there is no such place.</returns>
    public static bool MoveFrom(this znQuestItemData quest, Action leave)
    {
        // A closed place returns true although nobody moved: the message has been shown, and false
        // is kept for quests without a place. Such quests need nothing to be open, so they pass
        // this check and fail the next.
        if (!quest.IsPlaceOpen(isShowMessage: true)) return true;
        // Only asks and goes nowhere, so the list is still there if the answer is false.
        if (!quest.Move(false)) return false;
        // The list is left before the move, so that leaving it cannot disturb the screen opened
        // next.
        leave();
        quest.Move(true);
        return true;
    }

    /// <summary>Goes there. Where no screen shows the quest, the player is told what counts.</summary>
    public static void Move(this znGuideQuestData guide)
    {
        // Without a current quest there is nothing to do.
        if (guide.info is not { } quest) return;
        // The way is tested itself, not the result of Move, which can also be false for quests
        // that do have a way.
        if (WayOf(quest.data) is null) Ui.MessageBoxGameText(quest.data.moveTooltip);
        else quest.Move(true);
    }

    /// <summary>
    /// Finds the way by type and subtype; an unknown pair gives null. Some arms read subType2 for
    /// the details: for a dungeon clear only the part before the first comma names the dungeon, so
    /// "Gold,3" leads to the gold dungeon. The lambdas run only when Go is called, but the
    /// arguments beside them are worked out on every call, even if the caller merely asks.
    /// </summary>
    static Way? WayOf(znDataInfoQuest row) => (row.type, row.subType) switch
    {
        (Character, "SkillLevel" or "TotalSkillLevel" or "SkillReinforce" or "TotalSkillReinforce" or "TotalEquipSkillCount") => Skills,
        (Character, "Level" or "TotalLevel") => Captain,
        (Goods, "Get") => Source(row.subType2),
        (Goods, "Use") => Use(row.subType2),
        (Leader, "Count") => Draw(znShopPackageType.CharacterGacha),
        (Leader, "TotalLevel" or "LevelUpCount") => new(Open.WardensLeader, () => MoveWarden(znWardenTab.StatInfo)),
        (Leader, "PotentialRoll") => new(Open.Wardens_Potential, () => MoveWarden(znWardenTab.Potential)),
        (Leader, "TotalGrade" or "Total_LevelSync") => new(Open.Wardens_List, MoveWardenList),
        (Item, "TypeCount") => Dungeon(znE_CONTENTS_TYPE.Item),
        (Item, "CombineCount" or "EquipItem") => Gear(),
        (Item, "TypeLevel" or "TypeTotalLevel") => Gear(Read(row.subType2, znE_ITEM_TYPE.None)),
        (Item, "InventoryUse") => new(null, () => MoveInventory((int)znInventoryTab.UseableItem)),
        (TimeReward, _) => new(Open.TimeReward, () => znOfflineRewardInfoPacket.Request(znOfflineRewardType.Normal)),
        (DungionClear, "Clear" or "ClearCount" or "HighGradeCountByType") => Dungeon(Read(row.subType2.Split(',')[0], znE_CONTENTS_TYPE.None)),
        (DungionClear, "ClearCountByKey") => Dungeon(Find<znDataInfoContents>(Read(row.subType2, 0))?.type ?? znE_CONTENTS_TYPE.None),
        (DungionClear, "HighGradeCount") => Dungeon(znE_CONTENTS_TYPE.None),
        (StageClear, _) => new(null, MoveToNextStage),
        (Spawn, "Item") => Draw(znShopPackageType.EquipmentGacha),
        (Spawn, "Skill") => Draw(znShopPackageType.SkillGacha),
        (Spawn, "SpecialWeapon") => Draw(znShopPackageType.SpecialWeaponGacha),
        (Spawn, "Character" or "PickUpCharacter") => Draw(znShopPackageType.CharacterGacha),
        (Rune, "CombineCount") => new(Open.RuneLab, MoveToCombine),
        (Rune, "DismentleCount") => new(Open.RuneLab, () => MoveRuneLab(znRuneLabTab.Dismentle)),
        (Rune, "Summon") => new(Open.RuneLab, () => MoveRuneLab(znRuneLabTab.Summon)),
        (Rune, "Equip" or "TotalEquip") => new(Open.RuneLab, () => MoveWarden(znWardenTab.Rune)),
        (Castle, "StartRequest" or "EndRequest" or "Get_RequestExp" or "RequestLevel") => new(Open.Request, MoveRequest),
        (znE_QUEST_TYPE.OpenUI, "Collection") => new(Open.Collection, () => Look("UIL_CollectPanel", row.subType)),
        (znE_QUEST_TYPE.OpenUI, "Collection_Leader") => Book(znCollectType.Leader),
        (znE_QUEST_TYPE.OpenUI, "Collection_Item") => Book(znCollectType.Item),
        (znE_QUEST_TYPE.OpenUI, "Collection_Skill") => Book(znCollectType.Skill),
        (znE_QUEST_TYPE.OpenUI, "Collection_SpecialWeapon") => Book(znCollectType.SpecialWeapon),
        (znE_QUEST_TYPE.OpenUI, "Library_Relation") => new(Open.Relation, () => Look("UIRelationPanel", row.subType)),
        (znE_QUEST_TYPE.OpenUI, "Subquest_Manual" or "Subquest_WardensStory") => new(Open.SubQuest, () => MoveSubQuest(znE_SUBQUEST_GROUP_TYPE.None)),
        (znE_QUEST_TYPE.OpenUI, "Profile") or (ETC, "Active_Portrait") => new(null, MovePortrait),
        (Library, "Get_Relation") => new(Open.Relation, () => OpenUI("UIRelationPanel", false)),
        (Library, "Get_Adventure") => new(null, () => OpenUI("UIAdventurePanel", false)),
        (SubQuest, "ClearCount") => new(Open.SubQuest, () => MoveSubQuest(Read(row.subType2, znE_SUBQUEST_GROUP_TYPE.None))),
        (SubQuest, "StageClear") => new(Open.SubQuest, () => MoveToSubQuest(row)),
        (Trial, _) => new(Open.Trial, () => OpenUI("UITrialPanel", false)),
        (Attendance, "Get_Attendance") => new(null, () => OpenUI("UIAttendance", true)),
        (ETC, "Get_Immediately_TimeReward") => new(Open.ImmediatelyTimeReward, AskForRider),
        (ETC, "AccountBuff_Active") => new(Open.AccountBuff, () => OpenUI("UIAccountBuffInfoUI", true)),
        (ETC, "Get_Collection") => new(Open.Collection, () => OpenUI("UIL_CollectPanel", false)),
        (znE_QUEST_TYPE.SpecialWeapon, "Equip" or "TotalEquipCount" or "TotalLevel") => new(Open.SpecialWeapon, () => MoveWarden(znWardenTab.SpecialWeapon)),
        (znE_QUEST_TYPE.SpecialWeapon, "TypeCount") =>
            new(Open.SpecialWeapon, () => MoveToShop(otherData.shopDefaultSpecialWeaponCategoryKey, znShopPackageType.SpecialWeaponGacha)),
        (Artifact, _) => new(Open.Artifact, MoveArtifact),
        _ => null,
    };

    /// <summary>The dungeon that gives some goods.</summary>
    static Way? Source(string goods) => Read(goods, znE_GOODS_TYPE.Count) switch
    {
        znE_GOODS_TYPE.Gold => Dungeon(znE_CONTENTS_TYPE.Gold),
        znE_GOODS_TYPE.KExp => Dungeon(znE_CONTENTS_TYPE.Exp),
        znE_GOODS_TYPE.SkillPoint => Dungeon(znE_CONTENTS_TYPE.Skill),
        znE_GOODS_TYPE.ItemPoint => Dungeon(znE_CONTENTS_TYPE.Item),
        znE_GOODS_TYPE.ArtifactTicket => Dungeon(znE_CONTENTS_TYPE.LavaGolem),
        znE_GOODS_TYPE.RuneTicket => Dungeon(znE_CONTENTS_TYPE.Rune),
        _ => null,
    };

    /// <summary>
    /// Where some goods are spent, as Source tells where they are earned. Goods without an arm, and
    /// Count, which serves as the fallback value, give null, so the quest has no place.
    /// </summary>
    static Way? Use(string goods) => Read(goods, znE_GOODS_TYPE.Count) switch
    {
        znE_GOODS_TYPE.Gold => Captain,
        znE_GOODS_TYPE.Crystal => new(Open.Shop, () => MoveToShop(otherData.shopDefaultGachaCategoryKey)),
        znE_GOODS_TYPE.SkillPoint => Skills,
        znE_GOODS_TYPE.ItemPoint => Gear(),
        znE_GOODS_TYPE.RuneDismentle => new(Open.RuneLab, () => MoveRuneLab(znRuneLabTab.Info)),
        znE_GOODS_TYPE.MemberTicket => Draw(znShopPackageType.CharacterGacha),
        znE_GOODS_TYPE.ItemTicket => Draw(znShopPackageType.EquipmentGacha),
        _ => null,
    };

    /// <summary>
    /// Used both for quests about the captain's level and for spending gold.
    /// </summary>
    static Way Captain => new(Open.MainCharacter, () => MoveCharacter(znCharacterTab.Stat));

    /// <summary>
    /// Used both for quests about skills and for spending skill points.
    /// </summary>
    static Way Skills => new(Open.MainCharacterSkill, () => MoveCharacter(znCharacterTab.Skill));

    /// <summary>
    /// With None no particular kind of item is asked for, as when combining or equipping counts
    /// whatever the kind.
    /// </summary>
    static Way Gear(znE_ITEM_TYPE type = znE_ITEM_TYPE.None) => new(Open.MainCharacterItem, () => MoveCharacter(znCharacterTab.Item, type));

    /// <summary>
    /// The lock follows from the type of dungeon, so callers name the type only. None is passed on
    /// as well, for quests that name no single dungeon.
    /// </summary>
    static Way Dungeon(znE_CONTENTS_TYPE type) => new(GetContentsOpenType(type), () => MoveContents(type));

    /// <summary>
    /// The lock is looked up when the Way is built, not when it is followed. A type used here
    /// therefore needs an entry in GachaOpen, even if the caller only asks whether there is a way.
    /// </summary>
    static Way Draw(znShopPackageType type) => new(GachaOpen[type], () => MoveShopGacha(type));

    static Way Book(znCollectType shelf) => new(Open.Collection, () => MoveCollect((int)shelf));

    static void MoveToNextStage()
    {
        // The map is opened first and stays as the destination if there is no next sector to show.
        OpenUI("UI_WorldMap", false);
        // Behind the last lamp there is nothing yet.
        var next = Player.GetStageClearStep() + 1;
        // With 12 steps cleared, next is 13, and the battle is prepared only if the stage has a
        // sector 13.
        if (Need<znDataInfoStage>(otherData.battleStageKey)?.GetSector(next) is not null) Player.ReadyBattle(otherData.battleStageKey, 0, next, 0);
    }

    static void MoveToCombine()
    {
        // Without runes there is nothing to combine, so the player is led to the rune tab of the
        // wardens instead.
        if (Player.runeInfoList.Count > 0) MoveRuneLab(znRuneLabTab.Combine);
        else MoveWarden(znWardenTab.Rune);
    }

    static void MoveToShop(int categoryKey, znShopPackageType? type = null)
    {
        // A category missing from the tables leaves the player where he is. Without a package type
        // the first group, index 0, is opened.
        if (Find<znDataInfoShopCategory>(categoryKey) is { } category) MoveShop(category.sortIndex, type is { } package ? category.GetGroupIndex(package) : 0);
    }

    static void MoveToSubQuest(znDataInfoQuest row)
    {
        // Here subType2 must hold a number above 0. Anything else is a mistake in the quest table,
        // which is logged, and no screen opens.
        if (Read(row.subType2, 0) is > 0 and var stage) MoveSubQuest(stage, row.param1);
        else Log.Error($"Quest {row._key}: '{row.subType2}' is no side quest");
    }

    static void AskForRider()
    {
        // Makes the same request as the TimeReward quests, and then the one for the immediate
        // reward on top of it.
        znOfflineRewardInfoPacket.Request(znOfflineRewardType.Normal);
        znImmediatelyOfflineRewardInfoPacket.Request();
    }

    /// <summary>Opens a screen that some quests only want to be looked at.</summary>
    static void Look(string panel, string seen)
    {
        // The report carries the subtype of the quest itself, so opening the screen is what
        // advances it. Ways that call OpenUI directly, such as the one for Get_Relation, make no
        // such report here, because their quests ask for more than a look.
        OpenUI(panel, false);
        RulesHost.Now.ReportGuideQuest(znE_QUEST_TYPE.OpenUI, seen, 1);
    }

    /// <summary>The way to where a quest is done.</summary>
    /// <param name="Needs">What has to have opened before.</param>
    sealed record Way(Open? Needs, Action Go);
}
