namespace Wardens.Engine;

// Everything that is more than a whole picture: cut, sliced, free and plain shapes.
public sealed partial class Painter
{
    /// <param name="Top">From this line up everything fades, until nothing is left at <paramref name="TopEdge"/>.</param>
    /// <param name="Bottom">The same from this line down.</param>
    readonly record struct Clip(Vector2 Low, Vector2 High, float Top, float Bottom, float TopEdge, float BottomEdge);

    readonly Stack<Clip> _clips = new();
    Clip _clip;

    /// <summary>Until <see cref="PopClip"/>, only what lies in this rectangle of the view, and in those around it, is drawn.</summary>
    /// <param name="foot">Height above the lower edge over which it fades out.</param>
    /// <param name="head">The same at the upper edge.</param>
    public void PushClip(Vector2 from, Vector2 to, float foot = 0, float head = 0)
    {
        _clips.Push(_clip);
        Vector2 a = Vector2.Transform(from, View), b = Vector2.Transform(to, View);
        if (Snap) (a, b) = (Vector2.Round(a), Vector2.Round(b));
        Vector2 low = Vector2.Max(_clip.Low, Vector2.Min(a, b)), high = Vector2.Min(_clip.High, Vector2.Max(a, b));
        var scale = Math.Abs(View.M22);
        // A clip that does not fade by itself fades with the one around it.
        _clip = new Clip(low, high, head > 0 ? low.Y + head * scale : Math.Max(low.Y, _clip.Top), foot > 0 ? high.Y - foot * scale : Math.Min(high.Y, _clip.Bottom),
            head > 0 ? low.Y : _clip.TopEdge, foot > 0 ? high.Y : _clip.BottomEdge);
    }

    public void PopClip() => _clip = _clips.Pop();

    /// <summary>Whether any part of a box can be seen. If not, its pictures are not needed.</summary>
    public bool Sees(Box box, in Matrix3x2 at) => IsInClip(box, at * View);

    bool IsInClip(Box box, in Matrix3x2 to)
    {
        Vector2 middle = Vector2.Transform(box.Center, to), half = box.Size / 2;
        var reach = new Vector2(Math.Abs(to.M11) * half.X + Math.Abs(to.M21) * half.Y, Math.Abs(to.M12) * half.X + Math.Abs(to.M22) * half.Y);
        Vector2 low = middle - reach, high = middle + reach;
        return low.X < _clip.High.X && low.Y < _clip.High.Y && high.X > _clip.Low.X && high.Y > _clip.Low.Y;
    }

    /// <summary>Draws a picture whose <see cref="Sprite.Borders"/> keep their size while the middle stretches.</summary>
    public void DrawSliced(Sprite sprite, in Matrix3x2 at, Vector2 size, in Look look = default, Fill fill = default)
    {
        if (sprite.Borders.None)
        {
            Draw(sprite, at, size, look, fill);
            return;
        }
        if (_textures is null || fill.Empty) return;
        var to = at * View;
        if (FindShown(sprite, to, sprite.Size) is not { } patch) return;
        Use(patch);
        var borders = sprite.Borders;
        // A picture smaller than its corners keeps their shape and shrinks them.
        var shrink = Math.Min(1, Math.Min(size.X / Math.Max(0.01f, borders.Left + borders.Right), size.Y / Math.Max(0.01f, borders.Top + borders.Bottom)));
        Span<Vector2> places = [default, new Vector2(borders.Left, borders.Bottom) * shrink, size - new Vector2(borders.Right, borders.Top) * shrink, size];
        Span<Vector2> shares = [default, new Vector2(borders.Left, borders.Bottom) / sprite.Size, Vector2.One - new Vector2(borders.Right, borders.Top) / sprite.Size, Vector2.One];
        if (Snap && IsUnscaled(to))
            foreach (ref var place in places) place = ToPixels(to, place);
        var uv = new Vector2(patch.UvMin.X, patch.UvMax.Y);
        var span = new Vector2(patch.UvMax.X - patch.UvMin.X, patch.UvMin.Y - patch.UvMax.Y);
        for (var y = 0; y < 3; y++)
            for (var x = 0; x < 3; x++)
            {
                Vector2 from = new(places[x].X, places[y].Y), till = new(places[x + 1].X, places[y + 1].Y);
                if (till.X > from.X && till.Y > from.Y)
                    Quad(to, from, till, uv + span * new Vector2(shares[x].X, shares[y].Y), uv + span * new Vector2(shares[x + 1].X, shares[y + 1].Y), look, fill, size);
            }
    }

    /// <summary>Draws triangles, three indices each; with a picture its colours are multiplied.</summary>
    public void DrawMesh(ReadOnlySpan<MeshVertex> mesh, ReadOnlySpan<short> triangles, in Matrix3x2 at, Sprite? sprite = null, in Look look = default)
    {
        if (_textures is null) return;
        var to = at * View;
        Vector2 uv, span = default;
        if (sprite is null) uv = UseSolid();
        else if (FindShown(sprite, to, sprite.Size) is { } patch)
        {
            Use(patch);
            uv = patch.UvMin;
            span = patch.UvMax - patch.UvMin;
        }
        else return;
        Span<Vertex> corners = stackalloc Vertex[3];
        for (var i = 0; i + 2 < triangles.Length; i += 3)
        {
            for (var j = 0; j < 3; j++)
            {
                ref readonly var corner = ref mesh[(ushort)triangles[i + j]];
                corners[j] = new Vertex(Vector2.Transform(corner.Position, to), uv + span * corner.Uv, look.Tinted(corner.Color));
            }
            Polygon(corners);
        }
    }

