namespace Wardens.Engine;

/// <summary>Reads pictures, and the borders of those that are stretched from the table "slices" beside them.</summary>
internal sealed class SpriteReader(Assets assets)
{
    readonly Lazy<Dictionary<string, Borders>> _slices = new(() => assets.PathOf("slices") is { } path ? Borders.Read(path) : []);

    public Sprite Read(AssetFile file) => Sprite.FromFile(file.Path, _slices.Value.GetValueOrDefault(file.Address));
}
