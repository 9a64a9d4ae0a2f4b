using System.Runtime.InteropServices;
using System.Security.Cryptography;
using System.Text;

namespace Wardens.Engine;

/// <summary>Rendered sounds on disk as plain WAV files, each found again as long as its recipe and the synthesiser stay as they are.</summary>
public sealed class SoundCache(string folder)
{
    const int HeaderLength = 44;

    static readonly string Version = typeof(Synth).Module.ModuleVersionId.ToString();

    /// <summary>The WAV file of a sound: from disk, or rendered and kept for the next time.</summary>
    public Stream Open(SoundRecipe recipe)
    {
        var hash = Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(Version + recipe.Source)).AsSpan(0, 8));
        var path = Path.Combine(folder, $"{recipe.Name}.{hash}.wav");
        try
        {
            // A file that was cut off, as by a power cut, is made anew.
            if (new FileInfo(path) is { Exists: true } kept && kept.Length == HeaderLength + recipe.Samples * (recipe.IsMusic ? 4 : 2)) return kept.OpenRead();
            var file = Write(Synth.Render(recipe));
            Directory.CreateDirectory(folder);
            if (!Files.HasRoom(folder)) return new MemoryStream(file);
            // The gallery may write the same sound at the same time.
            var temporary = $"{path}.{Guid.NewGuid():N}";
            using (var fresh = File.Create(temporary))
            {
                fresh.Write(file);
                // Otherwise a power cut can leave a file of the full length that holds nothing.
                fresh.Flush(flushToDisk: true);
            }
            File.Move(temporary, path, overwrite: true);
            foreach (var old in Directory.GetFiles(folder, recipe.Name + ".*.wav"))
                if (old != path) File.Delete(old);
            // Deletes files that were only begun, as when the game was killed. Another program may still be writing younger ones.
            foreach (var begun in Directory.GetFiles(folder))
                if (!begun.EndsWith(".wav", StringComparison.Ordinal) && File.GetLastWriteTimeUtc(begun) < DateTime.UtcNow.AddMinutes(-1)) File.Delete(begun);
            return new MemoryStream(file);
        }
        catch (Exception fault) when (Files.IsTrouble(fault))
        {
            Log.ErrorOnce($"sounds cannot be kept in {folder}");
            return new MemoryStream(Write(Synth.Render(recipe)));
        }
    }

    static byte[] Write(float[][] channels)
    {
        var size = channels[0].Length * channels.Length * 2;
        using var stream = new MemoryStream(HeaderLength + size);
        using var writer = new BinaryWriter(stream);
        writer.Write("RIFF"u8);
        writer.Write(HeaderLength - 8 + size);
        writer.Write("WAVEfmt "u8);
        writer.Write(16);
        writer.Write((short)1);
        writer.Write((short)channels.Length);
        writer.Write(Synth.Rate);
        writer.Write(Synth.Rate * channels.Length * 2);
        writer.Write((short)(channels.Length * 2));
        writer.Write((short)16);
        writer.Write("data"u8);
        writer.Write(size);
        var samples = new short[size / 2];
        for (var c = 0; c < channels.Length; c++)
            for (var i = 0; i < channels[c].Length; i++) samples[i * channels.Length + c] = (short)MathF.Round(channels[c][i] * short.MaxValue);
        writer.Write(MemoryMarshal.AsBytes(samples.AsSpan()));
        return stream.GetBuffer();
    }
}
