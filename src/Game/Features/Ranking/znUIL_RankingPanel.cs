namespace Wardens.Game;

/// <summary>The contests, a door for each.</summary>
public sealed class znUIL_RankingPanel : znUIPanelHaveTitleBar
{
    [Child] znUIListView<znUIRankingContentsItem> ListView;

    public override void SetData()
    {
        UpdateTitleBar(znE_NEED_GOODS_CONTENTS.Ranking);
        ListView.Fill(All<znDataInfoRankingGroup>().Where(group => group.data is not null).OrderBy(group => group.index).ToList(), (item, group) => item.SetData(group));
        znTutorialManager.Instance.RunTutorial(znE_CONTENTS_OPEN_TYPE.Ranking_Damage);
    }
}

/// <summary>A contest's door.</summary>
public sealed class znUIRankingContentsItem : Widget
{
    [Child] Image BG;
    [Child] Text Name, SubTitle;
    [Child] Node Notify, LockInfo;

    znDataInfoRankingGroup _data = null!;

    znE_CONTENTS_OPEN_TYPE Open => znGameUtil.GetOpenRankingType(_data.type);

    public void SetData(znDataInfoRankingGroup group)
    {
        _data = group;
        var isOpen = otherDataList.IsContentsOpen(Open);
        znAddressables.LoadImage("Contents", group.data!.bg, BG);
        (Name.Value, SubTitle.Value) = (group._name is { Length: > 0 } name ? name : group.data._name, znGameText.GetText(group.data.subTitle));
        (LockInfo.Active, Notify.Active) = (!isOpen, isOpen && znRankingOpenChecker.Check(group.data));
    }

    [Button("BtnEnter")]
    void Enter()
    {
        if (otherDataList.ContentsCheckAndMessage(Open)) znGetRankingContentsDataPacket.Request(_data.data!);
    }
}

/// <summary>Finds contests in which the player can fight, or whose reward waits.</summary>
public static class znRankingOpenChecker
{
    static znRankingManager Rankings => znRankingManager.Instance;

    public static bool Check() => otherDataList.IsContentsOpen(znE_CONTENTS_OPEN_TYPE.Ranking) && All<znDataInfoRankingGroup>().Any(group => group.data is { } row && Check(row));

    /// <summary>Only the contest of strength lights red dots outside. The keeps show their rewards in their own panel.</summary>
    public static bool Check(znDataInfoRanking row) => row.type == znRankingType.Ranking_Damage && (CheckInfo(row) || CheckReward(row));

    /// <summary>The player can fight now.</summary>
    public static bool CheckInfo(znDataInfoRanking row) =>
        Rankings.GetRankingContentsData(row.type) is not { state: not znRankingState.ING } && Player.goodsInfo.CheckGoods(row.group.costType, row.group.costValue);

    /// <summary>He has ribbons enough for something.</summary>
    public static bool CheckShop() => All<znDataInfoShopPackage>().Any(package => package is { isActive: true, type: znShopPackageType.Contents_Ranking }
        && znShopAlarmChecker.CanExchange(package, znE_BUY_TYPE.ContentsPoint_Ranking));

    /// <summary>The season just before has something for him.</summary>
    public static bool CheckReward(znDataInfoRanking row)
    {
        var isCastle = znGameUtil.IsBastionType(row.type);
        znRankingContentsDataBase? season = isCastle ? Rankings.GetBastionContentsData() : Rankings.GetRankingContentsData(row.type);
        return Rankings.GetRankingContentsUserData(row.type) is { prevBestScore: > 0 } own && season?.seasonIndex == own.prevJoinSeason + 1
            && Player.rankingContentsInfo.Find(info => info.key == row._key)?.info.isReward == true;
    }
}

/// <summary>Counts down to the next season, or says why there is nothing to count.</summary>
public sealed class SeasonTimer : Widget
{
    [Child] Text RemainTimeLabel, RemainTime;

    public void Show(Func<znRankingContentsDataBase?> season) => RunEachSecond(() =>
    {
        var now = season();
        RemainTimeLabel.Node.Active = now?.state == znRankingState.ING;
        RemainTime.Value = now switch
        {
            null => "-",
            { state: znRankingState.ING } => znGameText.GetTimeTwoPartShortString(new DateTime(now.nextSeasonStartTicks)),
            _ => znGameText.GetText($"GT_RankingSeasonState_{now.state}"),
        };
    });
}
