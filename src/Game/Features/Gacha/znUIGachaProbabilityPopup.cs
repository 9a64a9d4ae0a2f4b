namespace Wardens.Game;

/// <summary>The odds of a draw, level by level where it has levels.</summary>
public sealed class znUIGachaProbabilityPopup : znUIPopup<znDataInfoShopPackage>
{
    [Child] znUIGachaProbabilityListView Odds;

    public override bool isFilledOnce => true;

    public override void SetData()
    {
        if (Find<znDataInfoGachaLevelGroup>(Subject.gachaLevelKey)?.rateInfos is not { Count: > 0 } levels)
        {
            Odds.SetData(_ => (Subject.GetName(), DrawOdds.Of(Subject, null)));
            return;
        }
        var level = Player.GetShopGachaLevelInfo(Subject)?.level ?? 1;
        Odds.SetData(page => ($"{znGameText.GetText("GT_GachaLevel")} {levels[page].level}", DrawOdds.Of(Subject, levels[page])),
            levels.Count, levels.FindLastIndex(row => row.level <= level));
    }
}

/// <summary>The odds of the kiln, level by level.</summary>
public sealed class znUIArtifactGachaProbabilityPopup : znUIPopup
{
    [Child] znUIGachaProbabilityListView Odds;

    public override bool isFilledOnce => true;

    public override void SetData()
    {
        var levels = otherDataList.artifactGachaLevelInfo.OrderBy(entry => entry.level).ToList();
        Odds.SetData(page => ($"{znGameText.GetText("GT_GachaLevel")} {levels[page].level}", DrawOdds.Of(levels[page])),
            levels.Count, levels.FindIndex(entry => entry.level == Player.artifactInfo.level));
    }
}

/// <summary>The odds of a warden's potentials.</summary>
public sealed class znUILeaderPotentialProbabilityPopup : znUIPopup
{
    [Child] znUIGachaProbabilityListView Odds;

    public override void SetData() => Odds.SetData(_ => ("", DrawOdds.OfPotentials()));
}

/// <summary>What a reward that is still to be drawn can be: all of a package, of a group, or of a product.</summary>
public sealed class znUIProbabilityPopup : znUIPopup<znDataInfoBase>
{
    [Child] Text Title;
    [Child] znUIListView<znUIGachaProbabilityListDetailItem> ListView;

    /// <summary>Whether the player chooses one reward from the package, so that nothing is left to chance.</summary>
    bool IsChoice => Subject is znDataInfoRewardPackage package && All<znDataInfoInventory>().Any(box =>
        box.rewardType == znE_INVENTORY_REWARD_TYPE.LeaderSelect && Find<znDataInfoRewardGroup>(box.param1)?.GetRewardPackageData(0) == package);

    public override void SetData()
    {
        var isChoice = IsChoice;
        Title.Key = isChoice ? "GT_Choice_List" : Subject is znDataInfoShop ? "GT_Gacha_Probability_Things" : "GT_Obtainable_Reward_List";
        var group = Subject is znDataInfoShop shop ? Find<znDataInfoRewardGroup>(shop.rewardKey) : Subject as znDataInfoRewardGroup;
        ListView.Fill(group is not null ? DrawOdds.Of(group) : Subject is znDataInfoRewardPackage package ? DrawOdds.Of(package) : [],
            (cell, entry) => cell.SetData(entry, isOwned: (isChoice || Subject is znDataInfoShop) && Player.IsOwned(entry.Reward!), isChoice));
    }
}
