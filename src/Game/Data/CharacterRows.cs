/*
 * Turns character, costume group and costume rows into objects and links them. The property
 * initializers read the cells through the row reader, and keys stay plain numbers at that stage.
 * DoAfterLoad then resolves them: a character fetches its stats, a costume group hands itself to
 * its owner, and a costume adds itself to its group. DoSubAfterLoad has to run after DoAfterLoad,
 * because it reads the stats stored there.
 */
namespace Wardens.Game;

public enum znTeamType { None, Ally, Enemy, Neutral }

/// <summary>
/// Count is 3 and covers only the classes before it: Warrior (4) and Supporter (5) lie beyond it.
/// The default value is Tanker, since None is 6.
/// </summary>
public enum znClassType { Tanker, Archer, Wizard, Count, Warrior, Supporter, None }

/// <summary>The attributes, and the bits that filter lists by them. Count also stands for all.</summary>
public enum znAttributeType
{
    None, Fire, Water, Nature, Light, Dark, Count, Filter_All = Count,
    /// <summary>
    /// Each filter bit is 64 shifted left by the attribute's own number: Fire is 1, so 64 &lt;&lt;
    /// 1 = 128, and Dark is 5, so 64 &lt;&lt; 5 = 2048. Filter_All equals Count, 6, which shares no
    /// bit with these, so it has to be compared as a value and not tested as a mask.
    /// </summary>
    Filter_Fire = 128, Filter_Water = 256, Filter_Nature = 512, Filter_Light = 1024, Filter_Dark = 2048
}

/// <summary>What a character is; Count stands for all in searches.</summary>
public enum znCharacterType
{
    /// <summary>
    /// CharacterCount is 7, the number of kinds before it, and takes up a value itself, so Summon
    /// is 8.
    /// </summary>
    Monster, Warden, WardenLeader, Player, EpicMonster, Boss, SceneProp, CharacterCount, Summon, EpicSummon, Object, Contents,
    Contents_Scarecrow, Contents_Arsenal, Contents_Camp, Contents_Tree, Contents_RuneBoss, SubQuest, Count
}

public enum znTribeType { None, Human, Orc, Elf, Dwarf, Furry, Building, Count }

[Flags]
public enum znCharacterDataAttr { NoTargeting = 2, Rotation = 4 }

/// <summary>A kind of character: captain, warden, member of the watch, monster or thing to hit.</summary>
public sealed class znDataInfoCharacter(RowReader r) : znDataInfoBase(r)
{
    public znTeamType teamType { get; } = r.Enum<znTeamType>("TeamType", "TeamType Error! key{0} {1}");
    public znClassType classType { get; } = r.Enum<znClassType>("ClassType", "ClassType Error! key{0} {1}");
    public znAttributeType attribute { get; } = r.Enum<znAttributeType>("Attribute", "Attribute Error! key{0} {1}");
    public znCharacterType characterType { get; } = r.Enum<znCharacterType>("CharacterType", "CharacterType Error! key{0} {1}");
    public znTribeType tribeType { get; } = r.Enum<znTribeType>("TribeType", "TribeType Error! key{0} {1}");
    public int characterStatValue { get; } = r.Key("CharacterStat", znDataInfoType.CharacterStat);
    /// <summary>
    /// The order matters: DoSubAfterLoad takes the first active skill as the main one.
    /// </summary>
    public List<int> skillKeyList { get; } = r.Keys("BaseSkill{0}", znDataInfoType.Skill, 5);
    public string aiChart { get; } = r.Text("AIChart");
    public string actionChart { get; } = r.Text("ActionChart");
    public string model { get; } = r.Picture("Model");
    public int grade { get; } = r.Int("Grade");
    public int starGrade { get; } = r.Int("Star");

    /// <summary>The character that this one combines into; below 1 there is none.</summary>
    public int nextKey { get; } = r.Key("NextKey", znDataInfoType.Character);
    public string icon { get; } = r.Picture("Icon");
    public string iconSmall { get; } = r.Picture("IconSmall");
    public bool isOpen { get; } = r.Bool("Open");
    public string illust { get; } = r.Picture("Illust");
    public znCharacterDataAttr attr { get; } = Attributes(r);
    public int collectBuff { get; } = r.Key("CollectBuff", znDataInfoType.AddBuff);

    /// <summary>
    /// Null until DoAfterLoad has run, and afterwards too when the stat key is below 1 or has no
    /// row.
    /// </summary>
    public znDataInfoCharacterStat? charStat { get; private set; }
    /// <summary>
    /// Stays null for a character that no costume group names as its owner.
    /// </summary>
    public znDataInfoCharacterCostumeGroup? costumeGroup { get; private set; }
    public List<znDataInfoSpecialWeapon> specialWeaponList { get; } = [];

    /// <summary>It is never a target, and has neither shadow nor health bar.</summary>
    public bool noTargeting => (attr & znCharacterDataAttr.NoTargeting) != 0;

    /// <summary>It turns left and right.</summary>
    public bool rotation => (attr & znCharacterDataAttr.Rotation) != 0;

    /// <summary>It calls others to fight beside it.</summary>
    public bool canSummon => skillKeyList.Exists(key => Find<znDataInfoSkill>(key)?.buffList.Exists(buff => buff.type == znE_BUFF_TYPE.Summon) == true);

