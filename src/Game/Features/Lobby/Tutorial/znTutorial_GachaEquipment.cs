/*
 * Leads through the shop's equipment tab to a batch draw and back home, if the player holds an
 * item ticket.
 */
namespace Wardens.Game;

/// <summary>The first crates by the gate.</summary>
public sealed class znTutorial_GachaEquipment : znTutorial
{
    protected override void AddSteps()
    {
        Press("TutoMove", "BtnShop");
        // The button is found by the enum member's name, so renaming the member changes what is
        // searched for.
        Press("OnClickEquipmentTap", nameof(znShopPackageType.EquipmentGacha));
        Press("TutoOnClickGachaBatchButton", "BtnGachaBatch", needs: static () => Player.goodsInfo.CheckGoods(znE_GOODS_TYPE.ItemTicket, 1));
        Press("TutoOnClickGachaStartButton", "BtnGachaStart", () => EndDoneSave(false));
        AwaitScreens("TutoWaitingExit");
        GoHome("TutoOnClickWaiting");
        Finish("TutoEnd");
    }
}
