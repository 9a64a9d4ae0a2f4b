namespace Wardens.Game;

public static partial class znGameUtil
{
    /// <summary>Casts a skill whose button was pressed; false when its owner cannot.</summary>
    public static bool SkillRun(znSkill? skill)
    {
        const znCharacterState helpless = znCharacterState.CC | znCharacterState.ControlMove | znCharacterState.AllStop;
        if (skill is not { isReady: true, owner: var owner } || !owner || owner.isDead || owner.IsState(helpless)) return false;
        owner.comSkill.isRunnigSkill = true;
        if (znBattleScene.battle is { } battle) battle.RunSkill(owner, skill, false);
        else owner.comSkill.RunSkill(skill.info.index);
        return true;
    }
}

/// <summary>A skill that the player has pressed: it is cast as soon as its owner is free for it, and once more when something breaks it off before it works.</summary>
public struct PressedSkill
{
    /// <summary>Real seconds for which he still means it.</summary>
    const double Patience = 2;

    znSkill? _skill;
    double _until;

    public void Press(znSkill? skill)
    {
        if (skill is not { coolRate: >= 1 }) return;
        (_skill, _until) = (skill, App.Current.Clock.RealNow + Patience);
        Cast(skill);
    }

    public void Update()
    {
        if (_skill is not { } skill) return;
        // Whoever has been called or sent away since then is to go there.
        if (skill.coolRate < 1 || !skill.owner || skill.owner.isDead || skill.owner.IsState(znCharacterState.CantFindEnemy) || App.Current.Clock.RealNow > _until) _skill = null;
        else Cast(skill);
    }

    void Cast(znSkill skill)
    {
        // One cut-in after the other: the next would cut off a skill that has not begun.
        if (skill.info.data.timeline.Length > 0 && znSkillTimelinePlayer.Instance.isAwaited) return;
        // Who finds nobody to call to has said so, and need not say it again.
        if (znGameUtil.SkillRun(skill) && !skill.owner.comSkill.isRunnigSkill && skill.info.data.CheckSummonToTargetPos()) _skill = null;
    }
}
