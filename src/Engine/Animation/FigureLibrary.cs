using System.Xml.Linq;

namespace Wardens.Engine;

/// <summary>Reads figures, kits and motions from content and keeps them.</summary>
/// <param name="pathOf">The file behind an address, or null.</param>
public sealed class FigureLibrary(Func<string, string?> pathOf)
{
    readonly Lock _gate = new();
    readonly Dictionary<string, FigureData?> _figures = [];
    readonly Dictionary<string, FigureKit?> _kits = [];
    readonly Dictionary<string, ClipSet?> _clips = [];

    /// <summary>The figure at an address, or null if it is missing or broken; the log then says why.</summary>
    public FigureData? Figure(string address) => Read(_figures, address, (root, faults) => FigureData.Read(address, root, this, faults));

    /// <summary>The motions at an address, or null if they are missing or broken; the log then says why.</summary>
    public ClipSet? Clips(string address) => Read(_clips, address, ClipSet.Read);

    internal FigureKit? Kit(string address) => Read(_kits, address, (root, faults) => FigureKit.Read(root, this, faults));

    /// <summary>Reads a sheet of drawings for a kit, without keeping it. False if the sheet is missing or broken.</summary>
    internal bool Sheet(string address, Action<XElement, Faults> read) =>
        Read<object>([], address, (root, faults) =>
        {
            read(root, faults);
            return root;
        }) is not null;

    T? Read<T>(Dictionary<string, T?> known, string address, Func<XElement, Faults, T?> reader) where T : class
    {
        lock (_gate)
        {
            if (known.TryGetValue(address, out var there)) return there;
            T? made = null;
            if (pathOf(address) is not { } path) Log.Error($"there is no figure, kit or motion '{address}'");
            else
            {
                var faults = new Faults(path);
                if (faults.Load(File.ReadAllText(path)) is { } root) made = reader(root, faults);
                if (!faults.Report()) made = null;
            }
            return known[address] = made;
        }
    }
}
