/*
 * Fills the contest panel and its four tabs. The panel settles which znDataInfoRanking row is
 * shown and offers it to the pages as PageData; a RankingPage keeps that row in SetTapData and
 * then runs its own Fill. Seasons, records and rankings are read from the shared znRankingManager,
 * while reward bands come from otherDataList. The list items and Medal only draw what a page hands
 * them. A page's Data has to be set before anything else on it is used.
 */
namespace Wardens.Game;

/// <summary>The contest of strength: what it is about, who stands where, and what a season pays.</summary>
public sealed class znUIRankingInfoPanel : PagedPanel, IHasSubject<znDataInfoRanking>
{
    /// <summary>
    /// Lights the dots on the tabs from the flags that Check returns; Created ties each flag to its
    /// button.
    /// </summary>
    readonly znUIAlarmList<znRankingAlarmType> _redDot;

    public znUIRankingInfoPanel() => _redDot = new(Check);

    public znDataInfoRanking? data { get; private set; }

    protected override IReadOnlyList<PanelPage> Pages { get; } =
    [
        new("BtnInfo", "RankingInfoView", znE_NEED_GOODS_CONTENTS.Ranking_Damage),
        new("BtnRanking", "RankingInfoRankingView", znE_NEED_GOODS_CONTENTS.Ranking_Damage),
        new("BtnReward", "RankingInfoRewardView", znE_NEED_GOODS_CONTENTS.Ranking_Damage),
        new("BtnShop", "RankingInfoShopView", znE_NEED_GOODS_CONTENTS.Ranking_Damage),
    ];

    protected override znE_CONTENTS_HELP_TYPE Help => znE_CONTENTS_HELP_TYPE.Ranking;

    protected override object? PageData => data;

    void IHasSubject<znDataInfoRanking>.ReceiveSubject(znDataInfoRanking ranking) => data = ranking;

    public override void Show(bool isShow)
    {
        // Back from a battle the panel is a new one.
        data ??= Find<znDataInfoRanking>(Player.battleInfo.IsRankingStage ? Player.battleInfo.param
            : All<znDataInfoRankingGroup>().FirstOrDefault(group => group.type == znRankingType.Ranking_Damage)?.data?._key ?? 0);
        // The row is settled first, because PageData hands out whatever data holds at that moment.
        base.Show(isShow);
    }

    /// <summary>
    /// BtnRanking is left out, since Check has no flag for it.
    /// </summary>
    protected override void Created() =>
        _redDot.AddAlarms(Node, ("BtnInfo", znRankingAlarmType.Info), ("BtnReward", znRankingAlarmType.Reward), ("BtnShop", znRankingAlarmType.Shop));

    protected override void SetSide() => _redDot.UpdateAlarm(0.3f);

    znAttrFlags<znRankingAlarmType> Check()
    {
        var found = new znAttrFlags<znRankingAlarmType>();
        // Without a row no flag is set, not even the shop's, whose check needs no row.
        if (data is null) return found;
        if (znRankingOpenChecker.CheckInfo(data)) found.SetAttr(znRankingAlarmType.Info);
        if (znRankingOpenChecker.CheckReward(data)) found.SetAttr(znRankingAlarmType.Reward);
        if (znRankingOpenChecker.CheckShop()) found.SetAttr(znRankingAlarmType.Shop);
        return found;
    }
}

/// <summary>What a page behind a tab of the contest shares with the others.</summary>
public abstract class RankingPage : znUITapPanel
{
    protected static znRankingManager Rankings => znRankingManager.Instance;

    /// <summary>
    /// Null until SetTapData has received a row, so Season, OwnRecord, BandOf and NameOf can't be
    /// used earlier.
    /// </summary>
    protected znDataInfoRanking Data { get; private set; } = null!;

    /// <summary>
    /// Looked up again at each read, and null when the manager has no season for this type; callers
    /// have to cope with both.
    /// </summary>
    protected znRankingContentsData? Season => Rankings.GetRankingContentsData(Data.type);

