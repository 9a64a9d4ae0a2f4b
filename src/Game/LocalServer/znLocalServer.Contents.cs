namespace Wardens.Game;

/// <summary>What is done beside the road without a fight: sweeps, final rewards, the gauges of the stories.</summary>
public sealed partial class znLocalServer
{
    /// <summary>Gives the rewards for several wins of a cleared step without a fight.</summary>
    public znResultCode ContentsSweep(znContentsSweepPacket.RequestData data)
    {
        if (Find<znDataInfoContents>(data.info.param) is not { } row) return Refuse($"Server znDataInfoContents Error key{data.info.param}");
        if (db_contents.GetContentsClearInfo(row.type, row._key, data.info.sector) is not { } clear) return Refuse("ContentsClearInfoParam NULL");
        if (clear.grade < (int)znE_GRADE.SR && !znGameUtil.IsSwapRankIgnore(row.type)) return Refuse($"Swap isNot Ignore Rank but grade {clear.grade}");
        if (!Sweep(row.stage, data.info.sector, row._key, data.count, clear.grade, clear.count, znE_QUEST_TYPE.DungionClear,
            ("ClearCountByKey", $"{row._key}"), ("ClearCount", $"{row.type}"), ("ClearCount", ""), ("Clear", $"{row.type}"))) return znResultCode.FailedParameter;
        znAnalyticsManager.Instance.EventDataContentsMoppingClear($"{row.type}", $"{row._key}", data.count);
        return Answer(new znContentsSweepPacket.ResponseData { rewardList = battleRewards });
    }

    /// <summary>The same for the last step that was won in the trial.</summary>
    public znResultCode TrialSweep(znTrialSweepPacket2.RequestData data)
    {
        var trial = db_contents.trialInfo;
        if (Find<znDataInfoTrial>(data.info.param) is not { } row || row._key != trial.key || !trial.IsValid()) return Refuse($"Server znDataInfoTrial Error key{data.info.param}");
        return Sweep(row.stageKey, trial.step, row._key, data.count, 1, 0, znE_QUEST_TYPE.Trial, ("ClearCount", $"{row._key}"), ("ClearCount", ""))
            ? Answer(new znTrialSweepPacket2.ResponseData { rewardList = battleRewards }) : znResultCode.FailedParameter;
    }

    /// <summary>Tells how many entries for advertisements each dungeon has. Only a new day, or a higher VIP level, gives any back.</summary>
    public znResultCode ContentsADReset() => Answer(new znContentsADResetPacket.ResponseData { contentsInfoList = db_contents.contentsInfoList });

    /// <summary>A higher VIP level may bring more entries for advertisements.</summary>
    /// <param name="prevValue">What had been paid before.</param>
    public void CheckContentADCountInc(double prevValue, double currValue)
    {
        if (NewStep(znE_VIP_BENEFIT_TYPE.ContentPlayInc, prevValue, currValue) is not { } step) return;
        foreach (var group in db_contents.contentsInfoList) group.adAddCount = (int)step.value;
        db_contents.ResetADCount();
        ContentsADReset();
    }

    /// <summary>Gives the reward for all steps of a side quest, once.</summary>
    public znResultCode SubQuestFinalReward(znSubQuestFinalRewardPacket.RequestData data)
    {
        if (Find<znDataInfoSubQuest>(data.key) is not { } row || db_subquest.GetContentsInfo(row.type) is not { } group) return Refuse("SubQuest Group Not Find Error!!!");
        if (group.firstRewardList.Contains(row._key)) return Refuse("SubQuest FinalReward Already Get !!!");
        if (row.stageList.Count == 0 || !row.stageList.TrueForAll(step => group.GetClearInfo(row._key, step.index) is { grade: > 0 }))
            return Refuse($"SubQuest {row._key} is not finished");
        group.firstRewardList.Add(row._key);
        db_subquest.SaveFirstReward(group);
        var rewards = Need<znDataInfoReward>(row.finalRewardKey) is { } reward ? ProcessRewards([reward.GetInfoParam()], znLogReason.I_SubQuestFinalReward) : [];
        return Answer(new znSubQuestFinalRewardPacket.ResponseData { questKey = row._key, info = group, rewardList = rewards });
    }

    /// <summary>Fills the gauge of a story's last stage for tickets.</summary>
    public znResultCode StorySweep(znMilegeRewardGetPacket.RequestData data)
    {
        if (LastStage(data.storyStageKey) is not ({ isClear: true } story, var row, var character)) return Refuse("battleEnd Story StageData null");
        if (data.clearCount < 1 || data.clearCount > otherData.maxContentsSweepCount
            || !ConsumeGoods(znE_GOODS_TYPE.Stamina_Story, data.clearCount, znLogReason.D_StoryTicket))
            return Refuse("ticket Count is Over tan clearCount");
        story.count += data.clearCount;
        db_contents.SaveStory(db_contents.GetStoryGroupInfo(character)!);
        return Answer(new znMilegeRewardGetPacket.ResponseData { characterKey = character, index = row.index, count = story.count, sweepcount = data.clearCount });
    }

    /// <summary>Pays out a gauge that is full.</summary>
    public znResultCode StorMilegeRewardGet(znMilegeRewardGetPacket2.RequestData data)
    {
        if (LastStage(data.storyStageKey) is not (var story, { lastStageMileage: > 0 } row, var character)) return Refuse("battleEnd Story StageData null");
        if (!story.isExchage(row.lastStageMileage)) return Refuse($"The gauge of story stage {row._key} is not full");
        story.count -= row.lastStageMileage;
        db_contents.SaveStory(db_contents.GetStoryGroupInfo(character)!);
        return Answer(new znMilegeRewardGetPacket2.ResponseData
        {
            characterKey = character, index = row.index, count = story.count,
            rewardList = ProcessRewards(znGameUtil.DrawRewards(row.lastStageMileageReward), znLogReason.I_GetStoryMileageReward),
        });
    }

    /// <summary>The last stage of a story with its progress; none for any other stage.</summary>
    (znStoryInfoParam, znDataInfoStoryStage, int)? LastStage(int storyStageKey) =>
        Find<znDataInfoStoryStage>(storyStageKey) is { lastStage: true } row && row.FindThisStoryCharacter() is var character
            && db_contents.GetStoryInfo(character, row.index) is { } story
            ? (story, row, character) : null;

    /// <summary>Takes the price for wins without a fight, counts them and gives their rewards.</summary>
    bool Sweep(int stageKey, int sector, int param, int count, int grade, int clearCount, znE_QUEST_TYPE quest, params ReadOnlySpan<(string What, string Which)> counts)
    {
        var info = new znBattleInfoParam { bastionKey = stageKey, sector = sector, param = param };
        if (count > otherData.maxContentsSweepCount)
        {
            Log.Error($"Nobody sweeps {count} times at once");
            return false;
        }
        if (Need<znDataInfoStage>(stageKey) is not { } stage || znServerBattleProcessor.Create(this, stage)?.ContentsSweep(info, count) != true) return false;
        // A battle that was only swept cannot be ended.
        _battleProcessor = null;
        foreach (var (what, which) in counts) UpdateQuest(quest, what, which, count);
        battleRewards.Clear();
        db_battle.battleInfo.SetData(stageKey, 0, sector, param);
        BattleRewardProcess(grade, clearCount, count, znLogReason.I_BattleReward_ContentsSweep);
        return true;
    }
}
