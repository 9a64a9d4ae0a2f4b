using System.Runtime.CompilerServices;
using Microsoft.Xna.Framework.Graphics;

namespace Wardens.Engine;

/// <summary>
/// Draws pictures, shapes and texts, in the order of the calls and in few batches. Places are given in units with y up; the view
/// turns them into pixels from the top left of the target. Without a graphics device it accepts everything and draws nothing.
/// </summary>
public sealed partial class Painter : IDisposable
{
    const int MostVertices = ushort.MaxValue + 1;

    readonly GraphicsDevice? device;
    readonly Textures? textures;
    readonly Effect? plain, full;
    readonly Texture2D? noise;
    readonly Glyphs? glyphs;

    Vertex[] vertices = new Vertex[4096];
    short[] indices = new short[8192];
    int vertexCount, indexCount;
    Texture2D? texture;
    bool onPage;
    bool tintsOnly = true;

    Vector2 targetSize;
    bool begun;

    /// <param name="cacheFolder">Where drawn pictures are kept for the next start.</param>
    /// <param name="main">Leads back to the thread that draws; without it every picture is drawn at once, when it is first needed.</param>
    public Painter(GraphicsDevice? device, string? cacheFolder = null, SynchronizationContext? main = null)
    {
        this.device = device;
        if (device is null) return;
        textures = new Textures(device, cacheFolder, main);
        plain = PaintShader.Create(device, looks: false);
        full = PaintShader.Create(device, looks: true);
        noise = PaintShader.CreateNoise(device);
        glyphs = new Glyphs(textures);
    }

    /// <summary>How many batches were sent since the painter was made.</summary>
    public int Batches { get; private set; }

    /// <summary>What leads from units to pixels; it can change between two pictures.</summary>
    public Matrix3x2 View { get; set; }

