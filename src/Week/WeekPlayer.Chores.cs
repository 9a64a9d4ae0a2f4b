namespace Wardens.Week;

public sealed partial class WeekPlayer
{
    /// <summary>Seconds for a click and a look, for a new feature, and for a lesson.</summary>
    const double ClickSeconds = 8, FeatureSeconds = 15, LessonSeconds = 60;

    readonly HashSet<Place> _lostSteps = [];
    int _requests;

    /// <summary>Takes the guide's rewards, and does the lesson with which its next step begins.</summary>
    void Claim()
    {
        while (Player.guideQuestInfo.AvailableReward())
        {
            znGuideQuestRewardPacket.Request();
            game.Tidy();
            var hasLesson = Player.guideQuestInfo.data is { tutorial.Length: > 0 };
            if (hasLesson) znGuideQuestTutorialPacket.Request();
            Spend(ClickSeconds + (hasLesson ? LessonSeconds : FeatureSeconds));
        }
    }

    /// <summary>Looks at screens that the guide asks for, and answers requests.</summary>
    void DoChores()
    {
        if (Player.guideQuestInfo is { data: { } quest } guide && !guide.IsComplete())
        {
            if (quest.type == znE_QUEST_TYPE.OpenUI)
            {
                znGuideQuestInfoPacket.Request(quest.type, quest.subType, quest.subType2, 1);
                Spend(FeatureSeconds);
            }
            if (quest is { type: znE_QUEST_TYPE.ETC, subType: "AccountBuff_Active" })
            {
                znAccountBuffInfosPacket.Request(1);
                Spend(ClickSeconds);
            }
            if (quest.type == znE_QUEST_TYPE.TimeReward)
            {
                Spend(300);
                TakeToll();
            }
        }
        if (IsOpen("Request")) AnswerRequests();
    }

    void TakeToll()
    {
        znOfflineRewardGetPacket.Request();
        game.Tidy();
        Spend(ClickSeconds);
    }

    /// <summary>Takes the gift of the night book and the rewards of completed quests.</summary>
    void TakeDailies()
    {
        if (IsOpen("Attendance") && !Player.isAttendance) znAttendanceRwardPacket.Request();
        foreach (var group in Player.questGroupInfos)
            if (group.infoList.Exists(quest => quest.IsComplete() && !quest.IsGetReward())) znQuestRewardAllPacket.Request(group.type);
        game.Tidy();
    }

    /// <summary>Takes the gifts that make him noticeably stronger, and spends the wax of the trial.</summary>
    void TakeGifts()
    {
        // For the tasks of "Seven nights".
        foreach (var nights in Player.eventInfo.OfType<znEventQuestProgress>().ToList())
            for (var night = 0; night < nights.openDays; night++)
                if (nights.questInfosList[night].questInfoList.Exists(quest => quest.IsComplete() && !quest.IsGetReward())) znEventQuestRewardAllPacket.Request(nights.key, night);
        // For many draws.
        foreach (var package in All<znDataInfoShopPackage>())
            if (znGameUtil.GetAvailableGachaLevelRewardList(package._key) is { Count: > 0 } levels) znShopGachaLevelRewardPacket.Request(package._key, levels);
        // For wardens who belong together.
        foreach (var relation in Player.relation)
            for (var level = 0; level < relation.data!.collectBuff.Count; level++)
                if (znRelationAlarmCheck.CheckAvailable(relation, level)) znRelationActivatePacket.Request(relation.key, level);
        // One piece of each product that he can pay.
        if (Find<znDataInfoTrial>(Player.trialInfo.key) is { } season)
            foreach (var product in ((int[])[season.specialShopKey, season.normalShopKey]).SelectMany(shelf => Find<znDataInfoShopPackage>(shelf)!.dataList))
                if (Held(znE_GOODS_TYPE.TrialPoint) >= product.buyValue && Player.GetShopContentsInfo(product._key) is not { buyCount: < 1 })
                    znShopPurchasePacket.Request(product._key, (int)product.getType, 1);
        // All purses and boxes in the bag, but no letter that lets him choose a warden.
        foreach (var item in Player.inventory.Where(item => item.data!.rewardType != znE_INVENTORY_REWARD_TYPE.LeaderSelect).ToList())
            znInventoryUsePacket.Request(item.key, (int)item.count, 0);
        game.Tidy();
        Spend(LookSeconds);
    }

    /// <summary>Completes the requests whose wardens are back, and sends others out.</summary>
    void AnswerRequests()
    {
        for (var i = 0; i < Player.requestInfo.infoList.Count; i++)
        {
            var request = Player.requestInfo.infoList[i];
            if (request.state == znRequestState.Proceeding && request.endTicks <= znGameUtil.GetServerTime().Ticks)
            {
                znRequestDonePacket.Request(i, isAD: false);
                Spend(ClickSeconds);
            }
            if (_requests > 0 && Player.requestInfo.infoList[i] is { state: znRequestState.Common } open && Staff(open) is { } staff)
            {
                _requests--;
                znRequestStartPacket.Request(i, staff);
                Spend(ClickSeconds);
            }
        }
    }

    /// <summary>The wardens who suit the request best; null if they do not meet its conditions.</summary>
    static List<int>? Staff(znRequestInfoParam request)
    {
        var (staff, free, check) = (new List<int>(), new List<znCharacterInfo>(), new znRequestCondtionCheckInfoParam());
        while (staff.Count < request.requireLeaderCount)
        {
            znGameUtil.GetUsableRequestLeaderList(staff, free);
            if (free.MaxBy(leader => znGameUtil.GetRequestConditionValue(request, leader, staff.Count == 0 ? null : check)) is not { } best) return null;
            znGameUtil.UpdateRequestCondition(request, best, check);
            staff.Add(best.key);
        }
        return check.isSatisfied ? staff : null;
    }
}
