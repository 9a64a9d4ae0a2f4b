/*
 * Holds the rows of three tables: the effects put on fighters, the conditions for them, and the
 * buffs of the whole account. Constructors copy the columns through a RowReader, while links to
 * other rows wait for DoAfterLoad, which looks them up by key. There a fighter's buff joins its
 * skill's list and notes, in each buff it applies, that it is the one applying it. DoSubAfterLoad
 * expects the text object that DoAfterLoad makes. Descriptions are appended line by line to a list
 * of the caller.
 */
namespace Wardens.Game;

/// <summary>
/// The order counts: IsBuffName accepts AttrImmune and everything after it, so a kind added behind
/// it also gets a name from its effect. The member names count too, as they become part of text
/// keys such as GT_Buff_Type_Stat.
/// </summary>
public enum znE_BUFF_TYPE
{
    None, Empty, Damage, Stat, Dot, Shield, Summon, Reflect, Dispel, Vampire, Registance, CC, Aggro, AttackCount, Dead, Attribute, Push,
    AddBuff, DamageRange, DotTime, AttrImmune, HealDecrease, ShieldCharge, OverHeal, DeadBuff, Invincible, Count
}

/// <summary>Whether a buff helps or harms.</summary>
public enum znE_BUFF_APPLY_TYPE { None, Buff, Debuff, Count }

/// <summary>Where a buff takes its value from.</summary>
public enum znE_BUFF_DATA_TYPE { Data, AttackerStat, TargetStat }

public enum znE_BUFF_VALUE_TYPE { Const, Percent }

/// <summary>What applies a buff: its skill, another buff, or a condition.</summary>
public enum znE_BUFF_CHECK_TYPE { None, AddBuff, ConditionBuff, ConditionBuffIgnore }

/// <summary>The effects that take control away from a fighter.</summary>
public enum znE_CC_TYPE { Stun, Freeze, Fear, Blindness, Count }

/// <summary>One effect that a skill or another buff puts on a fighter.</summary>
public sealed class znDataInfoBuff(RowReader r) : znDataInfoBase(r)
{
    public int skillKey { get; } = r.Key("SkillKey", znDataInfoType.Skill);
    public int conditionKey { get; } = r.Key("ConditionKey", znDataInfoType.BuffCondition);
    public znE_BUFF_TYPE type { get; } = r.Enum<znE_BUFF_TYPE>("BuffType", "key {0}, BuffType {1}");
    public znE_BUFF_APPLY_TYPE applyType { get; } = r.Enum<znE_BUFF_APPLY_TYPE>("ApplyType", "Key {0}, ApplyType {1}");
    /// <summary>
    /// The four parameters stay text because their meaning depends on the type: param1 is the key
    /// of a stat row for Stat, the name of a control effect for CC, and a number where ApplyValue
    /// reads it.
    /// </summary>
    public string param1 { get; } = r.Text("Param1");
    public string param2 { get; } = r.Text("Param2");
    public string param3 { get; } = r.Text("Param3");
    /// <summary>
    /// Settable because DoSubAfterLoad fills it for an AddBuff that leaves it empty.
    /// </summary>
    public string param4 { get; private set; } = r.Text("Param4");
    public float time { get; } = r.Float("Time");
    /// <summary>
    /// Seconds or not, it has the unit of time and is added once for each level above the first.
    /// </summary>
    public float timeLevel { get; } = r.Float("TimeLevel");
    public string icon { get; } = r.Picture("Icon");
    public bool dispel { get; } = r.Bool("Dispel");
    public bool overlap { get; } = r.Bool("Overlap");
    public znE_BUFF_DATA_TYPE dataType { get; } = r.Enum<znE_BUFF_DATA_TYPE>("DataType", "Key {0} DataType {1} 비정상");
    public znE_BUFF_VALUE_TYPE valueType { get; } = r.Enum<znE_BUFF_VALUE_TYPE>("ValueType", "Key {0} ValueType {1}");
    public znE_STAT applyStat { get; } = r.Enum("ApplyStat", znE_STAT.Count, "Key {0} ApplyStat {1} 비정상");
    public string effect { get; } = r.Text("Effect");

    /// <summary>
    /// Set from outside, by the buff that applies this one; stays None when no other buff names it.
    /// </summary>
    public znE_BUFF_CHECK_TYPE checkType { get; private set; }

    /// <summary>The buff that applies this one.</summary>
    public int checkKey { get; private set; }

    /// <summary>
    /// Null until DoAfterLoad has run; until then GetDesc and GetValueText append nothing.
    /// </summary>
    public znBuffValueInfo? buffText { get; private set; }