    /// <summary>How many pixels of the window a unit takes. Pictures are drawn for it, however a camera zooms.</summary>
    public float Scale
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            textures?.Resized();
        }
    } = 1;

    /// <summary>Puts pictures that are neither scaled nor turned on whole pixels: sharp for an interface, too jerky for a moving world.</summary>
    public bool Snap { get; set; }

    /// <summary>The view that shows an area of the given size, from the origin up and right, on so many pixels.</summary>
    public static Matrix3x2 ViewOf(Vector2 units, Vector2 pixels) => new(pixels.X / units.X, 0, 0, -pixels.Y / units.Y, 0, pixels.Y);

    /// <summary>Starts drawing to a texture or, without one, to the window.</summary>
    public void Begin(Matrix3x2 view, RenderTexture? target = null, Color? clear = null)
    {
        if (begun) throw new InvalidOperationException("End the drawing that was begun first.");
        begun = true;
        View = view;
        if (device is null) return;
        textures!.Frame++;
        device.SetRenderTarget(target?.Target);
        targetSize = target is not null
            ? new Vector2(target.Width, target.Height)
            : new Vector2(device.PresentationParameters.BackBufferWidth, device.PresentationParameters.BackBufferHeight);
        if (clear is { } color) device.Clear(Color.FromNonPremultiplied(color.R, color.G, color.B, color.A));
        clip = new Clip(Vector2.Zero, targetSize);
    }

    public void End()
    {
        if (!begun) throw new InvalidOperationException("Nothing was begun.");
        if (clips.Count > 0) throw new InvalidOperationException("A clip was pushed and not popped.");
        begun = false;
        Flush();
    }

    /// <summary>Draws a picture into the rectangle from the origin of <paramref name="at"/> up and right.</summary>
    public void Draw(Sprite sprite, in Matrix3x2 at, Vector2 size, in Look look = default, Fill fill = default)
    {
        if (textures is null || fill.Empty) return;
        var to = at * View;
        if (Find(sprite, to, size, false) is not { } patch) return;
        Use(patch);
        Vector2 from = default, till = size;
        if (Snap && Plain(to)) (from, till) = (ToPixels(to, from), ToPixels(to, till));
        Quad(to, from, till, new Vector2(patch.UvMin.X, patch.UvMax.Y), new Vector2(patch.UvMax.X, patch.UvMin.Y), look, fill, size);
    }

    /// <summary>A soft copy of a picture under a colour, as a backdrop for what opens above it. It is a quarter as wide; who asks disposes it.</summary>
    public RenderTexture Blur(RenderTexture picture, Color cover)
    {
        // Down and up again in halves. Each step mixes four copies that lie half a pixel apart, or blocks would show.
        ReadOnlySpan<short> triangles = [0, 1, 2, 0, 2, 3];
        var steps = new RenderTexture[6];
        for (var i = 0; i < steps.Length; i++)
        {
            var from = i == 0 ? picture : steps[i - 1];
            var part = 1 << (i < 4 ? i + 1 : 7 - i);
            var to = steps[i] = new RenderTexture(device, Math.Max(1, picture.Width / part), Math.Max(1, picture.Height / part));
            Begin(ViewOf(Vector2.One, to.Sprite.Size), to, Color.Transparent);
            for (var copy = 0; copy < 4; copy++)
            {
                var aside = new Vector2(copy & 1, copy >> 1) / to.Sprite.Size - new Vector2(0.5f) / to.Sprite.Size;
                var share = new Color(255, 255, 255, 255 / (copy + 1));
                DrawMesh(
                    [
                        new MeshVertex(Vector2.Zero, aside + Vector2.UnitY, share), new MeshVertex(Vector2.UnitX, aside + Vector2.One, share),
                        new MeshVertex(Vector2.One, aside + Vector2.UnitX, share), new MeshVertex(Vector2.UnitY, aside, share),
                    ],
                    triangles, Matrix3x2.Identity, from.Sprite);
            }
            if (i == steps.Length - 1) DrawRectangle(Matrix3x2.Identity, Vector2.One, cover);
            End();
            if (i > 0) from.Dispose();
        }
        return steps[^1];
    }

    /// <summary>Has a picture drawn for this size in units before it shows: soon, or before the call returns. True once there is something to show.</summary>
    public bool Prepare(Sprite sprite, Vector2 size, bool now = false) =>
        textures is null || Find(sprite, Matrix3x2.CreateScale(Scale), size, now) is not null;

    /// <summary>Frees the textures of a picture that nobody shows. Drawing it again brings them back.</summary>
    public void Release(Sprite sprite) => textures?.Release(sprite);

    public void Dispose()
    {
        textures?.Dispose();
        plain?.Dispose();
        full?.Dispose();
        noise?.Dispose();
    }

    /// <summary>True if nothing is turned or scaled but by the window.</summary>
    bool Plain(in Matrix3x2 to) =>
        to is { M12: 0, M21: 0 } && Math.Abs(to.M11 - Scale) < 0.001f * Scale && Math.Abs(to.M22 + Scale) < 0.001f * Scale;

    /// <summary>
    /// How sharp something must be drawn, 1 for its natural size. Breathing, popping and cameras change the scale all the time:
    /// the pictures follow in coarse steps only.
    /// </summary>
    float Sharpness(in Matrix3x2 to)
    {
        var zoom = (to.M11 * to.M11 + to.M12 * to.M12) / (Scale * Scale);
        return zoom is > 0.7f and < 1.4f ? 1 : MathF.Pow(2, MathF.Ceiling(MathF.Log2(Math.Max(zoom, 0.001f)) - 0.4f) / 2);
    }

    /// <summary>The nearest place that falls on a corner of four pixels.</summary>
    static Vector2 ToPixels(in Matrix3x2 to, Vector2 place) => new(
        (MathF.Round(place.X * to.M11 + to.M31) - to.M31) / to.M11,
        (MathF.Round(place.Y * to.M22 + to.M32) - to.M32) / to.M22);

    Patch? Find(Sprite sprite, in Matrix3x2 to, Vector2 size, bool now) =>
        Find(sprite, Math.Max(Math.Abs(size.X) / sprite.Size.X, Math.Abs(size.Y) / sprite.Size.Y) * Sharpness(to), now);

    Patch? Find(Sprite sprite, float stretch, bool now)
    {
        if (sprite.Live is { } live) return live;
        var pixels = sprite.Size;
        if (sprite.Art is not { Scales: false })
        {
            pixels *= Scale;
            if (stretch is < 0.99f or > 1.01f)
            {
                var longest = Math.Max(pixels.X, pixels.Y);
                pixels *= Textures.Step(longest * stretch) / longest;
            }
        }
        pixels *= Math.Min(1, Textures.Largest / Math.Max(pixels.X, pixels.Y));
        return textures!.Find(sprite, Math.Max(1, (int)(pixels.X + 0.5f)), Math.Max(1, (int)(pixels.Y + 0.5f)), now);
    }

    void Use(Patch patch)
    {
        patch.LastFrame = textures!.Frame;
        if (patch.Texture != texture) Use(patch.Texture!, patch.Page is not null);
    }

    void Use(Texture2D next, bool page)
    {
        Flush();
        texture = next;
        onPage = page;
    }

    void Quad(in Matrix3x2 to, Vector2 from, Vector2 till, Vector2 uvFrom, Vector2 uvTill, in Look look)
    {
        var across = new Vector2(to.M11, to.M12) * (till.X - from.X);
        var up = new Vector2(to.M21, to.M22) * (till.Y - from.Y);
        var a = Vector2.Transform(from, to);
        var b = a + across;
        var c = b + up;
        var d = a + up;
        var low = Vector2.Min(Vector2.Min(a, b), Vector2.Min(c, d));
        var high = Vector2.Max(Vector2.Max(a, b), Vector2.Max(c, d));
        if (low.X >= clip.High.X || low.Y >= clip.High.Y || high.X <= clip.Low.X || high.Y <= clip.Low.Y) return;

        Reserve(4, 6);
        var first = vertexCount;
        ref var vertex = ref vertices[first];
        vertex = new Vertex(a, uvFrom, look);
        Unsafe.Add(ref vertex, 1) = vertex with { Position = b, Uv = new Vector2(uvTill.X, uvFrom.Y) };
        Unsafe.Add(ref vertex, 2) = vertex with { Position = c, Uv = uvTill };
        Unsafe.Add(ref vertex, 3) = vertex with { Position = d, Uv = new Vector2(uvFrom.X, uvTill.Y) };
        if (clips.Count > 0 && (low.X < clip.Low.X || low.Y < clip.Low.Y || high.X > clip.High.X || high.Y > clip.High.Y))
        {
            Span<Vertex> corners = stackalloc Vertex[4];
            vertices.AsSpan(first, 4).CopyTo(corners);
            Polygon(corners);
            return;
        }
        tintsOnly &= vertex.TintOnly;
        vertexCount += 4;
        ref var index = ref indices[indexCount];
        index = (short)first;
        Unsafe.Add(ref index, 1) = (short)(first + 1);
        Unsafe.Add(ref index, 2) = (short)(first + 2);
        Unsafe.Add(ref index, 3) = (short)first;
        Unsafe.Add(ref index, 4) = (short)(first + 2);
        Unsafe.Add(ref index, 5) = (short)(first + 3);
        indexCount += 6;
    }

    void Reserve(int moreVertices, int moreIndices)
    {
        if (vertexCount + moreVertices > MostVertices) Flush();
        if (vertexCount + moreVertices > vertices.Length)
            Array.Resize(ref vertices, Math.Min(MostVertices, Math.Max(vertices.Length * 2, vertexCount + moreVertices)));
        if (indexCount + moreIndices > indices.Length) Array.Resize(ref indices, Math.Max(indices.Length * 2, indexCount + moreIndices));
    }

    void Flush()
    {
        if (indexCount > 0)
        {
            device!.BlendState = BlendState.AlphaBlend;
            device.DepthStencilState = DepthStencilState.None;
            device.RasterizerState = RasterizerState.CullNone;
            device.SamplerStates[0] = SamplerState.LinearClamp;
            device.SamplerStates[1] = SamplerState.LinearWrap;
            var effect = tintsOnly ? plain! : full!;
            effect.Parameters[0].SetValue(new Microsoft.Xna.Framework.Vector4(2 / targetSize.X, 2 / targetSize.Y,
                texture!.Width / 2f / PaintShader.NoiseSize, texture.Height / 2f / PaintShader.NoiseSize));
            effect.CurrentTechnique.Passes[0].Apply();
            device.Textures[0] = texture;
            device.Textures[1] = noise;
            device.DrawUserIndexedPrimitives(PrimitiveType.TriangleList, vertices, 0, vertexCount, indices, 0, indexCount / 3, Vertex.Declaration);
            Batches++;
        }
        vertexCount = indexCount = 0;
        tintsOnly = true;
    }
}
