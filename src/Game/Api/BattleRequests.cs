namespace Wardens.Game;

/// <summary>Starts the battle that is set up in the player state.</summary>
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
        new znBattleStartPacket { OnResErrorCB = Refused }.Send(new() { info = znDeepCopy.Copy(Player.battleInfo) });
    }

    public static void Response(ResponseData data)
    {
        Player.battleInfo.SetData(data.info);
        Player.stageMobInfo.SetData(data.stageMobInfo);
        if (Player.battleInfo.IsContentsStage) znAnalyticsManager.Instance.EventDataContentsStart(Player.battleInfo, Player.pcInfo);
        else if (!Player.battleInfo.IsRankingStage) znAnalyticsManager.Instance.EventDataWorldStart(Player.battleInfo, Player.pcInfo);
        Ui.CreatePanel("UILoadingPanel");
    }

    /// <summary>True when the season of the trial has ended while the player was choosing the line.</summary>
    static bool IsOver => Player.battleInfo is var battle && Find<znDataInfoTrial>(battle.param)?.stageKey == battle.GetStageKey()
        && !(Player.trialInfo.key == battle.param && Player.trialInfo.IsValid());

    /// <summary>A request made from the line-up screen leaves that screen open, so the player can still change the line.</summary>
    static void Refused(znResultCode code) => Ui.MessageBox(IsOver ? znGameText.GetText("GT_Period_End_Desc") : znGameText.GetText("GT_Server_Result_Error", code), () =>
    {
        if (Ui.CurPanel<znUIBattleDeckPanel>() is { } deck) deck.SetData();
        else znSceneLoader.LoadLobbyScene();
    });

    /// <summary>Remaining health, in percent, of the character that the battle is about; 0 only when he has fallen.</summary>
    internal static int GetHealthLeftPercent(znCharacterType type) =>
        Player.stageMobInfo.mobList.Find(mob => mob.data?.characterType == type) is { } mob && znCharacterManager.Instance.GetCharacter(mob.uid) is { isDead: false } actor
            ? Math.Max((int)(actor.info.hpRate * 100), 1) : 0;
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
    /// <summary>Sent every second, so the packet and its record are reused instead of leaving garbage.</summary>
    static readonly znBattlePlayTimeUIPacket Packet = new();
    static readonly RequestData Data = new();

    public class RequestData : znwRequest
    {
        public bool isTimeGrade, isEnd;

        /// <summary>Remaining health of the tree in percent, where the grade depends on it.</summary>
        public int param;
        public float elapsedTime;
    }

    public class ResponseData : znwResponse
    {
        /// <summary>-1 where the grade does not depend on the time.</summary>
        public int grade;
        public bool isEnd;
    }

    public static void Request(float elapsedTime, znE_STAGE_TYPE type, bool isEnd)
    {
        (Data.isTimeGrade, Data.isEnd, Data.param, Data.elapsedTime) = (znGameUtil.IsTimeGradeContents(type), isEnd, znBattleRealTimeGradePacket.GetParam(type), elapsedTime);
        Packet.Send(Data);
    }

    public static void Response(ResponseData data)
    {
        if (znBattleScene.battle?.uiBattle is not { } screen || !screen) return;
        if (data.grade >= 0) znBattleRealTimeGradePacket.Show(data.grade);
        // This comes last: it may send another request, whose answer overwrites this record.
        screen.SetTime(data.isEnd);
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

    public static void Response(ResponseData data) => Show(data.grade);

    internal static void Show(int grade)
    {
        if (znBattleScene.battle?.uiBattle is { contentsUI: { } progress } && progress) progress.SetRealTimeGrade(grade);
    }

    /// <summary>Remaining health of the tree in percent, in the dungeon whose grade depends on it; else 0.</summary>
    internal static int GetParam(znE_STAGE_TYPE type) => type == znE_STAGE_TYPE.Contents_Skill ? znBattleStartPacket.GetHealthLeftPercent(znCharacterType.Contents_Tree) : 0;
}

