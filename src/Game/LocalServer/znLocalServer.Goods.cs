namespace Wardens.Game;

public sealed partial class znLocalServer
{
    /// <summary>Takes all of a kind of goods.</summary>
    public void ResetGoods(znE_GOODS_TYPE type)
    {
        db_account.goodsInfo.SetValue(type, 0, false);
        db_account.SaveGoods();
    }

    /// <summary>Refills an exchange shop of the trial.</summary>
    public void ShopTrialContentsSeasonResetProcess(int shopPackageKey) => db_shop.ResetTrialContentsShopBuyCount(shopPackageKey);

    /// <summary>Refills what the common shops sell for a season of the trial.</summary>
    public void ShopTrialSeasonResetProcess()
    {
        foreach (var package in znDataInfoManager.Instance.GetDatas(znDataInfoType.ShopPackage).Values.Cast<znDataInfoShopPackage>())
            if (package.type == znShopPackageType.Common) db_shop.ResetShopTrialProductBuyCount(package);
    }
}
