/*
 * Times the game's stat computation and its damage path on characters built from a small document
 * made in memory. Both measurements start with Begin, which loads that document into the shared
 * data manager and refills the shared player's bag, because characters refer to table rows and to
 * owned things by key or uid. Measure then repeats the action and keeps its lowest cost. Begin has
 * to run before any other character is made or row looked up, and it clears what the player held
 * before.
 */
using System.Diagnostics;
using System.Text.Json;
using System.Text.Json.Nodes;
using Wardens.Game;

namespace Wardens.Bench;

/// <summary>Computes a character's stats and lets characters strike one another.</summary>
public static class CharacterBench
{
    /// <summary>
    /// Warden, Monster and Weapon are keys that must match the rows written by Document. Item keys
    /// run from 1 to Items both in the tables and in the bag.
    /// </summary>
    const int Items = 300, Runes = 500, Warden = 1, Monster = 2, Weapon = 1;

    /// <summary>The microseconds and the bytes that one of many repetitions takes.</summary>
    public readonly record struct Result(double Microseconds, double Bytes);

    /// <summary>The stats of a warden with three items, a rune, a special weapon and potential, all of them last in a full bag.</summary>
    public static Result Stats()
    {
        var warden = Begin();
        return Measure(100_000, warden.stat.ComputeStat);
    }

    /// <summary>One hit from its making to its end, with ten buffs on each side that look on.</summary>
    public static Result Hit()
    {
        // A tuple is evaluated from left to right, so Begin has loaded the tables before the
        // monster is made from them. One znDamageInfo serves all hits, which keeps its own
        // creation out of the measured bytes.
        var (warden, monster, hit) = (Begin(), Make(new() { key = Monster, level = 1 }), new znDamageInfo());
        var row = znDataInfoManager.Find<znDataInfoBuff>(1)!;
        // The twenty effects are applied before the measurement, so their setup does not count,
        // only what their presence adds to each hit.
        foreach (var info in new[] { warden, monster })
            for (var i = 0; i < 10; i++) new Onlooker().Apply(info, info, row, 1);
        return Measure(1_000_000, () =>
        {
            // The record still holds the hit before, so it is emptied before the warden fills it
            // and the monster takes it.
            hit.Clear();
            warden.GetDamage(hit, true);
            monster.SetDamage(hit, warden);
            monster.UpdateHP();
        });
    }

    /// <summary>
    /// The first round only warms up. Of the five that follow, the least time and the least bytes
    /// are kept separately, so the two may come from different rounds: other work on the machine
    /// only adds to a cost.
    /// </summary>
    static Result Measure(int times, Action action)
    {
        for (var i = 0; i < times; i++) action();
        var best = new Result(double.MaxValue, double.MaxValue);
        for (var run = 0; run < 5; run++)
        {
            // The bytes are those of this thread alone; what an action allocated on another thread
            // would be missing.
            var (bytes, start) = (GC.GetAllocatedBytesForCurrentThread(), Stopwatch.GetTimestamp());
            for (var i = 0; i < times; i++) action();
            var time = Stopwatch.GetElapsedTime(start).TotalMicroseconds / times;
            // The division is done in double, so rare allocations still show: 100 bytes once in
            // 100,000 calls are 0.001 bytes a call.
            best = new(Math.Min(best.Microseconds, time), Math.Min(best.Bytes, (GC.GetAllocatedBytesForCurrentThread() - bytes) / (double)times));
        }
        return best;
    }

