namespace Wardens.Game;

/// <summary>Lets a boss enter: everybody else stands, and the screens are hidden meanwhile.</summary>
public sealed class znBattleBossSequencer : Component
{
    public void Play(znCharacter boss)
    {
    }

    public void Clear()
    {
    }
}
