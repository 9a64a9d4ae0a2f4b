namespace Wardens.Game;

/// <summary>Shows the cut-ins of great skills, one at a time. The skill begins at a mark of its cut-in.</summary>
public sealed class znSkillTimelinePlayer : znSingleton<znSkillTimelinePlayer>
{
    public bool isPlaying => false;

    public void Init()
    {
    }

    /// <summary>Cuts off what plays.</summary>
    public void Play(znCharacter character, znSkill skill) => character.comSkill.RunSkill(skill.info.index);

    public void Clear()
    {
    }
}