    /// <summary>The player's record; none before he has fought in this season.</summary>
    protected znRankingContentsUserData? OwnRecord => Rankings.GetCurrentRecord(Data.type);

    public sealed override void SetTapData(object? param)
    {
        // Anything but a ranking row, null included, leaves the page as it was and skips Fill.
        if (param is not znDataInfoRanking row) return;
        Data = row;
        Fill();
    }

    /// <summary>
    /// Runs each time a row arrives, with Data already set, so it has to overwrite what the last
    /// row left behind.
    /// </summary>
    protected abstract void Fill();

    /// <summary>The reward for a place; null where only the percentage counts.</summary>
    protected znRankingRewardItem? BandOf(int place) => otherDataList.GetRankingRewardData(Data.type, place, float.MaxValue);

    protected string NameOf(int season) => znGameText.GetText("GT_Season", Data._name, season);
}

/// <summary>The fight of the contest: the foe, the weather, and the button to enter.</summary>
public sealed class znRankingInfoView : RankingPage
{
    [Child] Text TextTitle, Desc, BestScore, Ranking, WeatherText;
    [Child] Image WeatherIcon;
    [Child] SeasonTimer Timer;
    [Child] StageInfo Info;
    [Child("BtnEnter")] EnterPrice Price;
    [Child("BtnEnter/Notify")] Node Notify;

    /// <summary>
    /// The season row whose index also picks the sector to fight in. Where it is null, Fill and
    /// Play both fall back to sector 1, so the stage shown and the stage entered agree.
    /// </summary>
    znDataInfoRankingSeason? Weather => Data.GetSeason(znRankingContentsData.GetSeason(Season, Data._key));

    protected override void Fill()
    {
        // With no season known the state counts as ING, which leaves the title without a state in
        // brackets.
        var state = Season?.state ?? znRankingState.ING;
        TextTitle.Value = NameOf(znRankingContentsData.GetTotalSeason(Season)) + (state == znRankingState.ING ? "" : $" ({znGameText.GetText($"GT_Ranking_State_{state}")})");
        Desc.Value = znGameText.GetText(Data.desc);
        (BestScore.Value, Ranking.Value) = (znRankingContentsUserData.GetScore(OwnRecord), znRankingContentsUserData.GetRankNo(OwnRecord));
        Price.Show(Data.group.costType, Data.group.costValue);
        Notify.Active = znRankingOpenChecker.CheckInfo(Data);
        // Info is written only when both the stage and its sector are found.
        if (Need<znDataInfoStage>(Data.stage) is { } stage && stage.GetSector(Weather?.index ?? 1) is { } sector) Info.SetData(stage, sector, new(IsRandom: false));
        WeatherText.Value = Weather?.GetWeatherDesc() ?? "";
        if (Weather?.GetWeatherFirstSkillIcon() is { Length: > 0 } icon) znAddressables.LoadImage("SkillIcon", icon, WeatherIcon);
        // The timer gets a function rather than a value, so it can read the current season
        // whenever it calls it.
        Timer.Show(() => Season);
    }

    [Button("BtnEnter")]
    void Enter()
    {
        // Too few goods do not end the matter: the question gets Play as its callback, so the
        // player can still go on from there.
        if (Player.goodsInfo.CheckGoods(Data.group.costType, Data.group.costValue)) Play();
        else Ui.AskGameText("GT_RankingContents_EmptyStamina", Play);
    }

    [Button("BtnRankDetail")]
    void RankDetail() => Ui.CreatePopup("UIRankingRewardInfoPopup", Data);

    void Play()
    {
        // Only a plain false from CheckStat stops the entry. With no season the comparison is null
        // != false, which is true, and the battle is prepared.
        if (Season?.CheckStat() != false) Player.ReadyRankingContents(Data, Weather?.index ?? 1);
    }
}

