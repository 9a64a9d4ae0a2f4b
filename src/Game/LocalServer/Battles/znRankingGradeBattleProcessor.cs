namespace Wardens.Game;

/// <summary>Battles for a bastion. Each season pays for the first win.</summary>
public sealed class znRankingGradeBattleProcessor(znLocalServer server) : znServerBattleProcessor(server)
{
    /// <summary>The step that is fought for. A win counts for this step only, however often it is reported.</summary>
    public int Step { get; private set; }

    public override bool BattleStart(znBattleInfoParam info)
    {
        Step = _server.GetBastionMasterFBData()?.info.bastionMasterStep ?? 0;
        return IsRanking(info);
    }

    public override znBattleEndReason GetBattleEndReason(znBattleEndReason reason) =>
        reason is znBattleEndReason.TimeOver or znBattleEndReason.AllDead ? reason : znBattleEndReason.Clear;

    public override void BattleEnd(znBattleEndPacket.RequestData request, znBattleEndPacket.ResponseData answer)
    {
    }

    public override bool ConsumTicket(znBattleInfoParam info, int count)
    {
        if (_server.db_contents.GetRankingGroupInfo(znDataInfoRankingGroup.GetBastionMasterRankingDataKey()) is not { } ranking) return Refuse("Server Ranking param == null");
        if (ranking.info.isFirstReward) return false;
        ranking.info.isFirstReward = true;
        _server.db_contents.Save(ranking);
        _server.RankingInfos();
        return true;
    }
}
