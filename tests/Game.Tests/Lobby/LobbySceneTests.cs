/*
 * Tests the camp in the lobby, the popups that open there by themselves, and rules that many
 * screens share. The constructor leaves the player with sample data and the inventory open over
 * the lobby, so tests of the camp begin by closing it with Game.Back. Tests of screens open theirs
 * with Showcase.Show, take a picture of the state before and after a press, and compare the two.
 * Ui.Refill fills the open screens anew, as a new day does, and Game.Lines collects complaints
 * that have to stay empty.
 */
using System.Reflection;

namespace Wardens.Game.Tests;

public sealed class LobbySceneTests : GameTest
{
    public LobbySceneTests()
    {
        Game.SignedIn();
        // The lobby has to stand before the sample data is filled in and a panel is opened over
        // it. The panel takes a while as well, so the constructor waits for that too.
        Game.App.Run(() => Ui.CurPanel<znUILobby>());
        Showcase.Fill();
        RulesHost.Now.Screens.OpenInLobby("InventoryPanel");
        Game.App.Run(() => Ui.CurPanel<znUIInventoryPanel>());
    }

    /// <summary>
    /// The camp is looked up on each use, so the tests get the current one even after the lobby has
    /// been loaded again.
    /// </summary>
    LobbyCamp Camp => Game.App.Scene.Find("Camp")!.Get<LobbyCamp>()!;

    znLobbyScene Scene => (znLobbyScene)znGlobalObject.curScene!;

    /// <summary>Each wave has as many foes as the camp has guests. The next one follows when all have fallen, but none come while a panel is open. No button covers them, and
    /// most of the watch stays where it is.</summary>
    [Fact]
    public void Waves_of_foes_visit_the_camp_without_hiding_buttons()
    {
        // A set counts each foe once, however many seconds it stays. The number of settled guests
        // is added up over all samples.
        var (waves, came, settled) = (Camp.Node.Get<LobbyWaves>()!, new HashSet<znCharacter>(), 0);
        Game.Wait(3);
        // The inventory is still open at this point, which is what keeps the foes away.
        Assert.Empty(waves.Foes);
        Game.Back();
        Game.App.Run(() => waves.Foes.Count > 0, 3);
        Game.Wait(0.2);
        Assert.Equal(Camp.Guests.Count, waves.Foes.Count);
        // The three windows have the shapes 16:9, 4:3 and 20:9. Buttons move with the window, so
        // each shape could bring one over a foe.
        foreach (var (width, height) in ((int, int)[])[(1280, 720), (1024, 768), (1600, 720)])
        {
            Game.App.Screen.Resize(width, height);
            Game.App.Step();
            Assert.DoesNotContain(Ui.CurPanel<znUILobby>()!.Node.GetAll<Button>(), button => button.ActiveInTree && Covers(button.Node, waves.Foes));
        }
        for (var second = 0; second < 120; second++)
        {
            Game.Wait(1);
            came.UnionWith(waves.Foes);
            settled += Camp.Guests.Count(guest => guest.IsSettled);
        }
        // Each wave brings one foe per guest, so this allows 5 to 20 waves in 120 seconds, or one
        // in every 6 to 24.
        Assert.InRange(came.Count, 5 * Camp.Guests.Count, 20 * Camp.Guests.Count);
        // With 120 samples per guest, each guest is settled on average in half to about nine
        // tenths of them.
        Assert.InRange(settled, 60 * Camp.Guests.Count, 110 * Camp.Guests.Count);
    }

    static bool Covers(Node button, IReadOnlyList<znCharacter> foes)
    {
        // The corners go from the button to the world, where the foes have their colliders.
        // Corners at (1, 1) and (3, 2) ask for bodies in a box of 2 by 1 around (2, 1.5).
        Vector3 Corner(Vector2 corner) => znGameCamera.camera!.ToWorld(Vector2.Transform(corner, button.Flat));
        var (min, max) = (Corner(button.Rect!.Local.Min), Corner(button.Rect.Local.Max));
        return App.Current.Colliders.In((min + max) / 2, (max - min).AsVector2()).Any(body => foes.Contains(body.Node.Get<znCharacter>()));
    }

