namespace Wardens.Game;

public static partial class znGameUtil
{
    /// <summary>The first ranking that the contents server keeps; the masters of the bastions are counted from here.</summary>
    const int FirstServerRanking = (int)znRankingType.Ranking_Damage;

    /// <summary>What a quest counts, as a key for look-ups within a run.</summary>
    public static int GetQuestTypeCode(znE_QUEST_TYPE type, string subType, string subType2) =>
        znGameText.GetHash($"{type}{subType}{subType2}");

    public static znE_CONTENTS_OPEN_TYPE GetOpenDungeonType(znE_CONTENTS_TYPE type) => OpenType($"Dungeon_{type}", type);

    public static znE_CONTENTS_OPEN_TYPE GetOpenDungeonType(znE_STAGE_TYPE type) =>
        OpenType($"Dungeon_{type.ToString().Replace("Contents_", "")}", type);

    public static znE_CONTENTS_OPEN_TYPE GetOpenRankingType(znRankingType type) => OpenType(type.ToString(), type);

    /// <summary>What must be open for a dungeon; the dungeons as a whole for those without a condition of their own.</summary>
    public static znE_CONTENTS_OPEN_TYPE GetContentsOpenType(znE_CONTENTS_TYPE type) =>
        type <= znE_CONTENTS_TYPE.LavaGolem ? GetOpenDungeonType(type) : znE_CONTENTS_OPEN_TYPE.Dungeon;

    /// <summary>The ranking of a kind of stage, which bears the same name; or None.</summary>
    public static znRankingType GetUserRankingType(znE_STAGE_TYPE type) =>
        type is >= znE_STAGE_TYPE.Contents_Gold and <= znE_STAGE_TYPE.Contents_LavaGolem
            && Cells.TryEnum<znRankingType>(type.ToString(), out var ranking)
            ? ranking : znRankingType.None;

    public static bool IsServerRankingContents(znRankingType type) => (int)type >= FirstServerRanking;

    /// <summary>The number by which the contents server knows a ranking, and back.</summary>
    public static int ConvertRankingType(znRankingType type) => (int)type - FirstServerRanking;

    /// <inheritdoc cref="ConvertRankingType(znRankingType)"/>
    public static znRankingType ConvertRankingType(int type) => (znRankingType)(type + FirstServerRanking);

    /// <summary>The ranking for the master of a bastion; the bastions count from 1.</summary>
    public static znRankingType GetBastionMasterRankingType(int castle) => (znRankingType)(castle + FirstServerRanking);

    public static int GetBastionMasterRankingCastleType(znRankingType type) => (int)type - FirstServerRanking;

    public static bool IsBastionType(znRankingType type) =>
        type is >= znRankingType.Ranking_BastionMaster and <= znRankingType.Ranking_BastionMaster_10;

    /// <summary>True while the contest for the bastions can be joined.</summary>
    public static bool IsJoinBastion(znRankingState state) => state == znRankingState.ING;

    public static bool IsSwapRankIgnore(znE_CONTENTS_TYPE type) => type == znE_CONTENTS_TYPE.InfiniteKill;

    public static bool IsRandomRewardDungeon(znE_STAGE_TYPE type) => type is znE_STAGE_TYPE.Contents_Item or znE_STAGE_TYPE.Contents_Warden
        or znE_STAGE_TYPE.Contents_Rune or znE_STAGE_TYPE.Contents_LavaGolem;

    /// <summary>No ranking has an icon for its score.</summary>
    public static void SetUserRankingScoreIcon(znRankingType _, Image image) => image.Enabled = false;

    /// <summary>True for the dungeons whose grade depends on the time.</summary>
    public static bool IsTimeGradeContents(znE_STAGE_TYPE type) => type is znE_STAGE_TYPE.Contents_Exp or znE_STAGE_TYPE.Contents_Skill
        or znE_STAGE_TYPE.Contents_Rune or znE_STAGE_TYPE.Contents_LavaGolem;

    /// <summary>True for those whose health fills the large gauge.</summary>
    public static bool IsShowGaugeCheck(znCharacterType type) => type is znCharacterType.Boss or znCharacterType.Contents_Scarecrow
        or znCharacterType.Contents_Arsenal or znCharacterType.Contents_Tree or znCharacterType.Contents_RuneBoss;

    /// <summary>True for something with both a start and an end, so that the end is worth showing.</summary>
    public static bool HasPeriod(DateTime start, DateTime end) => start != DateTime.MinValue && end != DateTime.MaxValue;

    public static bool IsVailedSubQuestGroup(int key) => IsVailedSubQuestGroup(Find<znDataInfoSubQuestGroup>(key));

