/*
 * Asks for and takes the rewards that gather over time, both the offline reward and the immediate
 * ones. The info packets put a preview list into Player, and the get packets empty that list and
 * show what was received. The offline preview has its own list, while immediate rewards and time
 * reward items share Player.immediatelyOfflineRewardList, so the latest answer replaces what the
 * other left there. Four packets also keep the count of immediate rewards and the first-reward
 * flag in Player up to date.
 */
namespace Wardens.Game;

/// <summary>Why the offline reward is asked for: to be shown, or to be taken at once.</summary>
public enum znOfflineRewardType { Normal, GetReward }

/// <summary>Asks for what has gathered while the player was away.</summary>
public sealed class znOfflineRewardInfoPacket()
    : znWebPacket<znOfflineRewardInfoPacket.RequestData, znOfflineRewardInfoPacket.ResponseData>("/OfflineRewardInfo", server => server.OfflineRewardInfo)
{
    public class RequestData : znwRequest
    {
        public znOfflineRewardType type;
        public bool isTutoRun;
    }

    public class ResponseData : znwResponse
    {
        /// <summary>The seconds since the last time.</summary>
        public double deltaMinutes;

        public List<znTimeRewardInfoParam> list = [];
        /// <summary>
        /// Response decides by this value from the answer, since it is static and does not see the
        /// request.
        /// </summary>
        public znOfflineRewardType type;
    }

    public static void Request(znOfflineRewardType type) => new znOfflineRewardInfoPacket().Send(new() { type = type, isTutoRun = IsTutorial });

    public static void Response(ResponseData data)
    {
        Player.offlineRewardList.ReplaceWith(data.list);
        // What had gathered is now in the list, so the time shown for it starts again from zero.
        Player.timeRewardTime = 0;
        // Normal opens the popup even when the list is empty. GetReward opens none and sends the
        // second request only if there is something to take, so an empty list ends the exchange
        // here.
        if (data.type == znOfflineRewardType.Normal) Ui.CreatePopup("UIOfflineRewardPopup", data.deltaMinutes);
        else if (data.list.Count > 0) znOfflineRewardGetPacket.Request();
    }
}

/// <summary>Takes what has gathered while the player was away.</summary>
public sealed class znOfflineRewardGetPacket()
    : znWebPacket<znOfflineRewardGetPacket.RequestData, znOfflineRewardGetPacket.ResponseData>("/OfflineRewardGet", server => server.OfflineRewardGet)
{
    public class RequestData : znwRequest
    {
        public bool isTutoRun;
    }

    public class ResponseData : znwResponse
    {
        public List<znRewardInfoParam> list = [];
    }

    public static void Request() => new znOfflineRewardGetPacket().Send(new() { isTutoRun = IsTutorial });

    public static void Response(ResponseData data)
    {
        // The preview is emptied once its rewards have been received, so that they are not offered
        // a second time.
        Player.offlineRewardList.Clear();
        Player.timeRewardTime = 0;
        Ui.ShowRewardUI(data.list);
    }
}

/// <summary>Asks what an immediate reward would give.</summary>
public sealed class znImmediatelyOfflineRewardInfoPacket()
    : znWebPacket<znImmediatelyOfflineRewardInfoPacket.ResponseData>("/ImmediatelyOfflineRewardInfo", server => server.ImmediatelyOfflineRewardInfo)
{
    public class ResponseData : znwResponse
    {
        public List<znTimeRewardInfoParam> list = [];
        public int buyCount;

        /// <summary>The free one has been used.</summary>
        public bool isFirstBuy;
    }

    public static void Request() => new znImmediatelyOfflineRewardInfoPacket().Send();

    /// <summary>
    /// Opening the popup comes last, because it is given no data of its own: the count, the flag
    /// and the list have to be in Player by then.
    /// </summary>
    public static void Response(ResponseData data)
    {
        (Player.timeRewardBuyCount, Player.isFirstTimeRewardBuy) = (data.buyCount, data.isFirstBuy);
        Player.immediatelyOfflineRewardList.ReplaceWith(data.list);
        Ui.CreatePopup("UIImmediatelyTimeRewardPopup");
    }
}

