/*
 * Turns the rows of buffs and their conditions into lines of game text. Two tables map a row's
 * type to a factory; the Create method of the base class runs the factory, stores the row in the
 * new object and, for buffs, calls Init_, so the text methods may only run after that. GetText
 * then appends sentences to the caller's list, and GetValueText appends bare values. A sentence
 * grows as a Phrase, whose key endings and values pile up in call order, so reordering those calls
 * asks for another text or shifts its values.
 */
using System.Globalization;
using System.Text.RegularExpressions;

namespace Wardens.Game;

/// <summary>A game text whose key is put together along with the values that the text takes.</summary>
sealed class Phrase(string key)
{
    /// <summary>
    /// Handed to GetText in the order of the With calls, so that order decides which slot of the
    /// text a value fills.
    /// </summary>
    readonly List<object?> _values = [];
    string _key = key;

    /// <summary>
    /// Changes this same phrase and returns it only for chaining, so callers may ignore the result,
    /// as Part does with its "_Percent" ending.
    /// </summary>
    public Phrase AppendToKey(string ending)
    {
        _key += ending;
        return this;
    }

    public Phrase With(string value)
    {
        _values.Add(value);
        return this;
    }

    /// <summary>
    /// The text is looked up only here, when a finished phrase is converted or interpolated; until
    /// then endings and values can still be added.
    /// </summary>
    public override string ToString() => znGameText.GetText(_key, [.. _values]);
}

/// <summary>Describes a buff in one sentence, and gives its bare value for comparing levels.</summary>
sealed partial class BuffSentence(Func<BuffSentence, int, Phrase> say, Func<BuffSentence, int, string>? getValue = null) : znBuffValueInfo
{
    static readonly Color Green = new(0, 255, 0), Cyan = new(0, 255, 255);

