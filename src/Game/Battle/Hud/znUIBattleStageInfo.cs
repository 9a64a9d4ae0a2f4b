namespace Wardens.Game;

/// <summary>Where the battle is fought.</summary>
public sealed class znUIBattleStageInfo : Widget
{
    [Child] Text StageName, PlaceName;

    string _title = "";

    /// <summary>Writes this in place of the stage's own name, whichever comes first.</summary>
    public void SetTitle(string title) => StageName.Value = _title = title;

    protected override void Started()
    {
        if (Player.battleInfo.GetStage() is not { } stage) return;
        if (_title.Length == 0) StageName.Value = stage.GetName(Player.battleInfo.sector);
        PlaceName.Value = stage.IsMissionStage ? stage.GetSector(Player.battleInfo.sector)?._name ?? "" : "";
        PlaceName.Node.Active = PlaceName.Value.Length > 0 && PlaceName.Value != StageName.Value;
    }
}
