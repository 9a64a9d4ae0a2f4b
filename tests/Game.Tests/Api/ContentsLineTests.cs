/*
 * Tests the contents server from sign-in to time-out, with the server reached directly or through
 * a TCP host on the loopback address. Both tests start a game on the test's folder and change the
 * server's conduct while it runs. Replies come through callbacks, so the long test sends a
 * request, then steps the game until the callback has filled a local variable. Its parts build on
 * each other: connect, check a name, store a profile, read it back, ask for an unknown player,
 * then silence the server.
 */
using System.Net;
using Wardens.Services;

namespace Wardens.Game.Tests;

public sealed class ContentsLineTests : FolderTest
{
    [Fact]
    public void Players_can_sign_in_while_the_contents_server_does_not_answer()
    {
        using var game = new TestGame(Folder).Started();
        // Silence begins after the start but before sign-in, so sign-in itself gets no answer. The
        // empty box shows that the player is not bothered with a message.
        game.Services.ContentsServer!.Conduct.Silent = true;
        game.SignedIn();
        Assert.Equal("", game.Box);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void The_contents_server_checks_names_and_returns_profiles_and_requests_time_out(bool tcp)
    {
        using var game = new TestGame(Folder).Started();
        // Port 0 lets the system choose a free port, so the connect information below must read
        // host.Port after the host exists.
        using var host = new ContentsHost(game.Services.ContentsServer!, IPAddress.Loopback, 0);
        if (tcp) znConnectInfo.LoadConnectInfoJson($$"""
            { "ConnectInfo": "Net", "versionList": [{ "Name": "Net_{{znRegionConfig.SERVER_TYPE}}", "FB_SERVER_CONTENTS_IP": "127.0.0.1", "CONTENTSPORT": {{host.Port}} }] }
            """);
        game.SignedInSlowly("ann");
        var server = znVirtualServerManager.instance;
        Wait(() => server.GUILD_SERVER_CONNECT);

        PKResDuplicateNickName? name = null;
        server.SendNickNameDuplicateCheck("Ann of the Gate", reply => name = reply);
        Wait(() => name is not null);
        Assert.Equal(ContentsErrorCode.SUCCESS, name!.errorCode);

        Player.profileIntroduce = "I keep the lanterns.";
        // The entry with key 0 stands for no leader: of the two entries sent, the profile returns
        // just key 7 at level 3.
        znSyncUserDataPacket.Request(znServerDeckType.Profile, [new() { key = 0 }, new() { key = 7, level = 3 }]);
        PKResGetUserInfo? profile = null;
        server.SendGetUserInfo("ann", reply => profile = reply);
        Wait(() => profile is not null);
        Assert.Equal(("I keep the lanterns.", 1), (profile!.userInfo!.selfIntroduce, profile.userInfo.accountLevel));
        Assert.Equal((7, 3), profile.userInfo.deckDic![0]!.Select(leader => (leader.key, leader.level)).Single());

        znGetUserInfoPacket.Request("nobody");
        Assert.True(Ui.isShowMiniLoading());
        Wait(() => game.Box.Length > 0);
        Assert.Contains(nameof(ContentsErrorCode.INVALID_USER_INFO), game.Box);
        Assert.False(Ui.isShowMiniLoading());

        game.Services.ContentsServer!.Conduct.Silent = true;
        znGetUserInfoPacket.Request("ann");
        // With no answer to come, time must pass the limit before the box changes. The comparison
        // is exact because the box still holds the INVALID_USER_INFO text from the request before.
        game.App.Step(21);
        game.App.Step();
        Assert.Equal(znGameText.GetText("GT_Server_Wait_Time_Over"), game.Box);

        void Wait(Func<bool> until) => game.AwaitSlowly(until);
    }
}