    [Fact]
    public void A_tapped_warden_answers_unless_a_panel_covers_him()
    {
        // A lower Y means further in front, so no other warden stands before this one and takes
        // the tap.
        var nearest = Camp.Guests.Select(guest => guest.character).Where(guest => guest.info.data.characterType == znCharacterType.WardenLeader).MinBy(guest => guest.position.Y)!;
        // The point lies half a unit above the position of the warden, on his body. It is worked
        // out at each press, because he may have moved.
        Vector2 Place() => znGameCamera.camera!.ToScreen(nearest.Node.WorldPosition + new Vector3(0, 0.5f, 0));
        Game.Press("", Place());
        Assert.Null(Game.App.Scene.Find("SpeechBubble0"));
        Game.Back();
        // The press would be lost while the screen still fades after the panel has closed.
        Game.App.Run(() => !Ui.IsFade());
        // The captain stands in front, but does not take the press, because he has nothing to say.
        Camp.Guests.First(guest => guest.character.info.data.characterType == znCharacterType.Player).character.position = nearest.position - new Vector3(0, 0.1f, 0);
        Game.Press("", Place());
        Assert.NotNull(Game.App.Scene.Find("SpeechBubble0"));
        Assert.Empty(Game.Lines);
    }

    [Fact]
    public void Camp_guests_take_turns_and_do_not_repeat_themselves()
    {
        Game.Back();
        var said = new List<(Component Who, string Words)>();
        // Ten minutes pass in steps of a tenth of a second. isHeard holds whether a bubble was
        // there one step earlier, so a bubble that stays for many steps is noted only once.
        for (var (isHeard, end) = (false, Game.App.Clock.Now + 600); Game.App.Clock.Now < end;)
        {
            Game.App.Step(0.1);
            var bubble = Game.App.Scene.Find("SpeechBubble0")?.Get<znSpeechBubble>();
            if (bubble && !isHeard) said.Add((bubble.target!, bubble.Node.Find("Text")!.Get<Text>()!.Value));
            isHeard = bubble;
        }
        // In 600 seconds this means one remark in every 6 to 30 on average.
        Assert.InRange(said.Count, 20, 100);
        // Zipping the list with itself, moved by one, pairs neighbours: A, B, C gives (A, B) and
        // (B, C). No pair may have the same speaker.
        Assert.DoesNotContain(said.Zip(said.Skip(1)), pair => pair.First.Who == pair.Second.Who);
        // Grouping keeps the order, so these are neighbouring remarks of one guest, even if others
        // have spoken in between.
        foreach (var own in said.GroupBy(one => one.Who, one => one.Words)) Assert.DoesNotContain(own.Zip(own.Skip(1)), pair => pair.First == pair.Second);
    }

    [Fact]
    public void New_players_see_no_operator_notice_before_guide_quest_7()
    {
        znFBManager.Instance.login.SetValue(new znFBConnectInfo { state = nameof(znConnectState.Enable), notice = "GT_Game_Notice" }, "ConnectInfo");
        Guide(6);
        znSceneLoader.LoadLobbyScene();
        Game.Wait(0.1);
        // Any popup would fail the check below, so the personal offers are stopped once the lobby
        // has loaded.
        znPersonalShopManager.Instance.Stop();
        Game.Wait(5);
        Assert.False(Ui.IsPopupShow());
        // The same notice now opens without a new load of the lobby, so only the quest has held it
        // back.
        Guide(7);
        Game.App.Run(() => Ui.CurPopup<znUINotice>());
    }

    [Fact]
    public void Automatic_popups_wait_until_a_reward_is_closed()
    {
        // Otherwise the next quest would be complete as well, and its reward would open first.
        Server.db_worldmap.stageClearInfo.pClearIndex = 2;
        Guide(6);
        // The goal is set on the server and then fetched, which makes the reward ready to be
        // collected in the lobby.
        Server.db_account.guideQuest.value = Server.db_account.guideQuest.destValue;
        znGuideQuestInfoPacket2.Request();
        // This makes the attendance popup due, the one that has to wait.
        Player.isAttendance = false;
        znSceneLoader.LoadLobbyScene();
        Game.Wait(1);
        znPersonalShopManager.Instance.Stop();
        Game.Press("BtnGet");
        Game.Await("UIPopupReward");
        // Three seconds are time enough for the attendance popup to come if it did not wait for
        // the reward.
        Game.Wait(3);
        Assert.Null(Ui.CurPopup<znUIAttendance>());
        Ui.AllClosePopup();
        Game.App.Run(() => Ui.CurPopup<znUIAttendance>());
    }

