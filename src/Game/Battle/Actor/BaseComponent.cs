namespace Wardens.Game;

/// <summary>One of the parts from which an actor is joined: each has one subject and finds the others through the actor.</summary>
public abstract class BaseComponent : Component
{
    /// <summary>The actor that it belongs to.</summary>
    public znCharacter character => field ??= Node.Get<znCharacter>()!;
}
