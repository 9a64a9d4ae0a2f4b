namespace Wardens.Game;

public sealed partial class znLocalServer
{
    /// <summary>Raises a warden that has a place in the level sync. Those without one follow the lowest place.</summary>
    public znResultCode LeaderLevelUp(znLeaderLevelUpPacket.RequestData data)
    {
        if (GetOwnLeader(data.key) is not { } leader || db_leader.levelSyncInfo.GetItemByLeaderKey(data.key) is not { } slot) return Refuse("Server LeaderLevelup 에러!");
        if (data.addLevel < 1 || data.addLevel > otherData.leaderMaxLevel - slot.level) return Refuse("Server Leader Level 에러!");
        if (!ConsumeGoods(znE_GOODS_TYPE.KExp, znGrowthFormula.GetLeaderLevelUpGoods(slot.level, data.addLevel)))
            return Refuse("Server LeaderLevelup goods 에러!");
        return Drill(leader, slot, data.addLevel);
    }

    /// <summary>Raises a place of the level sync together with its warden, and the wardens who follow the lowest place.</summary>
    znResultCode Drill(znCharacterInfoParam leader, znLeaderLevelSyncInfoItemParam slot, int levels)
    {
        var sync = db_leader.levelSyncInfo;
        slot.level += levels;
        db_leader.Save(slot);

        var before = leader.level;
        List<znCharacterInfoParam> raised = [leader, .. db_leader.wardensList.Where(other => other.level > 0 && other.level < sync.minLevel && !sync.HasLeader(other.key))];
        foreach (var one in raised)
        {
            var last = one.level;
            SyncLevel(one);
            znAnalyticsManager.Instance.EventDataLeaderLevelUp(last, one.level);
        }
        UpdateQuest(znE_QUEST_TYPE.Leader, "TotalLevel", "", 0);
        UpdateQuest(znE_QUEST_TYPE.Leader, "LevelUpCount", "", levels);
        var opened = otherDataList.leaderSkillOpenCondition
            .Where(skill => skill.level > before && skill.level <= leader.level && skill.reinforce <= leader.reinforce).MinBy(skill => skill.level);
        return Answer(new znLeaderLevelUpPacket.ResponseData { leaderList = raised, levelSync = slot, goodsInfo = db_account.goodsInfo, openSlotIndex = opened?.index ?? -1 });
    }

    /// <summary>Raises a warden's rank by one.</summary>
    public znResultCode LeaderGradeUp(znLeaderGradeUpPacket.RequestData data) => GradeUp([data.key], 1) is [var leader]
        ? Answer(new znLeaderGradeUpPacket.ResponseData { key = leader.key, reinforce = leader.reinforce })
        : Refuse("Server LeaderGradeUp 에러!");

    /// <summary>Raises the ranks of wardens as far as their stones reach.</summary>
    public znResultCode LeaderGradeUpAll(znLeaderGradeUpAllPacket.RequestData data) => GradeUp(data.keys, int.MaxValue) is { Count: > 0 } leaders
        ? Answer(new znLeaderGradeUpAllPacket.ResponseData { leaderList = leaders })
        : Refuse("Server LeaderGradeUp 에러!");

    /// <summary>Takes a warden back to the first level, without its rune.</summary>
    public znResultCode LeaderReset(znLeaderResetPacket.RequestData data)
    {
        if (GetOwnLeader(data.key) is not { } leader) return Refuse("Server LeaderReset 에러!");
        if (!ConsumeGoods(znE_GOODS_TYPE.Crystal, otherData.leaderResetCost, znLogReason.D_ResetLeader)) return Refuse("Server Goods 에러!");
        var rune = RuneAllClear(leader.runeEquipInfo);
        (leader.level, leader.runeEquipInfo) = (1, null);
        db_leader.Save(leader);
        return Answer(new znLeaderResetPacket.ResponseData { info = leader, unequipList = rune });
    }

    /// <summary>Gives a warden the first free place in the level sync.</summary>
    public znResultCode AddLeaderLevelSync(znAddLeaderLevelSyncPacket.RequestData data)
    {
        var sync = db_leader.levelSyncInfo;
        if (GetOwnLeader(data.addLeader) is not { } leader || sync.HasLeader(leader.key)) return Refuse("Already Added");
        if (sync.AddLeader(leader.key) is not { } slot) return Refuse("Level Sync Slot Add Fail");
        db_leader.Save(slot);
        // Another warden may have raised the place before.
        SyncLevel(leader);
        LeaderInfos();
        UpdateQuest(znE_QUEST_TYPE.Leader, "Total_LevelSync", "", 1);
        return Answer(new znAddLeaderLevelSyncPacket.ResponseData { param = slot });
    }

