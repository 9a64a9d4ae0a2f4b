namespace Wardens.Game;

/// <summary>A story. The counter on the screen is updated with each blow.</summary>
public class znStoryStageProcessor : znBattleProcessor
{
    public override void OnDamage()
    {
        if (znBattleScene.battle?.uiBattle?.contentsUI is { } counter && counter) counter.SetData();
    }
}

/// <summary>A contest, in the weather of its season.</summary>
public class znRankingStageProcessor : znStoryStageProcessor
{
    public override void PostProcess()
    {
        base.PostProcess();
        var battle = Player.battleInfo;
        if (Find<znDataInfoRanking>(battle.param) is not { } ranking) Log.Error($"znDataInfoRanking Error key{battle.param}");
        else if (ranking.GetSeason(battle.sector) is { weatherKey: > 0 } season)
        {
            var weather = znCharacterManager.Instance.SpawnCharacter(new znSpawnInfo { key = season.weatherKey, level = 1, uid = Player.pcInfo.uid });
            if (znBattleScene.battle?.show is { } show && show) show.SetWeather(weather);
        }
    }
}

/// <summary>The contest of the bastion.</summary>
public sealed class znRankingStageProcessor2 : znRankingStageProcessor;
