/*
 * Covers the rules for placing, measuring and creating characters: formations, combat power,
 * preview skills, summon counts and the profile deck. Placement methods change a position passed
 * by ref, so the tests set a starting position, call and compare with a small tolerance. The
 * others load the rows they need through World and then read either the returned value or the
 * Player they have filled. Only the captain's formation runs inside an App, with a temporary data
 * folder.
 */
namespace Wardens.Game.Tests;

public sealed class CharacterRuleTests : PlayerTest
{
    /// <summary>
    /// The starting place is one unit to the right, so the result is the direction itself at length
    /// one. For (3, 3) both parts become 1/√2 = 0.7071: a longer direction does not push the member
    /// further away.
    /// </summary>
    [Theory]
    [InlineData(1, 0, 1, 0)]
    [InlineData(0, 1, 0, 1)]
    [InlineData(0, -1, 0, -1)]
    [InlineData(-1, 0, -1, 0)]
    [InlineData(3, 3, 0.7071f, 0.7071f)]
    public void A_formation_turns_with_its_direction(float x, float y, float placeX, float placeY)
    {
        var pos = Vector3.UnitX;
        znGameUtil.GetMemberFormation(new(x, y, 0), ref pos);
        Assert.True(Vector3.Distance(new(placeX, placeY, 0), pos) < 1e-4f, $"{pos}");
    }

    [Fact]
    public void Wardens_stand_in_front_of_the_captain()
    {
        var folder = Directory.CreateTempSubdirectory("wardens-");
        using (new App(new AppSetup { Content = TestGame.Content, Data = folder.FullName }))
        {
            // Facing up from (10, 0), the first place is the captain's own and the other four have
            // a larger Y. Two of them stand 0.8 to either side, at 9.2 and 10.8.
            var places = znGameUtil.GetLeaderFormation(znFormationType.Type1, Vector3.UnitY, new(10, 0, 0));
            Assert.Equal(["10 0", "10 3.6", "9.2 2.6", "10.8 2.6", "10 1.6"],
                places.Select(pos => FormattableString.Invariant($"{pos.X:0.##} {pos.Y:0.##}")));
        }
        // Deleted only after the using block has disposed of the App that was given this folder.
        folder.Delete(recursive: true);
    }

    [Fact]
    public void Positions_are_mirrored_for_a_fighter_facing_left()
    {
        var pos = new Vector3(2, 3, 0);
        znGameUtil.GetApplyRotationPos(ref pos, -Vector3.UnitX);
        Assert.True(Vector3.Distance(new(-2, 3, 0), pos) < 1e-4f, $"{pos}");
    }

    [Fact]
    public void A_follower_stands_beside_the_captain()
    {
        World().Load();
        Player.stageClearInfo.clearIndex = 1;
        Player.pcInfo = Make(Captain);
        // The deck stores an offset of one unit to the right. Facing up it turns to (0, 1), which
        // moves (10, 10) to (10, 11). Uid 6 is not in the deck and yields one logged line.
        Player.pcMemberDeck.members.Add(new() { key = Follower, uid = 5, pos = new(1, 0, 0) });
        var pos = new Vector3(10, 10, 0);
        znGameUtil.GetMemberFormationPos(Captain, 5, Vector3.UnitY, ref pos);
        Assert.True(Vector3.Distance(new(10, 11, 0), pos) < 1e-4f, $"{pos}");
        Assert.Single(GameData.Lines(() => znGameUtil.GetMemberFormationPos(Captain, 6, Vector3.UnitY, ref pos)));
    }

    [Fact]
    public void Monsters_are_as_strong_as_their_levels_and_numbers()
    {
        var data = World().List("CombatPowerValue", new { Param1 = "Attack", Param2 = 1 })
            .With(znDataInfoType.Stat, new { Key = 3, Attack = 10 })
            .With(znDataInfoType.CharacterStat, new { Key = 2, BaseStat = 1, LevelStat = 3 })
            .With(znDataInfoType.Character, Character(9, "Monster", "Enemy", stat: 2));
        data.Load();
        // Measures one monster as the reference, so the test does not depend on the combat
        // formula. Groups read as key, level and number: three of level 10 plus one of level 12.
        // The extra argument 5 raises level 10 to 15.
        long Power(int level) => (long)znGameUtil.CreateCharacterInfo(9, level, 0).combat;
        Assert.True(Power(12) > Power(10));
        Assert.Equal(3 * Power(10) + Power(12), znGameUtil.GetMobCombat([new(9, 10, 3), new(9, 12, 1)]));
        Assert.Equal(Power(15), znGameUtil.GetMobCombat([new(9, 10, 1)], 5));
    }

    [Fact]
    public void A_preview_character_has_its_own_skills()
    {
        World().With(znDataInfoType.Skill, new { Key = 4, SkillType = "Active" }).Load();
        // The skill goes to the preview at level 1 and not into the player's list. The same list
        // given to Warden has no effect.
        var info = znGameUtil.CreateCharacterInfo(Captain, 3, 0, [4]);
        Assert.Equal((4, 1, 0), (info.skillInfoList.Single().data._key, info.skillInfoList.Single().level, Player.skillInfoList.Count));
        Assert.Empty(znGameUtil.CreateCharacterInfo(Warden, 3, 0, [4]).skillInfoList);
    }

    /// <summary>
    /// The part after the slash makes the count grow with the level, from 2 to 5 at level 7. "4,9"
    /// yields its first number, and an empty parameter summons nothing.
    /// </summary>
    [Theory]
    [InlineData("2/0.5", 7, 5)]
    [InlineData("4,9", 7, 4)]
    [InlineData("", 7, 0)]
    public void Summoning_skills_call_more_at_higher_levels(string param, int level, int count)
    {
        World().With(znDataInfoType.Buff, new
        {
            Key = 1, BuffType = "Summon", ApplyType = "None", DataType = "Data", ValueType = "Const",
            Param3 = param,
        }).Load();
        Assert.Equal(count, znGameUtil.GetSummonCount(level, Row<znDataInfoBuff>(1)));
    }

    [Fact]
    public void The_profile_shows_a_leader_and_a_limited_number_of_wardens()
    {
        World().Constant("MaxProfileLeaderCount", 3).Load();
        Player.pcInfo = Make(Captain);
        Player.stageClearInfo.clearIndex = 1;
        // Without a head or chosen leaders the list is empty, not padded.
        Assert.Empty(znGameUtil.GetServerRequestDeckList(znServerDeckType.Profile));
        Player.leaderInfolist.Add(Make(Warden, 7, 2));
        Player.profileLeaders.HeadKey = Warden;
        // The head comes first, followed by three slots, the constant's limit. Boss is not among
        // the player's leaders and becomes zeros, Warden is filled in from his record, and the
        // unused third slot is zeros too.
        Player.profileLeaders.infoList.AddRange([Boss, Warden]);
        Assert.Equal(["2 7 2", "0 0 0", "2 7 2", "0 0 0"], znGameUtil.GetServerRequestDeckList(znServerDeckType.Profile)
            .Select(leader => $"{leader.key} {leader.level} {leader.reinforce}"));
    }
}
