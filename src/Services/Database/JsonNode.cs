using System.Buffers;
using System.Globalization;
using System.Text;
using System.Text.Encodings.Web;
using System.Text.Json;

namespace Wardens.Services;

/// <summary>
/// A value of the database's tree. It keeps the text that was written, byte for byte, until something below it is asked for;
/// so a large document costs nothing until it is read, and numbers never pass through a number type.
/// </summary>
sealed class JsonNode
{
    /// <summary>A key this far behind a list's end is no index: the list becomes an object.</summary>
    const int LargestGap = 1000;

    /// <summary>Deeper than any tree can grow: values have at most 64 levels, and so have paths.</summary>
    public const int Depth = 256;

    static readonly JsonReaderOptions Options = new() { MaxDepth = Depth };
    static readonly JsonNode Nothing = new("null"u8.ToArray());

    ReadOnlyMemory<byte> _text;
    OrderedDictionary<string, JsonNode>? _members;
    List<JsonNode>? _items;

    JsonNode(ReadOnlyMemory<byte> text) => _text = text;

    /// <summary>Reads a text that must be one whole JSON value; null and "null" are nothing.</summary>
    /// <exception cref="JsonException">The text is no JSON.</exception>
    public static JsonNode? Parse(string? json) => json is null ? null : Parse(Encoding.UTF8.GetBytes(json), 64);

    public static JsonNode? Parse(byte[] json, int depth)
    {
        var reader = new Utf8JsonReader(json, new JsonReaderOptions { MaxDepth = depth });
        reader.Read();
        var (start, kind) = ((int)reader.TokenStartIndex, reader.TokenType);
        long end;
        do
        {
            end = reader.BytesConsumed;
            // The reader accepts half a surrogate pair in an escaped name and only fails when the name is read.
            if (reader is { TokenType: JsonTokenType.PropertyName, ValueIsEscaped: true }) ReadText(ref reader);
        }
        while (reader.Read());
        return kind == JsonTokenType.Null ? null : new JsonNode(json.AsMemory(start..(int)end));
    }

    static string ReadText(ref Utf8JsonReader reader)
    {
        try
        {
            return reader.GetString()!;
        }
        catch (InvalidOperationException e)
        {
            throw new JsonException(e.Message, e);
        }
    }

    public static JsonNode NewObject() => new("{}"u8.ToArray());

    bool IsNothing => _text.Length == 4 && _text.Span[0] == 'n';

    /// <summary>The children in the order in which they are stored, without those that are null.</summary>
    public IEnumerable<KeyValuePair<string, JsonNode>> Children
    {
        get
        {
            Open();
            var all = _items?.Select((item, i) => KeyValuePair.Create(i.ToString(CultureInfo.InvariantCulture), item)) ?? _members;
            return all?.Where(child => !child.Value.IsNothing) ?? [];
        }
    }

    /// <summary>The children in the order of their keys, or of the value that each has under <paramref name="byChild"/>.</summary>
    public static List<KeyValuePair<string, JsonNode>> Sorted(JsonNode? node, string? byChild = null)
    {
        var children = node is null ? [] : node.Children.ToList();
        var numbers = children.ToDictionary(child => child.Key, child => long.TryParse(child.Key, CultureInfo.InvariantCulture, out var n) ? n : (long?)null);
        children.Sort((a, b) =>
            (byChild is null ? 0 : Compare(a.Value.Find([byChild]), b.Value.Find([byChild]))) is var order and not 0 ? order
            : (numbers[a.Key], numbers[b.Key]) switch
            {
                ({ } x, { } y) when x != y => x.CompareTo(y),
                (null, not null) => 1,
                (not null, null) => -1,
                _ => string.CompareOrdinal(a.Key, b.Key),
            });
        return children;
    }

    /// <summary>Nothing, then false, true, numbers, texts, and last what has children.</summary>
    static int Compare(JsonNode? a, JsonNode? b)
    {
        var (kindA, kindB) = (Rank(a), Rank(b));
        if (kindA != kindB) return kindA.CompareTo(kindB);
        return kindA switch
        {
            3 => CompareNumbers(a!._text.Span, b!._text.Span),
            4 => string.CompareOrdinal(a!.AsText(), b!.AsText()),
            _ => 0,
        };
    }

    static int Rank(JsonNode? node) => node is null ? 0 : node._text.IsEmpty ? 5 : (char)node._text.Span[0] switch
    {
        'f' => 1,
        't' => 2,
        '"' => 4,
        '{' or '[' => 5,
        _ => 3,
    };

