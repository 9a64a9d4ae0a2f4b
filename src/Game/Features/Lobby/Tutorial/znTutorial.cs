namespace Wardens.Game;

/// <summary>Leads the player through something, step by step, on the real screens. The children of its layout are the steps.</summary>
/// <remarks>
/// It covers the screen, and puts copies of what is to be pressed above the cover. What it looks for may still be on its way:
/// then the step begins anew in the next frame, and when nothing comes the tutorial ends rather than lock the player out.
/// </remarks>
public abstract class znTutorial : Widget
{
    /// <summary>Real seconds until a step gives up what it looks for.</summary>
    const float Patience = 3;

    const float UsualDelay = 0.1f;

    readonly List<znTutorialStepInit> _initCallBack = [];

    /// <summary>What the running step has put above the cover.</summary>
    readonly List<Node> _shown = [];

    int _step;
    Node? _goCurrent;
    znTutorialStepInit? _init;
    Action? _cbEnd;
    Image _bg = null!;
    bool _isMissing;

    /// <summary>When the present step first missed something.</summary>
    double? _missingSince;

    /// <summary>What a step does when it begins, and in each frame from then on.</summary>
    sealed record znTutorialStepInit(int stepIndex, Action cbInit, Action? cbUpdate, float delay);

    public void SetEndCallBack(Action? cb) => _cbEnd = cb;

    public void SetActive(bool isActive) => Node.Active = isActive;

    /// <summary>Lets the arrow of the step point at something.</summary>
    public Node? SetArrow(Node go, float offsetX, float offsetY)
    {
        if (_goCurrent?.Find("GuideArrow") is not { } arrow) return null;
        arrow.MoveTo(go, keepPlace: true);
        arrow.Position = new Vector3(offsetX, offsetY, 0);
        return arrow;
    }

    protected override void Created()
    {
        _bg = Node.Get<Image>()!;
        foreach (var step in Node.Children) step.Active = false;
    }

    protected override void Update()
    {
        if (!_isMissing) _init?.cbUpdate?.Invoke();
        else if (App.Current.Clock.RealNow - _missingSince < Patience) Init();
        else GiveUp();
    }

    /// <summary>Says what happens in a step. A step of which nothing is said only talks.</summary>
    protected void AddInit(string name, Action cbInit, Action? cbUpdate = null, float delay = UsualDelay)
    {
        if (Node.Find(name) is { } step) _initCallBack.Add(new(step.Index, cbInit, cbUpdate, delay));
        else Log.Error($"{Node.Name}/{name} 없음!");
    }

    /// <summary>Begins the present step.</summary>
    protected void NextInit()
    {
        (_init, _isMissing, _missingSince) = (null, false, null);
        EventBlock(true);
        if (_step >= Node.Children.Count)
        {
            // Nobody would ever take the cover away.
            End();
            return;
        }
        _goCurrent = Node.Children[_step];
        _goCurrent.Active = false;
        Run(_initCallBack.Find(init => init.stepIndex == _step) is { } found ? C_InitCB(found) : C_InitTalkBox());
    }

    /// <summary>Goes on to the next step after some seconds of the game.</summary>
    protected void Next(float delay = 0) => Run(C_Next(delay));

    protected void End()
    {
        _cbEnd?.Invoke();
        znTutorialManager.Instance.EndTutorial(this);
    }

    /// <summary>Ends as well, and keeps that it was played.</summary>
    /// <param name="isDestory">False when there is still something to show.</param>
    protected void EndDoneSave(bool isDestory)
    {
        _cbEnd?.Invoke();
        znTutorialManager.Instance.EndTutorialDoneSave(this, isDestory);
    }

    /// <summary>What the step needs, such as a cell of a list, is not there yet: the step begins anew in the next frame, until it runs out of patience.</summary>
    protected void NotYet()
    {
        _isMissing = true;
        _missingSince ??= App.Current.Clock.RealNow;
    }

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

    /// <summary>Shows something above the cover; a click on it comes to <see cref="Widget.Event_Click"/> by its name.</summary>
    protected Node? EventBind(string name, Node? goParent = null, string? guideText = null) => Bind(name, goParent, copy => copy, name, guideText);

    /// <summary>The same where only a button in it can be clicked.</summary>
    protected Node? EventBind(string name, string buttonName, Node? goParent = null, string? guideText = null) =>
        Bind(name, goParent, copy => copy.Find(buttonName), name, guideText);

    protected Node? EventBindTabButton(string name, Node? goParent = null, string? guideText = null) => EventBind(name, goParent, guideText);

