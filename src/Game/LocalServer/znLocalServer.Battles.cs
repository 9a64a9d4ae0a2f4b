namespace Wardens.Game;

public sealed partial class znLocalServer
{
    /// <summary>The running battle: its judge, its monsters, and the ids of all that have fallen, including summoned ones.</summary>
    znServerBattleProcessor? _battleProcessor;
    readonly znStageMobInfoParam stageMobInfo = new();
    readonly HashSet<ulong> _fallen = [];

    /// <summary>The result that the fallen have decided; None while the battle is open.</summary>
    znBattleEndReason _decision;

    /// <summary>The answer that the battle gets every second, kept for reuse.</summary>
    readonly znBattlePlayTimeUIPacket.ResponseData _playTime = new();

    /// <summary>Seconds that the battle has lasted, as the screen reported last.</summary>
    float _elapsedTime;

    /// <summary>The rewards of the battle: first those gathered so far, in the end those that were given.</summary>
    public List<znRewardInfoParam> battleRewards { get; } = [];

    /// <summary>Begins a battle and answers with its monsters. When it is refused, no battle is running.</summary>
    public znResultCode BattleStart(znBattleStartPacket.RequestData data)
    {
        _battleProcessor = null;
        if (Find<znDataInfoStage>(data.info.GetStageKey()) is not { } stage) return Refuse($"There is no stage {data.info.GetStageKey()}");
        if (znServerBattleProcessor.Create(this, stage) is not { } processor || !processor.BattleStart(data.info)) return znResultCode.FailedParameter;
        if (stage.GetSector(data.info.sector) is not { } sector) return Refuse($"BattleStart sector 에러 {stage._key} / {data.info.sector}");
        var mobs = GetMobList(sector);
        if (mobs.Count == 0) return Refuse($"Battle Start Mob count == 0: sector {sector._key}");

        var battle = db_battle.battleInfo;
        battle.SetData(data.info);
        battle.reason = znBattleEndReason.None;
        processor.SetClearInfo(stage.type, mobs);
        stageMobInfo.Clear();
        stageMobInfo.mobList.AddRange(mobs);
        stageMobInfo.clearCount = processor.battleClearInfo.clearCount;
        _battleProcessor = processor;
        (_elapsedTime, _decision) = (0, znBattleEndReason.None);
        _fallen.Clear();
        battleRewards.Clear();
        return Answer(new znBattleStartPacket.ResponseData { info = battle, stageMobInfo = stageMobInfo });
    }

    public znResultCode SetElapsedTime(znBattleElapsedTimeSetPacket.RequestData data)
    {
        _elapsedTime = data.elapsedTime;
        return znResultCode.Success;
    }

    /// <summary>Notes how long the battle lasts, and tells the grade that it would have now.</summary>
    public znResultCode SetBattlePlayTime(znBattlePlayTimeUIPacket.RequestData data)
    {
        _elapsedTime = data.elapsedTime;
        if (_battleProcessor is not { } processor) return Refuse("No battle runs");
        (_playTime.grade, _playTime.isEnd) = (data.isTimeGrade ? processor.GetBattleScore(data.param) : -1, data.isEnd);
        return Answer(_playTime);
    }

    /// <summary>Tells the grade that the battle would have now.</summary>
    public znResultCode RealTimeGrade(znBattleRealTimeGradePacket.RequestData data) => _battleProcessor is not { } processor ? Refuse("No battle runs")
        : Answer(new znBattleRealTimeGradePacket.ResponseData { grade = processor.GetBattleScore(data.param) });

    /// <summary>Counts a fallen monster once. Answers with what flies out of it, and whether its fall decides the battle.</summary>
    public znResultCode BattleKillMob(znBattleKillMobPacket.RequestData data)
    {
        if (_battleProcessor is not { } processor || (db_battle.battleInfo.reason, _decision) != default) return Refuse($"{data.uid} has fallen while no battle runs");
        var mob = stageMobInfo.GetMobInfo(data.uid);
        if (mob is null && !stageMobInfo.mobList.Exists(caller => caller.data!.canSummon)) return Refuse($"Nobody can have called {data.uid}");
        if (!_fallen.Add(data.uid)) return Refuse($"{data.uid} has fallen before");
        _decision = processor.KillMobProcess(mob);
        var drop = otherDataList.GetKillMobReward(processor.battleClearInfo.type, mob?.data!.characterType ?? znCharacterType.Count, isSpawn: mob is null);
        return Answer(new znBattleKillMobPacket.ResponseData
        {
            uid = data.uid, reason = _decision, count = processor.battleClearInfo.count, dropItems = drop is var (icon, count) ? new() { icon = icon, count = count } : null,
        });
    }

