using System.Runtime.InteropServices;
using System.Text;

namespace Wardens.Engine;

/// <summary>Why a folder takes no files.</summary>
public enum DiskTrouble { None, Full, Forbidden }

/// <summary>Whole files in one folder; a write replaces the old file only when the new one is complete.</summary>
public sealed partial class Files
{
    /// <summary>Bytes that must still fit on the disk: with less room, saving would soon fail.</summary>
    const int Trial = 1 << 20;

    /// <summary>Bytes that caches leave free for what must be saved.</summary>
    const long Reserve = 64 << 20;

    /// <summary>Error codes of a file that another program has in use: of Windows, Linux and macOS.</summary>
    static readonly int[] InUseErrors = [unchecked((int)0x80070020), 11, 35];

    /// <summary>Error codes of a disk that is full or takes no further file: of Windows, and of Linux and macOS.</summary>
    static readonly int[] DiskFullErrors = [unchecked((int)0x80070070), 28];

    readonly string _folder;
    FileStream? _claim;

    /// <summary>Uses a folder, and creates it if it is missing. If that fails, it counts as empty and refuses every write.</summary>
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

    /// <summary>Whether an exception means that a file could not be read or written, rather than a bug. Systems that limit the size of files cause the last of these.</summary>
    public static bool IsTrouble(Exception fault) => fault is IOException or UnauthorizedAccessException or ArgumentOutOfRangeException;

    /// <summary>Whether a folder has room for caches. One on the network counts as having it, because Windows does not tell.</summary>
    public static bool HasRoom(string folder) => folder.StartsWith(@"\\", StringComparison.Ordinal) || new DriveInfo(folder).AvailableFreeSpace > Reserve;

    /// <summary>Claims the folder until this program ends, even by a crash. False while another program holds it. A folder that takes no files
    /// counts as claimed, since no other program can hold it either.</summary>
    public bool Claim()
    {
        for (var tries = 1; ; tries++)
            try
            {
                Directory.CreateDirectory(_folder);
                _claim ??= new FileStream(PathOf("claimed"), FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None);
                return true;
            }
            catch (IOException fault) when (tries < 20 && InUseErrors.Contains(fault.HResult))
            {
                // A virus scanner or a backup has it only for a moment.
                Thread.Sleep(50);
            }
            catch (Exception fault) when (IsTrouble(fault))
            {
                return !InUseErrors.Contains(fault.HResult);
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

    /// <summary>Finds out why files could not be written: tries whether the folder has room for another one, and whether they may be changed.</summary>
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
            if (isOpen || DiskFullErrors.Contains(fault.HResult)) return DiskTrouble.Full;
            // A file that is in use will soon be free again.
            return InUseErrors.Contains(fault.HResult) ? DiskTrouble.None : DiskTrouble.Forbidden;
        }
    }

    /// <summary>Opens the file only on Windows. Elsewhere, closing it would release every lock of this program on it, even those of the database that has it open.</summary>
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

    /// <summary>Writes a whole file. False, with a line in the log, if the disk refuses it; the old file then stays as it was.</summary>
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
                // A half-written file would take the last room on a full disk, which the save needs.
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
