namespace Wardens.Game;

/// <summary>From the list of contests into the first one.</summary>
public sealed class znTutorial_RankBattle : znTutorial
{
    protected override void AddSteps()
    {
        Press("TutoMove1", static () => Ui.CurPanel<znUIL_RankingPanel>()?.Node.Find("BtnEnter"));
        Leave("End");
    }
}
