using System.Globalization;

namespace Wardens.Game;

/// <summary>A skill as a round picture: a dark cover opens while it waits, with the seconds that are left.</summary>
public sealed class znSkillCooltimeView : Component
{
    [Child] Image CoolTime;
    [Child] Text txtCoolTime;
    [Child] Image? SkillIcon, Shell;

    int _seconds;

    public znSkill? skill { get; private set; }

    /// <summary>How much of it is covered: 0 when it is ready.</summary>
    public float cover
    {
        get => CoolTime.Amount;
        private set => CoolTime.Amount = Math.Clamp(value, 0, 1);
    }

    public void SetData(znSkill skill)
    {
        this.skill = skill;
        Show(true);
        if (SkillIcon) znAddressables.LoadImage("SkillIcon", skill.info.data.icon, SkillIcon);
        if (Shell) Shell.Color = Theme.ColorOf($"attribute-{skill.owner.info.attribute}".ToLowerInvariant());
    }

    public void SetEmpty()
    {
        skill = null;
        Show(false);
    }

    /// <summary>Shows the rest of the cooldown: the skill's own, or the short one that all skills have after any cast.</summary>
    /// <returns>False while the short one is shown.</returns>
    public bool UpdateCoolTime()
    {
        if (skill is null) return true;
        if (skill.owner.isDead)
        {
            SetSeconds(0);
            cover = 1;
            return true;
        }
        var (own, shared) = (skill.remainCoolTime, skill.globalCoolTime);
        var isShared = shared > 0 && own <= shared;
        SetSeconds(isShared ? shared : own);
        cover = isShared ? shared / znSkill.GLOBAL_COOLTIME : 1 - skill.coolRate;
        return !isShared;
    }

    void SetSeconds(float seconds)
    {
        var whole = (int)MathF.Round(seconds, MidpointRounding.AwayFromZero);
        if (whole == _seconds) return;
        _seconds = whole;
        txtCoolTime.Value = whole > 0 ? whole.ToString(CultureInfo.InvariantCulture) : "";
    }

    protected override void Created() => SetEmpty();

    void Show(bool isShown)
    {
        CoolTime.Enabled = isShown;
        if (Shell) Shell.Enabled = isShown;
        if (SkillIcon) SkillIcon.Enabled = isShown;
        _seconds = 0;
        txtCoolTime.Value = "";
    }
}
