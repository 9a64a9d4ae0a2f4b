/*
 * Keeps progress in lists that mirror the tables, plus the running trial season. FollowTables
 * gives the table rows their records, outer groups before the lists inside them, so that the
 * getters find them; for an unknown key the getters return null. CheckTrialSeason runs in the last
 * step of the login, because it also changes the goods and shops of other documents. Records are
 * changed in place, so a change lasts only if the matching save method is called after it.
 */
namespace Wardens.Game;

/// <summary>The progress in dungeons, rankings, the trial and the stories.</summary>
public sealed class znDB_Contents : znDB_GameBase
{
    public List<znContentsGroupInfoParam> contentsInfoList = [];
    public List<znRankingContentInfoParam> rankingContentsInfoList = [];
    public znTrialInfoParam trialInfo = new();

    /// <summary>Trials of other seasons. One of them is resumed when a clock that was wrong is right again.</summary>
    public List<znTrialInfoParam> restingTrials = [];

    public List<znStoryGroupInfoParam> storyInfoList = [];

    /// <summary>
    /// CheckTrialSeason, later in the same login, then finds the same key and start, and resets no
    /// shops, tickets or points.
    /// </summary>
    public override void FirstLogin()
    {
        if (znDataInfoTrial.GetTrialData() is { } season) EnterSeason(season, 0);
    }

    public override void FollowTables()
    {
        // New dungeons get the player's additional entries, too.
        var extra = contentsInfoList.FirstOrDefault()?.adAddCount ?? 0;
        // With 2 entries in the row and 1 additional one, a new group starts with 3, the same sum
        // that ResetADCount sets.
        Follow(nameof(contentsInfoList), contentsInfoList, group => (int)group.type, All<znDataInfoContentsGroup>(), row => (int)row.type,
            row => new() { type = row.type, adCount = row.adCount + extra, adAddCount = extra });
        // The call above has made a group for each row, so the lookup finds one. The type as last
        // argument keeps the resting records of the groups apart, since they share one field name.
        foreach (var row in All<znDataInfoContentsGroup>())
            Follow(nameof(contentsInfoList), GetContentsInfo(row.type)!.contentsList, info => info.key, row.contentsList, contents => contents._key,
                contents => new() { key = contents._key }, row.type);
        // The key is that of the data row, so a row whose data changes counts as another ranking.
        Follow(nameof(rankingContentsInfoList), rankingContentsInfoList, ranking => ranking.key, All<znDataInfoRankingGroup>().Where(row => row.data is not null),
            row => row.data!._key, row => new() { type = row.type, key = row.data!._key, info = new() { type = row.type, key = row.data._key } });

        // Has to be read before the next call fills the list. A new player counts as having
        // stories, so only an older save without them gets the ticket reset below.
        var hadStories = isFirst || storyInfoList.Count > 0;
        Follow(nameof(storyInfoList), storyInfoList, story => story.characterKey, All<znDataInfoStoryGroup>(), row => row.characterKey,
            row => new() { characterKey = row.characterKey });
        foreach (var row in All<znDataInfoStoryGroup>())
            Follow(nameof(storyInfoList), GetStoryGroupInfo(row.characterKey)!.storyList, stage => stage.index, row.storyStageList, stage => stage.index,
                stage => new() { index = stage.index }, row.characterKey);
        // The first stories come with tickets for them.
        if (!hadStories && storyInfoList.Count > 0) Server.db_account.ResetStoryTicket();
    }

    public override void LoadPostProcessAffter() => CheckTrialSeason();

    /// <summary>Begins the trial anew when another season has come, with its shops and tickets.</summary>
    public void CheckTrialSeason()
    {
        if (znDataInfoTrial.GetTrialData() is not { } season) return;
        // Between two seasons, or while the clock is wrong, the last season stays.
        if (!season.IsValid() && Find<znDataInfoTrial>(trialInfo.key) is not null) return;
        // The same key with another start is a new season. If only the end has moved, the new end
        // is stored with the old step and nothing is reset.
        var isNew = trialInfo.key != season._key || trialInfo.startTick != season.startTime.Ticks;
        if (!isNew && trialInfo.endTick == season.endTime.Ticks) return;
        // EnterSeason puts a new object into trialInfo, so the old one is held here to take its
        // points and stamina to rest.
        var (before, purse) = (trialInfo, Server.db_account.goodsInfo);
        var known = restingTrials.Find(trial => (trial.key, trial.startTick) == (season._key, season.startTime.Ticks));
        // A resting season left at step 7 resumes at 7; one without a record starts at 0.
        EnterSeason(season, isNew ? known?.step ?? 0 : before.step);
        if (!isNew) return;
        (before.points, before.stamina) = (purse.GetGoods(znE_GOODS_TYPE.TrialPoint), purse.GetGoods(znE_GOODS_TYPE.Stamina_Trial));
        restingTrials.ReplaceWith([.. restingTrials.Where(trial => trial != known), before]);
        SaveData1s(nameof(restingTrials));
        Server.ShopTrialContentsSeasonResetProcess(season.normalShopKey);
        Server.ShopTrialContentsSeasonResetProcess(season.specialShopKey);
        Server.ShopTrialSeasonResetProcess();
        // Has to follow the copying of the old amounts into the resting record, because it
        // overwrites them.
        Server.ResetGoods(znE_GOODS_TYPE.Stamina_Trial, known?.stamina ?? 0);
        Server.ResetGoods(znE_GOODS_TYPE.TrialPoint, known?.points ?? 0);
    }

