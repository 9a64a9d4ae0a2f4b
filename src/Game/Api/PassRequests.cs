/*
 * Loads the player's passes and attendance and takes their rewards. The answers bring the new
 * state from the server, and Response puts it into Player before it refreshes a popup or panel,
 * since these are mostly told to redraw without being handed the data. Rewards are shown last.
 * Battle passes and common pass quests are lists whose content is replaced, while the attendance,
 * common and three-day passes are objects that are swapped. Common passes have to be loaded before
 * their quest updates and rewards arrive, because those look for existing entries by key.
 */
namespace Wardens.Game;

/// <summary>Asks for the battle passes.</summary>
public sealed class znBattlePassInfoPacket() : znWebPacket<znBattlePassInfoPacket.ResponseData>("/BattlePassInfo", server => server.BattlePassInfos)
{
    public class ResponseData : znwResponse
    {
        public znBattlePassInfoWrapper param = new();
    }

    public static void Request() => new znBattlePassInfoPacket().Send();

    /// <summary>
    /// The answer brings the list of passes anew, so nothing is merged by key and a pass missing
    /// from it is gone afterwards.
    /// </summary>
    public static void Response(ResponseData data) => Player.battlepass.ReplaceWith(data.param.infoList);
}

/// <summary>The rows of a battle pass: for everyone, and the two that are bought.</summary>
public enum znPassRewardType { Normal, Special, Premium }

/// <summary>Takes the reward of one step of a battle pass.</summary>
public sealed class znBattlePassRewardPacket()
    : znWebPacket<znBattlePassRewardPacket.RequestData, znBattlePassRewardPacket.ResponseData>("/BattlePassReward", server => server.BattlePassReward)
{
    public class RequestData : znwRequest
    {
        public znPassRewardType rewardType;

        /// <summary>The step.</summary>
        public int key;
    }

    public class ResponseData : znwResponse
    {
        public znPassRewardType rewardType;
        public int key;
        /// <summary>
        /// The season that the step belongs to. The request names only the step, so the lobby
        /// learns from here which pass needs its red dot checked.
        /// </summary>
        public int seasonKey;
        public znBattlePassInfoWrapper param = new();
        public List<znRewardInfoParam> rewardList = [];
    }

    /// <summary>
    /// Sends the key of the step and the row, since the same step can have a reward in more than
    /// one row.
    /// </summary>
    public static void Request(znDataInfoPassReward step, znPassRewardType type) => new znBattlePassRewardPacket().Send(new() { key = step._key, rewardType = type });

    public static void Response(ResponseData data)
    {
        // Must come before the popup and the lobby are refreshed; they get no pass data as an
        // argument and would otherwise draw the old state.
        Player.battlepass.ReplaceWith(data.param.infoList);
        WithPopup<znUIBattlePassPopup>(pass => pass.SetData());
        WithPanel<znUILobby>(lobby => lobby.SetPassReddot(data.seasonKey));
        Ui.ShowRewardUI(data.rewardList);
    }
}

/// <summary>Takes the rewards of all steps that a battle pass has reached.</summary>
public sealed class znBattlePassRewardAllPacket()
    : znWebPacket<znBattlePassRewardAllPacket.RequestData, znBattlePassRewardAllPacket.ResponseData>("/BattlePassRewardAll", server => server.BattlePassRewardAll)
{
    public class RequestData : znwRequest
    {
        public int seasonKey;
    }

    public class ResponseData : znwResponse
    {
        public int seasonKey;

        /// <summary>The steps whose reward was taken.</summary>
        public List<int> keyList = [];

        public znBattlePassInfoWrapper param = new();
        public List<znRewardInfoParam> rewardList = [];
    }

    /// <summary>
    /// Only the key of the season goes out. Which steps are reached is left to the server, which
    /// lists them in the answer.
    /// </summary>
    public static void Request(znDataInfoPassRewardSeason season) => new znBattlePassRewardAllPacket().Send(new() { seasonKey = season._key });

    /// <summary>No record means that there was nothing to take.</summary>
    public static void Response(ResponseData? data)
    {
        // Leaves before Player is touched: passes, popup and red dot stay as they were, and the
        // player sees a message instead of an empty reward window.
        if (data is null)
        {
            Ui.MessageBoxGameText("GT_Get_Pass_Reward_Zero");
            return;
        }
        // From here on the same steps as for a single reward: first the state, then the screens,
        // then the rewards.
        Player.battlepass.ReplaceWith(data.param.infoList);
        WithPopup<znUIBattlePassPopup>(pass => pass.SetData());
        WithPanel<znUILobby>(lobby => lobby.SetPassReddot(data.seasonKey));
        Ui.ShowRewardUI(data.rewardList);
    }
}

