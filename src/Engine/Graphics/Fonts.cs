using System.Runtime.InteropServices;
using HarfBuzzSharp;
using SkiaSharp;

namespace Wardens.Engine;

/// <summary>The fonts of the system, by language.</summary>
public static class Fonts
{
    static readonly Lock Gate = new();
    static readonly Dictionary<(string Family, bool Bold), FontFace> Faces = [];
    static readonly Dictionary<(string? Language, bool Bold), FontFace> Chosen = [];
    static readonly Dictionary<(int Character, bool Bold), FontFace?> Substitutes = [];

    // On Linux the drawing library knows no system fonts, so their files are looked up here.
    static string[]? _files;
    static List<SKTypeface>? _others;

    /// <summary>The language of texts whose style names none: ENG, KOR, JPN, CHN, TWN or any other.</summary>
    public static string Language { get; set; } = "ENG";

    static string[] Files => _files ??= !OperatingSystem.IsLinux() ? []
        : Search([$"{Home}/.local/share/fonts", $"{Home}/.fonts", "/usr/local/share/fonts", "/usr/share/fonts"]);

    static string Home => Environment.GetFolderPath(Environment.SpecialFolder.UserProfile);

    /// <summary>Whether there is a font for a language. Without any font, English still shows in plain letters of the engine's own.</summary>
    public static bool CanWrite(string? language)
    {
        var letter = Region(language) switch { null => 'a', "KR" => '가', "JP" => 'あ', _ => '夜' };
        return Find(language, bold: false) is SystemFace face && face.Has(letter) || Substitute(letter, bold: false) is not null;
    }

    /// <summary>Uses the fonts of these folders from now on, or those of the system if none is given.</summary>
    public static void Use(params string[] folders)
    {
        lock (Gate)
        {
            (_files, _others) = (folders.Length > 0 ? Search(folders) : null, null);
            Faces.Clear();
            Chosen.Clear();
            Substitutes.Clear();
        }
    }

    /// <summary>True where glyphs fill the whole square, so that lines need more air.</summary>
    internal static bool HasSquareGlyphs(string? language) => Region(language) is not null;

    internal static FontFace Find(string? language, bool bold)
    {
        lock (Gate)
        {
            if (Chosen.TryGetValue((language, bold), out var known)) return known;
            // One family covers all languages; its faces differ in the shapes that each country is used to.
            string[] families = Region(language) switch
            {
                "KR" => ["Noto Sans CJK KR", "Source Han Sans KR", "Noto Sans KR", "Apple SD Gothic Neo", "Malgun Gothic"],
                "JP" => ["Noto Sans CJK JP", "Source Han Sans JP", "Noto Sans JP", "Hiragino Sans", "Yu Gothic", "Meiryo"],
                "TC" => ["Noto Sans CJK TC", "Source Han Sans TC", "Noto Sans TC", "PingFang TC", "Microsoft JhengHei"],
                "SC" => ["Noto Sans CJK SC", "Source Han Sans SC", "Noto Sans SC", "PingFang SC", "Microsoft YaHei"],
                // Only the Korean face has the narrow quotation marks that other languages need.
                _ => ["Noto Sans CJK KR", "Source Han Sans KR", "Noto Sans KR", "Helvetica Neue", "Segoe UI"],
            };
            foreach (var family in families)
                if (Match(family, bold) is { } found) return Chosen[(language, bold)] = Face(found, bold);
            Log.ErrorOnce("No font has Chinese, Japanese and Korean letters. Install Noto Sans CJK: "
                + "fonts-noto-cjk (Debian, Ubuntu), google-noto-sans-cjk-fonts (Fedora), noto-fonts-cjk (Arch).");
            return Chosen[(language, bold)] = Files.Select(file => SKTypeface.FromFile(file)).Append(SKTypeface.Default)
                .FirstOrDefault(IsSound) is { } any ? Face(any, bold) : new PenFace(bold);
        }
    }

    /// <summary>The font for a letter that the chosen one lacks, as in the name of a player from elsewhere.</summary>
    internal static FontFace? Substitute(int character, bool bold)
    {
        lock (Gate)
        {
            if (Substitutes.TryGetValue((character, bold), out var known)) return known;
            using var style = Style(bold);
            var found = SKFontManager.Default.MatchCharacter(null, style, null, character) ?? (_others ??= FindOthers()).Find(Has);
            return Substitutes[(character, bold)] = found is null ? null : Face(found, bold);
        }

        bool Has(SKTypeface other)
        {
            using var font = other.ToFont();
            return font.ContainsGlyph(character);
        }
    }

    static string[] Search(string[] folders)
    {
        var all = new EnumerationOptions { RecurseSubdirectories = true, IgnoreInaccessible = true };
        return folders.Where(Directory.Exists)
            .SelectMany(folder => Directory.EnumerateFiles(folder, "*.?t?", all).Order(StringComparer.Ordinal))
            .Where(file => Path.GetExtension(file) is ".ttc" or ".ttf" or ".otf")
            .ToArray();
    }

    static List<SKTypeface> FindOthers() => Files
        .Where(file => Path.GetFileName(file) is var name && (name.StartsWith("NotoSans") && name.Contains("-Regular") || name.StartsWith("DejaVuSans.")))
        .Select(file => SKTypeface.FromFile(file)).Where(face => face is not null).ToList();

