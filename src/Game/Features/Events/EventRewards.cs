namespace Wardens.Game;

/// <summary>A step of an event: what it takes, what it pays, and whether that can be taken now.</summary>
public class znUIEventRewardItem : Widget
{
    [Child] protected Text Name;
    [Child] Image RewardIcon;
    [Child("OfflineRewardItem")] znUIOfflineRewardItem _reward;
    [Child] Node Complete;
    [Child] Node Notify;

    znEffectObject? _eo;

    protected znEventInfoItem Info { get; private set; } = null!;

    protected znEventRewardInfoParam Entry { get; private set; } = null!;

    protected znDataInfoEventReward Row { get; private set; } = null!;

    public void SetData(znEventInfoItem info, znEventRewardInfoParam entry)
    {
        if (info.data.rewardList.Find(row => row._key == entry.key) is not { } found)
        {
            Log.Error($"Event {info.key} has no step {entry.key}");
            return;
        }
        (Info, Entry, Row) = (info, entry, found);
        SetName();
        SetReward();
        var isComplete = IsComplete();
        (Complete.Active, Notify.Active) = (isComplete && entry.isGetReward, isComplete && !entry.isGetReward);
        znEffectManager.Instance.Destroy(ref _eo);
        if (Notify.Active) _eo = znEffectManager.Instance.CreateGrowthEffect(Light, _reward.Node);
    }

    /// <summary>What shines behind a reward that waits.</summary>
    protected virtual string Light => "UI_Event_Reward";

    /// <summary>Says what the step takes.</summary>
    protected virtual void SetName() => Name.Value = znGameText.GetText(Info.data.itemName, znGameText.GetNumberLong(Row.value));

    protected virtual bool IsComplete() => Info.IsTotalComplete() || Info.isCompleteItem(Info.param.rewardList.IndexOf(Entry));

    protected override void Created() => _reward.onClick = _ => Take();

    [Button]
    void Take()
    {
        if (Notify.Active) znEventGetRewardPacket.Request(Info.key, Entry.key);
    }

    /// <summary>Shows the reward, with the event's own picture of it if there is one.</summary>
    void SetReward()
    {
        if (Row.GetRewardFirst() is { } reward) _reward.SetData(reward.GetInfoParam());
        RewardIcon.Node.Active = Row.image.Length > 0;
        _reward.icon.Node.Active = Row.image.Length == 0;
        if (Row.image.Length > 0) znAddressables.LoadImage("EventAtlas", Row.image, RewardIcon);
    }
}

/// <summary>A place at the table of a feast: the guest who comes at a step, or for things that have to be collected, and what he brings.</summary>
public sealed class znUIEventRewardGroupItem : znUIEventRewardItem
{
    [Child] Standee Guest;
    [Child] Text GuestName, GuestWords;
    [Child] Node Flame;
    [Child] znUIListView<znUIEventCollectItem> Collects;

    protected override void SetName()
    {
        var isHere = IsComplete();
        Guest.Show(Row.guest > 0 ? znGameUtil.CreateCharacterInfo(Row.guest, 1, 0) : null);
        // A guest who has not come yet waits in the dark.
        Guest.Node.Get<Figure>()!.Color = isHere ? Color.White : Theme.ColorOf("row");
        Flame.Active = isHere;
        (GuestName.Value, GuestWords.Value) = isHere ? (Guest.info?.data.GetName() ?? "", Row.GetDesc()) : ("", "");
        Name.Value = isHere || Row.paramList.Count > 0 ? "" : znGameText.GetText(Info.data.itemName, znGameText.GetNumberLong(Row.value));
        Collects.Fill(isHere ? [] : Row.paramList, (cell, asked) => cell.SetData(Info, asked));
    }
}

/// <summary>The last step of an event. Names its reward and, for a warden, shows class and attribute.</summary>
public sealed class znUIEventRewardLastItem : znUIEventRewardItem
{
    [Child] Text RewardNameText;
    [Child] Image ClassIcon, AttrIcon;

    protected override string Light => "UI_Event_Reward3";

    protected override void SetName()
    {
        base.SetName();
        RewardNameText.Value = znGameText.GetText(Info.data.finalRewardItemName);
        var warden = Row.GetRewardFirst() is { type: znRewardType.Leader, value: var key } ? Need<znDataInfoCharacter>(key) : null;
        ClassIcon.Node.Active = AttrIcon.Node.Active = warden is not null;
        if (warden is null) return;
        znGameUtil.SetClassType(warden.classType, ClassIcon);
        znGameUtil.SetAttribute(warden.attribute, AttrIcon);
    }
}

/// <summary>The steps of an event. It begins at the first that is not paid; after a reward the player stays where he is.</summary>
public sealed class znUIEventRewardListView : znUIListView<znUIEventRewardItem>
{
    int _shown;

