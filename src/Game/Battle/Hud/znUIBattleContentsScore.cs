namespace Wardens.Game;

/// <summary>The damage of a contest so far.</summary>
public sealed class znUIBattleContentsScore : znUIBattleContentsBase
{
    const float LookTime = 0.2f;

    [Child("Value")] Text _value;

    float _accTime;
    double _shown = -1;

    public override void SetData()
    {
        var damage = Math.Truncate(znBattleScene.battle?.GetTotalRecord().attackTotal ?? 0);
        if (damage == _shown) return;
        _shown = damage;
        _value.Value = znGameText.GetDamageString(damage);
    }

    protected override void Update()
    {
        if ((_accTime -= App.Current.Clock.Delta) > 0) return;
        _accTime = LookTime;
        SetData();
    }
}
