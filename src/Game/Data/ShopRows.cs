namespace Wardens.Game;

/// <summary>What a product is paid with.</summary>
public enum znE_BUY_TYPE
{
    Cash, Crystal, Gold, Free, AD, MemberTicket, ItemTicket, Mileage, ShopMileage, ContentsPoint_Ranking, SpecialWeaponTicket, TrialPoint,
    Stamina_Trial, SkillTicket, EventShopCoin_01, EventShopCoin_02, EventShopCoin_03, EventShopCoin_04, EventShopCoin_05,
    CharacterPickUpTicket, ExChangePoint, Count
}

/// <summary>How a product is delivered.</summary>
public enum znShopGetType { None, AD, Basic, Batch, Mileage, Subscription, Bonus, Personal, Contents, BattlePass, VIP, Count }

public enum znShopPackageType
{
    CharacterGacha, EquipmentGacha, Contents_Ranking, Common, SpecialWeaponGacha, Contents_Trial, SkillGacha, EventShop_01, EventShop_02,
    EventShop_03, PickUpCharacterGacha, PickUpSpecialWeaponGacha, Count
}

/// <summary>The tabs of the shop; None is never listed.</summary>
public enum znShopCategoryType { Gacha, Gacha_2, Type1, Type2, Type3, Type4, Type5, Type6, Gacha_3, Count, None }

/// <summary>A tab of the shop with its groups.</summary>
public sealed class znDataInfoShopCategory(RowReader r) : znDataInfoBase(r)
{
    public znShopCategoryType type { get; } = r.Enum<znShopCategoryType>("Type", "ShopData CategoryType 비정상! 키 {0}");
    public bool isActive { get; } = r.Bool("Active");
    public int sortIndex { get; } = r.Int("Index");

    public List<znDataInfoShopGroup> dataList { get; } = [];

    IEnumerable<znDataInfoShopPackage> Packages => dataList.SelectMany(group => group.dataList);

    /// <summary>Appends the tabs that have something to sell, and sorts the whole list.</summary>
    public static void GetCategoryData(List<znDataInfoShopCategory> results)
    {
        results.AddRange(All<znDataInfoShopCategory>().Where(row => row.type != znShopCategoryType.None && row.isActive && row.IsValid()));
        results.Sort((a, b) => (a.sortIndex, a._key).CompareTo((b.sortIndex, b._key)));
    }

    /// <summary>The first package of a type in the tab, or -1.</summary>
    public static int GetPackageKey(znDataInfoShopCategory category, znShopPackageType type) =>
        category.Packages.FirstOrDefault(package => package.type == type)?._key ?? -1;

    public void AddData(znDataInfoShopGroup group) => dataList.Add(group);

    public bool IsDiscountExist() => dataList.Exists(group => group.IsDiscountExist());

    /// <summary>The index of the first group that holds a package of this type, or 0.</summary>
    public int GetGroupIndex(znShopPackageType type) =>
        dataList.Find(group => group.dataList.Exists(package => package.type == type))?.sortIndex ?? 0;

    /// <summary>True when the tab has something to sell now.</summary>
    public bool IsValid() => dataList.Where(group => group.IsValid()).SelectMany(group => group.dataList)
        .Any(package => package.IsValid() && package.dataList.Exists(product => product.IsValid(true)));
}

/// <summary>A part of a shop tab with its packages.</summary>
public sealed class znDataInfoShopGroup(RowReader r) : znDataInfoBase(r)
{
    public int sortIndex { get; } = r.Int("Index");
    public int categoryKey { get; } = r.Key("CategoryKey", znDataInfoType.ShopCategory);
    public DateTime startTime { get; } = r.Start("StartTime");
    public DateTime endTime { get; } = r.End("EndTime");

    public List<znDataInfoShopPackage> dataList { get; } = [];

    /// <summary>The rewards for buying often in this group.</summary>
    public znDataInfoShopSpecialRewardGroup? specialData { get; private set; }