/// <summary>Who has hit hardest in this season.</summary>
public sealed class znRankingInfoRankingView : RankingPage
{
    [Child] Text SeasonName, Ranking;
    [Child] SeasonTimer Timer;
    [Child] znUIListView<znUIRankingItem> ScrollView_Ranking;
    [Child] znUIListView<znRankingContentsHighRankerItem> HighRankers;
    [Child] Node EmptyDesc;

    protected override void Fill()
    {
        SeasonName.Value = NameOf(znRankingContentsData.GetTotalSeason(Season));
        Timer.Show(() => Season);
        // Data can change before the answer comes, so the row that was asked for is kept here to
        // compare with.
        var asked = Data;
        Rankings.GetTotalRanking(Data.type, znRankingManager.RANKING_SEASON, () =>
        {
            // A late answer is dropped if the page is gone, hidden or showing another row by then.
            if (Node && ActiveInTree && asked == Data) FillList();
        });
    }

    void FillList()
    {
        Ranking.Value = znRankingContentsUserData.GetRankNo(OwnRecord);
        // No ranking at all is treated like an empty one: both lists are cleared and EmptyDesc
        // appears.
        var rows = Rankings.GetCompleteRanking(Data.type, znRankingManager.RANKING_SEASON) ?? [];
        EmptyDesc.Active = rows.Count == 0;
        ScrollView_Ranking.Fill(rows, (item, row) => item.SetData(row, BandOf(row.RANKING)));
        // Takes the first three rows in the order of the list, or fewer if there are fewer;
        // RANKING is not used to choose them.
        HighRankers.Fill(rows.Take(3).ToList(), (item, row) => item.SetData(row.Nick, row.PortraitID, row.PortraitFrameID, row.RANKING, row.GetScore(), BandOf(row.RANKING)));
    }
}

/// <summary>A player in the contest, with those who fought for him.</summary>
public sealed class znUIRankingItem : Widget
{
    [Child] Text Name, Scroe, RankNo;
    [Child] znUIPortraitSetter Portrait;
    [Child("Select")] Node _goSelect;
    [Child("Rank123")] Image _rank;
    [Child] Node RankingLeaderItem;

    readonly znObjectPool<znUIRankingLeaderItem> _leaderPool = new();

    public void SetData(znRankingScoreData record, znRankingRewardItem? band)
    {
        var isOwn = record.GameID == znAccountManager.Instance.gameID;
        _goSelect.Active = isOwn;
        (Name.Value, Scroe.Value, RankNo.Value) = (Text.Escape(isOwn ? znAccountManager.Instance.nickName : record.Nick), record.GetScore(), record.GetRankNo());
        // The player's own row shows his present name and portrait; other rows show what their
        // record holds.
        if (isOwn) Portrait.SetData(Player.portraitId, Player.portraitFrameId);
        else Portrait.SetData(record.PortraitID, record.PortraitFrameID);
        Medal.Show(record.RANKING, _rank, RankNo, band);
        // The item can be filled again with another record, so the leaders of the last one go back
        // first.
        _leaderPool.RemoveAll();
        // Only a znRankingScoreDetailA carries leaders; other records show none, and a leader
        // without a character row is skipped.
        foreach (var leader in (record as znRankingScoreDetailA)?.leaderList ?? [])
            if (Need<znDataInfoCharacter>(leader.key) is { } row) _leaderPool.New()!.SetData(row, leader);
    }

    /// <summary>
    /// The pool needs its template node before SetData can take items from it.
    /// </summary>
    protected override void Created() => _leaderPool.Init(RankingLeaderItem);
}

