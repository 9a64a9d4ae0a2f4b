namespace Wardens.Week;

/// <summary>What no screen of the game can do yet comes as if it had been done, by the odds and prices of the tables, and counts for quests. Whoever builds one
/// of these takes its line away here, and lets <see cref="WeekPlayer"/> do it.</summary>
static class Gifts
{
    static readonly Action[] All = [LearnSkills, LightCampFire, OpenNightBook];

    static int _bookDay;

    static znLocalServer Server => znLocalServer.Instance;

    static znGameInfo Player => znGameInfo.Instance;

    public static void Give()
    {
        foreach (var gift in All) gift();
    }

    /// <summary>The captain has one skill from the start, and learns another in the guide.</summary>
    static void LearnSkills()
    {
        var captain = Server.db_player.info;
        var first = Server.db_skill.skillInfoList[0];
        var isNew = Learn(first) | (IsOpen(znE_CONTENTS_OPEN_TYPE.MainCharacterSkill) && Learn(Server.db_skill.GetSkillInfoParam(otherData.tutorialLearnMainSkillKey)!));
        if (!isNew) return;
        if (captain.skillEquipInfoList.Count == 0) captain.skillEquipInfoList.Add(new() { key = first.key, slotIndex = 0 });
        Server.db_player.SaveInfo();
        Server.SkillInfos(false);
        Player.pcInfo.SetData(captain, captain.uid, znAttributeType.Count, null);

        static bool Learn(znSkillInfoParam skill)
        {
            var isNew = skill.level == 0;
            if (isNew) skill.level = 1;
            return isNew;
        }
    }

    static void LightCampFire()
    {
        if (Asks(znE_QUEST_TYPE.ETC, "AccountBuff_Active")) Count(znE_QUEST_TYPE.ETC, "AccountBuff_Active", 1);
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
