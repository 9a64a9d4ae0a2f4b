namespace Wardens.Game;

/// <summary>Creates in advance what a fight will show, so that the first blow and the first cast of a kind cause no delay.</summary>
static class Rehearsal
{
    /// <summary>How many of a kind are made: a few of most, one for each of a group where a skill meets them all, and many of what every blow brings.</summary>
    const int Few = 2, Group = 8, Many = 16;

    public static void Run()
    {
        znEffectManager.Instance.Ready(Many, "Hit", "Hit_Critical", "Hit_Fire", "Hit_Water", "Hit_Nature", "Hit_Light", "Hit_Dark");
        znEffectManager.Instance.Ready(Group, "Slash", "Claw", "Block", "Shield_Break", "Heal", "GoldHome", "Dust");
        znSpeechBubbleManager.Instance.Ready(Few);
        foreach (var actor in znCharacterManager.Instance.characterList)
        {
            foreach (var part in actor.comAction.actionChart?.Parts ?? []) Ready(part);
            foreach (var skill in actor.comSkill.skillList) Ready(actor, skill);
        }
    }

    static void Ready(znAIEventLoader part)
    {
        if (part is znEffectEventProcess { name: var effect }) znEffectManager.Instance.Ready(Few, effect);
        else if (part is znIndicatorEventProcess { findData: var shown }) Ready(shown);
        else if (part is znAttackEventProcess { findData: var struck, projectileKey: var shot })
        {
            Ready(struck);
            if (shot.Length > 0) znProjectileManager.Instance.Ready(Few, shot);
        }
    }

    static void Ready(znCharacter actor, znSkill skill)
    {
        Ready(skill.findData);
        foreach (var effect in skill.Effects) znEffectManager.Instance.Ready(Group, effect);
        if (skill.info.data.timeline.Length > 0 && actor.comActor is znLeaderComponent or znPlayerComponent) znSkillTimelinePlayer.Instance.Ready(actor, skill);
    }

    /// <summary>The field on the ground, where a search shows one.</summary>
    static void Ready(znFindTargetData? search)
    {
        if (search is { indicatorKey: { Length: > 0 } field }) znIndicatorPool.Instance.Ready(Group, field);
    }
}
