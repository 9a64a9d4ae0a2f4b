/*
 * Checks when an ad pays its reward: after it has run to its end, after a refusal that the player
 * has confirmed, and when midnight falls into it. The reward is read as the level of account buff
 * 1. Ask starts an ad and returns while its card is still open, so each test decides how the ad
 * ends.
 */
using Wardens.Services;

namespace Wardens.Game.Tests;

/// <summary>Rewards for ads.</summary>
public sealed class AdTests : GameTest
{
    static int Level => Player.GetAccountBuff(1)!.level;

    [Fact]
    public void Only_an_ad_watched_to_its_end_pays()
    {
        Game.SignedIn().Named();
        Player.isAdRemove = false;
        Ui.CreatePopup("UIAccountBuffInfoUI");
        Game.Await("BuffList/BtnActive");
        // The ad runs on while game time is stopped.
        Game.App.Clock.Scale = 0;
        Ask();
        Game.Press("BtnLeave");
        Ask();
        Game.Back();
        Ask();
        // A scene change closes the ad.
        znSceneLoader.LoadLobbyScene();
        Game.Wait(1);
        Assert.Equal(0, Level);
        Ui.CreatePopup("UIAccountBuffInfoUI");
        Game.Await("BuffList/BtnActive");
        Ask();
        // A second request meanwhile is ignored.
        var second = false;
        // The callback would set the flag, so a flag that stays false shows that the request was
        // dropped and not queued.
        znADViewPacket.Request(() => second = true);
        // The ad pays between 4.8 and 5.3 seconds: nothing yet after the first wait, level 1 after
        // the second.
        Game.Wait(4.8);
        Assert.Equal(0, Level);
        Game.Wait(0.5);
        Assert.Equal(1, Level);
        Assert.Null(Game.App.Scene.Find("UIAdCard"));
        Assert.False(second);
    }

    [Fact]
    public void Without_an_ad_the_player_is_told_and_gets_the_reward_anyway()
    {
        Game.SignedIn().Named();
        Player.isAdRemove = false;
        Ui.CreatePopup("UIAccountBuffInfoUI");
        Game.Await("BuffList/BtnActive");
        ((CardAds)Game.Services.Ads).Conduct.Refusal = "No ad";
        // Ask would wait for an ad card, which does not come after a refusal.
        Game.Press("BuffList/BtnActive");
        Assert.Equal((znGameText.GetText("GT_RetryADShow"), 0), (Game.Box, Level));
        Game.Press("BTN_OK");
        Game.Wait(0.2);
        Assert.Equal(1, Level);
    }

    [Fact]
    public void A_new_day_during_an_ad_resets_the_button_correctly()
    {
        Game.SignedIn().Named();
        Player.isAdRemove = false;
        var now = Game.App.Time.GetUtcNow();
        // Stops three seconds before midnight: at 20:00 the step is 14,400 - 3 = 14,397 seconds.
        // The ad then starts on one day and ends on the next.
        Game.App.Step((now.Date.AddDays(1) - now.DateTime).TotalSeconds - 3);
        Ui.AllClosePopup();
        Ui.CreatePopup("UIAccountBuffInfoUI");
        Game.Await("BuffList/BtnActive");
        Ask();
        Game.Wait(5.5);
        Assert.Equal((1, 0), (Level, Player.GetAccountBuff(1)!.count));
        // The server looks at the clock once a minute; then the button can be pressed again, without being opened anew.
        Game.WaitMinute();
        Ask();
    }

    void Ask()
    {
        Game.Press("BuffList/BtnActive");
        Game.Await("UIAdCard");
    }
}
