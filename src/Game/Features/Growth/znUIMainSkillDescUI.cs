/*
 * Shows a skill and what can be done with it. In znUIMainSkillDescUI the chosen tab, kept in
 * tapType, and the skill's state together decide which buttons appear; SelectTap changes the tab
 * and redraws through SetData. The actions send packets and do not alter the skill record
 * themselves. znUISkillDescUI only displays: it takes a WardenSkill and derives the skill's level
 * from the warden's rank.
 */
namespace Wardens.Game;

public enum znSkillDescTab { Levelup, Reinforce }

/// <summary>All about a skill of the captain, and all that can be done with it.</summary>
public sealed class znUIMainSkillDescUI : PaidGrowthPopup<znSkillInfo>
{
    [Child] znUISkillGridItem SkillGridItem;
    [Child] Text Name, Copies;
    [Child] znSkillDescView SkillDesc;
    [Child] CollectBuff CollectBuff;
    [Child] Toggle BtnTapLevelup, BtnTapReinforce;
    [Child] Button BtnReinforce, BtnExChange;
    [Child] Node BtnGotoSummon, BtnMAX, BtnEquip, BtnRelease;

    public znSkillDescTab tapType { get; private set; }

    /// <summary>Looked up by its key, because answers replace the records of all skills.</summary>
    public znSkillInfo info => Player.skillInfoList.Find(skill => skill.key == Subject.key) ?? Subject;

    protected override Component Shown => SkillGridItem;

    /// <summary>
    /// Read through info on each use, so it follows the present reinforcement and not the one at
    /// opening.
    /// </summary>
    int ReinforceCost => otherDataList.GetSkillReinforceCost(info.reinforce, info.data.grade);

    public override void Show(bool isShow)
    {
        // Each opening starts on the level tab. It is set before base.Show, so that whatever is
        // drawn from there already sees the right tab.
        if (isShow) tapType = znSkillDescTab.Levelup;
        base.Show(isShow);
    }

    public override void SetData()
    {
        // Taken once, so that the whole drawing uses one record; each read of info searches the
        // list again and falls back to Subject if the key is not found.
        var skill = info;
        var (isOwn, isLevel) = (skill.level > 0, tapType == znSkillDescTab.Levelup);
        var isMaxLevel = Player.IsSkillMaxLevel(skill);
        (BtnTapLevelup.On, BtnTapReinforce.On) = (isLevel, !isLevel);
        SkillGridItem.SetData(skill);
        Name.Value = znGameUtil.GetLevelAndName(skill.data.GetName(), skill.level, isMaxLevel);
        SkillDesc.SetData(skill.data, skill.level, showNext: isLevel && isOwn && !isMaxLevel);
        // The buff level runs one ahead of the reinforcement: 0 shows level 1, and 2 shows level
        // 3.
        CollectBuff.SetData(skill.data.collectBuff, skill.reinforce + 1, showNext: !isLevel && !skill.isMaxReinforce);
        BtnTapLevelup.ShowDotIf(znSkillNotifyCheck.CheckSkillLevelup(skill));
        BtnTapReinforce.ShowDotIf(znSkillNotifyCheck.CheckSkillReinforce(skill));

        BtnLevelup.Node.Active = isOwn && isLevel && !isMaxLevel;
        // The level cap is left out of this check because the button is already hidden there;
        // LevelUp includes it before it sends.
        BtnLevelup.EnableIf(Player.IsLevelSkill(skill, checkMaxLevel: false));
        // The cost is worked out only while the button is seen, so never for a skill that is not
        // owned or is already at its cap.
        if (BtnLevelup.Node.Active) _goodsSetter.SetData(znE_NEED_GOODS_CONTENTS.SkillLevelup, 0, znGrowthFormula.GetSkillLevelUpGoods(skill.key, skill.level, 1));
        BtnReinforce.Node.Active = isOwn && !isLevel && !skill.isMaxReinforce;
        BtnReinforce.EnableIf(Player.IsReinforceSkill(skill, checkMaxReinforce: true));
        Copies.Value = $"{znGameText.GetCommaString(skill.count)}/{znGameText.GetCommaString(ReinforceCost)}";
        BtnGotoSummon.Active = !isOwn;
        var isExChange = otherDataList.IsContentsOpen(znE_CONTENTS_OPEN_TYPE.ExChange);
        BtnExChange.Node.Active = isOwn && !isLevel && skill.isMaxReinforce && isExChange;
        BtnExChange.GreyOutUnless(skill.count > 0);
        // On the reinforce tab a finished skill shows either this mark or the exchange button,
        // depending on whether exchange is open. On the level tab the cap alone decides.
        BtnMAX.Active = isOwn && (isLevel ? isMaxLevel : skill.isMaxReinforce && !isExChange);
        // An owned active skill gets exactly one of the two buttons, equip or release; a skill
        // that is not active or not owned gets neither.
        var isEquipped = Player.isEquipSkill(skill.key);
        (BtnEquip.Active, BtnRelease.Active) = (skill.isActive && isOwn && !isEquipped, skill.isActive && isOwn && isEquipped);
    }

