namespace Wardens.Engine;

/// <summary>A file of the content folder, as its reader sees it.</summary>
/// <param name="Address">The name by which the game asks for it.</param>
/// <param name="Path">Where it lies on disk.</param>
/// <param name="Place">Its path within the content folder, for messages and labels.</param>
/// <param name="Figure">The address of the figure shown, for a frame that many figures share.</param>
/// <param name="Skin">What that figure wears.</param>
public readonly record struct AssetFile(string Address, string Path, string Place, string? Figure = null, string Skin = "")
{
    public string Text() => File.ReadAllText(Path);

    public byte[] Bytes() => File.ReadAllBytes(Path);
}
