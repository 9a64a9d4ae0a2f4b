namespace Wardens.Game;

/// <summary>Begins the battle that the player state has ready.</summary>
public sealed class znBattleStartPacket() : znWebPacket<znBattleStartPacket.RequestData, znBattleStartPacket.ResponseData>("/BattleStart", server => server.BattleStart)
{
    public class RequestData : znwRequest
    {
        public znBattleInfoParam info = new();
    }

    public class ResponseData : znwResponse
    {
        public znBattleInfoParam info = new();
        public znStageMobInfoParam stageMobInfo = new();
    }

    public static void Request()
    {
        Player.battleInfo.reason = znBattleEndReason.None;
        new znBattleStartPacket { OnResErrorCB = znUIManager.Instance.BattleRefused }.Send(new() { info = znDeepCopy.Copy(Player.battleInfo) });
    }

    public static void Response(ResponseData data)
    {
        Player.battleInfo.SetData(data.info);
        Player.stageMobInfo.SetData(data.stageMobInfo);
        if (Player.battleInfo.IsContentsStage) znAnalyticsManager.Instance.EventDataContentsStart(Player.battleInfo, Player.pcInfo);
        else if (!Player.battleInfo.IsRankingStage) znAnalyticsManager.Instance.EventDataWorldStart(Player.battleInfo, Player.pcInfo);
        znUIManager.Instance.CreatePanel("UILoadingPanel");
    }
}

/// <summary>Tells the server how long the battle lasts.</summary>
public sealed class znBattleElapsedTimeSetPacket()
    : znWebPacket<znBattleElapsedTimeSetPacket.RequestData, znBattleElapsedTimeSetPacket.ResponseData>("/BattleElapsedTimeSet", server => server.SetElapsedTime)
{
    public class RequestData : znwRequest
    {
        public float elapsedTime;
    }

    public class ResponseData : znwResponse;

    public static void Request(float elapsedTime) => new znBattleElapsedTimeSetPacket().Send(new() { elapsedTime = elapsedTime });

    public static void Response(ResponseData data)
    {
    }
}

/// <summary>Tells the server how long the battle lasts, and asks for the grade that it would have now.</summary>
public sealed class znBattlePlayTimeUIPacket()
    : znWebPacket<znBattlePlayTimeUIPacket.RequestData, znBattlePlayTimeUIPacket.ResponseData>("/BattlePlayTimeUI", server => server.SetBattlePlayTime)
{
    public class RequestData : znwRequest
    {
        public bool isTimeGrade, isEnd;

        /// <summary>What is left of the thing that the battle is about, in percent.</summary>
        public int param;
        public float elapsedTime;
    }

    public class ResponseData : znwResponse
    {
        /// <summary>-1 where the grade does not depend on the time.</summary>
        public int grade;
        public bool isEnd;
    }

    public static void Request(float elapsedTime, znE_STAGE_TYPE type, bool isEnd) => new znBattlePlayTimeUIPacket().Send(new()
    {
        isTimeGrade = znGameUtil.IsTimeGradeContents(type), isEnd = isEnd, param = znBattleRealTimeGradePacket.GetParam(type), elapsedTime = elapsedTime,
    });

    public static void Response(ResponseData data)
    {
    }
}

/// <summary>Asks for the grade that the battle would have now.</summary>
public sealed class znBattleRealTimeGradePacket()
    : znWebPacket<znBattleRealTimeGradePacket.RequestData, znBattleRealTimeGradePacket.ResponseData>("/BattleRealTimeGrade", server => server.RealTimeGrade)
{
    public class RequestData : znwRequest
    {
        public int param;
    }

    public class ResponseData : znwResponse
    {
        public int grade;
    }

    public static void Request() => new znBattleRealTimeGradePacket().Send(new() { param = GetParam(Player.battleInfo.GetStage()?.type ?? znE_STAGE_TYPE.None) });

    public static void Response(ResponseData data)
    {
    }

    /// <summary>What is left of the tree that a battle for skills is about, in percent.</summary>
    internal static int GetParam(znE_STAGE_TYPE type) => 0;
}

