/*
 * Shows special weapons as an icon, as a list cell with copies, as the place on a warden's page
 * and as a popup with its actions. The icon classes share one SetData and one Choose, which opens
 * the popup for the weapon kept in info. The list page filters and sorts
 * Player.specialWeaponInfoList, and its cells lead to the popup. znUIWardenPanel.current is shared
 * by nearly all of this: it decides which weapon is marked, how the list is sorted and who gets
 * the weapon. The buttons send packets only after their condition is tested again at the click.
 */
namespace Wardens.Game;

/// <summary>The icon of a special weapon: one with an owner has a frame of its own.</summary>
public class znUISpecialWeaponInfo : znUIItemInfoBase
{
    /// <summary>
    /// Null means that there is no weapon to open: before the first SetData, or when a warden bears
    /// none. Both versions of Choose rely on this.
    /// </summary>
    public znSpecialWeaponInfo? info { get; protected set; }

    public virtual void SetData(znSpecialWeaponInfo weapon)
    {
        info = weapon;
        // specialWeaponData must be present. An ownerKey above 0 swaps the frame and the grade
        // icon for fixed ones and sets the stars to 0, so a starGrade of 3 shows only on a weapon
        // without an owner.
        var (row, isOwned) = (weapon.specialWeaponData!, weapon.specialWeaponData!.ownerKey > 0);
        znAddressables.LoadImage("ItemIcon", row.icon, icon);
        znAddressables.LoadImage(znGameUtil.CommonAtlas, isOwned ? "Ui_Skin_LeaderWeapon_Slot" : znGameUtil.GetGradeLineBG(row.grade), bg);
        if (grade) znAddressables.LoadImage(znGameUtil.CommonAtlas, isOwned ? znGameUtil.GetSpecialWeaponGradeIcon() : znGameUtil.GetLeftGradeIcon(row.grade), grade);
        starSetter.SetData(isOwned ? 0 : row.starGrade);
        if (notify) notify.Active = weapon.canRaise;
        // The label is optional and this return leaves the method early, so anything that must
        // happen for each icon belongs above it.
        if (!level) return;
        level.Enabled = weapon.isActive;
        level.Value = znGameText.GetLevelString(weapon.level) + (weapon.isMaxLevel ? $" {znGameUtil.GetMaxString()}" : "");
    }

    [Button]
    protected virtual void Choose()
    {
        if (info is not null) Ui.CreatePopup("UICommonSpecialWeaponInfoPopup", info);
    }
}

/// <summary>A special weapon with its copies.</summary>
public sealed class znUISpecialWeaponInfoItem : znUISpecialWeaponInfo
{
    [Child] GearStock Stock;
    [Child] Node Eff_Is_Owner;

    public override void SetData(znSpecialWeaponInfo weapon)
    {
        base.SetData(weapon);
        // At the highest level null stands in for the needed copies. The last argument is true
        // when the shown warden bears this weapon; without a shown warden the comparison with null
        // gives false.
        Stock.SetData(weapon.isActive, weapon.count, weapon.isMaxLevel ? null : weapon.neededCopies, znUIWardenPanel.current?.param.specialWeaponInfo.key == weapon.key);
        // The effect marks a weapon made for the shown warden, whether or not he bears it. The
        // test for > 0 comes first, so a weapon without an owner cannot match.
        Eff_Is_Owner.Active = weapon.specialWeaponData!.ownerKey is > 0 and var owner && owner == znUIWardenPanel.current?.key;
    }
}

/// <summary>The place for the special weapon of a warden. An empty one leads to all that there are.</summary>
public sealed class znUIEquipSpecialWeapon : znUISpecialWeaponInfo
{
    /// <summary>Shows the weapon that the warden bears, or an empty place.</summary>
    public void SetData(znCharacterInfo leader)
    {
        // Assigned even when the result is null; otherwise a click on the empty place would still
        // open the weapon of the warden shown before.
        info = Player.GetSpecialWeaponInfo(leader.param.specialWeaponInfo.key);
        if (info is not null) SetData(info);
        else Empty();
    }

    protected override void Choose()
    {
        if (info is not null) base.Choose();
        else Ui.CurPanel<znUIWardenPanel>()?.SetTap((int)znWardenTab.SpecialWeapon);
    }
}

/// <summary>The page of a warden's special weapon: all there are, and which one he bears.</summary>
public sealed class znUIWardenLeaderSpecialWeaponListView : znUITapPanel
{
    [Child] znUIListView<znUISpecialWeaponInfoItem> ListView;
    [Child] Toggle tgSort, ToggleShowGet;
    [Child] Button BtnLevelupAll, BtnAutoEquip, BtnAllExChange;

    List<znSpecialWeaponInfo> _weapons = [];

    public override void SetTapData(object? param) => SetData();

