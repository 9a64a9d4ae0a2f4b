/*
 * Looks at the running battle's total damage every 0.2 seconds of game time and rewrites the label
 * only when the whole number has changed. Started reads the score to beat and the weather icon
 * once.
 */
namespace Wardens.Game;

/// <summary>The damage of a contest so far, a mark once it is better than the player's best of the season, and the weather.</summary>
public sealed class znUIBattleContentsScore : znUIBattleContentsBase
{
    const float LookTime = 0.2f;

    [Child] Text Value;
    [Child] Node NewRecord;
    [Child] Image WeatherImg;

    /// <summary>
    /// Starting at -1 lets a first total of 0 be written too.
    /// </summary>
    long _myScore, _shown = -1;
    float _accTime;

    public override void SetData()
    {
        var damage = (long)(znBattleScene.battle?.GetTotalRecord().attackTotal ?? 0);
        if (damage == _shown) return;
        _shown = damage;
        Value.Value = znGameText.GetDamageString(damage);
        if (_myScore < damage) NewRecord.Active = true;
    }

    protected override void Started()
    {
        base.Started();
        // base.Started has just run SetData with _myScore still 0, where any damage lights the
        // mark, so it is put out here.
        NewRecord.Active = false;
        var battle = Player.battleInfo;
        var row = Find<znDataInfoRanking>(battle.param);
        if (row is not null) _myScore = (long)znRankingManager.Instance.GetCurrentRankingScroe(row.type);
        var icon = row?.GetSeason(battle.sector)?.GetWeatherFirstSkillIcon() ?? "";
        WeatherImg.Node.Active = icon.Length > 0;
        if (icon.Length > 0) znAddressables.LoadImage("SkillIcon", icon, WeatherImg);
    }

    protected override void Update()
    {
        if ((_accTime -= App.Current.Clock.Delta) > 0) return;
        _accTime = LookTime;
        SetData();
    }
}
