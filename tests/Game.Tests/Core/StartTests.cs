/*
 * Starts whole games on a player folder and checks what the player sees, what is logged and which
 * data ends up loaded. Many tests run one game, dispose it, change something on disk and run a
 * second on the same folder, so the second can only build on what the first left there. Serve
 * publishes game data under a chosen version; games read it through a file address or, in one
 * test, over HTTP from Answer. That test and Answer run side by side and talk through the two
 * volatile flags.
 */
using System.Net;
using System.Net.Sockets;
using System.Text.Json.Nodes;
using Wardens.Services;

namespace Wardens.Game.Tests;

public sealed class StartTests : FolderTest
{
    string Player => Path.Combine(Folder, "player");

    /// <summary>
    /// Serve writes here. Games read it as a file address, or Answer maps request paths onto it.
    /// </summary>
    string Served => Path.Combine(Folder, "server");

    /// <summary>Whether the web server answers only requests for the list of servers, and whether the game waits for any other answer.</summary>
    volatile bool _isSilent, _isWaitedFor;

    [Fact]
    public void The_game_starts_on_an_empty_folder_and_downloads_nothing_twice()
    {
        string version;
        // The block disposes the first game before its files are changed and before another game
        // opens the same folder.
        using (var first = new TestGame(Player).Started())
        {
            Assert.Equal([], first.Lines);
            Assert.Equal("LoginScene", first.App.Scene.Name);
            Assert.True(znDataInfoManager.Instance._loaded);
            Assert.Equal(new DateTime(2030, 1, 5, 20, 0, 0), znGameUtil.GetServerTime(), TimeSpan.FromSeconds(5));
            // Copied to a local because the manager is reached through a static instance, which
            // the second game loads anew.
            version = znDataInfoManager.Instance._data_version;
            first.App.Run(() => first.App.Scene.Find("UILogoPanel") is null);
        }
        // A second download of this file would fail now.
        File.Delete(Directory.GetFiles(Path.Combine(Player, "content-server"), "GameData.byte", SearchOption.AllDirectories).Single());
        using var second = new TestGame(Player).Started();
        Assert.Equal([], second.Lines);
        Assert.Equal(version, znDataInfoManager.Instance._data_version);
    }

    [Fact]
    public void The_game_starts_and_signs_in_even_if_the_machine_keeps_falling_asleep()
    {
        using var game = new TestGame(Player);
        Sleep(() => znGlobalObject.isLoadComplete);
        PlayerGame.SignIn(game.App, "guest", lamps: 0);
        znGlobalObject.getInstance().Run(znGlobalObject.getInstance().C_LoginReq());
        Sleep(() => game.App.Scene.Name == "LobbyScene");
        Assert.Equal([], game.Lines);

        // Each frame moves the clock on by 60 at once, so any time limit counted in game time can
        // run out between two frames. The cap of 300 frames ends the test even if the condition
        // never comes true.
        void Sleep(Func<bool> until)
        {
            for (var frame = 0; frame < 300 && !until(); frame++) game.App.Step(60);
        }
    }

    [Fact]
    public void A_new_game_in_the_same_process_keeps_no_state_of_the_last_one()
    {
        using (var first = new TestGame(Player).Started())
        {
            Ui.CreatePopup("UINoticePanel");
            first.App.Run(() => znUINotice.isOpen);
            // Shows that the static value really was set; otherwise the comparison with zero below
            // would prove nothing.
            Assert.True(otherData.playerMaxLevel > 0);
        }
        // Not started on purpose: creating the game must already reset the static state, and a
        // start would fill the maximum level again from the game data.
        using var second = new TestGame(Player);
        Assert.Equal((false, 0), (znUINotice.isOpen, otherData.playerMaxLevel));
    }

