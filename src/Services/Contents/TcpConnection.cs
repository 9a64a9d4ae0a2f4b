/*
 * Keeps one TCP line to the server alive from a background loop: connect, write the login frame,
 * exchange packets until an error, wait, start again. Login creation and received packets are
 * posted to the main thread. The outgoing queue outlives each connection, so frames still in it
 * follow the next login.
 */
using System.Net;
using System.Net.Sockets;
using System.Threading.Channels;

namespace Wardens.Services;

/// <summary>A connection to a contents server on the network. It works beside the main thread, and reconnects until it is disposed.</summary>
public sealed class TcpConnection(string address, int port, ServiceContext context) : IContentsConnection
{
    static readonly TimeSpan Pause = TimeSpan.FromSeconds(2);

    readonly Channel<byte[]> _outgoing = Channel.CreateUnbounded<byte[]>();
    readonly CancellationTokenSource _end = new();
    volatile bool _connected;

    public bool Connected => _connected && !_end.IsCancellationRequested;

    public string? LastError { get; private set; }

    public void Open(Func<byte[]> login, Action<Packet> received) => Task.Run(() => Run(login, packet => context.Post(() =>
    {
        if (!_end.IsCancellationRequested) received(packet);
    })));

    /// <summary>
    /// True means queued, not sent: a frame can still be lost if the connection breaks during its
    /// write.
    /// </summary>
    public bool Send(byte[] frame) => Connected && _outgoing.Writer.TryWrite(frame);

    async Task Run(Func<byte[]> login, Action<Packet> received)
    {
        while (!_end.IsCancellationRequested)
        {
            try
            {
                using var client = new TcpClient(AddressFamily.InterNetwork) { NoDelay = true };
                // Needs a literal IPv4 address; a host name makes Parse throw, which is recorded
                // and retried like a refused connection.
                await client.ConnectAsync(IPAddress.Parse(address), port, _end.Token);
                await client.GetStream().WriteAsync(await OnMainThread(login), _end.Token);
                // Returns only by throwing, even when the server closes the stream, so each ending
                // sets LastError.
                await Packet.Exchange(client.GetStream(), _outgoing.Reader, received, _end.Token);
            }
            catch (Exception e)
            {
                LastError = e.Message;
            }
            _connected = false;
            // An await that was cancelled while closing is no failure.
            await Task.Delay(Pause, context.Time, _end.Token).ConfigureAwait(ConfigureAwaitOptions.SuppressThrowing);
        }
    }

    Task<byte[]> OnMainThread(Func<byte[]> login)
    {
        var made = new TaskCompletionSource<byte[]>(TaskCreationOptions.RunContinuationsAsynchronously);
        context.Post(() =>
        {
            try
            {
                made.SetResult(login());
                // Frames sent from now on only queue up; Exchange drains them after the login is
                // written.
                _connected = true;
            }
            catch (Exception e)
            {
                made.SetException(e);
            }
        });
        return made.Task.WaitAsync(_end.Token);
    }

    public void Dispose() => _end.Cancel();
}
