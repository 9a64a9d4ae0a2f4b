/*
 * Holds progress as groups, each with a list of contents, and follows the tables on both levels.
 * Type and returns together identify a group for following, while lookups take the first group of
 * a type. The save methods write a whole group or only a part of it.
 */
namespace Wardens.Game;

/// <summary>The progress in the side quests that are on.</summary>
public sealed class znDB_SubQuest : znDB_GameBase
{
    public List<znSubQuestGroupInfoParam> subQuestInfoList = [];

    public override void FollowTables()
    {
        Follow(nameof(subQuestInfoList), subQuestInfoList, group => Term.GetSaveKey((int)group.type, group.returns),
            All<znDataInfoSubQuestGroup>().Where(znGameUtil.IsVailedSubQuestGroup), row => Term.GetSaveKey((int)row.type, row.returns),
            row => new() { type = row.type, returns = row.returns, adCount = row.dayCount });
        // Must come after the groups, because it walks the list that the call above follows.
        foreach (var group in subQuestInfoList)
            Follow(nameof(subQuestInfoList), group.contentsList, info => info.key, All<znDataInfoSubQuest>().Where(quest => quest.type == group.type), quest => quest._key,
                quest => new() { key = quest._key }, group.type);
    }

    /// <summary>Groups begin and end with a new day.</summary>
    public override void OnResetDaily() => FollowTables();

    public znSubQuestGroupInfoParam? GetContentsInfo(znE_SUBQUEST_GROUP_TYPE type) => subQuestInfoList.Find(group => group.type == type);

    public znContentsClearInfoParam? GetContentsClearInfo(znE_SUBQUEST_GROUP_TYPE type, int key, int step) => GetContentsInfo(type)?.GetClearInfo(key, step);

    /// <summary>
    /// Step 1 is open at once. Step 3 needs a clear record of step 2 with IsNextOpen; a missing
    /// record gives null, which leaves the step closed.
    /// </summary>
    public bool IsContentsStepOpen(znE_SUBQUEST_GROUP_TYPE type, int key, int step) => step < 2 || GetContentsClearInfo(type, key, step - 1)?.IsNextOpen == true;

    public void Save(znSubQuestGroupInfoParam group) => SaveData1s(nameof(subQuestInfoList), group);

    public void SaveFirstReward(znSubQuestGroupInfoParam group) => SaveData1s(nameof(subQuestInfoList), group, nameof(group.firstRewardList));

    public void Save(znSubQuestGroupInfoParam group, int key, znContentsClearInfoParam clear) =>
        SaveData1s([nameof(subQuestInfoList), group, .. PathOf(group, key, clear)]);
}
