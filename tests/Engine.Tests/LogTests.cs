/*
 * Makes standard error fail on each write and checks that a logged error still arrives in the list
 * of errors.
 */
namespace Wardens.Engine.Tests;

public sealed class LogTests : EngineTest
{
    [Fact]
    public void A_log_line_that_cannot_be_printed_still_reaches_listeners()
    {
        // AutoFlush passes each write on at once, so the failure comes inside Log.Error and not at
        // some later flush.
        var (before, full) = (Console.Error, new StreamWriter(new Full()) { AutoFlush = true });
        Console.SetError(full);
        try
        {
            Log.Error("no room");
        }
        finally
        {
            // Standard error belongs to the whole process.
            Console.SetError(before);
        }
        Assert.Contains("no room", Errors);
    }

    /// <summary>A file on a full disk, or a terminal that was closed.</summary>
    sealed class Full : MemoryStream
    {
        public override void Write(ReadOnlySpan<byte> buffer) => throw new IOException("no room");

        public override void Write(byte[] buffer, int offset, int count) => throw new IOException("no room");
    }
}
