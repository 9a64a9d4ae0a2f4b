using static Wardens.Game.znE_QUEST_TYPE;

namespace Wardens.Game;

/// <summary>How the progress of a quest changes when something happens that it counts.</summary>
/// <param name="Count">Returns the new progress; the number is how much has happened. Null leaves the progress as it is.</param>
/// <param name="Start">The progress when the quest begins or is loaded.</param>
sealed record QuestRule(Func<QuestRule.Case, double, double?> Count, Func<QuestRule.Case, double?> Start)
{
    /// <summary>A quest and the documents in which its progress is seen.</summary>
    public readonly record struct Case(znLocalServer Server, znDataInfoQuest Row, znQuestInfoParam Quest)
    {
        /// <summary>The number in the second sub type.</summary>
        public int? Number
        {
            get
            {
                if (int.TryParse(Row.subType2, out var number)) return number;
                Log.ErrorOnce($"The quest {Row._key} needs a number in place of \"{Row.subType2}\"");
                return null;
            }
        }
    }

    static readonly QuestRule Adds = new((quest, amount) => quest.Quest.value + amount, _ => null);

    /// <summary>Whether this second sub type can be reported. Most rules take only an empty one.</summary>
    Func<string, bool> IsSubTypeValid { get; init; } = which => which.Length == 0;

