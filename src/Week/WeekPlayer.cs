namespace Wardens.Week;

/// <summary>A battle on the road: which lamp, on which day, how strong the line was, and how it went.</summary>
public readonly record struct RoadFight(int Lamp, int Day, float Strength, Outcome Outcome);

/// <summary>What a player has reached at the end of a day. The steps are those of all dungeons.</summary>
public readonly record struct Evening(int Day, int Lamps, int Captain, int Wardens, float Power, float Team, int Guide, int Rings, int Steps, int Trial);

/// <summary>Plays as a person would: first what the guide asks for, then the road, then dungeons, and one last try at the road before he stops.</summary>
/// <remarks>After the first week he also goes on in the trial, helps the neighbours, and takes what is given to him.</remarks>
/// <param name="saves">The folder for copies of his save, one from each first arrival at a lamp; null keeps none.</param>
public sealed partial class WeekPlayer(WeekGame game, Habit habit, string? saves = null)
{
    /// <summary>How much stronger the line has to be before a lost lamp is tried again.</summary>
    const float Patience = 1.10f;

    /// <summary>Seconds for a look at the result, the map and the line; on the first day a player reads more.</summary>
    const double ResultSeconds = 14, FirstResultSeconds = 30;

    /// <summary>How many days he only does what the guide and the road ask for.</summary>
    const int FirstWeek = 7;

    readonly List<RoadFight> _fights = [];
    int _day;
    double _left;

    /// <summary>How strong the line must be for the next lamp.</summary>
    float _needed;

    /// <summary>How often he has lost at the next lamp.</summary>
    int _defeats;

    public IReadOnlyList<RoadFight> Fights => _fights;

    /// <summary>His first arrival at each lamp.</summary>
    public List<Arrival> Arrivals { get; } = [];

    /// <summary>Plays this many days, and returns how each of them ended.</summary>
    public List<Evening> Play(int days)
    {
        var evenings = new List<Evening>();
        for (_day = 1; _day <= days; _day++)
        {
            var begin = game.Time;
            _requests = habit.Requests;
            // From then on he grows so much that he tries each day what he has lost before.
            if (_day > FirstWeek) _lostSteps.Clear();
            foreach (var visit in habit.VisitsOf(_day))
            {
                game.Sleep(visit.HoursAway);
                _left = visit.Minutes * 60;
                Sit();
            }
            evenings.Add(new(_day, Player.GetStageClearStep(), Player.pcInfo.level, Player.levelSyncInfo.minLevel, Player.pcInfo.combat, Strength(Line()),
                Player.guideQuestInfo.data?.index ?? 0, _rings,
                Player.contentsInfoList.Sum(group => group.contentsList.Sum(dungeon => dungeon.clearList.Count)), Player.trialInfo.step));
            // His visits are over before the day is. Within months, that would cost him the tickets of many days.
            if (_day > FirstWeek) game.Sleep((begin.AddDays(1) - game.Time).TotalHours);
        }
        return evenings;
    }

    void Sit()
    {
        (_needed, var hasLastTry) = (0, true);
        TakeToll();
        TakeDailies();
        if (_day > FirstWeek) TakeGifts();
        while (_left > 0)
        {
            var before = (Player.guideQuestInfo.key, Player.pcInfo.combat, Held(znE_GOODS_TYPE.Gold));
            Claim();
            DoChores();
            Draw();
            Grow();
            game.Tidy();
            var strength = Strength(Line(NextLamp?.attribute ?? znAttributeType.None));
            if (FightForGuide() || strength >= _needed && FightOnRoad() || FightInDungeon(null)
                || _day > FirstWeek && (FightInTrial() || FightForNeighbours())) continue;
            if (hasLastTry)
            {
                hasLastTry = false;
                if (FightOnRoad()) continue;
            }
            if (before == (Player.guideQuestInfo.key, Player.pcInfo.combat, Held(znE_GOODS_TYPE.Gold))) break;
        }
        Claim();
        TakeDailies();
        Grow();
    }

    bool FightOnRoad()
    {
        if (NextLamp is not { } lamp) return false;
        Player.battleInfo.SetData(otherData.battleStageKey, 0, lamp.index, 0);
        var line = AnotherLine(lamp.attribute);
        SetLine(line);
        if (saves is not null && !Arrivals.Exists(known => known.Lamp == lamp.index)) Arrive(lamp.index, Strength(line));
        if (game.Fight() is not { } outcome) return false;
        _fights.Add(new(lamp.index, _day, Strength(line), outcome));
        Spend(outcome.Seconds + (_day == 1 ? FirstResultSeconds : ResultSeconds), isPast: outcome.Seconds);
        (_needed, _defeats) = outcome.IsWon ? (0, 0) : (Strength(line) * Patience, _defeats + 1);
        return true;
    }

    /// <summary>The best line for these foes. After every second defeat at a lamp another of its wardens is left out.</summary>
    List<znCharacterInfo> AnotherLine(znAttributeType foes)
    {
        var best = Line(foes);
        return _defeats / 2 % (best.Count + 1) is > 0 and var place ? Line(foes, leader => leader != best[^place]) : best;
    }

