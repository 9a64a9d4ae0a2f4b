/*
 * Rolls, switches and locks the sets of options that make up a warden's potential. Each request
 * finds its warden and set through GetPreset, which yields null for an index out of range or a
 * warden not owned, and is then refused. Changes are made directly on the found objects and saved
 * through db_leader before the answer goes out.
 */
namespace Wardens.Game;

public sealed partial class znLocalServer
{
    /// <summary>Rolls a set of a warden's potential anew, but for the options that are kept.</summary>
    public znResultCode LeaderPotentialRoll(znLeaderPotentialRollPacket.RequestData data)
    {
        if (GetPreset(data.leaderKey, data.preset) is not (var leader, var preset)) return Refuse("Server Potential 에러!");
        var slots = znGameUtil.GetPotentialSlotsToRoll(preset, leader.reinforce);
        // Payment comes last in the condition, so no dice are spent when there is no slot to roll.
        // The price depends on how many options are locked.
        if (slots.Count == 0 || !ConsumeGoods(znE_GOODS_TYPE.PotentialDice, znGrowthFormula.GetPotentialRollNeedGoods(preset.lockCount))) return Refuse("Server Potential 에러!");
        // A copy, because the list itself is changed below and the old options are needed for
        // comparison.
        var before = preset.options.ToList();
        foreach (var slot in slots)
        {
            var option = CreatePotentialOption();
            // A slot beyond the end is appended, so the slots must ascend: with two options, slots
            // 1 and 2 replace the second and add a third.
            if (slot < preset.options.Count) preset.options[slot] = option;
            else preset.options.Add(option);
        }
        db_leader.SavePotential(leader, data.preset);
        znAnalyticsManager.Instance.EventDataPotentialChange(leader.key, before, [.. preset.options.Except(before)]);
        UpdateQuest(znE_QUEST_TYPE.Leader, "PotentialRoll", "", 1);
        return Answer(new znLeaderPotentialRollPacket.ResponseData { leaderKey = leader.key, preset = data.preset, potential = preset, changeList = slots });
    }

    /// <summary>Switches to another set of a warden's potential.</summary>
    public znResultCode LeaderPotentialPreset(znLeaderPotentialPresetPacket.RequestData data)
    {
        // The set itself is not needed here, but it must exist before it can be selected.
        if (GetPreset(data.leaderKey, data.preset) is not (var leader, _)) return Refuse("Server Potential 에러!");
        leader.potentialInfo.preset = data.preset;
        db_leader.SavePotentialPreset(leader);
        return Answer(new znLeaderPotentialPresetPacket.ResponseData { leaderKey = leader.key, preset = data.preset });
    }

    /// <summary>Locks an option against rolls, or unlocks it.</summary>
    public znResultCode LeaderPotentialLock(znLeaderPotentialLockPacket.RequestData data)
    {
        if (GetPreset(data.leaderKey, data.preset) is not (var leader, var preset) || preset.options.Find(option => option.uid == data.uid) is not { } option)
            return Refuse("Server Potential 에러!");
        // Flips the present state, so the same request twice restores it; the answer tells which
        // state came out.
        option.isLock = !option.isLock;
        db_leader.SavePotential(leader, data.preset);
        return Answer(new znLeaderPotentialLockPacket.ResponseData { leaderKey = leader.key, preset = data.preset, uid = option.uid, isLock = option.isLock });
    }

    /// <summary>Draws an option: a random grade, and one of the stats that this grade can have.</summary>
    static znPotentialOptionInfoParam CreatePotentialOption()
    {
        var grade = otherDataList.GetLeaderPotentialOption()!;
        var (low, high) = (Need<znDataInfoStat>(grade.minKey)!.stat, Need<znDataInfoStat>(grade.maxKey)!.stat);
        // A stat counts only if both ends of the grade's range are above zero.
        var able = Enumerable.Range(0, (int)znE_STAT.Count).Where(stat => low[stat] > 0 && high[stat] > 0).ToList();
        var stat = PickRandom(able);
        // Starts at the low end and adds a draw over the span: from 10 to 30, that is 10 plus a
        // draw up to 20.
        return new() { uid = znDB_Account.GetUID(), grade = grade.grade, statType = stat, value = low[stat] + Draw.NumberUpTo(high[stat] - low[stat]), isPercent = true };
    }

    (znCharacterInfoParam Leader, znPotentialPresetInfoParam Preset)? GetPreset(int leaderKey, int preset) =>
        preset < otherData.leaderPotentialPresetCount && GetOwnLeader(leaderKey) is { } leader
            && leader.potentialInfo.presetInfo.ElementAtOrDefault(preset) is { } found ? (leader, found) : null;
}
