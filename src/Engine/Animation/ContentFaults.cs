using System.Xml;
using System.Xml.Linq;

namespace Wardens.Engine;

/// <summary>Gathers what is wrong in content files, so that all of it is named in one go.</summary>
sealed class ContentFaults
{
    readonly List<string> _lines = [];

    public bool Any => _lines.Count > 0;

    /// <summary>The root of an XML file whose nodes know their file and line; null when it cannot be read.</summary>
    public XElement? Load(string path)
    {
        try
        {
            using var reader = XmlReader.Create(path, new XmlReaderSettings { DtdProcessing = DtdProcessing.Prohibit });
            return XDocument.Load(reader, LoadOptions.SetBaseUri | LoadOptions.SetLineInfo).Root;
        }
        catch (XmlException broken)
        {
            _lines.Add($"{path}:{broken.LineNumber}: {broken.Message}");
        }
        catch (IOException broken)
        {
            _lines.Add($"{path}: {broken.Message}");
        }
        return null;
    }

    public void Add(XObject at, string expected)
    {
        var file = at.BaseUri is "" ? "" : new Uri(at.BaseUri).LocalPath;
        var line = $"{file}:{((IXmlLineInfo)at).LineNumber}: {expected}";
        if (!_lines.Contains(line)) _lines.Add(line);
    }

    public override string ToString() => string.Join('\n', _lines);
}
