/*
 * Sends the player's requests about wardens and brings the answers into the shared state,
 * Player.leaderInfolist and Player.levelSyncInfo. The Request methods change nothing locally; the
 * state moves when Response gets the server's result. Response updates Player first and then
 * refreshes panels, opens popups and sends the power ranking where needed. Answers about growth
 * look wardens up by key and stop with a logged error at one that Player does not know, so the
 * wardens must be loaded first. LeaderGrowth holds the steps that several answers share: one Apply
 * for levels and ranks, one for places in the level sync.
 */
namespace Wardens.Game;

/// <summary>Asks for the wardens, also those that the player does not have.</summary>
public sealed class znLeaderInfosPacket() : znWebPacket<znLeaderInfosPacket.ResponseData>("/LeaderInfos", server => server.LeaderInfos)
{
    public class ResponseData : znwResponse
    {
        public List<znCharacterInfoParam> leaderList = [];
        public znLeaderLevelSyncInfoParam levelSyncInfo = new();
    }

    public static void Request() => new znLeaderInfosPacket().Send();

    public static void Response(ResponseData data)
    {
        // Decided once, before the loop, because the loop itself fills the list. Asked again for
        // each record, it would turn false after the first one, and the others would be searched
        // for instead of added.
        var isFirst = Player.leaderInfolist.Count == 0;
        foreach (var record in data.leaderList)
        {
            // The first answer creates an entry per record. Later ones only update entries that
            // exist: with 3 wardens known and 4 records received, the fourth finds null and is
            // skipped without an error.
            var leader = isFirst ? new() : Player.leaderInfolist.Find(known => known.key == record.key);
            leader?.SetData(record, record.uid, znAttributeType.Count, null);
            if (isFirst) Player.leaderInfolist.Add(leader!);
        }
        // The object is replaced as a whole, while later answers change single places inside it. A
        // place kept from the old object no longer follows the player's state.
        Player.levelSyncInfo = data.levelSyncInfo;
    }
}

/// <summary>Raises the level of a warden who has a place in the level sync. Wardens without one follow the lowest place.</summary>
public sealed class znLeaderLevelUpPacket()
    : znWebPacket<znLeaderLevelUpPacket.RequestData, znLeaderLevelUpPacket.ResponseData>("/LeaderLevelUp", server => server.LeaderLevelUp)
{
    public class RequestData : znwRequest
    {
        /// <summary>
        /// The levels to add, not the level to reach. The answer carries the resulting level, so
        /// the client does not add anything up itself.
        /// </summary>
        public int key, addLevel;
    }

    public class ResponseData : znwResponse
    {
        /// <summary>The warden who was raised, then those whose level has followed.</summary>
        public List<znCharacterInfoParam> leaderList = [];

        /// <summary>His place in the level sync, if he has one.</summary>
        public znLeaderLevelSyncInfoItemParam? levelSync;

        public znGoodsInfo goodsInfo = new();

        /// <summary>The skill that the level opens, from 1; -1 for none.</summary>
        public int openSlotIndex = -1;
    }

    public static void Request(int key, int addLevel) => new znLeaderLevelUpPacket().Send(new() { key = key, addLevel = addLevel });

    public static void Response(ResponseData data)
    {
        // The order of the list matters: its first record is taken as the warden who was raised.
        // An empty list fails the pattern and ends here too, before anything has changed.
        if (data.leaderList is not [{ key: var key }, ..] || Player.GetCharacterInfo(key) is not { } leader)
        {
            Log.Error("LeaderLevelUp Response 에러!");
            return;
        }
        // The slot is found by the warden's key, and only its level is copied. Without a place in
        // the answer, or without a slot for him, the level sync stays as it is.
        if (data.levelSync is { } place && Player.levelSyncInfo.GetItemByLeaderKey(key) is { } slot) slot.level = place.level;
        // Has to run before Apply, while the warden still has his old level; ShowCharacter follows
        // once the new values are in.
        znCombatPowerNotice.SetPrevCharacter(leader);
        // The first record was found above, so a failure comes from one of the followers. The
        // wardens before it keep their new levels, but the message, the panel and the ranking are
        // left out.
        if (!LeaderGrowth.Apply(data.leaderList, "LeaderLevelUp Response 에러!", out _)) return;
        leader.growthType = znGrowthType.LevelUp;
        // The slot counts from 1 and the list from 0, so slot 3 reads element 2. With -1 the
        // position is -2, for which ElementAtOrDefault gives null, and no message appears.
        if (leader.skillInfoList.ElementAtOrDefault(data.openSlotIndex - 1) is { } skill)
            znGameMessageManager.Instance.SetText(znGameText.GetText("GT_Leader_Skill_Open", skill.data.GetName(), leader.data.GetName()));
        WithPanel<znUIWardenPanel>(panel => panel.SetData((int)znWardenTab.StatInfo, null));
        znCombatPowerNotice.ShowCharacter(leader);
        znLeaderPowerRanking.SendLeaderPowerRanking();
    }
}

