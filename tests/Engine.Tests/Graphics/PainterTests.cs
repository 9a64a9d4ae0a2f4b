/*
 * Draws with a Painter into a texture, reads the pixels back and compares colours at chosen
 * places. Most tests go through Draw, which sets up a scene of 40 x 40 units and returns a
 * function that looks up a place; the others keep their own painter because they compare several
 * frames or blur the result. Window.Run supplies the graphics device, and the last test does
 * without one.
 */
using Microsoft.Xna.Framework.Graphics;
using Color = Microsoft.Xna.Framework.Color;

namespace Wardens.Engine.Tests;

public class PainterTests
{
    const string Svg = """<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 {0} {0}">{1}</svg>""";

    static Sprite Picture(string content, int size = 20, Borders borders = default) =>
        Sprite.FromSvg("test", string.Format(Svg, size, content), borders);

    /// <summary>
    /// In SVG y runs down, so red is the upper half. In the painter's view y runs up, and red must
    /// still be on top.
    /// </summary>
    static readonly Sprite RedOverBlue = Picture("""<rect width="20" height="10" fill="#F00"/><rect y="10" width="20" height="10" fill="#00F"/>""");
    static readonly Sprite Orange = Picture("""<rect width="20" height="20" fill="#F80"/>""");

    /// <summary>Draws on black, 40 x 40 units, and gives the colour at a place, y up.</summary>
    static Func<int, int, Color> Draw(GraphicsDevice device, Action<Painter> drawing, float scale = 1)
    {
        using var painter = new Painter(device) { Scale = scale };
        var size = (int)(40 * scale);
        using var target = new RenderTexture(device, size, size);
        painter.Begin(Painter.ViewOf(new Vector2(40), new Vector2(size)), target, Color.Black);
        drawing(painter);
        painter.End();
        var pixels = target.Read();
        // Rows are stored from the top, so y is turned over, and half a unit is added to hit the
        // middle of the place. At scale 1.5 the place y = 8 gives 8.5 * 1.5 = 12.75, so row 12
        // from below, which is row 47 of 60.
        return (x, y) => pixels[(size - 1 - (int)((y + 0.5f) * scale)) * size + (int)((x + 0.5f) * scale)];
    }

    static Matrix3x2 At(float x, float y) => Matrix3x2.CreateTranslation(x, y);

    [Theory]
    [InlineData(1)]
    [InlineData(1.5f)]
    public void Pictures_are_drawn_at_their_place_with_y_up(float scale) => Window.Run(device =>
    {
        var at = Draw(device, painter => painter.Draw(RedOverBlue, At(10, 4), new Vector2(20)), scale);
        // The picture covers x 10 to 30 and y 4 to 24, so its halves meet at 14.
        Assert.Equal([Color.Red, Color.Blue, Color.Black, Color.Black], [at(20, 20), at(20, 8), at(20, 30), at(5, 10)]);
    });

    [Fact]
    public void Looks_tint_fade_and_flash_a_picture() => Window.Run(device =>
    {
        Look[] looks =
        [
            default, new Color(255, 0, 0), default(Look).Faded(0.5f), new Look { Grey = 1 }, new Look { Flash = Color.Blue, FlashAmount = 1 },
            new Look { Dissolve = 1 }, new Look { Additive = 1 },
        ];
        // The ground is (0, 0, 200), so see-through looks can be told apart. Half faded, (255,
        // 136, 0) gives (128, 68, 100); fully dissolved, only the ground is left; additive, both
        // sum to (255, 136, 200). Grey is the brightness .299 * 255 + .587 * 136 = 156.
        Color[] expected =
        [
            new(255, 136, 0), new(255, 0, 0), new(128, 68, 100), new(156, 156, 156), new(0, 0, 255),
            new(0, 0, 200), new(255, 136, 200),
        ];
        var at = Draw(device, painter =>
        {
            painter.DrawRectangle(Matrix3x2.Identity, new Vector2(40), new Color(0, 0, 200));
            for (var i = 0; i < looks.Length; i++) painter.Draw(Orange, At(i * 5, 0), new Vector2(5), looks[i]);
            // Nothing may have been sent to the device yet: the rectangle and all the looks must
            // fit into one waiting batch.
            Assert.Equal(0, painter.Batches);
        });
        for (var i = 0; i < looks.Length; i++)
        {
            var found = at(i * 5 + 2, 2);
            // Rounding may cost a little, so the three channels together may differ by up to 5.
            Assert.True(Math.Abs(found.R - expected[i].R) + Math.Abs(found.G - expected[i].G) + Math.Abs(found.B - expected[i].B) < 6, $"{looks[i]}: {found}");
        }
    });

    // Which of the four corners show: bottom left, bottom right, top left, top right.
    public static TheoryData<Fill, string> Fills => new()
    {
        { default, "1111" }, { Fill.FromLeft(0.5f), "1010" }, { Fill.FromRight(0.5f), "0101" }, { Fill.FromBottom(0.5f), "1100" },
        { Fill.FromTop(0.5f), "0011" }, { Fill.Clockwise(0.25f), "0001" }, { Fill.Clockwise(0.5f), "0101" }, { Fill.Clockwise(0.75f), "1101" },
        { Fill.CounterClockwise(0.25f), "0010" }, { Fill.CounterClockwise(0.75f), "1110" }, { Fill.FromLeft(0), "0000" }, { Fill.Clockwise(1), "1111" },
    };

