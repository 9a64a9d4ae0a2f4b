namespace Wardens.Game;

public sealed partial class znGameInfo
{
    /// <summary>The first id for the captain's followers in the first battle.</summary>
    const ulong TutorialUid = 100000001;

    public void ReadyBattle(int bastionKey, int innerKey, int sector, int difficult)
    {
        battleInfo.SetData(bastionKey, innerKey, sector, difficult);
        ShowStageInfo();
    }

    public void ReadyContents(znDataInfoContents data, int index) => Ready(data, data.stage, index);

    public void ReadySubQuestContents(znDataInfoSubQuest data, int index) => Ready(data, data.stage, index);

    public void ReadyRankingContents(znDataInfoRanking data, int index) => Ready(data, data.stage, index);

    public void ReadyTrialContents(znDataInfoTrial data, int index) => Ready(data, data.stageKey, index);

    public void ReadyStoryBattle(znDataInfoStoryStage data, int index) => Ready(data, data.stageKey, index);

    public void ShowStageInfo() => RulesHost.Now.Screens.OpenPopup("UIStagePopup");

    /// <summary>Opens the line-up screen; with isReady, a battle waits to be started from there.</summary>
    public void ShowBattleDeck(bool isReady) => RulesHost.Now.Screens.OpenPanel("UIL_BattleDeckPanel", isReady);

    public int GetStageClearStep() => stageClearInfo.pClearIndex;

    /// <summary>Takes the list of open stages, and notes which of them are new when that matters.</summary>
    public void UpdateOpenBastionList(List<int> openList, bool isNewOpen)
    {
        newOpenBastion.Clear();
        if (isNewOpen) newOpenBastion.AddRange(openList.Except(bastionOpenList));
        bastionOpenList.ReplaceWith(openList);
    }

    public znContentsGroupInfoParam? GetContentsInfo(znE_CONTENTS_TYPE type)
    {
        var found = contentsInfoList.Find(info => info.type == type);
        if (found is null) znErrorLog.Print(false, znErrorLog.ERROR_CONTENTS, $"GetContentsClearInfo {type}");
        return found;
    }

    public znContentsClearInfoParam? GetContentsClearInfo(znE_CONTENTS_TYPE type, int key, int index) => GetContentsInfo(type)?.GetClearInfo(key, index);

    public znSubQuestGroupInfoParam? GetSubQuestInfo(znE_SUBQUEST_GROUP_TYPE type) => subquestInfoList.Find(info => info.type == type);

    public znContentsClearInfoParam? GetSubQuestClearInfo(znE_SUBQUEST_GROUP_TYPE type, int key, int index) =>
        GetSubQuestInfo(type)?.GetClearInfo(key, index);

    /// <summary>The first step is always open, each further one after a good enough grade in the one before.</summary>
    public bool IsContentsStepOpen(znE_CONTENTS_TYPE type, int key, int index) => index < 2 || GetContentsClearInfo(type, key, index - 1) is { IsNextOpen: true };

    /// <inheritdoc cref="IsContentsStepOpen"/>
    public bool IsSubQuestStepOpen(znE_SUBQUEST_GROUP_TYPE type, int key, int index) =>
        index < 2 || GetSubQuestClearInfo(type, key, index - 1) is { IsNextOpen: true };

    /// <summary>How many side quests of a group stand in a list.</summary>
    public int SubQuestInfoCheckByKey(int groupKey, List<int> rewardList) =>
        All<znDataInfoSubQuest>().Count(quest => quest.groupKey == groupKey && quest._key > 0 && rewardList.Contains(quest._key));

    public bool IsStoryFirstClearRewardGet(int characterKey, int index) => GetStory(characterKey, index) is { isClear: true };

    /// <summary>The last cleared stage of a story; 1 when there is none.</summary>
    public int GetStoryClearIndex(int characterKey) => GetStory(characterKey)?.storyList.FindLast(story => story.isClear)?.index ?? 1;

    /// <summary>True when the player has the character and, from the second stage on, has won the stage before and reached the rank that this one asks for.</summary>
    public bool IsStoryStepOpen(int characterKey, int index, znDataInfoStoryStage? data) =>
        data is not null && GetCharacterInfo(characterKey) is { level: > 0 } character
            && (index < 2 || GetStory(characterKey, index - 1) is { isClear: true } && character.reinforce >= data.openGrade);

