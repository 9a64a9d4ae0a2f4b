namespace Wardens.Services;

/// <summary>The game's line to the contents server: rankings, contests, profiles and names.</summary>
public interface IContentsConnection : IDisposable
{
    bool Connected { get; }

    /// <summary>Why the last attempt or connection ended.</summary>
    string? LastError { get; }

    /// <summary>Connects, and connects again whenever the connection is lost.</summary>
    /// <param name="login">Makes the frame that leaves first on every new connection; called on the main thread.</param>
    /// <param name="received">Hears every packet on the main thread.</param>
    void Open(Func<byte[]> login, Action<Packet> received);

    /// <summary>Sends a whole frame; false without a connection. Frames that a lost connection left unsent follow after the next login.</summary>
    bool Send(byte[] frame);
}
