namespace Wardens.Game;

public sealed partial class znGameCamera
{
    const string CameraShake = "CameraShake";

    /// <summary>The player wants the picture to stand still.</summary>
    public static bool shakeOff
    {
        get
        {
            var stored = false;
            znSecurePrefs.Get(CameraShake, ref stored);
            return stored;
        }
    }

    public static void SetCameraShake(bool off) => znSecurePrefs.Set(CameraShake, off);
}
