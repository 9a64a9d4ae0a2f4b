using System.Net;
using System.Net.Sockets;
using System.Text;

namespace Wardens.Game.Tests;

public sealed class WebRoadTests : FolderTest
{
    readonly HttpListener _server = new();
    readonly List<string> _asked = [];

    public WebRoadTests()
    {
        using var probe = new TcpListener(IPAddress.Loopback, 0);
        probe.Start();
        _server.Prefixes.Add($"http://localhost:{((IPEndPoint)probe.LocalEndpoint).Port}/");
    }

    public override void Dispose()
    {
        _server.Close();
        base.Dispose();
    }

    [Fact]
    public void A_web_server_can_answer_in_place_of_the_game()
    {
        using var game = new TestGame(Folder).Started();
        _server.Start();
        _ = Reply((200, """{"time":5.5,"isUI":true}"""), (200, """{"code":1011,"message":"too old"}"""), (409, """{"code":4502,"message":"twice"}"""), (502, "<html>"));
        (znGameInfo.Instance.isOffline, znWebManager.Instance.Address) = (false, _server.Prefixes.Single().TrimEnd('/'));

        znGetTimeRewardTimePacket.Request(true);
        Wait(() => znGameInfo.Instance.timeRewardTime == 5.5);
        Assert.Matches("""^/GetTimeRewardTime \{"packet_uid":"[\d.]+","data_version":"","isUI":true\}$""", _asked.Single());

        znGetTimeRewardTimePacket.Request(true);
        Wait(() => game.Box.Length > 0);
        Assert.Equal(znGameText.GetText("GT_Client_Version_Error"), game.Box);
        Assert.Equal(["Error: /GetTimeRewardTime error code : 1011 [too old]"], game.Lines);

        // What a refusal says reaches the player as well; of a page for people only the log hears.
        znGetTimeRewardTimePacket.Request(true);
        Wait(() => game.Box == znGameText.GetText("GT_Error_Coupon_AlreadyUsedCouponNumber"));
        znGetTimeRewardTimePacket.Request(true);
        Wait(() => game.Lines.Count == 5);
        Assert.Equal(["[/GetTimeRewardTime] error : responseCode[502]", "/GetTimeRewardTime: \"<html>\" is no answer"], game.Lines[3..]);

        void Wait(Func<bool> until) => Assert.True(SpinWait.SpinUntil(() =>
        {
            game.App.Step(0.001);
            return until();
        }, TimeSpan.FromSeconds(20)));
    }

    async Task Reply(params (int Status, string Body)[] answers)
    {
        foreach (var (status, answer) in answers)
        {
            var context = await _server.GetContextAsync();
            _asked.Add($"{context.Request.Url!.AbsolutePath} {await new StreamReader(context.Request.InputStream).ReadToEndAsync()}");
            context.Response.StatusCode = status;
            await context.Response.OutputStream.WriteAsync(Encoding.UTF8.GetBytes(answer));
            context.Response.Close();
        }
    }
}
