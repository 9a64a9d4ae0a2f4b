namespace Wardens.Game;

/// <summary>Reminds the player of the game while he is away, unless he does not want it.</summary>
public static class znLocalNotification
{
    const string PushNotification = "PushNotification";

    public static bool isPushOFF
    {
        get
        {
            var stored = false;
            znSecurePrefs.Get(PushNotification, ref stored);
            return stored;
        }
    }

    public static void SetPush(bool off) => znSecurePrefs.Set(PushNotification, off);
}
