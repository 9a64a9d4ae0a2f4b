using System.Net;
using System.Net.Sockets;
using System.Threading.Channels;

namespace Wardens.Services;

/// <summary>A line to a contents server on the network. It works beside the main thread and tries again for as long as it is open.</summary>
public sealed class TcpConnection(string address, int port, ServiceContext context) : IContentsConnection
{
    static readonly TimeSpan Pause = TimeSpan.FromSeconds(2);

    readonly Channel<byte[]> outgoing = Channel.CreateUnbounded<byte[]>();
    readonly CancellationTokenSource end = new();
    volatile bool connected;

    public bool Connected => connected && !end.IsCancellationRequested;

    public string? LastError { get; private set; }

    public void Open(Func<byte[]> login, Action<Packet> received) => Task.Run(() => Run(login, packet => context.Post(() =>
    {
        if (!end.IsCancellationRequested) received(packet);
    })));

    public bool Send(byte[] frame) => Connected && outgoing.Writer.TryWrite(frame);

    async Task Run(Func<byte[]> login, Action<Packet> received)
    {
        while (!end.IsCancellationRequested)
        {
            try
            {
                using var client = new TcpClient(AddressFamily.InterNetwork) { NoDelay = true };
                await client.ConnectAsync(IPAddress.Parse(address), port, end.Token);
                await client.GetStream().WriteAsync(await OnMainThread(login), end.Token);
                await Packet.Exchange(client.GetStream(), outgoing.Reader, received, end.Token);
            }
            catch (Exception e)
            {
                LastError = e.Message;
            }
            connected = false;
            // An await that was cancelled while closing is no failure.
            await Task.Delay(Pause, context.Time, end.Token).ConfigureAwait(ConfigureAwaitOptions.SuppressThrowing);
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
                connected = true;
            }
            catch (Exception e)
            {
                made.SetException(e);
            }
        });
        return made.Task.WaitAsync(end.Token);
    }

    public void Dispose() => end.Cancel();
}
