namespace Wardens.Game;

/// <summary>The request board: its level, the changes that are free today, and its places.</summary>
public sealed class znRequestInfoWrapper : InfoList<znRequestInfoParam>
{
    public int level, exp, freeChangeCount;

    /// <summary>Additional free changes per day, on top of the usual number.</summary>
    public int addChangeCount;

    /// <summary>True when the warden is on no request.</summary>
    public bool CheckUsable(int leaderKey) => !infoList.Exists(request => request.leaderKeyList.Contains(leaderKey));
}

/// <summary>The state of a place on the request board: closed, or its request waits, runs or was ended early.</summary>
public enum znRequestState { None, Common, Proceeding, Complete }

/// <summary>A place of the request board.</summary>
public sealed class znRequestInfoParam
{
    public int nameKey, requestKey, rewardKey;

    /// <summary>When the running request is done; 0 when none runs.</summary>
    public long endTicks;

    public int requireLeaderLevel, requireLeaderCount, requireLeaderReinforce;
    public List<znRequestRequireTypeInfoParam> requireLeaderClassList = [], requireLeaderAttrList = [];
    public List<int> leaderKeyList = [];
    public znRequestState state;
}

/// <summary>How many wardens of a class or attribute a request asks for.</summary>
public sealed class znRequestRequireTypeInfoParam
{
    public int type, count;
}
