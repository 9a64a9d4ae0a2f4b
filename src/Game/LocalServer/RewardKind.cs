/*
 * Turns a reward into a change of the player's documents, chosen by reward type through ByType.
 * Give changes and saves the record concerned, and Refresh then sends the state that the change
 * touched, so it has to come after Give. All entries but Goods are built by Kind, which turns the
 * Gain that a method returns into the true or false of Give and into a line of the item log. The
 * methods here keep nothing themselves: what they change lives in the documents of the server
 * passed in.
 */
namespace Wardens.Game;

/// <summary>How a kind of reward reaches the player.</summary>
/// <param name="Give">Puts it where it belongs and saves that. False when there is no such thing: nothing is changed then.</param>
/// <param name="Refresh">Brings what has changed to the screens, once for all rewards of the kind.</param>
sealed record RewardKind(Func<znLocalServer, znRewardInfoParam, bool, znLogReason, bool> Give, Action<znLocalServer> Refresh)
{
    /// <summary>From this grade on, each item that a player gets is logged, and all that becomes of a rune.</summary>
    public const int LoggedGrade = 5;

    /// <summary>
    /// Goods do not go through Kind. ConsumeGoods takes an amount away, so the count is negated: a
    /// reward of 100 goes in as -100. The range check runs first, so a value outside the enum gives
    /// false without that call. This is the one entry that passes isCash on, and it adds no ItemLog
    /// line itself.
    /// </summary>
    public static readonly Dictionary<znRewardType, RewardKind> ByType = new()
    {
        [znRewardType.Goods] = new(
            (server, reward, isCash, reason) => reward.value is >= 0 and < (int)znE_GOODS_TYPE.Count
                && server.ConsumeGoods((znE_GOODS_TYPE)reward.value, -reward.count, reason, isCash),
            server => server.GoodsInfo()),
        [znRewardType.Item] = Kind(Item, server => server.ItemInfos(true)),
        [znRewardType.Rune] = Kind(Rune, server => server.RuneInfos()),
        [znRewardType.Leader] = Kind(Leader, server =>
        {
            server.LeaderInfos();
            // Further copies of a warden become stones, which are counted in the goods, so the
            // goods have to be sent along with the wardens.
            server.GoodsInfo();
        }),
        [znRewardType.InventoryUse] = Kind(InventoryUse, server => server.InventoryInfos()),
        [znRewardType.BattlePassSpecial] = Kind((server, reward) => Pass(server, reward, pass => pass.buySpecial = true), server => server.BattlePassInfos()),
        [znRewardType.BattlePassPremium] = Kind((server, reward) => Pass(server, reward, pass => pass.buyPremium = true), server => server.BattlePassInfos()),
        [znRewardType.AdRemove] = Kind(AdRemove, server => server.ShopInfos()),
        [znRewardType.SpecialWeapon] = Kind(SpecialWeapon, server => server.SpecialWeaponInfos(true)),
        [znRewardType.Costume] = Kind(Costume, server => server.CostumeInfos(true)),
        [znRewardType.Skill] = Kind(Skill, server => server.SkillInfos(true)),
        [znRewardType.Artifact] = Kind(Artifact, server => server.ArtifactInfos(true)),
        [znRewardType.AttendPassPremium] = Kind(AttendPass, server => server.AttendPassInfos()),
        [znRewardType.CommonPassPremium] = Kind(CommonPass, server => server.CommonPassInfos()),
        [znRewardType.ThreeDayPass] = Kind(ThreeDayPass, server => server.ThreeDayPassInfo()),
        [znRewardType.RelayShop] = Kind(RelayShop, server => server.RelayShopInfos()),
        [znRewardType.Account_Buff_Plus] = Kind(AccountBuffPlus, server => server.GetAccountBuffInfos()),
        [znRewardType.Dungeon_Plus] = Kind((server, _) => server.db_account.GiveDungeonPlus(), RefreshPlus),
        [znRewardType.Rune_Plus] = Kind((server, _) => server.db_account.GiveRunePlus(), RefreshPlus),
        [znRewardType.SingleIllust] = Kind(SingleIllust, server => server.IllustInfos()),
        [znRewardType.IllustBook] = Kind(IllustBook, server => server.IllustBookInfos()),
    };

