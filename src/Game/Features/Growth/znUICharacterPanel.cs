namespace Wardens.Game;

/// <summary>The captain: at the left he stands with what he wears, at the right the tabs tell how he grows.</summary>
public sealed class znUICharacterPanel : PagedPanel
{
    [Child("CharacterInfoPanel")] public znUICharacterInfoPanel infoPanel;

    readonly znUIAlarmList<znMainCharacterAlarmType> _redDot = new(znMainCharacterAlarmCheck.Check);
    int _startLevel;

    protected override IReadOnlyList<PanelPage> Pages { get; } =
    [
        new("BtnStat", "LevelPanel", znE_NEED_GOODS_CONTENTS.CharacterInfo),
        new("BtnItem", "ItemPanel", znE_NEED_GOODS_CONTENTS.ItemInfo, znE_CONTENTS_OPEN_TYPE.MainCharacterItem),
        new("BtnSkill", "SkillPanel", znE_NEED_GOODS_CONTENTS.SkillInfo, znE_CONTENTS_OPEN_TYPE.MainCharacterSkill),
        new("BtnCostume", "CostumePanel", znE_NEED_GOODS_CONTENTS.CharacterInfo, znE_CONTENTS_OPEN_TYPE.Costume),
    ];

    protected override znE_CONTENTS_HELP_TYPE Help => znE_CONTENTS_HELP_TYPE.MainCharacter;

    protected override int HelpGroup(int tab) => tab + 1;

    public override void Show(bool isShow)
    {
        base.Show(isShow);
        var level = Player.pcInfo.level;
        // Publish the new level once, when the panel closes.
        if (!isShow && level != _startLevel) znSyncUserDataPacket.RequestProfile();
        _startLevel = level;
    }

    /// <summary>The captain has reached another level.</summary>
    /// <param name="changeList">The places around him that have new people.</param>
    public void SetLevelupResult(List<int> changeList) => SetData((int)znCharacterTab.Stat, changeList);

    /// <summary>Tries a costume on him.</summary>
    public void ChangeCharacterUICostume(int skinKey) => infoPanel.SetCharacterCostume(skinKey);

    protected override void Created() => _redDot.AddAlarms(Node, ("BtnStat", znMainCharacterAlarmType.Stat), ("BtnItem", znMainCharacterAlarmType.Item),
        ("BtnSkill", znMainCharacterAlarmType.Skill), ("BtnCostume", znMainCharacterAlarmType.Skin));

    protected override void SetSide()
    {
        infoPanel.SetData();
        _redDot.UpdateAlarm(0.3f);
    }
}
