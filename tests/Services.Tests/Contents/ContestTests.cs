/*
 * Tests the ranking and castle contests of the contents server, with one player, ann, against two
 * fixed guests. Ask sends a request over an in-process line, which it opens and logs in at first
 * use, and returns the one answer of that type; Score, Strength and Castle are built on it. Time
 * moves only when a test advances the world's clock. Seasons must turn over correctly whether the
 * server runs on, as with Until, or is started anew on the same file, as with After.
 */
namespace Wardens.Services.Tests;

public sealed class ContestTests : IDisposable
{
    readonly World _world = new();
    readonly DatabaseFile _file;
    readonly LocalServerClock _clock;
    readonly Guests _guests = new();
    /// <summary>
    /// Replaced when a test restarts the server, while the file and clock stay.
    /// </summary>
    ContentsServer _server;
    InProcessConnection? _line;
    readonly List<Packet> _heard = [];

    public ContestTests()
    {
        _file = DatabaseFile.Open(_world.File("save.db"), new Dictionary<string, string>(), _world.Context).Value!;
        _clock = new(_file, _world.Context);
        _server = Start();
    }

    /// <summary>Two guests who reach 100 and 50 at the start of each season; one of them plays for the second castle.</summary>
    sealed class Guests : IOtherPlayers
    {
        public IReadOnlyList<UserInfoPacket> At(DateTime time) => [Guest("gus"), Guest("gil")];

        /// <summary>
        /// Null means no score: gil has none at any castle, and gus only the 3 at castle 2. Scores
        /// count as reached at the season's start, which matters when ann draws level later.
        /// </summary>
        public ContestScore? Score(string user, int place, int season, DateTime start, DateTime time) =>
            place == 0 ? new(user == "gus" ? 100 : 50, start) : user == "gus" && place == 2 ? new(3, start) : null;

        static UserInfoPacket Guest(string name) => new() { userUUID = name, gameID = name, nick = name };
    }

    ContentsServer Start()
    {
        var server = new ContentsServer(_file, _clock, _world.Context);
        server.Open(_guests);
        return server;
    }

    public void Dispose()
    {
        _line?.Dispose();
        _file.Dispose();
        _world.Dispose();
    }

    T Ask<T>(PacketType type, PKReqBase request) where T : PKResBase
    {
        // A test that sets the line to null gets a new login on the current server with its next
        // request.
        if (_line is null)
        {
            _line = new(_server, _world.Context);
            _line.Open(() => Packet.Frame(PacketType.LOGIN, new PKReqLogin { userUUID = "ann", userNick = "Ann", gameID = "ann" }), _heard.Add);
        }
        // Takes in the login answer and announcements still waiting and then drops them, so that
        // Single below finds just the answer to this request.
        _world.Main.Deliver();
        _heard.Clear();
        // Each arm frames the request as its own type; a plain PKReqBase goes out as a ranking
        // entrance request.
        _line.Send(request switch
        {
            znRankingScoreRequest score => Packet.Frame(type, score),
            PKReqCastleContestEntrance castle => Packet.Frame(type, castle),
            _ => Packet.Frame(type, new PKReqRankingContestEntrance()),
        });
        _world.Main.Deliver();
        return _heard.Single(packet => packet.Id == (short)type).Read<T>();
    }

    PKResRankingScoreUpdate Score(double score, int place = 0) =>
        Ask<PKResRankingScoreUpdate>(PacketType.RANKING_SCORE_UPDATE, new znRankingScoreRequest { rankingType = place, score = score });

    /// <summary>
    /// Every read sends a new request, so two reads may show different states.
    /// </summary>
    PKResRankingContestEntrance Strength => Ask<PKResRankingContestEntrance>(PacketType.RANKING_CONTEST_ENTRANCE, new PKReqBase());

    /// <summary>
    /// Castle 0 asks for the standings without joining.
    /// </summary>
    PKResCastleContestEntrance Castle(int castle) => Ask<PKResCastleContestEntrance>(PacketType.CASTLE_CONTEST_ENTRANCE, new PKReqCastleContestEntrance { castleType = castle });

    void Until(DateTime time)
    {
        // Advances by the distance from the server's own time, as the season ticks are given in
        // that time.
        _world.Clock.Advance(time - _clock.Now);
        _world.Main.Deliver();
    }

