/*
 * Tests the chat through its window and through the database beneath it: profiles, blocking,
 * malformed entries, the message limit and expiry. Say sends a message without the window, Write
 * types it into the open window, and entries from other players are set as JSON under COMMUNITY,
 * CHAT, Normal. Messages arrive with a delay, so a short wait stands between sending and checking.
 * Open must come before any press in the chat. The first test talks to a server on this machine,
 * which needs the slower waits.
 */
using System.Net;
using Wardens.Services;

namespace Wardens.Game.Tests;

/// <summary>The chat between captains, and system messages.</summary>
public sealed class ChatTests : FolderTest
{
    static znCommunityDB Community => znFBManager.Instance.community;

    [Fact]
    public void Another_captain_in_the_chat_can_be_looked_up_blocked_and_unblocked()
    {
        using var game = new TestGame(Folder).Started();
        // Port 0 lets the system choose a free port, which goes into the connection data below.
        using var host = new ContentsHost(game.Services.ContentsServer!, IPAddress.Loopback, 0);
        znConnectInfo.LoadConnectInfoJson($$"""
            { "ConnectInfo": "Net", "versionList": [{ "Name": "Net_{{znRegionConfig.SERVER_TYPE}}", "FB_SERVER_CONTENTS_IP": "127.0.0.1", "CONTENTSPORT": {{host.Port}} }] }
            """);
        Enter("wend", "Wendel");
        Player.profileIntroduce = "I keep the mill.";
        znSyncUserDataPacket.RequestProfile();
        Say("Who joins me at the <b>Old Mill</b>?");
        game.AwaitSlowly(() => Community.chatInfoList.Count == 1);

        znSceneLoader.LoadLoginScene();
        game.AwaitSlowly(() => znGlobalObject.isLoadComplete && game.App.Scene.Name == "LoginScene");
        Enter("rowan", "Rowan");
        Open(game);
        // The message is shown with its tags escaped, so they appear as typed instead of making
        // the text bold.
        Assert.Equal(Text.Escape("Who joins me at the <b>Old Mill</b>?"), game.TextOf("OpponentChatGroup/MessageText"));
        game.Press("BtnUserInfo");
        game.AwaitSlowly(() => game.App.Scene.Find("UIUserProfilePopup") is not null);
        game.Wait(0.3);
        Assert.Equal("I keep the mill.", game.TextOf("UIUserProfilePopup/TextIntroduce"));
        game.Back();

        game.Press("BtnBlock");
        game.Press("BTN_Danger");
        game.Wait(0.2);
        Assert.Null(game.App.Scene.Find("ChatItem0"));
        game.Press("BtnBlackList");
        game.Press("BtnUnblock");
        game.Wait(0.2);
        // A room that is chosen can be seen.
        game.Press("BtnNormalTap");
        Assert.Null(game.App.Scene.Find("BlackListView"));
        Assert.Equal("Wendel", game.TextOf("ChatItem0/NickNameText"));
        // The window goes last.
        game.Back();
        Assert.Null(game.App.Scene.Find("UIChatMain"));
        Assert.Equal([], game.Lines);

        // Works only for an account without a name, as it waits for the tutorial's name question.
        // It is done when the name is stored and the tutorial has stopped.
        void Enter(string account, string name)
        {
            game.SignedInSlowly(account);
            game.AwaitSlowly(() => znVirtualServerManager.instance.GUILD_SERVER_CONNECT);
            game.AwaitSlowly(() => game.App.Scene.Find("BtnOK_Tutorial") is not null);
            game.Wait(0.5);
            game.App.Scene.Find("InputField")!.Get<TextField>()!.Value = name;
            game.Press("BtnOK_Tutorial");
            game.AwaitSlowly(() => znAccountManager.Instance.nickName == name && !znTutorialManager.Instance.isRun);
        }
    }

    [Fact]
    public void Invalid_chat_messages_are_skipped()
    {
        using var game = new TestGame(Folder).Started().SignedIn().Named();
        var place = Community.reference;
        // The entries go from broken to extreme: no fields, no object, a key that is not a number,
        // a message that is a list, a guild message, a key too large for 64 bits, the last tick of
        // the year 9999, a text of 10,000 letters, and a tag with a line break.
        foreach (var (key, json) in (ReadOnlySpan<(string, string)>)
        [
            ("1", "{}"), ("2", "7"), ("three", Message("no time")), ("4", """{ "message": ["x"], "gameID": "a", "accountID": "a" }"""), ("5", """{ "message": "of a guild", "gameID": "a", "accountID": "a", "type": 2 }"""),
            ("99999999999999999999", Message("after the end of time")), ("3155378975999999999", Message("in the year 9999")),
            ("6", Message(new string('x', 10_000) + "\n")), ("7", Message("<size=900>\nline")),
        ]) place.Set(["COMMUNITY", "CHAT", "Normal", key], json);
        Say("still here");
        game.Wait(0.2);
        Open(game);
        // Ten entries were written, nine above and one by Say, and six of them are dropped.
        Assert.Equal(4, Community.chatInfoList.Count);
        // The line break has become a space, while the tag stays in the text.
        Assert.Contains("<size=900> line", Community.chatInfoList.Select(message => message.message));
        Assert.Equal("still here", Community.chatInfoList[^1].message);
        Assert.Equal([], game.Lines);

        static string Message(string text) => SavedJson.Write(new znChatMessageInfo
        {
            type = znChatType.Normal, message = text,
            nick_name = "Tarn", gameID = "a", accountID = "a",
        });
    }

