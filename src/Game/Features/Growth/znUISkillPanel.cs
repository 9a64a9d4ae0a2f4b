/*
 * Fills a grid with the player's skills and sets the looks of the bulk actions: auto-equip, clear,
 * reinforce all and exchange all. SetData reads Player anew on each call, so the page shows a
 * change only after it runs again; the click handlers just send packets or show a message. Looks
 * and handlers ask the same questions (CanEquipMore, Ready, IsSkillExChangeAll), and both must
 * change together. A grid cell fills itself from one skill and opens the description popup on a
 * click.
 */
using System.Globalization;

namespace Wardens.Game;

/// <summary>The page of the captain's skills.</summary>
public sealed class znUISkillPanel : znUITapPanel
{
    [Child] znUIListView<znUISkillGridItem> SkillList;
    [Child] Button Btn_AutoEquip, Btn_ReinforceAll, Btn_ExChangeAll;
    [Child] Node Btn_Clear;

    readonly znUIAlarmList<znSkillAlarmType> _redDot = new(znSkillNotifyCheck.Check);
    /// <summary>
    /// Holds the skills in the order in which SkillList was filled, because GetCell uses an index
    /// into this list as the index of a cell.
    /// </summary>
    List<znSkillInfo> _skills = [];

    /// <summary>The skills that have enough copies for another step.</summary>
    static List<int> Ready =>
        [.. Player.skillInfoList.Where(skill => skill.level > 0 && Player.IsReinforceSkill(skill, checkMaxReinforce: true)).Select(skill => skill.key)];

    /// <summary>True while he knows a skill for which there is a place.</summary>
    static bool CanEquipMore => znSkillNotifyCheck.Check().IsAttr(znSkillAlarmType.Auto_Equip);

    public override void SetTapData(object? param) => SetData();

    public override void SetData()
    {
        // Lowest grade first, then lowest key: grade 2 key 5, grade 1 key 9 and grade 1 key 3 come
        // out as keys 3, 9, 5.
        _skills = [.. Player.skillInfoList.OrderBy(skill => skill.data.grade).ThenBy(skill => skill.key)];
        SkillList.Fill(_skills, (item, skill) => item.SetData(skill));
        var isFull = Player.pcInfo.skillInfoList.Count(slot => slot.isActive) >= znDB_Skill.MaxEquipped;
        (Btn_AutoEquip.Node.Active, Btn_Clear.Active) = (!isFull, isFull);
        Btn_AutoEquip.LooksDisabled = !CanEquipMore;
        Btn_ReinforceAll.LooksDisabled = Ready.Count == 0;
        Btn_ExChangeAll.Node.Active = otherDataList.IsContentsOpen(znE_CONTENTS_OPEN_TYPE.ExChange);
        Btn_ExChangeAll.GreyOutUnless(znGameUtil.IsSkillExChangeAll());
        _redDot.UpdateAlarm(0.3f);
    }

    /// <summary>The cell of a skill; the tutorial points at it.</summary>
    public Node? GetSkillGridItem(int key) => GetCell(skill => skill.key == key);

    /// <summary>The first skill that can be raised.</summary>
    public Node? GetAvailableLevelupItem() => GetCell(skill => Player.IsLevelSkill(skill, checkMaxLevel: true));

    protected override void Created() => _redDot.AddAlarms(Node, ("Btn_AutoEquip", znSkillAlarmType.Auto_Equip), ("Btn_ReinforceAll", znSkillAlarmType.Auto_Reinforce));

    /// <summary>
    /// When no skill fits, FindIndex gives -1 and ScrollTo receives that; a null cell from there
    /// becomes a null node for the caller.
    /// </summary>
    Node? GetCell(Predicate<znSkillInfo> fits) => SkillList.ScrollTo(_skills.FindIndex(fits))?.Node;

    [Button("Btn_AutoEquip")]
    void AutoEquip()
    {
        if (CanEquipMore) znSkillAutoEquipPacket.Request();
        else znGameMessageManager.Instance.SetGameText("GT_AutoEquip_Skill_Duplicate");
    }

    [Button("Btn_Clear")]
    void Clear() => znSkillEquipClearPacket.Request();

    [Button("Btn_ReinforceAll")]
    void ReinforceAll()
    {
        // Ready builds a new list on each read, so the pattern keeps one result and the keys that
        // were counted are the keys that are sent.
        if (Ready is not { Count: > 0 } keys) znGameMessageManager.Instance.SetGameText("GT_Gkill_Reinforce_Skill_Count_Zero");
        else znSkillAutoReinforcePacket.Request(keys);
    }

    [Button("Btn_ExChangeAll")]
    void ExChangeAll()
    {
        if (znGameUtil.IsSkillExChangeAll()) znExChangeSkillAllPacket.Request();
        else znGameMessageManager.Instance.SetGameText("GT_ExChange_None");
    }
}

/// <summary>A skill with its copies on the way to the next step. A click tells all about it.</summary>
public sealed class znUISkillGridItem : Widget
{
    [Child] znUISkillItem SkillItem;
    [Child] Text TextStack;
    [Child] Bar SliderStack;
    [Child] Node Notify, LockInfo, Equip;

    public znSkillInfo? info { get; private set; }

    public void SetData(znSkillInfo skill)
    {
        info = skill;
        // The icon keeps its colour here, because ShowOwned below already applies the same test,
        // level > 0, to the whole item.
        SkillItem.SetData(skill, setGray: false);
        var cost = otherDataList.GetSkillReinforceCost(skill.reinforce, skill.data.grade);
        // With 1234 copies and a cost of 2000 this reads "1,234/2,000"; at the highest step the
        // cost is left out here and the bar gets null in its place.
        TextStack.Value = string.Create(CultureInfo.InvariantCulture, $"{skill.count:N0}")
            + (skill.isMaxReinforce ? "" : string.Create(CultureInfo.InvariantCulture, $"/{cost:N0}"));
        SliderStack.ShowCopies(skill.count, skill.isMaxReinforce ? null : cost);
        SkillItem.Node.ShowOwned(skill.level > 0);
        (LockInfo.Active, Equip.Active, Notify.Active) = (skill.level == 0, skill.isActive && Player.isEquipSkill(skill.key), znSkillNotifyCheck.CheckSkill(skill));
    }

    [Button]
    void Choose()
    {
        if (info is not null) Ui.CreatePopup("UIMainSkillDescUI", info);
    }
}
