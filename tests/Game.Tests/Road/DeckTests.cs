/*
 * Checks the battle line on its way from the map to the start of a fight: who may stand where, how
 * a broken save is repaired, and how the windows for map and line behave. The constructor picks
 * six wardens, gives the player five of them and sets the progress to lamp 11. Line then writes a
 * preset as short text such as "c 1 - - 0", and at the same time compares the server's copy with
 * the player's. Tests change the line either by packets, through Set, or by the pointer, through
 * Pick and Drag.
 */
namespace Wardens.Game.Tests;

/// <summary>From the map to the line that sets out.</summary>
public sealed class DeckTests : SignedInTest
{
    /// <summary>
    /// Shared by the tests but filled again by the constructor. Line and Set count wardens by their
    /// position in here, not by key.
    /// </summary>
    static int[] Wardens { get; } = new int[6];

    public DeckTests()
    {
        for (var i = 0; i < Wardens.Length; i++) Wardens[i] = Server.db_leader.wardensList[i].key;
        // The sixth warden is left out on purpose: he is the one the player does not own when a
        // test needs a refusal.
        foreach (var warden in Wardens[..5]) Give(znRewardType.Leader, warden, 1);
        // Lamp 11 is lit; the first battle has a line of its own.
        Server.db_worldmap.stageClearInfo.pClearIndex = Player.stageClearInfo.pClearIndex = 11;
    }

    /// <summary>The line from place 0 to 4, as indexes into the list of wardens; "c" is the captain.</summary>
    static string Line(int preset = 0)
    {
        // The server's list is the one that gets written out. Comparing it with the player's first
        // means that a change which reached only one side fails in whatever test calls this.
        var saved = Server.db_deck.GetDeckList(preset)!;
        Assert.Equal(SavedJson.Write(saved), SavedJson.Write(Player.GetBattleDeckInfo(preset)!.deckList));
        // Places are looked up by index, so the order of the saved list does not matter. A warden
        // outside the six would appear as -1, which no expected line contains.
        return string.Join(' ', Enumerable.Range(0, 5).Select(index => saved.Find(place => place.index == index) is not { key: var key } ? "-"
            : key == Player.pcInfo.key ? "c" : $"{Array.IndexOf(Wardens, key)}"));
    }

    static void Set(int warden, int index, int preset = 0) => znDeckSetLeaderPacket2.Request(preset, Wardens[warden], 7, index);

    [Fact]
    public void Each_warden_stands_once_in_the_line_and_the_captain_keeps_his_place()
    {
        Set(0, 2);
        Set(1, 4);
        // Warden 0 already stands at place 2 and stays there: setting him again neither moves nor
        // doubles him.
        Set(0, 3);
        Assert.Equal("c - 0 - 1", Line());
        // The first change swaps two wardens and gives "c - 1 - 0", the second moves warden 1 from
        // place 2 to the free place 1.
        znDeckChangeIndexPacket.Request(0, 2, 4);
        znDeckChangeIndexPacket.Request(0, 2, 1);
        Assert.Equal("c 1 - - 0", Line());

        // The line is "c 1 - - 0" here. Refused in turn are a taken place, the captain's place, a
        // place beyond 4, a warden not owned, preset 4, the captain as a warden and two wardens
        // for one place.
        Refused(() => Set(2, 1));
        Refused(() => Set(2, 0));
        Refused(() => Set(2, 5));
        Refused(() => Set(5, 2));
        Refused(() => Set(2, 2, preset: 4));
        Refused(() => znDeckSetLeaderPacket2.Request(0, Player.pcInfo.key, 7, 2));
        Refused(() => znDeckSetLeaderPacket.Request(0, [new() { key = Wardens[2], index = 2 }, new() { key = Wardens[3], index = 2 }]));
        // Places 2 and 3 are both empty, so there is nobody to move. The next two would move the
        // captain, once by swapping a warden in and once directly.
        Refused(() => znDeckChangeIndexPacket.Request(0, 2, 3));
        Refused(() => znDeckChangeIndexPacket.Request(0, 1, 0));
        Refused(() => znDeckChangeIndexPacket.Request(0, 0, 1));
        // Warden 2 is owned but not in the line, and the captain can never be taken out.
        Refused(() => znBattleDeckRemovePacket.Request(0, Wardens[2]));
        Refused(() => znBattleDeckRemovePacket.Request(0, Player.pcInfo.key));

        znBattleDeckChangePresetPacket.Request(2);
        Set(2, 1, preset: 2);
        Assert.Equal(("c 1 - - 0", "c 2 - - -", 2), (Line(), Line(2), Player.battleInfo.battleDeckIndex));
        // Clearing touches one preset only, and it leaves the captain standing.
        znBattleDeckClearPacket.Request(0);
        Assert.Equal(("c - - - -", "c 2 - - -"), (Line(), Line(2)));
    }

