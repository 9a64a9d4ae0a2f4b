namespace Wardens.Game;

public enum znSkillType { None, Active, Passive, Aura, Count }

/// <summary>A skill of the captain, of a warden or of a special weapon.</summary>
public sealed class znDataInfoSkill(RowReader r) : znDataInfoBase(r)
{
    readonly float cooldown = r.Float("CoolTime", 0, nameof(coolTime));

    public znSkillType type { get; } = r.Enum<znSkillType>("SkillType", "Skill Data key {0} SkillType 비정상 {1}");

    /// <summary>The AI state that the caster takes, and the one that decides whether it casts by itself.</summary>
    public string aiState { get; } = r.Text("AIState");
    public string autoState { get; } = r.Text("AutoState");
    public string findTarget { get; } = r.Text("FindTarget");
    public string atlas { get; } = r.Text("Atlas");
    public string icon { get; } = r.Picture("Icon");
    public string timeline { get; } = r.Layout("Timeline");
    public string desc { get; } = r.TextKey("Desc");
    public int grade { get; } = r.Int("Grade");
    public float param1 { get; } = r.Float("Param1");
    public string effect { get; } = r.Text("Effect");
    public bool isPlayerSkill { get; } = r.Bool("IsPlayerSkill");
    public int collectBuff { get; } = r.Key("CollectBuff", znDataInfoType.AddBuff);

    public List<znDataInfoBuff> buffList { get; } = [];

    public float coolTime => Math.Abs(cooldown);

    /// <summary>A cooldown below 0 says that the battle begins with it running.</summary>
    public bool isStartRun => cooldown < 0;

    public string GetDesc() => znGameText.GetText(desc);

    public bool IsActive() => type != znSkillType.Passive && (type != znSkillType.Aura || param1 != 0);

    /// <summary>Appends what the skill's buffs do at a level, in sentences or as bare values.</summary>
    public List<string> GetValueStrings(int level, bool isOnlyValue, List<string> values)
    {
        foreach (var buff in buffList)
        {
            if (isOnlyValue) buff.GetValueText(level, values);
            else buff.GetDesc(level, values);
        }
        return values;
    }

    /// <summary>True when the skill calls someone to where its target stands.</summary>
    public bool CheckSummonToTargetPos() =>
        buffList.Any(buff => buff is { type: znE_BUFF_TYPE.Summon, applyType: znE_BUFF_APPLY_TYPE.Debuff });
}

/// <summary>An entry in the list of the captain's skills.</summary>
public sealed class znDataInfoPlayerSkill(RowReader r) : znDataInfoBase(r)
{
    public int skillId { get; } = r.Key("Skill_Id", znDataInfoType.Skill);
}
