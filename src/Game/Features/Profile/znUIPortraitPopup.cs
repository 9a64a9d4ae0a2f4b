/*
 * Lets the player browse portraits and frames on two tabs, preview one, and ask to unlock or wear
 * it. The popup passes the group of a tab to the list and one entry to the info view; a click in
 * the list comes back through cb_select to SetData. The requests are sent by the info view. The
 * popup remembers what was worn when it opened and compares on closing, so that cb_Close runs only
 * after a change.
 */
namespace Wardens.Game;

/// <summary>The player's portraits and frames: what each asks for, and which one he shows.</summary>
public sealed class znUIPortraitPopup : znUIPopup
{
    [Child] znUITabButtons TapButtons;
    [Child] znUIPortraitListView UIPortraitListView;
    [Child] znUIPortraitInfoView InfoView;

    readonly znUIAlarmList<znPortraitAlarmType> _redDot = new(znPortraitAlarmCheck.Check);

    /// <summary>Portrait and frame when the popup opened; -1 once a new one was unlocked.</summary>
    int _portrait, _frame;

    /// <summary>Called on closing, if something has changed.</summary>
    public Action<znProfilePart>? cb_Close { get; set; }

    /// <summary>
    /// The order must match the buttons in TapButtons, since the index found here is the one
    /// selected there.
    /// </summary>
    static znE_PORTRAIT_TYPE[] Tabs => [znE_PORTRAIT_TYPE.Portrait, znE_PORTRAIT_TYPE.Frame];

    public override void Show(bool isShow)
    {
        if (isShow)
        {
            (_portrait, _frame) = (Player.portraitId, Player.portraitFrameId);
            // The popup opens on the portraits each time, whichever tab was shown last.
            SetData(znE_PORTRAIT_TYPE.Portrait);
            _redDot.UpdateAlarm(0.3f);
        }
        else if ((_portrait, _frame) != (Player.portraitId, Player.portraitFrameId)) cb_Close?.Invoke(znProfilePart.Portrait);
    }

    public void SetData(znE_PORTRAIT_TYPE tab)
    {
        TapButtons.Select(Array.IndexOf(Tabs, tab));
        var group = Player.GetPortraitGroupInfo(tab);
        UIPortraitListView.SetData(group);
        // Starts with the worn entry, or else with the first. If the group is missing or empty,
        // the info view keeps what it showed.
        if ((group?.worn ?? group?.infoList.FirstOrDefault()) is { } current) SetData(current, updateRedDot: false);
    }

    /// <param name="updateRedDot">It has just been unlocked.</param>
    public void SetData(znPortraitInfo info, bool updateRedDot)
    {
        InfoView.SetData(info);
        UIPortraitListView.Select(info.key);
        // Mere browsing ends here. After an unlock the remembered key becomes -1, so Show finds a
        // difference on closing even if the player still wears the same one.
        if (!updateRedDot) return;
        _redDot.UpdateAlarm(0.3f);
        if (info.param.type == znE_PORTRAIT_TYPE.Frame) _frame = -1;
        else _portrait = -1;
    }

    protected override void Created()
    {
        _redDot.AddAlarms(Node, ("BtnPortraits", znPortraitAlarmType.Portrait), ("BtnPortraitFrams", znPortraitAlarmType.Frame));
        UIPortraitListView.cb_select = info => SetData(info, updateRedDot: false);
    }

    [Button("BtnPortraits")]
    void Portraits() => SetData(znE_PORTRAIT_TYPE.Portrait);

    [Button("BtnPortraitFrams")]
    void Frames() => SetData(znE_PORTRAIT_TYPE.Frame);
}

/// <summary>All portraits, or all frames.</summary>
public sealed class znUIPortraitListView : znUIListView<znUIPortraitItem>
{
    /// <summary>
    /// Key of the selected entry, kept so that the fill callback can mark the right item whenever
    /// it sets one up.
    /// </summary>
    int _key;

    public Action<znPortraitInfo>? cb_select { get; set; }

    public void SetData(znPortraitGroupInfo? group)
    {
        // Entries without a data row are left out, because the items read their name and icon from
        // it.
        var shown = group?.infoList.FindAll(info => info.data is not null) ?? [];
        // Without a group the list is empty, so the callback has no entry for which group could be
        // null.
        Fill(shown, (item, info) =>
        {
            item.cb_select = cb_select;
            item.SetData(info, info == group!.worn);
            item.Select(item.key == _key);
        });
        // Scroll to one that can be unlocked.
        if (shown.FindIndex(znPortraitAlarmCheck.Check) is >= 0 and var waiting) MoveChild(waiting);
    }

    public void Select(int key)
    {
        _key = key;
        Refresh();
    }
}