/// <summary>Tells the server that somebody has fallen, and hears what flies out of him and whether that decides the battle.</summary>
public sealed class znBattleKillMobPacket() : znWebPacket<znBattleKillMobPacket.RequestData, znBattleKillMobPacket.ResponseData>("/BattleKillMob", server => server.BattleKillMob)
{
    public class RequestData : znwRequest
    {
        public ulong uid;
    }

    public class ResponseData : znwResponse
    {
        public ulong uid;
        public znDropItemInfo? dropItems;

        /// <summary>None while the battle goes on.</summary>
        public znBattleEndReason reason;

        /// <summary>How many have fallen of those that count.</summary>
        public int count;
    }

    public static void Request(ulong uid) => new znBattleKillMobPacket().Send(new() { uid = uid });

    public static void Response(ResponseData data)
    {
        if (data.reason != znBattleEndReason.None) Player.battleInfo.reason = data.reason;
        Player.stageMobInfo.RemoveMobInfo(data.uid);
    }
}

/// <summary>Ends the battle, and brings its grade and rewards.</summary>
public sealed class znBattleEndPacket() : znWebPacket<znBattleEndPacket.RequestData, znBattleEndPacket.ResponseData>("/BattleEnd", server => server.BattleEndReq)
{
    public class RequestData : znwRequest
    {
        public znBattleEndReason reason;

        /// <summary>What the grade is for: damage, or what is left of something in percent.</summary>
        public long param;
        public float clearTime;
    }

    public class ResponseData : znwResponse
    {
        public znBattleInfoParam info = new();
        public List<int> openBastionList = [];
        public List<znRewardInfoParam> rewardList = [];
        public int grade, count;
        public double param;
        public float clearTime;
    }

    public static void Request(znBattleEndReason reason, float clearTime) => new znBattleEndPacket().Send(new() { reason = reason, clearTime = clearTime });

    public static void Response(ResponseData data)
    {
        Player.battleInfo.SetData(data.info);
    }
}

/// <summary>Leaves the battle, for the screen that it began on or for whatever the player chose.</summary>
public sealed class znBattleExitPacket() : znWebPacket<znBattleExitPacket.RequestData, znBattleExitPacket.ResponseData>("/BattleExit", server => server.BattleExit)
{
    public class RequestData : znwRequest
    {
        public znBattleGuideType guideType;
    }

    public class ResponseData : znwResponse
    {
        public znBattleInfoParam info = new();

        /// <summary>The first battle is still to be won.</summary>
        public bool isTutorial;
        public znBattleGuideType guideType;
    }

    public static void Request(znBattleGuideType guideType) => new znBattleExitPacket().Send(new() { guideType = guideType });

    public static void Response(ResponseData data)
    {
        Player.battleInfo = data.info;
        if (data.isTutorial || Player.guideQuestInfo.IsNextTutorial() || Player.guideQuestInfo.AvailableReward()) znSceneLoader.LoadLobbyScene();
        else if (data.guideType != znBattleGuideType.None) SetGuide(data.guideType);
        else if (Screens(data.info) is { } screens) Lobby(screens);
        else znErrorLog.Print(true, znErrorLog.ERROR_TYPE_PROCESS, data.info.GetStageKey());
    }

    /// <summary>The screens that lead to a battle, the outermost first.</summary>
    static string[]? Screens(znBattleInfoParam battle) => battle.GetStage() switch
    {
        { IsMissionStage: true } => ["UI_WorldMap"],
        { IsContentsStage: true } => ["UIL_ContentsPanel", "UIL_ContentsInfoPanel"],
        { IsSubQuestStage: true } => ["UISubQuestPanel", Need<znDataInfoSubQuest>(battle.param)?.group.uiPrefabName ?? "", "UISubQuestInfoPanel"],
        { IsRankingStage: true } => ["UIL_RankingPanel", "UIL_RankingInfoPanel"],
        { IsTrialStage: true } => ["UITrialPanel"],
        { IsBastionMasterStage: true } => ["UIRankingBastionMasterPanel"],
        { IsStoryStage: true } => ["UIL_StoryPanel", "UIStoryStageInfoPanel"],
        _ => null,
    };

