using System.Diagnostics;

namespace Wardens.Desktop;

/// <summary>Enters the game as fast as a player could press. At each step it prints the milliseconds since the start of the process and the megabytes that the
/// process takes.</summary>
public sealed class StartWatch : Component
{
    static readonly string[] Steps = ["picture", "title", "lobby"];

    int _step, _missed;

    /// <summary>The step at which it ends the game.</summary>
    public string Until { get; set; } = "";

    /// <summary>Called once a picture is whole.</summary>
    public void Seen()
    {
        if (_step == 0) Reach();
    }

    protected override void Created() => Node.Persist();

    protected override void Update()
    {
        foreach (var button in (ReadOnlySpan<string>)["tg_Policy", "tg_Privacy", "BtnStart", "BtnTutoSkip"])
            if (App.Current.Scene.Find(button) is { } found) Press(found);
        if (_step == 1 && App.Current.Scene.Find("BtnStart") is not null) Reach();
        var missed = App.Current.Renderer.Painter.MissedPictures;
        if (_step == 2 && znGlobalObject.curScene is znLobbyScene && App.Current.Scene.Find("UILobby") is not null && missed == _missed) Reach();
        _missed = missed;
    }

    void Reach()
    {
        var process = Process.GetCurrentProcess();
        Console.WriteLine($"{(DateTime.Now - process.StartTime).TotalMilliseconds:0} {Steps[_step]} {process.WorkingSet64 >> 20}");
        if (Steps[_step++] == Until) App.Current.Quit();
    }

    static void Press(Node node)
    {
        if (node.Get<Toggle>() is { On: true }) return;
        var input = App.Current.Input;
        input.Move(Vector2.Transform(node.Rect!.Local.Center, node.Flat));
        input.Press();
        input.Release();
    }
}