    void Arrive(int lamp, float power)
    {
        var folder = Path.Combine(saves!, $"{lamp}");
        game.Save(folder);
        Arrivals.Add(new(_day, lamp, Player.guideQuestInfo.data?.index ?? int.MaxValue, power, game.Time, folder));
    }

    /// <summary>Fights in the dungeon that the guide asks for.</summary>
    bool FightForGuide() => Player.guideQuestInfo is { data: { type: znE_QUEST_TYPE.DungionClear } quest } guide && !guide.IsComplete()
        && Enum.TryParse<znE_CONTENTS_TYPE>(quest.subType2, out var type) && FightInDungeon(type);

    /// <summary>Fights in a dungeon for which there is a ticket, on the highest open step that asks for no more power than he has.</summary>
    bool FightInDungeon(znE_CONTENTS_TYPE? only)
    {
        foreach (var dungeon in All<znDataInfoContents>())
        {
            if (only is { } type && dungeon.type != type || !IsOpen($"Dungeon_{dungeon.type}") || Held(dungeon.group.costType) < dungeon.group.costValue) continue;
            var (step, strength) = (dungeon.stageCount, Strength(Line()));
            while (step > 1
                && (!Player.IsContentsStepOpen(dungeon.type, dungeon._key, step) || _lostSteps.Contains(new(dungeon.stage, step)) || Asked(dungeon, step) > strength))
                step--;
            if (_day > FirstWeek && Player.GetContentsClearInfo(dungeon.type, dungeon._key, step) is { grade: >= (int)znE_GRADE.SR })
            {
                znContentsSweepPacket.Request(dungeon, step, 1);
                game.Tidy();
                Spend(ClickSeconds);
                return true;
            }
            if (FightBesideRoad(new(dungeon.stage, step), dungeon._key)) return true;
        }
        return false;
    }

    /// <summary>Fights at the next step of the trial. Where he is not strong enough, he spends the candles on the step before.</summary>
    bool FightInTrial()
    {
        if (!IsOpen("Trial") || Find<znDataInfoTrial>(Player.trialInfo.key) is not { } season || !znTrialShopAlarmChecker.CheckInfo(season)) return false;
        var won = Player.trialInfo.step;
        if (Find<znDataInfoStage>(season.stageKey)!.GetSector(won + 1) is { } next && znGameUtil.GetRecommandCombat(next) <= Strength(Line())
            && FightBesideRoad(new(season.stageKey, next.index), season._key)) return true;
        if (won > 0) znTrialSweepPacket2.Request(season, won, Math.Min((int)Held(znE_GOODS_TYPE.Stamina_Trial) / otherData.trialStaminaCost, otherData.maxContentsSweepCount));
        game.Tidy();
        Spend(ClickSeconds);
        return false;
    }

    /// <summary>Fights for a side quest that he is strong enough for, or takes the reward of one that is done.</summary>
    bool FightForNeighbours()
    {
        if (!IsOpen("SubQuest")) return false;
        foreach (var quest in All<znDataInfoSubQuest>().Where(quest => znGameUtil.IsVailedSubQuestGroup(quest.group) && znSubQuestOpenChecker.Check(quest)))
        {
            var step = 1 + (Player.GetSubQuestInfo(quest.type)?.GetContentsInfo(quest._key)?.clearList.Count ?? 0);
            if (step > quest.stageCount) znSubQuestFinalRewardPacket.Request(quest);
            else if (Held(quest.group!.costType) >= quest.group.costValue && FightBesideRoad(new(quest.stage, step), quest._key)) return true;
        }
        return false;
    }

    /// <summary>Fights in a dungeon or the like; false if he may not, or has lost there before.</summary>
    /// <param name="place">The stage and its step.</param>
    /// <param name="row">The dungeon, season or quest that the stage belongs to.</param>
    bool FightBesideRoad(Place place, int row)
    {
        Player.battleInfo.SetData(place.Stage, 0, place.Step, row);
        SetLine(Line());
        if (game.Fight() is not { } outcome) return false;
        Spend(outcome.Seconds + ResultSeconds, isPast: outcome.Seconds);
        return outcome.IsWon || _lostSteps.Add(place);
    }

    static double Asked(znDataInfoContents dungeon, int step) => znGameUtil.GetRecommandCombat(Find<znDataInfoStage>(dungeon.stage)!.GetSector(step)!);

    /// <summary>Uses up time of the visit. The part that a battle took has already passed on the game's clock.</summary>
    void Spend(double seconds, double isPast = 0)
    {
        _left -= seconds;
        if (seconds > isPast) game.Pass(seconds - isPast);
    }

    static znDataInfoSector? NextLamp => Find<znDataInfoStage>(otherData.battleStageKey)?.GetSector(Player.GetStageClearStep() + 1);

    static double Held(znE_GOODS_TYPE goods) => Player.goodsInfo.GetGoods(goods);

    static bool IsOpen(string feature) => Enum.TryParse<znE_CONTENTS_OPEN_TYPE>(feature, out var type) && otherDataList.IsContentsOpen(type);
}
