using System.Globalization;

namespace Wardens.Game;

/// <summary>Asks how many items of the bag are to be used, and says what so many give.</summary>
public sealed class znUIItemUseUI : znUIPopup<znInventoryItemInfo>
{
    [Child] znUIInventoryItem InventoryItem;
    [Child] Text Name, Desc, Gives, UseCount, MaxCount;
    [Child] Slider Slider;
    [Child] Button BtnMin, BtnMinus, BtnPlus, BtnMax;
    [Child] znUIInventoryRewardListView RewardListView;

    public int value => (int)Slider.Value;

    public override bool isFilledOnce => true;

    /// <summary>Whether the player only gets some of the rewards shown, by chance.</summary>
    bool IsDrawn => Subject.data!.rewardType == znE_INVENTORY_REWARD_TYPE.Reward && znGameUtil.GetRewardGroupGetType(Subject.data.param1) != znRewardGetType.All;

    public override void SetData()
    {
        (Slider.Max, Slider.Value) = (Math.Max(Subject.count, 1), 1);
        InventoryItem.SetData(Subject);
        (Name.Value, Desc.Value) = (Subject.data!.GetName(), Subject.data.GetGameDesc());
        Gives.Key = IsDrawn ? "GT_Obtainable_Reward_List" : "GT_Use_Gives";
        MaxCount.Value = znGameText.GetCommaString(Subject.count);
        OnChange();
    }

    /// <summary>Another amount was chosen.</summary>
    public void OnChange()
    {
        UseCount.Value = value.ToString("N0", CultureInfo.InvariantCulture);
        BtnMin.Interactable = BtnMinus.Interactable = value > 1;
        BtnPlus.Interactable = BtnMax.Interactable = value < Slider.Max;
        var row = Subject.data!;
        if (row.rewardType == znE_INVENTORY_REWARD_TYPE.Reward) RewardListView.SetData(row.param1, value);
        else RewardListView.SetDataTimeReward(row.param1, value, row.rewardType);
    }

    protected override void Created()
    {
        (Slider.Min, Slider.Whole) = (1, true);
        Slider.Changed += _ => OnChange();
        // The cell only shows the item and takes no clicks.
        InventoryItem.Node.GetOrAdd<Veil>().Catches = false;
    }

    [Button("BtnMin"), Button("BtnMinus"), Button("BtnPlus"), Button("BtnMax")]
    void Change(string button) => Slider.Set(button switch { "BtnMin" => Slider.Min, "BtnMinus" => Slider.Value - 1, "BtnPlus" => Slider.Value + 1, _ => Slider.Max },
        notify: true);

    [Button("BtnUse")]
    void Use()
    {
        if (Subject.count < value) return;
        var count = value;
        Close();
        znInventoryUsePacket.Request(Subject.key, count, 0);
    }
}

/// <summary>What items of the bag give.</summary>
public sealed class znUIInventoryRewardListView : znUIListView<znUIOfflineRewardItem>
{
    /// <summary>Shows what boxes hold: where chance decides, all that can be in them.</summary>
    public void SetData(int groupKey, int count)
    {
        if (znGameUtil.GetRewardGroupGetType(groupKey) == znRewardGetType.All)
        {
            Fill(znGameUtil.DrawRewards(groupKey, count), (item, reward) => item.SetData(reward));
            return;
        }
        var able = new List<znDataInfoReward>();
        Find<znDataInfoRewardGroup>(groupKey)?.GetAllRewards(able);
        Fill(able, (item, reward) =>
        {
            var (atlas, icon) = znGameUtil.GetRewardIconForContents(reward);
            item.SetData(new znTimeRewardInfoParam { data = reward.GetInfoParam(), key = reward.packageKey, atlasName = atlas, iconName = icon });
        });
    }

    /// <summary>Shows the toll of a number of purses, with the rewards of a package added up.</summary>
    /// <param name="minutes">Minutes of toll in one purse.</param>
    public void SetDataTimeReward(int minutes, int count, znE_INVENTORY_REWARD_TYPE useType)
    {
        znInventoryUseTimeRewardInfoPacket.Request(minutes, count, useType);
        var rewards = Player.immediatelyOfflineRewardList.GroupBy(reward => reward.data.pType == znRewardType.Goods ? (object)reward : reward.key)
            .Select(same => same.ToList()).ToList();
        Fill(rewards, (item, same) =>
        {
            if (same[0].data.pType == znRewardType.Goods) item.SetData(same[0].data);
            else item.SetData(same[0], same.Sum(reward => reward.data.pCount));
        });
    }
}
