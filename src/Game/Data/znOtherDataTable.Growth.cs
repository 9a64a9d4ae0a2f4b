using static Wardens.Game.znOtherDataType;

namespace Wardens.Game;

/// <summary>How much of some goods a new account has, and where these goods are shown.</summary>
public sealed class znDataStartGoods(RowReader e)
{
    public znE_GOODS_TYPE type { get; } = e.Enum<znE_GOODS_TYPE>("Param1", "LoadStartGoods GoodsType ?????? {1}");
    public int startValue { get; } = e.Int("Param2");
    public string icon { get; } = e.Picture("Param3");
    public bool isShowTitleBar { get; } = e.Bool("Param4");
    public bool isShowInventory { get; } = e.Bool("Param5");
}

/// <summary>When a warden learns the skill with this index.</summary>
public sealed class znDataLeaderSkillOpenCondition(RowReader e)
{
    public int index { get; } = e.Int("Param1");
    public int level { get; } = e.Int("Param2");
    public int reinforce { get; } = e.Int("Param4");
}

public enum znE_ACCOUNT_BUFF_TYPE { Stat, TimeReward, Count }

/// <summary>A blessing of the camp fire.</summary>
public sealed class znAccountBuffText(RowReader e)
{
    public int index { get; } = e.Int("Param1");
    public znE_ACCOUNT_BUFF_TYPE type { get; } = e.Enum<znE_ACCOUNT_BUFF_TYPE>("Param2");

    /// <summary>The buff that the blessing gives, and in keyPlus the extra for players who have bought it.</summary>
    public int key { get; } = e.Key("Param3", znDataInfoType.AddBuff);
    public int resetCount { get; } = e.Int("Param4");
    public int keyPlus { get; } = e.Key("Param5", znDataInfoType.AddBuff);

    /// <summary>The growth of the time rewards at a level, as a fraction.</summary>
    public float GetValue(int level, bool isPlus) => Rate(key, level, 0.01f) + (isPlus ? GetPlusValue(level) : 0);

    /// <summary>The extra growth for players who have bought it.</summary>
    public float GetPlusValue(int level) => Rate(keyPlus, level, 0.001f);

    static float Rate(int key, int level, float unit) => Need<znDataInfoAddBuff>(key) is not { } row ? 0
        : unit * (row.baseValue + row.levelupValue * Math.Max(level - 1, 0));
}

/// <summary>How many wardens can stand in the line from a level on.</summary>
public sealed class znStageDeckCount(RowReader e)
{
    public int level { get; } = e.Int("Param1");
    public int count { get; } = e.Int("Param2");
}

/// <summary>Who fights in a slot of the first battle; the slots count from 1.</summary>
public sealed class znDataBattleTutorialInfo(RowReader e)
{
    public int index { get; } = e.Int("Param1");
    public int key { get; } = e.Key("Param2", znDataInfoType.Character);
    public int memberKey { get; } = e.Key("Param3", znDataInfoType.Character);
}

/// <summary>A language that the player can choose.</summary>
public sealed class znGlobalSupportLanguage(RowReader e)
{
    public string nation { get; } = e.Text("Param1");
    public znE_LANGUAGE_TYPE nationType { get; } =
        e.Enum<znE_LANGUAGE_TYPE>("Param2", "OtherData znE_LANGUAGE_TYPE error!!", znErrorLog.ERROR_OTHER_DATA_LIST);
}

public sealed partial class znOtherDataTable
{
    /// <summary>The first item of each chain, by kind of equipment.</summary>
    public int[] itemCombineKey { get; } = new int[(int)znE_ITEM_TYPE.Count];

    /// <summary>The weight of each stat in the combat power.</summary>
    public float[] combatPowerValue { get; } = new float[(int)znE_STAT.Count];
    public List<znDataStartGoods> startGoodsInfo { get; } = [];
    public Dictionary<znE_GOODS_TYPE, double> goodsLimitDic { get; } = [];
    public List<znDataLeaderSkillOpenCondition> leaderSkillOpenCondition { get; } = [];
    public Dictionary<(int Grade, int Step), int> leaderReinforceCostDic { get; } = [];
    public Dictionary<(int Grade, int Reinforce), int> skillReinforceCostDic { get; } = [];

    /// <summary>By level, the cost for each grade from 0.</summary>
    public Dictionary<int, int[]> specialWeaonCostInfo { get; } = [];
    public List<znAccountBuffText> accountBuff { get; } = [];
    public List<znStageDeckCount> stageDeckCountList { get; } = [];
    public List<znDataBattleTutorialInfo> battleTutorialInfo { get; } = [];
    public List<(int Slot, int Skill)> battleTutorialMainSkillInfo { get; } = [];
    public List<znGlobalSupportLanguage> globalSupportLanguage { get; } = [];

