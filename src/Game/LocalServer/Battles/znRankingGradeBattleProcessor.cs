namespace Wardens.Game;

/// <summary>Battles for a bastion. Each season pays for the first win.</summary>
public sealed class znRankingGradeBattleProcessor(znLocalServer server) : znServerBattleProcessor(server)
{
    bool _isRegistered;

    /// <summary>Each win counts for one step; false when this one has counted.</summary>
    public bool Register() => !_isRegistered && (_isRegistered = true);

    public override bool BattleStart(znBattleInfoParam info) => IsRanking(info);

    public override znBattleEndReason GetBattleEndReason(znBattleEndReason reason) =>
        reason is znBattleEndReason.TimeOver or znBattleEndReason.AllDead ? reason : znBattleEndReason.Clear;

    public override void BattleEnd(znBattleEndPacket.RequestData request, znBattleEndPacket.ResponseData answer)
    {
    }

    public override bool ConsumTicket(znBattleInfoParam info, int count)
    {
        if (_server.db_contents.GetRankingGroupInfo(znDataInfoRankingGroup.GetBastionMasterRankingDataKey()) is not { } ranking) return No("Server Ranking param == null");
        if (ranking.info.isFirstReward) return false;
        ranking.info.isFirstReward = true;
        _server.db_contents.Save(ranking);
        _server.RankingInfos();
        return true;
    }
}