    /// <summary>
    /// Overlaps with IsBossCharacter: an EpicSummon is both.
    /// </summary>
    public bool IsSummon() => characterType is znCharacterType.Summon or znCharacterType.EpicSummon or znCharacterType.Object;

    public bool IsBossCharacter() => characterType is znCharacterType.EpicMonster or znCharacterType.Boss or znCharacterType.EpicSummon
        or znCharacterType.Contents_Scarecrow or znCharacterType.Contents_RuneBoss;

    /// <summary>
    /// Keeps one group only; if two name the same owner, the later call replaces the earlier.
    /// </summary>
    public void SetCostumeGroup(znDataInfoCharacterCostumeGroup group) => costumeGroup = group;

    public void SetSpecialWeapon(znDataInfoSpecialWeapon weapon) => specialWeaponList.Add(weapon);

    public override bool DoAfterLoad()
    {
        if (characterStatValue < 1) return Fail("CharacterStat  Data 비정상 CharacterKey {0}");
        // A key without a row leaves charStat null but still returns true, so readers must check
        // for null.
        charStat = Need<znDataInfoCharacterStat>(characterStatValue);
        return true;
    }

    public override bool DoSubAfterLoad()
    {
        if (characterType != znCharacterType.WardenLeader || charStat is null) return true;
        // OfType drops the nulls of keys without a skill row.
        var skills = skillKeyList.Select(key => Need<znDataInfoSkill>(key)).OfType<znDataInfoSkill>().ToList();
        // With skills passive A, active B, active C this passes B; with none active it passes the
        // last one, and with no skills at all null.
        DataHost.Now.SetGraphStat(charStat.baseStat, skills.Find(skill => skill.IsActive()) ?? skills.LastOrDefault());
        return true;
    }

    static znCharacterDataAttr Attributes(RowReader r)
    {
        if (!r.Has("Rotation")) r.Fail("Character key {0} Rotation Data 비정상!");
        // Both cells true give 2 | 4 = 6; neither gives 0.
        return (r.Bool("NoTargeting") ? znCharacterDataAttr.NoTargeting : 0) | (r.Bool("Rotation") ? znCharacterDataAttr.Rotation : 0);
    }
}

/// <summary>Finds characters by their model.</summary>
public static class znCharacterDataLookup
{
    /// <summary>
    /// Appends without clearing the list first, and compares the model exactly, including case.
    /// </summary>
    public static void GetDataInfo(string name, List<znDataInfoCharacter> outDataList) =>
        outDataList.AddRange(All<znDataInfoCharacter>().Where(row => row.model == name));
}

/// <summary>The costumes of one character.</summary>
public sealed class znDataInfoCharacterCostumeGroup(RowReader r) : znDataInfoBase(r)
{
    public int ownerKey { get; } = r.Key("OwnerKey", znDataInfoType.Character);
    public List<znDataInfoCharacterCostume> costumeList { get; } = [];

    public void AddSkin(znDataInfoCharacterCostume costume) => costumeList.Add(costume);

    /// <summary>
    /// Returns the group's own list, so a caller that changes it changes the group.
    /// </summary>
    public List<znDataInfoCharacterCostume> GetCostumeList() => costumeList;

    public znDataInfoCharacterCostume? GetCostumeData(int key) => costumeList.Find(costume => costume._key == key);

    public override bool DoAfterLoad()
    {
        // Key 0 means a group without an owner, which is accepted; any other key must lead to a
        // character, or the row fails.
        if (ownerKey == 0) return true;
        if (Need<znDataInfoCharacter>(ownerKey) is not { } owner) return false;
        owner.SetCostumeGroup(this);
        return true;
    }
}

/// <summary>What a character can wear.</summary>
public sealed class znDataInfoCharacterCostume(RowReader r) : znDataInfoBase(r)
{
    public int groupKey { get; } = r.Key("Group", znDataInfoType.CharacterCostumeGroup);

    /// <summary>The skin of the character's figure.</summary>
    public string model { get; } = r.Text("Model");

    /// <summary>The character starts with it.</summary>
    public bool isDefault { get; } = r.Bool("Default");
    public string acceptExplain { get; } = r.TextKey("AcceptExplain");
    public string icon { get; } = r.Picture("Icon");
    public string explain { get; } = r.TextKey("Explain");
    public int buff { get; } = r.Key("Buff", znDataInfoType.AddBuff);

    /// <summary>Where the player goes to obtain it.</summary>
    public znE_SHORTCUT_TYPE shortCut { get; } = r.Enum("ShortCut", znE_SHORTCUT_TYPE.None);
    public string param1 { get; } = r.Text("Param1");
    public string param2 { get; } = r.Text("Param2");

    /// <summary>
    /// Null until DoAfterLoad has joined the costume to its group, although the type does not say
    /// so.
    /// </summary>
    public znDataInfoCharacterCostumeGroup group { get; private set; } = null!;

    /// <summary>
    /// The assignment yields the group it stores, so one expression links both ways: the costume
    /// knows its group and the group lists the costume.
    /// </summary>
    public override bool DoAfterLoad() => Join<znDataInfoCharacterCostumeGroup>(groupKey, found => (group = found).AddSkin(this),
        "{2} znDataInfoCharacterCostumeGroup!\nkey : {0}\ngroupKey : {1}", znErrorLog.ERROR_LOAD_DATA);
}
