namespace Wardens.Game;

/// <summary>The captain's level: what it gives him, what the next one gives, and who follows him.</summary>
public sealed class znUILevelPanel : znUITapPanel
{
    /// <summary>The most figures in a row, and the distance between them.</summary>
    const int Row = 8;
    static readonly Vector2 FigureSpacing = new(108, 92);

    [Child] znUICharacterLevelInfo LevelInfo;
    [Child] Counter CombatValue;
    [Child] Text CombatTitle, txtInfoViewTItle, txtKind, txtTribe;
    [Child] Image Attr, ClassType;
    [Child] Node StatListObject, MemberInfoObject, FormationView;
    [Child] znUIStatListView StatListView;
    [Child] znCharacterMemberItem pcViewer;

    readonly znObjectPool<znCharacterMemberItem> _formationPool = new();

    /// <summary>Whether the page was shown before. The first time, the stats follow some frames after the captain.</summary>
    bool _isOpen;

    static znCharacterInfo Captain => Player.pcInfo;

    public override void SetTapData(object? param) => SetData(param as List<int>);

    /// <param name="changeList">The places around the captain that have changed; without it all are shown anew.</param>
    public void SetData(List<int>? changeList)
    {
        SetKind(Captain.data);
        LevelInfo.SetData();
        CombatValue.Number = Math.Truncate(Captain.GetDeckCombat());
        if (_isOpen) SetStat();
        else NextFrame(SetStat, frames: 2);
        _isOpen = true;
        SetFormation(changeList);
    }

    protected override string? GetTooltip(string name) => name == "CombatInfo" ? znGameText.GetText("GT_Combat_Tip") : null;

    protected override void Created()
    {
        CombatTitle.Key = "GT_Combat";
        _formationPool.Init(FormationView, "CharacterMemberItem");
        znUIEventButton.EventBind(this, Node.Find("CombatInfo")!);
        (StatListObject.Active, MemberInfoObject.Active) = (true, false);
        ShowTitle();
    }

    /// <summary>Changes between the captain's stats and those who follow him.</summary>
    [Button("BtnSwitchStatInfo")]
    void Switch()
    {
        (StatListObject.Active, MemberInfoObject.Active) = (!StatListObject.Active, !MemberInfoObject.Active);
        SetStat();
        SetFormation(null);
        ShowTitle();
        IgnoreDoubleClick();
    }

    void SetKind(znDataInfoCharacter data)
    {
        znGameUtil.SetAttribute(data.attribute, Attr);
        znGameUtil.SetClassType(data.classType, ClassType);
        txtKind.Value = $"{znGameUtil.GetAttributeString(data.attribute)}  •  {znGameUtil.GetClassString(data.classType)}";
        txtTribe.Value = znGameUtil.GetTribeString(data.tribeType);
    }

    void ShowTitle() => txtInfoViewTItle.Key = StatListObject.Active ? "GT_Stat_Info_Title" : "GT_Member_Info_Title";

    void SetStat()
    {
        if (StatListObject.Active) StatListView.SetDataNextValue(Captain);
    }

    void SetFormation(List<int>? changeList)
    {
        if (!MemberInfoObject.Active || Need<znDataInfoPlayerDeckGroup>(Captain.level)?.GetTotalMemberlist() is not { } members) return;
        if (changeList is not null)
        {
            foreach (var (index, member, _) in members.Where(slot => changeList.Contains(slot.Index)))
            {
                if (_formationPool.usingList.Find(item => item.index == index) is not { } item) continue;
                item.SetData(member, Captain.level, index);
                item.ShowEffect("UI_PlayerMemberEffect");
            }
            return;
        }
        _formationPool.RemoveAll();
        pcViewer.SetData(Captain.key, Captain.level, -1);
        pcViewer.Node.Rect!.Place = PlaceOf(0, members.Count + 1) + FormationView.Rect!.Place;
        // The rows behind come first, so that those in front are drawn over them.
        foreach (var (i, (index, member, _)) in members.Index().Reverse())
        {
            var item = _formationPool.New()!;
            item.Node.Rect!.Place = PlaceOf(i + 1, members.Count + 1);
            item.Node.Index = int.MaxValue;
            item.SetData(member, Captain.level, index);
        }
    }

    /// <summary>The place of a figure in even rows; index 0 is in front.</summary>
    static Vector2 PlaceOf(int index, int all)
    {
        var rows = (all + Row - 1) / Row;
        var wide = (all + rows - 1) / rows;
        var (row, column) = (index / wide, index % wide);
        return new Vector2(column - (Math.Min(wide, all - row * wide) - 1) / 2f, row) * FigureSpacing;
    }
}

/// <summary>A follower of the captain, or a place that a higher level opens.</summary>
public sealed class znCharacterMemberItem : Component
{
    [Child] Image View;
    [Child] Node foot, Lock;
    [Child] Text OpenLevel;

    znUICharacterRender? _render;
    znEffectObject? _eo;

    /// <summary>The place in the formation; -1 for the captain.</summary>
    public int index { get; private set; } = -1;

    /// <summary>The warden who stands there; 0 if the place is empty.</summary>
    public int key { get; private set; }

    public void SetData(int key, int level, int index)
    {
        (this.key, this.index) = (key, index);
        ClearRender();
        ClearEffect();
        View.Node.Active = foot.Active = key != 0;
        Lock.Active = key == 0;
        if (key == 0) OpenLevel.Value = znDataInfoPlayerDeckGroup.LevelOf(index) is { } opens ? znGameText.GetLevelString(opens) : "";
        var views = znUICharacterRenderManager.Instance;
        if (key != 0) _render = key == Player.pcInfo.key ? views.New(key, View) : views.Create(key, level, View);
    }

    public void ShowEffect(string effectName)
    {
        ClearEffect();
        _eo = znEffectManager.Instance.CreateGrowthEffect(effectName, Node);
    }

    public void ClearEffect() => znEffectManager.Instance.Destroy(ref _eo);

    public void ClearRender() => znUICharacterRenderManager.Instance.Remove(ref _render);

    protected override void Deactivated() => ClearRender();
}
