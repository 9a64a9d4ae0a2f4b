/*
 * Draws one place of the request board and handles its buttons. SetData chooses by the state of
 * the request what is shown: a lock, conditions for an open request, or the wardens who went.
 * While a request is under way, the list calls RefreshTime each second, which redraws only the
 * time and the prices. The buttons check the state again, ask the player, and send a packet with
 * the place of the request.
 */
namespace Wardens.Game;

/// <summary>A request on the board: what it gives, how long it takes, which wardens it needs or who went, and what can be done with it.</summary>
public sealed class znUIRequestListItem : Widget
{
    /// <summary>The colours of a request: sheet, fields on it, text and secondary text.</summary>
    sealed record Paper(string Sheet, string Field, string Words, string Note);

    /// <summary>
    /// Open is for requests that can still be staffed, Answered for completed ones, and Away for
    /// those under way.
    /// </summary>
    static readonly Paper Open = new("letter", "letter-field", "paper", "pale"), Away = new("letter-away", "letter-away-field", "pale", "mist"),
        Answered = new("letter-answered", "letter-answered-field", "label", "letter-answered-note");

    [Child] Text NameText, ExpText, TimeText, InfoText, lockText, DoneCost;
    [Child] Bar Slider;
    [Child] znUITimeRewardItem RewardItem;
    [Child] znUIRequestRankItem RequestRankItem;
    [Child] Node RequestPickLeaderSlotItem, RequestConditionItem, BtnRequestStaffing, BtnRequestChange, BtnRequestDone, BtnRequestImmediatelyDone, BtnRequestCancel;
    [Child] Node Lock, Letter, Pin, Lantern, Full;
    [Child] Image Sheet, Field, Clock;

    readonly znObjectPool<znUIRequestPickLeaderSlotItem> _pickLeaderSlotItems = new();
    readonly znObjectPool<znUIRequestConditionItem> _conditionItems = new();

    znRequestInfoParam _info = new();
    /// <summary>
    /// Null when the table has no such row; rank, experience and minutes then count as 0.
    /// </summary>
    znDataInfoRequest? _requestInfo;

    /// <summary>
    /// Measured against the server's clock; it is zero or less once the time is up.
    /// </summary>
    TimeSpan Left => TimeSpan.FromTicks(_info.endTicks - znGameUtil.GetServerTime().Ticks);

    /// <param name="isFirst">The first request has a lantern, which is lit when its wardens are back.</param>
    public void SetData(znRequestInfoParam info, bool isFirst)
    {
        // The server knows a request by its place.
        var place = Player.requestInfo.infoList.IndexOf(info);
        // The place is the index in infoList, not the row on screen, since the list sorts by
        // state. A completed request at index 4 may be shown first, yet its buttons must send 4.
        SetButtonArgument(place);
        _info = info;
        // Both pools are emptied before the early return, so a widget reused for a closed place
        // keeps no conditions or wardens.
        _conditionItems.RemoveAll();
        _pickLeaderSlotItems.RemoveAll();
        var isOpen = info.state != znRequestState.None;
        (Lock.Active, Letter.Active) = (!isOpen, isOpen);
        if (!isOpen)
        {
            // Finds the first level that opens this place. Places count from 0, so with levels of
            // 3, 4 and 5 requests, place 3 opens at the second level, as 4 > 3. This needs the
            // rows in rising order.
            var level = All<znDataInfoRequestLevel>().FirstOrDefault(level => level.requestCount > place);
            lockText.Value = level is null ? "" : znGameText.GetText("GT_Request_Open_Desc", level._key, level.GetName());
            return;
        }
        var isDone = info.state == znRequestState.Complete;
        (Lantern.Active, Pin.Active) = (isFirst, !isFirst);
        Full.Active = Lantern.Find("Light")!.Active = isDone;
        SetPaper(isDone ? Answered : info.state == znRequestState.Common ? Open : Away);
        SetBasicInfo();
        if (info.state == znRequestState.Common) SetConditions();
        else SetLeaders(isDone);
        // Needs SetBasicInfo to have run, which loads the row that holds the minutes.
        SetRequestTime();
        BtnRequestChange.Active = BtnRequestStaffing.Active = info.state == znRequestState.Common;
        BtnRequestImmediatelyDone.Active = BtnRequestCancel.Active = info.state == znRequestState.Proceeding;
        BtnRequestDone.Active = isDone;
        SetPrices();
        BtnRequestDone.Get<znUIButtonSpriteSwitch>()!.Switch(isFirst);
    }

