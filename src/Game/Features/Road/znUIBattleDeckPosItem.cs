namespace Wardens.Game;

/// <summary>The mark on a place of the line: none, room for the dragged warden, the other end of a swap, a hint, or room for a warden.</summary>
public enum znDeckPosEditMode { None, Insert, Change, Insertable, Posable }

/// <summary>A place in the line: a stone, and the warden on it.</summary>
public sealed class znUIBattleDeckPosItem : Widget
{
    [Child] Image SkeletonGraphic;
    [Child] Node Insert, Allocate_Notice_Skeleton, PlusObj;
    [Child] znUIBAttleDeckPosItemDropEvent View;
    [Child("View/Figure")] Standee Figure;

    /// <summary>Who is to stand here.</summary>
    public znDeckPosParam? param { get; private set; }

    /// <summary>The captain's is 0.</summary>
    public int index { get; private set; }

    /// <summary>Who stands here.</summary>
    public znCharacterInfo? character => Figure.info;

    public void SetIndex(int value) => index = value;

    public void SetData(znDeckPosParam? position, bool isFull)
    {
        var isNew = position is not null && position.key != param?.key;
        param = position;
        // An empty place is there to be touched as well.
        View.Node.Active = true;
        if (position is null)
        {
            Clear();
            SetEditMode(SetExclamationView(znDeckPosEditMode.Posable, isFull));
            return;
        }
        Figure.Show(Player.GetCharacterInfo(position.key));
        SetEditMode(SetExclamationView(znDeckPosEditMode.None, isFull));
        if (isNew && !Entrance.IsMotionReduced) Run(Tween.Run(0.18f, Ease.OutBack, t => Figure.Node.Position = Figure.Node.Position with { Y = Floor + 24 * (1 - t) }, real: true));
    }

    /// <summary>Returns the mark to show. Room is only offered while the line is not full.</summary>
    public znDeckPosEditMode SetExclamationView(znDeckPosEditMode mode, bool isFull) =>
        character is not null || mode is not (znDeckPosEditMode.None or znDeckPosEditMode.Posable) ? mode
        : isFull ? znDeckPosEditMode.None : znDeckPosEditMode.Posable;

    public void SetEditMode(znDeckPosEditMode mode)
    {
        SetSpine();
        Insert.Active = mode == znDeckPosEditMode.Change || mode == znDeckPosEditMode.Insert && param is null;
        PlusObj.Active = mode == znDeckPosEditMode.Posable;
        Allocate_Notice_Skeleton.Active = mode == znDeckPosEditMode.Insertable;
    }

    /// <summary>Lights the ring in the colour of the warden's attribute.</summary>
    public void SetSpine() => Light(character is not { } shown || param is null ? "Platform_None"
        : shown.key == Player.pcInfo.key ? "Platform_In" : $"Platform_In_{shown.attribute}");

    /// <summary>Turns the ring off while the warden is dragged away.</summary>
    public void SetSpineTarget() => Light("Platform_None");

    public void Clear()
    {
        Figure.Show(null);
        SetSpine();
    }

    public void HideView() => View.Node.Active = false;

    public void HidePlusObj() => PlusObj.Active = false;

    public bool IsEnableInsert() => param is null;

    protected override void Created() => SetEditMode(znDeckPosEditMode.None);

    float Floor => -Figure.Node.Parent!.Rect!.Size.Y / 2;

    void Light(string platform) => znAddressables.LoadTexture(platform, SkeletonGraphic);
}

/// <summary>The part of a place that the player touches: a tap, a warden picked up, or one put down here.</summary>
public sealed class znUIBAttleDeckPosItemDropEvent : Widget
{
    znUIBattleDeckPosItem? Slot => Node.Parent?.Get<znUIBattleDeckPosItem>();

    /// <summary>The place from which something was dragged, if a warden was picked up there.</summary>
    internal static znUIBattleDeckPosItem? SourceOf(Node dragged) => dragged.Get<znUIBAttleDeckPosItemDropEvent>()?.Slot is { index: not 0, param: not null } slot ? slot : null;

    protected override void Created()
    {
        var source = Node.Get<DragSource>();
        // The copy under the pointer cannot be dragged itself.
        if (source is null) return;
        source.CanPickUp = () => Slot is { index: not 0, param: not null };
        source.Began += () =>
        {
            Ui.CurPanel<znUIBattleDeckPanel>()?.SetEditMode(znDeckPosEditMode.Insert);
            Slot!.SetSpineTarget();
        };
        source.Ended += () => Ui.CurPanel<znUIBattleDeckPanel>()?.SetEditMode(znDeckPosEditMode.None);
        Node.Get<DropTarget>()!.Dropped += Drop;
    }

    void Drop(Node dragged)
    {
        if (SourceOf(dragged) is { } source && Slot is { index: not 0 } target && source != target)
            znDeckChangeIndexPacket.Request(Player.battleInfo.battleDeckIndex, source.index, target.index);
    }

    [Button]
    void Click()
    {
        if (Ui.IsTutorial() || Slot is not { } slot) return;
        if (slot.param is { } place)
        {
            if (place.key != Player.pcInfo.key) Ui.CreatePopup("UIBattleDeckLeaderPopupMenu", Player.GetCharacterInfo(place.key));
            else if (otherDataList.ContentsCheckAndMessage(znE_CONTENTS_OPEN_TYPE.MainCharacter)) Ui.CreatePanel("UIL_CharacterPanel");
        }
        else if (Ui.CurPopup<znUIBattleDeckPopupLeader>() is { info: { } leader })
        {
            // First, so that the answer finds the deck as the current screen.
            Ui.ClosePopup();
            znDeckSetLeaderPacket2.Request(Player.battleInfo.battleDeckIndex, leader.key, leader.uid, slot.index);
        }
    }
}

/// <summary>Takes a warden out of the line when he is dropped here.</summary>
public sealed class znUIBAttleDeckDropRemove : Component
{
    protected override void Created() => Node.GetOrAdd<DropTarget>().Dropped += dragged =>
    {
        if (znUIBAttleDeckPosItemDropEvent.SourceOf(dragged) is { param: { } place })
            znBattleDeckRemovePacket.Request(Player.battleInfo.battleDeckIndex, place.key);
    };
}
