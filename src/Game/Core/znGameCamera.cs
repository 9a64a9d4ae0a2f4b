namespace Wardens.Game;

/// <summary>The camera that looks at the world of the lobby or of a battle.</summary>
public sealed partial class znGameCamera : Component
{
    /// <summary>None where there is no such world.</summary>
    public static Camera? camera { get; private set; }

    protected override void Created() => camera = Node.Get<Camera>();

    protected override void Destroyed() => camera = null;
}
