namespace Wardens.Game;

/// <summary>The reward of a guide quest that is complete.</summary>
public sealed class znTutorial_GuideReward : znTutorial
{
    protected override void AddSteps() =>
        Press("Reward", static () => Ui.CurPanel<znUILobby>()?.guideQuestInfo.Node.Find("BtnGet"), End, needs: Player.guideQuestInfo.IsComplete);
}
