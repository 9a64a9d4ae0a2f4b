namespace Wardens.Game;

/// <summary>Notes who of the player's side does how much.</summary>
public sealed class znBattleDamageRecordManager : Component
{
    public void Clear()
    {
    }

    public void AddCharacter(znCharacterInfo info)
    {
    }

    public void AddRecord(znDamageInfo damage, znCharacter? attacker, znCharacterInfo? target)
    {
    }

    /// <summary>What a leader and those who follow him have done.</summary>
    public znDamageRecord GetDamageRecord(DeckEntry entry) => new();

    public znDamageRecord GetTotalRecord() => new();

    /// <summary>The most that any leader has done in each field.</summary>
    public znDamageRecord GetHighestRecord(IReadOnlyList<DeckEntry> deck) => new();
}