    static void SetGuide(znBattleGuideType type)
    {
        var battle = Player.battleInfo;
        if (battle.IsBastionMasterStage) type = znBattleGuideType.NextBastionBattle;
        switch (type)
        {
            case znBattleGuideType.Main: Grow(znE_CONTENTS_OPEN_TYPE.MainCharacter, "UIL_CharacterPanel"); break;
            case znBattleGuideType.Leader: Grow(znE_CONTENTS_OPEN_TYPE.Wardens_List, "UIL_WardenListPanel"); break;
            case znBattleGuideType.Next:
                battle.sector = battle.GetStage()?.GetNextSector(battle.sector) ?? 0;
                Lobby("UI_WorldMap");
                break;
            case znBattleGuideType.NextBattleStart:
                battle.sector = battle.GetStage()?.GetNextSector(battle.sector) ?? 0;
                znBattleStartPacket.Request();
                break;
            case znBattleGuideType.NextBastionBattle: znBattleStartPacket.Request(); break;
            default:
                Log.Error($"Not Define Type [{type}]");
                znSceneLoader.LoadLobbyScene();
                break;
        }
    }

    static void Grow(znE_CONTENTS_OPEN_TYPE type, string panel)
    {
        if (otherDataList.ContentsCheckAndMessage(type)) Lobby(panel);
    }

    /// <summary>Goes to the lobby and opens there what exists of these screens.</summary>
    static void Lobby(params string[] panels)
    {
        znUIManager.Instance.reservationUI.AddRange(panels.Where(App.Current.Assets.Has));
        znSceneLoader.LoadLobbyScene();
    }
}

/// <summary>Notes that the words before a battle on the road were heard.</summary>
public sealed class znBattleFirstDialogueDonePacket()
    : znWebPacket<znBattleFirstDialogueDonePacket.ResponseData>("/BattleFirstDialogueDone", server => server.BattleFirstDialogueDone)
{
    public class ResponseData : znwResponse;

    public static void Request() => new znBattleFirstDialogueDonePacket().Send();

    public static void Response(ResponseData data) => Player.stageClearInfo.isShowDialog = true;
}

/// <summary>Notes that the words after a battle on the road were heard.</summary>
public sealed class znBattleEndDialogueDonePacket()
    : znWebPacket<znBattleEndDialogueDonePacket.ResponseData>("/BattleEndDialogueDone", server => server.BattleEndDialogueDone)
{
    public class ResponseData : znwResponse;

    public static void Request() => new znBattleEndDialogueDonePacket().Send();

    public static void Response(ResponseData data) => Player.stageClearInfo.isShowDialogEnd = true;
}

/// <summary>Notes that the words before a battle in a dungeon were heard.</summary>
public sealed class znContentsFirstDialogueDonePacket()
    : znWebPacket<znContentsFirstDialogueDonePacket.RequestData, znContentsFirstDialogueDonePacket.ResponseData>("/ContentsFirstDialogueDone", server => server.ContentsFirstDialogueDone)
{
    public class RequestData : znwRequest
    {
        public znE_CONTENTS_TYPE eType;
        public int contentsKey;
    }

    public class ResponseData : znwResponse
    {
        public bool isDialogueDone;
        public znE_CONTENTS_TYPE eType;
        public int contentsKey;
    }

    public static void Request(znE_CONTENTS_TYPE type, int key) => new znContentsFirstDialogueDonePacket().Send(new() { eType = type, contentsKey = key });

    public static void Response(ResponseData data)
    {
        if (Player.GetContentsInfo(data.eType)?.GetContentsInfo(data.contentsKey) is { } contents) contents.isDialogueDone = data.isDialogueDone;
    }
}

/// <summary>Brings how often a story was played. The server tells it unasked.</summary>
public sealed class znStoryCountSetPacket() : znWebPacket("/storyInfo")
{
    public class ResponseData : znwResponse
    {
        public int characterKey, index;
        public float count;
    }

    public static void Response(ResponseData data)
    {
        if (Player.GetStory(data.characterKey, data.index) is { } story) story.count = data.count;
    }
}

/// <summary>Brings that a stage of a story was won. The server tells it unasked.</summary>
public sealed class znStoryClearSetPacket() : znWebPacket("/storyInfo")
{
    public class ResponseData : znwResponse
    {
        public int characterKey, index;
        public bool isClear;
    }

    public static void Response(ResponseData data)
    {
        if (Player.GetStory(data.characterKey, data.index) is { } story) story.isClear = data.isClear;
    }
}
