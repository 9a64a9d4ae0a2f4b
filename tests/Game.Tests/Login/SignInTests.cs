/*
 * Plays the way from the title screen to the lobby and back, with its failures: a closed server,
 * refused or missing answers, blocked accounts, damaged or deleted files. AtTheGate starts a game
 * on the test's Folder and stops at the title; Enter presses a sign-in button and runs on to the
 * lobby. Faults are set on the Conduct of the file service or of the sign-in service and lifted
 * again within the same test. Several tests open a second game on the same Folder to see what was
 * kept. Account and Player are static, so the first game is disposed before the second one starts.
 */
using Wardens.Services;

namespace Wardens.Game.Tests;

public sealed class SignInTests : FolderTest
{
    /// <summary>
    /// Looks up the singleton at each use instead of keeping it, so the same name serves the games
    /// that a test starts one after the other.
    /// </summary>
    static znAccountManager Account => znAccountManager.Instance;

    /// <summary>Waits until the title screen is ready.</summary>
    TestGame AtTheGate(bool isNew = false)
    {
        var game = new TestGame(Folder, isNew: isNew).Started();
        // The title counts as ready only when the logo panel has gone, so the first press of a
        // test does not come too early.
        game.App.Run(() => game.App.Scene.Find("UILogoPanel") is null);
        return game;
    }

    /// <summary>
    /// Leaves the title by the given button: BtnGuest where no sign-in is remembered, BtnStart
    /// where the title already knows the player. Ends in the lobby with the tutorial marked as
    /// done.
    /// </summary>
    static void Enter(TestGame game, string button)
    {
        game.Press(button);
        Showcase.ToLobby();
        // The lobby need not ask for a name.
        Player.guideQuestInfo.SetTutorialDone(true);
    }

    [Fact]
    public void A_server_that_closes_during_sign_in_keeps_the_player_at_the_title()
    {
        using var game = AtTheGate();
        game.Press("BtnGuest");
        // The delay is set only after the account has loaded, so it holds up the steps that follow
        // and not the reading of the account itself.
        game.App.Run(() => Account.loaded);
        // The answer takes so long that the server closes in the meantime.
        game.Services.File!.Conduct.Delay = TimeSpan.FromSeconds(5);
        var login = game.Services.Database("login");
        // The database takes JSON text, so a string value needs its own pair of quotes inside the
        // literal.
        login.Set(["ConnectInfo", "state"], "\"Maintenance\"");
        game.App.Run(() => Ui.CurPopup<znUIMaintenencePopup>());
        Assert.Null(game.App.Scene.Find("UIFloatingMessage"));
        game.Services.File!.Conduct.Delay = default;
        // Six seconds outlast the delay of five. An answer that still carried the player into the
        // game would have arrived by now and changed the scene.
        game.Wait(6);
        Assert.Equal("LoginScene", game.App.Scene.Name);

        login.Set(["ConnectInfo", "state"], "\"Enable\"");
        game.Back();
        // The account was loaded before the server closed, so the way in is now BtnStart and not
        // BtnGuest.
        Enter(game, "BtnStart");
    }

    [Fact]
    public void A_connection_error_during_sign_in_waits_for_the_player()
    {
        using var game = AtTheGate();
        game.Press("BtnGuest");
        game.App.Run(() => Account.loaded);
        game.Services.File!.Conduct.Refusal = "the shelf is locked";
        game.App.Run(() => game.Box.Length > 0);
        // The message has to stand for 25 seconds without closing itself or giving way to another
        // one, because the player may be away.
        game.Wait(25);
        Assert.Equal(znGameText.GetText("GT_Network_Connect_Error"), game.Box);
        // The fault is lifted before the box is confirmed, since confirming repeats the failed
        // request. The lobby must then follow without another press of a sign-in button.
        game.Services.File!.Conduct.Refusal = null;
        game.Press("BTN_OK");
        Showcase.ToLobby();
    }