    public void DrawRectangle(in Matrix3x2 at, Vector2 size, in Look look, Fill fill = default)
    {
        if (_textures is null || fill.Empty) return;
        var uv = UseSolid();
        var to = at * View;
        Vector2 from = default, till = size;
        if (Snap && IsUnscaled(to)) (from, till) = (ToPixels(to, from), ToPixels(to, till));
        Quad(to, from, till, uv, uv, look, fill, size);
    }

    public void DrawLine(Vector2 from, Vector2 to, float width, in Look look)
    {
        if (_textures is null || from == to) return;
        var uv = UseSolid();
        var along = to - from;
        var side = new Vector2(-along.Y, along.X) * (width / along.Length());
        Quad(new Matrix3x2(along.X, along.Y, side.X, side.Y, from.X - side.X / 2, from.Y - side.Y / 2) * View, default, Vector2.One, uv, uv, look);
    }

    /// <summary>Every shared page has white pixels, so plain shapes stay in the batch of the pictures around them.</summary>
    Vector2 UseSolid()
    {
        if (!_onPage) Use(_textures!.Solid, true);
        return new Vector2(2f / Textures.PageSize);
    }

    void Quad(in Matrix3x2 to, Vector2 from, Vector2 till, Vector2 uvFrom, Vector2 uvTill, in Look look, Fill fill, Vector2 whole)
    {
        if (fill.Whole)
        {
            Quad(to, from, till, uvFrom, uvTill, look);
            return;
        }
        var corner = new Vertex(from, uvFrom, look);
        Span<Vertex> corners =
        [
            corner,
            corner with { Position = new Vector2(till.X, from.Y), Uv = new Vector2(uvTill.X, uvFrom.Y) },
            corner with { Position = till, Uv = uvTill },
            corner with { Position = new Vector2(from.X, till.Y), Uv = new Vector2(uvFrom.X, uvTill.Y) },
        ];
        Span<Vertex> one = stackalloc Vertex[6], two = stackalloc Vertex[6];
        var (first, second, either) = fill.Edges(whole);
        if (either)
        {
            TransformVertices(one[..Vertex.Cut(corners, one, first)], to);
            first = new Edge(-first.Normal, -first.Distance);
        }
        var count = Vertex.Cut(corners, one, first);
        TransformVertices(two[..Vertex.Cut(one[..count], two, second)], to);
    }

    void TransformVertices(Span<Vertex> polygon, in Matrix3x2 to)
    {
        foreach (ref var corner in polygon) corner.Position = Vector2.Transform(corner.Position, to);
        Polygon(polygon);
    }

    /// <summary>Adds a convex polygon in pixels of the target, cut to the clip.</summary>
    void Polygon(scoped ReadOnlySpan<Vertex> polygon)
    {
        Span<Vertex> one = stackalloc Vertex[polygon.Length + 4], two = stackalloc Vertex[polygon.Length + 4];
        if (_clips.Count > 0)
        {
            var count = Vertex.Cut(polygon, one, new Edge(Vector2.UnitX, _clip.Low.X));
            count = Vertex.Cut(one[..count], two, new Edge(-Vector2.UnitX, -_clip.High.X));
            count = Vertex.Cut(two[..count], one, new Edge(Vector2.UnitY, _clip.Low.Y));
            count = Vertex.Cut(one[..count], two, new Edge(-Vector2.UnitY, -_clip.High.Y));
            polygon = two[..count];
            var (top, bottom) = (_clip.Top, _clip.Bottom);
            if (top > _clip.Low.Y || bottom < _clip.High.Y)
            {
                // Each part fades by itself, from its line to the edge.
                Span<Vertex> part = stackalloc Vertex[polygon.Length + 2], middle = stackalloc Vertex[polygon.Length + 2];
                count = Vertex.Cut(polygon, part, new Edge(-Vector2.UnitY, -top));
                Add(FadeToEdge(part[..count], _clip.TopEdge, top));
                count = Vertex.Cut(polygon, part, new Edge(Vector2.UnitY, bottom));
                Add(FadeToEdge(part[..count], _clip.BottomEdge, bottom));
                count = Vertex.Cut(polygon, part, new Edge(Vector2.UnitY, top));
                count = Vertex.Cut(part[..count], middle, new Edge(-Vector2.UnitY, -bottom));
                Add(middle[..count]);
                return;
            }
        }
        Add(polygon);
    }

    /// <summary>Makes a polygon transparent towards an edge.</summary>
    static ReadOnlySpan<Vertex> FadeToEdge(Span<Vertex> polygon, float edge, float full)
    {
        foreach (ref var corner in polygon)
            corner.Tint = corner.Tint with { A = (byte)(corner.Tint.A * Math.Clamp((corner.Position.Y - edge) / (full - edge), 0, 1)) };
        return polygon;
    }

    void Add(scoped ReadOnlySpan<Vertex> polygon)
    {
        if (polygon.Length < 3) return;
        Reserve(polygon.Length, (polygon.Length - 2) * 3);
        polygon.CopyTo(_vertices.AsSpan(_vertexCount));
        _tintsOnly &= polygon[0].TintOnly;
        for (var i = 2; i < polygon.Length; i++)
        {
            _indices[_indexCount++] = (short)_vertexCount;
            _indices[_indexCount++] = (short)(_vertexCount + i - 1);
            _indices[_indexCount++] = (short)(_vertexCount + i);
        }
        _vertexCount += polygon.Length;
    }
}
