namespace Wardens.Bench;

/// <summary>Measures with a fixed piece of work how fast this machine is, so that slower machines get more time.</summary>
static class Pace
{
    /// <summary>The milliseconds that this work takes on the machine for which the bounds were set.</summary>
    public const double Usual = 14;

    const int Tries = 15, Words = 40_000;

    /// <summary>The milliseconds that it takes here.</summary>
    public static double Milliseconds => field > 0 ? field : field = Enumerable.Range(0, Tries).Min(_ => Times.Of(Work));

    /// <summary>How many times longer everything takes here; never below 1, because the bounds hold for fast machines too.</summary>
    public static double Slowness => Math.Max(1, Milliseconds / Usual);

    /// <summary>Sorts, looks up and sums, as a frame does.</summary>
    static void Work()
    {
        var dice = new Random(1);
        var words = Enumerable.Range(0, Words).Select(_ => $"{dice.Next()}").ToList();
        words.Sort(StringComparer.Ordinal);
        var places = words.Distinct().Index().ToDictionary(entry => entry.Item, entry => entry.Index);
        if (words.Sum(word => (long)places[word]) < 0) throw new InvalidOperationException();
    }
}
