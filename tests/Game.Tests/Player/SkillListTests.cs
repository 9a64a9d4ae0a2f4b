/*
 * Checks which skills a character has, at which index and level, and how passive skills enter its
 * combat value. Skilled builds tables with a warden (20), a player character (21), a monster (22)
 * and a special weapon (9) that brings skill 5. The tests load them, make a character from a
 * record, and compare its list in the short form that Skills writes. Tables and the player's own
 * lists must be filled before the character is made, since its skills are drawn from them.
 */
namespace Wardens.Game.Tests;

public sealed class SkillListTests : PlayerTest
{
    static GameData Skilled()
    {
        // In LeaderSkillOpenLevel, Param1 is the place of the skill, Param2 the level and Param4
        // the rank that the warden needs for it.
        var data = World().With(znDataInfoType.Character, Character(20, "WardenLeader", skills: [1, 2, 3])).With(znDataInfoType.Character, Character(21, "Player", skills: [1]))
            .With(znDataInfoType.Character, Character(22, "Monster", "Enemy", skills: [1, 2, 3, 4]))
            .With(znDataInfoType.SpecialWeapon, new { Key = 9, ItemType = "SpecialWeapon", OwnerKey = 20, SkillKey = 5 })
            .List("LeaderSkillOpenLevel", new { Param1 = 1, Param2 = 1, Param4 = 0 }, new { Param1 = 2, Param2 = 10, Param4 = 3 }, new { Param1 = 3, Param2 = 1, Param4 = 2 });
        for (var key = 1; key <= 5; key++) data.With(znDataInfoType.Skill, new { Key = key, SkillType = key == 2 ? "Passive" : "Active" });
        return data;
    }

    /// <summary>
    /// Writes each skill as index:key/level, followed by L if it is locked and by a minus if it is
    /// not used automatically.
    /// </summary>
    static string Skills(znCharacterInfo info) =>
        string.Join(' ', info.skillInfoList.Select(slot => $"{slot.index}:{slot.data._key}/{slot.level}{(slot.isLock ? "L" : "")}{(slot.isAuto ? "" : "-")}"));

    /// <summary>
    /// An open skill has the rank plus one as its level, a locked one has level 1. Skill 2 needs
    /// both level 10 and rank 3, so it stays locked at level 10 with rank 2 and at level 9 with
    /// rank 3.
    /// </summary>
    [Theory]
    [InlineData(10, 2, "1:1/3 2:2/1L 3:3/3")]
    [InlineData(9, 3, "1:1/4 2:2/1L 3:3/4")]
    [InlineData(10, 3, "1:1/4 2:2/4 3:3/4")]
    public void A_warden_learns_skills_by_level_and_rank(int level, int reinforce, string skills)
    {
        Skilled().Load();
        Assert.Equal(skills, Skills(Make(20, level, reinforce)));
    }

    [Fact]
    public void Each_skill_of_a_character_has_a_unique_index()
    {
        Skilled().Load();
        var weapon = new znSpecialWeaponInfo();
        weapon.SetData(new() { key = 9, level = 6 });
        Player.specialWeaponInfoList.Add(weapon);
        // The skill of the special weapon comes after the warden's own three and has the level of
        // the weapon, 6.
        var warden = Make(20, 1, with: record => (record.specialWeaponInfo, record.skillEquipInfoList) = (new() { key = 9 }, [new() { key = 1, isAuto = false }]));
        Assert.Equal("1:1/1- 2:2/1L 3:3/1L 4:5/6", Skills(warden));

        Player.skillInfoList.AddRange([znSkillInfo.Create(3, 7)!, znSkillInfo.Create(4, 8)!]);
        // The index follows the order of the equipped records, after the character's own skill.
        // The slotIndex goes to uiSlotIndex only, which is -1 for the own skill.
        var captain = Make(21, 2, with: record => record.skillEquipInfoList.AddRange([new() { key = 4, slotIndex = 2 }, new() { key = 3, slotIndex = 0, isAuto = false }]));
        Assert.Equal("1:1/2 2:4/8 3:3/7-", Skills(captain));
        Assert.Equal([-1, 2, 0], captain.skillInfoList.Select(slot => slot.uiSlotIndex));
        captain.SetSkillAuto(3, true);
        Assert.Equal("1:1/2 2:4/8 3:3/7", Skills(captain));
    }

    /// <summary>
    /// A SkillCount of 0 sets no limit, and a SkillLevel of 0 leaves the skills at the monster's
    /// level, here 30.
    /// </summary>
    [Theory]
    [InlineData(2, 0, "1:1/30 2:2/30")]
    [InlineData(0, 4, "1:1/4 2:2/4 3:3/4 4:4/4")]
    public void A_spawn_limits_skills_and_sets_their_level(int count, int level, string skills)
    {
        Skilled().With(znDataInfoType.SpawnGroup, new { Key = 1 })
            .With(znDataInfoType.SpawnData, new { Key = 1, SpawnGroup = 1, CharacterKey = 22, SkillCount = count, SkillLevel = level }).Load();
        var monster = new znCharacterInfo();
        monster.SetData(new() { key = 22, level = 30 }, 1, znAttributeType.None, Row<znDataInfoSpawnData>(1));
        Assert.Equal((skills, znAttributeType.None), (Skills(monster), monster.attribute));
    }

    [Fact]
    public void Passive_skills_affect_their_targets_and_previews_change_no_real_stats()
    {
        RulesHost.Now = RulesHost.Now with { GetFindType = name => Enum.Parse<znFindType>(name) };
        var data = World().With(znDataInfoType.Character, Character(20, "WardenLeader", skills: [1, 2])).With(znDataInfoType.Character, Character(21, "Player", skills: [3]))
            .With(znDataInfoType.BuffStat, new { Key = 1, Type1 = "Attack", Value1 = 10 }).With(znDataInfoType.BuffStat, new { Key = 2, Type1 = "Attack", Value1 = 0.5 })
            .List("LeaderSkillOpenLevel", new { Param1 = 1 }, new { Param1 = 2 }).List("CombatPowerValue", new { Param1 = "Attack", Param2 = 1 });
        foreach (var (key, target) in new[] { (1, "Self"), (2, "AllyWithoutSelf"), (3, "Ally") })
            data.With(znDataInfoType.Skill, new { Key = key, SkillType = "Passive", FindTarget = target })
                .With(znDataInfoType.Buff, TestBuff.Row(key, "Stat", "Buff", overlap: true, param1: "1", param2: "1", skill: key));
        data.Load();
        Player.pcInfo.SetData(new() { key = 21, level = 2 }, 1, znAttributeType.Count, null);

        var warden = Make(20, 1);
        // 100 of its own, 10 by skill 1 at level 1, and 20 by the captain's skill 3 at level 2.
        // Skill 2 leaves out its owner.
        Assert.Equal(130, warden.combat);
        // The preview counts skill 1 one level higher, 100 + 20 + 20.
        Assert.Equal(140, warden.GetCombat(1));
        // Computing the stats anew must give the same values: the preview has left nothing behind,
        // and passive skills raise the combat value but not the stat itself.
        warden.SetLevel(1);
        Assert.Equal((130f, 100f), (warden.combat, warden.GetStat(znE_STAT.Attack)));
        Assert.Equal(120, Player.pcInfo.combat);
    }
}
