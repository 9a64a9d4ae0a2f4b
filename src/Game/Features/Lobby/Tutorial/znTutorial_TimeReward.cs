namespace Wardens.Game;

/// <summary>What the road has paid.</summary>
public sealed class znTutorial_TimeReward : znTutorial
{
    protected override void AddSteps()
    {
        Press("TutoMove", "BtnOffline");
        Explain("HighlightRewardList", static () => Ui.CurPopup<znUIOfflineRewardPopup>()?.Node.Find("ListView"));
        Press("OnClickTimeRewardGet", "BtnGetOfflineReward");
        Finish("TutoEnd");
    }
}
