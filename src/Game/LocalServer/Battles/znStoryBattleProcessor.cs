namespace Wardens.Game;

/// <summary>Battles of a warden's story. The last one can be fought again and again, for its gauge.</summary>
public sealed class znStoryBattleProcessor(znLocalServer server) : znServerBattleProcessor(server)
{
    public override bool BattleStart(znBattleInfoParam info) => true;

    public override znBattleEndReason GetBattleEndReason(znBattleEndReason reason) =>
        reason is znBattleEndReason.TimeOver or znBattleEndReason.AllDead ? reason : znBattleEndReason.Clear;

    public override void BattleEnd(znBattleEndPacket.RequestData request, znBattleEndPacket.ResponseData answer) => _server.StoryCountSet(_server.db_battle.battleInfo.param);

    public override bool ConsumTicket(znBattleInfoParam info, int count)
    {
        if (Need<znDataInfoStoryStage>(info.param) is not { } row) return No("battleEnd Story StageData null");
        var isNew = _server.db_contents.GetStoryInfo(row.FindThisStoryCharacter(), row.index) is { isClear: false };
        if (row.lastStage && !Pay(znE_GOODS_TYPE.Stamina_Story, 1, count)) Log.Error("Server Contents Consum Fail Stamina");
        _server.StoryClearSet(info.param);
        return isNew;
    }
}
