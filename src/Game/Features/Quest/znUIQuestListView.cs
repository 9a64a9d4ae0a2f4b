namespace Wardens.Game;

/// <summary>The quests of a list: first those whose reward waits, last those that have paid.</summary>
public sealed class znUIQuestListView : znUIListView<znUIQuestItem>
{
    List<znQuestItemData> _quests = [];

    /// <summary>Shows a list, or only how the quest of a record stands now.</summary>
    public void SetData(znE_QUEST_GROUP_TYPE type, znQuestInfoParam? record = null)
    {
        Node.Active = true;
        if (record is null) UpdateAll(type);
        else UpdateItem(record);
    }

    public void SetData(IEnumerable<znQuestInfoParam> records)
    {
        foreach (var record in records) UpdateItem(record);
    }

    public void UpdateAll(znE_QUEST_GROUP_TYPE type)
    {
        var group = znGameInfo.Instance.questGroupInfos.Find(group => group.type == type);
        _quests = [.. (group?.infoList ?? []).OrderBy(quest => quest.IsGetReward()).ThenByDescending(quest => quest.IsComplete())];
        Fill(_quests, (item, quest) => item.SetData(quest));
    }

    public void UpdateItem(znQuestInfoParam record)
    {
        if (_quests.FindIndex(quest => quest.key == record.key) is >= 0 and var index) Refresh(index);
        else Log.Warning($"The list does not show quest {record.key}");
    }
}

/// <summary>A quest: how far it is, what it gives, and a way to where it is done or its reward.</summary>
public class znUIQuestItem : Widget
{
    protected const string BTN_REWARD = "BtnReward", BTN_MOVE = "BtnMove", BTN_REWARDICON = "RewardItem";

    [Child(BTN_MOVE)] Button _btnMove;
    [Child(BTN_REWARD)] Button _btnReward;
    [Child("Title")] Text _title;
    [Child("Desc")] Text _what;
    [Child("ProgressBar")] Bar _progress;
    [Child("Value")] Text _value;
    [Child("Reward")] Image _reward;
    [Child("Count")] Text _count;
    [Child("Complete")] Node _complete;
    [Child(BTN_REWARDICON)] Node _rewardItem;
    [Child("BtnReward/Notify")] Node _goNotify;

    string _desc = "";

    /// <summary>The quest that it shows.</summary>
    public znQuestItemData info { get; private set; } = null!;

    public void SetData(znQuestItemData quest)
    {
        info = quest;
        SetInfo();
        SetReward();
        SetButton();
    }

    public void SetInfo()
    {
        var isAchieve = info.param.groupType == znE_QUEST_GROUP_TYPE.Achieve;
        _title.Value = isAchieve ? $"{znGameText.GetLevelString(info.param.level)} {info.data.GetName()}" : info.data.GetName();
        _what.Value = info.data.moveTooltip is { Length: > 0 } counted ? znGameText.GetText(counted) : "";
        _complete.Active = info.IsGetReward();
        _progress.Value = info.rate;
        _value.Value = $"{znGameText.GetNumberLong(info.value)} / {znGameText.GetNumberLong(info.destValue)}";
    }

    public void SetReward()
    {
        var reward = Find<znDataInfoRewardGroup>(info.data.rewardGroupKey)?.GetReward();
        _rewardItem.Active = reward is not null;
        _desc = reward is null ? "" : znGameUtil.GetRewardDesc(reward, false, false);
        if (reward is null) return;
        var (atlas, icon) = znGameUtil.GetRewardIconForContents(reward);
        znAddressables.LoadImage(atlas, icon, _reward);
        _count.Value = znGameText.GetNumberLong(reward.count);
    }

    public void SetButton()
    {
        var (isComplete, waits) = (info.IsComplete(), info.IsComplete() && !info.IsGetReward());
        _btnMove.Node.Active = !isComplete && (info.data.moveTooltip.Length > 0 || info.Move(false));
        (_btnReward.Node.Active, _btnReward.Interactable) = (isComplete, waits);
        _goNotify.Active = waits;
    }

    /// <summary>Takes the reward of the quest.</summary>
    public virtual void QuestRewardRequest() => znQuestRewardPacket.Request(info.param);

    public override void Event_Down(string name)
    {
        if (name == BTN_REWARDICON) znUIManager.Instance.SetTooltip(true, _desc, about: _rewardItem);
    }

    public override void Event_Up(string name)
    {
        if (name == BTN_REWARDICON) znUIManager.Instance.SetTooltip(false);
    }

    protected override void Created() => znUIEventButton.EventBind(this, _rewardItem);

    [Button(BTN_REWARD, "GT_Get")]
    void Take() => QuestRewardRequest();

    /// <summary>Leads to where the quest is done; where no screen shows that, the player is told what counts.</summary>
    [Button(BTN_MOVE, "GT_Move")]
    void Go()
    {
        if (info.Move(false))
        {
            znUIManager.Instance.OnBack(false);
            info.Move(true);
        }
        else if (info.data.moveTooltip is { Length: > 0 } tip) znUIManager.Instance.MessageBoxGameText(tip);
    }
}

/// <summary>The same for a quest of an event, which also gives points.</summary>
public sealed class znUIEventStepQuestItem : znUIQuestItem
{
    [Child("PointCountText")] Text _pointCountText;

    int _eventKey;

    public void SetData(int eventKey, znQuestItemData quest, int point)
    {
        _eventKey = eventKey;
        SetData(quest);
        _pointCountText.Value = znGameText.GetNumberLong(point);
    }

    public override void QuestRewardRequest()
    {
        if (_eventKey != 0) znEventQuestPacket.Request(_eventKey, info.param);
    }
}
