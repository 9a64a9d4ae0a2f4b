namespace Wardens.Game;

/// <summary>How a skill is made to work.</summary>
public sealed class znSkillProcessParam
{
    public znAttackEventProcess? attackEvent;
    public Vector3 pos;

    /// <summary>It comes from a projectile.</summary>
    public bool isProjectile;

    /// <summary>The target of the projectile, while he lives.</summary>
    public znCharacter? target;
}

/// <summary>A skill of one actor in one battle: its cooldown, its search for targets, and the buffs that it applies.</summary>
public abstract class znSkill
{
    /// <summary>Seconds after any cast in which automatic battle casts nothing else.</summary>
    public const float GLOBAL_COOLTIME = 1;

    static readonly Dictionary<znSkillType, Func<znSkill>> Kinds = new()
    {
        [znSkillType.Active] = () => new znBasicSkill(),
        [znSkillType.Passive] = () => new znPassiveSkill(),
        [znSkillType.Aura] = () => new znAreaSkill(),
    };

    readonly List<znSkillBuffInfo> addBuffInfo = [];
    float accCoolTime, cooltime;
    IDisposable? effect;

    public znCharacter owner { get; private set; } = null!;

    public znSkillSlot info { get; private set; } = null!;

    /// <summary>A copy of its search for targets, so that a wider reach affects this actor alone.</summary>
    public znFindTargetData? findData { get; private set; }

    public znAutoSkillState? autoState { get; private set; }

    /// <summary>0 after a cast, 1 when it is ready.</summary>
    public float coolRate { get; private set; }

    public bool isReady => accCoolTime >= cooltime && !owner.comSkill.isRunnigSkill;

    public float remainCoolTime => cooltime - accCoolTime;

    public float globalCoolTime { get; private set; }

    /// <summary>Share by which the time between two hits of its damage over time is shortened.</summary>
    public float dotReduceRate { get; private set; }

    /// <summary>The buffs that it applies beside those of its row.</summary>
    protected IReadOnlyList<znSkillBuffInfo> AddedBuffs => addBuffInfo;

    /// <summary>The names of all effects that it may show.</summary>
    public virtual IEnumerable<string> Effects => info.data.buffList.Select(row => row.effect).Append(info.data.effect).Where(name => name.Length > 0);

    protected static float Delta => App.Current.Clock.Delta;

    /// <summary>None when the row's type is no kind of skill.</summary>
    public static znSkill? Create(znCharacter owner, znSkillSlot slot)
    {
        if (!Kinds.TryGetValue(slot.data.type, out var make))
        {
            Log.ErrorOnce($"Skill {slot.data._key}: there is no skill of the type {slot.data.type}");
            return null;
        }
        var skill = make();
        (skill.owner, skill.info) = (owner, slot);
        if (slot.data.findTarget.Length > 0) skill.findData = znFindTargetTable.Instance.GetData(slot.data.findTarget)?.Copy();
        skill.InitCooltime();
        skill.Init__();
        return skill;
    }

    /// <summary>Restarts the cooldown.</summary>
    /// <param name="isStart">The first one of a battle, which a stat can shorten.</param>
    public void RunCooltime(bool isStart)
    {
        SetCoolTime(isStart);
        accCoolTime = coolRate = 0;
    }

    public void SetGlobalCoolTime() => globalCoolTime = GLOBAL_COOLTIME;

    /// <summary>Learns when to be cast in automatic battle; skills that do not say so are left to the player.</summary>
    public void CreateAutoState()
    {
        if (info.data.autoState.Length == 0 || znAIDataRegistry.Instance.GetAIStateData(info.data.autoState) is not { } state) return;
        autoState = new();
        autoState.Init(owner, state, findData);
    }

    /// <summary>The target to shoot at: the one that it would choose now, or else the target of its owner.</summary>
    public znCharacter? Aim(znCharacter? target)
    {
        using var found = TargetList.New();
        return IsForOne(findData) && owner.comTarget.Search(findData, Vector3.Zero, found) && found.Count > 0 ? found[0] : target;
    }

    /// <summary>Takes effect and restarts its cooldown.</summary>
    public void Process(znSkillProcessParam param)
    {
        RunCooltime(false);
        Process_(param);
    }

    /// <param name="extra">Seconds by which it is ready sooner.</param>
    public void Update(float extra)
    {
        if (owner.isDead) return;
        globalCoolTime = Math.Max(globalCoolTime - Delta, 0);
        if (cooltime <= 0) coolRate = 1;
        else if (accCoolTime < cooltime)
        {
            accCoolTime += extra + Delta;
            coolRate = accCoolTime / cooltime;
        }
        Update__();
    }

