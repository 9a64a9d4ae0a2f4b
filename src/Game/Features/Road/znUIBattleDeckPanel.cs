namespace Wardens.Game;

/// <summary>The line-up screen. Every change is a request to the server, whose answer fills the screen anew.</summary>
public sealed class znUIBattleDeckPanel : znUIPanelHaveTitleBar, IHasSubject<bool>
{
    /// <summary>With more active skills than this, the captain has enough for any battle.</summary>
    const int ManySkills = 4;

    [Child] Text CountValue, StageValue;
    [Child] Counter CombatValue;
    [Child] Bar CombatBar;
    [Child] Node BtnBattleStart, PosInfo, LeaderDropRemove, Needed;
    [Child] Text BtnAttributeLabel;
    [Child] Image RecomandAttribute;
    [Child] Place Ground;
    [Child] public znUIWardenLeaderDeckListView LeaderListView;

    readonly List<znUIBattleDeckPosItem> _deckList = [];
    bool _isStarting;

    /// <summary>The battle that is about to start, and whether others follow automatically; null without one.</summary>
    (znBattleInfoParam Battle, bool IsSeries)? _pendingBattle;

    static znBattleDeckInfoParam? Deck => Player.GetBattleDeckInfo();

    /// <summary>How many wardens the line takes.</summary>
    public int deckCount => znGameUtil.GetDeckCount();

    /// <summary>Keeps the battle if one is about to start.</summary>
    void IHasSubject<bool>.ReceiveSubject(bool isReady) => _pendingBattle = isReady ? (znDeepCopy.Copy(Player.battleInfo), Player.isAutoBattleStart) : null;

    public override void SetData()
    {
        _isStarting = false;
        if (_pendingBattle is var (battle, isSeries))
        {
            // Another screen of this kind may have changed battleInfo meanwhile.
            Player.battleInfo.SetData(battle.bastionKey, battle.innerKey, battle.sector, battle.param);
            Player.isAutoBattleStart = isSeries;
        }
        UpdateTitleBar(znE_NEED_GOODS_CONTENTS.BattleDeck);
        UpdateContentsHelp(znE_CONTENTS_HELP_TYPE.BattleDeck, 1);
        SetEditMode(znDeckPosEditMode.None);
        SetInfo();
        base.SetTap(Player.battleInfo.battleDeckIndex);
        BtnBattleStart.Active = _pendingBattle is not null;
        SetStage(_pendingBattle is not null ? Player.battleInfo.GetStage() : null);
    }

    /// <summary>Shows who stands in the line, and who could.</summary>
    public void SetInfo()
    {
        CountValue.Value = $"{Deck?.count ?? 0}/{deckCount}";
        CombatValue.Number = Math.Truncate(Deck?.GetTotalCombat() ?? 0);
        CombatBar.Value = (float)CombatValue.Number;
        SetDeckPos();
        LeaderListView.SetData(false);
    }

    public void SetDeckPos()
    {
        var isFull = isLeaderDeckFull();
        foreach (var slot in _deckList) slot.SetData(Deck?.deckList.Find(place => place.index == slot.index), isFull);
    }

    public void ClearDeckPos() => _deckList.ForEach(slot => slot.HidePlusObj());

    /// <summary>Shows where the warden that is dragged can go.</summary>
    public void SetEditMode(znDeckPosEditMode mode)
    {
        LeaderDropRemove.Active = mode != znDeckPosEditMode.None;
        var isFull = isLeaderDeckFull();
        foreach (var slot in _deckList) slot.SetEditMode(slot.SetExclamationView(mode, isFull));
    }

    public bool isLeaderDeckFull() => Deck?.count >= deckCount;

    public List<znUIBattleDeckPosItem> GetInsertLeaderItem() => _deckList.FindAll(slot => slot.IsEnableInsert());

    /// <summary>Switches to another of the player's lines.</summary>
    public override void SetTap(int tab) => znBattleDeckChangePresetPacket.Request(tab);

    /// <summary>Whether the line is full, or has all wardens of the player.</summary>
    public bool CheckLeader()
    {
        var placed = Deck?.deckList.Count(place => place.key != Player.pcInfo.key) ?? 0;
        return placed >= deckCount || placed >= Player.leaderInfolist.Count(leader => leader.isActive);
    }