    [Fact]
    public void An_invalid_saved_line_is_repaired_on_loading()
    {
        var deck = Server.db_deck.GetDeckList(0)!;
        // The captain is missing, key 987 belongs to nobody, place 9 does not exist and place 3 is
        // given twice. The repair puts the captain back and keeps the first warden at place 3.
        deck.ReplaceWith([new() { index = 3, key = Wardens[0] }, new() { index = 1, key = 987 }, new() { index = 9, key = Wardens[1] }, new() { index = 3, key = Wardens[2] }]);
        Server.db_deck.LoadPostProcess();
        // The player still has the line from before the repair, and Line would fail on the
        // difference.
        znDeckInfosPacket.Request();
        Assert.Equal("c - - 0 -", Line());
    }

    [Fact]
    public void The_hour_of_the_road_can_be_chosen_once_the_second_one_has_come()
    {
        Game.Named();
        Game.Press("BtnMission");
        Game.Await("UI_WorldMap");
        Game.Wait(0.5);
        Assert.Null(Game.App.Scene.Find("DropdownDifficult"));
        // The highest end index among the stretches of the first hour, so the next lamp belongs to
        // the second.
        Player.stageClearInfo.clearIndex = All<znDataInfoWorldMapStage>().Where(stretch => stretch.difficult == 1).Max(stretch => stretch.endIndex);
        // The map is already open and must be filled again to notice the progress.
        Ui.Refill();
        Assert.NotNull(Game.App.Scene.Find("DropdownDifficult"));
    }

    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    public void After_the_last_lamp_of_an_hour_camp_and_map_show_the_next_hour(int hour)
    {
        Server.db_worldmap.stageClearInfo.clearIndex = Player.stageClearInfo.clearIndex =
            All<znDataInfoWorldMapStage>().Where(stretch => stretch.difficult == hour).Max(stretch => stretch.endIndex);
        Game.Named();
        Assert.Equal(znGameText.GetText($"GT_Difficult_{hour + 1}"), Game.TextOf("BtnMission/NextHour"));
        Game.Press("BtnMission");
        Game.Await("UI_WorldMap");
        Game.Wait(0.5);
        var (map, hours) = (Ui.CurPanel<znUIWorldMap>()!, Game.App.Scene.Find("DropdownDifficult")!.Get<Dropdown>()!);
        // The list of hours counts from 0, so an index equal to the finished hour is the one after
        // it. The map starts there in its first region.
        Assert.Equal((hour, 1), (hours.Index, map.regionData!.index));
        Assert.NotNull(map.GetCurrentStageItem());
        hours.Set(hour - 1, notify: true);
        // The finished hour has no next lamp, so looking back at it shows none. Returning brings
        // it back.
        Assert.Null(map.GetCurrentStageItem());
        hours.Set(hour, notify: true);
        Game.Press("Ember");
        Game.Await("UIStagePopup");
        Assert.Equal(Player.stageClearInfo.clearIndex + 1, Player.battleInfo.sector);
    }