    [Fact]
    public void The_notice_panel_loads_texts_that_operators_have_just_changed()
    {
        Game.Back();
        // The notice names a text and does not hold it. The words are written to the content
        // folder only now, with the game long running, so the panel has to read the files again to
        // show them.
        znFBManager.Instance.login.SetValue(new znFBConnectInfo { state = nameof(znConnectState.Enable), notice = "Bridge" }, "ConnectInfo");
        foreach (var (file, text) in ((string, string)[])[("GameEventText_ENG.json", """{ "Bridge": "The bridge is open." }"""), ("TextNo.json", """{ "DataNo": "new" }""")])
            File.WriteAllText(Path.Combine(Folder, "content-server", GameHost.Version, "Data", file), text);
        Game.Press("BtnMenu");
        Game.Press("BtnNotice");
        Game.Await("UINoticePanel");
        Game.Wait(0.1);
        Assert.Equal("The bridge is open.", Game.TextOf("NoticeText"));
    }

    [Fact]
    public void A_new_operator_message_appears_over_the_lobby_at_once()
    {
        // Nothing is pressed or loaded after this, so the lobby has to notice the new value by
        // itself.
        znFBManager.Instance.community.SetValue(new znIngameMessageInfo { message = "안녕", messageENG = "The well is being cleaned." },
            "INGAME_MESSAGE", "INGAME_MESSAGE_INFO", "ADMIN");
        Game.Await("MessageText");
    }

    [Fact]
    public void The_lobby_can_be_shown_in_the_gallery()
    {
        Assert.True(Showcase.Show("LobbyScene"));
        Assert.Empty(Game.Lines);
    }

    [Fact]
    public void The_camp_shows_the_wardens_chosen_for_the_profile()
    {
        var profile = Player.profileLeaders;
        var gone = profile.infoList[0];
        // SpawnCharacter sets up the guests from the list as it is now, so it has to follow each
        // change. Adding the key back puts it at the end, which does not matter here.
        profile.infoList.Remove(gone);
        Scene.SpawnCharacter();
        Assert.DoesNotContain(Camp.Guests, guest => guest.character.info.key == gone);
        profile.infoList.Add(gone);
        Scene.SpawnCharacter();
        Assert.Contains(Camp.Guests, guest => guest.character.info.key == gone);
    }

    /// <summary>
    /// Buttons before the last lead to the one under test. A name with a slash looks below the
    /// given parent, which tells buttons of the same name apart.
    /// </summary>
    [Theory]
    [InlineData("UIL_CharacterPanel", "BtnLevelUp")]
    [InlineData("UIL_WardenPanel", "BtnLevelup")]
    [InlineData("UIL_WardenPanel", "BtnPotential", "BtnPotentialRoll")]
    [InlineData("UIRequestBoardPanel", "BtnRequestDone")]
    [InlineData("UIAttendance", "UIAttendance/BtnReward")]
    [InlineData("UIItemUseUI", "BtnUse")]
    [InlineData("UIL_ContentsSweepPopup", "BtnSweep")]
    [InlineData("UITrialSweepPopup", "BtnSweep")]
    [InlineData("UIStoryInfoSweepPopup", "BtnSweep")]
    public void The_buttons_of_a_sample_screen_work(string screen, params string[] buttons)
    {
        Showcase.Show(screen);
        Game.Wait(0.5);
        foreach (var button in buttons[..^1]) Game.Press(button);
        // Saved documents, the current popup and the offer box together show whether a press did
        // anything, whatever kind of screen it was.
        var before = Stands();
        Game.Press(buttons[^1]);
        Game.Wait(0.5);
        // The press has changed something, or opened a question.
        Assert.NotEqual(before, Stands());
        Assert.Empty(Game.Lines);

        (string, znUIPopup?, Node?) Stands() => (PlayerGame.Documents, Ui.CurPopup<znUIPopup>(), Game.App.Scene.Find("UIOfferMessageBox"));
    }