    /// <summary>How each kind of buff is described.</summary>
    public static readonly Dictionary<znE_BUFF_TYPE, Func<znBuffValueInfo>> ByType = new()
    {
        [znE_BUFF_TYPE.Empty] = () => new znBuffTextEmpty(),
        [znE_BUFF_TYPE.Damage] = () => new BuffSentence((b, level) => b.Amount(new($"GT_Buff_Damage{b.Sign(level)}"), level), Amount),
        [znE_BUFF_TYPE.Stat] = () => new znStatBuffText(),
        [znE_BUFF_TYPE.Dot] = () => new BuffSentence((b, level) => b.Amount(b.Timed($"Dot{b.Sign(level)}", level).With(b.Row.param3), level), Amount),
        [znE_BUFF_TYPE.Shield] = () => new BuffSentence((b, level) => b.Amount(b.Timed("Shield", level), level), Amount),
        [znE_BUFF_TYPE.Summon] = () => new znBuffDescParser(),
        [znE_BUFF_TYPE.Reflect] = () => new BuffSentence((b, level) => b.Part("Reflect", level).With(Percent(otherData.reflectMaxRate)), (b, level) => b.Share(level)),
        [znE_BUFF_TYPE.Dispel] = () => new BuffSentence((b, level) =>
        {
            // A helpful buff takes away debuffs, and any other kind takes away buffs, so the key
            // names the opposite of the row's own type. The enum member's name becomes part of the
            // key, so renaming it would change which text is looked up.
            var removed = b.Row.applyType == znE_BUFF_APPLY_TYPE.Buff ? znE_BUFF_APPLY_TYPE.Debuff : znE_BUFF_APPLY_TYPE.Buff;
            // The buff's value serves as the chance here: 0.5 on a Buff row gives the key
            // "GT_Buff_Dispel_Debuff_Rate" and one value, while 1 or more leaves off "_Rate" and
            // the value.
            return Chance(new($"GT_Buff_Dispel_{removed}"), b.Value(level));
        }),
        [znE_BUFF_TYPE.Vampire] = () => new BuffSentence(
            (b, level) => b.Part(b.Row.applyType == znE_BUFF_APPLY_TYPE.Debuff ? "Vampire_Foe" : "Vampire", level), (b, level) => b.Share(level)),
        [znE_BUFF_TYPE.Registance] = () => new BuffSentence((b, level) => Chance(b.Timed("Registance", level), Cells.Number(b.Row.param3)).With(b.Row._name)),
        [znE_BUFF_TYPE.CC] = () => new BuffSentence((b, level) => b.Timed("CC", level).With(b.Row._name)),
        [znE_BUFF_TYPE.Aggro] = Timed("Aggro"),
        [znE_BUFF_TYPE.AttackCount] = () => new BuffSentence((b, level) => b.Amount(new Phrase("GT_Buff_AttackCount").With(b.Row.param3), level), Amount),
        [znE_BUFF_TYPE.Dead] = () => new BuffSentence((_, _) => new("GT_Buff_Dead")),
        [znE_BUFF_TYPE.Attribute] = () => new BuffSentence((b, level) => b.Timed("Attribute", level).With(InGreen(znGameText.GetText($"GT_Attr_{b.Row.param1}")))),
        [znE_BUFF_TYPE.Push] = () => new BuffSentence((b, level) => b.Timed(Cells.Number(b.Row.param1) < 0 ? "Push_Pull" : "Push", level)),
        [znE_BUFF_TYPE.AddBuff] = () => new znBuffDataText(),
        [znE_BUFF_TYPE.DamageRange] = () => new BuffSentence((b, level) => b.ForSkill("DamageRange", level), (b, level) => Percent(b.Value(level))),
        [znE_BUFF_TYPE.DotTime] = () => new BuffSentence((b, level) => b.ForSkill("DotTime", level)),
        [znE_BUFF_TYPE.AttrImmune] = () => new BuffSentence((b, level) => b.Timed("AttrImmune", level).With(znGameText.GetText($"GT_Attr_{b.Row.param1}"))),
        [znE_BUFF_TYPE.HealDecrease] = () => new BuffSentence((b, level) => b.Timed("HealDecrease", level).With(Percent(b.Value(level)))),
        [znE_BUFF_TYPE.ShieldCharge] = Shared("ShieldCharge"),
        [znE_BUFF_TYPE.OverHeal] = Shared("OverHeal"),
        [znE_BUFF_TYPE.DeadBuff] = () => new znBuffTextDeadBuff(),
        [znE_BUFF_TYPE.Invincible] = Timed("Invincible"),
    };

    /// <summary>
    /// True when the amount is relative to a stat and so is written in percent, with the stat named
    /// beside it.
    /// </summary>
    bool IsByStat => Row.dataType != znE_BUFF_DATA_TYPE.Data;

    /// <summary>What the buff waits for, if it has a condition.</summary>
    znDataInfoBuffCondition? Condition => Row.conditionKey > 0 ? Find<znDataInfoBuffCondition>(Row.conditionKey) : null;

    public override void GetText(int level, List<string> lines)
    {
        lines.Add($"{say(this, level)}");
        Condition?.GetDesc(level, lines);
    }

    /// <summary>
    /// A kind without a getValue still adds one empty line, so the buff takes up exactly one line
    /// before those of its condition.
    /// </summary>
    public override void GetValueText(int level, List<string> lines)
    {
        lines.Add(getValue?.Invoke(this, level) ?? "");
        Condition?.GetValueText(level, lines);
    }

    internal static string InGreen(string text) => znGameText.GetColorString(Green, text);

    internal static string InCyan(string text) => znGameText.GetColorString(Cyan, text);

    /// <summary>
    /// Drops the sign, because the wording of the chosen text has to tell the direction.
    /// </summary>
    internal static string Percent(float value) => InGreen(znGameText.GetPercentString(Math.Abs(value)));

    /// <summary>
    /// Cuts off the fraction instead of rounding: -12.9 is written as 12.
    /// </summary>
    internal static string Whole(float value) => InGreen(znGameText.GetCommaString(MathF.Truncate(Math.Abs(value))));

