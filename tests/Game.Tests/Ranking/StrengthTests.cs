namespace Wardens.Game.Tests;

/// <summary>Compares real teams in both contests with the results of simulated captains.</summary>
public sealed class StrengthTests : SignedInTest
{
    static readonly int[] Wardens = [10210001, 10210002, 10210003, 10210004];

    [Theory]
    [InlineData(10, 1)]
    [InlineData(28, 4)]
    public void A_team_deals_as_much_damage_as_a_simulated_captain_of_equal_power(int level, int grade)
    {
        var power = Begin(level, grade, stage: 301, sector: 1, ranking: 1);
        var general = znCharacterManager.Instance.characterList.MaxBy(actor => actor.info.curHP)!.info;
        double before = general.curHP;
        End();
        Assert.InRange((before - general.curHP) / Captains.DamageOf(power), 0.75, 1.33);
    }

    [Fact]
    public void The_damage_of_a_contest_fight_is_registered_as_a_score()
    {
        Game.Named();
        Give(znE_GOODS_TYPE.Stamina_RankingDamage, 3 - Held(znE_GOODS_TYPE.Stamina_RankingDamage));
        Begin(level: 10, grade: 1, stage: 301, sector: 1, ranking: 1);
        End();
        Game.App.Run(() => Game.Box.Length > 0, 20);
        Assert.Equal(znGameText.GetText("GT_RegistRankingScroe"), Game.Box);
        Game.Wait(1);
        Game.Press("BTN_OK");
        Game.App.Run(() => znRankingManager.Instance.GetCurrentRankingScroe(znRankingType.Ranking_Damage) > 1000, 20);
        Game.Await("UIBattleRewardUI");
        Assert.Equal(2, Held(znE_GOODS_TYPE.Stamina_RankingDamage));
    }

    /// <summary>The team of the evening on which the keeps open climbs ten steps, the best ones climb 25. This one has neither gear nor runes, and needs more power for the same.</summary>
    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    [InlineData(3)]
    public void A_new_team_climbs_ten_steps_of_a_keep_in_any_weather(int weather)
    {
        Assert.InRange(Climb(10), 130_000, 145_000);
        Assert.Equal(znBattleEndReason.Clear, Player.battleInfo.reason);
        znSceneLoader.LoadLobbyScene();
        Game.App.Run(() => Game.App.Scene.Name == "LobbyScene");
        Climb(20);
        Assert.NotEqual(znBattleEndReason.Clear, Player.battleInfo.reason);

        double Climb(int step)
        {
            Player.rankingContentsInfo.Find(info => info.key == 2)!.info.bastionMasterStep = step;
            var power = Begin(level: 58, grade: 5, stage: 302, weather, ranking: 2);
            End();
            return power;
        }
    }

    /// <summary>Measured on the captain's own watch, which has no other bonus of that kind.</summary>
    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    [InlineData(3)]
    public void The_weather_changes_stats_by_the_amount_in_its_text(int weather)
    {
        Begin(level: 10, grade: 1, stage: 302, weather, ranking: 2);
        var watch = znCharacterManager.Instance.GetCharacterAll(znCharacterType.Warden);
        Assert.NotEmpty(watch);
        Assert.All(watch, actor =>
        {
            float[] gains = [actor.info.GetCriticalRate(), actor.info.GetStat(znE_STAT.DamageReduction), 1 - actor.info.GetStat(znE_STAT.SkillCooltime)];
            Assert.Contains($" {MathF.Round(gains[weather - 1] * 100)}%", Find<znDataInfoRanking>(2)!.GetSeason(weather)!.GetWeatherDesc());
        });
    }

    /// <summary>Starts a battle with four wardens, and returns the power of the line.</summary>
    double Begin(int level, int grade, int stage, int sector, int ranking)
    {
        Player.stageClearInfo.clearIndex = 1;
        Player.ConfigData(znConfigType.AutoBattle, true, true);
        Player.pcInfo.SetLevel(level);
        Player.leaderInfolist.ReplaceWith(Wardens.Select(key => znGameUtil.CreateCharacterInfo(key, level, grade)));
        var deck = Player.GetBattleDeckInfo()!;
        if (deck.deckList.Count == 1) deck.deckList.AddRange(Wardens.Select((key, i) => new znDeckPosParam { index = i + 1, key = key, uid = (ulong)(i + 1) }));
        Player.battleInfo.SetData(stage, 0, sector, ranking);
        // The dialog before the first fight with Straw General is over.
        znSecurePrefs.Set($"RankingDialog_{stage}", true);
        znBattleStartPacket.Request();
        znSceneLoader.LoadBattleScene();
        Game.App.Run(() => znBattleScene.battle is { isBattleActive: true }, 20);
        return deck.GetTotalCombat();
    }

    void End() => Game.App.Run(() => Player.battleInfo.reason != znBattleEndReason.None, 120);
}
