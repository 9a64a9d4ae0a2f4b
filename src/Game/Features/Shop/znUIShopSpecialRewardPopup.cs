/*
 * Shows how far the player's purchases in a shop group have come and lets him take the rewards of
 * the steps reached. SetData reads the total count once and hands it to the rows, so text, bar and
 * rows agree. The buttons only send requests; the marks change when SetData runs again.
 */
namespace Wardens.Game;

/// <summary>The rewards for buying often in a group of the shop, step by step.</summary>
public sealed class znUIShopSpecialRewardPopup : znUIPopup<znDataInfoShopSpecialRewardGroup>
{
    [Child] Text TextBuyCount;
    [Child] Bar Slider;
    [Child] Button BtnReceiveAll;
    [Child] znUIListView<znUIShopSpecialRewardItem> ItemGroup;
    [Child] Node IllustMask;
    [Child] Image Illust;

    public override void SetData()
    {
        var count = Player.GetShopGroupTotalBuyCount(Subject.shopGroupKey);
        TextBuyCount.Value = $"{count}/{Subject.shopGroup.totalBuyCount}";
        // The bar leads from the middle of one step to that of the next.
        Slider.Max = Subject.rewardList.Count;
        // Counts steps reached, not purchases: with steps at 5, 10 and 20 and a count of 12, the
        // bar stands at 2 of 3.
        Slider.Value = Subject.rewardList.Count(step => step.param <= count);
        BtnReceiveAll.LooksDisabled = !znShopSpecialRewardChecker.Check(Subject);
        IllustMask.Active = Subject.illustKey.Length > 0;
        if (IllustMask.Active) znAddressables.LoadTexture(Subject.illustKey, Illust, setNativeSize: true);
        (Illust.Node.Rect!.Place, Illust.Node.Scale) = (new Vector2(Subject.illustPosX, Subject.illustPosY), Vector3.One * (Subject.illustScale > 0 ? Subject.illustScale : 1));
        ItemGroup.Fill(Subject.rewardList, (cell, step) => cell.SetData(step, count));
    }

    [Button("BtnReceiveAll")]
    void TakeAll()
    {
        if (znShopSpecialRewardChecker.Check(Subject)) znShopSpecialRewardGetAllPacket.Request(Subject._key);
        else Ui.MessageBoxGameText("GT_No_Get_Reward");
    }
}

/// <summary>One step: how many purchases it needs and what it gives.</summary>
public sealed class znUIShopSpecialRewardItem : Widget
{
    [Child] Text TextNeed;
    [Child] Node Complete, BtnReceive, BackLock;
    [Child] znUIOfflineRewardItem OfflineRewardItem;

    znDataInfoShopSpecialReward _step = null!;
    znEffectObject? _star;

    public void SetData(znDataInfoShopSpecialReward step, int count)
    {
        _step = step;
        TextNeed.Value = $"{step.param}";
        OfflineRewardItem.SetData(step.rewardParam);
        Complete.Active = Player.GetShopSpecialRewardInfoParam(step.groupKey)?.getKeyList.Contains(step._key) == true;
        // With a count of 12, an untaken step at 10 shows its button, while one at 20 shows the
        // lock.
        BtnReceive.Active = !Complete.Active && count >= step.param;
        BackLock.Active = count < step.param;
        // The star of the previous fill goes first, since SetData can run again on the same row
        // and would otherwise lose hold of it.
        znEffectManager.Instance.Destroy(ref _star);
        if (BtnReceive.Active) _star = znEffectManager.Instance.CreateGrowthEffect("UI_Star_Small", OfflineRewardItem.Node);
    }

    [Button("BtnReceive")]
    void Take() => znShopSpecialRewardGetPacket.Request(_step._key);
}
