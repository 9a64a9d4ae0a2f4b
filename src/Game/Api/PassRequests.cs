namespace Wardens.Game;

/// <summary>Asks for the battle passes.</summary>
public sealed class znBattlePassInfoPacket() : znWebPacket<znBattlePassInfoPacket.ResponseData>("/BattlePassInfo", server => server.BattlePassInfos)
{
    public class ResponseData : znwResponse
    {
        public znBattlePassInfoWrapper param = new();
    }

    public static void Request() => new znBattlePassInfoPacket().Send();

    public static void Response(ResponseData data) => Player.battlepass.ReplaceWith(data.param.infoList);
}

/// <summary>Begins the battle pass of a new season when it has come.</summary>
public sealed class znBattlePassResetPacket() : znWebPacket<znBattlePassResetPacket.ResponseData>("/BattlePassReset", server => server.BattlePassReset)
{
    public class ResponseData : znwResponse
    {
        public znBattlePassInfoWrapper param = new();
        public int seasonKey;
    }

    public static void Request() => new znBattlePassResetPacket().Send();

    public static void Response(ResponseData data) => Player.battlepass.ReplaceWith(data.param.infoList);
}

/// <summary>Asks for the attendance pass.</summary>
public sealed class znAttendPassInfosPacket() : znWebPacket<znAttendPassInfosPacket.ResponseData>("/AttendPassInfos", server => server.AttendPassInfos)
{
    public class ResponseData : znwResponse
    {
        public znAttendPassInfoParam param = new();
    }

    public static void Request() => new znAttendPassInfosPacket().Send();

    public static void Response(ResponseData data) => Player.attendPassInfo = data.param;
}

/// <summary>Asks for the common passes and the quests that fill them.</summary>
public sealed class znCommonPassInfosPacket() : znWebPacket<znCommonPassInfosPacket.ResponseData>("/CommonPassInfos", server => server.CommonPassInfos)
{
    public class ResponseData : znwResponse
    {
        public znCommonPassWrapper info = new();
        public List<znQuestInfoParam_Server> questList = [];
    }

    public static void Request() => new znCommonPassInfosPacket().Send();

    public static void Response(ResponseData data)
    {
        Player.commonPassInfo = data.info;
        Player.commonPassQuestList.ReplaceWith(data.questList.Select(znQuestItemData.Create).OfType<znQuestItemData>());
    }
}

/// <summary>Brings the progress of the quests that fill common passes to the player. The server tells it unasked.</summary>
public sealed class znCommonPassQuestItemsPacket() : znWebPacket("/CommonPassQuestItems")
{
    public class ResponseData : znwResponse
    {
        public List<znQuestInfoParam> questList = [];
    }

    public static void Response(ResponseData data)
    {
        foreach (var record in data.questList) Player.commonPassQuestList.Find(quest => quest.key == record.key)?.UpdateData(record);
    }
}

/// <summary>Asks for the three-day pass.</summary>
public sealed class znThreeDayPassInfoPacket() : znWebPacket<znThreeDayPassInfoPacket.ResponseData>("/ThreeDayPassInfo", server => server.ThreeDayPassInfo)
{
    public class ResponseData : znwResponse
    {
        public znThreeDayPassWrapper info = new();
    }

    public static void Request() => new znThreeDayPassInfoPacket().Send();

    public static void Response(ResponseData data) => Player.threeDayPassInfo = data.info;
}

/// <summary>Counts the player as present on a new day.</summary>
public sealed class znAttendanceInfoPacket() : znWebPacket<znAttendanceInfoPacket.ResponseData>("/AttendanceInfo", server => server.AttendanceInfo)
{
    public class ResponseData : znwResponse
    {
        public bool isAttendance;
        public int attendance;
    }

    public static void Request() => new znAttendanceInfoPacket().Send();

    public static void Response(ResponseData data) => znAttendanceState.SetData(data.isAttendance, data.attendance);
}

/// <summary>Takes over whether today's reward for coming was taken, and how many there were.</summary>
public static class znAttendanceState
{
    public static void SetData(bool isAttendance, int attendance) => (znGameInfo.Instance.isAttendance, znGameInfo.Instance.attendance) = (isAttendance, attendance);
}