    [Theory]
    [InlineData("TWN", "別讓燈籠熄了。")]
    [InlineData("ENG", "Keep the lanterns lit.")]
    public void A_chosen_language_takes_effect_at_the_next_login(string language, string motto)
    {
        using var game = new TestGame(Player).Started();
        znRegionConfig.SetLocalLanguage(language);
        // The new language is only stored so far; loading the login scene again is what applies
        // it.
        znSceneLoader.LoadLoginScene();
        game.Started();
        Assert.Contains(game.App.Scene.Find("UILogin")!.GetAll<Text>(), text => text.Value == motto);
        // DEU can be stored, but LanguageInit must not adopt it.
        znRegionConfig.SetLocalLanguage("DEU");
        znRegionConfig.LanguageInit();
        Assert.NotEqual(znE_LANGUAGE_TYPE.DEU, znRegionConfig.LANGUAGE_TYPE);
    }

    /// <summary>
    /// Both Chinese regions lead to TWN, while Korean has no relative among the languages and falls
    /// back to ENG.
    /// </summary>
    [Theory]
    [InlineData("en", "GB", znE_LANGUAGE_TYPE.ENG)]
    [InlineData("ko", "KR", znE_LANGUAGE_TYPE.ENG)]
    [InlineData("zh", "HK", znE_LANGUAGE_TYPE.TWN)]
    [InlineData("zh", "CN", znE_LANGUAGE_TYPE.TWN)]
    public void An_unsupported_system_language_is_replaced_by_a_related_one_or_English(string language, string region, znE_LANGUAGE_TYPE expected)
    {
        using var game = new TestGame(Player);
        Assert.Equal(expected, znRegionConfig.LanguageFor(language, region));
    }

    [Fact]
    public void A_start_without_a_connection_can_be_tried_again()
    {
        using var game = new TestGame(Player);
        ((Web)game.Services.Web).Conduct.Refusal = "the line is cut";
        // First failure: the connection is refused outright, so the message comes from the error.
        game.App.Run(() => game.Box.Length > 0);
        Assert.Equal(znGameText.GetText("GT_Start_Failed"), game.Box);

        ((Web)game.Services.Web).Conduct.Silent = true;
        game.Press("BTN_OK");
        // The old message must be gone, or the wait below would end at once on the text of the
        // first failure.
        Assert.Equal("", game.Box);
        // A silent server raises no error, so here the game has to give up waiting by itself,
        // within the limit of 60.
        game.App.Run(() => game.Box.Length > 0, limit: 60);

        (((Web)game.Services.Web).Conduct.Refusal, ((Web)game.Services.Web).Conduct.Silent) = (null, false);
        game.Press("BTN_OK");
        game.Started();
        // Both failed tries stop at the same step and may log the same line, hence Distinct.
        Assert.Equal(["The start does not get past this step: list of servers"], game.Lines.Distinct());
    }

    [Fact]
    public void Damaged_files_and_settings_are_logged_and_replaced()
    {
        using (var first = new TestGame(Player).Started())
        {
            znRegionConfig.SetLocalLanguage("TWN");
            znSecurePrefs.Set("GoogleIdToken", "token");
            znSecurePrefs.Set("VolumeBGM", 0.5f);
            Assert.True(znSecurePrefs.Get("GoogleIdToken", out var token) && token == "token");
        }
        var preferences = JsonNode.Parse(File.ReadAllText(Path.Combine(Player, "preferences.json")))!;
        Assert.NotEqual(znSecurePrefs.EncodeTripleDES("token"), $"{preferences[znSecurePrefs.EncodeMD5("GoogleIdToken")]}");
        // Settings are stored under the MD5 form of their names, so the test must encode a name to
        // find its entry. The file stays valid JSON and only these two values are damaged;
        // VolumeBGM is left alone to show that its neighbours survive.
        foreach (var name in (string[])["Language", "GoogleIdToken"]) preferences[znSecurePrefs.EncodeMD5(name)] = "AAAA";
        File.WriteAllText(Path.Combine(Player, "preferences.json"), preferences.ToJsonString());
        File.WriteAllText(Path.Combine(Player, "TextNo.json"), "rubbish");
        // One wrong bit alone: most of the data still looks right.
        var data = File.ReadAllBytes(Path.Combine(Player, "GameData.byte"));
        // Flips the lowest bit of the middle byte: 0x40 would become 0x41.
        data[data.Length / 2] ^= 1;
        File.WriteAllBytes(Path.Combine(Player, "GameData.byte"), data);

        using var second = new TestGame(Player).Started();
        Assert.True(znDataInfoManager.Instance._loaded);
        Assert.False(znSecurePrefs.Get("GoogleIdToken", out _));
        Assert.Equal(0.5f, znSoundManager.Instance.GetBGMVolume());
        // Only the part before the first colon is compared, in sorted order. The rubbish in
        // TextNo.json adds no line of its own.
        Assert.Equal(["Game data that cannot be deciphered", "The stored value of GoogleIdToken is damaged and counts as missing",
            "The stored value of Language is damaged and counts as missing"],
            second.Lines.Select(line => line.Split(':')[0]).Order());
    }

