using System.Buffers;
using System.Runtime.InteropServices;
using Microsoft.Xna.Framework;
using Microsoft.Xna.Framework.Graphics;
using Vector2 = System.Numerics.Vector2;

namespace Wardens.Engine;

/// <summary>One picture in one size on the graphics card: a texture of its own or a place on a shared page.</summary>
sealed class Patch
{
    /// <summary>None until it is drawn, and again once its place was given to others.</summary>
    public Texture2D? Texture;
    public Vector2 UvMin, UvMax = Vector2.One;
    public Vector2 Pixels;
    public int LastFrame;
    public Shelves? Page;
    public Point Place;
    public Textures? Owner;
    public List<Patch>? SpritePatches;
}

/// <summary>All textures of one painter: shared pages, large pictures, and their drawing on other threads.</summary>
sealed class Textures(GraphicsDevice device, string? cacheFolder, SynchronizationContext? main) : IDisposable
{
    public const int PageSize = 2048;
    public const int MaxSide = 4096;
    /// <summary>The largest side of a picture on a shared page.</summary>
    const int MaxSharedSide = 2000;
    /// <summary>Pictures up to this height always get a place on a page.</summary>
    const int AlwaysSharedHeight = 256;
    const int UnusedFramesKept = 300;
    const int FramesToSettle = 30;
    /// <summary>Number of pages made in advance, as many as an evening needs.</summary>
    const int PagesInAdvance = 7;
    const long MaxOwnBytes = 256 << 20;

    readonly List<(Texture2D Texture, Shelves Shelves)> _pages = [];
    readonly List<Patch> _patches = [];
    readonly ArtCache? _cache = cacheFolder is null ? null : new ArtCache(cacheFolder);
    bool _disposed;
    int _settled;
    long _own;

    public int Frame;

    /// <summary>The bytes of all textures for pictures and letters.</summary>
    public long Size => _own + (long)_pages.Count * PageSize * PageSize * 4;

    /// <summary>A page whose first pixels are white, for all that has a colour but no picture.</summary>
    public Texture2D Solid => _pages.Count > 0 ? _pages[0].Texture : AddPage().Texture;

    /// <summary>The sprite's picture with the given pixels, or the best one there is while that is being drawn.</summary>
    public Patch? Find(Sprite sprite, int width, int height, bool now)
    {
        if (sprite.Live is { } live) return live;
        Patch? best = null, wanted = null;
        foreach (var patch in CollectionsMarshal.AsSpan(sprite.Patches))
        {
            if (patch.Owner != this) continue;
            if (patch.Pixels.X == width && patch.Pixels.Y == height) wanted = patch;
            else if (patch.Texture is not null && (best is null || patch.Pixels.X > best.Pixels.X)) best = patch;
        }
        if (wanted?.Texture is not null) return wanted;
        if (sprite.Art is not { } art) return best;

        var asked = wanted is not null;
        var atOnce = now || main is null;
        // While the player resizes the window, the pictures at hand must do.
        if (!atOnce && (asked || best is not null && Frame < _settled)) return best;
        wanted ??= new Patch { Owner = this, SpritePatches = sprite.Patches, Pixels = new Vector2(width, height) };
        if (!asked) sprite.Patches.Insert(0, wanted);
        if (atOnce)
        {
            Upload(wanted, Draw(sprite.Name, art, width, height), width, height);
            return wanted;
        }
        DrawElsewhere(wanted, sprite, art, width, height);
        return best;
    }

    void DrawElsewhere(Patch wanted, Sprite sprite, Art art, int width, int height)
    {
        main!.OperationStarted();
        Task.Run(() =>
        {
            var pixels = Draw(sprite.Name, art, width, height);
            main.Post(_ =>
            {
                // Meanwhile it may have been drawn at once for another caller, or may no longer be needed.
                if (!_disposed && wanted.Texture is null && sprite.Patches.Contains(wanted)) Upload(wanted, pixels, width, height);
            }, null);
            main.OperationCompleted();
        });
    }

    /// <summary>Delays drawing for a new size of the window until that has lasted for a moment.</summary>
    public void Resized() => _settled = Frame + FramesToSettle;

    byte[] Draw(string name, Art art, int width, int height)
    {
        if (art.Key is { } key && _cache?.Read(key, width, height) is { } known) return known;
        try
        {
            var pixels = art.Pixels(width, height);
            if (art.Key is not null) _cache?.Write(art.Key, width, height, pixels);
            return pixels;
        }
        catch (Exception e)
        {
            // A fault of the drawing library must not stop a frame, nor leave a screen waiting for this picture.
            Log.ErrorOnce($"{name}: cannot be drawn: {e.Message}");
            return Sprite.Missing.Art!.Pixels(width, height);
        }
    }