    [Theory]
    [MemberData(nameof(Fills))]
    public void A_fill_shows_its_part_of_a_picture(Fill fill, string corners) => Window.Run(device =>
    {
        // The borders split this picture into parts, and a fill must cut across them just as it
        // cuts the plain picture below.
        var sliced = Picture("""<rect width="20" height="20" fill="#FFF"/>""", borders: new Borders(5, 5, 5, 5));
        var at = Draw(device, painter =>
        {
            painter.Draw(Orange, Matrix3x2.Identity, new Vector2(40, 20), default, fill);
            painter.DrawSliced(sliced, At(0, 20), new Vector2(40, 20), default, fill);
        });
        // Each picture is 40 x 20, and the four places lie well away from its middle lines.
        // Clockwise starts at the top, so a quarter shows only the top right corner: "0001".
        foreach (var y in new[] { 0, 20 })
            Assert.Equal(corners, string.Concat(new[] { at(8, y + 4), at(32, y + 4), at(8, y + 16), at(32, y + 16) }.Select(color => color.R > 0 ? '1' : '0')));
    });

    [Fact]
    public void Sliced_pictures_stretch_their_middle_and_keep_their_corners() => Window.Run(device =>
    {
        const string Frame = """<rect width="20" height="20" fill="#00F"/><rect x="4" y="4" width="12" height="12" fill="#F00"/>""";
        var at = Draw(device, painter =>
        {
            painter.DrawSliced(Picture(Frame, borders: new Borders(4, 4, 4, 4)), Matrix3x2.Identity, new Vector2(40, 20));
            painter.DrawSliced(Picture(Frame, borders: new Borders(4, 0, 4, 0)), At(0, 20), new Vector2(40, 10));
        });
        // The picture is stretched to twice its width, but its blue edge stays 4 wide. Plain
        // stretching would make it 8 and turn the place at 5 blue.
        Assert.Equal([Color.Blue, Color.Red, Color.Blue], [at(3, 10), at(5, 10), at(37, 10)]);
        Assert.Equal([Color.Blue, Color.Red], [at(20, 3), at(20, 5)]);
        // Without borders above and below, the height shrinks from 20 to 10 as a whole and the
        // blue edge from 4 to 2, so y = 23 is already red.
        Assert.Equal([Color.Blue, Color.Red], [at(20, 21), at(20, 23)]);
    });

    [Fact]
    public void Nested_clips_cut_off_all_shapes() => Window.Run(device =>
    {
        var at = Draw(device, painter =>
        {
            painter.PushClip(new Vector2(10, 10), new Vector2(40, 40));
            // Clips narrow each other: only 10 to 30 is left in both directions, although the
            // second alone would begin at 0.
            painter.PushClip(new Vector2(0, 0), new Vector2(30, 30));
            painter.Draw(Orange, Matrix3x2.CreateRotation(0.2f) * At(5, -5), new Vector2(60));
            // The triangle ends at the line x + y = 40, so it hides the turned picture at (12, 12)
            // but not at (28, 28). That way one scene shows the clipping of both shapes.
            painter.DrawMesh([new(default, default, Color.Red), new(new(40, 0), default, Color.Red), new(new(0, 40), default, Color.Red)], [0, 1, 2], Matrix3x2.Identity);
            painter.PopClip();
            // With the inner clip gone the line may reach x = 35, but the outer one still cuts it
            // off below 10.
            painter.DrawLine(new Vector2(0, 35), new Vector2(40, 35), 4, Color.Lime);
            painter.PopClip();
        });
        Assert.Equal([Color.Red, Color.Black, Color.Black, Color.Black], [at(12, 12), at(8, 12), at(12, 8), at(32, 20)]);
        Assert.Equal(new Color(255, 136, 0), at(28, 28));
        Assert.Equal([Color.Lime, Color.Black], [at(35, 35), at(8, 35)]);
    });

    [Fact]
    public void A_clip_can_fade_towards_its_edges() => Window.Run(device =>
    {
        var at = Draw(device, painter =>
        {
            painter.PushClip(new Vector2(0, 0), new Vector2(40, 40), foot: 10, head: 20);
            // The inner clip has no fade and reaches beyond the outer one. The fade must survive
            // it and still be measured from the outer clip's edges.
            painter.PushClip(new Vector2(0, 0), new Vector2(40, 100));
            painter.DrawRectangle(At(0, 0), new Vector2(40), Color.White);
            painter.PopClip();
            painter.PopClip();
        });
        Assert.Equal(Color.White, at(20, 15));
        // Place 5 is halfway up the foot of 10, and place 30 halfway into the head of 20, so both
        // show about half of white.
        foreach (var place in (int[])[5, 30]) Assert.InRange(at(20, place).R, 110, 145);
    });

