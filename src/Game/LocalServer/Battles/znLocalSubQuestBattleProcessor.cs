/*
 * Judges side quest battles from the entry check to the graded win. BattleStart only checks and
 * takes nothing. SetClearInfo_ chooses the goal against which the base class counts falls in
 * battleClearInfo, and BattleEnd turns that count, or the time left, into a grade and saves it.
 * ConsumTicket takes the price, which isPaidFirst asks for before the win is saved. Progress and
 * advertisement entries live in the db_subquest group of the quest's type.
 */
using static Wardens.Game.znE_STAGE_TYPE;

namespace Wardens.Game;

/// <summary>Battles of the side quests: they are graded, and some cost a ticket when they are won.</summary>
public sealed class znLocalSubQuestBattleProcessor(znLocalServer server) : znServerBattleProcessor(server)
{
    public override bool isPaidFirst => true;

    /// <summary>Running out of time is a defeat, except in SubQuest_Time stages: these are won by holding out.</summary>
    protected override bool IsTimeOver => battleClearInfo.type != SubQuest_Time;

    public override bool BattleStart(znBattleInfoParam info)
    {
        // The requested stage must be the row's own, or a win on one stage could be recorded for
        // another side quest.
        if (Find<znDataInfoSubQuest>(info.param) is not { } row || row.stage != info.GetStageKey() || _server.db_subquest.GetContentsInfo(row.type) is not { } group)
            return Refuse($"Server znDataInfoSubQuest Error key{info.param}");
        if (!znGameUtil.IsVailedSubQuestGroup(row.group) || !IsOpen(row)) return Refuse($"The side quest {row._key} is not open");
        // A side quest that costs nothing can be won only once.
        if (row.playType == znSubQuestPlayType.NoCost && group.GetClearInfo(row._key, info.sector) is { grade: > 0 })
            return Refuse($"Step {info.sector} of side quest {row._key} is won");
        // CanPay logs its own refusal, so a plain false is enough here. An advertisement entry
        // counts only while isADView is set.
        if (row.playType == znSubQuestPlayType.Cost && !CanPay(row.group.costType, row.group.costValue, group.adCount)) return false;
        // Makers skip only the order of steps; the checks above hold for them, too.
        return _server.db_subquest.IsContentsStepOpen(row.type, row._key, info.sector) || IsMaker || Refuse("Server Contents Check Fail prev Stage clear");
    }

    public override void BattleEnd(znBattleEndPacket.RequestData request, znBattleEndPacket.ResponseData answer)
    {
        var battle = _server.db_battle.battleInfo;
        var (row, progress) = (Need<znDataInfoSubQuest>(battle.param)!, _server.db_subquest);
        var group = progress.GetContentsInfo(row.type)!;
        // The first win of a step creates its entry, so that the grade below always has a place to
        // go.
        if (group.GetClearInfo(row._key, battle.sector) is not { } clear) group.AddClearInfo(row._key, clear = new() { index = battle.sector });
        var value = row.type == znE_SUBQUEST_GROUP_TYPE.WardenStory ? battleClearInfo.count : GetSubQuestGradeValue();
        // A worse repeat never lowers the grade: with 3 saved and 2 reached now, 3 is both kept
        // and answered.
        answer.grade = clear.grade = Math.Max(clear.grade, otherDataList.GetContentsClearGrade(battleClearInfo.type, value));
        progress.Save(group, row._key, clear);
        // The quest rules for both names read the recorded wins and ignore the amounts 1 and 0, so
        // the win has to be recorded before these reports.
        _server.UpdateQuest(znE_QUEST_TYPE.SubQuest, "ClearCount", $"{row.type}", 1);
        _server.UpdateQuest(znE_QUEST_TYPE.SubQuest, "StageClear", $"{row._key}", 0);
        _server.SubQuestInfos();
    }

    public override bool ConsumTicket(znBattleInfoParam info, int count)
    {
        if (Need<znDataInfoSubQuest>(info.param) is not { } row || _server.db_subquest.GetContentsInfo(row.type) is not { } group) return false;
        // A free quest succeeds without touching any goods. Otherwise tickets are tried first; the
        // callback runs only when an advertisement entry was used, after adCount has dropped, so
        // it saves the new number.
        return row.playType == znSubQuestPlayType.NoCost || Pay(row.group.costType, row.group.costValue, count, ref group.adCount, () =>
        {
            _server.db_subquest.Save(group);
            _server.SubQuestInfos();
        });
    }

    public override int GetBattleScore(int param) => otherDataList.GetContentsClearGrade(battleClearInfo.type, GetSubQuestGradeValue());

    protected override Goal SetClearInfo_(List<znSpawnMobInfoParam> mobList)
    {
        switch (battleClearInfo.type)
        {
            case SubQuest_Kill_All: return KillGoal(mobList, _ => true);
            case SubQuest_Kill_Object: return KillGoal(mobList, znCharacterType.Object, ref battleClearInfo.clearCount);
            // The target is the minimum count for the SR grade, or int.MaxValue when the tables
            // name none, so that falls do not end the battle early.
            case SubQuest_Kill_Count: return KillCountGoal(BestCount(SubQuest_Kill_Count));
            case SubQuest_Time:
                // No fall counts here, so killing never ends the battle. The win comes from the
                // clock: IsTimeOver is false, and GetBattleEndReason turns TimeOver into Clear.
                battleClearInfo.clearCount = int.MaxValue;
                return new(_ => false, int.MaxValue);
            default: return base.SetClearInfo_(mobList);
        }
    }

    /// <summary>
    /// The guide condition is strict: a value of 10 opens the quest once the guide stands at 11.
    /// Other condition types are open.
    /// </summary>
    bool IsOpen(znDataInfoSubQuest row) => row.conditionType switch
    {
        znSubQuestConditionType.Have_Warden => _server.db_leader.GetCharacterInfo(row.conditionValue) is { level: > 0 },
        znSubQuestConditionType.GuideQuest => row.conditionValue < _server.db_account.guideQuest.key,
        _ => true,
    };

    /// <summary>The value that is graded: the number of the fallen, or the percentage of time that is left.</summary>
    int GetSubQuestGradeValue() => battleClearInfo.type == SubQuest_Time ? (int)_server.CheckBattlePlayTime(100) : battleClearInfo.count;
}
