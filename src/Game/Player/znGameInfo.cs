namespace Wardens.Game;

/// <summary>The settings of the player that stay on the device.</summary>
public enum znConfigType { AutoBattle, SpeedX2, NoticeToday }

/// <summary>What the game knows of the signed-in player. Answers fill it, and everything else reads it.</summary>
public sealed partial class znGameInfo : znSingleton<znGameInfo>
{
    public znBattleInfoParam battleInfo = new();
    public znStageMobInfoParam stageMobInfo = new();
    public znWorldClearInfoParam stageClearInfo = new();

    /// <summary>The stages of bastions that are open, and those that the last answer added.</summary>
    public List<int> bastionOpenList = [], newOpenBastion = [];

    /// <summary>What has gathered while the player was away, and what an immediate reward gives.</summary>
    public List<znTimeRewardInfoParam> offlineRewardList = [], immediatelyOfflineRewardList = [];
    public List<znShopPersonalInfoParam> shopPersonalInfoList = [];

    /// <summary>Who follows the captain.</summary>
    public znBattleLeaderDeckParam pcMemberDeck = new();

    /// <summary>The last advertisement was watched to its end.</summary>
    public bool isADView;
    public bool isAutoBattle;
    public bool isSkipTimeline;

    /// <summary>Today's reward for coming has been taken.</summary>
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
    }

    /// <summary>Saves a setting, or loads it: what was never saved stays as it is.</summary>
    public void ConfigData(znConfigType type, bool isSave, bool value)
    {
        switch (type)
        {
            case znConfigType.AutoBattle: Setting("AutoBattle", ref isAutoBattle, isSave, value); break;
            case znConfigType.SpeedX2: Setting("SpeedX2", ref isSpeedX2, isSave, value); break;
            case znConfigType.NoticeToday: Setting("isNoticeToday", ref isNoticeTodayDone, isSave, value); break;
        }
    }

    public void InitSkipTimeline() => Setting(SkipTimeline, ref isSkipTimeline, false, false);

    public void SetSkipTimeline(bool b) => Setting(SkipTimeline, ref isSkipTimeline, true, b);

    /// <summary>Forgets the player. The object stays the same, since many hold it.</summary>
    public void Clear() => znDeepCopy.Copy(new znGameInfo(), this);

    /// <summary>An id for a character that has no saved one.</summary>
    public ulong GetUID() => (uint)DataHost.Random.NextInt64(1L << 32);

    const string SkipTimeline = "SkipTimeline";

    static void Setting(string key, ref bool field, bool isSave, bool value)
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
