/*
 * Builds the content folder of one version: encrypted tables, their version record, event texts
 * for each language and the connection file. Build first compares a stamp of the sources with the
 * one left by the last build, and stops if they are equal. The stamp is written last, so a build
 * that breaks off after a change is done again next time.
 */
using System.Globalization;
using System.Security.Cryptography;
using System.Text;
using System.Text.Json;

namespace Wardens.Game;

/// <summary>Serves the game's own content as a content server does: a folder with the same files, to be read directly or behind any web server.</summary>
public static class ContentServer
{
    const string StampFile = "built-from.txt";

    /// <summary>Builds the folder when the content has changed since the last time; with isRenewed always.</summary>
    public static void Build(string version, string folder, bool isRenewed = false)
    {
        var settings = GameHost.Settings;
        var data = Path.Combine(folder, version, "Data");
        var stamp = Stamp(settings);
        if (!isRenewed && File.Exists(Path.Combine(data, StampFile)) && File.ReadAllText(Path.Combine(data, StampFile)) == stamp) return;

        Directory.CreateDirectory(Path.Combine(data, "Android"));
        File.Copy(Path.Combine(settings.Content, "server", "ServerConnect.json"), Path.Combine(data, "Android", "ServerConnect.json"), overwrite: true);
        var document = GameDataBuilder.Build(Path.Combine(settings.Content, "tables"));
        Write("GameData.byte", znCryptoHelper.Encrypt(document));
        // Reading the document as GameDataVersion keeps only the version fields, so this small
        // file agrees with the tables written above.
        Write("DataNo.byte", znCryptoHelper.Encrypt(JsonSerializer.Serialize(JsonSerializer.Deserialize<GameDataVersion>(document))));
        var texts = Enum.GetNames<znE_LANGUAGE_TYPE>().ToDictionary(language => $"GameEventText_{language}.json", language => EventTexts(settings, language));
        foreach (var (file, text) in texts) Write(file, Encoding.UTF8.GetBytes(text));
        // The hash covers the texts of all languages joined together, so a change in one of them
        // gives a new number.
        Write("TextNo.json", JsonSerializer.SerializeToUtf8Bytes(new GameDataVersion(Hash(string.Concat(texts.Values)))));
        Write(StampFile, Encoding.UTF8.GetBytes(stamp));

        void Write(string file, byte[] bytes) => File.WriteAllBytes(Path.Combine(data, file), bytes);
    }

    static string EventTexts(GameSettings settings, string language)
    {
        var path = Path.Combine(settings.Content, "texts", $"GameEventText_{language}.json");
        // A language without a source still gets a file, with an empty JSON object that can be
        // parsed.
        return File.Exists(path) ? File.ReadAllText(path) : "{}";
    }

    /// <summary>Changes when a source or the cipher does.</summary>
    static string Stamp(GameSettings settings)
    {
        // Files are judged by path, length and write time, not by content, so touching one causes
        // a build. Sorting is needed because the order of enumeration is not guaranteed and would
        // change the stamp.
        var sources = ((string[])["tables", "texts", "server"]).Select(name => new DirectoryInfo(Path.Combine(settings.Content, name))).Where(source => source.Exists)
            .SelectMany(source => source.EnumerateFiles("*", SearchOption.AllDirectories)).OrderBy(file => file.FullName, StringComparer.Ordinal)
            .Select(file => string.Create(CultureInfo.InvariantCulture, $"{file.FullName} {file.Length} {file.LastWriteTimeUtc.Ticks}"));
        // The key and vector belong to the stamp because they change the encrypted files even when
        // no source has changed.
        return Hash(string.Join('\n', sources.Append(settings.ContentKey).Append(settings.ContentVector)));
    }

    /// <summary>
    /// Twelve hex digits, 48 bits of the digest, serve as a short mark of change.
    /// </summary>
    static string Hash(string text) => Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(text)))[..12];
}
