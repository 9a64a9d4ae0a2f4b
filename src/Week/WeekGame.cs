namespace Wardens.Week;

/// <summary>How a battle went, as the player sees it on the clock.</summary>
public readonly record struct Outcome(bool IsWon, double Seconds);

/// <summary>The whole game without a window, signed in and at double speed.</summary>
public sealed class WeekGame : IDisposable
{
    /// <summary>Real seconds after which a battle that nobody ends counts as hung.</summary>
    const double Patience = 600;

    /// <summary>How often a battle is tried to learn who mostly wins it.</summary>
    const int Tries = 3;

    readonly DirectoryInfo _folder = Directory.CreateTempSubdirectory("wardens-week-");
    readonly App _app;

    /// <param name="content">The content folder.</param>
    /// <param name="seed">Games of the same seed go the same way.</param>
    public WeekGame(string content, int seed)
    {
        _app = new App(new AppSetup { Content = content, Data = _folder.FullName, Start = new DateTimeOffset(2030, 1, 7, 18, 0, 0, TimeSpan.Zero), Zone = TimeZoneInfo.Utc });
        GameHost.BeginLocal(_app, GameSettings.Read(content), new Random(seed));
        znBattleSceneBase.isUnseen = true;
        // What it knows is of the game before.
        znGlobalObject.getInstance();
        _app.LoadScene("LoginScene");
        _app.Run(static () => znGlobalObject.isLoadComplete, 60);
        znAccountManager.Instance.Login(znLoginType.Guest, () => znGlobalObject.getInstance().Run(znGlobalObject.getInstance().C_LoginReq()), _ => { });
        Showcase.ToLobby();
        _app.Step();
        Tidy();
        znSetNicknamePacket.Request("Rowan", isCost: false);
        znGuideQuestTutorialPacket.Request();
        Player.ConfigData(znConfigType.AutoBattle, true, true);
        Player.ConfigData(znConfigType.SpeedX2, true, true);
    }

    /// <summary>Lets time pass in which the player does something else, here or elsewhere.</summary>
    public void Pass(double seconds) => _app.Step(seconds);

    /// <summary>Comes back after hours: what a new day brings is looked for once a minute.</summary>
    public void Sleep(double hours)
    {
        _app.Step(TimeSpan.FromHours(hours).TotalSeconds);
        for (var i = 0; i < 3; i++) _app.Step(61);
    }

    /// <summary>Fights what is ready, up to the lobby behind it; none when the server refuses.</summary>
    /// <param name="begun">Runs once everybody has taken his place.</param>
    public Outcome? Fight(Action? begun = null)
    {
        Tidy();
        if (!Showcase.SetOut()) return null;
        begun?.Invoke();
        var start = _app.Clock.RealNow;
        _app.Run(static () => znBattleScene.battle is { isBattleComplete: true }, Patience);
        var (seconds, isWon) = (_app.Clock.RealNow - start, Player.battleInfo.reason == znBattleEndReason.Clear);
        znBattleExitPacket.Request(znBattleGuideType.None);
        _app.Run(() => _app.Scene.Name == "LobbyScene", 60);
        _app.Step();
        Tidy();
        return new(isWon, seconds);
    }

    /// <summary>Fights at a lamp, lit or not, against foes whose levels are changed.</summary>
    public Outcome Fight(int lamp, Func<int, int> level)
    {
        Player.stageClearInfo.clearIndex = Math.Max(Player.stageClearInfo.clearIndex, lamp);
        Showcase.StandBefore(lamp);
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

    /// <summary>The highest number from low to high with which most fights at a lamp are won, when it sets the foes' levels by their own.</summary>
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

    /// <summary>Closes whatever the game wanted to show.</summary>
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
}
