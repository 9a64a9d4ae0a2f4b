namespace Wardens.Game;

public sealed partial class znLocalServer
{
    /// <summary>Gives the rewards with these keys.</summary>
    public List<znRewardInfoParam> ProcessRewards(List<int> keys, znLogReason reason)
    {
        var rewards = new List<znRewardInfoParam>();
        znGameUtil.ConvertRewardInfoParam(keys, rewards);
        return ProcessRewards(rewards, reason);
    }

    /// <summary>Gives rewards and updates the screens. Returns what was given:
    /// equal rewards are merged, and coats and pictures that the player already had are left out.</summary>
    /// <param name="isCash">They were paid for with money.</param>
    public List<znRewardInfoParam> ProcessRewards(List<znRewardInfoParam> rewardList, znLogReason reason = znLogReason.Unknown, bool isCash = false)
    {
        var given = znGameUtil.CollectReward(rewardList);
        var own = db_costume.custumeInfo;
        given.RemoveAll(reward => znCostumeInfoWrapper.Has(reward.pType, reward.pValue, own.infoList, own.singleIllustList));
        var changed = new List<Action<znLocalServer>>();
        foreach (var reward in given)
            if (!RewardKind.ByType.TryGetValue(reward.pType, out var kind) || !kind.Give(this, reward, isCash, reason))
                Log.Error($"There is no {reward.pType} {reward.value} to give");
            else if (!changed.Contains(kind.Refresh)) changed.Add(kind.Refresh);
        changed.ForEach(refresh => refresh(this));
        znAnalyticsManager.Instance.SetUserDataBagInfo(given);
        return given;
    }

    /// <summary>Adds a draw of a product's rewards, and the mileage for its price. False when it has none.</summary>
    public bool AddRewardInfoProcess(znDataInfoShop row, List<znRewardInfoParam> rewards)
    {
        if (!znGameUtil.GetRewardInfoParamFromGroup(row.rewardKey, rewards, false)) return false;
        ShopMileageProcess(row, rewards);
        return true;
    }

    /// <summary>Adds a warden to the watch, at the level that the level sync gives. False when the player already has it.</summary>
    public bool CollectLeader(int key)
    {
        if (db_leader.GetCharacterInfo(key) is not { level: 0 } leader) return false;
        var sync = db_leader.levelSyncInfo;
        var slot = sync.count < otherData.battleDeckLeaderMax && otherDataList.IsContentsOpen(znE_CONTENTS_OPEN_TYPE.WardensLeader)
            ? sync.AddLeader(key) : null;
        if (slot is not null) db_leader.Save(slot);
        leader.level = slot?.level ?? (sync.itemList.Count > 0 ? sync.minLevel : 1);
        leader.uid = znDB_Account.GetUID();
        db_leader.Save(leader);
        UpdateQuest(znE_QUEST_TYPE.Leader, "Count", "", 1);
        UpdateQuest(znE_QUEST_TYPE.Leader, "TotalLevel", "", 0);
        UpdateQuest(znE_QUEST_TYPE.Leader, "Have", $"{key}", 0);
        return true;
    }

    /// <summary>Gives stones in place of further copies of a warden, and notes that on the reward.</summary>
    public void LeaderRewardProcess(znRewardInfoParam reward, float count)
    {
        AddLeaderStone(reward.value, count);
        reward.SetMeta(new() { type = (int)znRewardMetaType.LeaderStone, value = count });
    }

    public void AddLeaderStone(int key, float count)
    {
        db_account.goodsInfo.AddLeaderStone(Find<znDataInfoCharacter>(key)!.attribute, key, count);
        db_account.SaveLeaderStone();
    }

    /// <summary>Makes an item the player's own. The caller saves it.</summary>
    public void CollectItem(znItemInfoParam item)
    {
        if (item.level != 0) return;
        item.level = 1;
        CountItems("TypeCount", item, 0);
        CountItems("TypeTotalLevel", item, 0);
    }

    /// <summary>Makes a special weapon the player's own. The caller saves it.</summary>
    public void CollectSpecialWeapon(znSpecialWeaponInfoParam weapon)
    {
        if (weapon.level != 0) return;
        weapon.level = 1;
        UpdateQuest(znE_QUEST_TYPE.SpecialWeapon, "TypeCount", "None", 0);
        UpdateQuest(znE_QUEST_TYPE.SpecialWeapon, "TotalLevel", "", 0);
    }

    /// <summary>Counts draws towards the next level of a gacha; no more than one level at a time.</summary>
    public void AddGachaExp(znDataInfoShopPackage package, int draws, znDataInfoGachaLevelGroup levels)
    {
        if (db_shop.shopGachaLevelInfo.GetInfo(package) is not { } gacha || levels.GetRateInfo(gacha.level) is not { isMax: false } level) return;
        gacha.exp += draws;
        if (gacha.exp >= level.exp)
        {
            gacha.exp -= level.exp;
            gacha.level++;
        }
        db_shop.SaveGachaLevelInfo(gacha);
    }

    /// <summary>The sum of what relations, portraits and costumes give beside stats.</summary>
    public float GetCollectionBuffValue(znE_COLLECT_BUFF_TYPE type)
    {
        var relations = from relation in db_library.relationWrapper.infoList
                        from level in relation.activeLevelList
                        select Find<znDataInfoRelation>(relation.key)?.collectBuff.ElementAtOrDefault(level).Buff;
        var portraits = from kind in db_portrait.portraitInfo.infoList
                        from portrait in kind.list
                        where portrait.isOn
                        let table = portrait.type == znE_PORTRAIT_TYPE.Portrait ? znDataInfoType.Portrait : znDataInfoType.PortraitFrame
                        select Find<znDataInfoPortraitFrame>(portrait.key, table)?.buffkey;
        var costumes = from costume in db_costume.custumeInfo.infoList
                       where costume.isGet
                       select Find<znDataInfoCharacterCostume>(costume.key)?.buff;
        return relations.Concat(portraits).Concat(costumes).Where(key => key > 0)
            .Sum(key => Find<znDataInfoAddBuff>(key!.Value) is { } buff && buff.buffType == type ? buff.buffValue : 0);
    }
}
