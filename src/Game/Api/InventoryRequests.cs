/*
 * Uses up items of the bag and shows what they gave: Response first brings the stored item in line
 * with the server's count, then refreshes the bag and opens the rewards.
 */
namespace Wardens.Game;

/// <summary>Uses items of the bag.</summary>
public sealed class znInventoryUsePacket() : znWebPacket<znInventoryUsePacket.RequestData, znInventoryUsePacket.ResponseData>("/InventoryUse", server => server.InventoryUse)
{
    public class RequestData : znwRequest
    {
        public int key, count;

        /// <summary>The warden that the player has chosen, where there is a choice.</summary>
        public int subKey;
    }

    public class ResponseData : znwResponse
    {
        public znInventoryItemInfoParam param = new();
        public List<znRewardInfoParam> rewardList = [];
        public int type;
    }

    public static void Request(int key, int count, int subKey) => new znInventoryUsePacket().Send(new() { key = key, count = count, subKey = subKey });

    public static void Response(ResponseData data)
    {
        // An unknown key ends the method before the rewards are shown.
        if (Player.GetInventoryItemInfo(data.param.key) is not { } item)
        {
            Log.Error($"GetInventoryItemInfo 에러 uid {data.param.key}");
            return;
        }
        // The count is what remains, not what was used: using 2 of 5 should answer 3 and keeps the
        // item, while 0 removes it from the bag.
        if (data.param.count > 0) item.SetParam(data.param);
        else Player.inventory.Remove(item);
        if (data.type == (int)znE_INVENTORY_REWARD_TYPE.TimeReward) Player.immediatelyOfflineRewardList.Clear();
        WithPanel<znUIInventoryPanel>(panel => panel.SetData());
        Ui.ShowRewardUI(data.rewardList);
    }
}
