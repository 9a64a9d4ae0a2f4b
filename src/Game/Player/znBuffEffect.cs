namespace Wardens.Game;

/// <summary>Something that one character puts on another or on itself. Each kind of buff has a class of its own, which overrides what it
/// takes part in.</summary>
public abstract class znBuffEffect
{
    /// <summary>How often a buff may trigger itself again on the same character, as when two characters strike back at each other.</summary>
    const int MostRounds = 4;

    /// <summary>The buffs that are being applied right now, with their targets; each was triggered by the one before.</summary>
    static readonly List<(znDataInfoBuff Row, znCharacterInfo On)> Chain = [];

    IDisposable? eo;
    float accLifeTime;

    /// <summary>Makes the buffs of each type; those that need the battle around them are added by it.</summary>
    public static Dictionary<znE_BUFF_TYPE, Func<znBuffEffect>> Kinds { get; } = new()
    {
        [znE_BUFF_TYPE.Damage] = () => new znSkillEffectFixedDamage(),
        [znE_BUFF_TYPE.Stat] = () => new znStatBuff(),
    };

    public znDataInfoBuff data { get; private set; } = null!;
    public znCharacterInfo attacker { get; private set; } = null!;

    /// <summary>Who has the buff.</summary>
    public znCharacterInfo target { get; private set; } = null!;

    public znBuffCondition? condition { get; private set; }
    public int level { get; private set; }

    /// <summary>Duration in seconds; negative for a buff without end, 0 for one that is over at once.</summary>
    public float lifeTime { get; private set; }

    public int key => data._key;

    /// <summary>Puts a buff on a character; none when it cannot be applied there. The returned buff may have been resisted.</summary>
    public static znBuffEffect? Create(znCharacterInfo attacker, znCharacterInfo target, znDataInfoBuff? data, int level)
    {
        if (data is null) Log.Error("전달인자가 비정상!");
        if (data is null || !CheckApply(attacker, target, data)) return null;
        if (!Kinds.TryGetValue(data.type, out var make))
        {
            Log.Error($"Buff 추가 처리 요망 [{data.type}]");
            return null;
        }
        if (IsEndless(data, target)) return null;
        var buff = make();
        Chain.Add((data, target));
        try { buff.Apply(attacker, target, data, level); }
        finally { Chain.RemoveAt(Chain.Count - 1); }
        return buff;
    }

    /// <summary>Buffs are for one's own side and debuffs for the other; anyone can be summoned.</summary>
    public static bool CheckApply(znCharacterInfo attacker, znCharacterInfo target, znDataInfoBuff data) =>
        data.type == znE_BUFF_TYPE.Summon || znGameUtil.IsBuffApplyTarget(data, target) && data.applyType switch
        {
            znE_BUFF_APPLY_TYPE.Buff => attacker.data.teamType == target.data.teamType,
            znE_BUFF_APPLY_TYPE.Debuff => attacker.data.teamType != target.data.teamType,
            _ => true,
        };

    public void Apply(znCharacterInfo attacker, znCharacterInfo target, znDataInfoBuff data, int level)
    {
        InitData(attacker, target, data, level);
        if (target.IsRegistance(this)) return;
        if (target.isDead && data.IsDeadApply())
        {
            OnDeadProcess();
            return;
        }
        condition = znBuffCondition.Create(this);
        // The old buff goes first, so that its end does not undo what the new one gives.
        if (lifeTime != 0 && target.GetSameTypeBuff(this) is { } old) target.RemoveBuff(old);
        if (!Apply__())
        {
            target.cancelBuffList.Remove(this);
            return;
        }
        target.AddBuff(this);
        ApplyAfterAddBuff();
        if (data.type is not (znE_BUFF_TYPE.Dot or znE_BUFF_TYPE.Dispel)) CreateEffect();
        ApplyCancel();
    }

    public void InitData(znCharacterInfo attacker, znCharacterInfo target, znDataInfoBuff data, int level)
    {
        Bind(attacker, target, data, level, data.GetTime(level));
        InitData__();
    }

    /// <summary>Shows the buff's name over its holder, and its effect on it.</summary>
    public void CreateEffect()
    {
        if (target.owner is not { } actor) return;
        if (data.time > 0 && data.GetName().Length > 0)
        {
            using var text = znDamageInfo.New();
            text.buffName = data.GetName();
            text.attr.SetAttr(znDamageAttr.BuffText);
            actor.ShowDamage(text);
        }
        if (eo is null && data.effect.Length > 0) eo = actor.AddEffect(data.effect);
    }

