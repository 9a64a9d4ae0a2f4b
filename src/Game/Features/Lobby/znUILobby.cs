using static Wardens.Game.znE_CONTENTS_OPEN_TYPE;

namespace Wardens.Game;

/// <summary>The lobby: who the player is, what he is to do next, and the doors to everything else.</summary>
public sealed class znUILobby : znUIPanel
{
    /// <summary>Seconds until the game looks again how much toll lies in the chest.</summary>
    const float TollCheckInterval = 30;

    static readonly (string Button, znLobbyMenuType Type)[] RedDots =
    [
        ("BtnOffline", znLobbyMenuType.TimeReward), ("BtnCharacter", znLobbyMenuType.Main), ("BtnWarden", znLobbyMenuType.Warden), ("BtnShop", znLobbyMenuType.Shop),
        ("BtnDungeon", znLobbyMenuType.Dungeon), ("BtnMenu", znLobbyMenuType.Menu), ("BtnQuest", znLobbyMenuType.Quest), ("BtnPost", znLobbyMenuType.Post),
        ("PCIcon", znLobbyMenuType.Portrait), ("BtnInventory", znLobbyMenuType.Inventory), ("BtnRank", znLobbyMenuType.Rank), ("BtnEvntInfo", znLobbyMenuType.EventInfo),
        ("BtnMission", znLobbyMenuType.Mission), ("BtnTrial", znLobbyMenuType.Trial), ("BtnAttendPass", znLobbyMenuType.AttendPass),
        ("BtnCommonPass", znLobbyMenuType.CommonPass), ("BtnThreeDayPass", znLobbyMenuType.ThreeDayPass), ("BtnRelayShop", znLobbyMenuType.RelayShop),
        ("BtnEventShortCut", znLobbyMenuType.EventShortCut),
    ];

    [Child] Text txtUserName;
    [Child] Text PCLevel;
    [Child] Bar NextLevel;
    [Child] Image Savings;
    [Child] Text NextStage, NextHour;
    [Child("Portrait")] znUIPortraitSetter _portraitSetter;
    [Child] Animator SkeletonGraphic_Portal;
    [Child] Node BtnEvntInfo;
    [Child] Node BtnEventShortCut;
    [Child] Node BtnCommonPass;
    [Child] Node BtnThreeDayPass;
    [Child] Node BtnRelayShop;
    [Child] Node BtnPersonalShop;
    [Child("BtnPersonalShop/Text")] Text _personalTime;
    [Child] Node BtnIllustBook;
    [Child] znUIListView<znUIBattlePassLobbyBtn> PassBtnGroup;
    [Child] znUILobbyEventBanner EventBanner;

    [Child("UIAccountBuffInfo")] znUIAccountBuffInfo _accountBuff;

    readonly znUIGoodsCost _goodsSetter = new();
    readonly znLobbyMenuAlarm _redDot = new();
    znEffectObject? _eoEventShortCutBtn, _eoPShop;
    float _elapseTime, _untilTime;

    /// <summary>Popups lie over the lobby.</summary>
    bool _isCovered;

    /// <summary>The time shown on the button of the offers. The text is written anew only when it changes.</summary>
    long _shownTime;

    [field: Child("GuideQuestInfo")] public znUIGuideQuestInfo guideQuestInfo { get; }

    [field: Child("SimpleChat")] public znUISimpleChat simpleChat { get; }

    /// <summary>The event that has a button of its own, while the player takes part in it.</summary>
    public static znEventInfoItem? ShortCutEvent => Player.eventInfo.Find(info => info.key > 0 && info.key == otherData.lobbyShortCutEventKey);

    public override string? Music => "LobbyBGM";

    public override void SetData()
    {
        txtUserName.Value = Text.Escape(znAccountManager.Instance.nickName);
        _goodsSetter.SetData(znE_NEED_GOODS_CONTENTS.Lobby);
        PCLevel.Value = $"{Player.pcInfo.level}";
        NextLevel.Max = (float)znGrowthFormula.GetNextExp(Player.pcInfo.level, 1);
        // Nothing is saved up for beyond the highest level.
        NextLevel.Node.Active = Savings.Node.Active = Player.pcInfo.level < otherData.playerMaxLevel;
        SetNextStage();
        SetGuideQuestInfo();
        CheckOpen();
        SetPortrait();
        SetTrial();
        RefreshAfterPopup();
        SetAccountBuff();
        BtnIllustBook.Active = otherData.illustBookAble;
        SetPersonalShop();
        _elapseTime = 0;
        // A stronger captain has more of the watch around him.
        (znGlobalObject.curScene as znLobbyScene)?.SpawnCharacter();
    }

    /// <summary>The blessings of the camp fire.</summary>
    public void SetAccountBuff() => _accountBuff.SetData();

    public void SetGuideQuestInfo() => guideQuestInfo.SetData();

    public void SetPortrait() => _portraitSetter.SetData(Player.portraitId, Player.portraitFrameId);

    /// <summary>Updates all red dots a moment later, since one answer often changes several things.</summary>
    public void SetRedDot() => _redDot.UpdateAlarm(0.3f);

