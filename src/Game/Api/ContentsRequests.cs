/*
 * Loads the player's progress on the road and in the dungeons, side quests, stories and the trial,
 * and handles sweeps, the trial's reset and the rewards of quests and stories. The plain loads put
 * the answer into Player and touch no panel. The other responses first bring changed state into
 * Player, if the answer has any, and then redraw the open panel and show the rewards. The sweeps
 * of dungeon and trial write nothing to Player here. Some packets share a path, such as the
 * trial's reset and its sweep, and differ in the server method given to the constructor.
 */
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

    /// <summary>
    /// Puts the answer's object in the place of the old one, so code that kept the former object
    /// does not see the new progress. The loads that fill a list keep the list and change its
    /// content.
    /// </summary>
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

    /// <summary>
    /// The same list is refreshed by znContentsADResetPacket, which also redraws the dungeon panel;
    /// this load leaves the screen alone.
    /// </summary>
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

    /// <summary>
    /// Used by the load and by the reset, so that both fill the season in the same way. The two
    /// ticks have the same type and their order here is start, then end, the reverse of the fields
    /// in the answers: swapped arguments would compile unnoticed.
    /// </summary>
    internal static void SetTrial(int key, int step, long startTick, long endTick)
    {
        // Changes the existing object in place, so whoever holds trialInfo sees the new season.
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
        // The answer brings the player's whole goods, not a difference. Both this and the season
        // must be set before the panel is redrawn, because SetData gets no values passed.
        Player.goodsInfo = data.goodsInfo;
        WithPanel<znUITrialPanel>(trial => trial.SetData());
    }
}

/// <summary>Sweeps a step of a dungeon: gives the rewards of a number of wins without a fight.</summary>
public sealed class znContentsSweepPacket() : znWebPacket<znContentsSweepPacket.RequestData, znContentsSweepPacket.ResponseData>("/ContentsSweep", server => server.ContentsSweep)
{
    public class RequestData : znwRequest
    {
        public znBattleInfoParam info = new();
        public int count;
    }

    public class ResponseData : znwResponse
    {
        public List<znRewardInfoParam> rewardList = [];
    }

    /// <summary>
    /// Packs the dungeon step into the general battle parameters: stage becomes bastionKey, the
    /// index becomes sector, and the row's own key travels as param. For a row with _key 7 and
    /// stage 300, index 2 and count 5, the request holds bastionKey 300, sector 2, param 7 and
    /// count 5.
    /// </summary>
    public static void Request(znDataInfoContents row, int index, int count) =>
        new znContentsSweepPacket().Send(new() { info = new() { bastionKey = row.stage, sector = index, param = row._key }, count = count });

    public static void Response(ResponseData data)
    {
        Ui.ShowRewardUI(data.rewardList);
        WithPanel<znUIContentsInfoPanel>(panel => panel.SetData());
    }
}

/// <summary>Tells how many entries for advertisements each dungeon has now.</summary>
public sealed class znContentsADResetPacket() : znWebPacket<znContentsADResetPacket.ResponseData>("/ContentsADReset", server => server.ContentsADReset)
{
    public class ResponseData : znwResponse
    {
        public List<znContentsGroupInfoParam> contentsInfoList = [];
    }

    public static void Request() => new znContentsADResetPacket().Send();

    public static void Response(ResponseData data)
    {
        Player.contentsInfoList.ReplaceWith(data.contentsInfoList);
        WithPanel<znUIContentsInfoPanel>(panel => panel.SetData());
    }
}

/// <summary>Sweeps the last step that was won in the trial.</summary>
public sealed class znTrialSweepPacket2() : znWebPacket<znTrialSweepPacket2.RequestData, znTrialSweepPacket2.ResponseData>("/TrialSweep", server => server.TrialSweep)
{
    public class RequestData : znwRequest
    {
        public znBattleInfoParam info = new();
        public int count;
    }

    public class ResponseData : znwResponse
    {
        public List<znRewardInfoParam> rewardList = [];
    }

    /// <summary>
    /// Packs the values in the same way as the dungeon sweep, except that the stage comes from
    /// stageKey. The caller chooses the row and the index.
    /// </summary>
    public static void Request(znDataInfoTrial row, int index, int count) =>
        new znTrialSweepPacket2().Send(new() { info = new() { bastionKey = row.stageKey, sector = index, param = row._key }, count = count });

