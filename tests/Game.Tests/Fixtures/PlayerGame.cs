using Wardens.Services;

namespace Wardens.Game.Tests;

/// <summary>A game that has just signed a player in: databases and clock, but no scenes.</summary>
sealed class PlayerGame : IDisposable
{
    readonly HostsBefore _before = new();

    /// <param name="folder">Where the player's files are kept.</param>
    /// <param name="start">The date.</param>
    /// <param name="data">The game data.</param>
    public PlayerGame(string folder, DateTime start, string data, string account = "guest")
    {
        App = new App(new AppSetup { Content = TestGame.Content, Data = folder, Start = new DateTimeOffset(start, TimeSpan.Zero), Zone = TimeZoneInfo.Utc });
        GameHost.BeginLocal(App, GameSettings.Read(TestGame.Content));
        Services = GameHost.Services;
        // Else the game would go back to the login for newer data.
        App.Files.Write("GameData.byte", []);
        App.Files.Write("DataNo.byte", znCryptoHelper.Encrypt("""{"DataNo":"7"}"""));
        znGlobalObject.getInstance();
        znVirtualServerManager.instance.InitTimeServer();
        App.Run(() => znVirtualServerManager.instance.INIT_TIME);
        Assert.True(znDataInfoManager.Instance.LoadData(data));
        znGameText.LoadJsonStartText();
        App.Run(() => znGameText.loadComplete);
        znFBManager.Instance.login.Init("login");
        Server.LoadGateway();
        App.Run(() => Server.db_gateway.isLoaded);
        SignIn(App, account);
    }

    public App App { get; }

    public GameServices Services { get; }

    /// <summary>The id under which the player's documents are stored.</summary>
    public string Id => znAccountManager.Instance.gameID;

    /// <summary>What the message box says; empty while none is shown.</summary>
    public string Box => App.Scene.Find("UIMessageBox") is { } box ? box.Find("Text")!.Get<Text>()!.Value : "";

    public static znGameDB Database => znFBManager.Instance.game;

    /// <summary>The documents as they are saved, one a line.</summary>
    public static string Documents => string.Join('\n', Enumerable.Range(0, (int)znDBType.Count).Select(type => SavedJson.Write(Server.GetDB((znDBType)type))));

    /// <summary>All data that the screens show about the player.</summary>
    public static string Seen => SavedJson.Write(new List<object>
    {
        znAccountManager.Instance.nickName, Player.GetTotalCombat(), Player.pcInfo.param, Player.leaderInfolist.ConvertAll(leader => leader.param), Player.levelSyncInfo,
        Player.itemInfoList.ConvertAll(item => item.param), Player.skillInfoList.ConvertAll(skill => skill.param),
        Player.specialWeaponInfoList.ConvertAll(weapon => weapon.param),
        Player.artifactInfo, Player.goodsInfo, Player.postList, Player.guideQuestInfo.key, Player.stageClearInfo,
        Player.runeInfoList.Select(rune => rune.param).OrderBy(rune => rune.uid).ToList(), Player.runeInventoryLevel,
        Player.isAttendance, Player.attendance, Player.attendPassInfo, Player.battlepass,
        Player.eventInfo.ConvertAll(info => info.param is znEventInfoParam_3 game ? (object)game : info.param.rewardList), Player.requestInfo, Player.rankingContentsInfo,
        Player.contentsInfoList, Player.subquestInfoList, Player.trialInfo, Player.storyInfoList, Player.battleDeck,
    });

    /// <summary>Saves all documents, so that <see cref="Unsaved"/> finds those that change afterwards.</summary>
    public static void SaveAll()
    {
        foreach (var document in Enum.GetValues<znDBType>().SkipLast(1)) Server.GetDB(document).Save();
        Server.Save();
    }

    /// <summary>The documents whose latest changes would be lost in a power cut.</summary>
    public static List<znDBType> Unsaved(App app)
    {
        var documents = Enumerable.Range(0, (int)znDBType.Count).Select(type => Server.GetDB((znDBType)type)).ToList();
        var (now, stored) = (documents.ConvertAll(Text), new List<string>());
        foreach (var document in documents) Database.reference.Get(document.Place, found => stored.Add(Text(SavedJson.Read(found.Value!, document.GetType()))));
        app.Run(() => stored.Count == documents.Count);
        return [.. documents.Where((_, i) => now[i] != stored[i]).Select(document => document.type)];

        static string Text(object document)
        {
            if (document is not znDB_Battle battle) return SavedJson.Write(document);
            // A battle that is still being fought does not count: nothing of it is the player's yet.
            return $"{battle.isTutorialBattle} {battle.isFirst}";
        }
    }

    /// <summary>Reads and prepares the documents, and waits until they are saved.</summary>
    public PlayerGame Loaded()
    {
        Server.Load();
        App.Run(() => Server.posComplete);
        Pass(TimeSpan.FromSeconds(2));
        return this;
    }

    /// <summary>Lets time pass in one frame, as when the machine has slept, and then finishes pending saves.</summary>
    public void Pass(TimeSpan time)
    {
        App.Step(time.TotalSeconds);
        for (var frame = 0; frame < 3; frame++) App.Step();
    }

    /// <summary>Writes to the game database directly, without the game.</summary>
    public void Store(string? json, params string[] path)
    {
        Database.reference.Set(path, json);
        Database.reference.Flush();
    }

    /// <summary>The value at a path of the game database.</summary>
    public string? Stored(params string[] path)
    {
        Answer<string>? answer = null;
        Database.reference.Get(path, found => answer = found);
        App.Run(() => answer is not null);
        return answer!.Value.Value;
    }

    public void Dispose()
    {
        App.Dispose();
        _before.Dispose();
    }

    /// <summary>Opens the databases of an account, as the login does; true for a new account, which it creates.</summary>
    /// <param name="lamps">How many lamps a new player has lit, with the first battle behind him; null if that is still to come.</param>
    public static bool SignIn(App app, string account, int? lamps = null)
    {
        (bool IsThere, string? Json) known = default;
        znFBManager.Instance.login.GetValue(json => known = (true, json), znLoginDB.UserNode, account);
        app.Run(() => known.IsThere);
        if (known.Json is null)
        {
            Server.db_gateway.NewUser(znAccountManager.Instance.data = new() { accountID = account, gameID = $"{account}/1", loginType = znLoginType.Guest });
            if (lamps is null) return true;
            Database.reference.Set(["DB_Battle", znAccountManager.Instance.gameID, nameof(znDB_Battle.isTutorialBattle)], SavedJson.Write(false));
            Database.reference.Set(["DB_WorldMap", znAccountManager.Instance.gameID, nameof(znDB_WorldMap.stageClearInfo)],
                SavedJson.Write(new znWorldClearInfoParam { clearIndex = lamps.Value }));
            return true;
        }
        Server.db_gateway.InitGameDB((znAccountManager.Instance.data = SavedJson.Read<znAccountData>(known.Json)).gatewayIndex);
        return false;
    }
}
