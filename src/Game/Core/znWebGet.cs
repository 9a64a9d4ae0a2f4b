/*
 * Coroutines that fetch a web address. C_WebGetByte sends the request and waits for its answer;
 * the other two wrap the callback so that it gets the body as text or as a picture.
 */
using System.Text;

namespace Wardens.Game;

/// <summary>Fetches a file from the web. If that fails, the reason is logged and the callback is not called.</summary>
public static class znWebGet
{
    static readonly TimeSpan Timeout = TimeSpan.FromSeconds(20);

    public static IEnumerator<Wait> C_WebGet(string url, Action<string> callback) => C_WebGetByte(url, body => callback(Encoding.UTF8.GetString(body)));

    public static IEnumerator<Wait> C_WebGetTexture(string url, Action<Sprite> callback) => C_WebGetByte(url, body =>
    {
        // A body that gives no picture comes back as Sprite.Missing, which is logged instead of
        // handed on.
        var picture = Sprite.FromImage(url, body);
        if (picture == Sprite.Missing) Log.Error($"다운로드된 텍스쳐가 이상함 : {url}");
        else callback(picture);
    });

    public static IEnumerator<Wait> C_WebGetByte(string url, Action<byte[]> callback)
    {
        Answer<WebReply>? answer = null;
        GameHost.Services.Web.Send(new WebRequest(url, HttpMethod.Get) { TimeLimit = Timeout }, reply => answer = reply);
        // The reply callback sets the captured variable, which ends this wait.
        yield return Wait.Until(() => answer is not null);
        if (answer!.Value.Value is { Succeeded: true } good) callback(good.Body);
        else Log.Info($"{url}: {answer.Value.Error ?? $"status {answer.Value.Value?.Status}"}");
    }
}
