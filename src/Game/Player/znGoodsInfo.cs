using System.Globalization;
using System.Text.Json;
using System.Text.Json.Serialization;

namespace Wardens.Game;

/// <summary>The amount of one kind of goods; saved as a text.</summary>
public sealed class znGoods : IJsonOnDeserialized
{
    public znE_GOODS_TYPE type;
    public string sValue = "";
    double _value;

    public double value => _value;

    public void SetValue(double value, bool isAdd)
    {
        _value = isAdd ? _value + value : value;
        sValue = _value.ToString(CultureInfo.InvariantCulture);
    }

    void IJsonOnDeserialized.OnDeserialized()
    {
        if (sValue.Length > 0 && !double.TryParse(sValue, CultureInfo.InvariantCulture, out _value)) throw new JsonException($"\"{sValue}\" is no amount of {type}");
    }
}

/// <summary>The player's purse. Crystals that were bought with money are kept apart and are spent first.</summary>
public sealed class znGoodsInfo
{
    public znLeaderStoneList leaderStone = new();
    public List<znGoods> goods = [];
    public znGoods cashCrystal = new() { type = znE_GOODS_TYPE.Crystal };

    public double GetGoods(znE_GOODS_TYPE type) => (Find(type)?.value ?? 0) + (type == znE_GOODS_TYPE.Crystal ? cashCrystal.value : 0);

    /// <summary>Sets or adds an amount without any limit.</summary>
    public void SetGoods(znE_GOODS_TYPE type, double value, bool isAdd) => Get(type).SetValue(value, isAdd);

    public void AddCashCrystal(double value, bool isAdd) => cashCrystal.SetValue(value, isAdd);

    /// <summary>Adds an amount up to the limit of the kind, or takes it when it is negative. False when too little is held: nothing is taken then.</summary>
    public bool AddValue(znE_GOODS_TYPE type, double value, bool isCash = false)
    {
        if (type == znE_GOODS_TYPE.Crystal) return AddCrystal(value, isCash);
        var sum = GetGoods(type) + value;
        if (value < 0 && sum < 0) return false;
        if (otherDataList.goodsLimitDic.TryGetValue(type, out var limit)) sum = Math.Min(sum, limit);
        Get(type).SetValue(sum, false);
        return true;
    }

    /// <summary>False when these rewards would exceed the limit of their kind. A single reward above the limit only fits into an empty purse.</summary>
    public bool HasRoom(IEnumerable<znRewardInfoParam> rewards) => rewards.Where(reward => reward.pType == znRewardType.Goods).GroupBy(reward => (znE_GOODS_TYPE)reward.value)
        .All(same => !otherDataList.goodsLimitDic.TryGetValue(same.Key, out var limit)
            || GetGoods(same.Key) + (same.Count() == 1 ? Math.Min(same.First().count, limit) : same.Sum(reward => reward.count)) <= limit);

    /// <inheritdoc cref="AddValue"/>
    public bool AddCrystal(double value, bool isCash)
    {
        if (value < 0 && GetGoods(znE_GOODS_TYPE.Crystal) + value < 0) return false;
        var free = Get(znE_GOODS_TYPE.Crystal);
        if (value > 0) (isCash ? cashCrystal : free).SetValue(value, true);
        if (value >= 0) return true;
        var fromCash = Math.Min(Math.Max(cashCrystal.value, 0), -value);
        if (fromCash > 0) cashCrystal.SetValue(-fromCash, true);
        if (fromCash < -value) free.SetValue(value + fromCash, true);
        return true;
    }

    /// <summary>True when at least this much is held.</summary>
    public bool CheckGoods(znE_GOODS_TYPE type, double value) => type < znE_GOODS_TYPE.Count && value >= 0 && GetGoods(type) >= value;

    public void AddLeaderStone(znAttributeType type, int key, float count)
    {
        var stone = GetLeaderStone(key);
        if (stone is null) leaderStone.infoList.Add(stone = new znLeaderStoneInfo { type = type, key = key });
        stone.count += count;
    }

    public znLeaderStoneInfo? GetLeaderStone(int key) => leaderStone.infoList.Find(stone => stone.key == key);

    /// <summary>The stones of an attribute that are held, without those of one warden.</summary>
    public List<znLeaderStoneInfo> GetLeaderStone(int exceptKey, znAttributeType type) =>
        leaderStone.infoList.FindAll(stone => stone.key != exceptKey && stone.type == type && stone.count > 0);

    public float GetLeaderStoneCount(int key) => GetLeaderStone(key)?.count ?? 0;

    /// <summary>False when fewer are held: nothing is taken then.</summary>
    public bool ConsumeLeaderStone(int key, int count)
    {
        var stone = GetLeaderStone(key);
        if (count < 1 || stone is null)
        {
            znErrorLog.Print(false, znErrorLog.ERROR_ITEM_LEADER_STONE, key, count);
            return false;
        }
        if (stone.count < count) return false;
        stone.count -= count;
        return true;
    }

    znGoods Get(znE_GOODS_TYPE type)
    {
        if (Find(type) is { } known) return known;
        var made = new znGoods { type = type };
        goods.Add(made);
        return made;
    }

    znGoods? Find(znE_GOODS_TYPE type)
    {
        foreach (var known in goods)
            if (known.type == type) return known;
        return null;
    }
}