/// <summary>The pennants of the first three places.</summary>
static class Medal
{
    /// <param name="band">What the place brings; it can have a picture of its own.</param>
    public static void Show(int place, Image medal, Text number, znRankingRewardItem? band = null)
    {
        var own = band?.image ?? "";
        // A band's own picture wins at any place. Without one, place 2 loads Rank_Medal_2, while
        // place 0 or 7 shows no medal and its number turns from ink to paper.
        var has = own.Length > 0 || place is > 0 and <= 3;
        medal.Node.Active = has;
        if (own.Length > 0) znAddressables.LoadImage(znGameUtil.CommonAtlas, own, medal);
        else if (has) znAddressables.LoadImage("Contents", $"Rank_Medal_{place}", medal);
        number.Color = Theme.ColorOf(has ? "ink" : "paper");
    }
}

/// <summary>A warden who fought for another captain, as he was then.</summary>
public sealed class znUIRankingLeaderItem : Component
{
    [Child] Image Icon;
    [Child] Text Level, Reinforce;

    /// <summary>
    /// The icon comes from the character table, level and reinforcement from the record; a
    /// reinforcement of 0 is hidden.
    /// </summary>
    public void SetData(znDataInfoCharacter row, znRankingLeaderInfoParam leader)
    {
        znAddressables.LoadImage("CharacterIconAtlas", row.iconSmall, Icon);
        Level.Value = znGameText.GetLevelString(leader.level);
        (Reinforce.Node.Active, Reinforce.Value) = (leader.reinforce > 0, $"{leader.reinforce}");
    }
}

/// <summary>One of the best three.</summary>
public sealed class znRankingContentsHighRankerItem : Component
{
    [Child] Text Name, Scroe, RankNo;
    [Child] Image Rank;
    [Child] znUIPortraitSetter Portrait;

    /// <summary>
    /// The effect now on the portrait, passed by reference so that Replace can exchange it when the
    /// item is filled again.
    /// </summary>
    znEffectObject? _eo;

    public void SetData(string nick, int portrait, int frame, int place, string score, znRankingRewardItem? band)
    {
        znEffectManager.Instance.Replace(ref _eo, band?.effect ?? "", Portrait.Node);
        (Name.Value, Scroe.Value, RankNo.Value) = (Text.Escape(nick), score, $"{place}");
        Portrait.SetData(portrait, frame);
        Medal.Show(place, Rank, RankNo, band);
    }
}

/// <summary>How the player did in the season before, and what each place pays.</summary>
public sealed class znRankingInfoRewardView : RankingPage
{
    [Child] Text SeasonName, Ranking, Score;
    [Child] Button BtnReward;
    [Child("BtnReward/Notify")] Node Notify;
    [Child] znUIListView<znUIRankingRewardItem> ScrollView_Reward;
    [Child] znUIListView<znRankingContentsHighRankerItem> HighRankers;
    [Child] Node txtEmptyPrev;
    [Child] znUIRankingRewardItem PrevRankingRewardItem;

    protected override void Fill()
    {
        // The record counts only if the player joined the season directly before this one and was
        // placed. In season 5 a prevJoinSeason of 4 with prevRanking 12 counts; a prevJoinSeason
        // of 3, a prevRanking of 0 or a missing season gives null.
        var own = Rankings.GetRankingContentsUserData(Data.type) is { } known && Season?.seasonIndex == known.prevJoinSeason + 1 && known.prevRanking > 0 ? known : null;
        // Without an earlier season the contest's plain name stands here, with no number.
        SeasonName.Value = znRankingContentsData.GetPrevSeason(Season) is > 0 and var season ? NameOf(season) : Data._name;
        (Ranking.Value, Score.Value) = (own is null ? "-" : znRankingContentsUserData.GetPrevRankNo(own), znRankingContentsUserData.GetPrevScore(own));
        // One check drives both the dot and the button, so the button can be pressed only while
        // the dot is shown.
        Notify.Active = BtnReward.Interactable = znRankingOpenChecker.CheckReward(Data);
        // Unlike BandOf, this passes the real percentage, so a band that goes by percent can match
        // too.
        var earned = own is null ? null : otherDataList.GetRankingRewardData(Data.type, own.prevRanking, own.prevPer);
        (txtEmptyPrev.Active, PrevRankingRewardItem.Node.Active) = (earned is null, earned is not null);
        if (earned is not null) PrevRankingRewardItem.SetData(earned);
        ScrollView_Reward.Fill(otherDataList.GetRankingRewardData(Data.type)?.dataList ?? [], (item, band) => item.SetData(band));
        HighRankers.Fill(Season?.prevRankerList ?? [], (item, ranker) =>
            item.SetData(ranker.nick, ranker.portraitKey, ranker.portraitFrameKey, ranker.ranking, znRankerData.GetScore(ranker), BandOf(ranker.ranking)));
    }

