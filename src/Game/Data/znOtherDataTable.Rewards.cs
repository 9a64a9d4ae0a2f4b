using static Wardens.Game.znOtherDataType;

namespace Wardens.Game;

/// <summary>What flies out of the monsters that fall on a kind of stage.</summary>
public sealed class znDataKIllMobReward
{
    public znDataKIllMobReward(RowReader e)
    {
        type = e.Enum<znE_STAGE_TYPE>("Param1", "OtherDataList KillMobReward StageType Error {1}", 0, nameof(type));
        var drop = e.Text("Param2", 0, nameof(icon)).Split(',');
        icon = drop[0];
        if (drop.Length != 2) Bad(e, "Param2 Error!!");
        else cnt = Count(e, drop[1], "Param2 Count Error!!");

        for (var n = 3; e.Has("Param{0}", n); n++)
        {
            var text = e.Text("Param{0}", n, nameof(charTypeList));
            if (text is "" or "0") continue;
            var parts = text.Split(',');
            if (parts.Length != 3) Bad(e, $"Param{n} Error!!");
            else if (!Cells.TryEnum<znCharacterType>(parts[0], out var character)) Bad(e, $"Param{n} CharacterType Error!!");
            else charTypeList.Add((character, parts[1], Count(e, parts[2], $"Param{n} Count Error!!")));
        }
    }

    public znE_STAGE_TYPE type { get; }
    public string icon { get; }
    public int cnt { get; }

    /// <summary>What flies out of some types of characters instead.</summary>
    public List<(znCharacterType Type, string Icon, int Count)> charTypeList { get; } = [];

    int Count(RowReader e, string text, string wrong)
    {
        if (!int.TryParse(text, out var count)) Bad(e, wrong);
        return count;
    }

    void Bad(RowReader e, string wrong) =>
        e.Fail($"OtherDataList KillMobReward {wrong} stageType : {type}", "", znErrorLog.ERROR_OTHER_DATA_LIST);
}

/// <summary>The grade for a score that reaches a lower bound and stays below an upper one, which is -1 when there is none.</summary>
public sealed class znDataContentsClearGrade(RowReader e)
{
    public int min { get; } = e.Int("Param2");
    public int max { get; } = e.Int("Param3");
    public int grade { get; } = e.Int("Param4");

    /// <summary>Which of three lines explains the grade, and what the gauge of the battle shows.</summary>
    public int value { get; } = e.Int("Param5");
    public string text { get; } = e.Text("Param6");
}

/// <summary>One possible range of the number of rewards for a grade, with its weight.</summary>
public sealed class znDungeonRewardInfo(RowReader e)
{
    public znE_STAGE_TYPE type { get; } =
        e.Enum<znE_STAGE_TYPE>("Param1", "DungeonRewardInfo Param1 ???????? ???? ????!", znErrorLog.ERROR_OTHER_DATA_LIST);
    public int grade { get; } = e.Int("Param2");
    public int min { get; } = e.Int("Param3");
    public int max { get; } = e.Int("Param4");
    public float rate { get; } = e.Float("Param5");
}

/// <summary>The goods that a dungeon always gives.</summary>
public sealed class znDungeonRewardConstGoodsTypeInfo
{
    public znDungeonRewardConstGoodsTypeInfo(RowReader e)
    {
        type = e.Enum<znE_STAGE_TYPE>("Param1", "DungeonRewardInfo Param1 ???????? ???? ????!", znErrorLog.ERROR_OTHER_DATA_LIST, nameof(type));
        for (var n = 2; n <= 5; n++)
        {
            var text = e.Text("Param{0}", n, nameof(dataList));
            if (text == "0" || !Cells.TryEnum<znE_GOODS_TYPE>(text, out var goods)) break;
            if (!dataList.Contains(goods)) dataList.Add(goods);
        }
    }

    public znE_STAGE_TYPE type { get; }
    public List<znE_GOODS_TYPE> dataList { get; } = [];
}

