namespace Wardens.Game;

/// <summary>Leads the player through something, step by step, on the real screens. The children of its layout are the steps.</summary>
/// <remarks>
/// It covers the screen, and shows above the cover what is to be pressed. What it looks for may still be on its way, or go away again:
/// then the step begins anew in the next frame, and when nothing comes the tutorial ends rather than lock the player out.
/// </remarks>
public abstract partial class znTutorial : Widget
{
    /// <summary>Real seconds until a step gives up what it looks for.</summary>
    const float SearchTimeout = 3;

    const float UsualDelay = 0.1f;

    /// <summary>How far the arrow's tip lies above its place.</summary>
    const float ArrowTip = 56;

    /// <summary>The part of the screen's height above which the arrow points from below, so that it hides no title and stays on the screen.</summary>
    const float UpperPart = 2 / 3f;

    readonly List<znTutorialStepInit> _initCallBack = [];

    /// <summary>What the running step has put above the cover.</summary>
    readonly List<Node> _shown = [];

    int _step;
    Node? _goCurrent;
    znTutorialStepInit? _init;
    Action? _cbEnd;
    Image _bg = null!;
    bool _isMissing, _isLeaving, _isHidden;

    /// <summary>What lay on top when the step had begun, and what has opened over it since.</summary>
    znUIPopup? _top, _note;

    /// <summary>For how many real seconds the present step has had nothing to show.</summary>
    float _missed;

    /// <summary>What a step does when it begins, and in each frame from then on.</summary>
    sealed record znTutorialStepInit(int stepIndex, Action cbInit, Action? cbUpdate, float delay);

    public void SetEndCallBack(Action? cb) => _cbEnd = cb;

    /// <summary>Shows the tutorial, or hides it while something else needs the player. Its node stays active, or the next step would never begin.</summary>
    public virtual void SetActive(bool isActive)
    {
        _isHidden = !isActive;
        var veil = Node.GetOrAdd<Veil>();
        (veil.Opacity, veil.Catches) = (isActive ? 1 : 0, isActive);
    }

    /// <summary>Lets the arrow of the step point at something: from above, or from below where it would hide a title.</summary>
    public Node? SetArrow(Node go, float offsetX = 0, float offsetY = 0)
    {
        if (_goCurrent?.Find("GuideArrow") is not { } arrow) return null;
        arrow.MoveTo(go, keepPlace: true);
        arrow.Active = true;
        var box = go.Rect?.Local ?? default;
        Put(box.Max.Y - ArrowTip, 0);
        if (arrow.WorldPosition.Y + ArrowTip > App.Current.Screen.Size.Y * UpperPart) Put(box.Min.Y + ArrowTip, 180);
        return arrow;

        void Put(float height, float angle) => (arrow.Position, arrow.Scale, arrow.Angle) = (new Vector3(box.Center.X + offsetX, height + offsetY, 0), Vector3.One, angle);
    }

    /// <summary>Whether there is something to learn. If not, the tutorial counts as played.</summary>
    protected virtual bool IsNeeded => true;

    /// <summary>Whether an earlier quest of the guide had the same tutorial. Steps that only talk are skipped then.</summary>
    bool IsRepeated => Player.guideQuestInfo.data is { } quest && quest.tutorial == Node.Name
        && All<znDataInfoQuest>(znDataInfoType.GuideQuest).Any(before => before.index < quest.index && before.tutorial == quest.tutorial);

    /// <summary>Adds the steps. Called before any of them begins.</summary>
    protected abstract void AddSteps();

    protected override void Created()
    {
        _bg = Node.Get<Image>()!;
        foreach (var step in Node.Children) step.Active = false;
        AddSteps();
        App.Current.Pointers.Accepted += OnPressed;
    }

    protected override void Destroyed() => App.Current.Pointers.Accepted -= OnPressed;

    protected override void Started()
    {
        if (IsNeeded) NextInit();
        else EndDoneSave(true);
    }

