/*
 * Lists the skills of the warden in znUIWardenPanel.current, each with its texts, icon and, while
 * closed, what opens it. SetTapData pairs the skill keys with the warden's slots and numbers them
 * from 1; each item uses that number to look up its condition and keeps a WardenSkill for the
 * popup.
 */
namespace Wardens.Game;

/// <summary>The page of a warden's skills.</summary>
public sealed class znUIWardenLeaderSkillInfoView : znUITapPanel
{
    [Child] znUIListView<znUIWardenLeaderSkillInfoItem> SkillList;

    public override void SetTapData(object? param)
    {
        if (znUIWardenPanel.current is not { } info) return;
        // The order is that of skillKeyList, not of skillInfoList. Keys without a slot are left
        // out before numbering.
        var slots = info.data.skillKeyList.Select(key => info.skillInfoList.Find(slot => slot.data._key == key)).OfType<znSkillSlot>().ToList();
        SkillList.Fill(slots.Select((slot, i) => (slot, i)).ToList(), (item, skill) => item.SetData(info, skill.slot, skill.i + 1));
    }
}

/// <summary>A skill of a warden, and what teaches it to him. A click tells more.</summary>
public sealed class znUIWardenLeaderSkillInfoItem : Widget
{
    [Child] Image Icon;
    [Child] Text Name, Desc, Cooltime, LockInfoValue;
    [Child] Node BG_Active, BG_Passive, LockInfo;

    WardenSkill? _skill;

    public void SetData(znCharacterInfo leader, znSkillSlot slot, int index)
    {
        // An unlocked slot still counts as closed while the warden himself is not active.
        var (row, isOpen) = (slot.data, leader.isActive && !slot.isLock);
        _skill = new(slot.info, leader.reinforce);
        znAddressables.LoadImage("SkillIcon", row.icon, Icon);
        Name.Value = row.GetName() + (isOpen && leader.reinforce > 0 ? $" +{leader.reinforce}" : "");
        Desc.Value = row.GetDesc();
        (BG_Active.Active, BG_Passive.Active) = (row.IsActive(), !row.IsActive());
        Cooltime.Value = row.IsActive() ? znGameText.GetCoolTimeString(row.coolTime) : "";
        (LockInfo.Active, Icon.Grey) = (!isOpen, isOpen ? 0 : 1);
        if (!isOpen) LockInfoValue.Value = Condition(index);
    }

    static string Condition(int index)
    {
        otherDataList.GetLeaderSKillOpenLevelAndReinforce(index, out var level, out var reinforce);
        var needed = new List<string>();
        // Level and rank each add a line unless they are 0 or -1. Level 30 with rank 0 gives the
        // level line alone; 0 and 0 give the general text below.
        if (level is > 0 or < -1) needed.Add(znGameText.GetText("GT_LeaderSkillLockLevel", level));
        if (reinforce is > 0 or < -1) needed.Add(znGameText.GetText("GT_LeaderSkillLockReinforce", reinforce));
        return needed.Count > 0 ? string.Join('\n', needed) : znGameText.GetText("GT_Condition_Get_Leader_Open");
    }

    [Button]
    void Choose()
    {
        if (_skill is not null) Ui.CreatePopup("UISkillDescUI", _skill);
    }
}
