namespace Wardens.Desktop;

/// <summary>Where the game finds its content and keeps what belongs to the player.</summary>
static class Setup
{
    public static string Content { get; } = FindContent();

    public static string PlayerFolder =>
        Path.Combine(Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.Create), "Wardens");

    public static App NewApp(string data)
    {
        LayoutReader.Know(typeof(Setup).Assembly);
        return new App(new AppSetup { Content = Content, Data = data });
    }

    /// <summary>Beside the program where the game is installed, above it in a checkout.</summary>
    static string FindContent()
    {
        for (var folder = new DirectoryInfo(AppContext.BaseDirectory); folder is not null; folder = folder.Parent)
            if (Directory.Exists(Path.Combine(folder.FullName, "content"))) return Path.Combine(folder.FullName, "content");
        throw new DirectoryNotFoundException($"no folder 'content' at or above {AppContext.BaseDirectory}");
    }
}
