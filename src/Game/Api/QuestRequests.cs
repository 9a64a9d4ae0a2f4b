/*
 * Brings quest progress, quest rewards, the guide quest and finished tutorials from the server
 * into Player and onto the screens. A full answer rebuilds the quest groups, and later pushes
 * update single quests inside them. The guide quest lives apart in Player.guideQuestInfo, one
 * object that is refilled as its progress changes or the next quest follows. Its handlers compare
 * old and new state, so what they read before SetData and what they read after it must not be
 * swapped. Reward handlers refresh the screens first and then show what was gained.
 */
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
        // Every group is built anew from the answer, so the old ones must go first or each would
        // appear twice.
        Player.questGroupInfos.Clear();
        foreach (var record in data.list)
        {
            var group = new znQuestGroupData();
            group.SetData(record);
            Player.questGroupInfos.Add(group);
        }
        // Quest popup, battle pass and trial panel draw on the same groups, so all three are
        // refreshed once the rebuild is complete.
        WithPopup<znUIQuestPanel>(quests => quests.SetData());
        WithPopup<znUIBattlePassPopup>(pass => pass.SetData());
        WithPanel<znUITrialPanel>(trial => trial.SetData());
    }
}

/// <summary>Updates the progress of quests. Sent by the server without a request.</summary>
public sealed class znQuestInfoItemPacket() : znWebPacket("/QuestInfoItem")
{
    public class ResponseData : znwResponse
    {
        public List<znQuestInfoParam> list = [];
    }

    public static void Response(ResponseData data)
    {
        // The group is found by type and the quest in it by key. A record that matches neither is
        // skipped, so updates have an effect only once znQuestInfosPacket has filled the groups.
        foreach (var record in data.list) Player.questGroupInfos.Find(group => group.type == record.groupType)?.GetData(record.key)?.UpdateData(record);
        // Hands over only the quests that changed, unlike the full refresh after
        // znQuestInfosPacket.
        WithPopup<znUIQuestPanel>(quests => quests.SetData(data.list));
        WithPopup<znUIBattlePassPopup>(pass => pass.SetData());
        // The trial panel is redrawn only if a Trial quest is among the changes; the quest and
        // pass popups are refreshed for any type.
        if (data.list.Exists(quest => quest.groupType == znE_QUEST_GROUP_TYPE.Trial)) WithPanel<znUITrialPanel>(trial => trial.SetData());
        WithPanel<znUILobby>(lobby =>
        {
            lobby.SetRedDot(znLobbyMenuType.Quest);
            lobby.SetPassReddot();
        });
    }
}

/// <summary>Takes the reward of a quest.</summary>
public sealed class znQuestRewardPacket() : znWebPacket<znQuestRewardPacket.RequestData, znQuestRewardPacket.ResponseData>("/QuestReward", server => server.QuestReward)
{
    public class RequestData : znwRequest
    {
        public znQuestInfoParam param = new();
    }

    public class ResponseData : znwResponse
    {
        public znQuestInfoParam param = new();
        public List<znRewardInfoParam> rewardList = [];
    }

    public static void Request(znQuestInfoParam param) => new znQuestRewardPacket().Send(new() { param = param });

    /// <summary>
    /// Writes nothing to Player: it redraws the screens for the quest's group and shows the reward.
    /// </summary>
    public static void Response(ResponseData data)
    {
        WithPopup<znUIQuestPanel>(quests => quests.SetData(data.param.groupType));
        WithPopup<znUIBattlePassPopup>(pass => pass.SetData(data.param.groupType));
        WithPanel<znUITrialPanel>(trial => trial.SetData());
        Ui.ShowRewardUI(data.rewardList);
    }
}

