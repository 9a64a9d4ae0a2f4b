/*
 * Checks how pictures get from SVG text to the screen: parsing and its error messages, the border
 * table, drawing through a Painter, the picture cache on disk and the packing of a texture page.
 * Tests that expect messages listen to Log.Written only around the call and keep just the lines
 * that start with their own file. The drawing test runs on the window's thread and gives the
 * painter a Frames as its main context, so finished pictures arrive only when the test calls
 * Deliver. It can thus compare what a frame shows before and after an arrival.
 */
using Color = Microsoft.Xna.Framework.Color;

namespace Wardens.Engine.Tests;

public class SpriteTests
{
    const string Red = """<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 24 16"><rect width="24" height="16" fill="#F00"/></svg>""";

    /// <summary>Keeps what other threads hand over until the frame asks for it.</summary>
    sealed class Frames : SynchronizationContext
    {
        /// <summary>
        /// Filled by other threads, so it is touched only under its own lock.
        /// </summary>
        readonly Queue<Action> _waiting = new();
        int _running;

        public override void Post(SendOrPostCallback call, object? state)
        {
            // The call is only queued here and runs later, on the thread that calls Deliver.
            lock (_waiting) _waiting.Enqueue(() => call(state));
        }

        public override void OperationStarted() => Interlocked.Increment(ref _running);

        public override void OperationCompleted() => Interlocked.Decrement(ref _running);

        /// <summary>Lets all running work arrive; returns how many pictures there were.</summary>
        public int Deliver()
        {
            var count = 0;
            // There is no time limit, so each OperationStarted needs its OperationCompleted or
            // this wait never ends.
            SpinWait.SpinUntil(() =>
            {
                // Read before the queue is emptied: work that posts its result and then completes
                // has it in the queue once zero is seen. A zero read after the loop could miss a
                // picture posted in between.
                var idle = _running == 0;
                while (true)
                {
                    Action? next;
                    lock (_waiting)
                        if (!_waiting.TryDequeue(out next)) break;
                    // Runs outside the lock, so other threads can go on posting meanwhile.
                    next();
                    count++;
                }
                return idle;
            });
            return count;
        }
    }

    [Theory]
    [InlineData("<svg viewBox='0 0 4 4'>\n<g>\n</svg>", 3, "")]
    [InlineData("<html/>", 1, "expected <svg>, found <html>")]
    [InlineData("<svg/>", 1, "expected a viewBox of four numbers, found none")]
    [InlineData("<svg viewBox='0 0 4 4'>\n<path d='M 0 0 L zz'/></svg>", 2, "expected path commands in d, found \"M 0 0 L zz\"")]
    [InlineData("<svg viewBox='0 0 4 4'>\n<rect width='4O'/></svg>", 2, "expected a number in width, found \"4O\"")]
    [InlineData("<svg viewBox='0 0 4 4'>\n\n<rect fill='url(#glow)'/></svg>", 3, "expected something with an id that is used, found none called \"glow\"")]
    public void A_broken_svg_is_reported_with_its_line(string svg, int line, string fault)
    {
        List<string> errors = [];
        Log.Written += Hear;
        var sprite = Sprite.FromSvg("torch", svg, file: "art/torch.svg");
        Log.Written -= Hear;
        Assert.Same(Sprite.Missing, sprite);
        Assert.StartsWith($"art/torch.svg({line}): {fault}", Assert.Single(errors));

        void Hear(LogLine heard)
        {
            if (heard.Text.StartsWith("art/torch.svg")) errors.Add(heard.Text);
        }
    }

    [Fact]
    public void Borders_are_read_from_a_table_and_faulty_rows_reported()
    {
        var file = Path.GetTempFileName();
        File.WriteAllLines(file, ["part\tleft\ttop\tright\tbottom", "panel\t20\t21\t22\t23", "row\t16\t-", "tab\t1.5\t0\t1.5\t0", ""]);
        List<string> errors = [];
        Log.Written += Hear;
        var borders = Borders.Read(file);
        Log.Written -= Hear;
        File.Delete(file);
        Assert.Equal(new() { ["panel"] = new(20, 21, 22, 23), ["tab"] = new(1.5f, 0, 1.5f, 0) }, borders);
        Assert.Equal([$"{file}(3): expected a name and four widths with tabs between them"], errors);

        void Hear(LogLine heard)
        {
            if (heard.Text.StartsWith(file)) errors.Add(heard.Text);
        }
    }

