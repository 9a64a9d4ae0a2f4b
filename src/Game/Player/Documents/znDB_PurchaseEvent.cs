/*
 * Keeps a record for each purchase event, with a sum and a list of goals to reach. FollowTables
 * matches the events to their table first and then the goals within each event. Resets change the
 * records in memory and save them all once at the end.
 */
namespace Wardens.Game;

/// <summary>The events that count purchases.</summary>
public sealed class znDB_PurchaseEvent : znDB_GameBase
{
    public znPurchaseEvent purchaseEventParam = new();

    public override void FollowTables()
    {
        Follow(nameof(purchaseEventParam), purchaseEventParam.dataList, data => data.eventGroupKey, All<znDataInfoPurchaseEventGroup>(), row => row._key, row =>
        {
            var data = new znPurcaseEventWapper();
            data.Init(row);
            return data;
        });
        // Goals come second, since events added above need theirs checked too. A goal that is new
        // to a running event is judged by the sum so far: with 500 reached, a target of 300 starts
        // complete and one of 800 does not.
        foreach (var data in purchaseEventParam.dataList)
            Follow(nameof(purchaseEventParam), data.itemList, goal => goal.itemKey, Find<znDataInfoPurchaseEventGroup>(data.eventGroupKey)!.ItemList, row => row._key,
                row => new() { itemKey = row._key, isComplete = row.targetValue <= data.sumValue }, data.eventGroupKey);
    }

    public override void OnResetDaily()
    {
        foreach (var data in purchaseEventParam.dataList) data.daliyCheck = false;
        SavePurchaseEventParam();
    }

    public override void OnResetWeekly() => Reset(znE_TIMER_TYPE.Weekly);

    public override void OnResetMonthly() => Reset(znE_TIMER_TYPE.Monthly);

    public void SavePurchaseEventParam() => SaveData1s(nameof(purchaseEventParam));

    /// <summary>Begins the events that count days anew; those that count money go on.</summary>
    void Reset(znE_TIMER_TYPE type)
    {
        foreach (var data in purchaseEventParam.dataList)
            if (Need<znDataInfoPurchaseEventGroup>(data.eventGroupKey) is { eventType: znE_PURCHASE_EVENT_TYPE.Daily } row && row.resetType == type) data.Init(row);
        SavePurchaseEventParam();
    }
}
