using System.Reflection;
using System.Text.Json;
using System.Text.RegularExpressions;
using System.Xml;
using System.Xml.Linq;

namespace Wardens.Game;

/// <summary>Names the texts that code, layouts and scripts ask for and that no language file has.</summary>
public static partial class TextCheck
{
    /// <summary>All that are missing in the text files of one language.</summary>
    /// <param name="content">The folder with layouts, scripts and lists.</param>
    /// <param name="code">An assembly whose string literals contain text keys, or the beginnings of some.</param>
    public static IEnumerable<ContentFault> Run(string content, IEnumerable<string> texts, Assembly code)
    {
        var keys = texts.SelectMany(Keys).ToHashSet();
        return InCode(code).Where(use => !keys.Any(key => key.StartsWith(use.Found, StringComparison.Ordinal)))
            .Concat(InFiles(content).Where(use => !keys.Contains(use.Found)));
    }

    [GeneratedRegex(@"\bGT_\w*")]
    private static partial Regex Key { get; }

    static IEnumerable<string> Keys(string file)
    {
        using var texts = JsonDocument.Parse(File.ReadAllText(file), znGameText.Json);
        foreach (var member in texts.RootElement.EnumerateObject())
            if (member.Value.ValueKind != JsonValueKind.Object) yield return member.Name;
            else foreach (var text in member.Value.EnumerateObject()) yield return text.Name;
    }

    static IEnumerable<ContentFault> InCode(Assembly code) =>
        from literal in CodeNames.In(code)
        from Match key in Key.Matches(literal)
        select new ContentFault(Path.GetFileName(code.Location), 0, "literal", key.Value, "the key of a game text, or how one begins");

    static IEnumerable<ContentFault> InFiles(string content)
    {
        foreach (var path in Directory.EnumerateFiles(content, "*.xml", SearchOption.AllDirectories).Order(StringComparer.Ordinal))
        {
            // A broken file is skipped: its loader reports the fault.
            var place = Path.GetRelativePath(content, path);
            foreach (var attribute in new Faults(place).Load(File.ReadAllText(path))?.DescendantsAndSelf().Attributes() ?? [])
                foreach (Match key in Key.Matches(attribute.Value))
                    yield return new(place, ((IXmlLineInfo)attribute).LineNumber, $"{attribute.Name}", key.Value, "the key of a game text");
        }
        foreach (var path in Directory.EnumerateFiles(content, "*.txt", SearchOption.AllDirectories).Order(StringComparer.Ordinal))
            foreach (var (index, line) in File.ReadLines(path).Index())
                foreach (Match key in Key.Matches(line))
                    yield return new(Path.GetRelativePath(content, path), index + 1, "", key.Value, "the key of a game text");
    }
}
