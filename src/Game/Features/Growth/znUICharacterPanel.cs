namespace Wardens.Game;

/// <summary>The captain: at the left he stands with what he wears, at the right the tabs tell how he grows.</summary>
public sealed class znUICharacterPanel : znUIPanelHaveTitleBar
{
    /// <param name="Content">What must be open.</param>
    /// <param name="Bar">What the title bar shows.</param>
    sealed record Page(string Button, string Template, znE_CONTENTS_OPEN_TYPE? Content, znMainCharacterAlarmType Alarm, znE_NEED_GOODS_CONTENTS Bar);

    static readonly Page[] Pages =
    [
        new("BtnStat", "LevelPanel", null, znMainCharacterAlarmType.Stat, znE_NEED_GOODS_CONTENTS.CharacterInfo),
        new("BtnItem", "ItemPanel", znE_CONTENTS_OPEN_TYPE.MainCharacterItem, znMainCharacterAlarmType.Item, znE_NEED_GOODS_CONTENTS.ItemInfo),
        new("BtnSkill", "SkillPanel", znE_CONTENTS_OPEN_TYPE.MainCharacterSkill, znMainCharacterAlarmType.Skill, znE_NEED_GOODS_CONTENTS.SkillInfo),
        new("BtnCostume", "CostumePanel", znE_CONTENTS_OPEN_TYPE.Costume, znMainCharacterAlarmType.Skin, znE_NEED_GOODS_CONTENTS.CharacterInfo),
    ];

    [Child("CharacterInfoPanel")] public znUICharacterInfoPanel infoPanel;

    readonly znUIAlarmList<znMainCharacterAlarmType> _redDot = new(znMainCharacterAlarmCheck.Check);
    int _startLevel;

    /// <summary>The tab that is shown; "Count" for none.</summary>
    public int tapIndex { get; private set; } = (int)znCharacterTab.Count;

    public override void Show(bool isShow)
    {
        var level = znGameInfo.Instance.pcInfo.level;
        if (isShow)
        {
            _startLevel = level;
            foreach (var page in Pages)
                if (page.Content is { } content) znGameUtil.SetOpen(Node, page.Button, content);
            SetTap(IsMeta(znUIMetaType.Tap) ? GetMetaValue(znUIMetaType.Tap) : (int)znCharacterTab.Stat);
            return;
        }
        tapIndex = (int)znCharacterTab.Count;
        // Others see him as he left the panel.
        if (level != _startLevel) znSyncUserDataPacket.RequestProfile();
        _startLevel = level;
    }

    public override void SetTap(int tab)
    {
        if (tab == tapIndex)
        {
            SetData(tab);
            return;
        }
        var page = Pages[tab];
        if (page.Content is not { } content || otherDataList.ContentsCheckAndMessage(content))
        {
            if (ShowPanel(tab, page.Template) is not null) tapIndex = tab;
            // A page that is not built yet leads to the first one, if there is none to stay on.
            else if (tapIndex == (int)znCharacterTab.Count) SetTap((int)znCharacterTab.Stat);
        }
        // The click has already lit the tab, also one that stays closed.
        base.SetTap(tapIndex);
        SetBar(tapIndex);
        // The captain has a frame of his own, so that the panel opens without a jerk.
        NextFrame(infoPanel.SetData);
    }

    public override void SetData() => SetData(tapIndex);

    public void SetData(int tab) => Refresh(tab, null);

    /// <summary>The captain has reached another level.</summary>
    /// <param name="changeList">The places around him where somebody new stands.</param>
    public void SetLevelupResult(List<int> changeList) => Refresh((int)znCharacterTab.Stat, changeList);

    /// <summary>Tries a costume on him.</summary>
    public void ChangeCharacterUICostume(int skinKey) => infoPanel.SetCharacterCostume(skinKey);

    protected override void Created() => _redDot.AddAlarms(Node, [.. Pages.Select(page => (page.Button, page.Alarm))]);

    void Refresh(int tab, List<int>? changeList)
    {
        if (GetPanel(tab) is not { } page) return;
        page.AddMeta(meta);
        page.SetTapData(changeList);
        infoPanel.SetData();
        SetBar(tab);
    }

    /// <summary>What stands above the page: title, goods and red dots.</summary>
    void SetBar(int tab)
    {
        if (tab == (int)znCharacterTab.Count) return;
        UpdateContentsHelp(znE_CONTENTS_HELP_TYPE.MainCharacter, tab + 1);
        UpdateTitleBar(Pages[tab].Bar);
        _redDot.UpdateAlarm(0.3f);
    }
}
