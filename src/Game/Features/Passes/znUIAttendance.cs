/*
 * Lists the rewards of the attendance book and lets the player sign for tonight's. The button and
 * tonight's item both end in Take, which only sends the request; once Player.isAttendance turns
 * true, C_WaitReward swaps the sign button for the exit. The items themselves are redrawn by
 * another SetData.
 */
namespace Wardens.Game;

/// <summary>The night book: a gift for each night that is signed. It is not put away before tonight's has been taken, except on purpose.</summary>
public sealed class znUIAttendance : znUIPopup
{
    /// <summary>Each week ends with a larger gift.</summary>
    const int Week = 7;

    [Child] znUIListView<znUIAttendanceItem> ListView;
    [Child] Node BtnReward;
    [Child] Node BtnExit;

    Job _wait;

    public override void SetData()
    {
        // Days are asked for from 1 upwards until one is missing, so a gap in the numbers would
        // end the list there.
        var days = new List<znDataAttendanceReward>();
        while (otherDataList.GetAttendanceReward(days.Count + 1) is { } day) days.Add(day);
        ListView.Fill(days, (item, day) => item.SetData(day.day, day, isWide: day.day % Week == 0, isLast: day.day == days.Count));
        // Ends the wait of an earlier call, so that only one switches the buttons.
        _wait.Stop();
        _wait = Run(C_WaitReward());
    }

    /// <summary>A click on tonight's gift.</summary>
    public void Event_Click_ByItem() => Take();

    [Button("BtnClose", Optional = true), Button("BtnExit")]
    void Leave()
    {
        if (Player.isAttendance) Close();
    }

    [Button("Close"), Button("TouchClose")]
    void PutAway() => Close();

    [Button("BtnReward")]
    void Take()
    {
        if (!Player.isAttendance) znAttendanceRwardPacket.Request();
    }

    /// <summary>Shows the button to sign until the player has signed.</summary>
    IEnumerator<Wait> C_WaitReward()
    {
        (BtnReward.Active, BtnExit.Active) = (true, false);
        yield return Wait.Until(static () => Player.isAttendance);
        (BtnReward.Active, BtnExit.Active) = (false, true);
    }
}

/// <summary>One night of the book: tonight's gift shines, and those of past nights are ticked off.</summary>
public sealed class znUIAttendanceItem : Widget
{
    [Child] Node Body;
    [Child] Node Light;
    [Child] Node Today;
    [Child] Text txtDay;
    [Child("OfflineRewardItem")] znUIOfflineRewardItem _reward;
    [Child("Back7Day")] Node _backSeven;
    [Child("Back")] Node _backNormal;
    [Child("Complete")] Node _goComplete;

    znEffectObject? _eo, _eolast;
    float _width;

    public void SetData(int i, znDataAttendanceReward? day, bool isWide, bool isLast)
    {
        if (day is null)
        {
            znErrorLog.Print(true, znErrorLog.ERROR_REWARD_ATTENDANCE);
            return;
        }
        txtDay.Value = znGameText.GetText("GT_Attendance_Day", i);
        var rewards = znGameUtil.DrawRewards(day.reward);
        // Costumes the player owns are dropped and the first reward left is shown; if none is
        // left, the item keeps what it showed before.
        rewards.RemoveAll(reward => znCostumeInfoWrapper.Has(reward.pType, reward.pValue, Player.costumeList, Player.singleIllustList));
        if (rewards.Count > 0) _reward.SetData(rewards[0]);
        (_backSeven.Active, _backNormal.Active) = (isWide, !isWide);
        // The normal width is measured once, before the next line changes it, because an item that
        // is filled again may already be wide.
        if (_width == 0) _width = Body.Rect!.Size.X;
        Body.Rect!.OffsetMax = Body.Rect.OffsetMax with { X = Body.Rect.OffsetMin.X + (isWide ? _backSeven.Rect!.Size.X : _width) };
        // With attendance 3 and tonight unsigned, item 4 is tonight's and 1 to 3 are ticked.
        var (taken, isToday) = (Player.attendance, !Player.isAttendance && i == Player.attendance + 1);
        _goComplete.Active = !isToday && i <= taken;
        Node.Get<Button>()!.Interactable = isToday;
        Today.Active = isToday;
        Shine(ref _eo, isToday, isWide ? "UI_Attendance7_hori" : "UI_AttendanceReward");
        Shine(ref _eolast, isLast && i != taken, "UI_Ranking1st");
    }

    protected override void Created() => _reward.onClick = _ => Click();

    [Button]
    void Click()
    {
        // The reward icon calls this too, without passing through the button, so the flag is
        // tested here.
        if (Node.Get<Button>()!.Interactable) Ui.CurPopup<znUIAttendance>()?.Event_Click_ByItem();
    }

    void Shine(ref znEffectObject? effect, bool isOn, string key)
    {
        // Destroyed first, so that filling the item again does not pile up effects.
        znEffectManager.Instance.Destroy(ref effect);
        if (isOn) effect = znEffectManager.Instance.CreateGrowthEffect(key, Light);
    }
}
