/*
 * Lets a simulated casual player play one day of a seeded game, compares the evening's Lamps and
 * Captain with the first day of the plan, within 4 and 2, and fails on any log line that is not
 * Info.
 */
using Wardens.Week;

namespace Wardens.Game.Tests;

/// <summary>The first evening of a new player, through real fights.</summary>
[Collection(nameof(GameData))]
public sealed class FirstDayTests
{
    [Fact]
    public void A_simulated_first_day_matches_the_plan_without_errors()
    {
        var lines = new List<string>();
        using var before = new HostsBefore();
        Log.Forget();
        Log.Written += Hear;
        try
        {
            using var game = new WeekGame(TestGame.Content, seed: 1);
            var player = new WeekPlayer(game, Habit.Casual);
            var evening = Assert.Single(player.Play(days: 1));
            var plan = Plan.Days[0];
            Assert.InRange(evening.Lamps, plan.Lamps - 4, plan.Lamps + 4);
            Assert.InRange(evening.Captain, plan.Captain - 2, plan.Captain + 2);
            Assert.Equal([], lines);
        }
        finally
        {
            // Log.Written outlives the test, so Hear must be removed even after a failed
            // assertion.
            Log.Written -= Hear;
        }

        void Hear(LogLine line)
        {
            if (line.Level != LogLevel.Info) lines.Add(line.Text);
        }
    }
}
