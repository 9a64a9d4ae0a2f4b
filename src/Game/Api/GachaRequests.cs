/*
 * Handles draws from shop packages, the fixed tutorial draw, and the rewards for draw levels and
 * pick-up points. Both kinds of draw answer with a type derived from GachaResponse, whose Show
 * stores the new level, experience and purchase count in Player and then opens the result window.
 * The two reward packets have answers of their own: the level rewards are recorded in Player
 * before the screens are refreshed, while the pick-up reward changes no Player data here.
 */
namespace Wardens.Game;

/// <summary>What every draw brings.</summary>
public abstract class GachaResponse : znwResponse
{
    /// <summary>
    /// These are new totals and not differences; Show assigns buyCount, gachaLevel and gachaExp
    /// over the stored values.
    /// </summary>
    public int shopKey, packageKey, buyCount, gachaLevel, gachaExp;
    public List<znRewardInfoParam> rewardList = [];

    /// <summary>The tab of the shop that it belongs to.</summary>
    public int tapIndex;

    public znShopPackageType packageType;

    /// <summary>Shows what was drawn, in place of the popups that asked for it.</summary>
    internal void Show()
    {
        // Level and experience are replaced together, so they cannot come from different draws. A
        // package without level info is passed over, and the draw is still shown.
        if (Player.GetShopGachaLevelInfo(packageKey) is { } gacha) (gacha.level, gacha.exp) = (gachaLevel, gachaExp);
        if (Player.GetShopInfo(shopKey) is { } item) item.buyCount = buyCount;
        // Closing comes before the result is opened; the other way round, the call could close the
        // result window itself.
        Ui.ClosePopup();
        Ui.ShowGachaResultUI(packageType, packageKey, rewardList);
        // Draws of the two character types also send their rewards on in a second request; other
        // package types skip this.
        if (packageType is znShopPackageType.CharacterGacha or znShopPackageType.PickUpCharacterGacha) znShopPersonalInfoAddPacket.Request(rewardList);
        // The result is already on screen here, so leaving early skips just the refresh of a shop
        // that is not the current panel.
        if (Ui.CurPanel<znUIShopPanel>() is not { } shop) return;
        // Sets the tab only if the panel has none recorded, so a tab that is already there is
        // kept. It comes before SetData, so that the refresh can find it.
        if (!shop.IsMeta(znUIMetaType.SubTap)) shop.AddMeta(znUIMetaType.SubTap, tapIndex);
        shop.SetData();
    }
}

/// <summary>Draws from a package of the shop.</summary>
public sealed class znShopGachaPurchasePacket()
    : znWebPacket<znShopGachaPurchasePacket.RequestData, znShopGachaPurchasePacket.ResponseData>("/ShopGachaPurchase", server => server.ShopGachaPurchase)
{
    public class RequestData : znwRequest
    {
        /// <summary>
        /// If the server refuses, Request uses shopKey and purchaseCount again: ShowRefusal gets
        /// the product's row when the package is found and valid, and null otherwise.
        /// </summary>
        public int shopKey, packageKey, purchaseCount;
    }

    public class ResponseData : GachaResponse
    {
        public float mileage;
    }

    /// <param name="shopKey">The product that is paid for: one of the package, or the one for tickets that is used before it.</param>
    public static void Request(int packageKey, int shopKey, int purchaseCount) => new znShopGachaPurchasePacket
    {
        OnResErrorCB = _ => znShopPurchasePacket.ShowRefusal(Find<znDataInfoShopPackage>(packageKey)?.IsValid() == true ? Find<znDataInfoShop>(shopKey) : null, purchaseCount),
    }.Send(new() { packageKey = packageKey, shopKey = shopKey, purchaseCount = purchaseCount });

    public static void Response(ResponseData data) => data.Show();
}

/// <summary>Calls the first wardens, who are the same for each player.</summary>
public sealed class znTutorialGachaCharacterPacket()
    : znWebPacket<znTutorialGachaCharacterPacket.RequestData, znTutorialGachaCharacterPacket.ResponseData>("/TutorialGachaCharacter", server => server.TutorialGachaCharacter)
{
    public class RequestData : znwRequest
    {
        public int rewardKey, packageKey;
    }

    /// <summary>
    /// Adds no fields, since Show needs nothing beyond what each draw brings.
    /// </summary>
    public class ResponseData : GachaResponse;

    public static void Request(int rewardKey, int packageKey) => new znTutorialGachaCharacterPacket().Send(new() { rewardKey = rewardKey, packageKey = packageKey });

    public static void Response(ResponseData data) => data.Show();
}

/// <summary>Takes the rewards for levels that a kind of draw has reached.</summary>
public sealed class znShopGachaLevelRewardPacket()
    : znWebPacket<znShopGachaLevelRewardPacket.RequestData, znShopGachaLevelRewardPacket.ResponseData>("/ShopGachaLevelReward", server => server.ShopGachaLevelReward)
{
    public class RequestData : znwRequest
    {
        public int packageKey;
        public List<int> level = [];
    }

    public class ResponseData : znwResponse
    {
        public int packageKey;
        public List<int> level = [];
        public List<znRewardInfoParam> rewardList = [];
    }

    public static void Request(int packageKey, List<int> level) => new znShopGachaLevelRewardPacket().Send(new() { packageKey = packageKey, level = level });

    public static void Response(ResponseData data)
    {
        // Without level info there is nowhere to record the levels, so the method stops here and
        // does not show the rewards either.
        if (Player.GetShopGachaLevelInfo(data.packageKey) is not { } gacha)
        {
            Log.Error("Gacha Info Find Error");
            return;
        }
        // Several levels can be taken at once. The check keeps a level from being recorded twice:
        // if 2 is already taken and the answer brings 2 and 3, just 3 is added.
        foreach (var level in data.level)
            if (!gacha.IsGetReward(level)) gacha.AddReward(level);
        WithPanel<znUIShopPanel>(panel => panel.SetData());
        WithPopup<znUIGachaLevelRewardPopup>(popup => popup.SetData());
        WithPopup<znUIGachaResultPopup>(popup => popup.SetLevel());
        Ui.ShowRewardUI(data.rewardList);
    }
}

/// <summary>Takes a reward for the points of a pick-up gacha.</summary>
public sealed class znGachaPickupStepRewardPacket()
    : znWebPacket<znGachaPickupStepRewardPacket.RequestData, znGachaPickupStepRewardPacket.ResponseData>("/GachaPickupStepReward", server => server.ShopGetPickupStepReward)
{
    public class RequestData : znwRequest
    {
        public int pickupKey, itemKey;
    }

    public class ResponseData : znwResponse
    {
        public int pickupKey;
        public List<znRewardInfoParam> rewardList = [];
    }

    public static void Request(int pickupKey, int itemKey) => new znGachaPickupStepRewardPacket().Send(new() { pickupKey = pickupKey, itemKey = itemKey });

    public static void Response(ResponseData data)
    {
        WithPanel<znUILobby>(panel => panel.SetData());
        Ui.ShowRewardUI(data.rewardList);
        WithPanel<znUIShopPanel>(panel => panel.SetData());
    }
}
