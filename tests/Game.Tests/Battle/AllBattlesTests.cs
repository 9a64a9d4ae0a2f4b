/*
 * Runs real battles through Showcase.Fight and watches znBattleScene.battle until it is complete.
 * The first test goes through the sectors of each listed stage without drawing them and demands an
 * empty log at the end. The other two use Begin, which starts sector 1, skips a dialog if there is
 * one, and returns whether there was. App.Run throws a TimeoutException when its condition is not
 * met in time, so a battle that hangs fails the test.
 */
namespace Wardens.Game.Tests;

/// <summary>Fights every battle in the tables with a line of the power that it asks for.</summary>
public sealed class AllBattlesTests : SignedInTest
{
    /// <summary>In seconds; the longest battle lasts three minutes.</summary>
    const double Limit = 240;

    public AllBattlesTests() : base(Feast)
    {
    }

    [Theory]
    [InlineData(101)]
    [InlineData(201)]
    [InlineData(202)]
    [InlineData(203)]
    [InlineData(204)]
    [InlineData(205)]
    [InlineData(206)]
    [InlineData(207)]
    [InlineData(301)]
    [InlineData(311)]
    [InlineData(312)]
    [InlineData(313)]
    [InlineData(314)]
    [InlineData(315)]
    [InlineData(316)]
    [InlineData(317)]
    [InlineData(318)]
    [InlineData(319)]
    [InlineData(320)]
    [InlineData(321)]
    [InlineData(322)]
    [InlineData(323)]
    [InlineData(324)]
    [InlineData(325)]
    [InlineData(326)]
    [InlineData(327)]
    [InlineData(328)]
    [InlineData(329)]
    [InlineData(401)]
    [InlineData(402)]
    [InlineData(403)]
    [InlineData(404)]
    [InlineData(501)]
    [InlineData(502)]
    [InlineData(503)]
    [InlineData(504)]
    [InlineData(505)]
    [InlineData(506)]
    [InlineData(507)]
    [InlineData(508)]
    [InlineData(509)]
    [InlineData(510)]
    [InlineData(511)]
    [InlineData(512)]
    [InlineData(513)]
    [InlineData(514)]
    [InlineData(515)]
    [InlineData(516)]
    [InlineData(517)]
    [InlineData(518)]
    [InlineData(519)]
    [InlineData(520)]
    [InlineData(521)]
    [InlineData(522)]
    [InlineData(523)]
    [InlineData(524)]
    public void Every_battle_of_a_stage_begins_and_ends(int stage)
    {
        znBattleSceneBase.isUnseen = true;
        var row = Need<znDataInfoStage>(stage)!;
        // Sector 1 is skipped for the one stage whose key is otherData.battleStageKey.
        foreach (var sector in row.sectorList.Where(sector => sector.index > 1 || stage != otherData.battleStageKey))
        {
            Assert.True(Showcase.Fight(stage, sector.index, Showcase.OpenWay(row, sector.index)), $"{stage}/{sector.index} does not begin: {string.Join("\n", Game.Lines)}");
            try
            {
                Game.App.Run(() => znBattleScene.battle!.isBattleComplete, Limit);
            }
            catch (TimeoutException)
            {
                // A battle that hangs is reported with the health, state and place of each
                // character, which shows who could not reach or hit whom.
                Assert.Fail($"{stage}/{sector.index} does not end: {string.Join(", ", znCharacterManager.Instance.characterList.Select(actor => $"{actor.Node.Name} {actor.info.hpRate:0.00} {actor.comAI.getCurrentState()} at {actor.position.X:0.0}"))}");
            }
        }
        znBattleSceneBase.isUnseen = false;
        Assert.Equal([], Game.Lines.Distinct());
    }

    /// <summary>By the rules only the clock ends these battles, but they are over as soon as no foe is left.</summary>
    [Theory]
    [InlineData(204)]
    [InlineData(207)]
    [InlineData(312)]
    public void A_timed_battle_is_won_as_soon_as_the_last_foe_falls(int stage)
    {
        Begin(stage);
        Game.Wait(1);
        // False sorts before true, so mobs that are not on the field yet are killed first and the
        // visible ones last. The list is copied because the kills may change it while the loop
        // runs.
        foreach (var foe in Player.stageMobInfo.mobList.Where(mob => mob.data!.characterType != znCharacterType.Contents_Tree).OrderBy(foe => znCharacterManager.Instance.GetCharacter(foe.uid) is not null).ToList())
            znBattleKillMobPacket.Request(foe.uid);
        Game.App.Run(() => znBattleScene.battle!.isBattleComplete, 5);
        // The battle must end as a clear within five seconds of the last kill and not by its
        // clock.
        Assert.Equal(znBattleEndReason.Clear, Player.battleInfo.reason);
        Assert.DoesNotContain(Game.Lines, line => line.StartsWith("no asset", StringComparison.Ordinal));
    }

    /// <summary>
    /// Begin runs twice, from left to right. The first fight must open with a dialog in all four
    /// stages, the second only where isRepeated is true.
    /// </summary>
    [Theory]
    [InlineData(202, false)]
    [InlineData(301, false)]
    [InlineData(316, true)]
    [InlineData(401, true)]
    public void A_dialog_opens_the_first_fight_of_a_stage_and_in_some_stages_every_fight(int stage, bool isRepeated) =>
        Assert.Equal((true, isRepeated), (Begin(stage), Begin(stage)));

    /// <summary>Begins the first battle of a stage and skips its opening dialog; false if there is none.</summary>
    bool Begin(int stage)
    {
        Showcase.Fight(stage, 1, Showcase.OpenWay(Need<znDataInfoStage>(stage)!, 1));
        // The battle passes through other states while it loads, so this waits until it is either
        // in play or held by a dialog.
        Game.App.Run(() => znBattleScene.battle is { state: znBattleState.Play or znBattleState.Dialog }, 20);
        if (znBattleScene.battle!.isBattleActive) return false;
        Game.Wait(1);
        Game.Press("BtnSkip");
        // Play has to begin after the skip, so that callers get a running battle in both cases.
        Game.App.Run(() => znBattleScene.battle!.isBattleActive, 5);
        return true;
    }
}