    public znDataInfoSkill? Skill => Need<znDataInfoSkill>(skillKey);

    /// <summary>True for kinds whose buffs get a name from their effect when the table has none.</summary>
    public static bool IsBuffName(znE_BUFF_TYPE type) =>
        type is znE_BUFF_TYPE.Stat or znE_BUFF_TYPE.Reflect or znE_BUFF_TYPE.Dispel or znE_BUFF_TYPE.Vampire
        or znE_BUFF_TYPE.Registance or znE_BUFF_TYPE.CC or znE_BUFF_TYPE.Aggro or >= znE_BUFF_TYPE.AttrImmune;

    public static bool IsDeadApply(IEnumerable<znDataInfoBuff> buffs) => buffs.Any(buff => buff.IsDeadApply());

    public bool IsDeadApply() => type == znE_BUFF_TYPE.DeadBuff;

    /// <summary>
    /// Links this row to the others. The result is false when a buff or condition that it names
    /// does not exist, but the text object is made even then.
    /// </summary>
    public override bool DoAfterLoad()
    {
        if (IsBuffName(type) && _name.Length == 0) _name = GetBuffName();
        // A skill that is not found is passed over here and does not make the result false.
        if (skillKey > 0) Skill?.buffList.Add(this);

        // These two kinds name the buffs they apply in different columns: DeadBuff in param2,
        // AddBuff in param3.
        var good = type switch
        {
            znE_BUFF_TYPE.DeadBuff => Mark(param2, znE_BUFF_CHECK_TYPE.ConditionBuffIgnore, _key, "DeadBuff Param2 Error key : {0} param2 : {1}"),
            znE_BUFF_TYPE.AddBuff => Mark(param3, znE_BUFF_CHECK_TYPE.AddBuff, _key, "AddBuff Param3 Error key : {0} param3 : {1}"),
            _ => true,
        };
        // Join comes first because MarkByCondition takes the condition's existence for granted.
        // Neither runs when the marking above has failed.
        if (good && conditionKey > 0)
            good = Join<znDataInfoBuffCondition>(conditionKey, _ => { },
                "buffCondition Error Condition Not Found  Buffkey : {0} conditionKey : {1}", znErrorLog.ERROR_BUFF_DATA_TYPE) && MarkByCondition();
        buffText ??= znBuffValueInfo.Create(this);
        return good;
    }

    public override bool DoSubAfterLoad()
    {
        // An AddBuff without a target of its own takes over the findTarget of the skill whose key
        // is in param2. When param2 is no number or the skill is not found, param4 stays empty.
        if (type == znE_BUFF_TYPE.AddBuff && param4.Length == 0 && int.TryParse(param2, out var skill))
            param4 = Need<znDataInfoSkill>(skill)?.findTarget ?? "";
        buffText?.SetBuffTime();
        return true;
    }

    /// <summary>
    /// Builds the name from the text for the kind, whose {0} some kinds fill with a detail. A Stat
    /// buff takes its name from the stat row instead, and gets an empty one when param1 is no
    /// number or the row is not found. For Dispel the detail is the opposite of applyType: a
    /// helping buff removes debuffs, any other removes buffs.
    /// </summary>
    public string GetBuffName()
    {
        var kind = znGameText.GetText($"GT_Buff_Type_{type}");
        return type switch
        {
            znE_BUFF_TYPE.Stat => int.TryParse(param1, out var key) ? Need<znDataInfoBuffStat>(key)?.GetNameForBuff() ?? "" : "",
            znE_BUFF_TYPE.Dispel => kind.Replace("{0}", znGameText.GetText($"GT_Buff_Condition_Desc_BuffCount_{(applyType == znE_BUFF_APPLY_TYPE.Buff ? "Debuff" : "Buff")}")),
            znE_BUFF_TYPE.Registance => kind.Replace("{0}", Resisted()),
            znE_BUFF_TYPE.CC => znGameText.GetText($"GT_CC_{param1}"),
            znE_BUFF_TYPE.AttrImmune => kind.Replace("{0}", znGameText.GetText($"GT_Attr_{param1}")),
            _ => kind,
        };
    }

    /// <summary>
    /// Called by Mark on the buff that is applied, with the key of the one that applies it. A buff
    /// keeps only the last mark, so with several appliers the order of loading decides.
    /// </summary>
    public void SetCheckType(znE_BUFF_CHECK_TYPE type, int key) => (checkType, checkKey) = (type, key);

