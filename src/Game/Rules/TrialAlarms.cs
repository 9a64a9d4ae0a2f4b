namespace Wardens.Game;

/// <summary>Finds what can be done in the trial.</summary>
public static class znTrialShopAlarmChecker
{
    static znGameInfo Player => znGameInfo.Instance;

    public static bool LobbyCheck() =>
        otherDataList.IsContentsOpen(znE_CONTENTS_OPEN_TYPE.Trial) && Find<znDataInfoTrial>(Player.trialInfo.key) is { } season && Check(season).attr != 0;

    public static znAttrFlags<znTrialAlarmType> Check(znDataInfoTrial season)
    {
        var found = new znAttrFlags<znTrialAlarmType>();
        found.SetAttr(znTrialAlarmType.Challenge, CheckInfo(season));
        found.SetAttr(znTrialAlarmType.Quest, season.IsValid() && znQuestAlarmCheck.Check(znE_QUEST_GROUP_TYPE.Trial));
        return found;
    }

    /// <summary>There is a candle for a step.</summary>
    public static bool CheckInfo(znDataInfoTrial season) => season.IsValid() && Player.goodsInfo.CheckGoods(znE_GOODS_TYPE.Stamina_Trial, otherData.trialStaminaCost);
}
