namespace Wardens.Week;

public sealed partial class WeekPlayer
{
    /// <summary>Seconds for a look at what has become stronger.</summary>
    const double LookSeconds = 20;

    int _rings;

    /// <summary>Spends everything on the captain, the wardens and their equipment.</summary>
    void Grow()
    {
        var before = Strength(Line());
        while (Held(znE_GOODS_TYPE.Gold) >= znGrowthFormula.GetNextExp(Player.pcInfo.level, 1) && Player.pcInfo.level < otherData.playerMaxLevel)
            znCharacterLevelUpPacket.Request(1, true);
        GrowWardens();
        for (var type = znE_ITEM_TYPE.Weapon; type < znE_ITEM_TYPE.Count; type++) GrowItem(type);
        if (IsOpen("MainCharacterSkill")) GrowSkills();
        if (IsOpen("SpecialWeapon")) GrowWeapons();
        if (IsOpen("Artifact")) GrowArtifacts();
        if (IsOpen("Wardens_Potential")) RollPotential();
        WearRunes();
        if (Strength(Line()) > before * 1.01f) Spend(LookSeconds);
    }

    /// <summary>Draws runes, and gives each of the strongest wardens the one that adds most to his power, if his page has a red dot for runes.</summary>
    static void WearRunes()
    {
        if (!IsOpen("RuneLab")) return;
        var room = Player.GetRuneInventoryMax() - Player.runeInfoList.Count;
        var able = Math.Min((int)Held(znE_GOODS_TYPE.RuneTicket) / otherData.runeSummonCost, znLocalServer.MostDrawsAtOnce);
        if (able > room) room += CombineRunes();
        if (Math.Min(able, room) is > 0 and var count) znRuneSummonPacket.Request(count);
        foreach (var leader in Player.leaderInfolist.Where(leader => leader.isActive).OrderByDescending(leader => leader.combat).Take(8).ToList())
            if (znRuneEquipAlarmCheck.Check(leader).attr != 0)
                znRuneEquipPacket.Request(Player.runeInfoList.Where(rune => rune.param.ownerKey <= 0)
                    .MaxBy(rune => leader.GetCombatWith(tried => tried.SetEquipRunes(new() { uid = rune.uid })))!.uid, leader.key, true);
    }

    /// <summary>Combines runes that are not worn to make room for new ones; returns how many places became free.</summary>
    static int CombineRunes()
    {
        var (before, sets) = (Player.runeInfoList.Count, new Dictionary<int, List<ulong>>());
        Player.GetRuneCombineAllEnableList(sets, (ulong)znE_FILTER_GRADE.None);
        if (sets.Values.Any(runes => runes.Count >= otherData.runeCombineCount)) znRuneCombineAllTypePacket.Request(sets, (ulong)znE_FILTER_GRADE.None);
        return before - Player.runeInfoList.Count;
    }

    /// <summary>All wardens follow the lowest place of the level sync, so its places rise evenly.</summary>
    void GrowWardens()
    {
        var sync = Player.levelSyncInfo;
        foreach (var leader in Line())
            if (!sync.HasLeader(leader.key) && sync.GetItemByLeaderKey(0) is not null) znAddLeaderLevelSyncPacket.Request(leader.key);
        while (sync.itemList.Where(place => place.leaderKey != 0).MinBy(place => place.level) is { } lowest && lowest.level < otherData.leaderMaxLevel
            && Held(znE_GOODS_TYPE.KExp) >= znGrowthFormula.GetLeaderLevelUpGoods(lowest.level, 1))
            znLeaderLevelUpPacket.Request(lowest.leaderKey, 1);
        if (!IsOpen("WardenGradeup")) return;
        var able = Player.leaderInfolist.Where(leader => leader.isActive && leader.reinforce < otherData.leaderMaxReinforce
            && Player.goodsInfo.GetLeaderStoneCount(leader.key) >= otherDataList.GetLeaderGradeUpGoods(leader.data.grade, leader.reinforce + 1))
            .Select(leader => leader.key).ToList();
        if (able.Count > 0) znLeaderGradeUpAllPacket.Request(able);
    }

    void GrowItem(znE_ITEM_TYPE type)
    {
        var owned = Player.itemInfoList.FindAll(item => item.data?.type == type && item.level > 0);
        if (owned.Count == 0) return;
        if (owned.Exists(item => item.count >= otherData.itemCombineCount)) znItemCombineAllPacket.Request(type);
        znItemAutoEquipPacket.Request(Player.pcInfo.key, type);
        if (Player.pcInfo.itemEquipInfo.Find(item => item.itemType == (int)type) is not { } worn) return;
        while (Player.GetItemByKey(worn.key) is { data: { } row } item && item.level < otherData.itemMaxLevel
            && Held(znE_GOODS_TYPE.ItemPoint) >= znGrowthFormula.GetItemLevelUpGoods(item.level, row.grade, row.starGrade, znE_GOODS_TYPE.ItemPoint))
            znItemLevelupPacket.Request((int)type, worn.key, 1, false);
    }

