namespace Wardens.Game;

/// <summary>Decides for automatic battle whether a skill is to be used now.</summary>
public sealed class znAutoSkillState
{
    znAIStateRuntime? _state;

    /// <param name="findData">The skill's search for targets. Conditions that ask for the skill's reach search with a copy of it.</param>
    public void Init(znCharacter owner, znAIStateData data, znFindTargetData? findData) =>
        _state = new(owner, findData is null ? data : data.ForSkill(findData.CopyForAttack(findData.name)), "");

    public void Reset() => _state?.Reset();

    /// <summary>True when the skill is to be used.</summary>
    public bool Update(float seconds) => _state?.Update(seconds) == znAIBranchResult.AutoSkillCheck;
}
