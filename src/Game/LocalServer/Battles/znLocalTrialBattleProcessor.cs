/*
 * Runs the trial, in which only the current step of the current season can be fought. BattleStart
 * checks the step and the tickets, ConsumTicket takes them, and BattleEnd grants the step's reward
 * and moves the progress on. ContentsSweep charges for several wins without a fight and leaves the
 * step as it is. The season and step are shared through db_contents.trialInfo.
 */
namespace Wardens.Game;

/// <summary>Battles of the trial: a season's steps, one after another, each for a candle.</summary>
public sealed class znLocalTrialBattleProcessor(znLocalServer server) : znServerBattleProcessor(server)
{
    const znE_GOODS_TYPE Ticket = znE_GOODS_TYPE.Stamina_Trial;

    static int Cost => otherData.trialStaminaCost;

    znTrialInfoParam Trial => _server.db_contents.trialInfo;

    public override bool isPaidFirst => true;

    public override bool BattleStart(znBattleInfoParam info)
    {
        if (Find<znDataInfoTrial>(info.param) is not { } row || row.stageKey != info.GetStageKey()) return Refuse($"Server znDataInfoTrial Error key : {info.param}");
        // With a cost of 0, Holds would be true even for a player without tickets, so such a
        // setting closes the trial.
        if (Cost < 1) return Refuse("Server Contents Check Fail Cost");
        if (!Holds(Ticket, Cost)) return Refuse($"Server Contents Check Fail Stamina Check false {Ticket} : {Cost}");
        return info.sector > 0 && Trial.IsValid() && IsNext(info) || Refuse("Server Contents Check Fail prev Stage clear");
    }

    public override void BattleEnd(znBattleEndPacket.RequestData request, znBattleEndPacket.ResponseData answer)
    {
        var battle = _server.db_battle.battleInfo;
        answer.grade = otherDataList.GetContentsClearGrade(battleClearInfo.type, battleClearInfo.count);
        // Reported before the season check, under the season that was fought for, so the win
        // counts for quests even if that season is over.
        _server.UpdateQuest(znE_QUEST_TYPE.Trial, "ClearCount", $"{battle.param}", 1);
        // Another season may have begun during the fight.
        if (!IsNext(battle) || Trial.step >= battle.sector) return;
        // A step without a reward row is still won; only the reward is left out.
        if (Find<znDataInfoClearRewardGroup>(Need<znDataInfoTrial>(battle.param)!.clearRewardKey)?.GetReward(battle.sector) is { } first
            && Need<znDataInfoReward>(first.reward) is { } reward)
            _server.battleRewards.Add(reward.GetInfoParam());
        if (!Trial.IsValid()) return;
        Trial.step++;
        _server.db_contents.SaveTrial();
        _server.TrialInfo();
    }

    public override bool ConsumTicket(znBattleInfoParam info, int count) => Pay(Ticket, Cost, count) || Refuse("Server Contents Consum Fail Stamina");

    public override bool ContentsSweep(znBattleInfoParam info, int count)
    {
        if (count < 1 || Find<znDataInfoTrial>(info.param) is null) return Refuse($"Server znDataInfoTrial Error key{info.param}");
        // The cast comes before the multiplication, so a large count cannot overflow int: 50000 *
        // 50000 is already too much for it.
        if (!Holds(Ticket, (double)Cost * count)) return Refuse($"Server Contents Check Fail Stamina Check false {Ticket} / {(double)Cost * count}");
        // Step 0 means that nothing has been won this season, so there is nothing to sweep.
        return Trial.step == 0 ? Refuse("Server Trial Check Fail Stage clear") : ConsumTicket(info, count);
    }

    /// <summary>Only bosses count.</summary>
    protected override Goal SetClearInfo_(List<znSpawnMobInfoParam> mobList) => KillGoal(mobList, znCharacterType.Boss, ref battleClearInfo.bossCount);

    bool IsNext(znBattleInfoParam info) => (info.param, info.sector) == (Trial.key, Trial.GetCurrStep(true));
}
