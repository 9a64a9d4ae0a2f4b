namespace Wardens.Game;

public sealed partial class znLocalServer
{
    public znInventoryItemInfoParam? GetInventoryUseItemInfo(int key) => db_account.inventoryItems.infoList.Find(item => item.key == key);

    /// <summary>Uses up items of the bag and gives what they hold. Those that would give nothing are kept.</summary>
    public znResultCode InventoryUse(znInventoryUsePacket.RequestData data)
    {
        if (GetInventoryUseItemInfo(data.key) is not { } item) return Refuse("Server Inventory Item 비정상!");
        if (data.count < 1 || item.count < data.count) return Refuse("Server Inventory count 비정상!");
        if (Find<znDataInfoInventory>(data.key) is not { } row || GetContents(row, data.count, data.subKey) is not { Count: > 0 } rewards)
            return Refuse($"InventoryItem 비정상! {data.key}");

        item.count -= data.count;
        ItemLog.Add($"{item.key}", -data.count, item.count + data.count, item.count, znLogReason.D_InventoryUse);
        var given = ProcessRewards(rewards, znLogReason.I_InventoryUse);
        if (item.count <= 0) db_account.inventoryItems.infoList.Remove(item);
        db_account.SaveInventoryItem();
        UpdateQuest(znE_QUEST_TYPE.Item, "InventoryUse", $"{item.key}", data.count);
        return Answer(new znInventoryUsePacket.ResponseData { param = item, rewardList = given, type = (int)row.rewardType });
    }

    /// <summary>What a number of items hold: toll for some time, the warden that the player has chosen, or draws from a group.</summary>
    List<znRewardInfoParam> GetContents(znDataInfoInventory row, int count, int chosen)
    {
        if (row.IsTimeReward()) return GetTimeRewardList(row.param1 * 60d * count, row.rewardType).ConvertAll(reward => reward.data);
        if (row.rewardType != znE_INVENTORY_REWARD_TYPE.LeaderSelect) return znGameUtil.DrawRewards(row.param1, count);
        var isThere = znGameUtil.GetAllRewards(row.param1).Exists(reward => reward.pType == znRewardType.Leader && reward.pValue == chosen);
        return isThere ? [new(znRewardType.Leader, chosen, count)] : [];
    }
}
