/*
 * Draws the same scene with the painter and with a plain SpriteBatch, in turns within one loop,
 * and returns the median time of each. TextureOf first turns each sprite into a plain texture, so
 * that both sides start from equal pictures. Each side fills a large target, draws that into a
 * target of one pixel and reads it back, and only then is its time taken. The device belongs to
 * the caller.
 */
using System.Diagnostics;
using Microsoft.Xna.Framework.Graphics;
using Wardens.Engine;
using Vector2 = System.Numerics.Vector2;

namespace Wardens.Bench;

/// <summary>5,000 pictures of 40 textures: the painter against the bare library, which draws the same pixels sorted by texture.</summary>
public static class SpriteBench
{
    /// <summary>
    /// The circles below are centred at 16, half of Size, so a change of Size must move them too.
    /// </summary>
    const int Sprites = 5000, Textures = 40, Size = 32, Width = 1280, Height = 720;

    /// <summary>The median milliseconds of a frame, each until its last pixel is there.</summary>
    public static (double Painter, double Bare) Run(GraphicsDevice device, int frames = 60)
    {
        using var target = new RenderTexture(device, Width, Height);
        using var bareTarget = new RenderTarget2D(device, Width, Height);
        // Reading one pixel that came from the picture waits for all of it, without copying it.
        using var last = new RenderTexture(device, 1, 1);
        using var bareLast = new RenderTarget2D(device, 1, 1);
        using var painter = new Painter(device);
        using var batch = new SpriteBatch(device);
        // The radii run from 6 to 15 and the red part from 00 to EA (39 * 6 = 234). From the 44th
        // texture on, 43 * 6 = 258 would need three hex digits and break the colour.
        var sprites = Enumerable.Range(0, Textures).Select(i => Sprite.FromSvg($"{i}", $"""
            <svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 {Size} {Size}"><circle cx="16" cy="16" r="{6 + i % 10}" fill="#{i * 6:X2}80C0"/></svg>
            """)).ToArray();
        var textures = sprites.Select(sprite => TextureOf(device, painter, sprite)).ToArray();
        var random = new Random(1);
        // The upper bound is exclusive: x is at most 1247, so a sprite ends within the 1280 pixels
        // and none is clipped.
        var places = Enumerable.Range(0, Sprites).Select(_ => new Vector2(random.Next(Width - Size), random.Next(Height - Size))).ToArray();
        var view = Painter.ViewOf(new Vector2(Width, Height), new Vector2(Width, Height));
        var pixel = new Color[1];
        double[] ours = new double[frames], bare = new double[frames];

        // Turn by turn, so that other work of the machine slows both. The first frames only warm up.
        for (var frame = -10; frame < frames; frame++)
        {
            var start = Stopwatch.GetTimestamp();
            painter.Begin(view, target, Color.Black);
            // Neighbouring sprites differ in texture, so in this order the texture changes with
            // each one.
            for (var i = 0; i < Sprites; i++)
                painter.Draw(sprites[i % Textures], Matrix3x2.CreateTranslation(places[i]), new Vector2(Size));
            painter.End();
            painter.Begin(view, last);
            painter.Draw(target.Sprite, Matrix3x2.Identity, target.Sprite.Size);
            painter.End();
            last.Read();
            if (frame >= 0) ours[frame] = Stopwatch.GetElapsedTime(start).TotalMilliseconds;

            start = Stopwatch.GetTimestamp();
            device.SetRenderTarget(bareTarget);
            device.Clear(Color.Black);
            // The sorting happens in End, inside the measured time.
            batch.Begin(SpriteSortMode.Texture);
            // The painter's y runs upwards and SpriteBatch's downwards, hence the flip: y = 0
            // becomes 720 - 32 - 0 = 688, the lowest row of sprites.
            for (var i = 0; i < Sprites; i++)
                batch.Draw(textures[i % Textures], new Microsoft.Xna.Framework.Vector2(places[i].X, Height - Size - places[i].Y), Color.White);
            batch.End();
            device.SetRenderTarget(bareLast);
            batch.Begin();
            batch.Draw(bareTarget, Microsoft.Xna.Framework.Vector2.Zero, Color.White);
            batch.End();
            bareLast.GetData(pixel);
            if (frame >= 0) bare[frame] = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
        }
        // Releases the one-pixel target from the device before it is disposed on return.
        device.SetRenderTarget(null);
        foreach (var texture in textures) texture.Dispose();
        return (Times.Median(ours), Times.Median(bare));
    }

    static Texture2D TextureOf(GraphicsDevice device, Painter painter, Sprite sprite)
    {
        // This picture is disposed on return, so its pixels are copied into a texture of their
        // own, which the caller must dispose.
        using var picture = new RenderTexture(device, Size, Size);
        painter.Begin(Painter.ViewOf(new Vector2(Size), new Vector2(Size)), picture, Color.Transparent);
        painter.Draw(sprite, Matrix3x2.Identity, new Vector2(Size));
        painter.End();
        var texture = new Texture2D(device, Size, Size);
        texture.SetData(picture.Read());
        return texture;
    }
}
