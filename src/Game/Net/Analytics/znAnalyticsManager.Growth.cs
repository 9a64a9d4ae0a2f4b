/*
 * Reports level gains, upgrades, merges and changed options to the event log and, under a number,
 * to the attribution tracker. Where both take the same values, Milestone sends them once for each;
 * where the tracker needs other keys or fewer values, Track and Trace are chained. Lists of
 * options are spread by Flat into numbered keys. A changed rune is read for its new options during
 * the call, so the report belongs after the change, with the old options kept beforehand.
 */
using static Wardens.Game.EventValues;

namespace Wardens.Game;

public sealed partial class znAnalyticsManager
{
    /// <summary>
    /// Going from level 9 to 10 logs the numbers 9 and 10, while Trace turns them into the texts
    /// "9" and "10" for the tracker.
    /// </summary>
    public void EventDataHeroLevelUp(int prev, int next) => Sink?.Milestone("te_levelup", 41, ("prev_level", prev), ("new_level", next));

    public void EventDataLeaderLevelUp(int prev, int next) => Sink?.Milestone("te_captain_levelup", 42, ("prev_level", prev), ("new_level", next));

    public void EventDataHeroSkillLevelUp(int prev, int next, int key) => Sink?.Milestone("te_skill_levelup", 43, ("prev_level", prev), ("new_level", next), ("skill_id", key));

    public void EventDataEquipLevelUp(int prev, int next, int key) => Sink?.Milestone("te_equipment_levelup", 44, ("prev_level", prev), ("new_level", next), ("equipment_id", key));

    /// <summary>
    /// Shares its event name with EventDataEquipLevelUp; only the tracker number, 45 instead of 44,
    /// tells the two apart.
    /// </summary>
    public void EventDataLeaderEquipmentLevelUp(int prev, int next, int key) =>
        Sink?.Milestone("te_equipment_levelup", 45, ("prev_level", prev), ("new_level", next), ("equipment_id", key));

    public void EventDataArtifactLevelUp(int prev, int next, int key) =>
        Sink?.Milestone("te_artifact_levelup", 46, ("prev_level", prev), ("new_level", next), ("artiface_id", key));

    public void EventDatasHeroSkillUp(int prev, int curr, int key) =>
        Sink?.Milestone("te_skill_upgrade", 37, ("prev_upgrade", prev), ("new_upgradel", curr), ("skill_id", $"{key}"));

    public void EventDataLeaderGradeUp(int prev, int curr, int key) =>
        Sink?.Milestone("te_captain_upgrade", 38, ("prev_upgrade", prev), ("new_upgradel", curr), ("captain_id", $"{key}"));

    /// <summary>
    /// Chained by hand because the tracker gets the keys Key and Level, not the names used in the
    /// event.
    /// </summary>
    public void EventDataEquipMerge(znItemInfoParam info) =>
        Sink?.Track("te_equipment_synthesis", ("equipment_id", $"{info.key}"), ("equipment_level", $"{info.level}")).Trace(34, ("Key", info.key), ("Level", info.level));

    public void EventDataRuneMerge(string runeKey, string grade) =>
        Sink?.Track("te_rune_synthesis", ("rune_id", runeKey), ("rune_tier", grade)).Trace(35, ("key", runeKey), ("grade", grade));

    public void EventDataRuneDismantle(string runeKey, string grade) =>
        Sink?.Track("te_rune_dismantle", ("rune_id", runeKey), ("rune_tier", grade)).Trace(36, ("Key", runeKey), ("Grade", grade));

    /// <param name="before">The options that the rune had.</param>
    public void EventDataRunOptionChange(znRuneInfoParam rune, int grade, IReadOnlyList<znItemOptionInfoParam> before) =>
        Sink?.Track("te_rune_lab", [("rune_id", $"{rune.uid}"), ("rune_tier", $"{grade}"), .. Flat("before_rune_info__rune_effect_", before, Effect),
            .. Flat("after_rune_info__rune_effect_", rune.options, Effect)])
            .Trace(39, ("rune_id", rune.key), ("rune_tier", grade));

    /// <param name="before">The options that the warden had.</param>
    public void EventDataPotentialChange(int leaderKey, IReadOnlyList<znPotentialOptionInfoParam> before, IReadOnlyList<znPotentialOptionInfoParam> after) =>
        Sink?.Track("te_potential_change", [.. Flat("before_potential_info__potential_", before, Potential), .. Flat("after_potential_info__potential_", after, Potential)])
            .Trace(40, ("changeLeaderKey", leaderKey));

    /// <summary>
    /// The index goes unused, as Flat already puts it at the end of the key: the first old option
    /// yields before_rune_info__rune_effect_id0. The cast makes the name readable; a number without
    /// a name in znE_STAT would be printed as digits.
    /// </summary>
    static (string, object?)[] Effect(znItemOptionInfoParam option, int index) =>
        [("id", $"{option.uid}"), ("name", $"{(znE_STAT)option.statType}"), ("rating", $"{option.grade}"), ("value", option.value.ToString(Invariant))];

    /// <summary>
    /// Here the index is also sent as a value, so the second old option has
    /// before_potential_info__potential_index1 with the text "1". The option's value is passed on
    /// unformatted, unlike in Effect.
    /// </summary>
    static (string, object?)[] Potential(znPotentialOptionInfoParam option, int index) =>
        [("index", $"{index}"), ("id", $"{option.uid}"), ("name", $"{option.statType}"), ("value", option.value), ("rating", $"{option.grade}")];
}
