using System.Runtime.InteropServices;
using System.Text;

namespace Wardens.Engine;

/// <summary>Why a folder takes no files.</summary>
public enum DiskTrouble { None, Full, Forbidden }

/// <summary>Whole files in one folder; a write replaces the old file only when the new one is complete.</summary>
public sealed partial class Files
{
    /// <summary>Whoever has less room than this gets into trouble soon.</summary>
    const int Trial = 1 << 20;

    /// <summary>What is kept only to save time leaves this much room to what must be kept.</summary>
    const long Reserve = 64 << 20;

    /// <summary>The errors of a file that another program holds: of Windows, Linux and macOS.</summary>
    static readonly int[] Held = [unchecked((int)0x80070020), 11, 35];

    /// <summary>The errors of a disk that has no room, be it only for one more file: of Windows, and of Linux and macOS.</summary>
    static readonly int[] Full = [unchecked((int)0x80070070), 28];

    readonly string _folder;
    FileStream? _claim;

    /// <summary>Takes a folder, which is made when it is missing. One that cannot be made holds no files and takes none.</summary>
    public Files(string folder)
    {
        _folder = Path.GetFullPath(folder);
        try
        {
            Directory.CreateDirectory(_folder);
        }
        catch (Exception fault) when (IsTrouble(fault))
        {
            Log.Error($"{_folder} cannot be made: {fault.Message}");
        }
    }

    /// <summary>Whether this says that a file could not be read or written, and is no fault of the program. A system that limits the size of files gives the last one.</summary>
    public static bool IsTrouble(Exception fault) => fault is IOException or UnauthorizedAccessException or ArgumentOutOfRangeException;

    /// <summary>Whether a folder has room for copies that only save time. Windows does not tell it of one in the network.</summary>
    public static bool HasRoom(string folder) => folder.StartsWith(@"\\", StringComparison.Ordinal) || new DriveInfo(folder).AvailableFreeSpace > Reserve;

    /// <summary>Claims the folder for this program until it ends, however that comes. False while another program has it. A folder that takes no
    /// files cannot be claimed, but nobody else has it either.</summary>
    public bool Claim()
    {
        for (var tries = 1; ; tries++)
            try
            {
                Directory.CreateDirectory(_folder);
                _claim ??= new FileStream(PathOf("claimed"), FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None);
                return true;
            }
            catch (IOException fault) when (tries < 20 && Held.Contains(fault.HResult))
            {
                // A virus scanner or a backup has it only for a moment.
                Thread.Sleep(50);
            }
            catch (Exception fault) when (IsTrouble(fault))
            {
                return !Held.Contains(fault.HResult);
            }
    }

    /// <summary>The full path of a file of this folder; a name that leads out of it is refused.</summary>
    public string PathOf(string name)
    {
        var path = Path.GetFullPath(Path.Combine(_folder, name));
        if (!path.StartsWith(_folder + Path.DirectorySeparatorChar, StringComparison.Ordinal)) throw new ArgumentException($"'{name}' leads out of {_folder}");
        return path;
    }

    public bool Exists(string name) => File.Exists(PathOf(name));

    /// <summary>The file's bytes, or null where there is none that can be read.</summary>
    public byte[]? Read(string name)
    {
        var path = PathOf(name);
        for (var tries = 1; ; tries++)
            try
            {
                return File.Exists(path) ? File.ReadAllBytes(path) : null;
            }
            catch (IOException) when (tries < 20)
            {
                // A virus scanner or a backup needs it only for a moment.
                Thread.Sleep(50);
            }
            catch (Exception fault) when (IsTrouble(fault))
            {
                Log.Error($"{path} cannot be read: {fault.Message}");
                return null;
            }
    }

    public string? ReadText(string name) => Read(name) is { } bytes ? Encoding.UTF8.GetString(bytes) : null;

    /// <summary>Tries why files could not be written: whether the folder has room for another one, and whether they may be changed.</summary>
    public DiskTrouble TroubleWith(params ReadOnlySpan<string> names)
    {
        var isOpen = false;
        try
        {
            using (var trial = new FileStream(PathOf("trial"), FileMode.Create, FileAccess.Write, FileShare.None, 1, FileOptions.DeleteOnClose))
            {
                isOpen = true;
                trial.Write(new byte[Trial]);
                trial.Flush(flushToDisk: true);
            }
            isOpen = false;
            foreach (var name in names)
                if (Exists(name) && !MayChange(PathOf(name))) return DiskTrouble.Forbidden;
            return DiskTrouble.None;
        }
        catch (Exception fault) when (IsTrouble(fault))
        {
            if (isOpen || Full.Contains(fault.HResult)) return DiskTrouble.Full;
            // Whoever holds a file lets it go again.
            return Held.Contains(fault.HResult) ? DiskTrouble.None : DiskTrouble.Forbidden;
        }
    }

    /// <summary>Opens the file only on Windows: elsewhere whoever closes one gives up all his locks on it, also those of the database that has it open.</summary>
    static bool MayChange(string path)
    {
        const int readAndWrite = 6;
        if (!OperatingSystem.IsWindows()) return Access(path, readAndWrite) == 0;
        File.Open(path, FileMode.Open, FileAccess.ReadWrite, FileShare.ReadWrite | FileShare.Delete).Dispose();
        return true;
    }

    [LibraryImport("libc", EntryPoint = "access", StringMarshalling = StringMarshalling.Utf8)]
    private static partial int Access(string path, int mode);

    public bool WriteText(string name, string text) => Write(name, Encoding.UTF8.GetBytes(text));

    /// <summary>False, with a line in the log, when the disk takes it not; the old file then stands as it was.</summary>
    public bool Write(string name, ReadOnlySpan<byte> bytes)
    {
        var path = PathOf(name);
        var fresh = path + ".new";
        try
        {
            Directory.CreateDirectory(Path.GetDirectoryName(path)!);
            try
            {
                using (var file = new FileStream(fresh, FileMode.Create, FileAccess.Write))
                {
                    file.Write(bytes);
                    file.Flush(flushToDisk: true);
                }
                File.Move(fresh, path, overwrite: true);
                return true;
            }
            finally
            {
                // Half a file would keep the last of a full disk from the save.
                File.Delete(fresh);
            }
        }
        catch (Exception fault) when (IsTrouble(fault))
        {
            Log.Error($"{path} was not written: {fault.Message}");
            return false;
        }
    }
}
