using System.Globalization;

namespace Wardens.Game;

/// <summary>What the board offers at each of its levels; a frame shows where it stands.</summary>
public sealed class znUIRequestProbabilityPopup : znUIPopup
{
    [Child] znUIListView<znUIRequestProbabilityLevelItem> ProbabilityList;

    public override void SetData() => ProbabilityList.Fill(All<znDataInfoRequestLevel>().ToList(), (item, level) => item.SetData(level));
}

/// <summary>A level of the board: its name, how many requests hang there, and how often each rank comes.</summary>
public sealed class znUIRequestProbabilityLevelItem : Widget
{
    [Child] Text NameText, CountText, LevelText;
    [Child] Node RankRates, SelectFrame;

    public void SetData(znDataInfoRequestLevel level)
    {
        (NameText.Value, CountText.Value, LevelText.Value) = (level.GetName(), $"{level.requestCount}", $"{level._key}");
        for (var i = 0; i < RankRates.Children.Count; i++) RankRates.Children[i].Get<Text>()!.Value = GetRate(level, i);
        SelectFrame.Active = level._key == Player.requestInfo.level;
    }

    /// <summary>Chance of a rank as a percentage. The first rank has index 0.</summary>
    public static string GetRate(znDataInfoRequestLevel level, int rank) => level.rankRateList.ElementAtOrDefault(rank).ToString("0.##%", CultureInfo.InvariantCulture);
}
