/*
 * Serves the player's artifact requests: drawing new ones for tickets, raising them with spare
 * copies, and trading copies that are no longer needed back into tickets. Each request is checked
 * in full before anything is spent, so a refusal leaves the artifacts as they were. Both ways of
 * raising share RaiseArtifacts, which changes levels and counts in memory and then hands the
 * artifacts to TradeCopies. That method also serves the plain exchange, and it is where artifacts
 * are saved.
 */
namespace Wardens.Game;

public sealed partial class znLocalServer
{
    /// <summary>Draws artifacts that can still rise, each with the same chance.</summary>
    public znResultCode ArtifactGacha(znArtifactGachaPacket.RequestData data)
    {
        if (data.gachaCount is < 1 or > MostDrawsAtOnce || otherDataList.GetArtifactGachaLevelData(db_artifact.artifactInfo.level) is not { } level)
            return Refuse("Artifact Gacha error");
        var able = znGameUtil.GetAllRewards(level.reward);
        able.RemoveAll(reward => db_artifact.artifactInfo.IsFinished(reward.value));
        // ConsumeGoods stands last because it takes the tickets: with nothing left to draw, the
        // request is refused before the player pays.
        if (able.Count == 0 || !ConsumeGoods(znE_GOODS_TYPE.ArtifactTicket, (double)level.cost * data.gachaCount, znLogReason.D_Artifact_Gacha))
            return Refuse("Artifact Gacha error");
        var given = ProcessRewards([.. Enumerable.Range(0, data.gachaCount).Select(_ => PickRandom(able))]);
        UpdateQuest(znE_QUEST_TYPE.Artifact, "Summon", "", data.gachaCount);
        return Answer(new znArtifactGachaPacket.ResponseData { rewardList = given });
    }

    /// <summary>Tries once to raise an artifact. The copies are spent even if it fails.</summary>
    public znResultCode ArtifactLevelup(znArtifactLevelupPacket.RequestData data)
    {
        if (GetRisingArtifact(data.key) is not { } artifact || !CanTry(artifact, out _)) return Refuse("Artifact Levelup Error");
        var (results, rewards) = RaiseArtifacts([artifact], 1);
        return Answer(new znArtifactLevelupPacket.ResponseData { result = results[0], rewardList = rewards, level = db_artifact.artifactInfo.level });
    }

    /// <summary>Raises artifacts as far as their copies reach.</summary>
    public znResultCode ArtifactLevelupAll(znArtifactLevelupAllPacket.RequestData data)
    {
        // A key sent twice counts once. One key that is unknown, not owned or already at the top
        // becomes null here and refuses the whole request.
        var artifacts = data.keyList.Distinct().Select(GetRisingArtifact).ToList();
        if (artifacts.Count == 0 || artifacts.Contains(null)) return Refuse("Artifact Levelup Error");
        var (results, rewards) = RaiseArtifacts(artifacts!, int.MaxValue);
        return Answer(new znArtifactLevelupAllPacket.ResponseData { resultList = results, rewardList = rewards, level = db_artifact.artifactInfo.level });
    }

    /// <summary>Changes the copies of artifacts that cannot rise any more into tickets.</summary>
    public znResultCode ArtifactExchange(znArtifactExchangePacket.RequestData data)
    {
        var artifacts = data.keyList.Distinct().Select(db_artifact.artifactInfo.GetArtifactInfo).ToList();
        // The pattern also catches null, so unknown keys are refused too. Artifacts below the top
        // pass, but bring no tickets.
        if (artifacts.Count == 0 || artifacts.Exists(artifact => artifact is not { level: > 0 })) return Refuse("Artifact Levelup Error");
        var rewards = TradeCopies(artifacts!);
        return Answer(new znArtifactExchangePacket.ResponseData { resultList = artifacts!, rewardList = rewards });
    }

    /// <summary>An artifact that the player has and that is not at the top.</summary>
    znArtifactInfoParam? GetRisingArtifact(int key) =>
        db_artifact.artifactInfo.GetArtifactInfo(key) is { level: > 0 } artifact && artifact.level < otherData.artifactMaxLevel ? artifact : null;

    /// <summary>
    /// The cost must be above zero because a free try would use up no copies, and those are what
    /// ends the loop when mostTries is int.MaxValue.
    /// </summary>
    static bool CanTry(znArtifactInfoParam artifact, out znDataInfoArtifactLevelInfo row)
    {
        row = Need<znDataInfoArtifactLevelInfo>(artifact.level)!;
        return artifact.level < otherData.artifactMaxLevel && row is { cost: > 0 } && artifact.count >= row.cost;
    }

    (List<znArtifactLevelupResult> Results, List<znRewardInfoParam> Rewards) RaiseArtifacts(List<znArtifactInfoParam> artifacts, int mostTries)
    {
        var results = artifacts.ConvertAll(artifact =>
        {
            var result = new znArtifactLevelupResult { param = artifact, prevLeve = artifact.level };
            // The row is looked up anew for each try, since a success changes the level. With 10
            // copies and a steady cost of 3, three tries leave 1 copy.
            for (; result.tryCount < mostTries && CanTry(artifact, out var row); result.tryCount++)
            {
                artifact.count -= row.cost;
                // A draw equal to the rate still succeeds: at rate 30, 30 raises and 31 fails. A
                // failure still counts as a try.
                if (Draw.NumberUpTo(100) > row.rate) continue;
                artifact.level++;
                result.successCount++;
            }
            znAnalyticsManager.Instance.EventDataArtifactLevelUp(result.prevLeve, artifact.level, artifact.key);
            return result;
        });
        db_artifact.SetLevel();
        // Saves the new levels and counts. An artifact that has just reached the top trades its
        // leftover copies at once, and its result, which holds the same object, then shows none.
        var rewards = TradeCopies(artifacts);
        UpdateQuest(znE_QUEST_TYPE.Artifact, "Levelup", "", results.Sum(result => result.tryCount));
        UpdateQuest(znE_QUEST_TYPE.Artifact, "TotalLevel", "", 0);
        return (results, rewards);
    }

    /// <summary>Gives tickets for the copies of those artifacts that are at the top, and saves them all.</summary>
    List<znRewardInfoParam> TradeCopies(List<znArtifactInfoParam> artifacts)
    {
        var rewards = new List<znRewardInfoParam>();
        foreach (var artifact in artifacts)
        {
            // One copy is worth the draw cost found under the artifact's grade, not under the
            // player's artifact level: 4 copies at cost 10 give 40 tickets. Without such a cost
            // the copies stay.
            if (artifact.level >= otherData.artifactMaxLevel && artifact.count > 0
                && otherDataList.GetArtifactGachaLevelData(Find<znDataInfoArtifact>(artifact.key)?.grade ?? 0) is { cost: > 0 and var value })
            {
                rewards.Add(new(znE_GOODS_TYPE.ArtifactTicket, artifact.count * value));
                artifact.count = 0;
            }
            // Outside the condition, so that artifacts still below the top keep what
            // RaiseArtifacts changed.
            db_artifact.SaveArtifact(artifact);
        }
        return ProcessRewards(rewards);
    }
}
