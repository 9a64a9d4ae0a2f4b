/*
 * Sends real requests from Web to an HttpListener on a free local port, and also tries bad
 * addresses and file addresses. Network replies arrive on other threads at an unknown real time,
 * so Send and the time limit test keep delivering on the hand-moved main thread until an answer is
 * there. Time limits, in contrast, follow the hand clock.
 */
using System.Net;
using System.Net.Sockets;
using System.Text;

namespace Wardens.Services.Tests;

public sealed class WebTests : IDisposable
{
    readonly World _world = new();
    readonly HttpListener _server = new();
    readonly string _address;

    public WebTests()
    {
        // Port 0 lets the system pick a free port. The probe must let go of it before the server
        // can listen there, and the prefix must end in a slash.
        using (var probe = new TcpListener(IPAddress.Loopback, 0))
        {
            probe.Start();
            _address = $"http://localhost:{((IPEndPoint)probe.LocalEndpoint).Port}/";
        }
        _server.Prefixes.Add(_address);
        _server.Start();
    }

    public void Dispose()
    {
        _server.Close();
        _world.Dispose();
    }

    Answer<WebReply> Send(WebRequest request)
    {
        Answer<WebReply>? answer = null;
        new Web(_world.Context).Send(request, given => answer = given);
        // Even an address that is refused immediately may answer only through the main thread,
        // never inside the call.
        Assert.Null(answer);
        _world.Main.DeliverUntil(() => answer is not null);
        return answer!.Value;
    }

    [Theory]
    [InlineData("GET", 200)]
    [InlineData("PUT", 200)]
    [InlineData("POST", 500)]
    public void A_web_request_sends_and_returns_body_and_headers(string method, int status)
    {
        // Registered before sending, because Send blocks until the reply has come. It serves one
        // request and echoes its method, headers and body.
        _ = _server.GetContextAsync().ContinueWith(async task =>
        {
            var (request, reply) = (task.Result.Request, task.Result.Response);
            reply.StatusCode = status;
            reply.AddHeader("Seen", $"{request.HttpMethod} {request.ContentType} {request.Headers["Game"]}");
            // Status and headers are set before this copy, since the first body bytes send them
            // off.
            await request.InputStream.CopyToAsync(reply.OutputStream);
            reply.Close();
        });
        var answer = Send(new(_address, new HttpMethod(method))
        {
            Body = method == "GET" ? null : "TIME"u8.ToArray(),
            Headers = new Dictionary<string, string> { ["Content-Type"] = "application/text", ["Game"] = "1" },
        });
        // A status of 500 is a reply and not an error; only Succeeded tells it apart.
        Assert.Null(answer.Error);
        Assert.Equal((status, status < 300), (answer.Value!.Status, answer.Value.Succeeded));
        Assert.Equal(method == "GET" ? "" : "TIME", Encoding.UTF8.GetString(answer.Value.Body));
        // GET has no body and so sends no content type, which leaves two spaces. The lower-case
        // name shows that header lookup ignores case.
        Assert.Equal(method == "GET" ? "GET  1" : $"{method} application/text 1", answer.Value.Headers["seen"]);
    }

    [Fact]
    public void A_web_request_fails_after_its_time_limit_on_the_game_clock()
    {
        var answers = new List<Answer<WebReply>>();
        // The server never takes up this request, so only the limit can end it: nothing at 19.9
        // seconds, the error by 20.1.
        new Web(_world.Context).Send(new(_address, HttpMethod.Get) { TimeLimit = TimeSpan.FromSeconds(20) }, answers.Add);
        _world.Pass(19.9);
        Assert.Empty(answers);
        _world.Pass(0.2);
        _world.Main.DeliverUntil(() => answers.Count > 0);
        Assert.Equal(Web.TimeLimitReached, Assert.Single(answers).Error);
    }

    [Theory]
    [InlineData("")]
    [InlineData("ftp://localhost/a")]
    [InlineData("nonsense")]
    [InlineData("http://localhost:1/")]
    public void An_unreachable_address_is_an_error(string address) => Assert.True(Send(new(address, HttpMethod.Get)).Failed);

    [Fact]
    public void A_folder_can_serve_as_content_server()
    {
        File.WriteAllText(_world.File("Data No.byte"), "12");
        // Ask delivers a single time, which is enough because reading a file counts as local work
        // that Deliver waits for. The space in the name is left unescaped on purpose of the check.
        WebReply Get(string name, string method = "GET") =>
            _world.Ask<WebReply>(done => new Web(_world.Context).Send(new($"file://{_world.Folder}/{name}", new HttpMethod(method)), done)).Value!;

        Assert.Equal("12", Encoding.UTF8.GetString(Get("Data No.byte").Body));
        Assert.Equal(404, Get("none").Status);
        Assert.Equal(405, Get("Data No.byte", "PUT").Status);
    }
}
