/*
 * Checks how znGameUtil picks the best item, special weapon and rune, and how it packs rune grades
 * into bits. The constructor loads one shared set of rows whose grades and stars are chosen so
 * that a single criterion decides a case. The small factories then build the records a player
 * would hold, and the tests pass them in directly, except for runes, which are read from
 * Player.runeInfoList. An expected key therefore only makes sense beside the grades in the
 * constructor.
 */
namespace Wardens.Game.Tests;

public sealed class BestTests : PlayerTest
{
    /// <summary>
    /// Rows are gathered on one data object and Load comes last, since Owned looks up the loaded
    /// rows. Special weapon 9 has the lowest grade, 3, but belongs to Warden; character 9 is a
    /// second leader, for whom that weapon is not his own.
    /// </summary>
    public BestTests()
    {
        var data = World().With(znDataInfoType.Character, Character(9, "WardenLeader"));
        void Item(int key, int grade, int star, string type = "Weapon") =>
            data.With(znDataInfoType.Item, new { Key = key, ItemType = type, Grade = grade, StarGrade = star });
        void Weapon(int key, int grade, int star, int owner = 0) =>
            data.With(znDataInfoType.SpecialWeapon,
                new { Key = key, ItemType = "SpecialWeapon", Grade = grade, StarGrade = star, OwnerKey = owner });
        Item(1, 5, 2);
        Item(2, 5, 3);
        Item(3, 6, 4);
        Item(4, 6, 4, "Armor");
        Item(13, 3, 1, "Rune");
        Item(15, 5, 1, "Rune");
        Weapon(1, 6, 1);
        Weapon(2, 5, 3);
        Weapon(3, 5, 3);
        Weapon(9, 3, 1, Warden);
        data.Load();
    }

    /// <summary>
    /// Takes the item type from the loaded row, so the key needs an Item row.
    /// </summary>
    static znItemInfoParam Owned(int key, int level = 1) =>
        new() { key = key, level = level, itemType = (int)Row<znDataInfoItem>(key).type };

    static znSpecialWeaponInfoParam Weapon(int key, int level, int count) => new() { key = key, level = level, count = count };

    /// <summary>
    /// The options are default elements; only their number matters to these tests.
    /// </summary>
    static znRuneInfoParam Rune(int uid, int key, int options, int owner = 0) =>
        new() { uid = (ulong)uid, key = key, ownerKey = owner, options = [.. new znItemOptionInfoParam[options]] };

    static znSpecialWeaponInfo Info(znSpecialWeaponInfoParam record)
    {
        var info = new znSpecialWeaponInfo();
        info.SetData(record);
        return info;
    }

    [Fact]
    public void The_best_item_is_chosen_by_grade_then_stars()
    {
        // Item 3 has grade 6 but level 0, so GetHighestItem passes it over. Items 1 and 2 tie at
        // grade 5, and 2 wins with 3 stars against 2. GetMaxGradeItem does accept level 0 and
        // returns item 3.
        Assert.Equal(2, znGameUtil.GetHighestItem(znE_ITEM_TYPE.Weapon, [Owned(1), Owned(2), Owned(3, 0), Owned(4)])?.key);
        Assert.Equal((3, 4), (znGameUtil.GetMaxGradeItem(znE_ITEM_TYPE.Weapon, [Owned(1), Owned(3, 0)])?.key,
            znGameUtil.GetMaxGradeItem(znE_ITEM_TYPE.Armor, [Owned(4)])?.key));
        Assert.Null(znGameUtil.GetHighestItem(znE_ITEM_TYPE.Accessory, [Owned(1)]));
    }

