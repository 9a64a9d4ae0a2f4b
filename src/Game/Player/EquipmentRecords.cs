namespace Wardens.Game;

/// <summary>A stat that an item or a rune adds.</summary>
public sealed class znItemOptionInfoParam
{
    public ulong uid;
    public int grade;
    public bool isMain, isLock;
    public float value;
    public bool isPercent;
    public int statType;

    public float pValue { get => value; set => this.value = value; }
}

/// <summary>An item of the main character. Level 0: not owned yet.</summary>
public sealed class znItemInfoParam
{
    public int key, itemType;
    public float count;
    public int level;
    public List<znItemOptionInfoParam> options = [];
}

/// <summary>A rune. An owner of 0 or less means that it is not worn.</summary>
public sealed class znRuneInfoParam
{
    public ulong uid;
    public int key, itemType, ownerKey;
    public bool isLock;
    public int optionCount;
    public List<znItemOptionInfoParam> options = [];

    public List<znItemOptionInfoParam> GetLockOption() => options.FindAll(option => option.isLock);
}

/// <summary>A skill of the main character. Level 0: not learnt yet.</summary>
public sealed class znSkillInfoParam
{
    public int key, level;
    public float count;
    public int reinforce;

    public int totalLevel => level;
}

/// <summary>An item that a character wears.</summary>
public class znEquipItemInfoParam
{
    public int key, itemType;
}

/// <summary>A special weapon. Level 0: not owned yet.</summary>
public sealed class znSpecialWeaponInfoParam : znEquipItemInfoParam
{
    public int level;
    public long exp;
    public float count;
    public int equipCount;
}

/// <summary>An artifact. Level 0: not owned yet.</summary>
public sealed class znArtifactInfoParam : IOwnedArtifact
{
    public int level;
    public float count;
    public int key;

    int IOwnedArtifact.pKey => key;
    int IOwnedArtifact.pLevel => level;
    float IOwnedArtifact.pCount => count;
}

/// <summary>A costume, owned or not.</summary>
public sealed class znCostumeInfoParam
{
    public int key;
    public bool isGet;
}

/// <summary>A rune that a character wears.</summary>
public sealed class znEquipRuneInfoParam
{
    public ulong uid;
    public int itemType;
}

/// <summary>A skill in a slot of a character.</summary>
public sealed class znEquipSkillInfoParam
{
    public int key;
    public bool isAuto = true;

    /// <summary>9999 stands for no slot.</summary>
    public int slotIndex = 9999;
}

/// <summary>A usable item of the inventory.</summary>
public sealed class znInventoryItemInfoParam
{
    public int key;
    public float count;
}

/// <summary>The usable items of the inventory.</summary>
public sealed class znInventoryItemInfoWrapper : InfoList<znInventoryItemInfoParam>;

/// <summary>The artifacts, and the level at which new ones are drawn.</summary>
public sealed class znArtifactInfoWrapper : InfoList<znArtifactInfoParam>
{
    public int level;

    public znArtifactInfoParam? GetArtifactInfo(int key) => infoList.Find(info => info.key == key);

    /// <summary>True for an artifact at the highest level, which is not drawn any more.</summary>
    public bool IsFinished(int key) => GetArtifactInfo(key)?.level >= otherData.artifactMaxLevel;
}

/// <summary>The special weapons.</summary>
public sealed class znSpecialWeaponInfoParamWrapper : InfoList<znSpecialWeaponInfoParam>;

/// <summary>The costumes and pictures of the characters.</summary>
public sealed class znCostumeInfoWrapper : InfoList<znCostumeInfoParam>
{
    public List<znSingleIllustInfoParam> singleIllustList = [];
    public List<znIllustBookInfoParam> illustBookInfoList = [];

    /// <summary>True for a coat or picture that the player already has: it is not given twice.</summary>
    public static bool Has(znRewardType type, int key, List<znCostumeInfoParam> coats, List<znSingleIllustInfoParam> pictures) => type switch
    {
        znRewardType.Costume => coats.Exists(coat => coat.key == key && coat.isGet),
        znRewardType.SingleIllust => pictures.Exists(picture => picture.illustkey == key && picture.isGet),
        _ => false,
    };

    /// <summary>Adds a record unless there is one of its key.</summary>
    public void Add(znCostumeInfoParam costume)
    {
        if (!infoList.Exists(info => info.key == costume.key)) infoList.Add(costume);
    }

    /// <inheritdoc cref="Add(znCostumeInfoParam)"/>
    public void Add(znSingleIllustInfoParam illust)
    {
        if (!singleIllustList.Exists(info => info.illustkey == illust.illustkey)) singleIllustList.Add(illust);
    }

    /// <inheritdoc cref="Add(znCostumeInfoParam)"/>
    public void Add(znIllustBookInfoParam book)
    {
        if (!illustBookInfoList.Exists(info => info.illustBookkey == book.illustBookkey)) illustBookInfoList.Add(book);
    }
}
