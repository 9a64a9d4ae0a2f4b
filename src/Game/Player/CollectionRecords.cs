namespace Wardens.Game;

/// <summary>What can be collected for a reward.</summary>
public enum znCollectType { Leader, Item, SpecialWeapon, Skill, Count }

/// <summary>The things whose collection reward was taken.</summary>
public sealed class znCollectedRewardInfo
{
    public List<znCollectedRewardList> collectList = [];

    public znCollectedRewardList? Get(znCollectType type) => collectList.Find(list => list.type == type);

    public znCollectedRewardList CheckAndCreate(znCollectType type)
    {
        if (Get(type) is { } known) return known;
        var made = new znCollectedRewardList { type = type };
        collectList.Add(made);
        return made;
    }

    public void Add(znCollectType type, IEnumerable<int> list) => CheckAndCreate(type).list.AddRange(list);

    /// <summary>Replaces the keys of a kind.</summary>
    public void AddRange(znCollectType type, IEnumerable<int> list) => CheckAndCreate(type).list = [.. list];

    /// <summary>Replaces the keys of each kind that the other record has.</summary>
    public void SetData(znCollectedRewardInfo info)
    {
        for (var type = znCollectType.Leader; type < znCollectType.Count; type++)
            if (info.Get(type) is { } other) AddRange(type, other.list);
    }

    public bool IsCollectReward(znCollectType type, int key) => key != 0 && Get(type)?.list.Contains(key) == true;
}

/// <summary>The keys of one kind whose collection reward was taken.</summary>
public sealed class znCollectedRewardList
{
    public znCollectType type;
    public List<int> list = [];
}

/// <summary>The kinds of runes that the player has ever had.</summary>
public sealed class znCollectInfoParamWrapper
{
    public List<znCollectInfoParam> collectList = [];
}

/// <summary>A kind of rune that the player has had.</summary>
public sealed class znCollectInfoParam
{
    public int key, type, grade;
}

/// <summary>A picture book, owned or not.</summary>
public sealed class znIllustBookInfoParam
{
    public int illustBookkey;
    public bool isGet;
    public int selectIndex = 1;
    public znE_ILLUST_BOOK_BUY_TYPE buyType;
}

/// <summary>A further picture of a character, owned or not.</summary>
public sealed class znSingleIllustInfoParam
{
    public int illustkey, characterKey;
    public bool isGet;
    public int selectIndex = 1;
    public bool isSelect;
}

/// <summary>The relations between wardens.</summary>
public sealed class znRelationInfoWrapper : InfoList<znRelationInfoParam>;

/// <summary>The levels of a relation that the player has activated.</summary>
public sealed class znRelationInfoParam
{
    public int key;
    public List<int> activeLevelList = [];
}

/// <summary>A relation with its row.</summary>
public sealed class znRelationInfo
{
    public znDataInfoRelation? data { get; private set; }
    public znRelationInfoParam param { get; private set; } = new();
    public int key => param.key;

    public void SetData(znRelationInfoParam info)
    {
        param = info;
        data = Find<znDataInfoRelation>(info.key);
        if (data is null) znErrorLog.Print(false, znErrorLog.ERROR_RELATION, $"InventoryItem 비정상! {info.key}");
    }

    public void SetParam(znRelationInfoParam info) => param = info;
}