    /// <summary>Equips the captain's best skills, strengthens them with copies, and raises their levels: first those that he casts, then those that always work.</summary>
    void GrowSkills()
    {
        if (znSkillNotifyCheck.Check().IsAttr(znSkillAlarmType.Auto_Equip)) znSkillAutoEquipPacket.Request();
        if (znGameUtil.GetAvailableReinforceSkillList(Player.skillInfoList) is { Count: > 0 } able) znSkillAutoReinforcePacket.Request(able);
        foreach (var key in Player.pcInfo.skillInfoList.OrderByDescending(slot => slot.isActive).Select(slot => slot.data._key).ToList())
            while (Player.GetSkillByKey(key) is { } skill && Player.IsLevelSkill(skill, checkMaxLevel: true)) znSkillLevelUpPacket.Request(key);
    }

    /// <summary>Strengthens special weapons with copies, and gives each warden of the line the best one that is free.</summary>
    void GrowWeapons()
    {
        if (znGameUtil.GetAvailableLevelupSpecialWeaponList(Player.specialWeaponInfoList) is { Count: > 0 } able) znSpecialWeaponLevelUpAllPacket.Request(able);
        foreach (var leader in Line())
            if (znGameUtil.CheckHighestSpecialWeapon(leader, Player.specialWeaponInfoList)) znSpecialWeaponAutoEquipPacket.Request(leader.key);
    }

    /// <summary>Strengthens artifacts with copies.</summary>
    void GrowArtifacts()
    {
        foreach (var grade in All<znDataInfoArtifact>().Select(row => row.grade).Distinct())
            if (znGameUtil.GetAvailableArtifactLevelupList(Player.artifactInfo.infoList, grade) is { Count: > 0 } able) znArtifactLevelupAllPacket.Request(able);
    }

    /// <summary>Rolls the potential of the wardens in the line until each has something worth keeping.</summary>
    void RollPotential()
    {
        foreach (var leader in Line())
            while (leader.GetPotentialPresetInfo(0) is { } set && !set.IsHaveHighGradeOption() && znGameUtil.GetPotentialSlotsToRoll(set, leader.reinforce).Count > 0
                && Held(znE_GOODS_TYPE.PotentialDice) >= znGrowthFormula.GetPotentialRollNeedGoods(set.lockCount))
                znLeaderPotentialRollPacket.Request(leader.key, 0);
    }

    /// <summary>Draws wardens, gear, skills, special weapons and artifacts with all tickets, and wardens with crystals too.</summary>
    void Draw()
    {
        if (IsOpen("GachaLeader"))
        {
            if (!Player.leaderInfolist.Exists(leader => leader.isActive) && Held(znE_GOODS_TYPE.MemberTicket) >= 10)
                Ring(() => znTutorialGachaCharacterPacket.Request(otherData.tutorialGachaCharacterRewardKey, 1));
            while (Draw(znShopPackageType.CharacterGacha, znE_GOODS_TYPE.MemberTicket, 10) || Draw(znShopPackageType.CharacterGacha, znE_GOODS_TYPE.Crystal, 10)) _rings += 10;
        }
        if (IsOpen("GachaItem")) Draw(znShopPackageType.EquipmentGacha, znE_GOODS_TYPE.ItemTicket, 10);
        if (IsOpen("GachaSkill")) Draw(znShopPackageType.SkillGacha, znE_GOODS_TYPE.SkillTicket, 10);
        if (IsOpen("GachaSpecialWeapon")) Draw(znShopPackageType.SpecialWeaponGacha, znE_GOODS_TYPE.SpecialWeaponTicket, 1);
        if (IsOpen("Artifact") && Player.artifactInfo.infoList.Exists(artifact => !Player.artifactInfo.IsFinished(artifact.key))
            && Held(znE_GOODS_TYPE.ArtifactTicket) is >= 1 and var tickets) Ring(() => znArtifactGachaPacket.Request((int)Math.Min(tickets, 10)), 0);
    }

    void Ring(Action draw, int rings = 10)
    {
        draw();
        _rings += rings;
        Spend(LookSeconds);
    }

    /// <summary>Draws with one kind of goods, as often as it pays for; false if it does not pay for <paramref name="fewest"/> draws.</summary>
    bool Draw(znShopPackageType type, znE_GOODS_TYPE goods, int fewest)
    {
        if (All<znDataInfoShopPackage>().FirstOrDefault(package => package.type == type) is not { } package
            || All<znDataInfoShop>().FirstOrDefault(row => row.packageKey == package._key && row.buyType.ToString() == goods.ToString()
                && row.getType == znShopGetType.Batch) is not { } price) return false;
        var count = (int)Math.Min(Held(goods) / price.buyValue, otherData.gachaBatchMaxCount);
        if (goods == znE_GOODS_TYPE.Crystal || type == znShopPackageType.CharacterGacha) count = Math.Min(count, fewest);
        if (count < fewest) return false;
        znShopGachaPurchasePacket.Request(package._key, price._key, count);
        game.Tidy();
        Spend(LookSeconds);
        return true;
    }
}
