using System.Runtime.InteropServices;

namespace Wardens.Engine;

/// <summary>Moves all walkers on: each along its way, as far as walls and the others let it.</summary>
internal sealed class Crowd
{
    /// <summary>Walkers avoid others that they would touch within this many seconds.</summary>
    const float Foresight = 1.2f;

    /// <summary>Number of the nearest walkers that each one avoids.</summary>
    const int MostOthers = 8;

    /// <summary>Points of the map that searches may look at in one frame; walkers that are still lost then wait for the next.</summary>
    const int MaxSearchedPoints = 4000;

    public readonly List<Agent> Agents = [];
    readonly List<Agent> _present = [];
    PathSearch? _search;

    /// <summary>The walker that last had its turn to search, and the steps taken on this ground. Both start anew with each ground: nothing before it has an effect.</summary>
    int _turn, _steps;

    /// <summary>A movement must have at least this speed in this direction.</summary>
    readonly record struct Limit(Vector2 Way, float Least);

    /// <summary>Takes a new map; all ways are looked for again.</summary>
    public void Use(PathSearch? search)
    {
        _search = search;
        _turn = _steps = 0;
        foreach (var agent in Agents) agent.Path.Forget();
    }

    public void Step(float time)
    {
        _present.Clear();
        foreach (var agent in Agents)
            if (agent.Enabled) _present.Add(agent);
        var agents = CollectionsMarshal.AsSpan(_present);
        for (var i = 0; i < agents.Length; i++) agents[i].Read(_search?.Map, i);
        _steps++;
        foreach (var agent in agents) agent.Guide(_search, _steps);
        FindWays(agents);
        foreach (var agent in agents)
            if (!agent.Path.IsEmpty) Walk(agent, agents, time);
        Separate(agents, time);
        foreach (var agent in agents) agent.Write(time);
    }

    void FindWays(Span<Agent> agents)
    {
        if (_search is null) return;
        var most = _search.VisitedPoints + MaxSearchedPoints;
        for (var i = 0; i < agents.Length && _search.VisitedPoints < most; i++)
        {
            _turn = (_turn + 1) % agents.Length;
            var agent = agents[_turn];
            if (agent.Path.NeedsSearch) agent.Path.Find(_search, agent.Place, agent.Goal!.Value, agent.NeededRoom);
        }
    }

    void Walk(Agent agent, ReadOnlySpan<Agent> agents, float time)
    {
        Span<Limit> limits = stackalloc Limit[MostOthers + 1];
        var left = agent.Path.RemainingLength(agent.Place) - agent.StoppingDistance;
        var count = 0;
        if (_search?.Map is { } map && map.RoomAround(agent.Place) is var room && room < agent.NeededRoom + agent.WorldRadius)
            limits[count++] = new(map.AwayFromWall(agent.Place), Math.Min((agent.NeededRoom - room) * (room > agent.NeededRoom ? 1 / time : 4), agent.Speed));
        if (agent.Avoids) count += CollectLimits(agent, agents, limits[count..], ref left);
        // A walker that has arrived and is pushed a little aside stays there.
        if (left < (agent.IsStanding ? agent.WorldRadius / 4 : 0.01f))
        {
            agent.Rest();
            agent.Settled = true;
            return;
        }
        // Brakes within the last steps, but never so softly that it creeps.
        var speed = Math.Min(agent.Speed, Math.Min(MathF.Sqrt(2 * left * Math.Min(agent.Acceleration, agent.Speed * 8)), left / time));
        var ahead = Direction(agent.Path.NextCorner - agent.Place);
        var pace = Allowed(ahead * speed, limits[..count], agent.Speed);
        if (Vector2.Dot(pace, ahead) < 0.3f * speed && agent.IsBlocked) pace = PassAround(agent, ahead * speed, limits[..count]);
        // It waits instead of walking backwards.
        pace -= ahead * Math.Min(0, Vector2.Dot(pace, ahead));
        var motion = pace.Length() / speed;
        if (agent.ShouldWait(Vector2.Dot(pace, ahead) / speed, motion, left, time) || motion < 0.1f) pace = Vector2.Zero;
        var change = pace - agent.Pace;
        var most = agent.Acceleration * time;
        agent.Pace = change.Length() <= most ? pace : agent.Pace + Direction(change) * most;
        Move(agent, agent.Pace * time);
    }

