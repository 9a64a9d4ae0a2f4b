/*
 * Draws small scenes into a 1280 by 720 texture and compares single pixels with the expected
 * colours. See sets up the renderer, the texture and a camera, then hands the test a function that
 * runs one step and reads one pixel, so each call of it also advances the scene by a frame. Square
 * makes the usual subject, a plain picture that reaches 20 units to each side of its node.
 */
using Color = Microsoft.Xna.Framework.Color;

namespace Wardens.Engine.Tests;

public sealed class DrawableTests : EngineTest
{
    /// <summary>Gives the colour at a place of the world after a frame, whose middle is (0, 0).</summary>
    void See(Action<Func<int, int, Color>> look) => Window.Run(device =>
    {
        App.Renderer.Use(device, Path.Combine(Folder, "cache"));
        App.Screen.Resize(1280, 720);
        using var picture = App.Renderer.Target = new RenderTexture(device, 1280, 720);
        new Node("Camera").Add<Camera>();
        look((x, y) =>
        {
            Steps(1);
            // World y points up while rows count down from the top, so at(0, -23) reads row 383
            // and column 640.
            return picture.Read()[(360 - y) * 1280 + 640 + x];
        });
    });

    static Image Square(string name, Color color)
    {
        var node = new Node(name);
        node.Add<Rect>().Size = new Vector2(40);
        var image = node.Add<Image>();
        image.Color = color;
        return image;
    }

    [Fact]
    public void An_outline_surrounds_a_picture_without_covering_it() => See(at =>
    {
        var square = Square("square", Color.Red);
        (square.Outline, square.OutlineColor) = (6, Color.Yellow);
        // The square ends at 20 and the outline at 26, so 23 is inside the outline and 30 beyond
        // it.
        Assert.Equal([Color.Red, Color.Yellow, Color.Yellow, App.Renderer.Background], [at(0, 0), at(23, 0), at(0, -23), at(30, 0)]);
    });

    [Fact]
    public void A_world_clip_cuts_a_rotated_picture() => See(at =>
    {
        var square = Square("square", Color.Red);
        square.Node.Angle = 45;
        square.Clip = new(new(-10, -50), new(50, 50));
        Square("beside", Color.Yellow).Node.Position = new(-100, 0, 0);
        // Turned by 45 degrees, the square reaches about 28 to each side. The point at -15 is
        // therefore cut off by the left edge of the clip at -10, and the second square shows that
        // the clip applies to its own picture only.
        Assert.Equal([App.Renderer.Background, Color.Red, Color.Red, Color.Yellow], [at(-15, 0), at(-5, 0), at(20, 0), at(-100, 0)]);
    });

    sealed class Broken : Drawable
    {
        protected override void Draw(Painter painter, in Matrix3x2 at, in Look look) => throw new InvalidOperationException("broken");
    }

    [Fact]
    public void A_drawable_that_throws_is_reported_once_and_hides_no_other() => See(at =>
    {
        new Node("bad").Add<Broken>();
        Square("good", Color.Red);
        Assert.Equal([Color.Red, Color.Red], [at(0, 0), at(5, 5)]);
        // The two reads above drew two frames, and Broken throws in each of them, yet one report
        // is expected.
        Assert.Contains("Broken on bad", Assert.Single(Errors));
    });

    [Fact]
    public void Equal_draw_orders_keep_the_newer_drawable_in_front_from_its_first_frame() => See(at =>
    {
        Square("behind", Color.Red).Node.DrawOrder = 7;
        Square("low", Color.Green).Node.DrawOrder = 3;
        var maker = new Node("maker").Add<Probe>();
        Steps(1);
        // The new square is made in the middle of a step, after the others have already been
        // through one. The first read must show it in front, so its place cannot depend on a later
        // sort.
        maker.OnUpdate = () =>
        {
            // Cleared first, so that later frames do not make more squares.
            maker.OnUpdate = null;
            Square("front", Color.Blue).Node.DrawOrder = 7;
        };
        for (var frame = 0; frame < 20; frame++) Assert.Equal(Color.Blue, at(0, 0));
    });
}