    protected override void Update()
    {
        if (_isLeaving || IsDisturbed() || _isHidden) return;
        // The time also counts between two attempts.
        if (_isMissing || _missed > 0 && _shown.Count == 0) _missed += App.Current.Clock.SmoothDelta;
        if (_missed >= SearchTimeout) GiveUp();
        else if (_isMissing) Init();
        else _init?.cbUpdate?.Invoke();
        if (!_isLeaving && !IsAllThere()) RetryStep();
    }

    /// <summary>Adds what happens in a step. A step that is not added only shows its talk box.</summary>
    protected void AddInit(string name, Action cbInit, Action? cbUpdate = null, float delay = UsualDelay)
    {
        if (Node.Find(name) is { } step) _initCallBack.Add(new(step.Index, cbInit, cbUpdate, delay));
        else Log.Error($"{Node.Name}/{name} 없음!");
    }

    /// <summary>Begins the present step.</summary>
    protected void NextInit()
    {
        (_init, _isMissing, _missed, _isLeaving, _isPressed) = (null, false, 0, false, false);
        EventBlock(true);
        if (_step >= Node.Children.Count)
        {
            // Without a further step, the cover would never go away.
            End();
            return;
        }
        _goCurrent = Node.Children[_step];
        _goCurrent.Active = false;
        Run(_initCallBack.Find(init => init.stepIndex == _step) is { } found ? C_InitCB(found) : C_InitTalkBox());
    }

    /// <summary>Goes on to the next step after some seconds of the game. A second call, as by a double click, is ignored.</summary>
    protected void Next(float delay = 0)
    {
        if (_isLeaving) return;
        _isLeaving = true;
        Run(C_Next(delay));
    }

    protected void End()
    {
        _cbEnd?.Invoke();
        znTutorialManager.Instance.EndTutorial(this);
    }

    /// <summary>Ends the tutorial and saves that it was played.</summary>
    /// <param name="isDestory">False when there is still something to show.</param>
    protected void EndDoneSave(bool isDestory)
    {
        _cbEnd?.Invoke();
        znTutorialManager.Instance.EndTutorialDoneSave(this, isDestory);
    }

    /// <summary>What the step needs, such as a cell of a list, is not there yet: the step begins anew in the next frame, until it runs out of patience.</summary>
    protected void RetryStep() => _isMissing = true;

    /// <summary>Called when the step has what it needs but shows nothing above the cover, so that it does not time out.</summary>
    protected void Found() => _missed = 0;

    /// <summary>Decides whether the player can press what lies below.</summary>
    protected void EventBlock(bool isBlock) => _bg.Catches = isBlock;

    /// <summary>Takes the cover away, or puts it back.</summary>
    protected void SetBlock(bool isEnabled)
    {
        _bg.Enabled = isEnabled;
        EventBlock(isEnabled);
    }

    protected bool SetActive(int index, bool active)
    {
        if (index < 0 || index >= Node.Children.Count) return false;
        Node.Children[index].Active = active;
        return true;
    }

    /// <summary>Shows something above the cover; a click on it does nothing there, but comes to <see cref="Event_Click"/> by its name.</summary>
    protected void EventBind(Node? target)
    {
        if (ShowAboveCover(target) is not { } copy) return;
        znUIEventButton.EventBind(this, copy);
        SetArrow(copy);
    }

    /// <summary>Shows something while the talk box speaks of it; a click on it goes on with the talk.</summary>
    protected void HighlightWithTalkBox(Node? target)
    {
        if (ShowAboveCover(target) is not { } copy || _goCurrent!.GetAll<znUITalkBox>().FirstOrDefault() is not { } talk) return;
        talk.SetData(() => Next());
        talk.MakeRoom(copy);
        znUIEventButton.EventBind(talk, copy);
        // The talk box lies in front of the copy.
        for (var i = _shown.Count - 1; i >= 0; i--) _shown[i].Index = 0;
    }

