using System.Reflection;
using System.Reflection.Metadata;
using System.Reflection.Metadata.Ecma335;
using System.Reflection.PortableExecutable;

namespace Wardens.Game;

/// <summary>Finds all string literals in the code, so that a wrong name in one of them is found before a player comes across it.</summary>
public static class CodeNames
{
    /// <summary>The literals of an assembly.</summary>
    public static IEnumerable<string> In(Assembly code)
    {
        using var file = new PEReader(File.OpenRead(code.Location));
        var reader = file.GetMetadataReader();
        for (var literal = reader.GetNextHandle(MetadataTokens.UserStringHandle(0)); !literal.IsNil; literal = reader.GetNextHandle(literal))
            yield return reader.GetUserString(literal);
    }
}
