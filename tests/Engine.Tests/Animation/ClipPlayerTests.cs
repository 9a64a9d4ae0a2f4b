/*
 * Runs a ClipPlayer without nodes or frames and checks which marks and ends it reports and which
 * state it shows. The main test reads short scripts, turns each word into one call on the player,
 * and compares the collected reports and the final state as text. Clips holds a loop and a single
 * blow; other names, such as dance, have no clip and stand for missing ones. The remaining tests
 * cover how long a missing clip lasts and what happens when a report itself starts a new state.
 */
using System.Globalization;

namespace Wardens.Engine.Tests;

public class ClipPlayerTests
{
    /// <summary>
    /// Marks are in seconds while Progress is a share of the length: .4 s of blow is 0.8. A loop
    /// counts on past 1, so 1.3 is the second round of walk. Only blow names a SpeedParameter, so
    /// setting AttackSpeed leaves walk alone.
    /// </summary>
    static readonly ClipSet Clips = new(
    [
        new Clip { Name = "walk", Length = 1, Loops = true, Marks = [new(.25f, "left", ""), new(.75f, "right", "")] },
        new Clip { Name = "blow", Length = .5f, SpeedParameter = "AttackSpeed", Marks = [new(0, "swing", ""), new(.3f, "hit", "")] },
    ]);

    /// <summary>Words are play:state, queue:state, fade:state (0.2 s), speed:x, number:x, progress:x, and seconds to go on.</summary>
    [Theory]
    [InlineData("play:walk .1 .1", "", "walk 0.2")]
    [InlineData("play:blow .2 play:blow", "swing", "blow 0")]
    [InlineData("play:blow .4", "swing hit", "blow 0.8")]
    [InlineData("play:blow 9 9", "swing hit blow!", "blow 1")]
    [InlineData("play:walk 1.3", "left right walk! left", "walk 1.3")]
    [InlineData("play:walk progress:2.5 .3", "right", "walk 2.8")]
    [InlineData("play:dance .3 .1", "", "dance 0.8")]
    [InlineData("play:dance .3 .2", "dance!", "dance 1")]
    [InlineData("play:blow queue:walk .6", "swing hit blow!", "walk 0.1")]
    [InlineData("play:blow .6 queue:walk .1", "swing hit blow!", "walk 0.1")]
    [InlineData("play:walk .2 queue:blow queue:dance 1.4", "left right walk! swing hit blow!", "dance 0.2")]
    [InlineData("play:walk queue:blow play:dance .6", "dance!", "dance 1")]
    [InlineData("play:walk .5 fade:blow .1", "left swing", "walk 0.5")]
    [InlineData("play:walk .5 fade:blow .1 .1", "left swing", "blow 0.4")]
    [InlineData("play:blow .2 fade:walk .2", "swing", "walk 0.2")]
    [InlineData("speed:0 play:blow 1", "", "blow 0")]
    [InlineData("speed:2 play:walk .2", "left", "walk 0.4")]
    [InlineData("number:2 play:blow .2", "swing hit", "blow 0.8")]
    [InlineData("number:2 play:walk .2", "", "walk 0.2")]
    public void Clips_report_marks_and_ends_and_show_the_expected_state(string script, string expectedReports, string expectedState)
    {
        // Time left over at an end goes to the queued state: blow takes .5 of .6 s and walk gets
        // .1. During a fade of .2 s the new clip already runs and reports, but State and Progress
        // stay with the old one until the fade is over; blow then stands at .2 / .5 = 0.4.
        var player = new ClipPlayer(Clips);
        var reports = new List<string>();
        player.Marked += (name, _) => reports.Add(name);
        player.Completed += state => reports.Add(state + "!");
        foreach (var word in script.Split(' '))
        {
            // Names do not parse and give 0, which their cases ignore.
            var number = float.TryParse(word.Split(':')[^1], CultureInfo.InvariantCulture, out var value) ? value : 0;
            switch (word.Split(':'))
            {
                case ["play", var state]: player.Play(state); break;
                case ["fade", var state]: player.Play(state, .2f); break;
                case ["queue", var state]: player.Queue(state); break;
                case ["speed", _]: player.Speed = number; break;
                case ["number", _]: player.Set("AttackSpeed", number); break;
                // Jumping reports nothing: from 2.5 on, only the right at 2.75 is heard.
                case ["progress", _]: player.Progress = number; break;
                // A word without a colon is a span of seconds.
                default: player.Advance(number); break;
            }
        }
        Assert.Equal(expectedReports, string.Join(' ', reports));
        Assert.Equal(expectedState, string.Create(CultureInfo.InvariantCulture, $"{player.State} {MathF.Round(player.Progress, 3)}"));
    }

    [Fact]
    public void A_missing_clip_lasts_half_a_second()
    {
        var player = new ClipPlayer(Clips);
        var frames = 0;
        var ended = false;
        player.Completed += _ => ended = true;
        player.Play("missing");
        // The frame that raises the end is counted too, so 30 frames of 1/60 s make the half
        // second.
        for (; !ended; frames++) player.Advance(1 / 60f);
        Assert.Equal(30, frames);
    }

    /// <summary>
    /// Started by the mark at 0, dance silences hit and the end of blow. Started by the end, it
    /// gets none of the 1.5 s left over, unlike a queued state; otherwise it would end at once and
    /// start itself again.
    /// </summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_state_started_by_a_report_begins_at_zero_and_stops_the_reports_of_the_last_one(bool onMark)
    {
        var player = new ClipPlayer(Clips);
        var reports = new List<string>();
        player.Marked += (name, _) =>
        {
            reports.Add(name);
            if (onMark) player.Play("dance");
        };
        player.Completed += state =>
        {
            reports.Add(state);
            player.Play("dance");
        };
        player.Play("blow");
        player.Advance(2);
        Assert.Equal(onMark ? ["swing"] : ["swing", "hit", "blow"], reports);
        Assert.Equal(("dance", 0f), (player.State, player.Progress));
    }
}
