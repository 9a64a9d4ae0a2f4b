namespace Wardens.Engine;

/// <summary>Reads pictures, and the borders of those that are stretched from the table "slices" beside them.</summary>
internal sealed class SpriteReader(Assets assets)
{
    readonly Lazy<Dictionary<string, Borders>> _slices = new(() => ReadSlices(assets));

    public Sprite Read(AssetFile file) => Sprite.FromFile(file.Path, _slices.Value.GetValueOrDefault(file.Address));

    static Dictionary<string, Borders> ReadSlices(Assets assets)
    {
        var slices = new Dictionary<string, Borders>();
        if (!assets.Has("slices")) return slices;
        foreach (var line in assets.Now<string>("slices")!.Split('\n').Skip(1))
            if (line.Split('\t', 2) is [var part, var borders] && Values.Parse(typeof(Borders), borders.Replace('\t', ' '), out _) is Borders found)
                slices[part] = found;
        return slices;
    }
}
