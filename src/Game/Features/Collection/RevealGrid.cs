namespace Wardens.Game;

/// <summary>Shows what the player got one by one, each with a flash; "Skip" shows all the rest at once.</summary>
public abstract class RevealGrid<TCell, TEntry> : Widget where TCell : Component, new()
{
    const string Flash = "UI_AttendanceRewardGet";

    [Child] Node Skip;

    List _list = null!;
    Vector2 _room;
    int _columns;
    IReadOnlyList<TEntry> _entries = [];
    int _shown;
    Job _reveal;

    /// <summary>The part of a cell that flashes.</summary>
    protected abstract string FlashOn { get; }

    /// <summary>Starts a reveal in place of the one that runs, whose callback is then not called.</summary>
    /// <param name="time">Seconds from one to the next.</param>
    public void SetData(IReadOnlyList<TEntry> rewardList, Action? cb_complete, float time)
    {
        _reveal.Stop();
        _entries = rewardList;
        _reveal = Run(Reveal(cb_complete, time));
    }

    protected abstract void Fill(TCell cell, TEntry entry);

    protected override void Created()
    {
        _list = Node.GetAll<List>()[0];
        (_room, _columns) = (Node.Rect!.Size, _list.Columns);
        _list.Fill = (index, cell) =>
        {
            cell.Name = _list.Cell!.Name + index;
            Fill(cell.GetOrAdd<TCell>(), _entries[index]);
            // All have their place from the start, so that nothing moves when the next one comes.
            cell.Active = index < _shown;
        };
    }

    [Button("Skip")]
    void ShowAll() => Skip.Active = false;

    IEnumerator<Wait> Reveal(Action? cb_complete, float time)
    {
        _shown = 0;
        Fit();
        _list.SetCount(_entries.Count);
        Skip.Active = true;
        var view = _list.View;
        if (view) view.Locked = true;
        while (_shown < _entries.Count)
        {
            // The next one may lie below the edge.
            if (Skip.Active && view && _list.Shown(_shown) is { } next) yield return Wait.For(view.Reveal(next.Rect!, time));
            else if (Skip.Active) _list.MoveTo(_shown);
            if (_list.Shown(_shown++) is { } cell) Enter(cell);
            if (Skip.Active) yield return Wait.RealSeconds(time);
        }
        if (view) view.Locked = false;
        Skip.Active = false;
        cb_complete?.Invoke();
    }

    /// <summary>Few stand in the middle of a low box; from many on it is as high as it may be, and scrolls.</summary>
    void Fit()
    {
        _list.Columns = Math.Clamp(_entries.Count, 1, _columns);
        var lines = Math.Max(1, (_entries.Count + _columns - 1) / _columns);
        var taken = new Vector2(_list.Columns, lines) * (_list.Cell!.Rect!.Size + _list.Gap) - _list.Gap;
        Node.Rect!.Size = _room with { Y = Math.Min(_room.Y, taken.Y) };
        var frame = _list.Node.Rect!;
        var beside = (_room.X - taken.X) / 2;
        (frame.OffsetMin, frame.OffsetMax) = (frame.OffsetMin with { X = beside }, frame.OffsetMax with { X = -beside });
        // What flashes at the edge is cut only where there is something to scroll.
        if (_list.Node.Get<Mask>() is { } mask) mask.Enabled = taken.Y > _room.Y;
    }

    void Enter(Node cell)
    {
        cell.Active = true;
        if (cell.Find(FlashOn) is { } part) znEffectManager.Instance.CreateGrowthEffect(Flash, part);
        Run(Tween.Run(0.18f, Ease.OutBack, t => cell.Scale = new Vector3(0.7f + 0.3f * t, 0.7f + 0.3f * t, 1), real: true));
    }
}

/// <summary>Reveals rewards.</summary>
public sealed class znUIRewardListView : RevealGrid<znUIOfflineRewardItem, znRewardInfoParam>
{
    protected override string FlashOn => "Icon";

    /// <summary>Starts to show rewards. Copies of a warden that were paid out as stones are shown as stones, after all others.</summary>
    public new void SetData(IReadOnlyList<znRewardInfoParam> rewardList, Action? cb_complete, float time)
    {
        var stones = rewardList.Select(reward => (Reward: reward, Count: reward.GetMeta(znRewardMetaType.LeaderStone)?.value)).Where(paid => paid.Count is not null);
        base.SetData([
            .. rewardList.Where(reward => !(reward.GetMeta(znRewardMetaType.LeaderStone)?.value >= reward.pCount)),
            .. stones.Select(paid => new znRewardInfoParam { pType = znRewardType.LeaderStone, pValue = paid.Reward.pValue, pCount = paid.Count!.Value }),
        ], cb_complete, time);
    }

    protected override void Fill(znUIOfflineRewardItem cell, znRewardInfoParam entry) => cell.SetData(entry);
}

/// <summary>Reveals wardens whose rank rose.</summary>
public sealed class znUILeaderReinforceRewardGridView : RevealGrid<znUILeaderReinforceRewardGridItem, znCharacterInfo>
{
    protected override string FlashOn => "UILeaderItem";

    protected override void Fill(znUILeaderReinforceRewardGridItem cell, znCharacterInfo entry) => cell.SetData(entry, entry.key);
}

/// <summary>A warden whose rank rose.</summary>
public sealed class znUILeaderReinforceRewardGridItem : Component
{
    [Child] znUILeaderItem UILeaderItem;

    public void SetData(znCharacterInfo info, int characterKey) => UILeaderItem.SetData(info, characterKey);
}