    public void SetRedDot(znLobbyMenuType type) => _redDot.UpdateAlarm(type);

    public void SetOfflineReward()
    {
        _redDot.UpdateAlarm(znLobbyMenuType.TimeReward);
        (znGlobalObject.curScene as znLobbyScene)?.SetOfflineReward();
    }

    /// <summary>Updates the red dots of the season passes, or of one of them.</summary>
    public void SetPassReddot(int? seasonKey = null)
    {
        foreach (var button in PassBtnGroup.itemList)
            if (seasonKey is null || button.seasonKey == seasonKey) button.SetNotify();
    }

    public void SetEvent()
    {
        var isOpen = otherDataList.IsContentsOpen(Event) && Player.eventInfo.Count > 0;
        if (otherDataList.IsContentsOpen(Event)) BtnEvntInfo.Active = isOpen;
        if (isOpen) EventBanner.SetData();
        else EventBanner.Node.Active = false;
    }

    /// <summary>The event that has a button of its own shines until nothing is left to get from it.</summary>
    public void SetEventShortCutBtn() => Shine(BtnEventShortCut, ShortCutEvent?.CheckTotalComplete() == false, ref _eoEventShortCutBtn);

    /// <summary>The button of the offers shines while one is open, and counts down to the end of the first.</summary>
    public void SetPersonalShop()
    {
        _untilTime = 1;
        var left = znPersonalShopManager.Instance.Left;
        Shine(BtnPersonalShop, left is not null, ref _eoPShop);
        if (left is not { } time) return;
        var shown = time == TimeSpan.MaxValue ? -1 : time.Ticks / (time.TotalMinutes >= 1 ? TimeSpan.TicksPerMinute : TimeSpan.TicksPerSecond);
        if (shown == _shownTime) return;
        _shownTime = shown;
        _personalTime.Value = shown < 0 ? znGameText.GetText("GT_PersonalShopLabel") : znGameUtil.GetShopExpirationTime(time, isUpper: true);
    }

    public void CheckOpen()
    {
        // Patrons come after the tenth lamp, with the dungeons that they may sweep: their free gold would win the lamps before.
        LobbyButtons.Hide(Node, ("TopLeftButtons", Event), ("CustomerButtons", Shop), ("BtnVIP", Dungeon_Gold), ("BtnPurchaseEvent", Attendance_Pass),
            ("BtnRank", Ranking), ("BtnStory", Story), ("BtnExChangeShop", ExChange), ("BtnAttendPass", Attendance_Pass), ("UIAccountBuffInfo", AccountBuff));
        LobbyButtons.Lock(Node, ("BtnCharacter", MainCharacter), ("BtnWarden", Wardens_List), ("BtnShop", Shop), ("BtnDungeon", Dungeon), ("BtnTrial", Trial));
    }

    protected override void Created()
    {
        _goodsSetter.Init(Node, 3);
        _redDot.AddAlarms(Node, RedDots);
    }

    protected override void Started() => znImmediatelyOfflineRewardCountInitPacket.Request();

    protected override void Update()
    {
        // One popup often makes way for the next within a frame.
        if (_isCovered && !Ui.IsPopupShow()) RefreshAfterPopup();
        _isCovered = Ui.IsPopupShow();
        _untilTime -= App.Current.Clock.RealDelta;
        if (_untilTime <= 0)
        {
            SetPersonalShop();
            SetThreeDayPass();
        }
        _elapseTime += App.Current.Clock.Delta;
        if (_elapseTime >= TollCheckInterval)
        {
            znGetTimeRewardTimePacket.Request(true);
            SetTrial();
            _elapseTime = 0;
        }
        guideQuestInfo.Update_();
    }

    /// <summary>Updates what popups over the lobby can change.</summary>
    void RefreshAfterPopup()
    {
        NextLevel.Value = (float)Player.goodsInfo.GetGoods(znE_GOODS_TYPE.Gold);
        znGetTimeRewardTimePacket.Request(true);
        SetEvent();
        SetEventShortCutBtn();
        SetPassBtns();
        SetRedDot();
    }

    void SetNextStage()
    {
        var step = Player.GetStageClearStep() + 1;
        var region = Player.GetCurrentWorldMapRegionData(out var difficulty);
        NextStage.Value = region is null ? znGameText.GetText("GT_Lobby_RoadLit")
            : znGameText.GetText("GT_Lobby_NextStage", region.GetName(), step + 1 - region.stageDic[difficulty].startIndex);
        // The first hour goes without saying.
        NextHour.Node.Active = region is not null && difficulty > 1;
        if (NextHour.Node.Active) NextHour.Value = znUIWorldMap.NameOf(difficulty);
    }

    /// <summary>The gate of the trial shines while a season runs.</summary>
    void SetTrial()
    {
        var state = znDataInfoTrial.GetTrialData()?.IsValid() == true ? "Idle_on" : "Idle_off";
        if (SkeletonGraphic_Portal.State != state) SkeletonGraphic_Portal.Play(state);
    }

