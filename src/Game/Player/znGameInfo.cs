namespace Wardens.Game;

/// <summary>The settings of the player that stay on the device.</summary>
public enum znConfigType { AutoBattle, SpeedX2, NoticeToday }

/// <summary>What the game knows of the signed-in player. Answers fill it, and everything else reads it.</summary>
public sealed partial class znGameInfo : znSingleton<znGameInfo>
{
    /// <summary>The signed-in player. Every file can use this name.</summary>
    public static znGameInfo Player => Instance;

    public znGoodsInfo goodsInfo = new();

    /// <summary>The captain; without a key before the login.</summary>
    public znCharacterInfo pcInfo = new();
    public znBattleInfoParam battleInfo = new();

    /// <summary>The things whose collection reward was taken.</summary>
    public znCollectedRewardInfo collectedList = new();
    public znStageMobInfoParam stageMobInfo = new();
    public znGuideQuestData guideQuestInfo = new();

    /// <summary>The captain's levels of single stats.</summary>
    public znStatLevelInfo statLevel = new();
    public znShopInfoParam shopInfo = new();
    public znAccountProfileLeaderListWrapper profileLeaders = new();
    public znRequestInfoWrapper requestInfo = new();
    public znShopGachaLevelInfoWrapper gachaLevelInfo = new();
    public znTutorialDoneInfoWrapper tutoDoneInfo = new();
    public znShopSubscriptionInfoWrapper shopSubscriptionInfo = new();

    /// <summary>What the whole account adds to its characters.</summary>
    public znAccountBuffManager addBuffInfo = new();
    public znShopInfoParam shopContentsInfo = new();
    public znShopSpecialRewardWrapper shopSpecialRewardInfo = new();
    public znTrialInfoParam trialInfo = new();

    /// <summary>All wardens, including those that the player does not own.</summary>
    public List<znCharacterInfo> leaderInfolist = [];

    /// <summary>Those who follow the captain.</summary>
    public List<znCharacterInfo> memberInfolist = [];
    public List<znItemInfo> itemInfoList = [];
    public List<znRuneInfo> runeInfoList = [];
    public znWorldClearInfoParam stageClearInfo = new();
    public List<znSkillInfo> skillInfoList = [];

    /// <summary>The stages of bastions that are open, and those that the last answer added.</summary>
    public List<int> bastionOpenList = [], newOpenBastion = [];
    public List<znPostInfoParam> postList = [];

    /// <summary>What has gathered while the player was away, and what an immediate reward gives.</summary>
    public List<znTimeRewardInfoParam> offlineRewardList = [], immediatelyOfflineRewardList = [];
    public List<znContentsGroupInfoParam> contentsInfoList = [];
    public List<znSubQuestGroupInfoParam> subquestInfoList = [];
    public List<znQuestGroupData> questGroupInfos = [];
    public List<znInventoryItemInfo> inventory = [];
    public List<znShopPersonalInfoParam> shopPersonalInfoList = [];

    /// <summary>A battle was lost since the game began.</summary>
    public bool isBattleDefeat;

    public List<znShopGachaPickUpInfoParam> shopGachaPickUpInfoList = [];