    [Fact]
    public void A_player_sent_back_to_a_closed_server_sees_the_reason_at_once()
    {
        using var game = AtTheGate().SignedIn();
        game.Services.Database("login").Set(["ConnectInfo", "state"], "\"Maintenance\"");
        game.App.Run(() => Ui.CurPopup<znUIMaintenencePopup>());
        // The popup has to come while loading is still incomplete; a player who first had to wait
        // for the whole load would fail this check.
        Assert.False(znGlobalObject.isLoadComplete);
        game.Started();
        Assert.Empty(game.Lines);
    }

    /// <summary>The old scene runs until the end of the frame, even if it has only just begun.</summary>
    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    public void Returning_to_the_title_right_after_sign_in_breaks_nothing(int frames)
    {
        using var game = AtTheGate().SignedIn();
        // With 0 the title is requested in the same frame in which SignedIn returns, with 1 the
        // new scene has had a single frame to begin.
        for (var i = 0; i < frames; i++) game.App.Step();
        znSceneLoader.LoadLoginScene();
        game.Started();
        Assert.Equal([], game.Lines);
        // The player's data must be emptied on the way back, and the old scene must not fill it
        // again in its last frame.
        Assert.Empty(Player.battleDeck);
    }

    [Fact]
    public void A_long_pause_while_a_battle_loads_leads_to_the_title()
    {
        using var game = AtTheGate().SignedIn().Named();
        Player.battleInfo.SetData(otherData.battleStageKey, 0, 1, 0);
        znBattleStartPacket.Request();
        // Half a second is meant to fall into the loading of the battle, so the pause meets a
        // change of scene that is still under way.
        game.Wait(0.5);
        game.App.Pause(true);
        game.App.Pause(false);
        // The two Pause calls take no time by themselves. The absence is this one long step: Step
        // counts in seconds, so the factor 60 turns the minutes of pauseRebootTime into seconds.
        game.App.Step(otherData.pauseRebootTime * 60);
        game.Wait(3);
        Assert.Equal("LoginScene", game.App.Scene.Name);
    }

    /// <summary>
    /// Creates the panel directly instead of going through the menus, then waits for BtnLogout,
    /// because the panel's buttons can be pressed only once they are in the scene.
    /// </summary>
    static void OpenSettings(TestGame game)
    {
        Ui.CreatePopup("UISettingPanel");
        game.App.Run(() => game.App.Scene.Find("BtnLogout") is not null);
    }

    [Fact]
    public void A_new_player_accepts_the_terms_once_and_is_recognised_later()
    {
        string player;
        using (var game = AtTheGate(isNew: true))
        {
            // The sign-in buttons stay hidden until the terms are accepted.
            Assert.Null(game.App.Scene.Find("BtnGuest"));
            game.Back();
            Assert.Equal(znGameText.GetText("GT_GameQuit"), game.Box);
            game.Press("BTN_Cancel");
            game.Await("tg_Policy");
            // Only this one box is ticked, so BtnStart does not go on but asks with
            // GT_Agree_All_Message. Confirming that question accepts the rest and brings up the
            // sign-in buttons.
            game.Press("tg_Policy");
            game.Press("BtnStart");
            Assert.Equal(znGameText.GetText("GT_Agree_All_Message"), game.Box);
            game.Press("BTN_OK");
            Assert.Null(game.App.Scene.Find("BtnGoogle"));
            Enter(game, "BtnGuest");
            player = Account.accountID;
            Assert.Equal((znLoginType.Guest, 1, ""), (Account.data!.loginType, Account.level, Account.nickName));
            Assert.Equal([], game.Lines);
        }
        using var second = AtTheGate();
        Assert.Null(second.App.Scene.Find("BtnGuest"));
        ((LocalSignIn)second.Services.SignIn).Conduct.Refusal = "nobody is asked";
        // The sign-in service now refuses everyone, so the lobby can be reached only with the
        // account remembered in the folder.
        Enter(second, "BtnStart");
        Assert.Equal(player, Account.accountID);
    }

