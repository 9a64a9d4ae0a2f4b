namespace Wardens.Game;

public sealed partial class znBattleScene
{
    /// <summary>Everybody stops, and the server judges.</summary>
    public void BattleEnd(znBattleEndReason reason)
    {
    }

    /// <summary>The server has judged: the result is shown.</summary>
    public void ResponseStageClear(List<znRewardInfoParam> rewardList, int grade)
    {
    }

    void StageClear() => BattleEnd(Player.battleInfo.reason);
}
