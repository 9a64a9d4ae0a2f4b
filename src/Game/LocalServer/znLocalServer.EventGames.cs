/*
 * Pays the rewards of events and runs their three games: a wheel, a board of cards and a game of
 * timing. A request finds its running record through GetRunningEvent or GetGame, checks everything
 * that could refuse it, and only then takes the price and changes the record. Rewards go through
 * ProcessRewards, SaveEvent stores the record, and EventInfos sends the new state ahead of the
 * request's own answer. The isGetReward marks on the record keep a step or card from paying twice.
 * SendUntaken uses the same marks but delivers by letter.
 */
namespace Wardens.Game;

public sealed partial class znLocalServer
{
    /// <summary>How often the pointer is stopped in a game of timing.</summary>
    public const int TimingCatches = 5;

    /// <summary>Gives the rewards of an event's steps that were reached; key 0 stands for its last reward.</summary>
    public znResultCode GetEventRewards(znEventGetRewardPacket.RequestData data)
    {
        // Needs both the player's running record, which holds the marks, and the table row, which
        // holds the rewards.
        if (GetRunningEvent(data.eventKey) is not { } info || Find<znDataInfoEvent>(data.eventKey) is not { } row) return Refuse($"There is no event {data.eventKey} to pay");
        var (reached, rewards) = (Progress(info), new List<znRewardInfoParam>());
        // A key that is unknown, already paid or not yet reached is passed over, so the other keys
        // of the same request still pay.
        foreach (var key in data.itemKeys.Distinct())
            if (key <= 0) ClaimLast(info, row, rewards);
            else if (info.rewardList.Find(entry => entry.key == key) is { isGetReward: false } entry
                && row.rewardList.Find(step => step._key == key) is { } step && IsReached(info, step))
            {
                znGameUtil.ConvertRewardInfoParam(step.GetReward(), rewards);
                entry.isGetReward = true;
                // The share of the step that was reached, such as 1.5 for 15 points at a step of
                // 10. A step with value 0 reports 0 instead of dividing by it.
                znAnalyticsManager.Instance.EventDataEventAttend(row.GetName(), $"{row._key}", step.value > 0 ? (float)(reached / step.value) : 0);
            }
        // Comes before the saving: with no reward collected, the request ends without a new state
        // being sent.
        if (rewards.Count == 0) return Refuse($"The event {data.eventKey} has nothing to give for {string.Join(", ", data.itemKeys)}");
        if (row.type == znE_EVENT_UI_TYPE.UIType4) znAnalyticsManager.Instance.EventDataAttendCheck("UIEvent", (int)reached);
        rewards = ProcessRewards(rewards, data.itemKeys.Count > 1 ? znLogReason.I_EventRewardAll : znLogReason.I_EventReward);
        SaveEvent(info);
        // Only game records report here, with their pointValue as the amount and the event's key
        // as the target.
        if (info is znEventInfoParam_Server_3 game) UpdateQuest(znE_QUEST_TYPE.Event, "", $"{game.key}", game.pointValue);
        EventInfos();
        return Answer(new znEventGetRewardPacket.ResponseData { eventKey = data.eventKey, rewardList = rewards });
    }

    /// <summary>Sends by letter what was earned in an event and never taken, before the event ends or begins anew. Coins that end with it are left out.</summary>
    public void SendUntaken(znSavedEvent info)
    {
        // Does not ask IsVailed as GetRunningEvent does, so a record that is refused there can
        // still be settled here.
        if (Find<znDataInfoEvent>(info.key) is not { isOpen: true } row) return;
        var rewards = new List<znRewardInfoParam>();
        // Events with days are settled quest by quest, as ClaimLast passes them over.
        if (info is znEventInfoParam_Server_2 days)
            foreach (var quest in OpenDays(days).SelectMany(day => day._questInfoList)) Claim(quest, rewards);
        ClaimLast(info, row, rewards);
        foreach (var step in row.rewardList)
        {
            // Sets the same marks as GetEventRewards, so what was taken there is not sent again.
            // The marks are set on the record in memory; SaveEvent is not called here.
            if (info.rewardList.Find(entry => entry.key == step._key) is not { isGetReward: false } entry || !IsReached(info, step)) continue;
            znGameUtil.ConvertRewardInfoParam(step.GetReward(), rewards);
            entry.isGetReward = true;
        }
        var coins = EndedCoins();
        // Runs after all claims, so it covers coins from quests, the last reward and steps alike.
        // If nothing else was earned, no letter is sent.
        rewards.RemoveAll(reward => reward.pType == znRewardType.Goods && coins.Contains((znE_GOODS_TYPE)reward.pValue));
        if (rewards.Count == 0) return;
        var message = znGameText.GetText("GT_Event_Letter");
        PostAdd(znGameUtil.CollectReward(rewards).Select(reward => znGameUtil.PostAdd(row.GetName(), message, 0, reward)), 0);
    }

