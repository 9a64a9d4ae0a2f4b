/*
 * Checks how the game deals with its databases: which versions may connect, which database a new
 * player gets, what happens when reads fail, and what the title says about the login data. Play
 * opens a game on the test's Folder at a fixed date, so a second call finds what the first has
 * stored. Faults and server states are set on the game's Services while it runs.
 */
namespace Wardens.Game.Tests;

public sealed class DatabaseTests : FolderTest
{
    /// <summary>
    /// Parts are compared as numbers, so 1.10.0 is newer than 1.9.9. A version with fewer parts
    /// than the oldest one allowed, such as 1.2 against 1.2.0, is refused, and so is one with a
    /// part that is no number. An empty oldest version admits the player.
    /// </summary>
    [Theory]
    [InlineData("1.2.0", "1.1.5", true)]
    [InlineData("1.10.0", "1.9.9", true)]
    [InlineData("1.1.4", "1.1.5", false)]
    [InlineData("0.9.9", "1.0.0", false)]
    [InlineData("1.2", "1.2.0", false)]
    [InlineData("1.x", "1.0", false)]
    [InlineData("1.0", "", true)]
    public void Versions_are_compared_by_their_first_different_number(string version, string oldest, bool isNewEnough) =>
        Assert.Equal(isNewEnough, znLoginDB.IsNewEnough(version, oldest));

    [Fact]
    public void New_players_are_assigned_to_the_emptiest_database_for_good()
    {
        using (var game = Play())
        {
            var gateway = Server.db_gateway;
            // Two databases tie with one user each. The first of them gets the new player, which
            // turns 3, 1, 1, 2 into 3, 2, 1, 2.
            gateway.gateway.dbInfos = [.. ((int[])[3, 1, 1, 2])
                .Select((count, i) => new znFBDBInfo { userCount = count, URL_DB = $"game{i}", URL_Community = "c", URL_Ranking = "r" })];
            znFBManager.Instance.login.SetValue(gateway.gateway, "gateway");
            gateway.NewUser(znAccountManager.Instance.data = new() { accountID = "late", gameID = "late" });
            game.Store("1", "mine");
        }
        using (var game = Play("late"))
        {
            // The counts are unchanged, so a returning player is not assigned and counted a second
            // time.
            Assert.Equal([3, 2, 1, 2], Server.db_gateway.gateway.dbInfos.Select(info => info.userCount));
            Assert.Equal("1", game.Stored("mine"));
        }
    }

    [Fact]
    public void Failed_reads_are_repeated_when_the_player_confirms()
    {
        using var game = Play();
        var answers = new List<string?>();
        GameData.Lines(() =>
        {
            game.Services.File!.Conduct.Refusal = "no line";
            PlayerGame.Database.GetValue(answers.Add, "a");
            PlayerGame.Database.GetValue(answers.Add, "b");
            // Reads are held back from the moment they are asked for; the flag is down again by
            // the time the error box is showing.
            Assert.True(znFirebaseDBBase.WAIT);
            game.App.Run(() => game.Box.Length > 0);
        });
        Assert.False(znFirebaseDBBase.WAIT);

        game.Services.File!.Conduct.Refusal = null;
        TestGame.Press(game.App, "BTN_OK");
        // A single confirmation has to repeat both reads. The refusal is lifted first, or they
        // would fail again.
        game.App.Run(() => answers.Count == 2);
    }

    /// <summary>
    /// The state must match exactly: "enable" in small letters counts as closed. An empty text
    /// stands for no message at all.
    /// </summary>
    [Theory]
    [InlineData("Enable", "0.1.0", "")]
    [InlineData("Disable", "0.1.0", "GT_Server_Connect_Error")]
    [InlineData("enable", "0.1.0", "GT_Server_Connect_Error")]
    [InlineData("Enable", "1.1", "GT_Client_Version_Error")]
    public void The_title_reports_a_closed_server_or_an_old_version(string state, string version, string text)
    {
        using var game = Play();
        var login = game.Services.Database("login");
        login.Set(["Version"], $"\"{version}\"");
        login.Set(["ConnectInfo", "state"], $"\"{state}\"");
        GameData.Lines(() =>
        {
            game.App.LoadScene("LoginScene");
            game.App.Run(() => znGlobalObject.curScene is znLoginScene);
            // Stops at the first message or after 240 frames. Waiting for a message would not do,
            // as the first case expects none.
            for (var frame = 0; frame < 240 && game.Box.Length == 0; frame++) game.App.Step();
        });
        Assert.Equal(text.Length == 0 ? "" : znGameText.GetText(text), game.Box);
    }

    [Fact]
    public void No_player_is_locked_out_before_the_server_has_answered()
    {
        using var game = Play();
        game.App.LoadScene("LoginScene");
        game.App.Run(() => znGlobalObject.curScene is znLoginScene);
        znFBManager.Instance.Init();
        // Runs one update of zero length straight after Init, before an answer can have come.
        // Missing login data must not be taken for a closed server.
        znFBManager.Instance.Updata(0);
        Assert.Equal("", game.Box);
    }

    PlayerGame Play(string account = "guest") => new(Folder, new DateTime(2026, 3, 2), new GameData().Text, account);
}
