namespace Wardens.Game;

/// <summary>What an hour brings once a stage is won.</summary>
public sealed class znUIStageOfflineRewardDifferenceItem : Component
{
    [Child] Image Icon;
    [Child] Text RewardCount;

    /// <param name="isMore">More than now.</param>
    public void SetData(znE_GOODS_TYPE type, double count, bool isMore)
    {
        znAddressables.LoadImage(znGameUtil.CommonAtlas, znGameUtil.GetGoodsIcon(type), Icon);
        RewardCount.Value = znGameText.GetText("GT_PerHour", znGameText.GetNumberShort(Math.Truncate(count)));
        RewardCount.Color = Theme.ColorOf(isMore ? "gain" : "paper");
    }
}

/// <summary>A stage of the road: who waits there, what he gives, and what the toll chest brings from then on.</summary>
public sealed class RoadStage : Widget
{
    [Child("RoadStage")] StageInfo Info;
    [Child] Node OfflineRewardDifference;

    /// <param name="name">The text that shows the stage's name.</param>
    public void SetData(znDataInfoSector sector, Text name)
    {
        if (sector.GetStage() is not { } stage) return;
        name.Value = stage.GetName(sector.index);
        Info.SetData(stage, sector);
        SetOfflineDifference(sector.index);
    }

    void SetOfflineDifference(int index)
    {
        var now = Find<znDataInfoOfflineReward>(index - 1);
        var then = Find<znDataInfoOfflineReward>(index) ?? now;
        var items = OfflineRewardDifference.GetAll<znUIStageOfflineRewardDifferenceItem>();
        var rate = Player.GetTimeRewardAddRate();
        foreach (var (item, type) in items.Zip(znGameUtil.GetTimeRewardGoodsType(znE_INVENTORY_REWARD_TYPE.TimeReward)))
        {
            float before = now?.GetHourRewardCount(type) ?? 0, after = then?.GetHourRewardCount(type) ?? 0;
            item.SetData(type, znGameUtil.CalcOfflineRewardCount(after, rate), before < after);
        }
    }
}

/// <summary>The next stage of the road, and the way there.</summary>
public sealed class znUIStagePopup : znUIPopup
{
    [Child("Title")] Text TextRegionName;
    [Child] RoadStage RoadStage;
    [Child] Toggle AutoBattleStart;

    public override bool isFilledOnce => true;

    public override void SetData()
    {
        if (Player.battleInfo.GetStage()?.GetSector(Player.GetStageClearStep() + 1) is not { } sector)
        {
            Close();
            return;
        }
        RoadStage.SetData(sector, TextRegionName);
        // Switched on only where the player can see the switch.
        AutoBattleStart.Node.Active = AutoBattleStart.On = Player.AvailableAutoBattleStart(out _);
    }

    [Button("BtnEnter")]
    void Enter()
    {
        Close();
        Player.isAutoBattleStart = AutoBattleStart.On;
        Player.ShowBattleDeck(true);
    }
}

/// <summary>Any other stage of the road: it only tells about itself.</summary>
public sealed class znUIWorldStagePopup : znUIPopup<znDataInfoSector>
{
    [Child("Title")] Text TextRegionName;
    [Child] RoadStage RoadStage;
    [Child] Text WhyNot;

    public override void SetData()
    {
        RoadStage.SetData(Subject, TextRegionName);
        WhyNot.Key = Subject.index <= Player.GetStageClearStep() ? "GT_Stage_Lit" : "GT_Stage_Far";
    }
}
