/*
 * Checks which wardens can go on a request, how its conditions fill up and how wardens are ranked
 * for it. The constructor sets the clock, loads the rows and gives the player one request and two
 * wardens: one of level 60, and number 8 with level 10 and one grade-up. Neither meets the request
 * alone, but together they do. The tests share _request with Player.requestInfo, so a change to it
 * is seen by the rules at once.
 */
namespace Wardens.Game.Tests;

public sealed class RequestBoardTests : PlayerTest
{
    /// <summary>Asks for two wardens, level 50, one grade-up, one of water and two of them tanks.</summary>
    readonly znRequestInfoParam _request = new()
    {
        requestKey = 1, requireLeaderCount = 2, requireLeaderLevel = 50, requireLeaderReinforce = 1,
        requireLeaderAttrList = [new() { type = (int)znAttributeKind.Water, count = 1 }],
        requireLeaderClassList = [new() { type = (int)znClassKind.Tanker, count = 2 }],
    };

    public RequestBoardTests()
    {
        Now = "2026-06-01 12:00";
        World().With(znDataInfoType.Character, Character(8, "WardenLeader"))
            .With(znDataInfoType.RequestGroup, new { Key = 1 }).With(znDataInfoType.Request, new { Key = 1, Rank = 1, Minute = 90 }).Load();
        Player.pcInfo = Make(Captain);
        Player.stageClearInfo.clearIndex = 1;
        Player.requestInfo.infoList.Add(_request);
        Player.leaderInfolist.AddRange([Make(Warden, 60), Make(8, 10, 1)]);
    }

    sealed class Line(znRequestConditionType type, znRequestRequireTypeInfoParam? info = null) : IRequestCondition
    {
        /// <summary>
        /// Stays null until the rule reports a result, and null prints as nothing in the joined
        /// string. A condition that was skipped therefore differs from one that failed.
        /// </summary>
        public bool? IsSatisfied;

        public znRequestConditionType conditionType => type;
        public znRequestRequireTypeInfoParam? typeInfo => info;

        public void SetSatisfied(bool isSatisfied) => IsSatisfied = isSatisfied;
    }

    /// <summary>
    /// One warden of level 60 is enough for the level condition although number 8 has only 10,
    /// while the two tanks must both be there. Key 99 belongs to no warden of the player and adds
    /// nothing.
    /// </summary>
    [Theory]
    [InlineData(new[] { Warden, 8 }, true, "True True True True")]
    [InlineData(new[] { 8 }, false, "False True False False")]
    [InlineData(new[] { Warden, 99 }, false, "True False True False")]
    public void Each_condition_is_checked_while_wardens_are_chosen(int[] chosen, bool met, string lines)
    {
        var conditions = new[]
        {
            new Line(znRequestConditionType.LeaderLevel), new Line(znRequestConditionType.LeaderReinforce),
                new Line(znRequestConditionType.LeaderAttr, _request.requireLeaderAttrList[0]),
            new Line(znRequestConditionType.LeaderClass, _request.requireLeaderClassList[0]),
        };
        Assert.Equal(met, znGameUtil.CheckRequestConditionAndRefresh(_request, chosen, conditions));
        Assert.Equal(lines, string.Join(' ', conditions.Select(line => line.IsSatisfied)));
    }

    [Fact]
    public void A_request_fills_up_warden_by_warden()
    {
        // The same check object collects the results of both calls. Level ends at 60, the higher
        // of 60 and 10, not their sum.
        var check = new znRequestCondtionCheckInfoParam();
        znGameUtil.UpdateRequestCondition(_request, Player.leaderInfolist[0], check);
        Assert.Equal((false, true, false, true, false), (check.isLeaderCount, check.isLevel, check.isReinforce, check.isAttr,
            check.isClass));
        znGameUtil.UpdateRequestCondition(_request, Player.leaderInfolist[1], check);
        Assert.Equal((true, 2, 60), (check.isSatisfied, check.leaderCount, check.level));
        // With everything met the value turns negative, so a stronger warden ranks lower than a
        // weaker one.
        Assert.Equal(-100_000_000 - 10_000_000 - 600_000, znGameUtil.GetRequestConditionValue(_request, Player.leaderInfolist[0], check));
    }

    [Fact]
    public void Wardens_are_sorted_by_how_much_they_help()
    {
        var (strong, other) = (Make(Warden, 60, 2), Make(8, 10));
        // The small parts follow (grade-ups + 1) × 10,000,000 + level × 10,000, here 30,000,000 +
        // 600,000. Each unit of help weighs 100,000,000 and so outranks them. The L is needed
        // because 43 units make 4,300,000,000, more than an int holds.
        Assert.Equal(30_000_000 + (11 + 10 + 11 + 11) * 100_000_000L + 600_000, znGameUtil.GetRequestConditionValue(_request, strong));
        Assert.Equal(10_000_000 + (1 + 11) * 100_000_000L + 100_000, znGameUtil.GetRequestConditionValue(_request, other));
        // With the level met and one water warden already counted, the strong warden drops from 43
        // units of help to 3.
        var check = new znRequestCondtionCheckInfoParam
        {
            isLevel = true,
            attrTypeInfoList = [new() { type = (int)znAttributeKind.Water, count = 1 }],
        };
        Assert.Equal(30_000_000 + (1 + 1 + 1) * 100_000_000L + 600_000, znGameUtil.GetRequestConditionValue(_request, strong, check));
    }

    [Fact]
    public void Wardens_on_a_request_cannot_be_sent_again()
    {
        var free = new List<znCharacterInfo>();
        znGameUtil.GetUsableRequestLeaderList([], free);
        Assert.Equal([Warden, 8], free.Select(leader => leader.key));
        _request.leaderKeyList.Add(8);
        // Warden is left out as already chosen and 8 as being on the request. The list still held
        // both from the first call, so an empty result also shows that it is cleared.
        znGameUtil.GetUsableRequestLeaderList([Warden], free);
        Assert.Empty(free);
        // Row 1 lasts 90 minutes, counted from the 12:00 set in the constructor.
        Assert.Equal(At("2026-06-01 13:30").Ticks, znGameUtil.GetRequestEndTicks(0));
    }
}
