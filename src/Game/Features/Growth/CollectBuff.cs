namespace Wardens.Game;

/// <summary>What owning a thing gives to the whole watch, and what it will give after the next step.</summary>
public sealed class CollectBuff : Component
{
    [Child] Text CollectBuffValue, Next;

    /// <param name="key">The buff; 0 for a thing that only helps who bears it.</param>
    /// <param name="showNext">There is a next step.</param>
    public void SetData(int key, int level, bool showNext)
    {
        var row = key > 0 ? Need<znDataInfoAddBuff>(key) : null;
        Node.Active = row is not null;
        var (desc, now, then) = (new List<string>(), new List<string>(), new List<string>());
        row?.GetDesc(level, desc);
        row?.GetValueText(level, now);
        if (showNext) row?.GetValueText(level + 1, then);
        CollectBuffValue.Value = desc.FirstOrDefault() ?? "";
        // A small step may not change the rounded value.
        Next.Value = then.Count > 0 && then[0] != now[0] ? $"→ {then[0]}" : "";
    }
}
