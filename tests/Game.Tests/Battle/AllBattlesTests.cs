namespace Wardens.Game.Tests;

/// <summary>Each battle that the tables hold, fought by a team as strong as it asks for.</summary>
public sealed class AllBattlesTests : SignedInTest
{
    /// <summary>The longest one lasts three minutes of its own clock.</summary>
    const double Limit = 240;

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
    public void Every_battle_of_a_stage_comes_up_and_ends(int stage)
    {
        znBattleSceneBase.isUnseen = true;
        var row = Need<znDataInfoStage>(stage)!;
        foreach (var sector in row.sectorList.Where(sector => sector.index > 1 || stage != otherData.battleStageKey))
        {
            Assert.True(Showcase.Fight(stage, sector.index, Showcase.OpenWay(row, sector.index)), $"{stage}/{sector.index} does not begin: {string.Join("\n", Game.Lines)}");
            try
            {
                Game.App.Run(() => znBattleScene.battle!.isBattleComplete, Limit);
            }
            catch (TimeoutException)
            {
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
    public void The_night_is_over_with_its_last_foe(int stage)
    {
        var row = Need<znDataInfoStage>(stage)!;
        Showcase.Fight(stage, 1, Showcase.OpenWay(row, 1));
        Game.Wait(1);
        foreach (var foe in Player.stageMobInfo.mobList.Where(mob => mob.data!.characterType != znCharacterType.Contents_Tree).OrderBy(foe => znCharacterManager.Instance.GetCharacter(foe.uid) is not null).ToList())
            znBattleKillMobPacket.Request(foe.uid);
        Game.App.Run(() => znBattleScene.battle!.isBattleComplete, 5);
        Assert.Equal(znBattleEndReason.Clear, Player.battleInfo.reason);
        Assert.DoesNotContain(Game.Lines, line => line.StartsWith("no asset", StringComparison.Ordinal));
    }
}