    [Fact]
    public void The_next_lamp_leads_to_the_line_and_its_presets()
    {
        Game.Named();
        Game.Press("BtnMission");
        Game.Await("UI_WorldMap");
        Game.Wait(0.5);
        var map = Ui.CurPanel<znUIWorldMap>()!;
        // Lamp 11 is lit, so lamp 12 is next.
        Assert.Equal("1-12", map.GetCurrentStageItem()!.Node.Find("Number")!.Get<Text>()!.Value);
        // The next lamp stands in the middle of the window; the one behind it only tells about itself.
        var beside = Game.App.Screen.Size / 2 + new Vector2(150, -60);
        Game.Press("", beside);
        Assert.NotNull(Ui.CurPopup<znUIWorldStagePopup>());
        Game.Press("BtnExit");
        Game.Press("Ember");
        Game.Press("UIStagePopup/BtnEnter");
        Game.Wait(0.5);

        Game.Press("BtnAutoSet");
        Assert.Equal("4/4", Game.TextOf("Info/CountValue"));
        // Five wardens compete for four places beside the captain, so the one with the least power
        // must be left over.
        var weakest = Player.leaderInfolist.Where(leader => leader.isActive).MinBy(leader => leader.combat)!.key;
        Assert.DoesNotContain(Server.db_deck.GetDeckList(0)!, place => place.key == weakest);
        var full = Line();
        // A press right after the first is ignored, so no box opens. Half a second later the same
        // press is answered with one.
        Game.Press("BtnAutoSet");
        Assert.Equal("", Game.Box);
        Game.Wait(0.5);
        Game.Press("BtnAutoSet");
        Game.Press("BTN_OK");
        // The line is full: a further warden is refused with a message.
        var cells = Game.App.Scene.Find("LeaderListView")!.GetAll<znUILeaderDeckGridItem>().Where(cell => cell.Node.ActiveInTree).ToList();
        Assert.Equal(5, cells.Count);
        Game.Press("", Flat(cells.Single(cell => cell.info!.key == weakest).Node));
        Game.Press("BtnInsert");
        Assert.Equal((full, znGameText.GetText("GT_Insert_Full")), (Line(), Game.TextOf("GameMessage0/Text")));
        Assert.False(Ui.IsPopupShow());
        // The near edge of the place accepts him as well.
        Drag("PosInfo/1/View", "PosInfo/4/SkeletonGraphic", height: 0.2f);
        // The captain cannot be dragged away, so this must change nothing.
        Drag("PosInfo/0/View", "PosInfo/2/View");
        var places = full.Split(' ');
        // Only places 1 and 4 have changed: "c 0 1 2 3" would become "c 3 1 2 0".
        Assert.Equal($"c {places[4]} {places[2]} {places[3]} {places[1]}", Line());
        Drag("PosInfo/3/View", "LeaderDropRemove");
        Assert.Equal($"c {places[4]} {places[2]} - {places[1]}", Line());
        // The field for removing is there only during a drag, and this one has ended.
        Assert.Null(Game.App.Scene.Find("LeaderDropRemove"));

        // The back key ends a drag: no figure hangs at the pointer, and the line is as before.
        Pick("PosInfo/4/View");
        Assert.NotNull(Game.App.Scene.Find("LeaderDropRemove"));
        Game.Back();
        // The button is still down after the back key. Letting it go must not drop anybody.
        Game.App.Input.Release();
        Game.App.Step();
        Assert.Null(Game.App.Scene.Find("View"));
        // The back key also left the window of the line, so the way leads over the map again. The
        // count of 3 shows that the broken drag removed nobody.
        Game.Press("Ember");
        Game.Press("UIStagePopup/BtnEnter");
        Game.Wait(0.5);
        Assert.Null(Game.App.Scene.Find("LeaderDropRemove"));
        Assert.Equal("3/4", Game.TextOf("Info/CountValue"));

        // The last warden of the list is not in the line. His popup shows the free places.
        cells = [.. Game.App.Scene.Find("LeaderListView")!.GetAll<znUILeaderDeckGridItem>().Where(cell => cell.Node.ActiveInTree)];
        var home = cells.MaxBy(cell => cell.Node.WorldPosition.X)!;
        var key = home.info!.key;
        Game.Press("", Flat(home.Node));
        // After a change of mind the place is offered as before.
        Game.Back();
        // Place 3 became free when its warden was dragged out above.
        Assert.True(Game.App.Scene.Find("PosInfo")!.Find("3/PlusObj")!.ActiveInTree);
        Game.Press("", Flat(home.Node));
        Game.Press("", Flat(Game.App.Scene.Find("PosInfo")!.Find("3/View")!));
        Assert.Equal(4, Player.GetBattleDeckInfo()!.count);
        Assert.Equal(key, Server.db_deck.GetDeckByIndex(0, 3)!.key);

        Game.Press("Preset2");
        Assert.Equal("0/4", Game.TextOf("Info/CountValue"));
        // The buttons count presets from 1, Line and the packets from 0, so this is the preset
        // that Line reads without an argument.
        Game.Press("Preset1");
        Game.Press("BtnClear");
        Assert.Equal("c - - - -", Line());
        Assert.Equal([], Game.Lines);
    }

