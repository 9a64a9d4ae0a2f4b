namespace Wardens.Game;

/// <summary>The quest that leads the player through the game: what to do, how much of it is done, and what it gives.</summary>
public sealed class znUIGuideQuestInfo : Widget
{
    /// <summary>Seconds that the player gets to look around before anything helps him.</summary>
    const float HelpDelay = 0.3f;

    [Child] Image Reward;
    [Child("Count")] Text _count;
    [Child] Text Title;
    [Child] Text Desc;
    [Child] Bar Progress;
    [Child] Node BtnMove;
    [Child] Node BtnGet;
    [Child] Animator Notice_Skeleton;
    [Child] Node LobbyGuideArrow;

    znGuideQuestData? _info;
    (znRewardType Type, int Value)? _shown;
    float _viewTime;
    Job _help;

    /// <summary>Whether the help for the quest has begun, or there is none. Until then, offers wait.</summary>
    public bool isSettled { get; private set; }

    static znTutorialManager Tutorial => znTutorialManager.Instance;

    /// <summary>Shows the quest as it stands now, and begins to help with it.</summary>
    public void SetData()
    {
        _info = Player.guideQuestInfo;
        SetReward();
        (Title.Value, Desc.Value) = (_info.GetTitle(), _info.GetDesc());
        var isComplete = _info.IsComplete();
        // The reward stands where the words were.
        Desc.Node.Active = !isComplete;
        (Progress.Node.Active, Progress.Value) = (!isComplete, _info.info?.rate ?? 0);
        (BtnMove.Active, BtnGet.Active) = (!isComplete, isComplete);
        var notice = isComplete ? "Quest_Reward" : "Quest_Start";
        if (Notice_Skeleton.State != notice) Notice_Skeleton.Play(notice);
        _viewTime = otherData.lobbyGuideArrowShowTime;
        (LobbyGuideArrow.Active, isSettled) = (false, false);
        _help.Stop();
        _help = Run(C_Help());
    }

    /// <summary>Points at the quest when the player has long done nothing else; the lobby calls it in every frame.</summary>
    public void Update_()
    {
        _viewTime -= App.Current.Clock.Delta;
        if (_viewTime > 0) return;
        LobbyGuideArrow.Active = !Ui.IsPopupShow() && !Tutorial.isRun && Tutorial.guideArrowUI is not { Target: not null }
            && _info is { data.index: var index } && index <= otherData.lobbyGuideMustBeShow && !_info.IsComplete();
    }

    protected override void Created()
    {
        _viewTime = otherData.lobbyGuideArrowShowTime;
        LobbyGuideArrow.Active = false;
    }

    protected override void Deactivated() => isSettled = false;

    [Button("BtnGet")]
    void Get() => znGuideQuestRewardPacket.Request();

    [Button("BtnMove")]
    void Move() => _info?.Move();

    void SetReward()
    {
        var rewards = _info?.data is { } row ? znGameUtil.DrawRewards(row.rewardGroupKey) : [];
        Reward.Node.Active = rewards.Count > 0;
        if (rewards is not [var first, ..]) return;
        if (_shown != (first.pType, first.pValue)) znGameUtil.SetRewardIcon(first, Reward);
        _shown = (first.pType, first.pValue);
        _count.Value = znGameText.GetNumberShort(first.pCount);
    }

    /// <summary>Starts what belongs to the quest, once nothing else asks for attention: its tutorial, or that of the reward, or the arrow.</summary>
    IEnumerator<Wait> C_Help()
    {
        yield return Wait.Seconds(HelpDelay);
        yield return Wait.Until(IsNothingOpen);
        // A reward is often followed by the news of what it has opened.
        yield return Wait.NextFrame;
        yield return Wait.NextFrame;
        yield return Wait.Until(IsNothingOpen);
        isSettled = true;
        // After the last guide quest, the player knows where the rewards are.
        if (_info!.IsComplete() && _info.data is not znDataInfoRepeatQuest) Tutorial.RunTutorial("Tutorial_GuideReward");
        else if (_info.data is not { } row) yield break;
        else if (_info.tutorialDone || row.tutorial.Length == 0) Tutorial.GuideOn();
        else Tutorial.RunTutorial(row.tutorial);
    }

    static bool IsNothingOpen() => !Ui.IsPopupShow() && !Tutorial.isRun;
}
