namespace Wardens.Game;

/// <summary>A skill that is cast, and works once.</summary>
public sealed class znBasicSkill : znSkill
{
    static readonly string[] Areas = [.. Enumerable.Range(0, (int)znAttributeType.Count).Select(attribute => $"Area_{(znAttributeType)attribute}")];

    float accPlayTime = float.MaxValue;

    public override IEnumerable<string> Effects => HasArea ? base.Effects.Append(Area) : base.Effects;

    /// <summary>It can hit several at once, and its owner has an attribute, which gives the ring its colour.</summary>
    bool HasArea => findData?.center == znFindCenter.Target && owner.info.attribute is > znAttributeType.None and < znAttributeType.Count;

    string Area => Areas[(int)owner.info.attribute];

    public override void Clear()
    {
        accPlayTime = float.MaxValue;
        base.Clear();
    }

    protected override void Process_(znSkillProcessParam param)
    {
        using var found = TargetList.New();
        FindTargetAndApply(param, found);
        if (found.Count == 0) return;
        ShowHits(param.attackEvent, found);
        ApplyEffect();
        if (found.Count > 1 && HasArea) ShowArea(found);
        accPlayTime = 0;
    }

    /// <summary>One ring for all targets, from their middle outwards.</summary>
    void ShowArea(List<znCharacter> found)
    {
        if (znBattleSceneBase.isUnseen) return;
        var sum = Vector3.Zero;
        foreach (var actor in found) sum += actor.seenPosition;
        znEffectManager.Instance.CreateEffectByData(Area, null, sum / found.Count);
    }

    /// <summary>Its effect ends after a time of its own, where it has one.</summary>
    protected override void Update__()
    {
        var time = info.data.param1;
        if (time > 0 && accPlayTime <= time && (accPlayTime += Delta) > time) RemoveEffect();
    }
}

/// <summary>A skill that works from the beginning to the end.</summary>
public sealed class znPassiveSkill : znSkill
{
    protected override void Process_(znSkillProcessParam param)
    {
        using var found = TargetList.New();
        FindTargetAndApply(param, found);
        ApplyEffect();
    }
}

/// <summary>A skill that works on all who are near its owner, for as long as they stay there.</summary>
public sealed class znAreaSkill : znSkill
{
    /// <summary>Seconds between two looks around.</summary>
    const float UpdateTime = 0.5f;

    /// <summary>Those in the area, with the buffs that they have from it.</summary>
    readonly Dictionary<znCharacter, List<int>> targetList = [];
    readonly List<znCharacter> _left = [];
    znAttackEventProcess? attackEvent;
    float accTime, accPlayTime = float.MaxValue;
    Vector3? prevPos;

    public bool isRunning { get; private set; }

    float RemainTime => info.data.param1;

    /// <summary>Ends it at the next frame, if it ever ends.</summary>
    public void Stop() => accPlayTime = RemainTime;

    public override void Clear()
    {
        accPlayTime = float.MaxValue;
        RemoveBuffAll();
    }

    protected override void Process_(znSkillProcessParam param)
    {
        (accPlayTime, accTime, prevPos, isRunning, attackEvent) = (0, UpdateTime, null, true, param.attackEvent);
        Update__();
        ApplyEffect();
    }

    protected override void Update__()
    {
        if (!isRunning) return;
        if (RemainTime > 0 && (accPlayTime += Delta) > RemainTime)
        {
            isRunning = false;
            RemoveBuffAll();
        }
        else if (IsTimeToLook()) Look();
    }

    /// <summary>A box is looked over when its owner has moved out of it, a circle twice a second.</summary>
    bool IsTimeToLook()
    {
        if (findData?.type == znFindType.Collider)
        {
            var position = owner.position;
            if (prevPos is { } last && Math.Abs(position.X - last.X) < findData.distance && Math.Abs(position.Y - last.Y) < findData.width) return false;
            prevPos = position;
            return true;
        }
        if ((accTime += Delta) < UpdateTime) return false;
        accTime %= UpdateTime;
        return true;
    }

    void Look()
    {
        using var found = TargetList.New();
        if (!owner.comTarget.Search(findData, owner.position, Vector3.Zero, false, found)) return;
        using var came = TargetList.New();
        foreach (var actor in found)
            if (!targetList.ContainsKey(actor)) came.Add(actor);
        foreach (var actor in targetList.Keys)
            if (!found.Contains(actor)) _left.Add(actor);
        foreach (var actor in came) ApplyBuff(actor);
        if (came.Count > 0) ShowHits(attackEvent, came);
        foreach (var actor in _left) RemoveBuff(actor);
        _left.Clear();
    }

    void ApplyBuff(znCharacter target)
    {
        targetList[target] = [.. info.data.buffList.Concat(AddedBuffs.SelectMany(added => added.dataList)).Select(row => row._key)];
        ApplyBuffToTarget(target, info.data.buffList, info.level);
        foreach (var added in AddedBuffs) ApplyBuffToTarget(target, added.dataList, added.level);
    }

    void RemoveBuff(znCharacter target)
    {
        if (targetList.Remove(target, out var keys) && target) target.info.OnRemoveBuffList(keys);
    }

    void RemoveBuffAll()
    {
        foreach (var actor in targetList.Keys.ToArray()) RemoveBuff(actor);
        RemoveEffect();
    }
}