    public void ShowSkillLevelUpEffect() => ShowLevelUpEffect();

    /// <summary>True while the skill can still be raised.</summary>
    public bool CheckLevel(bool showMessage)
    {
        var isMax = Player.IsSkillMaxLevel(info);
        if (isMax && showMessage) Ui.MessageBoxGameText("GT_NoMoreLevelup");
        return !isMax;
    }

    protected override void Created()
    {
        base.Created();
        // The cost and copies are read when the press is refused, so the message gives the present
        // shortage although the handler is attached only once.
        BtnReinforce.Refused += () => znGameMessageManager.Instance.SetText(znGameUtil.GetMissingCopies(ReinforceCost, info.count));
    }

    protected override bool LevelUp(bool isRepeat)
    {
        // At the cap a first press gets a message and a repeat ends silently. When Player refuses
        // for another reason, this returns false without a message of its own.
        if (!CheckLevel(!isRepeat) || !Player.IsLevelSkill(info, checkMaxLevel: true)) return false;
        znSkillLevelUpPacket.Request(info.key);
        return true;
    }

    [Button("BtnTapLevelup")]
    void ShowLevel() => SelectTap(znSkillDescTab.Levelup);

    [Button("BtnTapReinforce")]
    void ShowReinforce() => SelectTap(znSkillDescTab.Reinforce);

    void SelectTap(znSkillDescTab tab)
    {
        // Must be set before SetData, which reads it to choose the buttons.
        tapType = tab;
        SetData();
    }

    [Button("BtnReinforce")]
    void Reinforce() => znSkillReinforcePacket.Request(info.key);

    [Button("BtnEquip")]
    void Equip()
    {
        // Counts the captain's active skills only. At the limit nothing is swapped out: the player
        // has to release one first.
        if (Player.pcInfo.skillInfoList.Count(slot => slot.isActive) >= znDB_Skill.MaxEquipped) Ui.MessageBoxGameText("GT_SkillEquipOverCount");
        else znSkillEquipPacket.Request(Player.pcInfo.key, info.key, true);
    }

    [Button("BtnRelease")]
    void Release() => znSkillEquipPacket.Request(Player.pcInfo.key, info.key, false);

    [Button("BtnExChange")]
    void ExChange()
    {
        // Checked again at the press, so with no copies left a message appears and no packet goes
        // out.
        if (info.count > 0) znExChangeSkillPacket.Request(info.key);
        else znGameMessageManager.Instance.SetGameText("GT_ExChange_None");
    }

    [Button("BtnGotoSummon")]
    void GotoSummon()
    {
        // Leaves the skill tab noted on the character panel before moving to the shop; if another
        // panel is current, nothing is noted.
        Ui.CurPanel<znUICharacterPanel>()?.AddMeta(znUIMetaType.Tap, (int)znCharacterTab.Skill);
        Close();
        znGameUtil.MoveShopGacha(znShopPackageType.SkillGacha);
    }
}

/// <summary>A skill of a warden, as strong as his rank makes it.</summary>
/// <param name="ShowNext">Also what his next rank will make of it.</param>
public sealed record WardenSkill(znSkillInfo Skill, int Reinforce, bool ShowNext = true);

/// <summary>What a skill of a warden does now and after his next rise.</summary>
public sealed class znUISkillDescUI : znUIPopup<WardenSkill>
{
    [Child] Image Icon;
    [Child] Text Name;
    [Child] znSkillDescView SkillDesc;

    public override void SetData()
    {
        var (skill, reinforce, showNext) = Subject;
        znAddressables.LoadImage("SkillIcon", skill.data.icon, Icon);
        // Rank 0 adds nothing to the name, while rank 3 adds "+3".
        Name.Value = skill.data.GetName() + (reinforce > 0 ? $" +{reinforce}" : "");
        // The skill's level is the rank plus one, so rank 0 describes level 1 and rank 3 level 4.
        // At the highest rank no next value is shown, even if the caller asked for it.
        SkillDesc.SetData(skill.data, reinforce + 1, showNext && reinforce < otherData.leaderMaxReinforce);
    }
}