/// <summary>Raises a warden's rank for stones.</summary>
public sealed class znLeaderGradeUpPacket()
    : znWebPacket<znLeaderGradeUpPacket.RequestData, znLeaderGradeUpPacket.ResponseData>("/LeaderGradeUp", server => server.LeaderGradeUp)
{
    public class RequestData : znwRequest
    {
        public int key;
    }

    public class ResponseData : znwResponse
    {
        /// <summary>
        /// The rank is the one reached, not a step to add, so it can be set as it comes.
        /// </summary>
        public int key, reinforce;
    }

    public static void Request(int key) => new znLeaderGradeUpPacket().Send(new() { key = key });

    public static void Response(ResponseData data)
    {
        if (Player.GetCharacterInfo(data.key) is not { } leader)
        {
            Log.Error("LeaderLevelUp Response 에러!");
            return;
        }
        znCombatPowerNotice.SetPrevCharacter(leader);
        leader.SetReinforce(data.reinforce);
        // Comes after the new rank is set, in the same order as in LeaderGrowth.Apply.
        leader.MakeSkillList(null);
        WithPanel<znUIWardenPanel>(panel => panel.SetData((int)znWardenTab.GradeUp, null));
        Ui.CreatePopup("UIGradeUpResult", leader);
        znCombatPowerNotice.ShowCharacter(leader);
        znLeaderPowerRanking.SendLeaderPowerRanking();
    }
}

/// <summary>Raises the ranks of wardens as far as their stones reach.</summary>
public sealed class znLeaderGradeUpAllPacket()
    : znWebPacket<znLeaderGradeUpAllPacket.RequestData, znLeaderGradeUpAllPacket.ResponseData>("/LeaderGradeUpAll", server => server.LeaderGradeUpAll)
{
    public class RequestData : znwRequest
    {
        public List<int> keys = [];
    }

    public class ResponseData : znwResponse
    {
        public List<znCharacterInfoParam> leaderList = [];
    }

    public static void Request(List<int> keys) => new znLeaderGradeUpAllPacket().Send(new() { keys = keys });

    public static void Response(ResponseData data)
    {
        // Has to run before Apply changes the ranks. It names no warden, since the answer may
        // raise several.
        znCombatPowerNotice.SetPrev();
        if (!LeaderGrowth.Apply(data.leaderList, "LeaderGradeup All Response 에러!", out var leaders)) return;
        WithPanel<znUIWardensListPanel>(panel => panel.SetData());
        // Gets the wardens in the order of the answer, already with their new ranks.
        Ui.CreatePopup("UILeaderReinforceReward", leaders);
        znCombatPowerNotice.Show();
        znLeaderPowerRanking.SendLeaderPowerRanking();
    }
}

/// <summary>Takes a warden back to the first level.</summary>
public sealed class znLeaderResetPacket()
    : znWebPacket<znLeaderResetPacket.RequestData, znLeaderResetPacket.ResponseData>("/LeaderReset", server => server.LeaderReset)
{
    public class RequestData : znwRequest
    {
        public int key;
    }

    public class ResponseData : znwResponse
    {
        public znCharacterInfoParam info = new();
        public List<znRewardInfoParam> rewardList = [];

        /// <summary>The rune that the warden wore; 0 for none.</summary>
        public ulong unequipList;
    }

    public static void Request(int key) => new znLeaderResetPacket().Send(new() { key = key });

    public static void Response(ResponseData data)
    {
        // Done before the lookup, so the rune is released even when the warden turns out to be
        // unknown and the rest is skipped.
        znRuneEquipPacket.Free(data.unequipList);
        if (Player.GetCharacterInfo(data.info.key) is not { } leader)
        {
            Log.Error("LeaderLevelUp Response 에러!");
            return;
        }
        // Hands over the whole record, where LeaderGrowth.Apply takes just level and rank from it.
        leader.SetData(data.info, 0, znAttributeType.Count, null);
        WithPanel<znUIWardenPanel>(panel => panel.SetData());
        Ui.ShowRewardUI(data.rewardList);
    }
}

