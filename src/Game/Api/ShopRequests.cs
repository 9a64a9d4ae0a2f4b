namespace Wardens.Game;

/// <summary>Asks for what the player has bought and may still buy.</summary>
public sealed class znShopInfosPacket() : znWebPacket<znShopInfosPacket.ResponseData>("/ShopInfos", server => server.ShopInfos)
{
    public class ResponseData : znwResponse
    {
        public znShopInfoParam shopInfo = new();
        public znShopGachaLevelInfoWrapper gachaLevelInfo = new();
        public znShopSubscriptionInfoWrapper subscriptionInfo = new();
        public znShopInfoParam shopContentsInfo = new();
        public znShopSpecialRewardWrapper specialRewardInfo = new();
        public znShopInfoParam shopVipInfo = new();
        public bool isFirstPurchase;
        public int purchaseCount;
        public bool isAdsRemove;
    }

    public static void Request() => new znShopInfosPacket().Send();

    public static void Response(ResponseData data)
    {
        Player.gachaLevelInfo.infoList.ReplaceWith(data.gachaLevelInfo.infoList);
        Player.shopInfo.itemList.ReplaceWith(data.shopInfo.itemList);
        Player.shopSubscriptionInfo.infoList.ReplaceWith(data.subscriptionInfo.infoList);
        Player.shopContentsInfo.itemList.ReplaceWith(data.shopContentsInfo.itemList);
        Player.shopSpecialRewardInfo.infoList.ReplaceWith(data.specialRewardInfo.infoList);
        Player.shopVipInfo.itemList.ReplaceWith(data.shopVipInfo.itemList);
        (Player.isFirstPurchase, Player.purchaseCount, Player.isAdRemove) = (data.isFirstPurchase, data.purchaseCount, data.isAdsRemove);
    }
}

/// <summary>Buys a product.</summary>
public sealed class znShopPurchasePacket() : znWebPacket<znShopPurchasePacket.RequestData, znShopPurchasePacket.ResponseData>("/ShopPurchase", server => server.ShopPurchase)
{
    public class RequestData : znwRequest
    {
        public int key, getType, purchaseCnt;
    }

    public class ResponseData : znwResponse
    {
        public int key, buyCount, getType;
        public bool isBuyCash, complete, isFirstPurchase;
        public int purchaseCount;
        public List<znRewardInfoParam> rewardList = [];
    }

    /// <param name="refused">Called with the reason when the purchase is refused.</param>
    public static void Request(int key, int getType, int purchaseCnt, Action<znResultCode>? refused = null) => new znShopPurchasePacket
    {
        OnResErrorCB = refused ?? (_ => ShowRefusal(znLocalServer.ProductOf((znShopGetType)getType, key), purchaseCnt)),
    }.Send(new() { key = key, getType = getType, purchaseCnt = purchaseCnt });

    /// <summary>Tells the player why he got nothing: by the time he answers, an offer may be over, sold out or too expensive.</summary>
    internal static void ShowRefusal(znDataInfoShop? row, int count)
    {
        if (Ui.CurPopup<znUIGachaBatchPopup>()) Ui.ClosePopup();
        znGameUtil.ShowPurchaseObstacle(row, count);
    }

    public static void Response(ResponseData data)
    {
        (Player.isFirstPurchase, Player.purchaseCount) = (data.isFirstPurchase, data.purchaseCount);
        var isContents = data.getType == (int)znShopGetType.Contents;
        if (isContents && Player.GetShopContentsInfo(data.key) is null) Player.shopContentsInfo.itemList.Add(new() { key = data.key });
        var offer = data.getType == (int)znShopGetType.Personal ? Player.shopPersonalInfoList.Find(offer => offer.key == data.key) : null;
        offer?.complete = data.complete;
        if ((isContents ? Player.GetShopContentsInfo(data.key) : data.getType == (int)znShopGetType.VIP
            ? Player.shopVipInfo.itemList.Find(known => known.key == data.key) : Player.GetShopInfo(data.key)) is { } item)
        {
            item.buyCount = data.buyCount;
            item.complete |= data.complete && offer is null;
        }
        if (Ui.CurPopup<znUIGachaBatchPopup>()) Ui.ClosePopup();
        // All open screens are refilled, as the product may have been bought from a pass or at the stall of a feast.
        Ui.Refill();
        // The next step of a chain is no reward to show: the refilled screen has it.
        data.rewardList.RemoveAll(reward => reward.pType == znRewardType.RelayShop);
        // Products paid for with money arrive by letter, except for a pass.
        if (data.rewardList.Count > 0) Ui.ShowRewardUI(data.rewardList);
        else Ui.MessageBoxGameText(data.getType == (int)znShopGetType.BattlePass ? "GT_Product_BuyDone_Desc" : "GT_Cash_Product_BuyDone_Desc");
        if (isContents) return;
        var row = data.getType == (int)znShopGetType.VIP ? Find<znDataInfoShopVip>(data.key) : Find<znDataInfoShop>(data.key);
        znAnalyticsManager.Instance.EventDataShopBuy($"{row?.packageKey}", $"{data.key}", data.buyCount * data.purchaseCount, row?.buyValue ?? 0);
    }
}