    [Fact]
    public void Blocking_affects_the_pressed_speaker_even_if_new_messages_arrive()
    {
        using var game = new TestGame(Folder).Started().SignedIn().Named();
        Hear("1", "Tarn");
        game.Wait(0.2);
        Open(game);
        game.Press("ChatItem0/BtnBlock");
        // The new message takes cell 0 while the question about Tarn is open, so the answer must
        // not go by the cell.
        Hear("2", "Odo");
        game.Wait(0.5);
        Assert.Equal("Odo", game.TextOf("ChatItem0/NickNameText"));
        Assert.Equal(znGameText.GetText("GT_Block_User_Chat_Desc", "Tarn"), game.Box);
        game.Press("BTN_Danger");
        game.Wait(0.5);
        game.Press("ChatItem0/BtnBlock");
        game.Press("BTN_Danger");
        Assert.Equal(["Tarn", "Odo"], Community.blockUserDic.Values);

        // Tarn's message moves under the second press.
        game.Press("BtnBlackList");
        game.Press("BtnUnblock");
        // The second press comes 0.12 seconds after the first, on the same spot. It must be
        // ignored, so that Tarn stays blocked.
        game.Wait(0.12);
        game.Press("BtnUnblock");
        Assert.Equal(["Tarn"], Community.blockUserDic.Values);

        // The name also serves as account and game id, so each speaker can be blocked separately.
        static void Hear(string key, string name) => Community.reference.Set(["COMMUNITY", "CHAT", "Normal", key],
            SavedJson.Write(new znChatMessageInfo { type = znChatType.Normal, message = "Hello", nick_name = name, gameID = name, accountID = name }));
    }

    [Fact]
    public void The_chat_keeps_sixty_messages_and_refuses_blocked_players()
    {
        using (var game = new TestGame(Folder).Started().SignedIn().Named())
        {
            Community.SetSystemMessage("The night watch rests on Thursday.");
            for (var i = 0; i < 70; i++) Say($"{i}");
            game.Wait(0.2);
            // Of the messages 0 to 69 the last sixty stay, so the first is 70 - 60 = 10.
            Assert.Equal(("10", "69", 60), (Community.chatInfoList[0].message, Community.chatInfoList[^1].message, Community.chatInfoList.Count));
            // The system message has its own list and takes no place among the sixty.
            Assert.Single(Community.systemChatInfoList);
            Open(game);
            Write(game, "I am heard");
            Assert.Equal("I am heard", Community.chatInfoList[^1].message);
            Assert.True(game.App.Scene.Find("InputField")!.Get<TextField>()!.Focused);
            // The block enters the server's list while the game runs, so it must work without a
            // new sign-in.
            Server.db_blockInfo.blockInfo.list.Add(new() { type = nameof(znBlockType.Chat) });
            Write(game, "I am not");
            Assert.Equal(znGameText.GetText("BlackUser"), game.Box);
            Assert.Equal("I am heard", Community.chatInfoList[^1].message);
            Assert.Equal([], game.Lines);
        }
        using var later = new TestGame(Folder, days: 8).Started().SignedIn();
        later.Wait(0.5);
        Assert.Empty(Community.chatInfoList);
        // The old messages are gone from the database too, not just from the list; the three
        // branches stay, but empty.
        Assert.Equal("""{"System":{},"RECORD":{},"Normal":{}}""", Stored(later, "COMMUNITY", "CHAT"));
    }

    /// <summary>
    /// Get answers through a callback, so the value can be returned only after the wait.
    /// </summary>
    static string? Stored(TestGame game, params string[] path)
    {
        string? found = "";
        Community.reference.Get(path, answer => found = answer.Value);
        game.Wait(0.2);
        return found;
    }

    static void Say(string words) => Community.SendMessage(znChatMessageInfo.Create(znChatType.Normal, words));

    static void Write(TestGame game, string words)
    {
        game.App.Scene.Find("InputField")!.Get<TextField>()!.Value = words;
        game.Press("BtnSubmit");
        game.Wait(0.2);
    }

    /// <summary>Opens the chat, for a player who has unlocked it.</summary>
    static void Open(TestGame game)
    {
        Guide(54);
        TestGame.EndOffers();
        Ui.AllBackUI();
        Ui.SetChatting();
        game.Wait(0.5);
    }
}
