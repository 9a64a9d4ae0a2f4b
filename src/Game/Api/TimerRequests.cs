/*
 * Finds out which resets are due and carries them out, through two packets that share a path but
 * name different methods of the local server. Player.ResetTime takes the first one's answer, sends
 * the second once per listed timer, and then requests the changed data.
 */
namespace Wardens.Game;

/// <summary>Asks which resets have come due.</summary>
public sealed class znWPGetTimerInfosPacket2()
    : znWebPacket<znWPGetTimerInfosPacket2.RequestData, znWPGetTimerInfosPacket2.ResponseData>("/znWP_GetTimerInfos", server => server.TimerInfos)
{
    public class RequestData : znwRequest
    {
        public bool isLogin;
    }

    public class ResponseData : znwResponse
    {
        public List<znTimerInfoParam> timerList = [];
    }

    public static void Request(bool isLogin) => new znWPGetTimerInfosPacket2().Send(new() { isLogin = isLogin });

    public static void Response(ResponseData data) => Player.ResetTime(data.timerList);
}

/// <summary>Carries out a reset that has come due.</summary>
public sealed class znWPGetTimerInfosPacket()
    : znWebPacket<znWPGetTimerInfosPacket.RequestData, znWPGetTimerInfosPacket.ResponseData>("/znWP_GetTimerInfos", server => server.TimerReset)
{
    public class RequestData : znwRequest
    {
        public znE_TIMER_TYPE type;
    }

    public class ResponseData : znwResponse;

    public static void Request(znE_TIMER_TYPE type) => new znWPGetTimerInfosPacket().Send(new() { type = type });

    /// <summary>
    /// Must exist although it does nothing: AnswerHandler looks it up by reflection, and a
    /// successful web answer would throw without it.
    /// </summary>
    public static void Response(ResponseData data)
    {
    }
}
