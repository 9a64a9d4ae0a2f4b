/*
 * Ties the button of one skill to its cooldown and its light. SetData binds the skill, Update
 * compares readiness with the last known value, and SkillGlow.Set runs only when that changes. A
 * click passes the skill to its owner, so the light follows the cooldown and not the click.
 */
namespace Wardens.Game;

/// <summary>Casts a skill of the captain.</summary>
public sealed class znUIBattleSkillButton : Widget
{
    [Child] SkillGlow EffReady;

    znSkillCooltimeView _setter = null!;
    Button _btn = null!;
    /// <summary>
    /// Null after SetData, so the first look at a new skill sets the light whatever its state.
    /// </summary>
    bool? _isReady;

    public znSkill? skill => _setter.skill;

    /// <summary>Binds a skill; none, or one that works by itself, leaves the button empty.</summary>
    public void SetData(znSkill? skill)
    {
        if (skill is { info.isActive: true }) _setter.SetData(skill);
        else _setter.SetEmpty();
        (_btn.Interactable, EffReady.Node.Active, _isReady) = (this.skill is not null, this.skill is not null, null);
    }

    protected override void Created()
    {
        (_setter, _btn) = (Node.Get<znSkillCooltimeView>()!, Node.GetOrAdd<Button>());
        SetData(null);
    }

    protected override void Update()
    {
        if (skill is not { } shown || !_setter.UpdateCoolTime()) return;
        _btn.Interactable = !shown.owner.isDead;
        var isReady = _btn.Interactable && shown.coolRate >= 1;
        if (isReady == _isReady) return;
        // Flashes only on the step from ready to not ready with a living owner; death puts the
        // light out without a flash.
        EffReady.Set(isReady, _isReady == true && _btn.Interactable);
        _isReady = isReady;
    }

    [Button] void Cast() => skill?.owner.comSkill.Press(skill);
}

/// <summary>The light around a skill: it swells once when the skill is ready and breathes from then on, and flashes with the cast.</summary>
public sealed class SkillGlow : Component
{
    [Child] Image Ring, Glow, Flash;

    Color _rest;
    Job _job;
    Action<float> _swell = null!, _fade = null!;

    public void Set(bool isReady, bool isCast)
    {
        Glow.Node.Active = isReady;
        Ring.Color = isReady ? Theme.ColorOf("lantern") : _rest;
        // Swell and fade share one job, so a new state ends the old animation first.
        _job.Stop();
        Flash.Node.Active = isCast;
        if (isReady) _job = Run(Tween.Run(0.25f, Ease.OutQuad, _swell, real: true));
        else if (isCast) _job = Run(Tween.Run(0.25f, Ease.OutQuad, _fade, real: true));
    }

    protected override void Created()
    {
        (_rest, _swell, _fade) = (Ring.Color, Swell, Fade);
        // Must follow the reading of _rest, which Set writes back to the ring.
        Set(false, false);
    }

    void Swell(float time)
    {
        // Half a sine wave: 1 at the start, 1.3 at time 0.5, 1 again at the end.
        var scale = 1 + 0.3f * MathF.Sin(time * MathF.PI);
        Node.Scale = new(scale, scale, 1);
    }

    void Fade(float time)
    {
        Flash.Color = Color.White * (1 - time);
        if (time >= 1) Flash.Node.Active = false;
    }
}
