using System.Globalization;
using System.Text.Json;

namespace Wardens.Game;

/// <summary>What every request carries.</summary>
public class znwRequest
{
    /// <summary>Tells the requests of a run apart on the web.</summary>
    public string packet_uid = "";

    public string data_version = "";
}

/// <summary>What every answer carries. Code 0 is success.</summary>
public class znwResponse
{
    public int code;
    public string message = "";
}

/// <summary>
/// An action of the player on its way to the server and back. Each class holds everything about one action except its rules: the records of request
/// and answer, a static Request that sends it, and a static Response that brings the answer into the player state and onto the screens.
/// </summary>
public abstract class znWebPacket(string url)
{
    static ulong PACKET_INDEX = 1;

    /// <summary>Called with the reason when the request is refused. Only screens that would otherwise wait forever need it: the others check before they ask.</summary>
    public Action<znResultCode>? OnResErrorCB { get; init; }

    /// <summary>The path. Several classes can share one.</summary>
    public string GetURL() => url;

    /// <summary>The method of the local server that answers; none where the contents server does.</summary>
    public virtual Delegate? GetHandler(znLocalServer server) => null;

    /// <summary>Takes in the reply of a web server.</summary>
    public virtual void OnResponse(string text)
    {
    }

    /// <summary>Refreshes the current panel if it is of this type. An answer never opens a panel to show itself.</summary>
    protected static void WithPanel<T>(Action<T> refresh) where T : znUIPanel
    {
        if (Ui.CurPanel<T>() is { } panel) refresh(panel);
    }

    /// <summary>Refreshes an open popup of this type, even when another one lies over it.</summary>
    protected static void WithPopup<T>(Action<T> refresh) where T : znUIPopup
    {
        if (Ui.OpenPopup<T>() is { } popup) refresh(popup);
    }

    /// <summary>True while a tutorial leads the player. The toll then always has something to take.</summary>
    protected static bool IsTutorial => Ui.IsTutorial();

    /// <summary>Applies the buff that the account gets for owning something. There is none below level 1, or where the row names none.</summary>
    protected static void AddBuff(znAddBuffType type, int? key, int level)
    {
        if (key is > 0 && level > 0) Player.addBuffInfo.AddBuff(type, key.Value, level);
    }

    /// <summary>Sends a record. The game answers inside this call: afterwards the player state is up to date.</summary>
    private protected void Send(znwRequest data)
    {
        znAddressables.CheckDataVersion();
        if (!Player.isOffline)
        {
            data.packet_uid = string.Create(CultureInfo.InvariantCulture, $"{App.Current.Clock.RealNow}{PACKET_INDEX++}");
            znWebManager.Instance.Request(this, SavedJson.Write(data));
        }
        else if (znLocalServer.Instance.Handle(static (server, asked) => asked.Packet.Ask(server, asked.Data),
            (Packet: this, Data: data)) is not znResultCode.Success and var code) OnResErrorCB?.Invoke(code);
    }

    /// <summary>Has the local server handle the request.</summary>
    private protected virtual znResultCode Ask(znLocalServer server, znwRequest data) => throw new NotSupportedException($"{url} is answered elsewhere");

    private protected void OnResponse<T>(string text) where T : znwResponse
    {
        T answer;
        try
        {
            answer = SavedJson.Read<T>(text);
        }
        catch (JsonException)
        {
            Log.Error($"{url}: \"{text}\" is no answer");
            return;
        }
        if (answer.code == 0)
        {
            AnswerHandler<T>.Response(answer);
            return;
        }
        var code = (znResultCode)answer.code;
        Log.Error($"Error: {url} error code : {answer.code} [{answer.message}]");
        if (OnResErrorCB is { } heard) heard(code);
        else if (code.TextKey is { } key) Ui.MessageBoxGameText(key);
    }
}

/// <summary>A request with a record of its own.</summary>
/// <param name="url">The path.</param>
/// <param name="handler">The method of the local server that answers.</param>
public abstract class znWebPacket<TRequest, TResponse>(string url, Func<znLocalServer, Func<TRequest, znResultCode>> handler) : znWebPacket(url)
    where TRequest : znwRequest where TResponse : znwResponse
{
    /// <summary>The last handler and its server, kept for a packet that is sent again and again.</summary>
    (znLocalServer? Server, Func<TRequest, znResultCode> Rule) _last;

    public sealed override Delegate GetHandler(znLocalServer server) => handler(server);

    public sealed override void OnResponse(string text) => OnResponse<TResponse>(text);

    protected void Send(TRequest data) => base.Send(data);

    private protected sealed override znResultCode Ask(znLocalServer server, znwRequest data)
    {
        if (_last.Server != server) _last = (server, handler(server));
        return _last.Rule((TRequest)data);
    }
}

/// <summary>A request without parameters.</summary>
/// <inheritdoc cref="znWebPacket{TRequest, TResponse}"/>
public abstract class znWebPacket<TResponse>(string url, Func<znLocalServer, Func<znResultCode>> handler) : znWebPacket(url)
    where TResponse : znwResponse
{
    public sealed override Delegate GetHandler(znLocalServer server) => handler(server);

    public sealed override void OnResponse(string text) => OnResponse<TResponse>(text);

    protected void Send() => Send(new znwRequest());

    private protected sealed override znResultCode Ask(znLocalServer server, znwRequest data) => handler(server)();
}

/// <summary>Finds the Response method of the class that declares an answer's record.</summary>
static class AnswerHandler<T> where T : znwResponse
{
    public static readonly Action<T?> Response = typeof(T).DeclaringType!.GetMethod(nameof(Response), [typeof(T)])!.CreateDelegate<Action<T?>>();
}
