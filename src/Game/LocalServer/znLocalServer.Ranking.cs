namespace Wardens.Game;

public sealed partial class znLocalServer
{
    /// <summary>Notes the season of a contest. If it is a new one, the reward of the last one may be waiting.</summary>
    public znResultCode UpdateRankingInfo(int key, znRankingContentsData data) =>
        db_contents.UpdateRankingInfo(key, data.seasonIndex, data.seasonStartTicks, data.nextSeasonStartTicks) ? RankingInfos() : znResultCode.Success;

    /// <summary>Gives the reward of the season before, once.</summary>
    public znResultCode GetRankingReward(znRankingRewardPacket.RequestData data)
    {
        if (db_contents.GetRankingInfo(data.key) is not { isReward: true } info) return Refuse($"No reward waits in the ranking {data.key}");
        var isCastle = data.key == znDataInfoRankingGroup.GetBastionMasterRankingDataKey();
        if (isCastle != znGameUtil.IsBastionType(data.type)) return Refuse($"{data.key} is no ranking {data.type}");
        var record = isCastle ? znRankingManager.Instance.GetBastionContentsUserData() : znRankingManager.Instance.GetRankingContentsUserData(znRankingType.Ranking_Damage);
        if (record is null or { prevRanking: 0, prevPer: 0 }) return Refuse("The player had no place in the season before");
        var type = isCastle ? znRankingType.Ranking_BastionMaster : znRankingType.Ranking_Damage;
        if (otherDataList.GetRankingRewards(type, record.prevRanking, record.prevPer) is not { } rewards) return Refuse($"{type} has no reward for the place {record.prevRanking}");
        info.isReward = false;
        db_contents.SaveRanking(data.key);
        var given = ProcessRewards(rewards, isCastle ? znLogReason.I_BastionMasterRewardGet : znLogReason.I_RankingReward);
        RankingInfos();
        return Answer(new znRankingRewardPacket.ResponseData { rewardList = given });
    }

    /// <summary>Sends the damage of the battle to the contest. The ticket is taken and the reward given only when the contents server has accepted it.</summary>
    public znResultCode RegistRankingScore(znRegistRankingScorePacket.RequestData data)
    {
        if (_battleProcessor is not znRankingBattleProcessor processor) return Refuse("No battle for the damage ranking has ended");
        if (!processor.CheckTicketAndRegistScore(db_battle.battleInfo, out var score, out _)) return Refuse("The score cannot be registered");
        var ranking = db_battle.battleInfo.param;
        var sent = SendScore(znRankingType.Ranking_Damage, score, data.preset, reply => Handle(() =>
        {
            // The player may have left the battle while the answer was on its way: the next look at the contest makes up for it.
            var isTaken = reply.errorCode == ContentsErrorCode.SUCCESS && _battleProcessor == processor && processor.ConsumTicketAndRegistScroe(db_battle.battleInfo, out _, out _);
            if (isTaken || reply.errorCode != ContentsErrorCode.SUCCESS) NoteHandedIn(ranking, 0);
            if (isTaken && reply.rankingContestUserInfo?.bestScore <= score)
                znVirtualServerManager.instance.SendSyncAccount((int)znServerDeckType.Ranking_Damage, DeckOf(data.preset));
            return Answer(new znRegistRankingScorePacket.ResponseData { rewardList = battleRewards, result = reply.errorCode });
        }));
        if (sent == znResultCode.Success) NoteHandedIn(ranking, score);
        return sent;
    }