    /// <summary>How many purchases all products of the group allow together.</summary>
    public int totalBuyCount { get; private set; }

    public void AddData(znDataInfoShopPackage package) => dataList.Add(package);

    /// <summary>Replaces packages that are over by those that are on now. Without any, the old ones stay on show.</summary>
    public void Renew()
    {
        var packages = All<znDataInfoShopPackage>().Where(package => package.groupKey == _key && package.isActive && package.IsValid()).ToList();
        if (packages.Count > 0) dataList.ReplaceWith(packages);
    }

    public void SetData(znDataInfoShopSpecialRewardGroup special) => specialData = special;

    public bool IsValid() => IsNow(startTime, endTime);

    public bool IsDiscountExist() => dataList.Exists(package => package.IsDiscountExist());

    public znShopPackageType GetPackageType() => dataList.FirstOrDefault()?.type ?? znShopPackageType.Count;

    public override bool DoAfterLoad() => Join<znDataInfoShopCategory>(categoryKey, category =>
    {
        if (IsValid()) category.AddData(this);
    }, "ShopData ShopCategory key  비정상! {0}");

    public override bool DoSubAfterLoad()
    {
        totalBuyCount = dataList.Sum(package => package.dataList.Sum(product => product.buyCount));
        return true;
    }
}

/// <summary>Products that are shown together, such as the ways to draw from one gacha.</summary>
public sealed class znDataInfoShopPackage(RowReader r) : znDataInfoBase(r)
{
    public znShopPackageType type { get; } = r.Enum<znShopPackageType>("Type", "ShopData Shop Package Type 비정상! 키 {0}");

    /// <summary>The reward that is easier to draw for a while.</summary>
    public znRewardType rewardType { get; } = r.Enum<znRewardType>("RewardType", "ShopData Shop Package RewardType 비정상! 키 {0}");
    public int rewardValue { get; } = r.Int("RewardValue");
    public int mileageKey { get; } = r.Int("MileageKey");
    public int gachaLevelKey { get; } = r.Key("GachaLevelKey", znDataInfoType.GachaLevelGroup);
    public int gachaLevelRewardKey { get; } = r.Key("GachaRewardKey", znDataInfoType.GachaLevelRewardGroup);
    public bool isActive { get; } = r.Bool("Active");

    /// <summary>Below 0 the package stands in no group.</summary>
    public int groupKey { get; } = r.Key("GroupKey", znDataInfoType.ShopGroup);

    readonly Term _term = new(r, r.Start("StartTime"), r.End("EndTime"));

    public DateTime startTime => _term.Start;
    public DateTime endTime => _term.End;
    public string pickupImgName { get; } = r.Picture("PickUpImgName");

    readonly int _pickup = r.Int("PickUpIndex");

    /// <summary>When this number changes, the points for the easier draw start again from 0.</summary>
    public int pickupIndex => _pickup + _term.Returns;

    public List<znDataInfoShop> dataList { get; } = [];

    /// <summary>Appends the active packages of a type, even those whose time is over.</summary>
    public static void GetPackageData(znShopPackageType type, List<znDataInfoShopPackage> results) =>
        results.AddRange(All<znDataInfoShopPackage>().Where(row => row.isActive && row.type == type));

    public void AddData(znDataInfoShop product) => dataList.Add(product);

    public bool IsValid() => IsNow(startTime, endTime);

    public bool IsDiscountExist() => dataList.Exists(product => product.isDiscount);

    /// <summary>True when rewards are drawn from the package, not bought.</summary>
    public bool isDraw => gachaLevelKey > 0 || type is znShopPackageType.PickUpCharacterGacha or znShopPackageType.PickUpSpecialWeaponGacha;

    public bool isPickUp(znDataInfoReward reward) => reward.type == rewardType && reward.value == rewardValue;

