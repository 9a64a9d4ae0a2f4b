using static Wardens.Game.znOtherDataType;

namespace Wardens.Game;

/// <summary>A grade of an option: the rows with its lowest and highest values, and how likely it is.</summary>
public sealed class znDataItemOptionGrade(RowReader e, int first, znDataInfoType rows)
{
    public int grade { get; } = e.Int("Param{0}", first);
    public int minKey { get; } = e.Key("Param{0}", rows, first + 1);
    public int maxKey { get; } = e.Key("Param{0}", rows, first + 2);

    /// <summary>The weight in percent.</summary>
    public float rate { get; } = e.Float("Param{0}", first + 3);
}

/// <summary>What changing a rune's options costs: a base, and more for each option that is kept.</summary>
public sealed class znDataRuneOptionCost(RowReader e)
{
    public int grade { get; } = e.Int("Param1");
    public int baseCost { get; } = e.Int("Param2");
    public int lockCost { get; } = e.Int("Param3");
}

/// <summary>How likely a rune has a number of options.</summary>
public sealed class znDataRuneOptionCountInfo(RowReader e)
{
    public float rate { get; } = e.Float("Param2") * 0.01f;
    public int count { get; } = e.Int("Param3");
}

public sealed partial class znOtherDataTable
{
    /// <summary>The grades of sub options, of main options by kind of item, and of the wardens' potentials.</summary>
    public List<znDataItemOptionGrade> itemOptionGrade { get; } = [];
    public Dictionary<znE_ITEM_TYPE, List<znDataItemOptionGrade>> runeMainOptionDic { get; } = [];
    public List<znDataItemOptionGrade> leaderPotentialOptionInfo { get; } = [];

    /// <summary>What a rune of a grade gives when it is taken apart.</summary>
    public Dictionary<int, int> runeDismentleValue { get; } = [];
    public List<znDataRuneOptionCost> runeOptionCost { get; } = [];
    public Dictionary<znE_GRADE, List<znDataRuneOptionCountInfo>> runeOptionCountInfoDic { get; } = [];

    /// <summary>The stats that the sub options of a kind of item can change.</summary>
    public Dictionary<znE_ITEM_TYPE, List<znE_STAT>> runeEnableSubOptionInfoDic { get; } = [];

    /// <summary>The grade of a warden that opens each potential.</summary>
    public Dictionary<int, int> leaderPotentialOpenGradeInfo { get; } = [];

    void LoadOptions(ListReader lists)
    {
        lists.Read(ItemOptionGrade, itemOptionGrade, e => new(e, 1, znDataInfoType.ItemStat));
        lists.Read(RuneMainOptionInfo, runeMainOptionDic, e => e.Enum<znE_ITEM_TYPE>("Param1", null, 0, "itemType"),
            e => new(e, 2, znDataInfoType.ItemStat));
        lists.Read(LeaderPotentialOptionInfo, leaderPotentialOptionInfo, e => new(e, 1, znDataInfoType.Stat));
        lists.Read(RuneDismentleValue, runeDismentleValue, e => e.Int("Param1", 0, "grade"), e => e.Int("Param2", 0, "value"));
        lists.Read(RuneOptionCost, runeOptionCost, e => new(e));
        lists.Read(RuneOptionCountInfo, runeOptionCountInfoDic,
            e => e.Enum<znE_GRADE>("Param1", "RuneOptionCountInfo?? Param1 ????!!", BrokenEntryCode, "grade"), e => new(e));
        lists.Read(RuneEnableSubOption, runeEnableSubOptionInfoDic,
            e => e.Enum<znE_ITEM_TYPE>("Param1", "RuneEnableSubOption Param1 ????!!", BrokenEntryCode, "itemType"),
            e => e.Enum<znE_STAT>("Param2", "RuneEnableSubOption Param2 ????!!", BrokenEntryCode, "stat"));
        lists.Read(LeaderPotentialOpenGrade,
            e => leaderPotentialOpenGradeInfo.TryAdd(e.Int("Param1", 0, "slot"), e.Int("Param2", 0, "grade")));

        CheckSum("ItemOptionGrade?? ???? ?????? 100%?? ?????? ?? ??!", itemOptionGrade);
        CheckSum("leaderPotentialOptionInfo?? ???? ?????? 100%?? ?????? ?? ??!", leaderPotentialOptionInfo);
        foreach (var (type, grades) in runeMainOptionDic) CheckSum($"RuneMainOptionInfo?? ???? ?????? 100%?? ?????? ?? ??! {type}", grades);
    }