    /// <summary>Ends the battle, once: judges it, takes its price, and gives what a win gives.</summary>
    public znResultCode BattleEndReq(znBattleEndPacket.RequestData data)
    {
        var battle = db_battle.battleInfo;
        if (_battleProcessor is not { } processor || battle.reason != znBattleEndReason.None) return Refuse("No battle runs that could end");
        // The screen itself may report that time is up or the captain has died.
        // It may also report a victory in the first battle, and for the makers of the game in any. Every other end must follow from who has fallen.
        var isOwnEnd = data.reason is znBattleEndReason.TimeOver or znBattleEndReason.AllDead
            || data.reason == znBattleEndReason.Clear && (db_battle.isTutorialBattle && battle.IsMissionStage || znAccountManager.Instance.isAdmin);
        if (!isOwnEnd && (data.reason == default || data.reason != _decision)) return Refuse($"A battle cannot end by {data.reason}");
        var answer = new znBattleEndPacket.ResponseData
        {
            info = battle, grade = 1, param = 1, clearTime = data.clearTime,
            count = processor.battleClearInfo.count, rewardList = battleRewards,
        };
        battle.reason = processor.GetBattleEndReason(data.reason);
        // After a defeat the line is checked before the next battle; a win ends that.
        znGlobalObject.SaveBattleFail(battle.reason != znBattleEndReason.Clear);
        if (battle.reason != znBattleEndReason.Clear) return Answer(answer);

        // If the player cannot pay, the win is not saved, so that he can still get the reward for a first win later.
        var isPaid = processor.isPaidFirst && processor.ConsumTicket(battle, 1);
        if (isPaid || !processor.isPaidFirst) processor.BattleEnd(data, answer);
        if (isPaid || !processor.isPaidFirst && processor.ConsumTicket(battle, 1))
        {
            ItemLog.Add($"{processor.battleClearInfo.type}", battle.GetStageKey(), battle.sector, 0, znLogReason.I_EndBattle);
            BattleRewardProcess(answer.grade, (int)answer.param, 1, znLogReason.I_BattleClearReward);
        }
        return Answer(answer);
    }

    /// <summary>Leaves the battle and tells where the player goes on.</summary>
    public znResultCode BattleExit(znBattleExitPacket.RequestData data)
    {
        _battleProcessor = null;
        return Answer(new znBattleExitPacket.ResponseData { info = db_battle.battleInfo, isTutorial = db_battle.isTutorialBattle, guideType = data.guideType });
    }

    /// <summary>Notes that the dialogue before a battle on the road was shown, so that a second try skips it.</summary>
    public znResultCode BattleFirstDialogueDone()
    {
        db_worldmap.stageClearInfo.isShowDialog = true;
        db_worldmap.SaveStageClearInfo();
        return Answer(new znBattleFirstDialogueDonePacket.ResponseData());
    }

    /// <summary>The same for the dialogue after it.</summary>
    public znResultCode BattleEndDialogueDone()
    {
        db_worldmap.stageClearInfo.isShowDialogEnd = true;
        db_worldmap.SaveStageClearInfo();
        return Answer(new znBattleEndDialogueDonePacket.ResponseData());
    }

    /// <summary>The same for the dialogue of a dungeon.</summary>
    public znResultCode ContentsFirstDialogueDone(znContentsFirstDialogueDonePacket.RequestData data)
    {
        if (db_contents.GetContentsInfo(data.eType) is not { } group || group.GetContentsInfo(data.contentsKey) is not { } contents)
            return Refuse($"There is no dungeon {data.eType} {data.contentsKey}");
        contents.isDialogueDone = true;
        db_contents.Save(group);
        return Answer(new znContentsFirstDialogueDonePacket.ResponseData { isDialogueDone = true, eType = data.eType, contentsKey = data.contentsKey });
    }

    /// <summary>Counts a play of a story's last stage.</summary>
    public void StoryCountSet(int storyStageKey)
    {
        if (Need<znDataInfoStoryStage>(storyStageKey) is not { } row) return;
        var (character, count) = (row.FindThisStoryCharacter(), 0f);
        if (row.lastStage && db_contents.GetStoryInfo(character, row.index) is { } story)
        {
            count = ++story.count;
            db_contents.SaveStory(db_contents.GetStoryGroupInfo(character)!);
        }
        Answer(new znStoryCountSetPacket.ResponseData { characterKey = character, index = row.index, count = count });
    }

