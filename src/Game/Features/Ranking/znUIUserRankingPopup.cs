namespace Wardens.Game;

/// <summary>The nine lists of the captains: farthest lamp, two powers and six dungeons, each with the player's own place.</summary>
public sealed class znUIUserRankingPopup : znUIPopup
{
    static readonly List<znRankingType> Types = [.. Enumerable.Range(1, (int)znRankingType.UIListCount - 1).Select(type => (znRankingType)type)];

    [Child] znUITabButtons TapButtons;
    [Child] znUIUserRankingListView ListView;
    [Child] znUIUserRankingMy MyRank;
    [Child] Node Loading;

    znRankingType _type;

    static znRankingManager Rankings => znRankingManager.Instance;

    public override bool isFilledOnce => true;

    /// <summary>Always opens on the first list.</summary>
    public override void SetData() => SetData(znRankingType.High_Stage);

    public void SetData(znRankingType type)
    {
        _type = type;
        TapButtons.Select(Types.IndexOf(type));
        ListView.Node.Active = false;
        Loading.Active = true;
        MyRank.SetLoading(true);
        // Known rankings call back at once. Answers for a list that is no longer shown are ignored.
        Rankings.GetTotalRanking(type, znRankingManager.RANKING_SEASON, () => Complete(type, ShowList));
        if (Rankings.GetMyRanking(type, znRankingManager.RANKING_SEASON, () => Complete(type, ShowMine)) == znRankingRequestResult.Error) ShowMine();
    }

    public override void Event_Click(string name)
    {
        if (TapButtons.IndexOf(name) is >= 0 and var tab) SetData(Types[tab]);
        else base.Event_Click(name);
    }

    protected override void Created() => TapButtons.EventBind(this, Types.ConvertAll(type => $"{type}"), Types.ConvertAll(type => $"GT_UserRanking_Tap_{type}"));

    void Complete(znRankingType type, Action show)
    {
        if (type == _type && ActiveInTree) show();
    }

    void ShowList()
    {
        Loading.Active = false;
        ListView.SetData(_type);
    }

    void ShowMine() => MyRank.SetData(Rankings.GetCompleteMyRanking(_type, znRankingManager.RANKING_SEASON));
}

/// <summary>A ranking from the first place on. Without any rows it is hidden.</summary>
public sealed class znUIUserRankingListView : znUIListView<znUIUserRankingListItem>
{
    public void SetData(znRankingType type)
    {
        var rows = znRankingManager.Instance.GetCompleteRanking(type, znRankingManager.RANKING_SEASON) ?? [];
        Node.Active = rows.Count > 0;
        Fill([.. rows.Index()], (item, row) => item.SetData(row.Item, row.Index));
    }
}

/// <summary>A player in a ranking: his place, how he shows himself, and what he has reached.</summary>
public sealed class znUIUserRankingListItem : znUISelectItem
{
    const int Medals = 3;

    [Child] Text TextRank, TextNick, TextScore;
    [Child] Image RankIcon, IconRank;
    [Child] znUIPortraitSetter Portrait;
    [Child] Node BtnUserInfo;

    znRankingScoreData _info = null!;

    /// <param name="index">The place in the list, from 0.</param>
    public void SetData(znRankingScoreData record, int index)
    {
        var account = znAccountManager.Instance;
        var isOwn = record.AccountID == account.accountID;
        var isMe = isOwn && record.GameID == account.gameID;
        _info = record;
        Select(isMe);
        TextRank.Value = znGameText.GetCommaString(index + 1);
        RankIcon.Node.Active = index < Medals;
        TextRank.Color = Theme.ColorOf(index < Medals ? "ink" : "paper");
        if (index < Medals) znAddressables.LoadImage("Contents", $"Rank_Medal_{index + 1}", RankIcon);
        // The saved name can be older than the player's own.
        TextNick.Value = Text.Escape(isMe ? account.nickName : record.Nick);
        if (isOwn) Portrait.SetData(Player.portraitId, Player.portraitFrameId);
        else Portrait.SetData(record.PortraitID, record.PortraitFrameID);
        BtnUserInfo.Active = !isOwn && record.AccountID.Length > 0;
        Write(record, TextScore, IconRank);
    }

    /// <summary>Writes what a record is about; a dungeon's has a grade too.</summary>
    internal static void Write(znRankingScoreData record, Text score, Image grade)
    {
        var dungeon = record as znRankingContentsScore;
        grade.Node.Active = dungeon is not null;
        if (dungeon is not null) znAddressables.LoadImage(znGameUtil.CommonAtlas, znGameUtil.GetGradeIcon(dungeon.grade), grade);
        score.Value = record switch
        {
            znBattleRankingScore road => Find<znDataInfoStage>(otherData.battleStageKey)?.GetName(road.Index) ?? "",
            znRankingScoreSimple power => znGameText.GetCommaString(Math.Floor(power.power)),
            znRankingContentsScore step => znGameText.GetText("GT_UserRanking_Step", step.index),
            _ => znGameText.GetCommaString(Math.Floor(record.SCORE)),
        };
    }

    [Button("BtnUserInfo")]
    void ShowUser() => znGetUserInfoPacket.Request(_info.AccountID);
}

/// <summary>What the player himself has reached in the ranking that is shown.</summary>
public sealed class znUIUserRankingMy : Component
{
    [Child("Loading")] Node _loading;
    [Child("Ranking")] Node _ranking;
    [Child] Text TxtMyRank, TxtMyPlace;
    [Child] Image IconRank;

    public void SetLoading(bool isLoading) => (_loading.Active, _ranking.Active) = (isLoading, !isLoading);

    public void SetData(znRankingScoreData? record)
    {
        SetLoading(false);
        TxtMyPlace.Value = record is { RANKING: > 0 } ? znGameText.GetText("GT_UserRanking_Place", record.GetRankNo()) : "";
        IconRank.Node.Active = false;
        if (record is null) TxtMyRank.Value = znGameText.GetText("GT_NoRanking");
        else znUIUserRankingListItem.Write(record, TxtMyRank, IconRank);
    }
}