    /// <summary>The price of the first product that is paid and delivered this way, including those that others stand in for; 0 without any.</summary>
    public double GetBuyCost(znE_BUY_TYPE buyType, znShopGetType getType) => dataList
        .SelectMany(product => product.shopKey > 0 ? new[] { product, Need<znDataInfoShop>(product.shopKey) } : [product])
        .FirstOrDefault(product => product?.buyType == buyType && product.getType == getType)?.buyValue ?? 0;

    public override bool DoAfterLoad() => !isActive || !IsValid() || groupKey < 0
        || Join<znDataInfoShopGroup>(groupKey, group => group.AddData(this), "ShopData ShopGroup key  비정상! {0}");

    /// <summary>Takes out the products that others stand in for; the steps of a sequence stay.</summary>
    public override bool DoSubAfterLoad()
    {
        foreach (var replaced in dataList.Where(product => product is { shopKey: > 0, isSequential: false }).Select(product => product.shopKey).ToList())
            if (dataList.FindIndex(product => product._key == replaced) is >= 0 and var place) dataList.RemoveAt(place);
        return true;
    }
}

/// <summary>A product of the shop.</summary>
public class znDataInfoShop(RowReader r) : znDataInfoBase(r)
{
    /// <summary>The sign of the currency that the store sells in, or words with {0} for the amount.</summary>
    public static string nationValue { get; set; } = "";

    /// <summary>The prefix of the product names in the store that the game was installed from.</summary>
    public static string StorePrefix { get; set; } = "";

    readonly string storeKey = r.Text("GLKey", 0, nameof(glKey));

    public string glKey => StorePrefix + storeKey;
    public bool isActive { get; } = r.Bool("Active");
    public int packageKey { get; } = r.Key("PackageKey", znDataInfoType.ShopPackage);

    /// <summary>The product before this one in a sequence, or the one that this stands in for.</summary>
    public int shopKey { get; } = r.Key("ShopKey", znDataInfoType.Shop);
    public znE_BUY_TYPE buyType { get; } = BuyType(r, "ShopData BuyType 비정상! 키 {0}");

    /// <summary>The price; for cash the store's own, once it is known.</summary>
    public float buyValue { get; private set; } = r.Int("BuyValue");

    /// <summary>How often it can be bought until the next reset; below 1 without a limit.</summary>
    public int buyCount { get; } = r.Int("BuyCount");

    /// <summary>How often the rewards are drawn for each piece.</summary>
    public int productCount { get; } = r.Int("ProductCount");
    public int showCount { get; } = r.Int("ShowCount");
    public znShopGetType getType { get; } = r.Enum<znShopGetType>("GetType", "ShopData ShopGetType 비정상! 키 {0}");

    /// <summary>With Costume, a player who owns one of the product's costumes cannot buy it. Other kinds are not checked.</summary>
    public znRewardType checkType { get; } = r.Enum<znRewardType>("CheckType", "ShopData ShopCheckType 비정상! 키 {0}");
    public znE_TIMER_TYPE resetType { get; } = r.Enum<znE_TIMER_TYPE>("ResetType", "ShopData ResetType 비정상! 키 {0}");

    /// <summary>Products that must not be sold out, or this one is not offered.</summary>
    public List<int> checkShopKeyList { get; } = r.Keys("CheckShopKeys", znDataInfoType.Shop);
    public DateTime startTime { get; } = r.Start("StartTime");
    public DateTime endTime { get; } = r.End("EndTime");

    /// <summary>A step of a sequence, and its last, which stays on show.</summary>
    public bool isSequential { get; } = r.Bool("Sequential");
    public bool isSequentialEnd { get; } = r.Bool("SequentialEnd");
    public int rewardKey { get; } = r.Key("RewardKey", znDataInfoType.RewardGroup);

    /// <summary>How many of the last free purchases take an advertisement; for cash products without a limit, the factor on the rewards of the first purchase.</summary>
    public int subCount { get; } = r.Int("SubCount");
    public int mileage { get; } = r.Int("Mileage");

