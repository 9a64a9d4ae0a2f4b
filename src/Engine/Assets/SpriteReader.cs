namespace Wardens.Engine;

/// <summary>Reads pictures. The borders of those that can be stretched come from the table "slices" beside them.</summary>
internal sealed class SpriteReader(Assets assets)
{
    readonly Lazy<Dictionary<string, Borders>> _slices = new(() => assets.PathOf("slices") is { } path ? Borders.Read(path) : []);

    public Sprite Read(AssetFile file)
    {
        var borders = _slices.Value.GetValueOrDefault(file.Address);
        if (!file.Path.EndsWith(".svg", StringComparison.OrdinalIgnoreCase)) return Sprite.FromFile(file.Path, borders);
        var svg = file.Text();
        if (FigureFrame.HasFigures(svg)) svg = FigureFrame.Fill(svg, name => (name ?? file.Figure) is { } address ? assets.LoadNow<FigureData>(address) : null, file.Skin);
        return Sprite.FromSvg(Path.GetFileNameWithoutExtension(file.Path), svg, borders, file.Path);
    }
}
