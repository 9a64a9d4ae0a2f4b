/*
 * Checks animations frame by frame: tweens, bars, counters, the entrance of boxes, shades and the
 * resting renderer. The first tests read values from the components after a number of Steps. The
 * others run inside Window.Run with a graphics device, draw into a RenderTexture of 128 by 72 and
 * judge the pixel in its middle. They point the renderer at that texture and resize the screen to
 * match before the first picture is read.
 */
using Microsoft.Xna.Framework.Input;

namespace Wardens.Engine.Tests;

public sealed class MotionTests : UiTest
{
    /// <summary>
    /// The list comes from the enum itself, so a newly added Ease is tested without a change here.
    /// </summary>
    public static TheoryData<Ease> Eases => [.. Enum.GetValues<Ease>()];

    [Theory]
    [MemberData(nameof(Eases))]
    public void A_tween_ends_on_time_at_exactly_one(Ease ease)
    {
        var values = new List<float>();
        // The tween reports once when it starts and then once a frame. Half a second is 30 frames,
        // which gives 31 values, and the last has to be exactly 1.
        new Node("n").Add<Probe>().Run(Tween.Run(0.5f, ease, values.Add));
        Steps(29);
        var last = values[^1];
        Assert.NotEqual(1, last);
        Steps(5);
        Assert.Equal((31, 1), (values.Count, values[^1]));
        // These three leave the straight way between 0 and 1 or turn back on it, so their values
        // need not rise steadily.
        if (ease is not (Ease.Punch or Ease.InBack or Ease.OutBack)) Assert.Equal(values.Order(), values);
    }

    [Fact]
    public void A_bar_shows_the_loss_for_a_moment_and_does_not_animate_while_hidden()
    {
        var root = Show("""<Bar name="B" value="0.5"/>""");
        var bar = root.Find("B")!.Get<Bar>()!;
        float Fill() => bar.Fill!.AnchorMax.X;
        float Loss() => bar.Loss!.AnchorMax.X;
        Assert.Equal((0.5f, 0.5f), (Fill(), Loss()));
        bar.Value = 0.2f;
        Steps(12);
        // After 12 frames the fill has reached the new value, while the loss still marks the old
        // one. 30 frames later it has followed.
        Assert.Equal((0.2f, 0.5f), (Fill(), Loss()));
        Steps(30);
        Assert.Equal((0.2f, 0.2f), (Fill(), Loss()));
        bar.Value = 1;
        Steps(12);
        // A gain is animated too, and is still on its way from 0.2 to 1.
        Assert.InRange(Fill(), 0.6f, 0.95f);
        bar.Node.Active = false;
        bar.Value = 0.1f;
        bar.Node.Active = true;
        // No frame has passed since the bar was shown again, so the fill must have jumped to its
        // value.
        Assert.Equal(0.1f, Fill());
    }

    [Fact]
    public void A_counter_counts_to_its_value_even_in_a_paused_battle()
    {
        var text = Show("""<text name="N" with="Counter" number="1000"/>""").Find("N")!.Get<Text>()!;
        // The counter has to run on real time, since game time stands still at scale 0.
        App.Clock.Scale = 0;
        Assert.Equal("1,000", text.Value);
        text.Node.Get<Counter>()!.Number = 128_400;
        Steps(10);
        Assert.NotEqual("128,400", text.Value);
        Steps(20);
        Assert.Equal("128,400", text.Value);
    }

    [Fact]
    public void A_box_overshoots_a_little_when_it_opens()
    {
        var box = Show("""<image name="Box" size="400 300" with="Entrance"/>""").Find("Box")!;
        // Switching the box off and on starts the entrance afresh, and its first size can be read
        // before any step.
        box.Active = false;
        box.Active = true;
        var sizes = new List<float> { box.Scale.X };
        for (var i = 0; i < 12; i++)
        {
            Steps(1);
            sizes.Add(box.Scale.X);
        }
        Assert.Equal((0.92f, 1), (sizes[0], sizes[^1]));
        // The scale has to pass 1 on its way from 0.92, and is back at exactly 1 after 12 frames.
        Assert.InRange(sizes.Max(), 1.03f, 1.05f);
    }

    [Fact]
    public void A_closed_box_fades_out_but_takes_no_more_clicks() => Window.Run(device =>
    {
        var box = Show("""<image name="Box" size="400 300" with="Entrance"/>""").Find("Box")!;
        App.Renderer.Use(device, Path.Combine(Folder, "cache"));
        using var picture = App.Renderer.Target = new RenderTexture(device, 128, 72);
        App.Screen.Resize(128, 72);
        int Middle()
        {
            Steps(1);
            // Pixels lie row by row, so this is column 64 of row 36, the middle. Each call also
            // costs one frame, which adds to the Steps around it.
            return picture.Read()[128 * 36 + 64].G;
        }
        var ground = App.Renderer.Background.G;
        Steps(20);
        Assert.Equal(255, Middle());
        box.Active = false;
        // The box stops taking clicks at once, although it can still be seen fading in the
        // following frames.
        Assert.Null(App.Pointers.Hit(box.WorldPosition.AsVector2()));
        Steps(4);
        Assert.InRange(Middle(), ground + 30, 250);
        Steps(4);
        Assert.Equal(ground, Middle());
        box.Active = true;
        Steps(20);
        Assert.Equal((255, 1f), (Middle(), box.Scale.X));
        // In the dark there is nothing to be seen.
        App.Renderer.IsCovered = true;
        box.Active = false;
        // While the renderer is covered the fade is skipped, and the box is gone in the next
        // picture.
        Assert.Equal(ground, Middle());
        // A box that is hidden while it comes in stays hidden.
        box.Active = true;
        // The running entrance must not overwrite an opacity set from outside.
        box.Get<Veil>()!.Opacity = 0;
        Steps(20);
        Assert.Equal(ground, Middle());
    });

