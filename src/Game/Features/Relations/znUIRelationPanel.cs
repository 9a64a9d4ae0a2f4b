namespace Wardens.Game;

/// <summary>The relations between wardens, and the bonuses that they give to the whole watch.</summary>
public sealed class znUIRelationPanel : znUIPanelHaveTitleBar
{
    [Child] znUIRelationListView ListView;
    [Child] znUIRelationInfoView InfoView;

    /// <summary>The relation that is shown; it stays when the player comes back.</summary>
    public znRelationInfo? currentInfo { get; private set; }

    public override void SetData()
    {
        UpdateTitleBar(znE_NEED_GOODS_CONTENTS.Relation);
        UpdateContentsHelp(znE_CONTENTS_HELP_TYPE.RelationBook, 1);
        ListView.SetData();
        Select(currentInfo ?? ListView.infoList.FirstOrDefault());
    }

    /// <param name="refreshAll">True after a step was activated. If this relation has nothing left to activate, the next one that has something is shown.</param>
    public void SetData(znRelationInfo info, bool refreshAll)
    {
        if (refreshAll)
        {
            ListView.SetData();
            if (!znRelationAlarmCheck.CheckAvailable(info) && ListView.infoList.FirstOrDefault() is { } first && znRelationAlarmCheck.CheckAvailable(first)) info = first;
        }
        Select(info);
    }

    protected override void Created() => ListView.cb_select = info => SetData(info, refreshAll: false);

    void Select(znRelationInfo? info)
    {
        currentInfo = info;
        if (info is null) return;
        ListView.Select(info.key);
        InfoView.SetData(info);
    }
}

/// <summary>All relations: first those that can go on, then those that have begun.</summary>
public sealed class znUIRelationListView : znUIListView<znUIRelationListItem>
{
    int _selectKey;

    public List<znRelationInfo> infoList { get; private set; } = [];

    public Action<znRelationInfo>? cb_select { get; set; }

    public void SetData()
    {
        // One whose row is gone is left out.
        infoList = [.. Player.relation.Where(relation => relation.data is not null)
            .OrderByDescending(znRelationAlarmCheck.CheckAvailable).ThenByDescending(relation => relation.param.activeLevelList.Count > 0).ThenBy(relation => relation.key)];
        Fill(infoList, (item, relation) =>
        {
            item.cb_select = cb_select;
            item.SetData(relation);
            item.Select(relation.key == _selectKey);
        });
    }

    public void Select(int key)
    {
        _selectKey = key;
        foreach (var item in itemList) item.Select(item.info.key == key);
    }
}

/// <summary>A relation in the list, with the wardens who belong to it.</summary>
public sealed class znUIRelationListItem : znUISelectItem
{
    [Child] Text Name, Level;
    [Child] Node Notify, LeaderList;

    public Action<znRelationInfo>? cb_select { get; set; }

    public znRelationInfo info { get; private set; } = null!;

    public void SetData(znRelationInfo relation)
    {
        info = relation;
        var row = relation.data!;
        Name.Value = row.GetName();
        Level.Value = $"{relation.param.activeLevelList.Count} / {row.collectBuff.Count}";
        Notify.Active = znRelationAlarmCheck.CheckAvailable(relation);
        var places = LeaderList.Children;
        if (places.Count < row.leaderKeyList.Count) Log.Error("Leader Object 수가 부족합니다.");
        for (var i = 0; i < places.Count; i++)
        {
            places[i].Active = i < row.leaderKeyList.Count;
            if (places[i].Active) places[i].GetAll<znUILeaderItem>()[0].SetData(Player.GetCharacterInfo(row.leaderKeyList[i]), row.leaderKeyList[i]);
        }
    }

    /// <summary>Held down, a portrait tells who that is.</summary>
    protected override string? GetTooltip(string name) =>
        LeaderList.Find(name) is { } place ? znGameUtil.GetRewardName(znRewardType.Leader, info.data!.leaderKeyList[place.Index]) : null;

    [Button, Button("Leader1"), Button("Leader2"), Button("Leader3")]
    void Choose() => cb_select?.Invoke(info);
}

/// <summary>A relation with its picture and its steps.</summary>
public sealed class znUIRelationInfoView : Widget
{
    [Child] Text TextName, Wardens;
    [Child] Image ImgStory;
    [Child] znUIListView<znUIRelationCollectBuffItem> BuffListView;

    public void SetData(znRelationInfo relation)
    {
        TextName.Value = relation.data!.GetName();
        Wardens.Value = string.Join(" · ", relation.data.leaderKeyList.Select(key => znGameUtil.GetRewardName(znRewardType.Leader, key)));
        znAddressables.LoadImage("Library", relation.data.icon, ImgStory);
        BuffListView.Fill([.. Enumerable.Range(0, relation.data.collectBuff.Count)], (item, step) => item.SetData(relation, step));
    }
}

/// <summary>A step of a relation: what it asks for, and what it gives for good.</summary>
public sealed class znUIRelationCollectBuffItem : Widget
{
    [Child] Text TextLevel, TextDesc;
    [Child] Node BtnActive, BtnActive_N, ActiveIcon, Lock;

    znRelationInfo _info = null!;
    int _index;
    string _popupDesc = "";

    public void SetData(znRelationInfo relation, int index)
    {
        (_info, _index) = (relation, index);
        var (buff, level) = relation.data!.collectBuff[index];
        TextLevel.Value = znGameText.GetText("GT_Relation_Step", index + 1);
        _popupDesc = level != 0 ? znGameText.GetText("GT_Relation_Condition", level) : znGameText.GetText("GT_Relation_All_Here");
        var lines = new List<string>();
        Need<znDataInfoAddBuff>(buff)?.GetDesc(1, lines);
        TextDesc.Value = $"{_popupDesc}\n{lines.FirstOrDefault()}";
        var isActive = relation.param.activeLevelList.Contains(index);
        (ActiveIcon.Active, Lock.Active) = (isActive, !isActive);
        BtnActive.Active = !isActive && CheckCondition(false);
        BtnActive_N.Active = !isActive && !BtnActive.Active;
    }

    /// <summary>Whether the step can be activated; if not, the player may be told why.</summary>
    public bool CheckCondition(bool isShowMessage)
    {
        var level = _info.data!.collectBuff[_index].Level;
        foreach (var key in _info.data.leaderKeyList)
        {
            if (Player.GetCharacterInfo(key) is not { } leader) return false;
            if (!leader.isActive) return Refuse("GT_Relation_Need_Leader_Get");
            if (leader.reinforce < level) return Refuse("GT_Relation_Leader_Reinforce");
        }
        return !_info.param.activeLevelList.Contains(_index) || Refuse("GT_Already_Active_Relation");

        bool Refuse(string why)
        {
            if (isShowMessage) Ui.MessageBoxGameText(why);
            return false;
        }
    }

    [Button("BtnActive")]
    void Activate()
    {
        if (!CheckCondition(true)) return;
        znRelationActivatePacket.Request(_info.key, _index);
        znSoundManager.Instance.Play("ItemActivate");
    }

    [Button("BtnActive_N")]
    void Explain() => Ui.MessageBox(_popupDesc);
}
