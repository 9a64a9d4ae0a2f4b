/*
 * Checks when the red dots for artifacts and for the shop's three-day pass appear. The constructor
 * loads one small set of tables, and each case then swaps in a player with other facts before it
 * calls the static Check methods. Both features are gated at level 10, so a dot needs an open
 * feature as well as something to do.
 */
namespace Wardens.Game.Tests;

public sealed class NoticeTests : GameDataTest
{
    sealed record Artifact(int pKey, int pLevel, float pCount) : IOwnedArtifact;

    sealed class Player : IPlayerFacts
    {
        public int? CharacterLevel { get; init; } = 10;
        public int Tickets { get; init; }
        public int ArtifactGachaLevel => 1;
        public IReadOnlyList<IOwnedArtifact> Artifacts { get; init; } = [];
        public (bool, int, int) ThreeDayPass { get; init; }
        /// <summary>
        /// Only artifact tickets are ever owned, and owning exactly the asked amount is enough.
        /// </summary>
        public bool HasGoods(znE_GOODS_TYPE type, double amount) => type == znE_GOODS_TYPE.ArtifactTicket && Tickets >= amount;
    }

    public NoticeTests() => new GameData().Constant("ArtifactMaxLevel", 5)
        .With(znDataInfoType.Artifact, new { Key = 1, Grade = 2 }).With(znDataInfoType.ArtifactLevelInfo, new { Key = 3, Cost = 5 })
        .List("ContentsOpen", new { Param1 = "Artifact", Param2 = "CharacterLevel", Param4 = 10 }, new { Param1 = "Shop", Param2 = "CharacterLevel", Param4 = 10 })
        .List("ArtifactGachaLevelInfo", new { Param1 = 1, Param2 = 3 }).List("ThreeDayPassReward", new { Param1 = 1 }, new { Param1 = 2 }).Load();

    /// <summary>
    /// A draw at gacha level 1 needs 3 tickets and counts only for the check without a grade.
    /// Tickets give no dot once the artifact is at the maximum level 5. Raising from level 3 costs
    /// 5 copies, so 4.9 is too few, while at level 5 even 0.5 left-over copies give a dot. Level 0
    /// has no cost row and gives none, whatever the copies. Grade 3 stays without a dot because the
    /// only artifact has grade 2.
    /// </summary>
    [Theory]
    [InlineData(10, 3, 0, 0, true, false)]
    [InlineData(9, 3, 3, 9, false, false)]
    [InlineData(10, 3, 5, 0, false, false)]
    [InlineData(10, 2, 3, 4.9f, false, false)]
    [InlineData(10, 2, 3, 5, true, true)]
    [InlineData(10, 2, 5, 0.5f, true, true)]
    [InlineData(10, 2, 0, 9, false, false)]
    public void Artifacts_to_draw_or_to_raise_have_a_red_dot(int level, int tickets, int artifact, float copies, bool dot, bool ofGrade)
    {
        DataHost.Now = DataHost.Now with { Player = new Player { CharacterLevel = level, Tickets = tickets, Artifacts = [new Artifact(1, artifact, copies)] } };
        Assert.Equal((dot, ofGrade, false), (znArtifactNoticeCheck.Check(), znArtifactNoticeCheck.Check(2), znArtifactNoticeCheck.Check(3)));
    }

    /// <summary>
    /// The tuple is bought, current day and rewards taken. On day 2 with one taken, a reward waits.
    /// On day 9 with two taken nothing is left, because the table holds just two days.
    /// </summary>
    [Theory]
    [InlineData(true, 2, 1, true)]
    [InlineData(false, 2, 1, false)]
    [InlineData(true, 1, 1, false)]
    [InlineData(true, 9, 2, false)]
    public void A_waiting_reward_of_the_pass_has_a_red_dot(bool bought, int day, int taken, bool dot)
    {
        DataHost.Now = DataHost.Now with { Player = new Player { ThreeDayPass = (bought, day, taken) } };
        Assert.Equal(dot, znShopNoticeCheck.Check());
    }
}
