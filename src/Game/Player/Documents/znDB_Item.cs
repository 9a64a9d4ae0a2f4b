namespace Wardens.Game;

/// <summary>The main character's items, also those that the player does not have.</summary>
public sealed class znDB_Item : znDB_GameBase
{
    public List<znItemInfoParam> itemInfoList = [];

    public override void FollowTables() => Follow(nameof(itemInfoList), itemInfoList, item => item.key, Chains(), row => row._key,
        row => new() { key = row._key, itemType = (int)row.type });

    public znItemInfoParam? GetItemInfo(int key)
    {
        var item = itemInfoList.Find(item => item.key == key);
        if (item is null) Log.Error($"There is no item {key}");
        return item;
    }

    public znItemInfoParam? GetHighestItem(znE_ITEM_TYPE type) => znGameUtil.GetHighestItem(type, itemInfoList);

    public void Save(znItemInfoParam item) => SaveData1s(nameof(itemInfoList), item);

    /// <summary>All weapons, armours and accessories; within a type, each piece is followed by the one that is forged from it.</summary>
    public static IEnumerable<znDataInfoItem> Chains()
    {
        var seen = new HashSet<int>();
        for (var type = znE_ITEM_TYPE.Weapon; type < znE_ITEM_TYPE.Count; type++)
            for (var key = otherDataList.itemCombineKey[(int)type]; key > 0 && seen.Add(key) && Need<znDataInfoItem>(key) is { } row; key = row.nextKey)
                yield return row;
    }
}
