namespace Wardens.Game;

/// <summary>The damage of a contest so far, a mark once it is better than the player's best of the season, and the weather.</summary>
public sealed class znUIBattleContentsScore : znUIBattleContentsBase
{
    [Child("Value")] Text _value;
    [Child("NewRecord")] Node _goNewRecord;
    [Child] Image WeatherImg;

    long _myScore;

    public override void SetData()
    {
        if (znBattleScene.battle is not { } battle || !battle.damageRecordManager) return;
        var damage = (long)battle.damageRecordManager.GetTotalRecord().attackTotal;
        _value.Value = znGameText.GetDamageString(damage);
        if (_myScore < damage) _goNewRecord.Active = true;
    }

    protected override void Started()
    {
        base.Started();
        _goNewRecord.Active = false;
        var battle = Player.battleInfo;
        var row = Find<znDataInfoRanking>(battle.param);
        if (row is not null) _myScore = (long)znRankingManager.Instance.GetCurrentRankingScroe(row.type);
        var icon = row?.GetSeason(battle.sector)?.GetWeatherFirstSkillIcon() ?? "";
        WeatherImg.Node.Active = icon.Length > 0;
        if (icon.Length > 0) znAddressables.LoadImage("SkillIcon", icon, WeatherImg);
    }
}