    public znRankingContentInfoParam? GetRankingContentsInfo(int key)
    {
        var found = rankingContentsInfo.Find(info => info.key == key);
        if (found is null) znErrorLog.Print(true, znErrorLog.ERROR_DATA, "Not Found znRankingContentInfoParam");
        return found;
    }

    public znRankingInfoParam? GetRankingInfo(znDataInfoRanking? data)
    {
        if (data is null) znErrorLog.Print(true, znErrorLog.ERROR_UI_PARAM);
        return data is null ? null : GetRankingContentsInfo(data._key)?.info;
    }

    public znBattleDeckInfoParam? GetBattleDeckInfo(int preset)
    {
        var found = battleDeck.Find(deck => deck.preset == preset);
        if (found is null) znErrorLog.Print(false, znErrorLog.ERROR_BATTLE_DECK, $"GetBattleDeckInfo {preset}");
        return found;
    }

    /// <summary>The deck of the coming battle; the first one has a deck of its own.</summary>
    public znBattleDeckInfoParam? GetBattleDeckInfo() =>
        battleInfo.IsBattleTutorial() ? GetTutorialDeckInfo() : GetBattleDeckInfo(battleInfo.battleDeckIndex);

    /// <summary>The characters who follow another into battle. Only the captain has followers.</summary>
    public znBattleLeaderDeckParam? GetLeaderDeckInfo(int key) =>
        key != pcInfo.key ? null : battleInfo.IsBattleTutorial() ? GetTutorialPcDeckInfo() : pcMemberDeck;

    /// <summary>In the first battle the captain has the followers of his highest level.</summary>
    public znBattleLeaderDeckParam GetTutorialPcDeckInfo()
    {
        var deck = new znBattleLeaderDeckParam();
        if (pcInfo.key == 0) return deck;
        deck.uid = pcInfo.uid;
        var followers = Need<znDataInfoPlayerDeckGroup>(otherData.playerMaxLevel);
        foreach (var (member, position) in followers?.GetMemberList() ?? [])
            deck.members.Add(new() { key = member, uid = TutorialUid + (ulong)deck.count, pos = position });
        return deck;
    }

    /// <summary>How many levels the foes of the stage have gained: those of a keep grow with each of its steps.</summary>
    public int GetStageAddLevel()
    {
        if (battleInfo.GetStage() is not { IsBastionMasterStage: true } stage) return 0;
        var ranking = All<znDataInfoRanking>().FirstOrDefault(row => row.stage == stage._key);
        var step = ranking is null ? null : GetRankingContentsInfo(ranking._key)?.info;
        return step is null ? 0 : znDataInfoBastionMasterLevelGap.GetSectorAddLevel(step.bastionMasterStep);
    }

    /// <summary>True when the next stage may begin by itself; else the text key of the reason, where there is one to tell.</summary>
    public bool AvailableAutoBattleStart(out string message)
    {
        message = "";
        if (!otherDataList.IsContentsOpen(znE_CONTENTS_OPEN_TYPE.AutoBattleStart)) message = "GT_AutoBattleStartStop_availableAutoBattle";
        else if (guideQuestInfo.AvailableReward()) message = "GT_AutoBattleStartStop_IsNextTutorial";
        if (message.Length > 0 || battleInfo.GetStage() is not { } stage || stage.IsContentsStage || stage.IsSubQuestStage || stage.IsRankingStage || stage.IsTrialStage)
            return false;
        if (stage.IsBastionMasterStage) return true;
        if (stage.IsStoryStage) return false;
        if (stage.GetNextSector(battleInfo.sector) > 0) return true;
        message = "GT_AutoBattleStartStop_NotHaveNextStage";
        return false;
    }

    void Ready(znDataInfoBase row, int stageKey, int index)
    {
        battleInfo.SetData(stageKey, 0, index, row._key);
        isAutoBattleStart = false;
        ShowBattleDeck(true);
    }

    znStoryGroupInfoParam? GetStory(int characterKey) => storyInfoList.Find(story => story.characterKey == characterKey);

    public znStoryInfoParam? GetStory(int characterKey, int index) => GetStory(characterKey)?.storyList.Find(story => story.index == index);

    znBattleDeckInfoParam GetTutorialDeckInfo() => new()
    {
        deckList = [.. otherDataList.battleTutorialInfo.Where(info => info.key != 0)
            .Select(info => new znDeckPosParam { index = info.index - 1, key = info.key, uid = GetUID() })],
    };
}
