/*
 * Keeps the chosen frame rate in the secure prefs and sets it on the clock. Saving and loading
 * both go through Apply, which turns any value other than 30 or 100 into 60.
 */
namespace Wardens.Game;

/// <summary>The frame rate that the player chose.</summary>
public static class znFrameManager
{
    public const int gameDefaultFrameRate = 60, gameLowFrameRate = 30, gameInfiniteFrameRate = 100;

    const string Key = "FrameRate";

    public static void Init() => LoadFrameRate();

    public static void SaveFrameRate(int value)
    {
        Apply(value);
        znSecurePrefs.Set(Key, value);
    }

    public static int LoadFrameRate() => Apply(znSecurePrefs.Get(Key, gameDefaultFrameRate));

    static int Apply(int value) => App.Current.Clock.TargetRate = value is gameLowFrameRate or gameInfiniteFrameRate ? value : gameDefaultFrameRate;
}