    /// <summary>The rules by type and sub type. An unknown sub type uses the first rule of its type, but the content check reports such a row.</summary>
    static readonly (znE_QUEST_TYPE Type, string SubType, QuestRule Rule)[] Rules =
    [
        (Character, "Level", Adds),
        (Character, "SkillLevel", Adds),
        (Character, "TotalLevel", Is(quest => quest.Server.db_player.info.level)),
        (Character, "TotalSkillLevel", Is(quest => quest.Server.db_skill.skillInfoList.Sum(skill => skill.level))),
        (Character, "SkillReinforce", Adds),
        (Character, "TotalSkillReinforce", Is(quest => quest.Server.db_skill.skillInfoList.Sum(skill => skill.reinforce))),
        (Character, "TotalEquipSkillCount", Is(quest => quest.Server.db_player.info.skillEquipInfoList.Count)),
        (Leader, "Count", Adds),
        (Leader, "TotalLevel", Is(quest => quest.Server.db_leader.wardensList.Sum(leader => leader.level))),
        (Leader, "LevelUpCount", Adds),
        (Leader, "Have", Is(quest => quest.Number is { } key && quest.Server.db_leader.GetCharacterInfo(key) is { } leader
            ? One(leader.level > 0) : null).For(znDataInfoType.Character)),
        (Leader, "TotalGrade", Is(quest => quest.Server.db_leader.wardensList.Sum(leader => leader.reinforce))),
        (Leader, "PotentialRoll", Adds),
        (Leader, "Total_LevelSync", Is(quest => quest.Server.db_leader.levelSyncInfo.count)),
        (Item, "TypeCount", Is(quest => Items(quest).Count()).For<znE_ITEM_TYPE>()),
        (Item, "CombineCount", Adds),
        (Item, "TypeLevel", Adds.For<znE_ITEM_TYPE>()),
        (Item, "EquipItem", Is(quest => quest.Server.db_player.info.itemEquipInfo.Count)),
        (Item, "RuneCollect", new((_, _) => null, _ => null) { IsSubTypeValid = Nothing }),
        (Item, "InventoryUse", Adds.For(znDataInfoType.Inventory)),
        (Item, "TypeTotalLevel", Is(quest => Items(quest).Sum(item => item.level)).For<znE_ITEM_TYPE>()),
        (DungionClear, "Clear", Adds.For<znE_CONTENTS_TYPE>()),
        (DungionClear, "ClearCount", From(WonBefore) with { IsSubTypeValid = which => which.Length == 0 || Enum.IsDefined(typeof(znE_CONTENTS_TYPE), which) }),
        (DungionClear, "ClearCountByKey", Adds.For(znDataInfoType.Contents)),
        (DungionClear, "HighGradeCount", Is(quest => quest.Number is { } grade
            ? quest.Server.db_contents.contentsInfoList.Sum(group => group.contentsList.Sum(info => info.clearList.Count(clear => clear.grade >= grade))) : null).ForNumber()),
        (DungionClear, "HighGradeCountByType", Adds with
        {
            IsSubTypeValid = which => which.Split(',') is [var type, var grade] && Enum.IsDefined(typeof(znE_CONTENTS_TYPE), type) && int.TryParse(grade, out _),
        }),
        (StageClear, "", Is(quest => quest.Server.db_worldmap.stageClearInfo.clearIndex)),
        (Shop, "Cash", Is(quest => quest.Number is { } key && quest.Server.db_shop.shopInfo.itemList.Find(item => item.key == key) is { } item
            ? One(item.buyCount < 1) : null).For(znDataInfoType.Shop)),
        (Rune, "CombineCount", Adds),
        (Rune, "Equip", Adds),
        (Rune, "Summon", Adds),
        (Rune, "TotalEquip", Is(quest => quest.Server.db_rune.runeInfoList.Count(rune => rune.ownerKey != 0))),
        (Rune, "DismentleCount", Adds),
        (Guide, "", Is(quest => quest.Server.db_account.guideQuest.key)),
        (Castle, "CastellanTotalCount", Adds with { IsSubTypeValid = Nothing }),
        (Castle, "StartRequest", Adds),
        (Castle, "EndRequest", Adds),
        (Castle, "Get_RequestExp", Adds),
        (Castle, "RequestLevel", Is(quest => quest.Server.db_requstboard.requestInfo.level)),
        (Library, "Get_Adventure", Adds with { IsSubTypeValid = Nothing }),
        (Library, "Get_Relation", From(quest => quest.Server.db_library.relationWrapper.infoList.Sum(relation => relation.activeLevelList.Count))),
        (SubQuest, "ClearCount", Is(quest => Cells.TryEnum<znE_SUBQUEST_GROUP_TYPE>(quest.Row.subType2, out var type)
            ? quest.Server.db_subquest.subQuestInfoList.Where(group => group.type == type).Sum(group => group.contentsList.Sum(info => info.clearList.Count))
            : null).For<znE_SUBQUEST_GROUP_TYPE>()),
        (SubQuest, "StageClear", Is(quest => quest.Number is { } key
            ? quest.Server.db_subquest.subQuestInfoList.LastOrDefault(group => group.GetContentsInfo(key) is not null)
                ?.GetContentsInfo(key)!.clearList.Select(clear => clear.index).DefaultIfEmpty().Max() ?? 0 : null).For(znDataInfoType.SubQuest)),
        (Attendance, "Get_Attendance", Is(quest => One(quest.Server.db_account.isAttendance))),
        (Attendance, "AttendanceCount", new(
            (quest, amount) => quest.Server.db_account.isTodayLogin ? null : quest.Quest.value + amount,
            quest => quest.Server.db_account.isTodayLogin ? Math.Max(quest.Quest.value, 1) : null)),
        (Collect, "Rune", new(
            (quest, key) => Need<znDataInfoItem>((int)key) is { } rune ? (long)quest.Quest.value | znGameUtil.GetRuneBitValue(rune.grade) : null,
            quest => quest.Server.db_rune.collectInfo.collectList.Aggregate(0L, (bits, rune) => bits | znGameUtil.GetRuneBitValue(rune.grade)))),
        (ETC, "Get_Collection", From(quest => quest.Server.db_account.collectedRewardList.collectList.Sum(kind => kind.list.Count))),
        (ETC, "Active_Portrait", From(quest => quest.Server.db_portrait.portraitInfo.infoList
            .Sum(group => group.list.Count(portrait => portrait is { isOn: true, conditionType: znE_PORTRAIT_CONDITION_TYPE.Quest })))),
        (ETC, "Get_Immediately_TimeReward", Adds),
        (ETC, "Daily_Quest_Clear", Is(quest => Done(quest, znE_QUEST_GROUP_TYPE.Daily))),
        (ETC, "Weekly_Quest_Clear", Is(quest => Done(quest, znE_QUEST_GROUP_TYPE.Week))),
        (ETC, "AccountBuff_Active", Adds),
        (ETC, "Any_Quest_Clear", Adds),
        (SpecialWeapon, "TypeCount", Is(quest => quest.Server.db_specialweapon.specialWeaponInfo.infoList.Count(weapon => weapon.level > 0))
            with { IsSubTypeValid = which => which == "None" }),
        (SpecialWeapon, "Equip", Adds),
        (SpecialWeapon, "TotalEquipCount", Is(quest => quest.Server.db_specialweapon.specialWeaponInfo.infoList.Sum(weapon => weapon.equipCount))),
        (SpecialWeapon, "TotalLevel", Is(quest => quest.Server.db_specialweapon.specialWeaponInfo.infoList.Sum(weapon => weapon.level))),
        (Artifact, "Summon", Adds),
        (Artifact, "Levelup", Adds),
        (Artifact, "TotalLevel", Is(quest => quest.Server.db_artifact.artifactInfo.infoList.Sum(artifact => artifact.level))),
        (Event, "", Is(quest => quest.Number is { } key
            ? One(quest.Server.db_account.eventInfo.eventList_3.Find(info => info.key == key)?.rewardList.LastOrDefault()?.isGetReward == true) : null).ForNumber()),
        (VIP, "Portrait", Is(quest => One(quest.Number is { } level && IsVip(quest.Server, level))).ForNumber()),
        (Goods, "Use", Adds.For<znE_GOODS_TYPE>()),
        (Goods, "Get", Adds.For<znE_GOODS_TYPE>()),
        (TimeReward, "", Adds),
        (ADViewCount, "", Adds),
        (Spawn, "Character", Adds),
        (Spawn, "Item", Adds),
        (Spawn, "Skill", Adds),
        (Spawn, "PickUpCharacter", Adds with { IsSubTypeValid = Nothing }),
        (Spawn, "SpecialWeapon", Adds),
        (OpenUI, "Collection", Adds),
        (OpenUI, "Collection_Leader", Adds),
        (OpenUI, "Collection_Item", Adds),
        (OpenUI, "Collection_Skill", Adds),
        (OpenUI, "Collection_SpecialWeapon", Adds),
        (OpenUI, "Library_Adventure", Adds with { IsSubTypeValid = Nothing }),
        (OpenUI, "Library_Relation", Adds),
        (OpenUI, "Subquest_Manual", Adds),
        (OpenUI, "Subquest_WardensStory", Adds),
        (OpenUI, "Profile", Adds),
        // Without a season only sweeps count.
        (Trial, "ClearCount", Adds with { IsSubTypeValid = season => season.Length == 0 || Adds.For(znDataInfoType.Trial).IsSubTypeValid(season) }),
    ];

