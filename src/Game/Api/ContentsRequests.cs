namespace Wardens.Game;

/// <summary>Asks how far the player has come on the road.</summary>
public sealed class znWorldMapClearInfosPacket()
    : znWebPacket<znWorldMapClearInfosPacket.ResponseData>("/WorldMapClearInfos", server => server.GetWorldMapClearInfos)
{
    public class ResponseData : znwResponse
    {
        public znWorldClearInfoParam stageClearInfo = new();
    }

    public static void Request() => new znWorldMapClearInfosPacket().Send();

    public static void Response(ResponseData data) => Player.stageClearInfo = data.stageClearInfo;
}

/// <summary>Asks for the progress in the dungeons.</summary>
public sealed class znContentsInfoPacket() : znWebPacket<znContentsInfoPacket.ResponseData>("/ContentsInfo", server => server.ContentsInfos)
{
    public class ResponseData : znwResponse
    {
        public List<znContentsGroupInfoParam> contentsInfoList = [];
    }

    public static void Request() => new znContentsInfoPacket().Send();

    public static void Response(ResponseData data) => Player.contentsInfoList.ReplaceWith(data.contentsInfoList);
}

/// <summary>Asks for the progress in the side quests.</summary>
public sealed class znSubQuestInfosPacket() : znWebPacket<znSubQuestInfosPacket.ResponseData>("/SubQuestInfos", server => server.SubQuestInfos)
{
    public class ResponseData : znwResponse
    {
        public List<znSubQuestGroupInfoParam> infoList = [];
    }

    public static void Request() => new znSubQuestInfosPacket().Send();

    public static void Response(ResponseData data) => Player.subquestInfoList.ReplaceWith(data.infoList);
}

/// <summary>Asks for the progress in the stories.</summary>
public sealed class znStoryInfosPacket() : znWebPacket<znStoryInfosPacket.ResponseData>("/storyInfo", server => server.StoryInfos)
{
    public class ResponseData : znwResponse
    {
        public List<znStoryGroupInfoParam> storyInfoList = [];
    }

    public static void Request() => new znStoryInfosPacket().Send();

    public static void Response(ResponseData data) => Player.storyInfoList.ReplaceWith(data.storyInfoList);
}

/// <summary>Asks for the season of the trial.</summary>
public sealed class znTrialInfoPacket() : znWebPacket<znTrialInfoPacket.ResponseData>("/TrialInfo", server => server.TrialInfo)
{
    public class ResponseData : znwResponse
    {
        public int key, step;
        public long endTick, startTick;
    }

    public static void Request() => new znTrialInfoPacket().Send();

    public static void Response(ResponseData data) => SetTrial(data.key, data.step, data.startTick, data.endTick);

    internal static void SetTrial(int key, int step, long startTick, long endTick)
    {
        var trial = Player.trialInfo;
        (trial.key, trial.step, trial.startTick, trial.endTick) = (key, step, startTick, endTick);
    }
}

/// <summary>Begins the next season of the trial when it has come.</summary>
public sealed class znTrialResetPacket() : znWebPacket<znTrialResetPacket.ResponseData>("/TrialSweep", server => server.TrialReset)
{
    public class ResponseData : znwResponse
    {
        public int key, step;
        public long endTick, startTick;
        public znGoodsInfo goodsInfo = new();
    }

    public static void Request() => new znTrialResetPacket().Send();

    public static void Response(ResponseData data)
    {
        znTrialInfoPacket.SetTrial(data.key, data.step, data.startTick, data.endTick);
        Player.goodsInfo = data.goodsInfo;
    }
}