/// <summary>A portrait or frame in the list.</summary>
public sealed class znUIPortraitItem : znUISelectItem
{
    [Child] Image Icon;
    [Child] Text TextName;
    [Child] Node Notify, Lock, lockIcon, Worn;

    znPortraitInfo _info = null!;

    public Action<znPortraitInfo>? cb_select { get; set; }

    public int key => _info.key;

    public void SetData(znPortraitInfo info, bool isWorn)
    {
        _info = info;
        Worn.Active = isWorn;
        znAddressables.LoadImage(info.data!.atlas, info.data.icon, Icon);
        TextName.Value = info.data.GetName();
        UpdateRedDot();
    }

    public void UpdateRedDot()
    {
        // The dot takes the place of the lock icon: a locked entry that can be unlocked shows
        // Notify and Lock, but not lockIcon. The last line reads the other two, so it has to stay
        // last.
        Notify.Active = znPortraitAlarmCheck.Check(_info);
        Lock.Active = !_info.param.isOn;
        lockIcon.Active = Lock.Active && !Notify.Active;
    }

    [Button]
    void Choose() => cb_select?.Invoke(_info);
}

/// <summary>The selected portrait or frame: how it would look, what it asks for and what it gives.</summary>
public sealed class znUIPortraitInfoView : Widget
{
    /// <summary>A row that promises what it does not give.</summary>
    const int FakeBuffKey = 56;

    [Child] Text TextName, BuffValue, ConditionDesc, TextConditionProgress;
    [Child] Bar ConditionProgress;
    [Child] Button BtnSelect, BtnActive;
    [Child] znUIPortraitSetter Portrait;

    znPortraitInfo _info = null!;

    public void SetData(znPortraitInfo info)
    {
        _info = info;
        var (param, row, isFrame) = (info.param, info.data!, info.param.type == znE_PORTRAIT_TYPE.Frame);
        TextName.Value = row.GetName();
        // The selected one is previewed with the worn counterpart, so a frame is seen around the
        // current portrait.
        Portrait.SetData(isFrame ? Player.portraitId : info.key, isFrame ? info.key : Player.portraitFrameId);

        // These two conditions have a fixed text and no progress, so quest stays null and the bar
        // is hidden.
        var quest = param.conditionType is znE_PORTRAIT_CONDITION_TYPE.None or znE_PORTRAIT_CONDITION_TYPE.BastionMaster ? null : info.questInfo;
        ConditionDesc.Value = param.conditionType switch
        {
            znE_PORTRAIT_CONDITION_TYPE.None => znGameText.GetText("GT_No_Condition"),
            znE_PORTRAIT_CONDITION_TYPE.BastionMaster => znGameText.GetText("GT_FrameBastionMaster"),
            _ => quest?.data.GetName() ?? "",
        };
        ConditionProgress.Node.Active = quest is not null && !param.isOn;
        if (quest is not null)
        {
            ConditionProgress.Value = ConditionProgress.Max * quest.rate;
            // Both numbers are cut, not rounded: 9.9 of 10 reads 9 / 10 and does not look
            // finished.
            TextConditionProgress.Value = $"{znGameText.GetCommaString(Math.Truncate(quest.param.value))} / {znGameText.GetCommaString(Math.Truncate(quest.destValue))}";
        }
        // One of the two buttons shows: select for an unlocked entry, activate for a locked one.
        // Select is disabled for the worn entry, and activate until the alarm check passes.
        BtnSelect.Node.Active = param.isOn;
        BtnSelect.Interactable = info.key != Player.GetPortraitGroupInfo(param.type)?.worn?.key;
        BtnActive.Node.Active = !param.isOn;
        BtnActive.Interactable = znPortraitAlarmCheck.Check(info);
        BuffValue.Value = GetBuff(row);
    }

    static string GetBuff(znDataInfoPortraitFrame row)
    {
        var lines = new List<string>();
        // Key 0 means that there is no buff to look up. Of the lines collected only the first is
        // shown; if there are none, a fixed text takes its place.
        if (row.buffkey != 0) Need<znDataInfoAddBuff>(row.buffkey)?.buffText?.GetText(1, lines);
        return lines.FirstOrDefault() ?? znGameText.GetText(row._key == FakeBuffKey ? "GT_Fake_Buff_01" : "GT_No_Buff");
    }

    [Button("BtnSelect")]
    void SelectPortrait() => znPortraitSelectPacket.Request(_info);

    [Button("BtnActive")]
    void Activate()
    {
        // The sound plays right after the request is made and does not depend on its outcome.
        znPortraitActivePacket.Request(_info);
        znSoundManager.Instance.Play("ItemActivate");
    }
}
