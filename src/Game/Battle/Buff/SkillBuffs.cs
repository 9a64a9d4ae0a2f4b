namespace Wardens.Game;

/// <summary>Whose skill a buff changes: its holder's, or those of all his summons.</summary>
public enum znBuffAddTarget { Self, Summon }

/// <summary>Changes a skill for as long as it lasts.</summary>
public abstract class znSkillChangeBuff : znBuffEffect
{
    /// <summary>Those that it has changed.</summary>
    readonly List<znSkill> _changed = [];

    public znBuffAddTarget addTarget { get; protected set; }
    public int skillKey { get; protected set; }

    public override bool IsSameType(znBuffEffect other) =>
        !data.overlap && other.GetType() == GetType() && other is znSkillChangeBuff theirs && (theirs.addTarget, theirs.skillKey) == (addTarget, skillKey);

    protected abstract void Change(znSkill skill);

    protected abstract void ChangeBack(znSkill skill);

    protected override bool Apply__()
    {
        if (addTarget == znBuffAddTarget.Self) AddBuffToTarget(target.actor);
        else if (target.GetBuff(znE_BUFF_TYPE.Summon) is znSummonBuff called) called.summons.ForEach(AddBuffToTarget);
        else return false;
        return true;
    }

    protected override void Clear__()
    {
        _changed.ForEach(ChangeBack);
        _changed.Clear();
    }

    /// <summary>Changes the skill of an actor, if he has it.</summary>
    public void AddBuffToTarget(znCharacter? actor)
    {
        if (!actor || actor.comSkill.GetSkilByKey(skillKey) is not { } skill) return;
        Change(skill);
        _changed.Add(skill);
    }
}

/// <summary>Lets a skill reach further.</summary>
public sealed class znDamageRangeBuff : znRateBuff
{
    protected override void Change(znSkill skill) => skill.SetFindTargetDistance(rate);

    protected override void ChangeBack(znSkill skill) => skill.SetFindTargetDistance(1 / (1 + rate) - 1);
}

/// <summary>Shortens the time between two hits of a skill's damage over time.</summary>
public sealed class znDotTimeBuff : znRateBuff
{
    protected override void Change(znSkill skill) => skill.SetDotTimeRate(rate);

    protected override void ChangeBack(znSkill skill) => skill.SetDotTimeRate(-rate);
}

/// <summary>Changes a skill by a share.</summary>
public abstract class znRateBuff : znSkillChangeBuff
{
    protected float rate { get; private set; }

    protected override void InitData__()
    {
        var parts = data.param3.Split(',');
        if (Cells.TryEnum(parts[0], out znBuffAddTarget named)) addTarget = named;
        (skillKey, rate) = ((int)Cells.Number(parts[^1]), data.ApplyValue(level));
    }
}

/// <summary>Lets a skill put further buffs on the targets of another search.</summary>
public sealed class znAddBuffBuff : znSkillChangeBuff
{
    readonly List<int> keys = [];

    public override bool IsSameType(znBuffEffect other) => base.IsSameType(other) && ((znAddBuffBuff)other).keys.SequenceEqual(keys);

    protected override void InitData__()
    {
        if (Cells.TryEnum(data.param1, out znBuffAddTarget named)) addTarget = named;
        skillKey = (int)Cells.Number(data.param2);
        Cells.IntList(data.param3, keys, leaveOut: true);
    }

    protected override bool Apply__()
    {
        base.Apply__();
        return true;
    }

    protected override void Change(znSkill skill) => skill.AddBuff(key, data.param4, keys, level);

    /// <summary>What a skill has learnt it keeps.</summary>
    protected override void ChangeBack(znSkill skill)
    {
    }
}
