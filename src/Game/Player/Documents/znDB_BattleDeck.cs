namespace Wardens.Game;

/// <summary>The player's decks.</summary>
public sealed class znDB_BattleDeck : znDB_GameBase
{
    public const int PresetCount = 4;

    public List<znBattleDeckInfoParam> presetInfo = [];

    public override void LoadPostProcess()
    {
        for (var preset = 0; preset < PresetCount; preset++)
        {
            if (GetPresetInfo(preset) is { } deck)
            {
                Mend(deck);
                continue;
            }
            presetInfo.Add(new() { preset = preset });
            SetDefaultDeck(preset);
            SaveData1s(nameof(presetInfo));
        }
    }

    public znBattleDeckInfoParam? GetPresetInfo(int preset) => presetInfo.Find(deck => deck.preset == preset);

    public List<znDeckPosParam>? GetDeckList(int preset) => GetPresetInfo(preset)?.deckList;

    public znDeckPosParam? GetDeckByIndex(int preset, int index) => GetDeckList(preset)?.Find(place => place.index == index);

    public znDeckPosParam? GetDeckByKey(int preset, int key) => GetDeckList(preset)?.Find(place => place.key == key);

    /// <summary>Puts a character into a deck. One that is already in it keeps its place.</summary>
    public void NewBattleDeck(int preset, znCharacterInfoParam character, int index)
    {
        if (GetDeckByKey(preset, character.key) is not { } place) GetDeckList(preset)!.Add(place = new() { index = index, key = character.key });
        place.uid = character.uid;
    }

    /// <summary>Removes all wardens from a deck; only the captain stays.</summary>
    public void SetDefaultDeck(int preset)
    {
        GetDeckList(preset)!.Clear();
        NewBattleDeck(preset, Server.db_player.info, 0);
    }

    public void SaveBattleDeck(int preset)
    {
        if (GetPresetInfo(preset) is { } deck) SaveData1s(nameof(presetInfo), deck);
    }

    /// <summary>Removes wardens that the player does not have or whose place is invalid or taken, and puts the captain at 0.</summary>
    void Mend(znBattleDeckInfoParam deck)
    {
        var captain = Server.db_player.info;
        HashSet<int> places = [0], keys = [captain.key];
        var kept = deck.deckList.FindAll(place => place.index > 0 && place.index <= otherData.battleDeckLeaderMax
            && Server.IsOwn(place.key) && keys.Add(place.key) && places.Add(place.index));
        if (kept.Count + 1 == deck.deckList.Count && deck.deckList.Exists(place => place.index == 0 && place.key == captain.key)) return;
        deck.deckList.ReplaceWith([new() { index = 0, key = captain.key, uid = captain.uid }, .. kept]);
        SaveBattleDeck(deck.preset);
    }
}