    /// <summary>
    /// param1 is the amount at level 1 and param2 the growth per level: 10 and 2 give 14 at level
    /// 3.
    /// </summary>
    public float ApplyValue(int level) => Scale(param1, param2, level);

    /// <summary>
    /// The same sum as ApplyValue for a second amount, with param3 as its start and param4 as its
    /// growth.
    /// </summary>
    public float ApplyValueUseParam34(int level) => Scale(param3, param4, level);

    /// <summary>
    /// A time of 5 with a timeLevel of 0.5 lasts 6 at level 3. Unlike in Scale, a level below 1 is
    /// not treated as level 1, so level 0 gives 4.5.
    /// </summary>
    public float GetTime(int level) => time + timeLevel * (level - 1);

    public void GetDesc(int level, List<string> lines) => buffText?.GetText(level, lines);

    public void GetValueText(int level, List<string> lines) => buffText?.GetValueText(level, lines);

    /// <summary>True when both buffs have the same effect, even with another amount or duration.</summary>
    public bool IsSameType(znDataInfoBuff other) =>
        (applyType, conditionKey, type, dataType, valueType, applyStat, overlap, dispel)
        == (other.applyType, other.conditionKey, other.type, other.dataType, other.valueType, other.applyStat, other.overlap, other.dispel);

    /// <summary>
    /// Levels 0 and 1 both give the first number alone, and so does an empty growth at every level.
    /// </summary>
    static float Scale(string first, string each, int level) =>
        level < 2 || each.Length == 0 ? Cells.Number(first) : Cells.Number(first) + Cells.Number(each) * (level - 1);

    /// <summary>
    /// Names what a Registance buff resists, from param1, which holds either a kind of buff or a
    /// control effect.
    /// </summary>
    string Resisted()
    {
        // The kind of buff is tried first, so a name found in both enums counts as a kind; "Stun"
        // exists only as a control effect and gives GT_CC_Stun.
        if (!Cells.TryEnum<znE_BUFF_TYPE>(param1, out var resisted) && Cells.TryEnum<znE_CC_TYPE>(param1, out var control))
            return znGameText.GetText($"GT_CC_{control}");
        // A negative param2 turns the wording from damage to healing. This matters for Damage,
        // which is replaced by the word, and for Dot, which has it filled into its text.
        var damage = znGameText.GetText($"GT_Buff_Type_{(Cells.Number(param2) < 0 ? "Heal" : "Damage")}");
        var kind = znGameText.GetText($"GT_Buff_Type_{resisted}");
        return resisted switch { znE_BUFF_TYPE.Damage => damage, znE_BUFF_TYPE.Dot => kind.Replace("{0}", damage), _ => kind };
    }

    /// <summary>
    /// Marks the buffs in the condition's param4 when its type is one of the two that apply buffs;
    /// other types have nothing to mark and count as good. Call it only once the condition is known
    /// to exist.
    /// </summary>
    bool MarkByCondition()
    {
        var condition = Need<znDataInfoBuffCondition>(conditionKey)!;
        return condition.type switch
        {
            znE_BUFF_CONDITION_TYPE.ApplyBuff => Mark(condition.param4, znE_BUFF_CHECK_TYPE.ConditionBuff, condition._key, Missing),
            znE_BUFF_CONDITION_TYPE.DamageTargetBuffApply => Mark(condition.param4, znE_BUFF_CHECK_TYPE.ConditionBuffIgnore, condition._key, Missing),
            _ => true,
        };
    }

    /// <summary>
    /// Mark fills in the condition's key, not that of this buff, and then the key that was not
    /// found.
    /// </summary>
    const string Missing = "buffCondition Error Condition Buff Not Found  conditionKey : {0} conditionparam4 : {1}";

    /// <summary>Marks the buffs in a list as applied by this one.</summary>
    bool Mark(string keys, znE_BUFF_CHECK_TYPE how, int namedBy, string message)
    {
        foreach (var key in Cells.IntList(keys))
        {
            // The first missing buff ends the marking; those marked before it stay marked.
            if (Need<znDataInfoBuff>(key) is not { } buff)
            {
                Report(message, znErrorLog.ERROR_BUFF_DATA_TYPE, namedBy, key, nameof(znDataInfoBuff));
                return false;
            }
            // The mark holds this buff's key even when the list came from a condition; namedBy
            // serves only the message. If buff 7 lists 8, then 8 gets the checkKey 7.
            buff.SetCheckType(how, _key);
        }
        return true;
    }
}

