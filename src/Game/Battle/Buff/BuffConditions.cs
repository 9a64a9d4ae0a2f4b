namespace Wardens.Game;

/// <summary>The actors that a condition puts its buffs on, or whose buffs it checks.</summary>
public enum znConditionApplyTarget { Self, Attacker, Target }

/// <summary>Base of the conditions that apply further buffs or depend on chance.</summary>
public abstract class znApplyCondition : znBuffCondition
{
    /// <summary>The character that was hit; only set by conditions that need it.</summary>
    protected znCharacter? target { get; set; }

    /// <summary>Applies buffs at the level of the buff that the condition belongs to.</summary>
    protected void ApplyBuff(string applyTarget, string buffKeys)
    {
        _ = Cells.TryEnum(applyTarget, out znConditionApplyTarget to);
        var actor = to switch
        {
            znConditionApplyTarget.Target => target,
            znConditionApplyTarget.Attacker => buff.attacker.actor,
            _ => buff.target.actor,
        };
        var rows = new List<znDataInfoBuff>();
        if (!actor || actor.isDead || buffKeys.Length == 0 || !data.GetBuffList(buffKeys, rows)) return;
        foreach (var row in rows) znBuffEffect.Create(buff.attacker, actor.info, row, buff.level);
    }

    /// <param name="ratio">In percent.</param>
    protected static bool CheckApplyRatio(float ratio) => ratio >= 100 || Draw.NumberUpTo(100) <= ratio;

    /// <summary>The character that a condition looks at: the one who gave the buff, or its holder.</summary>
    protected znCharacterInfo Subject(znConditionApplyTarget who) => who == znConditionApplyTarget.Attacker ? buff.attacker : buff.target;
}

/// <summary>Applies buffs with each of the next blows of skills, and then ends its own.</summary>
public sealed class znConditionDamageCount : znApplyCondition
{
    int count;

    protected override void Init_() => count = (int)Cells.Number(data.param3);

    protected override void OnDamage_(znDamageInfo info, IBattleActor? character)
    {
        if (count < 1 || !info.attr.IsAttr(znDamageAttr.SkillAttack) || buff is znAttributeBuff mark && mark.type != info.attribute) return;
        count--;
        ApplyBuff(data.param1, data.param2);
        if (count < 1) buff.Done();
    }
}

/// <summary>Blows of skills shorten or lengthen the buff.</summary>
public sealed class znConditionBuffTime : znBuffCondition
{
    protected override void OnDamage_(znDamageInfo info, IBattleActor? character)
    {
        if (info.attr.IsAttr(znDamageAttr.SkillAttack)) buff.AddTime(buff.lifeTime * Cells.Number(data.param1));
    }
}

/// <summary>A blow hurts more for each buff of a kind that the holder has.</summary>
public sealed class znConditionDamageBuffCount : znBuffCondition
{
    Predicate<znBuffEffect> isCounted = _ => false;

    protected override void Init_()
    {
        if (int.TryParse(data.param1, out var key)) isCounted = other => key > 0 && other.key == key;
        else if (Cells.TryEnum(data.param1, out znE_BUFF_APPLY_TYPE apply)) isCounted = other => other.data.applyType == apply;
        else if (Cells.TryEnum(data.param1, out znE_BUFF_TYPE type)) isCounted = other => other.data.type == type;
    }

    protected override void OnDamage_(znDamageInfo info, IBattleActor? character)
    {
        if (Draw.NumberUpTo(1) > Cells.Number(data.param3) * 0.01f) return;
        var count = 0;
        foreach (var other in buff.target.buffList)
            if (isCounted(other)) count++;
        Raise(info, Cells.Number(data.param2) * count);
    }
}

/// <summary>A blow hurts more for each of a team who stands on the field.</summary>
public sealed class znBuffConditionOnDamage : znBuffCondition
{
    znTeamType team = znTeamType.Ally;
    Predicate<znDataInfoCharacter> isCounted = _ => true;

