using System.IO.Enumeration;

namespace Wardens.Engine;

/// <summary>Everything in the content folder by its address: the file's name without folder and ending, or <c>atlas[sprite]</c>.</summary>
/// <remarks>
/// Files below a folder named "atlases" belong to the atlas of their folder's name and need to be unique only there.
/// One with an @ in its name is a frame for every figure: "@_Small" gives the figure "boss-mother-snuffle" the picture "MotherSnuffle_Small".
/// </remarks>
public sealed class Assets
{
    readonly Deliveries _deliveries;
    readonly Dictionary<string, AssetFile> _files = new(StringComparer.Ordinal);
    readonly Dictionary<string, string[]> _labels = new(StringComparer.Ordinal);
    readonly Dictionary<(string Address, Type Type), Entry> _loaded = [];
    readonly Dictionary<Type, Func<AssetFile, object?>> _readers = [];
    readonly List<(string Files, Type Type)> _kinds = [];

    internal Assets(Deliveries deliveries, string? folder)
    {
        _deliveries = deliveries;
        SetReader(file => file.Text());
        SetReader(file => file.Bytes());
        if (folder is not null) Scan(folder);
    }

    /// <summary>All files, for tools that look through the whole content.</summary>
    public IReadOnlyCollection<AssetFile> All => _files.Values;

    /// <summary>Sets the function that reads files as a <typeparamref name="T"/>. It may run on any thread; for a broken file it reports the fault and returns null.</summary>
    /// <param name="files">Patterns of these files, such as "layouts/*.xml". A file that fits several kinds belongs to the first.</param>
    public void SetReader<T>(Func<AssetFile, T?> reader, params string[] files) where T : class
    {
        _readers[typeof(T)] = reader;
        foreach (var pattern in files) _kinds.Add((pattern, typeof(T)));
    }

    /// <summary>Reads every file as the game would; what is wrong goes to the log.</summary>
    public void Check()
    {
        foreach (var file in _files.Values)
            if (KindOf(file) is { } kind) _ = Find(file.Address, kind)!.Value;
    }

    public bool Has(string address) => TryFile(address, out _) || Made(address);

    /// <summary>Where the file of an address lies, or null if there is none.</summary>
    public string? PathOf(string address) => _files.TryGetValue(address, out var file) ? file.Path : null;

    /// <summary>Gives an address to something that was made by code.</summary>
    public void Put<T>(string address, T asset) where T : class
    {
        lock (_loaded) _loaded[(address, typeof(T))] = new Entry(new Lazy<object?>(asset)) { Holds = 1 };
    }

    /// <summary>Passes on an asset: within the call if it is in memory, otherwise between two later frames. Null if it is unknown or broken.</summary>
    public void Load<T>(string address, Action<T?> done) where T : class
    {
        var entry = Find(address, typeof(T));
        if (entry is null or { IsReady: true }) done((T?)entry?.Value);
        else Fetch(entry, done);
    }

    /// <summary>What is in memory; null for what would have to be loaded first.</summary>
    public T? GetLoaded<T>(string address) where T : class => Find(address, typeof(T)) is { IsReady: true, Value: T asset } ? asset : null;

    /// <summary>Blocks until it is there; null if it is unknown or broken.</summary>
    public T? LoadNow<T>(string address) where T : class => (T?)Find(address, typeof(T))?.Value;

    /// <summary>Loads these, each as the kind that its file belongs to, and keeps them in memory until the result is disposed.</summary>
    /// <param name="loaded">Called once for each address, whether or not it could be loaded.</param>
    public IDisposable Hold(IEnumerable<string> addresses, Action loaded)
    {
        var held = new List<Entry>();
        foreach (var address in addresses)
        {
            var entry = Find(address, _files.TryGetValue(address, out var file) && KindOf(file) is { } kind ? kind : typeof(string));
            if (entry is not null)
            {
                Interlocked.Increment(ref entry.Holds);
                held.Add(entry);
            }
            if (entry is null or { IsReady: true }) loaded();
            else _deliveries.RunInBackground(() => entry.Value, _ => loaded());
        }
        return new Release(held);
    }

    /// <summary>The addresses of all files that carry a label.</summary>
    public IReadOnlyList<string> Labelled(string label)
    {
        if (!_labels.TryGetValue(label, out var places)) return [];
        return [.. _files.Values.Where(file => places.Any(place => file.Place.StartsWith(place, StringComparison.Ordinal)))
            .Select(file => file.Address).Order(StringComparer.Ordinal)];
    }