    /// <summary>
    /// Weapon 9 (grade 3) beats weapon 1 (grade 6) for Warden if he has a copy or has one equipped.
    /// With neither, or for owner 9, the choice falls back to weapon 1.
    /// </summary>
    [Theory]
    [InlineData(Warden, 1, 0, 9)]
    [InlineData(Warden, 0, 1, 9)]
    [InlineData(Warden, 0, 0, 1)]
    [InlineData(9, 1, 0, 1)]
    public void A_warden_prefers_his_own_special_weapon_to_the_best_one(int owner, int count, int equipped, int best)
    {
        var own = Weapon(9, 1, count);
        own.equipCount = equipped;
        Assert.Equal(best, znGameUtil.GetHighestSpecialWeapon(owner, [Weapon(2, 1, 1), Weapon(1, 1, 1), own])?.key);
    }

    /// <summary>
    /// Weapons 2 and 3 tie on grade and stars, so level decides: 2 against 4 is better, 7 against 2
    /// is not. Weapon 9, his own, is kept over grade 5 and also counts as better than it. Key 0
    /// means nothing is equipped, so weapon 2 is an improvement.
    /// </summary>
    [Theory]
    [InlineData(9, 2, false)]
    [InlineData(1, 2, false)]
    [InlineData(2, 1, true)]
    [InlineData(2, 3, true)]
    [InlineData(3, 2, false)]
    [InlineData(0, 2, true)]
    [InlineData(2, 9, true)]
    public void A_better_weapon_is_noticed(int equipped, int other, bool better)
    {
        var info = Make(Warden, with: record => record.specialWeaponInfo.key = equipped);
        Assert.Equal(better, znGameUtil.CheckHighestSpecialWeapon(info,
            [Info(Weapon(equipped, equipped == 3 ? 7 : 2, 0)), Info(Weapon(other, other == 3 ? 4 : 2, 1))]));
    }

    [Fact]
    public void The_best_rune_is_chosen_by_grade_then_number_of_options()
    {
        // Replaces the player's runes, so that one stage of the test does not leak into the next.
        void Runes(params znRuneInfoParam[] runes)
        {
            Player.runeInfoList.Clear();
            foreach (var rune in runes)
            {
                var info = new znRuneInfo();
                info.SetData(rune);
                Player.runeInfoList.Add(info);
            }
        }
        var bare = Make(Warden);
        var worn = Make(Warden, with: record => record.runeEquipInfo = new() { uid = 2 });
        Assert.Equal((false, "GT_AutoEquip_Rune_Zero", false),
            (znGameUtil.CheckRuneAutoEquip(bare, out var why), why, znGameUtil.isEquipableRune(bare)));

        // Rune 1 has most options but only grade 3, and rune 3 belongs to leader 9. Between 2 and
        // 4, both grade 5, the 2 options win. The worn rune is already that one, so there is
        // nothing to change.
        Runes(Rune(1, 13, 4), Rune(4, 15, 1), Rune(2, 15, 2, Warden), Rune(3, 15, 3, 9));
        Assert.Equal(2ul, znGameUtil.GetHighestRune(Warden)?.uid);
        Assert.Equal((false, "GT_AutoEquip_Rune_ChangeZero"), (znGameUtil.CheckRuneAutoEquip(worn, out why), why));
        Assert.Equal((true, false), (znGameUtil.isEquipableRune(bare), znGameUtil.isEquipableRune(worn)));
        // Rune 3 has no options, yet its grade 5 beats the worn rune's grade 3.
        Runes(Rune(2, 13, 2, Warden), Rune(3, 15, 0));
        Assert.True(znGameUtil.CheckRuneAutoEquip(worn, out _));
    }

    [Fact]
    public void Rune_grades_convert_to_bits_and_back()
    {
        // The 9 shows that a value without bits leaves the ref argument untouched; with two bits
        // set, the lower grade is returned.
        var grade = 9;
        znGameUtil.DivideRuneBitValue(0, ref grade);
        Assert.Equal(9, grade);
        znGameUtil.DivideRuneBitValue(znGameUtil.GetRuneBitValue(2) | znGameUtil.GetRuneBitValue(3), ref grade);
        Assert.Equal(2, grade);
        Assert.Equal(["Bit 연산 초과"], GameData.Lines(() => Assert.Equal(0, znGameUtil.GetRuneBitValue(65))));
    }
}
