/*
 * Shows one shop product, the popup's Subject, and on the buy button closes itself and passes that
 * product to znUIShopItem.PurchaseItem, marked as already asked.
 */
namespace Wardens.Game;

/// <summary>One product before it is bought: what it is, what it brings and what it costs.</summary>
public sealed class znUIShopPurchasePopup2 : znUIPopup<znDataInfoShop>
{
    [Child] Text NameText, DescText, RateText, CostText;
    [Child] Image RewardIcon, IconBuyType;

    public override void SetData()
    {
        var product = Subject;
        (NameText.Value, DescText.Value) = (product.GetName(), znUIShopItem.GetDescription(product));
        znGameUtil.SetBuyInfo(product, IconBuyType, CostText);
        RateText.Node.Active = product.overpriced > 0;
        if (product.overpriced > 0) RateText.Value = znGameText.GetText("GT_PersonalShopRateValue", product.overpriced);
        // The product's own image goes first; with an empty name the icon comes from its reward
        // group, and if that yields no reward it is left as it is.
        if (product.image.Length > 0) znAddressables.LoadImage(product.atlas, product.image, RewardIcon);
        else if (Find<znDataInfoRewardGroup>(product.rewardKey)?.GetReward() is { } reward) znGameUtil.SetRewardIcon(reward, RewardIcon, false);
    }

    [Button("BtnBuy")]
    void Buy()
    {
        Close();
        znUIShopItem.PurchaseItem(Subject, isAsked: true);
    }
}