    public override void SetData()
    {
        // Has to come first: CheckAutoEquip and Compare both use current without a null check. On
        // this path the list and the buttons stay as they were.
        if (znUIWardenPanel.current is null)
        {
            znErrorLog.Print(true, znErrorLog.ERROR_LEADER, "단장 비정상!");
            return;
        }
        var canRaise = znGameUtil.GetAvailableLevelupSpecialWeaponList(Player.specialWeaponInfoList).Count > 0;
        BtnLevelupAll.EnableIf(canRaise);
        var hasBetter = CheckAutoEquip(showMessage: false);
        BtnAutoEquip.LooksDisabled = !hasBetter;
        BtnAutoEquip.ShowDotIf(hasBetter);
        BtnAllExChange.Node.Active = otherDataList.IsContentsOpen(znE_CONTENTS_OPEN_TYPE.ExChange);
        BtnAllExChange.GreyOutUnless(Player.specialWeaponInfoList.Exists(weapon => weapon.hasSpareCopies));
        // With the toggle on, only active weapons are listed; with it off, all of them are.
        _weapons = [.. Player.specialWeaponInfoList.Where(weapon => weapon.isActive || !ToggleShowGet.On)];
        _weapons.Sort(Compare);
        ListView.Fill(_weapons, (item, weapon) => item.SetData(weapon));
    }

    /// <summary>True when a better weapon lies ready for him.</summary>
    public bool CheckAutoEquip(bool showMessage)
    {
        var leader = znUIWardenPanel.current!;
        // The first obstacle wins: a warden who has not joined, then closed content or no better
        // weapon, which share one message. Null means that nothing stands in the way. The caller
        // must make sure that a warden is shown.
        var missing = !leader.isActive ? "GT_Not_Have_Leader"
            : !otherDataList.IsContentsOpen(znE_CONTENTS_OPEN_TYPE.SpecialWeapon) || !znGameUtil.CheckHighestSpecialWeapon(leader, Player.specialWeaponInfoList)
                ? "GT_AutoEquip_Weapon_Duplicate" : null;
        if (missing is not null && showMessage) Ui.MessageBoxGameText(missing);
        return missing is null;
    }

    /// <summary>The first weapon of which there is a copy; the tutorial points at it.</summary>
    public Node? GetSpecialWeaponItem() => ListView.ScrollTo(_weapons.FindIndex(weapon => weapon is { isActive: true, count: > 0 }))?.Node;

    protected override void Created()
    {
        // The attribute binds LevelupAll to the click; this binds it to a refused press too, so
        // that its message for an empty list can be reached.
        BtnLevelupAll.Refused += LevelupAll;
        // Set before the handlers are attached, so that this starting value cannot run SetData
        // through them.
        tgSort.On = true;
        tgSort.Changed += _ => SetData();
        ToggleShowGet.Changed += _ => SetData();
    }

    /// <summary>In either order, the warden's own weapon comes before others of the same grade.</summary>
    int Compare(znSpecialWeaponInfo one, znSpecialWeaponInfo other)
    {
        // Ascending order goes by grade, then stars, then key. His own weapon is put first only
        // when grade and stars are both equal, and that branch returns before the sign is turned.
        // With a grade 3 weapon, his own and another owned one of equal stars, the order is 3,
        // his, other when tgSort is on, and his, other, 3 when it is off. The key gives equal
        // weapons a fixed order, which List.Sort alone does not promise.
        var order = Rank(one).CompareTo(Rank(other));
        if (order == 0 && IsHis(one) != IsHis(other)) return IsHis(one) ? -1 : 1;
        if (order == 0) order = one.key.CompareTo(other.key);
        return tgSort.On ? order : -order;

        // Weapons with an owner all count as grade 99, whatever their row says, so they sort
        // together above any lower grade.
        static (int, int) Rank(znSpecialWeaponInfo weapon) => (weapon.specialWeaponData!.ownerKey > 0 ? 99 : weapon.data!.grade, weapon.data!.starGrade);
        static bool IsHis(znSpecialWeaponInfo weapon) => weapon.specialWeaponData!.ownerKey == znUIWardenPanel.current!.key;
    }

    [Button("BtnLevelupAll")]
    void LevelupAll()
    {
        var keys = znGameUtil.GetAvailableLevelupSpecialWeaponList(Player.specialWeaponInfoList);
        if (keys.Count == 0) Ui.MessageBoxGameText("GT_Levelup_All_Not_Enough_Count");
        else znSpecialWeaponLevelUpAllPacket.Request(keys);
    }

    [Button("BtnAutoEquip")]
    void AutoEquip()
    {
        if (CheckAutoEquip(showMessage: true)) znSpecialWeaponAutoEquipPacket.Request(znUIWardenPanel.current!.key);
    }

    [Button("BtnAllExChange")]
    void AllExChange()
    {
        if (Player.specialWeaponInfoList.Exists(weapon => weapon.hasSpareCopies)) znExChangeSpecialWeaponAllPacket.Request();
        else Ui.MessageBoxGameText("GT_ExChange_No_Weapon");
    }
}

