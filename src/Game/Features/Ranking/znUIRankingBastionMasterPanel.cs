/*
 * Runs the contest of the keeps, from the choice of a keep to the start of a fight and the claim
 * of a reward. SetData hides both views, then shows the gates or, if a keep is already chosen,
 * sends a request to return to it. A choice at the gates goes out as a request too. Both requests
 * carry MainSelectCallback, which swaps the views and fills the inner one. The views keep the
 * keep's number and the contest's row, and read season and ranking from znRankingManager when they
 * are filled.
 */
namespace Wardens.Game;

/// <summary>The three keeps: from afar until the player has chosen one for the season, then the one that he climbs.</summary>
public sealed class znUIRankingBastionMasterPanel : znUIPanelHaveTitleBar
{
    [Child] znUIBastionMasterMainSelectView BastionMasterMainSelectView;
    [Child] znUIBastionMasterSubSelectView BastionMasterSubSelectView;

    static znRankingManager Rankings => znRankingManager.Instance;

    static znDataInfoRanking? Row => Find<znDataInfoRanking>(znDataInfoRankingGroup.GetBastionMasterRankingDataKey());

    public override void SetData()
    {
        SetTitleName(znGameText.GetText("GT_Ranking_BastionMaster"));
        titleBar.goodsSetter.SetData(znE_NEED_GOODS_CONTENTS.Ranking);
        UpdateContentsHelp(znE_CONTENTS_HELP_TYPE.BastionMaster, 1);
        (BastionMasterMainSelectView.Node.Active, BastionMasterSubSelectView.Node.Active) = (false, false);
        // Both views are already hidden, so without a row or contest data the panel stays at its
        // title bar.
        if (Row is not { } row || Rankings.GetBastionContentsData() is null) return;
        // The server knows the chosen keep, even if the game could not save it.
        if (Rankings.HasCastle) znBastionMasterEntrancePacket.ReturnToChosenCastle(row._key, MainSelectCallback, ShowGates);
        else ShowGates();
    }

    void ShowGates()
    {
        // This is also handed to a request as a callback, so the panel may be gone or hidden by
        // the time it runs.
        if (!Node || !ActiveInTree || Row is not { } row) return;
        Rankings.RefreshLocalFBData();
        (BastionMasterMainSelectView.Node.Active, BastionMasterSubSelectView.Node.Active) = (true, false);
        BastionMasterMainSelectView.SetData(row, MainSelectCallback);
    }

    /// <summary>Called when the contest has changed. Leaves the screen when the season is over.</summary>
    public void Refresh()
    {
        if (Rankings.GetBastionContentsData() is { state: znRankingState.END_CALC }) Ui.OnBack(false);
    }

    public void RefreshRedDot()
    {
        // The inner view gets its row when MainSelectCallback shows and fills it, and its check
        // for a reward needs that row. A hidden view is left alone.
        if (BastionMasterSubSelectView.ActiveInTree) BastionMasterSubSelectView.RefreshRedDot();
    }

    void MainSelectCallback(int castle)
    {
        if (!Node || !ActiveInTree || Row is not { } row) return;
        (BastionMasterMainSelectView.Node.Active, BastionMasterSubSelectView.Node.Active) = (false, true);
        BastionMasterSubSelectView.SetData(castle, row);
    }
}

/// <summary>The title and the time that both views of the keeps show.</summary>
public sealed class KeepTimer : Widget
{
    [Child] Text TimerTitle, TimerContents;

    static znBastionMasterContentsData? Season => znRankingManager.Instance.GetBastionContentsData();

    /// <summary>
    /// The season is read again on each run, so a change of state shows without another call to
    /// Show.
    /// </summary>
    public void Show() => RunEachSecond(() =>
    {
        // With no season, or in state None, the title keeps the text it had.
        if (Season is { state: not znRankingState.None } season) TimerTitle.Value = znGameText.GetText($"GT_BastionMasterTimeTitle_{season.state}");
        // A start that has already passed gives "-" and not a negative time.
        TimerContents.Value = Season is { state: znRankingState.ING } running && running.nextSeasonStartTicks > znGameUtil.GetServerTime().Ticks
            ? znGameText.GetTimeTwoPartShortString(new DateTime(running.nextSeasonStartTicks)) : "-";
    });
}

/// <summary>The keeps side by side, for the choice of a season.</summary>
public sealed class znUIBastionMasterMainSelectView : Widget
{
    [Child] KeepTimer Timer;
    [Child("MainCastle1Area")] znUIBastionMasterMainCastle _first;
    [Child("MainCastle2Area")] znUIBastionMasterMainCastle _second;
    [Child("MainCastle3Area")] znUIBastionMasterMainCastle _third;
    [Child] Text WarningInfoText;

