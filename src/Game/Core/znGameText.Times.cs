/*
 * Turns times and spans into display texts, as bare digits or with words looked up through
 * GetText. The overloads of GetTimeShortString and GetTimeTwoPartShortString that take a date
 * measure it against the server time and pass on the span that is left, while the GetDate methods
 * show a date's own fields. Units and Words serve the two worded span formats: one splits a span
 * into four counts, the other joins the chosen ones with colons.
 */
namespace Wardens.Game;

public static partial class znGameText
{
    /// <summary>The server time a number of seconds from now.</summary>
    public static DateTime ConvertRemainTime(double remain_time) => znGameUtil.GetServerTime().AddSeconds(remain_time);

    /// <summary>
    /// A date already past reads 00:00, since the span overload drops negative days and hours and
    /// raises the rest to zero.
    /// </summary>
    public static string GetTimeShortString(DateTime dt) => GetTimeShortString(dt - znGameUtil.GetServerTime());

    /// <summary>As a clock shows it: 05:07, 01 Day 02:03:04.</summary>
    public static string GetTimeShortString(TimeSpan ts) =>
        $"{(ts.Days > 0 ? $"{ts.Days:00} Day " : "")}{(ts.Hours > 0 ? $"{ts.Hours:00}:" : "")}{Math.Max(ts.Minutes, 0):00}:{Math.Max(ts.Seconds, 0):00}";

    public static string GetTimeTwoPartShortString(double remaintime) => GetTimeTwoPartShortString(TimeSpan.FromSeconds(remaintime));

    public static string GetTimeTwoPartShortString(DateTime dt) => GetTimeTwoPartShortString(dt - znGameUtil.GetServerTime());

    /// <summary>The two largest units that are not zero, in words. Where there are fewer, zero seconds are added.</summary>
    public static string GetTimeTwoPartShortString(TimeSpan ts)
    {
        var parts = Units(ts).Where(unit => unit.Count > 0).ToList();
        // Exactly five minutes becomes 05 minutes and 00 seconds. Seconds above zero are already
        // in the list, so they aren't added twice.
        if (parts.Count < 2 && ts.Seconds == 0) parts.Add(("GT_Seconds", 0));
        return Words(parts.Take(2));
    }

    /// <summary>All units in words; days only when there are any.</summary>
    public static string GetTimeShortStringAttach(TimeSpan ts) => Words(Units(ts).Where(unit => unit.Count >= (unit.Key == "GT_Days" ? 1 : 0)));

    /// <summary>
    /// The day is the day of the month, so it is never zero and always shown.
    /// </summary>
    public static string GetDateDHMS(DateTime dt, bool useSec = false, bool useText = false) => GetDateDHMS(dt.Day, dt.Hour, dt.Minute, dt.Second, useSec, useText);

    public static string GetDateDHMS(TimeSpan time, bool useSec = false, bool useText = false) => GetDateDHMS(time.Days, time.Hours, time.Minutes, time.Seconds, useSec, useText);

    public static string GetCoolTimeString(float value) => Replace("GT_Cooltime", "{v}", GetFloatString(value));

    /// <summary>A date as the language writes it, with its weekday if wanted.</summary>
    public static string GetDateYMDW(DateTime dt, bool week = false) =>
        GetText("GT_Date").Replace("{Y}", $"{dt.Year}").Replace("{M}", $"{dt.Month}").Replace("{D}", $"{dt.Day}").Replace("{W}", week ? GetText($"GT_{dt.DayOfWeek}") : "");

    public static string GetDateYMDHM(DateTime dt) => dt.ToString("yyyy.MM.dd H:mm", Invariant);

    /// <summary>
    /// Counts from Sunday as 0, so 1 looks up GT_Week_Monday.
    /// </summary>
    public static string GetWeek(int type) => GetText($"GT_Week_{(DayOfWeek)type}");

    static string GetDateDHMS(int day, int hour, int minute, int sec, bool useSec, bool useText)
    {
        if (!useText) return $"{(day > 0 ? $"{day}:" : "")}{hour}:{minute}{(useSec ? $":{sec}" : "")}";
        return $"{(day > 0 ? $"{day}{GetText("GT_Day")} " : "")}{hour}{GetText("GT_Hour")}{minute}{GetText("GT_Minute")}{(useSec ? $"{sec}{GetText("GT_Second")}" : "")}";
    }

    static (string Key, int Count)[] Units(TimeSpan ts) => [("GT_Days", ts.Days), ("GT_Hours", ts.Hours), ("GT_Minutes", ts.Minutes), ("GT_Seconds", ts.Seconds)];

    /// <summary>
    /// Each count is padded to two digits before it goes in for {0} in the unit's text.
    /// </summary>
    static string Words(IEnumerable<(string Key, int Count)> parts) => string.Join(':', parts.Select(part => GetText(part.Key, $"{part.Count:00}")));
}
