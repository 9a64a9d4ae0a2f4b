/*
 * Lists the captain's stats in enum order, one row for each value from 0 up to, but not including,
 * Count.
 */
namespace Wardens.Game;

/// <summary>All stats of the captain in one list.</summary>
public sealed class znUIStatDetailPanel : znUIPopup
{
    [Child] znUIListView<znUIDetailStatItem> ListView;

    public override void SetData()
    {
        // The zeros add no grade-up and no level, so these are the present values.
        Player.pcInfo.GetTotalStatResult(out var captain, 0, 0);
        ListView.Fill(Enumerable.Range(0, (int)znE_STAT.Count).Select(stat => (znE_STAT)stat).ToList(),
            (item, stat) => item.SetData(stat, captain.GetStatString(stat, isShowName: false, isCheckValue: false, isCheckLevelup: false)));
    }
}

/// <summary>A stat with its value.</summary>
public sealed class znUIDetailStatItem : Component
{
    [Child] Text StatName, StatValue;

    /// <summary>
    /// A null value leaves the row in place with an empty text.
    /// </summary>
    public void SetData(znE_STAT stat, string? value)
    {
        StatName.Key = $"GT_{stat}";
        StatValue.Value = value ?? "";
    }
}
