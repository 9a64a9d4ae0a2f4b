namespace Wardens.Game;

public static partial class znGameUtil
{
    /// <summary>Where a place of the world stands on the screen.</summary>
    public static Vector2 GetScreenPos(Vector3 pos) => znGameCamera.camera ? znGameCamera.camera.ToScreen(pos) : default;
}
