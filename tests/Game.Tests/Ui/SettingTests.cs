/*
 * Drives the settings popup through its own controls and checks what they change in the sound,
 * camera, damage display and clock. The constructor calls Open, which starts a game on the folder,
 * waits until the logo panel is gone and then opens the popup on its BtnGame tab, so each test
 * begins there. Reopen repeats this on the same folder to show what a second game finds saved.
 */
namespace Wardens.Game.Tests;

public sealed class SettingTests : FolderTest
{
    TestGame _game;

    public SettingTests() => _game = Open();

    string Music => _game.App.Scene.Find("txtBgmAmount")!.Get<Text>()!.Value;

    public override void Dispose()
    {
        // The game runs on the base class's Folder, so it ends before the base class cleans up.
        _game.Dispose();
        base.Dispose();
    }

    TestGame Open()
    {
        var game = new TestGame(Folder).Started();
        game.App.Run(() => game.App.Scene.Find("UILogoPanel") is null);
        Ui.CreatePopup("UISettingPanel");
        game.Press("BtnGame");
        return game;
    }

    void Reopen()
    {
        _game.Dispose();
        _game = Open();
    }

    [Fact]
    public void Settings_apply_at_once_and_are_saved()
    {
        _game.Choose("BtnRadioFrameRate", 0);
        _game.Choose("BtnRadioCameraShake", 1);
        _game.Choose("DamageDisplayBtns", 1);
        _game.App.Scene.Find("SfxSlider")!.Get<Slider>()!.Set(0.4f, notify: true);
        Assert.Equal(30, _game.App.Clock.TargetRate);
        Reopen();
        Assert.Equal(30, _game.App.Clock.TargetRate);
        // The music volume was never touched and stays 1, while the effects keep the slider's 0.4.
        Assert.Equal((1, 0.4f), (znSoundManager.Instance.GetBGMVolume(), znSoundManager.Instance.GetSFXVolume()));
        Assert.True(znGameCamera.shakeOff);
        // Two groups combine into one set of flags: index 1 of DamageDisplayBtns gives Critical,
        // and HealDisplayBtns, left at 0, gives AllHeal.
        Assert.Equal(znDamageDisplayType.Critical | znDamageDisplayType.AllHeal, znDamageDisplayManager.type);
        Assert.Equal([0, 1, 1, 0], new[] { "BtnRadioFrameRate", "BtnRadioCameraShake", "DamageDisplayBtns", "HealDisplayBtns" }
            .Select(name => _game.App.Scene.Find(name)!.Get<ToggleGroup>()!.Index));
    }

    [Fact]
    public void Volume_slider_and_mute_switch_stay_in_step()
    {
        var sound = znSoundManager.Instance;
        var slider = _game.App.Scene.Find("BgmSlider")!.Get<Slider>()!;
        slider.Set(0.4f, notify: true);
        _game.Press("ToggleMuteBgm");
        Assert.Equal((true, 0f, "0%"), (sound.muteBGM, slider.Value, Music));
        _game.Wait(0.5);
        _game.Press("ToggleMuteBgm");
        Assert.Equal((false, 0.4f, "40%"), (sound.muteBGM, slider.Value, Music));
        // Dragging to zero mutes as the switch does, but leaves no volume to return to, so
        // unmuting gives 0.1 and not the earlier 0.4.
        slider.Set(0, notify: true);
        Assert.True(sound.muteBGM);
        _game.Press("ToggleMuteBgm");
        Assert.Equal((false, 0.1f, "10%"), (sound.muteBGM, sound.GetBGMVolume(), Music));
        // Muted by zero again, the sound must come back by the slider alone.
        slider.Set(0, notify: true);
        slider.Set(0.2f, notify: true);
        Assert.False(sound.muteBGM);
    }

    [Fact]
    public void A_popup_closes_by_its_cross_or_a_click_outside()
    {
        _game.Press("BtnClose");
        Assert.False(Ui.IsPopupShow());
        Ui.CreatePopup("UISettingPanel");
        _game.Press("TouchClose", at: new Vector2(20, 20));
        Assert.False(Ui.IsPopupShow());
    }
}
