namespace Wardens.Game;

/// <summary>The health of the boss, or of what else the battle is about. Hidden when there is no such character.</summary>
public class znUIBattleContentsGauge : znUIBattleContentsBase
{
    const float LookTime = 0.2f;

    [Child("HPBar")] protected Bar _hp;
    [Child("Fill")] protected Image _hpFill;
    [Child("Value")] Text _value;
    [Child("BossImage")] Image _icon;
    [Child("Type")] Image _attrIcon;

    float _accTime;

    /// <summary>Whose health it is.</summary>
    protected znCharacterInfo? Target { get; private set; }

    public override void SetData() => Follow(FindTarget());

    void Follow(znCharacterInfo? target)
    {
        Target = target;
        Node.Active = Target is not null;
        if (Target is null) return;
        znAddressables.LoadImage("CharacterIconAtlas", Target.data.iconSmall, _icon);
        if (Target.attribute is > znAttributeType.None and < znAttributeType.Count) znGameUtil.SetAttribute(Target.attribute, _attrIcon);
        else znAddressables.HideImage(_attrIcon);
        // Something that the player's side guards has the colour of that side.
        if (Target.data.teamType == znTeamType.Ally) _hpFill.Sprite = App.Current.Assets.LoadNow<Sprite>("bar-health");
        _accTime = 0;
        Look();
    }

    protected override void Update()
    {
        // In real time, so that the damage of a last blow shows at once in spite of the slow motion.
        if (Target is null || (_accTime -= App.Current.Clock.RealDelta) > 0) return;
        _accTime = LookTime;
        if (_hp.Value <= 0 && Target.data.teamType == znTeamType.Enemy && FindNextBoss() is { } next) Follow(next);
        else Look();
    }

    /// <summary>Shows how much is left.</summary>
    protected virtual void Look() => Show(Target!.hpRate, Target.curHP, Target.GetStat(znE_STAT.HP));

    protected void Show(float rate, double left, double all)
    {
        if (_hp.Value == rate && _value.Value.Length > 0) return;
        _hp.Value = rate;
        _value.Value = $"{znGameText.GetCommaString(Math.Truncate(left))}/{znGameText.GetCommaString(Math.Truncate(all))}";
    }

    /// <summary>Where several bosses fight, another one who still stands.</summary>
    static znCharacterInfo? FindNextBoss() => znCharacterManager.Instance.characterList
        .FirstOrDefault(actor => !actor.isDead && actor.info.data is { teamType: znTeamType.Enemy, characterType: znCharacterType.Boss })?.info;

    static znCharacterInfo? FindTarget()
    {
        if (Player.battleInfo.GetStage() is not { } stage)
        {
            znErrorLog.Print(true, znErrorLog.ERROR_STAGE, Player.battleInfo.GetStageKey());
            return null;
        }
        if (stage.GetSector(Player.battleInfo.sector) is not { } sector)
        {
            znErrorLog.Print(true, znErrorLog.ERROR_SECTOR, Player.battleInfo.sector);
            return null;
        }
        // Where no boss is named, the first character that fills a large gauge counts.
        var boss = sector.GetBossKey();
        var found = Player.stageMobInfo.mobList.Find(mob => mob.data is { } data && znGameUtil.IsShowGaugeCheck(data.characterType) && (boss < 0 || data._key == boss));
        return found is null ? null : znCharacterManager.Instance.GetCharacter(found.uid)?.info;
    }
}

/// <summary>The same in bands: each one emptied is a better grade, and the next one shows behind it.</summary>
public sealed class znUIBattleContentsGauge_Stack : znUIBattleContentsGauge
{
    /// <summary>Real seconds for which the bar is white when a band has been emptied.</summary>
    const float FlashTime = 0.08f;

    /// <summary>Strength of the next band's colour behind the current one. It is weak, so that lost health looks lost.</summary>
    const float Waiting = 0.4f;

    [Child("FillNext")] Image _hpFillNext;
    [Child("Flash")] Node _flash;

    List<znDataContentsClearGrade> _clearGradeList = [];
    znDataContentsClearGrade? _currentGrade;

    protected override bool IsOwnGrade => true;

    public override void SetData()
    {
        if (Player.battleInfo.GetStage() is { } stage && otherDataList.contentsClearGrade.TryGetValue(stage.type, out var bands)) _clearGradeList = bands;
        if (_clearGradeList.Count > 0) base.SetData();
        else
        {
            znErrorLog.Print(true, znErrorLog.ERROR_SECTOR, "ContentsClearGrade");
            Node.Active = false;
        }
    }

    protected override void Look()
    {
        var percent = Target!.hpRate * 100;
        if (_currentGrade is null || percent < _currentGrade.min || percent >= _currentGrade.max)
            Enter(Math.Max(0, _clearGradeList.FindIndex(band => band.min <= percent && percent < band.max)));
        // The first band ends above 100, so that it includes full health.
        var (low, high, all) = (_currentGrade!.min, Math.Min(_currentGrade.max, 100), Target.GetStat(znE_STAT.HP));
        Show(Math.Clamp((percent - low) / (high - low), 0, 1), Target.curHP - all * low / 100, all * (high - low) / 100);
    }

    void Enter(int index)
    {
        var isChange = _currentGrade is not null;
        _currentGrade = _clearGradeList[index];
        SetGrade(_currentGrade.grade);
        if (ColorOf(_currentGrade) is { } color) _hpFill.Color = color;
        _hpFillNext.Color = _clearGradeList.Find(band => band.max == _currentGrade.min) is { } next && ColorOf(next) is { } behind ? behind * Waiting : Color.Transparent;
        // Off and on again, so that the new band does not animate the loss of the old one.
        _hp.Node.Active = false;
        _hp.Node.Active = true;
        if (!isChange) return;
        Run(C_Flash());
        if (znBattleScene.battle?.show is { } show && Target!.actor is { } boss) show.BossChanges(boss);
    }

    IEnumerator<Wait> C_Flash()
    {
        _flash.Active = true;
        yield return Wait.RealSeconds(FlashTime);
        _flash.Active = false;
    }

    static Color? ColorOf(znDataContentsClearGrade band) => band.text.StartsWith('#') ? Theme.ColorOf(band.text) : null;
}
