namespace Wardens.Game;

/// <summary>The time between the two dates of a row. With a day in the column Again it comes back on that day, and each year from then on.</summary>
public sealed class Term(RowReader r, DateTime start, DateTime end)
{
    readonly DateTime _again = r.End("Again");

    /// <summary>How often it has come back: 0 in the first year.</summary>
    public int Returns
    {
        get
        {
            var now = DataHost.Now.ServerTime();
            if (now < _again) return 0;
            var years = now.Year - _again.Year;
            return now < _again.AddYears(years) ? years : years + 1;
        }
    }

    public DateTime Start => Returns is > 0 and var times ? _again.AddYears(times - 1) : start;

    /// <summary>An open end stays open.</summary>
    public DateTime End => Returns is > 0 and var times && end.Year + times <= DateTime.MaxValue.Year ? end.AddYears(times) : end;

    /// <summary>The key under which a save keeps the progress of one year: the row's own in the first, another one in each later year.</summary>
    public static int GetSaveKey(int key, int returns) => key + 1000 * returns;
}
