using System.ComponentModel;
using System.Diagnostics;

namespace Wardens.Desktop;

/// <summary>Where the game finds its content and keeps what belongs to the player, and the services that it runs with.</summary>
static class Setup
{
    public static string Content { get; } = FindContent();

    public static string PlayerFolder =>
        Path.Combine(Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.DoNotVerify), "Wardens");

    /// <summary>An app that can show the game's layouts.</summary>
    /// <param name="start">The moment at which it begins; now unless given.</param>
    public static App NewApp(string data, DateTimeOffset? start = null)
    {
        LayoutReader.RegisterComponents(typeof(GameHost).Assembly);
        return new App(new AppSetup { Content = Content, Data = data, Start = start ?? DateTimeOffset.UtcNow });
    }

    /// <summary>Makes an app and begins a game on it; null when the player's data cannot be opened.</summary>
    public static App? NewGame(string data, DateTimeOffset? start = null)
    {
        var app = NewApp(data, start);
        if (Begin(app) is not { } error) return app;
        Log.Error(error);
        app.Dispose();
        return null;
    }

    /// <summary>Begins a game on an app; answers why it cannot.</summary>
    public static string? Begin(App app, bool isForMakers = false) =>
        GameHost.BeginLocal(app, GameSettings.Read(Content) with { IsForMakers = isForMakers }, showReminder: ShowReminder);

    /// <summary>Shows a note on a desktop that has a command for it.</summary>
    static void ShowReminder(Reminder reminder)
    {
        try
        {
            using var shown = Process.Start("notify-send", ["--app-name=Wardens", "--", reminder.Title, reminder.Text]);
        }
        catch (Win32Exception)
        {
            Log.Print(LogLevel.Info, $"{reminder.Title}: {reminder.Text}");
        }
    }

    /// <summary>Lets layouts show their words without a start of the game.</summary>
    public static void LoadTexts(App app, string language)
    {
        znRegionConfig.LANGUAGE_TYPE = Enum.Parse<znE_LANGUAGE_TYPE>(language);
        znGameText.LoadJsonStartText();
        app.Run(() => znGameText.loadComplete);
        znGameText.LoadJsonText();
        app.Run(() => znGameText.loadComplete);
    }

    /// <summary>Beside the program where the game is installed, above it in a checkout.</summary>
    static string FindContent()
    {
        for (var folder = new DirectoryInfo(AppContext.BaseDirectory); folder is not null; folder = folder.Parent)
            if (File.Exists(Path.Combine(folder.FullName, "content", "settings.json"))) return Path.Combine(folder.FullName, "content");
        throw new DirectoryNotFoundException($"no folder 'content' at or above {AppContext.BaseDirectory}");
    }
}