    /// <summary>The mileage that one purchase brings: only money brings any.</summary>
    public int mileageCount => buyType != znE_BUY_TYPE.Cash ? 0 : getType == znShopGetType.Subscription ? mileage : mileage * productCount;
    public int overpriced { get; } = r.Int("Overpriced");
    public int discountKey { get; } = r.Key("DiscountKey", znDataInfoType.ShopDiscount);
    public string gldiscountKey { get; } = r.Text("GLDiscountKey");
    public int sortIndex { get; } = r.Int("Index");
    public string atlas { get; } = r.Text("Atlas");
    public string image { get; } = r.Picture("Image");
    public string effectName { get; } = r.Layout("EffectName");
    public string effectName2 { get; } = r.Layout("EffectName2");
    public string desc { get; } = r.TextKey("Desc");
    public string desc2 { get; } = r.TextKey("Desc2");
    public string offerPercent { get; } = r.Text("Offer_Percent");

    /// <summary>The keys of the product's rewards that <see cref="checkType"/> is about; null when nothing is checked.</summary>
    public List<int>? checkKeyList { get; private set; }
    public znDataInfoShopDiscount? discountData { get; private set; }

    public bool isDiscount => discountData is not null;

    /// <summary>The product, VIP product or discount that the store knows by this name, or 0.</summary>
    public static int GetShopKeyByGLKey(string productId) =>
        All<znDataInfoShop>().FirstOrDefault(row => row.glKey == productId)?._key
        ?? All<znDataInfoShopVip>().FirstOrDefault(row => row.glKey == productId)?._key
        ?? All<znDataInfoShopDiscount>().FirstOrDefault(row => row.glKey == productId)?._key ?? 0;

    /// <summary>The product that is delivered for a purchase in the store; for a discount, the discounted one.</summary>
    public static znDataInfoShop? OfProduct(string productId)
    {
        return Named(All<znDataInfoShop>()) ?? Named(All<znDataInfoShopVip>())
            ?? (All<znDataInfoShopDiscount>().FirstOrDefault(row => row.glKey == productId) is { } discount ? Find<znDataInfoShop>(discount.shopKey) : null);

        znDataInfoShop? Named(IEnumerable<znDataInfoShop> rows) => rows.FirstOrDefault(row => row.buyType == znE_BUY_TYPE.Cash && row.glKey == productId);
    }

    /// <summary>Where a product is found: the kind and key of its tab and the index of its group.</summary>
    public static (znShopCategoryType Type, int Category, int Group)? GetMoveInfo(znDataInfoShop row) =>
        Need<znDataInfoShopPackage>(row.packageKey) is { } package && Need<znDataInfoShopGroup>(package.groupKey) is { } group
        && Need<znDataInfoShopCategory>(group.categoryKey) is { } category ? (category.type, category._key, group.sortIndex) : null;

    /// <summary>True when the next purchase takes an advertisement: always, or for the last free ones until the reset.</summary>
    /// <param name="left">How many purchases are left.</param>
    public bool IsPaidByAds(int left) => buyType == znE_BUY_TYPE.AD || buyType == znE_BUY_TYPE.Free && subCount > 0 && left <= subCount;

    public bool IsFreeBuyType() => buyType is znE_BUY_TYPE.Free or znE_BUY_TYPE.AD;

    public void SetPrice(float price) => buyValue = price;

    public string GetOfferPercent(bool isSpaceLine) =>
        znGameText.GetText(isSpaceLine ? "GT_OfferPercent_TwoLine" : "GT_OfferPercent_OneLine").Replace("{0}", offerPercent);

    /// <summary>True when the product is for sale now; with isSubCheck also for this player.</summary>
    public bool IsValid(bool isSubCheck) => (!isSubCheck || IsForPlayer(DataHost.Now.Player)) && IsNow(startTime, endTime);

    public override bool DoAfterLoad()
    {
        if (!isActive || !IsValid(false)) return true;
        if (!JoinPackage()) return false;
        return discountKey < 1 || Join<znDataInfoShopDiscount>(discountKey, discount => discountData = discount.isActive ? discount : null,
            "ShopData ShopDiscount key  비정상! {0}");
    }

