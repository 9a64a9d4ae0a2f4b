/*
 * Reports the start, win and failure of world and dungeon battles to the event log, and sends a
 * smaller set of values to the attribution tracker under a number. Each public method joins the
 * facts of the battle with those of the fighters, hands them to Track, and calls Trace on the sink
 * that Track returns. Without a Sink the whole chain is skipped, so the values are not even
 * gathered. The deck is looked up anew for each report, so it must still be the one that fought.
 */
using static Wardens.Game.EventValues;

namespace Wardens.Game;

public sealed partial class znAnalyticsManager
{
    /// <summary>
    /// Here the fighters go out as nested maps instead of flat keys. Cutting the first five
    /// characters turns hero_costume_id into costume_id, so each key from Hero must begin with
    /// hero_. Map throws on a repeated key; the place number keeps CaptainInfo0 and CaptainInfo1
    /// apart.
    /// </summary>
    public void EventDataWorldStart(znBattleInfoParam battleParam, znCharacterInfo pcInfo) =>
        Sink?.Track("te_world_start", [.. World(battleParam), ("is_first", false),
                ("heroInfo", Map(Hero(pcInfo).Select(value => (value.Key["hero_".Length..], value.Value)))),
                ("captainInfo", Map(Captains(battleParam).Select((captain, index) => ($"CaptainInfo{index}", (object?)Map(Captain(captain))))))])
            .Trace(24, ("StartKey", battleParam.sector));

    public void EventDataWorldWin(znBattleInfoParam battleParam, znCharacterInfo pcInfo, float clearTime) =>
        Sink?.Track("te_world_win", [.. World(battleParam), ("rank", "MainClear"), .. Line(battleParam, pcInfo, isWorld: true), ("duration", clearTime)])
            .Trace(25, ("MainbattleIndex", battleParam.sector));

    public void EventDataWorldFail(znBattleInfoParam battleParam, znCharacterInfo pcInfo, float clearTime, string failReason) =>
        Sink?.Track("te_world_fail", [.. World(battleParam), .. Line(battleParam, pcInfo, isWorld: true), ("fail_reason", failReason), ("duration", clearTime)])
            .Trace(26, ("MainbattleIndex", battleParam.sector));

    /// <summary>
    /// Unlike the start of a world battle, this sends the fighters as flat keys. With isWorld
    /// false, Line leaves out each captain's rune, costume and potential.
    /// </summary>
    public void EventDataContentsStart(znBattleInfoParam battleParam, znCharacterInfo pcInfo) =>
        Sink?.Track("te_dungeon_start", [.. Dungeon(battleParam), .. Line(battleParam, pcInfo, isWorld: false)]).Trace(28, ("StartKey", battleParam.sector));

    public void EventDataContentsWin(znBattleInfoParam battleParam, znCharacterInfo pcInfo, float clearTime) =>
        Sink?.Track("te_dungeon_win", [.. Dungeon(battleParam), .. Line(battleParam, pcInfo, isWorld: false), ("duration", clearTime)])
            .Trace(29, ("ContentsClear", battleParam.sector));

    public void EventDataContentsFail(znBattleInfoParam battleParam, znCharacterInfo pcInfo, float clearTime, string failReason) =>
        Sink?.Track("te_dungeon_fail", [.. Dungeon(battleParam), .. Line(battleParam, pcInfo, isWorld: false), ("duration", clearTime), ("fail_reason", failReason)])
            .Trace(30, ("ContentsFail", battleParam.sector));

    /// <summary>
    /// Matches by preset number, not by position in the list. Without a match the power is reported
    /// as 0 and no captains are listed.
    /// </summary>
    static znBattleDeckInfoParam? Deck(znBattleInfoParam battle) => Player.battleDeck.Find(deck => deck.preset == battle.battleDeckIndex);

    static (string, object?)[] World(znBattleInfoParam battle) =>
        [("world_id", $"{battle.sector}"), ("world_difficulty", $"{battle.sector}"), ("total_power", Deck(battle)?.GetTotalCombat() ?? 0)];

    /// <summary>
    /// A battle without a stage gives an empty dungeon_type, since null formats as empty text.
    /// </summary>
    static (string, object?)[] Dungeon(znBattleInfoParam battle) =>
        [("dungeon_type", $"{battle.GetStage()?.type}"), ("dungeon_id", $"{battle.sector}"), ("total_power", Deck(battle)?.GetTotalCombat() ?? 0)];

    /// <summary>
    /// A place with key 0 becomes null instead of being dropped, so the numbers that Flat adds stay
    /// those of the places: if place 1 is empty, the captain after it still gets
    /// captain_info__captain_id2.
    /// </summary>
    static IEnumerable<znCharacterInfo?> Captains(znBattleInfoParam battle) =>
        Deck(battle)?.deckList.Select(place => place.key == 0 ? null : Player.GetCharacterInfo(place.key)) ?? [];

    /// <summary>Who fights, with what each wears.</summary>
    static IEnumerable<(string, object?)> Line(znBattleInfoParam battle, znCharacterInfo hero, bool isWorld) =>
    [
        ("is_first", false), .. Hero(hero).Select(value => ($"hero_info__{value.Key}", value.Value)),
        .. Flat("captain_info__captain_", Captains(battle), (captain, _) => isWorld ? [.. Captain(captain), .. Costume(captain)] : Captain(captain)),
    ];

    static (string Key, object? Value)[] Hero(znCharacterInfo hero) =>
    [
        ("hero_costume_id", $"{hero.param.costumeKey}"), ("hero_equipment_id", hero.itemEquipInfo.Select(item => item.key).ToList()),
        ("hero_skill_list", Skills(hero)),
    ];

    /// <summary>An empty place of the line is reported too, with empty values.</summary>
    static (string Key, object? Value)[] Captain(znCharacterInfo? captain) =>
    [
        ("id", captain is null ? null : $"{captain.uid}"), ("level", captain?.level ?? 0), ("star", captain?.starGrade ?? 0), ("quality", captain?.reinforce ?? 0),
        ("power", (double)(captain?.combat ?? 0)), ("equipment_list", captain?.itemEquipInfo.Select(item => item.key).ToList() ?? []), ("skill_list", Skills(captain)),
    ];

    /// <summary>
    /// These keys join those of Captain in one flat report, so they must differ from them; in Track
    /// a later value replaces an earlier one under the same key.
    /// </summary>
    static (string Key, object? Value)[] Costume(znCharacterInfo? captain) =>
    [
        ("rune_id", captain?.runeEquipInfo is { } rune ? $"{rune.uid}" : null), ("costume_id", captain is null ? null : $"{captain.param.costumeKey}"),
        ("potential", PotentialOf(captain)),
    ];

    static List<int> Skills(znCharacterInfo? character) => character?.skillInfoList.Select(slot => slot.data._key).ToList() ?? [];

    /// <summary>
    /// Takes only the options of the preset now chosen; no captain or no such preset gives an empty
    /// list.
    /// </summary>
    static List<ulong> PotentialOf(znCharacterInfo? character) =>
        character?.GetPotentialPresetInfo(character.potentialInfo.preset)?.options.Select(option => option.uid).ToList() ?? [];
}
