/*
 * Gives each of these buffs its effect on the holder: a flag on a blow, a state, a change of AI or
 * target, a push, death, or the removal or refusal of other buffs. InitData__ turns the text cells
 * of data into fields, and the other overrides work from these, so it has to run first. Apply__
 * answers false when it could not act, Update__ answers false when the buff is to end, and Clear__
 * takes back what Apply__ left on the actor.
 */
namespace Wardens.Game;

/// <summary>Does nothing but carry a condition.</summary>
public sealed class znEmptyBuff : znBuffEffect;

/// <summary>Marks its holder with an attribute. A condition of this buff then counts only the blows of that attribute.</summary>
public sealed class znAttributeBuff : znBuffEffect
{
    public znAttributeType type { get; private set; }

    public override bool IsSameType(znBuffEffect other) => !data.overlap && other is znAttributeBuff { type: var theirs } && theirs == type;

    protected override void InitData__()
    {
        // When the cell names no attribute, type keeps the zero value of its enum, and IsSameType
        // compares that.
        if (Cells.TryEnum(data.param1, out znAttributeType named)) type = named;
        else Log.ErrorOnce($"buff key {key}: there is no attribute {data.param1}");
    }
}

/// <summary>Stuns, freezes, frightens or blinds its holder.</summary>
public sealed class znCrowdControlBuff : znBuffEffect
{
    public znE_CC_TYPE ccType { get; private set; }

    public override bool IsSameType(znBuffEffect other) => !data.overlap && other is znCrowdControlBuff { ccType: var theirs } && theirs == ccType;

    public override void OnPreAttack(znDamageInfo info)
    {
        // Blindness works through the blow: Apply__ leaves CantFindEnemy alone for it, so this
        // buff does not stop its holder from finding enemies.
        if (ccType == znE_CC_TYPE.Blindness) info.SetBool(znDamageBoolType.Blindness, true);
    }

    protected override void InitData__()
    {
        if (Cells.TryEnum(data.param1, out znE_CC_TYPE named)) ccType = named;
        else Log.ErrorOnce($"buff key {key} znE_CC_TYPE 비정상 {data.param1}");
    }

    protected override bool Apply__()
    {
        if (target.actor is not { } actor) return false;
        if (data.param2.Length > 0) actor.comAI.ChangeAI(znAIChangeType.Clear, data.param2);
        actor.AddCC(ccType, data.param2, true);
        actor.ShowIce();
        if (ccType == znE_CC_TYPE.Freeze)
        {
            actor.comAI.ChangeAIForce(znAIChangeType.Default);
            actor.comAction.SetFreeze(lifeTime);
        }
        // Set last, because each new state of the AI resets it.
        if (ccType != znE_CC_TYPE.Blindness) actor.AddState(znCharacterState.CantFindEnemy, true);
        return true;
    }

    protected override void Clear__()
    {
        if (target.actor is not { } actor) return;
        // For the dead only the state goes; AddCC, the thaw and its effect are left out.
        if (target.isDead)
        {
            actor.AddState(znCharacter.ConvertStateCC(ccType), false);
            actor.ShowIce();
            return;
        }
        // Taken off first, then set again by the last line if the CC state outlives this buff.
        // When a stun ends while a fear keeps that state, the holder still finds no enemy.
        if (ccType != znE_CC_TYPE.Blindness) actor.AddState(znCharacterState.CantFindEnemy, false);
        actor.AddCC(ccType, data.param2, false);
        actor.ShowIce();
        if (ccType == znE_CC_TYPE.Freeze)
        {
            // Asked only after AddCC has taken this freeze off: if Freezing still holds, the body
            // stays frozen.
            if (!actor.IsState(znCharacterState.Freezing)) actor.comAction.Thaw();
            actor.AddEffect("Thaw");
        }
        if (actor.IsState(znCharacterState.CC)) actor.AddState(znCharacterState.CantFindEnemy, true);
    }
}

/// <summary>Makes its holder attack the one who gave the buff. The latest of several counts; when it ends, the one before takes over again.</summary>
public sealed class znAggroBuff : znBuffEffect
{
    protected override bool Apply__()
    {
        if (target.IsExistBuff(znE_BUFF_TYPE.Aggro)) target.actor?.comTarget.ClearAggro();
        target.actor?.comTarget.AddAggro(attacker.actor, float.MaxValue);
        return true;
    }

    /// <summary>Ends when the one who gave it is dead.</summary>
    protected override bool Update__() => !attacker.isDead;

    protected override void Clear__()
    {
        target.actor?.comTarget.ClearAggro();
        // Searches from the end of the list and skips this buff, which may still be in it. With A,
        // B and C listed, the end of C applies B again; if A ends first, C is applied again,
        // because ClearAggro took its aggro too.
        for (var i = target.buffList.Count - 1; i >= 0; i--)
            if (target.buffList[i] is znAggroBuff before && before != this)
            {
                before.Apply__();
                return;
            }
    }
}

/// <summary>Kills its holder.</summary>
public sealed class znDeadBuff : znBuffEffect
{
    protected override bool Apply__()
    {
        if (target.isDead) return false;
        if (target == attacker) target.SelfDead();
        else target.SendDead();
        return true;
    }
}