/// <summary>The rewards of one kind of ranking.</summary>
public sealed record znRankingRewardInfo(znRankingType type, List<znRankingRewardItem> dataList);

/// <summary>The reward for a range of places, or of percents.</summary>
public sealed class znRankingRewardItem(RowReader e)
{
    public bool isPercent { get; } = e.Bool("Param2");
    public int min { get; } = e.Int("Param3");
    public int max { get; } = e.Int("Param4");
    public int reward { get; } = e.Key("Param5", znDataInfoType.RewardGroup);
    public string image { get; } = e.Picture("Param6");
    public string effect { get; } = e.Layout("Param7");

    public znDataInfoRewardGroup? GetRewardGroup() => Find<znDataInfoRewardGroup>(reward);

    public znDataInfoReward? GetReward() => GetRewardGroup()?.GetReward();
}

/// <summary>What a draw of artifacts costs and gives at a level.</summary>
public sealed class znArtifactGachaLevelData(RowReader e)
{
    public int level { get; } = e.Int("Param1");
    public int cost { get; } = e.Int("Param2");
    public bool isMax { get; } = e.Bool("Param3");
    public int reward { get; } = e.Key("Param4", znDataInfoType.RewardGroup);
}

/// <summary>The reward of one day of the three-day pass.</summary>
public sealed class znThreeDayPassRewardData(RowReader e)
{
    public int day { get; } = e.Int("Param1");
    public int rewardKey { get; } = e.Key("Param2", znDataInfoType.RewardGroup);
}

/// <summary>How a bastion is marked on the map.</summary>
public sealed class znBastionMasterDecoInfo(RowReader e)
{
    public int castleIndex { get; } = e.Int("Param1");
    public string emblemIcon { get; } = e.Picture("Param2");
    public string flagIcon { get; } = e.Picture("Param3");
    public string castleName { get; } = e.TextKey("Param4");
}

public sealed partial class znOtherDataTable
{
    /// <summary>What flies out of monsters, and out of those that others have called.</summary>
    public List<znDataKIllMobReward> killMobReward { get; } = [];
    public List<znDataKIllMobReward> killSpawnMobReward { get; } = [];
    public Dictionary<znE_STAGE_TYPE, List<znDataContentsClearGrade>> contentsClearGrade { get; } = [];
    public List<znDungeonRewardInfo> dungeonRewardInfo { get; } = [];
    public List<znDungeonRewardConstGoodsTypeInfo> dungeonConstGoodsTypeInfo { get; } = [];
    public List<znRankingRewardInfo> rankingRewardInfo { get; } = [];
    public List<znArtifactGachaLevelData> artifactGachaLevelInfo { get; } = [];

    /// <summary>In the order of the days.</summary>
    public List<znThreeDayPassRewardData> threeDayPassRewardList { get; } = [];
    public List<znBastionMasterDecoInfo> bastionMasterDecoInfoList { get; } = [];

    /// <summary>The scores that the rewards of the timing event begin at.</summary>
    public List<int> timingSocreIndexList { get; } = [];

    void LoadRewards(ListReader lists)
    {
        lists.Read(KillMobReward, killMobReward, e => new(e));
        lists.Read(KillSpawnMobReward, killSpawnMobReward, e => new(e));
        lists.Read(ContentsClearGrade, contentsClearGrade, StageType, e => new(e));
        lists.Read(DungeonRewardInfo, dungeonRewardInfo, e => new(e));
        lists.Read(DungeonRewardConstGoodsTypeInfo, dungeonConstGoodsTypeInfo, e => new(e));
        lists.Read(RankingReward, e =>
        {
            var (type, band) = (e.Enum<znRankingType>("Param1", "znRankingReward Param1 ??????!", BrokenEntryCode, "type"), new znRankingRewardItem(e));
            if (e.Failed) return;
            if (GetRankingRewardData(type) is not { } info) rankingRewardInfo.Add(info = new(type, []));
            info.dataList.Add(band);
        });
        lists.Read(ArtifactGachaLevelInfo, artifactGachaLevelInfo, e => new(e));
        lists.Read(ThreeDayPassReward, threeDayPassRewardList, e => new(e));
        threeDayPassRewardList.Sort((a, b) => a.day.CompareTo(b.day));
        lists.Read(BastionMasterDecoInfo, bastionMasterDecoInfoList, e => new(e));
        lists.Read(TimingEventScoreIndex,
            e => timingSocreIndexList.AddRange([e.Int("Param1", 0, "score1"), e.Int("Param2", 0, "score2"), e.Int("Param3", 0, "score3")]));
    }

