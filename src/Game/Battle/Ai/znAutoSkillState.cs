namespace Wardens.Game;

/// <summary>Decides for automatic battle whether a skill is to be used now.</summary>
public sealed class znAutoSkillState
{
    /// <param name="findData">Whom the skill finds; conditions that ask for the skill's reach search with a copy of it.</param>
    public void Init(znCharacter owner, znAIStateData data, znFindTargetData? findData)
    {
    }

    public void Reset()
    {
    }

    /// <summary>True when the skill is to be used.</summary>
    public bool Update(float seconds) => false;
}