    /// <summary>Ends what the holder's present state cancels.</summary>
    public void ApplyCancel()
    {
        if (target.cancelBuffList.Count > 0) target.RemoveBuffList(target.cancelBuffList.FindAll(buff => buff.condition?.CheckCancel() == true));
    }

    /// <summary>Advances by a frame; false when the buff is over.</summary>
    public bool Update()
    {
        if (lifeTime == 0 || lifeTime > 0 && accLifeTime >= lifeTime) return false;
        if (lifeTime > 0) accLifeTime += App.Current.Clock.Delta;
        return Update__();
    }

    public void Clear()
    {
        eo?.Dispose();
        eo = null;
        Clear__();
    }

    /// <summary>The buff's amount at its level, by the stats of attacker or holder where the row says so.</summary>
    public float ApplyValue()
    {
        var value = data.ApplyValue(level);
        if (data.dataType == znE_BUFF_DATA_TYPE.Data) return value;
        if (data.valueType == znE_BUFF_VALUE_TYPE.Const)
        {
            Log.Error("AttackStat/TargetStat Buff에서는  ValueType == Percent만 사용!");
            return 0;
        }
        var from = data.dataType == znE_BUFF_DATA_TYPE.TargetStat ? target : attacker;
        return value * (from.GetStat(data.applyStat) + from.GetRelatedValue(data.applyStat));
    }

    /// <summary>Ends the buff at its next update, even one that would last for ever.</summary>
    public void Done() => accLifeTime = lifeTime = Math.Max(lifeTime, 0);

    /// <summary>Takes seconds from the time that is left, once the buff has begun to run.</summary>
    public void AddTime(float time)
    {
        if (accLifeTime > 0) accLifeTime = Math.Max(accLifeTime + time, 0);
    }

    public bool IsLiveTime() => accLifeTime < lifeTime;

    public void ResetTime()
    {
        if (data.time > 0) accLifeTime = 0;
    }

    public void CheckCondition(znDamageInfo info, znE_BUFF_CONDITION_CHECK checkType, IBattleActor? character) =>
        condition?.OnDamage(info, checkType, character);

    /// <summary>Runs after the buff has joined the holder's list.</summary>
    public virtual void ApplyAfterAddBuff()
    {
    }

    /// <summary>How strong the buff is, for the kinds that keep it.</summary>
    public virtual float GetApplyValue() => 0;

    /// <summary>Answers the AI, which may ask for buffs that heal or that do not.</summary>
    public virtual bool CheckAiCondition(string isHeal) => true;

    /// <summary>Runs for the attacker's buffs before the amount is computed.</summary>
    public virtual void OnPreAttack(znDamageInfo info)
    {
    }

    /// <summary>Runs for the attacker's buffs after the hit.</summary>
    public virtual void OnPostAttack(znDamageInfo info)
    {
    }

    /// <summary>True when this buff gives way to the other.</summary>
    public virtual bool IsSameType(znBuffEffect other) => data.IsSameType(other.data);

    /// <summary>Runs for the target's buffs before the hit is computed. Kinds that override it call this one first.</summary>
    public virtual void OnDamagePreProcess(znDamageInfo info) => CheckCondition(info, znE_BUFF_CONDITION_CHECK.OnDamage, null);

    public virtual void OnDamageAfterProcess(znDamageInfo info, IBattleActor? character)
    {
        for (var i = 0; i < attacker.buffList.Count; i++)
            attacker.buffList[i].CheckCondition(info, znE_BUFF_CONDITION_CHECK.OnDamageAfter, character);
    }

    /// <summary>Runs when the holder dies.</summary>
    public virtual void OnDeadProcess()
    {
    }

    /// <summary>True when this buff keeps another one off its holder.</summary>
    public virtual bool IsRegistance(znBuffEffect other) => false;

    static bool IsEndless(znDataInfoBuff data, znCharacterInfo target)
    {
        var rounds = 0;
        foreach (var (row, on) in Chain)
            if (row == data && on == target) rounds++;
        if (rounds < MostRounds) return false;
        Log.ErrorOnce($"Buff {data._key} [{data._name}] applies itself again and again");
        return true;
    }

