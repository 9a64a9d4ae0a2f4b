namespace Wardens.Game;

/// <summary>A blow or a shot, or the moment at which a skill works.</summary>
public sealed class znAttackEventProcess(znXmlNode node) : znAIEventLoader
{
    /// <summary>The search for those it hits; without one it hits the target at which its owner aimed.</summary>
    public znFindTargetData? findData { get; } = znFindTargetTable.Instance.GetData(node, "FindTarget");

    /// <summary>What flies; empty for a blow.</summary>
    public string projectileKey { get; } = node.Get("ProjectileKey");

    /// <summary>Where the search or the projectile begins, relative to an owner who faces right.</summary>
    public Vector3 offset { get; set; } = node.Get("Offset", Vector3.Zero);

    /// <summary>Hits these; without damage only the events of the blow happen.</summary>
    public void Process_TargetHit(znCharacter owner, znAnimationEventParam param, znDamageInfo? damageInfo, List<znCharacter> targetList)
    {
        if (targetList.Count == 0) ProcessGroupEvent(owner, znAnimationEventGroup.OnHitTarget, param);
        for (var i = 0; i < targetList.Count; i++)
        {
            var target = targetList[i];
            if (!target || target.comAction.IsCurrentActionAttribute(znActionAttribute.SuperArmor)) continue;
            param.target = target;
            if (damageInfo is not null && !target.isDead && !Damage(owner, target, damageInfo)) continue;
            ProcessGroupEvent(owner, znAnimationEventGroup.OnHitTarget, param);
        }
    }

    protected override void Process__(znCharacter owner, znAnimationEventParam param)
    {
        var action = owner.comAction;
        if (!action.isAttackAction())
        {
            Log.ErrorOnce($"해당액션{action.actionName}에 Attack Attribute를 추가해야함!");
            return;
        }
        var damage = znDamageInfo.New();
        var isSkill = action.IsCurrentActionAttribute(znActionAttribute.Skill);
        if (isSkill)
        {
            damage.attr.SetAttr(znDamageAttr.SkillAttack);
            SkillProcess(owner);
        }
        owner.info.GetDamage(damage, true);
        if (projectileKey.Length > 0)
        {
            var skill = isSkill ? owner.comSkill.GetCurrentSkill() : null;
            znProjectileManager.Instance.CreateProjectile(new()
            {
                attacker = owner, target = skill is null ? param.target : skill.Aim(param.target), eventData = this, damageInfo = damage, skillIndex = skill?.info.index ?? 0,
            });
            return;
        }
        if (!isSkill) Process_Hit(owner, param, damage);
        damage.Dispose();
    }

    /// <summary>The skill finds its targets itself; one that flies does so where it lands.</summary>
    void SkillProcess(znCharacter owner)
    {
        if (owner.comAI.aiValue?.GetMeta(znMetaKey.Skill) is not { } skill) Log.ErrorOnce($"해당액션{owner.comAction.actionName} 이 Skill 공격인데 스킬 Index meta값이 없음!");
        else if (projectileKey.Length > 0) owner.comSkill.PreProcess(skill.iValue);
        else owner.comSkill.ProcessSkill(skill.iValue, this);
    }

    void Process_Hit(znCharacter owner, znAnimationEventParam param, znDamageInfo damageInfo)
    {
        using var found = TargetList.New();
        if (findData is null)
        {
            if (!param.target) return;
            found.Add(param.target);
        }
        else
        {
            var place = offset;
            znGameUtil.GetApplyRotationPos(ref place, owner.GetForward());
            if (!owner.comTarget.Search(findData, place, found)) return;
        }
        ProcessGroupEvent(owner, znAnimationEventGroup.OnHit, param);
        Process_TargetHit(owner, param, damageInfo, found);
    }

    /// <summary>Deals a copy of the damage, because each target changes it; false when the target evaded.</summary>
    static bool Damage(znCharacter owner, znCharacter target, znDamageInfo damageInfo)
    {
        using var hit = damageInfo.Copy();
        target.info.SetDamage(hit, owner.info);
        for (var i = 0; i < owner.info.buffList.Count; i++) owner.info.buffList[i].OnPostAttack(hit);
        owner.cbAttack?.Invoke(owner, target);
        return !hit.attr.IsAttr(znDamageAttr.Evade);
    }
}
