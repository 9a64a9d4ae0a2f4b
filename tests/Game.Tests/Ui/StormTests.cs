namespace Wardens.Game.Tests;

/// <summary>Somebody who presses everything, quickly and without reading.</summary>
public sealed class StormTests : SignedInTest
{
    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    [InlineData(3)]
    public void A_minute_of_wild_clicks_leaves_a_game_that_answers(int seed)
    {
        Give(znE_GOODS_TYPE.Gold, 100_000);
        Game.Named();
        var random = new Random(seed);
        var pressed = new List<string>();
        for (var end = Game.App.Clock.RealNow + 60; Game.App.Clock.RealNow < end && !Game.App.Ending;)
        {
            var buttons = Game.App.Scene.Roots.SelectMany(root => root.GetAll<Button>()).Where(button => button.ActiveInTree && button.Node.Name is not ("BtnQuitGame" or "BtnLogout" or "BtnDelete")).ToArray();
            if (buttons.Length == 0)
            {
                Game.App.Step();
                continue;
            }
            var button = buttons[random.Next(buttons.Length)];
            pressed.Add(button.Node.Path);
            var spot = Vector2.Transform(button.Node.Rect!.Local.Center, button.Node.Flat);
            Game.App.Input.Move(spot);
            Game.App.Input.Press();
            if (random.Next(4) == 0) Game.App.Step();
            Game.App.Input.Release();
            for (var frames = random.Next(1, 12); frames > 0; frames--) Game.App.Step();
        }
        Assert.Equal("LobbyScene", Game.App.Scene.Name);
        Assert.True(Game.Lines.Count == 0, string.Join('\n', Game.Lines.Distinct().Take(8)) + "\n\nafter\n" + string.Join('\n', pressed.TakeLast(12)));
    }
}