    [Fact]
    public void The_best_score_of_a_season_counts_and_is_kept_for_the_next_one()
    {
        var season = Strength.rankingContestDataPacket!;
        Assert.Equal((DayOfWeek.Monday, 1, (int)ContestState.Running), (new DateTime(season.seasonStartTicks).DayOfWeek, season.seasonIndex, season.state));
        Assert.Equal(0, Strength.rankingContestUserPacket!.currentJoinSeason);
        // The scores are sent from left to right: 70 joins season 1, and the answer to the lower
        // 60 still reports 70 as the best.
        Assert.Equal((1, 70d), (Score(70).rankingContestUserInfo!.currentJoinSeason, Score(60).rankingContestUserInfo!.bestScore));
        var list = Ask<PKResRankerListGet>(PacketType.RANKING_RANKER_LIST_GET, new znRankingScoreRequest());
        // The list runs from the last place to the first: gil with 50, ann with 70, gus with 100.
        Assert.Equal(["gil3", "ann2", "gus1"], list.rankingDataList!.Select(row => row.userInfo!.userUUID + row.ranking));
        Assert.Equal((2, 70d), (list.myRankingData!.ranking, list.myRankingData.score));

        // The doors close shortly before the end, and the server tells so by itself.
        _heard.Clear();
        Until(new DateTime(season.seasonEndTicks).AddSeconds(2));
        Assert.Contains(_heard, packet => packet.Id == (short)PacketType.RANKING_CONTEST_UPDATE
            && packet.Read<PKResRankingContestUpdate>().rankingContestDataPacket!.state == (int)ContestState.Stopped);
        Assert.Equal(ContentsErrorCode.WORLD_BOSS_SEASON_REWARD_ALREADY_GET, Score(900).errorCode);

        Until(new DateTime(season.nextSeasonStartTicks).AddHours(1));
        // In the new season the rankers are those of the old one, best first, and ann's 70 moves
        // to the previous values while her current ones return to 0.
        var (next, standing) = (Strength.rankingContestDataPacket!, Strength.rankingContestUserPacket!);
        Assert.Equal((2, "gus ann gil"), (next.seasonIndex, string.Join(' ', next.rankers!.Select(ranker => ranker._nick!.ToLowerInvariant()))));
        Assert.Equal((0, 1, 2, 70d, 0d), (standing.currentJoinSeason, standing.prevJoinSeason, standing.prevRanking, standing.prevBestScore, standing.bestScore));

        // Two seasons without a visit end one after the other, and only once.
        Assert.Equal((4, 0, 0), After(days: 15));
        // A clock that is a year ahead for an evening, or shows a time before the first season.
        Score(80);
        // A season takes a week, so 364 days are 52 seasons and lead from 4 to 56.
        Assert.Equal((56, 0, 0), After(days: 364));
        Assert.Equal((4, 0, 0), After(days: -364));
        Score(90);
        // Far before the first season the server still reports 4, and coming forward again by the
        // same 1000 days must not count any season twice.
        Assert.Equal((4, 0, 0), After(days: -1000));
        Assert.Equal((4, 0, 0), After(days: 1000));
        // The 90 sent in season 4 lies between the guests' 100 and 50, hence place 2. Setting the
        // clock back a week then keeps season 5 and this result.
        Assert.Equal((5, 4, 2), After(days: 7));
        Assert.Equal((5, 4, 2), After(days: -7));

        (int Season, int Before, int Place) After(int days)
        {
            // The old line belongs to the old server. The new one can only know what the file
            // kept, which makes this a test of saving too.
            _line!.Dispose();
            _line = null;
            _world.Clock.Advance(TimeSpan.FromDays(days));
            _server = Start();
            var standing = Strength.rankingContestUserPacket!;
            return (Strength.rankingContestDataPacket!.seasonIndex, standing.prevJoinSeason, standing.prevRanking);
        }
    }

    [Fact]
    public void A_player_joins_one_castle_a_season_and_its_best_score_owns_it()
    {
        var castles = Castle(0).castleContestDataPacket!;
        Assert.Equal((DayOfWeek.Thursday, "gus"), (new DateTime(castles.seasonStartTicks).DayOfWeek, castles.dicCastle![CastleType.eCatleType_2].ownerUUID));
        Assert.Equal(3, castles.dicCastle.Values.Select(castle => castle.castleProperty).Distinct().Count());
        // A score for a castle is refused until the player has joined it.
        Assert.Equal(ContentsErrorCode.INVALID_CONDITION_CHANGE_CASTLE, Score(1, 2).errorCode);
        // Joining the same castle again succeeds, but another one is refused for this season, and
        // 7 is no castle at all.
        Assert.Equal((ContentsErrorCode.SUCCESS, 2), (Castle(2).errorCode, Castle(2).castleContestUserDataPacket!.selectCastle));
        Assert.Equal((ContentsErrorCode.INVALID_CONDITION_CHANGE_CASTLE, ContentsErrorCode.INVALID_PACKET), (Castle(1).errorCode, Castle(7).errorCode));
        // Ann's 3 equals gus's score, but his was reached earlier and stays ahead; only 4 passes
        // him.
        Assert.Equal(2, Score(3, 2).rankingContestUserInfo!.currentRanking);
        Assert.Equal(1, Score(4, 2).rankingContestUserInfo!.currentRanking);
        var list = Ask<PKResRankerListGet>(PacketType.RANKING_RANKER_LIST_GET, new znRankingScoreRequest { rankingType = 2 });
        // Castle scores come scaled by 1e13, so the division and the cast bring back the whole
        // points, again with the last place first.
        Assert.Equal([3, 4], list.rankingDataList!.Select(row => (int)(row.score / 1e13)));
        castles = Castle(0).castleContestDataPacket!;
        Assert.Equal(("ann", 2L), (castles.dicCastle![CastleType.eCatleType_2].ownerUUID, castles.dicCastle[CastleType.eCatleType_2].joinCount));
        Assert.Equal(["Ann", "gus"], castles.dicCastleOwner![CastleType.eCatleType_2]!.OrderBy(ranker => ranker.Key).Select(ranker => ranker.Value.nick));

        Until(new DateTime(castles.nextSeasonStartTicks).AddHours(1));
        var standing = Castle(0).castleContestUserDataPacket!;
        // The choice is cleared with the new season while castle 2 and first place are remembered,
        // so ann may now join castle 3.
        Assert.Equal((0, 2, 1), (standing.selectCastle, standing.prevSelectCastle, standing.prevRanking));
        Assert.Equal(ContentsErrorCode.SUCCESS, Castle(3).errorCode);
    }
}
