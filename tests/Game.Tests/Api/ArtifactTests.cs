/*
 * Checks raising, exchanging and drawing artifacts, and how the level of the kiln follows from
 * them. A test puts artifacts into the wanted state with Set, sends the client's requests, and
 * compares the server's records, which Artifacts gives, with the copies in Player. DataHost.Now
 * gets a Loaded random source where luck matters: with 0 every try succeeds, with 1 every try
 * fails. Highest and the tables supply the costs, so that most expectations follow the game's
 * data.
 */
namespace Wardens.Game.Tests;

public sealed class ArtifactTests : SignedInTest
{
    static znArtifactInfoWrapper Artifacts => Server.db_artifact.artifactInfo;

    static int Highest => otherData.artifactMaxLevel;

    /// <summary>Level and copies before; whether the tries succeed; then tries, level and copies after one try and after all.</summary>
    [Theory]
    [InlineData(1, 1, true, 1, 2, 0, 1, 2, 0)]
    [InlineData(4, 5, true, 1, 5, 3, 2, 6, 1)]
    [InlineData(4, 5, false, 1, 4, 3, 2, 4, 1)]
    [InlineData(4, 1, true, 0, 4, 1, 0, 4, 1)]
    public void Each_try_to_raise_an_artifact_costs_copies_even_if_it_fails(int level, int count, bool isLucky, int tries, int levelAfter, int left, int allTries, int allLevel, int allLeft)
    {
        // Has to be in place before the requests, since the server rolls while it handles them.
        DataHost.Now = DataHost.Now with { Random = new Loaded(isLucky ? 0 : 1) };
        // Each row is run twice from the same start, first with a single try and then with the
        // request that goes on as long as the copies last.
        foreach (var (isAll, expected) in new[] { (false, (tries, levelAfter, left)), (true, (allTries, allLevel, allLeft)) })
        {
            var artifact = Set(0, level, count);
            znArtifactLevelupResult? result = null;
            Server.Answered += (_, answer) => result = answer switch
            {
                znArtifactLevelupPacket.ResponseData data => data.result,
                znArtifactLevelupAllPacket.ResponseData data => data.resultList.Single(),
                _ => result,
            };
            if (isAll) znArtifactLevelupAllPacket.Request([artifact.key]);
            else if (tries > 0) znArtifactLevelupPacket.Request(artifact.key);
            else Refused(() => znArtifactLevelupPacket.Request(artifact.key));
            // At level 4 a try costs 2 copies. From 5 copies one try leaves 3 and all tries leave
            // 1, so two were made; the level ends at 6 with luck and stays at 4 without.
            Assert.Equal(expected, (result?.tryCount ?? 0, artifact.level, (int)artifact.count));
            if (result is null) continue;
            Assert.Equal((level, isLucky ? result.tryCount : 0), (result.prevLeve, result.successCount));
            // What the player sees must agree with the server's record after the answer.
            Assert.Equal((artifact.level, artifact.count), (Player.artifactInfo.GetArtifactInfo(artifact.key)!.level, Player.artifactInfo.GetArtifactInfo(artifact.key)!.count));
        }
    }

    [Fact]
    public void Copies_of_an_artifact_at_the_highest_level_become_tickets()
    {
        DataHost.Now = DataHost.Now with { Random = new Loaded(0) };
        var worth = Worth(0);
        var artifact = Set(0, Highest - 1, 10);
        znArtifactLevelupPacket.Request(artifact.key);
        var cost = Find<znDataInfoArtifactLevelInfo>(Highest - 1)!.cost;
        // The step to the highest level takes its cost, and the copies left over turn into tickets
        // at once: 10 less the cost, each at its worth.
        Assert.Equal((Highest, 0, (10 - cost) * worth), (artifact.level, artifact.count, Held(znE_GOODS_TYPE.ArtifactTicket)));

        Refused(() => znArtifactLevelupPacket.Request(artifact.key));
        Set(0, Highest, 4);
        var other = Set(1, 3, 4);
        // One unfit artifact spoils the whole request: neither the exchange nor the raise below
        // may handle the good part of its list.
        Refused(() => znArtifactExchangePacket.Request([artifact.key, Artifacts.infoList[2].key]));
        Refused(() => znArtifactLevelupAllPacket.Request([other.key, artifact.key]));
        znArtifactExchangePacket.Request([artifact.key, other.key]);
        // Only the 4 copies of the finished artifact were exchanged, which makes 14 less the cost
        // in total. The other one, at level 3, keeps its 4.
        Assert.Equal((0, 4, (14 - cost) * worth), (Player.artifactInfo.infoList[0].count, other.count, Held(znE_GOODS_TYPE.ArtifactTicket)));
    }

