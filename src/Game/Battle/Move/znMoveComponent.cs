namespace Wardens.Game;

/// <summary>Moves an actor over the ground: where it wants to, where it is pushed, or as the player steers.</summary>
public sealed class znMoveComponent : BaseComponent
{
    readonly znMoveProcess?[] moveProcessList = new znMoveProcess?[5];
    znMoveProcess? moveProcess;

    /// <summary>Why it moves now.</summary>
    public znMoveType moveType => moveProcess?.moveInfo.type ?? znMoveType.None;

    /// <summary>Walks as an action says; to a target or to the place that the AI was given.</summary>
    public void Move(znMoveData data)
    {
        var bag = character.comAI.aiValue;
        Move(new znMoveInfo(data.moveType, data.isDataSpeed ? character.info.GetStat(znE_STAT.MoveSpeed) : data.speed)
        {
            target = character.comTarget.target,
            toPosition = bag is null ? default : new(bag.GetValueFloat(znMetaKey.PosX), bag.GetValueFloat(znMetaKey.PosY), bag.GetValueFloat(znMetaKey.PosZ)),
        });
    }

    public void Move(znMoveInfo info)
    {
        Clear();
        if (!Enabled) return;
        moveProcess = moveProcessList[(int)info.type] ??= znMoveProcess.Create(character, info.type);
        moveProcess?.Begin(info);
    }

    public void Clear()
    {
        var ended = moveProcess;
        moveProcess = null;
        ended?.Clear();
    }

    public void Dead() => Clear();

    /// <summary>Slides away from another actor, or towards him if the distance is below 0.</summary>
    public void Pushing(Vector3 attackerPosition, float time, float distance, bool isMoveRotation, bool isAllDirection)
    {
        if (time <= 0 || distance == 0) return;
        var way = isAllDirection ? Direction(character.position - attackerPosition) : GetMoveDirection(attackerPosition);
        Move(new znMoveInfo(znMoveType.Pushing, Math.Abs(distance) / time) { toPosition = character.position + way * distance, moveRotation = isMoveRotation });
    }

    /// <summary>Flies in an arc and bounces.</summary>
    public void Throw(Vector3 attackerPosition, float time, float distance, float angle, int bound)
    {
        if (time <= 0) return;
        Move(new znMoveInfo(znMoveType.Throw, Math.Abs(distance) / time)
        {
            toPosition = character.position + GetMoveDirection(attackerPosition) * distance,
            angle = angle, bound = bound,
        });
    }

    /// <summary>The direction away from another actor, right or left.</summary>
    public Vector3 GetMoveDirection(Vector3 attackerPosition)
    {
        var way = character.position - attackerPosition;
        return way.LengthSquared() < 1e-10f ? character.GetForward() : way.X >= 0 ? Vector3.UnitX : -Vector3.UnitX;
    }

    /// <summary>Goes a step the way the player steers, along walls where they stand in the way.</summary>
    public void ControlMove(float dir_x, float dir_y, float rate)
    {
        if (rate == 0 || character.IsState(znCharacterState.AllStop)) return;
        var way = Direction(new(dir_x, dir_y, 0));
        var (from, step) = (character.position, character.info.GetStat(znE_STAT.MoveSpeed) * App.Current.Clock.Delta * rate);
        var goal = from + way * step;
        if (App.Current.Navigation.HitsWall(from, goal, out var wall))
        {
            var along = Vector3.Cross(wall.Normal, Vector3.UnitZ);
            if (Vector3.Dot(way, along) is not 0 and var side) way = along * MathF.Sign(side);
            goal = from + wall.Normal * 0.01f + way * step;
            if (App.Current.Navigation.HitsWall(from, goal, out _)) goal = from;
        }
        character.position = KeepInSight(from, goal);
        character.RotationToTarget(way, false);
    }

    /// <summary>The ground goes on beyond the picture, but orders lead only to places in it.</summary>
    static Vector3 KeepInSight(Vector3 from, Vector3 goal) => znStageManager.Instance.comStage is not { Sight: var (left, right) } ? goal
        : goal with { X = Math.Clamp(goal.X, Math.Min(left, from.X), Math.Max(right, from.X)) };

    /// <summary>Stands still in the middle of its way, or goes on.</summary>
    public void SetStop(bool isStop) => moveProcess?.SetStop(isStop);

    protected override void Update()
    {
        if (moveProcess is null) return;
        if (character.IsState(znCharacterState.AllStop)) Clear();
        else if (!character.comAction.isStop) moveProcess.Update();
    }

    /// <summary>Of length 1, or zero for no way at all.</summary>
    static Vector3 Direction(Vector3 way) => way with { Z = 0 } is var flat && flat.Length() < 1e-5f ? Vector3.Zero : Vector3.Normalize(flat);
}