    public void SetData(znDataInfoRanking data, Action<int> cb)
    {
        Timer.Show();
        WarningInfoText.Key = znRankingOpenChecker.CheckReward(data) ? "GT_BastionMasterPrizeInside" : "GT_BastionMasterSelectWarning";
        // Index() counts from 0 but keeps count from 1, so MainCastle1Area becomes castle 1.
        foreach (var (index, castle) in new[] { _first, _second, _third }.Index()) castle.SetData(index + 1, data, cb);
    }
}

/// <summary>One keep from afar: who holds it, how many are at its gate, and its weather.</summary>
public sealed class znUIBastionMasterMainCastle : Widget
{
    [Child] Image CastleFlagImg, CastleDecoImg, AttributeImg;
    [Child] Text CastleNameText, RankerNickName, UserNumberContents, AttributeText;
    [Child] znUIPortraitSetter RankerPortrait;
    [Child] Node TopRankerGroup, NoRankerHereText;

    /// <summary>
    /// Handed on by Choose when the player agrees. It is null until SetData has run.
    /// </summary>
    Action<int>? _mainCb;
    int _castleIndex, _contentsKey;

    static znBastionMasterContentsData? Season => znRankingManager.Instance.GetBastionContentsData();

    public void SetData(int castle, znDataInfoRanking row, Action<int> cb)
    {
        (_castleIndex, _contentsKey, _mainCb) = (castle, row._key, cb);
        var data = znRankingManager.Instance.GetBastionContentsData(castle);
        KeepLook.Show(castle, CastleDecoImg, CastleFlagImg, CastleNameText);
        // The dictionary is keyed by rank, so 1 is the master. A keep with an empty accountID
        // counts as having none, whatever the dictionary holds.
        var master = data is { accountID.Length: > 0 } ? data.rankerDic.GetValueOrDefault(1) : null;
        (TopRankerGroup.Active, NoRankerHereText.Active) = (master is not null, master is null);
        if (master is not null)
        {
            RankerPortrait.SetData(master.portraitID, master.portraitFrame);
            RankerNickName.Value = Text.Escape(master.nickName);
        }
        UserNumberContents.Value = znGameText.GetText("GT_BastionMasterUserCount", Math.Max(0, data?.userCount ?? 0));
        // The number of castleProperty picks the season row that describes the weather.
        var weather = data is null ? null : row.GetSeason((int)data.castleProperty);
        // A keep without data is no error and just shows no weather. Data whose property matches
        // no season row is logged, and shows none either.
        if (data is not null && weather is null) Log.Error($"서버에서 시즌 데이터가 안옴 : {data.castleProperty}");
        (AttributeImg.Node.Active, AttributeText.Value) = (weather is not null, weather?.GetWeatherDesc() ?? "");
        if (weather?.GetWeatherFirstSkillIcon() is { Length: > 0 } icon) znAddressables.LoadImage("SkillIcon", icon, AttributeImg);
    }

    [Button("ChoiceBtn")]
    void Choose()
    {
        // A missing season is not equal to ING, so it ends in the refusal too. The request goes
        // out only after the player has confirmed the warning.
        if (Season?.state == znRankingState.ING) Ui.AskGameText("GT_BastionMasterSelectWarning", () => znBastionMasterEntrancePacket.Request(_castleIndex, _contentsKey, _mainCb!));
        else Ui.MessageBoxGameText("GT_BastionMasterCanNotJoin");
    }
}

/// <summary>The sign, the banner and the name of a keep.</summary>
static class KeepLook
{
    /// <summary>
    /// Callers pass null for the parts that they do not show: a banner gives only its flag, the
    /// inner view only its emblem and name.
    /// </summary>
    public static void Show(int castle, Image? emblem, Image? flag, Text? name)
    {
        // A keep without a row for its look stays plain.
        if (otherDataList.bastionMasterDecoInfoList.Find(keep => keep.castleIndex == castle) is not { } look) return;
        if (emblem) znAddressables.LoadImage(znGameUtil.CommonAtlas, look.emblemIcon, emblem);
        if (flag) znAddressables.LoadImage(znGameUtil.CommonAtlas, look.flagIcon, flag);
        if (name) name.Key = look.castleName;
    }
}