    [Fact]
    public void The_kiln_level_rises_when_all_of_its_artifacts_reach_the_highest_level()
    {
        DataHost.Now = DataHost.Now with { Random = new Loaded(0) };
        var last = otherDataList.artifactGachaLevelInfo.Max(level => level.level);
        for (var level = 1; level <= last; level++)
        {
            var all = Artifacts.infoList.Index().Where(entry => Find<znDataInfoArtifact>(entry.Item.key)!.grade == level).ToList();
            // Puts the whole grade one step below the end, with copies for that step.
            foreach (var (i, _) in all) Set(i, Highest - 1, 3);
            foreach (var (_, artifact) in all)
            {
                // Checked before each raise, so the kiln must not move until the last artifact of
                // the grade is done. The next round, or the check after the loop, sees the new
                // level.
                Assert.Equal((level, level), (Artifacts.level, Player.artifactInfo.level));
                znArtifactLevelupPacket.Request(artifact.key);
            }
        }
        Assert.Equal(last, Artifacts.level);
    }

    [Fact]
    public void The_kiln_level_skips_grades_that_are_already_complete()
    {
        DataHost.Now = DataHost.Now with { Random = new Loaded(0) };
        // Grades 1 and 2 are complete except for the first artifact, which the next line sets back
        // by one step.
        foreach (var (i, artifact) in Artifacts.infoList.Index()) Set(i, Find<znDataInfoArtifact>(artifact.key)!.grade < 3 ? Highest : 1, 0);
        znArtifactLevelupPacket.Request(Set(0, Highest - 1, 3).key);
        // One raise takes the kiln from level 1 to 3, past the grade that was finished already.
        Assert.Equal((3, 3), (Artifacts.level, Player.artifactInfo.level));
    }

    [Fact]
    public void Artifacts_at_the_highest_level_are_not_drawn_any_more()
    {
        var drawn = new List<znRewardInfoParam>();
        znGameUtil.GetRewardInfoParamFromGroup(otherDataList.GetArtifactGachaLevelData(1)!.reward, drawn, isAll: true);
        var keys = drawn.Select(reward => reward.value).Distinct().ToList();
        // Leaves a single artifact of this kiln level that can still be drawn.
        foreach (var key in keys.Skip(1)) Set(Artifacts.infoList.FindIndex(artifact => artifact.key == key), Highest, 0);
        // The odds that the player sees leave them out too.
        Assert.Equal([keys[0]], DrawOdds.Of(otherDataList.GetArtifactGachaLevelData(1)!).SelectMany(grade => grade.Entries).Select(entry => entry.Reward!.value).Distinct());
        Give(znE_GOODS_TYPE.ArtifactTicket, 20);
        // No draws, a negative number, one more than the tickets allow, and a number so large that
        // a cost computed from it could overflow.
        foreach (var count in new[] { 0, -1, 21, int.MaxValue }) Refused(() => znArtifactGachaPacket.Request(count));
        znArtifactGachaPacket.Request(20);
        // All 20 draws give the one artifact that is left: the first brings it to level 1 and the
        // other 19 stay as copies.
        Assert.Equal((1, 19, 0), (Player.artifactInfo.GetArtifactInfo(keys[0])!.level, Player.artifactInfo.GetArtifactInfo(keys[0])!.count, Held(znE_GOODS_TYPE.ArtifactTicket)));
        Set(Artifacts.infoList.FindIndex(artifact => artifact.key == keys[0]), Highest, 0);
        Give(znE_GOODS_TYPE.ArtifactTicket, 20);
        // With every artifact of the level finished there is nothing to draw, so the request is
        // refused although there are tickets.
        Refused(() => znArtifactGachaPacket.Request(1));
    }

    /// <summary>
    /// The tickets for one copy: the cost at the kiln level whose number is the artifact's grade.
    /// </summary>
    static int Worth(int index) => otherDataList.GetArtifactGachaLevelData(Find<znDataInfoArtifact>(Artifacts.infoList[index].key)!.grade)!.cost;

    /// <summary>
    /// Edits the server's own record and returns it, so a test can read later changes from the same
    /// object. ArtifactInfos is called after the edit, before any request relies on the new state.
    /// </summary>
    static znArtifactInfoParam Set(int index, int level, int count)
    {
        var artifact = Artifacts.infoList[index];
        (artifact.level, artifact.count) = (level, count);
        Server.ArtifactInfos();
        return artifact;
    }
}
