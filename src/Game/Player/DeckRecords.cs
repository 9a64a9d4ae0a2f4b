namespace Wardens.Game;

/// <summary>How the places of a deck are set out.</summary>
public enum znFormationType { Type1 = 1, Count }

/// <summary>One of the player's decks.</summary>
public sealed class znBattleDeckInfoParam
{
    public int preset;
    public znFormationType formation = znFormationType.Type1;
    public List<znDeckPosParam> deckList = [];

    /// <summary>How many wardens stand beside the main character.</summary>
    public int count => deckList.Count - 1;

    /// <summary>The power of all who stand in it.</summary>
    public double GetTotalCombat() => deckList.Where(place => place.key != 0).Sum(place => (double)znGameUtil.GetLeaderCombat(place.key, 0));

    public znDeckPosParam? GetLeader(int key) => deckList.Find(place => place.key == key);
}
