namespace Wardens.Game;

public enum znE_EXCHANGE_GROUP_TYPE { Type1, Type2, Count, None }

public enum znE_EXCHANGE_PACKAGE_TYPE { PackageType1, PackageType2, Count }

/// <summary>A tab of the exchange.</summary>
public sealed class znDataInfoExChangeGroup(RowReader r) : znDataInfoBase(r)
{
    public bool active { get; } = r.Bool("Active");
    public znE_EXCHANGE_GROUP_TYPE type { get; } = r.Enum<znE_EXCHANGE_GROUP_TYPE>("Type", "ExChangeGroup Type 비정상! 키 {0}");
    public int sortIndex { get; } = r.Int("Index");

    public List<znDataInfoExChangePackage> dataList { get; } = [];

    /// <summary>The active tabs in their order.</summary>
    public static void GetExChangeGroupList(out List<znDataInfoExChangeGroup> result) =>
        result = [.. All<znDataInfoExChangeGroup>().Where(row => row.active).OrderBy(row => row.sortIndex)];

    public void AddData(znDataInfoExChangePackage package) => dataList.Add(package);
}

/// <summary>Products of the exchange that are shown together.</summary>
public sealed class znDataInfoExChangePackage(RowReader r) : znDataInfoBase(r)
{
    public znE_EXCHANGE_PACKAGE_TYPE type { get; } = r.Enum<znE_EXCHANGE_PACKAGE_TYPE>("Type", "ExChange Package Type is Wrong {0}");
    public bool isActive { get; } = r.Bool("Active");

    /// <summary>Below 0 the package stands in no tab.</summary>
    public int groupKey { get; } = r.Key("GroupKey", znDataInfoType.ExChangeGroup);

    public List<znDataInfoExChangeItem> dataList { get; } = [];

    /// <summary>Appends the active packages of a type.</summary>
    public static void GetPackageData(znE_EXCHANGE_PACKAGE_TYPE type, List<znDataInfoExChangePackage> results) =>
        results.AddRange(All<znDataInfoExChangePackage>().Where(row => row.isActive && row.type == type));

    public void AddData(znDataInfoExChangeItem item) => dataList.Add(item);

    public override bool DoAfterLoad() => !isActive || groupKey < 0
        || Join<znDataInfoExChangeGroup>(groupKey, group => group.AddData(this), "ExChangePackage key Check Fail {0}");
}

/// <summary>A product of the exchange.</summary>
public sealed class znDataInfoExChangeItem(RowReader r) : znDataInfoBase(r)
{
    public bool isActive { get; } = r.Bool("Active");
    public int packageKey { get; } = r.Key("PackageKey", znDataInfoType.ExChangePackage);
    public znE_BUY_TYPE buyType { get; } = znDataInfoShop.BuyType(r, "ExchangeItem BuyType 비정상! 키 {0}");
    public float buyValue { get; } = r.Int("BuyValue");

    /// <summary>How often it can be had until the next reset; unlike in the shop there is always a limit.</summary>
    public int buyCount { get; } = r.Int("BuyCount");
    public znE_TIMER_TYPE resetType { get; } = r.Enum<znE_TIMER_TYPE>("ResetType", "ShopData ResetType 비정상! 키 {0}");
    public int rewardKey { get; } = r.Key("RewardKey", znDataInfoType.RewardGroup);

    /// <summary>The effects behind and before the picture.</summary>
    public string effectName { get; } = r.Layout("EffectName");
    public string effectName2 { get; } = r.Layout("EffectName2");
    public string atlas { get; } = r.Text("Atlas");
    public string image { get; } = r.Picture("Image");
    public string desc { get; } = r.TextKey("Desc");

    public override bool DoAfterLoad() => !isActive || packageKey <= 0
        || Join<znDataInfoExChangePackage>(packageKey, package => package.AddData(this), "ShopData ShopPackage key  비정상! {0}");
}

/// <summary>What a piece of one grade is worth in the exchange.</summary>
public abstract class znExChangeValue(RowReader r) : znDataInfoBase(r)
{
    public int grade { get; } = r.Int("Grade");
    public float value { get; } = r.Int("Value");

    /// <summary>The points for one piece of a grade; null when the exchange does not take that grade.</summary>
    public static float? GetPoints<T>(int? grade) where T : znExChangeValue => All<T>().FirstOrDefault(row => row.grade == grade)?.value;
}

/// <summary>What wardens are worth.</summary>
public sealed class znDataInfoExChangeWardenValue(RowReader r) : znExChangeValue(r);

/// <summary>What equipment is worth.</summary>
public sealed class znDataInfoExChangeHeroEquipValue(RowReader r) : znExChangeValue(r);

/// <summary>What skills are worth.</summary>
public sealed class znDataInfoExChangeHeroSkillValue(RowReader r) : znExChangeValue(r);