    [Theory]
    [InlineData("refused")]
    [InlineData("silent")]
    [InlineData("late")]
    [InlineData("no account")]
    [InlineData("account not read")]
    public void A_failed_sign_in_is_reported_and_can_be_repeated(string how)
    {
        using var game = AtTheGate();
        // The two cases with "account" in their name disturb the file service that holds the data;
        // the other three disturb the sign-in service. Each case sets one fault: a refusal with
        // the text "no", silence, or a delay of 25 seconds.
        var conduct = how.Contains("account") ? game.Services.File!.Conduct : ((LocalSignIn)game.Services.SignIn).Conduct;
        (conduct.Refusal, conduct.Silent, conduct.Delay) = (how is "refused" or "account not read" ? "no"
            : null, how is "silent" or "no account", TimeSpan.FromSeconds(how == "late" ? 25 : 0));
        game.Press("BtnGuest");
        // The limit of 21 lies below the delay of 25, so in the "late" case the game has to give
        // up before the answer comes.
        game.App.Run(() => game.Box.Length > 0, limit: 21);
        // A refusal passes its own text on to the player. Silence and lateness have no text, so
        // the message says "no answer" instead.
        Assert.Equal(znGameText.GetText("GT_Login_Failed", how is "refused" or "account not read" ? "no" : "no answer"), game.Box);
        game.Press("BTN_OK");

        (conduct.Refusal, conduct.Silent, conduct.Delay) = (null, false, default);
        // Gives an answer that is still under way time to arrive. It must not load the account
        // after the player has been told that the sign-in failed.
        game.App.Step(6);
        Assert.False(Account.loaded);
        Enter(game, "BtnStart");
    }

    [Fact]
    public void The_language_chosen_in_the_settings_applies_from_the_title_on()
    {
        using var game = AtTheGate();
        Enter(game, "BtnGuest");
        OpenSettings(game);
        var other = Choose("繁體中文");
        game.Press("BTN_Cancel");
        // Cancelling has to put the dropdown back to the language in use, not merely leave the
        // choice without effect.
        Assert.NotEqual(other, Languages().Index);
        Choose("繁體中文");
        game.Press("BTN_OK");
        // Confirming leads back to the title, which must already show its invitation in the new
        // language.
        AwaitTitle("點一下開始");

        game.Press("BtnSetting");
        Choose("English");
        game.Press("BTN_OK");
        AwaitTitle("Touch to start");
        Enter(game, "BtnStart");

        // Found anew at each call, because the title and the lobby each have their own settings
        // panel.
        Dropdown Languages() => game.App.Scene.Find("DropdownChangeLanguage")!.Get<Dropdown>()!;

        int Choose(string language)
        {
            var index = Languages().Options.ToList().IndexOf(language);
            // With notify the dropdown tells its listeners, as it does when a player chooses; the
            // confirmation box depends on that. A language missing from the options would give
            // index -1.
            Languages().Set(index, notify: true);
            return index;
        }

        void AwaitTitle(string invitation)
        {
            // Scene name, panel and text are checked together, since the language is changed both
            // from the lobby and from the title itself. The text alone tells the new title from
            // the old one.
            game.App.Run(() => game.App.Scene.Name == "LoginScene" && game.App.Scene.Find("UILogin") is { } title && title.GetAll<Text>().Any(text => text.Value == invitation));
            game.Started();
        }
    }