/// <summary>The keep that the player has joined: its best three, all who climb it, and the next fight.</summary>
public sealed class znUIBastionMasterSubSelectView : Widget
{
    /// <summary>
    /// SetRanking indexes this many children of RankerItems, so the layout must have at least
    /// three.
    /// </summary>
    const int Banners = 3;

    [Child] Place Ground;
    [Child] Image Keep, CastleDecoImg;
    [Child] Text CastleNameText, CastleJoinCount, CurrRankingContents, SubPanelTitleText, StageCombatNumberText;
    [Child] KeepTimer Timer;
    [Child] StageInfo Info;
    [Child] znUIListView<znUIBastionMasterSubRankingListViewItem> RankingListView;
    [Child] Node RankerItems, RewardRedDot, EmptyDesc, FirstRewardDone;
    [Child] Button RankingRewardBtn;

    /// <summary>
    /// Both lists are in the order of the keeps' numbers and are read at castle - 1. A keep outside
    /// 1 to 3 would throw.
    /// </summary>
    static readonly string[] Keeps = ["keep-lamproad", "keep-reedmere", "keep-millmoor"], Grounds = ["Milestone", "SunkenChapel", "StubbleField"];

    int _castleIndex;
    znDataInfoRanking _localdata = null!;

    static znRankingManager Rankings => znRankingManager.Instance;

    znBastionmasterData? Castle => Rankings.GetBastionContentsData(_castleIndex);

    /// <summary>The weather of the keep chooses who waits inside.</summary>
    int Sector => Math.Max(1, (int)(Castle?.castleProperty ?? 0));

    /// <summary>
    /// Null when the player has no record for this contest. Readers then take step 1 and a first
    /// reward not yet received.
    /// </summary>
    znRankingInfoParam? Record => Player.rankingContentsInfo.Find(info => info.key == _localdata._key)?.info;

    /// <summary>
    /// The two fields come first because Castle, Sector and Record are worked out from them.
    /// KeepLook must run before SetBattle, which builds its title from the keep's name.
    /// </summary>
    public void SetData(int castle, znDataInfoRanking row)
    {
        (_castleIndex, _localdata) = (castle, row);
        (Ground.Address, Keep.Sprite) = (Grounds[castle - 1], App.Current.Assets.LoadNow<Sprite>(Keeps[castle - 1]));
        KeepLook.Show(castle, CastleDecoImg, null, CastleNameText);
        // The count is one below the step: step 5 shows 4, and no record counts as step 1 and
        // shows 0.
        CastleJoinCount.Value = znGameText.GetText("GT_BastionMasterCurrTotalCount", (Record?.bastionMasterStep ?? 1) - 1);
        Timer.Show();
        SetRanking();
        SetBattle();
        RefreshRedDot();
    }

    /// <summary>
    /// One check sets both the dot and the look of the button. The button is not blocked, so
    /// TakeReward checks again and answers with a message.
    /// </summary>
    public void RefreshRedDot() => RankingRewardBtn.LooksDisabled = !(RewardRedDot.Active = znRankingOpenChecker.CheckReward(_localdata));

    void SetRanking()
    {
        var own = Rankings.GetBastionContentsUserData();
        // No data of his own gives "-", while data with a rank below 1 gives "0".
        CurrRankingContents.Value = own is null ? "-" : own.currentRanking < 1 ? "0" : znGameText.GetText("GT_BastionMasterRank", own.currentRanking);
        // Child 0 shows rank 1, child 1 rank 2, child 2 rank 3. GetOrAdd attaches the component
        // the first time and finds it again on later fills.
        for (var i = 0; i < Banners; i++)
            RankerItems.Children[i].GetOrAdd<znUIBastionMasterSubRankerItem>().SetData(_castleIndex, Castle?.rankerDic.GetValueOrDefault(i + 1), isTop: i == 0);
        // A ranking that is not there becomes an empty list, which turns on EmptyDesc.
        var rows = Rankings.GetCompleteRanking(znGameUtil.GetBastionMasterRankingType(_castleIndex), Rankings.GetBastionContentsData()?.seasonIndex ?? 0) ?? [];
        EmptyDesc.Active = rows.Count == 0;
        RankingListView.Fill(rows.OrderBy(row => row.RANKING).ToList(), (item, row) => item.SetData(row));
    }