    /// <summary>Draws the grade of a sub option, or of the main option of a kind and grade of item.</summary>
    public znDataItemOptionGrade? GetItemOption(znE_ITEM_TYPE type, bool isMain, int grade) =>
        Drawn(isMain ? runeMainOptionDic.GetValueOrDefault(type, []).FindAll(option => option.grade == grade) : itemOptionGrade);

    public znDataItemOptionGrade? GetLeaderPotentialOption() => Drawn(leaderPotentialOptionInfo);

    /// <summary>The lowest and highest value of a stat in the options of a grade, or of all grades when it is below 0. Without any, the lowest is float.MaxValue.</summary>
    public void GetItemOptionMinAndMax(znE_ITEM_TYPE type, int grade, int statIndex, bool isMain, out float outMin, out float outMax) =>
        MinAndMax(isMain ? runeMainOptionDic.GetValueOrDefault(type, []) : itemOptionGrade, znDataInfoType.ItemStat, grade, statIndex, out outMin, out outMax);

    public void GetPotentialOptionMinAndMax(znE_ITEM_TYPE type, int grade, int statIndex, out float outMin, out float outMax) =>
        MinAndMax(leaderPotentialOptionInfo, znDataInfoType.Stat, grade, statIndex, out outMin, out outMax);

    /// <summary>True when a warden of this grade has the potential; also tells which grade it takes.</summary>
    public bool CheckLeaderPotentialOpenGrade(int index, int currentGrade, out int grade) =>
        leaderPotentialOpenGradeInfo.TryGetValue(index, out grade) && currentGrade >= grade;

    public int GetRuneDismentleValue(int grade)
    {
        if (!runeDismentleValue.TryGetValue(grade, out var value)) Log.Error($"GetRuneDismentleValue 해당 Grade {grade}  비정상!");
        return value;
    }

    public bool GetRuneOptionCost(int grade, int lockCount, ref int optionGoods)
    {
        if (runeOptionCost.Find(cost => cost.grade == grade) is not { } found)
        {
            Log.Error($"GetRuneOptionCost 해당 Grade {grade}  비정상!");
            return false;
        }
        optionGoods = found.baseCost + lockCount * found.lockCost;
        return true;
    }

    public int GetRandomRuneOptionCount(int rank)
    {
        if (!runeOptionCountInfoDic.TryGetValue((znE_GRADE)rank, out var counts)) return 0;
        return Draw.PickIndex(counts, count => count.rate) is >= 0 and var drawn ? counts[drawn].count : 0;
    }

    public List<znE_STAT>? GetRuneSubOptionList(znE_ITEM_TYPE type) => runeEnableSubOptionInfoDic.GetValueOrDefault(type);

    /// <summary>Draws the stat of a sub option, or gives -1.</summary>
    public int GetRuneSubOptionIndex(znE_ITEM_TYPE type) =>
        GetRuneSubOptionList(type) is { Count: > 0 } stats ? (int)stats[DataHost.Now.Random.Next(stats.Count)] : -1;

    static void CheckSum(string message, List<znDataItemOptionGrade> grades)
    {
        var sum = grades.Sum(grade => grade.rate);
        if (sum > 100.001f) Log.Error($"{message} {sum}");
    }

    static znDataItemOptionGrade? Drawn(List<znDataItemOptionGrade> grades) =>
        grades.Count == 0 ? null : grades[Math.Max(Draw.PickIndex(grades, grade => grade.rate), 0)];

    static void MinAndMax(List<znDataItemOptionGrade> grades, znDataInfoType rows, int grade, int statIndex, out float min, out float max)
    {
        (min, max) = (float.MaxValue, 0);
        foreach (var option in grades.Where(option => grade < 0 || option.grade == grade))
        {
            if (Stats(option.minKey) is not { } lowest || Stats(option.maxKey) is not { } highest) continue;
            min = Math.Min(min, lowest.stat.ElementAtOrDefault(statIndex));
            max = Math.Max(max, highest.stat.ElementAtOrDefault(statIndex));
        }
        znDataInfoStat? Stats(int key) => Need<znDataInfoStat>(key, rows);
    }
}