    static readonly Dictionary<(znE_QUEST_TYPE, string), QuestRule> ByName = Rules.ToDictionary(rule => (rule.Type, rule.SubType), rule => rule.Rule);
    static readonly Dictionary<znE_QUEST_TYPE, QuestRule> First = Rules.DistinctBy(rule => rule.Type).ToDictionary(rule => rule.Type, rule => rule.Rule);

    /// <summary>The type and sub type of each rule.</summary>
    public static IEnumerable<(znE_QUEST_TYPE Type, string SubType)> Names => ByName.Keys;

    /// <summary>True when something can be reported under this name. Purchases always can, though quests ask for only some of them.</summary>
    public static bool IsName(znE_QUEST_TYPE type, string subType) => type == Shop || ByName.ContainsKey((type, subType));

    public static QuestRule For(znDataInfoQuest row) =>
        ByName.GetValueOrDefault((row.type, row.subType)) ?? First.GetValueOrDefault(row.type, Adds);

    /// <summary>Whether something that can happen counts for a quest.</summary>
    public static bool IsCounted(znDataInfoQuest row) => ByName.TryGetValue((row.type, row.subType), out var rule) && rule.IsSubTypeValid(row.subType2);

    /// <summary>The progress is read from the documents; reports are ignored.</summary>
    static QuestRule Is(Func<Case, double?> value) => new((quest, _) => value(quest), value);