    /// <summary>A button that cannot be paid looks the same everywhere, and a press says what is missing.</summary>
    [Theory]
    [InlineData("UIL_ContentsInfoPanel", "BtnEnter")]
    [InlineData("UIL_ContentsInfoPanel", "BtnSweep")]
    [InlineData("UITrialPanel", "BtnStart")]
    [InlineData("UI_ArtifactPanel", "BtnLevelup")]
    [InlineData("UI_ArtifactPanel", "BtnSummon")]
    [InlineData("UIMainItemDescUI", "BtnLevelup")]
    [InlineData("UIMainItemDescUI", "BtnCombine")]
    [InlineData("UIMainSkillDescUI", "BtnLevelup")]
    [InlineData("UIMainSkillDescUI", "BtnTapReinforce", "BtnReinforce")]
    [InlineData("UICommonSpecialWeaponInfoPopup", "BtnLevelup")]
    [InlineData("UIL_WardenPanel", "BtnLevelup")]
    [InlineData("UIL_WardenPanel", "BtnSpecialWeapon", "BtnLevelupAll")]
    [InlineData("UIRuneOption", "BtnChange")]
    [InlineData("UIRuneOption", "BtnChangeOptionFilter")]
    [InlineData("UIL_CharacterPanel", "BtnSkill", "Btn_ReinforceAll")]
    [InlineData("UIQuestPanel", "BtnAll")]
    [InlineData("UITrialPanel", "BtnQuest", "BtnAll")]
    [InlineData("UIBattlePassPopup", "BtnDaily", "BtnReceiveAll")]
    [InlineData("UIEvent", "BtnAll")]
    [InlineData("UIGachaLevelRewardPopup", "BtnAll")]
    [InlineData("UIShopSpecialRewardPopup", "BtnReceiveAll", "UIPopupReward/BtnGet", "BtnReceiveAll")]
    public void An_unaffordable_button_is_grey_and_says_what_is_missing(string screen, params string[] buttons)
    {
        Showcase.Show(screen);
        // The goods are emptied only after the screen is open, because Show brings the sample
        // player's full purse. The last value of the enum is left out.
        foreach (var goods in Enum.GetValues<znE_GOODS_TYPE>().SkipLast(1)) Player.goodsInfo.SetGoods(goods, 0, false);
        Player.artifactInfo.infoList.ForEach(artifact => artifact.count = 0);
        Player.itemInfoList.ForEach(item => item.count = 0);
        Player.skillInfoList.ForEach(skill => skill.param.count = 0);
        Player.specialWeaponInfoList.ForEach(weapon => weapon.param!.count = 1);
        // The amounts were changed behind the back of the open screen, so it has to be filled anew
        // to turn its buttons grey.
        Ui.Refill();
        Game.Wait(0.5);
        foreach (var button in buttons[..^1])
        {
            // Some steps appear only through the one before, such as UIPopupReward/BtnGet after
            // BtnReceiveAll.
            Game.Await(button);
            Game.Press(button);
        }
        Game.Wait(0.5);
        // Either form will do: a button that looks disabled but still hears the press, or one that
        // is switched off. A missing button fails.
        Assert.True(Game.App.Scene.Find(buttons[^1])!.Get<Button>() is { LooksDisabled: true } or { Interactable: false });
        Game.Press(buttons[^1]);
        // What is missing may be told in a message box or in a line that floats over the screen.
        Assert.True(Ui.IsMessageBox() || Game.App.Scene.Find("GameMessage0"));
        Assert.Empty(Game.Lines);
    }

