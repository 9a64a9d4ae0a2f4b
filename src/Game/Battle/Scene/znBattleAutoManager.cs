namespace Wardens.Game;

/// <summary>Casts the ready skills of captain and wardens by itself, one after another.</summary>
public sealed class znBattleAutoManager : Component
{
    /// <summary>Looks after the skills of this one too.</summary>
    public void SetActor(znCharacter? actor)
    {
    }

    /// <summary>Begins as soon as the battle does.</summary>
    public void Run()
    {
    }

    public void Clear()
    {
    }

    /// <summary>A skill was cast, by hand or not: all others wait a moment.</summary>
    public void SetGlobalCoolTime()
    {
    }
}
