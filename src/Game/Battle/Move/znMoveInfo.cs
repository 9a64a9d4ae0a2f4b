namespace Wardens.Game;

/// <summary>Why an actor moves: by himself, or because he was pushed or thrown.</summary>
public enum znMoveType { None, ToTarget, ToPosition, Pushing, Throw }

/// <summary>How an action moves its actor.</summary>
public sealed class znMoveData
{
    public znMoveType moveType { get; set; } = znMoveType.ToTarget;
    public float speed { get; set; }

    /// <summary>As fast as the character's stat says, not as the number here.</summary>
    public bool isDataSpeed { get; set; } = true;
}

/// <summary>One movement of one actor.</summary>
public readonly record struct znMoveInfo(znMoveType type, float speed)
{
    public znCharacter? target { get; init; }
    public Vector3 toPosition { get; init; }

    /// <summary>A pushed actor keeps facing the one who pushed him.</summary>
    public bool moveRotation { get; init; }

    /// <summary>How steeply an actor is thrown, in degrees, and how often he bounces.</summary>
    public float angle { get; init; }
    public int bound { get; init; }
}
