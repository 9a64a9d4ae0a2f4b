/*
 * Tests the download queue against a small web server on the same machine, and the parsing of
 * announced notices and versions. The folder in a file's address tells Serve how to answer:
 * normally, with an error, with a cut body or not at all. Job builds a download whose callback
 * adds a line to _reports, and the test waits for these lines because the downloads run in the
 * background. ClientInfoTests needs no server and calls znWebClientInfo directly.
 */
using System.Net;
using System.Net.Sockets;

namespace Wardens.Game.Tests;

/// <summary>Files from the web.</summary>
public sealed class DownloadTests : FolderTest
{
    readonly TestGame _game;
    readonly HttpListener _server = new();
    readonly List<string> _reports = [];

    public DownloadTests()
    {
        _game = new TestGame(Folder).Started();
        // Port 0 lets the system choose a free port. The probe is closed before the server starts,
        // so that the port is free again.
        using (var probe = new TcpListener(IPAddress.Loopback, 0))
        {
            probe.Start();
            _server.Prefixes.Add($"http://localhost:{((IPEndPoint)probe.LocalEndpoint).Port}/");
        }
        _server.Start();
        _ = Serve();
        znDownloadManager.Init();
    }

    static znDownloadManager Downloads => znDownloadManager.Instance;

    public override void Dispose()
    {
        _server.Close();
        _game.Dispose();
        base.Dispose();
    }

    [Fact]
    public void Downloads_run_one_after_another_and_a_failed_one_does_not_block_the_rest()
    {
        var picture = new Node("Picture").Add<Image>();
        var setter = picture.Node.Add<znDownLoadTextureSetter>();
        // Asked for before the download and in other letter case: the setter waits until lamp.PNG
        // has arrived.
        setter.LoadTexture(picture, "art/Lamp.png");
        foreach (var file in (string[])["gone/Missing.txt", "broken/Cut.txt", "never/Slow.txt", "words/Words.png", "art/lamp.PNG", "words/Words.png"]) Downloads.AddDown(Job(file));
        Assert.False(Downloads.p_complete_web_down);
        // A download that never ends is cancelled.
        Await(() => _reports.Count == 2 && Downloads.p_down_state == znDownState.Download);
        // With two reports and the state Download, Slow.txt is the one running. Its removal gives
        // no report, so five of the six jobs report.
        Downloads.RemoveDownloadFile("SLOW.TXT", true);
        Await(() => Downloads.p_complete_web_down && _reports.Count == 5);
        Assert.Equal(["Missing.txt True", "Cut.txt True", "Words.png False", "lamp.PNG False", "Words.png False"], _reports);
        // Words.png was downloaded without an error, but its content is text and gives no texture.
        Assert.Equal((false, false, true), (Downloads.DownloadCompleteTexture("MISSING.TXT"), Downloads.DownloadCompleteTexture("WORDS.PNG"),
            Downloads.DownloadCompleteTexture("lamp.png")));
        Await(() => setter.p_loadComplete);
        Assert.Equal(new Vector2(2, 1), picture.Sprite!.Size);
        // A failed download can be requested again.
        Downloads.AddNewDown(Job("art/Missing.txt"), true);
        // The new job has the failed one's file name but a folder that answers, so it succeeds.
        Await(() => _reports.Count == 6);
        Assert.EndsWith("False", _reports[^1]);
    }

    znDownInfo Job(string file) => new(file, _server.Prefixes.Single() + file, (job, error) => _reports.Add($"{job.GetFileName()} {error}"));

    void Await(Func<bool> until) => _game.AwaitSlowly(until);

    async Task Serve()
    {
        while (_server.IsListening)
        {
            var (request, reply) = await _server.GetContextAsync() is var context ? (context.Request, context.Response) : default;
            var folder = request.Url!.Segments[1];
            // Leaving the reply open makes the download hang until it is removed.
            if (folder == "never/") continue;
            if (folder == "gone/") reply.StatusCode = 404;
            // Promises 99 bytes, while five follow before the connection is aborted.
            if (folder == "broken/") reply.ContentLength64 = 99;
            if (folder == "art/")
                await reply.OutputStream.WriteAsync(Convert.FromBase64String("iVBORw0KGgoAAAANSUhEUgAAAAIAAAABCAYAAAD0In+KAAAADklEQVR4nGP4z8DwHwQBEPgD/U6VwW8AAAAASUVORK5CYII="));
            else await reply.OutputStream.WriteAsync("words"u8.ToArray());
            if (folder == "broken/") reply.Abort();
            else reply.Close();
        }
    }
}

/// <summary>The notices and versions that the web server announces.</summary>
public sealed class ClientInfoTests
{
    /// <summary>
    /// Row by row: a byte order mark, capital letters and CRLF are accepted; comments, words, empty
    /// values and lines without = change nothing; the last of two notice lines counts, and a value
    /// may contain =; a number too large for an int and a key after a space are ignored.
    /// </summary>
    [Theory]
    [InlineData("\uFEFFNOTICE=1\r\nnotice_time=06:00\r\n", znClientNoticeType.ServerCheck, "06:00")]
    [InlineData("; a word\nnotice=soon\nnotice=\nnotice_time", znClientNoticeType.ClientCheck, "05:00")]
    [InlineData("notice=1\nnotice=0\nnotice_time=a=b", znClientNoticeType.ClientCheck, "a=b")]
    [InlineData("notice=99999999999\n notice=1", znClientNoticeType.ClientCheck, "05:00")]
    public void A_version_text_changes_only_settings_with_valid_values(string text, znClientNoticeType type, string time)
    {
        // The settings are static, so each case first puts known values there; what the text does
        // not validly change must remain.
        znWebClientInfo.LoadInfo("notice=2\nnotice_time=05:00");
        znWebClientInfo.LoadInfo(text);
        Assert.Equal((type, time), (znWebClientInfo.p_client_notice_type, znWebClientInfo.p_notic_end_time));
    }

    /// <summary>
    /// The first part that differs decides: a higher third number is advice, a higher first or
    /// second one is required, and anything lower, equal or malformed is ignored.
    /// </summary>
    [Theory]
    [InlineData("1.2.4", znClientUpdateType.Advice)]
    [InlineData("1.3.0", znClientUpdateType.Necessary)]
    [InlineData("2.0.0", znClientUpdateType.Necessary)]
    [InlineData("1.2.3", znClientUpdateType.None)]
    [InlineData("0.9.9", znClientUpdateType.None)]
    [InlineData("1.2", znClientUpdateType.None)]
    [InlineData("1.x.9", znClientUpdateType.None)]
    public void A_newer_version_is_recommended_or_required(string announced, znClientUpdateType type) => Assert.Equal(type, znWebClientInfo.GetUpdateType(announced, "1.2.3"));
}