/// <summary>Pushes its holder away from the giver, or pulls him near.</summary>
public sealed class znPushBuff : znBuffEffect
{
    /// <summary>
    /// A positive distance pushes and a negative one pulls. IsSameType asks for equal signs, so a
    /// distance of 0 matches nothing.
    /// </summary>
    float distance, speed;
    bool isUpdate;
    /// <summary>
    /// Unit vector from giver to holder, taken at the start and renewed by Update__ before each
    /// further push.
    /// </summary>
    Vector3 dir;

    public override bool IsSameType(znBuffEffect other) =>
        !data.overlap && other is znPushBuff { distance: var theirs } && (distance > 0 && theirs > 0 || distance < 0 && theirs < 0);

    protected override void InitData__()
    {
        (distance, speed) = (Cells.Number(data.param1), Cells.Number(data.param3));
        isUpdate = bool.TryParse(data.param2, out var keeps) && keeps;
        dir = Way();
    }

    protected override bool Apply__()
    {
        if (!znGameUtil.IsPushingTarget(target)) return false;
        SetPush(distance);
        return true;
    }

    protected override bool Update__()
    {
        if (!isUpdate || attacker.actor is not { } pusher || target.actor is not { } actor) return false;
        var offset = actor.position - pusher.position;
        // No new push while a pulled holder is near enough, or while he stands at least 0.9 units
        // from the giver along dir. With dir (1, 0, 0), an offset of (3, 0, 0) gives 3 and nothing
        // happens; (0.5, 2, 0) gives 0.5, so dir turns and a positive distance pushes him on by
        // the offset's length, about 2.06.
        if (distance < 0 && offset.Length() <= Math.Abs(distance) + actor.radius + pusher.radius || Vector3.Dot(offset, dir) >= 0.9f) return true;
        dir = Way();
        SetPush(distance < 0 ? -offset.Length() : offset.Length());
        return true;
    }

    protected override void Clear__()
    {
        if (!target.isDead) target.actor?.comAI.ChangeAI(znAIChangeType.Default);
    }

    void SetPush(float length)
    {
        if (attacker.actor is not { } pusher || target.actor is not { } actor || speed <= 0) return;
        // A holder is not pulled through the one who pulls him.
        if (length < 0) length = -Math.Min(-length, Math.Max(Vector3.Distance(actor.position, pusher.position) - actor.radius - pusher.radius, 0));
        // The time is length over speed, hence the return above for a speed of 0. A pull of -5
        // with centres 4 apart and radii of 0.5 each is cut to -3; at speed 6 it takes 0.5.
        znAIEventPush.ProcessPush(pusher, actor, Math.Abs(length) / speed, length, true, true);
    }

    /// <summary>
    /// Zero when an actor is missing or both stand on one spot, where normalizing would give no
    /// usable direction.
    /// </summary>
    Vector3 Way() => attacker.actor is { } pusher && target.actor is { } actor && actor.position - pusher.position is var way
        && way.Length() > 1e-5f ? Vector3.Normalize(way) : Vector3.Zero;
}

/// <summary>Takes buffs from enemies, or debuffs from friends.</summary>
public sealed class znDispelBuff : znBuffEffect
{
    protected override bool Apply__()
    {
        if (Draw.NumberUpTo(1) > data.ApplyValue(level)) return false;
        var taken = attacker.data.teamType == target.data.teamType ? znE_BUFF_APPLY_TYPE.Debuff : znE_BUFF_APPLY_TYPE.Buff;
        var found = target.buffList.FindAll(buff => buff.data.dispel && buff.data.applyType == taken);
        // Drops random finds until count are left to be taken: of 5 found with a count of 2, 3
        // stay on the target. A count of 0 or less takes them all.
        for (var count = (int)Cells.Number(data.param3); count > 0 && found.Count > count;) found.RemoveAt(znGameUtil.IntRandom(0, found.Count));
        target.RemoveBuffList(found);
        CreateEffect();
        return true;
    }
}

/// <summary>Keeps buffs of a kind off its holder.</summary>
public sealed class znRegistanceBuff : znBuffEffect
{
    znE_BUFF_TYPE registType = znE_BUFF_TYPE.Count;
    znE_CC_TYPE ccType = znE_CC_TYPE.Count;
    bool isHeal;
    float rate;

    /// <summary>
    /// The draw is made only for a buff of the right kind; at a rate of 0.25 it is kept off when
    /// the draw is 0.25 or less.
    /// </summary>
    public override bool IsRegistance(znBuffEffect other) =>
        (other.data.type == registType || other is znCrowdControlBuff { ccType: var theirs } && theirs == ccType) && rate >= Draw.NumberUpTo(1);

    public override bool IsSameType(znBuffEffect other) =>
        !data.overlap && other is znRegistanceBuff theirs && (theirs.registType, theirs.isHeal, theirs.ccType) == (registType, isHeal, ccType);

    protected override void InitData__()
    {
        // The cell is tried as a buff type first and as a crowd control only if that fails, so at
        // most one of the two fields leaves Count.
        if (Cells.TryEnum(data.param1, out znE_BUFF_TYPE type)) registType = type;
        else if (Cells.TryEnum(data.param1, out znE_CC_TYPE control)) ccType = control;
        else Log.ErrorOnce($"buff key {key} znE_ABNORMAL_TYPE 비정상 {data.param1}");
        (isHeal, rate) = (Cells.Number(data.param2) < 0, Cells.Number(data.param3));
    }
}
