/*
 * Takes the player from the lobby to the shop's character draw, then sends a request of its own
 * for the draw and leads home again. Bell and Package look up the shop data that the steps share,
 * and HasTickets compares the player's tickets with the price.
 */
namespace Wardens.Game;

/// <summary>The first ten rings of the bell, which bring each player the same wardens.</summary>
public sealed class znTutorial_GachaCharacter : znTutorial
{
    static znDataInfoShopCategory Bell => Need<znDataInfoShopCategory>(otherData.shopDefaultGachaCategoryKey)!;

    static znDataInfoShopPackage? Package => Find<znDataInfoShopPackage>(znDataInfoShopCategory.GetPackageKey(Bell, znShopPackageType.CharacterGacha));

    protected override void AddSteps()
    {
        Press("TutoMove", "BtnShop");
        Act("TutoTabSet", static () => Ui.CurPanel<znUIShopPanel>()?.TutorialEvent(Bell.sortIndex, Bell.GetGroupIndex(znShopPackageType.CharacterGacha)));
        Explain("TutoGachaDesc", "UIGachaCharacter");
        Press("TutoOnClickGachaBatchButton", "BtnGachaBatch", needs: HasTickets);
        Replace("TutoOnClickGachaStartButton", "BtnGachaStart", Ring);
        AwaitScreens("TutoWaitingExit");
        GoHome("TutoOnClickWaiting");
        Finish("TutoEnd");
    }

    /// <summary>Whether the player still has the tickets for these draws.</summary>
    static bool HasTickets()
    {
        // The batch price is multiplied by the sum of the reward counts: at 10 tickets a batch,
        // counts of 1 and 2 need 30. A missing package or reward group gives false.
        var rewards = new List<znRewardInfoParam>();
        return Package is { } package && znGameUtil.GetRewardInfoParamFromGroup(otherData.tutorialGachaCharacterRewardKey, rewards, isAll: true)
            && Player.goodsInfo.CheckGoods(znE_GOODS_TYPE.MemberTicket, package.GetBuyCost(znE_BUY_TYPE.MemberTicket, znShopGetType.Batch) * rewards.Sum(reward => reward.count));
    }

    void Ring()
    {
        // Package must exist here; HasTickets, given to the batch step before, is false without
        // one.
        znTutorialGachaCharacterPacket.Request(otherData.tutorialGachaCharacterRewardKey, Package!._key);
        EndDoneSave(false);
    }
}
