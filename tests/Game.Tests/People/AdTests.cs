using Wardens.Services;

namespace Wardens.Game.Tests;

/// <summary>What a player gets for an advertisement, and when.</summary>
public sealed class AdTests : GameTest
{
    static int Level => Player.GetAccountBuff(1)!.level;

    [Fact]
    public void Only_a_neighbour_who_was_heard_out_pays()
    {
        Game.SignedIn().Named();
        Player.isAdRemove = false;
        Ui.CreatePopup("UIAccountBuffInfoUI");
        Game.Await("BuffList/BtnActive");
        // Time that stands still in the game goes on for him.
        Game.App.Clock.Scale = 0;
        Ask();
        Game.Press("BtnLeave");
        Ask();
        Game.Back();
        Ask();
        // The scene ends behind it, and with it the card.
        znSceneLoader.LoadLobbyScene();
        Game.Wait(1);
        Assert.Equal(0, Level);
        Ui.CreatePopup("UIAccountBuffInfoUI");
        Game.Await("BuffList/BtnActive");
        Ask();
        // A second request meanwhile is ignored.
        var second = false;
        znADViewPacket.Request(() => second = true);
        Game.Wait(4.8);
        Assert.Equal(0, Level);
        Game.Wait(0.5);
        Assert.Equal(1, Level);
        Assert.Null(Game.App.Scene.Find("UIAdCard"));
        Assert.False(second);
    }

    [Fact]
    public void When_nobody_has_anything_to_sell_the_player_is_told_and_gets_it_all_the_same()
    {
        Game.SignedIn().Named();
        Player.isAdRemove = false;
        Ui.CreatePopup("UIAccountBuffInfoUI");
        Game.Await("BuffList/BtnActive");
        ((CardAds)Game.Services.Ads).Conduct.Refusal = "No ad";
        Game.Press("BuffList/BtnActive");
        Assert.Equal((znGameText.GetText("GT_RetryADShow"), 0), (Game.Box, Level));
        Game.Press("BTN_OK");
        Game.Wait(0.2);
        Assert.Equal(1, Level);
    }

    [Fact]
    public void The_day_may_end_behind_a_neighbour()
    {
        Game.SignedIn().Named();
        Player.isAdRemove = false;
        var now = Game.App.Time.GetUtcNow();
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