    [Theory]
    [InlineData(0)]
    [InlineData(2)]
    public void A_box_opens_only_when_its_pictures_are_ready(float border) => Window.Run(device =>
    {
        var box = Show("""<button name="Box" size="400 300" with="Entrance" active="false"/>""").Find("Box")!;
        App.Renderer.Use(device, Path.Combine(Folder, "cache"));
        using var picture = App.Renderer.Target = new RenderTexture(device, 128, 72);
        App.Screen.Resize(128, 72);
        var clicks = 0;
        box.Get<Button>()!.Clicked += () => clicks++;
        Steps(2);
        // Hold keeps the old picture on screen while the new sprite is prepared. The box is active
        // meanwhile, but its entrance has not begun, so its scale is still 1.
        App.Renderer.Hold();
        box.Active = true;
        box.Add<Image>().Sprite = Sprite.FromSvg("late", """<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 8 8"><rect width="8" height="8"/></svg>""",
            new Borders(border, border, border, border));
        Steps(1);
        Assert.Equal((true, false, 1f), (App.Renderer.IsHeld, App.Renderer.IsWhole, box.Scale.X));
        App.Input.PressKey(Keys.Enter);
        Press(Center(box));
        // The picture is whole by now but not yet shown, so a key pressed in this frame is
        // withheld from the game.
        Assert.Equal((true, true, false), (App.Renderer.IsHeld, App.Renderer.IsWhole, App.Input.WasKeyPressed(Keys.Enter)));
        App.Input.ReleaseKey(Keys.Enter);
        Release();
        // The hold ends here and the entrance starts at 0.92. The press began before the box could
        // be seen, so it is no click.
        Assert.Equal((false, 0.92f, 0), (App.Renderer.IsHeld, box.Scale.X, clicks));
        // This click was already on its way when the box appeared.
        Click(box);
        Assert.Equal(0, clicks);
        App.Input.PressKey(Keys.Enter);
        Press(Center(box));
        Assert.True(App.Input.WasKeyPressed(Keys.Enter));
        Release();
        Assert.Equal(1, clicks);
        // The wait has a limit.
        var seen = 0;
        // The hold is renewed in each frame, yet one picture out of 70 must get through, so
        // renewing cannot freeze the screen for good.
        for (var frame = 0; frame < 70; frame++)
        {
            App.Renderer.Hold();
            Steps(1);
            if (!App.Renderer.IsHeld) seen++;
        }
        Assert.Equal(1, seen);
    });

    [Fact]
    public void Several_boxes_darken_the_world_only_once() => Window.Run(device =>
    {
        var root = Show("""
            <node><image/>
              <image name="First" color="#000000 80%" with="Shade" active="false"/>
              <image name="Second" color="#000000 60%" with="Shade" active="false"/>
            </node>
            """);
        Node first = root.Find("First")!, second = root.Find("Second")!;
        App.Renderer.Use(device, Path.Combine(Folder, "cache"));
        using var picture = App.Renderer.Target = new RenderTexture(device, 128, 72);
        App.Screen.Resize(128, 72);
        int Light(int frames)
        {
            Steps(frames);
            return picture.Read()[128 * 36 + 64].G;
        }
        Assert.Equal(255, Light(2));
        first.Active = true;
        Assert.InRange(Light(5), 60, 200);
        // Black at 80% leaves a fifth of the white: 255 × 0.2 = 51.
        Assert.InRange(Light(20), 50, 52);
        second.Active = true;
        // Drawn on top of each other the two would leave 51 × 0.4, about 20. The light stays at
        // 51, so only the stronger shade counts.
        for (var frame = 0; frame < 15; frame++) Assert.InRange(Light(1), 50, 52);
        second.Active = false;
        first.Active = false;
        Assert.InRange(Light(4), 50, 52);
        // The first box returns while the shade is still there, so changing from one box to
        // another must not flicker.
        first.Active = true;
        for (var frame = 0; frame < 15; frame++) Assert.InRange(Light(1), 50, 52);
        first.Active = false;
        Assert.Equal(255, Light(20));
    });

    [Fact]
    public void A_resting_renderer_keeps_showing_a_softened_last_picture() => Window.Run(device =>
    {
        App.Renderer.Use(device, Path.Combine(Folder, "cache"));
        using var picture = App.Renderer.Target = new RenderTexture(device, 128, 72);
        App.Screen.Resize(128, 72);
        new Node("Camera").Add<Camera>();
        var sun = new Node("Sun");
        sun.Add<Rect>().Size = new Vector2(1280, 720);
        sun.Add<Image>().Color = new Microsoft.Xna.Framework.Color(200, 0, 0);
        int Red()
        {
            Steps(1);
            return picture.Read()[128 * 36 + 64].R;
        }
        Assert.Equal(200, Red());
        App.Renderer.Resting = true;
        Assert.InRange(Red(), 195, 200);
        // The sun is gone from the scene, so red can now only come from the picture that was kept.
        sun.Active = false;
        // It grows soft over some frames.
        for (var frame = 0; frame < 10; frame++) Assert.InRange(Red(), 195, 200);
        App.Renderer.Resting = false;
        // Once the rest is over the scene is drawn again, and without the sun only the background
        // is left.
        Assert.Equal(App.Renderer.Background.R, Red());
    });
}
