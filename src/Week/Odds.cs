namespace Wardens.Week;

/// <summary>The chance to win a battle by the power of the line: the curve that fits all of its tries best.</summary>
/// <param name="Middle">The natural logarithm of the power that wins half of the fights.</param>
/// <param name="Width">How slowly the chance rises with the power.</param>
readonly record struct Odds(double Middle, double Width)
{
    /// <summary>The width that most battles have, and how much it counts against the tries: a few of them say little about the width.</summary>
    const double UsualWidth = 0.07, Faith = 2;

    public static Odds Of(IReadOnlyCollection<TriedFight> tries)
    {
        var powers = tries.Select(fight => Math.Log(fight.Power)).ToList();
        return (from width in Enumerable.Range(0, 20).Select(i => 0.02 * Math.Pow(1.15, i))
                from step in Enumerable.Range(-30, 61 + (int)((powers.Max() - powers.Min()) * 100))
                select new Odds(powers.Min() + step * 0.01, width)).MaxBy(Likelihood);

        double Likelihood(Odds odds) => tries.Sum(fight => Math.Log(Math.Clamp(fight.IsWon ? odds.At(fight.Power) : 1 - odds.At(fight.Power), 0.01, 1)))
            - Faith * Math.Pow(Math.Log(odds.Width / UsualWidth), 2);
    }

    /// <summary>The chance to win with this power.</summary>
    public double At(double power) => 1 / (1 + Math.Exp((Middle - Math.Log(power)) / Width));

    /// <summary>The power that wins with this chance.</summary>
    public double PowerFor(double chance) => Math.Exp(Middle + Width * Math.Log(chance / (1 - chance)));
}
