namespace Wardens.Game;

/// <summary>A victory: who did how much, and what it has brought.</summary>
public sealed class znUIBattleReward : znUIPopup
{
    public void SetData(List<znRewardInfoParam> rewardList, int grade)
    {
    }
}
