using System.Globalization;

namespace Wardens.Game;

/// <summary>Shows what the player has raised all at once.</summary>
public abstract class RaisedPopup<TGrid, TCell, T> : RevealPopup<T> where TGrid : RaisedGrid<TCell, T>, new() where TCell : RaisedItem<T>, new()
{
    [Child] TGrid RewardListView;
    [Child] Node BtnOk;

    protected sealed override Node Done => BtnOk;

    public sealed override void SetData() => RewardListView.SetData(Subject, ShowCompete, Interval);

    [Button("BtnOk")]
    void Ok() => Close();
}

/// <summary>Reveals what was raised.</summary>
public abstract class RaisedGrid<TCell, T> : RevealGrid<TCell, T> where TCell : RaisedItem<T>, new()
{
    protected sealed override void Fill(TCell cell, T entry) => cell.SetData(entry);

    protected sealed override float PlayAppearEffect(TCell cell, float time)
    {
        Flash(cell.Shown.Node);
        return time;
    }
}

/// <summary>Something that was raised, with its value before and now.</summary>
public abstract class RaisedItem<T> : Component
{
    [Child] Text? PrevCount, CurrentCount;

    /// <summary>The thing itself, which flashes when it appears.</summary>
    public abstract Component Shown { get; }

    public abstract void SetData(T result);

    protected void SetSteps(int before, int now)
    {
        if (PrevCount) PrevCount.Value = before.ToString(CultureInfo.InvariantCulture);
        if (CurrentCount) CurrentCount.Value = now.ToString(CultureInfo.InvariantCulture);
    }
}

/// <summary>Shows the wardens whose rank rose when all were graded up.</summary>
public sealed class znUILeaderReinforceReward : RaisedPopup<znUILeaderReinforceRewardGridView, znUILeaderReinforceRewardGridItem, znCharacterInfo>;

public sealed class znUILeaderReinforceRewardGridView : RaisedGrid<znUILeaderReinforceRewardGridItem, znCharacterInfo>;

/// <summary>A warden whose rank rose.</summary>
public sealed class znUILeaderReinforceRewardGridItem : RaisedItem<znCharacterInfo>
{
    [Child] znUILeaderItem UILeaderItem;

    public override Component Shown => UILeaderItem;

    public override void SetData(znCharacterInfo result) => UILeaderItem.SetData(result, result.key);
}

/// <summary>Shows the skills that grew stronger all at once.</summary>
public sealed class znUISkillReinforceReward : RaisedPopup<znUISkillReinforceRewardGridView, znUISkillReinforceRewardGridItem, ReinforcedSkill>;

public sealed class znUISkillReinforceRewardGridView : RaisedGrid<znUISkillReinforceRewardGridItem, ReinforcedSkill>;

/// <summary>A skill, and how strong it was and is.</summary>
public sealed class znUISkillReinforceRewardGridItem : RaisedItem<ReinforcedSkill>
{
    [Child] znUISkillItem SkillItem;

    public override Component Shown => SkillItem;

    public override void SetData(ReinforcedSkill result)
    {
        SkillItem.SetData(result.Skill, setGray: true);
        SetSteps(result.RankBefore, result.Skill.reinforce);
    }
}

/// <summary>Shows the special weapons that were raised all at once.</summary>
public sealed class znUISpecialWeaponLevelupReward : RaisedPopup<znUISpecialWeaponLevelupRewardGridView, znUISpecialWeaponLevelupRewardGridItem, RaisedWeapon>;

public sealed class znUISpecialWeaponLevelupRewardGridView : RaisedGrid<znUISpecialWeaponLevelupRewardGridItem, RaisedWeapon>;

/// <summary>A special weapon, and its level before and now.</summary>
public sealed class znUISpecialWeaponLevelupRewardGridItem : RaisedItem<RaisedWeapon>
{
    [Child] znUISpecialWeaponInfo SpecialWeaponInfoItem;

    public override Component Shown => SpecialWeaponInfoItem;

    public override void SetData(RaisedWeapon result)
    {
        SpecialWeaponInfoItem.SetData(result.Weapon);
        SetSteps(result.LevelBefore, result.Weapon.level);
    }
}