    public void SetData(znEventInfoItem info, IEnumerable<znEventRewardInfoParam> steps)
    {
        List<znEventRewardInfoParam> rows = [.. steps];
        Fill(rows, (cell, entry) => cell.SetData(info, entry));
        if (_shown != info.key) MoveChild(Math.Max(rows.FindIndex(entry => !entry.isGetReward), 0));
        _shown = info.key;
    }
}

/// <summary>A thing that an event asks for, and whether the player has had it.</summary>
public sealed class znUIEventCollectItem : Component
{
    [Child] Image Box;
    [Child] Image Grade;
    [Child] Image CollectIcon;
    [Child] Node Collected;

    public void SetData(znEventInfoItem info, znDataInfoEventParam asked)
    {
        if (info.quest is not { data.type: znE_QUEST_TYPE.Collect } quest || !int.TryParse(asked.param1, out var key)) return;
        Collected.Active = quest.IsComplete(asked);
        if (asked.image.Length > 0)
        {
            znAddressables.LoadImage("EventAtlas", asked.image, CollectIcon);
            SetGrade(key);
        }
        else if (Need<znDataInfoItem>(key) is { } rune)
        {
            znAddressables.LoadImage("ItemIcon", rune.icon, CollectIcon);
            SetGrade(rune.grade);
        }
    }

    void SetGrade(int grade)
    {
        znAddressables.LoadImage(znGameUtil.CommonAtlas, znGameUtil.GetGradeIcon(grade), Grade);
        znAddressables.LoadImage(znGameUtil.CommonAtlas, znGameUtil.GetGradeBG(grade), Box);
    }
}

/// <summary>The points of an event on a line, with what they bring along it. A long line scrolls.</summary>
public sealed class EventTrack : Widget
{
    /// <summary>How many steps are in sight at most. Half of one shows that the line goes on.</summary>
    const float InSight = 5.5f;

    [Child] Text CurrPointText;
    [Child] Bar Progress;
    [Child] znUIListView<EventTrackItem> RewardListView;

    int _shown;

    public void SetData(znEventInfoItem info, int points)
    {
        var steps = info.data.rewardList;
        CurrPointText.Value = znGameText.GetCommaString(points);
        Progress.Max = Math.Max(steps.Count, 1);
        Progress.Value = Reached(steps, points) is var reached && reached < 1 ? reached / 2 : reached - 0.5f;
        var (line, cell) = (Progress.Node.Rect!, RewardListView.List.Cell!.Rect!);
        cell.Size = cell.Size with { X = RewardListView.Node.Rect!.Size.X / Math.Clamp(steps.Count, 1, InSight) };
        line.Size = line.Size with { X = cell.Size.X * Progress.Max };
        line.Place = line.Place with { X = line.Size.X * line.Pivot.X };
        RewardListView.Fill(info.param.rewardList, (cell, entry) => cell.SetData(info, entry, points));
        // Another event begins at the first step that is not paid; after a reward the player stays where he is.
        if (_shown != info.key) RewardListView.MoveChild(Math.Max(info.param.rewardList.FindIndex(entry => !entry.isGetReward), 0));
        _shown = info.key;
    }

    /// <summary>The line lies behind the steps, and scrolls with them.</summary>
    protected override void Created() => Progress.Node.MoveTo(RewardListView.Node.Find("Content"), keepPlace: false);

    /// <summary>How many steps are reached, with a fraction for the next one. All steps are equally wide, even if their costs differ.</summary>
    static float Reached(List<znDataInfoEventReward> steps, int points)
    {
        var before = 0;
        for (var i = 0; i < steps.Count; before = steps[i++].value)
            if (points < steps[i].value) return i + (float)(points - before) / Math.Max(steps[i].value - before, 1);
        return steps.Count;
    }
}

/// <summary>A step on the line.</summary>
public sealed class EventTrackItem : Widget
{
    [Child] Text PointText;
    [Child("Reward")] PassGift _reward;

    int _eventKey, _key;
    bool _canTake;

    public void SetData(znEventInfoItem info, znEventRewardInfoParam entry, int points)
    {
        if (info.data.rewardList.Find(row => row._key == entry.key) is not { } step) return;
        (_eventKey, _key, _canTake) = (info.key, entry.key, !entry.isGetReward && points >= step.value);
        PointText.Value = znGameText.GetCommaString(step.value);
        _reward.SetData(step.reward, _canTake, entry.isGetReward, isLocked: false);
    }

    protected override void Created() => _reward.OnClick = _ =>
    {
        if (_canTake) znEventGetRewardPacket.Request(_eventKey, _key);
    };
}