    [Fact]
    public void After_a_defeat_an_incomplete_line_needs_a_confirmation()
    {
        Game.Named();
        Set(0, 1);
        Game.Press("BtnMission");
        Game.Await("UI_WorldMap");
        Game.Wait(0.5);
        // One warden is not a full line either, but without a defeat before it the fight starts
        // unasked.
        SetOut();
        Assert.Equal(12, Server.db_battle.battleInfo.sector);
        Server.BattleEndReq(new() { reason = znBattleEndReason.AllDead, clearTime = 20 });
        Game.Lines.Clear();
        znBattleExitPacket.Request(znBattleGuideType.None);
        Game.Wait(3);

        // The road leads to the same lamp again.
        Assert.Equal("1-12", Ui.CurPanel<znUIWorldMap>()!.GetCurrentStageItem()!.Node.Find("Number")!.Get<Text>()!.Value);
        SetOut();
        Assert.Equal(znGameText.GetText("GT_SetLeaderInDeck"), Game.Box);
        Game.Press("BTN_Cancel");
        Game.Press("BtnAutoSet");
        Game.Press("BtnBattleStart");
        Game.Wait(1);
        // The reason is empty again, which tells the new fight from the lost one at the same lamp.
        Assert.Equal((12, znBattleEndReason.None), (Server.db_battle.battleInfo.sector, Server.db_battle.battleInfo.reason));
        // The captain is in the list too, at place 0, and must not be counted.
        Assert.Equal(4, Server.db_deck.GetDeckList(0)!.Count(place => place.index > 0));
        Assert.Equal([], Game.Lines);

        // Now it goes well, and the captain walks on to the next lamp.
        FellAll();
        Server.BattleEndReq(new() { reason = znBattleEndReason.Clear, clearTime = 20, param = -1 });
        Game.Lines.Clear();
        znBattleExitPacket.Request(znBattleGuideType.None);
        Game.Wait(3);
        // Otherwise the lobby would turn to the guide's quest that this win completes, and to an offer.
        TestGame.EndOffers();
        Guide(7);
        Game.Press("BtnMission");
        Game.Await("Sign");
        Assert.Equal("1-13", Game.TextOf("Sign/Number"));
        // After a win there is no question, even if the captain goes alone.
        znBattleDeckClearPacket.Request(0);
        SetOut();
        Assert.Equal((13, znBattleEndReason.None), (Server.db_battle.battleInfo.sector, Server.db_battle.battleInfo.reason));
        Assert.Equal([], Game.Lines);
    }

    [Fact]
    public void After_a_refused_start_the_line_can_be_changed()
    {
        Game.Named();
        Set(0, 1);
        // Sector 999 makes the server refuse the start, so the window of the line stays open
        // behind the message.
        Player.battleInfo.SetData(otherData.battleStageKey, 0, 999, 0);
        Player.ShowBattleDeck(true);
        Game.Wait(0.5);
        Game.Press("BtnBattleStart");
        Game.Wait(1);
        Game.Press("BTN_OK");
        Drag("PosInfo/1/View", "PosInfo/3/View");
        Assert.Equal("c - - 0 -", Line());
    }

    /// <summary>From the map to the next lamp.</summary>
    void SetOut()
    {
        // The map opens with the next lamp in the middle, so a fixed distance from there hits it,
        // whichever lamp it is.
        Game.Press("", Game.App.Screen.Size / 2 + new Vector2(0, -100));
        Game.Press("UIStagePopup/BtnEnter");
        Game.Wait(0.5);
        Game.Press("BtnBattleStart");
        Game.Wait(1);
    }

    /// <param name="height">From the lower edge, 0, to the upper one.</param>
    static Vector2 Flat(Node node, float height = 0.5f) =>
        Vector2.Transform(node.Rect!.Local.Center + new Vector2(0, (height - 0.5f) * node.Rect.Size.Y), node.Flat);

    /// <summary>
    /// Starts a drag and leaves the button down, so the caller has to release it. The step between
    /// pressing and moving lets the game see the press first. The path is split at its first slash
    /// because the rest is searched only below that root.
    /// </summary>
    void Pick(string path)
    {
        var (root, rest) = (path[..path.IndexOf('/')], path[(path.IndexOf('/') + 1)..]);
        var from = Flat(Game.App.Scene.Find(root)!.Find(rest)!);
        Game.App.Input.Move(from);
        Game.App.Input.Press();
        Game.App.Step();
        Game.App.Input.Move(from + new Vector2(20, 20));
        Game.App.Step();
    }

    void Drag(string from, string to, float height = 0.5f)
    {
        // Picking comes before the search for the goal, since the field for removing appears only
        // once a drag has begun.
        Pick(from);
        // A closed place accepts no warden.
        var goal = to.Contains('/') ? Game.App.Scene.Find("PosInfo")!.Find(to[8..]) : Game.App.Scene.Find(to);
        // The search above cuts off the eight characters of "PosInfo/", so a goal with a slash
        // must begin with them. A missing goal fails with its name.
        if (goal is null) Assert.Fail($"There is no {to}");
        Game.App.Input.Move(Flat(goal, height));
        Game.App.Step();
        Game.App.Input.Release();
        Game.App.Step();
    }
}
