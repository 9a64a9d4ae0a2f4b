/*
 * Lets the player staff a request and start it. _leaderKeyList holds the choice and the slots show
 * it, so both must change together: LeaderSelect and AutoStaffing see to that and then call
 * Refresh. Refresh lists the wardens still free, checks the conditions and sets _isStart, which
 * decides whether StartRequest sends the packet. Clicks on a row and on a filled slot both end in
 * LeaderSelect, which adds or removes the warden.
 */
namespace Wardens.Game;

/// <summary>Chooses who goes for a request, by hand or by itself. Each condition lights up when it is met.</summary>
public sealed class znUIRequestStaffingPopup : znUIPopup<znRequestInfoParam>
{
    [Child] Text RequestName, ExpText, TimeText;
    [Child] znUIRequestStaffingLeaderListView ListView;
    [Child] Node RequestPickLeaderSlotItem, RequestConditionItem, EmptyText;
    [Child] znUIButtonSpriteSwitch BtnRequestStart;

    readonly znObjectPool<znUIRequestPickLeaderSlotItem> _leaderSlotItems = new();
    readonly znObjectPool<znUIRequestConditionItem> _conditionItems = new();

    /// <summary>Who was chosen, in that order.</summary>
    readonly List<int> _leaderKeyList = [];

    /// <summary>
    /// Shared working list: AutoStaffing fills it in each round, and Refresh leaves in it the
    /// wardens that are listed.
    /// </summary>
    readonly List<znCharacterInfo> _leaderList = [];

    /// <summary>
    /// The result of the last check in Refresh; any change to the choice must be followed by
    /// Refresh, or this goes stale.
    /// </summary>
    bool _isStart;

    public override bool isFilledOnce => true;

    public override void SetData()
    {
        _leaderKeyList.Clear();
        var row = Need<znDataInfoRequest>(Subject.requestKey);
        RequestName.Value = Need<znDataInfoRequestName>(Subject.nameKey)?.GetName() ?? "";
        TimeText.Value = znGameUtil.GetStrTime(TimeSpan.FromMinutes(row?.minute ?? 0), isUpper: true);
        ExpText.Value = znGameText.GetText("GT_Value_Exp", row?.clearExp ?? 0);
        _leaderSlotItems.RemoveAll();
        // One slot for each warden asked for; Choose counts on this number to find a free one.
        for (var i = 0; i < Subject.requireLeaderCount; i++)
        {
            var slot = _leaderSlotItems.New()!;
            slot.cb_select = LeaderSelect;
            slot.SetData(null);
        }
        znUIRequestConditionItem.Fill(_conditionItems, Subject);
        Refresh();
    }

    /// <summary>Chooses a warden for the first free place, or lets him stay at home again.</summary>
    public void LeaderSelect(znCharacterInfo leader)
    {
        // Removing leaves a gap that the next choice fills, while its key goes to the end of the
        // list: with A, B, C chosen, dropping A and adding D gives slots D, B, C but keys B, C, D.
        // When all places are taken, a click on another warden changes nothing.
        if (_leaderKeyList.Remove(leader.key)) _leaderSlotItems.usingList.Find(slot => slot.leaderKey == leader.key)!.SetData(null);
        else if (_leaderKeyList.Count < Subject.requireLeaderCount) Choose(leader);
        else return;
        Refresh();
    }

    /// <summary>Chooses the wardens who meet the most conditions, then the weakest free ones for the places left.</summary>
    [Button("BtnAutoStaffing")]
    public void AutoStaffing()
    {
        _leaderKeyList.Clear();
        _leaderSlotItems.usingList.ForEach(slot => slot.SetData(null));
        // Null in the first round, when nobody has been chosen. After that it takes in each chosen
        // warden, so later rounds are valued with the earlier choices in mind.
        znRequestCondtionCheckInfoParam? check = null;
        while (_leaderKeyList.Count < Subject.requireLeaderCount)
        {
            znGameUtil.GetUsableRequestLeaderList(_leaderKeyList, _leaderList);
            // Wardens of equal value are ordered by the higher key, so the choice does not depend
            // on the list's order. If nobody is left, the loop ends and the remaining slots stay
            // empty.
            if (_leaderList.OrderByDescending(leader => znGameUtil.GetRequestConditionValue(Subject, leader, check))
                .ThenByDescending(leader => leader.key).FirstOrDefault() is not { } best) break;
            znGameUtil.UpdateRequestCondition(Subject, best, check ??= new());
            Choose(best);
        }
        Refresh();
    }

    protected override void Created()
    {
        _leaderSlotItems.Init(RequestPickLeaderSlotItem);
        _conditionItems.Init(RequestConditionItem);
        // Must be set before the first fill, because each row takes its callback from the list as
        // it is filled.
        ListView.cb_select = LeaderSelect;
    }

    [Button("BtnRequestStart")]
    void StartRequest()
    {
        if (_isStart) znRequestStartPacket.Request(Player.requestInfo.infoList.IndexOf(Subject), _leaderKeyList);
        else Ui.MessageBoxGameText("GT_Request_Not_Enough_Condition");
    }

    /// <summary>
    /// Needs a free slot; both callers check the count against requireLeaderCount first.
    /// </summary>
    void Choose(znCharacterInfo leader)
    {
        _leaderKeyList.Add(leader.key);
        _leaderSlotItems.usingList.Find(slot => slot.info is null)!.SetData(leader);
    }

    void Refresh()
    {
        // Comes first, because it fills _leaderList, whose count decides on EmptyText.
        ListView.SetData(_leaderKeyList, _leaderList);
        EmptyText.Active = _leaderList.Count == 0;
        _isStart = znGameUtil.CheckRequestConditionAndRefresh(Subject, _leaderKeyList, _conditionItems.usingList);
        BtnRequestStart.Switch(_isStart);
    }
}

/// <summary>The wardens who can go, the strongest first.</summary>
public sealed class znUIRequestStaffingLeaderListView : znUIListView<znUIRequestStaffingLeaderListItem>
{
    /// <summary>Called with the warden that was clicked.</summary>
    public Action<znCharacterInfo>? cb_select { get; set; }

    /// <param name="chosen">Keys of the chosen wardens, who are not listed.</param>
    /// <param name="leaders">Filled with the wardens that are listed.</param>
    public void SetData(IReadOnlyCollection<int> chosen, List<znCharacterInfo> leaders)
    {
        znGameUtil.GetUsableRequestLeaderList(chosen, leaders);
        leaders.Sort(ComparerDetail);
        Fill(leaders, (item, leader) =>
        {
            item.cb_select = cb_select;
            item.SetData(leader);
        });
    }

    /// <summary>
    /// Compares b with a for a falling order, from left to right: reinforce 3 at level 10 comes
    /// before reinforce 2 at level 50. The key settles what is otherwise equal.
    /// </summary>
    public static int ComparerDetail(znCharacterInfo a, znCharacterInfo b) =>
        (b.reinforce, b.attribute, b.data.classType, b.level, b.key).CompareTo((a.reinforce, a.attribute, a.data.classType, a.level, a.key));
}

/// <summary>A warden who can go.</summary>
public sealed class znUIRequestStaffingLeaderListItem : Widget
{
    [Child] znUILeaderItem UILeaderItem;

    public Action<znCharacterInfo>? cb_select { get; set; }

    public void SetData(znCharacterInfo leader)
    {
        // This is the warden that Choose receives on a click, so it must be set again whenever the
        // row is reused.
        SetButtonArgument(leader);
        UILeaderItem.SetData(leader, leader.key);
    }

    [Button]
    void Choose(znCharacterInfo leader) => cb_select?.Invoke(leader);
}
