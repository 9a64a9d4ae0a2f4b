namespace Wardens.Desktop;

/// <summary>Reads all content as the game does and names each fault.</summary>
static class Check
{
    /// <summary>While this file exists, missing pictures are only counted.</summary>
    const string Undrawn = "undrawn";

    public static int Run(bool listMissing = false)
    {
        var faults = 0;
        Log.Written += line => faults += line.Level == LogLevel.Info ? 0 : 1;
        var player = Directory.CreateTempSubdirectory("wardens-");
        try
        {
            Read(player.FullName, listMissing);
        }
        finally
        {
            player.Delete(recursive: true);
        }
        Console.WriteLine(faults == 0 ? "the content is sound" : $"{faults} faults in the content");
        return faults == 0 ? 0 : 1;
    }

    /// <summary>Begins a game for a player who has nothing yet.</summary>
    static void Read(string player, bool listMissing)
    {
        using var app = Setup.NewGame(player);
        if (app is null) return;
        // No server tells the time here, and rows out of season are not joined.
        DataHost.Now = DataHost.Now with { ServerTime = () => app.Time.GetUtcNow().DateTime };
        var wrong = GameContent.Check(Setup.Content);
        foreach (var fault in wrong) Log.Error($"{fault}");
        if (wrong.Count == 0)
        {
            CheckPictures(app.Assets, listMissing);
            foreach (var fault in ScriptCheck.Run().Concat(RoadCheck.Run())) Log.Error(fault);
        }
        ContentTrial.Run(app);
    }

    static void CheckPictures(Assets assets, bool list)
    {
        var missing = PictureNames.All().Where(address => !assets.Has(address)).Order(StringComparer.Ordinal).ToList();
        if (!assets.Has(Undrawn)) missing.ForEach(address => Log.Error($"the tables ask for the picture {address}"));
        else if (missing.Count == 0) Log.Error($"all pictures are drawn: delete {assets.PathOf(Undrawn)}, so that a missing one is a fault from now on");
        else Console.WriteLine(list ? string.Join('\n', missing) : $"{missing.Count} pictures are not drawn yet: ./wardens check --missing lists them");
    }
}