    /// <summary>The stall stands at the right edge of the window, however wide that is.</summary>
    [Theory]
    [InlineData("UIExChangePanel")]
    [InlineData("RankingInfoShopView")]
    [InlineData("UITrialNormalExchangeView")]
    [InlineData("UIL_ShopPanel", "1")]
    [InlineData("UIL_ShopPanel", "5")]
    [InlineData("UIL_ShopPanel", "6")]
    public void Wares_keep_their_distance_to_the_right_edge_in_a_wide_window(string screen, params string[] tabs)
    {
        Showcase.Show(screen);
        Game.Wait(0.5);
        foreach (var tab in tabs) Game.Press(tab);
        Game.Wait(0.5);
        // The distance is measured in the first window and again after the change. Wares whose
        // left edge is at 900 of 1280 keep 380 to the right, and so have to begin at 2180 of 2560.
        var place = FromTheRight();
        Game.App.Screen.Resize(2560, 1080);
        Game.Wait(0.5);
        Assert.Equal(place, FromTheRight(), 0.5f);

        float FromTheRight()
        {
            // The first ware of the first visible list stands for the whole stall.
            var ware = Ui.CurPanel<znUIPanel>()!.Node.GetAll<List>().First(list => list.ActiveInTree).Node.Find("Content")!.Children.First();
            return Game.App.Screen.Size.X - ware.Rect!.FromLocal(ware.Rect.Local.Min).X;
        }
    }

    [Theory]
    [InlineData("ContentsHelp_Request", "BtnRight")]
    [InlineData("UIL_ContentsSweepPopup", "BtnMax")]
    [InlineData("UIItemUseUI", "BtnMax")]
    [InlineData("UIRuneInventoryLevelupPopup", "BtnPlus")]
    [InlineData("UIStagePopup", "AutoBattleStart")]
    [InlineData("UIUserRanking", "Leader_Power")]
    [InlineData("UIGachaCharacterProbability", "BtnNext")]
    [InlineData("UIGachaBatchPopup", "BtnMin")]
    [InlineData("UIProfileLeaderPopup", "ListView/UIProfileLeaderPopupItem2")]
    [InlineData("UIIllustBookPanel", "UIIllustBookCatalogTapBtn1")]
    [InlineData("RuneCombineView", "RuneListView/RuneInfoItem0")]
    [InlineData("RuneDismentleView", "TG_1")]
    [InlineData("WardenListPanel", "BtnEditLevelSync")]
    [InlineData("CostumePanel", "UICostumeInfoItem1/TouchItemArea")]
    [InlineData("UIL_ContentsInfoPanel", "UISkillInfoBtnItem1")]
    public void A_new_day_keeps_the_choices_of_an_open_screen(string screen, string button)
    {
        Showcase.Show(screen);
        Game.Wait(0.5);
        var idle = Seen();
        Game.Press(button);
        Game.Wait(0.5);
        var before = Seen();
        // A press that changes nothing would leave no choice to keep, and the last check would
        // pass without meaning.
        Assert.NotEqual(idle, before);
        Ui.Refill();
        Game.Wait(0.5);
        // If the screen fell back to its first state, this would find the picture from before the
        // press.
        Assert.Equal(before, Seen());
    }

