/*
 * Records purchases, summons, passes, buffs, watched advertisements and changes of goods. A method
 * builds name and value pairs for Track on Sink, and where Trace follows, its number is the index
 * of the same event name in znAttributionTracker.EventNames, so the two must change together.
 * While Sink is null, the whole ?. chain is skipped, arguments included. The three payment events
 * share the fields that Order builds.
 */
using static Wardens.Game.EventValues;

namespace Wardens.Game;

public sealed partial class znAnalyticsManager
{
    const string Unknown = "Unknown";

    public void EventDataAccountBuffActive(int buffId, int buffLevel, bool isAdRemove) =>
        Sink?.Track("te_buff_activate", ("buff_id", $"{buffId}"), ("buff_level", buffLevel), ("active_type", isAdRemove ? "ADView" : "BuyAD"))
            .Trace(6, ("index", buffId), ("Level", buffLevel), ("AdRemove", isAdRemove));

    public void EventDataPassActive(int passId) => Sink?.Track("te_pass_activate", ("pass_id", passId)).Trace(7, ("PassID", passId));

    /// <summary>An advertisement was watched to its end.</summary>
    public void EventDataAdRequest(TimeSpan time)
    {
        // An open popup wins over the panel beneath it; with neither, current_page becomes
        // "UnKnown".
        var page = Ui.CurPopup<znUIPopup>() as znUIBase ?? Ui.CurPanel<znUIPanel>();
        // Adds to the user's totals apart from the event itself; an advertisement of 30 seconds
        // adds 1 and 300,000,000 ticks.
        SetUserDataAdd(1, time.Ticks);
        Sink?.Track("te_ad_request", ("ad_platform", "Card"), ("ad_id", ""), ("ad_type", "Reward"), ("ad_placement_id", ""),
                ("current_page", page?.Node.Name ?? "UnKnown"), ("ad_ecpm", "unable to measure"))
            .Trace(8, ("UnitID", ""));
    }

    /// <summary>
    /// An empty package key is replaced by "0" in the trace only; shop_id keeps it empty.
    /// </summary>
    public void EventDataShopBuy(string shopPackageKey, string shopKey, int shopCount, float price) =>
        Sink?.Track("te_shop_buy", ("shop_id", shopPackageKey), ("item_id", shopKey), ("item_num", shopCount), ("item_price", price))
            .Trace(9, ("PackageKey", shopPackageKey.Length == 0 ? "0" : shopPackageKey), ("shopKey", shopKey), ("Count", shopCount), ("Price", price));

    public void EventDataSummon(string shopKey, string summonType, int summonCount, IEnumerable<znRewardInfoParam> rewardList) =>
        Sink?.Track("te_summon", ("summon_id", shopKey), ("summon_type", summonType), ("summon_num", summonCount),
                ("summon_info", Numbered(rewardList, reward => [("item_id", $"{reward.value}"), ("item_num", reward.count)])))
            .Trace(10, ("ShopKey", shopKey), ("packageType", summonType), ("Count", summonCount));

    public void EventDataInitPayment(Product? product) =>
        Sink?.Track("te_init_order", Order(Unknown, product)).Trace(11, ("productTItle", product?.Id ?? "UnKnown"));

    public void EventDataPayment(string orderid, double price, Product product, bool isFirstPurchase)
    {
        // Returns early because the revenue report below does not hang on the sink's ?. chain.
        if (Sink is not { } sink) return;
        sink.Track("te_payment", [.. Order(orderid, product), ("pay_amount", price), ("is_first_pay", isFirstPurchase)]);
        // A payment is reported as revenue instead of through Trace; index 12 in EventNames is
        // null, so that number would report nothing.
        znAttributionTracker.Instance.TraceRevenue(price, product.Currency);
    }

    public void EventDataPaymentFail(string orderid, Product? product, string failReason) =>
        Sink?.Track("te_payment_fail", [.. Order(orderid, product), ("fail_reason", failReason)]).Trace(13, ("failReason", failReason));

    /// <param name="change">Above 0 for what the player gets, below for what he spends.</param>
    public void EventDataResource(znLogReason reason, znE_GOODS_TYPE goods, double change, double after)
    {
        // Zero is neither gain nor cost, and without this return it would count as
        // te_resource_cost.
        if (change == 0) return;
        // The sign picks the event but stays in the value: spending 50 of 200 gives
        // te_resource_cost with change_num -50, after_num 150 and trace 33.
        Sink?.Track(change > 0 ? "te_resource_get" : "te_resource_cost", ("change_reason", $"{reason}"), ("change_detail", $"{reason}"),
                ("resource_info", Map(("item_id", $"{goods}"), ("change_num", change), ("after_num", after))), ("spoils_info", Map(("item_quantity", "None"))))
            .Trace(change > 0 ? 32 : 33, ("ChangeReason", reason), ("resourceType", goods), ("changeValue", change), ("afterValue", after));
    }

    /// <summary>
    /// Accepts a null product, since an order can start or fail without one: the price is then 0
    /// and the texts are Unknown.
    /// </summary>
    static (string, object?)[] Order(string order, Product? product) =>
    [
        ("order_id", order), ("pay_amount", product?.Price ?? 0), ("currency_type", product?.Currency ?? Unknown),
        ("payment_name", product?.Id ?? Unknown), ("payment_type", product?.PriceText ?? Unknown),
    ];
}
