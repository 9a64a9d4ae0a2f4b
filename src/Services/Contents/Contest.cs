namespace Wardens.Services;

/// <summary>Where a contest stands. Scores count only while it runs.</summary>
public enum ContestState { None, Running, Stopped, Counting, Counted }

/// <summary>A player's score in a contest, and when he reached it. Higher is better; of equal scores the earlier wins.</summary>
public readonly record struct ContestScore(double Value, DateTime Reached);

/// <summary>Simulated players that the program supplies. Their profiles and scores follow from the time alone, so none of it is stored.</summary>
public interface IOtherPlayers
{
    /// <summary>The profiles of all of them at a time.</summary>
    IReadOnlyList<UserInfoPacket> At(DateTime time);

    /// <summary>The score that one of them has by a time in a season; null if he does not take part.</summary>
    /// <param name="place">The ranking, as packets name it; each castle has its own.</param>
    ContestScore? Score(string user, int place, int season, DateTime start, DateTime time);
}

/// <summary>A contest whose seasons last a week. Scores are stored, and a season that ran out while the game was closed ends at the next <see cref="EndPastSeasons"/>.</summary>
sealed class Contest
{
    static readonly TimeSpan Week = TimeSpan.FromDays(7);

    /// <summary>How long before the end of a season each state begins: so short that players hardly ever find the contest closed.</summary>
    static readonly (ContestState State, TimeSpan Before)[] Ends =
        [(ContestState.Stopped, TimeSpan.FromMinutes(10)), (ContestState.Counting, TimeSpan.FromMinutes(6)), (ContestState.Counted, TimeSpan.FromMinutes(2))];

    readonly SavedValue<Book> _book;
    readonly DateTime _first;
    readonly Func<IOtherPlayers?> _otherPlayers;
    readonly IReadOnlyList<int> _places;

    /// <param name="book">What is known of the players.</param>
    /// <param name="first">The day of the server's first start; the first season began on or before it.</param>
    /// <param name="begins">The day of the week on which seasons change.</param>
    /// <param name="places">The rankings that it has.</param>
    public Contest(SavedValue<Book> book, DateTime first, DayOfWeek begins, IReadOnlyList<int> places, Func<IOtherPlayers?> otherPlayers)
    {
        (_book, _places, _otherPlayers) = (book, places, otherPlayers);
        _first = first.Date.AddDays(-((first.DayOfWeek - begins + 7) % 7));
    }

    /// <summary>What is kept of a contest.</summary>
    public sealed class Book
    {
        public int Season { get; set; }
        public Dictionary<string, Player> Players { get; set; } = [];

        /// <summary>The best three of the season before.</summary>
        public List<RankerPacket> Best { get; set; } = [];
    }

    /// <summary>How one player stands, in this season and in the one before.</summary>
    public sealed class Player
    {
        public int Season { get; set; }
        public int PrevSeason { get; set; }

        /// <summary>For which ranking he plays; 0 before he has chosen.</summary>
        public int Place { get; set; }
        public int PrevPlace { get; set; }
        public double Score { get; set; }
        public double PrevScore { get; set; }
        public DateTime Reached { get; set; }
        public int PrevRanking { get; set; }
        public float PrevShare { get; set; }
        public long Entries { get; set; }
        public int EntriesToday { get; set; }
        public DateTime Today { get; set; }
    }

    public int Season => _book.Value.Season;

    public DateTime Start => _first + Week * (Season - 1);

    public DateTime NextSeason => Start + Week;

    /// <summary>When scores stop counting.</summary>
    public DateTime End => NextSeason - Ends[0].Before;

    public IReadOnlyList<RankerPacket> Best => _book.Value.Best;

    public ContestState StateAt(DateTime now) =>
        Ends.LastOrDefault(end => now >= NextSeason - end.Before) is { State: not ContestState.None } end ? end.State : ContestState.Running;

    /// <summary>When the next state or season begins.</summary>
    public DateTime NextChange(DateTime now) => Ends.Select(end => NextSeason - end.Before).Append(NextSeason).First(change => change > now || change == NextSeason);