    /// <summary>A double click does not undo its own first press. Buttons that go step by step count both presses.</summary>
    [Theory]
    [InlineData(false, "UIMainItemDescUI", "BtnEquip")]
    [InlineData(false, "UIL_WardenPanel", "EquipSpecialWeapon", "UICommonSpecialWeaponInfoPopup/BtnEquip")]
    [InlineData(false, "UIL_WardenPanel", "BtnPotential", "TgLock")]
    [InlineData(false, "UIL_WardenPanel", "BtnSwitchStatInfo")]
    [InlineData(false, "UIL_CharacterPanel", "BtnSwitchStatInfo")]
    [InlineData(false, "UIL_ContentsInfoPanel", "UISkillInfoBtnItem1")]
    [InlineData(false, "UIGachaCharacterProbability", "column0/Head")]
    [InlineData(false, "UIRuneOption", "TgLock")]
    [InlineData(false, "RuneDismentleView", "RuneListView/RuneInfoItem0")]
    [InlineData(false, "WardenListPanel", "BtnEditLevelSync", "UILeaderSyncListItem/UILeaderGridItem")]
    [InlineData(false, "WardenListPanel", "BtnEditLevelSync", "UILeaderSyncListItem/UILeaderGridItem", "WardenListView/UILeaderGridItem0")]
    [InlineData(true, "UIMainItemDescUI", "BtnLevelup")]
    [InlineData(true, "UIL_WardenPanel", "BtnPotential", "BtnPotentialRoll")]
    [InlineData(true, "UIItemUseUI", "BtnPlus")]
    [InlineData(true, "UIL_WardenPanel", "BtnNext")]
    public void A_double_click_does_not_undo_its_first_press(bool isStep, string screen, params string[] buttons)
    {
        Showcase.Show(screen);
        foreach (var button in buttons[..^1])
        {
            Game.Wait(0.5);
            Game.Press(button);
        }
        Game.Wait(0.5);
        var before = Seen();
        // The first press always has to count, and the picture is taken at once, without waiting.
        Game.Press(buttons[^1]);
        var first = Seen();
        Assert.NotEqual(before, first);
        // Some click slowly.
        Game.Wait(0.2);
        Game.Press(buttons[^1]);
        // After a fifth of a second the second press must be ignored by a switch, which leaves the
        // picture as it was. A step button has to count it: a level that went from 5 to 6 goes on
        // to 7.
        Assert.Equal(isStep, !first.SequenceEqual(Seen()));
        Game.Wait(0.5);
        // Half a second later a press counts again for both kinds, so a switch is held only for a
        // moment.
        Game.Press(buttons[^1]);
        Assert.NotEqual(first, Seen());
    }

    static List<string> Seen()
    {
        // An open popup goes before the panel under it. One of the two has to be there, or this
        // throws.
        var shown = (Ui.CurPopup<znUIPopup>() ?? (znUIBase?)Ui.CurPanel<znUIPanel>())!.Node;
        // Texts and runes count only while visible, but toggles count even on hidden pages, so a
        // lost choice there shows as well. Runes are told apart by uid, since two of them may show
        // the same texts.
        return [.. shown.GetAll<Control>().OfType<Toggle>().Select(toggle => $"{toggle.Node.Name} {toggle.On}"),
            .. shown.GetAll<Text>().Where(text => text.ActiveInTree).Select(text => text.Value),
            .. shown.GetAll<znUIRuneInfoItem>().Where(rune => rune.ActiveInTree).Select(rune => $"{rune.info?.uid}")];
    }

    [Theory]
    [InlineData("UIL_ContentsPanel")]
    [InlineData("UIGrowthDungeonListPanel")]
    [InlineData("RankingInfoRewardView")]
    public void Every_reward_icon_has_a_tooltip_or_a_popup(string screen)
    {
        Showcase.Show(screen);
        Game.Wait(0.5);
        var rewards = Ui.CurPanel<znUIPanel>()!.Node.GetAll<znUIContentsRewardIcon>().Where(icon => icon.ActiveInTree).ToList();
        Assert.NotEmpty(rewards);
        foreach (var reward in rewards)
        {
            reward.Node.Send<IPress>(heard => heard.Down(default));
            // The tooltip is looked for between Down and Up, while the icon is held.
            var isTold = Game.App.Scene.Find("UITooltip") is not null;
            reward.Node.Send<IPress>(heard => heard.Up(default));
            reward.Node.Send<IClick>(heard => heard.Click(default));
            // Exactly one of the two has to happen. An icon with neither fails, and so does one
            // with both.
            Assert.NotEqual(isTold, Ui.CurPopup<znUIPopup>() is not null);
            // A popup left open would be taken for the answer of the next icon.
            Ui.AllClosePopup();
        }
    }

