using System.Runtime.InteropServices;
using Microsoft.Xna.Framework.Graphics;

namespace Wardens.Engine;

/// <summary>A corner in the format of the shader. It carries the whole look, so that a change of look never ends a batch.</summary>
[StructLayout(LayoutKind.Sequential, Pack = 4)]
struct Vertex(Vector2 position, Vector2 uv, in Look look) : IVertexType
{
    public Vector2 Position = position;
    public Vector2 Uv = uv;
    public Color Tint = look.Tint;
    public uint Flash = look.FlashBits;
    public uint Effects = look.EffectBits;

    public static readonly VertexDeclaration Declaration = new(
        new VertexElement(0, VertexElementFormat.Vector2, VertexElementUsage.Position, 0),
        new VertexElement(8, VertexElementFormat.Vector2, VertexElementUsage.TextureCoordinate, 0),
        new VertexElement(16, VertexElementFormat.Color, VertexElementUsage.Color, 0),
        new VertexElement(20, VertexElementFormat.Color, VertexElementUsage.Color, 1),
        new VertexElement(24, VertexElementFormat.Color, VertexElementUsage.Color, 2));

    /// <summary>True if the light shader is enough: no flash, no grey, no dissolving.</summary>
    public readonly bool TintOnly => (Flash & 0xff000000 | Effects & 0xffff) == 0;

    readonly VertexDeclaration IVertexType.VertexDeclaration => Declaration;

    public static Vertex Between(in Vertex a, in Vertex b, float share) => a with
    {
        Position = Vector2.Lerp(a.Position, b.Position, share),
        Uv = Vector2.Lerp(a.Uv, b.Uv, share),
        Tint = Color.Lerp(a.Tint, b.Tint, share),
    };

    /// <summary>Keeps the part of a convex polygon that lies inside the edge; returns its number of corners.</summary>
    public static int Cut(ReadOnlySpan<Vertex> polygon, Span<Vertex> kept, Edge edge)
    {
        var count = 0;
        for (var i = 0; i < polygon.Length; i++)
        {
            ref readonly var a = ref polygon[i];
            ref readonly var b = ref polygon[i + 1 == polygon.Length ? 0 : i + 1];
            float from = edge.DistanceTo(a.Position), to = edge.DistanceTo(b.Position);
            if (from >= 0) kept[count++] = a;
            if (from >= 0 != to >= 0) kept[count++] = Between(a, b, from / (from - to));
        }
        return count;
    }
}

/// <summary>A corner of a free shape: its place, the place in the picture (0 to 1 from the top left) and its colour.</summary>
public readonly record struct MeshVertex(Vector2 Position, Vector2 Uv, Color Color);
