namespace Wardens.Game.Tests;

/// <summary>A test about a player who has just signed in for the first time.</summary>
public abstract class SignedInTest : GameTest
{
    protected SignedInTest() => Game.SignedIn();
}
