namespace Wardens.Services;

/// <summary>A line to a contents server inside this process: connected from the start.</summary>
public sealed class InProcessConnection(ContentsServer server, ServiceContext context) : IContentsConnection
{
    Func<byte[]>? _login;
    Action<Packet>? _received;
    ContentsServer.Session? _session;

    public bool Connected { get; private set; } = true;

    public string? LastError { get; private set; }

    public void Open(Func<byte[]> login, Action<Packet> received)
    {
        (_login, _received) = (login, received);
        Connect();
    }

    // The same frames as over the network, so that what works here works there.
    void Connect()
    {
        _session?.Dispose();
        _session = server.Connect(frame => context.Post(() =>
        {
            if (Connected) _received!(Packet.Parse(frame));
        }));
        _session.Receive(Packet.Parse(_login!()));
    }

    public bool Send(byte[] frame)
    {
        if (!Connected || _session is null) return false;
        try
        {
            _session.Receive(Packet.Parse(frame));
        }
        catch (InvalidDataException e)
        {
            LastError = e.Message;
            Connect();
        }
        return true;
    }

    public void Dispose()
    {
        Connected = false;
        _session?.Dispose();
    }
}
