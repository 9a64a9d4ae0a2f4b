namespace Wardens.Game;

/// <summary>What the player knows of a ranking's seasons.</summary>
public sealed class znRankingContentInfoParam
{
    public znRankingType type;
    public int key;
    public znRankingInfoParam info = new();

    public void SetData(znRankingContentInfoParam other)
    {
        (type, key) = (other.type, other.key);
        info.SetData(other.info);
    }
}

/// <summary>The season of a ranking that the player saw last.</summary>
public sealed class znRankingInfoParam
{
    public znRankingType type;
    public int key;
    public long startSeason, endSeason;

    /// <summary>True when a season has ended and its reward waits.</summary>
    public bool isReward;

    public int seasonIndex;
    public int bastionMasterStep = 1;
    public bool isFirstReward;

    public void SetData(znRankingInfoParam other)
    {
        (type, key, startSeason, endSeason) = (other.type, other.key, other.startSeason, other.endSeason);
        (isReward, seasonIndex, bastionMasterStep, isFirstReward) = (other.isReward, other.seasonIndex, other.bastionMasterStep, other.isFirstReward);
    }
}