    /// <summary>
    /// Goes by IsByStat alone, whereas Share also writes percent when the value type says so.
    /// </summary>
    static string Amount(BuffSentence of, int level) => of.IsByStat ? Percent(of.Value(level)) : Whole(of.Value(level));

    /// <summary>
    /// Returns a factory for the table; the overload that takes a level builds the phrase itself.
    /// </summary>
    static Func<znBuffValueInfo> Timed(string kind) => () => new BuffSentence((b, level) => b.Timed(kind, level));

    /// <summary>Describes a buff whose value is a share of a hit or heal, or a fixed amount.</summary>
    static Func<znBuffValueInfo> Shared(string kind) => () => new BuffSentence((b, level) => b.Part(kind, level), (b, level) => b.Share(level));

    /// <summary>Adds a chance to the sentence, unless it is certain.</summary>
    static Phrase Chance(Phrase phrase, float rate) => rate < 1 ? phrase.AppendToKey("_Rate").With(Percent(rate)) : phrase;

    /// <summary>The value at a level. Over-heals have theirs in Param3 and Param4.</summary>
    float Value(int level) => Row.type == znE_BUFF_TYPE.OverHeal ? Row.ApplyValueUseParam34(level) : Row.ApplyValue(level);

    string Share(int level) => IsByStat || Row.valueType == znE_BUFF_VALUE_TYPE.Percent ? Percent(Value(level)) : Whole(Value(level));

    /// <summary>
    /// Endings come in the order time, stat, percent, and the share is the last value. A timed
    /// Reflect on TargetStat gets "GT_Buff_Reflect_Time_Target" with time, stat name and share; a
    /// timed one on plain Data in percent gets "GT_Buff_Reflect_Time_Percent" with time and share.
    /// </summary>
    Phrase Part(string kind, int level)
    {
        var phrase = ByStat(Timed(kind, level));
        if (!IsByStat && Row.valueType == znE_BUFF_VALUE_TYPE.Percent) phrase.AppendToKey("_Percent");
        return phrase.With(Share(level));
    }

    /// <summary>
    /// Negative damage is healing, so -30 picks the "_Heal" text and the amount is later written as
    /// 30. Zero counts as damage.
    /// </summary>
    string Sign(int level) => Value(level) < 0 ? "_Heal" : "_Damage";

    Phrase Timed(string kind, int level) => AddTime(new($"GT_Buff_{kind}"), level);

    /// <summary>
    /// The ending tells whose skill is meant: "_Summon" if param3 starts with exactly that word,
    /// otherwise "_Self", also when param3 is empty. This "_Self" has nothing to do with the one
    /// that ByStat adds.
    /// </summary>
    Phrase ForSkill(string kind, int level) =>
        Timed(kind, level).AppendToKey(Row.param3.StartsWith("Summon", StringComparison.Ordinal) ? "_Summon" : "_Self").With(Percent(Value(level)));

    /// <summary>
    /// TargetStat gives "_Target" and every other stat-based type "_Self". The stat's name goes in
    /// before the amount, and plain Data passes through unchanged.
    /// </summary>
    Phrase ByStat(Phrase phrase) => !IsByStat ? phrase
        : phrase.AppendToKey(Row.dataType == znE_BUFF_DATA_TYPE.TargetStat ? "_Target" : "_Self").With(znGameText.GetText($"GT_{Row.applyStat}"));

    /// <summary>
    /// Whatever the caller has added stays in front. A timed, stat-based Dot reaches
    /// "GT_Buff_Dot_Damage_Time_Self" with time, param3, stat name and amount, in that order.
    /// </summary>
    Phrase Amount(Phrase phrase, int level) => ByStat(phrase).With(Amount(this, level));
}