/// <summary>
/// Of these, only ApplyBuff and DamageTargetBuffApply make a buff mark the buffs in the condition's
/// param4.
/// </summary>
public enum znE_BUFF_CONDITION_TYPE
{
    None, DamageCount, BuffTime, DamageBuffCount, DamageCharacterCount, DamageRatio, ApplyBuff, DamageCharacterType, Cancel,
    DamageTargetBuffApply
}

/// <summary>Whose damage counts for a condition.</summary>
public enum znE_BUFF_CONDITION_TARGET { Attacker, All }

/// <summary>The moments at which a condition is checked.</summary>
[Flags]
public enum znE_BUFF_CONDITION_CHECK { Prev = 1, OnDamage = 2, All = 3, OnDamageAfter = 4 }

/// <summary>When a buff takes effect.</summary>
public sealed class znDataInfoBuffCondition : znDataInfoBase
{
    const string Bad = "비정상! Key {0} / {1}";

    /// <summary>
    /// Made at the first request for a description and then kept for later ones.
    /// </summary>
    znBuffConditionTextBase? text;

    public znDataInfoBuffCondition(RowReader r) : base(r)
    {
        type = r.Enum<znE_BUFF_CONDITION_TYPE>("ConditionType", "Buff Condition Type " + Bad, 0, nameof(type));
        // A row without a condition keeps the defaults: empty parameters, Attacker as fromTarget
        // and no flag in checkType. While the reader is listing, the remaining columns are read
        // all the same.
        if (type == znE_BUFF_CONDITION_TYPE.None && !r.IsListing) return;
        fromTarget = r.Enum<znE_BUFF_CONDITION_TARGET>("FromTarget", "Buff Condition FromTarget " + Bad, 0, nameof(fromTarget));
        checkType = r.Enum<znE_BUFF_CONDITION_CHECK>("CheckType", "Buff Condition CheckType " + Bad, znErrorLog.ERROR_BUFF_DATA_TYPE, nameof(checkType));
        param1 = r.Text("Param1", 0, nameof(param1));
        param2 = r.Text("Param2", 0, nameof(param2));
        param3 = r.Text("Param3", 0, nameof(param3));
        param4 = r.Text("Param4", 0, nameof(param4));
    }

    public znE_BUFF_CONDITION_TYPE type { get; }
    public znE_BUFF_CONDITION_TARGET fromTarget { get; }
    /// <summary>
    /// A set of flags: All is 3, thus Prev and OnDamage together, but without OnDamageAfter.
    /// </summary>
    public znE_BUFF_CONDITION_CHECK checkType { get; }
    public string param1 { get; } = "";
    public string param2 { get; } = "";
    public string param3 { get; } = "";

    /// <summary>The buffs that the condition applies.</summary>
    public string param4 { get; } = "";

    /// <summary>Describes the buffs that a condition applies to the target of a hit.</summary>
    public static void GetBuffDesc(int conditionKey, int level, List<string> lines)
    {
        // Other types append nothing here; GetBuffDesc_custom is the variant without this test.
        if (Need<znDataInfoBuffCondition>(conditionKey) is { type: znE_BUFF_CONDITION_TYPE.DamageTargetBuffApply } condition)
            condition.DescribeBuffs(level, lines);
    }

    /// <summary>Describes the buffs that a condition of any kind applies.</summary>
    public static void GetBuffDesc_custom(int conditionKey, int level, List<string> lines) =>
        Need<znDataInfoBuffCondition>(conditionKey)?.DescribeBuffs(level, lines);

    /// <summary>Appends the buffs of a list of keys; false at the first that does not exist.</summary>
    public bool GetBuffList(string text, List<znDataInfoBuff> buffs)
    {
        foreach (var key in Cells.IntList(text))
        {
            // A 0 stands for no buff and is skipped, not reported.
            if (key == 0) continue;
            // Buffs found before the missing one stay in the caller's list.
            if (Need<znDataInfoBuff>(key) is not { } buff)
                return Fail("BuffCondition의 BuffKeys 비정상 Key{0} / {1}", key);
            buffs.Add(buff);
        }
        return true;
    }

    public void GetDesc(int level, List<string> lines) => (text ??= znBuffConditionTextBase.Create(this)).GetText(level, lines);

    public void GetValueText(int level, List<string> lines) => (text ??= znBuffConditionTextBase.Create(this)).GetValueText(level, lines);

    void DescribeBuffs(int level, List<string> lines)
    {
        // A key without a buff appends no lines, and the rest are still described.
        foreach (var key in Cells.IntList(param4)) Need<znDataInfoBuff>(key)?.GetDesc(level, lines);
    }
}

