/*
 * Damages the files of the game, or makes writing fail, and checks which message appears and what
 * progress survives. PlayOneEvening leaves a save with known contents; tests then spoil it between
 * two games or block it during one. Sql plants a trigger in the save that rejects every new
 * journal entry, and it stays in force, even for later games, until it is dropped. Fill decides
 * whether the game blames a full disk for such a failure. Messages come one at a time, so a test
 * must press a button before it can see the next.
 */
namespace Wardens.Game.Tests;

/// <summary>Damaged files, a full disk, a missing font: the player is told in his language, and loses nothing that can be saved.</summary>
public sealed class TroubleTests : FolderTest
{
    string Save => Path.Combine(Folder, "game.db");

    public override void Dispose()
    {
        // Undoes the font folder chosen by the missing font test, which would otherwise outlast
        // it.
        Fonts.Use();
        base.Dispose();
    }

    /// <summary>Plays an evening after which the player has a name and has lit seven lamps.</summary>
    void PlayOneEvening()
    {
        // Disposed on return, so the save is closed before a test touches it.
        using var game = new TestGame(Folder).Started().SignedIn().Named("Tallow");
        Server.db_worldmap.stageClearInfo.clearIndex = 7;
        Server.db_worldmap.SaveStageClearInfo();
    }

    [Fact]
    public void A_truncated_save_is_set_aside_and_no_progress_is_lost()
    {
        PlayOneEvening();
        // Half of the file remains, so it still begins like a database but cannot be read whole.
        using (var file = File.OpenWrite(Save)) file.SetLength(file.Length / 2);
        using var game = new TestGame(Folder).Started();
        var kept = Assert.Single(Directory.GetFiles(Folder, "game.damaged-*.db"));
        Assert.Equal(znGameText.GetText("GT_DB_SetAside", Path.GetFileName(kept)), game.Box);
        game.Press("BTN_OK");
        game.SignedIn();
        // Name and lamps were both saved before the cut, so both must come back.
        Assert.Equal(("Tallow", 7), (znAccountManager.Instance.nickName, Server.db_worldmap.stageClearInfo.clearIndex));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_missing_or_empty_save_is_reported_and_restored_from_its_copy(bool isEmpty)
    {
        PlayOneEvening();
        File.Delete(Save);
        // Creates a file of zero bytes and closes it at once, so that the game can open it.
        if (isEmpty) File.Create(Save).Dispose();
        using var game = new TestGame(Folder).Started();
        Assert.Equal(znGameText.GetText("GT_DB_Missing"), game.Box);
        game.Press("BTN_OK");
        game.SignedIn();
        Assert.Equal("Tallow", znAccountManager.Instance.nickName);
    }

    [Fact]
    public void An_unreadable_save_and_damaged_settings_are_reported_one_after_the_other()
    {
        // No evening was played before, so there is no copy to restore from and the message says
        // lost, not set aside.
        File.WriteAllText(Save, new string('x', 5000));
        File.WriteAllText(Path.Combine(Folder, "preferences.json"), "{");
        using var game = new TestGame(Folder).Started();
        Assert.Equal(znGameText.GetText("GT_DB_Lost", Path.GetFileName(Directory.GetFiles(Folder, "game.damaged-*").Single())), game.Box);
        game.Press("BTN_OK");
        // The second message shows up only after the first has been closed.
        Assert.Equal(znGameText.GetText("GT_Settings_Lost"), game.Box);
    }

    [Fact]
    public void A_restored_document_is_reported_in_the_lobby()
    {
        PlayOneEvening();
        using var game = new TestGame(Folder).Started();
        // This first sign-in makes the gameID known, which the path below needs. The document is
        // then overwritten with a plain string, and the second sign-in comes upon it.
        PlayerGame.SignIn(game.App, "guest", lamps: 0);
        znFBManager.Instance.game.reference.Set(["DB_WorldMap", znAccountManager.Instance.gameID], "\"mud\"");
        game.SignedIn();
        game.App.Run(() => game.Box == znGameText.GetText("GT_DB_Restored"));
    }

    [Fact]
    public void A_full_disk_does_not_stop_the_game_but_quitting_asks_about_unsaved_progress()
    {
        using var game = new TestGame(Folder).Started().SignedIn().Named();
        // Lasts for one check only, so it is called again before the next failure. Creating the
        // link would throw if the earlier one were still there.
        Fill();
        Sql("CREATE TRIGGER full BEFORE INSERT ON journal BEGIN SELECT RAISE(ABORT, 'full'); END");
        Server.db_worldmap.SaveStageClearInfo();
        game.App.Run(() => game.Box.Length > 0);
        Assert.Equal(znGameText.GetText("GT_DB_SaveFailed", znGameText.GetText("GT_Disk_Full")), game.Box);
        game.Press("BTN_OK");
        // Each new lamp is also reported to the contest.
        Fill();
        znFBManager.Instance.ranking.SetValue(8, "record");
        game.Wait(1.5);
        // A further failure soon after the first must not open the message again.
        Assert.Equal("", game.Box);
        game.Back();
        Assert.Equal(znGameText.GetText("GT_GameQuit_Unsaved"), game.Box);
        game.Press("BTN_Cancel");

        // With the trigger gone the waiting progress is written, so quitting asks the ordinary
        // question again.
        Sql("DROP TRIGGER full");
        game.Wait(1.5);
        game.Back();
        Assert.Equal(znGameText.GetText("GT_GameQuit"), game.Box);
    }

    [Fact]
    public void A_sign_in_on_a_full_disk_warns_repeatedly_and_does_not_look_like_a_second_device()
    {
        PlayOneEvening();
        Sql("CREATE TRIGGER full BEFORE INSERT ON journal BEGIN SELECT RAISE(ABORT, 'full'); END");
        using var game = new TestGame(Folder).Started();
        Assert.True(game.App.MayClose());
        game.SignedIn();
        // Without Fill the check finds free space, so the reason given is that the save was not
        // written, not that the disk is full.
        var unsaved = znGameText.GetText("GT_DB_SaveFailed", znGameText.GetText("GT_DB_NotWritten"));
        // After the button is pressed the message stays away for 60, and returns once 240 more
        // have passed.
        for (var time = 0; time < 2; time++)
        {
            game.App.Run(() => game.Box == unsaved);
            game.Press("BTN_OK");
            game.Wait(60);
            Assert.Equal("", game.Box);
            game.App.Step(240);
        }
        game.App.Run(() => game.Box == unsaved);
        game.Press("BTN_OK");
        // A question that is already open waits meanwhile, and does not count as answered.
        Ui.MessageBox("Something else", () => { }, game.App.Quit);
        // The first call opens the question about unsaved progress. A second call right after it
        // is refused as well.
        Assert.False(game.App.MayClose() || game.App.MayClose());
        Assert.Equal(znGameText.GetText("GT_GameQuit_Unsaved"), game.Box);
        game.Press("BTN_Cancel");
        // The box is read before MayClose runs, so it still shows the earlier question; the call
        // then asks about unsaved progress again.
        Assert.Equal(("Something else", false), (game.Box, game.App.MayClose()));
        game.Wait(1.1);
        // Once the question has stood for more than a second, asking to close again is granted.
        Assert.True(game.App.MayClose());
        // Cancel closes the question about quitting, and OK then answers the one that had been
        // waiting beneath it.
        game.Press("BTN_Cancel");
        game.Press("BTN_OK");
        Assert.Equal("", game.Box);

        Sql("DROP TRIGGER full");
        game.Wait(5);
        Assert.False(Server.isUnsaved);
        // Only a login check that really names another device may bring up this message.
        PlayerGame.Database.reference.Set(["LAST_LOGIN_CHECK", znAccountManager.Instance.gameID], """{"deviceID":"another"}""");
        game.App.Run(() => game.Box == znGameText.GetText("GT_Error_OtherConnect"));
    }

    [Fact]
    public void Unsaved_progress_survives_a_return_to_the_title_and_is_saved_once_there_is_room()
    {
        PlayOneEvening();
        using (var game = new TestGame(Folder).Started().SignedIn())
        {
            Sql("CREATE TRIGGER full BEFORE INSERT ON journal BEGIN SELECT RAISE(ABORT, 'full'); END");
            Server.db_worldmap.stageClearInfo.clearIndex = 9;
            Server.db_worldmap.SaveStageClearInfo();
            // A gift code, for instance, is used up only once its gift is saved.
            var confirmed = 0;
            // The callback must wait through the return to the title and then run exactly once,
            // when the write succeeds.
            Server.WhenSaved(() => confirmed++);
            game.App.Run(() => Server.isUnsaved);
            znSceneLoader.LoadLoginScene();
            game.Started().SignedIn();
            Assert.Equal(0, confirmed);
            Sql("DROP TRIGGER full");
            game.Wait(3);
            Assert.Equal(1, confirmed);
        }
        // A new game has to read the value from disk, which shows that it was saved and not just
        // held in memory.
        using var next = new TestGame(Folder).Started().SignedIn();
        Assert.Equal(9, Server.db_worldmap.stageClearInfo.clearIndex);
    }

    [Fact]
    public void A_name_bought_on_a_full_disk_is_still_there_on_the_next_evening()
    {
        PlayOneEvening();
        using (var game = new TestGame(Folder).Started().SignedIn())
        {
            Give(znE_GOODS_TYPE.Crystal, 1000);
            // Gives the crystals time to be saved before the trigger blocks all writing.
            game.Wait(1);
            Sql("CREATE TRIGGER full BEFORE INSERT ON journal BEGIN SELECT RAISE(ABORT, 'full'); END");
            znSetNicknamePacket.Request("Wick", isCost: true);
            game.App.Run(() => game.Box.Length > 0);
            game.Press("BTN_OK");
            // Makes the start button sign in to this same account after the return to the title.
            znSecurePrefs.Set("GuestLogin", znAccountManager.Instance.accountID);
            znSceneLoader.LoadLoginScene();
            game.Started().Press("BtnStart");
            game.App.Run(() => Ui.CurPanel<znUILobby>());
            // Nothing could be written yet, so the name comes from the unsaved progress.
            Assert.Equal("Wick", znAccountManager.Instance.nickName);
            Sql("DROP TRIGGER full");
            game.Wait(3);
        }
        using var next = new TestGame(Folder).Started().SignedIn();
        Assert.Equal("Wick", znAccountManager.Instance.nickName);
    }

    [Fact]
    public void No_message_is_shown_while_the_texts_are_still_loading()
    {
        using var game = new TestGame(Folder).Started();
        // Without texts a message could only show its bare key, so none may appear.
        znGameText.Clear();
        Server.TellUnsaved();
        Assert.Equal("", game.Box);
    }

    void Sql(string text)
    {
        // A second connection beside the game's own. The trigger is stored in the file and so
        // binds the game too. Without pooling, the file is let go as soon as the connection is
        // disposed.
        using var connection = new Microsoft.Data.Sqlite.SqliteConnection($"Data Source={Save};Pooling=False");
        connection.Open();
        using var command = connection.CreateCommand();
        command.CommandText = text;
        command.ExecuteNonQuery();
    }

    [Fact]
    public void A_first_start_on_a_full_disk_is_reported_and_succeeds_once_there_is_room()
    {
        var barrier = Path.Combine(Folder, "content-server");
        // A plain file stands where the game needs a folder, so creating its content fails until
        // the file is deleted.
        File.WriteAllText(barrier, "");
        Fill();
        using var game = new TestGame(Folder);
        game.App.Run(() => game.Box.Length > 0, limit: 5);
        Assert.Equal(znGameText.GetText("GT_Start_Refused", znGameText.GetText("GT_Disk_Full")), game.Box);
        File.Delete(barrier);
        game.Press("BTN_OK");
        game.Started();
    }

    [Fact]
    public void Damaged_content_is_rebuilt_when_the_player_tries_again()
    {
        using (new TestGame(Folder).Started()) { }
        // Without its own copy the game has to download the data again, and the source is spoiled
        // as well.
        File.Delete(Path.Combine(Folder, "GameData.byte"));
        File.WriteAllText(Directory.GetFiles(Path.Combine(Folder, "content-server"), "GameData.byte", SearchOption.AllDirectories).Single(), "rubbish");
        using var game = new TestGame(Folder);
        game.App.Run(() => game.Box == znGameText.GetText("GT_Start_Failed"));
        game.Press("BTN_OK");
        game.Started();
    }

    [Fact]
    public void A_missing_font_is_reported_in_English_and_the_chosen_language_is_kept()
    {
        using (new TestGame(Folder).Started()) znRegionConfig.SetLocalLanguage("TWN");
        // The file bears the name of a font but holds none, so it is found and cannot be used.
        File.WriteAllText(Path.Combine(Directory.CreateDirectory(Path.Combine(Folder, "fonts")).FullName, "NotoSansCJK-Regular.ttc"), "rubbish");
        Fonts.Use(Path.Combine(Folder, "fonts"));
        using var game = new TestGame(Folder).Started();
        Assert.StartsWith("This machine has no font", game.Box);
        // English is used only for this run; the stored choice stays as it was.
        Assert.Equal("TWN", znRegionConfig.LoadLocalLanguage());
    }

    /// <summary>Makes the next check for free space fail: its trial file leads to a device that is always full.</summary>
    void Fill() => File.CreateSymbolicLink(Path.Combine(Folder, "trial"), "/dev/full");
}