/// <summary>Describes a buff that has no effect of its own, only a condition.</summary>
sealed class znBuffTextEmpty : znBuffValueInfo
{
    public override void GetText(int level, List<string> lines)
    {
        // Without a condition there is nothing to tell, so not even an empty line is added.
        if (Row.conditionKey <= 0) return;
        if (Row.param4.Length == 0)
        {
            Find<znDataInfoBuffCondition>(Row.conditionKey)?.GetDesc(level, lines);
            return;
        }
        // A text named in param4 replaces the condition's usual description, and the custom
        // variant adds its lines after it.
        lines.Add(znGameText.GetText(Row.param4));
        znDataInfoBuffCondition.GetBuffDesc_custom(Row.conditionKey, level, lines);
    }

    public override void GetValueText(int level, List<string> lines) =>
        Find<znDataInfoBuffCondition>(Row.conditionKey)?.GetValueText(level, lines);
}

/// <summary>Describes the buffs that a buff adds to a skill.</summary>
sealed class znBuffDataText : znBuffValueInfo
{
    public override void GetText(int level, List<string> lines)
    {
        foreach (var buff in GetBuffs(Row.param3)) buff.GetDesc(level, lines);
        if (Row.conditionKey > 0) znDataInfoBuffCondition.GetBuffDesc(Row.conditionKey, level, lines);
    }

    public override void GetValueText(int level, List<string> lines)
    {
        foreach (var buff in GetBuffs(Row.param3)) buff.GetValueText(level, lines);
    }
}

/// <summary>Describes the buffs that the death of a fighter puts on those around him. Each line says when.</summary>
sealed class znBuffTextDeadBuff : znBuffValueInfo
{
    public override void GetText(int level, List<string> lines)
    {
        // Gathered apart from the caller's lines, because each effect is then wrapped in a
        // sentence of its own and lines already in the list must stay as they are.
        var effects = new List<string>();
        foreach (var buff in GetBuffs(Row.param2)) buff.GetDesc(level, effects);
        // The time is that of this buff, not of the buffs it puts on others. A Debuff row with a
        // time gives "GT_Buff_DeadBuff_Debuff_Time" with time and effect, once per effect line.
        lines.AddRange(effects.Select(effect => $"{AddTime(new($"GT_Buff_DeadBuff_{Row.applyType}"), level).With(effect)}"));
    }

    public override void GetValueText(int level, List<string> lines)
    {
        foreach (var buff in GetBuffs(Row.param2)) buff.GetValueText(level, lines);
    }
}

/// <summary>Describes a summon: in a text of its own, or by what the summoned character's skill does.</summary>
sealed partial class znBuffDescParser : znBuffValueInfo
{
    /// <summary>
    /// Null when param1 is not a number or no such character is found; later uses must allow for
    /// that.
    /// </summary>
    znDataInfoCharacter? _summoned;
    znDataInfoSkill? _skill;

    /// <summary>
    /// Hands the summon's duration to the texts of the skill's buffs, which mention it only if they
    /// have no time of their own.
    /// </summary>
    public override void SetBuffTime()
    {
        foreach (var buff in _skill?.buffList ?? [])
            if (buff.buffText is { } text) text.buffTime = Row.time;
    }

    public override void GetText(int level, List<string> lines)
    {
        // A text of its own wins over the skill. Each non-empty piece between slashes becomes a
        // line, and its placeholders are filled in after the split, so a slash in a filled-in
        // value does not break the line.
        if (Row.param4.Length > 0)
            lines.AddRange(znGameText.GetText(Row.param4).Split('/', StringSplitOptions.RemoveEmptyEntries)
                .Select(part => Placeholder().Replace(part, found => Fill(found.Groups[1].Value, level))));
        else if (_skill is null) lines.Add("");
        else if (CanDescribeSummon(lines)) _skill.GetValueStrings(level, false, lines);
    }

    public override void GetValueText(int level, List<string> lines)
    {
        // A text of its own has no single value to compare, so an empty line stands in. Without a
        // skill, the stat rate is shown, or a fixed text when the row is plain Data.
        if (Row.param4.Length > 0) lines.Add("");
        else if (_skill is null) lines.Add(Row.dataType == znE_BUFF_DATA_TYPE.Data ? znGameText.GetText("GT_SameValue") : StatRate);
        else if (CanDescribeSummon(lines)) _skill.GetValueStrings(level, true, lines);
    }

