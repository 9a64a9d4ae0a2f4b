namespace Wardens.Game;

public static partial class znGameUtil
{
    /// <summary>Adds to a character outside battle what the account gives it, its own passive skills, and those of the captain.</summary>
    public static void ComputeCharacterStat(znCharacterInfo info)
    {
        Player.addBuffInfo.SetBuff(info);
        info.buffList.Clear();
        ComputeCharacterStatBuff(info, info);
        if (info.data.teamType == znTeamType.Ally && Player.pcInfo.key != 0 && Player.pcInfo.key != info.key) ComputeCharacterStatBuff(Player.pcInfo, info);
    }

    /// <summary>Lets the passive skills of one character change the stats of another, or its own.</summary>
    public static void ComputeCharacterStatBuff(znCharacterInfo caster, znCharacterInfo target)
    {
        foreach (var slot in caster.skillInfoList)
        {
            if (slot.level < 1 || slot.isActive || slot.isLock) continue;
            var reaches = RulesHost.Now.GetFindType(slot.data.findTarget) switch
            {
                znFindType.All or znFindType.Ally => true,
                znFindType.Self => caster == target,
                znFindType.AllyWithoutSelf => caster != target,
                _ => false,
            };
            if (!reaches) continue;
            foreach (var buff in slot.data.buffList)
                if (buff.type == znE_BUFF_TYPE.Stat) new znStatBuff().ApplyInLobby(caster, target, buff, slot.level);
        }
    }

    /// <summary>The group of the captain's skills that a skill belongs to: 0 for skills to cast, 1 for those that always work.</summary>
    public static int ConvertUISkillType(znSkillType type) => type is znSkillType.Passive or znSkillType.Aura ? 1 : 0;

    /// <summary>Trees are immune to buffs that help.</summary>
    public static bool IsBuffApplyTarget(znDataInfoBuff data, znCharacterInfo target) =>
        data.applyType != znE_BUFF_APPLY_TYPE.Buff || target.data.characterType != znCharacterType.Contents_Tree;

    /// <summary>The combat power of a character and his followers. A leaderCombat of 0 stands for his current power.</summary>
    public static float GetLeaderCombat(int key, float leaderCombat)
    {
        if (leaderCombat == 0) leaderCombat = Player.GetCharacterInfo(key)?.combat ?? 0;
        return leaderCombat + (Player.GetLeaderDeckInfo(key)?.members ?? []).Sum(member => member.key == 0 ? 0 : Player.GetCharacterInfo(member.key)?.combat ?? 0);
    }
}
