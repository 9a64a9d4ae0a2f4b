/*
 * Turns moments of play into named events with key and value pairs: registering, leaving, quests,
 * attendance, rankings and board requests. Each method reads Sink, which is null while the log is
 * off, so neither Track nor Trace runs then. Track takes the event with its full properties; Trace
 * adds a number and its own, often shorter, set of values. That number matches the position of the
 * event's name in znAttributionTracker.EventNames, so an entry moved there must be moved here too.
 */
using System.Globalization;
using static Wardens.Game.EventValues;

namespace Wardens.Game;

/// <summary>
/// Notes what players do, for those who want to make the game better. It is off unless a file is set for it, and then nothing leaves the machine either.
/// Names and keys are those that the evaluations know, slips included.
/// </summary>
public sealed partial class znAnalyticsManager : znSingleton<znAnalyticsManager>
{
    /// <summary>
    /// Numbers and dates turned into text with this read the same whatever the language of the
    /// device.
    /// </summary>
    static readonly CultureInfo Invariant = CultureInfo.InvariantCulture;

    /// <summary>
    /// One sink serves the manager for its whole life, so its Common values outlast a single event.
    /// Go through Sink, which asks IsOn at each read; using this field directly would skip that
    /// check.
    /// </summary>
    readonly EventSink _sink = new();

    /// <summary>Nothing while it is off, so that a call costs nothing then.</summary>
    EventSink? Sink => GameHost.Services.Analytics.IsOn ? _sink : null;

    public void EventDataSetRegister() => Sink?.Track("te_register").Trace(1, ("register", "TRUE"));

    /// <summary>
    /// Has no Trace of its own: login is number 2, which SetStartAnalyticsData reports once the
    /// player's data is there.
    /// </summary>
    public void EventDataSetLogin() => Sink?.Track("te_login", ("is_first_login", true));

    public void EventDataGameExit()
    {
        // Read once, so online_time and add_time carry the same number.
        var seconds = (float)App.Current.Clock.RealNow;
        Sink?.Track("te_logout", ("online_time", seconds), ("add_time", seconds)).Trace(3, ("GameExit", "GameExit"));
    }

    /// <summary>
    /// The account's id goes into the trace only; te_deletion gets no properties of its own here.
    /// </summary>
    public void EventDataGameDeletion(string accountID) => Sink?.Track("te_deletion").Trace(4, ("UserId", accountID));

    /// <summary>
    /// The trace uses the old name as the key and the new one as the value, so a change from Ann to
    /// Bea gives the pair Ann, Bea and the key differs from player to player.
    /// </summary>
    public void EventDataNickNameChange(string previous, string current) =>
        Sink?.Track("te_change_nickname", ("previous_nickname", previous), ("new_nickname", current)).Trace(14, (previous, current));

    public void EventDataCouponExChange(string code, string result) =>
        Sink?.Track("te_exchange_code", ("code_type", "Coupon"), ("code", code), ("return", result)).Trace(23, ("Code", code), ("Result", result));

    public void EventDataGameGuideClear(int clearGuideKey) => Sink?.Track("te_guide_completed", ("guide_id", clearGuideKey)).Trace(5, ("guideKey", clearGuideKey));

    /// <param name="questKey">The quest whose reward was taken; null for all of its list.</param>
    public void EventDataQuestComplete(znE_QUEST_GROUP_TYPE questType, int? questKey = null) =>
        Sink?.Track("te_task_complete", ("task_type", $"{questType}"), ("task_id", questKey?.ToString(Invariant) ?? "All"))
            .Trace(15, ("QuestGroup", questType), ("QuestKey", questKey?.ToString(Invariant) ?? "All"));

    /// <summary>
    /// The rate is passed on as given, without scaling or a check of its range.
    /// </summary>
    public void EventDataEventAttend(string eventName, string eventKey, float rate) =>
        Sink?.Track("te_activity_attend", ("activity_type", eventName), ("activity_id", eventKey), ("complete_rate", rate))
            .Trace(16, ("EventName", eventName), ("EventKey", eventKey), ("eventRate", rate));

