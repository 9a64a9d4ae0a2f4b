namespace Wardens.Game;

/// <summary>Rolls the options of a rune that the player does not keep: once, or once a second until what he wishes for comes.</summary>
public sealed class znUIRuneOptionPopup : znUIPopup<znRuneInfo>
{
    [Child] znUIRuneInfoView RuneInfoView;
    [Child] znUIRuneStatListView StatListView;
    [Child] znUIGachaProbabilityListView OptionList;
    [Child] Button BtnChange, BtnChangeOptionFilter;
    [Child] Text CostGoods;
    [Child] Node AutoIng;

    int _costCount;
    Job _auto;

    /// <summary>Runes are made anew when the box changes.</summary>
    znRuneInfo Rune => Player.GetRuneInfo(Subject.uid) ?? Subject;

    bool CanPay => Player.goodsInfo.CheckGoods(znE_GOODS_TYPE.RuneDismentle, _costCount);

    bool IsAllLocked => Rune.GetOptionLockCount() == Rune.options.Count;

    /// <summary>The grade of the warden who wears the rune or may get it, on which the value of some options depends.</summary>
    int TargetGrade => Ui.CurPanel<znUIWardenPanel>() is null ? znUIRuneInfoView.GradeOfOwner(Rune) : znUIWardenPanel.current?.grade ?? 0;

    public override void Show(bool isShow)
    {
        if (!isShow) StopAutoFilter("GT_AutoFilterClose");
        base.Show(isShow);
        if (isShow) OptionList.SetData(_ => ("", DrawOdds.OfRuneOptions(Rune.data!.type, TargetGrade)));
    }

    public override void SetData()
    {
        RuneInfoView.SetData(Rune, TargetGrade);
        StatListView.SetData(Rune, TargetGrade);
        otherDataList.GetRuneOptionCost(Rune.data!.grade, Rune.GetOptionLockCount(), ref _costCount);
        CostGoods.Value = $"{znGameText.GetCommaString(Player.goodsInfo.GetGoods(znE_GOODS_TYPE.RuneDismentle))} / {_costCount}";
        SetButtons();
    }

    /// <summary>While it rolls automatically, the button stays lit to stop it.</summary>
    void SetButtons()
    {
        BtnChange.Interactable = CanPay && !IsAllLocked;
        BtnChangeOptionFilter.LooksDisabled = !BtnChange.Interactable && !AutoIng.Active;
    }

    /// <summary>The options were rolled.</summary>
    /// <param name="isFound">One of them is what the player waits for.</param>
    public void SetResponse(bool isFound)
    {
        znSoundManager.Instance.Play("RuneOptionChange");
        if (!isFound) return;
        StopAutoFilter();
        Ui.MessageBoxGameText("GT_GetFilterOption");
    }

    protected override void Created() =>
        BtnChange.Refused += () => Ui.MessageBoxGameText(IsAllLocked ? "GT_AutoFilterAllLock" : "GT_NotEnoughChangeGoods");

    [Button("BtnChange")]
    void Change()
    {
        if (IsAllLocked) return;
        if (AutoIng.Active) znGameMessageManager.Instance.SetGameText("GT_CantChangeAutoIng");
        else if (Rune.IsHaveHighGradeOption()) Ui.AskGameText("GT_HaveHighGradeOption", () => znRuneOptionPacket.Request(Rune.uid));
        else znRuneOptionPacket.Request(Rune.uid);
    }

    [Button("BtnChangeOptionFilter")]
    void ChangeFilter()
    {
        if (IsAllLocked) znGameMessageManager.Instance.SetGameText("GT_AutoFilterAllLock");
        else if (AutoIng.Active) StopAutoFilter("GT_AutoFilterClose");
        else if (CanPay) Ui.CreatePopup("UIRuneOptionFilter", new RuneWish(StartAutoFilter));
        else Ui.MessageBoxGameText("GT_NotEnoughChangeGoods");
    }

    void StartAutoFilter(List<int> grades, List<znE_STAT> stats)
    {
        // An earlier run may still wait for its next roll.
        _auto.Stop();
        AutoIng.Active = true;
        _auto = Run(Roll());

        IEnumerator<Wait> Roll()
        {
            while (AutoIng.Active)
            {
                if (IsAllLocked) StopAutoFilter("GT_AutoFilterAllLock");
                else if (CanPay) znRuneOptionPacket.RequestFilter(Rune.uid, grades, stats);
                else
                {
                    StopAutoFilter();
                    Ui.MessageBoxGameText("GT_NotEnoughChangeGoods");
                }
                yield return Wait.RealSeconds(1);
            }
        }
    }

    /// <param name="reason">What the player is told, if it was running.</param>
    void StopAutoFilter(string? reason = null)
    {
        if (!AutoIng.Active) return;
        if (reason is not null) znGameMessageManager.Instance.SetGameText(reason);
        AutoIng.Active = false;
        SetButtons();
    }
}

/// <summary>The options of a rune, each with a lock that keeps it.</summary>
public sealed class znUIRuneStatListView : znUIListView<znUIRuneStat>
{
    public void SetData(znRuneInfo rune, int targetGrade) => Fill([.. rune.options.Index()], (row, option) => row.SetData(rune, option.Index, targetGrade));
}

/// <summary>An option that can be kept. It flashes once when it is new.</summary>
public sealed class znUIRuneStat : Widget
{
    [Child] Text Value;
    [Child] Toggle TgLock;

    ulong _rune, _option;

    public void SetData(znRuneInfo rune, int index, int targetGrade)
    {
        var option = rune.options[index];
        (_rune, _option, TgLock.On) = (rune.uid, option.uid, option.isLock);
        Value.Value = znEquipInfo.GetRuneOptionString(rune.key, option, znEquipOptionType.Sub, targetGrade);
        if (rune.optionChangeIndex.Remove(index)) znEffectManager.Instance.CreateGrowthEffect($"UI_Rune_OptionCH_{(znE_GRADE)option.grade}", Node);
    }

    [Button("TgLock")]
    void Lock() => znRuneOptionLockPacket.Request(_rune, _option, TgLock.On);
}

/// <summary>Called with the grades and the stats that the player wants.</summary>
public sealed record RuneWish(Action<List<int>, List<znE_STAT>> Start);

/// <summary>Asks for which options a rune is to be rolled.</summary>
public sealed class znUIRuneOptionFilterPopup : znUIPopup<RuneWish>
{
    [Child] Node Grades, Stats;

    static List<znE_STAT> PossibleStats => otherDataList.GetRuneSubOptionList(znE_ITEM_TYPE.Rune) ?? [];

    protected override void Created()
    {
        foreach (var (toggle, stat) in Stats.GetAll<Toggle>().Zip(PossibleStats)) toggle.Node.Find("Text")!.Get<Text>()!.Value = znGameUtil.GetStatString(stat);
    }

    [Button("BtnAutoStart")]
    void Start()
    {
        var grades = Grades.GetAll<Toggle>().Index().Where(box => box.Item.On).Select(box => box.Index + 1).ToList();
        var stats = Stats.GetAll<Toggle>().Zip(PossibleStats).Where(box => box.First.On).Select(box => box.Second).ToList();
        if (grades.Count == 0) Ui.MessageBoxGameText("GT_NeedCheckGrade");
        else if (stats.Count == 0) Ui.MessageBoxGameText("GT_NeedCheckOption");
        else
        {
            Close();
            znGameMessageManager.Instance.SetGameText("GT_AutoFilterStart");
            Subject.Start(grades, stats);
        }
    }
}
