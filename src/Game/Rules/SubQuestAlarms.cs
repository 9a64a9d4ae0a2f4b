/*
 * Checks run from all groups to one group to one quest, and stop at the first quest that
 * qualifies.
 */
namespace Wardens.Game;

/// <summary>Finds side quests that the watch is strong enough for, and those whose last reward waits.</summary>
public static class znSubQuestOpenChecker
{
    public static bool Check() => All<znDataInfoSubQuestGroup>().Any(Check);

    public static bool Check(znDataInfoSubQuestGroup? group) => znGameUtil.IsVailedSubQuestGroup(group) && group!.subQuestList.Exists(Check);

    public static bool Check(znDataInfoSubQuest quest)
    {
        if (!znGameUtil.CheckSubQuestCondition(quest.conditionType, quest.conditionValue) || Player.GetSubQuestInfo(quest.type) is not { } group
            || group.firstRewardList.Contains(quest._key)) return false;
        var cleared = group.GetContentsInfo(quest._key)?.clearList.Count ?? 0;
        // With 3 stages, 3 cleared gives true, as the reward was not yet taken; 2 cleared compares
        // the deck's strength with sector 3. A missing sector or deck gives false, as does a quest
        // without stages.
        return cleared >= quest.stageCount ? quest.stageCount > 0
            : Find<znDataInfoStage>(quest.stage)?.GetSector(cleared + 1) is { } sector && Player.GetBattleDeckInfo()?.GetTotalCombat() >= znGameUtil.GetRecommandCombat(sector);
    }
}
