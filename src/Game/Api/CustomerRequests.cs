namespace Wardens.Game;

/// <summary>Takes what a chain of bargains pays for the number of steps that were bought.</summary>
public sealed class znRelayShopGetBuyRewardPacket()
    : znWebPacket<znRelayShopGetBuyRewardPacket.RequestData, znRelayShopGetBuyRewardPacket.ResponseData>("/RelayShopGetBuyReward", server => server.RelayShopGetBuyCountReward)
{
    public class RequestData : znwRequest
    {
        public int key;
    }

    public class ResponseData : znwResponse
    {
        public znRelayShopInfoParam info = new();
        public List<znRewardInfoParam> rewardList = [];
    }

    public static void Request(int key) => new znRelayShopGetBuyRewardPacket().Send(new() { key = key });

    public static void Response(ResponseData data)
    {
        if (Player.relayShopInfo.GetInfo(data.info.key) is not { } known)
        {
            Log.Error("Not Find GameInfo Data");
            return;
        }
        known.Copy(data.info);
        WithPopup<znUIRelayShopPopup>(shop => shop.SetData());
        WithPanel<znUILobby>(lobby => lobby.SetRedDot(znLobbyMenuType.RelayShop));
        Ui.ShowRewardUI(data.rewardList);
    }
}

/// <summary>Updates the player's progress as a patron after a purchase. Sent by the server without a request.</summary>
public sealed class znVIPInfosPacket3() : znWebPacket("/VIPInfos")
{
    public class ResponseData : znwResponse
    {
        public znVIPParam vipParam = new();
        public bool showMessage;
    }

    public static void Response(ResponseData data) => Player.vipParam.SetData(data.vipParam);
}

/// <summary>Updates the events that count purchases. Sent by the server without a request.</summary>
public sealed class znPurchaseEventPurchaseProcessPacket() : znWebPacket("/PurchaseEventPurchaseProcess")
{
    public class ResponseData : znwResponse
    {
        public List<znPurcaseEventWapper> purchaseEventWParamList = [];
        public bool showMessage;
    }

    public static void Response(ResponseData data) => Player.purchaseEventInfo.SetData(data.purchaseEventWParamList);
}

/// <summary>Takes the reward for a goal of an event that counts purchases.</summary>
public sealed class znPurchaseEventRewardGetPacket()
    : znWebPacket<znPurchaseEventRewardGetPacket.RequestData, znPurchaseEventRewardGetPacket.ResponseData>("/PurchaseEventRewardGet", server => server.PurchaseEventRewardGet)
{
    public class RequestData : znwRequest
    {
        public int groupKey, itemKey;
    }

    public class ResponseData : znwResponse
    {
        public int groupKey;
        public znPurchaseEventItemParam purchaseEventItem = new();
        public List<znRewardInfoParam> rewardList = [];
    }

    public static void Request(int groupKey, int itemKey) => new znPurchaseEventRewardGetPacket().Send(new() { groupKey = groupKey, itemKey = itemKey });

    public static void Response(ResponseData data)
    {
        Player.purchaseEventInfo.SetData(data.groupKey, data.purchaseEventItem);
        WithPopup<znUIPurchaseEventPanel>(thanks => thanks.SetData());
        Ui.ShowRewardUI(data.rewardList);
    }
}
