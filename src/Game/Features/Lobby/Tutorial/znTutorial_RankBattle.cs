namespace Wardens.Game;

/// <summary>The weighing house, once its contests stand before the player.</summary>
public sealed class znTutorial_RankBattle : znTutorial
{
    protected override void AddSteps()
    {
        Press("TutoMove1", static () => Ui.CurPanel<znUIL_RankingPanel>()?.Node.Find("BtnEnter"));
        Leave("End");
    }
}