    [Fact]
    public void Mixed_drawings_share_one_batch_and_allocate_nothing() => Window.Run(device =>
    {
        using var painter = new Painter(device) { Snap = true };
        using var target = new RenderTexture(device, 400, 300);
        // Every second picture has borders, so plain and sliced drawing alternate with rectangles
        // and text; none of these changes may split the batch.
        var sprites = Enumerable.Range(1, 40).Select(i => Picture($"""<circle r="{i}" fill="#FFF"/>""", size: 10 + i, borders: i % 2 == 0 ? new Borders(2, 2, 2, 2) : default)).ToArray();
        var text = new TextLayout("Combat power 12,480", new TextStyle { Outline = 4 });
        var view = Painter.ViewOf(new Vector2(400, 300), new Vector2(400, 300));
        // The first frames may prepare pictures and letters and let buffers grow. Only the third
        // is measured.
        Frame();
        Frame();
        var batches = painter.Batches;
        var allocated = GC.GetAllocatedBytesForCurrentThread();
        Frame();
        // The count is read before the assertion itself runs, so what the assertion allocates does
        // not matter.
        Assert.Equal(allocated, GC.GetAllocatedBytesForCurrentThread());
        Assert.Equal(batches + 1, painter.Batches);

        void Frame()
        {
            painter.Begin(view, target, Color.Black);
            painter.PushClip(new Vector2(20), new Vector2(300));
            for (var i = 0; i < sprites.Length; i++)
            {
                painter.DrawSliced(sprites[i], At(i * 8, i * 5), new Vector2(60), new Look { Grey = 0.5f }, Fill.Clockwise(0.4f));
                painter.DrawRectangle(At(i * 8, i * 5), new Vector2(4), Color.Red);
                painter.Draw(text, At(i * 8, i * 5), text.Size);
            }
            painter.PopClip();
            painter.End();
        }
    });

    [Fact]
    public void Text_is_sharp_at_rest_and_moves_in_parts_of_a_pixel() => Window.Run(device =>
    {
        using var painter = new Painter(device);
        using var target = new RenderTexture(device, 60, 40);
        var text = new TextLayout("Hill", new TextStyle { Size = 20 });
        var still = Frame(4);
        Assert.Contains(Color.White, still);
        // The order of these calls matters: text that has just moved is drawn at 4.4, between two
        // pixels. When the next frame finds it at the same place it counts as resting and goes to
        // the whole pixel 4, so the picture equals the first one.
        Assert.NotEqual(still, Frame(4.4f));
        Assert.Equal(still, Frame(4.4f));

        Color[] Frame(float y)
        {
            painter.Begin(Painter.ViewOf(new Vector2(60, 40), new Vector2(60, 40)), target, Color.Black);
            painter.Draw(text, At(4, y), text.Size);
            painter.End();
            return target.Read();
        }
    });

    [Fact]
    public void Blurring_softens_an_edge_evenly() => Window.Run(device =>
    {
        using var painter = new Painter(device);
        var soft = new RenderTexture(device, 128, 64);
        painter.Begin(Painter.ViewOf(new Vector2(128, 64), new Vector2(128, 64)), soft, Color.Black);
        painter.DrawRectangle(Matrix3x2.Identity, new Vector2(64, 64), Color.White);
        painter.End();
        for (var step = 0; step < Painter.BlurSteps; step++)
        {
            // Each step gives a new texture, and the one before it is disposed at the end of the
            // round, after it has been read.
            using var sharper = soft;
            soft = painter.Blur(sharper, step);
        }
        var row = soft.Read().Skip(8 * soft.Width).Take(soft.Width).Select(color => (int)color.R).ToArray();
        // The steps shrink the width from 128 to 32, so the edge at 64 now lies at 16. The pixel
        // there must be a mixture, both ends keep their colour, and brightness may never rise from
        // left to right.
        Assert.Equal(32, row.Length);
        Assert.InRange(row[0], 253, 255);
        Assert.InRange(row[16], 40, 200);
        Assert.InRange(row[31], 0, 2);
        Assert.Equal(row.OrderDescending(), row);
    });

    [Fact]
    public void Without_a_device_all_drawing_calls_do_nothing()
    {
        using var painter = new Painter(null);
        using var target = new RenderTexture(null, 40, 40);
        painter.Begin(Matrix3x2.Identity, target);
        painter.PushClip(default, Vector2.One);
        painter.Draw(Orange, Matrix3x2.Identity, Vector2.One);
        painter.DrawSliced(Orange, Matrix3x2.Identity, Vector2.One);
        painter.DrawMesh([], [], Matrix3x2.Identity);
        painter.DrawLine(default, Vector2.One, 1, Color.Red);
        painter.Draw(new TextLayout("text", new TextStyle()), Matrix3x2.Identity, Vector2.One);
        painter.PopClip();
        painter.End();
        painter.Release(Orange);
        // Even without a device Blur must return a texture that can be disposed.
        painter.Blur(target, 0).Dispose();
        // Prepare reports the picture as ready, so a caller that waits for it does not wait
        // forever.
        Assert.True(painter.Prepare(Orange, Orange.Size));
    }
}
