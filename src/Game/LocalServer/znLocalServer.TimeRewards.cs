namespace Wardens.Game;

public sealed partial class znLocalServer
{
    /// <summary>Seconds for which the toll has gathered since a time, up to the longest time that counts.</summary>
    public double GetTimeRewardTime(long since) =>
        Math.Min(Math.Truncate(SecondsSince(since)), db_vip.vipParam.TimeRewardMaxTime);

    /// <summary>The toll for a number of seconds at the player's place on the road, including all bonuses.</summary>
    public List<znTimeRewardInfoParam> GetTimeRewardList(double seconds, znE_INVENTORY_REWARD_TYPE type = znE_INVENTORY_REWARD_TYPE.TimeReward)
    {
        if (seconds < 1 || Find<znDataInfoOfflineReward>(db_worldmap.stageClearInfo.clearIndex) is not { } rates) return [];
        var vip = db_vip.vipParam.Benefit(znE_VIP_BENEFIT_TYPE.TimeRewardRateInc) / 100 + 1;
        var more = 1 + Math.Max(GetCollectionBuffValue(znE_COLLECT_BUFF_TYPE.NormalTimeRewardInc), 0) + AccountBuffRate();
        // Rates are not exact. Rounding to a float first keeps a tiny error from costing a whole piece.
        return [.. from goods in znGameUtil.GetTimeRewardGoodsType(type)
            let count = (int)Math.Min((double)(float)(seconds * rates.GetRewardCount(goods) * vip * more), int.MaxValue)
            where count > 0
            select new znTimeRewardInfoParam
            {
                data = new(goods, count),
                atlasName = znGameUtil.CommonAtlas, iconName = znGameUtil.GetGoodsIcon(goods), key = (int)goods, count = count,
            }];
    }

    public znResultCode OfflineRewardInfo(znOfflineRewardInfoPacket.RequestData data) => Answer(new znOfflineRewardInfoPacket.ResponseData
    {
        deltaMinutes = SecondsSince(db_account.timeReward.timeRewardTakeitTime), list = GetOfflineReward(data.isTutoRun), type = data.type,
    });

    public znResultCode OfflineRewardGet(znOfflineRewardGetPacket.RequestData data)
    {
        var rewards = GetOfflineReward(data.isTutoRun);
        if (rewards.Count > 0) UpdateQuest(znE_QUEST_TYPE.TimeReward, "", "", 1);
        var given = ProcessRewards(rewards.ConvertAll(reward => reward.data));
        db_account.SaveTimeReward();
        return Answer(new znOfflineRewardGetPacket.ResponseData { list = given });
    }

    public znResultCode ImmediatelyOfflineRewardInfo() => Answer(new znImmediatelyOfflineRewardInfoPacket.ResponseData
    {
        list = GetTimeRewardList(otherData.immediatelyTimeRewardTime),
        buyCount = db_account.timeReward.buyCount, isFirstBuy = db_account.timeReward.firstBuyFree,
    });

    /// <summary>Gives an immediate reward. Only the very first takes no advertisement; it counts for the day as well.</summary>
    public znResultCode ImmediatelyOfflineRewardGet()
    {
        var state = db_account.timeReward;
        if (state.firstBuyFree && (!isADView || state.buyCount >= otherData.immediatelyTimeRewardBuyCount)) return Refuse("No immediate reward is left, or none was paid for");
        if (!state.firstBuyFree)
        {
            state.firstBuyFree = true;
            db_account.SaveTimeRewardFirstReward();
        }
        state.buyCount++;
        db_account.SaveTimeRewardBuyCount();
        var rewards = GetTimeRewardList(otherData.immediatelyTimeRewardTime);
        if (rewards.Count > 0) UpdateQuest(znE_QUEST_TYPE.TimeReward, "", "", 1);
        var given = ProcessRewards(rewards.ConvertAll(reward => reward.data), znLogReason.I_ImmediatelyOfflineReward);
        UpdateQuest(znE_QUEST_TYPE.ETC, "Get_Immediately_TimeReward", "", 1);
        ADView(false);
        return Answer(new znImmediatelyOfflineRewardGetPacket.ResponseData { list = given, buyCount = state.buyCount, firstBuyFree = state.firstBuyFree });
    }

    public znResultCode ImmediatelyOfflineRewardCountReset() => Answer(new znImmediatelyOfflineRewardResetPacket.ResponseData
    {
        buyCount = db_account.timeReward.buyCount, firstBuyFree = db_account.timeReward.firstBuyFree,
    });

    public znResultCode ImmediatelyOfflineRewardCountInit() => Answer(new znImmediatelyOfflineRewardCountInitPacket.ResponseData
    {
        buyCount = db_account.timeReward.buyCount, firstBuyFree = db_account.timeReward.firstBuyFree,
    });

    public znResultCode InventoryUseOfflineRewardInfo(znInventoryUseTimeRewardInfoPacket.RequestData data) =>
        Answer(new znInventoryUseTimeRewardInfoPacket.ResponseData { list = GetTimeRewardList(data.key * 60d * data.count, data.useType) });

    public znResultCode GetTimeRewardTime(znGetTimeRewardTimePacket.RequestData data) =>
        Answer(new znGetTimeRewardTimePacket.ResponseData { time = SecondsSince(db_account.timeReward.timeRewardTakeitTime), isUI = data.isUI });

    static double SecondsSince(long ticks) => TimeSpan.FromTicks(znGameUtil.GetServerTime().Ticks - ticks).TotalSeconds;

    /// <summary>What has gathered while the player was away. A tutorial finds at least what a minute brings, which is something from the first lamp on.</summary>
    List<znTimeRewardInfoParam> GetOfflineReward(bool isTutoRun)
    {
        var seconds = GetTimeRewardTime(db_account.timeReward.timeRewardTakeitTime);
        if (isTutoRun && IsGuidedTo(znE_QUEST_TYPE.TimeReward)) seconds = Math.Max(seconds, 60);
        return seconds < 1 ? [] : [.. GetTimeRewardList(seconds), .. znGameUtil.GetEventTimeRewardList(seconds)];
    }

    /// <summary>How much the buff for time rewards adds.</summary>
    float AccountBuffRate() => otherDataList.GetAccountBuffInfo(znE_ACCOUNT_BUFF_TYPE.TimeReward) is { } row
        && db_account.GetAccounBuffInfo(row.index) is { level: > 0 } buff ? row.GetValue(buff.level, buff.isBuyPlus) : 0;
}
