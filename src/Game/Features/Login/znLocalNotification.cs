namespace Wardens.Game;

/// <summary>Reminds the player of the game while he is away, unless he does not want it.</summary>
public static class znLocalNotification
{
    const string PushNotification = "PushNotification";

    public static bool isPushOFF => znSecurePrefs.Get(PushNotification, false);

    public static void SetPush(bool off) => znSecurePrefs.Set(PushNotification, off);

    /// <summary>Schedules a reminder for when the toll is full, and for the end of each request that runs.</summary>
    public static void Register()
    {
        if (!znLocalServer.Instance.posComplete || isPushOFF) return;
        var now = znGameUtil.GetServerTime();
        var reminders = new List<Reminder>();
        if (otherDataList.IsContentsOpen(znE_CONTENTS_OPEN_TYPE.TimeReward))
        {
            znGetTimeRewardTimePacket.Request(false);
            if (Player.GetTimeRewardMaxTime() - Player.timeRewardTime is > 0 and var rest) Remind(now.AddSeconds(rest), "Time_Reward");
        }
        foreach (var request in Player.requestInfo.infoList)
            if (request.state == znRequestState.Proceeding && request.endTicks > now.Ticks)
                Remind(new(request.endTicks), "Request", Find<znDataInfoRequestName>(request.nameKey)?.GetName() ?? "");
        GameHost.Services.Reminders.Replace(reminders);

        void Remind(DateTime time, string what, params ReadOnlySpan<object?> names) =>
            reminders.Add(new(time, znGameText.GetText($"GT_{what}_Notification_Title"), znGameText.GetText($"GT_{what}_Notification_Desc", names)));
    }

    public static void Clear() => GameHost.Services.Reminders.Replace([]);
}
