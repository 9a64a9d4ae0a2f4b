using System.Net;
using System.Net.Sockets;
using System.Threading.Channels;

namespace Wardens.Services;

/// <summary>Opens a contents server to the network.</summary>
public sealed class ContentsHost : IDisposable
{
    public const int DefaultPort = 37371;

    readonly TcpListener _listener;
    readonly CancellationTokenSource _end = new();

    /// <param name="server">Answers the players.</param>
    /// <param name="address">Where to listen; the loopback address keeps the server on this machine.</param>
    /// <param name="port">0 takes a free one.</param>
    public ContentsHost(ContentsServer server, IPAddress address, int port = DefaultPort)
    {
        _listener = new TcpListener(address, port);
        _listener.Start();
        Task.Run(() => Listen(server));
    }

    public int Port => ((IPEndPoint)_listener.LocalEndpoint).Port;

    async Task Listen(ContentsServer server)
    {
        while (!_end.IsCancellationRequested)
        {
            try
            {
                var client = await _listener.AcceptTcpClientAsync(_end.Token);
                _ = Serve(server, client);
            }
            catch (Exception e) when (e is SocketException or OperationCanceledException)
            {
                // The caller hung up before the connection was accepted, or this host is closing.
            }
        }
    }

    async Task Serve(ContentsServer server, TcpClient client)
    {
        using var _ = client;
        client.NoDelay = true;
        var outgoing = Channel.CreateUnbounded<byte[]>();
        using var session = server.Connect(frame => outgoing.Writer.TryWrite(frame));
        try
        {
            await Packet.Exchange(client.GetStream(), outgoing.Reader, session.Receive, _end.Token);
        }
        catch (Exception e) when (e is IOException or InvalidDataException or OperationCanceledException or ObjectDisposedException)
        {
            // The player left or sent an invalid frame; either way the connection is closed.
        }
    }

    public void Dispose()
    {
        _end.Cancel();
        _listener.Stop();
    }
}
