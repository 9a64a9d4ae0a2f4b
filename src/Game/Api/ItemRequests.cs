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
        znAnalyticsManager.Instance.SetUserDataHeroInfoEquip(Player.itemInfoList);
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
            if (item.SetData(record)) Player.inventory.Add(item);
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

/// <summary>Puts the best item of a type on a character.</summary>
public sealed class znItemAutoEquipPacket()
    : znWebPacket<znItemAutoEquipPacket.RequestData, znItemAutoEquipPacket.ResponseData>("/ItemAutoEquip", server => server.ItemAutoEquip)
{
    public class RequestData : znwRequest
    {
        public int characterKey;
        public znE_ITEM_TYPE itemType;
    }

    public class ResponseData : znwResponse
    {
        public int characterKey;
        public List<znEquipItemInfoParam> equipList = [];
    }

    public static void Request(int characterKey, znE_ITEM_TYPE itemType) => new znItemAutoEquipPacket().Send(new() { characterKey = characterKey, itemType = itemType });

    public static void Response(ResponseData data) => znItemEquipResult.SetItemEquip(data.characterKey, data.equipList);
}

/// <summary>Combines copies of an item into the next item of its chain.</summary>
public sealed class znItemCombinePacket() : znWebPacket<znItemCombinePacket.RequestData, znItemCombinePacket.ResponseData>("/ItemCombine", server => server.ItemCombine)
{
    public class RequestData : znwRequest
    {
        public int itemType, key;

        /// <summary>How many of the next item are wanted.</summary>
        public int combineCount;
    }

    public class ResponseData : znwResponse
    {
        public int itemType, key;
        public float count;
        public int nextKey, nextLevel;
        public float nextCount;
        public List<znRewardInfoParam> rewards = [];
    }

    public static void Request(int type, int key, int combineCount) => new znItemCombinePacket().Send(new() { itemType = type, key = key, combineCount = combineCount });

    public static void Response(ResponseData data)
    {
        if (Player.GetItemByKey(data.key) is not { } item || Player.GetItemByKey(data.nextKey) is not { } next)
        {
            Log.Error($"Item 정보를 찾을 수 없음 key[{data.key}]");
            return;
        }
        znCombatPowerNotice.SetPrev();
        item.count = data.count;
        (next.level, next.count) = (data.nextLevel, data.nextCount);
        AddBuff(znAddBuffType.Collect_Item, next.data?.collectBuff, next.level);
        znItemEquipResult.UpdateUI(item);
        Ui.ClosePopup();
        Ui.ShowRewardUI(data.rewards);
        znCombatPowerNotice.Show();
    }
}

/// <summary>Combines all items of a type.</summary>
public sealed class znItemCombineAllPacket()
    : znWebPacket<znItemCombineAllPacket.RequestData, znItemCombineAllPacket.ResponseData>("/ItemCombineAll", server => server.ItemCombineAll)
{
    public class RequestData : znwRequest
    {
        public znE_ITEM_TYPE type;
    }

    public class ResponseData : znwResponse
    {
        /// <summary>The type that can be combined next; the same one when no other can.</summary>
        public znE_ITEM_TYPE type;

        public List<znRewardInfoParam> rewards = [];
    }

    public static void Request(znE_ITEM_TYPE type) => new znItemCombineAllPacket().Send(new() { type = type });

    /// <summary>The items themselves have arrived before, with an answer of their own. No record means that there was nothing to combine.</summary>
    public static void Response(ResponseData? data)
    {
        if (data is null)
        {
            znGameMessageManager.Instance.SetGameText("GT_Combine_Item_Zero");
            return;
        }
        znItemEquipResult.UpdateUI(type: data.type);
        Ui.ShowRewardUI(data.rewards);
    }
}

/// <summary>Raises an item's level.</summary>
public sealed class znItemLevelupPacket() : znWebPacket<znItemLevelupPacket.RequestData, znItemLevelupPacket.ResponseData>("/ItemLevelup", server => server.ItemLevelup)
{
    public class RequestData : znwRequest
    {
        public int itemType, key, addLevel;

        /// <summary>Shows how the power of all characters changes, not that of the main character.</summary>
        public bool showTotal;
    }

    public class ResponseData : znwResponse
    {
        public int itemType, key, level;
        public bool showTotal;
    }

    public static void Request(int type, int key, int addlevel, bool showTotal) =>
        new znItemLevelupPacket().Send(new() { itemType = type, key = key, addLevel = addlevel, showTotal = showTotal });

