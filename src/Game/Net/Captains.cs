namespace Wardens.Game;

/// <summary>
/// The captains who keep the player company in all rankings. Each is a row of the tables, and what he has reached follows from that row and the
/// clock alone: two looks at one moment agree, nothing runs beside the game, and after a month away they have gone on. They never adapt to the player.
/// </summary>
public sealed class Captains(IReadOnlyList<CaptainData> captains, IReadOnlyList<CaptainPaceData> pace, DateTime firstStart) : IOtherPlayers
{
    /// <summary>Captains slow down after the months that the table covers; the higher this is, the later.</summary>
    const double Slowdown = 40;

    /// <summary>They play at some time from six in the evening on.</summary>
    const int FirstHour = 18, Minutes = 300;

    /// <summary>By how much an evening can be better or worse than another.</summary>
    const double Mood = 0.1;

    /// <summary>How many steps of a keep a casual and an eager captain climb on an evening.</summary>
    const double CasualSteps = 1.5, EagerSteps = 3.6;

    const int Castles = 3, DungeonLamps = 6;

    (DateTime Time, IReadOnlyList<UserInfoPacket> Profiles) _last = (default, []);

    /// <summary>How far one of them has come, and when he got there.</summary>
    public readonly record struct Progress(int Lamp, int Level, float Power, int WardenLevel, float TeamPower, DateTime Reached);

    /// <summary>The captains of the current server, as many as the settings ask for.</summary>
    public static Captains Now => new([.. otherDataList.captains.Take(GameHost.Settings.Captains)], otherDataList.captainPace, GameHost.Services.Clock.FirstStart);

    /// <summary>What a team of some power does to the Straw General in his minute on a clear night, as battles have shown.</summary>
    public static double DamageOf(double teamPower) => teamPower * (2.5 + teamPower / 150_000);

    public static string IdOf(int captain) => $"captain-{captain + 1}";

    public IReadOnlyList<UserInfoPacket> At(DateTime time)
    {
        // A list asks for the same moment several times.
        if (_last.Time != time) _last = (time, [.. captains.Select((_, i) => Profile(i, time))]);
        return _last.Profiles;
    }

    public ContestScore? Score(string user, int place, int season, DateTime start, DateTime time)
    {
        var captain = captains.Select((_, i) => i).Where(i => IdOf(i) == user).DefaultIfEmpty(-1).First();
        if (captain < 0) return null;
        var evenings = Evenings(captain, start, time).ToList();
        if (evenings.Count == 0 || place > 0 && FixedRoll(captain, season, Castles) + 1 != place) return null;
        if (place == 0) return evenings.Select(evening => new ContestScore(Damage(captain, season, evening), evening)).MaxBy(score => score.Value);
        var steps = Math.Floor(evenings.Count * double.Lerp(CasualSteps, EagerSteps, captains[captain].eager));
        return new(Math.Max(1, steps), evenings[^1]);
    }

    /// <summary>How far he had come by a time.</summary>
    public Progress ProgressOf(int captain, DateTime time)
    {
        var evenings = Evenings(captain, GetFirstDay(captain), time).ToList();
        double played = evenings.Count, last = pace[^1].evening;
        if (played > last) played = last + Slowdown * Math.Log(1 + (played - last) / Slowdown);
        // Between two rows, and beyond the last, growth is even.
        var next = 1;
        while (next < pace.Count - 1 && pace[next].evening < played) next++;
        var (from, to) = (pace[next - 1], pace[next]);
        var lamps = Find<znDataInfoStage>(otherData.battleStageKey)?.sectorCount ?? 0;
        // Between two equal columns lies a little less than both.
        return new((int)Math.Max(1, Math.Min(lamps, Value(row => row.casualLamp, row => row.eagerLamp) + 0.001)),
            (int)Math.Min(otherData.playerMaxLevel, Value(row => row.casualLevel, row => row.eagerLevel)),
            (float)Value(row => row.casualPower, row => row.eagerPower), (int)Math.Min(otherData.leaderMaxLevel, Value(row => row.casualWardens, row => row.eagerWardens)),
            (float)Value(row => row.casualTeam, row => row.eagerTeam), evenings.Count > 0 ? evenings[^1] : GetFirstDay(captain));

        double Value(Func<CaptainPaceData, float> casual, Func<CaptainPaceData, float> eager) => double.Lerp(On(casual), On(eager), captains[captain].eager);

        double On(Func<CaptainPaceData, float> column) => column(from) + (column(to) - column(from)) * (played - from.evening) / (to.evening - from.evening);
    }