    [Fact]
    public void New_game_data_leads_back_to_the_login_and_broken_data_is_never_kept()
    {
        using var game = new TestGame(Player, new Uri(Served).AbsoluteUri);
        // Must come before Started, since the start reads this data.
        Serve("1", new GameData().Constant("PlayerMaxLevel", 60).Text);
        game.Started();
        Assert.Equal("", CheckForNewData());

        Serve("2", new GameData().Constant("PlayerMaxLevel", 70).Text);
        Assert.Equal(znGameText.GetText("GT_NAK_Error_DataVersion"), CheckForNewData());
        game.Press("BTN_OK");
        game.Started();
        Assert.Equal(70, otherData.playerMaxLevel);

        // Version 3 lacks a whole sheet, so the game refuses it and stays with level 70 and
        // version 2.
        Serve("3", new GameData().Without(znDataInfoType.Skill).Text);
        znSceneLoader.LoadLoginScene();
        game.App.Step();
        game.Started();
        Assert.Equal(znGameText.GetText("GT_Data_Kept"), game.Box);
        Assert.Equal((70, "2"), (otherData.playerMaxLevel, znDataInfoManager.Instance._data_version));
        Assert.Contains("Error SheetName data! : Skill", game.Lines);

        game.Press("BTN_OK");
        // The server still offers version 3, but a version that was refused is not announced
        // again. Only version 4 below is.
        Assert.Equal("", CheckForNewData());

        Serve("4", new GameData().Constant("PlayerMaxLevel", 80).Text);
        Assert.NotEqual("", CheckForNewData());
        game.Press("BTN_OK");
        game.Started();
        Assert.Equal(80, otherData.playerMaxLevel);

        // Moves the clock on by 31 before asking for the version, then gives the answer ten frames
        // to arrive. Returns the text of the message box, which is empty if nothing new was found.
        string CheckForNewData()
        {
            game.App.Step(31);
            game.App.Step();
            znAddressables.CheckDataVersion();
            for (var i = 0; i < 10; i++) game.App.Step();
            return game.Box;
        }
    }

    [Fact]
    public void An_outdated_game_tells_the_player_and_quits()
    {
        // The first game only creates the database; the version written into it is what the next
        // game meets.
        using (var first = new TestGame(Player).Started()) first.Services.Database("login").Set(["Version"], "\"1.1\"");
        using var game = new TestGame(Player);
        game.App.Run(() => game.Box == znGameText.GetText("GT_Client_Update_Necessary"));
        // No button is pressed: the game ends by itself after the message, without having finished
        // loading.
        game.App.Run(() => game.App.IsEnding);
        Assert.False(znGlobalObject.isLoadComplete);
    }

