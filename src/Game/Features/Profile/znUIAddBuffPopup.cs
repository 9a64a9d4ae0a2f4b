/*
 * Adds up the buffs of each source type and shows the sums as lines of name and value. GetTotals
 * and GetLines share one flat array, and both must keep its layout: stat s has its amount at 2s
 * and its percentage at 2s + 1, and the toll bonuses lie behind the stats. SetData runs the two in
 * turn and hands the lines to the list.
 */
namespace Wardens.Game;

/// <summary>Adds up all that strengthens the watch for good.</summary>
public sealed class znUIAddBuffPopup : znUIPopup
{
    const int StatLines = (int)znE_STAT.Count * 2;

    [Child("StatView")] znUIListView<znUIAddBuffListItem> _statView;

    public override void SetData() => _statView.Fill(GetLines(GetTotals()), (item, line) => item.SetData(line.Name, line.Value));

    /// <summary>The totals: an amount and a percentage for each stat, then the bonuses for the toll.</summary>
    internal static float[] GetTotals()
    {
        // A buffType of 1 lands on index StatLines and 2 on StatLines + 1, so a further kind needs
        // a longer array.
        var totals = new float[StatLines + 2];
        for (var type = znAddBuffType.Account; type < znAddBuffType.Count; type++)
            foreach (var buff in Player.addBuffInfo.GetBuffList(type))
            {
                if (buff.data is not { } data) continue;
                // A buff counts either as a toll bonus or as stats, not as both. Stats grow from
                // level 1: a base of 10 with 2 per level gives 14 at level 3, and level 0 counts
                // like level 1.
                if (data.buffType != znE_COLLECT_BUFF_TYPE.None) totals[StatLines - 1 + (int)data.buffType] += data.buffValue;
                else if (data is { baseStat.stat: var first, levelStat.stat: var further })
                    for (var i = 0; i < first.Length; i++)
                        totals[2 * i + (data.isRatio || IsPercent((znE_STAT)i) ? 1 : 0)] += first[i] + further[i] * Math.Max(buff.level - 1, 0);
            }
        return totals;
    }

    static List<(string Name, string Value)> GetLines(float[] totals)
    {
        var lines = new List<(string, string)>();
        for (var i = 0; i < StatLines; i++)
        {
            // Index 5 is stat 2 as a percentage. A percent stat gets no amount line, because
            // GetTotals puts its whole sum in the odd slot.
            var (stat, isShare) = ((znE_STAT)(i / 2), i % 2 == 1);
            if (isShare) lines.Add(($"{znGameUtil.GetStatString(stat)} (%)", znGameText.GetShortPercentString(totals[i])));
            else if (!IsPercent(stat)) lines.Add((znGameUtil.GetStatString(stat), znGameText.GetStatString(stat, totals[i])
                + (stat == znE_STAT.Critical ? $" ({znGameText.GetPercentString(MathF.Round(znGrowthFormula.GetCriticalRate(totals[i]), 3))})" : "")));
        }
        foreach (var type in (ReadOnlySpan<znE_COLLECT_BUFF_TYPE>)[znE_COLLECT_BUFF_TYPE.NormalTimeRewardInc, znE_COLLECT_BUFF_TYPE.SpecialTimeRewardInc])
            lines.Add((znGameText.GetText($"GT_CollectBuff_{type}_Name"), znGameText.GetShortPercentString(totals[StatLines - 1 + (int)type])));
        return lines;
    }

    static bool IsPercent(znE_STAT stat) => znGameUtil.GetStringStatType(stat) == znStatStringType.Percent;
}

/// <summary>A stat, and what is added to it.</summary>
public sealed class znUIAddBuffListItem : Widget
{
    [Child] Text Desc, Value;

    public void SetData(string name, string value) => (Desc.Value, Value.Value) = (name, value);
}