    public static void Response(ResponseData data)
    {
        Ui.ShowRewardUI(data.rewardList);
        WithPanel<znUITrialPanel>(panel => panel.SetData());
    }
}

/// <summary>Takes the reward for all steps of a side quest.</summary>
public sealed class znSubQuestFinalRewardPacket()
    : znWebPacket<znSubQuestFinalRewardPacket.RequestData, znSubQuestFinalRewardPacket.ResponseData>("/SubQuestFinalReward", server => server.SubQuestFinalReward)
{
    public class RequestData : znwRequest
    {
        public znE_SUBQUEST_GROUP_TYPE type;
        public int key, rewardKey;
    }

    public class ResponseData : znwResponse
    {
        public int questKey;
        public znSubQuestGroupInfoParam info = new();
        public List<znRewardInfoParam> rewardList = [];
    }

    public static void Request(znDataInfoSubQuest row) => new znSubQuestFinalRewardPacket().Send(new() { type = row.type, key = row._key, rewardKey = row.finalRewardKey });

    public static void Response(ResponseData data)
    {
        // Copies firstRewardList alone; the other values of the group in Player stay as they were.
        // If Player has no group of this type, nothing is stored, but the panel is redrawn and the
        // rewards are shown all the same.
        if (Player.GetSubQuestInfo(data.info.type) is { } group) group.firstRewardList = data.info.firstRewardList;
        WithPanel<znSubQuestUI_Base>(panel => panel.SetData(data.questKey));
        Ui.ShowRewardUI(data.rewardList);
    }
}

/// <summary>Fills the gauge of a story for tickets.</summary>
public sealed class znMilegeRewardGetPacket()
    : znWebPacket<znMilegeRewardGetPacket.RequestData, znMilegeRewardGetPacket.ResponseData>("/milegeRewardGet", server => server.StorySweep)
{
    public class RequestData : znwRequest
    {
        public int storyStageKey, characterKey, index, clearCount;
    }

    public class ResponseData : znwResponse
    {
        public int characterKey, index;
        public float count;
        public int sweepcount;
        public List<znRewardInfoParam> rewardList = [];
    }

    public static void Request(int stageStoryKey, int characterKey, int index, int clearCount) =>
        new znMilegeRewardGetPacket().Send(new() { storyStageKey = stageStoryKey, characterKey = characterKey, index = index, clearCount = clearCount });

    public static void Response(ResponseData data)
    {
        // The character and the index together name the story. Its count is set to the value from
        // the answer, not added to: an old count of 20 and an answer of 35 give 35. If no story is
        // found, the assignment is skipped and the rest still runs.
        Player.GetStory(data.characterKey, data.index)?.count = data.count;
        Ui.ShowRewardUI(data.rewardList);
        // Takes the number of sweeps from the answer and not from the clearCount that was asked
        // for.
        Ui.MessageBox(znGameText.GetText("GT_Story_SweepResult", data.sweepcount));
        WithPanel<znUIStoryStageInfoPanel>(panel => panel.Refresh());
    }
}

/// <summary>Takes what a full gauge of a story pays.</summary>
public sealed class znMilegeRewardGetPacket2()
    : znWebPacket<znMilegeRewardGetPacket2.RequestData, znMilegeRewardGetPacket2.ResponseData>("/milegeRewardGet", server => server.StorMilegeRewardGet)
{
    public class RequestData : znwRequest
    {
        public int storyStageKey, characterKey, index;
    }

    public class ResponseData : znwResponse
    {
        public int characterKey, index;
        public float count;
        public List<znRewardInfoParam> rewardList = [];
    }

    public static void Request(int stageStoryKey, int characterKey, int index) =>
        new znMilegeRewardGetPacket2().Send(new() { storyStageKey = stageStoryKey, characterKey = characterKey, index = index });

    public static void Response(ResponseData data)
    {
        // An empty reward list ends the handling: the count stays, and neither the reward window
        // nor the panel is touched. The sweep above has no such check and goes on with an empty
        // list.
        if (data.rewardList.Count == 0) return;
        Player.GetStory(data.characterKey, data.index)?.count = data.count;
        Ui.ShowRewardUI(data.rewardList);
        WithPanel<znUIStoryStageInfoPanel>(panel => panel.Refresh());
    }
}
