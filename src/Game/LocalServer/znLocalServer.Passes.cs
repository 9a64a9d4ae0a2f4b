/*
 * Pays out the season, night, common and three-day passes and the night book. A request first
 * checks what is due, collects the rewards in a list, marks them as taken in the pass itself, and
 * hands the list to ProcessRewards, whose result goes into the answer. The marks live in the
 * loaded documents, so a change lasts only once the matching save is called. The season's pass
 * keeps a list of taken steps for each row, while the other passes only remember how far they were
 * paid.
 */
namespace Wardens.Game;

public sealed partial class znLocalServer
{
    /// <summary>Gives the reward of one step of the season's pass on one of its rows.</summary>
    public znResultCode BattlePassReward(znBattlePassRewardPacket.RequestData data)
    {
        // The season comes from the step's own table row, so a request cannot pair a step with
        // another pass.
        if (Find<znDataInfoPassReward>(data.key) is not { } step || GetPass(step.seasonKey) is not { } pass) return Refuse($"Pass Reward SeasonKey 가 맞지 않음 {data.key}");
        // Must stand before ClaimStep, which treats an unknown row like the normal one and relies
        // on its list being there.
        if (Taken(pass, data.rewardType) is not { } taken) return Refuse($"The pass has no row {data.rewardType}");
        if (taken.Contains(step._key)) return Refuse($"이미 받은 패스 보상!! {step._key}");
        var rewards = new List<znRewardInfoParam>();
        // ClaimStep marks the step as taken, so it comes last: at level 4 a step that needs 5 is
        // refused before anything is marked.
        if (PassLevel(step.seasonKey) < step.needValue || !ClaimStep(pass, step, data.rewardType, rewards)) return Refuse($"패스 보상 리스트가 비어있음!! {step._key}");
        rewards = ProcessRewards(rewards, znLogReason.I_BattlePassReward);
        db_battlepass.SavePass();
        return Answer(new znBattlePassRewardPacket.ResponseData
        {
            rewardType = data.rewardType, key = step._key, seasonKey = pass.seasonKey, param = db_battlepass.battlePassInfo, rewardList = rewards,
        });
    }

    /// <summary>Gives all that a pass has reached, on the rows that the player has.</summary>
    public znResultCode BattlePassRewardAll(znBattlePassRewardAllPacket.RequestData data)
    {
        if (Find<znDataInfoPassRewardSeason>(data.seasonKey) is not { } season || GetPass(data.seasonKey) is not { } pass)
            return Refuse($"Pass Reward SeasonKey 가 맞지 않음 {data.seasonKey}");
        var (level, rewards) = (PassLevel(data.seasonKey), new List<znRewardInfoParam>());
        // The filter also claims. Count visits every row, where Any would stop at the first one
        // claimed and leave the others of that step unpaid. An unknown row has no list and is
        // passed over.
        var steps = season.rewardList.FindAll(step => level >= step.needValue
            && Enum.GetValues<znPassRewardType>().Count(row => Taken(pass, row)?.Contains(step._key) == false && ClaimStep(pass, step, row, rewards)) > 0);
        // No reward means that no step was marked either, so there is nothing to save.
        if (rewards.Count == 0) return Answer<znBattlePassRewardAllPacket.ResponseData>(null);
        rewards = ProcessRewards(rewards, znLogReason.I_BattlePassRewardAll);
        db_battlepass.SavePass();
        return Answer(new znBattlePassRewardAllPacket.ResponseData
        {
            seasonKey = data.seasonKey, keyList = steps.ConvertAll(step => step._key), param = db_battlepass.battlePassInfo, rewardList = rewards,
        });
    }

