using System.Globalization;
using System.Xml;
using System.Xml.Linq;

namespace Wardens.Game;

/// <summary>Reads the XML files in which people write the scripts of the game.</summary>
public static class znXmlDocument
{
    /// <summary>The root of a file, which may be given by its path or its bare name; null, with a line in the log, when it cannot be read.</summary>
    public static znXmlNode? LoadAsset(string filePath)
    {
        var name = Path.GetFileNameWithoutExtension(filePath);
        return App.Current.Assets.LoadNow<string>(name) is { } text ? Parse(name, text) : null;
    }

    /// <summary>All elements with this name directly below the root of each file in a list.</summary>
    public static IEnumerable<znXmlNode> LoadAll(string list, string element) =>
        from file in znJsonAssetLoader.Load<znBattleAssetList>(list)?.assets ?? []
        let root = LoadAsset(file)
        where root is not null
        from node in root.GetChilds(element)
        select node;

    /// <summary>Adds the records of all files in a list, by their names. An element of another kind, or a name that already exists, is logged and ends
    /// the reading; earlier records stay.</summary>
    public static void LoadNamed<T>(string list, string element, Func<znXmlNode, T?> load, Dictionary<string, T> records) where T : class
    {
        foreach (var file in znJsonAssetLoader.Load<znBattleAssetList>(list)?.assets ?? [])
        {
            if (LoadAsset(file) is not { } root) return;
            foreach (var node in root.GetChilds())
            {
                if (node.name != element) node.ErrorPrint($"[{element}]가 Node가 아님 [{node.name}]");
                else if (load(node) is not { } record || records.TryAdd(node.Get("Name"), record)) continue;
                else node.ErrorPrint($"{element}에 같은 이름! [{node.Get("Name")}]");
                return;
            }
        }
    }

    public static znXmlNode? Parse(string name, string text)
    {
        try
        {
            return new(XDocument.Parse(text, LoadOptions.SetLineInfo).Root!, name);
        }
        catch (XmlException fault)
        {
            Log.Error($"xml load error : {name} {fault.Message}");
            return null;
        }
    }
}

/// <summary>An element of a script. A faulty attribute is logged with file and line, and leaves the value unchanged.</summary>
public sealed class znXmlNode(XElement element, string fileName)
{
    readonly HashSet<string> _read = [];

    public string name => element.Name.LocalName;

    /// <summary>File and line.</summary>
    public string place => $"{fileName}({((IXmlLineInfo)element).LineNumber})";

    /// <summary>The first child of that name, or none.</summary>
    public znXmlNode? GetChild(string strNodeName) => element.Element(strNodeName) is { } child ? new(child, fileName) : null;

    public IEnumerable<znXmlNode> GetChilds(string strNodeName) => element.Elements(strNodeName).Select(child => new znXmlNode(child, fileName));

    /// <summary>All children in their order.</summary>
    public IEnumerable<znXmlNode> GetChilds() => element.Elements().Select(child => new znXmlNode(child, fileName));

    /// <summary>Reads an attribute into the value. False when it is missing or wrong.</summary>
    public bool GetAttr<T>(string strAttrName, ref T value)
    {
        _read.Add(strAttrName);
        if (element.Attribute(strAttrName) is not { } attribute) return false;
        if (Parse(typeof(T), attribute.Value) is T parsed)
        {
            value = parsed;
            return true;
        }
        ErrorPrint($"{strAttrName} holds \"{attribute.Value}\", which is no {typeof(T).Name}");
        return false;
    }

    /// <summary>The value of an attribute, or another one where it is missing or wrong.</summary>
    public T Get<T>(string strAttrName, T otherwise)
    {
        GetAttr(strAttrName, ref otherwise);
        return otherwise;
    }

    /// <summary>The text of an attribute, empty where there is none.</summary>
    public string Get(string strAttrName) => Get(strAttrName, "");

    /// <summary>The flags in an attribute, separated by blanks, up to the first that does not exist.</summary>
    public znAttrFlags<T> GetFlags<T>(string strAttrName) where T : unmanaged, Enum
    {
        var flags = new znAttrFlags<T>();
        foreach (var word in Get(strAttrName).Split(' ', StringSplitOptions.RemoveEmptyEntries))
        {
            if (!Enum.TryParse<T>(word, out var flag))
            {
                ErrorPrint($"{strAttrName} {word}  비정상!");
                break;
            }
            flags.SetAttr(flag);
        }
        return flags;
    }

    /// <summary>Reports the attributes that were never read.</summary>
    public void CheckAttrs()
    {
        foreach (var attribute in element.Attributes())
            if (!_read.Contains(attribute.Name.LocalName)) ErrorPrint($"잘못된 Attrbutes [{attribute.Name.LocalName}]");
    }

    /// <summary>Logs a fault of this element.</summary>
    public void ErrorPrint(string msg) => Log.Error($"{place}: {msg} {element}");

    static object? Parse(Type type, string text)
    {
        if (type == typeof(string)) return text;
        if (type == typeof(bool)) return text.Equals("true", StringComparison.OrdinalIgnoreCase);
        if (type.IsEnum) return Enum.TryParse(type, text, out var member) ? member : null;
        if (type == typeof(Vector3)) return Numbers(text) is [var x, var y, .. var rest] ? new Vector3(x, y, rest is [var z, ..] ? z : 0) : null;
        if (type == typeof(Vector4)) return Numbers(text) is [var x, var y, var z, var w, ..] ? new Vector4(x, y, z, w) : null;
        if (type == typeof(Color)) return Numbers(text) is [var r, var g, var b, var a, ..] ? new Color(r, g, b, a) : null;
        try
        {
            return Convert.ChangeType(text, type, CultureInfo.InvariantCulture);
        }
        catch (Exception fault) when (fault is FormatException or OverflowException)
        {
            return null;
        }
    }

    /// <summary>Numbers between commas, in brackets or not: (1, 0.5, 0) or RGBA(1, 0.5, 0, 1).</summary>
    static float[] Numbers(string text) => Values.Numbers(text.Trim('(', ')', ' ', 'R', 'G', 'B', 'A'));
}
