namespace Wardens.Game;

/// <summary>Whose growth a screen shows.</summary>
public enum znGrowthEffectKind { Main, Leader, Member }

/// <summary>Plays once, on the picture of a character, the effect of how it grew last.</summary>
public sealed class znUIGrowthEffect(znGrowthEffectKind ui)
{
    const string Sound = "GrowthUp";

    znEffectObject? _eo;
    string _shown = "";

    /// <summary>Plays the effect once. False when there is none to play.</summary>
    public bool SetEffect(znCharacterInfo info, Node attach)
    {
        var effect = Choose(info);
        info.growthType = znGrowthType.None;
        if (effect.Length == 0) return false;
        if (_eo && _shown == effect)
        {
            // Restart the effect when levels follow one another quickly, instead of covering it with another.
            _eo.Play();
            znSoundManager.Instance.Play(Sound);
            return true;
        }
        znEffectManager.Instance.Destroy(ref _eo);
        (_eo, _shown) = (znEffectManager.Instance.CreateGrowthEffect(effect, attach, Sound), effect);
        return true;
    }

    string Choose(znCharacterInfo info) => (ui, info.growthType) switch
    {
        (_, znGrowthType.None) or (znGrowthEffectKind.Member, _) or (znGrowthEffectKind.Main, znGrowthType.Reinforce) => "",
        (znGrowthEffectKind.Main, _) => "UILevelUp_PC",
        (_, znGrowthType.LevelUp) when info.data.characterType != znCharacterType.WardenLeader => "UILevelUp_Member",
        (_, znGrowthType.LevelUp or znGrowthType.Reinforce or znGrowthType.SkillLevelUp) => "UILevelUp_Leader",
        _ => "",
    };
}

/// <summary>The combat power of a warden with those who follow it, before and after a grade-up. It belongs on the node "CombatInfo".</summary>
public sealed class znUICombatCompare : Component
{
    [Child] Text CombatCurrentValue;
    [Child] Text CombatNextValue;
    [Child] Node NextInfo;
    [Child] Text CombatLabel;

    public static float GetCombat(znCharacterInfo info, int addReinforce) => znGameUtil.GetLeaderCombat(info.key, info.GetCombat(addReinforce));

    /// <summary>Now, and after the next grade-up where there is one.</summary>
    public void SetDataNext(znCharacterInfo info)
    {
        NextInfo.Active = info.reinforce < otherData.leaderMaxReinforce;
        Show(info, 0, NextInfo.Active ? 1 : 0);
    }

    /// <summary>Before the last grade-up, and now.</summary>
    public void SetDataPrev(znCharacterInfo info) => Show(info, -1, 0);

    protected override void Created() => CombatLabel.Key = "GT_Combat";

    void Show(znCharacterInfo info, int first, int second)
    {
        CombatCurrentValue.Value = znGameText.GetCommaString(MathF.Truncate(GetCombat(info, first)));
        CombatNextValue.Value = znGameText.GetCommaString(MathF.Truncate(GetCombat(info, second)));
    }
}

/// <summary>The stars of a warden now and after a grade-up. It belongs on the node "GradeInfo".</summary>
public sealed class znUIGradeStarCompare : Component
{
    [Child] Node Star_Current, Star_Next;
    [Child] Node NextInfo;
    [Child] Text? GradeLabel;

    readonly znUIStarGrade _starSetter_Current = new(), _starSetter_Next = new();

    public void SetData(int grade)
    {
        _starSetter_Current.SetLeaderStarData(grade);
        NextInfo.Active = otherData.leaderMaxReinforce >= grade + 1;
        if (NextInfo.Active) _starSetter_Next.SetLeaderStarData(grade + 1);
    }

    protected override void Created()
    {
        _starSetter_Current.Init(Star_Current);
        _starSetter_Next.Init(Star_Next);
        if (GradeLabel) GradeLabel.Key = "GT_LeaderGradeUpLabel";
    }
}