    /// <summary>Shows a copy of a node in its place, above the darkened cover.</summary>
    Node? ShowAboveCover(Node? target)
    {
        if (target is not { ActiveInTree: true })
        {
            RetryStep();
            return null;
        }
        _shown.Add(znAddressables.LoadPrefab("Tutorial_BackGround", _goCurrent)!);
        var copy = new Node(target.Name, _goCurrent);
        copy.Add<Rect>();
        copy.Add<Mirror>().Original = target;
        _shown.Add(copy);
        _goCurrent!.Find("GuideText")?.Index = int.MaxValue;
        return copy;
    }

    /// <summary>Whether all that the step shows is still visible, and its button can be pressed.</summary>
    bool IsAllThere()
    {
        foreach (var node in _shown)
            if (node.Get<Mirror>() is { } mirror && mirror.Original is not { ActiveInTree: true }) return false;
        return _pressable is null || _pressable.Get<Control>() is not { InteractableInTree: false };
    }

    IEnumerator<Wait> C_InitCB(znTutorialStepInit init)
    {
        if (init.delay > 0) yield return Wait.RealSeconds(init.delay);
        yield return Wait.Until(() => !_isHidden);
        _init = init;
        Init();
    }

    IEnumerator<Wait> C_InitTalkBox()
    {
        yield return Wait.RealSeconds(UsualDelay);
        yield return Wait.Until(() => !_isHidden);
        if (IsRepeated)
        {
            Next();
            yield break;
        }
        Init();
        Darken();
        _goCurrent!.GetAll<znUITalkBox>().FirstOrDefault()?.SetData(() => Next());
    }

    /// <summary>Darkens the screen while a character speaks, except in a battle, where he speaks of what is visible.</summary>
    void Darken()
    {
        if (znGlobalObject.curScene is znBattleSceneBase || znAddressables.LoadPrefab("Tutorial_BackGround", _goCurrent) is not { } dark) return;
        dark.Index = 0;
        _shown.Add(dark);
    }

    IEnumerator<Wait> C_Next(float delay)
    {
        if (delay > 0) yield return Wait.Seconds(delay);
        if (!SetActive(_step, false)) yield break;
        ClearStep();
        _step++;
        NextInit();
    }

    /// <summary>Begins what the present step does, once more if need be.</summary>
    void Init()
    {
        ClearStep();
        (_isMissing, _isPressed) = (false, false);
        _goCurrent!.Active = true;
        _init?.cbInit();
        _top = Ui.CurPopup<znUIPopup>();
    }

    /// <summary>Whether a popup has opened by itself, such as a notice. The tutorial hides until it is closed.</summary>
    bool IsDisturbed()
    {
        var top = _isPressed || _goCurrent is not { Active: true } ? null : Ui.CurPopup<znUIPopup>();
        var note = top == _top ? null : top;
        if (note is null != _note is null) SetActive(note is null);
        _note = note;
        return note is not null;
    }

    void ClearStep()
    {
        // The step keeps its arrow, which may have to find its place anew.
        if (_goCurrent?.Find("GuideArrow") is { } arrow)
        {
            arrow.MoveTo(_goCurrent, keepPlace: false);
            arrow.Active = false;
        }
        foreach (var node in _shown) node.Destroy();
        _shown.Clear();
        _pressable = null;
    }

    /// <summary>Ends a tutorial that has nothing to teach, or nothing more. The player gets the game back, and a battle that was stopped for him goes on.</summary>
    public virtual void Cancel()
    {
        Hold(false);
        EndDoneSave(true);
    }

    /// <summary>Stops a battle for the player, or lets it go on.</summary>
    protected static void Hold(bool isHeld)
    {
        if (znGlobalObject.curScene is not znBattleSceneBase battle || !battle) return;
        if (isHeld) battle.SetState(znBattleState.Pause);
        else if (battle.state == znBattleState.Pause) battle.SetState(znBattleState.Play);
    }

    void GiveUp()
    {
        Log.Warning($"{Node.Name}/{_goCurrent?.Name}: what it shows is not there, and so it ends");
        Cancel();
    }
}
