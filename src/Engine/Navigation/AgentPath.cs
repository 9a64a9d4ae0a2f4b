namespace Wardens.Engine;

/// <summary>The way of one walker to a goal that may move, corner by corner.</summary>
internal sealed class AgentPath
{
    readonly List<Vector2> _corners = [];
    Vector2 _goal;
    int _next;

    /// <summary>The way no longer leads to the goal, and only a search can mend it.</summary>
    public bool NeedsSearch { get; private set; }

    public bool IsEmpty => _corners.Count == 0;

    public bool LastLeg => _next >= _corners.Count - 1;

    /// <summary>Where to walk now, in a straight line.</summary>
    public Vector2 NextCorner => _corners[_next];

    public Vector2 End => _corners[^1];

    /// <summary>The length of all that is ahead.</summary>
    public float RemainingLength(Vector2 place)
    {
        var left = Vector2.Distance(place, NextCorner);
        for (var i = _next + 1; i < _corners.Count; i++) left += Vector2.Distance(_corners[i - 1], _corners[i]);
        return left;
    }

    public void Forget()
    {
        _corners.Clear();
        _next = 0;
        NeedsSearch = false;
    }

    /// <summary>Updates the way as far as that is possible without a search.</summary>
    public void Follow(PathSearch? search, Vector2 place, Vector2 goal, float needs)
    {
        if (search is null)
        {
            Forget();
            Add(goal);
            return;
        }
        var shift = IsEmpty ? float.MaxValue : Vector2.Distance(goal, _goal);
        if (shift > 0.01f)
        {
            // Most goals move a little at a time and in sight of the last corner: then only the end changes.
            if (search.Map.IsWayFree(LastLeg ? place : _corners[^2], goal, needs))
            {
                if (!IsEmpty) _corners.RemoveAt(_corners.Count - 1);
                Add(goal);
                NeedsSearch = false;
            }
            else if (IsEmpty || shift > search.Map.Cell + RemainingLength(place) / 10) NeedsSearch = true;
        }
        while (!IsEmpty && !LastLeg && (Vector2.Distance(place, NextCorner) < search.Map.Cell / 2 || search.IsWayFree(place, _corners[_next + 1], needs))) _next++;
    }

    /// <summary>Makes sure that the next corner can still be reached in a straight line.</summary>
    public void Check(PathSearch search, Vector2 place, float needs) => NeedsSearch |= !IsEmpty && !search.Map.IsWayFree(place, NextCorner, needs);

    public void Find(PathSearch search, Vector2 place, Vector2 goal, float needs)
    {
        Forget();
        search.Find(place, goal, needs, _corners);
        _goal = goal;
    }

    void Add(Vector2 goal)
    {
        _corners.Add(goal);
        _goal = goal;
    }
}
