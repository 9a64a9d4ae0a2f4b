namespace Wardens.Engine;

/// <summary>Reads pictures, and the borders of those that are stretched from the table "slices" beside them.</summary>
internal sealed class SpriteReader(Assets assets)
{
    readonly Lazy<Dictionary<string, Borders>> _slices = new(() => assets.PathOf("slices") is { } path ? Borders.Read(path) : []);

    public Sprite? Read(AssetFile file)
    {
        if (file.Figure is null) return Sprite.FromFile(file.Path, _slices.Value.GetValueOrDefault(file.Address));
        return assets.Now<FigureData>(file.Figure) is { } figure ? Sprite.FromSvg(file.Address, FigureFrame.Fill(file.Text(), figure), file: file.Place) : null;
    }
}
