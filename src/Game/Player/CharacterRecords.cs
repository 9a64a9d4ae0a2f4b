namespace Wardens.Game;

/// <summary>A character as it is saved. Level 0: the player does not own it.</summary>
public sealed class znCharacterInfoParam
{
    public int key, level, reinforce, count, battleCount;
    public ulong uid;
    public int costumeKey;
    public List<znEquipItemInfoParam> itemEquipInfo = [];
    public znEquipRuneInfoParam? runeEquipInfo;
    public List<znEquipSkillInfoParam> skillEquipInfoList = [];
    public znEquipItemInfoParam specialWeaponInfo = new();
    public znPotentialInfoParam potentialInfo = new();
}

/// <summary>The potential of a warden: several sets of options, of which one is in use.</summary>
public sealed class znPotentialInfoParam
{
    public List<znPotentialPresetInfoParam> presetInfo = [];
    public int preset;
}

/// <summary>One set of potential options.</summary>
public sealed class znPotentialPresetInfoParam
{
    public List<znPotentialOptionInfoParam> options = [];

    public int lockCount => options.Count(option => option.isLock);

    /// <summary>True when a new roll would lose an option of a high grade.</summary>
    public bool IsHaveHighGradeOption() => options.Exists(option => !option.isLock && option.grade > 4);
}

/// <summary>A stat that a warden's potential adds.</summary>
public sealed class znPotentialOptionInfoParam
{
    public ulong uid;
    public int grade;
    public bool isLock;
    public float value;
    public bool isPercent;
    public int statType;

    public float pValue { get => value; set => this.value = value; }
}

/// <summary>The levels to which the main character's stats were raised.</summary>
public sealed class znStatLevelInfo
{
    public List<znStatLevel> statList = [];

    public int count => statList.Count;

    /// <summary>The entry of a stat; a missing one is made at level 0.</summary>
    public znStatLevel GetInfo(znE_STAT type)
    {
        foreach (var stat in statList)
            if (stat.type == type) return stat;
        var made = new znStatLevel { type = type };
        statList.Add(made);
        return made;
    }

    public int GetLevel(znE_STAT type) => GetInfo(type).level;

    public void SetValue(znE_STAT type, int level) => GetInfo(type).level = level;

    public void AddValue(znE_STAT type, int amount) => GetInfo(type).level += amount;
}

/// <summary>The level of one stat.</summary>
public sealed class znStatLevel
{
    public znE_STAT type;
    public int level;
}

/// <summary>The player's warden stones.</summary>
public sealed class znLeaderStoneList : InfoList<znLeaderStoneInfo>;

/// <summary>The stones of one warden.</summary>
public sealed class znLeaderStoneInfo
{
    public znAttributeType type;
    public int key;
    public float count;
}

/// <summary>The slots that keep wardens at a level of their own. All others follow the lowest slot.</summary>
public sealed class znLeaderLevelSyncInfoParam
{
    public List<znLeaderLevelSyncInfoItemParam> itemList = [];

    /// <summary>How many slots hold a warden.</summary>
    public int count => itemList.Count(item => item.leaderKey != 0);

    /// <summary>The lowest level of all slots, including empty ones; int.MaxValue without slots.</summary>
    public int minLevel => itemList.Count == 0 ? int.MaxValue : itemList.Min(item => item.level);

    public znLeaderLevelSyncInfoItemParam? GetItemByLeaderKey(int leaderKey) => itemList.Find(item => item.leaderKey == leaderKey);

    public znLeaderLevelSyncInfoItemParam? GetItemByIndex(int index) => itemList.Find(item => item.index == index);

    /// <summary>The level of an owned warden: that of its slot or, without one, of the lowest slot.</summary>
    public int GetLevel(int leaderKey) => GetItemByLeaderKey(leaderKey)?.level ?? minLevel;

    public bool HasLeader(int leaderKey) => GetItemByLeaderKey(leaderKey) is not null;

    /// <summary>Puts a warden into the first empty slot; none when all are taken.</summary>
    public znLeaderLevelSyncInfoItemParam? AddLeader(int leaderKey) => Replace(0, leaderKey);

    /// <summary>Empties the slot of a warden; its level stays.</summary>
    public znLeaderLevelSyncInfoItemParam? RemoveLeader(int leaderKey) => Replace(leaderKey, 0);

    znLeaderLevelSyncInfoItemParam? Replace(int leaderKey, int other)
    {
        var item = GetItemByLeaderKey(leaderKey);
        if (item is not null) item.leaderKey = other;
        return item;
    }
}

/// <summary>A slot of the level sync; warden 0 stands for none.</summary>
public sealed class znLeaderLevelSyncInfoItemParam
{
    public int leaderKey, index, level;
}
