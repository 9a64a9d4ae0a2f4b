/*
 * Runs the server's side of a dungeon battle, from the entry check through the goal to the grade
 * and the stored record. BattleStart only tests whether the dungeon is open and can be paid for;
 * ConsumTicket is what pays. SetClearInfo_ sets the numbers in battleClearInfo that
 * GetContentsGradeValue later compares, so the goal must be set before a battle is graded.
 * BattleEnd and GetBattleScore grade by the same value, but only BattleEnd stores it.
 * ContentsSweep joins the entry check and the payment without a battle between them.
 */
using static Wardens.Game.znE_STAGE_TYPE;

namespace Wardens.Game;

/// <summary>Battles in the dungeons: they are graded, and cost a ticket when they are won.</summary>
public sealed class znLocalContentsBattleProcessor(znLocalServer server) : znServerBattleProcessor(server)
{
    public override bool isPaidFirst => true;

    public override bool BattleStart(znBattleInfoParam info)
    {
        // The param is the key of the dungeon's row and the sector is the step within it. The row
        // must also belong to the stage that was asked for.
        if (Find<znDataInfoContents>(info.param) is not { } row || row.stage != info.GetStageKey() || _server.db_contents.GetContentsInfo(row.type) is not { } group)
            return Refuse($"Server znDataInfoContents Error key{info.param}");
        if (!CanPay(row.group.costType, row.group.costValue, group.adCount)) return false;
        // IsMaker lifts only the demand that the step is open; the price has been tested before.
        return _server.db_contents.IsContentsStepOpen(row.type, row._key, info.sector) || IsMaker || Refuse("Server Contents Check Fail prev Stage clear");
    }

    /// <summary>
    /// In a Contents_Skill battle the fall of the tree loses at once, without the base method. A
    /// null mob fails the comparison and goes to the base.
    /// </summary>
    public override znBattleEndReason KillMobProcess(znSpawnMobInfoParam? mob) =>
        battleClearInfo.type == Contents_Skill && mob?.data!.characterType == znCharacterType.Contents_Tree ? znBattleEndReason.Failed : base.KillMobProcess(mob);

    public override void BattleEnd(znBattleEndPacket.RequestData request, znBattleEndPacket.ResponseData answer)
    {
        var battle = _server.db_battle.battleInfo;
        var (row, progress) = (Need<znDataInfoContents>(battle.param)!, _server.db_contents);
        var group = progress.GetContentsInfo(row.type)!;
        // No record means the first clear of this step. The record is added here, so a later win
        // finds it and the first reward is given once.
        if (group.GetClearInfo(row._key, battle.sector) is not { } clear)
        {
            group.AddClearInfo(row._key, clear = new() { index = battle.sector });
            if (row.GetContents(battle.sector) is { firstClearRewardKey: > 0 and var first }) znGameUtil.GetRewardInfoParamFromGroup(first, _server.battleRewards, isAll: false);
        }
        // For the types with a target, -1 means that it has fallen, and otherwise the value is at
        // least 1. With a clearCount of 1 and a reported 0, a count of 1 gives -1, but a count of
        // 0 gives 1.
        var value = GetContentsGradeValue((int)request.param);
        // The record keeps the best grade but the latest value, while the answer carries this
        // battle's grade. With 3 stored and 2 reached now, the record stays at 3 and the answer
        // says 2.
        var grade = otherDataList.GetContentsClearGrade(battleClearInfo.type, value);
        (clear.grade, clear.count) = (Math.Max(clear.grade, grade), value);
        (answer.grade, answer.param) = (grade, value);
        progress.Save(group, row._key, clear);
        // One win moves several quest counters by 1 each, from this one dungeon to any dungeon.
        // The grades counted are this battle's, not the best.
        Count("ClearCountByKey", $"{row._key}");
        Count("ClearCount", $"{row.type}");
        Count("ClearCount", "");
        Count("HighGradeCount", $"{grade}");
        Count("HighGradeCountByType", $"{row.type},{grade}");
        Count("Clear", $"{row.type}");
        _server.ContentsInfos();

        void Count(string what, string which) => _server.UpdateQuest(znE_QUEST_TYPE.DungionClear, what, which, 1);
    }

    public override bool ConsumTicket(znBattleInfoParam info, int count)
    {
        if (Need<znDataInfoContents>(info.param) is not { } row || _server.db_contents.GetContentsInfo(row.type) is not { } group) return false;
        // The adCount goes in by reference because Pay may change it, and the callback then saves
        // the group that holds it.
        return Pay(row.group.costType, row.group.costValue, count, ref group.adCount, () =>
        {
            _server.db_contents.Save(group);
            _server.ContentsInfos();
        });
    }

    public override int GetBattleScore(int param) => otherDataList.GetContentsClearGrade(battleClearInfo.type, GetContentsGradeValue(param));

    /// <summary>Several battles at once can only be paid with tickets, not with an advertisement.</summary>
    public override bool ContentsSweep(znBattleInfoParam info, int count)
    {
        // BattleStart has already tested the price of one battle, advertisements included, so only
        // a larger count is tested again. At a cost of 2, five battles need 10. The cast comes
        // before the product, so a large count cannot overflow an integer.
        if (count < 1 || !BattleStart(info) || Need<znDataInfoContents>(info.param)?.group is not { } group) return false;
        return (count == 1 || CanPay(group.costType, (double)group.costValue * count, adCount: 0)) && ConsumTicket(info, count);
    }

    /// <summary>Running out of time is a defeat only in dungeons that count the fallen, and only if no foe has fallen.</summary>
    protected override bool IsTimeOver => battleClearInfo is { type: Contents_Gold or Contents_Item or Contents_Warden or Contents_InfiniteKill, count: 0 };

    protected override Goal SetClearInfo_(List<znSpawnMobInfoParam> mobList)
    {
        switch (battleClearInfo.type)
        {
            case Contents_Exp: return KillGoal(mobList, znCharacterType.Contents_Scarecrow, ref battleClearInfo.clearCount);
            case Contents_Item: return KillGoal(mobList, znCharacterType.Contents_Arsenal, ref battleClearInfo.clearCount);
            case Contents_Warden: return KillGoal(mobList, znCharacterType.Contents_Camp, ref battleClearInfo.clearCount);
            case Contents_Rune or Contents_LavaGolem: return KillGoal(mobList, znCharacterType.Contents_RuneBoss, ref battleClearInfo.clearCount);
            case Contents_Skill:
                var bosses = KillGoal(mobList, znCharacterType.Boss, ref battleClearInfo.bossCount);
                // Without a boss among the foes, clearCount is put out of reach.
                if (bosses.Needed == 0) battleClearInfo.clearCount = int.MaxValue;
                return bosses;
            // Outside Contents_Gold the number is one that no count of the fallen will reach in
            // practice.
            default: return KillCountGoal(battleClearInfo.type == Contents_Gold ? BestCount(Contents_Gold) : int.MaxValue);
        }
    }

    /// <summary>The value that is graded: the number of the fallen, or what is left of the battle's target in percent.
    /// The screen reports the percentage, but whether the target has fallen is decided here.</summary>
    int GetContentsGradeValue(int param) => battleClearInfo.type switch
    {
        Contents_Exp or Contents_Rune or Contents_LavaGolem => battleClearInfo.count >= battleClearInfo.clearCount ? -1 : Math.Max(param, 1),
        Contents_Skill => param,
        _ => battleClearInfo.count,
    };
}
