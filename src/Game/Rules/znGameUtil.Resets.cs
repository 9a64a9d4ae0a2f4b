/*
 * Works out which resets fell between two moments and words the reset label of a timer, both from
 * the rows of resetTimer.
 */
namespace Wardens.Game;

public static partial class znGameUtil
{
    /// <summary>The resets that have come due since the last time, in ticks.</summary>
    public static List<znTimerInfoParam> GetTimeInfoParam(DateTime serverTime, long lastTicks)
    {
        // The reset is reckoned from the last time, so a timer row is listed once however long the
        // gap. A reset at exactly serverTime is due; one at exactly last is not.
        var last = GetTimeByTick(lastTicks);
        return [.. from timer in otherDataList.resetTimer
            let reset = otherDataList.GetTimerDateTime(last, timer.type)
            where last < reset && serverTime >= reset
            select new znTimerInfoParam { type = timer.type }];
    }

    /// <summary>When something is new again, in words: "New every Monday".</summary>
    public static string GetResetTypeString(znE_TIMER_TYPE type)
    {
        if (type is znE_TIMER_TYPE.Season or znE_TIMER_TYPE.TrialSeason) return znGameText.GetText("GT_SeasonReset");
        var data = otherDataList;
        if (data.resetTimer.Find(row => row.type == type) is not { } timer) return "";
        // A weekly day picks the text of a weekday; others pass the number itself.
        var moment = type is znE_TIMER_TYPE.Weekly or znE_TIMER_TYPE.Weekly_2 ? znGameText.GetText($"GT_Week_{timer.day}") : timer.day;
        return znGameText.GetText("GT_Shop_BuyCount_ResetLabel",
            znGameText.GetText($"GT_Reset_{type}", moment, data.GetResetRemainDay(type)));
    }
}
