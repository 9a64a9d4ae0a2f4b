using System.Globalization;

namespace Wardens.Game;

/// <summary>The decks that the contents server shows to others.</summary>
public enum znServerDeckType { Profile, Ranking_Damage }

public static partial class znGameUtil
{
    /// <summary>Makes a character that is not part of the save. A captain can be given skills.</summary>
    public static znCharacterInfo CreateCharacterInfo(int key, int level, int grade, IEnumerable<int>? skills = null)
    {
        var info = new znCharacterInfo();
        info.SetData(new() { key = key, level = level, reinforce = grade }, Player.GetUID(), znAttributeType.Count, null);
        if (info.data.characterType == znCharacterType.Player)
            foreach (var skill in (skills ?? []).Select(skill => znSkillInfo.Create(skill, 1)).OfType<znSkillInfo>())
                info.skillInfoList.Add(znSkillSlot.Create(skill, info.skillInfoList.Count + 1, false));
        return info;
    }

    /// <summary>The combat power of monsters, with further levels for all of them.</summary>
    public static long GetMobCombat(IEnumerable<znSpawnCharacter> mobs, int addLevel = 0)
    {
        var (total, known) = (0L, new Dictionary<int, znCharacterInfo>());
        foreach (var mob in mobs)
        {
            var level = mob.level + addLevel;
            if (!known.TryGetValue(mob.key, out var info)) known[mob.key] = info = CreateCharacterInfo(mob.key, level, 0);
            else if (info.level != level)
            {
                info.SetLevel(level);
                info.updateCombat = true;
            }
            total += mob.count * (long)info.combat;
        }
        return total;
    }

    /// <summary>The combat power that a sector asks for, in whole numbers as players read it. All monsters there get addLevel more levels.</summary>
    public static double GetRecommandCombat(znDataInfoSector sector, int addLevel = 0)
    {
        var mobs = new List<znSpawnCharacter>();
        sector.GetSpawnCharacterKeyListAndBossKey(mobs, contents: false);
        return Math.Truncate(sector.combatRate * (double)GetMobCombat(mobs, addLevel));
    }

    public static string GetLeaderStoneIcon(int key) =>
        Find<znDataInfoCharacter>(key) is { } leader ? $"{leader.iconSmall}_SoulStone" : "";

    public static string GetLeaderStoneName(int key) => Find<znDataInfoCharacter>(key)?.GetName() ?? "";

    /// <summary>Writes how many stones of a warden there are and how many its next grade-up takes; too few in red.</summary>
    public static void SetLeaderStoneCount(znCharacterInfo info, Text label, out int needed)
    {
        var count = Player.goodsInfo.GetLeaderStoneCount(info.key);
        needed = otherDataList.GetLeaderGradeUpGoods(info.grade, info.reinforce + 1);
        var text = count.ToString(CultureInfo.InvariantCulture);
        label.Value = $"{(count < needed ? znGameText.GetColorString(Theme.ColorOf("short"), text) : text)}/{needed}";
    }

    /// <summary>How many characters a buff summons at a level. Param3 holds a number and, after a slash, how many more each level adds.</summary>
    public static int GetSummonCount(int level, znDataInfoBuff buff)
    {
        var parts = buff.param3.Split(',')[0].Split('/');
        var first = Cells.TryNumber(parts[0], out var count) ? (int)count : 0;
        return first + (parts.Length > 1 && Cells.TryNumber(parts[1], out var each) ? (int)((float)each * level) : 0);
    }

    public static znSkillSlot? GetCharacterSkillEquipInfo(int key, int index) =>
        Player.GetCharacterInfo(key)?.skillInfoList.ElementAtOrDefault(index);

    /// <summary>The player's record of one of the weapons that were made for a character.</summary>
    public static znSpecialWeaponInfo? GetExclusiveSpecialWeaponInfo(znCharacterInfo? info, int index) =>
        info?.data.specialWeaponList.ElementAtOrDefault(index) is { } row ? Player.GetSpecialWeaponInfo(row._key) : null;

    /// <summary>The name of a character's picture in the coat that he wears.</summary>
    public static string GetIconInCoat(znCharacterInfo? info, string icon) =>
        info?.data.costumeGroup?.GetCostumeData(info.param.costumeKey) is { isDefault: false } coat ? $"{icon}_{coat.model}" : icon;

    /// <summary>Dresses a figure as its character is dressed; in its first costume its own special weapon shows.</summary>
    public static void SetCharacterSkin(znCharacterInfo? info, Figure? figure) => SetCharacterSkin(info, info?.param.costumeKey ?? 0, figure);

    /// <summary>The same with its own special weapon in any costume.</summary>
    public static void SelectCharacterSkin(znCharacterInfo? info, Figure? figure) => Dress(info, info?.param.costumeKey ?? 0, figure, true);

    /// <summary>The same as if he wore another of his costumes.</summary>
    public static void SetCharacterSkin(znCharacterInfo? info, int costumeKey, Figure? figure) => Dress(info, costumeKey, figure, false);

    /// <summary>The wardens that other players see in a profile: its head and a fixed number of places. Other decks are empty.</summary>
    public static List<znRankingLeaderInfoParam> GetServerRequestDeckList(znServerDeckType type)
    {
        var profile = Player.profileLeaders;
        if (type != znServerDeckType.Profile || Player.GetCharacterInfo(profile.HeadKey) is null) return [];
        return [.. Enumerable.Range(0, otherData.maxProfileLeaderCount).Select(profile.infoList.ElementAtOrDefault).Prepend(profile.HeadKey)
            .Select(key => Player.GetCharacterInfo(key) is { } leader
                ? new() { key = leader.key, reinforce = leader.reinforce, level = leader.level } : new znRankingLeaderInfoParam())];
    }

    static void Dress(znCharacterInfo? info, int costumeKey, Figure? figure, bool isAnyCostume)
    {
        if (figure is null || info?.data.costumeGroup?.GetCostumeData(costumeKey) is not { } costume) return;
        var weapon = Player.GetSpecialWeaponInfo(info.param.specialWeaponInfo.key)?.specialWeaponData;
        var isWeapon = (isAnyCostume || costume.isDefault) && weapon is { skinName.Length: > 0 } && weapon.ownerKey == info.key;
        figure.Skin = isWeapon ? weapon!.skinName : costume.model;
    }
}
