/*
 * Opens the offline rewards from the lobby, explains the box in their popup, then has the player
 * collect them.
 */
namespace Wardens.Game;

/// <summary>Shows how to collect the toll.</summary>
public sealed class znTutorial_TimeReward : znTutorial
{
    protected override void AddSteps()
    {
        Press("TutoMove", "BtnOffline");
        Explain("HighlightRewardList", static () => Ui.CurPopup<znUIOfflineRewardPopup>()?.Node.Find("Box"));
        Press("OnClickTimeRewardGet", "BtnGetOfflineReward");
        Finish("TutoEnd");
    }
}
