namespace Wardens.Game;

/// <summary>The page of a warden's level: his strengths as a list or as a shape, and the button that drills him.</summary>
public sealed class znUIWardenLeaderStatInfoView : znUITapPanel
{
    [Child] Text LevelValue, Rising;
    [Child] Counter CombatValue;
    [Child] znUIStatListView StatListView;
    [Child] Node StatGraphInfo, LockInfo, BtnMax;
    [Child] znStatGraph UIStatGraph;
    [Child] Button BtnLevelup;

    readonly znUIGoodsCost _levelupGoodsSetter = new();
    readonly znUIAlarmList<znLeaderLevelAlarmType> _redDot = new(() => Shown is { } info ? znLeaderLevelAlarmCheck.Check(info) : new());

    /// <summary>Key of the warden whose stats are shown.</summary>
    int _told;

    static znCharacterInfo? Shown => znUIWardenPanel.current;

    static bool IsMax => Shown!.level >= otherData.leaderMaxLevel;

    static double Cost => znGrowthFormula.GetNeedGoods(znE_NEED_GOODS_CONTENTS.LeaderLevelup, Shown!.param, znE_GOODS_TYPE.KExp);

    public override void SetTapData(object? param)
    {
        if (Shown is not { } info)
        {
            Log.Error("There is no warden to show");
            return;
        }
        SetButtonArgument(info.key);
        LevelValue.Value = znGameUtil.GetLevelOrMissing(info.level) + (IsMax ? $" {znGameUtil.GetMaxString()}" : "");
        // His name never stands over another warden's stats.
        if (_told == info.key) NextFrame(SetStats);
        else SetStats();
        if (!IsMax) _levelupGoodsSetter.SetData(znE_NEED_GOODS_CONTENTS.LeaderLevelup, 0, Cost);
        var canDrill = info.isActive && Player.levelSyncInfo.HasLeader(info.key);
        BtnLevelup.LooksDisabled = !CheckLevel(false);
        Rising.Value = !IsMax && canDrill ? TellRising(info) : "";
        (BtnMax.Active, BtnLevelup.Node.Active, LockInfo.Active) = (IsMax, !IsMax && canDrill, !IsMax && !canDrill);
        _redDot.UpdateAlarm(0.3f);
    }

    /// <summary>True when the next level can be paid. With showMessage, the player is told what is missing.</summary>
    public bool CheckLevel(bool showMessage)
    {
        var missing = IsMax ? znGameText.GetText("GT_NoMoreLevelup")
            : !znGameUtil.CheckNeedGoodsForClient(znE_NEED_GOODS_CONTENTS.LeaderLevelup, Shown!.param) ? znGameUtil.GetMissingGoods(znE_GOODS_TYPE.KExp, Cost) : null;
        if (missing is not null && showMessage) Ui.MessageBox(missing);
        return missing is null;
    }

    public override void Event_Click(string name)
    {
        // The tutorial clicks it by name. Presses by hand go through Repeating.
        if (name == "BtnLevelup") LevelUp(false);
        else base.Event_Click(name);
    }

    protected override string? GetTooltip(string name) => name == "CombatInfo" ? znGameText.GetText("GT_Combat_Tip") : null;

    protected override void Created()
    {
        _levelupGoodsSetter.Init(BtnLevelup);
        _redDot.AddAlarm(znLeaderLevelAlarmType.Levelup, BtnLevelup.Node);
        znUIEventButton.EventBind(this, Node.Find("CombatInfo")!);
        StatGraphInfo.Active = false;
        RepeatWhileHeld(BtnLevelup, LevelUp);
    }

    /// <summary>Tells whether the next level also raises the wardens without a drill place, or who holds them back. Empty if there are no such wardens.</summary>
    static string TellRising(znCharacterInfo info)
    {
        var sync = Player.levelSyncInfo;
        if (!Player.leaderInfolist.Exists(other => other.isActive && !sync.HasLeader(other.key))) return "";
        return sync.itemList.Where(place => place.leaderKey != info.key).MinBy(place => place.level) is { } last && last.level <= info.level
            ? Player.GetCharacterInfo(last.leaderKey) is { } behind ? znGameText.GetText("GT_Levelup_Waiting", info.data.GetName(), behind.data.GetName()) : ""
            : znGameText.GetText("GT_Levelup_All_Rise", info.level + 1);
    }

    /// <summary>Changes between the list and the shape.</summary>
    [Button("BtnSwitchStatInfo")]
    void Switch()
    {
        StatGraphInfo.Active = !StatGraphInfo.Active;
        StatListView.Node.Active = !StatGraphInfo.Active;
        SetStats();
        IgnoreDoubleClick();
    }

    [Button("BtnMax")]
    void Max() => CheckLevel(true);

    /// <param name="isRepeat">The button is held down: stops without a message when there is no further level.</param>
    bool LevelUp(bool isRepeat)
    {
        if (!CheckLevel(!isRepeat)) return false;
        znLeaderLevelUpPacket.Request(Shown!.key, 1);
        return true;
    }

    void SetStats()
    {
        if (Shown is not { } info) return;
        CombatValue.Number = Math.Truncate(info.GetDeckCombat());
        // The number only counts up when his own power grows.
        if (_told != info.key) CombatValue.Jump();
        _told = info.key;
        if (StatGraphInfo.Active) UIStatGraph.SetData(info.stat.GetGroupStat());
        else StatListView.SetDataNextValue(info);
    }
}