    /// <summary>Spins the wheel of an event: a token brings a prize, and the next spin has to wait.</summary>
    public znResultCode GetEventRouletteReward(znEventRouletteRewardPacket3.RequestData data)
    {
        // The prizes of the wheel are those in the first row of the event's rewardList. A spin
        // that is not possible is answered with isSuccess false and stopIndex -1, not with Refuse.
        if (GetGame(data.eventKey, znE_EVENT_UI_TYPE.UIType7) is not { } info || Find<znDataInfoEvent>(data.eventKey)?.rewardList is not [var prizes, ..] || !CanSpin(info))
            return Answer(new znEventRouletteRewardPacket3.ResponseData { eventKey = data.eventKey, stopIndex = -1, isSuccess = false });
        var (rewards, index) = (new List<znRewardInfoParam>(), -1);
        // The draw also sets index, the position of the prize, which is sent as stopIndex so that
        // the wheel halts at what was won.
        znGameUtil.GetRewardAndIndexByPacageRate(prizes.reward, rewards, ref index);
        (info.actionTick, info.tokenCount) = (znGameUtil.GetServerTime().Ticks, info.tokenCount - 1);
        // By now the token is spent and the time of the spin is noted on the record; SaveEvent
        // stores both together.
        rewards = ProcessRewards(rewards, znLogReason.I_EventRouletteReward);
        SaveEvent(info);
        EventInfos();
        return Answer(new znEventRouletteRewardPacket3.ResponseData { eventKey = data.eventKey, rewardList = rewards, stopIndex = index, isSuccess = true });
    }

    /// <summary>Deals a board of cards, or opens one of them.</summary>
    public znResultCode GetEventLotteryVer_01(znEventRouletteRewardPacket2.RequestData data)
    {
        if (GetGame(data.eventKey, znE_EVENT_UI_TYPE.UIType10) is not { } info || Find<znDataInfoEvent>(data.eventKey) is not { rewardList.Count: > 0 })
            return Refuse("Server EventInfo Invalid");
        // Only a value below znE_GOODS_TYPE.Count names a good that can be paid with; the pattern
        // binds it to coin when it passes.
        if (otherData.lotteryEventCostGoods is not (< znE_GOODS_TYPE.Count and var coin)) return Refuse("Nobody can pay for the game");
        return data.newGame ? DealCards(info, coin) : OpenCard(info, coin, data.selectIndex);
    }

