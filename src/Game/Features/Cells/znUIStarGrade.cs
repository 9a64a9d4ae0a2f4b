namespace Wardens.Game;

/// <summary>The stars of a cell: copies of its image "StarGrade". A cell without one has no stars.</summary>
public sealed class znUIStarGrade
{
    const int LeaderStars = 5;

    readonly znObjectPool<Image> _pool = new();

    public void Init(Node cell)
    {
        if (cell.Find("StarGrade") is { } star) _pool.Init(star);
    }

    public void SetData(int n)
    {
        Clear();
        for (var i = 0; i < n && _pool.isInit; i++) _pool.New();
    }

    /// <summary>Five stars. Each grade-up lights one more from the left, and after five they begin anew in the next colour.</summary>
    public void SetLeaderStarData(int grade)
    {
        SetData(LeaderStars);
        var (tier, lit) = Math.DivRem(grade - 1, LeaderStars);
        for (var i = 0; i < _pool.usingList.Count; i++)
        {
            // It may have had another colour.
            znAddressables.HideImage(_pool.usingList[i]);
            znAddressables.LoadImage(znGameUtil.CommonAtlas, $"star_{(i <= lit ? tier + 1 : tier)}", _pool.usingList[i]);
        }
    }

    public void SetColor(Color color) => _pool.usingList.ForEach(star => star.Color = color);

    public void Clear() => _pool.RemoveAll();
}
