/*
 * Loads the player's decks and sends the changes to them: placing, moving and removing wardens,
 * clearing a deck and choosing the one to use. Sending changes nothing in Player. The answer to a
 * change is a DeckAnswer with the deck's number and its whole content, and the Response hands it
 * to znDeckInfoResult.SetDeckInfo, which copies the places into the player's deck and redraws the
 * deck panel. Because the whole deck comes back, a swap or a clearing needs no handling of its
 * own.
 */
namespace Wardens.Game;

/// <summary>Asks for the decks.</summary>
public sealed class znDeckInfosPacket() : znWebPacket<znDeckInfosPacket.ResponseData>("/DeckInfos", server => server.BattleDeckInfos)
{
    public class ResponseData : znwResponse
    {
        public List<znBattleDeckInfoParam> presetInfo = [];
    }

    public static void Request() => new znDeckInfosPacket().Send();

    public static void Response(ResponseData data)
    {
        // The list from the answer becomes the player's list. This must come before the analytics
        // call, which goes through Player.battleDeck and would otherwise report the decks from
        // before.
        Player.battleDeck = data.presetInfo;
        znDeckInfoResult.SetAnalyticsDeck();
    }
}

/// <summary>The answer to every change of a deck: the whole deck.</summary>
public abstract class DeckAnswer : znwResponse
{
    /// <summary>
    /// Finds the deck to change in Player; a number inside the deck below is not consulted for
    /// that.
    /// </summary>
    public int preset;
    public znBattleDeckInfoParam deck = new();
}

/// <summary>Brings a changed deck into the player state and onto the screen that shows it.</summary>
public static class znDeckInfoResult
{
    /// <summary>Takes over only who stands where. The player's deck keeps its own number and formation.</summary>
    public static void SetDeckInfo(DeckAnswer answer)
    {
        // The list of the player's deck is kept and gets new content. If no deck has this number,
        // nothing is copied, but the panel is still redrawn. An answer with preset 2 leaves the
        // other decks untouched.
        Player.GetBattleDeckInfo(answer.preset)?.deckList.ReplaceWith(answer.deck.deckList);
        SetUI();
    }

    public static void SetUI()
    {
        // When the deck panel is not the current one, there is nothing to redraw and the change
        // rests in Player.
        if (Ui.CurPanel<znUIBattleDeckPanel>() is { } panel) panel.SetData();
    }

    /// <summary>
    /// Reports the decks one at a time. The full load calls it; SetDeckInfo does not, so a single
    /// change is not reported from there.
    /// </summary>
    public static void SetAnalyticsDeck() => Player.battleDeck.ForEach(znAnalyticsManager.Instance.SetUserSetGarrisonData);
}

/// <summary>Places several wardens at once.</summary>
public sealed class znDeckSetLeaderPacket()
    : znWebPacket<znDeckSetLeaderPacket.RequestData, znDeckSetLeaderPacket.ResponseData>("/DeckSetLeader", server => server.BattleDeckAutoSetLeader)
{
    public class RequestData : znwRequest
    {
        public int preset;
        public List<znDeckPosParam> leaders = [];
    }

    public class ResponseData : DeckAnswer;

    public static void Request(int preset, List<znDeckPosParam> leaders) => new znDeckSetLeaderPacket().Send(new() { preset = preset, leaders = leaders });

    public static void Response(ResponseData data) => znDeckInfoResult.SetDeckInfo(data);
}

/// <summary>Places one warden.</summary>
public sealed class znDeckSetLeaderPacket2()
    : znWebPacket<znDeckSetLeaderPacket2.RequestData, znDeckSetLeaderPacket2.ResponseData>("/DeckSetLeader", server => server.BattleDeckSetLeader)
{
    public class RequestData : znwRequest
    {
        public int preset, leaderKey, index;
        public ulong uid;
    }

    public class ResponseData : DeckAnswer;

    public static void Request(int preset, int leaderKey, ulong uid, int index) =>
        new znDeckSetLeaderPacket2().Send(new() { preset = preset, leaderKey = leaderKey, uid = uid, index = index });

    public static void Response(ResponseData data) => znDeckInfoResult.SetDeckInfo(data);
}

/// <summary>Moves a warden to another place. A warden who stands there takes his.</summary>
public sealed class znDeckChangeIndexPacket()
    : znWebPacket<znDeckChangeIndexPacket.RequestData, znDeckChangeIndexPacket.ResponseData>("/DeckChangeIndex", server => server.BattleDeckIndexChange)
{
    /// <summary>
    /// The warden leaves the place index and goes to changeIndex. To swap places 1 and 4, one
    /// request with 1 and 4 is enough, since the answer holds both.
    /// </summary>
    public class RequestData : znwRequest
    {
        public int preset, index, changeIndex;
    }

    public class ResponseData : DeckAnswer;

    public static void Request(int preset, int index, int changeIndex) =>
        new znDeckChangeIndexPacket().Send(new() { preset = preset, index = index, changeIndex = changeIndex });

    public static void Response(ResponseData data) => znDeckInfoResult.SetDeckInfo(data);
}

/// <summary>Removes everybody but the captain from a deck.</summary>
public sealed class znBattleDeckClearPacket()
    : znWebPacket<znBattleDeckClearPacket.RequestData, znBattleDeckClearPacket.ResponseData>("/BattleDeckClear", server => server.BattleDeckClear)
{
    public class RequestData : znwRequest
    {
        public int preset;
    }

    public class ResponseData : DeckAnswer;

    public static void Request(int preset) => new znBattleDeckClearPacket().Send(new() { preset = preset });

    public static void Response(ResponseData data) => znDeckInfoResult.SetDeckInfo(data);
}

/// <summary>Removes a warden from a deck.</summary>
public sealed class znBattleDeckRemovePacket()
    : znWebPacket<znBattleDeckRemovePacket.RequestData, znBattleDeckRemovePacket.ResponseData>("/BattleDeckRemove", server => server.BattleDeckRemove)
{
    public class RequestData : znwRequest
    {
        /// <summary>
        /// Names the warden by key, where the packet that moves a warden names a place by index.
        /// </summary>
        public int preset, key;
    }

    public class ResponseData : DeckAnswer;

    public static void Request(int preset, int key) => new znBattleDeckRemovePacket().Send(new() { preset = preset, key = key });

    public static void Response(ResponseData data) => znDeckInfoResult.SetDeckInfo(data);
}

/// <summary>Chooses the deck to set out with.</summary>
public sealed class znBattleDeckChangePresetPacket()
    : znWebPacket<znBattleDeckChangePresetPacket.RequestData, znBattleDeckChangePresetPacket.ResponseData>("/BattleDeckChangePreset", server => server.BattleDeckChangePreset)
{
    public class RequestData : znwRequest
    {
        public int preset;
    }

    public class ResponseData : DeckAnswer;

    public static void Request(int preset) => new znBattleDeckChangePresetPacket().Send(new() { preset = preset });

    public static void Response(ResponseData data)
    {
        // Set before SetDeckInfo, which redraws the panel, so the redraw already finds the new
        // choice. It is stored even when Player has no deck with this number.
        Player.battleInfo.battleDeckIndex = data.preset;
        znDeckInfoResult.SetDeckInfo(data);
    }
}
