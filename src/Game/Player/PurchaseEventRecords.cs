namespace Wardens.Game;

/// <summary>The events that count purchases.</summary>
public sealed class znPurchaseEvent
{
    public List<znPurcaseEventWapper> dataList = [];

    /// <summary>Takes over the list itself, not a copy.</summary>
    public void SetData(znPurchaseEvent other) => dataList = other.dataList;

    /// <summary>Copies the progress of those events and steps that are known here.</summary>
    public void SetData(List<znPurcaseEventWapper> others)
    {
        foreach (var other in others) Get(other.eventGroupKey)?.SetData(other);
    }

    /// <inheritdoc cref="SetData(List{znPurcaseEventWapper})"/>
    public void SetData(int groupKey, znPurchaseEventItemParam param) => Get(groupKey)?.Get(param.itemKey)?.SetData(param);

    znPurcaseEventWapper? Get(int groupKey) => dataList.Find(data => data.eventGroupKey == groupKey);
}

/// <summary>An event that counts what is spent, or on how many days something is bought, in a category of the shop.</summary>
public sealed class znPurcaseEventWapper
{
    public int eventGroupKey, shopCategoryKey;
    public float sumValue;

    /// <summary>True when this day has been counted.</summary>
    public bool daliyCheck;

    public List<znPurchaseEventItemParam> itemList = [];

    /// <summary>Begins the event anew.</summary>
    public void Init(znDataInfoPurchaseEventGroup data)
    {
        (eventGroupKey, shopCategoryKey, sumValue, daliyCheck) = (data._key, data.shopCategoryKey, 0, false);
        itemList = [.. data.ItemList.Select(item => new znPurchaseEventItemParam { itemKey = item._key })];
    }

    public void SetData(znPurcaseEventWapper other)
    {
        (eventGroupKey, shopCategoryKey, sumValue) = (other.eventGroupKey, other.shopCategoryKey, other.sumValue);
        foreach (var item in itemList)
            if (other.Get(item.itemKey) is { } param) item.SetData(param);
    }

    public void SetSumValue(float value) => sumValue = value;

    internal znPurchaseEventItemParam? Get(int itemKey) => itemList.Find(item => item.itemKey == itemKey);
}

/// <summary>A step of a purchase event.</summary>
public sealed class znPurchaseEventItemParam
{
    public bool isRewardGet, isComplete;
    public int itemKey;

    /// <summary>When it was reached; 0 before.</summary>
    public long itemGetTick;

    public void SetData(znPurchaseEventItemParam other) =>
        (isRewardGet, isComplete, itemKey, itemGetTick) = (other.isRewardGet, other.isComplete, other.itemKey, other.itemGetTick);
}
