using System.Xml;
using System.Xml.Linq;

namespace Wardens.Engine;

/// <summary>Collects what is wrong in one file, so that its author reads all of it at once.</summary>
public sealed class Faults(string place)
{
    readonly List<string> _lines = [];

    public bool Any => _lines.Count > 0;

    public void Add(int line, string text)
    {
        text = line > 0 ? $"{place}({line}): {text}" : $"{place}: {text}";
        // What several things build on is read for each of them.
        if (!_lines.Contains(text)) _lines.Add(text);
    }

    public void Add(XObject where, string text) => Add(((IXmlLineInfo)where).LineNumber, text);

    /// <summary>Writes all of them as one error; true if there was none.</summary>
    public bool Report()
    {
        if (Any) Log.Error(string.Join('\n', _lines));
        return !Any;
    }

    /// <summary>Reads a file as XML with line numbers; a broken one is a fault and gives null.</summary>
    public XElement? Load(string text)
    {
        try
        {
            return XDocument.Parse(text, LoadOptions.SetLineInfo).Root;
        }
        catch (XmlException fault)
        {
            Add(fault.LineNumber, fault.Message);
            return null;
        }
    }
}
