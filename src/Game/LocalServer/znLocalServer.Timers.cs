namespace Wardens.Game;

public sealed partial class znLocalServer
{
    /// <summary>The resets that have come due and are not carried out yet.</summary>
    readonly HashSet<znE_TIMER_TYPE> _due = [];

    /// <summary>Tells which resets have come due. They are carried out within the answer, so that they are saved together with the time up to which
    /// they are done: none is lost, and none happens twice.</summary>
    public znResultCode TimerInfos(znWPGetTimerInfosPacket2.RequestData data)
    {
        var now = znGameUtil.GetServerTime();
        var timers = znGameUtil.GetTimeInfoParam(now, db_account.lastLoginTick);
        if (timers.Count > 0)
        {
            ItemLog.Add("LoginTimeChange", 0, db_account.lastLoginTick, now.Ticks, znLogReason.I_ResetLastLoginTick);
            _due.UnionWith(timers.Select(timer => timer.type));
            db_account.lastLoginTick = now.Ticks;
            db_account.SaveLoginTime();
        }
        return Answer(new znWPGetTimerInfosPacket2.ResponseData { timerList = timers });
    }

    /// <summary>Carries out a reset that has come due.</summary>
    public znResultCode TimerReset(znWPGetTimerInfosPacket.RequestData data)
    {
        if (!_due.Remove(data.type)) return Refuse($"No reset {data.type} is due");
        switch (data.type)
        {
            case znE_TIMER_TYPE.Daily: OnResetDaily(); break;
            case znE_TIMER_TYPE.Weekly: OnResetWeekly(); break;
            case znE_TIMER_TYPE.Weekly_2: OnResetWeekly2(); break;
            case znE_TIMER_TYPE.Monthly: OnResetMonthly(); break;
        }
        return Answer(new znWPGetTimerInfosPacket.ResponseData());
    }

    /// <summary>Tells how often requests can be changed for nothing on the new day.</summary>
    public znResultCode RequestReset() => Answer(new znRequestResetPacket.ResponseData { freeChangeCount = db_requstboard.requestInfo.freeChangeCount });

    /// <summary>Begins the next season of the trial when it has come.</summary>
    public znResultCode TrialReset()
    {
        db_contents.CheckTrialSeason();
        var trial = db_contents.trialInfo;
        return Answer(new znTrialResetPacket.ResponseData
        {
            key = trial.key, step = trial.step, startTick = trial.startTick, endTick = trial.endTick, goodsInfo = db_account.goodsInfo,
        });
    }

    /// <summary>Tells which battle passes run on the new day.</summary>
    public znResultCode BattlePassReset()
    {
        // The points of the old season are gone from the purse.
        GoodsInfo();
        var pass = db_battlepass.battlePassInfo;
        return Answer(new znBattlePassResetPacket.ResponseData { param = pass, seasonKey = pass.infoList.LastOrDefault()?.seasonKey ?? 0 });
    }

    /// <summary>Counts the player as present today.</summary>
    public znResultCode AttendanceInfo()
    {
        CountLogin();
        return Answer(new znAttendanceInfoPacket.ResponseData { isAttendance = db_account.isAttendance, attendance = db_account.attendance });
    }

    void CountLogin()
    {
        if (db_account.isTodayLogin) return;
        UpdateQuest(znE_QUEST_TYPE.Attendance, "AttendanceCount", "", 1);
        db_account.SaveTodayLogin(true);
    }
}
