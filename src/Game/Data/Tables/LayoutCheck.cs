using System.Reflection;
using System.Text.RegularExpressions;

namespace Wardens.Game;

/// <summary>Names the screens that code asks for and that have no layout.</summary>
public static partial class LayoutCheck
{
    /// <summary>A screen that is still to come. No quest leads there.</summary>
    const string Planned = "UIAdventurePanel";

    /// <param name="content">The folder with all layouts.</param>
    /// <param name="code">An assembly whose string literals contain the names of screens and their parts, or the beginnings of such names.</param>
    public static IEnumerable<ContentFault> Run(string content, Assembly code)
    {
        var layouts = Directory.GetFiles(content, "*.xml", SearchOption.AllDirectories);
        var known = layouts.SelectMany(path => Part.Matches(File.ReadAllText(path)).Select(part => part.Groups[1].Value))
            .Concat(layouts.Select(path => Path.GetFileNameWithoutExtension(path)))
            .Concat(Enum.GetValues<znDataInfoType>().SkipLast(1).SelectMany(TableColumns.Of).Select(column => column.Name)).Append(Planned).ToHashSet();
        return CodeNames.In(code).Where(name => Screen.IsMatch(name) && !IsKnown(name))
            .Select(name => new ContentFault(Path.GetFileName(code.Location), 0, "literal", name, "the name of a layout"));

        // The cells of a list are numbered.
        bool IsKnown(string name) => known.Contains(name) || known.Contains(name.TrimEnd([.. "0123456789"]))
            || name.EndsWith('_') && known.Any(layout => layout.StartsWith(name, StringComparison.Ordinal));
    }

    /// <summary>Matches the names of screens and lessons, but not of pictures.</summary>
    [GeneratedRegex(@"^(UI(?!_Skin_)\w+|Tutorial_\w+|[A-Z]\w+(Panel|Popup))(?<!^GT_.*)$")]
    private static partial Regex Screen { get; }

    [GeneratedRegex(@"\bname=""(\w+)""")]
    private static partial Regex Part { get; }
}
