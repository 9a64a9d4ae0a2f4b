namespace Wardens.Game;

/// <summary>Runs one tutorial at a time, each by the name of its layout.</summary>
public sealed class znTutorialManager : znSingleton<znTutorialManager>
{
    znTutorial? _current;
    znUIGuideArrow? _guideArrowUI;

    /// <summary>The running tutorial; none once it has ended, with its scene at the latest.</summary>
    public znTutorial? current => _current ? _current : null;

    /// <summary>A tutorial leads the player: the back key, boxes and battles wait for it.</summary>
    public bool isRun => _current;

    /// <summary>The arrow of the guide quest, once it was needed in this scene.</summary>
    public znUIGuideArrow? guideArrowUI => _guideArrowUI ? _guideArrowUI : null;

    /// <summary>Starts a tutorial unless one runs. True when it has started.</summary>
    /// <param name="cb">Called when it ends.</param>
    public bool RunTutorial(string tutorialName, Action? cb = null)
    {
        if (isRun)
        {
            Log.Warning("Tutorial Exist!");
            return false;
        }
        if (znAddressables.LoadPrefab(tutorialName, Ui.GetNode(znUINode.Tutorial)) is not { } node) return false;
        _current = node.Get<znTutorial>();
        if (isRun)
        {
            _current!.SetEndCallBack(cb);
            EndGuideArrow();
            return true;
        }
        Log.Error("Tutorial Component 비정상!");
        node.Destroy();
        return false;
    }

    /// <summary>Starts the tutorial of something that has opened, unless the player knows it already.</summary>
    public bool RunTutorial(znE_CONTENTS_OPEN_TYPE type) => !isRun && otherDataList.IsContentsOpen(type) && !IsTutoDone(type)
        && otherDataList.GetContentsOpenInfo(type) is { tutorialKey: { Length: > 0 } name } && RunTutorial(name, () => znTutorialDonePacket.Request(type));

    public bool IsTutoDone(znE_CONTENTS_OPEN_TYPE type) =>
        otherDataList.IsContentsOpen(type) && Player.tutoDoneInfo.infoList.Exists(done => done.type == (int)type);

    public void EndTutorial(znTutorial tutorial)
    {
        if (!IsCurrent(tutorial)) return;
        tutorial.Node.Destroy();
        GuideOn();
    }

    /// <summary>Saves that the tutorial of the guide quest was played.</summary>
    public void EndTutorialDoneSave(znTutorial tutorial, bool isDestory)
    {
        if (!IsCurrent(tutorial)) return;
        znGuideQuestTutorialPacket.Request();
        if (isDestory) EndTutorial(tutorial);
    }

    /// <summary>Starts the arrow for one of the first guide quests, once its tutorial was played.</summary>
    public void GuideOn()
    {
        if (znGlobalObject.curScene is znLobbyScene && Player.guideQuestInfo is { data: { } quest } guide && quest.index <= otherData.guideArrowShow
            && (guide.tutorialDone || quest.tutorial.Length == 0)) RunGuideArrow();
    }

    /// <summary>Lets the arrow point at what the guide quest asks for.</summary>
    public void RunGuideArrow()
    {
        if (!_guideArrowUI) _guideArrowUI = znAddressables.LoadPrefab("UIGuideArrow", Ui.GetNode(znUINode.Guide))?.Get<znUIGuideArrow>();
        guideArrowUI?.SetData();
    }

    public void EndGuideArrow() => guideArrowUI?.EndGuideArrow();

    bool IsCurrent(znTutorial tutorial)
    {
        if (tutorial == _current) return true;
        Log.Error("Tutorial Remove 비정상");
        return false;
    }
}
