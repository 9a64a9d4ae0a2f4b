namespace Wardens.Game;

public sealed partial class znLocalServer
{
    /// <summary>Raises an item's level.</summary>
    public znResultCode ItemLevelup(znItemLevelupPacket.RequestData data)
    {
        if (db_item.GetItemInfo(data.key) is not { level: > 0 } item || data.addLevel < 1 || data.addLevel > otherData.itemMaxLevel - item.level)
            return Refuse("Server ItemLevelup 에러");
        if (Find<znDataInfoItem>(item.key) is not { } row) return Refuse("Server Item Data 에러");
        var price = 0d;
        for (var i = 0; i < data.addLevel; i++) price += znGrowthFormula.GetItemLevelUpGoods(item.level + i, row.grade, row.starGrade, znE_GOODS_TYPE.ItemPoint);
        if (!ConsumeGoods(znE_GOODS_TYPE.ItemPoint, price)) return Refuse("Server Item Level up Goods 에러");
        return RaiseItem(item, data.addLevel, data);
    }

    znResultCode RaiseItem(znItemInfoParam item, int levels, znItemLevelupPacket.RequestData data)
    {
        znAnalyticsManager.Instance.EventDataEquipLevelUp(item.level, item.level + levels, item.key);
        item.level += levels;
        db_item.Save(item);
        CountItems("TypeLevel", item, levels);
        CountItems("TypeTotalLevel", item, 0);
        return Answer(new znItemLevelupPacket.ResponseData { itemType = data.itemType, key = item.key, level = item.level, showTotal = data.showTotal });
    }

    /// <summary>Makes copies of an item into copies of the next one of its chain.</summary>
    public znResultCode ItemCombine(znItemCombinePacket.RequestData data)
    {
        if (GetItem(data.key) is not { } item || data.combineCount < 1) return Refuse("ItemCombine db 에러");
        if (GetNextItem(item) is not { } next) return Refuse("NextKey db 에러");
        var cost = (double)otherData.itemCombineCount * data.combineCount;
        if (item.count < cost) return Refuse("ItemCombine cost 에러");
        item.count -= (float)cost;
        db_item.Save(item);
        AddCombined(next, data.combineCount);
        znAnalyticsManager.Instance.EventDataEquipMerge(item);
        return Answer(new znItemCombinePacket.ResponseData
        {
            itemType = data.itemType, key = item.key, count = item.count, nextKey = next.key, nextLevel = next.level, nextCount = next.count,
            rewards = [ConvertRewardItem(next, data.combineCount)],
        });
    }

    /// <summary>Forges all items of a type, including those that result from it. The answer is empty when there is nothing to forge.</summary>
    public znResultCode ItemCombineAll(znItemCombineAllPacket.RequestData data)
    {
        if (data.type is < znE_ITEM_TYPE.Weapon or >= znE_ITEM_TYPE.Count) return Refuse($"There are no items {data.type} to combine");
        var most = otherData.itemCombineCount;
        var (rewards, made, isCombined) = (new List<znRewardInfoParam>(), 0L, false);
        for (var item = GetItem(otherDataList.itemCombineKey[(int)data.type]); item is not null;)
        {
            if (made > 0)
            {
                AddCombined(item, made);
                znAnalyticsManager.Instance.EventDataEquipMerge(item);
            }
            var next = GetNextItem(item);
            var combined = next is null ? 0 : (long)((double)item.count / most);
            if (combined > 0)
            {
                isCombined = true;
                item.count = (float)(item.count - (double)combined * most);
                db_item.Save(item);
            }
            if (made > combined * most) rewards.Add(ConvertRewardItem(item, made - combined * most));
            (item, made) = (next, combined);
        }
        if (!isCombined) return Answer<znItemCombineAllPacket.ResponseData>(null);
        ItemInfos();
        return Answer(new znItemCombineAllPacket.ResponseData { type = GetCombinableType(data.type), rewards = rewards });
    }

    /// <summary>Puts an item on the captain in place of the one of its type, or takes it off. Only the captain wears items.</summary>
    public znResultCode ItemEquip(znItemEquipPacket.RequestData data)
    {
        var character = db_player.info;
        if (data.characterkey != character.key) return Refuse("ItemEquip db 에러!");
        if (!data.isEquip) character.itemEquipInfo.RemoveAll(worn => worn.itemType == data.itemType);
        else if (GetItem(data.itemKey) is { level: > 0 } item && item.itemType == data.itemType) Equip(character, item);
        else return Refuse("ItemEquip db 에러!");
        SaveEquippedItems(character);
        return Answer(new znItemEquipPacket.ResponseData { characterKey = character.key, equipList = character.itemEquipInfo });
    }