    /// <summary>A damaged file may still have its names, but no letters.</summary>
    static bool IsSound(SKTypeface? face)
    {
        if (face is null) return false;
        using var font = face.ToFont();
        using var path = font.GetGlyphPath(font.GetGlyph('a'));
        return font.ContainsGlyph('a') && path is { IsEmpty: false };
    }

    static SKTypeface? Match(string family, bool bold)
    {
        using var style = Style(bold);
        if (SKFontManager.Default.MatchFamily(family, style) is { } known) return known;
        // A collection holds the faces of all regions; its file is named after what they share.
        var start = family[..family.LastIndexOf(' ')].Replace(" ", "");
        foreach (var file in Files)
        {
            var name = Path.GetFileNameWithoutExtension(file);
            if (!name.StartsWith(start, StringComparison.OrdinalIgnoreCase) || !name.EndsWith(bold ? "-Bold" : "-Regular")) continue;
            for (var i = 0; SKTypeface.FromFile(file, i) is { } face; i++)
            {
                if (face.FamilyName == family && IsSound(face)) return face;
                face.Dispose();
            }
        }
        return null;
    }

    static FontFace Face(SKTypeface typeface, bool bold) =>
        Faces.TryGetValue((typeface.FamilyName, bold), out var face) ? face : Faces[(typeface.FamilyName, bold)] = new SystemFace(typeface, bold);

    static SKFontStyle Style(bool bold) =>
        new(bold ? SKFontStyleWeight.Bold : SKFontStyleWeight.Normal, SKFontStyleWidth.Normal, SKFontStyleSlant.Upright);

    static string? Region(string? language) => (language ?? Language).ToUpperInvariant() switch
    {
        "KOR" or "KO" or "KR" => "KR",
        "JPN" or "JA" or "JP" => "JP",
        "TWN" or "TW" or "TC" => "TC",
        "CHN" or "ZH" or "CN" or "SC" => "SC",
        _ => null,
    };
}

/// <summary>One font in one weight: finds the glyphs of a text with their distances, and draws them.</summary>
abstract class FontFace
{
    public abstract SKTypeface Typeface { get; }

    public abstract bool Has(int character);

    /// <summary>Adds the glyphs of a run. Their distances are in font sizes, so that they hold for every size.</summary>
    public abstract void Shape(ReadOnlySpan<char> run, int start, List<Letter> letters);

    /// <summary>The outline of a glyph, in pixels with y down.</summary>
    public abstract SKPath? Path(ushort glyph, float pixels);
}

/// <summary>A font of the system.</summary>
sealed class SystemFace : FontFace
{
    static readonly Lock Gate = new();
    static readonly HarfBuzzSharp.Buffer Buffer = new();
    static readonly Feature[] Features = [];

    readonly SKTypeface _typeface;
    readonly HarfBuzzSharp.Font _shaper;
    readonly float _unit;
    readonly bool _embolden;

    public SystemFace(SKTypeface typeface, bool bold)
    {
        _typeface = typeface;
        _embolden = bold && typeface.FontWeight < 600;
        // Table by table, since the whole collection takes 20 MB.
        var face = new Face((_, tag) => Table(tag)) { UnitsPerEm = typeface.UnitsPerEm };
        _shaper = new HarfBuzzSharp.Font(face);
        _shaper.SetFunctionsOpenType();
        _shaper.SetScale(typeface.UnitsPerEm, typeface.UnitsPerEm);
        _unit = 1f / typeface.UnitsPerEm;
    }

    public override SKTypeface Typeface => _typeface;

    public override bool Has(int character) => _shaper.TryGetNominalGlyph(character, out _);

    public override void Shape(ReadOnlySpan<char> run, int start, List<Letter> letters)
    {
        lock (Gate)
        {
            Buffer.ClearContents();
            Buffer.AddUtf16(run);
            Buffer.GuessSegmentProperties();
            _shaper.Shape(Buffer, Features);
            var glyphs = Buffer.GetGlyphInfoSpan();
            var places = Buffer.GetGlyphPositionSpan();
            letters.EnsureCapacity(letters.Count + glyphs.Length);
            for (var i = 0; i < glyphs.Length; i++)
                letters.Add(new Letter
                {
                    Face = this,
                    Glyph = (ushort)glyphs[i].Codepoint,
                    At = start + (int)glyphs[i].Cluster,
                    Advance = places[i].XAdvance * _unit,
                    Offset = new Vector2(places[i].XOffset, places[i].YOffset) * _unit,
                });
        }
    }

    public override SKPath? Path(ushort glyph, float pixels)
    {
        using var font = new SKFont(_typeface, pixels) { Subpixel = true, Hinting = SKFontHinting.None, Embolden = _embolden };
        return font.GetGlyphPath(glyph);
    }

    Blob Table(Tag tag)
    {
        if (!_typeface.TryGetTableData(tag, out var data)) return Blob.Empty;
        var memory = Marshal.AllocHGlobal(data.Length);
        Marshal.Copy(data, 0, memory, data.Length);
        return new Blob(memory, data.Length, MemoryMode.ReadOnly, () => Marshal.FreeHGlobal(memory));
    }
}