/// <summary>Begins the battle pass of a new season when it has come.</summary>
public sealed class znBattlePassResetPacket() : znWebPacket<znBattlePassResetPacket.ResponseData>("/BattlePassReset", server => server.BattlePassReset)
{
    public class ResponseData : znwResponse
    {
        public znBattlePassInfoWrapper param = new();
        /// <summary>
        /// The request carries no season, so this key tells the lobby which pass has begun.
        /// </summary>
        public int seasonKey;
    }

    public static void Request() => new znBattlePassResetPacket().Send();

    public static void Response(ResponseData data)
    {
        // Brings the list with the new season in place of the old one. No reward window follows,
        // as this answer has no rewards.
        Player.battlepass.ReplaceWith(data.param.infoList);
        WithPopup<znUIBattlePassPopup>(pass => pass.SetData());
        WithPanel<znUILobby>(lobby => lobby.SetPassReddot(data.seasonKey));
    }
}

/// <summary>Asks for the attendance pass.</summary>
public sealed class znAttendPassInfosPacket() : znWebPacket<znAttendPassInfosPacket.ResponseData>("/AttendPassInfos", server => server.AttendPassInfos)
{
    public class ResponseData : znwResponse
    {
        public znAttendPassInfoParam param = new();
    }

    public static void Request() => new znAttendPassInfosPacket().Send();

    /// <summary>
    /// Swaps the object instead of updating it, so code that kept the earlier one would go on
    /// reading old values.
    /// </summary>
    public static void Response(ResponseData data) => Player.attendPassInfo = data.param;
}

/// <summary>Takes the rewards of the attendance pass for the days so far.</summary>
public sealed class znAttendPassRewardPacket() : znWebPacket<znAttendPassRewardPacket.ResponseData>("/AttendPassReward", server => server.AttendPassReward)
{
    public class ResponseData : znwResponse
    {
        public List<znRewardInfoParam> rewardList = [];
        public znAttendPassInfoParam param = new();
    }

    public static void Request() => new znAttendPassRewardPacket().Send();

    public static void Response(ResponseData data)
    {
        // Stored before the popup and the red dot are refreshed, so that both can see the days
        // just taken.
        Player.attendPassInfo = data.param;
        WithPopup<znUIAttendPassPopup>(pass => pass.SetData());
        // Only the red dot of this menu entry is renewed, not the whole lobby.
        WithPanel<znUILobby>(lobby => lobby.SetRedDot(znLobbyMenuType.AttendPass));
        Ui.ShowRewardUI(data.rewardList);
    }
}

/// <summary>Asks for the common passes and the quests that fill them.</summary>
public sealed class znCommonPassInfosPacket() : znWebPacket<znCommonPassInfosPacket.ResponseData>("/CommonPassInfos", server => server.CommonPassInfos)
{
    public class ResponseData : znwResponse
    {
        public znCommonPassWrapper info = new();
        public List<znQuestInfoParam_Server> questList = [];
    }

    public static void Request() => new znCommonPassInfosPacket().Send();

    public static void Response(ResponseData data)
    {
        // Later reward answers look their pass up in this object, so it has to be here before one
        // of them arrives.
        Player.commonPassInfo = data.info;
        // OfType drops the null results of Create. If 5 records come and Create gives null for
        // one, the player holds 4 quests.
        Player.commonPassQuestList.ReplaceWith(data.questList.Select(znQuestItemData.Create).OfType<znQuestItemData>());
    }
}

/// <summary>Updates the progress of the quests that fill common passes. Sent by the server without a request.</summary>
public sealed class znCommonPassQuestItemsPacket() : znWebPacket("/CommonPassQuestItems")
{
    public class ResponseData : znwResponse
    {
        public List<znQuestInfoParam> questList = [];
    }

    public static void Response(ResponseData data)
    {
        // Quests are updated in place and never added here. A record whose key is not in the list
        // is passed over silently, so updates that come before the passes are loaded have no
        // effect. No screen is refreshed.
        foreach (var record in data.questList) Player.commonPassQuestList.Find(quest => quest.key == record.key)?.UpdateData(record);
    }
}

