namespace Wardens.Game;

/// <summary>What happens at a moment of an action. Each kind has a class of its own.</summary>
public abstract class znAIEventLoader
{
    public znAnimationEventType type { get; private set; }

    public int index { get; private set; }

    public void Process(znCharacter owner, znAnimationEventParam param)
    {
    }

    public void ProcessGroupEvent(znCharacter owner, znAnimationEventGroup group, znAnimationEventParam param)
    {
    }
}

/// <summary>A blow or a shot.</summary>
public sealed class znAttackEventProcess : znAIEventLoader
{
    public string findDataKey { get; private set; } = "";
    public string projectileKey { get; private set; } = "";
    public Vector3 offset { get; set; }

    /// <summary>Hits these; without damage only the events of the blow happen.</summary>
    public void Process_TargetHit(znCharacter owner, znAnimationEventParam param, znDamageInfo? damageInfo, List<znCharacter> targetList)
    {
    }
}

/// <summary>Pushes somebody away.</summary>
public sealed class znAIEventPush : znAIEventLoader
{
    public static void ProcessPush(znCharacter attacker, znCharacter? target, float time, float distance, bool moveRotation, bool allDirection)
    {
        if (target && znGameUtil.IsPushingTarget(target.info)) target.comMove.Pushing(attacker.position, time, distance, moveRotation, allDirection);
    }
}
