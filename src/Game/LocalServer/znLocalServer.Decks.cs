/*
 * Changes the lines that the player keeps, one list of places for each preset. A request checks
 * its preset with CheckDeck, changes db_deck, and ends in SaveDeck, which stores the preset and
 * answers with its present state; choosing a preset only answers. Adding wardens, one or many,
 * runs through SetLeaders, which checks the whole request before it changes anything.
 */
namespace Wardens.Game;

/// <summary>Changes the player's lines. The captain always stands at place 0.</summary>
public sealed partial class znLocalServer
{
    public znResultCode BattleDeckChangePreset(znBattleDeckChangePresetPacket.RequestData data)
    {
        if (!CheckDeck(data.preset)) return znResultCode.FailedParameter;
        // The choice is for this evening: it is not saved.
        db_battle.battleInfo.battleDeckIndex = data.preset;
        return AnswerDeck<znBattleDeckChangePresetPacket.ResponseData>(data.preset);
    }

    /// <summary>
    /// Wraps the one warden in a list, so that the rules of SetLeaders hold here too.
    /// </summary>
    public znResultCode BattleDeckSetLeader(znDeckSetLeaderPacket2.RequestData data) =>
        SetLeaders<znDeckSetLeaderPacket2.ResponseData>(data.preset, [new() { key = data.leaderKey, index = data.index }]);

    public znResultCode BattleDeckAutoSetLeader(znDeckSetLeaderPacket.RequestData data) =>
        SetLeaders<znDeckSetLeaderPacket.ResponseData>(data.preset, data.leaders ?? []);

    public znResultCode BattleDeckClear(znBattleDeckClearPacket.RequestData data)
    {
        if (!CheckDeck(data.preset)) return znResultCode.FailedParameter;
        db_deck.SetDefaultDeck(data.preset);
        return SaveDeck<znBattleDeckClearPacket.ResponseData>(data.preset);
    }

    public znResultCode BattleDeckIndexChange(znDeckChangeIndexPacket.RequestData data)
    {
        if (!CheckDeck(data.preset)) return znResultCode.FailedParameter;
        // The place to leave must be occupied, the place to go to may be empty.
        if (!IsLeaderPlace(data.index) || !IsLeaderPlace(data.changeIndex) || db_deck.GetDeckByIndex(data.preset, data.index) is not { } moved)
            return Refuse($"DeckChangeIndex: nobody can go from {data.index} to {data.changeIndex}");
        // Whoever stands at the target moves first: with A at 1 and B at 3, B gets 1 and then A
        // gets 3. After A's move, a search for place 3 could find A itself. An empty target skips
        // this step.
        db_deck.GetDeckByIndex(data.preset, data.changeIndex)?.index = data.index;
        moved.index = data.changeIndex;
        return SaveDeck<znDeckChangeIndexPacket.ResponseData>(data.preset);
    }

    public znResultCode BattleDeckRemove(znBattleDeckRemovePacket.RequestData data)
    {
        if (!CheckDeck(data.preset)) return znResultCode.FailedParameter;
        // Refuses a key that is not in the line as well as the one at place 0.
        if (db_deck.GetDeckByKey(data.preset, data.key) is not { index: not 0 } place) return Refuse("Server DeckRemove 비정상");
        db_deck.GetDeckList(data.preset)!.Remove(place);
        return SaveDeck<znBattleDeckRemovePacket.ResponseData>(data.preset);
    }

    static bool CheckDeck(int preset)
    {
        if (preset is >= 0 and < znDB_BattleDeck.PresetCount) return true;
        Log.Error("Server Preset index 비정상");
        return false;
    }

    static bool IsLeaderPlace(int index) => index > 0 && index <= otherData.battleDeckLeaderMax;

    /// <summary>Puts wardens into a line. Those who are already in it keep their places; the others need a free one.</summary>
    znResultCode SetLeaders<T>(int preset, List<znDeckPosParam> leaders) where T : DeckAnswer, new()
    {
        if (!CheckDeck(preset)) return znResultCode.FailedParameter;
        // Grows with each newcomer that is accepted below. If two of them ask for free place 2,
        // the second Add returns false and the whole request is refused.
        var taken = db_deck.GetDeckList(preset)!.Select(place => place.index).ToHashSet();
        foreach (var place in leaders)
            if (place is null || GetOwnLeader(place.key) is null
                || db_deck.GetDeckByKey(preset, place.key) is null && !(IsLeaderPlace(place.index) && taken.Add(place.index)))
                return Refuse($"DeckSetLeader: {place?.key} cannot stand at {place?.index}");
        // Runs only after all entries have passed, so a refusal leaves the line as it was.
        foreach (var place in leaders) db_deck.NewBattleDeck(preset, GetOwnLeader(place.key)!, place.index);
        return SaveDeck<T>(preset);
    }

    znResultCode SaveDeck<T>(int preset) where T : DeckAnswer, new()
    {
        db_deck.SaveBattleDeck(preset);
        return AnswerDeck<T>(preset);
    }

    znResultCode AnswerDeck<T>(int preset) where T : DeckAnswer, new() => Answer(new T { preset = preset, deck = db_deck.GetPresetInfo(preset)! });
}