    void SetPassBtns()
    {
        List<znBattlePassInfoParam> seasons = otherDataList.IsContentsOpen(Event)
            ? Player.battlepass.FindAll(pass => Find<znDataInfoPassRewardSeason>(pass.seasonKey)?.IsActive() == true) : [];
        PassBtnGroup.Fill(seasons, (button, pass) => button.SetData(pass));
        var passes = new List<znDataInfoCommonPassGroup>();
        znDataInfoCommonPassGroup.GetValidPassGroup(passes);
        BtnCommonPass.Active = passes.Count > 0;
        BtnRelayShop.Active = znDataInfoRelayShopGroup.GetValidRelayShopData() is not null;
        SetThreeDayPass();
    }

    /// <summary>Shows the button of the three-day pass while the pass can be bought, and then until all its rewards are taken.</summary>
    void SetThreeDayPass()
    {
        var pass = Player.threeDayPassInfo;
        BtnThreeDayPass.Active = pass.isBuy ? pass.rewardDay < otherDataList.threeDayPassRewardList.Count : !pass.IsEndBuyChance();
    }

    [Button("BtnMission")]
    void Mission() => Ui.CreatePanel("UI_WorldMap");

    [Button("BtnCharacter")]
    void Character() => Panel("UIL_CharacterPanel", MainCharacter);

    [Button("BtnWarden")]
    void Warden() => Panel("UIL_WardenListPanel", Wardens_List);

    [Button("BtnShop")]
    void ShowShop() => Panel("UIL_ShopPanel", Shop);

    [Button("BtnDungeon")]
    void ShowDungeon() => Panel("UIL_ContentsPanel", Dungeon);

    [Button("BtnRank")]
    void Rank() => Panel("UIL_RankingPanel", Ranking);

    [Button("BtnInventory")]
    void Inventory() => Ui.CreatePanel("InventoryPanel");

    [Button("BtnMenu")]
    void Menu() => Ui.CreatePopup("UILobbyMenu");

    [Button("PCIcon")]
    void Profile() => Ui.CreatePopup("UIProfilePopup");

    [Button("BtnQuest")]
    void Quest() => Ui.CreatePopup("UIQuestPanel");

    [Button("BtnPost")]
    void Post() => LobbyButtons.OpenNews("UIPostPanel");

    [Button("BtnGoodsList")]
    void GoodsList() => Ui.CreatePopup("UIPanelTitleBarGoodsList")?.AddMeta(znUIMetaType.key, 1);

    [Button("BtnOffline")]
    void Toll()
    {
        if (otherDataList.ContentsCheckAndMessage(TimeReward)) znOfflineRewardInfoPacket.Request(znOfflineRewardType.Normal);
    }

    [Button("BtnTrial")]
    void ShowTrial()
    {
        if (otherDataList.ContentsCheckAndMessage(Trial) && Find<znDataInfoTrial>(Player.trialInfo.key) is not null) Ui.CreatePanel("UITrialPanel");
    }

    [Button("BtnStory")]
    void ShowStory()
    {
        if (otherDataList.IsContentsOpen(Story)) Ui.CreatePanel("UIL_StoryPanel");
    }

    [Button("BtnPersonalShop")]
    void PersonalShop()
    {
        if (otherDataList.ContentsCheckAndMessage(Shop)) Ui.CreatePopup("UIPersonalShop");
    }

    [Button("BtnEvntInfo")]
    void Events() => Ui.CreatePopup("UIEvent");

    [Button("BtnEventShortCut")]
    void EventShortCut() => Ui.CreatePopup("UIEvent", ShortCutEvent);

    [Button("BtnAttendPass")]
    void AttendPass() => Ui.CreatePopup("UIAttendPassPopup");

    [Button("BtnCommonPass")]
    void CommonPass() => Ui.CreatePanel("UI_CommonPassPanel");

    [Button("BtnThreeDayPass")]
    void ThreeDayPass() => Ui.CreatePopup("UI_ThreeDayPassPopup");

    [Button("BtnRelayShop")]
    void RelayShop() => Ui.CreatePopup("UI_RelayShopPopup");

    [Button("BtnExChangeShop")]
    void ExChangeShop() => Ui.CreatePanel("UIExChangePanel");

    [Button("BtnIllustBook")]
    void IllustBook() => Ui.CreatePanel("UIIllustBookPanel");

    [Button("BtnVIP")]
    void Vip() => Ui.CreatePopup("znUIVIPPopup");

    [Button("BtnPurchaseEvent")]
    void PurchaseEvent() => Ui.CreatePopup("UIPurchaseEventPanel");

    /// <summary>Shows or hides a button. It shines while it is shown.</summary>
    static void Shine(Node button, bool isThere, ref znEffectObject? light)
    {
        button.Active = isThere;
        if (isThere && !light) light = znEffectManager.Instance.CreateGrowthEffect("UI_Personal_Shop_EFF", button);
    }

    static void Panel(string name, znE_CONTENTS_OPEN_TYPE needed)
    {
        if (otherDataList.ContentsCheckAndMessage(needed)) Ui.CreatePanel(name);
    }
}