    /// <summary>Gives the prize of a game of timing, by the score that the player has reached.</summary>
    public znResultCode GetEventTimingClick(znEventRouletteRewardPacket.RequestData data)
    {
        if (GetGame(data.eventKey, znE_EVENT_UI_TYPE.UIType9) is not { } info) return Refuse("Server EventInfo Invalid");
        // The score comes with the request, so it is compared with the sums that the catches can
        // really give.
        if (!IsTimingScore(data.TotalScore)) return Refuse($"Nobody reaches {data.TotalScore} with {TimingCatches} catches");
        if (otherData.timingEventCostGoods is not (< znE_GOODS_TYPE.Count and var coin)) return Refuse("Nobody can pay for the game");
        var prizes = new List<znDataInfoEventRewardGroup>();
        znDataInfoEventRewardGroup.GetRewardList(data.eventKey, prizes);
        // Takes the first threshold that the score meets, which needs a list that runs from high
        // to low. With thresholds 50, 30 and 10, a score of 35 gives place 1, the second prize. A
        // score of 5 meets none and gets the last prize. Without any prizes the index is -1, and
        // the request is refused.
        var place = otherDataList.timingSocreIndexList.FindIndex(score => data.TotalScore >= score);
        if (prizes.ElementAtOrDefault(place < 0 ? prizes.Count - 1 : place)?.GetRewardFirst() is not { } prize)
            return Refuse($"The game {data.eventKey} has no prize for {data.TotalScore}");
        // The coin is taken only once the prize is known, so a game without a fitting prize costs
        // nothing.
        if (!ConsumeGoods(coin, 1, znLogReason.D_TimingEventPlay)) return Refuse($"The player has no {coin}");
        // Counts the games played; Progress measures the event's steps by this number.
        info.pointValue++;
        var rewards = ProcessRewards([prize.GetInfoParam()], znLogReason.I_EventReward_Timing);
        SaveEvent(info);
        EventInfos();
        return Answer(new znEventRouletteRewardPacket.ResponseData { eventKey = data.eventKey, rewardList = rewards });
    }

    /// <summary>The first board is free. A new one can be had when all draws of the old one are used up.</summary>
    znResultCode DealCards(znEventInfoParam_Server_3 info, znE_GOODS_TYPE coin)
    {
        var cards = new List<znDataInfoEventRewardGroup>();
        znDataInfoEventRewardGroup.GetRewardList(info.key, cards);
        if (cards.Count == 0) return Refuse($"The event {info.key} has no cards");
        // An empty list means that no board was dealt yet. That first one skips the price and also
        // leaves pointValue unchanged.
        if (info.LotteryrewardList.Count > 0)
        {
            if (Drawn(info) < otherData.lotteryChangeMinimunCount) return Refuse("The board has cards left");
            if (!ConsumeGoods(coin, otherData.lotteryEventRefreshCost, znLogReason.D_LotteryEventRefresh)) return Refuse($"The player has too few {coin}");
            info.pointValue++;
        }
        // Must come before SetLotteryReward, or the board would be built from the cards in the
        // order of the table.
        znGameUtil.Shuffle(cards);
        info.SetLotteryReward(cards, otherData.lotteryEventRewardCount);
        SaveEvent(info);
        EventInfos();
        return Answer(new znEventRouletteRewardPacket2.ResponseData { eventKey = info.key, seletIndex = -1 });
    }

    znResultCode OpenCard(znEventInfoParam_Server_3 info, znE_GOODS_TYPE coin, int index)
    {
        // An index outside the board, negative ones included, yields null and is refused like an
        // open card. The limit on draws is the one that DealCards asks for: if it is 3, three
        // cards can be opened, and then only a new board helps.
        if (info.LotteryrewardList.ElementAtOrDefault(index) is not { isGetReward: false } card || Drawn(info) >= otherData.lotteryChangeMinimunCount)
            return Refuse($"There is no card {index} to open");
        // Looks up the prize before the payment, so a card whose row is missing from the table
        // costs nothing.
        if (Find<znDataInfoEventRewardGroup>(card.key)?.GetReward() is not { Count: > 0 } drawn) return Refuse($"The card {card.key} has gone");
        if (!ConsumeGoods(coin, otherData.lotteryEventCost, znLogReason.D_LotteryEventGacha)) return Refuse($"The player has too few {coin}");
        card.isGetReward = true;
        var rewards = new List<znRewardInfoParam>();
        znGameUtil.ConvertRewardInfoParam(drawn, rewards);
        rewards = ProcessRewards(rewards, znLogReason.I_EventReward_Lottery_ver1);
        SaveEvent(info);
        EventInfos();
        return Answer(new znEventRouletteRewardPacket2.ResponseData { eventKey = info.key, seletIndex = index, rewardList = rewards });
    }

    static int Drawn(znEventInfoParam_Server_3 info) => info.LotteryrewardList.Count(card => card.isGetReward);

