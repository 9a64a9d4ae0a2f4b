using System.Text.Json;

namespace Wardens.Game;

/// <summary>The lists of <see cref="znOtherDataTable"/>, by the names of their tables.</summary>
public enum znOtherDataType
{
    ItemCombineKey, CombatPowerValue, ItemOptionGrade, KillMobReward, ContentsClearGrade, RuneDismentleValue, RuneOptionCost, StartGoods,
    ResetTimer, Attendance, LeaderSkillOpenLevel, ContentsOpen, AccountBuff, GoodsLimit, KillSpawnMobReward, LeaderReinforceCostInfo,
    BattleTutorialInfo, RuneOptionCountInfo, BattleTutorialInfoMainSkill, RuneEnableSubOption, SkillSynergy, LeaderMaxLevel,
    GoodsShortCut, GoodsShortCutToolBar, DungeonRewardInfo, RankingReward, DungeonRewardConstGoodsTypeInfo, ContentsOpenShortCut,
    RuneMainOptionInfo, SpecialWeaponExp, StageDeckCount, GlobalSupportLanguage, SpecialWeaponLevelupCost, LeaderPotentialOpenGrade,
    LeaderPotentialOptionInfo, ArtifactGachaLevelInfo, ThreeDayPassReward, SkillReinforceCost, BastionMasterDecoInfo,
    TimingEventScoreIndex, Captain, CaptainPace, Count
}

/// <summary>The small lists of the game data that have no kind of their own.</summary>
public sealed partial class znOtherDataTable
{
    /// <summary>Reports of broken entries reach the player under this code.</summary>
    const int BrokenEntryCode = znErrorLog.ERROR_OTHER_DATA_LIST;

    public void Load(JsonElement node)
    {
        var reader = new RowReader();
        Load(new ListReader(type => znDataInfoManager.Rows(znDataInfoManager.Member(node, type.ToString())).Select(entry =>
        {
            reader.Open($"OtherDataList {type}", entry);
            return reader;
        })));
    }

    internal void Load(ListReader lists)
    {
        LoadOpen(lists);
        LoadOptions(lists);
        LoadGrowth(lists);
        LoadRewards(lists);
        LoadTimers(lists);
        LoadCaptains(lists);
    }
}

/// <summary>Fills the lists of <see cref="znOtherDataTable"/>. A broken entry ends its list, unless that is read with goesOn.</summary>
sealed class ListReader(Func<znOtherDataType, IEnumerable<RowReader>> entries)
{
    public void Read(znOtherDataType type, Action<RowReader> read, bool goesOn = false)
    {
        foreach (var entry in entries(type))
        {
            read(entry);
            if (entry.Failed && !goesOn) return;
        }
    }

    public void Read<T>(znOtherDataType type, List<T> list, Func<RowReader, T> make, bool goesOn = false) => Read(type, e =>
    {
        var made = make(e);
        if (!e.Failed) list.Add(made);
    }, goesOn);

    /// <summary>Fills a list for each key.</summary>
    public void Read<TKey, T>(znOtherDataType type, Dictionary<TKey, List<T>> lists, Func<RowReader, TKey> key, Func<RowReader, T> make)
        where TKey : notnull => Read(type, e =>
    {
        var (of, made) = (key(e), make(e));
        if (e.Failed) return;
        if (!lists.TryGetValue(of, out var list)) lists[of] = list = [];
        list.Add(made);
    });

    /// <summary>Fills a map in which each key stands once.</summary>
    public void Read<TKey, T>(znOtherDataType type, Dictionary<TKey, T> map, Func<RowReader, TKey> key, Func<RowReader, T> make,
        string? twice = null, int code = 0) where TKey : notnull => Read(type, e =>
    {
        var (of, made) = (key(e), make(e));
        if (!e.Failed && !map.TryAdd(of, made)) e.Fail(twice ?? "{2}: {1} stands there twice", $"{of}", code);
    });
}
