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
        // Something that several others build on is read for each of them, and would repeat its faults.
        if (!_lines.Contains(text)) _lines.Add(text);
    }

    public void Add(XObject where, string text) => Add(((IXmlLineInfo)where).LineNumber, text);

    /// <summary>The picture that an attribute names, or the one that stands for what is missing.</summary>
    internal Sprite Picture(XAttribute address, Assets assets)
    {
        if (assets.Has(address.Value)) return assets.LoadNow<Sprite>(address.Value) ?? Sprite.Missing;
        Add(address, $"there is no picture '{address.Value}'");
        return Sprite.Missing;
    }

    /// <summary>Writes each of them once, however often the file is read; true if there was none.</summary>
    public bool Report()
    {
        _lines.ForEach(Log.ErrorOnce);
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
