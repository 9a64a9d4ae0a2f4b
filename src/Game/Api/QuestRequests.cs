namespace Wardens.Game;

/// <summary>Asks for the quests of all lists.</summary>
public sealed class znQuestInfosPacket() : znWebPacket<znQuestInfosPacket.ResponseData>("/QuestInfos", server => server.QuestInfos)
{
    public class ResponseData : znwResponse
    {
        public List<znQuestGroupInfoParam> list = [];
    }

    public static void Request() => new znQuestInfosPacket().Send();

    public static void Response(ResponseData data)
    {
        Player.questGroupInfos.Clear();
        foreach (var record in data.list)
        {
            var group = new znQuestGroupData();
            group.SetData(record);
            Player.questGroupInfos.Add(group);
        }
    }
}

/// <summary>Asks for the quest that leads the player through the game.</summary>
public sealed class znGuideQuestInfoPacket2() : znWebPacket<znGuideQuestInfoPacket2.ResponseData>("/GuideQuestInfo", server => server.GuideQuestInfo)
{
    public class ResponseData : znwResponse
    {
        public znQuestInfoParam param = new();
        public bool tutorialDone;
    }

    public static void Request() => new znGuideQuestInfoPacket2().Send();

    public static void Response(ResponseData data)
    {
        var guide = Player.guideQuestInfo;
        var wasComplete = guide.IsComplete();
        guide.SetData(data.param);
        guide.SetTutorialDone(data.tutorialDone);
        if (wasComplete || !guide.IsComplete() || znGlobalObject.curScene is znLoginScene) return;
        znGameMessageManager.Instance.SetText(znGameText.GetText("GT_Complete_GuideQuest", guide.data!.GetName()));
    }
}

/// <summary>Asks which tutorials are done.</summary>
public sealed class znTutoDoneInfosPacket() : znWebPacket<znTutoDoneInfosPacket.ResponseData>("/TutoDoneInfos", server => server.TutorialDoneInfos)
{
    public class ResponseData : znwResponse
    {
        public List<znTutorialDoneInfoInfoParam> infoList = [];
    }

    public static void Request() => new znTutoDoneInfosPacket().Send();

    public static void Response(ResponseData data) => Player.tutoDoneInfo.infoList.ReplaceWith(data.infoList);
}
