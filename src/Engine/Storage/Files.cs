using System.Text;

namespace Wardens.Engine;

/// <summary>Whole files in one folder; a write replaces the old file only when the new one is complete.</summary>
public sealed class Files
{
    readonly string _folder;

    public Files(string folder)
    {
        _folder = Path.GetFullPath(folder);
        Directory.CreateDirectory(_folder);
    }

    /// <summary>The full path of a file of this folder; a name that leads out of it is refused.</summary>
    public string PathOf(string name)
    {
        var path = Path.GetFullPath(Path.Combine(_folder, name));
        if (!path.StartsWith(_folder + Path.DirectorySeparatorChar, StringComparison.Ordinal)) throw new ArgumentException($"'{name}' leads out of {_folder}");
        return path;
    }

    public bool Exists(string name) => File.Exists(PathOf(name));

    /// <summary>The file's bytes, or null where there is none.</summary>
    public byte[]? Read(string name)
    {
        var path = PathOf(name);
        return File.Exists(path) ? File.ReadAllBytes(path) : null;
    }

    public string? ReadText(string name)
    {
        var path = PathOf(name);
        return File.Exists(path) ? File.ReadAllText(path) : null;
    }

    public bool WriteText(string name, string text) => Write(name, Encoding.UTF8.GetBytes(text));

    /// <summary>False, with a line in the log, when the disk takes it not; the old file then stands as it was.</summary>
    public bool Write(string name, ReadOnlySpan<byte> bytes)
    {
        var path = PathOf(name);
        var fresh = path + ".new";
        try
        {
            Directory.CreateDirectory(Path.GetDirectoryName(path)!);
            using (var file = new FileStream(fresh, FileMode.Create, FileAccess.Write))
            {
                file.Write(bytes);
                file.Flush(flushToDisk: true);
            }
            File.Move(fresh, path, overwrite: true);
            return true;
        }
        catch (Exception fault) when (fault is IOException or UnauthorizedAccessException)
        {
            Log.Error($"{path} was not written: {fault.Message}");
            return false;
        }
    }

    public void Delete(string name) => File.Delete(PathOf(name));
}
