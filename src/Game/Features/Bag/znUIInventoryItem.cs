namespace Wardens.Game;

/// <summary>A thing in the bag: goods, the stones of a warden, or something that can be used. A click tells more.</summary>
public sealed class znUIInventoryItem : Widget
{
    [Child] Image Icon;
    [Child] Text Count;

    object? _thing;

    public znInventoryItemInfo? info => _thing as znInventoryItemInfo;

    /// <param name="thing">Goods, stones or an item.</param>
    /// <param name="showCnt">Says how many there are.</param>
    public void SetData(object thing, bool showCnt = true)
    {
        _thing = thing;
        var (atlas, icon, count) = thing switch
        {
            znE_GOODS_TYPE goods => (znGameUtil.CommonAtlas, znGameUtil.GetGoodsIcon(goods), Player.goodsInfo.GetGoods(goods)),
            znLeaderStoneInfo stone => ("CharacterIconAtlas", znGameUtil.GetLeaderStoneIcon(stone.key), stone.count),
            znInventoryItemInfo item => (znGameUtil.CommonAtlas, item.data?.icon ?? "", item.count),
            _ => throw new ArgumentException($"{thing} does not belong into a bag"),
        };
        znAddressables.LoadImage(atlas, icon, Icon);
        Count.Value = znGameText.GetNumberShort(count);
        Count.Node.Active = showCnt;
    }

    [Button]
    void OpenDetails()
    {
        var popup = _thing switch
        {
            znInventoryItemInfo { data.rewardType: znE_INVENTORY_REWARD_TYPE.LeaderSelect } => "UILeaderSelectItemPopup",
            znInventoryItemInfo => "UIItemUseUI",
            znE_GOODS_TYPE goods when otherDataList.GetGoodsShortCutInfo(goods) is not null => "UIItemShortCutUI",
            _ => "UIItemInfoUI",
        };
        if (_thing is not null) Ui.CreatePopup(popup, popup == "UILeaderSelectItemPopup" ? new WardenChoiceItem(info!) : _thing);
    }
}
