namespace Wardens.Game;

/// <summary>Checks the game's tables together with its texts.</summary>
public static class GameContent
{
    /// <summary>All that is wrong with the tables of a content folder, read once in each language. Sound tables are loaded when it
    /// returns.</summary>
    public static List<ContentFault> Check(string content)
    {
        var faults = new List<ContentFault>();
        foreach (var texts in Directory.EnumerateFiles(Path.Combine(content, "texts"), "GameText_*.json").Order(StringComparer.Ordinal))
        {
            znGameText.Clear();
            if (znGameText.LoadTextJson(File.ReadAllText(texts), znTextKind.Data))
                faults.AddRange(ContentCheck.Run(Path.Combine(content, "tables"), znGameText.IsHasText).Select(fault => fault with { Expected = $"{fault.Expected} ({Path.GetFileName(texts)})" }));
            else faults.Add(new(Path.GetFileName(texts), 0, "", "", "a JSON object"));
        }
        return faults;
    }
}
