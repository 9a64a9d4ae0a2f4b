namespace Wardens.Game.Tests;

/// <summary>Whole battles in the real scene, without input.</summary>
public sealed class FightTests : FolderTest
{
    /// <summary>The road, and a lamp of it that only tests have.</summary>
    const int Road = 101, Lamp = 900;

    const int Marauder = 10410002, Nightbow = 10410003, Cairnling = 10410004, MotherSnuffle = 10420001;

    /// <summary>Has a cut-in, which takes real time.</summary>
    const int HoldTheLine = 2100002;

    /// <summary>One of each class.</summary>
    static readonly int[] Wardens = [10210001, 10210002, 10210003, 10210004];

    /// <summary>Their arrows often strike in the same frame.</summary>
    static readonly int[] Archers = [10210003, 10210017, 10210024];

    static znBattleScene Battle => znBattleScene.battle!;

    [Fact]
    public void The_captain_approaches_and_defeats_a_marauder()
    {
        using var game = Begin([], (Marauder, 1, 1));
        var (foe, captain) = (znCharacterManager.Instance.GetCharacter(Marauder)!, Battle.pc!.character);
        var apart = Vector3.Distance(foe.position, captain.position);
        game.App.Run(() => Vector3.Distance(foe.position, captain.position) < apart / 2, 60);
        game.App.Run(() => foe.info.hpRate < 1 || captain.info.hpRate < 1, 60);
        game.App.Run(() => Battle.isBattleComplete, 60);
        Assert.Equal((znBattleEndReason.Clear, Lamp), (Player.battleInfo.reason, Player.GetStageClearStep()));
        Assert.Equal([], game.Lines);
    }

    [Fact]
    public void A_battle_with_the_same_seed_has_the_same_result_seen_or_unseen()
    {
        string Fight(int[] wardens, bool isUnseen)
        {
            znBattleSceneBase.isUnseen = isUnseen;
            using var game = Begin(wardens, (Marauder, 3, 8), (Nightbow, 3, 8), (Cairnling, 2, 8), (MotherSnuffle, 1, 8));
            var start = game.App.Clock.Frame;
            game.App.Run(() => Player.battleInfo.reason != znBattleEndReason.None, 120);
            Assert.Equal([], game.Lines);
            return Result(start);
        }
        try
        {
            var first = Fight(Wardens, false);
            Assert.Equal(first, Fight(Wardens, false));
            Assert.Equal(first, Fight(Wardens, true));
            Assert.Equal(Fight(Archers, false), Fight(Archers, true));
        }
        finally
        {
            znBattleSceneBase.isUnseen = false;
        }
    }

    /// <summary>A slow machine, or one that saves its battery, does not change who wins.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void The_frame_rate_of_the_window_does_not_change_the_result_of_a_battle(bool isFast)
    {
        string Fight(double frameRate)
        {
            using var game = Begin(Wardens, (Marauder, 3, 8), (Nightbow, 3, 8), (Cairnling, 2, 8), (MotherSnuffle, 1, 8));
            znGlobalObject.SetGameSpeed(isFast, 0);
            var (start, result) = (game.App.Clock.Frame, "");
            znCoroutineRunner.SetCoroutine(() => Player.battleInfo.reason != znBattleEndReason.None, () => result = Result(start));
            while (result.Length == 0) game.App.Advance(1 / frameRate);
            Assert.Equal([], game.Lines);
            return result;
        }
        var usual = Fight(60);
        Assert.All([100, 30, 20, 10, 3], frameRate => Assert.Equal(usual, Fight(frameRate)));
    }