    /// <summary>A captain's rows in the nine rankings, in the form of other players' rows; none before his first evening.</summary>
    public IEnumerable<(znRankingType Type, znRankingScoreData Row)> Rows(int captain, DateTime time)
    {
        if (!Evenings(captain, GetFirstDay(captain), time).Any()) yield break;
        var progress = ProgressOf(captain, time);
        var step = Math.Max(1, progress.Lamp / DungeonLamps);
        for (var type = znRankingType.High_Stage; type < znRankingType.UIListCount; type++)
        {
            var (row, value) = type switch
            {
                znRankingType.High_Stage => ((znRankingScoreData)new znBattleRankingScore { Index = progress.Lamp }, progress.Lamp * 10d),
                znRankingType.Main_Power => (new znRankingScoreSimple { power = progress.Power }, progress.Power),
                // The best warden is a little stronger than the average one.
                znRankingType.Leader_Power => Power((progress.TeamPower - progress.Power) / 4 * 1.15f),
                _ => Dungeon(type),
            };
            (row.AccountID, row.GameID, row.Nick, row.PortraitID) = (IdOf(captain), IdOf(captain), captains[captain].name, captains[captain].portrait);
            (row.SCORE, row.LAST_CHANGE_TICKS) = (znRankingScoreData.ConvertRankValue(value, progress.Reached), progress.Reached.Ticks);
            yield return (type, row);
        }

        static (znRankingScoreData, double) Power(float power) => (new znRankingScoreSimple { power = power }, power);

        (znRankingScoreData, double) Dungeon(znRankingType type)
        {
            var stage = All<znDataInfoStage>().FirstOrDefault(stage => znGameUtil.GetUserRankingType(stage.type) == type);
            var row = new znRankingContentsScore
            {
                index = Math.Clamp(step - FixedRoll(captain, (int)type, 2), 1, Math.Max(1, stage?.sectorCount ?? 1)),
                grade = 3 + FixedRoll(captain, (int)type + 7, 3), count = 20 + FixedRoll(captain, (int)type + 13, 40), stageKey = stage?._key ?? 0,
            };
            return (row, znRankingContentsScore.ValueOf(row.grade, row.count, row.index));
        }
    }

    public int Count => captains.Count;

    UserInfoPacket Profile(int captain, DateTime time)
    {
        var (row, progress) = (captains[captain], ProgressOf(captain, time));
        List<DeckCharacterPacket?> deck = [.. row.wardens.Select(key => new DeckCharacterPacket { key = key, level = progress.WardenLevel, reinforce = Math.Min(otherData.leaderMaxReinforce, 1 + progress.Lamp / 15) })];
        return new()
        {
            userUUID = IdOf(captain), gameID = IdOf(captain), nick = row.name, selfIntroduce = row.words, portraitID = row.portrait, accountLevel = progress.Level,
            deckDic = new() { [(int)znServerDeckType.Profile] = deck!, [(int)znServerDeckType.Ranking_Damage] = deck! },
        };
    }

    double Damage(int captain, int season, DateTime evening) => Math.Floor(DamageOf(ProgressOf(captain, evening).TeamPower) * (1 + GainOf(season))
        * (1 - Mood + 2 * Mood * FixedRoll(captain, (int)(evening.Ticks / TimeSpan.TicksPerDay), 1000) / 1000));

    /// <summary>They fight in the same weather as the player.</summary>
    static double GainOf(int season) =>
        All<znDataInfoRankingGroup>().FirstOrDefault(group => group.type == znRankingType.Ranking_Damage)?.data?.SeasonOf(season)?.damageGain ?? 0;

    DateTime GetFirstDay(int captain) => firstStart.Date.AddDays(captains[captain].start);

    /// <summary>When he has played between two times.</summary>
    IEnumerable<DateTime> Evenings(int captain, DateTime from, DateTime to)
    {
        var days = captains[captain].evenings;
        var begin = from > GetFirstDay(captain) ? from : GetFirstDay(captain);
        for (var day = begin.Date; day <= to.Date; day = day.AddDays(1))
        {
            var time = day.AddHours(FirstHour).AddMinutes(FixedRoll(captain, (int)(day.Ticks / TimeSpan.TicksPerDay), Minutes));
            if (days.Length > (int)day.DayOfWeek && days[(int)day.DayOfWeek] != '-' && time >= begin && time <= to) yield return time;
        }
    }

    /// <summary>A random number below a limit, which is always the same for the same captain and occasion.</summary>
    static int FixedRoll(int captain, int occasion, int below)
    {
        var mixed = unchecked((uint)captain * 0x9E3779B1u ^ (uint)occasion * 0x85EBCA6Bu);
        mixed = unchecked((mixed ^ mixed >> 15) * 0x2C1B3C6Du);
        return (int)((mixed ^ mixed >> 13) % (uint)below);
    }
}
