namespace Wardens.Game;

/// <summary>What is said before and after a battle, one line a click. In a row of battles the lines go on by themselves.</summary>
public sealed class znUIBattleDialog : znUIPopup
{
    /// <summary>Seconds that a line stands in a row of battles.</summary>
    const int LineTime = 5;

    [Child] znUITalkBox Talk;
    [Child] Node BtnStopAuto;
    [Child] Text txtAutoTime;
    [Child("Back")] Image _blockImg;
    [Child("illustBG")] Image _illustBGImg;

    readonly Queue<znDataInfoDialog> _infoList = [];
    Action? _cb;
    znCharacter? _prevTarget;
    Color _orgColorBlock;
    int _prevFocusingKey, _accTime;
    string _storyIllustStr = "";
    bool _isForceStop;

    /// <param name="kind">The table in which the lines stand.</param>
    public void SetData(IReadOnlyList<int> lines, Action finished, znDataInfoType kind)
    {
        _cb = finished;
        foreach (var key in lines)
            if (Need<znDataInfoDialog>(key, kind) is { } line) _infoList.Enqueue(line);
        (_prevFocusingKey, _prevTarget, _isForceStop, _blockImg.Color) = (0, null, false, _orgColorBlock);
        ShowBattle(false);
        SetText();
        RunAuto();
    }

    /// <summary>Shows the next line; false when there is none.</summary>
    public bool SetText()
    {
        if (!_infoList.TryDequeue(out var line)) return false;
        App.Current.Pointers.IgnoreSecondClick(Node);
        SetIllust(line.storyIllust);
        Focus(line);
        var words = line.addTextType == znE_DIALOG_ADD_TEXT_TYPE.NickName ? znGameText.GetText(line.descKey, znAccountManager.Instance.nickName) : znGameText.GetText(line.descKey);
        Talk.Say(line.titleKey, words, line.illustKey, line.direction == znE_DIALOG_DIRECTION.Right, () => CheckAndDone());
        _accTime = 0;
        BtnStopAuto.Active = Player.isAutoBattleStart && !_isForceStop;
        return true;
    }

    /// <summary>Goes on; true when that was the end.</summary>
    public bool CheckAndDone()
    {
        if (SetText()) return false;
        Doen();
        return true;
    }

    /// <summary>Ends it, once.</summary>
    [Button("BtnSkip")]
    public void Doen()
    {
        if (_cb is not { } finished) return;
        _cb = null;
        ShowBattle(true);
        finished();
        Node.Destroy();
    }

    /// <summary>Hides it while the battle is paused; shown again, it goes on by itself as before.</summary>
    public void SetActive(bool isActive)
    {
        if (!Node) return;
        Node.Active = isActive;
        if (isActive) RunAuto();
    }

    protected override void Created() => _orgColorBlock = _blockImg.Color;

    [Button("BtnStopAuto")]
    void StopAuto()
    {
        _isForceStop = true;
        BtnStopAuto.Active = false;
        StopJobs();
    }

    [Button("Back")] void Next() => CheckAndDone();

    /// <summary>Bars and buttons are hidden during a dialog.</summary>
    static void ShowBattle(bool isVisible)
    {
        if (Ui.CurPanel<znUIBattle>() is { } screen) screen.SetVisible(isVisible);
    }

    void RunAuto()
    {
        StopJobs();
        if (Player.isAutoBattleStart && !_isForceStop && ActiveInTree) Run(C_AutoNext());
    }

    IEnumerator<Wait> C_AutoNext()
    {
        while (true)
        {
            txtAutoTime.Value = znGameText.GetText("GT_Auto_Dialog_Time", LineTime - _accTime);
            yield return Wait.RealSeconds(1);
            if (++_accTime >= LineTime && CheckAndDone()) yield break;
        }
    }

    void SetIllust(string name)
    {
        if (name.Length == 0) znAddressables.HideImage(_illustBGImg);
        else if (name != _storyIllustStr) znAddressables.LoadImage("StoryIllust", name, _illustBGImg);
        _storyIllustStr = name;
    }

    /// <summary>Turns the camera to a speaker on the field, so that he is clearly seen.</summary>
    void Focus(znDataInfoDialog line)
    {
        if (line.focusingKey == _prevFocusingKey) return;
        _prevFocusingKey = line.focusingKey;
        var actor = znCharacterManager.Instance.characterList.Find(actor => actor && actor.info.key == line.focusingKey);
        if (!actor || znBattleScene.battle is not { } battle) return;
        _blockImg.Color = Color.Transparent;
        if (line.focusingMove) battle.ChangeDialogCameraTarget(_prevTarget, actor);
        else battle.ChangeDialogCameraTarget(actor);
        _prevTarget = actor;
        if (line.focusingEffect) actor.ChangeTargetShader();
    }
}
