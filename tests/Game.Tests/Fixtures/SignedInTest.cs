namespace Wardens.Game.Tests;

/// <summary>A test about a player who has just signed in for the first time.</summary>
public abstract class SignedInTest : GameTest
{
    /// <param name="days">How much later than other games this one is played.</param>
    protected SignedInTest(double days = 0) : base(days) => Game.SignedIn();
}
