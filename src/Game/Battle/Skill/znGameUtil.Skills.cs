/*
 * Turns a pressed skill button into a cast, through the running battle if there is one and
 * otherwise directly through the owner's comSkill.
 */
namespace Wardens.Game;

public static partial class znGameUtil
{
    /// <summary>Casts a skill whose button was pressed; false when its owner cannot.</summary>
    public static bool SkillRun(znSkill? skill)
    {
        const znCharacterState helpless = znCharacterState.CC | znCharacterState.ControlMove | znCharacterState.AllStop;
        if (skill is not { isReady: true, owner: var owner } || !owner || owner.isDead || owner.IsState(helpless)) return false;
        // Set only after the check above, because isReady is false while this flag is up.
        owner.comSkill.isRunnigSkill = true;
        if (znBattleScene.battle is { } battle) battle.RunSkill(owner, skill, false);
        else owner.comSkill.RunSkill(skill.info.index);
        return true;
    }
}