    /// <summary>Puts the best item of a type on the captain, if the player has one.</summary>
    public znResultCode ItemAutoEquip(znItemAutoEquipPacket.RequestData data)
    {
        var character = db_player.info;
        if (data.characterKey != character.key) return Refuse("ItemEquip db 에러!");
        if (db_item.GetHighestItem(data.itemType) is { } best)
        {
            Equip(character, best);
            SaveEquippedItems(character);
        }
        return Answer(new znItemAutoEquipPacket.ResponseData { characterKey = character.key, equipList = character.itemEquipInfo });
    }

    /// <summary>Changes all copies of the last item of a chain into points for the exchange.</summary>
    public znResultCode ExChangeItem(znExChangeItemPacket.RequestData data) =>
        ExChange(GetItem(data.itemKey) is { } item && GetNextItem(item) is null ? item : null,
            (item, points) => Answer(new znExChangeItemPacket.ResponseData { itemParam = item, pointList = points }));

    /// <summary>The same for the last item of a type.</summary>
    public znResultCode ExChangeItemAll(znExChangeSpecialWeaponPacket.RequestData data) =>
        ExChange(znGameUtil.GetMaxGradeItem((znE_ITEM_TYPE)data.itemType, db_item.itemInfoList),
            (item, points) => Answer(new znExChangeSpecialWeaponPacket.ResponseData { itemParam = item, pointList = points }));

    znResultCode ExChange(znItemInfoParam? item, Func<znItemInfoParam, List<znRewardInfoParam>, znResultCode> answer)
    {
        if (item is null) return Refuse("최대치 아이템이 없음 데이터 및 저장된 데이터 확인");
        if (znExChangeValue.GetPoints<znDataInfoExChangeHeroEquipValue>(Find<znDataInfoItem>(item.key)?.grade) is not { } value) return Refuse("주인공 교환소 재화 데이터 없음");
        var points = item.count * value;
        item.count = 0;
        db_item.Save(item);
        return answer(item, GiveExChangePoints(points));
    }

    /// <summary>Gives points for the exchange, and returns them as a reward; an empty list when there are none.</summary>
    List<znRewardInfoParam> GiveExChangePoints(float points)
    {
        if (points <= 0) return [];
        ConsumeGoods(znE_GOODS_TYPE.ExChangePoint, -points, znLogReason.I_ExChangePoint);
        return [new(znE_GOODS_TYPE.ExChangePoint, points)];
    }

    static znRewardInfoParam ConvertRewardItem(znItemInfoParam item, float count) => new(znRewardType.Item, item.key, count);

    znItemInfoParam? GetItem(int key) => db_item.itemInfoList.Find(item => item.key == key);

    znItemInfoParam? GetNextItem(znItemInfoParam item) => Find<znDataInfoItem>(item.key) is { nextKey: > 0 and var next } ? GetItem(next) : null;

    void AddCombined(znItemInfoParam item, long count)
    {
        CollectItem(item);
        item.count += count;
        db_item.Save(item);
        UpdateQuest(znE_QUEST_TYPE.Item, "CombineCount", "", count);
    }

    static void Equip(znCharacterInfoParam character, znItemInfoParam item)
    {
        var worn = character.itemEquipInfo.Find(worn => worn.itemType == item.itemType);
        if (worn is null) character.itemEquipInfo.Add(worn = new() { itemType = item.itemType });
        worn.key = item.key;
    }

    /// <summary>Saves what the character wears, and updates the quests that count it.</summary>
    void SaveEquippedItems(znCharacterInfoParam character)
    {
        SaveLeaderInfo(character);
        UpdateQuest(znE_QUEST_TYPE.Item, "EquipItem", "", 0);
    }

    /// <summary>The first other type whose items can be combined; the same one when there is none.</summary>
    znE_ITEM_TYPE GetCombinableType(znE_ITEM_TYPE type) => (znE_ITEM_TYPE)db_item.itemInfoList
        .Where(item => item.itemType != (int)type && item.level > 0 && item.count >= otherData.itemCombineCount && GetNextItem(item) is not null)
        .Select(item => item.itemType).DefaultIfEmpty((int)type).Min();

    /// <summary>Counts something for the quests about an item's type, and for those about all.</summary>
    void CountItems(string what, znItemInfoParam item, int count)
    {
        UpdateQuest(znE_QUEST_TYPE.Item, what, ((znE_ITEM_TYPE)item.itemType).ToString(), count);
        UpdateQuest(znE_QUEST_TYPE.Item, what, "None", count);
    }
}
