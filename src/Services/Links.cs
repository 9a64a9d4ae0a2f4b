using System.ComponentModel;
using System.Diagnostics;

namespace Wardens.Services;

/// <summary>Opens web pages outside the game.</summary>
public interface ILinks
{
    void Open(string address, Action<Answer<bool>>? done = null);
}

/// <summary>Opens http and https addresses in the player's browser and nothing else: an address may come from outside.</summary>
public sealed class BrowserLinks(ServiceContext context, Action<string>? open = null) : LocalService(context), ILinks
{
    public const string NoWebPage = "this is no web address";

    public void Open(string address, Action<Answer<bool>>? done = null)
    {
        if (Accepts(done)) Answer(done, Open(address) is { } error ? new(false, error) : new(true));
    }

    string? Open(string address)
    {
        if (!Uri.TryCreate(address, UriKind.Absolute, out var uri) || (uri.Scheme != Uri.UriSchemeHttp && uri.Scheme != Uri.UriSchemeHttps)) return NoWebPage;
        try
        {
            if (open is not null) open(uri.AbsoluteUri);
            else using (Process.Start(new ProcessStartInfo(uri.AbsoluteUri) { UseShellExecute = true })) { }
            return null;
        }
        catch (Exception e) when (e is Win32Exception or IOException)
        {
            return e.Message;
        }
    }
}
