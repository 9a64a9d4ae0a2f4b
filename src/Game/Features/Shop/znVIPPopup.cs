/*
 * Shows the player's patron level with the progress to the next, and the benefits and products of
 * a chosen level. Show picks the tab of the current level, SetData fills the head and calls
 * Select, and Select fills both lists; a click on a tab goes straight to Select. The tabs are made
 * from _groups in its own order, so one index serves the tab, _selected and the group.
 */
namespace Wardens.Game;

/// <summary>The patrons of the watch: how far the player has come, what each level brings, and what is sold to it.</summary>
public sealed class znVIPPopup : znUIPopup
{
    [Child] Text LevelText, SliderText;
    [Child] Bar Slider;
    [Child] znUITabButtons TapButtons;
    [Child] Node EmptyText;
    [Child] znUIListView<znUIVIPContentsItem> Benefits;
    [Child] znUIListView<znUIVIPShopItem> Shop;

    readonly List<znDataInfoVipStepGroup> _groups = [.. All<znDataInfoVipStepGroup>()];
    int _selected;

    public override void Show(bool isShow)
    {
        // FindIndex gives -1 when no group has the player's level, which Max turns into the first
        // tab. The choice is made only on showing, so a later SetData keeps the tab that the
        // player picked.
        if (isShow) _selected = Math.Max(_groups.FindIndex(group => group._key == Player.GetVipCurrStep()), 0);
        base.Show(isShow);
    }

    public override void SetData()
    {
        var (value, level) = (Player.vipParam.vipValue, Player.GetVipCurrStep());
        // Null when no group follows the current level: the bar is then full at 1 of 1 and the
        // text is a dash.
        var next = _groups.Find(group => group._key == level + 1);
        LevelText.Value = _groups.Find(group => group._key == level)?.GetName() ?? "";
        (Slider.Max, Slider.Value) = next is null ? (1, 1) : (next.threshold, (float)value);
        SliderText.Value = next is null ? "-" : $"{znGameText.GetCommaString(value)}/{znGameText.GetCommaString(next.threshold)}";
        Select(_selected);
    }

    public override void Event_Click(string name)
    {
        if (TapButtons.IndexOf(name) is >= 0 and var place) Select(place);
        else base.Event_Click(name);
    }

    protected override void Created() => TapButtons.EventBind(this, [.. _groups.Select(group => $"Patron{group._key}")], [.. _groups.Select(group => group._name_key)]);

    void Select(int place)
    {
        _selected = place;
        TapButtons.Select(place);
        var group = _groups[place];
        var benefits = group.vipStepList.Where(step => step.vipBenefit != znE_VIP_BENEFIT_TYPE.None).OrderByDescending(step => step._key).ToList();
        Benefits.Fill(benefits, (cell, step) => cell.SetData(step));
        EmptyText.Active = benefits.Count == 0;
        Shop.Fill(All<znDataInfoShopVip>().Where(row => row.isActive && row.vipGroupKey == group._key && znInAppPurchaseManager.IsAvailable(row)).ToList(),
            (cell, row) => cell.SetData(row));
    }
}

/// <summary>A benefit of a level, and whether the player has it.</summary>
public sealed class znUIVIPContentsItem : Component
{
    [Child] Text Desc;
    [Child] Node Complete, LockInfo;

    public void SetData(znDataInfoVipStep step)
    {
        // The value of this one benefit is divided by 3600 before it is told, so 7200 reads as 2;
        // the others are told as stored.
        Desc.Value = znGameText.GetText($"GT_{step.vipBenefit}", step.vipBenefit == znE_VIP_BENEFIT_TYPE.TimeRewardTimeInc ? step.value / 3600 : step.value);
        Complete.Active = Player.CheckAcheveVipStep(step);
        LockInfo.Active = !Complete.Active;
    }
}

/// <summary>A product for a level: locked below it, and gone once it was bought.</summary>
public sealed class znUIVIPShopItem : Widget
{
    [Child] znUIListView<znUIOfflineRewardItem> Rewards;
    [Child] Text Name, DescText;
    [Child] PriceTag BtnVipReawrdBuy;
    [Child] Node LockInfo, Complete;

    znDataInfoShopVip _product = null!;

    bool IsLocked => Player.GetVipCurrStep() < _product.vipGroupKey;

    /// <summary>
    /// buyCount holds the purchases still left, so 0 means bought up. A product without an entry in
    /// the list counts as bought up too.
    /// </summary>
    bool IsLeft => Player.shopVipInfo.itemList.Exists(item => item.key == _product._key && item.buyCount > 0);

    public void SetData(znDataInfoShopVip product)
    {
        // Set first, because IsLocked and IsLeft read it below.
        _product = product;
        Name.Value = product.GetName();
        DescText.Key = product.desc;
        Rewards.Fill(znGameUtil.GetAllRewards(product.rewardKey), (cell, reward) => cell.SetData(reward));
        BtnVipReawrdBuy.SetData(product);
        LockInfo.Active = IsLocked;
        Complete.Active = !IsLeft;
        // The price tag needs both conditions, while the lock and the bought mark are independent
        // and can show together.
        BtnVipReawrdBuy.Node.Active = !IsLocked && IsLeft;
    }

    [Button("BtnVipReawrdBuy")]
    void Buy()
    {
        if (!IsLocked && IsLeft) znUIShopItem.PurchaseItem(_product);
    }
}