/// <summary>What a buff of the whole account gives: stats, or a larger time reward.</summary>
public enum znE_COLLECT_BUFF_TYPE { None, NormalTimeRewardInc, SpecialTimeRewardInc, Count }

/// <summary>Who receives the stats of an account buff; None is everyone.</summary>
public enum znE_ADD_BUFF_APPLY_TYPE { None, Human, Orc, Elf, Dwarf, Furry, Building, Fire, Water, Nature, Light, Dark, Count }

/// <summary>A buff of the whole account, as collections grant it.</summary>
public sealed class znDataInfoAddBuff(RowReader r) : znDataInfoBase(r)
{
    const string Bad = "비정상!";

    /// <summary>
    /// Bad is filled in at once, while the doubled braces leave {0} in the message for the key.
    /// </summary>
    public znE_COLLECT_BUFF_TYPE buffType { get; } = r.Enum<znE_COLLECT_BUFF_TYPE>("Type", $"znDataInfoAddBuff Type {Bad} key {{0}}");

    /// <summary>The keys of the stats at the first level and of those added by each further one; for a larger time reward the percents
    /// themselves.</summary>
    public int baseValue { get; } = KeyOrPercent(r, "Base", nameof(baseValue));
    public int levelupValue { get; } = KeyOrPercent(r, "Level", nameof(levelupValue));
    public bool isRatio { get; } = r.Bool("IsRatio");
    public znE_ADD_BUFF_APPLY_TYPE applyType { get; } =
        r.Enum<znE_ADD_BUFF_APPLY_TYPE>("Apply_Type", "znDataInfo AddBuff Apply TribeType Error");
    /// <summary>
    /// Used in the description of a larger time reward, where its sign chooses between the texts
    /// for more and less.
    /// </summary>
    public float buffValue { get; } = r.Float("Value");

    /// <summary>
    /// Both rows stay null for a larger time reward, whose numbers are no keys.
    /// </summary>
    public znDataInfoAddBuffStat? baseStat { get; private set; }
    public znDataInfoAddBuffStat? levelStat { get; private set; }

    /// <summary>Describes the stats; a larger time reward has none.</summary>
    public znStatBuffText? buffText { get; private set; }

    public override bool DoAfterLoad()
    {
        if (buffType == znE_COLLECT_BUFF_TYPE.None)
        {
            // Stops at the first row that is missing, before buffText is made. After this test
            // both rows are there, which the text object relies on.
            if (!Join<znDataInfoAddBuffStat>(baseValue, row => baseStat = row, $"Collect Base Stat Key {Bad} key {{0}} / {{1}}")
                || !Join<znDataInfoAddBuffStat>(levelupValue, row => levelStat = row, $"Collect level Stat Key {Bad} key {{0}} / {{1}}")) return false;
            buffText = new znStatBuffText(isRatio, applyType, baseStat!, levelStat!);
        }
        // Every account buff needs a name key, also one that only enlarges a time reward.
        return _name_key.Length > 0 || Fail($"Collect Name {Bad} {{0}}");
    }

    /// <summary>Appends what the buff gives at a level, line by line.</summary>
    public void GetDesc(int level, List<string> lines)
    {
        // A time reward is a single line that ignores the level; stats go through buffText.
        if (buffType != znE_COLLECT_BUFF_TYPE.None) lines.Add(GetCollectionValueText());
        else buffText?.GetText(level, lines);
    }

    /// <summary>Appends the bare values of the stats.</summary>
    public void GetValueText(int level, List<string> lines) => buffText?.GetValueText(level, lines);

    /// <summary>Describes a larger time reward, which is the same at every level.</summary>
    public string GetCollectionValueText() => znGameText.GetText($"GT_Buff_Stat_{(buffValue >= 0 ? "Inc" : "Dec")}", znGameText.GetText($"GT_CollectBuff_{buffType}_Name"),
        znGameUtil.GetBuffType(buffType) == znStatStringType.Percent ? znGameUtil.GetAddBuffPercent(buffValue) : znGameUtil.GetAddBuffValue(buffValue));

    /// <summary>
    /// Reads the Type column again, because a property initializer cannot use buffType of the same
    /// object. With 12 in the column, type None takes it as the key of a stat row, and any other
    /// type as the plain number 12.
    /// </summary>
    static int KeyOrPercent(RowReader r, string column, string field) =>
        r.EnumOr("Type", znE_COLLECT_BUFF_TYPE.None, null, 0, nameof(buffType)) == znE_COLLECT_BUFF_TYPE.None
            ? r.Key(column, znDataInfoType.AddBuffStat, 0, field)
            : r.Int(column, 0, field);
}