    /// <summary>Whether the captain has enough active skills equipped, or all that he knows.</summary>
    public bool CheckMainActiveSkill()
    {
        int active = 0, passive = 0;
        Player.pcInfo.GetSkillCount(ref active, ref passive);
        return active > ManySkills || active >= Player.GetLearnActiveSkillCount();
    }

    protected override void Created()
    {
        foreach (var place in PosInfo.Children)
        {
            if (place.Get<znUIBattleDeckPosItem>() is not { } slot)
            {
                znErrorLog.Print(false, znErrorLog.ERROR_BATTLE_DECK, "znUIBattleDeckPosItem Null");
                break;
            }
            slot.SetIndex(int.Parse(place.Name, System.Globalization.CultureInfo.InvariantCulture));
            _deckList.Add(slot);
        }
        _deckList.Sort((a, b) => a.index.CompareTo(b.index));
    }

    protected override void Deactivated() => _deckList.ForEach(slot => slot.Clear());

    /// <summary>Shows the ground, the recommended power and the strong attribute of the coming battle, if there is one.</summary>
    void SetStage(znDataInfoStage? stage)
    {
        var sector = stage?.GetSector(Player.battleInfo.sector);
        if (sector is { mapPrefab.Length: > 0 } && Ground.Address != sector.mapPrefab) Ground.Address = sector.mapPrefab;
        // The foe of a contest cannot be beaten, so no power is recommended.
        Needed.Active = sector is not null && !stage!.IsRankingStage;
        if (Needed.Active)
        {
            var needed = znGameUtil.GetRecommandCombat(sector!, Player.GetStageAddLevel());
            StageValue.Value = znGameText.GetCommaString(needed);
            (CombatBar.Max, CombatBar.Value) = ((float)needed, (float)CombatValue.Number);
            StageValue.Color = Theme.ColorOf(CombatValue.Number < needed ? "pale" : "paper");
        }
        var attribute = sector is null ? znAttributeType.None : znGameUtil.GetStrongAttribute(sector.attribute);
        RecomandAttribute.Node.Active = attribute != 0;
        if (attribute != 0) znGameUtil.SetAttribute(attribute, RecomandAttribute);
        BtnAttributeLabel.Key = attribute != 0 ? "GT_RecommandAttribute" : "GT_Attribute_Info_Title";
    }

    [Button("BtnBattleStart")]
    void Start()
    {
        // After a defeat there may be something that the player forgot.
        if (!znGlobalObject.isBattleFail) StartProcess();
        else if (!CheckLeader()) Ui.AskGameText("GT_SetLeaderInDeck", StartProcess);
        else if (!CheckMainActiveSkill()) Ui.AskGameText("GT_SetMainActvieSkill", StartProcess);
        else StartProcess();
    }

    void StartProcess()
    {
        // The second of two quick clicks comes while the screen already grows dark.
        if (_isStarting) return;
        _isStarting = true;
        Ui.FadeRun(znUIManager.fadeTime, SetOut, null, znUINode.UIFade);
    }

    void SetOut()
    {
        _deckList.ForEach(slot => slot.HideView());
        znBattleStartPacket.Request();
        // The battle has not started, so show the line again.
        if (Ui.CurPanel<znUIBattleDeckPanel>() == this) SetData();
    }

    [Button("BtnAutoSet")]
    public void AutoSetProcess()
    {
        var deck = Deck;
        if (deck is null || CheckLeader())
        {
            Ui.MessageBoxGameText("GT_AutoSet_NotEnough_Leaders");
            return;
        }
        var free = Enumerable.Range(1, deckCount).Where(index => !deck.deckList.Exists(place => place.index == index));
        // Wardens with a short reach stand in front.
        var chosen = Player.leaderInfolist.Where(leader => leader.isActive && deck.GetLeader(leader.key) is null)
            .OrderByDescending(leader => leader.combat).Take(free.Count()).OrderBy(leader => leader.data.charStat!.attackDistance);
        var places = free.Zip(chosen, (index, leader) => new znDeckPosParam { index = index, key = leader.key, uid = leader.uid }).ToList();
        if (places.Count > 0) znDeckSetLeaderPacket.Request(Player.battleInfo.battleDeckIndex, places);
        else Ui.MessageBoxGameText("GT_AutoSet_NotEnough_Leaders");
        IgnoreDoubleClick();
    }

    [Button("BtnClear")]
    void Clear() => znBattleDeckClearPacket.Request(tapButtons!.select);

    [Button("BtnAttributeInfo")]
    void AttributeInfo() => Ui.CreatePopup("UIAttributeInfoPopup");
}
