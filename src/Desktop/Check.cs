namespace Wardens.Desktop;

/// <summary>Reads all content as the game does and names each fault.</summary>
static class Check
{
    public static int Run()
    {
        var faults = 0;
        Log.Written += line => faults += line.Level == LogLevel.Info ? 0 : 1;
        using var app = Setup.NewGame(Path.Combine(Path.GetTempPath(), "wardens-check"));
        if (app is null) return 1;
        Setup.LoadTexts(app, "ENG");
        app.Assets.Check();
        Console.WriteLine(faults == 0 ? "the content is sound" : $"{faults} faults in the content");
        return faults == 0 ? 0 : 1;
    }
}