    [Fact]
    public void Deleting_an_account_takes_a_confirmation_and_removes_all_its_data()
    {
        // A sentence that occurs nowhere else, so finding it in a file after the deletion proves
        // that something of the player was left.
        const string Words = "I was born in the mill, third house from the water.";
        string player, documents;
        // Puts the sentence into a file named like a damaged save. The search at the end reads
        // every file under Folder, so the deletion has to cover this one too.
        File.WriteAllText(Path.Combine(Folder, "game.damaged-20300101-200000.db"), Words);
        using (var game = AtTheGate())
        {
            Enter(game, "BtnGuest");
            (player, documents) = (Account.accountID, Account.gameID);
            znSetNicknamePacket.Request("Tallow", false);
            game.App.Run(() => Account.nickName == "Tallow");
            var rankings = znRankingManager.Instance;
            // The score of 1e12 is a mark: the last check of the test expects each remaining row
            // to lie below it.
            rankings.SendRanking(znRankingType.Ranking_Damage, 1e12, null, null, new List<znRankingLeaderInfoParam>());
            rankings.SendRanking(znRankingType.Main_Power, 0, null, null, 1e6f);
            znSetIntroducePacket.Request(Words);
            znFBManager.Instance.community.SendMessage(znChatMessageInfo.Create(znChatType.Normal, Words));
            game.Wait(1);
            // Makes sure the player's id really is in the rankings before the deletion. Otherwise
            // its absence later would prove nothing.
            Assert.Contains(documents, Read(game, "ranking"));
            OpenSettings(game);
            var conduct = ((LocalSignIn)game.Services.SignIn).Conduct;
            // A refused deletion must be reported with its reason and leave the player signed in,
            // which isFirstLogin shows. The second attempt then runs without the refusal and ends
            // the game.
            conduct.Refusal = "not now";
            game.Press("BtnDeleteAccount");
            game.Press("BTN_Danger");
            game.App.Run(() => game.Box == znGameText.GetText("GT_Account_Failed", "not now"));
            game.Press("BTN_OK");
            Assert.False(Account.isFirstLogin);
            conduct.Refusal = null;
            game.Press("BtnDeleteAccount");
            game.Press("BTN_Danger");
            game.App.Run(() => game.App.IsEnding);
        }
        // Neither his introduction nor his name is left in the files.
        Assert.DoesNotContain(Directory.GetFiles(Folder, "*", SearchOption.AllDirectories).Select(File.ReadAllText), text => text.Contains(Words) || text.Contains("Tallow"));
        using var next = AtTheGate();
        // Gives the random numbers a seed of their own before the new guest signs in, so that his
        // id does not repeat the first one merely because the same numbers were drawn.
        DataHost.Now = DataHost.Now with { Random = new Random(2) };
        Enter(next, "BtnGuest");
        Assert.NotEqual(player, Account.accountID);
        // The name of the deleted player must be free again.
        znSetNicknamePacket.Request("Tallow", false);
        next.App.Run(() => Account.nickName == "Tallow");
        Assert.All(["game", "ranking"], database => Assert.DoesNotContain(documents, Read(next, database)));
        var isHere = false;
        // The ranking arrives through a callback. GetCompleteRanking is read only after it,
        // because the test relies on a result that is not null.
        znRankingManager.Instance.GetTotalRanking(znRankingType.Ranking_Damage, znRankingManager.RANKING_SEASON, () => isHere = true);
        next.App.Run(() => isHere);
        Assert.All(znRankingManager.Instance.GetCompleteRanking(znRankingType.Ranking_Damage, znRankingManager.RANKING_SEASON)!, row => Assert.True(row.SCORE < 1e12));

        // Returns a whole database as JSON text: the empty path asks for its root. The answer
        // comes in a later frame, so null means "not here yet" and the game runs until it is
        // replaced.
        static string Read(TestGame game, string database)
        {
            string? all = null;
            game.Services.Database(database).Get([], json => all = json.Value);
            game.App.Run(() => all is not null);
            return all!;
        }
    }