    /// <summary>What the player has of a thing before and after; none when there is no such thing.</summary>
    readonly record struct Gain(double Before, double After, bool IsLogged = true);

    /// <summary>
    /// Wraps a method that can fail. The method has already changed and saved its record when the
    /// log line is written, so Before and After have to come from the method itself. The isCash
    /// argument is dropped here.
    /// </summary>
    static RewardKind Kind(Func<znLocalServer, znRewardInfoParam, Gain?> give, Action<znLocalServer> refresh) => new((server, reward, _, reason) =>
    {
        // A null Gain becomes false, which tells the caller that the reward was not given, and
        // nothing is logged.
        if (give(server, reward) is not { } gain) return false;
        // Two things keep a gain out of the log: the method clears IsLogged, as for items of low
        // grade, or the caller gives no known reason.
        if (gain.IsLogged && reason != znLogReason.Unknown) ItemLog.Add($"{reward.pType} {reward.value}", reward.count, gain.Before, gain.After, reason);
        return true;
    }, refresh);

    /// <summary>
    /// Wraps a method that cannot report failure, so Give is true whenever the method returns. The
    /// log then shows a plain step from 0 to 1, whatever the count of the reward.
    /// </summary>
    static RewardKind Kind(Action<znLocalServer, znRewardInfoParam> give, Action<znLocalServer> refresh) => Kind((server, reward) =>
    {
        give(server, reward);
        return new Gain(0, 1);
    }, refresh);

    static void RefreshPlus(znLocalServer server)
    {
        server.AccountPlusPackageInfos();
        server.PostInfos();
    }

    /// <summary>
    /// Adds to the count of an existing item record; a key without a record gives null before
    /// anything changes.
    /// </summary>
    static Gain? Item(znLocalServer server, znRewardInfoParam reward)
    {
        if (server.db_item.GetItemInfo(reward.value) is not { } item) return null;
        server.CollectItem(item);
        item.count += reward.count;
        server.db_item.Save(item);
        // The count before is worked out backwards: with 7 after a reward of 3, the log shows 4 to
        // 7. An item without a table row does not match the pattern, so it is not logged.
        return new(item.count - reward.count, item.count, Find<znDataInfoItem>(item.key) is { grade: >= LoggedGrade });
    }

    /// <summary>Runes that find no place come by mail.</summary>
    static Gain? Rune(znLocalServer server, znRewardInfoParam reward)
    {
        if (Find<znDataInfoItem>(reward.value) is not { } row) return null;
        var runes = server.db_rune.runeInfoList;
        var before = runes.Count;
        // This is negative when the player already holds more runes than the maximum. It is fixed
        // before the loop, because the loop itself makes the list longer.
        var free = server.db_rune.GetRuneInventoryMax() - before;
        // Each rune is a record of its own, so a reward of 3 creates and saves three of them
        // instead of raising a count. With no room or a negative one the loop does not run.
        for (var i = 0; i < Math.Min(reward.count, free); i++)
        {
            var rune = server.CreateRune(row);
            runes.Add(rune);
            server.db_rune.Save(rune);
        }
        if (reward.count > free)
        {
            // The mail gets a copy, because Kind still reads the count of the reward for the log
            // after this method returns.
            var rest = znDeepCopy.Copy(reward);
            // With 5 runes and room for 2, two are created and 3 are mailed. With room of -1 the
            // limit of 0 keeps the mailed number at 5; without it, 6 would be sent.
            rest.pCount = reward.count - Math.Max(free, 0);
            server.PostAdd([znGameUtil.PostAdd(znGameText.GetText("GT_Rune_Max_Post_Title"), znGameText.GetText("GT_Rune_Max_Post_Message"),
                (long)TimeSpan.FromDays(30).TotalSeconds, rest)], 0);
        }
        // The log shows the runes held, so when some were mailed the difference between before and
        // after is smaller than the count beside it.
        return new(before, runes.Count, row.grade >= LoggedGrade);
    }