    /// <summary>
    /// Completion is not handled here: the list finds requests that are due and fills itself again.
    /// </summary>
    public void RefreshTime()
    {
        if (_info.state != znRequestState.Proceeding) return;
        SetRequestTime();
        SetPrices();
    }

    protected override void Created()
    {
        _conditionItems.Init(RequestConditionItem);
        _pickLeaderSlotItems.Init(RequestPickLeaderSlotItem);
    }

    void SetPaper(Paper paper)
    {
        Sheet.Color = Theme.ColorOf(paper.Sheet);
        Field.Color = Theme.ColorOf(paper.Field);
        NameText.Color = ExpText.Color = Theme.ColorOf(paper.Words);
        TimeText.Color = InfoText.Color = Clock.Color = Theme.ColorOf(paper.Note);
    }

    /// <summary>Says what it costs to be done at once, and greys the buttons that the player lacks crystals for.</summary>
    void SetPrices()
    {
        // Greyed only when there is neither a free change nor enough crystals. Change makes the
        // same checks on a click and then calls ShowEmptyGoods.
        BtnRequestChange.Get<Button>()!.LooksDisabled = Player.requestInfo.freeChangeCount < 1 && !CanPay(otherData.requestChangeCrystalCost);
        if (_info.state != znRequestState.Proceeding) return;
        // The price goes by the end time, so it is worked out again at each refresh.
        var doneCost = znGameUtil.GetRequestDoneCost(_info.endTicks);
        DoneCost.Value = znGameText.GetCommaString(doneCost);
        BtnRequestImmediatelyDone.Get<Button>()!.LooksDisabled = !CanPay(doneCost);

        static bool CanPay(double price) => Player.goodsInfo.CheckGoods(znE_GOODS_TYPE.Crystal, price);
    }

    void SetBasicInfo()
    {
        _requestInfo = Need<znDataInfoRequest>(_info.requestKey);
        RequestRankItem.SetData(_requestInfo?.rank ?? 0);
        ExpText.Value = znGameText.GetText("GT_Value_Exp", _requestInfo?.clearExp ?? 0);
        NameText.Value = Need<znDataInfoRequestName>(_info.nameKey)?.GetName() ?? "";
        if (Need<znDataInfoRequestReward>(_info.rewardKey) is not { } reward) return;
        var rewards = znGameUtil.GetAllRewards(reward.rewardKey);
        // A single reward is shown as itself; several share one board icon, which carries the key
        // of the group.
        if (rewards.Count == 1) RewardItem.SetData(rewards[0]);
        else if (rewards.Count > 1)
            RewardItem.SetGroupData(new() { atlasName = znGameUtil.CommonAtlas, iconName = "UI_Skin_Icon_BoardReward", key = reward.rewardKey, count = 1 }, 1);
        // A bundle of several rewards has no count.
        RewardItem.Node.Find("Count")!.Active = rewards.Count == 1;
    }

    void SetConditions()
    {
        InfoText.Value = znGameText.GetText("GT_Need_Condition");
        znUIRequestConditionItem.Fill(_conditionItems, _info);
    }

    void SetLeaders(bool isDone)
    {
        InfoText.Value = znGameText.GetText(isDone ? "GT_Organization_Back" : "GT_Organization_Info");
        // A key that yields no warden shows as an empty place.
        foreach (var key in _info.leaderKeyList) _pickLeaderSlotItems.New()!.SetData(Player.GetCharacterInfo(key));
    }

