using System.Globalization;

namespace Wardens.Week;

/// <summary>Lets lines that play well together fight the same three battles, to see what each is good for.</summary>
public static class Teams
{
    /// <summary>How strong the wardens are, and the weapon that one of them bears.</summary>
    const int Level = 20, Grade = 3, WeaponLevel = 5;

    /// <summary>The level of the foes at which a battle's length is measured, and the highest that is tried.</summary>
    const int Measured = 8, Highest = 40;

    /// <summary>Lamps with many small foes, with foes who heal one another, and with a boss.</summary>
    static readonly (string Name, int Lamp)[] Battles = [("crowd", 42), ("healers", 28), ("boss", 20)];

    /// <summary>Prints up to which level of the foes each line wins, and how many seconds it takes at an easy one.</summary>
    public static void Print(string content, TextWriter output)
    {
        using var game = new WeekGame(content, 1);
        output.WriteLine($"wardens of level {Level} with {Grade} grade-ups, those with a + with their own weapon of level {WeaponLevel}:");
        output.WriteLine($"up to which level they beat (seconds at level {Measured}), and against the boss the plan");
        output.WriteLine($"{"",16}{string.Concat(Battles.Select(battle => $"{battle.Name,12}"))}");
        foreach (var team in Plan.Teams)
        {
            Muster(team.Wardens, team.Bearer);
            output.Write($"{team.Name,-16}");
            foreach (var (_, lamp) in Battles)
                output.Write(string.Create(CultureInfo.InvariantCulture,
                    $"{game.MostBeaten(lamp, 0, Highest, static (_, level) => level),5} ({game.Fight(lamp, static _ => Measured).Seconds,2:0} s)"));
            output.WriteLine($"  {team.Boss,3}  {string.Join(' ', team.Wardens.Select(name => name == team.Bearer ? $"{name}+" : name))}");
        }
    }

    /// <summary>Puts these wardens into the line, those with the shortest reach first.</summary>
    static void Muster(string[] wardens, string bearer)
    {
        var line = wardens.Select(name => All<znDataInfoCharacter>().First(row => row.characterType == znCharacterType.WardenLeader && row.icon == name))
            .OrderBy(row => row.charStat!.attackDistance).Select(row => znGameUtil.CreateCharacterInfo(row._key, Level, Grade)).ToList();
        if (line.Find(leader => leader.data.icon == bearer) is { } armed && Player.GetSpecialWeaponInfo(armed.data.specialWeaponList[0]._key) is { } weapon)
        {
            weapon.SetParam(new() { key = weapon.key, level = WeaponLevel });
            armed.SetEquipSpecialWeapon(weapon.param, true);
        }
        Player.pcInfo.SetLevel(Level);
        Player.stageClearInfo.clearIndex = Battles.Max(battle => battle.Lamp);
        Player.stageClearInfo.isShowDialog = true;
        Player.leaderInfolist.Clear();
        Player.leaderInfolist.AddRange(line);
        var places = Player.GetBattleDeckInfo(Player.battleInfo.battleDeckIndex)!.deckList;
        places.Clear();
        places.Add(new() { key = Player.pcInfo.key });
        places.AddRange(line.Select((leader, place) => new znDeckPosParam { index = place + 1, key = leader.key, uid = leader.uid }));
    }
}
