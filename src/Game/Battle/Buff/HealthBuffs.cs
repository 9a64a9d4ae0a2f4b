namespace Wardens.Game;

/// <summary>Hurts or heals again and again.</summary>
public sealed class znDotBuff : znBuffEffect
{
    /// <summary>Reused for each hit, because nothing holds on to it.</summary>
    readonly znDamageInfo damage = new();
    float reduceUpdateRate, updateTime, value, accTime;

    public override bool CheckAiCondition(string isHeal) => isHeal.Length == 0 || bool.TryParse(isHeal, out var heals) && (heals ? value <= 0 : value >= 0);

    public override bool IsSameType(znBuffEffect other) => !data.overlap && other is znDotBuff { value: var theirs } && (value > 0 && theirs > 0 || value < 0 && theirs < 0);

    protected override void InitData__()
    {
        // Half a frame ahead: frames do not add up to whole seconds, and the last time must come before the end.
        (updateTime, value, accTime) = (Cells.Number(data.param3), ApplyValue(), App.Current.Clock.Delta / 2);
        if (data.checkType == znE_BUFF_CHECK_TYPE.None) reduceUpdateRate = attacker.actor?.comSkill.GetSkilByKey(data.skillKey)?.dotReduceRate ?? 0;
    }

    protected override bool Update__()
    {
        if (updateTime == 0) return false;
        accTime += App.Current.Clock.Delta;
        var interval = updateTime * (1 - reduceUpdateRate);
        if (accTime < interval) return true;
        accTime = interval > 0 ? accTime % interval : 0;
        damage.Clear();
        damage.attr.SetAttr(znDamageAttr.SkillAttack);
        attacker.GetDamage(damage, false);
        damage.damage = value;
        target.SetDamage(damage, null);
        if (!target.isDead) CreateEffect();
        return true;
    }
}

/// <summary>Takes the blows for its holder until it is used up.</summary>
public sealed class znShieldBuff : znBuffEffect
{
    protected override bool Apply__()
    {
        target.SetShield(key, ApplyValue());
        return true;
    }

    protected override bool Update__() => target.shieldRate != 0;

    protected override void Clear__() => target.ClearShield(key);
}

/// <summary>Turns the damage that its holder deals into a shield.</summary>
public sealed class znShieldChargeBuff : znBuffEffect
{
    float rate;

    public override void OnPostAttack(znDamageInfo info)
    {
        if (info.damage > 0 && !info.attr.IsAttr(znDamageAttr.Evade)) target.SetShield(key, info.damage * rate);
    }

    protected override void InitData__() => rate = ApplyValue();

    protected override void Clear__() => target.ClearShield(key);
}

/// <summary>Sends a part of each blow back.</summary>
public sealed class znReflectBuff : znBuffEffect
{
    float applyValue;

    public override void OnDamagePreProcess(znDamageInfo info)
    {
        base.OnDamagePreProcess(info);
        if (info.damage <= 0 || znCharacterManager.Instance.GetCharacter(info.ownerUID) is not { } striker) return;
        using var back = info.Copy();
        back.damage = data is { dataType: znE_BUFF_DATA_TYPE.Data, valueType: znE_BUFF_VALUE_TYPE.Const } ? applyValue : applyValue * info.damage;
        back.damage = Math.Min(back.damage, attacker.GetStat(znE_STAT.Attack) * otherData.reflectMaxRate);
        back.attr.SetAttr(znDamageAttr.Reflect);
        striker.info.SetDamage(back, null);
    }

    protected override void InitData__() => applyValue = ApplyValue();
}

/// <summary>Heals the giver of the buff with each blow of its holder.</summary>
public sealed class znVampireBuff : znBuffEffect
{
    float applyValue;

    public override void OnPostAttack(znDamageInfo info)
    {
        if (data.dataType != znE_BUFF_DATA_TYPE.Data)
        {
            Log.ErrorOnce($"SetVampireDamage Error! {key}");
            return;
        }
        if (info.damage <= 0) return;
        using var heal = info.Copy();
        heal.damage = data.valueType == znE_BUFF_VALUE_TYPE.Percent ? -info.damage * applyValue : -applyValue;
        heal.attr.SetAttr(znDamageAttr.Vampire);
        attacker.SetDamage(heal, null);
    }

    protected override void InitData__() => applyValue = ApplyValue();
}

/// <summary>Adds damage to the next few blows of its holder. Skills do not count, because they have amounts of their own.</summary>
public sealed class znAttackCountBuff : znBuffEffect
{
    int count;
    float applyValue;

    public override float GetApplyValue() => applyValue;

    public override void OnPreAttack(znDamageInfo info)
    {
        if (info.attr.IsAttr(znDamageAttr.SkillAttack)) return;
        if (count < 1)
        {
            Done();
            return;
        }
        count--;
        info.damage += applyValue;
    }

    protected override void InitData__() => (applyValue, count) = (ApplyValue(), (int)Cells.Number(data.param3));
}

/// <summary>Weakens the heals that reach its holder.</summary>
public sealed class znHealDecreaseBuff : znBuffEffect
{
    float applyValue;

    public override float GetApplyValue() => applyValue;

    public override void OnDamagePreProcess(znDamageInfo info)
    {
        base.OnDamagePreProcess(info);
        info.AddFloat(znDamageValueType.HealDecrease, applyValue);
    }

    protected override void InitData__() => applyValue = data.ApplyValue(level);
}

/// <summary>Keeps what its holder heals beyond full health.</summary>
public sealed class znOverHealBuff : znBuffEffect
{
    protected override bool Apply__()
    {
        attacker.InitOverHeal(data.ApplyValueUseParam34(level));
        return true;
    }

    protected override void Clear__()
    {
        target.InitOverHeal(0);
        target.ClearOverHeal();
    }
}

/// <summary>How the attribute of a blow is compared.</summary>
public enum znAttrCheckType { Stronger, Week, Same, Except }

/// <summary>Lets blows of some attributes do nothing.</summary>
public sealed class znBuff_AttrImmune : znBuffEffect
{
    znAttributeType attribute = znAttributeType.Count;
    znAttrCheckType checkType;

    public override void OnDamagePreProcess(znDamageInfo info)
    {
        base.OnDamagePreProcess(info);
        if (info.damage > 0 && info.attribute == attribute == (checkType == znAttrCheckType.Except)) info.damage = 0;
    }

    protected override void InitData__()
    {
        if (Cells.TryEnum(data.param1, out znAttributeType named)) attribute = named;
        else Log.ErrorOnce($"znBuff_AttrImmune Param1 Error {key}");
        if (!Cells.TryEnum(data.param2, out checkType)) Log.ErrorOnce($"znBuff_AttrImmune Param2 Error {key}");
        attribute = checkType switch
        {
            znAttrCheckType.Week => znGameUtil.GetWeekAttribute(attribute),
            znAttrCheckType.Stronger => znGameUtil.GetStrongAttribute(attribute),
            _ => attribute,
        };
    }
}

/// <summary>Lets nothing hurt its holder.</summary>
public sealed class znInvincibleBuff : znBuffEffect
{
    protected override bool Apply__()
    {
        target.owner?.AddState(znCharacterState.Invincible, true);
        return true;
    }

    protected override void Clear__()
    {
        // Characters that cannot be targeted are always invincible.
        if (!target.data.noTargeting && !target.buffList.Exists(other => other != this && other is znInvincibleBuff)) target.owner?.AddState(znCharacterState.Invincible, false);
    }
}
