/*
 * Clicks the button of one blessing five times in a row, then checks that it has risen by one
 * level, that its neighbour has not moved and that a single account buff is listed.
 */
namespace Wardens.Game.Tests;

/// <summary>The blessings of the camp fire, and the total of all lasting buffs.</summary>
public sealed class BlessingTests : GameTest
{
    [Fact]
    public void Repeated_clicks_raise_a_blessing_once()
    {
        Game.SignedIn().Named();
        (Player.isAdRemove, Player.addBuffInfo) = (true, new());
        Ui.CreatePopup("UIAccountBuffInfoUI");
        Game.Await("BuffList");
        // There is no wait between the clicks; the pause after them lets the answer arrive.
        for (var i = 0; i < 5; i++) Game.Press("Buff1/BtnActive");
        Game.Wait(0.5);
        Assert.Equal((1, 0), (Player.GetAccountBuff(1)!.level, Player.GetAccountBuff(1)!.count));
        Assert.Equal(0, Player.GetAccountBuff(2)!.level);
        Assert.Single(Player.addBuffInfo.GetBuffList(znAddBuffType.Account));
        Assert.Contains(znUIAddBuffPopup.GetTotals(), total => total > 0);
    }
}
