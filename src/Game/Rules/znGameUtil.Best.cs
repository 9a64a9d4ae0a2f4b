namespace Wardens.Game;

public static partial class znGameUtil
{
    /// <summary>The best item of a kind that the player owns; the first of several equal ones.</summary>
    public static znItemInfoParam? GetHighestItem(znE_ITEM_TYPE type, IEnumerable<znItemInfoParam> items) =>
        items.Where(item => item.level != 0 && item.itemType == (int)type).MaxBy(item => Grades(Find<znDataInfoItem>(item.key)));

    public static znItemInfoParam? GetHighestItem(znE_ITEM_TYPE type, IEnumerable<znItemInfo> items) =>
        GetHighestItem(type, items.Select(item => item.param));

    /// <summary>True when an item beats the one that is worn, once it has all the levels that the player can pay for.</summary>
    public static bool CanOutdo(znItemInfoParam item, znItemInfo worn)
    {
        var row = Find<znDataInfoItem>(item.key)!;
        var (level, points) = (item.level, Player.goodsInfo.GetGoods(znE_GOODS_TYPE.ItemPoint));
        while (level < otherData.itemMaxLevel && (points -= znGrowthFormula.GetItemLevelUpGoods(level, row.grade, row.starGrade, znE_GOODS_TYPE.ItemPoint)) >= 0) level++;
        return PowerOf(row, level) > PowerOf(worn.data!, worn.level);
    }

    /// <summary>The item of a kind that has reached the highest grade, if there is one.</summary>
    public static znItemInfoParam? GetMaxGradeItem(znE_ITEM_TYPE type, IEnumerable<znItemInfoParam> items) =>
        items.FirstOrDefault(item => item.itemType == (int)type && Grades(Find<znDataInfoItem>(item.key)) == ((int)znE_GRADE.SSR, 4));

    public static znItemInfoParam? GetMaxGradeItem(znE_ITEM_TYPE type, IEnumerable<znItemInfo> items) =>
        GetMaxGradeItem(type, items.Select(item => item.param));

    /// <summary>True when there is a better unused special weapon than the one that a character bears. The one made for him is always the best.</summary>
    public static bool CheckHighestSpecialWeapon(znCharacterInfo info, IReadOnlyCollection<znSpecialWeaponInfo> weapons) =>
        GetBetterSpecialWeapon(info, weapons.Select(weapon => weapon.param).OfType<znSpecialWeaponInfoParam>()) is not null;

    /// <summary>The best unused special weapon, if it beats the one that a character bears: the one made for him, else the one that makes him strongest.</summary>
    public static znSpecialWeaponInfoParam? GetBetterSpecialWeapon(znCharacterInfo bearer, IEnumerable<znSpecialWeaponInfoParam> weapons)
    {
        var (own, worn) = (bearer.data.specialWeaponList.FirstOrDefault()?._key, bearer.param.specialWeaponInfo.key);
        var best = weapons.Where(weapon => weapon.key == worn || weapon is { level: > 0, count: > 0 }).MaxBy(weapon => (weapon.key == own,
            bearer.GetCombatWith(tried => tried.SetEquipSpecialWeapon(weapon, true)), Grades(Find<znDataInfoSpecialWeapon>(weapon.key)), weapon.level, weapon.key == worn));
        return best?.key == worn ? null : best;
    }

    /// <summary>The power of an item by itself. Items of one kind can be compared by it, because each kind gives only one stat.</summary>
    static float PowerOf(znDataInfoItem row, int level)
    {
        Span<float> stats = stackalloc float[(int)znE_STAT.Count];
        znGrowthFormula.ComputeStat(stats, row.baseStat, row.levelStat, level, 1);
        var alone = new znCharacterStat();
        alone.AddStatAll(stats);
        return znGrowthFormula.GetCombat(alone);
    }

    /// <summary>The special weapon made for a character if the player has it, else the best unused one.</summary>
    public static znSpecialWeaponInfoParam? GetHighestSpecialWeapon(int ownerKey, IReadOnlyCollection<znSpecialWeaponInfoParam> weapons)
    {
        var ownKey = Find<znDataInfoCharacter>(ownerKey)?.specialWeaponList.FirstOrDefault()?._key;
        var own = weapons.FirstOrDefault(weapon => weapon.key == ownKey);
        if (own is { level: > 0 } && (own.count > 0 || own.equipCount > 0)) return own;
        return weapons.Where(weapon => weapon.level != 0 && weapon.count > 0 && Find<znDataInfoSpecialWeapon>(weapon.key) is not null)
            .MaxBy(weapon => Grades(Find<znDataInfoSpecialWeapon>(weapon.key))) ?? own;
    }

    /// <summary>The best rune: by its grade, then by the number of its options.</summary>
    public static znRuneInfoParam? GetHighestRune(IEnumerable<znRuneInfoParam> runes) => runes.OrderBy(rune => rune.key)
        .Where(rune => Find<znDataInfoItem>(rune.key)?.type == znE_ITEM_TYPE.Rune)
        .MaxBy(rune => (Find<znDataInfoItem>(rune.key)!.grade, rune.options.Count));

    /// <summary>The best of the runes that a character can wear.</summary>
    public static znRuneInfoParam? GetHighestRune(int ownerKey) => GetHighestRune(FreeRunes(ownerKey));

    /// <summary>True when a character wears a rune that is not the best one. Otherwise the message is the text key of the reason to change nothing.</summary>
    public static bool CheckRuneAutoEquip(znCharacterInfo info, out string message)
    {
        var best = GetHighestRune(info.key);
        message = best is null ? "GT_AutoEquip_Rune_Zero" : "GT_AutoEquip_Rune_ChangeZero";
        if (best is null || info.runeEquipInfo is not { uid: > 0 } worn || worn.uid == best.uid) return false;
        message = "";
        return true;
    }

    /// <summary>True when a character wears no rune but could.</summary>
    public static bool isEquipableRune(znCharacterInfo info) => info.runeEquipInfo is not { uid: > 0 } && FreeRunes(info.key).Any();

    /// <summary>The bit that stands for a grade in a set of grades.</summary>
    public static long GetRuneBitValue(int grade)
    {
        if (grade <= 64) return 1L << grade;
        Log.Error("Bit 연산 초과");
        return 0;
    }

    /// <summary>Finds the lowest grade in a set of grades. An empty set leaves the grade unchanged.</summary>
    public static void DivideRuneBitValue(double value, ref int grade)
    {
        if (((long)value & 0x3FF) is not 0 and var grades) grade = BitOperations.TrailingZeroCount(grades);
    }

    static (int, int) Grades(znDataInfoItem? row) => (row?.grade ?? 0, row?.starGrade ?? 0);

    static IEnumerable<znRuneInfoParam> FreeRunes(int ownerKey) =>
        Player.runeInfoList.Select(rune => rune.param).Where(rune => rune.ownerKey <= 0 || rune.ownerKey == ownerKey);
}
