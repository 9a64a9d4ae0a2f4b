using System.Globalization;

namespace Wardens.Game;

/// <summary>Reports milestones of players, so that the operators learn what has brought them to the game. Nothing is written unless the event log is on.</summary>
public sealed class znAttributionTracker : znSingleton<znAttributionTracker>
{
    // 12 was never used; 44 is the gear of the captain, 45 the special weapons.
    static readonly string?[] EventNames =
    [
        null, "te_register", "te_login", "te_logout", "te_deletion", "te_guide_completed", "te_buff_activate", "te_pass_activate", "te_ad_request", "te_shop_buy",
        "te_summon", "te_init_order", null, "te_payment_fail", "te_change_nickname", "te_task_complete", "te_activity_attend", "te_rank", "sign_complete", "bond_activate",
        "te_request_board_start", "te_request_board_end", "te_request_board_change", "te_exchange_code", "te_world_start", "te_world_win", "te_world_fail", "te_mopping_up",
        "te_dungeon_start", "te_dungeon_win", "te_dungeon_fail", "challenge", "te_resource_get", "te_resource_cost", "te_equipment_synthesis", "te_rune_synthesis",
        "te_rune_dismantle", "te_skill_upgrade", "te_captain_upgrade", "te_rune_lab", "te_potential_change", "te_levelup", "te_captain_levelup", "te_skill_levelup",
        "te_equipment_levelup", "te_equipment_levelup", "te_artifact_levelup",
    ];

    /// <summary>Reports a milestone; a number that has no name reports nothing.</summary>
    public void Trace(int eventKey, IReadOnlyDictionary<string, string> eventValues)
    {
        if (eventKey >= 0 && eventKey < EventNames.Length && EventNames[eventKey] is { } name)
            Write(name, eventValues.ToDictionary(value => value.Key, object? (value) => value.Value));
    }

    /// <summary>Reports a purchase.</summary>
    public void TraceRevenue(double price, string code) => Write("purchase", new() { ["currency"] = code, ["revenue"] = price.ToString(CultureInfo.InvariantCulture) });

    static void Write(string name, Dictionary<string, object?> values)
    {
        if (GameHost.Services.Analytics is { IsOn: true } log) log.Write(name, values);
    }
}
