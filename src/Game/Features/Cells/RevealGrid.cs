namespace Wardens.Game;

/// <summary>Shows what the player got one by one, each with a flash; "Skip" shows all the rest at once.</summary>
public abstract class RevealGrid<TCell, TEntry> : Widget where TCell : Component, new()
{
    [Child] Node? Skip;

    List _list = null!;
    Vector2 _room;
    int _columns;
    IReadOnlyList<TEntry> _entries = [];
    int _shown;
    Job _reveal;

    /// <summary>The player does not want to wait for the rest.</summary>
    protected bool IsSkipped { get; private set; }

    /// <summary>Starts a reveal in place of the one that runs, whose callback is then not called.</summary>
    /// <param name="time">Seconds from one to the next.</param>
    public void SetData(IReadOnlyList<TEntry> rewardList, Action? cb_complete, float time)
    {
        _reveal.Stop();
        _entries = rewardList;
        _reveal = Run(Reveal(cb_complete, time));
    }

    protected abstract void Fill(TCell cell, TEntry entry);

    /// <summary>What is shown before the cell of an entry; null for none.</summary>
    protected virtual IEnumerator<Wait>? Present(TEntry entry) => null;

    /// <summary>Plays the effect of a cell that has just appeared, and returns the seconds until the next one.</summary>
    /// <param name="time">The usual seconds until the next one.</param>
    protected abstract float PlayAppearEffect(TCell cell, float time);

    protected static void Flash(Node part) => znEffectManager.Instance.CreateGrowthEffect("UI_AttendanceRewardGet", part);

    /// <summary>Shows all the rest at once.</summary>
    [Button("Skip", Optional = true)]
    public void DelayZero()
    {
        IsSkipped = true;
        if (Skip) Skip.Active = false;
    }

    protected override void Created()
    {
        _list = Node.GetAll<List>()[0];
        _list.Cell!.GetOrAdd<TCell>();
        (_room, _columns) = (Node.Rect!.Size, _list.Columns);
        _list.Fill = (index, cell) =>
        {
            cell.Name = _list.Cell!.Name + index;
            Fill(cell.Get<TCell>()!, _entries[index]);
            // All have their place from the start, so that nothing moves when the next one comes.
            cell.Active = index < _shown;
        };
    }

    IEnumerator<Wait> Reveal(Action? cb_complete, float time)
    {
        _shown = 0;
        Fit();
        _list.SetCount(_entries.Count);
        IsSkipped = false;
        if (Skip) Skip.Active = true;
        var view = _list.View;
        if (view) view.Locked = true;
        while (_shown < _entries.Count)
        {
            if (Present(_entries[_shown]) is { } presentation) yield return Wait.For(presentation);
            // The next one may lie below the edge.
            if (!IsSkipped && view && _list.FindCell(_shown) is { } next) yield return Wait.For(view.Reveal(next.Rect!, time));
            else if (!IsSkipped) _list.MoveTo(_shown);
            var pause = time;
            if (_list.FindCell(_shown++) is { } cell)
            {
                Enter(cell);
                pause = PlayAppearEffect(cell.Get<TCell>()!, time);
            }
            if (!IsSkipped) yield return Wait.RealSeconds(pause);
        }
        if (view) view.Locked = false;
        // The best reward comes last. Show it also to a player who has skipped.
        if (IsSkipped) _list.MoveTo(_entries.Count - 1);
        DelayZero();
        cb_complete?.Invoke();
    }

    /// <summary>Fits the box to its cells: a few are centred in a low box, many fill the whole height and scroll.</summary>
    void Fit()
    {
        _list.Columns = Math.Clamp(_entries.Count, 1, _columns);
        var lines = Math.Max(1, (_entries.Count + _columns - 1) / _columns);
        var taken = new Vector2(_list.Columns, lines) * (_list.Cell!.Rect!.Size + _list.Gap) - _list.Gap;
        Node.Rect!.Size = _room with { Y = Math.Min(_room.Y, taken.Y) };
        var frame = _list.Node.Rect!;
        var beside = (_room.X - taken.X) / 2;
        (frame.OffsetMin, frame.OffsetMax) = (frame.OffsetMin with { X = beside }, frame.OffsetMax with { X = -beside });
        // Clip only when there is something to scroll, so that flashes at the edge are not cut otherwise.
        if (_list.Node.Get<Mask>() is { } mask) mask.Enabled = taken.Y > _room.Y;
    }

    void Enter(Node cell)
    {
        cell.Active = true;
        Run(Tween.Run(0.18f, Ease.OutBack, t => cell.Scale = new Vector3(0.7f + 0.3f * t, 0.7f + 0.3f * t, 1), real: true));
    }
}

/// <summary>Reveals rewards. A warden is first presented on the whole screen; copies that were paid out as stones come as stones, after all others.</summary>
public abstract class RewardGrid<TCell> : RevealGrid<TCell, znRewardInfoParam> where TCell : Component, new()
{
    /// <summary>Wardens already presented, who are not presented again when further rewards join the list.</summary>
    readonly List<znRewardInfoParam> _presented = [];

    /// <summary>Starts to show rewards.</summary>
    public new void SetData(IReadOnlyList<znRewardInfoParam> rewardList, Action? cb_complete, float time)
    {
        var stones = rewardList.Select(reward => (Reward: reward, Count: reward.GetMeta(znRewardMetaType.LeaderStone)?.value)).Where(paid => paid.Count is not null);
        base.SetData([
            .. rewardList.Where(reward => !IsStones(reward)),
            .. stones.Select(paid => new znRewardInfoParam(znRewardType.LeaderStone, paid.Reward.pValue, paid.Count!.Value)),
        ], cb_complete, time);
    }

    /// <summary>True when all copies were turned into stones.</summary>
    protected static bool IsStones(znRewardInfoParam reward) => reward.GetMeta(znRewardMetaType.LeaderStone)?.value >= reward.pCount;

    /// <summary>Whether the reward is first presented on the whole screen, and whether it only brings stones.</summary>
    protected abstract (bool IsSeen, bool IsStones) GetPresentation(znRewardInfoParam reward);

    protected sealed override IEnumerator<Wait>? Present(znRewardInfoParam entry)
    {
        if (GetPresentation(entry) is not { IsSeen: true, IsStones: var isStones } || _presented.Contains(entry)) return null;
        _presented.Add(entry);
        var isDone = false;
        return Ui.CreatePopup("UIGachaDirectingPopup", new Presentation(entry.pValue, isStones, () => isDone = true)) is null ? null : Watch();

        IEnumerator<Wait> Watch()
        {
            yield return Wait.Until(() => isDone);
        }
    }

    protected override void Deactivated() => _presented.Clear();
}

/// <summary>Reveals all kinds of rewards.</summary>
public sealed class znUIRewardListView : RewardGrid<znUIOfflineRewardItem>
{
    protected override void Fill(znUIOfflineRewardItem cell, znRewardInfoParam entry) => cell.SetData(entry);

    protected override (bool IsSeen, bool IsStones) GetPresentation(znRewardInfoParam reward) => (reward.pType == znRewardType.Leader, false);

    protected override float PlayAppearEffect(znUIOfflineRewardItem cell, float time)
    {
        Flash(cell.Node.Find("Icon")!);
        return time;
    }
}
