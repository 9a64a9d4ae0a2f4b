/*
 * Checks how table rows turn numbered or paired columns into lists and link to rows of other
 * tables. Tests describe the rows with GameData, load them and fetch the result by key through Row
 * or a static lookup. Many inputs leave a gap in the numbered columns on purpose, because some
 * lists stop at a gap and others skip it. The last test guards the lookup itself against
 * allocating.
 */
namespace Wardens.Game.Tests;

public sealed class RowTests : GameDataTest
{
    /// <summary>
    /// In an ItemStat row a pair overrides the column, so HP is 50 and not 100, and the empty Type2
    /// ends the pairs, so Attack keeps 5 from its column. A Stat row uses its columns and ignores
    /// pairs; a BuffStat row ignores the columns, so its HP is 0.
    /// </summary>
    [Fact]
    public void Stats_are_read_from_columns_and_from_pairs_up_to_the_first_gap()
    {
        new GameData().With(znDataInfoType.ItemStat, new { Key = 1, HP = 100, Attack = 5, Type1 = "HP", Value1 = 50, Type2 = "", Value2 = 9, Type4 = "Attack", Value4 = 1 })
            .With(znDataInfoType.Stat, new { Key = 1, HP = 100, Type1 = "HP", Value1 = 50 })
            .With(znDataInfoType.BuffStat, new { Key = 1, HP = 100, Type1 = "Attack", Value1 = 1 }).Load();
        Assert.Equal((50f, 5f), (Row<znDataInfoItemStat>(1).stat[(int)znE_STAT.HP], Row<znDataInfoItemStat>(1).stat[(int)znE_STAT.Attack]));
        Assert.Equal((100f, 0f), (Row<znDataInfoStat>(1).stat[(int)znE_STAT.HP], Row<znDataInfoBuffStat>(1).stat[(int)znE_STAT.HP]));
    }

    [Fact]
    public void Members_stand_at_the_positions_of_their_formation()
    {
        // Builds a row with the 28 numbered columns that a formation or member row must have, plus
        // its key.
        object Line(string column, Func<int, object> cell) => Enumerable.Range(1, 28).ToDictionary(n => $"{column}_{n}", cell).Append(new("Key", 1)).ToDictionary();
        var data = new GameData().Constant("MaxPlayerMemberSlot", 3).With(znDataInfoType.PlayerDeckGroup, new { Key = 1, Formation = 1, Member = 1 })
            .With(znDataInfoType.PlayerDeckFormation, Line("Pos", n => $"{n} , -2"))
            .With(znDataInfoType.PlayerDeckMemberInfo, Line("Slot", n => n switch { 1 => 101, 3 => 103, _ => 0 }));
        data.Load();
        // Empty slots are closed up: the member of slot 3 stands at position 2, not 3. The total
        // list also numbers the entries from 0 and fills up with key 0 to MaxPlayerMemberSlot,
        // here 3.
        Assert.Equal([(101, new Vector3(1, -2, 0)), (103, new(2, -2, 0))], Row<znDataInfoPlayerDeckGroup>(1).GetMemberList());
        Assert.Equal([(0, 101, new Vector3(1, -2, 0)), (1, 103, new(2, -2, 0)), (2, 0, new(3, -2, 0))], Row<znDataInfoPlayerDeckGroup>(1).GetTotalMemberlist());
        Assert.Equal(["Slot 수 부족! 슬롯은 28개까지 존재해야함 ID : 2"], data.With(znDataInfoType.PlayerDeckMemberInfo, new { Key = 2, Slot_1 = 1 }).Load(out _));
    }

