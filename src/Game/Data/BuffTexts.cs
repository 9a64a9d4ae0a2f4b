namespace Wardens.Game;

/// <summary>Describes a buff in words. <see cref="BuffSentence.ByType"/> says how for each kind of buff.</summary>
public class znBuffValueInfo
{
    public znDataInfoBuff? data { get; private set; }

    /// <summary>Seconds to mention when the buff itself has no time.</summary>
    public float buffTime { get; set; }

    public static znBuffValueInfo? Create(znDataInfoBuff buff)
    {
        if (!BuffSentence.ByType.TryGetValue(buff.type, out var make))
        {
            Log.Error($"BuffText type 비정상! {buff.type}");
            return null;
        }
        var text = make();
        text.data = buff;
        text.Init_(buff);
        return text;
    }

    /// <summary>The row of the buff. Only texts of a fighter's buffs have one.</summary>
    protected znDataInfoBuff Row => data!;

    protected virtual void Init_(znDataInfoBuff buff)
    {
    }

    /// <summary>The buffs of a list of keys, as far as they exist.</summary>
    internal static IEnumerable<znDataInfoBuff> GetBuffs(string keys) => Cells.IntList(keys).Select(key => Need<znDataInfoBuff>(key)).OfType<znDataInfoBuff>();

    /// <summary>How many seconds the buff lasts at a level; none when it is over at once or never.</summary>
    protected string? GetTime(int level)
    {
        var time = data?.GetTime(level) is > 0 and var own ? own : buffTime;
        return time > 0 ? BuffSentence.InCyan(znGameText.GetFloatString(time)) : null;
    }

    private protected Phrase AddTime(Phrase phrase, int level) => GetTime(level) is { } time ? phrase.AppendToKey("_Time").With(time) : phrase;

    /// <summary>The buffs of an aura last as long as the aura says.</summary>
    public virtual void SetBuffTime()
    {
        if (data is { skillKey: > 0 } && data.Skill is { type: znSkillType.Aura, param1: > 0 } aura) buffTime = aura.param1;
    }

    public virtual void GetText(int level, List<string> lines)
    {
    }

    public virtual void GetValueText(int level, List<string> lines) => lines.Add("");
}

/// <summary>Describes the stats that a buff changes, one character's or the whole account's.</summary>
public sealed class znStatBuffText : znBuffValueInfo
{
    public znStatBuffText()
    {
    }

    public znStatBuffText(bool isRatio, znE_ADD_BUFF_APPLY_TYPE applyType, znDataInfoStat baseStat, znDataInfoStat levelStat) =>
        (this.isRatio, this.applyType, this.baseStat, this.levelStat) = (isRatio, applyType, baseStat, levelStat);

    /// <summary>True when the values are fractions of the holder's own stats.</summary>
    public bool isRatio { get; private set; }
    public znE_ADD_BUFF_APPLY_TYPE applyType { get; }
    public znDataInfoStat? baseStat { get; private set; }
    public znDataInfoStat? levelStat { get; private set; }

    /// <summary>The stats that change, with their values at a level.</summary>
    public IEnumerable<(znE_STAT Stat, float Value)> GetValues(int level) =>
        from stat in Enum.GetValues<znE_STAT>().SkipLast(1)
        let first = baseStat?.stat[(int)stat] ?? 0
        let each = levelStat?.stat[(int)stat] ?? 0
        where first != 0 || each != 0
        select (stat, level < 2 ? first : first + each * (level - 1));

    public override void GetText(int level, List<string> lines) => GetText(level, 1, lines);

    /// <summary>Describes the buff with its values times a share. A share of 0 names the stats that it will change later.</summary>
    public void GetText(int level, float share, List<string> lines)
    {
        foreach (var (stat, value) in GetValues(level))
        {
            // This stat shortens the casting time, so more of it reads as a decrease.
            var isMore = stat == znE_STAT.SkillPreDelay ? value < 0 : value > 0;
            var phrase = AddTime(new($"GT_Buff_Stat{(isMore ? "_Inc" : "_Dec")}"), level);
            if (znGameUtil.GetAddBuffApplyTypeString(applyType, out var ending, out var whom)) phrase.AppendToKey(ending).With(whom);
            lines.Add($"{phrase.With(znGameText.GetText($"GT_{stat}")).With(Write(stat, value * share, isRatio))}");
        }
    }

    public override void GetValueText(int level, List<string> lines) => lines.AddRange(GetValues(level).Select(change => Write(change.Stat, change.Value, isRatio)));

    /// <summary>The values alone. Fractions of a stat are written as numbers, not in percent.</summary>
    public void GetAccountBuffValue(int level, List<string> lines) => lines.AddRange(GetValues(level).Select(change => Write(change.Stat, change.Value, false)));

    protected override void Init_(znDataInfoBuff buff) =>
        (isRatio, baseStat, levelStat) = (buff.dataType != znE_BUFF_DATA_TYPE.Data, Stats(buff.param1), Stats(buff.param2));

    static string Write(znE_STAT stat, float value, bool isRatio) =>
        isRatio || znGameUtil.GetStatType(stat) == znStatStringType.Percent ? BuffSentence.Percent(value) : BuffSentence.Whole(value);

    static znDataInfoBuffStat? Stats(string key) => int.TryParse(key, out var number) ? Need<znDataInfoBuffStat>(number) : null;
}

/// <summary>Describes in words when a buff takes effect.</summary>
public class znBuffConditionTextBase
{
    public znDataInfoBuffCondition? data { get; private set; }

    public static znBuffConditionTextBase Create(znDataInfoBuffCondition condition)
    {
        var text = ConditionSentence.ByType.TryGetValue(condition.type, out var make) ? make() : new znBuffConditionTextBase();
        text.data = condition;
        return text;
    }

    public virtual void GetText(int level, List<string> lines)
    {
    }

    public virtual void GetValueText(int level, List<string> lines) => lines.Add("");
}
