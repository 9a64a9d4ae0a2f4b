/*
 * Answers two requests on the account: raising a buff and claiming collection rewards. Both check
 * everything first and refuse before any document changes. After that they change and save the
 * documents, report progress to the quests and hand the result to Answer, which copies records so
 * that later changes do not reach it.
 */
namespace Wardens.Game;

public sealed partial class znLocalServer
{
    /// <summary>Raises a buff for an advertisement, as often as the day allows.</summary>
    public znResultCode GetAccountBuffActive(znAccountBuffInfosPacket.RequestData data)
    {
        if (db_account.GetAccounBuffInfo(data.index) is not { } buff) return Refuse($"Server AccountBuff Index 비정상! {data.index}");
        // The one that the guide asks for is free.
        var isFree = IsGuidedTo(znE_QUEST_TYPE.ETC, "AccountBuff_Active");
        // A use must be left today, the level must be below the maximum, and either an
        // advertisement was seen or the guide asks for this.
        if (buff.count < 1 || buff.level >= otherData.accountBuffMaxLevel || !isADView && !isFree) return Refuse($"Server AccountBuff Count 비정상! {data.index}");
        if (isADView) ADView(false);
        var before = buff.level;
        buff.level = Math.Min(before + 1, otherData.accountBuffMaxLevel);
        buff.count--;
        ItemLog.Add($"AccountBuff_{buff.index}", 1, before, buff.level, znLogReason.I_AccountBuffLevel);
        znAnalyticsManager.Instance.EventDataAccountBuffActive(buff.index, buff.level, Player.isAdRemove);
        db_account.SaveAccountBuffInfo(buff);
        UpdateQuest(znE_QUEST_TYPE.ETC, "AccountBuff_Active", "", 1);
        return Answer(new znAccountBuffInfosPacket.ResponseData { info = buff });
    }

    /// <summary>Gives the rewards for having collected things; each thing pays once.</summary>
    public znResultCode GetCollectedReward(znWPCollectedRewardPacket.RequestData data)
    {
        var taken = db_account.collectedRewardList;
        // A key sent twice would otherwise pay twice: 5, 5, 7 becomes 5, 7.
        var keys = data.keyList.Distinct().ToList();
        // One key that was already paid refuses the whole request, so no part of it is given.
        if (keys.Exists(key => taken.IsCollectReward(data.type, key))) return Refuse("GetCollectedReward DB 에러!");
        // The empty list needs its own check, because TrueForAll is true for it.
        if (keys.Count == 0 || !keys.TrueForAll(key => IsFound(data.type, key))) return Refuse("GetCollectedReward 데이터 비정상");
        var given = ProcessRewards(keys.ConvertAll(key => znGameUtil.GetCollectReward(data.type, key)), znLogReason.I_CollectReward);
        taken.Add(data.type, keys);
        db_account.SaveCollectReward();
        UpdateQuest(znE_QUEST_TYPE.ETC, "Get_Collection", "", keys.Count);
        // The answer carries all keys taken for this type, not only the new ones.
        return Answer(new znWPCollectedRewardPacket.ResponseData { type = data.type, collectedRewardList = taken.Get(data.type)!.list, rewardList = given });
    }

    /// <summary>
    /// A record can exist for something not yet collected, so the level has to be above 0. Types
    /// not named here count as not found, and the request is refused.
    /// </summary>
    bool IsFound(znCollectType type, int key) => type switch
    {
        znCollectType.Leader => db_leader.GetCharacterInfo(key) is { level: > 0 },
        znCollectType.Item => db_item.itemInfoList.Exists(item => item.key == key && item.level > 0),
        znCollectType.SpecialWeapon => db_specialweapon.GetSpecialWeaponInfo(key) is { level: > 0 },
        znCollectType.Skill => db_skill.GetSkillInfoParam(key) is { level: > 0 },
        _ => false,
    };
}
