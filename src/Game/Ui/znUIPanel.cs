namespace Wardens.Game;

/// <summary>A screen that fills the window. It knows the one from which it was opened, and those that were opened from it.</summary>
public class znUIPanel : znUIBase
{
    readonly List<(string Name, znUIPanel Panel)> _childPanel = [];

    /// <summary>Where the way back leads; none from the first screen of a scene.</summary>
    public znUIPanel? parent { get; private set; }

    /// <summary>The music while the panel is current; null leaves the music as it is.</summary>
    public virtual string? Music => "LobbyBGM2";

    /// <summary>Freezes the world behind every screen except the first one of a scene.</summary>
    public override void ShowSub(bool isShow) => Ui.blurCam.Enable(isShow && parent is not null);

    public void AddChild(string name, znUIPanel? child)
    {
        if (!child)
        {
            Log.Error($"[{Node.Name}] UIPanel에 자식 Panel이 비정상!");
            return;
        }
        child.parent = this;
        _childPanel.Add((name, child));
    }

    public znUIPanel? GetChild(string name) => _childPanel.Find(child => child.Name == name && child.Panel).Panel;

    /// <summary>Goes back; popups on top close first.</summary>
    public void Close() => Ui.OnBack(false);
}

/// <summary>A page behind a tab of another panel. It is filled when its tab is chosen, not whenever it comes in sight.</summary>
public class znUITapPanel : znUIPanel
{
    public override void Show(bool isShow)
    {
    }

    // The panel around it sees to the backdrop.
    public override void ShowSub(bool isShow)
    {
    }

    public void SetTapPanelData(object? param)
    {
        ShowUI(true);
        Opened();
        SetTapData(param);
    }

    /// <summary>Fills the page, as <see cref="znUIBase.SetData"/> does a screen.</summary>
    public virtual void SetTapData(object? param) => Log.Error("SetTapData() Override!");
}
