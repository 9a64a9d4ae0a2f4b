namespace Wardens.Game;

public sealed partial class znCharacterInfo
{
    float accTime;

    /// <summary>The shields, each with the key of the buff that gave it.</summary>
    readonly List<(int Key, float Current, float Total)> shieldList = [];

    public float currentHP { get; private set; }
    public float curHP => currentHP;
    public bool isDead => currentHP <= 0;
    public float hpRate => MaxHP > 0 ? currentHP / MaxHP : 0;

    /// <summary>Hits taken since the character last struck.</summary>
    public int hitCount { get; set; }

    /// <summary>The sums over all shields.</summary>
    public float currentShield { get; private set; }
    public float totalShield { get; private set; }
    public bool isShield => shieldList.Count > 0;
    public float shieldRate => totalShield == 0 ? 0 : currentShield / totalShield;
    public float curShield => currentShield;

    /// <summary>How much this character's heals may store beyond full health, as a fraction of full health.</summary>
    public float overHealRate { get; private set; }

    /// <summary>Health that heals have stored here beyond full health, and its fraction of full health.</summary>
    public float overHp { get; private set; }
    public float overHpRate { get; private set; }
    public bool isOverHealCheck => IsExistBuff(znE_BUFF_TYPE.OverHeal);

    float MaxHP => stat.stat[(int)znE_STAT.HP];

    public void UpdateHP() => currentHP = MaxHP;

    public void Resurrect(float rate) => currentHP = MaxHP * rate;

    /// <summary>What a stat has beyond its value: health stored by heals.</summary>
    public float GetRelatedValue(znE_STAT type) => type == znE_STAT.HP ? overHp : 0;

    /// <summary>Fills in the attacker's side of a hit. An amount that is already set is kept and raised. With isCheckDamage, a hit of 0 is not worked out further.</summary>
    public void GetDamage(znDamageInfo info, bool isCheckDamage)
    {
        (info.ownerKey, info.ownerUID, info.attribute) = (key, uid, attribute);
        (info.attackerType, info.tribe) = (data.characterType, data.tribeType);
        info.attr.SetAttr(data.teamType == znTeamType.Ally ? znDamageAttr.EnemyHitDamage : znDamageAttr.AllyHitDamage);
        info.SetFloat(znDamageValueType.BastionDamage, GetStat(znE_STAT.Bastion));
        info.attr.RemoveAttr(znDamageAttr.Bastion);
        for (var i = 0; i < buffList.Count; i++) buffList[i].OnPreAttack(info);

        if (info.damage == 0) info.damage = GetStat(znE_STAT.Attack);
        info.damage *= 1 + GetStat(znE_STAT.AtkIncRate);
        if (info.damage == 0 && isCheckDamage) return;
        info.damage *= 0.9f + Draw.NumberUpTo(0.2f);
        info.SetFloat(znDamageValueType.BossAddDamage, 1 + GetStat(znE_STAT.BossDamage));
        info.attr.RemoveAttr(znDamageAttr.Critical);
        info.SetFloat(znDamageValueType.Critical, GetCriticalRate());
        info.SetFloat(znDamageValueType.CriticalDamage, 1 + GetStat(znE_STAT.CriticalDamage));
        hitCount = 0;
        for (var i = 0; i < buffList.Count; i++) buffList[i].CheckCondition(info, znE_BUFF_CONDITION_CHECK.Prev, null);
    }

    /// <summary>Takes a hit or a heal; without an attacker it comes from a buff.</summary>
    public void SetDamage(znDamageInfo info, znCharacterInfo? attacker)
    {
        if (isDead) return;
        // Reflected damage is not reflected again, or two characters who reflect would never stop.
        var isReflected = info.attr.IsAttr(znDamageAttr.Reflect);
        if (owner is { } actor && actor.IsState(znCharacterState.Invincible))
        {
            if (!isReflected) GetBuff(znE_BUFF_TYPE.Reflect)?.OnDamagePreProcess(info);
            return;
        }
        if (!isReflected)
        {
            DamagePreProcess(info);
            // Its own buffs, reacting to the hit, may have killed it already.
            if (isDead) return;
            CheckDamageEvade(info);
            DamageProcess(info);
        }
        ApplyDamage(info, attacker);
        SendDamage(info);
        hitCount++;
    }

    /// <summary>Advances by a frame: heals or bleeds once a second, and updates the buffs.</summary>
    public void Update()
    {
        if (isDead || owner is { } actor && actor.IsState(znCharacterState.AllStop)) return;
        accTime += App.Current.Clock.Delta;
        if (accTime > 1)
        {
            accTime %= 1;
            var change = GetStat(znE_STAT.HPRecovery);
            if (change < 0 || currentHP < MaxHP) currentHP += change;
            if (isDead) SelfDead();
        }
        UpdateBuff();
    }

    /// <summary>Dies without an attacker.</summary>
    public void SelfDead()
    {
        owner?.AddState(znCharacterState.SelfDead, true);
        SendDead();
    }

    public void SendDead()
    {
        if (owner is not { } actor) return;
        // Those hit by the effects of its death may strike back, which must not kill it a second time.
        currentHP = 0;
        DeadProcess();
        actor.OnDead();
        RemoveBuffAll();
    }

    public void DeadProcess()
    {
        for (var i = 0; i < buffList.Count; i++) buffList[i].OnDeadProcess();
    }

    /// <summary>Gives a shield, or replaces the one of the same key.</summary>
    public void SetShield(int shieldKey, float value)
    {
        var index = IndexOfShield(shieldKey);
        var before = index < 0 ? default : shieldList[index];
        AddShield(value - before.Current, value - before.Total);
        if (index < 0) shieldList.Add((shieldKey, value, value));
        else shieldList[index] = (shieldKey, value, value);
    }

