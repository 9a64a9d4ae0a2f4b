namespace Wardens.Services;

/// <summary>The game's line to the contents server: rankings, contests, profiles and names.</summary>
public interface IContentsConnection : IDisposable
{
    bool Connected { get; }

    /// <summary>Why the last attempt or connection ended.</summary>
    string? LastError { get; }

    /// <summary>Connects, and again after every loss.</summary>
    /// <param name="login">Makes the frame that leaves first on every new connection; called on the main thread.</param>
    /// <param name="received">Hears every packet on the main thread.</param>
    void Open(Func<byte[]> login, Action<Packet> received);

    /// <summary>Sends a whole frame; false without a connection. What a lost connection leaves unsent follows the next login.</summary>
    bool Send(byte[] frame);
}