/// <summary>Takes all rewards that wait in a list of quests.</summary>
public sealed class znQuestRewardAllPacket()
    : znWebPacket<znQuestRewardAllPacket.RequestData, znQuestRewardAllPacket.ResponseData>("/QuestRewardAll", server => server.QuestRewardAll)
{
    public class RequestData : znwRequest
    {
        public znE_QUEST_GROUP_TYPE type;
    }

    public class ResponseData : znwResponse
    {
        public znE_QUEST_GROUP_TYPE type;
        public List<znRewardInfoParam> rewardList = [];
    }

    public static void Request(znE_QUEST_GROUP_TYPE type) => new znQuestRewardAllPacket().Send(new() { type = type });

    public static void Response(ResponseData data)
    {
        // An empty list means that nothing was waiting, so the screens stay as they are and a
        // message says so.
        if (data.rewardList.Count == 0)
        {
            // The text key contains the name of the enum member: Trial gives
            // GT_Get_Trial_Quest_Reward_Zero. A new or renamed type therefore needs a text under
            // the matching key.
            Ui.MessageBoxGameText($"GT_Get_{data.type}_Quest_Reward_Zero");
            return;
        }
        // Calls ShowNext where a single reward only calls SetData, as the whole group has been
        // collected at once.
        WithPopup<znUIQuestPanel>(quests => quests.ShowNext(data.type));
        WithPopup<znUIBattlePassPopup>(pass => pass.ShowNext(data.type));
        WithPanel<znUITrialPanel>(trial => trial.SetData());
        Ui.ShowRewardUI(data.rewardList);
    }
}

/// <summary>Reports which screen the player has opened. Everything else that quests count happens on the server.</summary>
public sealed class znGuideQuestInfoPacket()
    : znWebPacket<znGuideQuestInfoPacket.RequestData, znGuideQuestInfoPacket.ResponseData>("/GuideQuestInfo", server => server.ReportQuest)
{
    public class RequestData : znwRequest
    {
        public znE_QUEST_TYPE type;
        public string subType = "", subType2 = "";
        public double value;
    }

    public class ResponseData : znwResponse;

    public static void Request(znE_QUEST_TYPE type, string subType, string subType2, double value) =>
        new znGuideQuestInfoPacket().Send(new() { type = type, subType = subType, subType2 = subType2, value = value });

    /// <summary>
    /// Empty because the answer to a report carries no data. znGuideQuestInfoPacket2 uses the same
    /// path but calls another server method, and its Response does the work for the guide quest.
    /// </summary>
    public static void Response(ResponseData data)
    {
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
        // Read before SetData, which overwrites the same object; afterwards the old state could no
        // longer be told from the new.
        var wasComplete = guide.IsComplete();
        // While a quest only makes progress, the arrow goes on pointing.
        if (guide.key != data.param.key || data.param.IsComplete()) znTutorialManager.Instance.EndGuideArrow();
        // Comes after the arrow check above, which needs the old key to notice that the quest has
        // changed.
        guide.SetData(data.param);
        guide.SetTutorialDone(data.tutorialDone);
        WithPanel<znUILobby>(lobby => lobby.SetGuideQuestInfo());
        // The message appears only on the step from incomplete to complete. Going from 4 of 5 to 5
        // of 5 has wasComplete false and shows it; the same answer again has wasComplete true and
        // returns. A change from one complete quest straight to another is silent too, and so is
        // the login scene.
        if (wasComplete || !guide.IsComplete() || znGlobalObject.curScene is znLoginScene) return;
        // Relies on a completed guide quest having its data, since the name is read without a null
        // check.
        znGameMessageManager.Instance.SetText(znGameText.GetText("GT_Complete_GuideQuest", guide.data!.GetName()));
    }
}

/// <summary>Takes the reward of the guide quest, and goes on to the next one.</summary>
public sealed class znGuideQuestRewardPacket() : znWebPacket<znGuideQuestRewardPacket.ResponseData>("/GuideQuestReward", server => server.GuideQuestReward)
{
    public class ResponseData : znwResponse
    {
        /// <summary>The next quest.</summary>
        public znQuestInfoParam param = new();

        public List<znRewardInfoParam> rewardList = [];
        public bool tutorialDone;

        /// <summary>The quest whose reward was taken.</summary>
        public int prevKey;

