namespace Wardens.Game;

/// <summary>Asks for the main character's items.</summary>
public sealed class znItemInfosPacket() : znWebPacket<znItemInfosPacket.ResponseData>("/ItemInfos", server => server.ItemInfos)
{
    public class ResponseData : znwResponse
    {
        public List<znItemInfoParam> itemInfoList = [];
        public bool showMessage;
    }

    public static void Request() => new znItemInfosPacket().Send();

    public static void Response(ResponseData data)
    {
        if (data.showMessage) znCombatPowerNotice.SetPrev();
        Player.addBuffInfo.RemoveType(znAddBuffType.Collect_Item);
        foreach (var record in data.itemInfoList)
        {
            var item = Player.GetItemByKey(record.key);
            if (item is null)
            {
                Player.itemInfoList.Add(item = new());
                item.SetData(record);
            }
            else item.SetParam(record);
            AddBuff(znAddBuffType.Collect_Item, item.data?.collectBuff, record.level);
        }
        if (data.showMessage) znCombatPowerNotice.Show();
    }
}

/// <summary>Asks for the usable items.</summary>
public sealed class znInventoryInfosPacket() : znWebPacket<znInventoryInfosPacket.ResponseData>("/InventoryInfos", server => server.InventoryInfos)
{
    public class ResponseData : znwResponse
    {
        public List<znInventoryItemInfoParam> itemInfoList = [];
    }

    public static void Request() => new znInventoryInfosPacket().Send();

    public static void Response(ResponseData data)
    {
        foreach (var record in data.itemInfoList)
        {
            if (Player.GetInventoryItemInfo(record.key) is { } known)
            {
                known.SetParam(record);
                continue;
            }
            var item = new znInventoryItemInfo();
            item.SetData(record);
            Player.inventory.Add(item);
        }
    }
}

/// <summary>Puts an item on a character, or takes it off.</summary>
public sealed class znItemEquipPacket() : znWebPacket<znItemEquipPacket.RequestData, znItemEquipPacket.ResponseData>("/ItemEquip", server => server.ItemEquip)
{
    public class RequestData : znwRequest
    {
        public int characterkey, itemType, itemKey;
        public bool isEquip;
    }

    public class ResponseData : znwResponse
    {
        public int characterKey;
        public List<znEquipItemInfoParam> equipList = [];
    }

    public static void Request(int key, int itemType, int itemKey, bool equip) =>
        new znItemEquipPacket().Send(new() { characterkey = key, itemType = itemType, itemKey = itemKey, isEquip = equip });

    public static void Response(ResponseData data) => znItemEquipResult.SetItemEquip(data.characterKey, data.equipList);
}

/// <summary>What the answers about worn items have in common.</summary>
public static class znItemEquipResult
{
    /// <summary>Dresses a character. The main character shows when that has made it stronger.</summary>
    public static void SetItemEquip(int key, List<znEquipItemInfoParam> equipList)
    {
        if (znGameInfo.Instance.GetCharacterInfo(key) is not { } character)
        {
            Log.Error("ItemEquip 처리 비정상");
            return;
        }
        znCombatPowerNotice.SetPrevMain();
        character.SetEquipItems(equipList);
        if (znCombatPowerNotice.ShowMain() > 0) znGameInfo.Instance.pcInfo.growthType = znGrowthType.ItemLevelUp;
    }
}
