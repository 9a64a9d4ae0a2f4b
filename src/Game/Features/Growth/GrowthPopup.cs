namespace Wardens.Game;

/// <summary>A popup about a thing that can be raised. The thing lights up when it was.</summary>
public abstract class GrowthPopup<T> : znUIPopup<T>
{
    znEffectObject? _eo;

    /// <summary>The thing itself, which takes no clicks.</summary>
    protected abstract Component Shown { get; }

    public override void Show(bool isShow)
    {
        if (!isShow) znEffectManager.Instance.Destroy(ref _eo);
        base.Show(isShow);
    }

    protected override void Created() => Shown.Node.GetOrAdd<Veil>().Catches = false;

    protected void ShowLevelUpEffect()
    {
        znEffectManager.Instance.Destroy(ref _eo);
        _eo = znEffectManager.Instance.CreateGrowthEffect("UI_AttendanceRewardGet", Shown.Node);
    }
}

/// <summary>The same for a thing whose levels cost goods: the button goes on as long as it is held.</summary>
public abstract class PaidGrowthPopup<T> : GrowthPopup<T>
{
    [Child] protected Button BtnLevelup;

    protected readonly znUIGoodsCost _goodsSetter = new();

    public override void Event_Click(string name)
    {
        // A click by name raises once. Presses by hand go through Repeating.
        if (name == "BtnLevelup") LevelUp(true);
        else base.Event_Click(name);
    }

    protected override void Created()
    {
        base.Created();
        _goodsSetter.Init(BtnLevelup);
        RepeatWhileHeld(BtnLevelup, LevelUp);
    }

    /// <param name="isRepeat">The button is held down: stops without a message when there is no further level.</param>
    protected abstract bool LevelUp(bool isRepeat);
}
