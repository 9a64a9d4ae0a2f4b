/*
 * Keeps the request board: its level and experience, its places with their requests, and the
 * number of free changes. A first login puts up a single fixed request. Each load then brings the
 * level, the places and the requests in line with the tables and saves the board as a whole. The
 * narrower save methods write one field or one request for changes made during play.
 */
namespace Wardens.Game;

/// <summary>The request board.</summary>
public sealed class znDB_RequestBoard : znDB_GameBase
{
    public znRequestInfoWrapper requestInfo = new();

    public override void FirstLogin()
    {
        (requestInfo.level, requestInfo.freeChangeCount) = (1, otherData.requestFreeChangeCount);
        requestInfo.infoList = [GetFirstRequest()];
    }

    /// <summary>Fills the places that the board's level allows, and replaces requests that the tables no longer know.
    /// A surplus place closes once its request is answered.</summary>
    public override void LoadPostProcess()
    {
        var places = requestInfo.infoList;
        var highest = All<znDataInfoRequestLevel>().LastOrDefault();
        requestInfo.level = FollowLevel(nameof(requestInfo), requestInfo.level, highest?._key ?? 1);
        // The number of places comes from the last row of the level table, not from the board's
        // own level. With one place and a requestCount of 5, four empty ones are added.
        var count = highest?.requestCount ?? 0;
        while (places.Count < count) places.Add(new());
        if (Need<znDataInfoRequestLevel>(requestInfo.level) is { } level)
        {
            // Empty places and unknown requests are renewed, the rest only have their time
            // checked. Trimming follows and stops at the first place from the end that is in use,
            // so surplus places before it stay for now.
            foreach (var place in places)
                if (place.state != znRequestState.None && IsKnown(place)) LimitTime(place);
                else Server.Renew(level, place);
            while (places.Count > count && places[^1].state == znRequestState.None) places.RemoveAt(places.Count - 1);
            // Experience is raised to where the level begins: with a prevNeedExp of 300, 250
            // becomes 300 and 400 stays.
            requestInfo.exp = Math.Max(requestInfo.exp, level.prevNeedExp);
        }
        SaveRequestInfo();
    }

    public override void OnResetDaily() => ResetRequestChangeCount();

    public void ResetRequestChangeCount()
    {
        // The count is set anew, so unused changes do not add up: a base of 3 and 2 added give 5
        // each time.
        requestInfo.freeChangeCount = otherData.requestFreeChangeCount + requestInfo.addChangeCount;
        SaveRequestFreeChangeCount();
        SaveRequestAddChangeCount();
    }

    public void SaveRequestInfo() => SaveData1s(nameof(requestInfo));
    public void SaveRequestInfo(znRequestInfoParam request) => SaveData1s(nameof(requestInfo), nameof(requestInfo.infoList), request);
    public void SaveRequestFreeChangeCount() => SaveData1s(nameof(requestInfo), nameof(requestInfo.freeChangeCount));
    public void SaveRequestAddChangeCount() => SaveData1s(nameof(requestInfo), nameof(requestInfo.addChangeCount));
    public void SaveRequestLevel() => SaveData1s(nameof(requestInfo), nameof(requestInfo.level));
    public void SaveRequestExp() => SaveData1s(nameof(requestInfo), nameof(requestInfo.exp));

    /// <summary>
    /// A request without leaders passes the last test, as TrueForAll is true for an empty list.
    /// </summary>
    bool IsKnown(znRequestInfoParam request) =>
        Find<znDataInfoRequest>(request.requestKey) is not null && Find<znDataInfoRequestName>(request.nameKey) is not null
        && Find<znDataInfoRequestReward>(request.rewardKey) is not null && request.leaderKeyList.TrueForAll(Server.IsOwn);

    /// <summary>Keeps the remaining time within the request's duration, in case the clock was turned back.</summary>
    static void LimitTime(znRequestInfoParam request)
    {
        if (request.state != znRequestState.Proceeding) return;
        // At 12:00 a request of 60 minutes that ends at 15:00 is cut to 13:00, while an end at
        // 12:20 stays. The row must exist, so IsKnown has to be asked first.
        request.endTicks = Math.Min(request.endTicks, znGameUtil.GetServerTime().AddMinutes(Find<znDataInfoRequest>(request.requestKey)!.minute).Ticks);
    }

    /// <summary>The request of the tutorial, which one certain warden can do.</summary>
    internal static znRequestInfoParam GetFirstRequest()
    {
        var constants = otherData;
        var request = new znRequestInfoParam
        {
            state = znRequestState.Common, requestKey = constants.firstRequest, nameKey = constants.firstRequestName, rewardKey = constants.firstRequestReward,
            requireLeaderCount = 1, requireLeaderLevel = 1,
        };
        // Without the leader's row the request still stands, but asks for no attribute or class.
        if (Need<znDataInfoCharacter>(constants.firstRequestLeader) is not { } leader) return request;
        request.requireLeaderAttrList.Add(new() { type = (int)znGameUtil.ConvertBasicAttrType(leader.attribute), count = 1 });
        request.requireLeaderClassList.Add(new() { type = (int)znGameUtil.ConvertBasicClassType(leader.classType), count = 1 });
        return request;
    }
}
