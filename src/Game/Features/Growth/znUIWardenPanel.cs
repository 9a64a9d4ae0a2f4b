namespace Wardens.Game;

/// <summary>A warden: at the left he stands with what he bears, at the right the pages tell how he grows.</summary>
public sealed class znUIWardenPanel : PagedPanel
{
    [Child] znUIWardenLeaderInfoView LeaderInfoView;

    readonly znUIAlarmList<znLeaderAlarmType> _redDot = new(() => current is null ? new() : znLeaderAlarmCheck.Check(current));
    static int _currentKey;
    int _key;

    /// <summary>The warden that was shown last. Kept when the panel closes, so that the next one opens at him.</summary>
    public static znCharacterInfo? current
    {
        get => Player.GetCharacterInfo(_currentKey);
        set => _currentKey = value?.key ?? 0;
    }

    protected override IReadOnlyList<PanelPage> Pages { get; } =
    [
        new("BtnLeader", "LeaderStatInfoView", znE_NEED_GOODS_CONTENTS.LeaderInfo),
        new("BtnSkill", "LeaderSkillInfoView", znE_NEED_GOODS_CONTENTS.LeaderInfo),
        new("BtnRune", "LeaderRuneListView", znE_NEED_GOODS_CONTENTS.LeaderInfo, znE_CONTENTS_OPEN_TYPE.RuneLab),
        new("BtnGradeUpTap", "LeaderGradeInfoView", znE_NEED_GOODS_CONTENTS.LeaderInfo, znE_CONTENTS_OPEN_TYPE.WardenGradeup),
        new("BtnSpecialWeapon", "LeaderSpecialWeaponListView", znE_NEED_GOODS_CONTENTS.LeaderInfo, znE_CONTENTS_OPEN_TYPE.SpecialWeapon),
        new("BtnPotential", "LeaderPotentialPanel", znE_NEED_GOODS_CONTENTS.LeaderPotentialTap, znE_CONTENTS_OPEN_TYPE.Wardens_Potential),
        new("BtnCostume", "CostumePanel", znE_NEED_GOODS_CONTENTS.LeaderInfo, znE_CONTENTS_OPEN_TYPE.Costume),
    ];

    protected override znE_CONTENTS_HELP_TYPE Help => znE_CONTENTS_HELP_TYPE.LeaderDetail;

    protected override int HelpGroup(int tab) => tab + 1;

    protected override int FirstTab => LastTab;

    public znUIWardenLeaderInfoView infoView => LeaderInfoView;

    public override void Show(bool isShow)
    {
        if (isShow && GetMetaValue(znUIMetaType.key) is > 0 and var key) _key = key;
        // Another panel of this kind may have changed _currentKey meanwhile.
        if (isShow && _key != 0) _currentKey = _key;
        if (isShow && current is null)
        {
            Log.Error("There is no warden to show");
            return;
        }
        base.Show(isShow);
    }

    /// <summary>Shows another warden on the same page.</summary>
    public void SetCurrent(znCharacterInfo leader)
    {
        _key = _currentKey = leader.key;
        SetData();
    }

    protected override void Created() => _redDot.AddAlarms(Node, ("BtnLeader", znLeaderAlarmType.Stat), ("BtnSkill", znLeaderAlarmType.Skill), ("BtnRune", znLeaderAlarmType.Rune),
        ("BtnGradeUpTap", znLeaderAlarmType.Grade), ("BtnSpecialWeapon", znLeaderAlarmType.SpecialWeapon), ("BtnPotential", znLeaderAlarmType.Potential),
        ("BtnCostume", znLeaderAlarmType.Costume));

    protected override void SetSide()
    {
        if (current is not null) LeaderInfoView.SetData(current);
        _redDot.UpdateAlarm(0.3f);
    }
}
