namespace Wardens.Game;

/// <summary>Requests that only the makers of the game may send.</summary>
public sealed partial class znLocalServer
{
    /// <summary>The reward groups for trying things out: plenty of all goods, and a rune.</summary>
    const int AdminGoods = 1, AdminRune = 4;

    const int AdminRunes = 15;

    public znResultCode AdminGetGoods() => AdminOnly(() => GiveGroup(AdminGoods, 1));

    public znResultCode AdminGetRune() => AdminOnly(() => GiveGroup(AdminRune, AdminRunes));

    public znResultCode Admin_GetRewardPackage(znAddminGetGoodsPacket2.RequestData data) => AdminOnly(() =>
        data.list.TrueForAll(reward => reward.pCount >= 1) ? GiveAll(data.list) : Refuse("There is no such reward"));

    /// <summary>Gives every warden; those that the player already has come as stones.</summary>
    public znResultCode AdminGetLeader() => AdminOnly(() =>
    {
        var leaders = db_leader.wardensList.ConvertAll(leader => new znRewardInfoParam(znRewardType.Leader, leader.key));
        var given = GiveAll(leaders);
        LeaderInfos();
        return given;
    });

    /// <summary>Gives one of each item.</summary>
    public znResultCode Admin_ItemAll() => AdminOnly(() =>
        Answer(new znItemAllPacket.ResponseData { rewardList = ProcessRewards([.. db_item.itemInfoList.Select(item => ConvertRewardItem(item, 1))]) }));

    /// <summary>Skips to the next quest of the guide. The last one is marked as paid.</summary>
    public znResultCode Admin_CompleteGuide() => AdminOnly(() =>
    {
        var guide = db_account.guideQuest;
        if (Find<znDataInfoQuest>(guide.next, znDataInfoType.GuideQuest) is { } next)
        {
            guide.NewData(znE_QUEST_GROUP_TYPE.Guide, next, this);
            guide.TutoDone(false);
        }
        else guide.SetEnd();
        db_account.SaveQuest();
        return GuideQuestInfo();
    });

    /// <summary>Lets the player begin anew, with nothing but his account.</summary>
    public znResultCode Admin_DBClear() => AdminOnly(() =>
    {
        DBDelete();
        return Answer(new znAddminDBClearPacket2.ResponseData());
    });

    /// <summary>Raises a warden, up to the highest level; one that the player does not have joins the watch.
    /// A warden without a place in the level sync keeps the new levels only until the next login.</summary>
    public znResultCode AdminLeaderLevelUp(znLeaderLevelUpPacket.RequestData data) => AdminOnly(() =>
    {
        if (db_leader.GetCharacterInfo(data.key) is not { } leader || Capped(data.addLevel, otherData.leaderMaxLevel - leader.level) is not (> 0 and var levels))
            return Refuse("Server Admin_LeaderLevelup 에러!");
        if (db_leader.levelSyncInfo.GetItemByLeaderKey(leader.key) is { } slot) return Drill(leader, slot, levels);
        if (CollectLeader(leader.key)) LeaderInfos();
        else
        {
            leader.level += levels;
            db_leader.Save(leader);
            UpdateQuest(znE_QUEST_TYPE.Leader, "TotalLevel", "", 0);
            UpdateQuest(znE_QUEST_TYPE.Leader, "LevelUpCount", "", levels);
        }
        return Answer(new znLeaderLevelUpPacket.ResponseData { leaderList = [leader] });
    });

    public znResultCode AdminLeaderGradeUp(znLeaderGradeUpPacket.RequestData data) => AdminOnly(() =>
    {
        if (GetOwnLeader(data.key) is not { } leader || leader.reinforce >= otherData.leaderMaxReinforce) return Refuse("Server LeaderGradeUp 에러!");
        leader.reinforce++;
        db_leader.Save(leader);
        UpdateQuest(znE_QUEST_TYPE.Leader, "TotalGrade", "", 0);
        return Answer(new znLeaderGradeUpPacket.ResponseData { key = leader.key, reinforce = leader.reinforce });
    });

    public znResultCode AdminCharacterLevelUp(znCharacterLevelUpPacket.RequestData data) => AdminOnly(() =>
        Capped(data.addLevel, otherData.playerMaxLevel - db_player.info.level) is > 0 and var levels ? RaiseCaptain(levels, isRepeat: false) : Refuse("Server Max Level"));

    public znResultCode AdminSkillLevelUp(znAdmin_CharacterSkillLevelUpPacket.RequestData data) => AdminOnly(() =>
    {
        if (db_skill.GetSkillInfoParam(data.key) is not { } skill || Capped(data.addLevel, otherData.playerSkillMaxLevel - skill.level) is not (> 0 and var levels))
            return Refuse("db SkillLevelUp 에러!");
        RaiseSkill(skill, levels);
        return Answer(new znAdmin_CharacterSkillLevelUpPacket.ResponseData { key = skill.key, level = skill.level });
    });

    public znResultCode AdminItemLevelup(znItemLevelupPacket.RequestData data) => AdminOnly(() =>
        db_item.GetItemInfo(data.key) is { } item && Capped(data.addLevel, otherData.itemMaxLevel - item.level) is > 0 and var levels
            ? RaiseItem(item, levels, data) : Refuse("Server ItemLevelup 에러"));

    public znResultCode Admin_SpecialWeaponAll() => AdminOnly(() => Answer(new znSpecialWeaponAllPacket.ResponseData
    {
        rewardList = ProcessRewards([.. All<znDataInfoSpecialWeapon>().Select(row => new znRewardInfoParam(znRewardType.SpecialWeapon, row._key))]),
    }));

    /// <summary>Lets the toll begin to gather anew.</summary>
    public znResultCode AdminResetTimeRewardGetTime() => AdminOnly(() =>
    {
        db_account.timeReward.timeRewardTakeitTime2 = 0;
        db_account.SaveTimeReward();
        return GetTimeRewardTime(new znGetTimeRewardTimePacket.RequestData { isUI = true });
    });

    static int Capped(int levels, int most) => Math.Min(levels, most);

    znResultCode AdminOnly(Func<znResultCode> deed) => znAccountManager.Instance.isAdmin ? deed() : Refuse("This is for those who make the game");

    znResultCode GiveGroup(int group, int times) => GiveAll(znGameUtil.DrawRewards(group, times));

    znResultCode GiveAll(List<znRewardInfoParam> rewards) => Answer(new znAddminGetGoodsPacket.ResponseData { rewardList = ProcessRewards(rewards) });
}