    /// <summary>Notes that a stage of a story was won.</summary>
    public void StoryClearSet(int storyStageKey)
    {
        if (Need<znDataInfoStoryStage>(storyStageKey) is not { } row || row.FindThisStoryCharacter() is var character
            && db_contents.GetStoryInfo(character, row.index) is not { } story) return;
        story.isClear = true;
        db_contents.SaveStory(db_contents.GetStoryGroupInfo(character)!);
        Answer(new znStoryClearSetPacket.ResponseData { characterKey = character, index = row.index, isClear = true });
    }

    /// <summary>Draws the rewards of the battle's sector, and gives them together with those gathered before.</summary>
    /// <param name="clearGrade">How well the battle went.</param>
    /// <param name="clearCount">How many fell.</param>
    /// <param name="rewardCount">How many battles it stands for.</param>
    public void BattleRewardProcess(int clearGrade, int clearCount, int rewardCount, znLogReason log)
    {
        var battle = db_battle.battleInfo;
        if (battle.GetStage() is not { } stage || stage.GetSector(battle.sector) is not { } sector)
        {
            Log.Error($"Stage Data 에러 키{battle.GetStageKey()}, SectorIndex {battle.sector}");
            return;
        }
        var times = stage.type switch
        {
            znE_STAGE_TYPE.Contents_Gold => clearCount,
            znE_STAGE_TYPE.Ranking_Damage => clearGrade,
            znE_STAGE_TYPE.Contents_InfiniteKill when otherData.infiniteKillEventDiv is >= 1 and var step && clearCount >= step =>
                (clearCount < otherData.infiniteKillEventMaxCount ? clearCount : otherData.infiniteKillEventMaxCount) / step,
            _ => 1,
        };
        // Some goods come once, however far the player got.
        var steady = otherDataList.GetDungeonConstGoodsTypeInfo(stage.type)?.dataList.ToDictionary(type => (int)type, type => Gathered((int)type)?.count ?? 0) ?? [];
        for (var i = 0; i < rewardCount * sector.rewardCount; i++)
            foreach (var row in znDataInfoRewardGroup.Roll(sector.rewardKey)) Add(row, times);
        if (steady.Count > 0)
            foreach (var row in znDataInfoRewardGroup.Roll(sector.rewardKey).Where(row => row.type == znRewardType.Goods && steady.ContainsKey(row.value)))
                (Gathered(row.value) ?? Add(row, 1)).pCount = (steady[row.value] + row.count) * rewardCount;
        battleRewards.ReplaceWith(ProcessRewards(battleRewards, log));

        znRewardInfoParam? Gathered(int goods) => battleRewards.Find(reward => reward.pType == znRewardType.Goods && reward.value == goods);

        znRewardInfoParam Add(znDataInfoReward row, int times)
        {
            if (row.type != znRewardType.Goods || Gathered(row.value) is not { } reward)
            {
                battleRewards.Add(reward = row.GetInfoParam());
                reward.pCount = 0;
            }
            reward.pCount += row.count * times;
            return reward;
        }
    }

    /// <summary>The fraction of the battle's time that is left, multiplied by multiVal.</summary>
    public float CheckBattlePlayTime(float multiVal) => db_battle.isTutorialBattle ? 1
        : db_battle.battleInfo.GetStage() is { playTime: > 0 and var playTime } ? Math.Max(1 - _elapsedTime / playTime, 0) * multiVal : 0;

    /// <summary>Makes the monsters of a sector's groups, each with an id of its own.</summary>
    static List<znSpawnMobInfoParam> GetMobList(znDataInfoSector sector)
    {
        var mobs = new List<znSpawnMobInfoParam>();
        foreach (var spawn in sector.groupList.SelectMany(group => group.dataList))
            for (var i = 0; i < spawn.count && Need<znDataInfoCharacter>(spawn.characterKey) is { } row; i++)
                mobs.Add(new()
                {
                    key = spawn.characterKey, uid = znDB_Account.GetUID(uid => mobs.Exists(mob => mob.uid == uid)), data = row,
                    setAttribute = sector.AttributeOf(spawn.attribute),
                });
        return mobs;
    }
}