    protected override void Init_(znDataInfoBuff buff)
    {
        _summoned = int.TryParse(buff.param1, out var key) ? Need<znDataInfoCharacter>(key) : null;
        // Only the first skill of the character describes the summon; an empty list leaves this
        // null.
        _skill = _summoned is { skillKeyList: [var first, ..] } ? Need<znDataInfoSkill>(first) : null;
    }

    string StatRate => BuffSentence.Percent(Cells.Number(Row.param2));

    /// <summary>False, with an error, when the summoned character has the skill that summons it: describing that would never end.</summary>
    bool CanDescribeSummon(List<string> lines)
    {
        // Callers have already checked that there is a skill.
        if (_skill!._key != Row.skillKey) return true;
        Log.ErrorOnce($"The summon of buff {Row._key} has the skill {Row.skillKey} that calls it");
        // The bare key takes the place of the description, so the list still gets a line.
        lines.Add($"{Row.skillKey}");
        return false;
    }

    string Fill(string name, int level)
    {
        switch (name)
        {
            case "count": return BuffSentence.InGreen($"{znGameUtil.GetSummonCount(level, Row)}");
            case "time": return GetTime(level) ?? "";
            case "statRate": return StatRate;
        }
        // Places count from 1: "skill_2" reads the second key of the summoned character, and only
        // the first value string of that skill is used. A place outside the list turns into key 0.
        if (name.Contains("skill") && name.Split('_') is [_, var number, ..] && int.TryParse(number, CultureInfo.InvariantCulture, out var place))
            return Find<znDataInfoSkill>(_summoned?.skillKeyList.ElementAtOrDefault(place - 1) ?? 0)
                ?.GetValueStrings(level, false, []).FirstOrDefault() ?? "";
        // Names match in any letter case, and Count itself is shut out because it only marks the
        // end. The value is the growth per level times the level: 12 at level 3 gives 36, and 0 if
        // the character has no stats.
        if (Enum.TryParse<znE_STAT>(name, true, out var stat) && stat < znE_STAT.Count)
            return BuffSentence.InGreen(znGameText.GetStatString(stat, (_summoned?.charStat?.levelStat.stat[(int)stat] ?? 0) * level));
        // Reached by a name that fits none of the cases above, including the empty one from "{}";
        // it is reported and vanishes from the text.
        znErrorLog.Print(false, znErrorLog.ERROR_BUFF_DESC, $"{Row.param4} {name}");
        return "";
    }

    /// <summary>
    /// Group 1 is the name without its braces, which is what Fill expects: "{count}" yields
    /// "count".
    /// </summary>
    [GeneratedRegex(@"\{([^}]*)\}")]
    private static partial Regex Placeholder();
}

/// <summary>Says in one sentence when a buff takes effect, and what follows then.</summary>
sealed class ConditionSentence(Func<znDataInfoBuffCondition, Phrase> say, Func<znDataInfoBuffCondition, string>? getBuffs = null) : znBuffConditionTextBase
{
    const string Stem = "GT_Buff_Condition_";

