namespace Wardens.Game;

/// <summary>The toll chest: for how long it has gathered, what lies in it and what an hour brings. It is about the seconds since it was emptied.</summary>
public sealed class znUIOfflineRewardPopup : znUIPopup<double>
{
    [Child] Animator Chest;
    [Child] Text txtTime;
    [Child] znUIOfflineRewardListView ListView;
    [Child] Node EmptyLabel;
    [Child] Button BtnGetOfflineReward;
    [Child("BtnImmediately/LockInfo")] Node _lock;

    readonly znUIAlarmList<znTimeRewardAlarmType> _redDot = new(znTimeRewardAlarmCheck.Check);
    IReadOnlyList<znUIOfflineRewardGoodsInfo> _goodsInfo = [];
    Job _time;

    public override void Show(bool isShow)
    {
        base.Show(isShow);
        if (isShow) UpdateAlarm();
        else
        {
            StopTimeUpdate();
            Ui.CurPanel<znUILobby>()?.SetData();
        }
    }

    public override void SetData()
    {
        StopTimeUpdate();
        _lock.Active = !otherDataList.IsContentsOpen(znE_CONTENTS_OPEN_TYPE.ImmediatelyTimeReward);
        var full = Player.GetTimeRewardMaxTime();
        var elapsed = Math.Clamp(Subject, 0, full);
        ShowTime(elapsed);
        ListView.SetData(false);
        EmptyLabel.Active = BtnGetOfflineReward.LooksOff = Player.offlineRewardList.Count == 0;
        SetRates();
        if (elapsed < full) _time = Run(Co_TimeUpdate(elapsed, full));
    }

    /// <summary>Looks a moment later whether a fast rider waits.</summary>
    public void UpdateAlarm() => _redDot.UpdateAlarm(0.3f);

    public void StopTimeUpdate() => _time.Stop();

    /// <summary>While the chest stands open and fills, each answer is shown at once.</summary>
    protected override void Take(double seconds)
    {
        base.Take(seconds);
        if (_time.Running) SetData();
    }

    protected override void Created()
    {
        _goodsInfo = Node.GetAll<znUIOfflineRewardGoodsInfo>();
        _redDot.AddAlarms(Node, ("BtnImmediately", znTimeRewardAlarmType.Immediately));
    }

    [Button("BG")]
    void Leave() => Close();

    [Button("BtnGetOfflineReward")]
    void Get()
    {
        if (Player.offlineRewardList.Count == 0)
        {
            Ui.MessageBoxGameText("GT_Offline_Reward_Zero");
            return;
        }
        Close();
        znOfflineRewardGetPacket.Request();
    }

    [Button("BtnImmediately")]
    void Immediately()
    {
        if (otherDataList.ContentsCheckAndMessage(znE_CONTENTS_OPEN_TYPE.ImmediatelyTimeReward)) znImmediatelyOfflineRewardInfoPacket.Request();
    }

    void SetRates()
    {
        if (Find<znDataInfoOfflineReward>(Player.stageClearInfo.pClearIndex) is not { } row) return;
        var (goods, rate) = (znGameUtil.GetTimeRewardGoodsType(znE_INVENTORY_REWARD_TYPE.TimeReward), Player.GetTimeRewardAddRate());
        for (var i = 0; i < Math.Min(goods.Count, _goodsInfo.Count); i++)
            _goodsInfo[i].SetData(goods[i], znGameUtil.CalcOfflineRewardCount(row.GetHourRewardCount(goods[i]), rate));
    }

    /// <summary>Counts on, and asks once a minute what has come since.</summary>
    IEnumerator<Wait> Co_TimeUpdate(double counted, int full)
    {
        var (last, minute) = (znGameUtil.GetServerTime(), Minute(counted));
        while (counted < full)
        {
            yield return Wait.RealSeconds(1);
            var now = znGameUtil.GetServerTime();
            // The clock may have been turned back.
            counted = Math.Clamp(counted + (now - last).TotalSeconds, 0, full);
            last = now;
            ShowTime(counted);
            if (Minute(counted) == minute) continue;
            minute = Minute(counted);
            znOfflineRewardInfoPacket.Request(znOfflineRewardType.Normal);
        }
    }

    static int Minute(double seconds) => (int)(seconds / 60);

    void ShowTime(double seconds)
    {
        txtTime.Value = znGameText.GetTimeShortStringAttach(TimeSpan.FromSeconds(Math.Truncate(seconds)));
        // In five steps; the last one is the full chest.
        var state = (int)(seconds * 5 / Player.GetTimeRewardMaxTime()) switch { 0 => "idle", 1 => "gold20", 2 => "gold40", 3 => "gold60", 4 => "gold80", _ => "gold100" };
        if (Chest.State != state) Chest.Play(state);
    }
}
