/*
 * Runs two weekly contests for logged-in players: a damage ranking under number 0 and a contest
 * for castles 1 to 3, in which a player scores only for the castle he chose this season. Requests
 * come through Session.Reply, which holds _gate and ends past seasons first; UpdateContests does
 * both itself, so the other methods leave the locking to their callers. ScheduleNextUpdate and
 * UpdateContests post each other in turn, which keeps seasons changing while nobody asks. Answers
 * join the rankings kept by Contest with the profiles from Profiles.
 */
namespace Wardens.Services;

public sealed partial class ContentsServer
{
    /// <summary>The damage ranking's number in packets; the castles have the numbers after it.</summary>
    const int DamageRanking = 0;

    /// <summary>Weight of a step in a castle's ranking. The time left in the season is added in ticks, so that of equal steps the earlier come first.</summary>
    const double StepDigits = 1e13;

    static readonly int[] Castles = [1, 2, 3];

    readonly Contest _strength, _castles;

    static bool IsCastle(int place) => Castles.Contains(place);

    /// <summary>
    /// Every number but 0 leads to the castles, even an invalid one, so a place from a packet must
    /// pass the IsCastle check first.
    /// </summary>
    Contest ContestOf(int place) => place == DamageRanking ? _strength : _castles;

    /// <summary>Ends contests whose time is over, tells all connected players, and sleeps until the next change.</summary>
    void UpdateContests()
    {
        // The lock keeps players from joining or leaving the list while the loop walks through it.
        lock (_gate)
        {
            // Comes before the sending, so that players are told of the new season and not of the
            // one just over.
            EndPastSeasons();
            foreach (var session in _sessions) session.SendStandings();
        }
        ScheduleNextUpdate();
    }

    void ScheduleNextUpdate()
    {
        var now = _clock.Now;
        // The strength season changes on Monday at 0:00, with earlier states at 23:50, 23:54 and
        // 23:58 on Sunday. At 23:51 on Sunday its next change is 23:54 and that of the castles is
        // days away, so the wait is 180 seconds. NextChange can return a time already past, hence
        // the minimum of one second.
        var change = new[] { _strength.NextChange(now), _castles.NextChange(now) }.Min();
        Context.PostAfter(TimeSpan.FromSeconds(Math.Max(1, (change - now).TotalSeconds)), UpdateContests);
    }

    void EndPastSeasons()
    {
        _strength.EndPastSeasons(_clock.Now);
        _castles.EndPastSeasons(_clock.Now);
    }

    /// <summary>Takes a player's score. For a castle it is the number of steps.</summary>
    PKResRankingScoreUpdate TakeScore(string user, znRankingScoreRequest? request)
    {
        // A missing request becomes place -1, which the first test below refuses before
        // request!.score is read.
        var (now, place) = (_clock.Now, request?.rankingType ?? -1);
        // The order matters: first the form of the packet, then whether the contest runs, then the
        // player's castle. Someone who chose castle 2 cannot score for castle 3, nor can someone
        // whose choice dates from an earlier season.
        ContentsErrorCode? refusal = place != DamageRanking && !IsCastle(place) || !double.IsFinite(request!.score) || request.score < 0 ? ContentsErrorCode.INVALID_PACKET
            : ContestOf(place).StateAt(now) != ContestState.Running ? place == DamageRanking ? ContentsErrorCode.WORLD_BOSS_SEASON_REWARD_ALREADY_GET
            : ContentsErrorCode.CASTLE_CONTEST_NOT_ING
            : place != DamageRanking && (_castles.Find(user) is not { } player || player.Season != _castles.Season || player.Place != place)
                ? ContentsErrorCode.INVALID_CONDITION_CHANGE_CASTLE : null;
        if (refusal is { } code) return new() { errorCode = code, rankingType = place, rankingContestUserInfo = null };
        ContestOf(place).Score(user, place, request!.score, now);
        // Read after the score is booked, so the ranking sent already includes it. A score below
        // the player's best counts as an entry but leaves bestScore as it was.
        return new() { errorCode = ContentsErrorCode.SUCCESS, rankingType = place, rankingContestUserInfo = Standing(new RankingContestUserPacket(), ContestOf(place), user) };
    }

    PKResRankerListGet ListRanking(string user, znRankingScoreRequest? request)
    {
        var place = request?.rankingType ?? -1;
        if (place != DamageRanking && !IsCastle(place)) return new() { errorCode = ContentsErrorCode.INVALID_PACKET, rankingtype = place };
        var contest = ContestOf(place);
        var ranking = contest.Ranking(place, _clock.Now);
        var profiles = Profiles();
        // A week has 6.048e12 ticks, less than StepDigits, so the time left cannot outweigh a
        // step. For example, 12 steps reached one day before the next season give 12e13 + 8.64e11
        // = 1.20864e14. The share is the place in percent of all: third of 40 is 7.5.
        var rows = ranking.Select((one, i) => new RankingDataPacket
        {
            rankingType = place, score = place == DamageRanking ? one.Score.Value : one.Score.Value * StepDigits + (contest.NextSeason - one.Score.Reached).Ticks,
            ranking = i + 1, rankingPer = 100f * (i + 1) / ranking.Count, userInfo = profiles.GetValueOrDefault(one.User),
        }).ToList();
        // The player's own row is sought among all rows, so he sees it even at place 250; without
        // one he gets the score -1. The list holds the best 100 in reverse, so the leader comes
        // last.
        return new()
        {
            errorCode = ContentsErrorCode.SUCCESS, rankingtype = place, myRankingData = rows.Find(row => row.userInfo?.userUUID == user) ?? new() { score = -1 },
            rankingDataList = [.. rows.Take(LongestList).Reverse()],
        };
    }

