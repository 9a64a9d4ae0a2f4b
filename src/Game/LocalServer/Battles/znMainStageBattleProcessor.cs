/*
 * Lets the player fight only the lamp after the last one lit, and moves clearIndex on with each
 * win. With clearIndex 7, only sector 8 may begin.
 */
namespace Wardens.Game;

/// <summary>Battles on the road: each win lights the next lamp.</summary>
public sealed class znMainStageBattleProcessor(znLocalServer server) : znServerBattleProcessor(server)
{
    public override bool BattleStart(znBattleInfoParam info) =>
        (info.GetStageKey(), info.sector) == (otherData.battleStageKey, _server.db_worldmap.stageClearInfo.clearIndex + 1)
        || IsMaker || Refuse($"{info.sector} is not the next lamp");

    public override void BattleEnd(znBattleEndPacket.RequestData request, znBattleEndPacket.ResponseData answer)
    {
        var road = _server.db_worldmap.stageClearInfo;
        (road.clearIndex, road.isShowDialog, road.isShowDialogEnd) = (road.clearIndex + 1, false, false);
        _server.db_worldmap.SaveStageClearInfo();
        // The StageClear rule reads clearIndex and ignores the amount, so the index has to rise
        // before this report.
        _server.UpdateQuest(znE_QUEST_TYPE.StageClear, "", "", 1);
        _server.GetWorldMapClearInfos();
        if (_server.db_battle.isTutorialBattle) _server.db_battle.ClearTutorial();
    }

    /// <summary>
    /// The road costs nothing, so each win is rewarded.
    /// </summary>
    public override bool ConsumTicket(znBattleInfoParam info, int count) => true;
}
