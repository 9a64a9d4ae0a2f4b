using System.Security.Cryptography;
using System.Text;
using System.Text.Unicode;

namespace Wardens.Game;

/// <summary>The cipher of the files that a content server serves: AES-256 in CBC mode.</summary>
public static class znCryptoHelper
{
    public static byte[] Encrypt(string plain) => Encrypt(Encoding.UTF8.GetBytes(plain));

    public static byte[] Encrypt(byte[] plain)
    {
        using var cipher = Cipher();
        return cipher.EncryptCbc(plain, Convert.FromBase64String(GameHost.Settings.ContentVector));
    }

    /// <summary>Throws when the data is damaged or was encrypted with another key.</summary>
    public static byte[] Decrypt(byte[] cipherText)
    {
        using var cipher = Cipher();
        return cipher.DecryptCbc(cipherText, Convert.FromBase64String(GameHost.Settings.ContentVector));
    }

    public static string DecryptToString(byte[] cipherText) => TextOf(Decrypt(cipherText));

    /// <summary>Throws when the bytes are not valid UTF-8, as after decrypting a text in which a single bit was damaged.</summary>
    public static string TextOf(byte[] plain) => Utf8.IsValid(plain) ? Encoding.UTF8.GetString(plain) : throw new CryptographicException("It holds what is no text.");

    static Aes Cipher()
    {
        var cipher = Aes.Create();
        cipher.Key = Convert.FromBase64String(GameHost.Settings.ContentKey);
        return cipher;
    }
}