    /// <summary>
    /// This name has no te_ in front, and EventNames spells it the same way at 18.
    /// </summary>
    public void EventDataAttendCheck(string type, int count) =>
        Sink?.Track("sign_complete", ("sign_type", type), ("sign_days", count)).Trace(18, ("AttendKind", type), ("AttendCount", count));

    /// <summary>
    /// Only the tracked event holds the buff; the trace names just the bond.
    /// </summary>
    public void EventDataBondActive(string bondkey, string bondBuff) =>
        Sink?.Track("bond_activate", ("bond_id", bondkey), ("bond_buff_id", bondBuff)).Trace(19, ("bondKey", bondkey));

    /// <summary>
    /// The time is the server's at this call, not one taken from the letter. EventNames has no
    /// entry for this event, and accordingly there is no Trace.
    /// </summary>
    public void EventDataEmailRewardGet(znPostInfoParam letter) =>
        Sink?.Track("te_email_reward_get", ("email_subject", letter.title), ("email_content", letter.message),
            ("send_time", znGameUtil.GetServerTime().ToString("yyyy-MM-dd HH:mm:ss", Invariant)));

    /// <summary>
    /// The single row is wrapped in a list because Numbered takes a sequence, as it does for the
    /// rewards of a summon. The trace carries the score but not the rank.
    /// </summary>
    public void EventDataRank(string rankingName, znRankingScoreData rdata) =>
        Sink?.Track("te_rank", ("rank_type", rankingName), ("rank_info", Numbered([rdata], data => [("id", data.AccountID), ("rank", data.RANKING), ("score", data.SCORE)])))
            .Trace(17, ("type", rankingName), ("score", rdata.SCORE));

    public void EventDataRankingContents(string id) => Sink?.Track("challenge", ("challenge_id", id)).Trace(31, ("StageKey", id));

    public void EventDataContentsMoppingClear(string contentsType, string contentsKey, int count) =>
        Sink?.Track("te_mopping_up", ("dungeon_type", contentsType), ("dungeon_id", contentsKey), ("mop_num", count))
            .Trace(27, ("Type", contentsType), ("Key", contentsKey), ("count", count));

    /// <summary>
    /// Carries the same four request values as EventDataBoardEnd, so a start and its end can be
    /// matched by request_id and captain_id.
    /// </summary>
    public void EventDataBoardStart(string requestKey, string requestRank, string requestLevel, string leaderKey) =>
        Sink?.Track("te_request_board_start", ("request_id", requestKey), ("request_rank", requestRank), ("request_level", requestLevel), ("captain_id", leaderKey))
            .Trace(20, ("requestKey", requestKey), ("Reinfore", requestRank), ("Level", requestLevel), ("LeaderKey", leaderKey));

    /// <summary>
    /// The tracked event spells out how the request ended, Immediate or Timer, while the trace
    /// keeps the plain true or false.
    /// </summary>
    public void EventDataBoardEnd(string requestKey, string requestRank, string requestLevel, string leaderKey, bool isImmediate) =>
        Sink?.Track("te_request_board_end", ("request_id", requestKey), ("request_rank", requestRank), ("request_level", requestLevel), ("captain_id", leaderKey),
                ("end_type", isImmediate ? "Immediate" : "Timer"))
            .Trace(21, ("requestKey", requestKey), ("requireLeaderReinforce", requestRank), ("requireLeaderLevel", requestLevel),
                ("leaderKey", leaderKey), ("isImmediate", isImmediate));

    /// <summary>
    /// No captain is given here, unlike at the start and the end. Both outputs use the text Free or
    /// Crystal, so a new way of paying must be added to both.
    /// </summary>
    public void EventDataBoardChange(string requestKey, string requestRank, string requestLevel, bool isFree) =>
        Sink?.Track("te_request_board_change", ("request_id", requestKey), ("request_rank", requestRank), ("request_level", requestLevel),
            ("change_type", isFree ? "Free" : "Crystal"))
            .Trace(22, ("requestKey", requestKey), ("requireLeaderReinforce", requestRank), ("requireLeaderLevel", requestLevel), ("isFreeChnage", isFree ? "Free" : "Crystal"));
}
