namespace Wardens.Desktop.Tests;

/// <summary>The sides of something in a window, in pixels from its top left.</summary>
readonly record struct Place(int Left, int Top, int Right, int Bottom)
{
    public int X => (Left + Right) / 2;

    public int Y => (Top + Bottom) / 2;
}

/// <summary>Shows the game's screens without a window, and tells where something stands in them. Its game begins when it is first asked, and serves all tests.</summary>
public sealed class Layouts : IDisposable
{
    FileStream? _folder;
    App? _app;

    /// <summary>Finds something by its screen and its own name, such as "UIPolicy/BtnStart", in a window of some size.</summary>
    internal Place Find(string name, int width, int height)
    {
        var app = _app ??= Begin();
        var (screen, part) = (name[..name.IndexOf('/')], name[(name.IndexOf('/') + 1)..]);
        app.Screen.Resize(width, height);
        if (app.Scene.Find(screen) is null) Open(screen);
        // A screen that has just opened is still growing.
        var grown = app.Clock.RealNow + 1;
        app.Run(() => app.Clock.RealNow > grown);
        var rect = app.Scene.Find(screen)?.Find(part)?.Rect ?? throw new ArgumentException($"there is no '{name}'");
        var (low, high) = (ToPixels(rect.FromLocal(rect.Local.Min)), ToPixels(rect.FromLocal(rect.Local.Max)));
        return new((int)low.X, (int)high.Y, (int)high.X, (int)low.Y);

        Vector2 ToPixels(Vector2 place) => new Vector2(place.X, app.Screen.Size.Y - place.Y) * app.Screen.Scale;
    }

    public void Dispose()
    {
        _app?.Dispose();
        _folder?.Dispose();
    }

    App Begin()
    {
        _folder = Shot.ClaimFolder(out var data);
        return Shot.Show("LobbyScene", [], data) ?? throw new InvalidOperationException("the log says why there is no game");
    }

    static void Open(string screen)
    {
        // An evening brings a single reward, where the showcase has many.
        if (screen == "UIPopupReward") Ui.ShowRewardUI([new(znE_GOODS_TYPE.Gold, 500)]);
        else Assert.True(Showcase.Show(screen), $"there is no screen '{screen}'");
    }
}