    [Button("BtnReward")]
    void Take() => znRankingRewardPacket.Request(Data.type, Data._key);
}

/// <summary>The reward for a range of places.</summary>
public sealed class znUIRankingRewardItem : Component
{
    [Child] Text RankNo;
    [Child] znUIContentsRewardList Rewards;

    public void SetData(znRankingRewardItem band)
    {
        // A percent band names only its upper bound. Otherwise 1 to 1 is written as a single place
        // and 4 to 10 as a range.
        RankNo.Value = band.isPercent ? znGameText.GetText("GT_Ranking_Reward_Type_Percent", band.max)
            : band.min == band.max ? znGameText.GetText("GT_Ranking_Reward_Type_Const_1", band.min) : znGameText.GetText("GT_Ranking_Reward_Type_Const_2", band.min, band.max);
        Rewards.SetData(znE_STAGE_TYPE.Ranking_Damage, band.reward, new(IsRandom: false));
    }
}

/// <summary>What each grade of damage pays at once.</summary>
public sealed class znUIRankingRewardInfoPopup : znUIPopup<znDataInfoRanking>
{
    [Child] znUIListView<znUIRankingRewardInfoPopupItem> ListView;

    public override void SetData()
    {
        if (Need<znDataInfoStage>(Subject.stage) is not { } stage) return;
        // The pay per grade is read from the stage's first sector; if that or its reward is
        // missing, the count is 0 and each total becomes 0.
        var reward = Find<znDataInfoRewardGroup>(stage.GetSector(1)?.rewardKey ?? 0)?.GetReward();
        ListView.Fill(otherDataList.contentsClearGrade.GetValueOrDefault(stage.type) ?? [], (item, grade) => item.SetData(grade.min, grade.max, grade.grade, reward?.count ?? 0));
    }
}

/// <summary>A grade of damage and what it pays.</summary>
public sealed class znUIRankingRewardInfoPopupItem : Component
{
    [Child] Text RewardStandardText, TotalRewardText;

    public void SetData(int min, int max, int grade, float count)
    {
        // A negative max marks the open top grade, which is described by its min; the others are
        // described by their max alone.
        RewardStandardText.Value = max < 0 ? znGameText.GetText("GT_Reward_Standard_Over_Text", znGameText.GetCommaString(min))
            : znGameText.GetText("GT_Reward_Standard_Text", znGameText.GetCommaString(max));
        // The total is the grade times the count: grade 3 with a count of 50 gives 150.
        TotalRewardText.Value = znGameText.GetText("GT_Reward_Standard_total_Text", grade * count);
    }
}

/// <summary>What ribbons buy.</summary>
public sealed class znRankingInfoShopView : RankingPage
{
    [Child] znUIListView<znUIShopItem> ListView;

    protected override void Fill()
    {
        // Data is not used here, so the wares are the same for each contest. ToList makes a list
        // of its own, which the sort below may reorder without touching the tables.
        var wares = All<znDataInfoShopPackage>().Where(package => package.isActive && package.type == znShopPackageType.Contents_Ranking)
            .SelectMany(package => package.dataList).ToList();
        wares.Sort(znGameUtil.Comparer);
        ListView.Fill(wares, (cell, row) => cell.SetData(row));
    }
}
