/*
 * Claims one or all reached rewards for buying often and applies what comes back. Both packets'
 * answers derive from SpecialRewardResponse, so either Response ends in the same Show. That method
 * replaces the player's stored key list first, then refreshes the shop panel and the reward popup
 * if they are current, and shows the gained rewards last.
 */
namespace Wardens.Game;

/// <summary>What the answers about rewards for buying often have in common.</summary>
public abstract class SpecialRewardResponse : znwResponse
{
    public znShopSpecialRewardParam param = new();
    public List<znRewardInfoParam> rewardList = [];

    internal void Show()
    {
        // When the player has no entry for param.key, only this replacement is skipped; the views
        // are still refreshed and the rewards still shown.
        Player.GetShopSpecialRewardInfoParam(param.key)?.getKeyList.ReplaceWith(param.getKeyList);
        if (Ui.CurPanel<znUIShopPanel>() is { } shop) shop.SetData();
        if (Ui.CurPopup<znUIShopSpecialRewardPopup>() is { } ladder) ladder.SetData();
        Ui.ShowRewardUI(rewardList);
    }
}

/// <summary>Takes one reward for buying often in a group of the shop.</summary>
public sealed class znShopSpecialRewardGetPacket()
    : znWebPacket<znShopSpecialRewardGetPacket.RequestData, znShopSpecialRewardGetPacket.ResponseData>("/ShopSpecialRewardGet", server => server.ShopSpecialRewardGet)
{
    public class RequestData : znwRequest
    {
        public int key;
    }

    public class ResponseData : SpecialRewardResponse;

    public static void Request(int key) => new znShopSpecialRewardGetPacket().Send(new() { key = key });

    public static void Response(ResponseData data) => data.Show();
}

/// <summary>Takes all of them that have been reached.</summary>
public sealed class znShopSpecialRewardGetAllPacket()
    : znWebPacket<znShopSpecialRewardGetAllPacket.RequestData, znShopSpecialRewardGetAllPacket.ResponseData>("/ShopSpecialRewardGetAll", server => server.ShopSpecialRewardGetAll)
{
    public class RequestData : znwRequest
    {
        public int groupKey;
    }

    public class ResponseData : SpecialRewardResponse;

    /// <summary>
    /// The argument is sent as groupKey, so callers pass the key of a group, not of a single
    /// reward.
    /// </summary>
    public static void Request(int key) => new znShopSpecialRewardGetAllPacket().Send(new() { groupKey = key });

    public static void Response(ResponseData data) => data.Show();
}
