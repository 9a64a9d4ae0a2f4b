using System.Xml;
using SkiaSharp;

namespace Wardens.Engine;

/// <summary>
/// A picture with a name and a size in units, both known at once. Its textures belong to the <see cref="Painter"/> that draws it,
/// which makes them anew for another window while the sprite stays the same.
/// </summary>
public sealed class Sprite
{
    /// <summary>The mark that stands where a picture is missing or broken.</summary>
    public static readonly Sprite Missing = FromSvg("missing", """
        <svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 64 64">
          <rect x="2" y="2" width="60" height="60" rx="8" fill="#FF3BD4" stroke="#14162B" stroke-width="4"/>
          <path d="M18 18 L46 46 M46 18 L18 46" stroke="#14162B" stroke-width="8" stroke-linecap="round"/>
        </svg>
        """);

    internal readonly Art? Art;
    // Most sprites are drawn in one or two sizes; the one used last stands first.
    internal readonly List<Patch> Patches = [];

    /// <summary>The texture, if this is the picture of a <see cref="RenderTexture"/>.</summary>
    internal Patch? Live;

    internal Sprite(string name, Vector2 size, Borders borders, Art? art)
    {
        Name = name;
        Size = size;
        Borders = borders;
        Art = art;
    }

    public string Name { get; }

    /// <summary>The natural size in units: the view box of an SVG, the pixels of an image.</summary>
    public Vector2 Size { get; }

    public Borders Borders { get; }

    /// <summary>Reads an SVG or image file; one that cannot be read is named in the log and gives <see cref="Missing"/>.</summary>
    public static Sprite FromFile(string path, Borders borders = default)
    {
        var name = Path.GetFileNameWithoutExtension(path);
        try
        {
            return Path.GetExtension(path).Equals(".svg", StringComparison.OrdinalIgnoreCase)
                ? FromSvg(name, File.ReadAllText(path), borders, path)
                : FromImage(name, File.ReadAllBytes(path), borders, path);
        }
        catch (Exception e) when (Files.IsTrouble(e))
        {
            Log.Error($"{path}: expected a picture that can be read: {e.Message}");
            return Missing;
        }
    }

    /// <summary>A picture from SVG text. A broken one is named in the log, with file and line, and gives <see cref="Missing"/>.</summary>
    public static Sprite FromSvg(string name, string svg, Borders borders = default, string? file = null)
    {
        try
        {
            return new Sprite(name, SvgCheck.SizeOf(svg), borders, new SvgArt(svg));
        }
        catch (XmlException e)
        {
            Log.Error($"{file ?? name}({e.LineNumber}): {e.Message.Split(" Line ")[0]}");
            return Missing;
        }
    }

    /// <summary>A picture from the bytes of a PNG or JPEG; what is neither is named in the log and gives <see cref="Missing"/>.</summary>
    public static Sprite FromImage(string name, byte[] image, Borders borders = default, string? file = null)
    {
        using var data = SKData.CreateCopy(image);
        using var codec = SKCodec.Create(data);
        if (codec is not null) return new Sprite(name, new Vector2(codec.Info.Width, codec.Info.Height), borders, new ImageArt(image));
        Log.Error($"{file ?? name}: expected a PNG or JPEG image");
        return Missing;
    }

    public override string ToString() => $"{Name} ({Size.X:0.#} x {Size.Y:0.#})";
}