    [Fact]
    public void Each_screen_gets_the_default_illustration_or_the_chosen_one()
    {
        var data = new GameData().With(znDataInfoType.IllustGroup, new
        {
            Key = 1, CharacterKey = 100, SkillillustType = "Default", ProfileillustType = "Default", BookillustType = "Default", GachaillustType = "SingleIllust",
            BattleIllustType = "Default", PanelIllustType = "Default",
        });
        // With changes the document it is called on, so its result can be dropped. The row of
        // index 3 is added first, so the default illustration can't simply be the first row of the
        // table.
        foreach (var index in new[] { 3, 1 }) data.With(znDataInfoType.SingleIllust, new { Key = index * 10, GroupKey = 1, Index = index });
        data.With(znDataInfoType.ProfileIllust, new { Key = 1, IllustKey = 10 }).With(znDataInfoType.CommonIllust, new { Key = 1, GroupKey = 1 }).Load();

        znDataInfoSingleIllust? single = null;
        znDataInfoProfileIllust? profile = null;
        // The lookup goes by the character key 100, not the group key 1. Profiles are set to
        // Default, so the asked index 3 is ignored and the illustration of index 1 comes back,
        // together with the profile row that refers to its key 10.
        znDataInfoIllustGroup.GetProfileIllustData(100, 3, ref profile, ref single);
        Assert.Equal((10, 1), (single!._key, profile!._key));
        znDataInfoGachaIllust? gacha = null;
        znDataInfoIllustGroup.GetGachaIllustData(100, 3, ref gacha, ref single);
        Assert.Equal((30, null), (single!._key, gacha));
        // An unknown index must also clear the ref argument, which still holds illustration 30
        // from the call before; otherwise a caller would show a stale picture.
        Assert.Equal(["해당 캐릭터에 해당 키에 일러스트 키가 없음 : 7"], GameData.Lines(() => znDataInfoIllustGroup.GetGachaIllustData(100, 7, ref gacha, ref single)));
        Assert.Null(single);
        Assert.Single(GameData.Lines(() => Assert.False(znDataInfoIllustGroup.CheckBattleIllust(101))));
        // The CommonIllust row has no character column; the key 100 is taken from its group.
        Assert.Equal(100, znDataInfoIllustGroup.GetCommonIllustData(100)!.characterKey);
    }

    [Fact]
    public void Characters_are_linked_to_their_skills_weapons_and_coats()
    {
        // The row is a dictionary because a column name varies: for a null rotation the Rotation
        // column is absent and a Note column takes its place.
        object Character(int key, string type = "WardenLeader", bool? rotation = true, int stat = 1) => new Dictionary<string, object>
        {
            ["Key"] = key, ["TeamType"] = "Ally", ["ClassType"] = "Archer", ["Attribute"] = "Fire", ["CharacterType"] = type, ["TribeType"] = "Elf", ["CharacterStat"] = stat,
            ["BaseSkill1"] = 1, ["BaseSkill3"] = 2, [rotation is null ? "Note" : "Rotation"] = rotation ?? false,
        };
        // A new document per call keeps the deliberately broken characters at the end out of each
        // other's load.
        GameData Data() => new GameData().With(znDataInfoType.CharacterStat, new { Key = 1, BaseStat = 1, LevelStat = 1 }).With(znDataInfoType.Stat, new { Key = 1 })
            .With(znDataInfoType.Skill, new { Key = 1, SkillType = "Aura", CoolTime = -5 }).With(znDataInfoType.Skill, new { Key = 2, SkillType = "Passive" });

        znDataInfoSkill? drawn = null;
        DataHost.Now = DataHost.Now with { SetGraphStat = (_, skill) => drawn = skill };
        Data().With(znDataInfoType.Character, Character(1, rotation: false)).With(znDataInfoType.Character, Character(2, "EpicSummon"))
            .With(znDataInfoType.SpecialWeapon, new { Key = 1, ItemType = "SpecialWeapon", OwnerKey = 1 })
            .With(znDataInfoType.CharacterCostumeGroup, new { Key = 1, OwnerKey = 1 }).With(znDataInfoType.CharacterCostume, new { Key = 5, Group = 1 }).Load();
        var warden = Row<znDataInfoCharacter>(1);
        // BaseSkill2 is absent, yet the skill of BaseSkill3 is in the list, so a gap is skipped
        // here and doesn't end the reading.
        Assert.Equal([1, 2], warden.skillKeyList);
        Assert.Equal((false, true, 1), (warden.rotation, Row<znDataInfoCharacter>(2).rotation, warden.specialWeaponList.Count));
        Assert.Equal((znE_SHORTCUT_TYPE.None, null), (warden.costumeGroup!.GetCostumeData(5)!.shortCut, warden.costumeGroup.GetCostumeData(6)));
        Assert.True(Row<znDataInfoCharacter>(2).IsBossCharacter() && Row<znDataInfoCharacter>(2).IsSummon());
        // The sign of CoolTime is a flag: -5 is stored as a cool time of 5 with isStartRun set.
        Assert.Equal((2, 5f, true), (drawn!._key, Row<znDataInfoSkill>(1).coolTime, Row<znDataInfoSkill>(1).isStartRun));

        Assert.Contains("Character key 3 Rotation Data 비정상!", Data().With(znDataInfoType.Character, Character(3, rotation: null)).Load(out _));
        Assert.Contains("CharacterStat  Data 비정상 CharacterKey 3", Data().With(znDataInfoType.Character, Character(3, stat: 0)).Load(out _));
    }