    /// <summary>What one battle leaves behind does not change the next one, even if it was left with arrows in the air.</summary>
    [Theory]
    [InlineData(60)]
    [InlineData(7)]
    public void An_earlier_battle_does_not_change_the_result_of_the_next_one(double seconds)
    {
        string Evening(bool isFirst)
        {
            using var game = new TestGame(Directory.CreateDirectory(Path.Combine(Folder, $"{isFirst}")).FullName).Started().SignedIn();
            if (!isFirst)
            {
                Fight(game, 20, seconds);
                if (!Battle.isBattleComplete) Battle.BattleEnd(znBattleEndReason.AllDead);
                znSceneLoader.LoadLobbyScene();
                Showcase.ToLobby();
            }
            var result = Fight(game, 12, 120);
            Assert.Equal([], game.Lines);
            return result;
        }
        Assert.Equal(Evening(isFirst: true), Evening(isFirst: false));
    }

    /// <summary>Fights at a lamp of the road for at most so many seconds, and returns the result.</summary>
    static string Fight(TestGame game, int lamp, double seconds)
    {
        DataHost.Now = DataHost.Now with { Random = new BattleDice() };
        Assert.True(Showcase.Fight(Road, lamp));
        var start = game.App.Clock.Frame;
        var end = game.App.Clock.RealNow + seconds;
        game.App.Run(() => Player.battleInfo.reason != znBattleEndReason.None || game.App.Clock.RealNow > end, seconds + 1);
        return Result(start);
    }

    /// <summary>The state of the battle, with the frames since its start and the health of each character.</summary>
    static string Result(long start) => $"{Player.battleInfo.reason} after {App.Current.Clock.Frame - start} frames: "
        + string.Join(", ", znCharacterManager.Instance.characterList.Select(actor => $"{actor.info.key} {actor.info.curHP}"));

    /// <summary>Begins a battle at a lamp with these foes. The player has these wardens, at level 10.</summary>
    TestGame Begin(int[] wardens, params (int Key, int Count, int Level)[] foes)
    {
        var game = new TestGame(Directory.CreateDirectory(Path.Combine(Folder, Guid.NewGuid().ToString())).FullName).Started().With(
        [
            (znDataInfoType.SpawnGroup, new { Key = Lamp }),
            .. foes.Select((foe, i) => (znDataInfoType.SpawnData, (object)new { Key = Lamp + i, SpawnGroup = Lamp, CharacterKey = foe.Key, foe.Level, SkillLevel = 1, foe.Count })),
            (znDataInfoType.Sector, new
            {
                Key = Lamp, StageKey = Road, Index = Lamp, Attribute = "None", SpawnGroupList = $"{Lamp}", Reward = 1002, RewardCount = 1,
                Map_Prefab = "Milestone", Spawn_Prefab = "Spawn_1", CameraSize = 6,
            }),
        ]).SignedIn();
        Player.stageClearInfo.clearIndex = 1;
        Showcase.SetNextLamp(Lamp);
        Player.ConfigData(znConfigType.AutoBattle, true, true);
        if (wardens.Length > 0)
        {
            Player.pcInfo.SetLevel(10);
            Server.ProcessRewards([new znRewardInfoParam(znRewardType.Skill, HoldTheLine)]);
            znSkillEquipPacket.Request(Player.pcInfo.key, HoldTheLine, true);
            Player.leaderInfolist.ReplaceWith(wardens.Select(key => znGameUtil.CreateCharacterInfo(key, 10, 0)));
            Player.GetBattleDeckInfo()!.deckList.AddRange(wardens.Select((key, i) => new znDeckPosParam { index = i + 1, key = key, uid = (ulong)(i + 1) }));
        }
        Player.battleInfo.SetData(Road, 0, Lamp, 0);
        znBattleStartPacket.Request();
        znSceneLoader.LoadBattleScene();
        game.App.Run(() => Battle is { isBattleActive: true }, 20);
        return game;
    }

    /// <summary>Dice that fall the same way in each battle, however often they were thrown in the lobby before.</summary>
    sealed class BattleDice : Random
    {
        Random _dice = new(5);
        bool _isFight;

        public override int Next() => (int)(Sample() * int.MaxValue);

        protected override double Sample()
        {
            if (!_isFight && znBattleScene.battle is not null) (_dice, _isFight) = (new(5), true);
            return _dice.NextDouble();
        }
    }
}