    static int CompareNumbers(ReadOnlySpan<byte> a, ReadOnlySpan<byte> b)
    {
        const NumberStyles Style = NumberStyles.Float;
        return decimal.TryParse(a, Style, CultureInfo.InvariantCulture, out var x) && decimal.TryParse(b, Style, CultureInfo.InvariantCulture, out var y)
            ? x.CompareTo(y)
            : double.Parse(a, Style, CultureInfo.InvariantCulture).CompareTo(double.Parse(b, Style, CultureInfo.InvariantCulture));
    }

    public JsonNode? Find(ReadOnlySpan<string> path)
    {
        var node = this;
        foreach (var key in path)
        {
            node.Open();
            JsonNode? child = null;
            if (node._items is { } list) child = Index(key) is var i && i >= 0 && i < list.Count ? list[i] : null;
            else node._members?.TryGetValue(key, out child);
            if (child is null || child.IsNothing) return null;
            node = child;
        }
        return node;
    }

    /// <summary>Puts the value at the end of the path, making what is missing on the way; null removes.</summary>
    public void Set(ReadOnlySpan<string> path, JsonNode? value)
    {
        var node = this;
        for (; path.Length > 1; path = path[1..])
        {
            var child = node.Find(path[..1]);
            if (child is null)
            {
                if (value is null) return;
                node.Put(path[0], child = new JsonNode(default));
            }
            node = child;
        }
        node.Put(path[0], value);
    }

    void Put(string key, JsonNode? value)
    {
        Open();
        var index = Index(key);
        if (_members is null && _items is null)
        {
            if (value is null) return;
            // An empty node becomes a list or an object with its first child: a list if the key is a small number.
            _text = default;
            if (index is >= 0 and < LargestGap) _items = [];
            else _members = [];
        }
        if (_items is not null && (index < 0 || index >= _items.Count + LargestGap))
        {
            if (value is null) return;
            _members = new(Children);
            _items = null;
        }

        if (_members is not null)
        {
            if (value is null) _members.Remove(key);
            else _members[key] = value;
        }
        else if (value is not null)
        {
            while (_items!.Count <= index) _items.Add(Nothing);
            _items[index] = value;
        }
        else if (index < _items!.Count)
        {
            _items[index] = Nothing;
            while (_items.Count > 0 && _items[^1].IsNothing) _items.RemoveAt(_items.Count - 1);
        }
    }

    static int Index(string key) =>
        key.Length > 0 && (key[0] != '0' || key.Length == 1) && int.TryParse(key, NumberStyles.None, CultureInfo.InvariantCulture, out var index) ? index : -1;

    /// <summary>Splits the text into the texts of the children, one level deep.</summary>
    void Open()
    {
        if (_text.IsEmpty || _text.Span[0] is not ((byte)'{' or (byte)'[')) return;
        var reader = new Utf8JsonReader(_text.Span, Options);
        reader.Read();
        if (reader.TokenType == JsonTokenType.StartArray)
        {
            _items = [];
            while (reader.Read() && reader.TokenType != JsonTokenType.EndArray) _items.Add(Cut(ref reader));
        }
        else
        {
            _members = [];
            while (reader.Read() && reader.TokenType != JsonTokenType.EndObject)
            {
                var key = ReadText(ref reader);
                reader.Read();
                _members[key] = Cut(ref reader);
            }
        }
        _text = default;
    }

    JsonNode Cut(ref Utf8JsonReader reader)
    {
        var start = (int)reader.TokenStartIndex;
        reader.Skip();
        return new JsonNode(_text[start..(int)reader.BytesConsumed]);
    }

    public void Write(IBufferWriter<byte> output)
    {
        if (!_text.IsEmpty)
        {
            output.Write(_text.Span);
            return;
        }
        var first = true;
        output.Write(_items is null ? "{"u8 : "["u8);
        foreach (var item in _items ?? [])
        {
            if (!first) output.Write(","u8);
            first = false;
            item.Write(output);
        }
        foreach (var (key, child) in _members ?? [])
        {
            if (!first) output.Write(","u8);
            first = false;
            WriteText(output, key);
            output.Write(":"u8);
            child.Write(output);
        }
        output.Write(_items is null ? "}"u8 : "]"u8);
    }

    public static void WriteText(IBufferWriter<byte> output, string value)
    {
        output.Write("\""u8);
        output.Write(JsonEncodedText.Encode(value, JavaScriptEncoder.UnsafeRelaxedJsonEscaping).EncodedUtf8Bytes);
        output.Write("\""u8);
    }

    /// <summary>The value of a JSON string.</summary>
    public string AsText()
    {
        var reader = new Utf8JsonReader(_text.Span, Options);
        reader.Read();
        return ReadText(ref reader);
    }

    public override string ToString()
    {
        if (!_text.IsEmpty) return Encoding.UTF8.GetString(_text.Span);
        var output = new ArrayBufferWriter<byte>(256);
        Write(output);
        return Encoding.UTF8.GetString(output.WrittenSpan);
    }
}