    /// <summary>The first copy is the warden, all others come as stones.</summary>
    static Gain? Leader(znLocalServer server, znRewardInfoParam reward)
    {
        if (server.db_leader.GetCharacterInfo(reward.value) is null) return null;
        var before = server.db_account.goodsInfo.GetLeaderStoneCount(reward.value);
        // CollectLeader answers true when the warden has just joined, which uses up one copy: a
        // reward of 3 then leaves 2 for stones. For a warden already owned, all 3 become stones.
        var copies = server.CollectLeader(reward.value) ? reward.count - 1 : reward.count;
        if (copies > 0) server.LeaderRewardProcess(reward, copies);
        // Both numbers are stones, not wardens, so a single copy that brings a new warden need not
        // change them.
        return new(before, server.db_account.goodsInfo.GetLeaderStoneCount(reward.value));
    }

    static Gain? InventoryUse(znLocalServer server, znRewardInfoParam reward)
    {
        if (Find<znDataInfoInventory>(reward.value) is null) return null;
        var item = server.GetInventoryUseItemInfo(reward.value);
        // This has to be noted before the next line assigns item, since afterwards a new record
        // can no longer be told from an old one.
        var isNew = item is null;
        if (item is null) server.db_account.inventoryItems.infoList.Add(item = new() { key = reward.value });
        item.count += reward.count;
        // A new record changes the list, so the overload without an argument is used; a known
        // record is saved by itself.
        if (isNew) server.db_account.SaveInventoryItem();
        else server.db_account.SaveInventoryItem(item);
        return new(item.count - reward.count, item.count);
    }

    /// <summary>
    /// Shared by both battle pass rewards, which differ only in the flag that buy sets. The value
    /// of the reward is the season key, and a season without a pass gives null before buy runs.
    /// </summary>
    static Gain? Pass(znLocalServer server, znRewardInfoParam reward, Action<znBattlePassInfoParam> buy)
    {
        if (server.db_battlepass.battlePassInfo.infoList.Find(pass => pass.seasonKey == reward.value) is not { } pass) return null;
        buy(pass);
        znAnalyticsManager.Instance.EventDataPassActive(reward.value);
        server.db_battlepass.SavePass();
        return new(0, 1);
    }

    /// <summary>
    /// There is a single record for this, so it cannot fail. The value of the reward becomes its
    /// key, and the counters go up by one whatever the count of the reward.
    /// </summary>
    static Gain? AdRemove(znLocalServer server, znRewardInfoParam reward)
    {
        var item = server.db_shop.adsItemInfo;
        (item.key, item.complete) = (reward.value, true);
        item.buyCount++;
        item.totalBuyCount++;
        server.db_shop.SaveAdsItemInfo();
        return new(item.buyCount - 1, item.buyCount);
    }

    static Gain? SpecialWeapon(znLocalServer server, znRewardInfoParam reward)
    {
        if (server.db_specialweapon.GetSpecialWeaponInfo(reward.value) is not { } weapon) return null;
        server.CollectSpecialWeapon(weapon);
        weapon.count += reward.count;
        server.db_specialweapon.Save(weapon);
        // A weapon that has an owner is logged at any grade; one without is logged from
        // LoggedGrade on.
        return new(weapon.count - reward.count, weapon.count, Find<znDataInfoSpecialWeapon>(weapon.key) is { ownerKey: > 0 } or { grade: >= LoggedGrade });
    }

    /// <summary>A costume that a later table added has no record until the player gets it.</summary>
    static Gain? Costume(znLocalServer server, znRewardInfoParam reward)
    {
        if (Find<znDataInfoCharacterCostume>(reward.value) is { } row) server.db_costume.custumeInfo.Add(new znCostumeInfoParam { key = row._key });
        return Own(server, server.db_costume.GetCustumeInfo(reward.value), costume => costume.isGet = true);
    }

    static Gain? SingleIllust(znLocalServer server, znRewardInfoParam reward) =>
        Own(server, server.db_costume.custumeInfo.singleIllustList.Find(illust => illust.illustkey == reward.value), illust => illust.isGet = true);

    static Gain? IllustBook(znLocalServer server, znRewardInfoParam reward) =>
        Own(server, server.db_costume.custumeInfo.illustBookInfoList.Find(book => book.illustBookkey == reward.value), book => book.isGet = true);

