namespace Wardens.Game.Tests;

/// <summary>The blessings of the camp fire, and the sum of all that helps for good.</summary>
public sealed class BlessingTests : GameTest
{
    [Fact]
    public void A_storm_of_clicks_raises_a_blessing_once_and_it_helps_from_then_on()
    {
        Game.SignedIn().Named();
        (Player.isAdRemove, Player.addBuffInfo) = (true, new());
        Ui.CreatePopup("UIAccountBuffInfoUI");
        Game.Await("BuffList");
        for (var i = 0; i < 5; i++) Game.Press("Buff1/BtnActive");
        Game.Wait(0.5);
        Assert.Equal((1, 0), (Player.GetAccountBuff(1)!.level, Player.GetAccountBuff(1)!.count));
        Assert.Equal(0, Player.GetAccountBuff(2)!.level);
        Assert.Single(Player.addBuffInfo.GetBuffList(znAddBuffType.Account));
        Assert.Contains(znUIAddBuffPopup.GetTotals(), total => total > 0);
    }
}