    static znCharacterInfo Begin()
    {
        if (!znDataInfoManager.Instance.LoadData(Document())) throw new InvalidOperationException("The document of the benchmark does not load.");
        var player = Player;
        player.Clear();
        for (var i = 1; i <= Items; i++)
        {
            var item = new znItemInfo();
            item.SetData(new() { key = i, level = 40, options = Options(3) });
            player.itemInfoList.Add(item);
        }
        for (var i = 1; i <= Runes; i++)
        {
            // All runes share key 1, so only the uid, from 1 to 500, tells them apart.
            var rune = new znRuneInfo();
            rune.SetData(new() { key = 1, uid = (ulong)i, options = Options(6) });
            player.runeInfoList.Add(rune);
        }
        var weapon = new znSpecialWeaponInfo();
        weapon.SetData(new() { key = Weapon, level = 5 });
        player.specialWeaponInfoList.Add(weapon);
        // The equipment points into the bag filled above: items 298, 299 and 300, and the rune
        // with uid 500.
        return Make(new()
        {
            key = Warden, level = 200, reinforce = 5, runeEquipInfo = new() { uid = Runes }, specialWeaponInfo = new() { key = Weapon },
            itemEquipInfo = [.. Enumerable.Range(Items - 2, 3).Select(key => new znEquipItemInfoParam { key = key })],
            potentialInfo = new()
            {
                presetInfo =
                [
                    new() { options = [.. Options(6).Select(option => new znPotentialOptionInfoParam { statType = option.statType, value = option.value, isPercent = true })] },
                ],
            },
        });
    }

    static znCharacterInfo Make(znCharacterInfoParam record)
    {
        var made = new znCharacterInfo();
        made.SetData(record, (ulong)record.key, znAttributeType.Count, null);
        return made;
    }

    /// <summary>
    /// Stat types are even numbers from 0, and all but the first option are percentages: a count of
    /// 3 gives types 0, 2 and 4, with 2 and 4 as percentages. The potential copies only type and
    /// value, and makes each a percentage.
    /// </summary>
    static List<znItemOptionInfoParam> Options(int count) =>
        [.. Enumerable.Range(0, count).Select(i => new znItemOptionInfoParam { statType = i * 2, value = 0.05f, isPercent = i > 0 })];

    static string Document()
    {
        var sheets = new JsonObject();
        // Each kind gets a sheet, even if it stays empty; Add looks its sheet up by name and would
        // fail without one.
        for (var kind = znDataInfoType.Character; kind < znDataInfoType.Count; kind++) sheets[kind.ToString()] = new JsonArray();
        void Add(znDataInfoType kind, object row) => ((JsonArray)sheets[kind.ToString()]!).Add(JsonSerializer.SerializeToNode(row));
        Add(znDataInfoType.Stat, new { Key = 1, Attack = 100, HP = 5000, Critical = 20, CriticalDamage = 0.5, DamageReduction = 0.1 });
        Add(znDataInfoType.CharacterStat, new { Key = 1, BaseStat = 1, LevelStat = 1, GradeStat = 1 });
        foreach (var (key, team, type) in new[] { (Warden, "Ally", "WardenLeader"), (Monster, "Enemy", "Boss") })
            Add(znDataInfoType.Character, new
            {
                Key = key, TeamType = team, ClassType = "Tanker", Attribute = "Fire",
                CharacterType = type, TribeType = "Human", CharacterStat = 1, Grade = 6, Rotation = true,
            });
        Add(znDataInfoType.ItemStat, new { Key = 1, Attack = 10, HP = 100, DamageReduction = 0.01 });
        for (var key = 1; key <= Items; key++) Add(znDataInfoType.Item, new { Key = key, ItemType = "Weapon", BaseStat = 1, LevelStat = 1 });
        Add(znDataInfoType.SpecialWeapon, new { Key = Weapon, ItemType = "SpecialWeapon", BaseStat = 1, LevelStat = 1 });
        Add(znDataInfoType.Buff, new { Key = 1, Name = "Onlooker", BuffType = "Empty", ApplyType = "None", DataType = "Data", ValueType = "Const", Time = -1, Overlap = true });
        return new JsonObject
        {
            ["DataNo"] = "1", ["GameData"] = sheets, ["OtherDataList"] = new JsonObject(),
            ["OtherDataOne"] = new JsonObject
            {
                ["CriticalConst"] = 100, ["SkillCoolTimeConst"] = 100, ["DamageReductionMax"] = 0.9,
                ["DamageReduceMaxValue"] = 0.9, ["RuneConstValue"] = 100,
            },
        }.ToJsonString();
    }

    /// <summary>
    /// Overrides nothing, so a hit pays only for what the game does with any buff that is present.
    /// </summary>
    sealed class Onlooker : znBuffEffect;
}
