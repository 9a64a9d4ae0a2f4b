namespace Wardens.Game;

/// <summary>The rankings that the players' games keep among themselves: a row for each player, by ranking and season.</summary>
public sealed class znRankingDB : znFirebaseDBBase
{
    const string Rows = "RANKING", CompanyDay = "COMPANY";

    /// <summary>Reads the row of one player. Both callbacks come whether it could be read or not.</summary>
    public void GetMyRanking(znRankingType type, int season, string gameID, Action<Answer<string>> callback, Action? done)
    {
        if (gameID.Length > 0) reference.Get([Rows, $"{type}", $"{season}", gameID], answer =>
        {
            callback(answer);
            done?.Invoke();
        });
    }

    /// <summary>Reads the best rows, the lowest of them first.</summary>
    public void GetTotalRanking(znRankingType type, int season, string orderPath, int count, Action<Answer<IReadOnlyList<Entry>>> callback, Action? done) =>
        reference.Query([Rows, $"{type}", $"{season}"], orderPath, count, answer =>
        {
            callback(answer);
            done?.Invoke();
        });

    /// <summary>Writes the row of a player in place of his old one.</summary>
    public void SendRanking(znRankingType type, int season, string gameID, znRankingScoreData? record)
    {
        if (record is not null && gameID.Length > 0) SetValue(record, Rows, $"{type}", $"{season}", gameID);
    }

    /// <summary>Takes a player out of rankings.</summary>
    public void Remove(IEnumerable<znRankingType> types, int season, string gameID) =>
        reference.SetAll([.. types.Select(type => ((IReadOnlyList<string>)[Rows, $"{type}", $"{season}", gameID], (string?)null))]);

    /// <summary>Updates the rows of the game's own captains once a day, all in one write.</summary>
    public void SendCompany(int season, DateTime now, Captains captains) => reference.Get([CompanyDay], known =>
    {
        var today = SavedJson.Write(now.Date.Ticks);
        if (known.Failed || known.Value == today) return;
        var rows = from captain in Enumerable.Range(0, captains.Count)
                   from row in captains.Rows(captain, now)
                   select ((IReadOnlyList<string>)[Rows, $"{row.Type}", $"{season}", Captains.IdOf(captain)], (string?)SavedJson.Write(row.Row));
        reference.SetAll([.. rows, ([CompanyDay], today)]);
    });
}