        /// <summary>
        /// The pass is taken over only if this flag is set and threeDayPassInfo is present;
        /// otherwise the player's current pass stays.
        /// </summary>
        public bool openThreeDayPass;
        public znThreeDayPassWrapper? threeDayPassInfo;
    }

    public static void Request() => new znGuideQuestRewardPacket().Send();

    public static void Response(ResponseData data)
    {
        var (guide, screens) = (Player.guideQuestInfo, Ui);
        // Must run before SetData: guide.data is still the quest whose reward was taken, and that
        // one decides whether to ask for a review. With a reviewIndex of 20, the request comes on
        // finishing quest 20, not on reaching it.
        if (guide.data?.index == otherData.reviewIndex && GameHost.Services.Review is { Ready: true } review)
            review.Show(answer => Log.Info($"Review: {answer.Error ?? "shown"}"));
        guide.SetData(data.param);
        guide.SetTutorialDone(data.tutorialDone);
        if (data is { openThreeDayPass: true, threeDayPassInfo: { } pass })
        {
            Player.threeDayPassInfo = pass;
            // The popup is only put on the reservation list, and only if the notice check agrees;
            // the pass itself is stored either way.
            if (znShopNoticeCheck.Check()) screens.reservationPopupUI.Add("UI_ThreeDayPassPopup");
        }
        WithPanel<znUILobby>(lobby => lobby.SetData());
        screens.ShowRewardUI(data.rewardList);
        // guide.data is now the next quest, so this asks what that quest opens. Only the first
        // entry is announced, and none if the list is empty. The popup waits until no other is
        // showing, so that it does not collide with the reward window opened just before.
        if (guide.data is { } row && otherDataList.GetOpenContentsTypeList(row.index) is [var opened, ..])
            znCoroutineRunner.SetCoroutine(() => !screens.IsPopupShow(), () => screens.CreatePopup("UIContentsOpenPopup", opened));
    }
}

/// <summary>Notes that the tutorial of the guide quest has been played.</summary>
public sealed class znGuideQuestTutorialPacket() : znWebPacket<znGuideQuestTutorialPacket.ResponseData>("/GuideQuestTutorial", server => server.GuideTutorialDone)
{
    public class ResponseData : znwResponse
    {
        public bool tutorialDone;
    }

    public static void Request() => new znGuideQuestTutorialPacket().Send();

    /// <summary>
    /// Only the flag changes; the guide quest and its progress stay as they are.
    /// </summary>
    public static void Response(ResponseData data) => Player.guideQuestInfo.SetTutorialDone(data.tutorialDone);
}

/// <summary>Notes that the tutorial of a feature has been played.</summary>
public sealed class znTutorialDonePacket() : znWebPacket<znTutorialDonePacket.RequestData, znTutorialDonePacket.ResponseData>("/TutorialDone", server => server.TutorialDone)
{
    public class RequestData : znwRequest
    {
        public znE_CONTENTS_OPEN_TYPE type;
    }

    public class ResponseData : znwResponse
    {
        public List<znTutorialDoneInfoInfoParam> infoList = [];
    }

    public static void Request(znE_CONTENTS_OPEN_TYPE type) => new znTutorialDonePacket().Send(new() { type = type });

    /// <summary>
    /// The answer replaces the whole list, so it must name all finished tutorials and not just the
    /// one reported.
    /// </summary>
    public static void Response(ResponseData data) => Player.tutoDoneInfo.infoList.ReplaceWith(data.infoList);
}

/// <summary>Asks which tutorials are done.</summary>
public sealed class znTutoDoneInfosPacket() : znWebPacket<znTutoDoneInfosPacket.ResponseData>("/TutoDoneInfos", server => server.TutorialDoneInfos)
{
    public class ResponseData : znwResponse
    {
        public List<znTutorialDoneInfoInfoParam> infoList = [];
    }

    public static void Request() => new znTutoDoneInfosPacket().Send();

    /// <summary>
    /// Fills the same list as znTutorialDonePacket, so whichever answer arrives last determines
    /// what counts as done.
    /// </summary>
    public static void Response(ResponseData data) => Player.tutoDoneInfo.infoList.ReplaceWith(data.infoList);
}