    /// <summary>Gives a warden's place to another one; if that one has a place, they swap. Levels belong to the places.</summary>
    public znResultCode SwitchLeaderLevelSync(znSwitchLeaderLevelSyncPacket.RequestData data)
    {
        var sync = db_leader.levelSyncInfo;
        if (data.prevLeader == data.addLeader || GetOwnLeader(data.prevLeader) is not { } prev || GetOwnLeader(data.addLeader) is not { } added
            || sync.GetItemByLeaderKey(prev.key) is not { } slot) return Refuse("Level Sync Slot Switch Fail");
        List<znLeaderLevelSyncInfoItemParam> changed = [slot];
        if (sync.GetItemByLeaderKey(added.key) is { } other)
        {
            other.leaderKey = prev.key;
            changed.Add(other);
        }
        slot.leaderKey = added.key;
        changed.ForEach(db_leader.Save);
        List<znCharacterInfoParam> leaders = [prev, added];
        leaders.ForEach(SyncLevel);
        return Answer(new znSwitchLeaderLevelSyncPacket.ResponseData { leaderList = leaders, changeList = changed });
    }

    /// <summary>Takes stones of a warden. False when there are fewer: nothing is taken then.</summary>
    /// <param name="send">Brings the purse to the screens.</param>
    public bool ConsumeLeaderStone(int key, int count, bool send, znLogReason reason)
    {
        var before = db_account.goodsInfo.GetLeaderStoneCount(key);
        if (!db_account.goodsInfo.ConsumeLeaderStone(key, count)) return false;
        if (send) GoodsInfo();
        db_account.SaveLeaderStone();
        if (reason != znLogReason.Unknown) ItemLog.Add($"{key}", -count, before, before - count, reason);
        return true;
    }

    znCharacterInfoParam? GetOwnLeader(int key) => db_leader.GetCharacterInfo(key) is { level: > 0 } leader ? leader : null;

    void SyncLevel(znCharacterInfoParam leader)
    {
        leader.level = db_leader.levelSyncInfo.GetLevel(leader.key);
        db_leader.Save(leader);
    }

    /// <summary>Raises the ranks of wardens by as many steps as they have stones for. If one of them lacks stones for the first, none is raised.</summary>
    List<znCharacterInfoParam> GradeUp(List<int> keys, int mostSteps)
    {
        var raises = keys.Distinct().Select(key => (Leader: GetOwnLeader(key), Price: GradeUpPrice(key, mostSteps))).ToList();
        if (raises.Exists(raise => raise.Price.Steps == 0)) return [];
        foreach (var (leader, (steps, stones)) in raises)
        {
            ConsumeLeaderStone(leader!.key, stones, false, znLogReason.D_LeaderGradeUp);
            ItemLog.Add($"{leader.key}", steps, leader.reinforce, leader.reinforce + steps, znLogReason.I_LeaderGradeUp);
            znAnalyticsManager.Instance.EventDataLeaderGradeUp(leader.reinforce, leader.reinforce + steps, leader.key);
            leader.reinforce += steps;
            db_leader.Save(leader);
        }
        GoodsInfo();
        UpdateQuest(znE_QUEST_TYPE.Leader, "TotalGrade", "", 0);
        return raises.ConvertAll(raise => raise.Leader!);
    }

    /// <summary>By how many steps a warden's rank can rise, and the stones for them.</summary>
    (int Steps, int Stones) GradeUpPrice(int key, int mostSteps)
    {
        if (GetOwnLeader(key) is not { } leader || Find<znDataInfoCharacter>(key) is not { grade: var grade }) return default;
        var held = db_account.goodsInfo.GetLeaderStoneCount(key);
        var most = Math.Min(mostSteps, otherData.leaderMaxReinforce - leader.reinforce);
        var (steps, stones) = (0, 0);
        while (steps < most && stones + otherDataList.GetLeaderGradeUpGoods(grade, leader.reinforce + steps + 1) is var sum && sum <= held)
            (steps, stones) = (steps + 1, sum);
        return (steps, stones);
    }
}