/// <summary>What special weapons are worth.</summary>
public sealed class znDataInfoExChangeSpecialWeaponValue(RowReader r) : znExChangeValue(r);

/// <summary>A shop for a limited time, whose products open one after another.</summary>
public sealed class znDataInfoRelayShopGroup(RowReader r) : znDataInfoBase(r)
{
    readonly Term _term = new(r, r.Date("StartTime", LoadError("Start Time Parse Error")), r.Date("EndTime", LoadError("End Time Parse Error")));

    public DateTime startTime => _term.Start;
    public DateTime endTime => _term.End;
    public int returns => _term.Returns;

    public List<znDataInfoRelayShop> rewardList { get; } = [];
    public List<znDataInfoRelayShopBuyReward> buyRewardList { get; } = [];

    public bool isValid => IsNow(startTime, endTime);

    public static znDataInfoRelayShopGroup? GetValidRelayShopData() => All<znDataInfoRelayShopGroup>().FirstOrDefault(row => row.isValid);

    public znDataInfoRelayShop? GetShopData(int index) => rewardList.Find(step => step.index == index);

    public void AddReward(znDataInfoRelayShop step) => rewardList.Add(step);

    public void AddBuyReward(znDataInfoRelayShopBuyReward reward) => buyRewardList.Add(reward);
}

/// <summary>One step of a relay shop with its product.</summary>
public sealed class znDataInfoRelayShop(RowReader r) : znDataInfoBase(r)
{
    public int groupKey { get; } = r.Key("GroupKey", znDataInfoType.RelayShopGroup);
    public int index { get; } = r.Int("Index");
    public int shopKey { get; } = r.Key("ShopKey", znDataInfoType.Shop);

    public override bool DoAfterLoad() =>
        Join<znDataInfoRelayShopGroup>(groupKey, group => group.AddReward(this), LoadError("Not Found Group Data"));
}

/// <summary>A reward for a number of steps of a relay shop.</summary>
public sealed class znDataInfoRelayShopBuyReward(RowReader r) : znDataInfoBase(r)
{
    public int groupKey { get; } = r.Key("GroupKey", znDataInfoType.RelayShopGroup);
    public int index { get; } = r.Int("Index");
    public int value { get; } = r.Int("Value");
    public int rewardKey { get; } = r.Key("Reward", znDataInfoType.RewardGroup);

    public override bool DoAfterLoad() =>
        Join<znDataInfoRelayShopGroup>(groupKey, group => group.AddBuyReward(this), LoadError("Not Found Group Data"));
}

public enum znE_PURCHASE_EVENT_TYPE { None, Total, Daily }

/// <summary>Rewards for what a player has spent.</summary>
public sealed class znDataInfoPurchaseEventGroup(RowReader r) : znDataInfoBase(r)
{
    public string desc { get; } = r.TextKey("Desc");
    public znE_PURCHASE_EVENT_TYPE eventType { get; } =
        r.Enum<znE_PURCHASE_EVENT_TYPE>("EventType", "purchaseEventGroup EventType 비정상! 키 {0}");
    public znE_TIMER_TYPE resetType { get; } = r.Enum<znE_TIMER_TYPE>("ResetType", "purchaseEventGroup ResetType 비정상! 키 {0}");
    public int shopCategoryKey { get; } = r.Key("ShopCategoryKey", znDataInfoType.ShopCategory);
    public string bannerImg { get; } = r.Picture("BannerImg");
    public DateTime startDate { get; } = r.Start("StartDate");
    public DateTime endDate { get; } = r.End("EndDate");

    public List<znDataInfoPurchaseEventItem> ItemList { get; } = [];

    bool IsUndated => startDate == DateTime.MinValue && endDate == DateTime.MaxValue;

    public static List<znDataInfoPurchaseEventGroup> GetVaildDataList() =>
        [.. All<znDataInfoPurchaseEventGroup>().Where(row => row.IsVaildData())];

    public void Add(znDataInfoPurchaseEventItem item) => ItemList.Add(item);

    public bool IsVaildData() => IsUndated || IsNow(startDate, endDate, true);

    /// <summary>True when the event has dates to show, and is on now.</summary>
    public bool IsVaildDataForUI() => !IsUndated && IsVaildData();
}

/// <summary>The reward for spending a certain amount.</summary>
public sealed class znDataInfoPurchaseEventItem(RowReader r) : znDataInfoBase(r)
{
    public int groupKey { get; } = r.Key("GroupKey", znDataInfoType.PurchaseEventGroup);
    public int rewardGroupKey { get; } = r.Key("RewardGroupKey", znDataInfoType.RewardGroup);
    public int targetValue { get; } = r.Int("TargetValue");

    public override bool DoAfterLoad() => Join<znDataInfoPurchaseEventGroup>(groupKey, group => group.Add(this), "데이터 누락됨 :{0}/{1}");
}