/// <summary>All about a special weapon, and all that can be done with it.</summary>
public sealed class znUICommonSpecialWeaponInfoPopup : GrowthPopup<znSpecialWeaponInfo>
{
    [Child] znUISpecialWeaponInfoItem SpecialWeaponGridItem;
    [Child] Text Name, TextFrom, Cost, SkillDescLabel;
    [Child] znUIStatListView EquipStatListView;
    [Child] CollectBuff CollectBuff;
    [Child] znSkillDescView SkillDesc;
    [Child] Button BtnLevelup, BtnEquip, BtnExChange;
    [Child] Node BtnMax;

    public znSpecialWeaponInfo info => Subject;

    protected override Component Shown => SpecialWeaponGridItem;

    /// <summary>The warden whose page is open, if he has joined.</summary>
    static znCharacterInfo? Bearer => Ui.CurPanel<znUIWardenPanel>() is not null && znUIWardenPanel.current is { isActive: true } leader ? leader : null;

    /// <summary>
    /// Without a Bearer the left side is null and the result is false.
    /// </summary>
    bool IsBorne => Bearer?.param.specialWeaponInfo.key == info.key;

    public override void SetData()
    {
        var row = info.specialWeaponData!;
        SpecialWeaponGridItem.SetData(info);
        Name.Value = znGameUtil.GetLevelAndName(row.GetName(), info.level, info.isMaxLevel);
        TextFrom.Node.Active = !info.isActive;
        TextFrom.Value = znGameText.GetText(row.acceptExplain);
        // A weapon at level 0 shows the buff of level 1, as the level passed on is at least 1.
        CollectBuff.SetData(row.collectBuff, Math.Max(info.level, 1), showNext: !info.isMaxLevel);
        EquipStatListView.SetData(info, info.isMaxLevel);
        if (row.skillDataInfo is { } skill) SkillDesc.SetData(skill, info.level, showNext: info.isActive && !info.isMaxLevel);
        else SkillDesc.Clear();
        SkillDescLabel.Value = row.skillDataInfo is null ? znGameText.GetText("GT_SpecialWeaponSkill_Desc_Empty_Label")
            : znGameText.GetText("GT_SpecialWeaponSkill_Desc_Label", Find<znDataInfoCharacter>(row.ownerKey)?.GetName(), row.skillDataInfo.GetName());

        // Just one of the three is shown: level-up below the highest level, and at the highest
        // level either exchange, if that content is open, or else BtnMax.
        var isExChange = otherDataList.IsContentsOpen(znE_CONTENTS_OPEN_TYPE.ExChange);
        (BtnLevelup.Node.Active, BtnMax.Active, BtnExChange.Node.Active) = (!info.isMaxLevel, info.isMaxLevel && !isExChange, info.isMaxLevel && isExChange);
        BtnExChange.GreyOutUnless(info.hasSpareCopies);
        BtnLevelup.LooksDisabled = !info.canRaise;
        BtnLevelup.ShowDotIf(info.canRaise);
        Cost.Value = $"{znGameText.GetCommaString(info.count)}/{znGameText.GetCommaString(info.neededCopies)}";
        // A weapon that he bears can be clicked even with a count of 0, since the click then takes
        // it off. Any other must be active with a copy left, and without a joined warden the
        // button stays off.
        BtnEquip.Interactable = Bearer is not null && (IsBorne || info is { isActive: true, count: > 0 });
        BtnEquip.Node.Find("Text")!.Get<Text>()!.Key = IsBorne ? "GT_Weapon_UnEquip" : "GT_Weapon_Equip";
    }

    public void ShowItemLevelUpEffect() => ShowLevelUpEffect();

    /// <summary>True when the next level can be paid. One copy always stays.</summary>
    public bool CheckLevel(bool showMessage)
    {
        // The highest level is tested before the copies, so a weapon that is done never asks for
        // more. Null means that the level can be paid.
        var missing = info.isMaxLevel ? znGameText.GetText("GT_NoMoreLevelup") : !info.canRaise
            ? $"{znGameUtil.GetMissingCopies(info.neededCopies, info.count)}\n{znGameText.GetText("GT_One_Copy_Stays")}" : null;
        if (missing is not null && showMessage) Ui.MessageBox(missing);
        return missing is null;
    }

    [Button("BtnLevelup")]
    void LevelUp()
    {
        if (CheckLevel(showMessage: true)) znSpecialWeaponLevelUpPacket.Request(info.key, 1);
    }

    [Button("BtnEquip")]
    void Equip()
    {
        // The last argument is true when he does not bear the weapon yet, which matches the label
        // that SetData picks for the button.
        if (Bearer is { } leader) znSpecialWeaponEquipPacket.Request(leader.key, info.key, !IsBorne);
    }

    [Button("BtnExChange")]
    void ExChange()
    {
        if (info.hasSpareCopies) znExChangeSpecialWeaponPacketB.Request(info.key);
        else Ui.MessageBoxGameText("GT_ExChange_No_Weapon");
    }
}
