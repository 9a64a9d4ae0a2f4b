/*
 * Turns a request for an absolute address into one answer through a callback. The public Send
 * sorts addresses by scheme and moves the work to the thread pool: http and https go through one
 * shared client, file addresses through Read, which imitates a server's status codes. A reply with
 * an error status still counts as a reply; an error answer means a bad address, a failed transfer
 * or read, or a passed time limit.
 */
using System.Net;
using System.Net.Http.Headers;

namespace Wardens.Services;

/// <summary>One request to an http, https or file address.</summary>
public sealed record WebRequest(string Address, HttpMethod Method)
{
    public byte[]? Body { get; init; }
    public IReadOnlyDictionary<string, string> Headers { get; init; } = new Dictionary<string, string>();
    public TimeSpan TimeLimit { get; init; } = TimeSpan.FromSeconds(30);
}

/// <summary>What a server replied, also when it reports an error.</summary>
public sealed record WebReply(int Status, IReadOnlyDictionary<string, string> Headers, byte[] Body)
{
    public bool Succeeded => Status is >= 200 and < 300;
}

/// <summary>Asks servers on the web. The answer is an error only when no reply came.</summary>
public interface IWeb
{
    void Send(WebRequest request, Action<Answer<WebReply>> done);
}

/// <summary>Sends requests over the network. A file address reads from a folder, which can stand in for a content server.</summary>
public sealed class Web(ServiceContext context) : LocalService(context), IWeb
{
    public const string NoAddress = "no address is set";
    public const string TimeLimitReached = "no answer within the time limit";

    /// <summary>More than any file of the game has. A longer reply is an error, so that it cannot fill the memory.</summary>
    const int LargestReply = 256 << 20;

    /// <summary>
    /// One client serves all requests, so connections are reused; each is retired after five
    /// minutes, so that a changed DNS entry is noticed. Without cookies, no reply influences a
    /// later request.
    /// </summary>
    static readonly HttpClient Client = new(new SocketsHttpHandler { UseCookies = false, PooledConnectionLifetime = TimeSpan.FromMinutes(5) })
    {
        // The client's own limit is off, so only the token made for each request ends it.
        Timeout = Timeout.InfiniteTimeSpan,
        MaxResponseContentBufferSize = LargestReply,
    };

    public void Send(WebRequest request, Action<Answer<WebReply>> done)
    {
        if (!Accepts(done)) return;
        if (!Uri.TryCreate(request.Address, UriKind.Absolute, out var address))
            Answer(done, new(null, request.Address.Length == 0 ? NoAddress : $"\"{request.Address}\" is no address"));
        else if (address.IsFile)
        {
            // Read must balance this with OperationCompleted, which it does in its finally block.
            Context.Main.OperationStarted();
            Task.Run(() => Read(address, request, done));
        }
        else if (address.Scheme == Uri.UriSchemeHttp || address.Scheme == Uri.UriSchemeHttps)
        {
            // The clock starts here, before the task runs, and covers both the headers and the
            // body. File reads ignore TimeLimit.
            var limit = new CancellationTokenSource(request.TimeLimit, Context.Time);
            Task.Run(() => Send(address, request, limit, done));
        }
        else Answer(done, new(null, $"\"{request.Address}\" is no web address"));
    }

    async Task Send(Uri address, WebRequest request, CancellationTokenSource limit, Action<Answer<WebReply>> done)
    {
        using var end = limit;
        try
        {
            using var message = new HttpRequestMessage(request.Method, address);
            if (request.Body is not null) message.Content = new ByteArrayContent(request.Body);
            // The message refuses content headers such as Content-Type, which then go to the
            // body's headers. Without a body they are dropped.
            foreach (var (name, value) in request.Headers)
                if (!message.Headers.TryAddWithoutValidation(name, value)) message.Content?.Headers.TryAddWithoutValidation(name, value);
            using var reply = await Client.SendAsync(message, limit.Token);
            var body = await reply.Content.ReadAsByteArrayAsync(limit.Token);
            Answer(done, new(new((int)reply.StatusCode, Headers(reply.Headers, reply.Content.Headers), body)));
        }
        catch (OperationCanceledException)
        {
            Answer(done, new(null, TimeLimitReached));
        }
        catch (Exception e) when (e is HttpRequestException or IOException or FormatException)
        {
            Answer(done, new(null, e.Message));
        }
    }

    /// <summary>
    /// Joins repeated values, so "a" and "b" become "a, b", and finds names in any case. Without
    /// groups the result is empty.
    /// </summary>
    static Dictionary<string, string> Headers(params IEnumerable<HttpHeaders> groups) =>
        groups.SelectMany(group => group).ToDictionary(header => header.Key, header => string.Join(", ", header.Value), StringComparer.OrdinalIgnoreCase);

    void Read(Uri address, WebRequest request, Action<Answer<WebReply>> done)
    {
        try
        {
            // Methods other than GET yield 405 and a missing file 404, both with an empty body and
            // as replies, not errors.
            var (status, body) = request.Method != HttpMethod.Get ? (HttpStatusCode.MethodNotAllowed, [])
                : File.Exists(address.LocalPath) ? (HttpStatusCode.OK, File.ReadAllBytes(address.LocalPath))
                : (HttpStatusCode.NotFound, (byte[])[]);
            Answer(done, new(new((int)status, Headers(), body)));
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Answer(done, new(null, e.Message));
        }
        finally
        {
            Context.Main.OperationCompleted();
        }
    }
}