    /// <summary>Only shows something.</summary>
    protected void Highlight(string name, Node? goParent = null, bool useBG = true, string? guideText = null)
    {
        if (Target(name, goParent) is not { } target) return;
        if (useBG) LoadTutorialBackground();
        SetGuideText(guideText);
        SetArrow(Copy(target), 0, 0);
    }

    /// <summary>Shows something in which a button can be clicked, without darkening the rest.</summary>
    protected void HighlightWithButton(string name, string btnName, Node? goParent = null)
    {
        if (Target(name, goParent) is not { } target || Clickable(Copy(target).Find(btnName), btnName) is not { } button) return;
        SetArrow(button, 0, 0);
    }

    /// <summary>Shows something while the talk box speaks of it; a click on it goes on with the talk.</summary>
    /// <param name="isBelowTalk">The talk box may cover it.</param>
    protected Node? HighlightWithTalkBox(string name, Node? goParent = null, bool isBelowTalk = false)
    {
        if (Target(name, goParent) is not { } target) return null;
        var copy = Copy(target);
        if (_goCurrent!.GetAll<znUITalkBox>().FirstOrDefault() is not { } talk) return copy;
        talk.SetData(() => Next());
        znUIEventButton.EventBind(talk, copy);
        if (!isBelowTalk) return copy;
        copy.MoveTo(talk.Node, keepPlace: true);
        copy.Index = 0;
        return copy;
    }

    Node? Bind(string name, Node? goParent, Func<Node, Node?> part, string eventName, string? guideText)
    {
        if (Target(name, goParent) is not { } target) return null;
        LoadTutorialBackground();
        SetGuideText(guideText);
        var copy = Copy(target);
        if (Clickable(part(copy), eventName) is null) return null;
        SetArrow(copy, 0, 0);
        return copy;
    }

    Node? Target(string name, Node? goParent)
    {
        if (_goCurrent is null)
        {
            Log.Error($"{Node.Name}: there is no step to show '{name}' in");
            return null;
        }
        if ((goParent is null ? App.Current.Scene.Find(name) : goParent.Find(name)) is { } target) return target;
        NotYet();
        return null;
    }

    /// <summary>Copies something to where it stands, above the cover. The copy does nothing by itself.</summary>
    Node Copy(Node target)
    {
        var copy = target.Clone(target.Parent);
        copy.MoveTo(_goCurrent, keepPlace: true);
        copy.Active = true;
        foreach (var button in copy.GetAll<znUIEventButton>()) button.Enabled = false;
        _shown.Add(copy);
        return copy;
    }

    /// <summary>Leads the clicks on a part of a copy to the tutorial.</summary>
    Node? Clickable(Node? part, string eventName)
    {
        if (part is null) NotYet();
        else znUIEventButton.EventBind(this, part, eventName);
        return part;
    }

    void SetGuideText(string? key)
    {
        if (_goCurrent!.Find("GuideText") is not { } box) return;
        if (!string.IsNullOrEmpty(key)) box.Find("Text")?.Get<Text>()?.Key = key;
        box.Index = int.MaxValue;
    }

    void LoadTutorialBackground() => _shown.Add(znAddressables.LoadPrefab("Tutorial_BackGround", _goCurrent)!);

    IEnumerator<Wait> C_InitCB(znTutorialStepInit init)
    {
        if (init.delay > 0) yield return Wait.RealSeconds(init.delay);
        _goCurrent!.Active = true;
        _init = init;
        Init();
    }

    IEnumerator<Wait> C_InitTalkBox()
    {
        yield return Wait.RealSeconds(UsualDelay);
        _goCurrent!.Active = true;
        _goCurrent.GetAll<znUITalkBox>().FirstOrDefault()?.SetData(() => Next());
    }

    IEnumerator<Wait> C_Next(float delay)
    {
        if (delay > 0) yield return Wait.Seconds(delay);
        if (!SetActive(_step, false)) yield break;
        _shown.Clear();
        _step++;
        NextInit();
    }

    /// <summary>Begins what the present step does, once more if need be.</summary>
    void Init()
    {
        foreach (var node in _shown) node.Destroy();
        _shown.Clear();
        _isMissing = false;
        _init?.cbInit();
    }

    /// <summary>What the step needs does not come: the player gets the game back, and a battle that was held for him goes on.</summary>
    protected virtual void GiveUp()
    {
        Log.Warning($"{Node.Name}/{_goCurrent?.Name}: what it shows is not there, and so it ends");
        if (znGlobalObject.curScene is znBattleSceneBase { state: znBattleState.Pause } battle && battle) battle.SetState(znBattleState.Play);
        EndDoneSave(true);
    }
}
