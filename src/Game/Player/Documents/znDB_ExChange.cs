/*
 * Holds a record with the remaining purchases for each exchange row that has a limit. FollowTables
 * creates missing records with the full count, and the daily, weekly and monthly resets refill
 * those whose row has that reset type.
 */
namespace Wardens.Game;

/// <summary>How often the limited products of the exchange can still be had.</summary>
public sealed class znDB_ExChange : znDB_GameBase
{
    public znExChangeGroupParam exChangeGroupInfo = new();

    static IEnumerable<znDataInfoExChangeItem> Limited => All<znDataInfoExChangeItem>().Where(row => row.buyCount > 0);

    public override void FollowTables() => Follow(nameof(exChangeGroupInfo), exChangeGroupInfo.infoList, item => item.key, Limited, row => row._key,
        row => new() { key = row._key, buyCount = row.buyCount });

    public override void OnResetDaily() => ResetBuyCount(znE_TIMER_TYPE.Daily);

    public override void OnResetWeekly() => ResetBuyCount(znE_TIMER_TYPE.Weekly);

    public override void OnResetMonthly() => ResetBuyCount(znE_TIMER_TYPE.Monthly);

    public void SaveExChange() => SaveData1s(nameof(exChangeGroupInfo));

    public void SaveExChange(znExChangeItemParam item) => SaveData1s(nameof(exChangeGroupInfo), nameof(exChangeGroupInfo.infoList), item);

    void ResetBuyCount(znE_TIMER_TYPE type)
    {
        // Refills to the limit: with a limit of 5, a rest of 2 becomes 5, not 7. A limit changed
        // in the table reaches an existing record only here.
        foreach (var row in Limited.Where(row => row.resetType == type))
            if (exChangeGroupInfo.infoList.Find(item => item.key == row._key) is { } item) item.buyCount = row.buyCount;
        SaveExChange();
    }
}