    /// <summary>
    /// Common end of costumes, single illusts and illust books, which are all saved together by
    /// SaveCustume. A missing record gives null before own runs. A record that is already owned
    /// still succeeds and is logged as 0 to 1.
    /// </summary>
    static Gain? Own<T>(znLocalServer server, T? record, Action<T> own) where T : class
    {
        if (record is null) return null;
        own(record);
        server.db_costume.SaveCustume();
        return new(0, 1);
    }

    static Gain? Skill(znLocalServer server, znRewardInfoParam reward)
    {
        if (server.db_skill.GetSkillInfoParam(reward.value) is not { } skill) return null;
        // Level 0 means not yet learned. The first gain sets level 1, and unlike an artifact the
        // skill keeps its full count: a reward of 3 leaves 3.
        if (skill.level == 0)
        {
            (skill.level, skill.reinforce) = (1, 0);
            server.UpdateQuest(znE_QUEST_TYPE.Character, "TotalSkillLevel", "", 0);
        }
        skill.count += reward.count;
        server.db_skill.Save(skill);
        return new(skill.count - reward.count, skill.count);
    }

    /// <summary>The first copy is used up to awaken the artifact.</summary>
    static Gain? Artifact(znLocalServer server, znRewardInfoParam reward)
    {
        if (server.db_artifact.artifactInfo.GetArtifactInfo(reward.value) is not { } artifact) return null;
        // Taken before the change, because the awakening below can use up a copy and the count
        // could then not be worked out backwards. A first reward of 3 ends at level 1 with 2
        // copies, logged as 0 to 2; a first reward of 1 is logged as 0 to 0.
        var before = artifact.count;
        artifact.count += reward.count;
        if (artifact.level == 0)
        {
            artifact.level = 1;
            artifact.count--;
            server.UpdateQuest(znE_QUEST_TYPE.Artifact, "TotalLevel", "", 0);
        }
        server.db_artifact.SaveArtifact(artifact);
        return new(before, artifact.count);
    }

    static Gain? AttendPass(znLocalServer server, znRewardInfoParam reward)
    {
        var pass = server.db_attendPass.passInfo;
        pass.isBuySpecial = true;
        pass.buyCount++;
        znAnalyticsManager.Instance.EventDataPassActive(reward.value);
        server.db_attendPass.SavePassInfo();
        return new(pass.buyCount - 1, pass.buyCount);
    }

    static Gain? CommonPass(znLocalServer server, znRewardInfoParam reward)
    {
        if (server.db_commonPass.passData.GetInfo(reward.value) is not { } pass) return null;
        pass.isBuySpecial = true;
        znAnalyticsManager.Instance.EventDataPassActive(reward.value);
        server.db_commonPass.Save(pass);
        return new(0, 1);
    }

    /// <summary>
    /// Starts the pass over at day 1 with no day rewarded, even if one was already running.
    /// </summary>
    static void ThreeDayPass(znLocalServer server, znRewardInfoParam reward)
    {
        var pass = server.db_account.threeDayPassInfo;
        (pass.isBuy, pass.day, pass.rewardDay) = (true, 1, 0);
        znAnalyticsManager.Instance.EventDataPassActive(reward.value);
        server.db_account.SaveThreeDayPass();
    }

    /// <summary>
    /// Moves the shop on by one step for each reward, whatever its count; the value names the shop.
    /// </summary>
    static Gain? RelayShop(znLocalServer server, znRewardInfoParam reward)
    {
        if (server.db_relayShop.info.GetInfo(reward.value) is not { } shop) return null;
        shop.rewardIndex++;
        server.db_relayShop.Save(shop);
        return new(shop.rewardIndex - 1, shop.rewardIndex);
    }

    static void AccountBuffPlus(znLocalServer server, znRewardInfoParam reward)
    {
        // The flag is set on all buffs at once, and each is saved separately because the save
        // takes a single record.
        foreach (var buff in server.db_account.accountBuff.infoList)
        {
            buff.isBuyPlus = true;
            server.db_account.SaveAccountBuffInfo(buff);
        }
    }
}
