/*
 * Describes the player himself rather than single events: his account, progress, goods, equipment
 * and captains. SetStartAnalyticsData fills the sink's Common values, then sends the user values
 * through the smaller methods here, which can also be called alone when one part changes. Each of
 * them goes through Sink and so does nothing while the log is off. Player and znAccountManager are
 * read at the moment of the call, so their state must be loaded first.
 */
namespace Wardens.Game;

public sealed partial class znAnalyticsManager
{
    /// <summary>
    /// The operation decides how a value is meant: user_add takes the increase, not the new total.
    /// </summary>
    const string Last = "user_set", First = "user_set_once", Sum = "user_add";

    /// <summary>Says who plays and how far he has come, once the player's state is there.</summary>
    public void SetStartAnalyticsData()
    {
        if (Sink is not { } sink) return;
        // The server's time is read once, so that register_time, first_login_time and LoginTime
        // agree.
        var (account, now) = (znAccountManager.Instance, znGameUtil.GetServerTime());
        // Drops whatever an earlier start left behind. The values set next are copies from this
        // moment; SetUserDataUpDate sends newer figures but leaves Common as it is.
        sink.Common.Clear();
        foreach (var (key, value) in ((string, object?)[])
        [
            ("account_id", account.accountID), ("channel", "Google"), ("sever", $"{znRegionConfig.SERVER_TYPE}"), ("nick_name", account.nickName),
            ("tmp_world_id", Player.GetStageClearStep()), ("tmp_level", (long)Player.pcInfo.level), ("tmp_power", (long)DeckPower),
            ("tmp_gold", Player.goodsInfo.GetGoods(znE_GOODS_TYPE.Gold)), ("tmp_crystal", Player.goodsInfo.GetGoods(znE_GOODS_TYPE.Crystal)),
            ("tmp_mileage", Player.goodsInfo.GetGoods(znE_GOODS_TYPE.ShopMileage)),
        ]) sink.Common[key] = value;
        // Here channel is the way of signing in, while the Common value of the same name is fixed.
        sink.SetUser(First, ("device_id", GameHost.Services.Device.Id), ("channel", $"{account.checkLoginType}"), ("register_time", now), ("first_login_time", now));
        SetUserDataHeroInfoCostume(Player.pcInfo.param.costumeKey);
        // Sends one record for each leader under the same property names; captain_info__captain_id
        // tells them apart.
        foreach (var leader in Player.leaderInfolist) SetUserCaptainData(leader);
        SetUserDataUpDate();
        // Number 2 is te_login, which EventDataSetLogin does not trace itself. The tracker takes
        // only strings, and the invariant culture keeps the device's calendar and separators out
        // of the time.
        znAttributionTracker.Instance.Trace(2, new Dictionary<string, string> { ["UserID"] = account.accountID, ["LoginTime"] = now.ToString("yyyy.MM.dd HH:mm:ss", Invariant) });
    }

    /// <summary>Adds advertisements that were watched, and their time in ticks.</summary>
    public void SetUserDataAdd(int count, long time) => Sink?.SetUser(Sum, ("total_ad_num", count), ("total_ad_time", time));

    /// <summary>
    /// Power goes out unrounded here, whereas tmp_power is cut to a whole number: 1234.9 against
    /// 1234.
    /// </summary>
    public void SetUserDataUpDate() => Sink?.SetUser(Last, ("current_level", (long)Player.pcInfo.level), ("nick_name", znAccountManager.Instance.nickName),
        ("current_world_id", Player.GetStageClearStep()), ("current_power", DeckPower), ("current_gold", Player.goodsInfo.GetGoods(znE_GOODS_TYPE.Gold)),
        ("current_crystal", Player.goodsInfo.GetGoods(znE_GOODS_TYPE.Crystal)), ("current_mileage", Player.goodsInfo.GetGoods(znE_GOODS_TYPE.ShopMileage)));

    public void SetUserDataBagInfo(IEnumerable<znRewardInfoParam> rewardList)
    {
        if (Sink is not { } sink) return;
        // Each reward is a call of its own, so an empty list sends nothing.
        foreach (var reward in rewardList)
            sink.SetUser(Last, ("bag_info__item_id", reward.value), ("bag_info__item_num", reward.count), ("bag_info__item_type", $"{reward.pType}"));
    }

    public void SetUserDataHeroInfoEquip(IReadOnlyCollection<znItemInfo> itemList)
    {
        // With no equipment nothing is sent, so the ids sent last are not replaced by an empty
        // list.
        if (itemList.Count > 0) Sink?.SetUser(Last, ("hero_info__hero_equipment_id", itemList.Select(item => item.key).ToList()));
    }

    public void SetUserDataHeroInfoCostume(int key) => Sink?.SetUser(Last, ("hero_info__hero_costume_id", $"{key}"));

    /// <summary>
    /// Unlike the equipment, an empty selection is sent, as an empty list.
    /// </summary>
    public void SetUserDataHeroInfoSkill(IEnumerable<znSkillSlot> skillInfos) =>
        Sink?.SetUser(Last, ("hero_info__hero_skill_list", skillInfos.Select(slot => slot.data._key).ToList()));

    public void SetUserSetGarrisonData(znBattleDeckInfoParam info) => Sink?.SetUser(Last, ("garrison_captain__captain_id", info.preset), ("garrison_captain__captain_power", 0d));

    /// <summary>
    /// A captain without a rune reports 0 as his rune id.
    /// </summary>
    public void SetUserCaptainData(znCharacterInfo info) => Sink?.SetUser(Last, ("captain_info__captain_id", info.key), ("captain_info__captain_level", info.level),
        ("captain_info__captain_star", info.grade), ("captain_info__captain_quality", info.reinforce), ("captain_info__captain_power", info.GetCombat(0)),
        ("captain_info__captain_rune_id", info.runeEquipInfo?.uid ?? 0), ("captain_info__captain_costume_id", info.param.costumeKey),
        ("captain_info__captain_potential", PotentialOf(info)), ("captain_info__captain_skill_list", Skills(info)));

    /// <summary>
    /// The deck is found by its preset number, not its place in the list: index 2 means the deck
    /// whose preset is 2. Without a match the power is 0. It is worked out anew at each read.
    /// </summary>
    static double DeckPower => Player.battleDeck.Find(deck => deck.preset == Player.battleInfo.battleDeckIndex)?.GetTotalCombat() ?? 0;
}
