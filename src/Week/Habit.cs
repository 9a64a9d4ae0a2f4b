namespace Wardens.Week;

/// <summary>One session of play: the hours that the player was away before it, and how many minutes it lasts.</summary>
public readonly record struct Visit(double HoursAway, double Minutes);

/// <summary>How a player plays: his visits on the first day and on all others, and how many requests he answers a day.</summary>
public sealed record Habit(string Name, Visit[] FirstDay, Visit[] OtherDays, int Requests)
{
    /// <summary>Looks in on his way to work and in the evening.</summary>
    public static readonly Habit Casual = new("casual", [new(0.5, 35)], [new(14, 7), new(9, 9)], 3);

    /// <summary>Plays for more than an hour a day.</summary>
    public static readonly Habit Eager = new("eager", [new(0.5, 75), new(4, 25)], [new(9, 25), new(6, 20), new(5, 25)], 5);

    public static IReadOnlyList<Habit> All { get; } = [Casual, Eager];

    public Visit[] VisitsOf(int day) => day == 1 ? FirstDay : OtherDays;
}