    /// <summary>Gathers the limits set by the nearest walkers. One that stands on the goal is no obstacle: the way ends beside it.</summary>
    static int CollectLimits(Agent agent, ReadOnlySpan<Agent> agents, Span<Limit> limits, ref float left)
    {
        var end = agent.Path.End;
        var toEnd = Vector2.DistanceSquared(agent.Place, end);
        agent.Settled = agent.IsBlocked = false;
        Span<(float Distance, int Index)> nearest = stackalloc (float, int)[MostOthers];
        var count = 0;
        for (var i = 0; i < agents.Length; i++)
        {
            var other = agents[i];
            if (other.WorldRadius <= 0 || ReferenceEquals(other, agent)) continue;
            var distance = Vector2.Distance(other.Place, agent.Place) - other.WorldRadius - agent.WorldRadius;
            if (distance > Foresight * (agent.Speed + other.Pace.Length())) continue;
            if (agent.Path.LastLeg && Vector2.DistanceSquared(other.Place, end) < other.WorldRadius * other.WorldRadius)
            {
                left = Math.Min(left, distance);
                continue;
            }
            if (distance < agent.WorldRadius && agent.Path.LastLeg && (other.Settled || other.Path.IsEmpty))
            {
                agent.IsBlocked = !agent.IsStanding;
                agent.Settled |= !other.Path.IsEmpty && Vector2.DistanceSquared(other.Place, end) < toEnd
                    && Vector2.Distance(other.Path.End, end) < other.WorldRadius + agent.WorldRadius;
            }
            var at = count;
            while (at > 0 && nearest[at - 1].Distance > distance) at--;
            if (at == MostOthers) continue;
            count = Math.Min(count + 1, MostOthers);
            nearest[at..(count - 1)].CopyTo(nearest[(at + 1)..]);
            nearest[at] = (distance, i);
        }
        for (var i = 0; i < count; i++) limits[i] = Avoid(agent, agents[nearest[i].Index]);
        return count;
    }

    /// <summary>
    /// The movements that would hit the other within <see cref="Foresight"/> form a cone with a round tip. The limit runs along its
    /// surface where the present movement is nearest, and each of two walkers takes its share of the way there.
    /// </summary>
    static Limit Avoid(Agent agent, Agent other)
    {
        var apart = other.Place - agent.Place;
        var width = agent.WorldRadius + other.WorldRadius;
        var theirs = other.IsStanding ? Vector2.Zero : other.Pace;
        var pace = agent.Pace - theirs;
        var share = other.IsStanding || !other.Avoids || other.Priority < agent.Priority ? 1 : other.Priority > agent.Priority ? 0 : 0.5f;
        var square = apart.LengthSquared();
        Vector2 surface, way;
        if (square <= width * width)
        {
            way = -Direction(apart);
            surface = way * (width - MathF.Sqrt(square));
        }
        else
        {
            var fromTip = pace - apart / Foresight;
            var along = Vector2.Dot(fromTip, apart);
            if (along < 0 && along * along > width * width * fromTip.LengthSquared())
            {
                way = Direction(fromTip);
                surface = apart / Foresight + way * (width / Foresight);
            }
            else
            {
                // A walker that comes straight on is passed on the left, so that the two agree on a side.
                var side = Plane.Cross(apart, fromTip) > 0.1f * width * fromTip.Length() ? 1 : -1;
                var leg = MathF.Sqrt(square - width * width);
                var edge = (apart * leg + Plane.Left(apart) * (width * side)) / square;
                way = Plane.Left(edge) * side;
                surface = edge * Vector2.Dot(pace, edge);
            }
        }
        return new(way, Vector2.Dot(agent.Pace + (surface - pace) * share, way));
    }