/// <summary>Takes an immediate reward: the first for nothing, each further one for an advertisement.</summary>
public sealed class znImmediatelyOfflineRewardGetPacket()
    : znWebPacket<znImmediatelyOfflineRewardGetPacket.ResponseData>("/ImmediatelyOfflineRewardGet", server => server.ImmediatelyOfflineRewardGet)
{
    public class ResponseData : znwResponse
    {
        public List<znRewardInfoParam> list = [];
        public int buyCount;
        /// <summary>
        /// Goes into the same Player.isFirstTimeRewardBuy as isFirstBuy in the info answer, so the
        /// two fields have to carry the same meaning despite their names.
        /// </summary>
        public bool firstBuyFree;
    }

    public static void Request() => new znImmediatelyOfflineRewardGetPacket().Send();

    public static void Response(ResponseData data)
    {
        (Player.timeRewardBuyCount, Player.isFirstTimeRewardBuy) = (data.buyCount, data.firstBuyFree);
        Player.immediatelyOfflineRewardList.Clear();
        // SetBtns gets no arguments, so the new count and flag are stored before it runs. The
        // popup may have been closed in the meantime, and then this does nothing.
        Ui.CurPopup<znUIImmediatelyTimeRewardPopup>()?.SetBtns();
        Ui.ShowRewardUI(data.list);
        // The lobby's offline reward display is refreshed too if that panel is there, since the
        // popup is not the only view of these rewards.
        WithPanel<znUILobby>(lobby => lobby.SetOfflineReward());
    }
}

/// <summary>Asks, on a new day, how many immediate rewards were taken.</summary>
public sealed class znImmediatelyOfflineRewardResetPacket()
    : znWebPacket<znImmediatelyOfflineRewardResetPacket.ResponseData>("/ImmediatelyOfflineRewardReset", server => server.ImmediatelyOfflineRewardCountReset)
{
    public class ResponseData : znwResponse
    {
        /// <summary>
        /// The total for the day as the answer gives it, which overwrites the stored count; nothing
        /// is added up here.
        /// </summary>
        public int buyCount;
        public bool firstBuyFree;
    }

    public static void Request() => new znImmediatelyOfflineRewardResetPacket().Send();

    public static void Response(ResponseData data)
    {
        (Player.timeRewardBuyCount, Player.isFirstTimeRewardBuy) = (data.buyCount, data.firstBuyFree);
        // The new day can begin while the popup is open, so its buttons are set again from the
        // fresh values.
        Ui.CurPopup<znUIImmediatelyTimeRewardPopup>()?.SetBtns();
    }
}

/// <summary>Asks, when the lobby opens, how many immediate rewards were taken.</summary>
public sealed class znImmediatelyOfflineRewardCountInitPacket()
    : znWebPacket<znImmediatelyOfflineRewardCountInitPacket.ResponseData>("/ImmediatelyOfflineRewardCountInit", server => server.ImmediatelyOfflineRewardCountInit)
{
    public class ResponseData : znwResponse
    {
        public int buyCount;
        public bool firstBuyFree;
    }

    public static void Request() => new znImmediatelyOfflineRewardCountInitPacket().Send();

    /// <summary>
    /// Only stores the values and refreshes no view, unlike the answer for a new day.
    /// </summary>
    public static void Response(ResponseData data) => (Player.timeRewardBuyCount, Player.isFirstTimeRewardBuy) = (data.buyCount, data.firstBuyFree);
}

/// <summary>Asks what items with a time reward would give.</summary>
public sealed class znInventoryUseTimeRewardInfoPacket()
    : znWebPacket<znInventoryUseTimeRewardInfoPacket.RequestData, znInventoryUseTimeRewardInfoPacket.ResponseData>("/InventoryUseTimeRewardInfo",
        server => server.InventoryUseOfflineRewardInfo)
{
    public class RequestData : znwRequest
    {
        /// <summary>How many minutes of rewards one item is worth.</summary>
        public int key;

        public int count;
        public znE_INVENTORY_REWARD_TYPE useType;
    }

    public class ResponseData : znwResponse
    {
        public List<znTimeRewardInfoParam> list = [];
    }

    public static void Request(int key, int count, znE_INVENTORY_REWARD_TYPE useType) =>
        new znInventoryUseTimeRewardInfoPacket().Send(new() { key = key, count = count, useType = useType });

    /// <summary>
    /// Opens no popup and leaves the count and flag of the immediate rewards alone; whoever shows
    /// the items' rewards reads them from this shared list.
    /// </summary>
    public static void Response(ResponseData data) => Player.immediatelyOfflineRewardList.ReplaceWith(data.list);
}

/// <summary>Asks for how long the offline reward has gathered.</summary>
public sealed class znGetTimeRewardTimePacket()
    : znWebPacket<znGetTimeRewardTimePacket.RequestData, znGetTimeRewardTimePacket.ResponseData>("/GetTimeRewardTime", server => server.GetTimeRewardTime)
{
    public class RequestData : znwRequest
    {
        public bool isUI;
    }

    public class ResponseData : znwResponse
    {
        public double time;
        /// <summary>
        /// Tells Response whether to refresh the lobby as well; with false, only the stored time
        /// changes.
        /// </summary>
        public bool isUI;
    }

    public static void Request(bool isUI) => new znGetTimeRewardTimePacket().Send(new() { isUI = isUI });

    public static void Response(ResponseData data)
    {
        // The time is stored before the lobby is refreshed, because SetOfflineReward is not given
        // it.
        Player.timeRewardTime = data.time;
        if (data.isUI) WithPanel<znUILobby>(lobby => lobby.SetOfflineReward());
    }
}
