namespace Wardens.Game;

/// <summary>Judges the battles of one kind of stage: who may begin one, whose fall counts, what a win costs and what it changes.</summary>
public abstract class znServerBattleProcessor(znLocalServer server)
{
    /// <summary>The kinds of stages; the first one that fits is used.</summary>
    static readonly (Func<znDataInfoStage, bool> IsMeant, Func<znLocalServer, znServerBattleProcessor> Make)[] Kinds =
    [
        (stage => stage.IsMissionStage, server => new znMainStageBattleProcessor(server)),
        (stage => stage.IsContentsStage, server => new znLocalContentsBattleProcessor(server)),
        (stage => stage.IsSubQuestStage, server => new znLocalSubQuestBattleProcessor(server)),
        (stage => stage.IsRankingStage, server => new znRankingBattleProcessor(server)),
        (stage => stage.IsTrialStage, server => new znLocalTrialBattleProcessor(server)),
        (stage => stage.IsBastionMasterStage, server => new znRankingGradeBattleProcessor(server)),
        (stage => stage.IsStoryStage, server => new znStoryBattleProcessor(server)),
    ];

    Goal _goal;

    /// <summary>The documents that a battle reads and changes.</summary>
    protected znLocalServer _server { get; } = server;

    /// <summary>How far the running battle has come.</summary>
    public znBattleClearInfo battleClearInfo { get; } = new();

    /// <summary>True when the price is taken before a win is saved: a player who cannot pay has not won.</summary>
    public virtual bool isPaidFirst => false;

    /// <summary>The judge for a stage; none when the stage has no kind.</summary>
    public static znServerBattleProcessor? Create(znLocalServer server, znDataInfoStage stage)
    {
        var kind = Array.Find(Kinds, kind => kind.IsMeant(stage));
        if (kind.Make is null) znErrorLog.Print(true, znErrorLog.ERROR_TYPE_PROCESS, nameof(znServerBattleProcessor), stage._key);
        return kind.Make?.Invoke(server);
    }

    /// <summary>Whether a battle may begin.</summary>
    public abstract bool BattleStart(znBattleInfoParam info);

    /// <summary>Begins to count, for a battle against these monsters.</summary>
    public void SetClearInfo(znE_STAGE_TYPE type, List<znSpawnMobInfoParam> mobList)
    {
        battleClearInfo.Init(type);
        _goal = SetClearInfo_(mobList);
    }

    /// <summary>Counts a monster that has fallen, and tells whether that decides the battle.</summary>
    /// <param name="mob">None for a monster that was summoned during the battle.</param>
    public virtual znBattleEndReason KillMobProcess(znSpawnMobInfoParam? mob) =>
        _goal.Counts(mob) && ++battleClearInfo.count == _goal.Needed ? znBattleEndReason.Clear : znBattleEndReason.None;

    /// <summary>How a battle has really ended, given the end that the screen reports.</summary>
    public virtual znBattleEndReason GetBattleEndReason(znBattleEndReason reason) =>
        reason is znBattleEndReason.AllDead or znBattleEndReason.Failed || reason == znBattleEndReason.TimeOver && IsTimeOver ? reason : znBattleEndReason.Clear;

    /// <summary>Writes a win into the documents, and its grade and measure into the answer.</summary>
    public abstract void BattleEnd(znBattleEndPacket.RequestData request, znBattleEndPacket.ResponseData answer);

    /// <summary>Takes the price for a number of wins. True when they are rewarded.</summary>
    public abstract bool ConsumTicket(znBattleInfoParam info, int count);

    /// <summary>The grade that the battle has reached so far.</summary>
    /// <param name="param">What is left of the battle's target, in percent.</param>
    public virtual int GetBattleScore(int param) => 0;

    /// <summary>Takes the price for a number of wins without a fight. True when they may be rewarded.</summary>
    public virtual bool ContentsSweep(znBattleInfoParam info, int count) => Refuse($"{battleClearInfo.type} is not swept");

    /// <summary>The battle is lost when its time is up.</summary>
    protected virtual bool IsTimeOver => true;

    /// <summary>The foes that have to fall: only the bosses if there are any, otherwise all characters, but no objects.</summary>
    protected virtual Goal SetClearInfo_(List<znSpawnMobInfoParam> mobList) =>
        KillGoal(mobList, znCharacterType.Boss, ref battleClearInfo.bossCount) is { Needed: > 0 } bosses ? bosses
        : KillGoal(mobList, mob => mob.data!.characterType <= znCharacterType.SceneProp);

    /// <summary>All monsters of this type have to fall.</summary>
    protected static Goal KillGoal(List<znSpawnMobInfoParam> mobList, znCharacterType type, ref int count)
    {
        count = mobList.Count(mob => mob.data!.characterType == type);
        return new(mob => mob?.data!.characterType == type, count);
    }

    /// <summary>All of these monsters have to fall.</summary>
    protected Goal KillGoal(List<znSpawnMobInfoParam> mobList, Func<znSpawnMobInfoParam, bool> isMeant) =>
        new(mob => mob is not null && isMeant(mob), battleClearInfo.clearCount = mobList.Count(isMeant));

    /// <summary>This many foes have to fall, no matter which; summoned ones count, too.</summary>
    protected Goal KillCountGoal(int count) => new(_ => true, battleClearInfo.clearCount = count);

    /// <summary>How many have to fall for the highest grade that a stage of this kind asks for.</summary>
    protected static int BestCount(znE_STAGE_TYPE type) =>
        otherDataList.contentsClearGrade.GetValueOrDefault(type)?.Find(grade => grade.grade == (int)znE_GRADE.SR)?.min ?? int.MaxValue;

    protected bool Pay(znE_GOODS_TYPE type, double cost, int count) => _server.ConsumeGoods(type, cost * count, znLogReason.D_Stamina_Use);

    /// <summary>Pays with tickets, or else with an entry for an advertisement.</summary>
    protected bool Pay(znE_GOODS_TYPE type, double cost, int count, ref int adCount, Action save)
    {
        if (Pay(type, cost, count)) return true;
        _server.ADView(false);
        if (adCount < 1) return Refuse("Server Contents Consum Fail PlayCount");
        adCount--;
        save();
        ItemLog.Add($"{type}(AD)", -1, adCount + 1, adCount, znLogReason.D_Stamina_Use);
        return true;
    }

    /// <summary>True when a win can be paid for, with tickets or with a watched advertisement.</summary>
    protected bool CanPay(znE_GOODS_TYPE type, double cost, int adCount) => Holds(type, cost) || _server.isADView && adCount > 0
        || Refuse($"Server Contents Check Fail Stamina Check false {type} / {cost} / AD {adCount}");

    protected bool Holds(znE_GOODS_TYPE type, double cost) => _server.db_account.goodsInfo.GetGoods(type) >= cost;

    /// <summary>True when the battle's stage is that of its ranking.</summary>
    protected static bool IsRanking(znBattleInfoParam info) =>
        Find<znDataInfoRanking>(info.param)?.stage == info.GetStageKey() || Refuse($"Server znDataInfoRanking Error key{info.param}");

    /// <summary>True for the makers of the game, who can enter any step.</summary>
    protected static bool IsMaker => znAccountManager.Instance.isAdmin;

    /// <summary>Refuses, and says why.</summary>
    protected static bool Refuse(string reason)
    {
        Log.Error(reason);
        return false;
    }

    /// <summary>Whose fall counts, and how many of them decide the battle.</summary>
    protected readonly record struct Goal(Func<znSpawnMobInfoParam?, bool> Counts, int Needed);
}