    /// <summary>Adds buffs that it applies to the targets of another search. Adding them again only changes their level.</summary>
    public void AddBuff(int buffKey, string findTarget, IEnumerable<int> keys, int level)
    {
        if (addBuffInfo.Find(added => added.buffKey == buffKey) is { } known) known.level = level;
        else
        {
            var buffs = keys.Select(key => Need<znDataInfoBuff>(key)).OfType<znDataInfoBuff>();
            addBuffInfo.Add(new(buffKey, znFindTargetTable.Instance.GetData(findTarget), [.. buffs]) { level = level });
        }
    }

    public void SetFindTargetDistance(float rate) => findData?.AddDistanceRate(rate);

    public void SetDotTimeRate(float rate) => dotReduceRate += rate;

    /// <summary>Ends its lasting effects.</summary>
    public virtual void Clear() => RemoveEffect();

    protected virtual void Init__()
    {
    }

    protected abstract void Process_(znSkillProcessParam param);

    protected virtual void Update__()
    {
    }

    /// <summary>Finds the targets and applies the buffs, then does the same for what was added.</summary>
    protected void FindTargetAndApply(znSkillProcessParam param, List<znCharacter> found)
    {
        Search(findData, info.data.buffList, info.level, found);
        if (addBuffInfo.Count == 0) return;
        using var others = TargetList.New();
        foreach (var added in addBuffInfo) Search(added.findData, added.dataList, added.level, others);

        void Search(znFindTargetData? data, List<znDataInfoBuff> rows, int level, List<znCharacter> targets)
        {
            var (target, isDead) = (owner.comTarget, znDataInfoBuff.IsDeadApply(rows));
            var isSearched = !param.isProjectile ? target.Search(data, param.pos, Vector3.Zero, isDead, targets)
                : IsForOne(data) ? Hit(param.target, targets)
                // Where it has come down, even if its owner has turned to another target by then.
                : target.SearchAround(data, param.target ? param.target.position : param.pos, Vector3.Zero, isDead, targets);
            if (!isSearched) return;
            foreach (var actor in targets) ApplyBuffToTarget(actor, rows, level);
        }
    }

    static bool IsForOne(znFindTargetData? data) => data is { type: znFindType.AITarget } or { IsOneTargetType: true };

    /// <summary>A projectile was aimed when it was shot, so it works on its target alone, wherever others stand by now.</summary>
    static bool Hit(znCharacter? target, List<znCharacter> targets)
    {
        targets.Clear();
        if (target) targets.Add(target);
        return true;
    }

    protected void ApplyBuffToTarget(znCharacter target, List<znDataInfoBuff> rows, int level)
    {
        foreach (var row in rows)
        {
            if (row.applyType == znE_BUFF_APPLY_TYPE.Buff && target.IsState(znCharacterState.IgnoreBuff) || target.isDead && !row.IsDeadApply()) continue;
            znBuffEffect.Create(owner.info, target.info, row, level);
        }
    }

    /// <summary>Runs the events of a hit for all targets. The damage comes from the buffs of the skill.</summary>
    protected void ShowHits(znAttackEventProcess? attackEvent, List<znCharacter> met)
    {
        using var place = znAnimationEventParam.At(owner.position);
        attackEvent?.Process_TargetHit(owner, place, null, met);
    }

    /// <summary>Shows its effect on the owner, in place of the last one.</summary>
    protected void ApplyEffect()
    {
        RemoveEffect();
        if (info.data.effect.Length > 0) effect = owner.AddEffect(info.data.effect);
    }

    protected void RemoveEffect()
    {
        effect?.Dispose();
        effect = null;
    }

    /// <summary>Some skills are ready when the battle begins; the others start with a cooldown.</summary>
    void InitCooltime()
    {
        if (info.data.isStartRun) (accCoolTime, coolRate) = (info.data.coolTime, 1);
        else RunCooltime(true);
    }

    void SetCoolTime(bool isStart)
    {
        cooltime = info.isActive ? info.data.coolTime * owner.info.GetStat(znE_STAT.SkillCooltime) : 0;
        if (cooltime == 0) return;
        // No aura begins anew while it lasts.
        if (info.data.type == znSkillType.Aura) cooltime = Math.Max(cooltime, info.data.param1);
        if (!isStart) return;
        if (owner.isLoaded) SetPreCoolTime();
        else znCoroutineRunner.SetCoroutine(() => !owner || owner.isLoaded, SetPreCoolTime);
    }

    void SetPreCoolTime()
    {
        if (owner && owner.info.GetStat(znE_STAT.SkillPreDelay) is > 0 and var share) cooltime = Math.Max(cooltime * (1 - share), 0);
    }
}

/// <summary>Buffs that another buff has added to a skill, with the search for their targets.</summary>
public sealed record znSkillBuffInfo(int buffKey, znFindTargetData? findData, List<znDataInfoBuff> dataList)
{
    public int level { get; set; }
}
