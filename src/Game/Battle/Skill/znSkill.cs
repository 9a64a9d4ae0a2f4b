namespace Wardens.Game;

/// <summary>How a skill is made to work.</summary>
public sealed class znSkillProcessParam
{
    public znAttackEventProcess? attackEvent;
    public Vector3 pos;

    /// <summary>It comes from a projectile.</summary>
    public bool isProjectile;
}

/// <summary>A skill of one actor in one battle.</summary>
public abstract class znSkill
{
    /// <summary>After any skill, so long no further one is cast by itself.</summary>
    public const float GLOBAL_COOLTIME = 1;

    public znCharacter owner { get; private set; } = null!;

    public znSkillSlot info { get; private set; } = null!;

    /// <summary>Whom it finds: a copy of its own, so that what widens it stays with this actor.</summary>
    public znFindTargetData? findData { get; private set; }

    public znAutoSkillState? autoState { get; private set; }

    /// <summary>0 after a cast, 1 when it is ready.</summary>
    public float coolRate { get; private set; }

    public bool isReady => false;

    public float remainCoolTime => 0;

    public float globalCoolTime { get; private set; }

    /// <summary>By how much its wounds bleed faster.</summary>
    public float dotReduceRate { get; private set; }

    public static znSkill? Create(znCharacter owner, znSkillSlot slot) => null;

    public void SetGlobalCoolTime() => globalCoolTime = GLOBAL_COOLTIME;

    public void CreateAutoState()
    {
    }

    public bool Process(znSkillProcessParam param) => false;

    /// <param name="extra">Seconds by which it is ready sooner.</param>
    public void Update(float extra)
    {
    }
}
