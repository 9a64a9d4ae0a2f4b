namespace Wardens.Game;

/// <summary>The skills of an actor: waits, casts and what permanently works.</summary>
public sealed class znSkillComponent : BaseComponent
{
    public List<znSkill> skillList { get; } = [];

    /// <summary>A warden's own active skill.</summary>
    public znSkill? activeSkill { get; private set; }

    public bool isSkillReady => activeSkill is { isReady: true };

    /// <summary>A skill is being cast; pressing its button sets it at once.</summary>
    public bool isRunnigSkill { get; set; }

    public void Init(znCharacterInfo info)
    {
    }

    public void Clear()
    {
    }

    /// <summary>Lets begin what works all the time.</summary>
    public void RunPassiveSkill()
    {
    }

    /// <summary>Casts the skill of that number, at once or by an action of its own.</summary>
    public void RunSkill(int index)
    {
    }

    /// <summary>The moment of the action has come at which the skill works.</summary>
    public void ProcessSkill(int index, znAttackEventProcess? attackEvent)
    {
    }

    /// <summary>The skill flies to its target: its wait begins now.</summary>
    public void PreProcess(int index)
    {
    }

    /// <summary>The skill works at a place.</summary>
    public void Process(int index, znAttackEventProcess? attackEvent, Vector3 position, Vector3 offset, bool isProjectile)
    {
    }

    public znSkill? GetSkill(int index) => null;

    public znSkill? GetSkilByKey(int key) => null;

    /// <summary>What stands behind a button of the captain.</summary>
    public znSkill? GetActiveSkillByUISlotIdx(int uiSlot) => null;

    public znSkill? GetActiveSkill() => null;

    public void GetActiveSkill(List<znSkill> skills)
    {
    }

    /// <summary>The one that the present state casts.</summary>
    public znSkill? GetCurrentSkill() => null;

    public void Dead()
    {
    }

    public void OnActionChange(bool isSkillAction)
    {
    }

    public void OnStopSkill(int key)
    {
    }
}