/// <summary>Sends today's share of the subscriptions, and ends those that have run out.</summary>
public sealed class znShopGachaMileageExchangePacket()
    : znWebPacket<znShopGachaMileageExchangePacket.ResponseData>("/ShopGachaMileageExchange", server => server.ShopSubscriptionInit)
{
    public class ResponseData : znwResponse
    {
        public List<znShopSubscriptionInfoParam> shopSubscriptionInfoList = [];
    }

    public static void Request() => new znShopGachaMileageExchangePacket().Send();

    public static void Response(ResponseData data)
    {
        foreach (var record in data.shopSubscriptionInfoList)
        {
            if (Player.GetShopSubscriptionInfo(record.key) is not { } subscription) continue;
            subscription.getTick = record.getTick;
            if (record.startTick != 0) continue;
            subscription.startTick = 0;
            // It has ended and can be bought again.
            if (Player.GetShopInfo(record.key) is { } item) (item.buyCount, item.complete) = (1, false);
        }
    }
}

/// <summary>Asks for the offers that were made to this player alone.</summary>
public sealed class znShopPersonalInfosPacket()
    : znWebPacket<znShopPersonalInfosPacket.ResponseData>("/ShopPersonalInfos", server => server.ShopPersonalInfos)
{
    public class ResponseData : znwResponse
    {
        public List<znShopPersonalInfoParam> shopInfos = [];
    }

    public static void Request() => new znShopPersonalInfosPacket().Send();

    public static void Response(ResponseData data) => Player.shopPersonalInfoList.ReplaceWith(data.shopInfos);
}

/// <summary>Asks for the shops that sell one product after another.</summary>
public sealed class znRelayShopInfosPacket() : znWebPacket<znRelayShopInfosPacket.ResponseData>("/RelayShopInfos", server => server.RelayShopInfos)
{
    public class ResponseData : znwResponse
    {
        public znRelayShopInfoWrraper info = new();
    }

    public static void Request() => new znRelayShopInfosPacket().Send();

    public static void Response(ResponseData data) => Player.relayShopInfo = data.info;
}

/// <summary>Asks for the points of the pick-up gachas.</summary>
public sealed class znGachaPickUpInfosPacket()
    : znWebPacket<znGachaPickUpInfosPacket.ResponseData>("/GachaPickUpInfos", server => server.ShopGachaPickUpInfos)
{
    public class ResponseData : znwResponse
    {
        public List<znShopGachaPickUpInfoParam> gachaPickupInfos = [];
    }

    public static void Request() => new znGachaPickUpInfosPacket().Send();

    public static void Response(ResponseData data) => Player.shopGachaPickUpInfoList.ReplaceWith(data.gachaPickupInfos);
}

/// <summary>Asks how often the products of the exchange can still be had.</summary>
public sealed class znExChangeInfosPacket() : znWebPacket<znExChangeInfosPacket.ResponseData>("/ExChangeInfos", server => server.ExChangeInfo)
{
    public class ResponseData : znwResponse
    {
        public znExChangeGroupParam exChangeInfo = new();
    }

    public static void Request() => new znExChangeInfosPacket().Send();

    public static void Response(ResponseData data) => Player.exchangeGroupList = data.exChangeInfo;
}

/// <summary>Asks for the VIP level.</summary>
public sealed class znVIPInfosPacket() : znWebPacket<znVIPInfosPacket.ResponseData>("/VIPInfos", server => server.VIPInfos)
{
    public class ResponseData : znwResponse
    {
        public znVIPParam vipParam = new();
        public bool showMessage;
    }

    public static void Request() => new znVIPInfosPacket().Send();

    public static void Response(ResponseData data) => Player.vipParam.SetData(data.vipParam);
}

/// <summary>Asks for the events that count purchases.</summary>
public sealed class znVIPInfosPacket2() : znWebPacket<znVIPInfosPacket2.ResponseData>("/VIPInfos", server => server.PurchaseEventInfos)
{
    public class ResponseData : znwResponse
    {
        public znPurchaseEvent purchaseEventParam = new();
        public bool showMessage;
    }

    public static void Request() => new znVIPInfosPacket2().Send();

    public static void Response(ResponseData data) => Player.purchaseEventInfo.SetData(data.purchaseEventParam);
}

/// <summary>Asks for the benefits that were bought for the whole account.</summary>
public sealed class znAccountPlusPackageInfosPacket()
    : znWebPacket<znAccountPlusPackageInfosPacket.ResponseData>("/AccountPlusPackageInfos", server => server.AccountPlusPackageInfos)
{
    public class ResponseData : znwResponse
    {
        public bool isDungeonPlus, isRunePlus;
    }

    public static void Request() => new znAccountPlusPackageInfosPacket().Send();

    public static void Response(ResponseData data) => (Player.isDungeonPlus, Player.isRunePlus) = (data.isDungeonPlus, data.isRunePlus);
}
