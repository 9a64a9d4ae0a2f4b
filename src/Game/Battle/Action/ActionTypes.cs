namespace Wardens.Game;

/// <summary>Properties of an action or of an AI state.</summary>
[Flags]
public enum znActionAttribute
{
    None = 0, Move = 1, IgnoreChangeAction = 2, SuperArmor = 4, Attack = 8, Skill = 16, DisableControl = 32, RandomStart = 64,
    CantFindTarget = 128, ActionSet = 256,
}

/// <summary>What can happen at a moment of a motion.</summary>
public enum znAnimationEventType { Attack, Effect, Freeze, Push, CameraShake, Reaction, Timeline, Throw, Sound, Indicator }

/// <summary>When the events of a group happen: with a blow, for each who is hit, or where a projectile ends.</summary>
public enum znAnimationEventGroup { OnHit, OnHitTarget, OnEndProjectile, Count }

/// <summary>The place and the target of a motion event. Instances are reused, so do not hold on to one.</summary>
public sealed class znAnimationEventParam : IDisposable
{
    public znCharacter? target;

    /// <summary>It concerns the target, not who acts.</summary>
    public bool isTargetEvent;

    public Vector3 position;

    public static znAnimationEventParam At(Vector3 position)
    {
        var param = SharedPool<znAnimationEventParam>.New();
        param.position = position;
        return param;
    }

    public void Dispose()
    {
        (target, isTargetEvent) = (null, false);
        SharedPool<znAnimationEventParam>.Return(this);
    }
}

/// <summary>The box in which a blow hits.</summary>
public sealed class znAnimationEventColliderInfo
{
    public Vector3 offset, size, toTargetOffset;
}
