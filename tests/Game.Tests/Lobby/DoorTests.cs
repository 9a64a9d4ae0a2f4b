namespace Wardens.Game.Tests;

/// <summary>All ways out of the lobby, for a new player and for one with nearly everything open.</summary>
public sealed class DoorTests : SignedInTest
{
    readonly List<string> _faults = [];

    static (znUIPanel?, znUIPopup?) Shown => (Ui.CurPanel<znUIPanel>(), Ui.CurPopup<znUIPopup>());

    [Theory]
    [InlineData(1)]
    [InlineData(60)]
    public void Every_lobby_button_opens_a_screen_or_says_why_not(int guide)
    {
        Game.Named();
        TestGame.EndOffers();
        Guide(guide);
        // The tutorial of the weighing house is done.
        znTutorialDonePacket.Request(znE_CONTENTS_OPEN_TYPE.Ranking_Damage);
        // The banners rotate, so the first one is enough.
        Try(15, null, "EventBannerItem1", "EventBannerItem2");
        // The locked board shows only its lock.
        Try(12, ["BtnMenu"], guide == 1 ? "BtnRequestBoard" : "");
        Assert.True(_faults.Count == 0, string.Join('\n', _faults));
    }

    [Theory]
    [InlineData(1)]
    [InlineData(60)]
    public void Every_listed_quest_leads_to_its_screen_or_says_what_counts(int guide)
    {
        Game.Named();
        TestGame.EndOffers();
        Guide(guide);
        Try(2, ["BtnQuest"], "BtnDaily", "BtnWeek", "BtnAchieve", "BtnMove", "RewardItem");
        foreach (var (tab, type) in ((string, znE_QUEST_GROUP_TYPE)[])
            [("BtnDaily", znE_QUEST_GROUP_TYPE.Daily), ("BtnWeek", znE_QUEST_GROUP_TYPE.Week), ("BtnAchieve", znE_QUEST_GROUP_TYPE.Achieve)])
            for (var i = 0; i < Server.db_quest.GetGroup(type)!.infoList.Count; i++)
            {
                Open(["BtnQuest", tab]);
                var list = Game.App.Scene.Find("ListView")!.Get<znUIQuestListView>()!;
                list.MoveChild(i);
                Game.App.Step();
                var item = list.GetItem(i)!;
                var quest = item.info.data._name;
                if (item.Node.Find("BtnMove") is not { ActiveInTree: true } move)
                {
                    // Only a completed quest may lack the button that leads to it.
                    if (!item.info.IsComplete()) _faults.Add($"{quest} leads nowhere");
                    continue;
                }
                var isGrey = move.Get<Button>()!.LooksDisabled;
                Press(move);
                // If the place is closed, a message says so, and the list stays open behind it.
                var isClosed = Game.App.Scene.Find("GameMessage0") is not null;
                if (isClosed != isGrey || isClosed && Ui.CurPopup<znUIQuestPanel>() is null) _faults.Add($"{quest}: grey {isGrey}, closed {isClosed}");
            }
        Assert.True(_faults.Count == 0, string.Join('\n', _faults));
    }

    [Fact]
    public void Every_guide_quest_leads_to_its_screen_or_says_what_counts()
    {
        Game.Named();
        TestGame.EndOffers();
        foreach (var quest in All<znDataInfoQuest>(znDataInfoType.GuideQuest).ToList())
        {
            Guide(quest._key);
            Open([]);
            Press(Game.App.Scene.Find("BtnMove")!);
        }
        Assert.True(_faults.Count == 0, string.Join('\n', _faults));
    }

    [Fact]
    public void The_box_about_a_new_feature_leads_to_it()
    {
        Game.Named();
        TestGame.EndOffers();
        Guide(60);
        foreach (var opened in otherDataList.contentsOpenShortcutDic.Keys)
        {
            Open([]);
            Ui.CreatePopup("UIContentsOpenPopup", opened);
            // An immediate press would still count for the box before.
            Game.Wait(0.5);
            var before = Shown;
            Game.Press("UIContentsOpenPopup/BtnMove");
            if (Shown == before || Ui.CurPanel<znUILobby>() && !Ui.IsPopupShow() || Game.Box.Length > 0) _faults.Add($"{opened} leads nowhere");
            _faults.AddRange(Game.Lines.Select(line => $"{opened}: {line}"));
            Game.Lines.Clear();
        }
        Assert.True(_faults.Count == 0, string.Join('\n', _faults));
    }

    /// <summary>Goes from the lobby to a screen once the last message has gone.</summary>
    void Open(string[] way)
    {
        Ui.AllBackUI();
        // The lobby is there again in the next frame.
        Game.App.Step();
        Game.App.Run(() => Game.App.Scene.Find("GameMessage0") is null);
        foreach (var button in way) Game.Press(button);
    }

    /// <summary>Presses all buttons of the screen to which a way leads.</summary>
    void Try(int least, string[]? way = null, params string[] silent)
    {
        Open(way ?? []);
        var screen = Shown.Item2 is { } popup ? popup.Node : Shown.Item1!.Node;
        var buttons = screen.GetAll<znUIEventButton>().Where(button => button.ActiveInTree && button.Node.Get<Control>() is { InteractableInTree: true }
            && !silent.Contains(button.Node.Name) && IsInView(button.Node)).Select(button => button.Node).ToList();
        Assert.True(buttons.Count >= least, $"{screen.Name} has only {buttons.Count} buttons");
        foreach (var button in buttons)
        {
            Open(way ?? []);
            Press(button);
        }
    }

    /// <summary>Lists also hold cells that wait beyond their edge.</summary>
    static bool IsInView(Node button)
    {
        for (var above = button.Parent; above is not null; above = above.Parent)
            if (above.Get<ScrollView>() && !above.Rect!.Local.Contains(above.Rect.ToLocal(button.Rect!.FromLocal(button.Rect.Local.Center)))) return false;
        return true;
    }

    void Press(Node button)
    {
        var before = Shown;
        // "TouchClose" lies behind the box, so it is pressed beside the box.
        Game.Press("", Vector2.Transform(button.Name == "TouchClose" ? button.Rect!.Local.Min + new Vector2(9) : button.Rect!.Local.Center, button.Flat));
        var quest = button.Name == "BtnMove" ? $" {button.Parent!.Find("Title")!.Get<Text>()!.Value}" : "";
        // The list closes before a quest leads anywhere.
        var isStill = Shown == before || quest.Length > 0 && Shown == (before.Item1, null);
        if (isStill && Game.App.Scene.Find("UIChatMain") is null && Game.Box.Length == 0 && Game.App.Scene.Find("GameMessage0") is null)
            _faults.Add($"{button.Path}{quest} does nothing");
        if (Game.Box.StartsWith("Error", StringComparison.Ordinal) || Game.App.Scene.Name != "LobbyScene") _faults.Add($"{button.Path}{quest} throws the player out");
        _faults.AddRange(Game.Lines.Select(line => $"{button.Path}{quest}: {line}"));
        Game.Lines.Clear();
        if (Game.Box.Length > 0) Game.Back();
    }
}
