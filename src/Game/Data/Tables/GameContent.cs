namespace Wardens.Game;

/// <summary>Checks the game's tables and texts, and all that asks for a text or a layout.</summary>
public static class GameContent
{
    /// <summary>All faults in the tables and texts of a content folder, read once in each language. Tables without faults are loaded when it returns.</summary>
    public static List<ContentFault> Check(string content, Func<string, bool>? hasPicture = null)
    {
        var faults = LayoutCheck.Run(Path.Combine(content, "layouts"), typeof(GameContent).Assembly).ToList();
        var layouts = Directory.EnumerateFiles(Path.Combine(content, "layouts"), "*.xml", SearchOption.AllDirectories).Select(Path.GetFileNameWithoutExtension).ToHashSet();
        var (languages, found) = (0, new List<(ContentFault Fault, string Texts)>());
        foreach (var texts in Directory.EnumerateFiles(Path.Combine(content, "texts"), "GameText_*.json").Order(StringComparer.Ordinal))
        {
            znGameText.Clear();
            var (name, start) = (Path.GetFileName(texts), texts.Replace("GameText_", "GameStartText_", StringComparison.Ordinal));
            Log.FaultHandler = text => faults.Add(new(name, 0, "", text, "a load without a word"));
            var isRead = znGameText.LoadTextJson(File.ReadAllText(start), znTextKind.Start) && znGameText.LoadTextJson(File.ReadAllText(texts), znTextKind.Data);
            Log.FaultHandler = null;
            if (!isRead) continue;
            languages++;
            found.AddRange(ContentCheck.Run(Path.Combine(content, "tables"), znGameText.IsHasText, hasPicture, layouts.Contains)
                .Concat(TextCheck.Run(content, [start, texts], typeof(GameContent).Assembly)).Distinct().Select(fault => (fault, name)));
        }
        // A fault that occurs in every language is listed once, without naming one.
        foreach (var fault in found.GroupBy(one => one.Fault, one => one.Texts))
            faults.Add(fault.Count() == languages ? fault.Key : fault.Key with { Expected = $"{fault.Key.Expected} ({string.Join(", ", fault)})" });
        return faults;
    }
}
