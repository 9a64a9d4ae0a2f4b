/*
 * Draws the popup for one item from its level, grade, stars and copies, and sends a request for
 * each action. SetData decides which buttons are seen and which can be used. The handlers do not
 * change the item themselves; they check what they need, send a packet and leave the new state to
 * a later SetData. Raising goes through LevelUp, which the base class asks for.
 */
namespace Wardens.Game;

/// <summary>All about a piece of the captain's gear, and all that can be done with it.</summary>
public sealed class znUIItemDescUI : PaidGrowthPopup<znItemInfo>
{
    [Child] znUIItemInfoCard ItemInfoCard;
    [Child] Text Name;
    [Child] znUIStatListView StatListView;
    [Child] CollectBuff CollectBuff;
    [Child] Button BtnCombine, BtnEquip, BtnExChange;
    [Child] Node BtnMax;

    public znItemInfo info => Subject;

    protected override Component Shown => ItemInfoCard;

    bool IsMax => info.level >= otherData.itemMaxLevel;

    bool IsWorn => Player.isEquipItem(info.key);

    public override void SetData()
    {
        var data = info.data!;
        ItemInfoCard.SetData(info);
        Name.Value = znGameUtil.GetLevelAndName(data.GetName(), info.level, IsMax);
        StatListView.SetData(info, IsMax);
        // An item not owned yet has level 0, so its buff is shown as for level 1.
        CollectBuff.SetData(data.collectBuff, Math.Max(info.level, 1), showNext: !IsMax);
        _goodsSetter.SetData(znE_NEED_GOODS_CONTENTS.ItemLevelup, 0, znGrowthFormula.GetItemLevelUpGoods(info.level, data.grade, data.starGrade, znE_GOODS_TYPE.ItemPoint));

        (BtnLevelup.Node.Active, BtnMax.Active) = (!IsMax, IsMax);
        // Level 0 means not owned, so goods alone are not enough to enable raising.
        BtnLevelup.EnableIf(info.level >= 1 && CheckGoods());
        BtnEquip.Interactable = info.level > 0;
        BtnEquip.Node.Find("Text")!.Get<Text>()!.Key = IsWorn ? "GT_UnEquip" : "GT_Equip";
        // The top item, SSR with 4 stars, cannot be combined further. Its combine button goes, and
        // the exchange button comes instead if that content is open.
        var isLast = data is { grade: (int)znE_GRADE.SSR, starGrade: 4 };
        BtnCombine.Node.Active = !isLast;
        BtnCombine.EnableIf(znItemAlarmCheck.CheckCombine(info));
        BtnExChange.Node.Active = isLast && otherDataList.IsContentsOpen(znE_CONTENTS_OPEN_TYPE.ExChange);
        BtnExChange.GreyOutUnless(info.count > 0);
    }

    protected override void Created()
    {
        base.Created();
        // Attached here and not in SetData, which can run many times and would add another
        // handler, and so another message, each time.
        BtnCombine.Refused += () => znGameMessageManager.Instance.SetGameText("GT_Combine_Item_Zero");
        BtnEquip.Refused += () => znGameMessageManager.Instance.SetGameText("GT_Not_Have");
    }

    public void ShowItemLevelUpEffect() => ShowLevelUpEffect();

    /// <summary>True while the item can still be raised.</summary>
    public bool CheckLevel(bool showMessage)
    {
        if (IsMax && showMessage) Ui.MessageBoxGameText("GT_NoMoreLevelup");
        return !IsMax;
    }

    public bool CheckGoods() => znGameUtil.CheckGoodsItemLevelUp(info);

    protected override bool LevelUp(bool isRepeat)
    {
        // The message at the level cap is shown only for a first press; a repeat stops silently.
        // False means that no packet was sent.
        if (!CheckLevel(!isRepeat) || !CheckGoods()) return false;
        znItemLevelupPacket.Request((int)info.data!.type, info.key, 1, false);
        return true;
    }

    [Button("BtnCombine")]
    void Combine()
    {
        // Sends the number of whole combinations, as the cast drops the remainder. With 5 copies
        // to a combination, 23 copies give 4, and 4 copies give 0, so nothing is sent.
        if ((int)(info.count / otherData.itemCombineCount) is >= 1 and var count) znItemCombinePacket.Request((int)info.data!.type, info.key, count);
    }

    /// <summary>
    /// One button for both ways: the flag is the opposite of the present state, in step with the
    /// label set in SetData.
    /// </summary>
    [Button("BtnEquip")]
    void Equip() => znItemEquipPacket.Request(Player.pcInfo.key, (int)info.data!.type, info.key, !IsWorn);

    [Button("BtnExChange")]
    void ExChange()
    {
        if (info.count > 0) znExChangeItemPacket.Request(info.key);
        else znGameMessageManager.Instance.SetGameText("GT_ExChange_None");
    }
}