    /// <summary>Who follows the captain, and where.</summary>
    public znBattleLeaderDeckParam pcMemberDeck = new();
    public List<znBattleDeckInfoParam> battleDeck = [];
    public List<znAccountBuffInfoParam> accountBuff = [];
    public List<znRelationInfo> relation = [];
    public List<znBattlePassInfoParam> battlepass = [];
    public List<znPortraitGroupInfo> portraitGroups = [];
    public List<znEventInfoItem> eventInfo = [];
    public List<znRankingContentInfoParam> rankingContentsInfo = [];
    public List<znSpecialWeaponInfo> specialWeaponInfoList = [];
    public List<znCostumeInfoParam> costumeList = [];
    public znLeaderLevelSyncInfoParam levelSyncInfo = new();
    public znArtifactInfoWrapper artifactInfo = new();
    public znAttendPassInfoParam attendPassInfo = new();
    public znCommonPassWrapper commonPassInfo = new();
    public List<znQuestItemData> commonPassQuestList = [];
    public znThreeDayPassWrapper threeDayPassInfo = new();
    public znRelayShopInfoWrraper relayShopInfo = new();
    public List<znStoryGroupInfoParam> storyInfoList = [];
    public znExChangeGroupParam exchangeGroupList = new();
    public List<znSingleIllustInfoParam> singleIllustList = [];
    public List<znIllustBookInfoParam> illustBookList = [];
    public znVIPParam vipParam = new();
    public znShopInfoParam shopVipInfo = new();
    public znPurchaseEvent purchaseEventInfo = new();

    /// <summary>The last advertisement was watched to its end.</summary>
    public bool isADView;
    public bool isAutoBattle;
    public bool isSkipTimeline;

    /// <summary>Today's attendance reward has been taken.</summary>
    public bool isAttendance;
    public int attendance;
    public double timeRewardTime;
    public int portraitId;
    public int portraitFrameId;
    public string profileIntroduce = "";

    /// <summary>Goes on to the next stage by itself.</summary>
    public bool isAutoBattleStart;
    public bool isSpeedX2 = true;

    /// <summary>Benefits that were bought: more tickets for dungeons, more for runes.</summary>
    public bool isDungeonPlus, isRunePlus;
    public int timeRewardBuyCount;
    public int runeInventoryLevel;
    public bool isFirstTimeRewardBuy;

    /// <summary>The game answers its own requests.</summary>
    public bool isOffline = true;
    public bool isAdRemove;

    /// <summary>The personal offer on screen.</summary>
    public int personalShopKey;
    public bool isFirstPurchase;
    public int purchaseCount;
    public bool isNoticeTodayDone;
    public int artifactTotalExp;

    /// <summary>What has been gathered towards the next level of the artifacts.</summary>
    public int artifactCurrentExp;

    /// <summary>Loads the settings of the device.</summary>
    public void Init()
    {
        for (var type = znConfigType.AutoBattle; type <= znConfigType.NoticeToday; type++) ConfigData(type, false, true);
        InitSkipTimeline();
    }

    /// <summary>Saves a setting, or loads it: what was never saved stays as it is.</summary>
    public void ConfigData(znConfigType type, bool isSave, bool value)
    {
        switch (type)
        {
            case znConfigType.AutoBattle: LoadOrSave("AutoBattle", ref isAutoBattle, isSave, value); break;
            case znConfigType.SpeedX2: LoadOrSave("SpeedX2", ref isSpeedX2, isSave, value); break;
            case znConfigType.NoticeToday: LoadOrSave("isNoticeToday", ref isNoticeTodayDone, isSave, value); break;
        }
    }

    public void InitSkipTimeline() => LoadOrSave(SkipTimeline, ref isSkipTimeline, false, false);

    public void SetSkipTimeline(bool b) => LoadOrSave(SkipTimeline, ref isSkipTimeline, true, b);

    /// <summary>Lets the notices of the day show again.</summary>
    public void SetNoticeDayCheck() => ConfigData(znConfigType.NoticeToday, true, false);

    /// <summary>Forgets the player. The object stays the same, since many hold it.</summary>
    public void Clear() => znDeepCopy.Copy(new znGameInfo(), this);

    /// <inheritdoc cref="znDB_Account.GetUID"/>
    public ulong GetUID(Func<ulong, bool>? isUsed = null) => znDB_Account.GetUID(isUsed);

    const string SkipTimeline = "SkipTimeline";

    static void LoadOrSave(string key, ref bool field, bool isSave, bool value)
    {
        if (!isSave)
        {
            znSecurePrefs.Get(key, ref field);
            return;
        }
        znSecurePrefs.Set(key, value);
        field = value;
    }
}