    /// <summary>Takes the ticket and gives the reward for damage that the contest has counted, but whose answer never arrived.</summary>
    public znResultCode MakeUpForRankingScore()
    {
        var counted = znRankingManager.Instance.GetRankingContentsUserData(znRankingType.Ranking_Damage)?.totalJoinCount ?? 0;
        foreach (var row in All<znDataInfoRanking>())
        {
            if (db_contents.GetRankingInfo(row._key) is not { handedIn: > 0 and var damage } info) continue;
            var isCounted = counted > info.countedBefore;
            NoteHandedIn(row._key, 0);
            if (!isCounted || Find<znDataInfoStage>(row.stage) is not { } stage || stage.GetSector(1) is not { } sector
                || !ConsumeGoods(row.group.costType, row.group.costValue, znLogReason.D_Stamina_Use)) continue;
            var rewards = znDataInfoRewardGroup.Roll(sector.rewardKey).Select(reward => reward.GetInfoParam()).ToList();
            foreach (var reward in rewards) reward.pCount *= otherDataList.GetContentsClearGrade(stage.type, damage);
            Answer(new znRankingRewardPacket.ResponseData { rewardList = ProcessRewards(rewards, znLogReason.I_BattleReward_Ranking) });
        }
        return znResultCode.Success;
    }

    void NoteHandedIn(int ranking, long damage)
    {
        if (db_contents.GetRankingInfo(ranking) is not { } info) return;
        (info.handedIn, info.countedBefore) = (damage, znRankingManager.Instance.GetRankingContentsUserData(znRankingType.Ranking_Damage)?.totalJoinCount ?? 0);
        db_contents.SaveRanking(ranking);
    }

    /// <summary>Sends a won step of a keep to the contest. The next step opens once the contents server has accepted it.</summary>
    public znResultCode RegistBastionMasterRankingScore(znRegistBastionMasterRankingScorePacket.RequestData data)
    {
        if (_battleProcessor is not znRankingGradeBattleProcessor { Step: var step } || db_battle.battleInfo.reason != znBattleEndReason.Clear)
            return Refuse("No battle for a castle was won");
        if (GetBastionMasterFBData() is not { } record) return Refuse("The castles have no record");
        // The season has ended meanwhile, and the player's choice of a keep with it.
        if (record.info.type == znRankingType.None)
            return Answer(new znRegistBastionMasterRankingScorePacket.ResponseData
            {
                result = ContentsErrorCode.WORLD_BOSS_SEASON_REWARD_ALREADY_GET, contentsKey = record.key, clearStep = record.info.bastionMasterStep,
            });
        if (record.info.bastionMasterStep != step) return Refuse($"Step {step} has counted");
        return SendScore(record.info.type, step, data.preset, reply => Handle(() =>
        {
            if (reply.errorCode == ContentsErrorCode.SUCCESS)
            {
                Climb(record.info, step);
                db_contents.Save(record);
            }
            return Answer(new znRegistBastionMasterRankingScorePacket.ResponseData
            {
                rewardList = battleRewards, result = reply.errorCode, contentsKey = record.key, clearStep = record.info.bastionMasterStep,
            });
        }));
    }

    /// <summary>Opens the step after the one that the contents server has accepted.</summary>
    static void Climb(znRankingInfoParam info, double taken) =>
        info.bastionMasterStep = Math.Max(info.bastionMasterStep, (int)Math.Min(taken + 1, otherData.bastionMasterMaxStep));

    znResultCode SendScore(znRankingType type, double score, int preset, Action<PKResRankingScoreUpdate> answer)
    {
        if (db_deck.GetPresetInfo(preset) is null) return Refuse($"There is no deck {preset}");
        if (znAccountManager.Instance is not { nickName.Length: > 0, gameID.Length: > 0 }) return Refuse("A player without a name cannot stand in a ranking");
        znRankingManager.Instance.SendRanking(type, score, answer, null, DeckOf(preset));
        return znResultCode.Success;
    }

    /// <summary>The wardens of a deck, as others see them in a ranking.</summary>
    List<znRankingLeaderInfoParam> DeckOf(int preset) =>
    [
        .. from place in db_deck.GetDeckList(preset) ?? []
           let leader = db_leader.GetCharacterInfo(place.key)
           where leader is not null
           select new znRankingLeaderInfoParam { key = leader.key, level = leader.level, reinforce = leader.reinforce },
    ];

    /// <summary>The saved record of the castles.</summary>
    public znRankingContentInfoParam? GetBastionMasterFBData() => db_contents.GetRankingGroupInfo(znDataInfoRankingGroup.GetBastionMasterRankingDataKey());