    /// <summary>The icon and the count of what flies out of a monster.</summary>
    public (string Icon, int Count)? GetKillMobReward(znE_STAGE_TYPE type, znCharacterType characterType, bool isSpawn)
    {
        if ((isSpawn ? killSpawnMobReward : killMobReward).Find(entry => entry.type == type) is not { } found) return null;
        var other = found.charTypeList.FindIndex(drop => drop.Type == characterType);
        return other < 0 ? (found.icon, found.cnt) : (found.charTypeList[other].Icon, found.charTypeList[other].Count);
    }

    /// <summary>The grade for a score; 0 below the first.</summary>
    public int GetContentsClearGrade(znE_STAGE_TYPE type, long value)
    {
        if (!contentsClearGrade.TryGetValue(type, out var grades))
        {
            Log.Error($"GetContentsClearGrade Not Exist! {type}");
            return 0;
        }
        var found = grades.Find(grade => grade.min <= value && value < grade.max) ?? grades.Find(grade => grade.min <= value && grade.max == -1);
        if (found is null && grades.Exists(grade => grade.min <= value)) Log.Warning($"GetContentsClearGrade Not Exist! {type}/{value}");
        return found?.grade ?? 0;
    }

    /// <summary>The fewest and the most rewards of a grade. Without any entry these are int.MaxValue and int.MinValue.</summary>
    public (int Min, int Max) GetDungeonRandomRewardMinMax(znE_STAGE_TYPE type, int grade)
    {
        var (min, max) = (int.MaxValue, int.MinValue);
        foreach (var info in dungeonRewardInfo.Where(info => info.type == type && info.grade == grade))
            (min, max) = (Math.Min(min, info.min), Math.Max(max, info.max));
        return (min, max);
    }

    public znDungeonRewardConstGoodsTypeInfo? GetDungeonConstGoodsTypeInfo(znE_STAGE_TYPE type) =>
        dungeonConstGoodsTypeInfo.Find(info => info.type == type);

    public znRankingRewardInfo? GetRankingRewardData(znRankingType type) => rankingRewardInfo.Find(info => info.type == type);

    public znRankingRewardItem? GetRankingRewardData(znRankingType type, int rankNo, float rankRatio) =>
        GetRankingRewardData(type)?.dataList
        .Find(band => band.isPercent ? band.min <= rankRatio && rankRatio <= band.max : band.min <= rankNo && rankNo <= band.max);

    /// <summary>One roll of the rewards for a place.</summary>
    public List<znRewardInfoParam>? GetRankingRewards(znRankingType type, int rankNo, float rankRatio) =>
        GetRankingRewardData(type, rankNo, rankRatio) is { } band ? [.. znDataInfoRewardGroup.Roll(band.reward).Select(reward => reward.GetInfoParam())] : null;

    public znArtifactGachaLevelData? GetArtifactGachaLevelData(int level) => artifactGachaLevelInfo.Find(info => info.level == level);

    /// <summary>Reads a kind of stage. The prefix "Contents_" may be left out.</summary>
    static znE_STAGE_TYPE StageType(RowReader e)
    {
        var text = e.Text("Param1", 0, "type");
        if (!Cells.TryEnum<znE_STAGE_TYPE>($"Contents_{text}", out var type) && !Cells.TryEnum(text, out type) && !e.IsListing)
            e.Fail("OtherDataList ContentsClear StageType Error {1}", text);
        return type;
    }
}
