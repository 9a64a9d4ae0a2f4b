namespace Wardens.Desktop;

/// <summary>Reads all content as the game does and names each fault.</summary>
static class Check
{
    public static int Run()
    {
        var (faults, isWhole) = (0, false);
        Log.Written += line => faults += line.Level == LogLevel.Info ? 0 : 1;
        var player = Directory.CreateTempSubdirectory("wardens-");
        try
        {
            isWhole = Read(player.FullName);
        }
        finally
        {
            player.Delete(recursive: true);
        }
        Console.WriteLine(faults == 0 ? "the content is sound"
            : $"{faults} fault{(faults == 1 ? "" : "s")} in the content{(isWhole ? "" : "; it has stopped there, and others may wait behind")}");
        return faults == 0 ? 0 : 1;
    }

    /// <summary>Begins a game for a new player and checks the content. Returns whether it got to the end.</summary>
    static bool Read(string player)
    {
        using var app = Setup.NewGame(player);
        if (app is null) return false;
        // No server tells the time here. Without a time, all rows with dates would be out of season and not joined to their groups.
        DataHost.Now = DataHost.Now with { ServerTime = () => app.Time.GetUtcNow().DateTime };
        var wrong = GameContent.Check(Setup.Content, PictureNames.In(app.Assets));
        foreach (var fault in wrong) Log.Error($"{fault}");
        // The other checks would only report what follows from these faults.
        if (wrong.Count > 0)
        {
            app.Assets.Check();
            return false;
        }
        foreach (var fault in (string[])[.. PictureNames.FindMissing(app.Assets), .. ScriptCheck.Run(), .. RoadCheck.Run(), .. WardenCheck.Run(),
            .. QuestCheck.Run(), .. ShortCutCheck.Run(), .. PrizeCheck.Run()])
            Log.Error(fault);
        ContentDryRun.Run(app);
        return true;
    }
}