/// <summary>Tells the server that a character has fallen. The answer says what he drops, and whether that decides the battle.</summary>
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

        /// <summary>Number of fallen characters that count towards the goal.</summary>
        public int count;
    }

    /// <summary>Ignores characters who fall after the end, for instance to an arrow that was still in the air.</summary>
    public static void Request(ulong uid)
    {
        if (znBattleScene.battle is not { isBattleComplete: true }) new znBattleKillMobPacket().Send(new() { uid = uid });
    }

    public static void Response(ResponseData data)
    {
        // From here on nothing else can end the battle, however long the last blow is shown.
        var isDecided = data.reason != znBattleEndReason.None;
        if (isDecided) Player.battleInfo.reason = data.reason;
        var actor = znCharacterManager.Instance.GetCharacter(data.uid);
        if (actor is not { info.data.teamType: znTeamType.Ally }) Player.stageMobInfo.RemoveMobInfo(data.uid);
        if (actor is null || znBattleScene.battle is not { } battle) return;
        if (data.dropItems is { } drop) battle.NewDropItem(actor, drop.icon, drop.count);
        battle.ResponseKillMob(actor, data.count, isDecided);
    }
}

/// <summary>Ends the battle, and brings its grade and rewards.</summary>
public sealed class znBattleEndPacket() : znWebPacket<znBattleEndPacket.RequestData, znBattleEndPacket.ResponseData>("/BattleEnd", server => server.BattleEndReq)
{
    public class RequestData : znwRequest
    {
        public znBattleEndReason reason;

        /// <summary>What the grade depends on: damage dealt, or remaining health in percent.</summary>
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

    public static void Request(znBattleEndReason reason, float clearTime) =>
        new znBattleEndPacket { OnResErrorCB = Refused }.Send(new() { reason = reason, clearTime = clearTime, param = GetParam() });

    public static void Response(ResponseData data)
    {
        if (data.info.reason != znBattleEndReason.Clear) Player.isBattleDefeat = true;
        var (battle, analytics) = (Player.battleInfo, znAnalyticsManager.Instance);
        battle.SetData(data.info);
        var isClear = battle.reason == znBattleEndReason.Clear;
        if (battle.IsContentsStage)
        {
            if (znBattleScene.battle?.uiBattle is { contentsUI: { } progress } && progress) progress.SetGrade(data.grade);
            if (isClear) analytics.EventDataContentsWin(battle, Player.pcInfo, data.clearTime);
            else analytics.EventDataContentsFail(battle, Player.pcInfo, data.clearTime, $"{battle.reason}");
        }
        else if (battle.IsRankingStage) analytics.EventDataRankingContents($"{battle.GetStageKey()}");
        else if (isClear) analytics.EventDataWorldWin(battle, Player.pcInfo, data.clearTime);
        else analytics.EventDataWorldFail(battle, Player.pcInfo, data.clearTime, $"{battle.reason}");
        if (isClear && battle.IsMissionStage) Player.UpdateOpenBastionList(data.openBastionList, true);
        if (!isClear || !Rank(data)) Finish(data);
    }

    static void Finish(ResponseData data) => znBattleScene.battle?.ResponseStageClear(data.rewardList, data.grade);

    /// <summary>Submits a win to its ranking. True when the result is shown later, or not at all.</summary>
    static bool Rank(ResponseData data)
    {
        var (battle, rankings) = (Player.battleInfo, znRankingManager.Instance);
        if (battle.IsMissionStage) rankings.SendRanking(znRankingType.High_Stage, 0, null, null, battle);
        else if (battle.IsContentsStage)
            rankings.SendRanking(znGameUtil.GetUserRankingType(battle.GetStage()!.type), 0, null, null, data.grade, data.count, battle.sector, battle.GetStageKey());
        else if (battle.IsRankingStage && Find<znDataInfoRanking>(battle.param) is { } row && Player.goodsInfo.CheckGoods(row.group.costType, row.group.costValue))
        {
            var isBetter = data.param > Math.Truncate(rankings.GetCurrentRankingScroe(row.type));
            Ui.MessageBoxGameText(isBetter ? "GT_RegistRankingScroe" : "GT_Consum_RankingTicket",
                () => znRegistRankingScorePacket.Request(row.type, row._key, battle.battleDeckIndex), () => Finish(data));
            return true;
        }
        else if (battle.IsBastionMasterStage && Player.GetRankingInfo(Find<znDataInfoRanking>(battle.param)) is { } castle)
        {
            if (rankings.GetBastionContentsData()?.seasonIndex != rankings.PlaySeasonIndex) Ui.MessageBoxGameText("GT_InvalidBastionMasterPlay", znSceneLoader.LoadLobbyScene);
            else znRegistBastionMasterRankingScorePacket.Request(castle.type, castle.key, castle.bastionMasterStep, battle.battleDeckIndex);
            return true;
        }
        else if (battle.IsTrialStage && data.rewardList.Count == 0)
        {
            // A new season began during the fight. The old candles are gone, so the win could not be paid for and brings nothing.
            Ui.MessageBoxGameText("GT_Period_End_Desc", () => znBattleExitPacket.Request(znBattleGuideType.None));
            return true;
        }
        return false;
    }

