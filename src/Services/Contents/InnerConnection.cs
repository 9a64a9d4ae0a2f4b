namespace Wardens.Services;

/// <summary>A line to a contents server inside this process: connected from the start.</summary>
public sealed class InnerConnection(ContentsServer server, ServiceContext context) : IContentsConnection
{
    Func<byte[]>? login;
    Action<Packet>? received;
    ContentsServer.Session? session;

    public bool Connected { get; private set; } = true;

    public string? LastError { get; private set; }

    public void Open(Func<byte[]> login, Action<Packet> received)
    {
        (this.login, this.received) = (login, received);
        Connect();
    }

    // The same frames as over the network, so that what works here works there.
    void Connect()
    {
        session = server.Connect(frame => context.Post(() =>
        {
            if (Connected) received!(Packet.Parse(frame));
        }));
        session.Receive(Packet.Parse(login!()));
    }

    public bool Send(byte[] frame)
    {
        if (!Connected || session is null) return false;
        try
        {
            session.Receive(Packet.Parse(frame));
        }
        catch (InvalidDataException e)
        {
            LastError = e.Message;
            Connect();
        }
        return true;
    }

    public void Dispose() => Connected = false;
}
