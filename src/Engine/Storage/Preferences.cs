using System.Text.Json;

namespace Wardens.Engine;

/// <summary>Small texts by name that outlive the game, such as settings. They are written with each change of scene, on pause and at the end.</summary>
public sealed class Preferences
{
    const string FileName = "preferences.json";

    readonly Files _files;
    Dictionary<string, string> _values;
    bool _changed;

    public Preferences(Files files)
    {
        _files = files;
        _values = Load();
    }

    /// <summary>The file could not be read and was set aside: all values are gone.</summary>
    public bool WereDamaged { get; private set; }

    public string? Get(string name) => _values.GetValueOrDefault(name);

    public bool Has(string name) => _values.ContainsKey(name);

    public void Set(string name, string value)
    {
        if (_values.TryGetValue(name, out var old) && old == value) return;
        _values[name] = value;
        _changed = true;
    }

    public void Delete(string name) => _changed |= _values.Remove(name);

    public void DeleteAll()
    {
        _changed |= _values.Count > 0;
        _values.Clear();
    }

    /// <summary>Reads the file once more, unless it was set aside.</summary>
    public void Reload()
    {
        if (!WereDamaged) _values = Load();
    }

    /// <summary>Writes what has changed. False if the disk refuses it; the next save then tries again.</summary>
    public bool Save()
    {
        if (_changed) _changed = !_files.Write(FileName, JsonSerializer.SerializeToUtf8Bytes(_values));
        return !_changed;
    }

    Dictionary<string, string> Load()
    {
        if (_files.Read(FileName) is not { } bytes) return [];
        try
        {
            return JsonSerializer.Deserialize<Dictionary<string, string>>(bytes) ?? [];
        }
        catch (JsonException fault)
        {
            // Kept beside the new ones, so that nothing is lost for good.
            Log.Error($"{_files.PathOf(FileName)} is damaged and set aside: {fault.Message}");
            _files.Write(FileName + ".damaged", bytes);
            WereDamaged = true;
            return [];
        }
    }
}