    /// <summary>Unloads the assets that are no longer held.</summary>
    internal void UnloadUnused()
    {
        lock (_loaded)
            foreach (var (key, entry) in _loaded)
                if (entry.Holds == 0 && entry.IsReady && entry.Value is not Sprite) _loaded.Remove(key);
    }

    /// <summary>Separate from its caller, like <see cref="CreateEntry"/>: a method with a lambda allocates for it even when the lambda is not reached.</summary>
    void Fetch<T>(Entry entry, Action<T?> done) where T : class => _deliveries.RunInBackground(() => (T?)entry.Value, done);

    Type? KindOf(AssetFile file) => _kinds.Find(kind => FileSystemName.MatchesSimpleExpression(kind.Files, file.Place, ignoreCase: false)).Type;

    Entry? Find(string address, Type type)
    {
        lock (_loaded)
        {
            if (_loaded.TryGetValue((address, type), out var entry)) return entry;
            if (!TryFile(address, out var file))
            {
                Log.ErrorOnce($"no asset has the address '{address}'");
                return null;
            }
            return _loaded[(address, type)] = CreateEntry(file, type);
        }
    }

    Entry CreateEntry(AssetFile file, Type type)
    {
        var reader = _readers.GetValueOrDefault(type) ?? throw new ArgumentException($"nothing reads assets as {type.Name}");
        return new Entry(new Lazy<object?>(() => Read(reader, file)));
    }

    /// <summary>Finds the file of an address. A frame for all figures also has an address for each of their skins: "IllustAtlas[Odda_SundayGate]".</summary>
    bool TryFile(string address, out AssetFile file)
    {
        if (_files.TryGetValue(address, out file)) return true;
        if (address.LastIndexOf('_') is not (> 0 and var at) || !address.EndsWith(']') || !_files.TryGetValue($"{address[..at]}]", out var plain) || plain.Figure is null)
            return false;
        file = plain with { Address = address, Skin = address[(at + 1)..^1] };
        return LoadNow<FigureData>(plain.Figure)?.HasSkin(file.Skin) == true;
    }

    bool Made(string address)
    {
        lock (_loaded) return _loaded.Keys.Any(key => key.Address == address);
    }

    static object? Read(Func<AssetFile, object?> reader, AssetFile file)
    {
        try
        {
            return reader(file);
        }
        catch (Exception fault)
        {
            Log.Error($"{file.Place}: {fault.Message}");
            return null;
        }
    }

    void Scan(string folder)
    {
        foreach (var path in Directory.EnumerateFiles(folder, "*", SearchOption.AllDirectories).Order(StringComparer.Ordinal))
        {
            var place = Path.GetRelativePath(folder, path).Replace('\\', '/');
            if (place == "labels.txt")
            {
                ReadLabels(path);
                continue;
            }
            var name = Path.GetFileNameWithoutExtension(path);
            var address = place.Contains("atlases/") ? $"{Path.GetFileName(Path.GetDirectoryName(path))}[{name}]" : name;
            if (!_files.TryAdd(address, new AssetFile(address, path, place))) Log.Error($"{place} has the address of {_files[address].Place}");
        }
        FillFrames();
    }

    void FillFrames()
    {
        var figures = _files.Keys.Where(address => _files[address].Place.StartsWith("art/figures/", StringComparison.Ordinal)
            && _files[address].Place.EndsWith(".xml", StringComparison.Ordinal) && !address.StartsWith("kit-", StringComparison.Ordinal)).ToList();
        foreach (var frame in _files.Values.Where(file => file.Address.Contains('@')).ToList())
        {
            _files.Remove(frame.Address);
            foreach (var figure in figures)
            {
                var name = string.Concat(figure.Split('-').Skip(1).Select(word => char.ToUpperInvariant(word[0]) + word[1..]));
                var address = frame.Address.Replace("@", name);
                // A picture that was drawn by hand for one figure takes precedence.
                _files.TryAdd(address, frame with { Address = address, Figure = figure });
            }
        }
    }

    /// <summary>A line is a label, a colon, and the folders or files that carry it.</summary>
    void ReadLabels(string path)
    {
        foreach (var line in File.ReadLines(path))
            if (line.Split(':', 2) is [var label, var places] && !line.StartsWith('#'))
                _labels[label.Trim()] = places.Split(' ', StringSplitOptions.RemoveEmptyEntries);
    }

    sealed class Entry(Lazy<object?> value)
    {
        public int Holds;

        public bool IsReady => value.IsValueCreated;

        public object? Value => value.Value;
    }

    sealed class Release(List<Entry> held) : IDisposable
    {
        bool _done;

        public void Dispose()
        {
            if (_done) return;
            _done = true;
            foreach (var entry in held) Interlocked.Decrement(ref entry.Holds);
        }
    }
}
