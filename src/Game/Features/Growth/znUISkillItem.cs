namespace Wardens.Game;

/// <summary>The icon of a skill in the frame of its rank.</summary>
public sealed class znUISkillItemInfo : Component
{
    [Child] Image? SkillIcon, GradeIcon, gradeOutLine;

    readonly znUIStarGrade _starSetter = new();

    /// <param name="setGray">Greys a skill that is not learnt.</param>
    public void SetData(znSkillInfo info, bool setGray)
    {
        if (GradeIcon) znAddressables.LoadImage(znGameUtil.CommonAtlas, znGameUtil.GetLeftGradeIcon(info.data.grade), GradeIcon);
        if (gradeOutLine) znAddressables.LoadImage(znGameUtil.CommonAtlas, znGameUtil.GetGradeLineBG(info.data.grade), gradeOutLine);
        _starSetter.SetLeaderStarData(info.reinforce);
        if (!SkillIcon) return;
        znAddressables.LoadImage("SkillIcon", info.data.icon, SkillIcon);
        if (setGray) SkillIcon.Color = OwnedLook.GetColor(info.level > 0);
    }

    protected override void Created() => _starSetter.Init(Node);
}

/// <summary>A skill with its level.</summary>
public sealed class znUISkillItem : Component
{
    [Child] znUISkillItemInfo? SkillItemInfo;
    [Child] Text? Level;

    public void SetData(znSkillInfo info, bool setGray)
    {
        if (SkillItemInfo) SkillItemInfo.SetData(info, setGray);
        if (Level) Level.Value = info.level > 0 ? znGameText.GetLevelString(info.level) : "";
    }
}

/// <summary>A place for a skill that the captain casts. A click leads to his skills.</summary>
public sealed class znUISkillEquipSkill : Widget
{
    [Child] znUISkillItem SkillItem;
    [Child] Node Notify;

    znSkillSlot? _info;

    public void SetData(znSkillSlot? slot)
    {
        _info = slot;
        SkillItem.Node.Active = slot is not null;
        Notify.Active = slot is not null && znSkillNotifyCheck.CheckSkill(slot.info);
        if (slot is not null) SkillItem.SetData(slot.info, setGray: true);
    }

    protected override void Created() => SetData(null);

    [Button]
    void Choose()
    {
        if (Ui.CurPanel<znUICharacterPanel>() is not { } panel) return;
        if (_info is not null) panel.AddMeta(znUIMetaType.key, _info.data._key);
        panel.SetTap((int)znCharacterTab.Skill);
        if (_info is not null && panel.tapIndex == (int)znCharacterTab.Skill) Ui.CreatePopup("UIMainSkillDescUI", _info.info);
    }
}

/// <summary>The skills that the captain casts in battle, in the order of their buttons there.</summary>
public sealed class znUISkillEquipInfoView : Component
{
    [Child] Node ActiveSkill;

    public void SetData()
    {
        var slots = ActiveSkill.GetAll<znUISkillEquipSkill>();
        foreach (var slot in slots) slot.SetData(null);
        foreach (var skill in Player.pcInfo.skillInfoList.Where(skill => skill.isActive && skill.uiSlotIndex >= 0))
        {
            if (skill.uiSlotIndex < slots.Count) slots[skill.uiSlotIndex].SetData(skill);
            else Log.Error("ui Skill index 비정상");
        }
    }
}