    /// <summary>Lets the record of the castles begin anew with each season. True when it did.</summary>
    public bool EntraceBastionMasterDataCheck(znBastionMasterContentsData data, znBastionMasterContentsUserData? userData)
    {
        if (GetBastionMasterFBData() is not { info: var info } record) return false;
        var isNew = info.startSeason != data.seasonStartTicks;
        if (isNew && userData is { prevJoinSeason: > 0 } && data.seasonIndex == userData.prevJoinSeason + 1 && data.seasonIndex != info.seasonIndex) info.isReward = true;
        // For a season that the player has looked at but not joined, the start is saved and the index is 0.
        if (!isNew && (info.seasonIndex == data.seasonIndex || info.seasonIndex == 0) && data.state != znRankingState.END_CALC) return false;
        (record.type, info.type, info.key, info.isFirstReward) = (znRankingType.None, znRankingType.None, record.key, false);
        (info.seasonIndex, info.bastionMasterStep, info.startSeason, info.endSeason) = (0, 1, data.seasonStartTicks, 0);
        db_contents.Save(record);
        RankingInfos();
        return true;
    }

    /// <summary>Unlocks the frame for masters of a keep, or locks it again and takes it off.</summary>
    public znResultCode BastionMasterFrameSet(znBastionMasterContentsData? data)
    {
        if (data is null) return znResultCode.Success;
        var isMaster = data.GetMasterData(znAccountManager.Instance.accountID) is not null;
        if (db_portrait.OnBastionMasterAppoint(isMaster)) PortraitInfos();
        if (!isMaster && db_portrait.GetPortraitInfo(znE_PORTRAIT_TYPE.Frame, db_account.portraitFrameId) is { conditionType: znE_PORTRAIT_CONDITION_TYPE.BastionMaster })
        {
            db_account.portraitFrameId = 0;
            db_account.SavePortraitFrame();
            Answer(new znPortraitSelectPacket.ResponseData { key = 0, type = znE_PORTRAIT_TYPE.Frame });
        }
        return Answer(new znBastionMasterAppointPacket.ResponseData());
    }

    /// <summary>Stages of a castle pay nothing yet.</summary>
    public znResultCode BastionMasterRankingReward(znBastionMasterRankingRewardPacket.RequestData data) =>
        znRankingManager.Instance.GetPrevRanking() == 0 ? Refuse("The player had no place in the season before") : Answer(new znBastionMasterRankingRewardPacket.ResponseData());

    /// <summary>Notes the castle that the contents server has given the player for this season.</summary>
    public znResultCode BastionMasterEntrace(znBastionMasterEntrancePacket.RequestData data)
    {
        if (db_contents.GetRankingGroupInfo(data.contentsKey) is not { info: var info } record || znRankingManager.Instance.GetBastionContentsData() is not { } contest)
            return Refuse($"key 값이 DB에 있는 값이 랑 안맞음 : {data.contentsKey}");
        var type = znGameUtil.GetBastionMasterRankingType(data.castleIndex);
        if (data.castleIndex < 1 || !znGameUtil.IsBastionType(type)) return Refuse($"There is no keep {data.castleIndex}");
        if (info.seasonIndex != contest.seasonIndex) ItemLog.Add($"{type}", contest.seasonIndex, 0, 0, znLogReason.I_BastionMasterCastleSelect);
        (record.type, info.type, info.seasonIndex, info.startSeason, info.endSeason) = (type, type, contest.seasonIndex, contest.seasonStartTicks, contest.nextSeasonStartTicks);
        // The game may have ended before it heard that its last win was taken.
        if (znRankingManager.Instance is { HasCastle: true } rankings) Climb(info, rankings.GetBastionContentsUserData()!.countedStep);
        db_contents.Save(record);
        RankingInfos();
        return Answer(new znBastionMasterEntrancePacket.ResponseData
        {
            castleIndex = data.castleIndex, contentsKey = data.contentsKey,
            castleType = type, season = contest.seasonIndex,
        });
    }
}
