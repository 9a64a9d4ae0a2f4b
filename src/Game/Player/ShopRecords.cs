namespace Wardens.Game;

/// <summary>The player's purchases of a shop product.</summary>
public sealed class znShopInfoItemParam
{
    public int key;

    /// <summary>Purchases that are left until the next reset.</summary>
    public int buyCount;

    /// <summary>Sold out for good, or its one-time bonus is used.</summary>
    public bool complete;

    public int totalBuyCount;
}

/// <summary>The products of a shop.</summary>
public sealed class znShopInfoParam
{
    public List<znShopInfoItemParam> itemList = [];
}

/// <summary>The pick-up gachas.</summary>
public sealed class znShopGachaPickUpInfoWrapper : InfoList<znShopGachaPickUpInfoParam>
{
    public znShopGachaPickUpInfoParam? GetInfo(int packageKey) =>
        Find<znDataInfoShopPackage>(packageKey) is { } package ? GetInfo(package) : null;

    public znShopGachaPickUpInfoParam? GetInfo(znDataInfoShopPackage package) => infoList.Find(info => info.key == package._key);
}

/// <summary>The points of a pick-up gacha and the rewards for them.</summary>
public sealed class znShopGachaPickUpInfoParam
{
    public List<znShopGachaPickUpRewardInfoParam> rewardList = [];
    public int key;

    /// <summary>Which rotation the points belong to.</summary>
    public int index;

    public double currentPoint;

    /// <summary>True when a reward waits to be taken.</summary>
    public bool IsGetReward() => rewardList.Exists(reward => !reward.isGetReward && reward.point <= currentPoint);
}

/// <summary>A reward for the points of a pick-up gacha.</summary>
public sealed class znShopGachaPickUpRewardInfoParam
{
    public int key, point;
    public bool isGetReward;
}

/// <summary>The subscriptions that run.</summary>
public sealed class znShopSubscriptionInfoWrapper : InfoList<znShopSubscriptionInfoParam>;

/// <summary>A subscription: the days on which it began and on which it last paid; 0 when it does not run.</summary>
public sealed class znShopSubscriptionInfoParam
{
    public int key;
    public long startTick, getTick;

    /// <summary>The same days as they were before the subscription ended or its dates were corrected.</summary>
    public long lastStartTick, lastGetTick;
}

/// <summary>The offers that were made to this player alone.</summary>
public sealed class znShopPersonalInfoWrapper : InfoList<znShopPersonalInfoParam>;

/// <summary>The rewards for many purchases.</summary>
public sealed class znShopSpecialRewardWrapper : InfoList<znShopSpecialRewardParam>;

/// <summary>The steps of a special reward that were taken.</summary>
public sealed class znShopSpecialRewardParam
{
    public int key;
    public List<int> getKeyList = [];
}

/// <summary>The levels of the gachas.</summary>
public sealed class znShopGachaLevelInfoWrapper : InfoList<znShopGachaLevelInfoParam>
{
    public znShopGachaLevelInfoParam? GetInfo(int packageKey) =>
        Need<znDataInfoShopPackage>(packageKey) is { } package ? GetInfo(package) : null;

    /// <summary>Packages of one type share a level.</summary>
    public znShopGachaLevelInfoParam? GetInfo(znDataInfoShopPackage package)
    {
        var name = package.type.ToString();
        return infoList.Find(info => info.key == name);
    }
}

/// <summary>The level of a kind of gacha; the key is the name of its package type.</summary>
public sealed class znShopGachaLevelInfoParam
{
    public List<znShopGachaLevelRewardInfoParam> rewardList = [];
    public string key = "";
    public int level, exp;

    public bool IsGetReward(int level) => rewardList.Exists(reward => reward.level == level);

    public void AddReward(int level) => rewardList.Add(new() { level = level });
}

/// <summary>A gacha level whose reward was taken.</summary>
public sealed class znShopGachaLevelRewardInfoParam
{
    public int level;
}

/// <summary>The relay shops.</summary>
public sealed class znRelayShopInfoWrraper : InfoList<znRelayShopInfoParam>
{
    public znRelayShopInfoParam? GetInfo(int key) => infoList.Find(info => info.key == key);

    public znRelayShopInfoParam? GetInfo(znDataInfoRelayShopGroup data) => GetInfo(data._key);
}

/// <summary>A shop that sells one product after another: how many were bought, and the last reward taken for that.</summary>
public sealed class znRelayShopInfoParam
{
    public int key, day, rewardIndex, buyRewardIndex;

    /// <summary>How often the shop has come back: 0 in its first year.</summary>
    public int returns;

    public void Copy(znRelayShopInfoParam other) => (key, rewardIndex, buyRewardIndex) = (other.key, other.rewardIndex, other.buyRewardIndex);
}

/// <summary>The limited products of the exchange.</summary>
public sealed class znExChangeGroupParam : InfoList<znExChangeItemParam>;

/// <summary>How often a product of the exchange can still be had until the next reset.</summary>
public sealed class znExChangeItemParam
{
    public int key, buyCount;

    /// <summary>The ticks of the last exchange as a text.</summary>
    public string lastExChangeTime = "";

    public void Init(int key, int buyCount, string lastExChangeTime) =>
        (this.key, this.buyCount, this.lastExChangeTime) = (key, buyCount, lastExChangeTime);
}

/// <summary>The player's VIP level, and the sum of his purchases that it rests on.</summary>
public sealed class znVIPParam
{
    public int vipGroupKey;
    public float vipAchieveTime;
    public double vipValue;

    /// <summary>The value of a benefit at the highest step that the player has reached.</summary>
    public float Benefit(znE_VIP_BENEFIT_TYPE type) =>
        All<znDataInfoVipStep>().Where(step => step.vipBenefit == type && vipValue >= step.stepThreshold).MaxBy(step => step._key)?.value ?? 0;

    /// <summary>The longest time for which toll gathers, in seconds.</summary>
    public int TimeRewardMaxTime => otherData.timeRewardMaxtime + (int)Benefit(znE_VIP_BENEFIT_TYPE.TimeRewardTimeInc);

    public void SetData(znVIPParam other) =>
        (vipGroupKey, vipAchieveTime, vipValue) = (other.vipGroupKey, other.vipAchieveTime, other.vipValue);
}