/// <summary>Takes the rewards of all steps that a common pass has reached.</summary>
public sealed class znCommonPassGetRewardPacket()
    : znWebPacket<znCommonPassGetRewardPacket.RequestData, znCommonPassGetRewardPacket.ResponseData>("/CommonPassGetReward", server => server.CommonPassGetReward)
{
    public class RequestData : znwRequest
    {
        public int key;
    }

    public class ResponseData : znwResponse
    {
        public znCommonPassInfoParam passInfo = new();
        public List<znRewardInfoParam> rewardList = [];
    }

    public static void Request(int key) => new znCommonPassGetRewardPacket().Send(new() { key = key });

    public static void Response(ResponseData data)
    {
        // The pass must already be known. If it is not, the answer ends here, and the panel and
        // the reward window are skipped as well.
        if (Player.commonPassInfo.GetInfo(data.passInfo.key) is not { } pass)
        {
            Log.Error("CommonPass Find Error");
            return;
        }
        (pass.normalRewardIndex, pass.specialRewardIndex) = (data.passInfo.normalRewardIndex, data.passInfo.specialRewardIndex);
        // Follows the copying of the two reward indexes into the known pass. The pass object
        // itself stays the same, so its other values are kept.
        WithPanel<znUICommonPassPanel>(passes => passes.SetData());
        Ui.ShowRewardUI(data.rewardList);
    }
}

/// <summary>Asks for the three-day pass.</summary>
public sealed class znThreeDayPassInfoPacket() : znWebPacket<znThreeDayPassInfoPacket.ResponseData>("/ThreeDayPassInfo", server => server.ThreeDayPassInfo)
{
    public class ResponseData : znwResponse
    {
        public znThreeDayPassWrapper info = new();
    }

    public static void Request() => new znThreeDayPassInfoPacket().Send();

    /// <summary>
    /// Also set by the login, so this answer replaces what the player got there.
    /// </summary>
    public static void Response(ResponseData data) => Player.threeDayPassInfo = data.info;
}

/// <summary>Takes the rewards of the three-day pass for the days so far.</summary>
public sealed class znThreeDayPassGetRewardPacket()
    : znWebPacket<znThreeDayPassGetRewardPacket.ResponseData>("/ThreeDayPassGetReward", server => server.ThreeDayPassGetReward)
{
    public class ResponseData : znwResponse
    {
        public znThreeDayPassWrapper info = new();
        public List<znRewardInfoParam> rewardList = [];
    }

    public static void Request() => new znThreeDayPassGetRewardPacket().Send();

    public static void Response(ResponseData data)
    {
        // Has to precede the lobby and the popup, which are refreshed without arguments.
        Player.threeDayPassInfo = data.info;
        WithPanel<znUILobby>(lobby => lobby.SetData());
        WithPopup<znUIThreeDayPassPopup>(pass => pass.SetData());
        Ui.ShowRewardUI(data.rewardList);
    }
}

/// <summary>Counts the player as present on a new day.</summary>
public sealed class znAttendanceInfoPacket() : znWebPacket<znAttendanceInfoPacket.ResponseData>("/AttendanceInfo", server => server.AttendanceInfo)
{
    public class ResponseData : znwResponse
    {
        public bool isAttendance;
        /// <summary>
        /// The count so far, as the server knows it, not a number to add.
        /// </summary>
        public int attendance;
    }

    public static void Request() => new znAttendanceInfoPacket().Send();

    /// <summary>
    /// Changes the state only; the lobby is not refreshed here, unlike after taking the gift.
    /// </summary>
    public static void Response(ResponseData data) => znAttendanceState.SetData(data.isAttendance, data.attendance);
}

/// <summary>Signs the night book and takes the gift of the day.</summary>
public sealed class znAttendanceRwardPacket() : znWebPacket<znAttendanceRwardPacket.ResponseData>("/AttendanceRward", server => server.AttendanceReward)
{
    public class ResponseData : znwResponse
    {
        public bool isAttendance;
        public int attendance;
        public List<znRewardInfoParam> list = [];
    }

    public static void Request() => new znAttendanceRwardPacket().Send();

    public static void Response(ResponseData data)
    {
        // Comes first because the lobby and the night book below are filled without arguments and
        // have to find the new day in Player.
        znAttendanceState.SetData(data.isAttendance, data.attendance);
        znAnalyticsManager.Instance.EventDataAttendCheck("UIAttendance", data.attendance);
        WithPanel<znUILobby>(lobby => lobby.SetData());
        // CreatePopup may give null, in which case the book is not filled but the gift is still
        // shown.
        Ui.CreatePopup("UIAttendance")?.SetData();
        Ui.ShowRewardUI(data.list);
    }
}

/// <summary>Updates whether today's attendance reward was taken, and how many have been taken so far.</summary>
public static class znAttendanceState
{
    /// <summary>
    /// Shared by the login, the daily count and the gift, so that both values change together. They
    /// are overwritten, not added up: with 4 days noted, an answer of true and 5 leaves 5.
    /// </summary>
    public static void SetData(bool isAttendance, int attendance) => (Player.isAttendance, Player.attendance) = (isAttendance, attendance);
}