    /// <summary>
    /// Only reads: a player joins this contest with his first score, not by asking.
    /// </summary>
    PKResRankingContestEntrance EnterStrength(string user) => new()
    {
        errorCode = ContentsErrorCode.SUCCESS, rankingType = DamageRanking, rankingContestDataPacket = StrengthSeason(),
        rankingContestUserPacket = Standing(new RankingContestUserPacket(), _strength, user),
    };

    PKResCastleContestEntrance EnterCastle(string user, int castle)
    {
        // Castle 0 only asks how things stand and succeeds in any state. Choosing the same castle
        // again succeeds too; another one is refused until the next season. This runs before the
        // packets are built, so they already show the choice.
        var code = castle == 0 ? ContentsErrorCode.SUCCESS
            : !IsCastle(castle) ? ContentsErrorCode.INVALID_PACKET
            : _castles.StateAt(_clock.Now) != ContestState.Running ? ContentsErrorCode.CASTLE_CONTEST_NOT_ING
            : _castles.Choose(user, castle, _clock.Now) ? ContentsErrorCode.SUCCESS : ContentsErrorCode.INVALID_CONDITION_CHANGE_CASTLE;
        return new() { errorCode = code, rankingType = Castles[0], castleContestDataPacket = CastleSeason(), castleContestUserDataPacket = CastleStanding(user) };
    }

    /// <summary>
    /// The rankers are the best of the season before, shown with their present profiles. One
    /// without a profile is left out and the others keep their ranking, so the list may go from 1
    /// to 3.
    /// </summary>
    RankingContestDataPacket StrengthSeason()
    {
        var profiles = Profiles();
        return new()
        {
            seasonIndex = _strength.Season, seasonStartTicks = _strength.Start.Ticks, seasonEndTicks = _strength.End.Ticks, nextSeasonStartTicks = _strength.NextSeason.Ticks,
            state = (int)_strength.StateAt(_clock.Now),
            rankers = [.. from ranker in _strength.Best
                          let profile = profiles.GetValueOrDefault(ranker._uuid ?? "")
                          where profile is not null
                          select new RankerPacket
                          {
                              _uuid = ranker._uuid, _ranking = ranker._ranking, _score = ranker._score, _nick = profile.nick, _selfIntroduce = profile.selfIntroduce,
                              _portrait_tey = profile.portraitID, _portrait_frame_key = profile.portraitFrameID, _accountLevel = profile.accountLevel,
                          }],
        };
    }

    /// <summary>The castles with their masters: who is first there now.</summary>
    CastleContestDataPacket CastleSeason()
    {
        var (now, profiles) = (_clock.Now, Profiles());
        // Players without a profile are dropped before the best three are taken, so the next in
        // line moves up and the lookup in profiles below finds every owner.
        var best = Castles.ToDictionary(castle => (CastleType)castle, castle => _castles.Ranking(castle, now).Where(one => profiles.ContainsKey(one.User)).Take(3).ToList());
        // In season 4 castles 1, 2 and 3 get the properties 3, 1 and 2, since (1 + 4) % 3 + 1 = 3
        // and so on; no two castles share one. A castle where nobody has scored has an empty
        // ownerUUID.
        return new()
        {
            seasonIndex = _castles.Season, seasonStartTicks = _castles.Start.Ticks, seasonEndTicks = _castles.End.Ticks,
            nextSeasonStartTicks = _castles.NextSeason.Ticks, state = (int)_castles.StateAt(now),
            // The weathers move on by one castle each season.
            dicCastle = best.ToDictionary(castle => castle.Key, castle => new CastleDataPacket
            {
                ownerUUID = castle.Value is [var first, ..] ? first.User : "", castleType = castle.Key, levelSupply = 1, joinCount = _castles.Count((int)castle.Key, now),
                castleProperty = (CastleProperty)(((int)castle.Key + _castles.Season) % Castles.Length + 1),
            }),
            dicCastleOwner = best.ToDictionary(castle => castle.Key, castle => castle.Value.Select((one, i) => (i + 1, profiles[one.User])).ToDictionary())!,
        };
    }

    CastleContestUserDataPacket CastleStanding(string user)
    {
        var standing = Standing(new CastleContestUserDataPacket(), _castles, user);
        if (_castles.Find(user) is { } player) (standing.selectCastle, standing.prevSelectCastle) = (player.Place, player.PrevPlace);
        return standing;
    }

    /// <summary>
    /// Fills the packet it is given, so that the castles can pass their larger type. EntriesToday
    /// is reset only when a player enters again, so a count from an earlier day is reported as 0.
    /// </summary>
    T Standing<T>(T packet, Contest contest, string user) where T : RankingContestUserPacket
    {
        packet.userUUID = user;
        if (contest.Find(user) is not { } player) return packet;
        (packet.currentJoinSeason, packet.prevJoinSeason, packet.bestScore, packet.prevBestScore) = (player.Season, player.PrevSeason, player.Score, player.PrevScore);
        (packet.prevRanking, packet.prevPer, packet.totalJoinCount) = (player.PrevRanking, player.PrevShare, player.Entries);
        (packet.dailyJoinCount, packet.dailyInitTicks) = (player.Today == _clock.Now.Date ? player.EntriesToday : 0, _clock.Now.Date.Ticks);
        // The end of a season clears the player's place, so until he enters the new one there is
        // no ranking to look in.
        if (player.Season != contest.Season) return packet;
        var ranking = contest.Ranking(player.Place, _clock.Now);
        // FindIndex gives -1 for a player who has entered but not scored, which makes his ranking
        // 0.
        packet.currentRanking = ranking.FindIndex(one => one.User == user) + 1;
        if (ranking.Count > 0) packet.currentPer = 100f * packet.currentRanking / ranking.Count;
        return packet;
    }
}