    /// <summary>
    /// Ends the seasons that are over. If the clock was turned back by up to a week, or shows a time before the first season, the present season stays.
    /// If it was turned back by more, it had been far ahead: then the contest goes on with the season that is due now.
    /// </summary>
    public void EndPastSeasons(DateTime now)
    {
        var book = _book.Value;
        var due = (int)Math.Floor((now - _first) / Week) + 1;
        if (book.Season > 0 && (due < 1 || book.Season - due is 0 or 1)) return;
        due = Math.Max(1, due);
        // If several seasons have passed, players took part only in the first of them.
        if (book.Season > 0) EndSeason(book);
        if (book.Season > 0 && due != book.Season + 1)
        {
            foreach (var player in book.Players.Values) Forget(player);
            book.Season = due - 1;
            book.Best = BestOf(Rankings());
        }
        book.Season = due;
        _book.Set(book);
    }

    public Player? Find(string user) => _book.Value.Players.GetValueOrDefault(user);

    /// <summary>Lets a player play for a ranking. The first choice holds for the season.</summary>
    public bool Choose(string user, int place, DateTime now)
    {
        var player = Enter(user, now);
        if (player.Place != 0 && player.Place != place) return false;
        player.Place = place;
        _book.Set(_book.Value);
        return true;
    }

    /// <summary>Takes a score; the best of the season counts.</summary>
    public void Score(string user, int place, double score, DateTime now)
    {
        var player = Enter(user, now);
        player.Place = place;
        player.Entries++;
        player.EntriesToday++;
        if (score > player.Score) (player.Score, player.Reached) = (score, now);
        _book.Set(_book.Value);
    }

    /// <summary>Forgets a player.</summary>
    public void Leave(string user)
    {
        var book = _book.Value;
        if (!book.Players.Remove(user) & book.Best.RemoveAll(ranker => ranker._uuid == user) == 0) return;
        _book.Set(book);
    }

    /// <summary>Who stands where in a ranking, the best first.</summary>
    public List<(string User, ContestScore Score)> Ranking(int place, DateTime now)
    {
        var time = now < End ? now : End;
        var company = _otherPlayers();
        var players = from player in _book.Value.Players
                      where player.Value.Season == Season && player.Value.Place == place && player.Value.Score > 0
                      select (player.Key, new ContestScore(player.Value.Score, player.Value.Reached));
        var guests = from guest in company?.At(time) ?? []
                     let score = company!.Score(guest.userUUID!, place, Season, Start, time)
                     where score is not null
                     select (guest.userUUID!, score.Value);
        return [.. players.Concat(guests).OrderByDescending(one => one.Item2.Value).ThenBy(one => one.Item2.Reached)];
    }

    /// <summary>How many play for a ranking, also those who have reached nothing yet.</summary>
    public int Count(int place, DateTime now) =>
        Ranking(place, now).Count + _book.Value.Players.Values.Count(player => player.Season == Season && player.Place == place && player.Score == 0);

    Player Enter(string user, DateTime now)
    {
        var players = _book.Value.Players;
        if (!players.TryGetValue(user, out var player)) players[user] = player = new();
        player.Season = Season;
        if (player.Today != now.Date) (player.Today, player.EntriesToday) = (now.Date, 0);
        return player;
    }

    List<(string User, ContestScore Score, int Ranking, int Of)> Rankings() =>
        [.. _places.SelectMany(place => Ranking(place, NextSeason) is var all ? all.Select((one, i) => (one.User, one.Score, i + 1, all.Count)) : [])];

    void EndSeason(Book book)
    {
        var rankings = Rankings();
        foreach (var (user, player) in book.Players)
        {
            var (ranking, of) = rankings.Find(one => one.User == user) is { User: not null } found && player.Season == book.Season ? (found.Ranking, found.Of) : (0, 1);
            (player.PrevSeason, player.PrevPlace, player.PrevScore) = player.Season == book.Season ? (player.Season, player.Place, player.Score) : (0, 0, 0);
            (player.PrevRanking, player.PrevShare) = (ranking, 100f * ranking / of);
            (player.Season, player.Place, player.Score) = (0, 0, 0);
        }
        book.Best = BestOf(rankings);
    }

    static void Forget(Player player) => (player.PrevSeason, player.PrevPlace, player.PrevScore, player.PrevRanking, player.PrevShare) = (0, 0, 0, 0, 0);

    static List<RankerPacket> BestOf(List<(string User, ContestScore Score, int Ranking, int Of)> rankings) =>
        [.. rankings.Where(one => one.Ranking <= 3).Select(one => new RankerPacket { _uuid = one.User, _ranking = one.Ranking, _score = one.Score.Value })];
}