    void SetBattle()
    {
        SubPanelTitleText.Value = znGameText.GetText("GT_BastionMaster_InnerCastle_Info", CastleNameText.Value);
        // Sector is never below 1: property 3 gives sector 3, while property 0 or a missing keep
        // gives 1. If the stage or sector is not found, only the title has changed.
        if (Need<znDataInfoStage>(_localdata.stage) is not { } stage || stage.GetSector(Sector) is not { } sector) return;
        Info.SetData(stage, sector, new(IsRandom: false, IsCounted: false));
        FirstRewardDone.Active = Record?.isFirstReward == true;
        // The player's step adds levels to the sector, so the recommended strength depends on his
        // record and not on the stage alone.
        var addLevel = znDataInfoBastionMasterLevelGap.GetSectorAddLevel(Record?.bastionMasterStep ?? 1);
        StageCombatNumberText.Value = znGameText.GetCommaString(znGameUtil.GetRecommandCombat(sector, addLevel));
    }

    [Button("startBtn")]
    void StartBattle()
    {
        // The pattern also fails for a missing season, so past this point season is not null and
        // is running.
        if (Rankings.GetBastionContentsData() is not { state: znRankingState.ING } season)
        {
            Ui.MessageBoxGameText("GT_BastionMasterCanNotJoin");
            return;
        }
        if (!Rankings.HasCastle)
        {
            // Without a chosen keep, filling the panel again leads to ShowGates, where he can
            // choose one.
            Ui.CurPanel<znUIRankingBastionMasterPanel>()?.SetData();
            return;
        }
        // The season is noted before the fight is readied, with the same Sector that SetBattle has
        // shown.
        Rankings.PlaySeasonIndex = season.seasonIndex;
        Player.ReadyRankingContents(_localdata, Sector);
    }

    [Button("RankingRewardBtn")]
    void TakeReward()
    {
        if (znRankingOpenChecker.CheckReward(_localdata)) znRankingRewardPacket.Request(znRankingType.Ranking_BastionMaster, _localdata._key);
        else Ui.MessageBoxGameText("GT_BastionMasterNoReward");
    }

    [Button("RankingRewardInfoBtn")]
    void ShowRewards() => Ui.CreatePopup("UIBastionMasterRankingRewardInfoPopup");
}

/// <summary>One of the best three of a keep, on a banner.</summary>
public sealed class znUIBastionMasterSubRankerItem : Component
{
    [Child] Image RankerFlagBG;
    [Child] Text RankerTopText, RankNickText;
    [Child] znUIPortraitSetter RankPortrait;
    [Child] Node NoRankerHereText;

    public void SetData(int castle, znBastionmasterInnerRankerData? ranker, bool isTop)
    {
        KeepLook.Show(castle, null, RankerFlagBG, null);
        RankerTopText.Key = isTop ? "GT_BastionMasterInnerTop" : "GT_BastionMasterInnerNext";
        // A ranker with an empty name is treated like none at all: the portrait is hidden and the
        // notice shown.
        var isThere = ranker is { nickName.Length: > 0 };
        (NoRankerHereText.Active, RankPortrait.Node.Active, RankNickText.Value) = (!isThere, isThere, isThere ? Text.Escape(ranker!.nickName) : "");
        if (isThere) RankPortrait.SetData(ranker!.portraitID, ranker.portraitFrame);
    }
}

/// <summary>A captain in a keep, and his step.</summary>
public sealed class znUIBastionMasterSubRankingListViewItem : Component
{
    /// <summary>A score is the step times this number. The digits below it put the earlier captain first.</summary>
    const double StepDigits = 1e13;

    [Child] Image RankerDeco;
    [Child] Text RankingNumText, RankingUserNickText, RankingUserStepText;
    [Child] Node Select;

    public void SetData(znRankingScoreData record)
    {
        Select.Active = record.GameID == znAccountManager.Instance.gameID;
        (RankingNumText.Value, RankingUserNickText.Value) = ($"{record.RANKING}", Text.Escape(record.Nick));
        // Truncating drops the digits below the step: a score of 7.6e13 gives 7.6 and shows 7,
        // where rounding would show a step he has not reached.
        RankingUserStepText.Value = znGameText.GetText("GT_BastionMasterRankingScore", Math.Truncate(record.SCORE / StepDigits));
        Medal.Show(record.RANKING, RankerDeco, RankingNumText);
    }
}

/// <summary>What a season in the keeps pays, and the frame of the masters.</summary>
public sealed class znUIBastionMasterRankingRewardInfoPopup : znUIPopup
{
    [Child] znUIListView<znUIRankingRewardItem> ListView;

    /// <summary>
    /// Without reward data for this contest the list is filled with nothing.
    /// </summary>
    public override void SetData() => ListView.Fill(otherDataList.GetRankingRewardData(znRankingType.Ranking_BastionMaster)?.dataList ?? [], (item, band) => item.SetData(band));
}
