/*
 * Lets the game talk to a small HTTP server on the same machine, once for game requests and once
 * for the log. The constructor picks an address, and each test starts the server and then Reply,
 * which gives out prepared answers in order and records in _asked what was sent. Answers arrive
 * over a real connection at no fixed moment, so the tests wait for their effect with AwaitSlowly
 * before they check or send anything more.
 */
using System.Net;
using System.Net.Sockets;
using System.Text;

namespace Wardens.Game.Tests;

public sealed class WebRoadTests : FolderTest
{
    readonly HttpListener _server = new();
    /// <summary>
    /// Each entry is the path, a space and the body. It is added before the answer leaves, so it is
    /// there once the answer shows an effect.
    /// </summary>
    readonly List<string> _asked = [];

    public WebRoadTests()
    {
        // Port 0 makes the system choose a free port, which the listener's prefix must name. The
        // probe gives the port up at the end of the constructor, before a test starts the server.
        using var probe = new TcpListener(IPAddress.Loopback, 0);
        probe.Start();
        _server.Prefixes.Add($"http://localhost:{((IPEndPoint)probe.LocalEndpoint).Port}/");
    }

    public override void Dispose()
    {
        // Also ends a Reply that still waits for requests. Its exception stays in the discarded
        // task.
        _server.Close();
        base.Dispose();
    }

    [Fact]
    public void A_web_server_can_answer_requests_in_place_of_the_game()
    {
        using var game = new TestGame(Folder).Started();
        _server.Start();
        // One answer for each of the four requests below, in this order.
        _ = Reply((200, """{"time":5.5,"isUI":true}"""), (200, """{"code":1011,"message":"too old"}"""), (409, """{"code":4502,"message":"twice"}"""), (502, "<html>"));
        (Player.isOffline, znWebManager.Instance.Address) = (false, _server.Prefixes.Single().TrimEnd('/'));

        znGetTimeRewardTimePacket.Request(true);
        game.AwaitSlowly(() => Player.timeRewardTime == 5.5);
        Assert.Matches("""^/GetTimeRewardTime \{"packet_uid":"[\d.]+","data_version":"","isUI":true\}$""", _asked.Single());

        znGetTimeRewardTimePacket.Request(true);
        game.AwaitSlowly(() => game.Box.Length > 0);
        Assert.Equal(znGameText.GetText("GT_Client_Version_Error"), game.Box);
        // The status was 200, so it is the code in the body that makes this answer an error.
        Assert.Equal(["Error: /GetTimeRewardTime error code : 1011 [too old]"], game.Lines);

        // The player also sees the text of a refusal. A web page in place of an answer is only logged.
        znGetTimeRewardTimePacket.Request(true);
        // The box still holds the version error, so waiting for any text at all would end too
        // early.
        game.AwaitSlowly(() => game.Box == znGameText.GetText("GT_Error_Coupon_AlreadyUsedCouponNumber"));
        znGetTimeRewardTimePacket.Request(true);
        // The version error logged one line and the refusal two, so the last two of the five
        // belong to the web page.
        game.AwaitSlowly(() => game.Lines.Count == 5);
        Assert.Equal(["[/GetTimeRewardTime] error : responseCode[502]", "/GetTimeRewardTime: \"<html>\" is no answer"], game.Lines[3..]);
    }

    [Fact]
    public void The_log_server_gets_item_changes_in_batches_and_purchases_separately()
    {
        using var game = new TestGame(Folder).Started();
        _server.Start();
        // More answers than the test needs, as the number of batches from the login is not fixed
        // here.
        _ = Reply([.. Enumerable.Repeat((200, ""), 20)]);
        // The prefix ends with a slash, so the entries go to /log, the path at the start of the
        // expected texts.
        znConnectInfo.LoadConnectInfoJson($$"""
            { "ConnectInfo": "Net", "versionList": [{ "Name": "Net_{{znRegionConfig.SERVER_TYPE}}", "FB_SERVER_LOG_URL": "{{_server.Prefixes.Single()}}log" }] }
            """);
        game.SignedInSlowly("ann");
        ItemLog.Add("first", 0, 0, 0, znLogReason.Unknown);
        // The login has logged something too.
        AwaitBatch(() => _asked.Exists(body => body.Contains("first")));
        // Once "first" has arrived, the list is emptied so that the final comparison sees only the
        // three entries below.
        _asked.Clear();

        ItemLog.Add("Gold", -5, 20, 15, znLogReason.D_ShopGacha);
        // Stands between two item changes on purpose: those must still share one message, joined
        // by a slash, while the purchase travels alone.
        ItemLog.Add("handful", 0, 0, 0, znLogReason.I_InappPurchasingSuccess);
        ItemLog.Add("7", 1, 0, 1, znLogReason.I_PostGet);
        AwaitBatch(() => _asked.Count > 1);
        const string Who = "\"USER_ID\":\"ann\"";
        Assert.Equal([
            $$"""/log S_LOG&0&{{{Who}},"TKEY":"Gold","ADD":-5,"PREV":20,"NEXT":15,"LOG_REASON":"D_ShopGacha"}/{{{Who}},"TKEY":"7","ADD":1,"PREV":0,"NEXT":1,"LOG_REASON":"I_PostGet"}""",
            $$"""/log S_LOG&4&{{{Who}},"TKEY":"handful","ADD":0,"PREV":0,"NEXT":0,"LOG_REASON":"I_InappPurchasingSuccess"}""",
        ], _asked);

        // The next batch leaves ten seconds after the answer to the last one.
        void AwaitBatch(Func<bool> until) => game.AwaitSlowly(() =>
        {
            // Each check moves the game's clock by a tenth of a second, so ten seconds take about
            // a hundred checks.
            game.App.Step(0.1);
            return until();
        });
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