    /// <summary>The part of the result that the server cannot count itself: damage dealt, or remaining health in percent.</summary>
    static long GetParam() => Player.battleInfo.GetStage()?.type switch
    {
        znE_STAGE_TYPE.Contents_Exp => znBattleStartPacket.GetHealthLeftPercent(znCharacterType.Contents_Scarecrow),
        znE_STAGE_TYPE.Contents_Skill => znBattleStartPacket.GetHealthLeftPercent(znCharacterType.Contents_Tree),
        znE_STAGE_TYPE.Contents_Rune or znE_STAGE_TYPE.Contents_LavaGolem => znBattleStartPacket.GetHealthLeftPercent(znCharacterType.Contents_RuneBoss),
        znE_STAGE_TYPE.Ranking_Damage when znBattleScene.battle is { } battle => (long)battle.damageRecordManager.GetTotalRecord().attackTotal,
        _ => 0,
    };

    /// <summary>Without an answer there is no result to show, so the player leaves the battle, unless a result is already on the screen.</summary>
    static void Refused(znResultCode code)
    {
        if (znBattleScene.battle is not { isBattleComplete: true }) Ui.ShowBattleRefusal(code);
    }
}

/// <summary>Leaves the battle, for the screen that it began on or for what the player chose.</summary>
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
        { IsSubQuestStage: true } => ["UISubQuestPanel", Need<znDataInfoSubQuest>(battle.param)!.group.uiPrefabName, "UISubQuestInfoPanel"],
        { IsRankingStage: true } => ["UIL_RankingPanel", "UIL_RankingInfoPanel"],
        { IsTrialStage: true } => ["UITrialPanel"],
        { IsBastionMasterStage: true } => ["UIRankingBastionMasterPanel"],
        { IsStoryStage: true } => ["UIL_StoryPanel", "UIStoryStageInfoPanel"],
        _ => null,
    };

    static void SetGuide(znBattleGuideType type)
    {
        var battle = Player.battleInfo;
        if (type == znBattleGuideType.Next && battle.reason != znBattleEndReason.Clear && Screens(battle) is { } screens)
        {
            // After a defeat the same battle comes next, with another line.
            Ui.reservationAct = () => Player.ShowBattleDeck(true);
            Lobby(screens);
            return;
        }
        if (battle.IsBastionMasterStage && type is znBattleGuideType.Next or znBattleGuideType.NextBattleStart) type = znBattleGuideType.NextBastionBattle;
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

    /// <summary>Goes to the lobby and opens these screens there.</summary>
    static void Lobby(params string[] panels)
    {
        Ui.reservationUI.AddRange(panels);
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
    : znWebPacket<znContentsFirstDialogueDonePacket.RequestData, znContentsFirstDialogueDonePacket.ResponseData>("/ContentsFirstDialogueDone",
        server => server.ContentsFirstDialogueDone)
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

/// <summary>Updates how often a story has been played. Sent by the server without a request.</summary>
public sealed class znStoryCountSetPacket() : znWebPacket("/storyInfo")
{
    public class ResponseData : znwResponse
    {
        public int characterKey, index;
        public float count;
    }

    public static void Response(ResponseData data) => Player.GetStory(data.characterKey, data.index)?.count = data.count;
}

/// <summary>Marks a stage of a story as won. Sent by the server without a request.</summary>
public sealed class znStoryClearSetPacket() : znWebPacket("/storyInfo")
{
    public class ResponseData : znwResponse
    {
        public int characterKey, index;
        public bool isClear;
    }

    public static void Response(ResponseData data) => Player.GetStory(data.characterKey, data.index)?.isClear = data.isClear;
}
