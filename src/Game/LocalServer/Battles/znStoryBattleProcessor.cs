namespace Wardens.Game;

/// <summary>Battles of a warden's story. The last one can be repeated for a ticket each time, which fills its gauge.</summary>
public sealed class znStoryBattleProcessor(znLocalServer server) : znServerBattleProcessor(server)
{
    const znE_GOODS_TYPE Ticket = znE_GOODS_TYPE.Stamina_Story;

    public override bool BattleStart(znBattleInfoParam info)
    {
        if (Find<znDataInfoStoryStage>(info.param) is not { } row || row.stageKey != info.GetStageKey() || row.index != info.sector)
            return Refuse($"Server znDataInfoStoryStage Error key{info.param}");
        if (row.lastStage && !Holds(Ticket, 1)) return Refuse($"There is no {Ticket} for an evening that comes again");
        return _server.db_contents.IsStoryStepOpen(row) || IsMaker || Refuse("Server Contents Check Fail prev Stage clear");
    }

    public override znBattleEndReason GetBattleEndReason(znBattleEndReason reason) =>
        reason is znBattleEndReason.TimeOver or znBattleEndReason.AllDead ? reason : znBattleEndReason.Clear;

    /// <summary>Does nothing: a win is saved when it is paid for, in ConsumTicket.</summary>
    public override void BattleEnd(znBattleEndPacket.RequestData request, znBattleEndPacket.ResponseData answer)
    {
    }

    public override bool ConsumTicket(znBattleInfoParam info, int count)
    {
        if (Need<znDataInfoStoryStage>(info.param) is not { } row) return Refuse("battleEnd Story StageData null");
        if (row.lastStage && !Pay(Ticket, 1, count)) return Refuse("Server Contents Consum Fail Stamina");
        var isNew = _server.db_contents.GetStoryInfo(row.FindThisStoryCharacter(), row.index) is { isClear: false };
        _server.StoryCountSet(info.param);
        _server.StoryClearSet(info.param);
        return isNew;
    }
}
