namespace Wardens.Game;

/// <summary>The skills of an actor: cooldowns, casts and passive skills.</summary>
public sealed class znSkillComponent : BaseComponent
{
    /// <summary>Seconds for which a pressed skill waits to be cast, the same at any speed of the battle. Pauses do not count.</summary>
    const float Patience = 2;

    /// <summary>The skills that the player has pressed and that have not taken effect yet, in that order, each with the time at which it lapses.</summary>
    readonly List<(znSkill Skill, double Until)> _pressed = [];

    public List<znSkill> skillList { get; } = [];

    public bool isSkillReady => GetActiveSkill() is { isReady: true };

    /// <summary>A skill is being cast; pressing its button sets it at once.</summary>
    public bool isRunnigSkill { get; set; }

    /// <summary>A skill has begun, and its moment is still to come.</summary>
    public bool isSkillDue => GetCurrentSkill() is { remainCoolTime: <= 0 };

    public void Init(znCharacterInfo info)
    {
        Clear();
        if (character.IsState(znCharacterState.DisableSkill)) return;
        foreach (var slot in info.skillInfoList)
        {
            if (slot.level > 0 && !slot.isLock && znSkill.Create(character, slot) is { } skill) skillList.Add(skill);
        }
    }

    public void Clear()
    {
        Dead();
        skillList.Clear();
        isRunnigSkill = false;
    }

    /// <summary>Starts the passive skills.</summary>
    public void RunPassiveSkill()
    {
        foreach (var skill in skillList.ToArray())
            if (!skill.info.isActive) RunSkill(skill.info.index);
        character.info.UpdateHP();
    }

    /// <summary>The player wants a skill that is charged: it is cast as soon as its owner is free for it, and once more when something breaks it off before it works.</summary>
    public void Press(znSkill skill)
    {
        if (skill.coolRate < 1) return;
        _pressed.RemoveAll(pressed => pressed.Skill == skill);
        _pressed.Add((skill, App.Current.Clock.Now + Patience * App.Current.Clock.Scale));
        CastPressed();
    }

    /// <summary>Forgets the pressed skills, so that an actor who is called or sent away goes there at once.</summary>
    public void ForgetPressed() => _pressed.Clear();

    /// <summary>Casts the skill of that number, at once or by an action of its own.</summary>
    public void RunSkill(int index)
    {
        if (GetSkill(index) is not { } skill)
        {
            Log.Error($"{character.info.key}-{character.Node.Name}에 스킬 인덱스 {index} 없음!");
            return;
        }
        if (skill is { info.data.type: znSkillType.Active, findData.type: znFindType.AITarget } && !character.comTarget.target) character.comTarget.ForceFindTarget();
        if (skill.info.data.aiState.Length == 0)
        {
            ProcessSkill(index, null);
            character.comAI.ChangeAI(znAIChangeType.Default);
            return;
        }
        character.comAI.reservationValue.Clear();
        character.comAI.reservationValue.AddMeta(znMetaKey.Skill, index);
        character.comAI.ChangeAI(znAIChangeType.Clear, skill.info.data.aiState);
        // The cast was refused and may be tried again.
        if (GetCurrentSkill() != skill) isRunnigSkill = false;
    }

    /// <summary>The moment of the action has come at which the skill works.</summary>
    public void ProcessSkill(int index, znAttackEventProcess? attackEvent)
    {
        PreProcess(index);
        Process(index, attackEvent, character.position, attackEvent?.offset ?? Vector3.Zero, false);
        isRunnigSkill = true;
    }

    /// <summary>Starts the cooldown. With a projectile that happens when it is shot, not when it lands.</summary>
    public void PreProcess(int index)
    {
        if (!character.IsState(znCharacterState.DisableSkill)) GetSkill(index)?.RunCooltime(false);
    }

    /// <summary>The skill works at a place.</summary>
    /// <param name="target">The target that a projectile has hit.</param>
    public void Process(int index, znAttackEventProcess? attackEvent, Vector3 position, Vector3 offset, bool isProjectile, znCharacter? target = null) =>
        GetSkill(index)?.Process(new() { attackEvent = attackEvent, pos = position + offset, isProjectile = isProjectile, target = target });

    public znSkill? GetSkill(int index)
    {
        foreach (var skill in skillList)
            if (skill.info.index == index) return skill;
        Log.Warning($"GetSkill - [{index}] 비정상 스킬 인덱스.");
        return null;
    }

    /// <summary>None when the actor has not learnt it.</summary>
    public znSkill? GetSkilByKey(int key) => skillList.Find(skill => skill.info.data._key == key);

    /// <summary>What stands behind a button of the captain.</summary>
    public znSkill? GetActiveSkillByUISlotIdx(int uiSlot) => skillList.Find(skill => skill.info.uiSlotIndex == uiSlot) is { info.isActive: true } skill ? skill : null;

    /// <summary>The skill of a warden, which a click on his face casts.</summary>
    public znSkill? GetActiveSkill() => skillList.Find(skill => skill.info.isActive);

    public void GetActiveSkill(List<znSkill> skills) => skills.AddRange(skillList.Where(skill => skill.info.isActive));

    /// <summary>The one that the present state casts.</summary>
    public znSkill? GetCurrentSkill() => character.comAI.aiValue is { } bag && bag.IsData(znMetaKey.Skill) ? GetSkill(bag.GetValueInt(znMetaKey.Skill)) : null;

    public void Dead()
    {
        ForgetPressed();
        foreach (var skill in skillList) skill.Clear();
    }

    /// <summary>When crowd control interrupts a cast, the cooldowns of all active skills start anew.</summary>
    public void OnActionChange(bool isSkillAction)
    {
        if (isRunnigSkill && !isSkillAction && character.IsState(znCharacterState.CC))
            foreach (var skill in skillList)
                if (skill.info.isActive) skill.RunCooltime(false);
        // While his cut-in plays he counts as casting, even if another action still plays.
        isRunnigSkill = isSkillAction || znSkillTimelinePlayer.Instance.waiting?.owner == character;
    }

    /// <summary>Ends an aura.</summary>
    public void OnStopSkill(int key)
    {
        if (GetSkilByKey(key) is znAreaSkill { isRunning: true } aura) aura.Stop();
    }

    protected override void Update()
    {
        if (character.isDead || character.IsState(znCharacterState.AllStop)) return;
        for (var i = 0; i < skillList.Count; i++) skillList[i].Update(0);
        if (_pressed.Count > 0) CastPressed();
    }

    void CastPressed()
    {
        while (_pressed is [var (done, until), ..] && (done.coolRate < 1 || App.Current.Clock.Now > until)) _pressed.RemoveAt(0);
        if (_pressed is not [var (skill, _), ..]) return;
        // One cut-in after the other: the next would cut off a skill that has not begun.
        if (skill.info.data.timeline.Length > 0 && znSkillTimelinePlayer.Instance.waiting is not null) return;
        // The cast has failed, and a bubble has said so: do not try again.
        if (znGameUtil.SkillRun(skill) && !isRunnigSkill) _pressed.RemoveAt(0);
    }
}
