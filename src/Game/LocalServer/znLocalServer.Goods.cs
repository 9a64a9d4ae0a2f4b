namespace Wardens.Game;

public sealed partial class znLocalServer
{
    /// <summary>Takes goods, or gives them when the amount is negative. False when there is not enough: nothing is taken then.</summary>
    /// <param name="isCash">Crystals that were paid for with money.</param>
    public bool ConsumeGoods(znE_GOODS_TYPE type, double amount, znLogReason reason = znLogReason.Unknown, bool isCash = false)
    {
        var purse = db_account.goodsInfo;
        var before = purse.GetGoods(type);
        if (!purse.AddValue(type, -amount, isCash)) return false;
        GoodsInfo();
        db_account.SaveGoods();
        znAnalyticsManager.Instance.EventDataResource(reason, type, -amount, purse.GetGoods(type));
        UpdateQuest(znE_QUEST_TYPE.Goods, amount < 0 ? "Get" : "Use", type.ToString(), Math.Abs(amount));
        // Guide quests and battles give common goods all the time.
        var isCommon = reason is znLogReason.I_GuideQuest or znLogReason.I_BattleClearReward
            && type is not (znE_GOODS_TYPE.Crystal or znE_GOODS_TYPE.MemberTicket or znE_GOODS_TYPE.ItemTicket);
        if (reason != znLogReason.Unknown && !isCommon) ItemLog.Add(type.ToString(), -amount, before, purse.GetGoods(type), reason);
        return true;
    }

    /// <summary>Replaces what is held of a kind of goods, by default with nothing.</summary>
    public void ResetGoods(znE_GOODS_TYPE type, double amount = 0)
    {
        db_account.goodsInfo.SetGoods(type, amount, false);
        db_account.SaveGoods();
    }

    /// <summary>Takes the coins of events that have ended, unless one that runs uses the same.</summary>
    public znResultCode ResetEventGoods()
    {
        db_account.RestEventGoods();
        foreach (var type in EndedCoins()) ResetGoods(type);
        return Answer(new znWPGetGoodsInfoPacket2.ResponseData { goodsInfo = db_account.goodsInfo });
    }

    /// <summary>The coins of events that have ended, unless one that runs uses the same.</summary>
    static List<znE_GOODS_TYPE> EndedCoins()
    {
        var now = znGameUtil.GetServerTime();
        var events = All<znDataInfoEvent>().Where(row => row.resetGoodsType != znE_GOODS_TYPE.Count).ToList();
        return [.. events.Where(row => row.endTime <= now).Select(row => row.resetGoodsType).Except(events.Where(row => row.isOn).Select(row => row.resetGoodsType))];
    }

    /// <summary>Notes that an advertisement was watched.</summary>
    public znResultCode ADView() => ADView(true);

    /// <summary>Notes that an advertisement was watched, or that what it was watched for has been taken.</summary>
    public znResultCode ADView(bool isWatched)
    {
        isADView = isWatched;
        if (isWatched) UpdateQuest(znE_QUEST_TYPE.ADViewCount, "", "", 1);
        return Answer(new znADViewPacket.ResponseData { isWatched = isWatched });
    }
}
