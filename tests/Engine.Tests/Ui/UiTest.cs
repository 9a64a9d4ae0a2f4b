/*
 * Base for tests that work controls through simulated input. Show builds a layout, and the pointer
 * and key helpers then feed App.Input and run steps, because controls react to input during a
 * step. Press leaves the button down until Release, so a test can drag or wait in between.
 */
using Microsoft.Xna.Framework.Input;

namespace Wardens.Engine.Tests;

/// <summary>A test that lays out controls and uses them as a player does.</summary>
public abstract class UiTest : EngineTest
{
    static readonly string Content = FindContent();

    protected UiTest() : base(Content) { }

    /// <summary>Shows a layout on the whole screen and lets it settle.</summary>
    protected Node Show(string layout)
    {
        var reader = new LayoutReader(App.Assets, App.Assets.LoadNow<Theme>("theme")!);
        // The wrapping node lets a layout hold several elements side by side; it is also the node
        // returned.
        var root = reader.Read("Test", "Test.xml", $"<node with=\"UiRoot\">{layout}</node>")!.Clone();
        Steps(2);
        Assert.Empty(Errors);
        return root;
    }

    protected static Vector2 Center(Node node) => node.Rect!.FromLocal(node.Rect.Local.Center);

    protected void Click(Node node)
    {
        Press(Center(node));
        Release();
    }

    protected void Press(Vector2 at)
    {
        App.Input.Move(at);
        App.Input.Press();
        Steps(1);
    }

    protected void Release()
    {
        App.Input.Release();
        Steps(1);
    }

    protected void DragTo(Vector2 to, int steps = 4)
    {
        var from = App.Input.Position;
        for (var i = 1; i <= steps; i++)
        {
            // The last move lands on the target itself: from 300 to 400 the pointer passes 325,
            // 350 and 375.
            App.Input.Move(Vector2.Lerp(from, to, i / (float)steps));
            Steps(1);
        }
    }

    protected void Strike(params ReadOnlySpan<Keys> keys)
    {
        // Keys go down in the order given, so modifiers come first.
        foreach (var key in keys) App.Input.PressKey(key);
        Steps(1);
        foreach (var key in keys) App.Input.ReleaseKey(key);
        Steps(1);
    }

    static string FindContent()
    {
        // Climbs from the build folder to the nearest folder that holds "content"; the tests must
        // run somewhere below it.
        var folder = new DirectoryInfo(AppContext.BaseDirectory);
        while (!Directory.Exists(Path.Combine(folder.FullName, "content"))) folder = folder.Parent!;
        return Path.Combine(folder.FullName, "content");
    }
}