    public override bool DoSubAfterLoad()
    {
        if (rewardKey < 1 || checkType == znRewardType.None) return true;
        if (Need<znDataInfoRewardGroup>(rewardKey) is not { } group) return Fail("ShopData Reward Key 비정상! {0}");
        var rewards = new List<znDataInfoReward>();
        group.GetAllRewards(rewards);
        checkKeyList = [.. rewards.Where(reward => reward.type == checkType).Select(reward => reward.value)];
        return checkKeyList.Count > 0 || Fail("ShopData CheckType Reward 비정상! Key : {0}");
    }

    protected bool JoinPackage() =>
        packageKey <= 0 || Join<znDataInfoShopPackage>(packageKey, package => package.AddData(this), "ShopData ShopPackage key  비정상! {0}");

    /// <summary>Reads how something is paid. Count is not a way to pay, and fails the row.</summary>
    internal static znE_BUY_TYPE BuyType(RowReader r, string message)
    {
        var type = r.Enum<znE_BUY_TYPE>("BuyType", message, 0, nameof(buyType));
        if (type == znE_BUY_TYPE.Count) r.Fail(message);
        return type;
    }

    bool IsForPlayer(IPlayerFacts player)
    {
        if (resetType == znE_TIMER_TYPE.TrialSeason && !player.IsTrialValid) return false;
        if (player.IsShopComplete(_key) is not false) return true;
        if (checkType != znRewardType.None && checkKeyList is null) return false;
        if (checkType == znRewardType.Costume && !checkKeyList!.TrueForAll(key => player.HasCostume(key) is false)) return false;
        return checkShopKeyList.TrueForAll(key => player.IsShopComplete(key) is false);
    }
}

/// <summary>A product of the contents and event shops.</summary>
public sealed class znDataInfoShopContents(RowReader r) : znDataInfoShop(r)
{
    public override bool DoAfterLoad() => !isActive || JoinPackage();

    public override bool DoSubAfterLoad() => true;
}

/// <summary>A product for players of a VIP level.</summary>
public sealed class znDataInfoShopVip(RowReader r) : znDataInfoShop(r)
{
    public int vipGroupKey { get; } = r.Key("VipGroupKey", znDataInfoType.VipStepGroup);
}

/// <summary>The lower price of a product.</summary>
public sealed class znDataInfoShopDiscount(RowReader r) : znDataInfoBase(r)
{
    /// <summary>The name of the cheaper product in the store.</summary>
    public string glKey { get; } = r.Text("GLKey");
    public int shopKey { get; } = r.Key("ShopKey", znDataInfoType.Shop);
    public float buyValue { get; } = r.Int("BuyValue");
    public bool isActive { get; } = r.Bool("Active");
}

/// <summary>What brings up an offer for one player.</summary>
public enum znE_SHOP_PERSONAL_TYPE { None, NewLeader, StageClear, Level, Guide, FirstDefeat, LeaderGrade, Count }

/// <summary>An offer that a player gets for a short time.</summary>
public sealed class znDataInfoShopPersonal(RowReader r) : znDataInfoBase(r)
{
    readonly List<int> conditionKeys = r.Keys("ConditionKey", znDataInfoType.ShopCondition, false, "condition");

    public bool isActive { get; } = r.Bool("Active");
    public bool repeat { get; } = r.Bool("Repeat");

    /// <summary>How many minutes the offer lasts.</summary>
    public int time { get; } = r.Int("Time");
    public string atlas { get; } = r.Text("Atlas");
    public string bg { get; } = r.Picture("Bg");
    public znE_SHOP_PERSONAL_TYPE type { get; } = r.Enum<znE_SHOP_PERSONAL_TYPE>("Type", "znDataInfoShopPersonal Key {0} type 비정상!");

    public List<znDataInfoShopCondition> conditionList { get; } = [];

