namespace Wardens.Game.Tests;

public sealed class ScriptTests : GameTest
{
    [Fact]
    public void Scripts_motions_and_tables_ask_one_another_for_nothing_that_is_not_there()
    {
        Assert.Equal([], Game.Lines);
        Assert.Equal([], ScriptCheck.Run());
    }
}
