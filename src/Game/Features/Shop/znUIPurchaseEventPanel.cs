/*
 * Shows the purchase events that are valid now, one tab for each. SetData loads them and picks a
 * tab; Select then joins the event's table row with the player's own record, and each goal finds
 * its progress there by its key. The shortcut to the shop works on the same _events and _selected,
 * so both must be set before it is used. A reward is taken by a request that names the event and
 * the goal.
 */
using System.Globalization;

namespace Wardens.Game;

/// <summary>Thanks for buying at the till: for a sum that was spent, and for days with a purchase.</summary>
public sealed class znUIPurchaseEventPanel : znUIPopup
{
    [Child] Text DescText, SumText, PeriodText;
    [Child] Image Banner;
    [Child] znUITabButtons TapButtons;
    [Child] znUIListView<znUIPurchaseEventListItem> ListView;

    /// <summary>
    /// Written with the invariant culture, since the colon and the calendar year would otherwise
    /// follow the device's language.
    /// </summary>
    const string Minute = "yyyy-MM-dd HH:mm";

    List<znDataInfoPurchaseEventGroup> _events = [];
    int _selected;

    public override void SetData()
    {
        _events = znDataInfoPurchaseEventGroup.GetVaildDataList();
        // Leaves before Select, which needs at least one event to index.
        if (_events.Count == 0)
        {
            Log.Info("현재 유효한 데이터가 없음");
            Close();
            return;
        }
        TapButtons.EventBind(this, [.. _events.Select(row => $"Thanks{row._key}")], [.. _events.Select(row => row._name_key)]);
        // Keeps the tab across a refresh. If the third of three events has ended, place 2 becomes
        // 1.
        Select(Math.Min(_selected, _events.Count - 1));
    }

    public override void Event_Click(string name)
    {
        if (TapButtons.IndexOf(name) is >= 0 and var place) Select(place);
        else base.Event_Click(name);
    }

    void Select(int place)
    {
        _selected = place;
        TapButtons.Select(place);
        var row = _events[place];
        // Null while the player has no record for this event; the sum then reads 0 and each goal
        // is shown without progress.
        var state = Player.purchaseEventInfo.dataList.Find(data => data.eventGroupKey == row._key);
        DescText.Key = row.desc;
        SumText.Value = znGameText.GetText(row.eventType == znE_PURCHASE_EVENT_TYPE.Total ? "GT_PurchaseEventSumValue" : "GT_PurchaseEventDayValue", state?.sumValue ?? 0);
        PeriodText.Value = row.IsVaildDataForUI() ? znGameText.GetText("GT_PurchaseEventPeriodText",
            row.startDate.ToString(Minute, CultureInfo.InvariantCulture), row.endDate.ToString(Minute, CultureInfo.InvariantCulture)) : "";
        znAddressables.LoadImage("EventAtlas", row.bannerImg, Banner);
        ListView.Fill(row.ItemList, (cell, goal) => cell.SetData(goal, state?.itemList.Find(item => item.itemKey == goal._key)));
    }

    [Button("shortCutBtn")]
    void GoToTill()
    {
        // The popup closes in either case; the player is taken to the shop only if the event's
        // category exists.
        var category = Find<znDataInfoShopCategory>(_events[_selected].shopCategoryKey);
        Close();
        if (category is not null) znGameUtil.MoveShop(category.sortIndex, 0);
    }
}

/// <summary>A goal and its rewards.</summary>
public sealed class znUIPurchaseEventListItem : Widget
{
    [Child] Text Title;
    [Child] znUIListView<znUIOfflineRewardItem> Rewards;
    [Child] Node BtnReward, Complete;

    znDataInfoPurchaseEventItem _goal = null!;

    public void SetData(znDataInfoPurchaseEventItem goal, znPurchaseEventItemParam? state)
    {
        _goal = goal;
        Title.Value = znGameText.GetText(goal._name_key, goal.targetValue);
        Rewards.Fill(znGameUtil.GetAllRewards(goal.rewardGroupKey), (cell, reward) => cell.SetData(reward));
        // A null state matches neither pattern, so an unreached goal shows no button and no mark.
        // A complete one shows the button until its reward is taken, then the mark.
        BtnReward.Active = state is { isComplete: true, isRewardGet: false };
        Complete.Active = state is { isRewardGet: true };
    }

    [Button("BtnReward")]
    void Take() => znPurchaseEventRewardGetPacket.Request(_goal.groupKey, _goal._key);
}
