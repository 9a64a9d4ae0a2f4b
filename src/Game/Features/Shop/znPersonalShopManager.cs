namespace Wardens.Game;

/// <summary>An offer that this player has, or can get.</summary>
public sealed class znPersonalShopEntry(znDataInfoShopPersonal row)
{
    static readonly Func<int, znCharacterInfoParam?> CharacterFinder = FindCharacter;

    public znDataInfoShopPersonal data => row;

    public int key => row._key;

    /// <summary>The server's record of the offer; null while there is none.</summary>
    public znShopPersonalInfoParam? param
    {
        get
        {
            foreach (var record in Player.shopPersonalInfoList)
                if (record.key == key) return record;
            return null;
        }
    }

    /// <summary>When the offer ends; DateTime.MaxValue without a limit.</summary>
    public DateTime End => row.time < 1 || param is not { openTick: > 0 } record ? DateTime.MaxValue : new DateTime(record.openTick).AddMinutes(row.time);

    public TimeSpan Left => End == DateTime.MaxValue ? TimeSpan.MaxValue : End - znGameUtil.GetServerTime();

    /// <summary>Key of the new warden that the offer is about, if it is about one.</summary>
    public int? Newcomer => row.type == znE_SHOP_PERSONAL_TYPE.NewLeader && row.conditionList.Find(condition => condition.type == row.type) is { } condition
        ? condition.param1 : null;

    public bool IsOpen => param is { complete: false, openTick: > 0 } && Left > TimeSpan.Zero;

    public bool IsOver => param is { complete: false, openTick: > 0 } && Left <= TimeSpan.Zero;

    /// <summary>True once its conditions hold. For a new warden, the draw creates the record first.</summary>
    public bool CanOpen() => row.isActive
        && (param is { } record ? record is { complete: false, openTick: 0 } : row.type != znE_SHOP_PERSONAL_TYPE.NewLeader)
        && znShopCondition.Check(row, CharacterFinder, Player.stageClearInfo.pClearIndex, Player.guideQuestInfo.key, Player.isBattleDefeat);

    static znCharacterInfoParam? FindCharacter(int key)
    {
        if (Player.pcInfo.key == key) return Player.pcInfo.param;
        foreach (var leader in Player.leaderInfolist)
            if (leader.key == key) return leader.param;
        return null;
    }
}

/// <summary>Opens the player's personal offers once their conditions hold, ends them in time, and shows each new one in the lobby.</summary>
public sealed class znPersonalShopManager : Component
{
    const float CheckInterval = 0.5f;

    readonly List<znPersonalShopEntry> _offers = [];
    readonly List<int> _due = [];
    float _wait;

    /// <summary>The offer whose popup waits for a free moment; 0 for none.</summary>
    int _announced;

    public static znPersonalShopManager Instance => znGlobalObject.getInstance().Node.GetOrAdd<znPersonalShopManager>();

    /// <summary>The time until the first open offer ends; none without any.</summary>
    public TimeSpan? Left
    {
        get
        {
            TimeSpan? least = null;
            foreach (var offer in _offers)
                if (offer.IsOpen && (least is null || offer.Left < least)) least = offer.Left;
            return least;
        }
    }

    public List<znPersonalShopEntry> GetOpenPersonalShopList() => _offers.FindAll(offer => offer.IsOpen);

    /// <summary>Looks for offers from now on; the lobby calls it when it begins.</summary>
    public void SetData()
    {
        _offers.ReplaceWith(All<znDataInfoShopPersonal>().Where(row => Find<znDataInfoShop>(row._key) is { } product && znInAppPurchaseManager.IsAvailable(product))
            .Select(row => new znPersonalShopEntry(row)));
        (_announced, _wait) = (0, CheckInterval);
    }

    public void Announce(int key)
    {
        if (_announced == 0) _announced = key;
    }

    /// <summary>Makes no more offers until the lobby begins anew.</summary>
    public void Stop()
    {
        _offers.Clear();
        _announced = 0;
    }

    protected override void Update()
    {
        _wait -= App.Current.Clock.RealDelta;
        if (_wait > 0 || _offers.Count == 0 || znGlobalObject.curScene is not znLobbyScene) return;
        _wait = CheckInterval;
        foreach (var offer in _offers)
            if (offer.IsOver || offer.CanOpen()) _due.Add(offer.key);
        if (_due.Count > 0 && otherDataList.IsContentsOpen(znE_CONTENTS_OPEN_TYPE.Shop)) znShopPersonalInfoSetPacket.Request([.. _due]);
        _due.Clear();
        // After a return to the lobby, the help for the guide quest comes first.
        if (_announced == 0 || Ui.IsPopupShow() || Ui.IsMessageBox() || Ui.IsTutorial() || Ui.CurPanel<znUILobby>() is not { guideQuestInfo.isSettled: true }) return;
        Ui.CreatePopup("UIPersonalShop")?.AddMeta(znUIMetaType.key, _announced);
        _announced = 0;
    }
}