/// <summary>Gives a warden a place in the level sync.</summary>
public sealed class znAddLeaderLevelSyncPacket()
    : znWebPacket<znAddLeaderLevelSyncPacket.RequestData, znAddLeaderLevelSyncPacket.ResponseData>("/AddLeaderLevelSync", server => server.AddLeaderLevelSync)
{
    public class RequestData : znwRequest
    {
        public int addLeader;
    }

    public class ResponseData : znwResponse
    {
        public znLeaderLevelSyncInfoItemParam param = new();
    }

    public static void Request(int addLeader) => new znAddLeaderLevelSyncPacket().Send(new() { addLeader = addLeader });

    public static void Response(ResponseData data)
    {
        // The single place is wrapped in a list to use the same Apply as a switch, which may
        // change several.
        if (!LeaderGrowth.Apply([data.param], "Can't not Found InGmaeInfo Data")) return;
        LeaderGrowth.ShowPlaces();
        znLeaderPowerRanking.SendLeaderPowerRanking();
    }
}

/// <summary>Gives a place in the level sync to another warden, or swaps the places of two.</summary>
public sealed class znSwitchLeaderLevelSyncPacket()
    : znWebPacket<znSwitchLeaderLevelSyncPacket.RequestData, znSwitchLeaderLevelSyncPacket.ResponseData>("/SwitchLeaderLevelSync", server => server.SwitchLeaderLevelSync)
{
    public class RequestData : znwRequest
    {
        public int prevLeader, addLeader;
    }

    public class ResponseData : znwResponse
    {
        public List<znCharacterInfoParam> leaderList = [];
        /// <summary>
        /// The places as they are after the switch. If warden 5 at index 0 and warden 7 at index 2
        /// swap, the records are index 0 with 7 and index 2 with 5.
        /// </summary>
        public List<znLeaderLevelSyncInfoItemParam> changeList = [];
    }

    public static void Request(int prevLeader, int addLeader) => new znSwitchLeaderLevelSyncPacket().Send(new() { prevLeader = prevLeader, addLeader = addLeader });

    public static void Response(ResponseData data)
    {
        // Places go first; if one is unknown, the levels are not touched. If a warden is unknown
        // instead, the places already changed stay so, but neither the list nor the ranking is
        // updated.
        if (!LeaderGrowth.Apply(data.changeList, "Can't Found Data") || !LeaderGrowth.Apply(data.leaderList, "LeaderLevelUp Response 에러!", out _)) return;
        LeaderGrowth.ShowPlaces();
        znLeaderPowerRanking.SendLeaderPowerRanking();
    }
}

/// <summary>What the answers about the growth of wardens have in common. A record that the player state does not know ends the update.</summary>
static class LeaderGrowth
{
    /// <summary>Brings the levels and ranks of wardens to the player.</summary>
    public static bool Apply(List<znCharacterInfoParam> records, string error, out List<znCharacterInfo> leaders)
    {
        // Collects the wardens in the order of the records. After a failure it holds those updated
        // before the unknown one, and nothing is rolled back. An empty list of records counts as
        // success.
        leaders = [];
        foreach (var record in records)
        {
            if (Player.GetCharacterInfo(record.key) is not { } leader)
            {
                Log.Error(error);
                return false;
            }
            // Rank and level are both in place before the skill list is made from the warden's new
            // state.
            leader.param.reinforce = record.reinforce;
            leader.SetLevel(record.level);
            leader.MakeSkillList(null);
            leaders.Add(leader);
        }
        return true;
    }

    /// <summary>Refreshes the list of wardens, which shows who has a place in the level sync.</summary>
    public static void ShowPlaces()
    {
        // The check of the content runs only when the list is the current panel, so its message
        // cannot come up over another one.
        if (Ui.CurPanel<znUIWardensListPanel>() is { } panel && otherDataList.ContentsCheckAndMessage(znE_CONTENTS_OPEN_TYPE.Wardens_List)) panel.listPanel?.SetData();
    }

    /// <summary>Updates who has which place in the level sync.</summary>
    public static bool Apply(List<znLeaderLevelSyncInfoItemParam> places, string error)
    {
        foreach (var place in places)
        {
            // A place is identified by its index, not by the warden in it, because the warden is
            // what changes. An unknown index stops the loop, and places set before it remain.
            if (Player.levelSyncInfo.GetItemByIndex(place.index) is not { } known)
            {
                znErrorLog.Print(true, znErrorLog.ERROR_LEADER, error);
                return false;
            }
            // Only the holder is copied here. The level of a place is updated by the answer to a
            // level-up.
            known.leaderKey = place.leaderKey;
        }
        return true;
    }
}