    void SetRequestTime()
    {
        // The bar fills with the time gone by: of 60 minutes with 15 left, it shows 45 of 60. The
        // maximum is at least 1, so a missing row does not give a bar of zero length.
        var minutes = _requestInfo?.minute ?? 0;
        (Slider.Max, Slider.Value) = _info.state switch
        {
            znRequestState.Proceeding => (Math.Max(minutes, 1), minutes - (float)Left.TotalMinutes),
            znRequestState.Complete => (1, 1),
            _ => (1, 0),
        };
        // An open request shows its full length, a completed one zero, and one under way what is
        // left.
        TimeText.Value = znGameUtil.GetStrTime(_info.state == znRequestState.Common ? TimeSpan.FromMinutes(minutes) : _info.state == znRequestState.Complete ? default : Left);
    }

    [Button("BtnRequestChange")]
    void Change(int place)
    {
        if (_info.state != znRequestState.Common) return;
        var (title, free, cost) = (znGameText.GetText("GT_Request_Change"), Player.requestInfo.freeChangeCount, otherData.requestChangeCrystalCost);
        // Free changes are used up first and are sent with a cost of 0. Without any, the crystals
        // are checked before the player is asked.
        if (free > 0)
            Ui.OfferMessageBox(title, znGameText.GetText("GT_Request_Free_Change_Count", free, Player.GetRequestFreeChangeCount()),
                () => znRequestChangeAllPacket.Request(place, 0), () => { });
        else if (Player.goodsInfo.CheckGoods(znE_GOODS_TYPE.Crystal, cost))
            Ui.OfferMessageBox(title, znGameText.GetText("GT_Request_Change_Desc"), () => znRequestChangeAllPacket.Request(place, cost),
                () => { }, znE_GOODS_TYPE.Crystal, cost, title);
        else znGameUtil.ShowEmptyGoods(znE_GOODS_TYPE.Crystal);
    }

    [Button("BtnRequestStaffing")]
    void Staff()
    {
        // Hands over the request itself rather than its place; the popup looks the place up when
        // the request starts.
        if (_info.state == znRequestState.Common) Ui.CreatePopup("UIRequestStaffingPopup", _info);
    }

    [Button("BtnRequestDone")]
    void Done(int place)
    {
        if (_info.state != znRequestState.Complete) return;
        // The first choice claims with true, and only from the callback of the advertisement
        // request; the second claims at once with false.
        Ui.OfferMessageBoxRewardAD(znGameText.GetText("GT_Request_Reward"), znGameText.GetText("GT_Get_Request_Reward_Desc"), znGameText.GetText("GT_AD_Reward_Double"),
            znGameText.GetText("GT_Get_Reward"), 0, () => znADViewPacket.Request(() => znRequestDonePacket.Request(place, true)),
                () => znRequestDonePacket.Request(place, false));
    }

    [Button("BtnRequestCancel")]
    void AskToCancel(int place)
    {
        if (_info.state == znRequestState.Proceeding)
            Ui.OfferMessageBox(znGameText.GetText("GT_Request_Cancel"), znGameText.GetText("GT_Request_Cancel_Desc"), () => znRequestCancelPacket.Request(place), () => { });
    }

    [Button("BtnRequestImmediatelyDone")]
    void AskToFinishNow(int place)
    {
        // The list looks for due requests once a second, so the state can still be Proceeding just
        // after the end. Checking Left keeps the player from being asked to pay for a request that
        // is already over.
        if (_info.state != znRequestState.Proceeding || Left <= default(TimeSpan)) return;
        var cost = znGameUtil.GetRequestDoneCost(_info.endTicks);
        if (Player.goodsInfo.CheckGoods(znE_GOODS_TYPE.Crystal, cost))
            Ui.OfferMessageBox(znGameText.GetText("GT_Request_Immediately_Done"), znGameText.GetText("GT_Request_Immediately_Done_Desc"),
                () => znRequestImmediatelyDonePacket.Request(place, otherData.requestImmediatelyDoneCrystalCost), () => { },
                    znE_GOODS_TYPE.Crystal, cost, znGameText.GetText("GT_Immediately_Done"));
        else znGameUtil.ShowEmptyGoods(znE_GOODS_TYPE.Crystal);
    }
}
