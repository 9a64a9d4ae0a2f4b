namespace Wardens.Game;

/// <summary>Where the battle is fought.</summary>
public sealed class znUIBattleStageInfo : Widget
{
    /// <summary>How much wider than its names the plate is: with the clock beside them, and in the first night, which has none.</summary>
    const float WithClock = 190, WithoutClock = 40;

    /// <summary>Least width for the names beside the clock.</summary>
    const float MinNameWidth = 90;

    [Child] Text StageName, PlaceName;

    string _title = "";

    public string Title => StageName.Value;

    /// <summary>Replaces the stage's own name, even when that is written later.</summary>
    public void SetTitle(string title)
    {
        StageName.Value = _title = title;
        Fit();
    }

    protected override void Started()
    {
        if (Player.battleInfo.GetStage() is not { } stage) return;
        // The general has no steps: his sectors differ in the weather.
        if (_title.Length == 0) StageName.Value = stage.IsRankingStage ? stage._name : stage.GetName(Player.battleInfo.sector);
        PlaceName.Value = stage.IsMissionStage ? stage.GetSector(Player.battleInfo.sector)?._name ?? "" : "";
        PlaceName.Node.Active = PlaceName.Value.Length > 0 && PlaceName.Value != StageName.Value;
        Fit();
    }

    /// <summary>The plate is as wide as its names; after a victory they stand without one.</summary>
    void Fit()
    {
        if (Node.Parent!.Get<Image>() is null) return;
        var plate = Node.Parent!.Rect!;
        var names = Math.Max(StageName.Measure(0).X, PlaceName.Node.Active ? PlaceName.Measure(0).X : 0);
        var (least, beside) = Player.battleInfo.IsBattleTutorial() ? (0, WithoutClock) : (MinNameWidth, WithClock);
        plate.Size = plate.Size with { X = Math.Clamp(names, least, StageName.Node.Rect!.Size.X) + beside };
    }
}
