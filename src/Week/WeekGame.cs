namespace Wardens.Week;

/// <summary>How a battle went, as the player sees it on the clock.</summary>
public readonly record struct Outcome(bool IsWon, double Seconds);

/// <summary>The whole game without a window, signed in and at double speed.</summary>
public sealed class WeekGame : IDisposable
{
    /// <summary>Real seconds after which a battle that does not end counts as hung.</summary>
    const double Patience = 600;

    /// <summary>How many fights decide whether a battle is mostly won.</summary>
    const int Tries = 3;

    readonly DirectoryInfo _folder = Directory.CreateTempSubdirectory("wardens-week-");
    readonly App _app;

    /// <param name="content">The content folder.</param>
    /// <param name="seed">Games of the same seed go the same way.</param>
    /// <param name="save">The save to go on from; null begins a new game.</param>
    public WeekGame(string content, int seed, Arrival? save = null)
    {
        if (save is not null) Copy(save.Folder, _folder.FullName);
        _app = new App(new AppSetup { Content = content, Data = _folder.FullName, Start = save?.Time ?? new(2030, 1, 7, 18, 0, 0, TimeSpan.Zero), Zone = TimeZoneInfo.Utc });
        GameHost.BeginLocal(_app, GameSettings.Read(content), new Random(seed));
        znBattleSceneBase.isUnseen = true;
        // Makes the global object anew, which clears the state of the game before.
        znGlobalObject.getInstance();
        _app.LoadScene("LoginScene");
        _app.Run(static () => znGlobalObject.isLoadComplete, 60);
        znAccountManager.Instance.Login(znLoginType.Guest, () => znGlobalObject.getInstance().Run(znGlobalObject.getInstance().C_LoginReq()), _ => { });
        Showcase.ToLobby();
        _app.Step();
        Tidy();
        Player.ConfigData(znConfigType.AutoBattle, true, true);
        Player.ConfigData(znConfigType.SpeedX2, true, true);
        if (save is not null) return;
        znSetNicknamePacket.Request("Rowan", isCost: false);
        znGuideQuestTutorialPacket.Request();
    }

    public DateTimeOffset Time => _app.Time.GetUtcNow();

    /// <summary>Copies all that the player has into a folder.</summary>
    public void Save(string folder)
    {
        _app.Step();
        GameHost.Services.File!.Flush();
        Copy(_folder.FullName, folder);
    }

    /// <summary>Lets time pass in which the player does something else, here or elsewhere.</summary>
    public void Pass(double seconds) => _app.Step(seconds);

    /// <summary>Comes back after hours. The last minutes let the game notice a new day, for which it looks once a minute.</summary>
    public void Sleep(double hours)
    {
        _app.Step(TimeSpan.FromHours(hours).TotalSeconds);
        for (var i = 0; i < 3; i++) _app.Step(61);
    }

    /// <summary>Fights the battle that is set up, and returns to the lobby; null if the server refuses.</summary>
    /// <param name="begun">Called once all fighters are in their places.</param>
    public Outcome? Fight(Action? begun = null)
    {
        Tidy();
        if (!Showcase.StartBattle()) return null;
        begun?.Invoke();
        var start = _app.Clock.RealNow;
        // Leave a keep as soon as it is decided: completing it would report the win to the contest, and the next fight there would be harder.
        var isKeep = Player.battleInfo.IsBastionMasterStage;
        _app.Run(() => znBattleScene.battle is { isBattleComplete: true } || isKeep && Player.battleInfo.reason != znBattleEndReason.None, Patience);
        var (seconds, isWon) = (_app.Clock.RealNow - start, Player.battleInfo.reason == znBattleEndReason.Clear);
        znBattleExitPacket.Request(znBattleGuideType.None);
        _app.Run(() => _app.Scene.Name == "LobbyScene", 60);
        _app.Step();
        Tidy();
        return new(isWon, seconds);
    }

    /// <summary>Fights at any step of any stage, even if it is not open yet. True if it is won, in dungeons well enough to open the next step.</summary>
    public bool Wins(Place place)
    {
        var stage = Find<znDataInfoStage>(place.Stage)!;
        if (stage.IsMissionStage) Showcase.SetNextLamp(place.Step);
        var row = stage.IsMissionStage ? 0 : Showcase.OpenWay(stage, place.Step);
        Player.battleInfo.SetData(place.Stage, 0, place.Step, row);
        if (Clear() is { } before) before.grade = 0;
        var isWon = (Fight() ?? throw new InvalidOperationException($"{place} cannot be fought")).IsWon;
        return isWon && Clear() is null or { IsNextOpen: true };

        znContentsClearInfoParam? Clear() => stage switch
        {
            { IsContentsStage: true } => znLocalServer.Instance.db_contents.GetContentsClearInfo(Need<znDataInfoContents>(row)!.type, row, place.Step),
            { IsSubQuestStage: true } => znLocalServer.Instance.db_subquest.GetContentsClearInfo(Need<znDataInfoSubQuest>(row)!.type, row, place.Step),
            _ => null,
        };
    }

    /// <summary>Fights at a lamp, lit or not, against foes whose levels are changed.</summary>
    public Outcome Fight(int lamp, Func<int, int> level)
    {
        Player.stageClearInfo.clearIndex = Math.Max(Player.stageClearInfo.clearIndex, lamp);
        Showcase.SetNextLamp(lamp);
        Player.battleInfo.SetData(otherData.battleStageKey, 0, lamp, 0);
        return Fight(() =>
        {
            foreach (var foe in znCharacterManager.Instance.characterList.Where(actor => actor.info.data.teamType == znTeamType.Enemy))
            {
                foe.info.SetLevel(Math.Max(level(foe.info.level), 1));
                foe.info.Resurrect(1);
            }
        }) ?? throw new InvalidOperationException($"lamp {lamp} cannot be fought");
    }

    /// <summary>The highest number from low to high at which most fights at a lamp are won. <paramref name="level"/> gives a foe's level from his own and the number.</summary>
    public int MostBeaten(int lamp, int low, int high, Func<int, int, int> level)
    {
        while (low < high)
        {
            var middle = (int)Math.Ceiling((low + high) / 2.0);
            if (Enumerable.Range(0, Tries).Count(_ => Fight(lamp, own => level(own, middle)).IsWon) * 2 > Tries) low = middle;
            else high = middle - 1;
        }
        return low;
    }

    /// <summary>Closes all windows that the game has opened.</summary>
    public void Tidy()
    {
        if (znTutorialManager.Instance.current is { } lesson) znTutorialManager.Instance.EndTutorial(lesson);
        Ui.reservationPopupUI.Clear();
        Ui.reservationUI.Clear();
        Ui.AllClosePopup();
    }

    public void Dispose()
    {
        znBattleSceneBase.isUnseen = false;
        _app.Dispose();
        _folder.Delete(recursive: true);
    }

    /// <summary>Copies the save and the preferences, but no served tables: those may have changed since.</summary>
    static void Copy(string from, string to)
    {
        Directory.CreateDirectory(to);
        foreach (var file in (string[])[.. Directory.EnumerateFiles(from, "game.*"), .. Directory.EnumerateFiles(from, "preferences.*")])
            File.Copy(file, Path.Combine(to, Path.GetFileName(file)));
    }
}