    [Fact]
    public void An_account_without_its_save_starts_over_and_can_be_deleted()
    {
        using (var game = AtTheGate()) Enter(game, "BtnGuest");
        // The pattern also takes files whose names continue after game.db. The preferences stay,
        // so the title still remembers an account whose save is gone.
        foreach (var file in Directory.GetFiles(Folder, "game.db*")) File.Delete(file);
        string player;
        using (var game = AtTheGate())
        {
            Enter(game, "BtnStart");
            player = Account.accountID;
        }
        // The new save alone is enough to recognise the account.
        File.Delete(Path.Combine(Folder, "preferences.json"));
        using var next = AtTheGate();
        // Without the preferences the title offers BtnGuest again, yet the id must be the one from
        // before, taken from the save.
        Enter(next, "BtnGuest");
        Assert.Equal(player, Account.accountID);
        OpenSettings(next);
        next.Press("BtnDeleteAccount");
        next.Press("BTN_Danger");
        // This also works without an answer from the server.
        next.Services.File!.Conduct.Silent = true;
        next.App.Run(() => next.App.IsEnding, limit: 25);
        // The counterpart to a refused deletion, after which isFirstLogin is still false.
        Assert.True(Account.isFirstLogin);
    }

    [Fact]
    public void A_signed_out_player_can_return_to_the_same_account()
    {
        string player;
        using (var game = AtTheGate())
        {
            Enter(game, "BtnGuest");
            player = Account.accountID;
            OpenSettings(game);
            game.Press("BtnLogout");
            game.Press("BTN_OK");
            game.App.Run(() => game.App.IsEnding);
        }
        using var next = AtTheGate();
        // Signing out makes the title ask again, hence BtnGuest, but the guest of this folder
        // keeps his id.
        Enter(next, "BtnGuest");
        Assert.Equal(player, Account.accountID);
    }

    /// <summary>Either the stored id is damaged, or the save was copied into the folder of another player.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void The_account_is_recognised_without_a_valid_id_in_the_settings(bool isBroken)
    {
        string player;
        using (var game = AtTheGate())
        {
            Enter(game, "BtnGuest");
            player = Account.accountID;
            var stored = znSecurePrefs.EncodeTripleDES("the id of a guest");
            // Swaps the first character for a different one in each case: "Abc" becomes "Bbc" and
            // "xbc" becomes "Abc". Left unbroken, the value is a well-formed id that belongs to
            // someone else.
            if (isBroken) stored = (stored[0] == 'A' ? 'B' : 'A') + stored[1..];
            // Writes to the preferences under the encoded key, the place from which znSecurePrefs
            // reads "GuestLogin".
            game.App.Preferences.Set(znSecurePrefs.EncodeMD5("GuestLogin"), stored);
        }

        using var next = AtTheGate();
        Enter(next, "BtnStart");
        Assert.Equal(player, Account.accountID);
    }

    [Fact]
    public void Maintenance_and_blocked_accounts_are_reported_at_the_title()
    {
        using var game = AtTheGate();
        var login = znFBManager.Instance.login;
        login.SetValue(new znFBConnectInfo { state = nameof(znConnectState.Maintenance), time = "21:00" }, "ConnectInfo");
        game.Press("BtnGuest");
        game.App.Run(() => game.App.Scene.Find("UIMaintenencePopup") is not null);
        // The popup gets one more frame before its text is read.
        game.App.Step();
        Assert.Contains("21:00", game.App.Scene.Find("MaintenenceInfoText")!.Get<Text>()!.Value);
        game.Press("RightBtn");
        game.Press("BtnClose");

        login.SetValue(new znFBConnectInfo { state = nameof(znConnectState.Enable) }, "ConnectInfo");
        // A block on chat alone must not keep the player out of the lobby.
        login.SetValue(new znBlockInfo { list = [new() { type = nameof(znBlockType.Chat) }] }, "blockInfo", Id());
        Enter(game, "BtnStart");

        // This block is set while the player is already in the lobby, so it has to reach a running
        // game, show its reason and then end the game.
        login.SetValue(new znBlockInfo { list = [new() { type = nameof(znBlockType.Connect) }] }, "blockInfo", Id());
        game.App.Run(() => game.Box == znGameText.GetText("GT_Block_Connect"));
        game.App.Run(() => game.App.IsEnding);

        // The block is filed under the guest's stored id, so this is called only after BtnGuest
        // has been pressed.
        static string Id() => znSecurePrefs.Get("GuestLogin", out var id) ? id : "";
    }