    [Fact]
    public void A_new_day_keeps_the_scroll_position_of_the_world_map()
    {
        Showcase.Show("UI_WorldMap");
        Game.Wait(0.5);
        var first = Game.TextOf("txtName");
        Game.Press("BtnSelectWorld");
        Game.Wait(0.5);
        Game.Press("UI_WorldSelectPopup/UIWorldListItem1");
        Game.Wait(0.5);
        var (map, before) = (Game.App.Scene.Find("RegionMap")!.Get<ScrollView>()!, Game.TextOf("txtName"));
        // The second world has to be open, or the name could not show a fall back to the first.
        Assert.NotEqual(first, before);
        map.MoveTo(new Vector2(-300, 0));
        // The place is read back after the move, because the map may not go as far as asked. The
        // later check compares with this and not with -300.
        var place = map.Content!.Rect!.Place;
        Ui.Refill();
        Assert.Equal((before, place), (Game.TextOf("txtName"), map.Content.Rect.Place));
    }

    [Fact]
    public void Every_screen_opens_without_warnings_dead_buttons_or_lost_tabs()
    {
        foreach (var (address, _, place, _, _) in Game.App.Assets.All.ToList())
        {
            // Only layouts whose root is a screen are opened; the theme and mere parts of screens
            // are passed over.
            if (!place.StartsWith("layouts/") || address == "theme" || Game.App.Assets.LoadNow<Node>(address)!.Get<znUIBase>() is null) continue;
            Showcase.Show(address);
            Listen();
            // The list is made before the first tab is pressed, so each tab that was off at the
            // start gets its turn, though pressing one changes which are on.
            foreach (var tab in Shown<Toggle>().Where(toggle => toggle is { On: false, Interactable: true, Group: not null }))
            {
                tab.Node.Send<IClick>(heard => heard.Click(default));
                Listen();
            }
            Ui.AllBackUI();
        }
        // The complaints of all screens are gathered first and shown together, each once, so one
        // run tells everything that is wrong.
        Assert.True(Game.Lines.Count == 0, string.Join('\n', Game.Lines.Distinct()));

        void Listen()
        {
            Game.Wait(0.5);
            var chosen = Chosen();
            Ui.Refill();
            // These are the tabs that were on before the refill and no longer are. With A and B
            // before and A and C after, the complaint names B.
            Game.Lines.AddRange(chosen.Except(Chosen()).Select(page => $"A new day leads away from {page}"));
            Game.Lines.AddRange(Shown<Button>().Where(button => !IsHeard(button)).Select(button => $"Nobody hears {button.Node.Path}"));
            // Not every page has a question mark, and without one there is nothing more to check.
            if (Game.App.Scene.Find("BtnContentsHelp") is not { } help) return;
            help.Send<IClick>(heard => heard.Click(default));
            Game.Wait(0.1);
            if (Ui.CurPopup<znUIContentsHelpPopup>()) Ui.ClosePopup();
            else Game.Lines.Add($"The question mark of {Ui.CurPanel<znUIPanel>()!.Node.Name} opens nothing on one of its pages");
        }

        List<string> Chosen() => [.. Shown<Toggle>().Where(toggle => toggle is { On: true, Group: not null }).Select(toggle => toggle.Node.Path)];

        // The result is a finished list, so that clicks which add or remove nodes do not disturb a
        // loop over it.
        IEnumerable<T> Shown<T>() where T : Component => Game.App.Scene.Roots.SelectMany(root => root.GetAll<T>()).Where(part => part.ActiveInTree).ToList();

        // A button can be heard in several ways: by a listener of its own, by a Repeat for
        // holding, or by a screen that gets the event by name. For the last, the screen needs a
        // method for that name or its own version of one of the general handlers.
        static bool IsHeard(Button button) => button.IsHeard || button.Node.Get<Repeat>() is not null
            // A toggle without a group is read later, and one that cannot be pressed only marks where the player is.
            || button is Toggle { Group: null } or Toggle { Interactable: false }
            || button.Node.Get<znUIEventButton>() is { eventReceiver: { } screen, eventName: var name }
                && (ButtonAttribute.MethodOf(screen, name) is not null || Hears(screen, nameof(Widget.Event_Click))
                    || Hears(screen, nameof(Widget.Event_Down)) || Hears(screen, "GetTooltip"));

        // Widget declares these methods itself, so finding one proves nothing. Only if a derived
        // class declares it does the screen really answer.
        static bool Hears(Widget screen, string what) =>
            screen.GetType().GetMethod(what, BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic)!.DeclaringType != typeof(Widget);
    }
}
