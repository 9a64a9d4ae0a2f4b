/*
 * Loads, adds, collects and deletes the player's letters through web packets. A static Request
 * builds the packet and sends it; the matching static Response works from the answer alone, so
 * nothing has to be remembered between the two. Fetching fills Player.postList and adding extends
 * it, while collecting updates subscriptions and shop items and then shows the rewards. Screens
 * are redrawn after the Player data has been written, because they are mostly told to refresh
 * without being handed the new data.
 */
namespace Wardens.Game;

/// <summary>Asks for the mail.</summary>
public sealed class znPostInfosPacket() : znWebPacket<znPostInfosPacket.ResponseData>("/PostInfos", server => server.PostInfos)
{
    public class ResponseData : znwResponse
    {
        public List<znPostInfoParam> list = [];
    }

    public static void Request() => new znPostInfosPacket().Send();

    /// <summary>
    /// The answer stands for the whole mail, so it replaces the list, whereas znPostAddPacket
    /// appends to it.
    /// </summary>
    public static void Response(ResponseData data) => Player.postList.ReplaceWith(data.list);
}

/// <summary>Puts letters into the mail.</summary>
public sealed class znPostAddPacket() : znWebPacket<znPostAddPacket.RequestData, znPostAddPacket.ResponseData>("/PostAdd", server => server.PostAdd)
{
    public class RequestData : znwRequest
    {
        public List<znPostInfoParam> infoList = [];
    }

    public class ResponseData : znwResponse
    {
        public List<znPostInfoParam> infoList = [];
    }

    /// <summary>
    /// The refused callback is attached before sending, and stays null when the caller does not
    /// care about a refusal.
    /// </summary>
    public static void Request(List<znPostInfoParam> postList, Action<znResultCode>? refused = null) =>
        new znPostAddPacket { OnResErrorCB = refused }.Send(new() { infoList = postList });

    public static void Response(ResponseData data)
    {
        // Appends the server's records, not the ones that were sent, and does not look for
        // duplicates: the answer must hold only letters that are not yet in the list.
        Player.postList.AddRange(data.infoList);
        WithPanel<znUILobby>(lobby => lobby.SetRedDot(znLobbyMenuType.Post));
    }
}

/// <summary>Takes what letters bring.</summary>
public sealed class znPostGetPacket() : znWebPacket<znPostGetPacket.RequestData, znPostGetPacket.ResponseData>("/PostGet", server => server.PostGet)
{
    public class RequestData : znwRequest
    {
        public List<string> list = [];
    }

    public class ResponseData : znwResponse
    {
        public List<znRewardInfoParam> rewardList = [];

        /// <summary>The subscriptions that have begun, and the day on which they did.</summary>
        public List<int> keyList = [];

        public long startTick;
    }

    public static void Request(List<string> uidList) => new znPostGetPacket().Send(new() { list = uidList });

    public static void Response(ResponseData data)
    {
        foreach (var key in data.keyList)
        {
            var subscription = Player.GetShopSubscriptionInfo(key);
            // A first subscription has no entry yet, so one is created and added here; the ticks
            // below can then be set the same way for new and renewed ones.
            if (subscription is null) Player.shopSubscriptionInfo.infoList.Add(subscription = new() { key = key });
            // Both ticks restart at the same value, so a renewal also overwrites the old getTick.
            subscription.startTick = subscription.getTick = data.startTick;
            if (Player.GetShopInfo(key) is { } item) item.complete = true;
        }
        WithPopup<znUIPostPanel>(mail => mail.SetData());
        WithPanel<znUILobby>(lobby => lobby.SetData());
        Ui.ShowRewardUI(data.rewardList);
    }
}

/// <summary>Deletes letters that have expired.</summary>
public sealed class znPostRemovePacket() : znWebPacket<znPostRemovePacket.RequestData, znPostRemovePacket.ResponseData>("/PostRemove", server => server.PostRemove)
{
    public class RequestData : znwRequest
    {
        public List<string> list = [];
    }

    public class ResponseData : znwResponse
    {
        public List<znPostInfoParam> infoList = [];
    }

    /// <summary>
    /// The spread copies the list, so the caller may change its own afterwards without altering the
    /// request.
    /// </summary>
    public static void Request(List<string> postList) => new znPostRemovePacket().Send(new() { list = [.. postList] });

    public static void Response(ResponseData data) => WithPopup<znUIPostPanel>(mail => mail.SetData());
}