    /// <summary>Appends the offers of a type, active or not.</summary>
    public static void GetShopPersonalDatas(znE_SHOP_PERSONAL_TYPE type, List<znDataInfoShopPersonal> results) =>
        results.AddRange(All<znDataInfoShopPersonal>().Where(row => row.type == type));

    public override bool DoAfterLoad() => conditionKeys.Count == 0
        ? Fail("Personal Shop {0}에 Condition값 없음!")
        : conditionKeys.TrueForAll(key => Join<znDataInfoShopCondition>(key, conditionList.Add, "Personal Shop {0}에 Condition {1}값 비정상!"));
}

/// <summary>What must hold for an offer to one player.</summary>
public sealed class znDataInfoShopCondition(RowReader r) : znDataInfoBase(r)
{
    public znE_SHOP_PERSONAL_TYPE type { get; } = r.Enum<znE_SHOP_PERSONAL_TYPE>("Type", "ShopPersonalCondition Key {0} type 비정상!");
    public int param1 { get; } = r.Int("Param1");
    public int param2 { get; } = r.Int("Param2");
}

/// <summary>The rewards for buying often in one group of the shop.</summary>
public sealed class znDataInfoShopSpecialRewardGroup(RowReader r) : znDataInfoBase(r)
{
    public znE_TIMER_TYPE resetType { get; } = r.Enum<znE_TIMER_TYPE>("ResetType",
        "znDataInfoShopSpecialRewardGroup ResetType 오류!\nkey : {0}\nvalue : {1}", znErrorLog.ERROR_LOAD_DATA);
    public string illustKey { get; } = r.Picture("IllustKey");
    public float illustPosX { get; } = r.Float("PosX");
    public float illustPosY { get; } = r.Float("PosY");
    public float illustScale { get; } = r.Float("Scale");
    public int shopGroupKey { get; } = r.Key("GroupKey", znDataInfoType.ShopGroup);

    public znDataInfoShopGroup shopGroup { get; private set; } = null!;
    public List<znDataInfoShopSpecialReward> rewardList { get; } = [];

    public void AddSpecialReward(znDataInfoShopSpecialReward reward) => rewardList.Add(reward);

    public override bool DoAfterLoad() => Join<znDataInfoShopGroup>(shopGroupKey, group => (shopGroup = group).SetData(this),
        "znDataInfoShopSpecialRewardGroup znDataInfoShopGroup key  비정상! {0} , groupKey : {1}");

    public override bool DoSubAfterLoad()
    {
        rewardList.Sort((a, b) => (a.index, a.param, a._key).CompareTo((b.index, b.param, b._key)));
        return true;
    }
}

/// <summary>One reward for buying often.</summary>
public sealed class znDataInfoShopSpecialReward(RowReader r) : znDataInfoBase(r)
{
    public int groupKey { get; } = r.Key("Group", znDataInfoType.ShopSpecialRewardGroup);
    public int index { get; } = r.Int("index");
    public int param { get; } = r.Int("Param");
    public int rewardKey { get; } = r.Key("Reward", znDataInfoType.Reward);
    public string effectKey { get; } = r.Text("EffectKey");

    public znDataInfoShopSpecialRewardGroup group { get; private set; } = null!;
    public znRewardInfoParam rewardParam { get; private set; } = null!;

    /// <summary>A new record of the reward.</summary>
    public znRewardInfoParam? GetRewardParam() => Need<znDataInfoReward>(rewardKey)?.GetInfoParam();

    public override bool DoAfterLoad() =>
        Join<znDataInfoShopSpecialRewardGroup>(groupKey, found => (group = found).AddSpecialReward(this),
            "znDataInfoShopSpecialReward 그룹키를 찾을 수 없음!\nkey : {0}\ngroupKey : {1}", znErrorLog.ERROR_LOAD_DATA)
        && Join<znDataInfoReward>(rewardKey, reward => rewardParam = reward.GetInfoParam(),
            "znDataInfoShopSpecialReward 리워드 키를 찾을 수 없음!\nkey : {0}\nrewardKey : {1}", znErrorLog.ERROR_LOAD_DATA);
}
