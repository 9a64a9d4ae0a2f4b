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
    const int LargestZoomed = 640;

    readonly GraphicsDevice? _device;
    readonly Textures? _textures;
    readonly Effect? _plain, _full;
    readonly Texture2D? _noise;
    readonly Glyphs? _glyphs;

    Vertex[] _vertices = new Vertex[4096];
    short[] _indices = new short[8192];
    int _vertexCount, _indexCount;
    Texture2D? _texture;
    bool _onPage;
    bool _tintsOnly = true;

    Vector2 _targetSize;
    bool _begun;

    /// <param name="cacheFolder">Where drawn pictures are kept for the next start.</param>
    /// <param name="main">Leads back to the thread that draws; without it every picture is drawn at once, when it is first needed.</param>
    public Painter(GraphicsDevice? device, string? cacheFolder = null, SynchronizationContext? main = null)
    {
        _device = device;
        if (device is null) return;
        _textures = new Textures(device, cacheFolder, main);
        _plain = PaintShader.Create(device, looks: false);
        _full = PaintShader.Create(device, looks: true);
        _noise = PaintShader.CreateNoise(device);
        _glyphs = new Glyphs(_textures);
    }

    /// <summary>How many batches were sent since the painter was made.</summary>
    public int Batches { get; private set; }

    /// <summary>The bytes that the textures of all drawn pictures take.</summary>
    public long TextureSize => _textures?.Size ?? 0;

    /// <summary>How often a picture could not be shown because it was still being drawn.</summary>
    public int MissedPictures { get; private set; }

    /// <summary>Transform from units to pixels; it can change between two pictures.</summary>
    public Matrix3x2 View { get; set; }

    /// <summary>Pixels of the window for each unit, before any zoom.</summary>
    public float Scale
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            _textures?.Resized();
        }
    } = 1;

    /// <summary>Puts pictures that are neither scaled nor turned on whole pixels: sharp for an interface, too jerky for a moving world.</summary>
    public bool Snap { get; set; }

    /// <summary>True while the picture would not be seen: textures are requested as usual, but nothing is drawn.</summary>
    public bool IsUnseen { get; set; }

    /// <summary>The view that shows an area of the given size, from the origin up and right, on a target of the given pixels.</summary>
    public static Matrix3x2 ViewOf(Vector2 units, Vector2 pixels) => new(pixels.X / units.X, 0, 0, -pixels.Y / units.Y, 0, pixels.Y);

    /// <summary>Starts drawing to a texture or, without one, to the window.</summary>
    public void Begin(Matrix3x2 view, RenderTexture? target = null, Color? clear = null)
    {
        if (_begun) throw new InvalidOperationException("End the drawing that was begun first.");
        _begun = true;
        View = view;
        if (_device is null) return;
        _textures!.Frame++;
        if (target is { Target: null }) target.Make(_device);
        _device.SetRenderTarget(target?.Target);
        _targetSize = target is not null
            ? new Vector2(target.Width, target.Height)
            : new Vector2(_device.PresentationParameters.BackBufferWidth, _device.PresentationParameters.BackBufferHeight);
        if (clear is { } color) _device.Clear(Color.FromNonPremultiplied(color.R, color.G, color.B, color.A));
        _clip = new Clip(Vector2.Zero, _targetSize, 0, _targetSize.Y, 0, 0);
    }

    public void End()
    {
        if (!_begun) throw new InvalidOperationException("Nothing was begun.");
        if (_clips.Count > 0) throw new InvalidOperationException("A clip was pushed and not popped.");
        _begun = false;
        Flush();
    }

    /// <summary>Draws a picture into the rectangle from the origin of <paramref name="at"/> up and right.</summary>
    public void Draw(Sprite sprite, in Matrix3x2 at, Vector2 size, in Look look = default, Fill fill = default)
    {
        if (_textures is null || fill.Empty || size is not { X: > 0, Y: > 0 }) return;
        var to = at * View;
        if (!IsInClip(Box.Of(default, size), to)) return;
        if (FindShown(sprite, to, size) is not { } patch) return;
        Use(patch);
        Vector2 from = default, till = size;
        if (Snap && IsUnscaled(to)) (from, till) = (ToPixels(to, from), ToPixels(to, till));
        Quad(to, from, till, new Vector2(patch.UvMin.X, patch.UvMax.Y), new Vector2(patch.UvMax.X, patch.UvMin.Y), look, fill, size);
    }

    /// <summary>An empty picture to draw into.</summary>
    public RenderTexture NewPicture(int width, int height) => new(_device, width, height);

    /// <summary>Number of <see cref="Blur"/> steps that make a picture soft.</summary>
    public const int BlurSteps = 6;

    /// <summary>One step of making a picture soft: halves its size, or doubles it in the last two steps, up to a quarter of the first width. The caller disposes it.</summary>
    public RenderTexture Blur(RenderTexture from, int step)
    {
        ReadOnlySpan<short> triangles = [0, 1, 2, 0, 2, 3];
        var to = new RenderTexture(_device, Size(from.Width), Size(from.Height));
        Begin(ViewOf(Vector2.One, to.Sprite.Size), to, Color.Transparent);
        // Four copies that lie half a pixel apart are mixed, or blocks would show.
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
        End();
        return to;

        int Size(int side) => step < BlurSteps - 2 ? Math.Max(1, side / 2) : side * 2;
    }

    /// <summary>Has a picture drawn for this size in units before it shows: soon, or before the call returns. True once there is something to show.</summary>
    public bool Prepare(Sprite sprite, Vector2 size, bool now = false) =>
        _textures is null || Find(sprite, Matrix3x2.CreateScale(Scale), size, now) is not null;

    /// <summary>The same for a picture that is about to stand at this place.</summary>
    public bool Prepare(Sprite sprite, Vector2 size, in Matrix3x2 at) => _textures is null || Find(sprite, at * View, size, false) is not null;

    /// <summary>Makes room in advance for the pictures of the next screens.</summary>
    public void MakeRoom() => _textures?.MakeRoom();

    /// <summary>Frees the textures of a picture that is not shown. Drawing it again brings them back.</summary>
    public void Release(Sprite sprite) => _textures?.Release(sprite);

    public void Dispose()
    {
        _textures?.Dispose();
        _plain?.Dispose();
        _full?.Dispose();
        _noise?.Dispose();
    }

    /// <summary>True for a transform that turns nothing and scales only as the window does.</summary>
    bool IsUnscaled(in Matrix3x2 to) =>
        to is { M12: 0, M21: 0 } && Math.Abs(to.M11 - Scale) < 0.001f * Scale && Math.Abs(to.M22 + Scale) < 0.001f * Scale;

    /// <summary>How large things come out, 1 for their natural size. Of the two directions the larger counts, since a turning card has no width.</summary>
    float Zoom(in Matrix3x2 to) => MathF.Sqrt(Math.Max(to.M11 * to.M11 + to.M12 * to.M12, to.M21 * to.M21 + to.M22 * to.M22)) / Scale;

    /// <summary>
    /// The zoom for which something is drawn. Animations and cameras change the zoom all the time, so the pictures follow it
    /// in coarse steps only.
    /// </summary>
    static float Sharpness(float zoom) =>
        zoom is > 0.84f and < 1.18f ? 1 : MathF.Pow(2, MathF.Ceiling(2 * MathF.Log2(Math.Max(zoom, 0.03f)) - 0.4f) / 2);

    /// <summary>The nearest place that falls on a corner of four pixels.</summary>
    static Vector2 ToPixels(in Matrix3x2 to, Vector2 place) => new(
        (MathF.Round(place.X * to.M11 + to.M31) - to.M31) / to.M11,
        (MathF.Round(place.Y * to.M22 + to.M32) - to.M32) / to.M22);

    Patch? Find(Sprite sprite, in Matrix3x2 to, Vector2 size, bool now)
    {
        if (sprite.Live is { } live) return live;
        var pixels = sprite.Size;
        if (sprite.Art is { Scales: true })
        {
            pixels *= Scale;
            // A picture that an effect zooms beyond this size looks soft.
            var wanted = Vector2.Min(size * Scale * Sharpness(Zoom(to)), Vector2.Max(size * Scale, new Vector2(LargestZoomed)));
            if (Vector2.DistanceSquared(pixels, wanted) > 0.25f) pixels = new Vector2(Textures.RoundUpSize(wanted.X), Textures.RoundUpSize(wanted.Y));
        }
        pixels *= Math.Min(1, Textures.MaxSide / Math.Max(pixels.X, pixels.Y));
        return _textures!.Find(sprite, Math.Max(1, (int)(pixels.X + 0.5f)), Math.Max(1, (int)(pixels.Y + 0.5f)), now);
    }

    /// <summary>The same for a picture that is to show in this frame.</summary>
    Patch? FindShown(Sprite sprite, in Matrix3x2 to, Vector2 size)
    {
        var patch = Find(sprite, to, size, false);
        if (patch is null) MissedPictures++;
        return patch;
    }

    void Use(Patch patch)
    {
        patch.LastFrame = _textures!.Frame;
        if (patch.Texture != _texture) Use(patch.Texture!, patch.Page is not null);
    }

    void Use(Texture2D next, bool page)
    {
        Flush();
        _texture = next;
        _onPage = page;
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
        if (low.X >= _clip.High.X || low.Y >= _clip.High.Y || high.X <= _clip.Low.X || high.Y <= _clip.Low.Y) return;

        Reserve(4, 6);
        var first = _vertexCount;
        ref var vertex = ref _vertices[first];
        vertex = new Vertex(a, uvFrom, look);
        Unsafe.Add(ref vertex, 1) = vertex with { Position = b, Uv = new Vector2(uvTill.X, uvFrom.Y) };
        Unsafe.Add(ref vertex, 2) = vertex with { Position = c, Uv = uvTill };
        Unsafe.Add(ref vertex, 3) = vertex with { Position = d, Uv = new Vector2(uvFrom.X, uvTill.Y) };
        if (_clips.Count > 0 && (low.X < _clip.Low.X || low.Y < _clip.Top || high.X > _clip.High.X || high.Y > _clip.Bottom))
        {
            Span<Vertex> corners = stackalloc Vertex[4];
            _vertices.AsSpan(first, 4).CopyTo(corners);
            Polygon(corners);
            return;
        }
        _tintsOnly &= vertex.TintOnly;
        _vertexCount += 4;
        ref var index = ref _indices[_indexCount];
        index = (short)first;
        Unsafe.Add(ref index, 1) = (short)(first + 1);
        Unsafe.Add(ref index, 2) = (short)(first + 2);
        Unsafe.Add(ref index, 3) = (short)first;
        Unsafe.Add(ref index, 4) = (short)(first + 2);
        Unsafe.Add(ref index, 5) = (short)(first + 3);
        _indexCount += 6;
    }

    void Reserve(int moreVertices, int moreIndices)
    {
        if (_vertexCount + moreVertices > MostVertices) Flush();
        if (_vertexCount + moreVertices > _vertices.Length)
            Array.Resize(ref _vertices, Math.Min(MostVertices, Math.Max(_vertices.Length * 2, _vertexCount + moreVertices)));
        if (_indexCount + moreIndices > _indices.Length) Array.Resize(ref _indices, Math.Max(_indices.Length * 2, _indexCount + moreIndices));
    }

    void Flush()
    {
        if (_indexCount > 0 && !IsUnseen)
        {
            _device!.BlendState = BlendState.AlphaBlend;
            _device.DepthStencilState = DepthStencilState.None;
            _device.RasterizerState = RasterizerState.CullNone;
            _device.SamplerStates[0] = SamplerState.LinearClamp;
            _device.SamplerStates[1] = SamplerState.LinearWrap;
            var effect = _tintsOnly ? _plain! : _full!;
            effect.Parameters[0].SetValue(new Microsoft.Xna.Framework.Vector4(2 / _targetSize.X, 2 / _targetSize.Y,
                _texture!.Width / 2f / PaintShader.NoiseSize, _texture.Height / 2f / PaintShader.NoiseSize));
            effect.CurrentTechnique.Passes[0].Apply();
            _device.Textures[0] = _texture;
            _device.Textures[1] = _noise;
            _device.DrawUserIndexedPrimitives(PrimitiveType.TriangleList, _vertices, 0, _vertexCount, _indices, 0, _indexCount / 3, Vertex.Declaration);
            Batches++;
        }
        _vertexCount = _indexCount = 0;
        _tintsOnly = true;
    }
}
