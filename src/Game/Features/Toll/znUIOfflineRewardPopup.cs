namespace Wardens.Game;

/// <summary>The toll chest: for how long it has gathered, what lies in it and what an hour brings. The subject is the seconds since it was emptied.</summary>
public sealed class znUIOfflineRewardPopup : znUIPopup<double>
{
    [Child] Animator Chest;
    [Child] Text txtTime, TipLabel;
    [Child] znUIOfflineRewardListView ListView;
    [Child] Node EmptyLabel;
    [Child] Button BtnGetOfflineReward;
    [Child("BtnImmediately/LockInfo")] Node _lock;

    readonly znUIAlarmList<znTimeRewardAlarmType> _redDot = new(znTimeRewardAlarmCheck.Check);
    IReadOnlyList<znUIOfflineRewardGoodsInfo> _goodsInfo = [];
    DateTime _emptied;
    Job _time;

    /// <summary>For how long it has gathered by now. The clock may have been turned back.</summary>
    double Elapsed => Math.Clamp((znGameUtil.GetServerTime() - _emptied).TotalSeconds, 0, Player.GetTimeRewardMaxTime());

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
        ShowTime(Elapsed);
        TipLabel.Value = znGameText.GetText("GT_OfflineReward_Tip", znGameText.GetFloatString(Player.GetTimeRewardMaxTime() / 3600f));
        ListView.SetData(false);
        EmptyLabel.Active = BtnGetOfflineReward.LooksDisabled = Player.offlineRewardList.Count == 0;
        SetRates();
        _time = Run(Co_TimeUpdate());
    }

    /// <summary>Updates the red dot of the fast rider a moment later.</summary>
    public void UpdateAlarm() => _redDot.UpdateAlarm(0.3f);

    public void StopTimeUpdate() => _time.Stop();

    protected override void ReceiveSubject(double seconds) => _emptied = znGameUtil.GetServerTime().AddSeconds(-Math.Min(seconds, Player.GetTimeRewardMaxTime()));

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
    IEnumerator<Wait> Co_TimeUpdate()
    {
        var minute = (int)(Elapsed / 60);
        while (Elapsed < Player.GetTimeRewardMaxTime())
        {
            yield return Wait.RealSeconds(1);
            ShowTime(Elapsed);
            // The answer fills the popup anew, and begins to count once more.
            if ((int)(Elapsed / 60) != minute) znOfflineRewardInfoPacket.Request(znOfflineRewardType.Normal);
        }
    }

    void ShowTime(double seconds)
    {
        txtTime.Value = znGameText.GetTimeShortStringAttach(TimeSpan.FromSeconds(Math.Truncate(seconds)));
        // In five steps; the last one is the full chest.
        var state = (int)(seconds * 5 / Player.GetTimeRewardMaxTime()) switch { 0 => "idle", 1 => "gold20", 2 => "gold40", 3 => "gold60", 4 => "gold80", _ => "gold100" };
        if (Chest.State != state) Chest.Play(state);
    }
}
