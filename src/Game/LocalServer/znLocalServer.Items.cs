namespace Wardens.Game;

public sealed partial class znLocalServer
{
    public znInventoryItemInfoParam? GetInventoryUseItemInfo(int key) => db_account.inventoryItems.infoList.Find(item => item.key == key);

    /// <summary>Puts an item on a character in place of the one that it wears there, or takes that off.</summary>
    public znResultCode ItemEquip(znItemEquipPacket.RequestData data)
    {
        if (GetLeaderInfo(data.characterkey) is not { level: > 0 } character) return Refuse("ItemEquip db 에러!");
        var worn = character.itemEquipInfo.Find(item => item.itemType == data.itemType);
        if (data.isEquip)
        {
            if (!db_item.itemInfoList.Exists(item => item.key == data.itemKey && item.itemType == data.itemType && item.level > 0)) return Refuse("ItemEquip db 에러!");
            if (worn is null) character.itemEquipInfo.Add(worn = new() { itemType = data.itemType });
            worn.key = data.itemKey;
            UpdateQuest(znE_QUEST_TYPE.Item, "EquipItem", "", 1);
        }
        else if (worn is not null) character.itemEquipInfo.Remove(worn);
        SaveLeaderInfo(character);
        return Answer(new znItemEquipPacket.ResponseData { characterKey = character.key, equipList = character.itemEquipInfo });
    }
}
