using System.IO.Compression;

namespace Wardens.Engine;

/// <summary>Keeps drawn pictures on disk, since reading pixels is far quicker than drawing an SVG.</summary>
sealed class ArtCache(string folder)
{
    // Part of every file name: raise it when the same SVG is drawn differently.
    const string Version = "1";

    public byte[]? Read(string key, int width, int height)
    {
        var pixels = new byte[width * height * 4];
        try
        {
            using var file = new ZLibStream(File.OpenRead(FileOf(key, width, height)), CompressionMode.Decompress);
            file.ReadExactly(pixels);
            // The checksum is tested at the end of the stream.
            return file.ReadByte() < 0 ? pixels : null;
        }
        catch (Exception e) when (Files.IsTrouble(e) || e is InvalidDataException)
        {
            return null;
        }
    }

    public void Write(string key, int width, int height, byte[] pixels)
    {
        var path = FileOf(key, width, height);
        var temporary = $"{path}.{Guid.NewGuid():N}";
        try
        {
            Directory.CreateDirectory(Path.GetDirectoryName(path)!);
            if (!Files.HasRoom(folder)) return;
            using (var file = new ZLibStream(File.Create(temporary), CompressionLevel.Fastest)) file.Write(pixels);
            File.Move(temporary, path, overwrite: true);
        }
        catch (Exception e) when (Files.IsTrouble(e))
        {
            // Without the message, which names another file each time.
            Log.ErrorOnce($"drawn pictures cannot be kept in {folder}");
        }
    }

    string FileOf(string key, int width, int height) => Path.Combine(folder, key[..2], $"{key[2..]}-{width}x{height}-{Version}.pixels");
}