    [Fact]
    public void An_unreadable_account_is_reported_and_left_unchanged()
    {
        using var game = AtTheGate();
        Enter(game, "BtnGuest");
        var id = Account.accountID;
        // Puts a plain string where the account's record should be, so reading it back as an
        // account fails.
        znFBManager.Instance.login.reference.Set(["UserInfo", id], "\"mud\"");
        znSceneLoader.LoadLoginScene();
        game.Started();
        game.Press("BtnStart");
        // The message must name the id, so that the player can pass it on.
        game.App.Run(() => game.Box.Contains(id), limit: 1);
        Assert.False(Account.loaded);
    }

    [Fact]
    public void A_stored_game_server_that_does_not_exist_is_replaced()
    {
        // The name of an unknown server is stored while a game is running, and that game is closed
        // at once, so the next one meets it at its start.
        using (new TestGame(Folder).Started()) znRegionConfig.SetLocalGameServer("Atlantis");
        using var game = AtTheGate();
        // Both the server in use and the stored name must be back at GLOBAL, and the player is not
        // bothered with a message.
        Assert.Equal((znServerType.GLOBAL, "GLOBAL", ""), (znRegionConfig.SERVER_TYPE, znRegionConfig.LoadLocalGameServer(), game.Box));
        Enter(game, "BtnGuest");
    }

    /// <summary>
    /// The first code has spaces around it and is accepted all the same. The last number is the
    /// count of letters expected, both after the first try and after the second.
    /// </summary>
    [Theory]
    [InlineData(" lantern ", "GT_Coupon_Success", 1)]
    [InlineData("LAMP", "GT_Coupon_Invalid", 0)]
    public void A_gift_code_sends_its_reward_by_mail_once(string code, string text, int letters)
    {
        using var game = AtTheGate();
        Enter(game, "BtnGuest");
        OpenSettings(game);
        var field = game.App.Scene.Find("InputFieldCoupon")!.Get<TextField>()!;
        game.Press("BtnConfirmCoupon");
        // Confirming an empty field does nothing, not even show a message.
        Assert.Equal("", game.Box);
        field.Value = code;
        game.Press("BtnConfirmCoupon");
        game.App.Run(() => game.Box == znGameText.GetText(text));
        var mail = Player.postList;
        Assert.Equal(letters, mail.Count);
        Assert.All(mail, letter => Assert.Equal((znRewardType.Goods, 0, 500), (letter.reward.pType, letter.reward.value, letter.reward.count)));

        game.Press("BTN_OK");
        field.Value = code;
        game.Press("BtnConfirmCoupon");
        // Read without running further frames, so the answer to a repeated code has to come with
        // the press itself. An invalid code gets the same message as before.
        Assert.Equal(znGameText.GetText(letters > 0 ? "GT_Coupon_Already_Use" : text), game.Box);
        Assert.Equal(letters, mail.Count);
    }

    [Fact]
    public void Each_device_language_is_recorded_once()
    {
        // The stored list has a space after its comma, yet "ja-JP" must be found in it. AddCulture
        // returns whether it added something, and it appends with a bare comma.
        var account = new znAccountData { cultureName = "zh-TW, ja-JP" };
        Assert.False(znAccountManager.AddCulture(account, "ja-JP"));
        Assert.True(znAccountManager.AddCulture(account, "en-US"));
        Assert.Equal("zh-TW, ja-JP,en-US", account.cultureName);
    }
}
