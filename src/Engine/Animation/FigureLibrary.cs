namespace Wardens.Engine;

/// <summary>Reads figures, kits and motions from content and keeps them.</summary>
/// <param name="pathOf">The file behind an address, or null.</param>
public sealed class FigureLibrary(Func<string, string?> pathOf)
{
    readonly Lock _gate = new();
    readonly Dictionary<string, FigureData?> _figures = [];
    readonly Dictionary<string, FigureKit?> _kits = [];
    readonly Dictionary<string, ClipSet?> _clips = [];

    /// <summary>The figure at an address. What is wrong with it was logged when it is null.</summary>
    public FigureData? Figure(string address) => Read(_figures, address, FigureData.Read);

    /// <summary>The motions at an address. What is wrong with them was logged when they are null.</summary>
    public ClipSet? Clips(string address) => Read(_clips, address, (_, path, _, faults) => ClipSet.Read(path, faults));

    internal FigureKit? Kit(string address) => Read(_kits, address, (_, path, _, faults) => FigureKit.Read(path, pathOf, faults));

    T? Read<T>(Dictionary<string, T?> read, string address, Func<string, string, FigureLibrary, ContentFaults, T?> reader) where T : class
    {
        lock (_gate)
        {
            if (read.TryGetValue(address, out var known)) return known;
            var faults = new ContentFaults();
            var made = pathOf(address) is { } path ? reader(address, path, this, faults) : null;
            if (faults.Any) Log.Error(faults.ToString());
            else if (made == null) Log.Error($"no file for the {typeof(T).Name} \"{address}\"");
            return read[address] = faults.Any ? null : made;
        }
    }
}
