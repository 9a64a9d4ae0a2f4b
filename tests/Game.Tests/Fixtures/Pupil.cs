namespace Wardens.Game.Tests;

/// <summary>A player who listens to every speaker, and presses what the arrow points at.</summary>
sealed class Pupil(TestGame game)
{
    Node? _last;

    static znTutorial? Lesson => znTutorialManager.Instance.current;

    /// <summary>Whether he moves wardens when the lesson asks for it; if not, he goes home.</summary>
    public bool Drags { get; init; } = true;

    /// <summary>The node that the arrow points at.</summary>
    public static Node? Pointed => Lesson?.Node.GetAll<Mirror>().Select(mirror => mirror.Node).FirstOrDefault(node => node.ActiveInTree && node.Find("GuideArrow") is not null);

    /// <summary>The talk box of the current speaker.</summary>
    public static znUITalkBox? Speaker => Lesson?.Node.GetAll<znUITalkBox>().FirstOrDefault(box => box.ActiveInTree);

    /// <summary>Follows a tutorial that begins by itself up to its end, and returns the buttons that were pressed.</summary>
    public string Follow(string name)
    {
        game.App.Run(() => znTutorialManager.Instance.isRun, 20);
        Assert.Equal(name, Lesson!.Node.Name);
        return Follow();
    }

    public string Follow()
    {
        var (lesson, pressed) = (Lesson!, new List<string>());
        for (var i = 0; lesson && i < 400; i++) Step(pressed);
        Assert.False(lesson, $"The tutorial does not end after {string.Join(' ', pressed)}\n{string.Join('\n', game.Lines)}");
        return string.Join(' ', pressed);
    }

    /// <summary>Does the next thing that the tutorial asks for.</summary>
    public void Step(List<string> pressed)
    {
        if (Pointed is { } shown)
        {
            // A button that is pressed several times in a row is listed once.
            if (_last != shown.Get<Mirror>()!.Original) pressed.Add(shown.Name);
            _last = shown.Get<Mirror>()!.Original;
            game.Press(shown.Name, CenterOf(shown));
        }
        else if (Speaker is { } talk) game.Press("BG", CenterOf(talk.Node.Find("BG")!));
        else if (Lesson!.Node.Get<Image>()!.Catches) game.Wait(0.1);
        else if (Ui.CurPopup<znUIPopup>() is { } popup) Close(popup);
        else if (Ui.CurPanel<znUIBattleDeckPanel>() && !Drags) game.Press("BtnLobby");
        else if (Ui.CurPanel<znUIBattleDeckPanel>() is { } deck) Drag(deck.Node.Find("PosInfo/1")!, deck.Node.Find("PosInfo/2")!);
        else game.Wait(0.1);
    }

    /// <summary>Looks at what has opened, and closes it.</summary>
    void Close(znUIPopup popup)
    {
        if (popup is znUIGachaDirecting) game.Press(game.App.Scene.Find("BtnIntroStart") is null ? "Confirm" : "BtnIntroStart");
        else game.Press("BtnClose", new Vector2(640, 90));
    }

    void Drag(Node from, Node to)
    {
        game.App.Input.Move(CenterOf(from));
        game.App.Input.Press();
        game.App.Step();
        game.App.Input.Move(CenterOf(to));
        game.App.Step();
        game.App.Input.Release();
        game.App.Step();
    }

    static Vector2 CenterOf(Node node) => Vector2.Transform(node.Rect!.Local.Center, node.Flat);
}
