namespace Wardens.Game;

/// <summary>Battles for the damage ranking. They cannot be lost; the reward comes when the score is registered.</summary>
public sealed class znRankingBattleProcessor(znLocalServer server) : znServerBattleProcessor(server)
{
    int _grade;
    long _score;
    bool _isRegistered;

    public override bool BattleStart(znBattleInfoParam info) => IsRanking(info);

    public override znBattleEndReason GetBattleEndReason(znBattleEndReason reason) => znBattleEndReason.Clear;

    public override void BattleEnd(znBattleEndPacket.RequestData request, znBattleEndPacket.ResponseData answer)
    {
        _score = request.param;
        _grade = otherDataList.GetContentsClearGrade(battleClearInfo.type, _score);
        (answer.grade, answer.param) = (_grade, _score);
        _server.RankingInfos();
    }

    public override bool ConsumTicket(znBattleInfoParam info, int count) => false;

    /// <summary>Whether the score of the battle can be registered, and which it is.</summary>
    public bool CheckTicketAndRegistScore(znBattleInfoParam info, out long score, out int grade)
    {
        (score, grade) = (_score, _grade);
        return !_isRegistered && Find<znDataInfoRanking>(info.param)?.group is { } group && Holds(group.costType, group.costValue);
    }

    /// <summary>Pays for the registered score, and gives its reward.</summary>
    public bool ConsumTicketAndRegistScroe(znBattleInfoParam info, out long score, out int grade)
    {
        if (!CheckTicketAndRegistScore(info, out score, out grade)) return Refuse("The score cannot be registered");
        var row = Need<znDataInfoRanking>(info.param)!;
        _isRegistered = Pay(row.group.costType, row.group.costValue, 1);
        _server.BattleRewardProcess(_grade, (int)Math.Min(_score, int.MaxValue), 1, znLogReason.I_BattleReward_Ranking);
        if (_server.db_contents.GetRankingGroupInfo(row._key) is { } ranking) _server.db_contents.Save(ranking);
        return true;
    }

    protected override Goal SetClearInfo_(List<znSpawnMobInfoParam> mobList) => KillGoal(mobList, znCharacterType.Boss, ref battleClearInfo.bossCount);
}
