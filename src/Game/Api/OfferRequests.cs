namespace Wardens.Game;

/// <summary>What the answers about offers to one player have in common.</summary>
public abstract class OfferResponse : znwResponse
{
    /// <summary>The offers that have changed.</summary>
    public List<znShopPersonalInfoParam> infoList = [];

    internal void UpdatePlayer()
    {
        foreach (var record in infoList)
        {
            if (Player.GetPersonalShopInfo(record.key) is { } known) (known.openTick, known.complete) = (record.openTick, record.complete);
            else Player.shopPersonalInfoList.Add(record);
        }
    }
}

/// <summary>Notes offers that a draw has brought. They open in the lobby.</summary>
public sealed class znShopPersonalInfoAddPacket()
    : znWebPacket<znShopPersonalInfoAddPacket.RequestData, znShopPersonalInfoAddPacket.ResponseData>("/ShopPersonalInfoAdd", server => server.AddShopPersonalInfo)
{
    public class RequestData : znwRequest
    {
        public List<int> keyList = [];
    }

    public class ResponseData : OfferResponse;

    /// <summary>Requests the offers that one of the drawn wardens triggers.</summary>
    public static void Request(List<znRewardInfoParam> drawn)
    {
        List<int> keys = [.. from row in All<znDataInfoShopPersonal>()
            where row is { isActive: true, type: znE_SHOP_PERSONAL_TYPE.NewLeader } && Player.GetPersonalShopInfo(row._key) is null
                && row.conditionList.Exists(condition => drawn.Exists(reward => reward.pType == znRewardType.Leader && reward.pValue == condition.param1))
            select row._key];
        if (keys.Count > 0) new znShopPersonalInfoAddPacket().Send(new() { keyList = keys });
    }

    public static void Response(ResponseData data) => data.UpdatePlayer();
}

/// <summary>Opens offers whose condition is met, and closes those that have expired.</summary>
public sealed class znShopPersonalInfoSetPacket()
    : znWebPacket<znShopPersonalInfoSetPacket.RequestData, znShopPersonalInfoSetPacket.ResponseData>("/ShopPersonalInfoSet", server => server.SetShopPersonalInfo)
{
    public class RequestData : znwRequest
    {
        public List<int> keyList = [];
    }

    public class ResponseData : OfferResponse;

    public static void Request(List<int> keyList) => new znShopPersonalInfoSetPacket().Send(new() { keyList = keyList });

    public static void Response(ResponseData data)
    {
        data.UpdatePlayer();
        if (data.infoList.FindLast(offer => !offer.complete) is { } opened) znPersonalShopManager.Instance.Announce(opened.key);
        WithPanel<znUILobby>(lobby => lobby.SetPersonalShop());
        WithPanel<znUIShopPanel>(shop => shop.SetData());
    }
}
