/*
 * Checks FrameTimer against two clocks set by hand: the test class is itself the TimeProvider,
 * with a timestamp in whole seconds and a separate date.
 */
namespace Wardens.Engine.Tests;

public sealed class FrameTimerTests : TimeProvider
{
    long _awake;
    DateTimeOffset _date = new(2030, 1, 5, 23, 0, 0, TimeSpan.Zero);

    public override long TimestampFrequency => 1;

    public override long GetTimestamp() => _awake;

    public override DateTimeOffset GetUtcNow() => _date;

    [Theory]
    [InlineData(1, 1, 1)]
    [InlineData(2, 28800, 28800)]
    [InlineData(28800, 28800, 28800)]
    [InlineData(1, 20, 1)]
    [InlineData(1, -3600, 1)]
    public void Sleep_counts_as_time_passed_but_a_corrected_date_does_not(int awake, int passed, double seconds)
    {
        var timer = new FrameTimer(this);
        _awake += awake;
        _date = _date.AddSeconds(passed);
        // A date far ahead of the timestamp counts as sleep; 20 seconds against 1, or a step back,
        // does not. The second lap gives 0, because time is counted once.
        Assert.Equal((seconds, 0), (timer.Lap(), timer.Lap()));
    }
}
