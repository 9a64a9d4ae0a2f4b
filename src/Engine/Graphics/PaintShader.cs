/*
 * Holds the GLSL for sprites and builds two effects from it through GlslEffect, with the full form
 * only adding a define in front of the same pixel code. Colours are premultiplied from the vertex
 * stage on, so every later step must keep rgb scaled by alpha. The dissolve step compares its
 * amount with the alpha of the second texture, for which CreateNoise makes the pattern.
 */
using Microsoft.Xna.Framework.Graphics;

namespace Wardens.Engine;

/// <summary>The one shader that draws everything, and a light form of it for batches in which only tints occur.</summary>
static class PaintShader
{
    // posFixup is set by the device: it turns the picture over when a texture is drawn into.
    const string Vertex = """
        #ifdef GL_ES
        precision highp float;
        #endif
        uniform vec4 vs_uniforms_vec4[1];
        uniform vec4 posFixup;
        attribute vec4 v0;
        attribute vec4 v1;
        attribute vec4 v2;
        attribute vec4 v3;
        attribute vec4 v4;
        varying vec4 uv;
        varying vec4 tint;
        varying vec4 flash;
        varying vec3 effects;

        void main()
        {
            vec4 scale = vs_uniforms_vec4[0];
            gl_Position = vec4(v0.x * scale.x - 1.0, 1.0 - v0.y * scale.y, 0.0, 1.0);
            gl_Position.y = gl_Position.y * posFixup.y;
            gl_Position.xy += posFixup.zw * gl_Position.ww;
            uv = vec4(v1.xy, v1.xy * scale.zw);
            tint = vec4(v2.rgb * v2.a, v2.a);
            flash = v3;
            effects = v4.xyz;
        }
        """;

    /// <summary>
    /// Grey comes before the tint, so a grey picture can still be coloured. With dissolve d and
    /// noise n, left is n - 1.12d + 0.12: near d = 0 it is at least 0.12, so nothing glows yet, and
    /// at d = 1 it is at most 0, so nothing remains. Lowering only alpha at the end makes
    /// premultiplied blending add light, in the light form too.
    /// </summary>
    const string Pixel = """
        #ifdef GL_ES
        precision mediump float;
        #endif
        uniform sampler2D ps_s0;
        uniform sampler2D ps_s1;
        varying vec4 uv;
        varying vec4 tint;
        varying vec4 flash;
        varying vec3 effects;

        void main()
        {
            vec4 c = texture2D(ps_s0, uv.xy);
        #ifdef LOOKS
            c.rgb += (dot(c.rgb, vec3(0.299, 0.587, 0.114)) - c.rgb) * effects.x;
        #endif
            c *= tint;
        #ifdef LOOKS
            c.rgb += (flash.rgb * c.a - c.rgb) * flash.a;
            if (effects.y > 0.0)
            {
                float left = texture2D(ps_s1, uv.zw).a - effects.y * 1.12 + 0.12;
                c *= smoothstep(0.0, 0.05, left);
                c.rgb = mix(mix(vec3(1.0, 0.48, 0.24), vec3(1.0, 0.84, 0.57), left * 8.0) * c.a, c.rgb, smoothstep(0.07, 0.12, left));
            }
        #endif
            c.a -= c.a * effects.z;
            gl_FragColor = c;
        }
        """;

    public const int NoiseSize = 64;

    /// <summary>
    /// The order binds names to slots: Picture is ps_s0, Noise ps_s1, and the three colours arrive
    /// as v2 (tint), v3 (flash) and v4 (effects).
    /// </summary>
    public static Effect Create(GraphicsDevice device, bool looks) => GlslEffect.Create(device, Vertex, looks ? "#define LOOKS\n" + Pixel : Pixel, ["Scale"], ["Picture", "Noise"],
        (VertexElementUsage.Position, 0), (VertexElementUsage.TextureCoordinate, 0),
        (VertexElementUsage.Color, 0), (VertexElementUsage.Color, 1), (VertexElementUsage.Color, 2));

    /// <summary>Clouds that repeat at their edges, with every brightness equally often, so that a picture dissolves evenly.</summary>
    public static Texture2D CreateNoise(GraphicsDevice device)
    {
        // The fixed seed gives the same pattern for each call.
        var random = new Random(7);
        var sum = new float[NoiseSize * NoiseSize];
        // Grids of 4, 8 and 16 cells add up, weighted by 1 / cells, so coarse clouds dominate.
        for (var cells = 4; cells <= 16; cells *= 2)
        {
            var knots = Enumerable.Range(0, cells * cells).Select(_ => random.NextSingle()).ToArray();
            for (var i = 0; i < sum.Length; i++)
            {
                float x = i % NoiseSize * cells / (float)NoiseSize, y = i / NoiseSize * cells / (float)NoiseSize;
                int left = (int)x, top = (int)y;
                sum[i] += float.Lerp(
                    float.Lerp(Knot(left, top), Knot(left + 1, top), x - left),
                    float.Lerp(Knot(left, top + 1), Knot(left + 1, top + 1), x - left), y - top) / cells;
            }
            // The remainder wraps the last cell to the first knot, which makes the edges meet.
            float Knot(int x, int y) => knots[y % cells * cells + x % cells];
        }
        var places = Enumerable.Range(0, sum.Length).ToArray();
        // Sorting carries the pixel indices along, so i below is a brightness rank: rank 2048 of
        // 4096 gets alpha 127.
        Array.Sort(sum, places);
        var noise = new Color[sum.Length];
        for (var i = 0; i < places.Length; i++) noise[places[i]] = new Color(255, 255, 255, i * 255 / sum.Length);
        var texture = new Texture2D(device, NoiseSize, NoiseSize);
        texture.SetData(noise);
        return texture;
    }
}
