namespace Wardens.Game;

/// <summary>Finds what can be done in the trial.</summary>
public static class znTrialShopAlarmChecker
{
    public static bool LobbyCheck() =>
        otherDataList.IsContentsOpen(znE_CONTENTS_OPEN_TYPE.Trial) && Find<znDataInfoTrial>(Player.trialInfo.key) is { } season && Check(season).attr != 0;

    public static znAttrFlags<znTrialAlarmType> Check(znDataInfoTrial season)
    {
        var found = new znAttrFlags<znTrialAlarmType>();
        found.SetAttr(znTrialAlarmType.Challenge, CheckInfo(season));
        found.SetAttr(znTrialAlarmType.ExchangeSpecial, CheckExchangeShop(season.specialShopKey));
        found.SetAttr(znTrialAlarmType.ExchangeNormal, CheckExchangeShop(season.normalShopKey));
        found.SetAttr(znTrialAlarmType.Quest, season.IsValid() && znQuestAlarmCheck.Check(znE_QUEST_GROUP_TYPE.Trial));
        return found;
    }

    /// <summary>True when the trial is on and the player has the candles for a step.</summary>
    public static bool CheckInfo(znDataInfoTrial season) => season.IsValid() && Player.goodsInfo.CheckGoods(znE_GOODS_TYPE.Stamina_Trial, otherData.trialStaminaCost);

    /// <summary>True when the player has enough wax for something on a shelf.</summary>
    public static bool CheckExchangeShop(int packageKey) =>
        Find<znDataInfoShopPackage>(packageKey) is { } package && znShopAlarmChecker.CanExchange(package, znE_BUY_TYPE.TrialPoint);
}
