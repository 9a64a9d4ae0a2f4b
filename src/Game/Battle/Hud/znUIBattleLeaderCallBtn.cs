namespace Wardens.Game;

/// <summary>Can be dragged.</summary>
public abstract class znUIDrag : Widget, IDrag
{
    /// <summary>Whether a movement is long enough to be a drag. Until then it stays a press.</summary>
    public virtual bool CanDrag(Vector2 way) => true;

    public void DragBegin(Pointer pointer) => DragStart(pointer);

    public void Drag(Pointer pointer) => Dragging(pointer);

    public void DragEnd(Pointer pointer) => Dropped(pointer);

    protected abstract void DragStart(Pointer pointer);

    protected abstract void Dragging(Pointer pointer);

    protected abstract void Dropped(Pointer pointer);
}

/// <summary>Sends a warden, or all of them, to wherever on the field it is dragged.</summary>
public class znUIBattleLeaderCallBtn : znUIDrag
{
    /// <summary>A shorter way is a slip of the hand.</summary>
    const float MinDragDistance = 100;

    znCharacter? _char;
    znEffectObject? _eoArrow, _eoArrowImpact;
    bool _isDragMove, _isAllCall;

    public override bool CanDrag(Vector2 way) => way.Length() >= MinDragDistance && Node.Get<Control>() is { InteractableInTree: true };

    /// <param name="isAllCall">True for the button that calls the whole line.</param>
    public void SetCharacter(znCharacter? actor, bool isAllCall) => (_char, _isAllCall) = (actor, isAllCall);

    protected override void DragStart(Pointer pointer)
    {
        RemoveEffect();
        znEffectManager.Instance.Destroy(ref _eoArrowImpact);
        _isDragMove = Commander is not null;
    }

    protected override void Dragging(Pointer pointer)
    {
        if (Commander is null) RemoveEffect();
        else if (Vector2.Distance(pointer.Pressed, pointer.Position) > MinDragDistance && GetGroundPos(pointer) is { } ground)
        {
            if (!_eoArrow) _eoArrow = znEffectManager.Instance.CreateEffect("EFF_Move_Arrow", ground, Quaternion.Identity);
            if (_eoArrow) _eoArrow.Node.WorldPosition = ground;
        }
    }

    protected override void Dropped(Pointer pointer)
    {
        RemoveEffect();
        var isOrder = _isDragMove && Vector2.Distance(pointer.Pressed, pointer.Position) >= MinDragDistance;
        _isDragMove = false;
        if (!isOrder || Commander is not { } commander || GetGroundPos(pointer) is not { } ground
            || znBattleScene.battle is not { isBattleActive: true, pc: { } captain } battle) return;
        var way = ground - captain.character.position;
        var direction = way.Length() > 1e-5f ? Vector3.Normalize(way) : Vector3.Zero;
        if (battle.BattleOrder(commander, _isAllCall ? znBattleOrderType.Call_All : znBattleOrderType.Move_Point, direction, ground))
            _eoArrowImpact = znEffectManager.Instance.CreateEffect("EFF_Move_Arrow_Target", ground, Quaternion.Identity);
    }

    protected override void Deactivated() => RemoveEffect();

    /// <summary>The character who gives the order, if there is one.</summary>
    protected znCharacter? Commander => (_isAllCall ? znBattleScene.battle?.pc?.character : _char) is { } found && found && !found.isDead ? found : null;

    /// <summary>The place on the ground under the pointer; none beside it.</summary>
    static Vector3? GetGroundPos(Pointer pointer)
    {
        if (!znGameCamera.camera || znStageManager.Instance.comStage is not { bound: { } ground }) return null;
        var (at, min, max) = (znGameCamera.camera.ToWorld(pointer.Position), ground.Min, ground.Max);
        return at.X >= min.X && at.X <= max.X && at.Y >= min.Y && at.Y <= max.Y ? at with { Z = 0 } : null;
    }

    void RemoveEffect() => znEffectManager.Instance.Destroy(ref _eoArrow);
}

/// <summary>Calls the whole line to the captain, or sends it where the button is dragged.</summary>
public sealed class znUIBattleBtnAllCall : znUIBattleLeaderCallBtn
{
    protected override void Created() => SetCharacter(null, true);

    protected override string GetTooltip(string name) => znGameText.GetText("GT_Tuto_Order2");

    [Button]
    void CallAll()
    {
        if (Commander is { } captain && znBattleScene.battle is { isBattleActive: true } battle) battle.BattleOrder(captain, znBattleOrderType.Call_All);
    }
}