    void LoadGrowth(ListReader lists)
    {
        lists.Read(ItemCombineKey, e =>
        {
            const string wrong = "Key {0} Param1 ?????? ???? ??????!";
            var (type, item) = (e.Enum<znE_ITEM_TYPE>("Param1", wrong, 0, "type"), e.Key("Param2", znDataInfoType.Item, 0, "item"));
            if ((int)type >= itemCombineKey.Length) e.Fail(wrong);
            else if (!e.Failed) itemCombineKey[(int)type] = item;
        });
        lists.Read(CombatPowerValue, e =>
        {
            var (stat, weight) = (e.Enum<znE_STAT>("Param1", "OtherDataList?? CombatPowerValue???? param1 ?????? {1}", 0, "stat"), e.Float("Param2", 0, "weight"));
            if (!e.Failed && stat != znE_STAT.Count) combatPowerValue[(int)stat] = weight;
        }, goesOn: true);
        lists.Read(StartGoods, startGoodsInfo, e => new(e));
        lists.Read(GoodsLimit, goodsLimitDic,
            e => e.Enum<znE_GOODS_TYPE>("Param1", "OtherDataList error GoodsLimit Check GoodsType", 0, "goods"), e => e.Int("Param2", 0, "limit"));
        lists.Read(LeaderSkillOpenLevel, leaderSkillOpenCondition, e => new(e));
        lists.Read(LeaderReinforceCostInfo, leaderReinforceCostDic, e => (e.Int("Param1", 0, "grade"), e.Int("Param2", 0, "step")),
            e => e.Int("Param3", 0, "cost"));
        lists.Read(SkillReinforceCost, skillReinforceCostDic, e => (e.Int("Param1", 0, "grade"), e.Int("Param2", 0, "reinforce")),
            e => e.Int("Param3", 0, "cost"));
        lists.Read(SpecialWeaponLevelupCost, specialWeaonCostInfo, e => e.Int("Param1", 0, "level"),
            e => [.. Enumerable.Range(2, 7).Select(n => e.Int("Param{0}", n, $"grade{n - 2}"))]);
        lists.Read(AccountBuff, accountBuff, e => new(e));
        lists.Read(StageDeckCount, stageDeckCountList, e => new(e));
        lists.Read(BattleTutorialInfo, battleTutorialInfo, e => new(e));
        lists.Read(BattleTutorialInfoMainSkill, battleTutorialMainSkillInfo,
            e => (e.Int("Param1", 0, "slot"), e.Key("Param2", znDataInfoType.Skill, 0, "skill")));
        lists.Read(GlobalSupportLanguage, globalSupportLanguage, e => new(e));
    }

    public string GetGoodsIcon(znE_GOODS_TYPE type)
    {
        if (startGoodsInfo.Find(goods => goods.type == type) is { } found) return found.icon;
        Log.ErrorOnce($"{type} otherDataList StartGoods 재화 정보 없음!");
        return "";
    }

    /// <summary>The level and the grade-up at which a warden learns the skill with this index; -1 when it never does.</summary>
    public void GetLeaderSKillOpenLevelAndReinforce(int index, out int openLevel, out int openReinforce)
    {
        var found = leaderSkillOpenCondition.Find(condition => condition.index == index);
        if (found is null) Log.Error($"GetLeaderSKillOpenLevel Index 비정상 {index}");
        (openLevel, openReinforce) = (found?.level ?? -1, found?.reinforce ?? -1);
    }

    /// <summary>The stones for one step of a grade-up.</summary>
    public int GetLeaderGradeUpGoods(int grade, int step) => leaderReinforceCostDic.TryGetValue((grade, step), out var cost) ? cost : 1;

    public int GetLeaderLevel() => otherData.leaderMaxLevel;

    public int GetSpecialWeaponLevelupCost(int grade, int level)
    {
        level = Math.Min(Math.Max(level, 1), otherData.specialWeaponMaxLevel);
        if (!specialWeaonCostInfo.TryGetValue(level, out var costs)) Log.Error($"Can't Find SpecialWeapon Levelup Cost Level : {level}");
        else if (grade >= 0 && grade < costs.Length) return costs[grade];
        else Log.Error($"Can't Find SpecialWeapon Levelup Cost grade : {grade}");
        return 0;
    }

    public int GetSkillReinforceCost(int reinforce, int grade) =>
        skillReinforceCostDic.TryGetValue((grade, reinforce), out var cost) ? cost : int.MaxValue;

    public znAccountBuffText? GetAccountBuffInfo(int index)
    {
        var found = accountBuff.Find(buff => buff.index == index);
        if (found is null) Log.Error($"인덱스 비정상 {index}");
        return found;
    }

    public znAccountBuffText? GetAccountBuffInfo(znE_ACCOUNT_BUFF_TYPE type) => accountBuff.Find(buff => buff.type == type);

    public int GetStageDeckCount(int level) => stageDeckCountList.FindLast(row => row.level <= level)?.count ?? 0;
}