    public static void Response(ResponseData data)
    {
        if (Player.GetItemByKey(data.key) is not { } item)
        {
            Log.Error($"Item 정보를 찾을 수 없음 key[{data.key}]");
            return;
        }
        if (data.showTotal) znCombatPowerNotice.SetPrev();
        else znCombatPowerNotice.SetPrevMain();
        item.level = data.level;
        AddBuff(znAddBuffType.Collect_Item, item.data?.collectBuff, item.level);
        if (Player.isEquipItem(item.key))
        {
            Player.pcInfo.ComputeStat();
            Player.pcInfo.growthType = znGrowthType.ItemLevelUp;
        }
        else znSoundManager.Instance.Play("GrowthUp");
        if (data.showTotal) znCombatPowerNotice.Show();
        else znCombatPowerNotice.ShowMain();
        znItemEquipResult.UpdateUI(item);
    }
}

/// <summary>Changes all copies of an item into points for the exchange.</summary>
public sealed class znExChangeItemPacket() : znWebPacket<znExChangeItemPacket.RequestData, znExChangeItemPacket.ResponseData>("/ExChangeItem", server => server.ExChangeItem)
{
    public class RequestData : znwRequest
    {
        public int itemKey;
    }

    public class ResponseData : znwResponse
    {
        public znItemInfoParam itemParam = new();
        public List<znRewardInfoParam> pointList = [];
    }

    public static void Request(int itemKey) => new znExChangeItemPacket().Send(new() { itemKey = itemKey });

    public static void Response(ResponseData data) => znItemEquipResult.SetExChanged(data.itemParam, data.pointList);
}

/// <summary>Changes all copies of the last item of a chain into points for the exchange.</summary>
public sealed class znExChangeSpecialWeaponPacket()
    : znWebPacket<znExChangeSpecialWeaponPacket.RequestData, znExChangeSpecialWeaponPacket.ResponseData>("/ExChangeSpecialWeapon", server => server.ExChangeItemAll)
{
    public class RequestData : znwRequest
    {
        public int itemType;
    }

    public class ResponseData : znwResponse
    {
        public znItemInfoParam itemParam = new();
        public List<znRewardInfoParam> pointList = [];
    }

    public static void Request(int itemType) => new znExChangeSpecialWeaponPacket().Send(new() { itemType = itemType });

    public static void Response(ResponseData data) => znItemEquipResult.SetExChanged(data.itemParam, data.pointList);
}

/// <summary>Gives one of each item, to those who make the game.</summary>
public sealed class znItemAllPacket() : znWebPacket<znItemAllPacket.ResponseData>("/ItemAll", server => server.Admin_ItemAll)
{
    public class ResponseData : znwResponse
    {
        public List<znRewardInfoParam> rewardList = [];
    }

    public static void Request() => new znItemAllPacket().Send();

    public static void Response(ResponseData data) => Ui.ShowRewardUI(data.rewardList);
}

/// <summary>What the answers about worn items have in common.</summary>
public static class znItemEquipResult
{
    /// <summary>Updates the items that a character wears. An effect on the captain shows when they have made him stronger.</summary>
    public static void SetItemEquip(int key, List<znEquipItemInfoParam> equipList)
    {
        if (Player.GetCharacterInfo(key) is not { } character)
        {
            Log.Error("ItemEquip 처리 비정상");
            return;
        }
        znCombatPowerNotice.SetPrevMain();
        character.SetEquipItems(equipList);
        if (znCombatPowerNotice.ShowMain() > 0)
        {
            Player.pcInfo.growthType = znGrowthType.ItemLevelUp;
            znDeckPowerReporter.SendMainPowerRanking();
        }
        UpdateUI();
    }

    /// <summary>Updates how many copies of an item are left, and shows the points that the exchanged ones gave.</summary>
    public static void SetExChanged(znItemInfoParam record, List<znRewardInfoParam> points)
    {
        var item = Player.GetItemByKey(record.key);
        if (item is not null) item.count = record.count;
        UpdateUI(item);
        Ui.ShowRewardUI(points);
    }

    /// <summary>Refreshes the open item description and the captain's panel, which switches to the type of the item, or else to the given one.</summary>
    public static void UpdateUI(znItemInfo? item = null, znE_ITEM_TYPE type = znE_ITEM_TYPE.Count)
    {
        if (Ui.CurPopup<znUIItemDescUI>() is { } popup)
        {
            popup.SetData();
            if (item is not null) popup.ShowItemLevelUpEffect();
        }
        if (Ui.CurPanel<znUICharacterPanel>() is not { } panel) return;
        var kind = item?.data?.type ?? type;
        if (kind != znE_ITEM_TYPE.Count) panel.AddMeta(znUIMetaType.ItemType, (int)kind);
        panel.SetData();
    }
}
