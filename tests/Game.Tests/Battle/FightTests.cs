using Wardens.Engine;

namespace Wardens.Game.Tests;

/// <summary>Battles as they are fought: the real scene, and nobody who presses anything.</summary>
public sealed class FightTests : FolderTest
{
    /// <summary>The road, and a lamp of it that only tests have.</summary>
    const int Road = 101, Lamp = 900, Marauder = 10410002;

    static znGameInfo Player => znGameInfo.Instance;

    static znBattleScene Battle => znBattleScene.battle!;

    [Fact]
    public void The_captain_and_a_marauder_walk_up_to_each_other_and_one_of_them_falls()
    {
        using var game = Begin((Marauder, 1, 1));
        var foe = znCharacterManager.Instance.GetCharacter(Marauder)!;
        var captain = Battle.pc!.character;
        var apart = Vector3.Distance(foe.position, captain.position);
        game.App.Run(() => Vector3.Distance(foe.position, captain.position) < apart / 2, 60);
        game.App.Run(() => foe.info.hpRate < 1 || captain.info.hpRate < 1, 60);
        try { game.App.Run(() => Battle.isBattleComplete, 180); }
        catch (TimeoutException) { Assert.Fail($"{Battle.state} {Player.battleInfo.reason} captain {captain.info.hpRate} {captain.comAI.getCurrentState()} foe {foe && !foe.isDead} {(foe ? foe.comAI.getCurrentState() : "")} {Battle.uiBattle!.playTime.accTime} {string.Join("\n", game.Lines)}"); }
        Assert.Equal(znBattleEndReason.Clear, Player.battleInfo.reason);
        Assert.Equal(2, Player.GetStageClearStep());
        Assert.Equal([], game.Lines);
    }

    /// <summary>Leads a player who knows the road to a lamp where these stand: who, how many, at which level.</summary>
    TestGame Begin(params (int Key, int Count, int Level)[] foes)
    {
        var game = new TestGame(Folder).Started().With(
        [
            (znDataInfoType.SpawnGroup, new { Key = Lamp }),
            .. foes.Select((foe, i) => (znDataInfoType.SpawnData, (object)new { Key = Lamp + i, SpawnGroup = Lamp, CharacterKey = foe.Key, foe.Level, SkillLevel = 1, foe.Count })),
            (znDataInfoType.Sector, new { Key = Lamp, StageKey = Road, Index = Lamp, Attribute = "None", SpawnGroupList = $"{Lamp}", Reward = 1002, RewardCount = 1, Map_Prefab = "Milestone", Spawn_Prefab = "Spawn_1", CameraSize = 6 }),
        ]).SignedIn();
        Player.stageClearInfo.clearIndex = znLocalServer.Instance.db_worldmap.stageClearInfo.clearIndex = 1;
        Player.isAutoBattle = true;
        Player.battleInfo.SetData(Road, 0, Lamp, 0);
        znBattleStartPacket.Request();
        znSceneLoader.LoadBattleScene();
        game.App.Run(() => Battle is { isBattleActive: true }, 20);
        return game;
    }
}
