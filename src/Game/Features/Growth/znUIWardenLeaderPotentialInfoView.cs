/*
 * Draws the set in use of the warden in znUIWardenPanel.current and sends the player's wishes to
 * roll it, to change sets or to keep an option. The page holds no warden of its own: Shown, Preset
 * and Cost are read anew at each use, so they follow the current warden. Presses only send
 * packets; a new state appears when SetTapData runs again and hands each option to its
 * znUILeaderPotentialItem.
 */
namespace Wardens.Game;

/// <summary>The page of a warden's potential: three sets, of which one works, and the dice that roll it anew.</summary>
public sealed class znUIWardenLeaderPotentialInfoView : znUITapPanel
{
    [Child] ToggleGroup BtnRadioPreset;
    [Child] Node PotentialList;
    [Child] Button BtnPotentialRoll;

    readonly znUIGoodsCost _goodsSetter = new();
    readonly List<znEffectObject> _eoList = [];

    static znCharacterInfo? Shown => znUIWardenPanel.current;

    /// <summary>
    /// Shown must not be null here, so callers test it first. A set without data becomes a new,
    /// unstored object, which spares them a second test.
    /// </summary>
    static znPotentialPresetInfoParam Preset => Shown!.GetPotentialPresetInfo(Shown.potentialInfo.preset) ?? new();

    static double Cost => znGrowthFormula.GetPotentialRollNeedGoods(Preset.lockCount);

    static bool CanPay => Player.goodsInfo.CheckGoods(znE_GOODS_TYPE.PotentialDice, Cost);

    public override void SetTapData(object? param)
    {
        // Comes before the early return, so that effects of the last drawing go even when there is
        // no warden, and do not pile up on redrawing.
        ClearEffects();
        if (Shown is not { } leader) return;
        BtnRadioPreset.Index = leader.potentialInfo.preset;
        // The indexes of the options to be marked with an effect. With any other param the page is
        // drawn without effects.
        var changed = param as List<int> ?? [];
        foreach (var (i, item) in PotentialList.GetAll<znUILeaderPotentialItem>().Index())
        {
            var option = Preset.options.ElementAtOrDefault(i);
            item.SetData(option, i, leader.reinforce);
            if (option is not null && changed.Contains(i) && znEffectManager.Instance.CreateGrowthEffect($"UI_Rune_OptionCH_{(znE_GRADE)option.grade}",
                item.Node) is { } effect) _eoList.Add(effect);
        }
        _goodsSetter.SetData(znE_NEED_GOODS_CONTENTS.LeaderPotential, 0, Cost);
        BtnPotentialRoll.LooksDisabled = !Tuto_IsAvailable();
    }

    /// <summary>True when a roll would change something and can be paid.</summary>
    public bool Tuto_IsAvailable() => Shown is { } leader && znGameUtil.GetPotentialSlotsToRoll(Preset, leader.reinforce).Count > 0 && CanPay;

    protected override void Created()
    {
        _goodsSetter.Init(BtnPotentialRoll);
        // A request does not change the stored set, so the group goes back to that set at the end.
        // With set 0 stored, a press on 2 requests 2 and the group shows 0 again.
        BtnRadioPreset.Changed += index =>
        {
            if (Shown is not { isActive: true } leader) Ui.MessageBoxGameText("GT_Relation_Condition_Need_Get");
            else if (index != leader.potentialInfo.preset) znLeaderPotentialPresetPacket.Request(leader.key, index);
            BtnRadioPreset.Index = Shown!.potentialInfo.preset;
        };
    }

    protected override void Deactivated() => ClearEffects();

    void ClearEffects()
    {
        foreach (var effect in _eoList)
        {
            // A foreach variable cannot be passed by ref, so a copy is.
            znEffectObject? gone = effect;
            znEffectManager.Instance.Destroy(ref gone);
        }
        _eoList.Clear();
    }

    [Button("BtnPotentialRoll")]
    void Roll()
    {
        if (Shown is not { } leader) return;
        if (!leader.isActive) Ui.MessageBoxGameText("GT_Relation_Condition_Need_Get");
        else if (znGameUtil.GetPotentialSlotsToRoll(Preset, leader.reinforce).Count == 0)
        {
            // Nothing to roll has two causes. If the lowest opening rank is 2, a warden of rank 1
            // is told of rank 2, while one of rank 3 gets the lock message. DefaultIfEmpty keeps
            // Min from failing on an empty table.
            var first = otherDataList.leaderPotentialOpenGradeInfo.Values.DefaultIfEmpty().Min();
            if (leader.reinforce < first) Ui.MessageBox(znGameText.GetText("GT_LeaderSkillLockReinforce", first));
            else Ui.MessageBoxGameText("GT_Potential_Lock_Count_Max");
        }
        else if (!CanPay) Ui.MessageBox(znGameUtil.GetMissingGoods(znE_GOODS_TYPE.PotentialDice, Cost));
        else if (Preset.IsHaveHighGradeOption()) Ui.AskGameText("GT_HaveHighGradeOption", Send);
        else Send();

        // Keeps the leader for whom the button was pressed, even if another is shown before the
        // answer to the question, but reads his set only on sending.
        void Send() => znLeaderPotentialRollPacket.Request(leader.key, leader.potentialInfo.preset);
    }

    [Button("BtnProbability")]
    void Probability() => Ui.CreatePopup("UI_LeaderPotentialProbabilityPopup");
}

/// <summary>A place for an option: what it gives and whether it is kept, or the rank that opens it.</summary>
public sealed class znUILeaderPotentialItem : Widget
{
    [Child] Text Value, textCondition;
    [Child] Toggle TgLock;
    [Child] Node PotentialStat, ConditionInfo;

    /// <summary>
    /// Null until the place has an option; SendLock then does nothing.
    /// </summary>
    znPotentialOptionInfoParam? _info;

    public void SetData(znPotentialOptionInfoParam? option, int index, int currentGrade)
    {
        _info = option;
        var isOpen = otherDataList.CheckLeaderPotentialOpenGrade(index, currentGrade, out var grade);
        (PotentialStat.Active, ConditionInfo.Active) = (isOpen, !isOpen);
        (TgLock.Node.Active, TgLock.On) = (option is not null, option is { isLock: true });
        Value.Value = option is null ? znGameText.GetText("GT_Need_Potential_Roll") : znGameUtil.GetPotentialOptionString(option);
        textCondition.Value = znGameText.GetText("GT_LeaderSkillLockReinforce", grade);
    }

    /// <summary>Asks the server to keep the option or not. The toggle changes only with the answer.</summary>
    [Button("TgLock")]
    void SendLock()
    {
        if (_info is null || znUIWardenPanel.current is not { } leader) return;
        // Puts the toggle back to the known state before any request or message.
        TgLock.On = _info.isLock;
        if (!leader.isActive) Ui.MessageBoxGameText("GT_Relation_Condition_Need_Get");
        else znLeaderPotentialLockPacket.Request(leader.key, leader.potentialInfo.preset, _info.uid);
    }
}
