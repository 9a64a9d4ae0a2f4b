/*
 * Keeps a count of added stones per warden key in _matList and redraws the whole popup from it
 * after each change. SetData starts a new subject by clearing the counts. The rows hold no counts
 * of their own: a click in znUILeaderStoneItem goes back to SetMaterial or Remove, which check the
 * limit, and SetStones then fills the rows again. The added stones only move the bar, while the
 * button and GradeUp ask Player about the subject alone.
 */
namespace Wardens.Game;

/// <summary>Lays out the stones for a warden's next rank: his own, and others of his attribute that the player adds. Only his own are paid.</summary>
public sealed class znUIGradeUpLeaderStoneList : znUIPopup<znCharacterInfo>
{
    [Child] znUILeaderStoneItem MainStone;
    [Child] Bar ProgressMaterial;
    [Child] Button BtnGradeUp;
    [Child] Text NeedMaterialInfo;
    [Child] znUIListView<znUILeaderStoneItem> LeaderStoneListView;
    [Child] znUIWardenLeaderGradeDifferencesListView DifferencesListView;

    /// <summary>How many stones were added, by the key of their warden.</summary>
    readonly Dictionary<int, int> _matList = [];
    /// <summary>
    /// Handed to DifferencesListView in SetData and read again by GradeUp, so it has to keep its
    /// lines until the request is done.
    /// </summary>
    readonly List<string> _addEffect = [];

    public override bool isFilledOnce => true;

    public override void SetData()
    {
        _addEffect.Clear();
        DifferencesListView.SetData(Subject, _addEffect);
        NeedMaterialInfo.Value = znGameText.GetText("GT_LeaderStoneMaterialTribe", znGameUtil.GetAttributeStringWithLabel(Subject.attribute));
        // Also does the first drawing, because RemoveAll ends in SetStones; counts from an earlier
        // subject are dropped here.
        RemoveAll();
    }

    /// <summary>Adds a stone, or tells that there is no other one.</summary>
    public void SetMaterial(znLeaderStoneInfo stone)
    {
        if (stone.count <= UsingCount(stone.key)) Ui.MessageBoxGameText("GT_CantMoreInsert");
        else Change(stone.key, 1);
    }

    public void Remove(znLeaderStoneInfo stone)
    {
        if (UsingCount(stone.key) > 0) Change(stone.key, -1);
    }

    int UsingCount(int key) => _matList.GetValueOrDefault(key);

    /// <summary>
    /// Relies on its callers for the range: SetMaterial stops at the held count and Remove at 0. A
    /// count that returns to 0 stays as an entry, which reads the same as a missing key.
    /// </summary>
    void Change(int key, int add)
    {
        _matList[key] = UsingCount(key) + add;
        SetStones();
    }

    void SetStones()
    {
        // The cost is that of the next step, hence reinforce + 1. With 10 needed, 4 held and 3
        // added, the bar stands at 7 of 10; its maximum is kept at 1 or more even when nothing is
        // needed.
        var (held, needed) = (Player.goodsInfo.GetLeaderStoneCount(Subject.key), otherDataList.GetLeaderGradeUpGoods(Subject.grade, Subject.reinforce + 1));
        BtnGradeUp.LooksDisabled = !Player.IsAvailableReinforceLeader(Subject, isShowMessage: false);
        MainStone.SetMain(Subject);
        (ProgressMaterial.Max, ProgressMaterial.Value) = (Math.Max(needed, 1), Math.Min(held, needed) + _matList.Values.Sum());
        LeaderStoneListView.Fill(Player.goodsInfo.GetLeaderStone(Subject.key, Subject.attribute), (item, stone) => item.SetData(this, stone, UsingCount(stone.key)));
    }

    [Button("BtnRemoveAll")]
    void RemoveAll()
    {
        _matList.Clear();
        SetStones();
    }

    [Button("BtnGradeUp")]
    void GradeUp()
    {
        if (!Player.IsAvailableReinforceLeader(Subject, isShowMessage: true)) return;
        // Subject and _addEffect are still used after closing, so closing must not clear them.
        Close();
        var before = Subject.reinforce;
        znLeaderGradeUpPacket.Request(Subject.key);
        // Compares with the value from before the request, so the gains are announced only if the
        // rank has risen by the time Request returns.
        if (Subject.reinforce > before) _addEffect.ForEach(gain => znGameMessageManager.Instance.SetText(gain, _addEffect.Count));
    }
}

/// <summary>The stones of a warden, and how many of them were added.</summary>
public sealed class znUILeaderStoneItem : Widget
{
    [Child] Image Icon;
    [Child] Text Count;
    [Child("Remove")] Node _remove;

    znUIGradeUpLeaderStoneList? _list;
    znLeaderStoneInfo? _info;

    /// <summary>Shows the stones of the warden who is to rise. They cannot be clicked.</summary>
    public void SetMain(znCharacterInfo leader)
    {
        SetIcon(leader.key);
        znGameUtil.SetLeaderStoneCount(leader, Count, out _);
        _remove.Active = false;
    }

    public void SetData(znUIGradeUpLeaderStoneList list, znLeaderStoneInfo stone, int usingCount)
    {
        (_list, _info) = (list, stone);
        SetIcon(stone.key);
        var isLeft = stone.count > usingCount;
        Count.Value = isLeft ? $"{usingCount}/{stone.count}" : $"0/{stone.count}";
        Count.Color = isLeft ? Color.White : Theme.ColorOf("short");
        // Matches the check in znUIGradeUpLeaderStoneList.Remove: with nothing added there is
        // nothing to take back.
        _remove.Active = usingCount > 0;
    }

    void SetIcon(int key) => znAddressables.LoadImage("CharacterIconAtlas", znGameUtil.GetLeaderStoneIcon(key), Icon);

    [Button]
    void Add()
    {
        // SetMain leaves both fields null, which is why a click on the main stone does nothing.
        if (_list && _info is not null) _list.SetMaterial(_info);
    }

    [Button("Remove")]
    void Remove()
    {
        if (_list && _info is not null) _list.Remove(_info);
    }
}
