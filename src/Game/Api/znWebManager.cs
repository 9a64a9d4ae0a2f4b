using System.Text;

namespace Wardens.Game;

/// <summary>Sends requests to a web server, for a game that does not answer them itself.</summary>
public sealed class znWebManager : znSingleton<znWebManager>
{
    static readonly TimeSpan TimeLimit = TimeSpan.FromSeconds(5), LongestPause = TimeSpan.FromMinutes(5);

    DateTime _last_time = znGameUtil.GetServerTime();

    /// <summary>The address before the paths.</summary>
    public string Address { get; set; } = "";

    /// <summary>Sends a packet. After a long pause the player has to log in again: what he asks for then is dropped.</summary>
    public void Request(znWebPacket packet, string data)
    {
        var now = znGameUtil.GetServerTime();
        var pause = now - _last_time;
        _last_time = now;
        if (pause >= LongestPause)
        {
            Log.Warning($"[{(int)pause.TotalMinutes}]분 동안 패킷을 보내지 않아 다시 로그인!");
            return;
        }
        GameHost.Services.Web.Send(new(Address + packet.GetURL(), HttpMethod.Post) { Body = Encoding.UTF8.GetBytes(data), TimeLimit = TimeLimit }, answer =>
        {
            if (answer.Value is not { Succeeded: true }) Log.Error($"[{packet.GetURL()}] error : {answer.Error ?? $"responseCode[{answer.Value!.Status}]"}");
            // A refusal says in its body what was wrong.
            if (answer.Value is { Body.Length: > 0 } said) packet.OnResponse(Encoding.UTF8.GetString(said.Body));
        });
    }
}
