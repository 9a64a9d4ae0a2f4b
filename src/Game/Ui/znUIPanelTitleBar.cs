namespace Wardens.Game;

/// <summary>The bar over a panel: the ways back, its name, and what the player has of the goods that matter there.</summary>
public sealed class znUIPanelTitleBar : Widget
{
    [Child] Text TitleName;
    [Child] Node BtnContentsHelp;

    znDataInfoContentsHelpGroup? _help;
    int _helpIndex;

    public znUIGoodsCost goodsSetter { get; } = new();

    public void SetData(znE_NEED_GOODS_CONTENTS contents)
    {
        var title = "";
        znGameUtil.GetTitleInfo(contents, ref title);
        TitleName.Value = title;
        goodsSetter.SetData(contents);
    }

    public void SetTitleName(string name) => TitleName.Value = name;

    /// <summary>Says which explanation the question mark opens; without one it is hidden.</summary>
    /// <param name="groupIndex">The chapter of it; the first is 1.</param>
    public void SetContentsHelpType(znE_CONTENTS_HELP_TYPE type, int groupIndex)
    {
        (_help, _helpIndex) = (znDataInfoContentsHelpGroup.GetGroupData(type), groupIndex);
        BtnContentsHelp.Active = _help is { isShow: true };
        if (_help is null && type != znE_CONTENTS_HELP_TYPE.None) Log.ErrorOnce($"Nothing explains {type}");
    }

    protected override void Created()
    {
        BtnContentsHelp.Active = false;
        goodsSetter.Init(Node, 4);
    }

    [Button("BtnExit")]
    void Exit() => Ui.OnBack(false);

    [Button("BtnLobby")]
    void Lobby() => Ui.AllBackUI();

    [Button("BtnMore")]
    void More() => Ui.CreatePopup("UIPanelTitleBarGoodsList")?.AddMeta(znUIMetaType.key, 1);

    [Button("BtnContentsHelp")]
    void Help()
    {
        if (_help is not null) Ui.CreatePopup(_help.prefab, _help)?.AddMeta(znUIMetaType.Tap, _helpIndex);
    }
}

/// <summary>All goods of the title bars in one list, at the left or at the right of the screen.</summary>
public sealed class znUITitleBarGoodsList : znUIPopup
{
    [Child] znUIListView<znUIGoodsInfo> ListView;
    [Child] Node Back, Left, Right;

    public override void Show(bool isShow)
    {
        Back.Active = false;
        base.Show(isShow);
    }

    /// <summary>Stands at the left for the key 0, at the right for 1.</summary>
    public override void SetData()
    {
        var key = GetMetaValue(znUIMetaType.key);
        if (key >= 0)
        {
            Back.MoveTo(key == 0 ? Left : Right, keepPlace: false);
            Back.Active = true;
        }
        ListView.Fill(Enum.GetValues<znE_GOODS_TYPE>().Where(znGameUtil.CheckTitleBarInventoryGoods).ToList(), (item, type) => item.SetData(type));
    }
}