    protected override void Init_()
    {
        if (Cells.TryEnum(data.param1, out znTeamType named)) team = named;
        if (Cells.TryEnum(data.param2, out znClassType classType)) isCounted = row => row.classType == classType;
        else if (Cells.TryEnum(data.param2, out znCharacterType type)) isCounted = row => row.characterType == type;
    }

    protected override void OnDamage_(znDamageInfo info, IBattleActor? character)
    {
        var count = 0;
        foreach (var actor in znCharacterManager.Instance.characterList)
            if (actor && !actor.isDead && actor.info.data.teamType == team && isCounted(actor.info.data)) count++;
        Raise(info, Cells.Number(data.param3) * count);
    }
}

/// <summary>By chance a blow hurts more.</summary>
public sealed class znConditionDamageRatio : znApplyCondition
{
    protected override void OnDamage_(znDamageInfo info, IBattleActor? character)
    {
        var ratio = Cells.Number(data.param3);
        if (CheckApplyRatio(ratio)) Raise(info, ratio);
    }
}

/// <summary>Applies buffs to a character that has certain others.</summary>
public sealed class znConditionApplyBuff : znApplyCondition
{
    readonly List<int> checkTypes = [];
    znConditionApplyTarget eTarget;

    protected override void Init_()
    {
        _ = Cells.TryEnum(data.param1, out eTarget);
        Cells.IntList(data.param2, checkTypes, leaveOut: true);
        // With a chance of 100% it applies at once, without waiting for a blow.
        if (Cells.Number(data.param3) >= 100) Apply();
    }

    protected override void OnDamage_(znDamageInfo info, IBattleActor? character) => Apply();

    void Apply()
    {
        var seen = Subject(eTarget);
        if (checkTypes.TrueForAll(key => seen.GetBuff(key) is not null) && CheckApplyRatio(Cells.Number(data.param3))) ApplyBuff(data.param1, data.param4);
    }
}

/// <summary>By chance a blow hurts more when it meets, or comes from, some kind of character.</summary>
public sealed class znConditionDamageCharacterType : znApplyCondition
{
    Predicate<znDataInfoCharacter> isMeant = _ => true;
    znConditionApplyTarget eTarget;

    protected override void Init_()
    {
        _ = Cells.TryEnum(data.param1, out eTarget);
        if (Cells.TryEnum(data.param2, out znTribeType tribe)) isMeant = row => tribe == znTribeType.Count || row.tribeType == tribe;
        else if (Cells.TryEnum(data.param2, out znCharacterType type)) isMeant = row => type == znCharacterType.Count || row.characterType == type;
    }

    protected override void OnDamage_(znDamageInfo info, IBattleActor? character)
    {
        var ratio = Cells.Number(data.param3);
        if (isMeant(Subject(eTarget).data) && CheckApplyRatio(ratio)) Raise(info, ratio);
    }
}

/// <summary>Ends the buff when its holder gets into some state.</summary>
public sealed class znConditionCancel : znBuffCondition
{
    znCharacterState state;

    public override bool CheckCancel() => state != znCharacterState.None && buff.target.owner?.IsState(state) == true;

    protected override void Init_()
    {
        _ = Cells.TryEnum(data.param2, out state);
        if (buff.lifeTime != 0) buff.target.cancelBuffList.Add(buff);
    }
}

/// <summary>A skill puts buffs on the targets that it hits, with a certain chance.</summary>
public sealed class znConditionDamageTargetBuffApply : znApplyCondition
{
    protected override void OnDamage_(znDamageInfo info, IBattleActor? character)
    {
        target = character as znCharacter;
        if (info.attr.IsAttr(znDamageAttr.SkillAttack) && info.skillKey != 0 && info.skillKey == (int)Cells.Number(data.param2) && CheckApplyRatio(Cells.Number(data.param3)))
            ApplyBuff(data.param1, data.param4);
    }
}
