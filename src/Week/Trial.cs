using System.Text.Json;
using Line = System.Collections.Generic.List<Wardens.Game.znCharacterInfo>;

namespace Wardens.Week;

/// <summary>A battle: the stage and which of its sectors, from 1.</summary>
public readonly record struct Place(int Stage, int Step);

/// <summary>Who fights: the line that the player would choose, or one that leans on the captain, has no healer, or is of the attribute that is weak there.</summary>
public enum LineKind { Own, Captain, NoHealer, Weak }

/// <summary>How a fight went, and how strong the line was.</summary>
public readonly record struct TriedFight(LineKind Line, double Power, bool IsWon);

/// <summary>A player's tries at one battle, with sometimes more and sometimes less power than he has.</summary>
public sealed record Trial(Place Place, List<TriedFight> Tries);

/// <summary>The battles that a player is to try, beginning with what he had when he arrived at a lamp.</summary>
/// <param name="Save">What he had.</param>
/// <param name="Places">The battles.</param>
/// <param name="Powers">The power of his own line, as shares of what is asked for. Without any it seeks its limit: weaker after a win, stronger after a defeat.</param>
public sealed record Trials(Arrival Save, List<Place> Places, double[] Powers)
{
    /// <summary>How often his own line tries each battle, and how often every other line does.</summary>
    const int OwnTries = 10, OtherTries = 5;

    /// <summary>How his line's power changes after a fight: by large steps until he has both won and lost, then by small ones.</summary>
    const double FirstStep = 0.85, Step = 0.93;

    List<Trial> Hold(string content)
    {
        using var game = new WeekGame(content, Save.Lamp, Save);
        return Places.ConvertAll(place => new Trial(place, [.. Hold(game, place)]));
    }

    /// <summary>Plays all the trials that a JSON text lists.</summary>
    public static List<Trial> HoldAll(string content, string json) => [.. JsonSerializer.Deserialize<List<Trials>>(json)!.SelectMany(trials => trials.Hold(content))];

    IEnumerable<TriedFight> Hold(WeekGame game, Place place)
    {
        var sector = Find<znDataInfoStage>(place.Stage)!.GetSector(place.Step)!;
        var asked = znGameUtil.GetRecommandCombat(sector);
        var own = WeekPlayer.Line(sector.attribute);
        foreach (var fight in Powers is [] ? SeekLimit() : Powers.SelectMany(share => Enumerable.Range(0, OwnTries).Select(_ => Fight(LineKind.Own, own, asked * share))))
            yield return fight;
        if (sector.GetStage()!.IsMissionStage)
            foreach (var (kind, line) in Others(sector.attribute, own))
                for (var i = 0; i < OtherTries; i++) yield return Fight(kind, line, asked);

        IEnumerable<TriedFight> SeekLimit()
        {
            var (power, won, lost) = (asked, false, false);
            for (var i = 0; i < OwnTries; i++)
            {
                var fight = Fight(LineKind.Own, own, power);
                yield return fight;
                (won, lost) = (won || fight.IsWon, lost || !fight.IsWon);
                var step = won && lost ? Step : FirstStep;
                power = fight.Power * (fight.IsWon ? step : 1 / step);
            }
        }

        TriedFight Fight(LineKind kind, Line line, double power)
        {
            var people = line.Append(Player.pcInfo).ToList();
            var levels = people.ConvertAll(who => who.level);
            WeekPlayer.SetLine(line);
            if (kind == LineKind.Captain)
            {
                SetPower([Player.pcInfo], power / 2);
                SetPower(line, power / 2);
            }
            else SetPower(people, power);
            var strength = WeekPlayer.Strength(line);
            var isWon = game.Wins(place);
            for (var i = 0; i < people.Count; i++) people[i].SetLevel(levels[i]);
            return new(kind, strength, isWon);
        }
    }

    /// <summary>Lines that he could send in place of his own.</summary>
    static IEnumerable<(LineKind Kind, Line Line)> Others(znAttributeType foes, Line own)
    {
        yield return (LineKind.Captain, own);
        if (Full(leader => leader.data.classType != znClassType.Supporter) is { } fighters) yield return (LineKind.NoHealer, fighters);
        if (Full(leader => znGameUtil.GetDamageRatio(leader.data.attribute, foes) < 0) is { } weak) yield return (LineKind.Weak, weak);

        Line? Full(Func<znCharacterInfo, bool> isMeant) => WeekPlayer.Line(foes, isMeant) is var line && line.Count == own.Count ? line : null;
    }

    /// <summary>Changes all levels alike until the power of all together is as close to this as possible without being above it.</summary>
    static void SetPower(Line people, double power)
    {
        var levels = people.ConvertAll(who => who.level);
        var (low, high) = (1 - levels.Max(), otherData.playerMaxLevel - levels.Min());
        while (low < high)
        {
            var middle = (int)Math.Ceiling((low + high) / 2.0);
            if (Raised(middle) <= power) low = middle;
            else high = middle - 1;
        }
        Raised(low);
        foreach (var who in people)
        {
            who.SetLevel(who.level + 1);
            if (people.Sum(WeekPlayer.Power) > power) who.SetLevel(who.level - 1);
        }

        double Raised(int more)
        {
            for (var i = 0; i < people.Count; i++) people[i].SetLevel(Math.Clamp(levels[i] + more, 1, otherData.playerMaxLevel));
            return people.Sum(WeekPlayer.Power);
        }
    }
}
