/*
 * Shows one warden with his level, combat and stats, and lets the player put him into the line or
 * take him out. SetData fills the popup, decides which of the two buttons works, and has ShowDeck
 * clone the deck panel's free places into Free. Insert and Remove close the popup before they send
 * their request; a tap on a clone runs the clone's own click code, which reads the warden from
 * info. Hiding the popup destroys the clones.
 */
namespace Wardens.Game;

/// <summary>A warden, and what he can do in the line. The free places shine above it.</summary>
public sealed class znUIBattleDeckPopupLeader : znUIPopup<znCharacterInfo>
{
    [Child] Text Name, CombatValue;
    [Child] Button BtnInsert, BtnRemove;
    [Child] znUIStatListView StatListView;
    [Child] znUILeaderItem UILeaderItem;
    [Child("BtnDetail/Notify")] Node Notify;
    [Child] Node Free;

    static znBattleDeckInfoParam? Deck => Player.GetBattleDeckInfo();

    /// <summary>Who is shown.</summary>
    public znCharacterInfo? info => UILeaderItem.info;

    public override void Show(bool isShow)
    {
        base.Show(isShow);
        if (!isShow) ClearDeck();
    }

    public override void SetData()
    {
        var combat = Subject.GetCombat(out var snapshot, 0, isForce: true);
        Name.Value = $"{znGameText.GetText("GT_Level_Value", Subject.level)} {Subject.data.GetName()}";
        CombatValue.Value = znGameText.GetCommaString(Math.Truncate(znGameUtil.GetLeaderCombat(Subject.key, combat)));
        UILeaderItem.SetData(Subject, Subject.key);
        StatListView.SetData(snapshot ?? Subject);
        BtnRemove.Interactable = Deck?.GetLeader(Subject.key) is not null;
        // Reads the state that BtnRemove has just been given, so the order matters. Without a deck
        // the comparison with null is false and the button stays off.
        BtnInsert.Interactable = !BtnRemove.Interactable && Deck?.count < znGameUtil.GetDeckCount();
        Notify.Active = znLeaderAlarmCheck.CheckLeader(Subject);
        ShowDeck();
    }

    /// <summary>
    /// SetInfo fills the places anew, which brings back the plus marks that ClearDeckPos hid when
    /// the warden was clicked in the list. Insert, Remove and Detail call Ui.ClosePopup directly
    /// and skip this.
    /// </summary>
    public override void Close()
    {
        Ui.ClosePopup();
        Ui.CurPanel<znUIBattleDeckPanel>()?.SetInfo();
    }

    protected override void Created()
    {
        BtnInsert.Refused += () =>
        {
            znGameMessageManager.Instance.SetGameText(BtnRemove.Interactable ? "GT_Insert_Already" : "GT_Insert_Full");
            // Close, so that the next click can choose the warden to take out.
            if (!BtnRemove.Interactable) Close();
        };
        BtnRemove.Refused += static () => znGameMessageManager.Instance.SetGameText("GT_Remove_Already");
    }

    /// <summary>Lays copies of the free places over the screen: a tap on one sends the warden there.</summary>
    void ShowDeck()
    {
        // Cleared before the early return, so a refill neither piles up copies nor leaves old ones
        // once the warden can't be inserted.
        ClearDeck();
        if (!BtnInsert.Interactable || Ui.CurPanel<znUIBattleDeckPanel>() is not { } panel) return;
        foreach (var slot in panel.GetInsertLeaderItem())
        {
            var copy = slot.Node.Clone(Free);
            copy.WorldPosition = slot.Node.WorldPosition;
            var free = copy.Get<znUIBattleDeckPosItem>()!;
            // A tap on the copy sends this index to the server, so it must match the place
            // beneath.
            free.SetIndex(slot.index);
            free.SetEditMode(znDeckPosEditMode.Insert);
        }
    }

    void ClearDeck()
    {
        foreach (var copy in Free.Children) copy.Destroy();
    }

    [Button("BtnInsert")]
    void Insert()
    {
        var leader = Subject;
        // The lowest free place, counted from 1 because 0 is the captain's: with 1 and 2 taken,
        // this gives 3.
        var free = Enumerable.Range(1, znGameUtil.GetDeckCount()).FirstOrDefault(index => Deck?.deckList.Exists(place => place.index == index) == false);
        Ui.ClosePopup();
        znDeckSetLeaderPacket2.Request(Player.battleInfo.battleDeckIndex, leader.key, leader.uid, free);
    }

    [Button("BtnRemove")]
    void Remove()
    {
        var key = Subject.key;
        Ui.ClosePopup();
        znBattleDeckRemovePacket.Request(Player.battleInfo.battleDeckIndex, key);
    }

    [Button("BtnDetail")]
    void Detail()
    {
        if (!otherDataList.ContentsCheckAndMessage(znE_CONTENTS_OPEN_TYPE.WardensLeader)) return;
        var key = Subject.key;
        Ui.ClosePopup();
        Ui.CreatePanel("UIL_WardenPanel")?.AddMeta(znUIMetaType.key, key);
    }
}
