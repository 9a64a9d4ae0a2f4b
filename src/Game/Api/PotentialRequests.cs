/*
 * Rolls, switches and locks the options of a warden's potential. The three packets differ only in
 * the change they make: each Response hands PotentialResult.Apply a callback, which Apply runs on
 * the warden found by key. Apply wraps that change in the steps they share, namely noting the old
 * combat power, redrawing the potential tab, showing the difference and, if there is one, updating
 * the power ranking.
 */
namespace Wardens.Game;

/// <summary>Rolls a set of a warden's potential anew.</summary>
public sealed class znLeaderPotentialRollPacket()
    : znWebPacket<znLeaderPotentialRollPacket.RequestData, znLeaderPotentialRollPacket.ResponseData>("/LeaderPotentialRoll", server => server.LeaderPotentialRoll)
{
    public class RequestData : znwRequest
    {
        public int leaderKey, preset;
    }

    public class ResponseData : znwResponse
    {
        /// <summary>
        /// Warden and preset come back with the answer, since the static Response has no access to
        /// the request.
        /// </summary>
        public int leaderKey, preset;
        public znPotentialPresetInfoParam potential = new();

        /// <summary>The places whose option is new.</summary>
        public List<int> changeList = [];
    }

    public static void Request(int key, int preset) => new znLeaderPotentialRollPacket().Send(new() { leaderKey = key, preset = preset });

    public static void Response(ResponseData data) => PotentialResult.Apply(data.leaderKey, leader => leader.SetPotential(data.preset, data.potential), data.changeList);
}

/// <summary>Activates another set of a warden's potential.</summary>
public sealed class znLeaderPotentialPresetPacket()
    : znWebPacket<znLeaderPotentialPresetPacket.RequestData, znLeaderPotentialPresetPacket.ResponseData>("/LeaderPotentialPreset", server => server.LeaderPotentialPreset)
{
    public class RequestData : znwRequest
    {
        public int leaderKey, preset;
    }

    public class ResponseData : znwResponse
    {
        public int leaderKey, preset;
    }

    public static void Request(int key, int preset) => new znLeaderPotentialPresetPacket().Send(new() { leaderKey = key, preset = preset });

    /// <summary>
    /// Passes no list of changed places, so the screen gets null and has no new options to
    /// highlight.
    /// </summary>
    public static void Response(ResponseData data) => PotentialResult.Apply(data.leaderKey, leader => leader.SetPotentialPreset(data.preset));
}

/// <summary>Locks an option so that rolls keep it, or unlocks it.</summary>
public sealed class znLeaderPotentialLockPacket()
    : znWebPacket<znLeaderPotentialLockPacket.RequestData, znLeaderPotentialLockPacket.ResponseData>("/LeaderPotentialLock", server => server.LeaderPotentialLock)
{
    public class RequestData : znwRequest
    {
        public int leaderKey, preset;
        public ulong uid;
    }

    public class ResponseData : znwResponse
    {
        public int leaderKey, preset;
        public ulong uid;
        /// <summary>
        /// The request does not say whether to lock or unlock; the state to store is the one that
        /// comes back here.
        /// </summary>
        public bool isLock;
    }

    public static void Request(int key, int preset, ulong uid) => new znLeaderPotentialLockPacket().Send(new() { leaderKey = key, preset = preset, uid = uid });

    public static void Response(ResponseData data) => PotentialResult.Apply(data.leaderKey, leader =>
    {
        // The option is found by its uid within the preset. If either is missing nothing is
        // changed, yet Apply still redraws the tab and compares the power.
        if (leader.GetPotentialPresetInfo(data.preset)?.options.Find(option => option.uid == data.uid) is { } option) option.isLock = data.isLock;
    });
}

/// <summary>What the answers about potential have in common.</summary>
static class PotentialResult
{
    /// <param name="changed">The places of new options, which the screen highlights.</param>
    public static void Apply(int leaderKey, Action<znCharacterInfo> apply, List<int>? changed = null)
    {
        // Without the warden there is nothing to change or compare, so the answer is logged and
        // dropped before any screen is touched.
        if (Player.GetCharacterInfo(leaderKey) is not { } leader)
        {
            Log.Error("Potential All Response 에러!");
            return;
        }
        // Must run before the change, because ShowCharacter below measures against the power noted
        // here.
        znCombatPowerNotice.SetPrevCharacter(leader);
        apply(leader);
        Ui.CurPanel<znUIWardenPanel>()?.SetData((int)znWardenTab.Potential, changed);
        // A result of 0 means the power is unchanged, and the ranking is left alone. Otherwise the
        // strongest active warden is sent, not necessarily this one: if this warden rises from 900
        // to 950 while another has 1200, 1200 is submitted.
        if (znCombatPowerNotice.ShowCharacter(leader) != 0) znLeaderPowerRanking.SendLeaderPowerRanking();
    }
}
