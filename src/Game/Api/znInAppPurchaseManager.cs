using System.Globalization;

namespace Wardens.Game;

/// <summary>Buys for money in the store, and sees to it that what was paid for arrives.</summary>
public sealed class znInAppPurchaseManager : znSingleton<znInAppPurchaseManager>
{
    static IStore Store => GameHost.Services.Store;

    /// <summary>True when the store has the product, or when it needs none.</summary>
    public static bool IsAvailable(znDataInfoShop row) => row.buyType != znE_BUY_TYPE.Cash || FindProduct(IdOf(row)) is not null;

    /// <summary>Asks the player to confirm a purchase, and tells him that it costs no real money.</summary>
    public static void AskToBuy(StoreQuestion question)
    {
        var row = znDataInfoShop.OfProduct(question.Product.Id);
        var words = znGameText.GetText("GT_Store_Ask", question.Product.PriceText, question.Left.ToString(CultureInfo.InvariantCulture));
        if (row is not null) words = $"{words}\n{znUIShopItem.GetLockedRewardsText(row)}".TrimEnd();
        Ui.OfferMessageBox(row?.GetName() ?? question.Product.Id, words, () =>
        {
            Ui.ShowMiniLoading(true);
            question.Answer(true);
        }, () => question.Answer(false));
    }

    /// <summary>Takes over the store's prices, and opens it for the player. Purchases that were paid for but never delivered arrive now.</summary>
    public void Open()
    {
        foreach (var product in Store.Products) SetPrice(product);
        Store.Open(znAccountManager.Instance.accountID, Ended);
    }

    public void Purchase(znDataInfoShop row)
    {
        Note(IdOf(row), znLogReason.I_InappPurchasingStart);
        if (FindProduct(IdOf(row)) is { } product) znAnalyticsManager.Instance.EventDataInitPayment(product);
        Store.Buy(IdOf(row));
    }

    static void Note(string what, znLogReason step) => ItemLog.Add(what, 0, 0, 0, step);

    static Product? FindProduct(string id) => Store.Products.FirstOrDefault(product => product.Id == id);

    static string IdOf(znDataInfoShop row) => row.isDiscount ? row.gldiscountKey : row.glKey;

    static void SetPrice(Product product)
    {
        if (product.PriceText.Length == 0) return;
        znDataInfoShop.nationValue = znGameUtil.GetLocalizePriceSymbol(product.Currency);
        foreach (var row in All<znDataInfoShop>())
            if (row.buyType == znE_BUY_TYPE.Cash && row.glKey == product.Id) row.SetPrice((float)product.Price);
    }

    void Ended(Answer<Purchase> answer)
    {
        Ui.ShowMiniLoading(false);
        Note(answer.Value?.Product ?? answer.Error!, answer.Failed ? znLogReason.I_InappPurchasingFail : znLogReason.I_InappPurchasingSuccess);
        if (answer is { Error: { } reason, Value: { } failed }) znAnalyticsManager.Instance.EventDataPaymentFail(failed.Id, FindProduct(failed.Product), reason);
        switch (answer.Error)
        {
            case null: Deliver(answer.Value!); break;
            case LocalStore.Cancelled: break;
            case LocalStore.AllowanceSpent: Ui.MessageBoxGameText("GT_Store_Spent"); break;
            default: Ui.MessageBox(znGameText.GetText("GT_Store_Failed", Disk.Trouble ?? answer.Error)); break;
        }
    }

    /// <summary>Asks the server for what was paid. What it cannot give now stays with the store, which reports it at the next login.</summary>
    static void Deliver(Purchase purchase)
    {
        if (znLocalServer.Instance.HasArrived(purchase)) Store.Confirm(purchase);
        else if (znDataInfoShop.OfProduct(purchase.Product) is { } row)
        {
            if (FindProduct(purchase.Product) is { } product) znAnalyticsManager.Instance.EventDataPayment(purchase.Id, (double)product.Price, product, Player.isFirstPurchase);
            znShopPurchasePacket.Request(row._key, (int)row.getType, 1, _ => Wait());
        }
        else Wait();

        void Wait()
        {
            Log.Warning($"{purchase.Product} was paid for and waits");
            Ui.MessageBoxGameText("GT_Store_Waits");
        }
    }
}