    /// <summary>True while a group of side quests is on.</summary>
    public static bool IsVailedSubQuestGroup(znDataInfoSubQuestGroup? group)
    {
        var now = GetServerTime();
        return group is not null && group.startTime <= now && now < group.endTime;
    }

    /// <summary>True when the player meets the condition of a side quest.</summary>
    public static bool CheckSubQuestCondition(znSubQuestConditionType type, int value) => type switch
    {
        znSubQuestConditionType.Have_Warden => Player.GetCharacterInfo(value) is { isActive: true },
        znSubQuestConditionType.GuideQuest => value < Player.guideQuestInfo.key,
        _ => true,
    };

    public static string GetSubQuestConditionText(znSubQuestConditionType type, int value) => type switch
    {
        znSubQuestConditionType.BastionClear => znGameText.GetText("GT_ContentsOpen_BastionClear", Name<znDataInfoStage>(value)),
        znSubQuestConditionType.GuideQuest => znGameText.GetText("GT_ContentsOpen_GuideKey", value),
        znSubQuestConditionType.Have_Warden when Player.GetCharacterInfo(value) is { } leader =>
            znGameText.GetText("GT_SubQuest_Condition_Have_Warden", leader.data.GetName()),
        _ => "",
    };

    /// <summary>True when a reward of a common pass waits.</summary>
    public static bool IsAvailableCommonPassReward(znCommonPassInfoParam record, int questValue) =>
        Find<znDataInfoCommonPassGroup>(record.key) is { isValid: true } group
        && group.rewardList.Exists(reward => record.IsAvailableReward(reward, questValue));

    /// <summary>True when a reward for buying in a relay shop waits.</summary>
    public static bool IsAvailableRelayShop(znRelayShopInfoParam record) =>
        Find<znDataInfoRelayShopGroup>(record.key) is { isValid: true } group
        && group.buyRewardList.Exists(reward => reward.index > record.buyRewardIndex && reward.value <= record.rewardIndex);

    /// <summary>A line of the rules for a dungeon's grade, with the bounds of that grade.</summary>
    public static string GetConentsRankDesc(znE_STAGE_TYPE type, int value, int value2, int line)
    {
        if (type == znE_STAGE_TYPE.Contents_InfiniteKill)
            return znGameText.GetText("GT_ContentsInfiniteKill_Desc", otherData.infiniteKillEventDiv, Math.Max(value, 1));
        if (type is < znE_STAGE_TYPE.Contents_Gold or > znE_STAGE_TYPE.Contents_LavaGolem || line is < 1 or > 3) return "";
        var key = $"GT_{type}_RankDesc{line}";
        var isTwoBounds = type is znE_STAGE_TYPE.Contents_Exp or znE_STAGE_TYPE.Contents_Rune or znE_STAGE_TYPE.Contents_LavaGolem;
        if (!isTwoBounds) return znGameText.GetText(key, value);
        return line switch
        {
            1 => znGameText.GetText(key, value, value2),
            2 => znGameText.GetText(key, value2),
            _ => znGameText.GetText(key),
        };
    }

    /// <summary>Says how many things the best grade of a dungeon can give. Empty when that number is fixed, because the listed prizes already show it.</summary>
    public static string GetDungeonSweepRandomRewradDesc(znE_STAGE_TYPE type) =>
        IsRandomRewardDungeon(type) && otherDataList.contentsClearGrade.GetValueOrDefault(type) is { Count: > 0 } grades && grades.Max(row => row.grade) is var best
            && otherDataList.GetDungeonRandomRewardMinMax(type, best) is var (min, max) && min != max ? GetRandomRewardDesc(type, best) : "";

    /// <summary>How many things a grade of such a dungeon gives.</summary>
    public static string GetRandomRewardDesc(znE_STAGE_TYPE type, int grade)
    {
        var (min, max) = otherDataList.GetDungeonRandomRewardMinMax(type, grade);
        return min == max ? znGameText.GetText("GT_Content_Rank_RewardDesc_Once") : znGameText.GetText("GT_Content_Rank_RewardDesc_Random", min, max);
    }

    /// <summary>Out of the battle to the map.</summary>
    public static void GotoLobbyNotPlaying() => RulesHost.Now.Screens.OpenInLobby("UI_WorldMap");

    static znE_CONTENTS_OPEN_TYPE OpenType(string name, object asked)
    {
        if (Cells.TryEnum<znE_CONTENTS_OPEN_TYPE>(name, out var type)) return type;
        znErrorLog.Print(false, znErrorLog.ERROR_CONTENTS_OPEN_TYPE, $"{asked} 처리 요망");
        return 0;
    }
}