    /// <summary>
    /// An actionTick of 0 means that the wheel was not spun yet, so there is no wait. With a
    /// rouletteUseTime of 30, a spin at 12:00 allows the next from 12:30 on, that minute included.
    /// </summary>
    static bool CanSpin(znEventInfoParam_Server_3 info) =>
        info.tokenCount > 0 && (info.actionTick == 0 || new DateTime(info.actionTick).AddMinutes(otherData.rouletteUseTime) <= znGameUtil.GetServerTime());

    /// <summary>True for a score that can be reached in one game. It never falls below zero.</summary>
    static bool IsTimingScore(int total)
    {
        // Holds all totals that are possible after each catch. With -1 for a miss, 1 for good and
        // 2 for great, the first catch gives 0, 1 and 2, since -1 is raised to 0, and the second
        // gives 0 to 4. Raising after each catch matters: a miss at zero takes nothing from later
        // catches. Being a set, it keeps equal totals once.
        var sums = new HashSet<int> { 0 };
        for (var caught = 0; caught < TimingCatches; caught++)
            sums = [.. sums.SelectMany(sum => (int[])[sum + otherData.timingEventScore_Miss, sum + otherData.timingEventScore_Good, sum + otherData.timingEventScore_Great])
                .Select(sum => Math.Max(sum, 0))];
        return sums.Contains(total);
    }

    /// <summary>Gives what the quest of an event itself pays, once.</summary>
    static void ClaimLast(znSavedEvent info, znDataInfoEvent row, List<znRewardInfoParam> rewards)
    {
        // Leaves the list and the mark alone when the event has days, was paid, is not complete or
        // has no reward in its row, so callers may call it without checking first.
        if (info is not znEventInfoParam_Server { isGetReward: false } quest || info is znEventInfoParam_Server_2
            || !quest._questInfo.IsComplete() || row.GetReward() is not { } reward) return;
        rewards.Add(reward.GetInfoParam());
        info.isGetReward = true;
    }

    /// <summary>What the steps of an event are measured by.</summary>
    static double Progress(znSavedEvent info) => info switch
    {
        znEventInfoParam_Server_2 days => days.GetCurrPoint(),
        znEventInfoParam_Server_3 game => game.pointValue,
        znEventInfoParam_Server followed => followed._questInfo.value,
        _ => 0,
    };

    /// <summary>True when a step was reached: by the number of collected things where it asks for some, else by the event's progress.</summary>
    static bool IsReached(znSavedEvent info, znDataInfoEventReward step) =>
        (step.paramList.Count > 0 && info is znEventInfoParam_Server followed && znQuestItemData.Create(followed._questInfo) is { } quest
            ? step.paramList.Count(quest.IsComplete) : Progress(info)) >= step.value;

    /// <summary>
    /// Looks among the events with a quest first, then among the others. The record must be valid
    /// and its table row open, else the result is null.
    /// </summary>
    znSavedEvent? GetRunningEvent(int key)
    {
        var events = db_account.eventInfo;
        var info = (znSavedEvent?)events.GetEventInfo(key) ?? events.GetEventInfo_NonQuest(key);
        return info?.IsVailed() == true && Find<znDataInfoEvent>(key) is { isOpen: true } ? info : null;
    }

    /// <summary>
    /// A wrong type of event, one that is not running and a record of another class all give null,
    /// so callers need a single check.
    /// </summary>
    znEventInfoParam_Server_3? GetGame(int key, znE_EVENT_UI_TYPE type) => Find<znDataInfoEvent>(key)?.type == type ? GetRunningEvent(key) as znEventInfoParam_Server_3 : null;

    /// <summary>
    /// The class of the record picks the overload that stores it. Records with days are tested
    /// before znEventInfoParam_Server, and a class other than these three would fail in the last
    /// cast.
    /// </summary>
    void SaveEvent(znSavedEvent info)
    {
        if (info is znEventInfoParam_Server_2 days) db_account.SaveEventInfo(days);
        else if (info is znEventInfoParam_Server followed) db_account.SaveEventInfo(followed);
        else db_account.SaveEventInfo((znEventInfoParam_Server_3)info);
    }
}
