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
        var group = Player.questGroupInfos.Find(group => group.type == type);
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
    [Child] Text Title;
    [Child] Text Desc;
    [Child] Bar ProgressBar;
    [Child("Value")] Text _value;
    [Child] Image Reward;
    [Child] Text Count;
    [Child] Node Complete;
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
        Title.Value = isAchieve ? $"{znGameText.GetLevelString(info.param.level)} {info.data.GetName()}" : info.data.GetName();
        Desc.Value = info.data.moveTooltip is { Length: > 0 } counted ? znGameText.GetText(counted) : "";
        Complete.Active = info.IsGetReward();
        ProgressBar.Value = info.rate;
        _value.Value = $"{znGameText.GetNumberLong(info.value)} / {znGameText.GetNumberLong(info.destValue)}";
    }

    public void SetReward()
    {
        var reward = Find<znDataInfoRewardGroup>(info.data.rewardGroupKey)?.GetReward();
        _rewardItem.Active = reward is not null;
        _desc = reward is null ? "" : znGameUtil.GetRewardDesc(reward, false, false);
        if (reward is null) return;
        var (atlas, icon) = znGameUtil.GetRewardIconForContents(reward);
        znAddressables.LoadImage(atlas, icon, Reward);
        Count.Value = znGameText.GetNumberLong(reward.count);
    }

    public void SetButton()
    {
        var (isComplete, waits) = (info.IsComplete(), info.IsComplete() && !info.IsGetReward());
        _btnMove.Node.Active = !isComplete && (info.data.moveTooltip.Length > 0 || info.Move(false));
        _btnMove.LooksDisabled = !info.IsPlaceOpen();
        (_btnReward.Node.Active, _btnReward.Interactable) = (isComplete, waits);
        _goNotify.Active = waits;
    }

    /// <summary>Takes the reward of the quest.</summary>
    public virtual void QuestRewardRequest() => znQuestRewardPacket.Request(info.param);

    protected override string? GetTooltip(string name) => name == BTN_REWARDICON ? _desc : null;

    protected override void Created() => znUIEventButton.EventBind(this, _rewardItem);

    [Button(BTN_REWARD)]
    void Take() => QuestRewardRequest();

    /// <summary>Leads to where the quest is done; where no screen shows that, the player is told what counts.</summary>
    [Button(BTN_MOVE)]
    void Go()
    {
        if (!info.MoveFrom(() => Ui.OnBack(false)) && info.data.moveTooltip is { Length: > 0 } tip) Ui.MessageBoxGameText(tip);
    }
}

/// <summary>The same for a quest of an event, which also gives points.</summary>
public sealed class znUIEventStepQuestItem : znUIQuestItem
{
    [Child] Text PointCountText;

    int _eventKey;

    public void SetData(int eventKey, znQuestItemData quest, int point)
    {
        _eventKey = eventKey;
        SetData(quest);
        PointCountText.Value = znGameText.GetNumberLong(point);
    }

    public override void QuestRewardRequest()
    {
        if (_eventKey != 0) znEventQuestPacket.Request(_eventKey, info.param);
    }
}
