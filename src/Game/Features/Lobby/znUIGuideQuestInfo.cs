namespace Wardens.Game;

/// <summary>The quest that leads the player through the game: what to do, how much of it is done, and what it gives.</summary>
public sealed class znUIGuideQuestInfo : Widget
{
    /// <summary>Seconds that the player gets to look around before anything helps him.</summary>
    const float Calm = 0.3f;

    [Child("Reward")] Image _reward;
    [Child("Count")] Text _count;
    [Child("Title")] Text _title;
    [Child("Desc")] Text _desc;
    [Child("Progress")] Bar _progress;
    [Child("BtnMove")] Node _btnMove;
    [Child("BtnGet")] Node _btnGet;
    [Child("Notice_Skeleton")] Animator _noticeSkeleton;
    [Child("LobbyGuideArrow")] Node _lobbyGuideArrow;

    znGuideQuestData? _info;
    (znRewardType Type, int Value)? _shown;
    float _viewTime;
    Job _help;

    static znTutorialManager Tutorial => znTutorialManager.Instance;

    /// <summary>Shows the quest as it stands now, and begins to help with it.</summary>
    public void SetData()
    {
        _info = znGameInfo.Instance.guideQuestInfo;
        SetReward();
        (_title.Value, _desc.Value) = (_info.GetTitle(), _info.GetDesc());
        var isComplete = _info.IsComplete();
        // The reward stands where the words were.
        _desc.Node.Active = !isComplete;
        (_progress.Node.Active, _progress.Value) = (!isComplete, _info.info?.rate ?? 0);
        (_btnMove.Active, _btnGet.Active) = (!isComplete, isComplete);
        var notice = isComplete ? "Quest_Reward" : "Quest_Start";
        if (_noticeSkeleton.State != notice) _noticeSkeleton.Play(notice);
        _viewTime = otherData.lobbyGuideArrowShowTime;
        _help.Stop();
        _help = Run(C_Help());
    }

    /// <summary>Points at the quest when the player has long done nothing else; the lobby calls it in every frame.</summary>
    public void Update_()
    {
        _viewTime -= App.Current.Clock.Delta;
        if (_viewTime > 0) return;
        _lobbyGuideArrow.Active = !Ui.IsPopupShow() && !Tutorial.isRun && _info is { data.index: var index } && index <= otherData.lobbyGuideMustBeShow && !_info.IsComplete();
    }

    protected override void Created()
    {
        _viewTime = otherData.lobbyGuideArrowShowTime;
        _lobbyGuideArrow.Active = false;
    }

    [Button("BtnGet", "GT_Get")]
    void Get() => znGuideQuestRewardPacket.Request();

    [Button("BtnMove")]
    void Move() => _info?.Move();

    void SetReward()
    {
        var rewards = new List<znRewardInfoParam>();
        if (_info?.data is { } row) znGameUtil.GetRewardInfoParamFromGroup(row.rewardGroupKey, rewards, false);
        _reward.Node.Active = rewards.Count > 0;
        if (rewards is not [var first, ..]) return;
        if (_shown != (first.pType, first.pValue)) znGameUtil.SetRewardIcon(first, _reward);
        _shown = (first.pType, first.pValue);
        _count.Value = znGameText.GetNumberShort(first.pCount);
    }

    /// <summary>Starts what belongs to the quest, once nothing else asks for attention: its tutorial, or that of the reward.</summary>
    IEnumerator<Wait> C_Help()
    {
        yield return Wait.Seconds(Calm);
        yield return Wait.Until(static () => !Ui.IsPopupShow() && !Tutorial.isRun);
        if (_info!.IsComplete())
        {
            Tutorial.RunTutorial("Tutorial_GuideReward");
            yield break;
        }
        if (_info.tutorialDone || _info.data is not { tutorial.Length: > 0 } row) yield break;
        yield return Wait.NextFrame;
        yield return Wait.NextFrame;
        yield return Wait.Until(static () => !Ui.IsPopupShow());
        Tutorial.RunTutorial(row.tutorial);
    }
}
