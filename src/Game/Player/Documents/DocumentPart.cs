using System.Collections;
using System.Globalization;
using System.Runtime.CompilerServices;

namespace Wardens.Game;

/// <summary>A document or a part of it. The path names fields; an element of a list is given by the record itself, whose index is looked up when it is written.</summary>
public readonly struct DocumentPart(znDB_GameBase document, params object[] path) : IEquatable<DocumentPart>
{
    readonly znDB_GameBase _document = document;
    readonly object[] _path = path;

    /// <summary>Returns the place in the database and the current JSON, or null when a record has left its list.
    /// A part that cannot be written is logged and left out, so that everything else can still be saved.</summary>
    public (IReadOnlyList<string> Path, string? Json)? Read()
    {
        try
        {
            return Find();
        }
        catch (Exception fault)
        {
            Log.Error($"DB Save Error Check : {_document.type} {string.Join('/', _path)}: {fault.Message}");
            return null;
        }
    }

    (IReadOnlyList<string> Path, string? Json)? Find()
    {
        object value = _document;
        var place = new List<string>(_document.Place);
        foreach (var step in _path)
        {
            if (step is string name)
            {
                place.Add(name);
                value = value.GetType().GetField(name)!.GetValue(value) ?? throw new InvalidDataException($"{name} holds nothing");
            }
            else
            {
                // The record has left the list, which is saved as a whole in that case.
                if (IndexOf((IList)value, step) is not (>= 0 and var index)) return null;
                place.Add(index.ToString(CultureInfo.InvariantCulture));
                value = step;
            }
        }
        return (place, SavedJson.Write(value));
    }

    public bool Equals(DocumentPart other)
    {
        if (_document != other._document || _path.Length != other._path.Length) return false;
        for (var i = 0; i < _path.Length; i++)
            if (_path[i] is string name ? !name.Equals(other._path[i]) : !ReferenceEquals(_path[i], other._path[i])) return false;
        return true;
    }

    public override bool Equals(object? other) => other is DocumentPart part && Equals(part);

    public override int GetHashCode()
    {
        var hash = RuntimeHelpers.GetHashCode(_document);
        foreach (var step in _path) hash = HashCode.Combine(hash, step is string name ? name.GetHashCode() : RuntimeHelpers.GetHashCode(step));
        return hash;
    }

    static int IndexOf(IList list, object record)
    {
        for (var i = 0; i < list.Count; i++)
            if (ReferenceEquals(list[i], record)) return i;
        return -1;
    }
}