    [Fact]
    public void A_sprite_is_drawn_anew_when_the_window_scale_changes() => Window.Run(device =>
    {
        var frames = new Frames();
        using var painter = new Painter(device, main: frames);
        var sprite = Sprite.FromSvg("red", Red);
        Assert.Equal(new Vector2(24, 16), sprite.Size);
        // The picture is still being made or waits in the queue, so the first frame shows the bare
        // background.
        Assert.Equal(Color.Black, Frame());
        Assert.Equal(1, frames.Deliver());
        Assert.Equal(Color.Red, Frame());
        Assert.Equal(0, frames.Deliver());

        painter.Scale = 2;
        // At the new scale the old picture stays in use until the sharper one is delivered, and 60
        // frames ask for it just once.
        for (var i = 0; i < 60; i++) Assert.Equal(Color.Red, Frame());
        Assert.Equal(1, frames.Deliver());
        Assert.Equal(new Vector2(48, 32), sprite.Patches[0].Pixels);

        painter.Release(sprite);
        Assert.Empty(sprite.Patches);
        // With now set the picture is there without a Deliver, so the next frame is red at once.
        Assert.True(painter.Prepare(sprite, sprite.Size, now: true));
        Assert.Equal(Color.Red, Frame());

        Color Frame()
        {
            using var target = new RenderTexture(device, 48, 32);
            // The view shrinks as the scale grows: at scale 2 it is 24 by 16 units on the same 48
            // by 32 pixels, which the sprite fills.
            painter.Begin(Painter.ViewOf(new Vector2(48, 32) / painter.Scale, new Vector2(48, 32)), target, Color.Black);
            painter.Draw(sprite, Matrix3x2.Identity, sprite.Size);
            painter.End();
            // Of 1536 pixels this is number 1488 counted from 0, the first of the last row.
            return target.Read()[^48];
        }
    });

    [Fact]
    public void Damaged_pictures_in_the_cache_are_ignored()
    {
        var folder = Directory.CreateTempSubdirectory("art");
        try
        {
            var cache = new ArtCache(folder.FullName);
            var pixels = new SvgArt(Red).Pixels(24, 16);
            cache.Write("0123", 24, 16, pixels);
            Assert.Equal(pixels, cache.Read("0123", 24, 16));
            Assert.Null(cache.Read("0123", 25, 16));
            var file = Assert.Single(folder.GetFiles("*", SearchOption.AllDirectories)).FullName;
            var bytes = File.ReadAllBytes(file);
            // Cut to half, last byte changed, and empty. The second keeps its length, so comparing
            // lengths alone would not find it.
            foreach (var damage in new[] { bytes[..(bytes.Length / 2)], [.. bytes[..^1], (byte)(bytes[^1] + 1)], [] })
            {
                File.WriteAllBytes(file, damage);
                Assert.Null(cache.Read("0123", 24, 16));
            }
        }
        finally
        {
            folder.Delete(recursive: true);
        }
    }

    [Fact]
    public void Places_on_a_texture_page_never_overlap_and_can_be_reused()
    {
        var shelves = new Shelves(256);
        // A fixed seed repeats the same sequence, so a failure can be reproduced.
        var random = new Random(3);
        List<(int X, int Y, int Width, int Height)> taken = [];
        for (var i = 0; i < 3000; i++)
        {
            if (taken.Count > 0 && random.Next(2) == 0)
            {
                var at = random.Next(taken.Count);
                shelves.Free(taken[at].X, taken[at].Y, taken[at].Width);
                taken.RemoveAt(at);
            }
            int width = random.Next(1, 90), height = random.Next(1, 90);
            // Null means the page has no room for this size; a later round may have freed some.
            if (shelves.Take(width, height) is not var (x, y)) continue;
            Assert.InRange(x, 0, 256 - width);
            Assert.InRange(y, 0, 256 - height);
            // Touching edges are no overlap: a place from 0 with width 10 and one from 10 may
            // stand side by side.
            Assert.DoesNotContain(taken, other => x < other.X + other.Width && other.X < x + width && y < other.Y + other.Height && other.Y < y + height);
            taken.Add((x, y, width, height));
        }
        foreach (var (x, y, width, _) in taken) shelves.Free(x, y, width);
        // Only an empty page holds 256 by 256, so freed places must join up again.
        Assert.Equal((0, 0), shelves.Take(256, 256));
    }
}
