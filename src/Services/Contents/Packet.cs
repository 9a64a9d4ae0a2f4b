using System.Buffers.Binary;
using System.Threading.Channels;
using MessagePack;

namespace Wardens.Services;

/// <summary>One message between the game and the contents server. As a frame it has its whole length, its id and its type in front.</summary>
public readonly record struct Packet(short Id, byte Type, byte[] Body)
{
    public const int HeaderSize = 7;

    /// <summary>A frame that claims to be longer is damaged.</summary>
    public const int LargestFrame = 809_600;

    static readonly MessagePackSerializerOptions Options = MessagePackSerializerOptions.Standard.WithSecurity(MessagePackSecurity.UntrustedData);

    public static byte[] Frame(short id, ReadOnlySpan<byte> body)
    {
        var frame = new byte[HeaderSize + body.Length];
        BinaryPrimitives.WriteInt32LittleEndian(frame, frame.Length);
        BinaryPrimitives.WriteInt16LittleEndian(frame.AsSpan(4), id);
        body.CopyTo(frame.AsSpan(HeaderSize));
        return frame;
    }

    public static byte[] Frame<T>(PacketType type, T record) => Frame((short)type, MessagePackSerializer.Serialize(record, Options));

    /// <exception cref="MessagePackSerializationException">The body is no such record.</exception>
    public T Read<T>() => MessagePackSerializer.Deserialize<T>(Body, Options);

    /// <exception cref="InvalidDataException">This is no whole frame.</exception>
    public static Packet Parse(ReadOnlySpan<byte> frame)
    {
        if (frame.Length < HeaderSize || BinaryPrimitives.ReadInt32LittleEndian(frame) != frame.Length) throw new InvalidDataException($"{frame.Length} bytes are no whole frame");
        return new(BinaryPrimitives.ReadInt16LittleEndian(frame[4..]), frame[6], frame[HeaderSize..].ToArray());
    }

    /// <exception cref="InvalidDataException">The length is impossible: nothing after it can be trusted.</exception>
    /// <exception cref="EndOfStreamException">The other side has closed the stream.</exception>
    internal static async Task<Packet> Receive(Stream stream, CancellationToken end)
    {
        var start = new byte[sizeof(int)];
        await stream.ReadExactlyAsync(start, end);
        var length = BinaryPrimitives.ReadInt32LittleEndian(start);
        if (length is < HeaderSize or > LargestFrame) throw new InvalidDataException($"a frame of {length} bytes");
        var frame = new byte[length];
        start.CopyTo(frame, 0);
        await stream.ReadExactlyAsync(frame.AsMemory(start.Length), end);
        return Parse(frame);
    }

    /// <summary>Carries packets both ways until one side closes the stream or sends an invalid frame.</summary>
    internal static async Task Exchange(Stream stream, ChannelReader<byte[]> outgoing, Action<Packet> received, CancellationToken end)
    {
        using var over = CancellationTokenSource.CreateLinkedTokenSource(end);
        var sending = Send(stream, outgoing, over.Token);
        try
        {
            while (true) received(await Receive(stream, over.Token));
        }
        finally
        {
            await over.CancelAsync();
            await sending;
        }
    }

    static async Task Send(Stream stream, ChannelReader<byte[]> outgoing, CancellationToken end)
    {
        try
        {
            await foreach (var frame in outgoing.ReadAllAsync(end)) await stream.WriteAsync(frame, end);
        }
        catch (Exception e) when (e is IOException or OperationCanceledException)
        {
            // Ends the receiving half too, which reports the error.
            stream.Close();
        }
    }
}
