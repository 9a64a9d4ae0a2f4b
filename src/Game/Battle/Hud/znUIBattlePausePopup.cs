namespace Wardens.Game;

/// <summary>Holds the battle while it is open, and leads out of it.</summary>
public sealed class znUIBattlePausePopup : znUIPopup
{
    [Child("BtnSetting")] Button _btnSetting;
    [Child("BtnQuit")] Button _btnQuit;

    bool _isPrevBattleStop, _isPrevTimeStop, _isHeld;

    public override void Show(bool isShow)
    {
        // A popup that was closed before it was filled has not paused anything.
        if (znBattleScene.battle is not { } battle || isShow == _isHeld) return;
        _isHeld = isShow;
        var tutorial = znTutorialManager.Instance.current;
        if (!tutorial && !battle.uiDialog)
        {
            _btnSetting.Interactable = _btnQuit.Interactable = true;
            if (isShow && battle.state == znBattleState.Play) battle.SetState(znBattleState.Pause);
            else if (!isShow && battle.state == znBattleState.Pause) battle.SetState(znBattleState.Play);
            return;
        }
        // A lesson or a dialog has already stopped the battle in its own way, which must be restored afterwards.
        _btnSetting.Interactable = _btnQuit.Interactable = !isShow;
        if (isShow) SetStopData(battle);
        if (tutorial) tutorial.SetActive(!isShow);
        else battle.uiDialog!.SetActive(!isShow);
        battle.BattleStop(isShow || _isPrevBattleStop);
        if (battle.uiBattle is { } screen && !isShow) screen.StopTime(_isPrevTimeStop);
    }

    public override void ShowSub(bool isShow) => Ui.blurCam.Enable(isShow);

    void SetStopData(znBattleScene battle) => (_isPrevBattleStop, _isPrevTimeStop) = (battle.isStop, battle.uiBattle is { isStop: true });

    [Button("BtnQuit")]
    void Quit() => Ui.AskGameText("GT_BattleQuit", () =>
    {
        Player.isAutoBattleStart = false;
        znUIBattle.Leave(znBattleGuideType.None);
    });

    [Button("BtnSetting")] void Settings() => Ui.CreatePopup("UISettingPanel");

    [Button("BtnCancel")] void Cancel() => Close();
}
