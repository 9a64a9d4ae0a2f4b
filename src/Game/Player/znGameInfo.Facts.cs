/*
 * Reads the player's current state on demand through explicit members, reachable only via
 * IPlayerFacts; null means there is nothing to report, as distinct from false or zero.
 */
namespace Wardens.Game;

/// <summary>Answers what the tables ask about the player.</summary>
public sealed partial class znGameInfo : IPlayerFacts
{
    /// <summary>
    /// Key 0 means no captain yet, so no level is given.
    /// </summary>
    int? IPlayerFacts.CharacterLevel => pcInfo.key == 0 ? null : pcInfo.level;

    int? IPlayerFacts.GuideQuestIndex => guideQuestInfo.data?.index;

    bool IPlayerFacts.IsTrialValid => trialInfo.IsValid();

    int IPlayerFacts.ArtifactGachaLevel => artifactInfo.level;

    IReadOnlyList<IOwnedArtifact> IPlayerFacts.Artifacts => artifactInfo.infoList;

    (bool IsBuy, int Day, int RewardDay) IPlayerFacts.ThreeDayPass => (threeDayPassInfo.isBuy, threeDayPassInfo.day, threeDayPassInfo.rewardDay);

    bool? IPlayerFacts.IsShopComplete(int key) => GetShopInfo(key)?.complete;

    bool? IPlayerFacts.HasCostume(int key) => costumeList.Find(costume => costume.key == key)?.isGet;

    /// <summary>
    /// Bought and free crystals count together; a negative amount gives false.
    /// </summary>
    bool IPlayerFacts.HasGoods(znE_GOODS_TYPE type, double amount) => goodsInfo.CheckGoods(type, amount);
}
