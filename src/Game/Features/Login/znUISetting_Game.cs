/*
 * Fills the options from the stored settings when it is created, and writes each change straight
 * back through the class that owns the setting. BindChoice links a group of buttons to a setting
 * by index, BindDisplay adds the translation to display flags, and BindVolume ties a slider, its
 * percentage and a mute switch together.
 */
using System.Globalization;

namespace Wardens.Game;

/// <summary>The options of the game. Each choice applies at once, and the class that it concerns stores it.</summary>
public sealed class znUISetting_Game : znUIBase
{
    /// <summary>
    /// A rate's place here is the index of its button, both for showing the stored rate and for
    /// saving a click, so the order must match the buttons.
    /// </summary>
    static readonly int[] FrameRates = [znFrameManager.gameLowFrameRate, znFrameManager.gameDefaultFrameRate, znFrameManager.gameInfiniteFrameRate];

    static readonly znDamageDisplayType[] DamageDisplays = [znDamageDisplayType.AllDamage, znDamageDisplayType.Critical, znDamageDisplayType.DamageDisable];

    static readonly znDamageDisplayType[] HealDisplays = [znDamageDisplayType.AllHeal, znDamageDisplayType.EffectiveHeal, znDamageDisplayType.HealDisable];

    [Child] Slider BgmSlider, SfxSlider;
    [Child] Text txtBgmAmount, txtSfxAmount;
    [Child] Toggle ToggleMuteBgm, ToggleMuteSfx;
    [Child] ToggleGroup BtnRadioCameraShake, BtnRadioSkill, BtnRadioPush, BtnRadioFrameRate, DamageDisplayBtns, HealDisplayBtns;

    protected override void Created()
    {
        var sound = znSoundManager.Instance;
        BindVolume(BgmSlider, txtBgmAmount, ToggleMuteBgm, sound.GetBGMVolume, volume => sound.SetBGMVolume(volume), sound.muteBGM, isMute => sound.MuteBGM(isMute));
        BindVolume(SfxSlider, txtSfxAmount, ToggleMuteSfx, sound.GetSFXVolume, volume => sound.SetSFXVolume(volume), sound.muteSFX, isMute => sound.MuteSFX(isMute));
        BindChoice(BtnRadioCameraShake, znGameCamera.shakeOff ? 1 : 0, index => znGameCamera.SetCameraShake(index == 1));
        BindChoice(BtnRadioSkill, Player.isSkipTimeline ? 1 : 0, index => Player.SetSkipTimeline(index == 1));
        BindChoice(BtnRadioPush, znLocalNotification.isPushOFF ? 1 : 0, index => znLocalNotification.SetPush(index == 1));
        BindChoice(BtnRadioFrameRate, Array.IndexOf(FrameRates, znFrameManager.LoadFrameRate()), index => znFrameManager.SaveFrameRate(FrameRates[index]));
        BindDisplay(DamageDisplayBtns, znDamageDisplayType.DamageGroup, DamageDisplays);
        BindDisplay(HealDisplayBtns, znDamageDisplayType.HealGroup, HealDisplays);
    }

    static void BindChoice(ToggleGroup group, int index, Action<int> choose)
    {
        // Set before the handler is attached, so that showing the stored choice cannot save it
        // again.
        group.Index = index;
        group.Changed += choose;
    }

    static void BindDisplay(ToggleGroup group, znDamageDisplayType all, znDamageDisplayType[] choices)
    {
        // The first choice whose flags are all set counts as the current one; when none matches,
        // the last is shown, index 2 of three.
        var shown = Array.FindIndex(choices, choice => znDamageDisplayManager.type.HasFlag(choice));
        BindChoice(group, shown < 0 ? choices.Length - 1 : shown, index =>
        {
            // Damage and heal share one set of flags, so this group's are cleared first; otherwise
            // the former choice would stay set beside the new one.
            znDamageDisplayManager.RemoveDisplayOption(all);
            znDamageDisplayManager.SaveDisplayOption(choices[index]);
        });
    }

    /// <summary>A volume at 0 and a mute switch say the same: each follows the other.</summary>
    static void BindVolume(Slider slider, Text amount, Toggle toggle, Func<float> volume, Action<float> setVolume, bool isMute, Action<bool> mute)
    {
        toggle.On = isMute;
        Show(isMute ? 0 : volume());
        slider.Changed += value =>
        {
            setVolume(value);
            Show(value);
            // True when the two disagree: at 0.3 while muted, or at 0 while not. The handler below
            // then finds the slider already in place and does not set it off again.
            if (toggle.On == value > 0) toggle.Set(value <= 0, notify: true);
        };
        toggle.Changed += on =>
        {
            mute(on);
            // Only the display drops to 0, without setVolume, so that unmuting can go back to
            // volume(); after a drag to 0 it takes 0.1.
            if (on) Show(0);
            // Unmuted, something must be heard.
            else if (slider.Value <= 0) slider.Set(volume() > 0 ? volume() : 0.1f, notify: true);
        };

        void Show(float value)
        {
            slider.Value = value;
            amount.Value = value.ToString("P0", CultureInfo.InvariantCulture).Replace(" ", "");
        }
    }
}
