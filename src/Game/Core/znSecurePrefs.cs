using System.Globalization;
using System.Security.Cryptography;
using System.Text;

namespace Wardens.Game;

/// <summary>The player's small settings. Names and values are stored so that they cannot be read or edited in passing.</summary>
public static class znSecurePrefs
{
    const string KeyFile = "installation.key";

    /// <summary>Settings that are enough to sign in as the player. They are encrypted with a key that only this installation has.</summary>
    static readonly HashSet<string> Secrets = ["GoogleIdToken", "AppleUserId", "FBAppleId"];

    static Preferences Store => App.Current.Preferences;

    public static void Set(string strName, string strValue) =>
        Store.Set(EncodeMD5(strName), Secrets.Contains(strName) ? Seal(strValue) : EncodeTripleDES(strValue));

    public static void Set(string strName, IConvertible value) => Set(strName, value.ToString(CultureInfo.InvariantCulture));

    /// <summary>False when the setting is missing or damaged.</summary>
    public static bool Get(string strName, out string strValue)
    {
        strValue = "";
        if (Store.Get(EncodeMD5(strName)) is not { } stored)
        {
            Log.Info($"key({strName}) is not exist");
            return false;
        }
        try
        {
            strValue = Secrets.Contains(strName) ? Open(stored) : DecodeTripleDES(stored);
            return true;
        }
        catch (Exception fault) when (fault is CryptographicException or FormatException)
        {
            Log.Warning($"The stored value of {strName} is damaged and counts as missing: {fault.Message}");
            return false;
        }
    }

    /// <summary>The stored value, or the given one when none is stored. A text that cannot be parsed gives 0 or false.</summary>
    public static T Get<T>(string strName, T otherwise) where T : struct, IParsable<T>
    {
        Get(strName, ref otherwise);
        return otherwise;
    }

    /// <summary>Leaves the value unchanged when none is stored. A text that cannot be parsed gives 0 or false.</summary>
    public static bool Get<T>(string strName, ref T value) where T : struct, IParsable<T>
    {
        if (!Get(strName, out var text)) return false;
        T.TryParse(text, CultureInfo.InvariantCulture, out value);
        return true;
    }

    public static void Delete(string strName) => Store.Delete(EncodeMD5(strName));

    /// <summary>Removes all stored settings of the game, not only those that were set through this class.</summary>
    public static void DeleteAll() => Store.DeleteAll();

    public static void Save() => Store.Save();

    /// <summary>The name under which a setting is stored.</summary>
    public static string EncodeMD5(string strValue) => string.Concat(MD5.HashData(Encoding.UTF8.GetBytes(strValue)));

    public static string EncodeTripleDES(string strValue)
    {
        using var cipher = Cipher();
        return Convert.ToBase64String(cipher.EncryptEcb(Encoding.UTF8.GetBytes(strValue), PaddingMode.PKCS7));
    }

    public static string DecodeTripleDES(string strValue)
    {
        using var cipher = Cipher();
        return strValue.Length == 0 ? "" : znCryptoHelper.TextOf(cipher.DecryptEcb(Convert.FromBase64String(strValue), PaddingMode.PKCS7));
    }

    static TripleDES Cipher()
    {
        var cipher = TripleDES.Create();
        var key = MD5.HashData(Encoding.UTF8.GetBytes(GameHost.Settings.Passphrase));
        cipher.Key = [.. key, .. key[..8]];
        return cipher;
    }

    /// <summary>Nonce, tag and cipher text in one.</summary>
    static string Seal(string text)
    {
        var plain = Encoding.UTF8.GetBytes(text);
        var stored = new byte[28 + plain.Length];
        RandomNumberGenerator.Fill(stored.AsSpan(0, 12));
        using var cipher = new AesGcm(InstallationKey(), 16);
        cipher.Encrypt(stored.AsSpan(0, 12), plain, stored.AsSpan(28), stored.AsSpan(12, 16));
        return Convert.ToBase64String(stored);
    }

    static string Open(string text)
    {
        var stored = Convert.FromBase64String(text);
        if (stored.Length < 28) throw new FormatException("too short");
        var plain = new byte[stored.Length - 28];
        using var cipher = new AesGcm(InstallationKey(), 16);
        cipher.Decrypt(stored.AsSpan(0, 12), stored.AsSpan(28), stored.AsSpan(12, 16), plain);
        return Encoding.UTF8.GetString(plain);
    }

    static byte[] InstallationKey()
    {
        var files = App.Current.Files;
        if (files.Read(KeyFile) is { Length: 32 } known) return known;
        var key = RandomNumberGenerator.GetBytes(32);
        files.Write(KeyFile, key);
        return key;
    }
}