    protected void Bind(znCharacterInfo attacker, znCharacterInfo target, znDataInfoBuff data, int level, float lifeTime) =>
        (this.attacker, this.target, this.data, this.level, this.lifeTime) = (attacker, target, data, level, lifeTime);

    /// <summary>Reads the parameters of the kind.</summary>
    protected virtual void InitData__()
    {
    }

    /// <summary>Does the work of the kind; false drops the buff.</summary>
    protected virtual bool Apply__() => true;

    /// <summary>Advances by a frame; false ends the buff.</summary>
    protected virtual bool Update__() => true;

    /// <summary>Takes back what the buff did.</summary>
    protected virtual void Clear__()
    {
    }
}

/// <summary>Changes its holder's stats while it lasts.</summary>
public sealed class znStatBuff : znBuffEffect
{
    public znDataInfoBuffStat? baseStat { get; private set; }
    public znDataInfoBuffStat? levelStat { get; private set; }

    /// <summary>Adds the stats of a passive skill outside battle, where nothing can resist.</summary>
    public void ApplyInLobby(znCharacterInfo attacker, znCharacterInfo target, znDataInfoBuff data, int level)
    {
        Bind(attacker, target, data, level, data.time);
        InitData__();
        target.AddBuff(this);
        ApplyAfterAddBuff();
    }

    public override void ApplyAfterAddBuff() => target.ComputeBuffStat();

    public override bool IsSameType(znBuffEffect other) =>
        !data.overlap && other is znStatBuff { baseStat: { } theirs } && baseStat?.IsSameType(theirs) == true;

    protected override void InitData__() => (baseStat, levelStat) = (Row(data.param1), Row(data.param2));

    static znDataInfoBuffStat? Row(string key) => int.TryParse(key, out var number) && number != 0
        ? Need<znDataInfoBuffStat>(number) : null;
}

/// <summary>Strikes once with an amount of its own.</summary>
public sealed class znSkillEffectFixedDamage : znBuffEffect
{
    public float value { get; private set; }

    protected override void InitData__() => value = ApplyValue();

    protected override bool Apply__()
    {
        using var hit = znDamageInfo.New();
        hit.attr.SetAttr(znDamageAttr.SkillAttack);
        attacker.GetDamage(hit, false);
        (hit.damage, hit.skillKey) = (value, data.skillKey);
        target.SetDamage(hit, attacker);
        OnDamageAfterProcess(hit, target.owner);
        return true;
    }
}

/// <summary>Reacts to hits, or to the state of the holder, for the buff that it belongs to.</summary>
public abstract class znBuffCondition
{
    /// <summary>Makes the conditions of each type; the battle adds them.</summary>
    public static Dictionary<znE_BUFF_CONDITION_TYPE, Func<znBuffCondition>> Kinds { get; } = [];

    public znBuffEffect buff { get; private set; } = null!;
    public znDataInfoBuffCondition data { get; private set; } = null!;

    /// <summary>The condition of a buff; most have none.</summary>
    public static znBuffCondition? Create(znBuffEffect buff)
    {
        if (buff.data.conditionKey <= 0 || Need<znDataInfoBuffCondition>(buff.data.conditionKey) is not { } row
            || row.type == znE_BUFF_CONDITION_TYPE.None) return null;
        if (!Kinds.TryGetValue(row.type, out var make))
        {
            Log.Error($"Condition Buff({(int)row.type}) 처리 요망!");
            return null;
        }
        var condition = make();
        (condition.buff, condition.data) = (buff, row);
        condition.Init_();
        return condition;
    }

    /// <summary>Hands on the hits that the row asks for.</summary>
    public void OnDamage(znDamageInfo info, znE_BUFF_CONDITION_CHECK checkType, IBattleActor? character)
    {
        if ((checkType & ~data.checkType) == 0 && (data.fromTarget == znE_BUFF_CONDITION_TARGET.All || info.ownerKey == buff.attacker.key))
            OnDamage_(info, character);
    }

    /// <summary>True when the buff ends now because of its holder's state.</summary>
    public virtual bool CheckCancel() => false;

    protected virtual void Init_()
    {
    }

    protected virtual void OnDamage_(znDamageInfo info, IBattleActor? character)
    {
    }

    /// <summary>Raises the damage of a hit by a percentage. Heals stay as they are.</summary>
    protected static void Raise(znDamageInfo info, float percent)
    {
        if (info.damage > 0) info.damage += info.damage * percent * 0.01f;
    }
}
