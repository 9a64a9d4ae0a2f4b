namespace Wardens.Game;

public static partial class Showcase
{
    /// <summary>Shows a battle that is not on the road, such as one in a dungeon.</summary>
    public static bool ShowDungeon(int stage, int step)
    {
        Start();
        return Need<znDataInfoStage>(stage) is { } row && Fight(stage, step, OpenWay(row, step));
    }

    /// <summary>Opens a step to the player, and gives him its price. Returns the key of the row that the battle is about.</summary>
    public static int OpenWay(znDataInfoStage stage, int step)
    {
        if (All<znDataInfoContents>().FirstOrDefault(row => row.stage == stage._key) is { } contents)
        {
            Give(contents.group.costType, contents.group.costValue);
            var group = znLocalServer.Instance.db_contents.GetContentsInfo(contents.type)!;
            for (var before = 1; before < step; before++) Win(group, contents._key, before);
            return contents._key;
        }
        if (All<znDataInfoSubQuest>().FirstOrDefault(row => row.stage == stage._key) is { } quest)
        {
            if (quest.playType == znSubQuestPlayType.Cost) Give(quest.group.costType, quest.group.costValue);
            var group = znLocalServer.Instance.db_subquest.GetContentsInfo(quest.type)!;
            if (quest.conditionType == znSubQuestConditionType.Have_Warden) Raise(quest.conditionValue, 0);
            if (quest.conditionType == znSubQuestConditionType.GuideQuest) LeadPast(quest.conditionValue);
            if (step > 1) Win(group, quest._key, step - 1);
            return quest._key;
        }
        if (All<znDataInfoStoryStage>().FirstOrDefault(row => row.stageKey == stage._key && row.index == step) is { } story)
        {
            Give(znE_GOODS_TYPE.Stamina_Story, 1);
            var warden = story.FindThisStoryCharacter();
            Raise(warden, story.openGrade);
            if (znLocalServer.Instance.db_contents.GetStoryInfo(warden, step - 1) is { } before) before.isClear = true;
            return story._key;
        }
        if (All<znDataInfoTrial>().FirstOrDefault(row => row.stageKey == stage._key) is { } trial)
        {
            Give(znE_GOODS_TYPE.Stamina_Trial, otherData.trialStaminaCost);
            var season = znLocalServer.Instance.db_contents.trialInfo;
            (season.key, season.step, season.startTick, season.endTick) = (trial._key, step - 1, 0, long.MaxValue);
            return trial._key;
        }
        return All<znDataInfoRanking>().FirstOrDefault(row => row.stage == stage._key)?._key ?? 0;
    }

    /// <summary>Marks a step as won, even if it was lost before.</summary>
    static void Win(ContentsProgress progress, int key, int step)
    {
        if (progress.GetClearInfo(key, step) is { } clear) clear.grade = 6;
        else progress.AddClearInfo(key, new() { index = step, grade = 6 });
    }

    /// <summary>Leads the player past a quest of the guide.</summary>
    static void LeadPast(int quest)
    {
        var guide = znLocalServer.Instance.db_account.guideQuest;
        if (guide.key <= quest) guide.NewData(znE_QUEST_GROUP_TYPE.Guide, Need<znDataInfoQuest>(quest + 1, znDataInfoType.GuideQuest)!, znLocalServer.Instance);
    }

    /// <summary>Gives the player a warden with at least this rank.</summary>
    static void Raise(int warden, int rank)
    {
        var leader = znLocalServer.Instance.db_leader.GetCharacterInfo(warden)!;
        (leader.level, leader.reinforce) = (Math.Max(leader.level, 1), Math.Max(leader.reinforce, rank));
    }

    static void Give(znE_GOODS_TYPE goods, double count) =>
        znLocalServer.Instance.ProcessRewards([new(goods, (int)count)]);
}