    /// <summary>Gives what the days of the night pass have brought so far.</summary>
    public znResultCode AttendPassReward()
    {
        var (pass, rewards) = (db_attendPass.passInfo, new List<znRewardInfoParam>());
        // The pass's reward days move only after the loop, so all rows are checked against the
        // same state.
        foreach (var row in All<znDataInfoAttendPassReward>().OrderBy(row => row.day))
        {
            if (pass.AvailableNormalReward(row.day)) GetReward(row.rewardKey, rewards);
            if (pass.AvailableSpecialReward(row.day)) GetReward(row.specialRewardKey, rewards);
        }
        if (rewards.Count == 0) return Refuse("The night pass has nothing to give");
        // Both marks jump to the current day at once. Without the special row its mark stays
        // behind, so days that passed unbought are not noted as paid.
        pass.rewardDay = pass.day;
        if (pass.isBuySpecial) pass.specialRewardDay = pass.day;
        rewards = ProcessRewards(rewards);
        db_attendPass.SavePassInfo();
        return Answer(new znAttendPassRewardPacket.ResponseData { rewardList = rewards, param = pass });
    }

    /// <summary>Gives all steps that a common pass has reached.</summary>
    public znResultCode CommonPassGetReward(znCommonPassGetRewardPacket.RequestData data)
    {
        if (db_commonPass.passData.GetInfo(data.key) is not { } pass) return Refuse("CommonPass Get Reward Error");
        if (Find<znDataInfoCommonPassGroup>(data.key) is not { isValid: true } group) return Refuse("CommonPass Data Error");
        // The value of the group's quest is the progress that the steps are measured against.
        if (db_commonPass.questList.Find(quest => quest.key == group.questKey) is not { } quest) return Refuse("CommonPass Quest Error");
        var rewards = new List<znRewardInfoParam>();
        foreach (var step in group.rewardList)
        {
            // The index moves only if the reward was found, and at once, so the next step is
            // checked against the pass as already advanced.
            if (pass.IsAvailableNormalReward(step, (int)quest.value) && GetReward(step.normalReward, rewards)) pass.normalRewardIndex = step.index;
            if (pass.IsAvailableSpecialReward(step, (int)quest.value) && GetReward(step.specialReward, rewards)) pass.specialRewardIndex = step.index;
        }
        // With no rewards the indexes are unchanged and need no saving. The answer is still a
        // success with an empty list, unlike the night pass, which refuses.
        if (rewards.Count > 0)
        {
            rewards = ProcessRewards(rewards, znLogReason.I_CommonPass_Reawrd);
            db_commonPass.Save(pass);
        }
        return Answer(new znCommonPassGetRewardPacket.ResponseData { passInfo = pass, rewardList = rewards });
    }

    /// <summary>Gives the rewards of the three-day pass for the days that have come.</summary>
    public znResultCode ThreeDayPassGetReward()
    {
        var pass = db_account.threeDayPassInfo;
        if (!pass.isBuy) return Refuse("Not Buy");
        // Takes the days after the last paid one, up to today: with rewardDay 1 and day 3 these
        // are the entries for 2 and 3.
        var days = otherDataList.threeDayPassRewardList.FindAll(entry => entry.day > pass.rewardDay && entry.day <= pass.day);
        if (days.Count == 0) return Refuse("Not Reward");
        // The last entry stands for the latest day, so the table must be sorted by day.
        pass.rewardDay = days[^1].day;
        var rewards = ProcessRewards([.. days.SelectMany(entry => znGameUtil.GetAllRewards(entry.rewardKey))]);
        db_account.SaveThreeDayPass();
        return Answer(new znThreeDayPassGetRewardPacket.ResponseData { info = pass, rewardList = rewards });
    }

    /// <summary>Signs the night book, and gives the gift of the day.</summary>
    public znResultCode AttendanceReward()
    {
        if (db_account.isAttendance) return Refuse("Server Alreay Rewarding!");
        // Signed before the gift is looked up, so the lookup and the answer both use the
        // attendance number as this call leaves it.
        db_account.SaveAttendance(true);
        // If the table has become shorter, the days beyond its end give nothing.
        var gift = otherDataList.GetAttendanceReward(db_account.attendance) is { } day ? znGameUtil.DrawRewards(day.reward) : [];
        var rewards = ProcessRewards(gift, znLogReason.I_Attendance);
        // Counts for the quest even on a day without a gift, since the book was signed all the
        // same.
        UpdateQuest(znE_QUEST_TYPE.Attendance, "Get_Attendance", "", 0);
        return Answer(new znAttendanceRwardPacket.ResponseData { isAttendance = true, attendance = db_account.attendance, list = rewards });
    }