    /// <summary>How each kind of condition is described.</summary>
    public static readonly Dictionary<znE_BUFF_CONDITION_TYPE, Func<znBuffConditionTextBase>> ByType = new()
    {
        [znE_BUFF_CONDITION_TYPE.DamageCount] = () => new ConditionSentence(row => new Phrase($"{Stem}DamageCount").With(row.param3), row => row.param2),
        [znE_BUFF_CONDITION_TYPE.DamageBuffCount] = () => new ConditionSentence(row =>
        {
            var phrase = More(row, row.param2);
            // Param1 is tried as a buff key, then as an apply type, then as a buff type. A number
            // ends the search even if no such buff exists, and the name is then empty.
            var name =
                int.TryParse(row.param1, out var key) ? Find<znDataInfoBuff>(key)?._name ?? ""
                : Cells.TryEnum<znE_BUFF_APPLY_TYPE>(row.param1, out var apply) ? znGameText.GetText($"{Stem}Desc_BuffCount_{apply}")
                : Cells.TryEnum<znE_BUFF_TYPE>(row.param1, out var type) ? znGameText.GetText($"GT_Buff_Type_{type}") : "";
            if (name.Length > 0) phrase.AppendToKey("_BuffName").With(name);
            // Only a chance from 1 to 99 is mentioned. With a name, param2 "-20" and param3 "30",
            // the key ends in "_Dec_BuffName_Rate" and the values are the name, "30" and "20%".
            if (Cells.Number(row.param3) is >= 1 and <= 99) phrase.AppendToKey("_Rate").With(row.param3);
            return phrase.With(Percent(row.param2));
        }),
        [znE_BUFF_CONDITION_TYPE.DamageCharacterCount] = () => new ConditionSentence(row =>
        {
            var phrase = More(row, row.param3);
            // Param1 goes into the key as it stands, ahead of the "_Type" that Kind may add.
            if (row.param1.Length > 0) phrase.AppendToKey($"_{row.param1}");
            return Kind(phrase, row.param2, "GT_Class_").With(Percent(row.param3));
        }),
        [znE_BUFF_CONDITION_TYPE.DamageRatio] = () => new ConditionSentence(row => More(row, row.param2).With(Percent(row.param3))),
        [znE_BUFF_CONDITION_TYPE.ApplyBuff] = () => new ConditionSentence(row =>
        {
            var phrase = new Phrase($"{Stem}ApplyBuff");
            // Buffs without a name are left out, and the rest share one bracketed value, so the
            // text needs a single slot however many there are.
            var names = string.Join(", ", znBuffValueInfo.GetBuffs(row.param2).Select(buff => buff._name).Where(name => name.Length > 0));
            if (names.Length > 0) phrase.AppendToKey("_BuffName").With(BuffSentence.InGreen($"[{names}]"));
            return Cells.Number(row.param3) >= 100 ? phrase.AppendToKey("_Rate").With(Percent(row.param3)) : phrase;
        }, row => row.param4),
        [znE_BUFF_CONDITION_TYPE.DamageCharacterType] = () => new ConditionSentence(row =>
            Kind(More(row, row.param3), row.param2, "GT_Tribe_").With(Percent(row.param3))),
    };

    public override void GetText(int level, List<string> lines)
    {
        lines.Add($"{say(data!)}");
        foreach (var buff in Buffs) buff.GetDesc(level, lines);
    }

    public override void GetValueText(int level, List<string> lines)
    {
        // Holds the place of the sentence, which has no value, so the values of the buffs start
        // one line later, as their descriptions do in GetText.
        lines.Add("");
        foreach (var buff in Buffs) buff.GetValueText(level, lines);
    }

    /// <summary>
    /// Empty for conditions that only change damage and set off no buffs.
    /// </summary>
    IEnumerable<znDataInfoBuff> Buffs => getBuffs is null ? [] : znBuffValueInfo.GetBuffs(getBuffs(data!));

    /// <summary>An amount without its sign, which the sentence tells.</summary>
    static string Percent(string text) => BuffSentence.InGreen($"{text.TrimStart('-')}%");

    /// <summary>
    /// Zero reads as a decrease. The caller passes the amount because its column differs: param2
    /// for some conditions, param3 for others.
    /// </summary>
    static Phrase More(znDataInfoBuffCondition row, string value) => new($"{Stem}{row.type}{(Cells.Number(value) > 0 ? "_Inc" : "_Dec")}");

    /// <summary>Names the characters that the condition is about: a class, a tribe or a type.</summary>
    static Phrase Kind(Phrase phrase, string name, string stem) => name.Length == 0 ? phrase
        : phrase.AppendToKey("_Type").With(znGameText.GetText($"{(Cells.TryEnum<znCharacterType>(name, out _) ? "GT_Character_Type_" : stem)}{name}"));
}
