namespace Wardens.Game;

/// <summary>The groups of the stat graph.</summary>
public enum znStatGroupType { Attack, Bastion, Critical, Defense, Skill, BossDamage, Count }

public static partial class znGameUtil
{
    /// <summary>The bounds of each group over all wardens.</summary>
    public static float[] statGraphMaxList { get; } = new float[(int)znStatGroupType.Count];
    public static float[] statGraphMinList { get; } = new float[(int)znStatGroupType.Count];

    /// <summary>The wardens of the last game don't count in the next one.</summary>
    public static void ClearGraphStat()
    {
        Array.Fill(statGraphMaxList, float.MinValue);
        Array.Fill(statGraphMinList, float.MaxValue);
    }

    /// <summary>Widens the bounds by a warden's first stats and its main skill.</summary>
    public static void SetGraphStat(znDataInfoStat row, znDataInfoSkill? skill)
    {
        for (var i = 0; i < statGraphMaxList.Length; i++)
        {
            var value = CalcGroupStat(row, skill, (znStatGroupType)i);
            (statGraphMinList[i], statGraphMaxList[i]) = (Math.Min(statGraphMinList[i], value), Math.Max(statGraphMaxList[i], value));
        }
    }

    public static float CalcGroupStat(znDataInfoStat row, znDataInfoSkill? skill, znStatGroupType type)
    {
        var data = otherData;
        return type switch
        {
            znStatGroupType.Attack => Math.Max(data.attackSpeed / (Stat(znE_STAT.AtkSpeed) + 1), data.attackSpeedMax) + Stat(znE_STAT.Attack),
            znStatGroupType.Bastion => Stat(znE_STAT.Bastion),
            znStatGroupType.Critical => znGrowthFormula.GetCriticalRate(Stat(znE_STAT.Critical)) * Stat(znE_STAT.CriticalDamage),
            znStatGroupType.Defense => Stat(znE_STAT.HP) + Stat(znE_STAT.HPRecovery),
            znStatGroupType.BossDamage => Stat(znE_STAT.BossDamage),
            znStatGroupType.Skill when skill is { coolTime: > 0 } => skill.buffList.Sum(buff => Strength(buff) / skill.coolTime),
            _ => 0,
        };
        float Stat(znE_STAT stat) => row.stat[(int)stat];
    }

    /// <summary>What a buff deals at the first level; heals weigh less or more, as the constants say.</summary>
    static float Strength(znDataInfoBuff buff)
    {
        if (buff.type is not (znE_BUFF_TYPE.Damage or znE_BUFF_TYPE.Dot)) return 0;
        var value = buff.ApplyValue(1);
        if (buff.type == znE_BUFF_TYPE.Dot) value *= Cells.TryNumber(buff.param3, out var interval) && interval > 0 ? buff.GetTime(1) / (float)interval : 0;
        return value < 0 ? -value * otherData.statGraphHealVar : value;
    }
}
