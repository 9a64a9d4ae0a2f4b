using System.Reflection;
using System.Reflection.Metadata;
using System.Reflection.Metadata.Ecma335;
using System.Reflection.PortableExecutable;

namespace Wardens.Game;

/// <summary>Knows all texts that stand in code, so that a name which is wrong there is found before anybody comes to it.</summary>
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
