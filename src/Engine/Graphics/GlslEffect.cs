using System.Text;
using Microsoft.Xna.Framework.Graphics;

namespace Wardens.Engine;

/// <summary>Makes an effect from GLSL text, in the binary form that the effect reader expects, so that no shader compiler is needed.</summary>
static class GlslEffect
{
    const byte Version = 11;

    /// <param name="vertex">Reads its inputs as v0, v1 … in the order of <paramref name="inputs"/>, and the vec4 parameters through vs_uniforms_vec4.</param>
    /// <param name="pixel">Reads its textures as ps_s0, ps_s1 …, in the order of <paramref name="textures"/>.</param>
    public static Effect Create(GraphicsDevice device, string vertex, string pixel, string[] parameters, string[] textures,
        params (VertexElementUsage Usage, int Index)[] inputs)
    {
        using var stream = new MemoryStream();
        using var file = new BinaryWriter(stream);
        file.Write("MGFX"u8);
        file.Write(Version);
        file.Write((byte)0);    // OpenGL
        // Effects with the same key share their shaders.
        file.Write(string.GetHashCode(vertex + pixel, StringComparison.Ordinal));
        Uniforms();
        file.Write(2);    // shaders
        PixelShader();
        VertexShader();
        Parameters();
        Technique();
        file.Write("MGFX"u8);
        return new Effect(device, stream.ToArray());

        void Uniforms()
        {
            file.Write(1);
            file.Write("vs_uniforms_vec4");
            file.Write((short)(16 * parameters.Length));
            file.Write(parameters.Length);
            for (var i = 0; i < parameters.Length; i++)
            {
                file.Write(i);
                file.Write((ushort)(16 * i));
            }
        }

        void PixelShader()
        {
            Shader(false, pixel);
            file.Write((byte)textures.Length);
            for (var i = 0; i < textures.Length; i++)
            {
                file.Write((byte)0);    // two-dimensional
                file.Write((byte)i);
                file.Write((byte)i);
                file.Write(false);      // no sampler state of its own
                file.Write($"ps_s{i}");
                file.Write((byte)(parameters.Length + i));
            }
            file.Write((byte)0);    // no uniforms
            file.Write((byte)0);    // no inputs of its own
        }

        void VertexShader()
        {
            Shader(true, vertex);
            file.Write((byte)0);    // no textures
            file.Write((byte)1);
            file.Write((byte)0);    // the uniforms above
            file.Write((byte)inputs.Length);
            for (var i = 0; i < inputs.Length; i++)
            {
                file.Write($"v{i}");
                file.Write((byte)inputs[i].Usage);
                file.Write((byte)inputs[i].Index);
                file.Write((short)0);
            }
        }

        void Parameters()
        {
            file.Write(parameters.Length + textures.Length);
            foreach (var name in parameters)
            {
                Parameter(EffectParameterClass.Vector, EffectParameterType.Single, name, 1, 4);
                file.Write(new byte[16]);
            }
            foreach (var name in textures) Parameter(EffectParameterClass.Object, EffectParameterType.Texture2D, name, 0, 0);
        }

        void Technique()
        {
            file.Write(1);
            file.Write("Main");
            file.Write(0);
            file.Write(1);    // pass
            file.Write("");
            file.Write(0);
            file.Write(1);    // the vertex shader's place above
            file.Write(0);    // the pixel shader's
            file.Write(new byte[3]);    // no states for blending, depth and rasteriser
        }

        void Shader(bool isVertex, string code)
        {
            var text = Encoding.ASCII.GetBytes(code);
            file.Write(isVertex);
            file.Write("");
            file.Write("main");
            file.Write(text.Length);
            file.Write(text);
        }

        void Parameter(EffectParameterClass kind, EffectParameterType type, string name, byte rows, byte columns)
        {
            file.Write((byte)kind);
            file.Write((byte)type);
            file.Write(name);
            file.Write("");
            file.Write(0);
            file.Write(rows);
            file.Write(columns);
            file.Write(0);
            file.Write(0);
        }
    }
}