    /// <summary>The movement nearest to the wanted one that keeps all limits, or a fair compromise between them.</summary>
    static Vector2 Allowed(Vector2 wanted, ReadOnlySpan<Limit> limits, float speed)
    {
        var pace = wanted;
        for (int round = 0, broken = 1; round < 8 && broken > 0; round++)
        {
            broken = 0;
            // Walls and the nearest walkers come last, so that their limits prevail.
            for (var i = limits.Length - 1; i >= 0; i--)
            {
                var (way, least) = limits[i];
                var lacks = least - Vector2.Dot(pace, way);
                if (lacks < 1e-4f) continue;
                pace += way * lacks;
                broken++;
            }
            if (pace.LengthSquared() > speed * speed) pace = Direction(pace) * speed;
        }
        // Squeezed in from all sides, it stands still instead of twitching.
        foreach (var (way, least) in limits)
            if (least - Vector2.Dot(pace, way) > speed / 4) return Vector2.Zero;
        return pace;
    }

    /// <summary>Where others stand in the way, it keeps to one side until it is past them.</summary>
    static Vector2 PassAround(Agent agent, Vector2 wanted, ReadOnlySpan<Limit> limits)
    {
        var aside = Plane.Left(wanted) + wanted / 4;
        Vector2 left = Allowed(aside, limits, agent.Speed), right = Allowed(aside - 2 * Plane.Left(wanted), limits, agent.Speed);
        if (agent.Side == 0) agent.Side = left.LengthSquared() > right.LengthSquared() ? 1 : -1;
        return agent.Side > 0 ? left : right;
    }

    /// <summary>Moves a walker in steps so short that it cannot pass through a wall.</summary>
    void Move(Agent agent, Vector2 step)
    {
        if (_search?.Map is not { } map)
        {
            agent.Place += step;
            return;
        }
        var parts = (int)(step.Length() / map.Cell) + 1;
        for (var i = 0; i < parts; i++)
        {
            var place = agent.Place + step / parts;
            var needs = Math.Min(agent.NeededRoom, map.RoomAround(agent.Place));
            var lacks = needs - map.RoomAround(place);
            if (lacks > 0) place += map.AwayFromWall(place) * lacks;
            if (map.RoomAround(place) < needs - map.Cell / 25) return;
            agent.Place = place;
        }
    }

    /// <summary>Moves walkers apart that overlap, as after a throw or a summoning.</summary>
    void Separate(ReadOnlySpan<Agent> agents, float time)
    {
        for (var i = 0; i < agents.Length; i++)
        {
            var one = agents[i];
            if (one.WorldRadius <= 0) continue;
            for (var j = i + 1; j < agents.Length; j++)
            {
                var other = agents[j];
                var width = one.WorldRadius + other.WorldRadius;
                var apart = other.Place - one.Place;
                // Standing shoulder to shoulder is no reason to shuffle.
                var lacks = width * (one.IsStanding && other.IsStanding ? 0.9f : 1) - apart.Length();
                if (lacks <= 0 || other.WorldRadius <= 0) continue;
                var way = apart == Vector2.Zero ? new Vector2(MathF.Cos(j), MathF.Sin(j)) : Direction(apart);
                float shareOne = one.YieldShare(other), shareOther = other.YieldShare(one);
                if (shareOne + shareOther == 0) continue;
                way *= Math.Min(lacks, (one.IsStanding && other.IsStanding ? 2.5f : 6) * width * time) / (shareOne + shareOther);
                if (shareOne > 0) Move(one, -way * shareOne);
                if (shareOther > 0) Move(other, way * shareOther);
            }
        }
    }

    static Vector2 Direction(Vector2 way) => way.LengthSquared() > 1e-12f ? Vector2.Normalize(way) : Vector2.Zero;
}
