/*
 * Shows the board's level, its rates and its requests, all read from Player.requestInfo. Created
 * makes the six rate rows once, and SetData then only changes their text. SetData runs again when
 * the list's timer finds a request whose time is up, so it must bear being repeated. ShowBack
 * keeps the rendered wardens in step with the first completed request.
 */
namespace Wardens.Game;

/// <summary>The request board: its level, how likely requests of each rank are, and the requests themselves.</summary>
public sealed class znUIRequestBoardPanel : znUIPanelHaveTitleBar
{
    const int Ranks = 6, MostBack = 2;

    [Child] znUIRequestListView ListView;
    [Child] Text RequestExpText, NameText, ProbabilityText, FreeCountText, ExpText, LevelText;
    [Child] Bar Slider;
    [Child] Node RequestProbabilityItem;
    [Child] Node HomeAgain;

    readonly znObjectPool<znUIRequestProbabilityItem> _probabilityItems = new();
    readonly znUICharacterRender?[] _back = new znUICharacterRender?[MostBack];
    List<int> _backKeys = [];

    public override void Show(bool isShow)
    {
        // Hiding the panel removes the renders and empties _backKeys, so the next SetData builds
        // them anew.
        if (!isShow) ShowBack([]);
        base.Show(isShow);
    }

    public override void SetData()
    {
        UpdateTitleBar(znE_NEED_GOODS_CONTENTS.RequestBoard);
        UpdateContentsHelp(znE_CONTENTS_HELP_TYPE.Request, 1);
        // Comes before ShowBack, because filling the list marks due requests as Complete, and
        // ShowBack's keys are looked up by that state.
        ListView.SetData();
        var board = Player.requestInfo;
        if (Need<znDataInfoRequestLevel>(board.level) is not { } level) return;
        // Experience counts on across levels, so the start of this level is taken off: with 160 in
        // all, a start of 100 and a next level at 250, the bar shows 60 of 150.
        var (exp, most) = (board.exp - level.prevNeedExp, level.levelUpNeedExp - level.prevNeedExp);
        // A need of 0 marks the last level; the bar is then drawn full as 1 of 1.
        var isLast = level.levelUpNeedExp == 0;
        (Slider.Max, Slider.Value) = isLast ? (1, 1) : (most, exp);
        ExpText.Value = isLast ? znGameText.GetText("GT_Max") : znGameText.GetText("GT_Exp_And_Max", exp, most);
        for (var i = 0; i < Ranks; i++) _probabilityItems.usingList[i].SetPercent(znUIRequestProbabilityLevelItem.GetRate(level, i));
        (LevelText.Value, NameText.Value) = (znGameText.GetText("GT_Level_Value", board.level), level.GetName());
        ProbabilityText.Value = znGameText.GetText("GT_Request_Probability", level.GetName());
        FreeCountText.Value = znGameText.GetText("GT_Request_Free_Change_Count", board.freeChangeCount, Player.GetRequestFreeChangeCount());
        ShowBack(board.infoList.Find(request => request.state == znRequestState.Complete)?.leaderKeyList ?? []);
    }

    protected override void Created()
    {
        RequestExpText.Key = "GT_Request_Exp";
        _probabilityItems.Init(RequestProbabilityItem);
        for (var stars = 1; stars <= Ranks; stars++) _probabilityItems.New()!.SetData(stars);
    }

    [Button("BtnProbability")]
    void ShowProbability() => Ui.CreatePopup("UIRequestProbabilityPopup");

    /// <summary>Shows the wardens who are back from a request, until the player takes the reward.</summary>
    void ShowBack(List<int> keys)
    {
        // Unchanged keys keep the renders they have, so a mere refill does not rebuild them.
        if (keys.SequenceEqual(_backKeys)) return;
        _backKeys = [.. keys];
        for (var i = 0; i < MostBack; i++)
        {
            znUICharacterRenderManager.Instance.Remove(ref _back[i]);
            var image = HomeAgain.Children[i].Get<Image>()!;
            image.Node.Active = i < keys.Count;
            if (i < keys.Count) _back[i] = znUICharacterRenderManager.Instance.New(keys[i], image);
        }
    }
}