    public void Upload(Patch patch, byte[] pixels, int width, int height)
    {
        patch.Owner = this;
        patch.LastFrame = Frame;
        _patches.Add(patch);
        // The edge is repeated once around a picture on a page, so that smoothing never mixes in a neighbour.
        int w = width + 2, h = height + 2;
        if (width > MaxSharedSide || height > MaxSharedSide || Place(w, h) is not var (texture, shelves, place))
        {
            _own += width * height * 4;
            if (_own > MaxOwnBytes) FreeUnused(patch => patch.Page is null);
            patch.Texture = new Texture2D(device, width, height);
            patch.Texture.SetData(pixels, 0, width * height * 4);
            return;
        }
        var framed = ArrayPool<byte>.Shared.Rent(w * h * 4);
        var from = MemoryMarshal.Cast<byte, uint>(pixels.AsSpan(0, width * height * 4));
        var to = MemoryMarshal.Cast<byte, uint>(framed.AsSpan());
        for (var y = 0; y < h; y++)
        {
            var row = from.Slice(Math.Clamp(y - 1, 0, height - 1) * width, width);
            var line = to.Slice(y * w, w);
            row.CopyTo(line[1..]);
            line[0] = row[0];
            line[^1] = row[^1];
        }
        texture.SetData(0, new Rectangle(place.X, place.Y, w, h), framed, 0, w * h * 4);
        ArrayPool<byte>.Shared.Return(framed);
        patch.Texture = texture;
        patch.Page = shelves;
        patch.Place = place;
        patch.UvMin = new Vector2(place.X + 1, place.Y + 1) / PageSize;
        patch.UvMax = new Vector2(place.X + 1 + width, place.Y + 1 + height) / PageSize;
    }

    /// <summary>A place on a page. Null for a large picture that would need a new page, since making one takes longer than a frame.</summary>
    (Texture2D, Shelves, Point)? Place(int width, int height)
    {
        for (var attempt = 0; ; attempt++)
        {
            foreach (var (texture, shelves) in _pages)
                if (shelves.Take(width, height) is var (x, y)) return (texture, shelves, new Point(x, y));
            if (attempt == 0 && FreeUnused(patch => patch.Page is not null)) continue;
            if (_pages.Count >= PagesInAdvance && height > AlwaysSharedHeight) return null;
            AddPage();
        }
    }

    bool FreeUnused(Predicate<Patch> which)
    {
        var before = _patches.Count;
        for (var i = _patches.Count - 1; i >= 0; i--)
            if (_patches[i].LastFrame < Frame - UnusedFramesKept && which(_patches[i])) Free(i);
        return _patches.Count < before;
    }

    /// <summary>Gives back what the sprite takes on the graphics card; drawn again, it is made again.</summary>
    public void Release(Sprite sprite)
    {
        for (var i = _patches.Count - 1; i >= 0; i--)
            if (_patches[i].SpritePatches == sprite.Patches) Free(i);
        sprite.Patches.RemoveAll(patch => patch.Owner == this);
    }

    void Free(int index)
    {
        var patch = _patches[index];
        _patches[index] = _patches[^1];
        _patches.RemoveAt(_patches.Count - 1);
        if (patch.Page is { } page) page.Free(patch.Place.X, patch.Place.Y, (int)patch.Pixels.X + 2);
        else
        {
            _own -= (long)patch.Pixels.X * (long)patch.Pixels.Y * 4;
            patch.Texture!.Dispose();
        }
        patch.Texture = null;
        patch.Page = null;
        patch.SpritePatches?.Remove(patch);
    }

    /// <summary>Makes the pages in advance, because it takes time to get so much memory.</summary>
    public void MakeRoom()
    {
        while (_pages.Count < PagesInAdvance) AddPage();
    }

    (Texture2D Texture, Shelves Shelves) AddPage()
    {
        var page = (new Texture2D(device, PageSize, PageSize), new Shelves(PageSize));
        page.Item2.Take(4, 4);
        page.Item1.SetData(0, new Rectangle(0, 0, 4, 4), Enumerable.Repeat(Color.White, 16).ToArray(), 0, 16);
        _pages.Add(page);
        return page;
    }

    /// <summary>Rounds up a size in pixels so that few sizes occur: beyond 64 pixels there are eight of them until it doubles.</summary>
    public static int RoundUpSize(float pixels)
    {
        var whole = Math.Clamp((int)MathF.Ceiling(pixels - 0.05f), 1, MaxSide);
        if (whole <= 64) return whole;
        var step = 1 << 28 - int.LeadingZeroCount(whole);
        return (whole + step - 1) / step * step;
    }

    public void Dispose()
    {
        _disposed = true;
        while (_patches.Count > 0) Free(_patches.Count - 1);
        foreach (var (texture, _) in _pages) texture.Dispose();
        _pages.Clear();
    }
}