    /// <summary>True when a product opens a row of a running pass that the player does not have yet.</summary>
    bool IsPassWanted(znDataInfoShop product) => Find<znDataInfoRewardGroup>(product.rewardKey)?.GetReward() is { } reward && reward.type switch
    {
        znRewardType.BattlePassSpecial => GetPass(reward.value) is { buySpecial: false },
        znRewardType.BattlePassPremium => GetPass(reward.value) is { buyPremium: false },
        znRewardType.AttendPassPremium => !db_attendPass.passInfo.isBuySpecial,
        znRewardType.CommonPassPremium => db_commonPass.passData.GetInfo(reward.value) is { isBuySpecial: false }
            && Find<znDataInfoCommonPassGroup>(reward.value) is { isValid: true },
        znRewardType.ThreeDayPass => !db_account.threeDayPassInfo.isBuy && !db_account.threeDayPassInfo.IsEndBuyChance(),
        _ => true,
    };

    /// <summary>The keys of the steps that were taken on a row of the pass.</summary>
    static List<int>? Taken(znBattlePassInfoParam pass, znPassRewardType row) => row switch
    {
        znPassRewardType.Normal => pass.normalRewardList,
        znPassRewardType.Special => pass.specialRewardList,
        znPassRewardType.Premium => pass.premiumRewardList,
        _ => null,
    };

    /// <summary>Adds the reward of a step that was not taken yet, if the player has its row.</summary>
    static bool ClaimStep(znBattlePassInfoParam pass, znDataInfoPassReward step, znPassRewardType row, List<znRewardInfoParam> rewards)
    {
        // The normal row is open to everyone; the other two depend on their purchase.
        var (isOpen, group) = row switch
        {
            znPassRewardType.Special => (pass.buySpecial, step.specialRewardKey),
            znPassRewardType.Premium => (pass.buyPremium, step.premiumRewardKey),
            _ => (true, step.normalRewardKey),
        };
        // A closed row stops before the lookup, so it logs no error. A step whose reward is
        // missing is not marked and can be claimed later.
        if (!isOpen || !GetReward(group, rewards)) return false;
        // Taken hands out the pass's own list, so this changes the pass; saving is left to the
        // caller.
        Taken(pass, row)!.Add(step._key);
        return true;
    }

    /// <summary>Adds the first reward that a group gives: a step of a pass has one.</summary>
    static bool GetReward(int key, List<znRewardInfoParam> rewards)
    {
        // Covers both a missing group and a group that gives nothing; the list then stays as it
        // was.
        if (Find<znDataInfoRewardGroup>(key)?.GetReward() is not { } reward)
        {
            Log.Error($"There is no reward {key} for a step");
            return false;
        }
        rewards.Add(new(reward));
        return true;
    }

    /// <summary>
    /// Null when the player has no record for the season, which callers turn into a refusal or
    /// skip.
    /// </summary>
    znBattlePassInfoParam? GetPass(int season) => db_battlepass.battlePassInfo.infoList.Find(pass => pass.seasonKey == season);

    /// <summary>
    /// The level is not stored but worked out from the points held, rounded down: 250 points at a
    /// cost of 100 give level 2. An unknown season or a cost of zero gives level 0, which also
    /// avoids dividing by zero.
    /// </summary>
    int PassLevel(int season) => Find<znDataInfoPassRewardSeason>(season) is { levelupCost: > 0 } row ? (int)(db_account.goodsInfo.GetGoods(row.pointType) / row.levelupCost) : 0;
}