    public override void OnResetDaily() => ResetADCount();

    /// <summary>Restores the daily entries for watched advertisements.</summary>
    public void ResetADCount()
    {
        // The count is set, not raised, so unused entries do not pile up: 2 in the row and 1
        // additional give 3, whatever was left.
        foreach (var row in All<znDataInfoContentsGroup>())
            if (GetContentsInfo(row.type) is { } group) group.adCount = row.adCount + group.adAddCount;
        SaveData1s(nameof(contentsInfoList));
    }

    public znContentsGroupInfoParam? GetContentsInfo(znE_CONTENTS_TYPE type) => contentsInfoList.Find(group => group.type == type);

    public znContentsClearInfoParam? GetContentsClearInfo(znE_CONTENTS_TYPE type, int key, int step) => GetContentsInfo(type)?.GetClearInfo(key, step);

    /// <summary>
    /// Step 5 needs a record of step 4 with IsNextOpen. A missing record gives null, which does not
    /// equal true, so the step stays closed.
    /// </summary>
    public bool IsContentsStepOpen(znE_CONTENTS_TYPE type, int key, int step) => step < 2 || GetContentsClearInfo(type, key, step - 1)?.IsNextOpen == true;

    /// <summary>True when the player has the warden at the rank that the step asks for, and has won the step before.</summary>
    public bool IsStoryStepOpen(znDataInfoStoryStage row) => row.FindThisStoryCharacter() is var character
        && Server.db_leader.GetCharacterInfo(character) is { level: > 0 } warden && warden.reinforce >= row.openGrade
        && (row.index < 2 || GetStoryInfo(character, row.index - 1) is { isClear: true });

    public znRankingContentInfoParam? GetRankingGroupInfo(int key) => rankingContentsInfoList.Find(ranking => ranking.key == key);

    public znRankingInfoParam? GetRankingInfo(int key) => GetRankingGroupInfo(key)?.info;

    public znStoryGroupInfoParam? GetStoryGroupInfo(int characterKey) => storyInfoList.Find(story => story.characterKey == characterKey);

    public znStoryInfoParam? GetStoryInfo(int characterKey, int index) => GetStoryGroupInfo(characterKey)?.storyList.Find(stage => stage.index == index);

    /// <summary>Notes which season of a ranking is running. If an earlier one has ended, its reward becomes available. True when anything is new.</summary>
    public bool UpdateRankingInfo(int key, int seasonIndex, long seasonStartTicks, long seasonEndTicks)
    {
        if (GetRankingGroupInfo(key) is not { info: var info } ranking) return false;
        if ((info.startSeason, info.endSeason, info.seasonIndex) == (seasonStartTicks, seasonEndTicks, seasonIndex)) return false;
        // Has to run before the index is overwritten. Going from 3 to 4 sets the reward; from 0 to
        // 4 does not, as no season was noted before. A reward that is already set stays.
        info.isReward |= info.seasonIndex > 0 && info.seasonIndex != seasonIndex;
        (info.startSeason, info.endSeason, info.seasonIndex) = (seasonStartTicks, seasonEndTicks, seasonIndex);
        Save(ranking);
        return true;
    }

    public void Save(znContentsGroupInfoParam group) => SaveData1s(nameof(contentsInfoList), group);

    /// <summary>
    /// Writes one cleared step instead of the whole group. The key must have a contents record in
    /// the group, since PathOf builds the path through it.
    /// </summary>
    public void Save(znContentsGroupInfoParam group, int key, znContentsClearInfoParam clear) =>
        SaveData1s([nameof(contentsInfoList), group, .. PathOf(group, key, clear)]);

    public void Save(znRankingContentInfoParam ranking) => SaveData1s(nameof(rankingContentsInfoList), ranking);

    public void SaveRanking(int key)
    {
        if (GetRankingGroupInfo(key) is { } ranking) Save(ranking);
    }

    public void SaveStory(znStoryGroupInfoParam story) => SaveData1s(nameof(storyInfoList), story);

    public void SaveStory() => SaveData1s(nameof(storyInfoList));

    public void SaveTrial() => SaveData1s(nameof(trialInfo));

    void EnterSeason(znDataInfoTrial season, int step)
    {
        trialInfo = new() { key = season._key, step = step, startTick = season.startTime.Ticks, endTick = season.endTime.Ticks };
        SaveTrial();
    }
}
