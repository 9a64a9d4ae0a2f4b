namespace Wardens.Week;

/// <summary>What no screen of the game can do yet comes as if it had been done, by the odds and prices of the tables, and counts for quests. Whoever builds one
/// of these takes its line away here, and lets <see cref="WeekPlayer"/> do it.</summary>
static class Gifts
{
    static readonly Action[] All = [LearnSkills, WearSpecialWeapons, LightCampFire, RollPotential, OpenNightBook];

    const int SkillSlots = 5, DicePrice = 200;

    static int _bookDay;

    static znLocalServer Server => znLocalServer.Instance;

    static znGameInfo Player => znGameInfo.Instance;

    public static void Give()
    {
        foreach (var gift in All) gift();
    }

    /// <summary>The captain has one skill from the start and learns another in the guide. He casts his best ones, and practises them.</summary>
    static void LearnSkills()
    {
        Learn(Server.db_skill.skillInfoList[0]);
        if (IsOpen(znE_CONTENTS_OPEN_TYPE.MainCharacterSkill)) Learn(Server.db_skill.GetSkillInfoParam(otherData.tutorialLearnMainSkillKey)!);
        var best = Server.db_skill.GetHighstSkillInfoList(SkillSlots);
        foreach (var skill in best)
            while (skill.level < otherData.playerSkillMaxLevel && Server.ConsumeGoods(znE_GOODS_TYPE.SkillPoint, znGrowthFormula.GetSkillLevelUpGoods(skill.key, skill.level, 1))) skill.level++;
        var captain = Server.db_player.info;
        captain.skillEquipInfoList = [.. best.Select((skill, i) => new znEquipSkillInfoParam { key = skill.key, slotIndex = i })];
        Server.db_player.SaveInfo();
        Server.SkillInfos(false);
        Player.pcInfo.SetData(captain, captain.uid, znAttributeType.Count, null);
        Count(znE_QUEST_TYPE.Character, "TotalEquipSkillCount", 0);
        Count(znE_QUEST_TYPE.Character, "TotalSkillLevel", 0);

        static void Learn(znSkillInfoParam skill) => skill.level = Math.Max(skill.level, 1);
    }

    /// <summary>Copies make a weapon better, and the strongest wardens wear the best: their own, or one that fits everybody.</summary>
    static void WearSpecialWeapons()
    {
        if (!IsOpen(znE_CONTENTS_OPEN_TYPE.SpecialWeapon)) return;
        var (isNew, weapons) = (false, Server.db_specialweapon.specialWeaponInfo.infoList);
        foreach (var weapon in weapons)
            while (weapon.level > 0 && weapon.level < otherData.specialWeaponMaxLevel && Find<znDataInfoSpecialWeapon>(weapon.key) is { } row
                && otherDataList.GetSpecialWeaponLevelupCost(row.grade, weapon.level) is > 0 and var price && weapon.count > price)
                (weapon.count, weapon.level, isNew) = (weapon.count - price, weapon.level + 1, true);
        foreach (var leader in Strongest())
        {
            if (leader.specialWeaponInfo.key != 0 || znGameUtil.GetHighestSpecialWeapon(leader.key, weapons) is not { level: > 0, count: > 0 } best) continue;
            (leader.specialWeaponInfo, isNew) = (new() { key = best.key, itemType = best.itemType }, true);
            best.count--;
            best.equipCount++;
            Server.db_leader.Save(leader);
        }
        if (!isNew) return;
        Server.db_specialweapon.SaveAll();
        Server.SpecialWeaponInfos(false);
        Server.LeaderInfos();
        Count(znE_QUEST_TYPE.SpecialWeapon, "TotalEquipCount", 0);
        Count(znE_QUEST_TYPE.SpecialWeapon, "TotalLevel", 0);
    }

    static void LightCampFire()
    {
        if (Asks(znE_QUEST_TYPE.ETC, "AccountBuff_Active")) Count(znE_QUEST_TYPE.ETC, "AccountBuff_Active", 1);
    }

    /// <summary>The rolls count; what they bring is left out.</summary>
    static void RollPotential()
    {
        while (IsOpen(znE_CONTENTS_OPEN_TYPE.Wardens_Potential) && Server.ConsumeGoods(znE_GOODS_TYPE.PotentialDice, DicePrice)) Count(znE_QUEST_TYPE.Leader, "PotentialRoll", 1);
    }

    /// <summary>The gift of the day.</summary>
    static void OpenNightBook()
    {
        var day = znGameUtil.GetServerTime().DayOfYear;
        if (!IsOpen(znE_CONTENTS_OPEN_TYPE.Attendance) || day == _bookDay) return;
        _bookDay = day;
        var gift = otherDataList.attendanceReward[Server.db_account.attendance++ % otherDataList.attendanceReward.Count];
        Server.ProcessRewards(znDataInfoRewardGroup.Roll(gift.reward).ConvertAll(row => row.GetInfoParam()));
    }

    static IEnumerable<znCharacterInfoParam> Strongest() =>
        Player.leaderInfolist.Where(leader => leader.isActive).OrderByDescending(leader => leader.combat).Take(8).Select(leader => Server.db_leader.GetCharacterInfo(leader.key)!);

    static bool Asks(znE_QUEST_TYPE type, string what) => Player.guideQuestInfo is { data: { } quest } guide && quest.type == type && quest.subType == what && !guide.IsComplete();

    static void Count(znE_QUEST_TYPE type, string what, double amount) => Server.UpdateQuest(type, what, "", amount);

    static bool IsOpen(znE_CONTENTS_OPEN_TYPE type) => otherDataList.IsContentsOpen(type);
}