    /// <summary>
    /// The levels add up over the steps from 0 to the given one. Step 9 gives ten steps of 1, which
    /// is 10; step 12 adds three steps of 2 and gives 16. A MaxStep of -1 leaves the range open,
    /// and a step of -1 gives 0.
    /// </summary>
    [Fact]
    public void Bastion_levels_rise_with_each_step_of_the_bastion_master()
    {
        new GameData().With(znDataInfoType.BastionMasterLevelGap, new { Key = 1, MaxStep = 9, AddLevel = 1 })
            .With(znDataInfoType.BastionMasterLevelGap, new { Key = 2, MinStep = 10, MaxStep = -1, AddLevel = 2 }).Load();
        Assert.Equal([0, 10, 16], new[] { -1, 9, 12 }.Select(znDataInfoBastionMasterLevelGap.GetSectorAddLevel));
    }

    /// <summary>
    /// Dropping a zero draw rate moves later rates forward, so 0.25 from Rate3 stands at index 1,
    /// while Rate5 after the absent Rate4 is not read. Request rates keep their zero, so their
    /// index still matches the rank column. LeaderKey3 is read past the gap at 2, but CollectBuff3
    /// is not. A gacha row whose only rate is zero is logged.
    /// </summary>
    [Fact]
    public void Zero_draw_rates_are_skipped_and_zero_request_rates_are_kept()
    {
        var data = new GameData().With(znDataInfoType.GachaLevelGroup, new { Key = 1, Type = "CharacterGacha" })
            .With(znDataInfoType.GachaRateInfo, new { Key = 1, Group = 1, Level = 1, Rate1 = 0.5, Rate2 = 0, Rate3 = 0.25, Rate5 = 1 })
            .With(znDataInfoType.RequestLevel, new { Key = 1, RankRate1 = 0, RankRate2 = 50, RankRate3 = 50 })
            .With(znDataInfoType.Relation, new { Key = 1, LeaderKey1 = 11, LeaderKey3 = 13, LeaderKey7 = 17, CollectBuff1 = 1, ConditionLevel1 = 5, CollectBuff3 = 3 });
        data.Load();
        Assert.Equal([0.5f, 0.25f], Row<znDataInfoGachaLevelGroup>(1).GetRateInfo(1)!.rateList);
        Assert.Equal([0f, 50, 50], Row<znDataInfoRequestLevel>(1).rankRateList);
        Assert.Equal([11, 13], Row<znDataInfoRelation>(1).leaderKeyList);
        Assert.Equal([(1, 5)], Row<znDataInfoRelation>(1).collectBuff);
        Assert.Contains("Gacha RateInfo Error", data.With(znDataInfoType.GachaRateInfo, new { Key = 2, Group = 1, Rate1 = 0 }).Load(out _));
    }

    [Fact]
    public void Finding_a_row_allocates_no_memory()
    {
        new GameData().With(znDataInfoType.Region, new { Key = 1 }).Load();
        var manager = GameData.Manager;
        // This call before the measurement lets one-time work, such as compiling the method,
        // happen outside the count.
        manager.GetDataInfo<znDataInfoRegion>(1, znDataInfoType.Region);
        var before = GC.GetAllocatedBytesForCurrentThread();
        // The key alternates between 0, which has no row, and 1, which has one, so neither a hit
        // nor a miss may allocate. The counter covers only the current thread, so tests running in
        // parallel don't disturb it.
        for (var i = 0; i < 1000; i++) manager.GetDataInfo<znDataInfoRegion>(i & 1, znDataInfoType.Region);
        Assert.Equal(before, GC.GetAllocatedBytesForCurrentThread());
    }
}
