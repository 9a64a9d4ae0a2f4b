namespace Wardens.Game;

/// <summary>The main character's skills, also those that are not learnt yet.</summary>
public sealed class znDB_Skill : znDB_GameBase
{
    /// <summary>How many skills the captain can cast in a battle.</summary>
    public const int MaxEquipped = 5;

    public List<znSkillInfoParam> skillInfoList = [];

    public override void FollowTables() =>
        Follow(nameof(skillInfoList), skillInfoList, skill => skill.key, All<znDataInfoPlayerSkill>(), row => row.skillId, row => new() { key = row.skillId });

    public znSkillInfoParam? GetSkillInfoParam(int key) => skillInfoList.Find(skill => skill.key == key);

    /// <summary>The best of the learnt skills that can be cast: by grade, then by level.</summary>
    public List<znSkillInfoParam> GetHighstSkillInfoList(int count) =>
    [
        .. skillInfoList.Where(skill => skill.level > 0 && Need<znDataInfoSkill>(skill.key)?.IsActive() == true)
        .OrderByDescending(skill => Need<znDataInfoSkill>(skill.key)?.grade).ThenByDescending(skill => skill.level)
            .ThenBy(skill => skill.key).Take(count),
    ];

    /// <summary>A record for a skill that has just been learnt.</summary>
    public static znSkillInfoParam CreateSkillInfoParam(int key) => new() { key = key, level = 1 };

    public void Reset(List<int> keys)
    {
        foreach (var skill in skillInfoList)
            if (keys.Contains(skill.key)) skill.level = 0;
    }

    public void Save(znSkillInfoParam skill) => SaveData1s(nameof(skillInfoList), skill);
}