    [Fact]
    public void The_game_starts_despite_broken_texts_broken_lists_and_broken_new_data()
    {
        var server = new Uri(Served).AbsoluteUri;
        Serve("1", new GameData().List("DungeonRewardInfo", new { Param1 = "Nowhere" }).Text);
        // Comes after Serve, which builds the folder these files lie in. A lone bracket is not
        // valid JSON.
        foreach (var texts in Directory.GetFiles(Served, "GameEventText_*.json", SearchOption.AllDirectories)) File.WriteAllText(texts, "[");
        using (var first = new TestGame(Player, server).Started())
        {
            Assert.True(znGameText.loadComplete);
            Assert.Contains(first.Lines, line => line.StartsWith($"Error : {znErrorLog.ERROR_OTHER_DATA_LIST}", StringComparison.Ordinal));
            Assert.Equal("", first.Box);
        }

        // The document is broken while its version number is readable, so the game sees an update,
        // fails to load it and keeps version 1.
        Serve("2", "{");
        using var game = new TestGame(Player, server).Started();
        Assert.Equal((znGameText.GetText("GT_Data_Kept"), "1"), (game.Box, znDataInfoManager.Instance._data_version));
    }

    [Fact]
    public void The_game_starts_with_its_downloaded_content_when_the_web_server_stops_answering()
    {
        using var listener = new HttpListener();
        // Port 0 lets the system pick a free port. The number is read while the probe holds it,
        // and the block releases it before the listener starts.
        using (var probe = new TcpListener(IPAddress.Loopback, 0))
        {
            probe.Start();
            listener.Prefixes.Add($"http://localhost:{((IPEndPoint)probe.LocalEndpoint).Port}/");
        }
        listener.Start();
        // Not awaited, because it has to answer while the test steps the game. It ends once the
        // listener is disposed.
        _ = Answer(listener);
        using var game = new TestGame(Player, listener.Prefixes.Single());
        Serve("web", new GameData().Text);
        Start();
        _isSilent = true;
        znSceneLoader.LoadLoginScene();
        game.App.Step();
        Start();

        // Real answers take real time, so the game's clock runs slowly, except while the server leaves it without an answer.
        void Start()
        {
            // The condition itself advances the game, one step per check. Running out of the 20
            // real seconds does not throw; the assertion below then fails and shows the state
            // reached.
            SpinWait.SpinUntil(() =>
            {
                game.App.Step(_isWaitedFor ? 0.05 : 0.001);
                return znGlobalObject.isLoadComplete || game.Box.Length > 0;
            }, TimeSpan.FromSeconds(20));
            Assert.Equal((true, "web", ""), (znGlobalObject.isLoadComplete, znDataInfoManager.Instance._data_version, game.Box));
        }
    }

    async Task Answer(HttpListener listener)
    {
        while (listener.IsListening)
        {
            var context = await listener.GetContextAsync();
            var path = Served + context.Request.Url!.AbsolutePath;
            // Assigns and tests in one go. A held request is skipped without closing its response,
            // so the client waits; a request for ServerConnect.json sets the flag back to false.
            if (_isWaitedFor = _isSilent && !path.EndsWith("ServerConnect.json", StringComparison.Ordinal)) continue;
            if (File.Exists(path)) await context.Response.OutputStream.WriteAsync(File.ReadAllBytes(path));
            else context.Response.StatusCode = 404;
            context.Response.Close();
        }
    }

    /// <summary>Puts game data on the content server.</summary>
    void Serve(string version, string document)
    {
        ContentServer.Build(GameHost.Version, Served);
        // The game data text carries DataNo 7, which is swapped for the wanted version. A document
        // without that entry, such as a lone brace, is encrypted as it is.
        File.WriteAllBytes(Path.Combine(Served, GameHost.Version, "Data", "GameData.byte"),
            znCryptoHelper.Encrypt(document.Replace("\"DataNo\":\"7\"", $"\"DataNo\":\"{version}\"")));
        // The version also stands in a small file of its own; for "2" it holds {"DataNo":"2"}.
        File.WriteAllBytes(Path.Combine(Served, GameHost.Version, "Data", "DataNo.byte"), znCryptoHelper.Encrypt($$"""{"DataNo":"{{version}}"}"""));
    }
}