    /// <summary>Counts on from what the documents show at the start.</summary>
    static QuestRule From(Func<Case, double?> start) => new(Adds.Count, start);

    /// <summary>The second sub type is a name of this enumeration.</summary>
    QuestRule For<T>() where T : struct, Enum => this with { IsSubTypeValid = which => Enum.IsDefined(typeof(T), which) };

    /// <summary>The second sub type is a key of this table.</summary>
    QuestRule For(znDataInfoType table) => this with { IsSubTypeValid = which => int.TryParse(which, out var key) && Find<znDataInfoBase>(key, table) is not null };

    QuestRule ForNumber() => this with { IsSubTypeValid = which => int.TryParse(which, out _) };

    /// <summary>Accepts no sub type, because quests of this type are not reported yet.</summary>
    static bool Nothing(string which) => false;

    static double One(bool isTrue) => isTrue ? 1 : 0;

    /// <summary>The items that the player has, of the type that the quest names or of all.</summary>
    static IEnumerable<znItemInfoParam> Items(Case quest) =>
        Cells.TryEnum<znE_ITEM_TYPE>(quest.Row.subType2, out var type) && type != znE_ITEM_TYPE.None
            ? quest.Server.db_item.itemInfoList.Where(item => item.level > 0 && item.itemType == (int)type)
            : quest.Server.db_item.itemInfoList.Where(item => item.level > 0);

    /// <summary>A dungeon may open before the guide asks for a win there. By then its tickets may be spent, so what the player has won counts.</summary>
    static double? WonBefore(Case quest) => quest.Quest.groupType == znE_QUEST_GROUP_TYPE.Guide
        && Cells.TryEnum<znE_CONTENTS_TYPE>(quest.Row.subType2, out var type) && quest.Server.db_contents.GetContentsInfo(type) is { } dungeon
            ? Math.Max(quest.Quest.value, dungeon.contentsList.Sum(info => info.clearList.Count)) : null;

    /// <summary>How many quests of a list are done and paid.</summary>
    static double Done(Case quest, znE_QUEST_GROUP_TYPE type) =>
        quest.Server.db_quest.GetGroup(type)?.infoList.Count(other => other.isGetReward && other.value >= other._destValue) ?? 0;

    /// <summary>True when the player's purchases reach the step that gives the portraits of a VIP level. Levels count from 0, groups from 1.</summary>
    static bool IsVip(znLocalServer server, int level) => All<znDataInfoVipStep>()
        .FirstOrDefault(step => step.vipBenefit == znE_VIP_BENEFIT_TYPE.Protrait && step.vipGroupKey == level + 1) is { } step
        && server.db_vip.vipParam.vipValue >= step.stepThreshold;
}

/// <summary>Checks that every quest can be done, and pays all that it holds.</summary>
public static class QuestCheck
{
    /// <summary>All faults. Tables have been read.</summary>
    public static IEnumerable<string> Run() =>
        from list in Enum.GetValues<znE_QUEST_GROUP_TYPE>().SkipLast(1)
        let table = znGameUtil.GetQuestDataType(list)
        from row in All<znDataInfoQuest>(table)
        let fault = !QuestRule.IsCounted(row) ? $"nothing that happens counts for {row.type} \"{row.subType}\" \"{row.subType2}\""
            // Only the guide pays more than the first.
            : list != znE_QUEST_GROUP_TYPE.Guide && Find<znDataInfoRewardGroup>(row.rewardGroupKey) is { isCertain: true } && znGameUtil.GetAllRewards(row.rewardGroupKey).Count > 1
                ? $"it pays only the first reward of the group {row.rewardGroupKey}" : null
        where fault is not null
        select $"{table} {row._key}: {fault}";
}
