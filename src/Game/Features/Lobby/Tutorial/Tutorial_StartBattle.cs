namespace Wardens.Game;

/// <summary>The way from the lobby to the next lamp.</summary>
public sealed class Tutorial_StartBattle : znTutorial
{
    protected override void AddSteps()
    {
        Press("Move", "BtnMission");
        Press("WorldMapItem", static () => Ui.CurPanel<znUIWorldMap>()?.GetCurrentStageItem()?.Node);
        Press("ReadyBattle", "BtnEnter");
        Press("Start", "BtnBattleStart", End);
    }
}