    public void ClearShield(int shieldKey)
    {
        var index = IndexOfShield(shieldKey);
        if (index < 0) return;
        AddShield(-shieldList[index].Current, -shieldList[index].Total);
        shieldList.RemoveAt(index);
    }

    public void AllClearShield()
    {
        currentShield = totalShield = 0;
        shieldList.Clear();
    }

    public void InitOverHeal(float rate) => overHealRate = rate;

    public void ClearOverHeal() => overHp = overHpRate = 0;

    public void AddOverHeal(float amount, float rate) => SetOverHeal(Math.Min(overHp + amount, MaxHP * rate));

    /// <summary>Takes damage from the stored health, and returns the damage that is left.</summary>
    public float SubOverHeal(float amount)
    {
        var rest = Math.Max(amount - overHp, 0);
        SetOverHeal(Math.Max(overHp - amount, 0));
        return rest;
    }

    int IndexOfShield(int key)
    {
        for (var i = 0; i < shieldList.Count; i++)
            if (shieldList[i].Key == key) return i;
        return -1;
    }

    void SetOverHeal(float amount) => (overHp, overHpRate) = (amount, Math.Min(amount / MaxHP, 1));

    void AddShield(float current, float total) =>
        (currentShield, totalShield) = (Math.Max(currentShield + current, 0), Math.Max(totalShield + total, 0));

    void DamagePreProcess(znDamageInfo info)
    {
        for (var i = 0; i < buffList.Count; i++) buffList[i].OnDamagePreProcess(info);
    }

    /// <summary>Lets a blinded attacker miss; heals still work.</summary>
    void CheckDamageEvade(znDamageInfo info)
    {
        if (info.damage <= 0) return;
        info.attr.RemoveAttr(znDamageAttr.Evade);
        if (info.GetBool(znDamageBoolType.Blindness)) info.attr.SetAttr(data.teamType == znTeamType.Ally ? znDamageAttr.AllyEvade : znDamageAttr.EnemyEvade);
    }

    /// <summary>Computes the amount that reaches the target.</summary>
    void DamageProcess(znDamageInfo info)
    {
        var isHeal = info.damage < 0;
        info.attr.SetAttr(znDamageAttr.Heal, isHeal);
        if (info.attr.IsAttr(znDamageAttr.Evade))
        {
            info.damage = 0;
            return;
        }
        var amount = info.damage;
        if (!isHeal) amount *= 1 - Math.Min(GetStat(znE_STAT.DamageReduction), otherData.damageReduceMaxValue);
        info.attr.RemoveAttr(znDamageAttr.Critical);
        if (Draw.NumberUpTo(1) < info.GetFloat(znDamageValueType.Critical))
        {
            info.attr.SetAttr(data.teamType == znTeamType.Ally ? znDamageAttr.AllyHitCritical : znDamageAttr.EnemyHitCrritical);
            amount *= info.GetFloat(znDamageValueType.CriticalDamage);
        }
        if (isHeal) amount *= 1 - Math.Clamp(info.GetFloat(znDamageValueType.HealDecrease), 0, 1);
        else if (data.IsBossCharacter()) amount *= info.GetFloat(znDamageValueType.BossAddDamage);

        var more = znGameUtil.GetDamageRatio(info.attribute, attribute);
        var bastion = info.GetFloat(znDamageValueType.BastionDamage);
        var isBastion = data.tribeType == znTribeType.Building && bastion > 0;
        info.attr.SetAttr(znDamageAttr.Bastion, isBastion);
        info.damage = amount * (1 + more + (isBastion ? bastion : 0));
    }

    void ApplyDamage(znDamageInfo info, znCharacterInfo? attacker)
    {
        if (info.damage < 0 || info.damage == 0 && info.attr.IsAttr(znDamageAttr.Heal)) ApplyHeal(info, attacker);
        else ApplyHit(info);
    }

    void ApplyHeal(znDamageInfo info, znCharacterInfo? attacker)
    {
        info.SetFloat(znDamageValueType.DamageText, info.damage);
        info.attr.SetAttr(znDamageAttr.Heal);
        var (amount, room) = (-info.damage, Math.Max(MaxHP - currentHP, 0));
        if (amount > room) info.damage = -room;
        currentHP -= info.damage;
        if (amount > room && attacker is { overHealRate: > 0 }) AddOverHeal(amount - room, attacker.overHealRate);
    }

    /// <summary>Takes at least 1, even for a hit that was evaded: first from the shields, then from stored health.</summary>
    void ApplyHit(znDamageInfo info)
    {
        info.damage = Math.Max(info.damage, 1);
        if (currentShield > info.damage)
        {
            info.SetFloat(znDamageValueType.DamageText, info.damage);
            info.attr.SetAttr(znDamageAttr.Shield);
            DecreaseShield(info.damage);
            return;
        }
        var rest = info.damage - currentShield;
        AllClearShield();
        info.SetFloat(znDamageValueType.DamageText, rest);
        if (overHp > 0) rest = SubOverHeal(rest);
        if (rest > currentHP) info.damage = currentHP;
        currentHP = Math.Max(currentHP - rest, 0);
    }

    /// <summary>Takes an amount from the shields, oldest first. They must hold more than that.</summary>
    void DecreaseShield(float amount)
    {
        while (shieldList is [var first, ..] && first.Current <= amount)
        {
            amount -= first.Current;
            ClearShield(first.Key);
        }
        if (shieldList is not [var next, ..]) return;
        shieldList[0] = next with { Current = next.Current - amount };
        AddShield(-amount, 0);
    }

    void SendDamage(znDamageInfo info)
    {
        owner?.OnDamage(info);
        if (isDead) SendDead();
    }
}
