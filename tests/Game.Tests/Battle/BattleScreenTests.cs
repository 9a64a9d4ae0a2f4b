/*
 * Runs whole battles in the game with a simulated mouse and keyboard, and checks what the screen,
 * the player data and the test server show. Most tests begin with Fight, press buttons by the
 * names of their nodes, and let time pass with Game.Wait or with Game.App.Run, which goes on until
 * a condition holds. Waits before presses matter, because dialogs and result pages ignore a press
 * that comes too early. Many tests end by checking that Game.Lines, the collected log, is empty.
 */
namespace Wardens.Game.Tests;

/// <summary>A battle as the player sees and steers it.</summary>
public sealed class BattleScreenTests : SignedInTest
{
    const int Marauder = 10410002, Boletta = 10210006;

    /// <summary>
    /// Looked up anew on each use, because loading another battle replaces the scene object. It
    /// must only be used while a battle exists; waits that may begin before that test
    /// znBattleScene.battle with a pattern instead.
    /// </summary>
    static znBattleScene Battle => znBattleScene.battle!;

    /// <summary>
    /// Goes the whole way of a player twice, from the lobby over the map and the fight back to the
    /// lobby. The second round shows that the first has left nothing behind that blocks the way.
    /// </summary>
    [Fact]
    public void Two_lamps_in_a_row_can_be_lit_with_the_mouse_alone()
    {
        // Server and client keep their own copies of the progress, and both have to be set. The
        // same holds for the level: the server adds 29 to the first level, the client is set to
        // 30.
        Server.db_worldmap.stageClearInfo.pClearIndex = Player.stageClearInfo.pClearIndex = 1;
        Server.db_player.AddLevel(29);
        Player.pcInfo.SetLevel(30);
        Game.Named();
        Guide(7);
        foreach (var lamp in (int[])[2, 3])
        {
            // In the second round the map may already be open, and the button is then not needed.
            if (!Ui.CurPanel<znUIWorldMap>()) Game.Press("BtnMission");
            Game.Await("UI_WorldMap");
            Game.Wait(1);
            // An empty name means a press at a bare position: here on the map, 100 units from the
            // middle of the screen.
            Game.Press("", Game.App.Screen.Size / 2 + new Vector2(0, -100));
            Game.Press("UIStagePopup/BtnEnter");
            Game.Wait(0.5);
            Game.Press("BtnBattleStart");
            Game.Await("UILoadingPanel");
            // A battle may open with a dialog, so either state shows that loading is over.
            Game.App.Run(() => znBattleScene.battle is { state: znBattleState.Play or znBattleState.Dialog }, 20);
            while (!Battle.isBattleActive)
            {
                // A dialog does not accept a press right after a line has appeared, so each round
                // waits first.
                Game.Wait(0.5);
                Game.Press("UIBattleDialog/Back");
            }
            Game.Wait(0.5);
            // The button is a switch. Pressing it in the second round, when auto battle is still
            // on, would turn it off.
            if (!Player.isAutoBattle) Game.Press("BtnAuto");
            Game.App.Run(() => Ui.CurPopup<znUIBattleReward>(), 120);
            // The result page ignores presses during its first second.
            Game.Wait(1);
            Game.Press("Step1");
            Game.Wait(2);
            Game.Press("BtnNext");
            Game.App.Run(() => Game.App.Scene.Name == "LobbyScene", 20);
            Game.Wait(2);
            // Only a battle that was won and recorded moves the clear step on to this lamp.
            Assert.Equal(lamp, Player.GetStageClearStep());
        }
        Assert.Equal([], Game.Lines);
    }

    [Fact]
    public void A_dummy_killed_on_the_training_ground_is_replaced()
    {
        Showcase.Show("TestScene");
        var dummy = znCharacterManager.Instance.GetCharacterAll(znCharacterType.Monster)[0];
        // Counted while the dummy still stands, so an equal count afterwards means that another
        // has taken its place.
        var count = znCharacterManager.Instance.characterList.Count;
        dummy.info.SendDead();
        Game.Wait(2.1);
        // Both parts are needed: the same count alone would also fit a dummy that was never
        // removed.
        Assert.Equal((count, false), (znCharacterManager.Instance.characterList.Count, znCharacterManager.Instance.characterList.Contains(dummy)));
    }

    [Theory]
    [InlineData(22, "Reedmere")]
    [InlineData(42, "Millmoor")]
    public void Foes_wear_the_skin_of_their_region(int lamp, string skin)
    {
        // The foes are dressed when the battle is built, so they can be examined as soon as Fight
        // returns.
        Fight(lamp);
        var foes = znCharacterManager.Instance.characterList.Where(actor => actor.info.data.teamType == znTeamType.Enemy).ToList();
        // Assert.All also passes for an empty list and for a mere name without a picture. The next
        // assertion closes both gaps: at least one foe must have a figure that really contains
        // this skin.
        Assert.All(foes, foe => Assert.Equal(skin, foe.figure.Skin));
        Assert.Contains(foes, foe => foe.figure.Data!.HasSkin(skin));
    }

    /// <summary>
    /// The button stays down for 5 seconds, which gives the arrow time to arrive at the pointer.
    /// </summary>
    [Fact]
    public void The_arrow_of_the_projectile_scene_follows_the_pointer()
    {
        znGlobalObject.LoadScene("BattleScene_Projectile");
        Game.Wait(0.1);
        var arrow = Game.App.Scene.Find("ProjectileObject")!;
        Game.App.Input.Move(new(940, 360));
        Game.App.Input.Press();
        Game.Wait(5);
        Game.App.Input.Release();
        // The pointer is 300 pixels to the right of x = 640, and 60 pixels make one unit of the
        // world, so the arrow has to end at X = 5.
        Assert.Equal(300 / 60f, arrow.WorldPosition.X, 0.1f);
        Assert.Equal([], Game.Lines);
    }

    [Fact]
    public void A_paused_battle_stands_still_and_can_be_left()
    {
        Fight(4);
        Game.Press("BtnExit");
        Game.Wait(0.5);
        // The state is the expected one, written out; the time is read now. After three seconds
        // both must still hold, so the clock of the battle has to stand still as well.
        var (state, time) = (znBattleState.Pause, Battle.uiBattle!.playTime.accTime);
        Game.Wait(3);
        Assert.Equal((state, time), (Battle.state, Battle.uiBattle.playTime.accTime));
        // The back key closes the menu and lets the battle run; pressed once more it opens the
        // menu again, from where the battle is left.
        Game.Back();
        Assert.Equal(znBattleState.Play, Battle.state);
        Game.Back();
        Game.Wait(0.5);
        Game.Press("BtnQuit");
        Game.Press("BTN_OK");
        // While the battle is being left, the back key does nothing.
        Game.Wait(0.3);
        Game.Back();
        // The battle must not resume behind the fading picture, and the popup stays where it was.
        Assert.Equal((znBattleState.Pause, true), (Battle.state, Ui.IsPopupShow()));
        Game.App.Run(() => Game.App.Scene.Name == "LobbyScene", 10);

        // Once a battle is decided there is nothing left to pause, and closing a menu could not let it run on.
        Fight(4);
        // The reason is set by hand, which puts the battle into its decided state without a fight.
        // After that neither the button nor the back key may open the menu.
        Player.battleInfo.reason = znBattleEndReason.Clear;
        Game.Press("BtnExit");
        Game.Back();
        Assert.False(Ui.IsPopupShow());
        Assert.Equal([], Game.Lines);
    }

    [Fact]
    public void Transition_scenes_lead_to_the_next_battle_or_back_to_the_lobby()
    {
        Fight(4);
        // The lamp is chosen before the scene is loaded, because the empty scene leads on to
        // whatever battle is set by then.
        Showcase.SetNextLamp(5);
        znSceneLoader.LoadEmptyScene();
        // The old battle is complete too and may still be there in the first frames. Only sector 5
        // shows that the new one has been loaded.
        Game.App.Run(() => znBattleScene.battle is { loadComplete: true } && Player.battleInfo.sector == 5, 20);
        Assert.Equal([], Game.Lines);
        znSceneLoader.LoadStoryScene();
        Game.App.Run(() => Game.Box.Length > 0, 10);
        Game.Press("BTN_OK");
        Game.App.Run(() => Game.App.Scene.Name == "LobbyScene", 10);
    }

    /// <summary>
    /// One battle is used for all orders of the mouse: a press on a portrait, steering the captain,
    /// and calling the wardens with the flag.
    /// </summary>
    [Fact]
    public void The_mouse_casts_skills_steers_the_captain_and_sends_the_wardens()
    {
        Fight(4);
        // Auto battle would cast and move by itself, and the test could not tell its doings from
        // those of the mouse.
        Game.Press("BtnAuto");
        Assert.False(Player.isAutoBattle);
        var warden = Battle.uiBattle!.leaderInfos.itemList[0];
        Game.App.Run(() => warden.character!.comSkill.isSkillReady, 60);
        Game.Press(warden.Node.Name);
        // The skill is no longer ready once it has been cast, so this is the proof that the press
        // arrived.
        Game.App.Run(() => !warden.character!.comSkill.isSkillReady, 5);

        // The line keeps its front, wherever the captain looks. A press that moves a little is still a press.
        var (captain, flag) = (Battle.pc!.character, Game.App.Scene.Find("BtnAllCall")!.WorldPosition);
        // Returns how far from the captain the first warden is sent along X. Compared for both
        // directions of his look, the two distances have to agree within one unit.
        float SendDistance(Vector3 look)
        {
            captain.RotationToTarget(look, true);
            Drag(new(flag.X, flag.Y), new(flag.X + 9, flag.Y));
            Assert.Equal("AIS_ForceMove", warden.character!.comAI.getCurrentState());
            // Reads the place from the order itself, so the test need not wait until the warden
            // has walked there.
            return warden.character!.comAI.aiValue!.GetValueFloat(znMetaKey.PosX) - captain.position.X;
        }
        Assert.Equal(SendDistance(Vector3.UnitX), SendDistance(-Vector3.UnitX), 1f);

        var from = captain.position.X;
        // The drag goes 150 pixels to the left and is held until the captain has moved half a unit
        // that way.
        Drag(new(400, 300), new(250, 300), () => captain.position.X < from - 0.5f);
        // Drag has released the button, so the pad must no longer believe that it is being pulled.
        Assert.False(znGamePad.instance!.isDrag);
        // However far he is led, he stays in the picture.
        var end = Game.App.Clock.RealNow + 8;
        Drag(new(400, 300), new(250, 300), () => Game.App.Clock.RealNow > end);
        // The viewport runs from 0 to 1 across the picture, so he has to stay at least 2 % away
        // from either side.
        Assert.InRange(znGameCamera.camera!.ToViewport(captain.position).X, 0.02f, 0.98f);

        // Wardens cannot stand outside the ground, so no order is given.
        Drag(new(flag.X, flag.Y), new(640, 700));
        Assert.NotEqual("AIS_ForceMove", warden.character!.comAI.getCurrentState());
        // Nor is one given when the pointer leaves the window during the drag.
        Drag(new(flag.X, flag.Y), new(300, 240), () =>
        {
            // The pointer leaves while the button is still down. Returning true ends the wait at
            // once, and Drag then releases outside the window.
            Game.App.Input.LeaveWindow();
            return true;
        });
        Assert.NotEqual("AIS_ForceMove", warden.character!.comAI.getCurrentState());
        // The same drag without leaving the window does give the order. The place itself was
        // therefore valid, and only the leaving prevented it before.
        Drag(new(flag.X, flag.Y), new(300, 240));
        Assert.Equal("AIS_ForceMove", warden.character!.comAI.getCurrentState());
        Assert.Equal([], Game.Lines);
    }

    /// <summary>
    /// The line is called to the outermost right and left. The end of the ground still counts as
    /// ground, and no warden may be left without an order there.
    /// </summary>
    [Theory]
    [InlineData(1)]
    [InlineData(-1)]
    public void Wardens_can_be_called_to_the_edge_of_the_field(int side)
    {
        Fight(12);
        var (captain, ground) = (Battle.pc!.character, znStageManager.Instance.comStage!.bound!);
        // Keeps the captain's height and depth and replaces only X, so nothing but the edge can be
        // a reason for refusal.
        var end = captain.position with { X = side > 0 ? ground.Max.X : ground.Min.X };
        // Gives the order directly instead of with the mouse, since the edge need not be in the
        // picture.
        Battle.BattleOrder(captain.info.key, captain.info.uid, znBattleOrderType.Call_All, new(side, 0, 0), end);
        Assert.All(Battle.uiBattle!.leaderInfos.itemList, warden => Assert.Equal("AIS_ForceMove", warden.character!.comAI.getCurrentState()));
    }

    /// <summary>The second skill has a cut-in.</summary>
    [Fact]
    public void Pressed_skills_are_cast_in_order_unless_the_wardens_are_called()
    {
        // Three skills for slots 0 to 2, which the buttons SkillButton1 to SkillButton3 cast. They
        // are granted by the server and equipped before the fight, because the captain gets his
        // skills when the battle is built.
        int[] keys = [2100001, 2100002, 2100004];
        Server.ProcessRewards([.. keys.Select(key => Reward(znRewardType.Skill, key))]);
        Player.pcInfo.param.skillEquipInfoList.ReplaceWith([.. keys.Select((key, i) => new znEquipSkillInfoParam { key = key, slotIndex = i })]);
        Fight(12);
        Game.Press("BtnAuto");
        var skills = keys.Select(key => Battle.pc!.character.comSkill.GetSkilByKey(key)!).ToList();
        // A skill that is still running would delay those pressed below and blur their order.
        Game.App.Run(() => !skills[0].owner.comSkill.isRunnigSkill);
        skills.ForEach(Charge);

        // The player steers again before the skill has taken effect.
        Game.Press("SkillButton1");
        // Steers until the cooldown has begun. The skill thus takes effect although the player
        // moved in between.
        Drag(new(400, 300), new(250, 300), () => skills[0].coolRate < 1);
        // The first skill is used again below and has to be ready for that.
        Charge(skills[0]);
        var cast = new List<znSkill>();
        // Pressed in an order that differs from that of the slots, so that the test can tell the
        // two apart.
        foreach (var button in (int[])[3, 1, 2]) Game.Press($"SkillButton{button}");
        // A pause does not cancel the skills that were pressed.
        Battle.BattleStop(true);
        Game.Wait(3);
        Battle.BattleStop(false);
        Game.App.Run(() =>
        {
            // A cooldown rate below 1 means that the skill has been cast. Each skill is noted
            // once, in the frame in which this is first seen, so the list keeps the order of
            // casting.
            cast.AddRange(skills.Where(skill => skill.coolRate < 1 && !cast.Contains(skill)));
            return cast.Count == 3;
        }, 4);
        // Buttons 3, 1 and 2 belong to the indices 2, 0 and 1.
        Assert.Equal([skills[2], skills[0], skills[1]], cast);

        var warden = Battle.uiBattle!.leaderInfos.itemList[0];
        var strike = warden.character!.comSkill.GetActiveSkill()!;
        Charge(strike);
        Game.Press(warden.Node.Name);
        // The call comes before the warden has begun to cast, and takes the pressed skill back.
        Game.Press("BtnAllCall");
        Game.Wait(1);
        // The skill is still fully charged after a second, so it was not cast.
        Assert.True(strike.coolRate >= 1);

        // Lets exactly the remaining cooldown pass for this one skill, without moving the battle
        // on.
        static void Charge(znSkill skill) => skill.Update(skill.remainCoolTime);
    }

    /// <summary>
    /// The entrance of a boss interrupts the fight, but not the hand of the player. The cases cover
    /// a drag begun before the entrance and during it, and a release while it is still playing.
    /// </summary>
    [Theory]
    [InlineData(true, true)]
    [InlineData(true, false)]
    [InlineData(false, true)]
    public void Steering_continues_through_a_boss_entrance_until_the_mouse_is_released(bool isHeld, bool isBeforeEntrance)
    {
        Fight(10);
        var (captain, entrance) = (Battle.pc!.character, Battle.Node.Get<znBattleBossSequencer>()!);
        if (!isBeforeEntrance) entrance.Play(captain);
        Game.App.Input.Move(new(400, 300));
        Game.App.Input.Press();
        // The press has to be seen at its starting point before the pointer moves on, or there
        // would be no distance to steer by.
        Game.App.Step();
        Game.App.Input.Move(new(250, 300));
        Game.Wait(0.2);
        if (isBeforeEntrance) entrance.Play(captain);
        Game.Wait(0.2);
        // Released during the entrance: the captain must not walk on afterwards as if the button
        // were still held.
        if (!isHeld) Game.App.Input.Release();
        Game.Wait(0.2);
        // Ends the entrance at once, so the test does not depend on its length.
        entrance.Clear();
        Game.Wait(0.2);
        Assert.Equal(isHeld, captain.IsState(znCharacterState.ControlMove));
    }

    /// <summary>
    /// Presses where the button would be and drags away, as a player might who has not yet noticed
    /// the entrance.
    /// </summary>
    [Fact]
    public void A_button_hidden_by_a_boss_entrance_sends_no_wardens()
    {
        Fight(10);
        Battle.Node.Get<znBattleBossSequencer>()!.Play(Battle.pc!.character);
        Game.App.Input.Move(Game.App.Scene.Find("BtnAllCall")!.WorldPosition.AsVector2());
        Game.App.Input.Press();
        Game.App.Step();
        Game.App.Input.Move(new(640, 250));
        Game.Wait(0.2);
        // The mouse is still down here on purpose, because the arrow of the order would be visible
        // only during the drag.
        Assert.Null(Game.App.Scene.Find("EFF_Move_Arrow"));
    }

    [Fact]
    public void A_tooltip_closes_on_release_even_if_a_boss_enters_meanwhile()
    {
        Fight(10);
        Game.App.Input.Move(Game.App.Scene.Find("BtnAllCall")!.WorldPosition.AsVector2());
        Game.App.Input.Press();
        // A button shows its tooltip when it is held, so the press must last a moment.
        Game.Wait(1);
        Assert.NotNull(Game.App.Scene.Find("UITooltip"));
        Battle.Node.Get<znBattleBossSequencer>()!.Play(Battle.pc!.character);
        // The entrance hides the button under the pointer. The release must still reach the
        // tooltip, or it would stay on the screen.
        Game.App.Input.Release();
        Game.Wait(0.2);
        Assert.Null(Game.App.Scene.Find("UITooltip"));
    }

    [Fact]
    public void The_portrait_of_a_warden_with_two_skills_casts_the_first()
    {
        Fight(12);
        Game.Press("BtnAuto");
        var portrait = Battle.uiBattle!.leaderInfos.itemList[1];
        // A skill that is running already would mix its cooldown with those examined below.
        Game.App.Run(() => !portrait.character!.comSkill.isRunnigSkill, 5);
        var skills = new List<znSkill>();
        // Fills the given list with the skills the portrait could cast, in their order.
        portrait.character!.comSkill.GetActiveSkill(skills);
        // Both are made ready, so that only the order of the list can decide which is cast.
        foreach (var skill in skills) skill.Update(skill.remainCoolTime);
        Game.Press(portrait.Node.Name);
        Game.App.Run(() => skills.Exists(skill => skill.coolRate < 1), 5);
        // The cooldown of the first has begun, the second is untouched.
        Assert.Equal([true, false], skills.ConvertAll(skill => skill.coolRate < 1));
    }

    /// <summary>
    /// Builds a dark place out of test data. The stage and its sector share one key, and the sector
    /// names the spawn prefab that is put together below.
    /// </summary>
    [Fact]
    public void Captain_and_wardens_carry_a_light_in_dark_places()
    {
        const int dark = 990;
        Game.With((znDataInfoType.Stage, new { Key = dark, Type = "Contents_Warden", RegionKey = 1, PlayTime = 90 }), (znDataInfoType.Sector, new
        {
            Key = dark, StageKey = dark, Index = 1, Attribute = "None", Reward = 1002, RewardCount = 1, Map_Prefab = "Milestone", Spawn_Prefab = "Spawn_Dark", CameraSize = 6,
        }));
        // Clones the places of the first map, so the loaded prefab itself stays as it is for
        // others. The parent is inactive, which keeps the copy out of the running scene.
        var places = Game.App.Assets.LoadNow<Node>("Spawn_1")!.Clone(new Node("templates") { Active = false });
        // The presence of this light is what marks the place as dark. It need not shine itself, so
        // it is inactive.
        new Node("PointLight", places) { Active = false }.Add<PointLight>();
        // Stored under the name that the sector gives as Spawn_Prefab. This has to happen before
        // the battle is loaded.
        Game.App.Assets.Put("Spawn_Dark", places);
        Assert.True(Showcase.PrepareBattle(dark, 1, 0));
        znSceneLoader.LoadBattleScene();
        Game.App.Run(() => znBattleScene.battle is { loadComplete: true }, 20);
        var captain = Battle.pc!.character;
        var wardens = znCharacterManager.Instance.GetCharacterAll(znCharacterType.WardenLeader);
        Assert.Equal(captain.info.data.charStat!.searchDistance, Light(captain));
        // Needed because Assert.All would also pass if no warden had come.
        Assert.NotEmpty(wardens);
        // The lights of the wardens have a radius of 5 whoever carries them, while the captain's
        // follows his search distance.
        Assert.All(wardens, warden => Assert.True(Light(warden) == 5 && warden.figure.Color != captain.figure.Color));

        // Expects exactly one light on the actor and fails otherwise. A light that is switched off
        // counts as radius 0.
        static float Light(znCharacter actor) => Assert.Single(actor.Node.GetAll<PointLight>()) is { ActiveInTree: true } light ? light.OuterRadius : 0;
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Each_page_of_the_result_ignores_presses_in_its_first_second(bool isWon)
    {
        Fight(4);
        // The comparison reads from left to right: (team is enemy) == isWon. With true the foes
        // fall, with false all the others. The list is copied, because deaths may change it.
        foreach (var actor in znCharacterManager.Instance.characterList.Where(actor => actor.info.data.teamType == znTeamType.Enemy == isWon).ToList()) actor.info.SelfDead();
        Game.App.Run(() => Ui.CurPopup<znUIBattleReward>() || Ui.CurPopup<znUIBattleDefeat>(), 20);
        var result = Ui.CurPopup<znUIPopup>()!.Node;
        // Two pages follow each other, and each begins its own second when it appears.
        foreach (var buttonName in (ReadOnlySpan<string>)["Step1", "BtnExit"])
        {
            var button = result.Find(buttonName)!;
            Game.Wait(0.8);
            Game.Press($"{result.Name}/{buttonName}");
            // An accepted press would have hidden the first page or begun the fade to the lobby,
            // so neither may have happened yet.
            Assert.True(button.ActiveInTree && !Ui.IsFade());
            // Together with the 0.8 seconds from above, one second has now passed and the same
            // press has to work.
            Game.Wait(0.2);
            Game.Press($"{result.Name}/{buttonName}");
        }
        Game.App.Run(() => znGlobalObject.curScene is znLobbyScene, 20);
    }

    /// <summary>
    /// The three cases begin in different kinds of battle. The last value names the panel that has
    /// to lie beneath the deck panel, as if the player had come from there.
    /// </summary>
    [Theory]
    [InlineData(101, 5, 0, "UI_WorldMap")]
    [InlineData(201, 1, 1, "UIL_ContentsInfoPanel")]
    [InlineData(302, 1, 2, "UIRankingBastionMasterPanel")]
    public void A_defeat_leads_to_the_line_and_from_there_into_the_same_battle(int stage, int sector, int param, string before)
    {
        // The player needs the guide far advanced, no offers in the way, the price of the entry
        // and the first dialogue already seen. Otherwise something else would open instead of the
        // battle.
        Guide(60);
        TestGame.EndOffers();
        Give(znE_GOODS_TYPE.Stamina_Gold, 1);
        znContentsFirstDialogueDonePacket.Request(znE_CONTENTS_TYPE.Gold, 1);
        Assert.True(Showcase.Fight(stage, sector, param));
        Battle.pc!.character.info.SelfDead();
        Game.App.Run(() => Ui.CurPopup<znUIBattleDefeat>(), 20);
        // The page ignores its first second, and so does the next one.
        Game.Wait(1.1);
        Game.Press("UIBattleDefeat/Step1");
        Game.Wait(1.1);
        // Finds the entry by the text that the player reads, since several entries look alike by
        // name.
        var way = Game.App.Scene.Find("UIBattleDefeat")!.GetAll<Text>().Single(text => text.Value == znGameText.GetText("GT_DefeatGuide_Next")).Node;
        // Takes the middle of its rectangle and converts it to a position on the screen, then
        // presses there and not by name.
        Game.Press("", Vector2.Transform(way.Rect!.Local.Center, way.Flat));
        Game.App.Run(() => Ui.CurPanel<znUIBattleDeckPanel>(), 20);
        Game.Wait(1);
        Assert.Equal(before, Ui.CurPanel<znUIPanel>()!.parent!.Node.Name);
        Game.Press("BtnBattleStart");
        Game.App.Run(() => znBattleScene.battle is { state: znBattleState.Play or znBattleState.Dialog }, 20);
        // The same stage, sector and parameter prove that it is the same battle. The reason must
        // be None again, or the new battle would count as decided.
        Assert.Equal((stage, sector, param, znBattleEndReason.None),
            (Player.battleInfo.GetStageKey(), Player.battleInfo.sector, Player.battleInfo.param, Player.battleInfo.reason));
        Assert.Equal([], Game.Lines);
    }

    [Fact]
    public void Auto_start_of_the_next_battle_can_still_be_stopped_after_a_win()
    {
        Guide(20);
        // Set before the fight, so the next battle is due to start by itself after the win.
        Player.isAutoBattleStart = true;
        Fight(4);
        // Pressed during the battle. The question that it raises is still open when the battle has
        // been won.
        Game.Press("AutoBattleStart");
        foreach (var foe in znCharacterManager.Instance.characterList.Where(actor => actor.info.data.teamType == znTeamType.Enemy).ToList()) foe.info.SelfDead();
        Game.App.Run(() => Ui.CurPopup<znUIBattleReward>(), 20);
        // Longer than the countdown to the next battle, which must not run out while the question
        // is unanswered.
        Game.Wait(9);
        Assert.Equal(znGameText.GetText("GT_Stop_AutoBattleStart_Popup"), Game.Box);
        Game.Press("BTN_OK");
        Game.Wait(9);
        // Nothing has moved on: still lamp 4, the auto start is off, and the reward is still
        // shown.
        Assert.Equal((4, false, true), (Player.battleInfo.sector, Player.isAutoBattleStart, (bool)Ui.CurPopup<znUIBattleReward>()));
    }

    /// <summary>
    /// Follows the auto start from a win into the next battle and then to its end through a defeat.
    /// </summary>
    [Fact]
    public void Auto_start_of_the_next_battle_continues_until_one_is_lost()
    {
        Guide(20);
        Fight(4);
        Player.isAutoBattleStart = true;
        foreach (var foe in znCharacterManager.Instance.characterList.Where(actor => actor.info.data.teamType == znTeamType.Enemy).ToList()) foe.info.SelfDead();
        Game.App.Run(() => Ui.CurPopup<znUIBattleReward>(), 20);
        Game.Wait(2);
        // Waits for the text of the last moment of the countdown, which is the most delicate time
        // to open another popup.
        Game.App.Run(() => Game.TextOf("TextAutoBattle") == znGameText.GetText("GT_AutoBattleStartTime", 0), 20);
        // The next battle does not begin while the player reads the numbers, not even in the last second.
        Game.Press("Step2/BtnDamageInfo");
        Game.Wait(9);
        Assert.Equal((4, true), (Player.battleInfo.sector, (bool)Ui.CurPopup<znUIBattleDamageInfoPopup>()));
        Game.Back();
        // With the numbers closed, the countdown goes on and leads to the next lamp without a
        // further press.
        Game.App.Run(() => Player.battleInfo.sector == 5 && znBattleScene.battle is { isBattleActive: true }, 30);

        // Boletta is owned now but not in the line. This makes her the warden whom the advice
        // below has in mind.
        Give(znRewardType.Leader, Boletta, 1);
        // The captain is alone: there are no wardens who could cast by themselves.
        Player.isAutoBattle = false;
        // Keeps entry 0, the captain, and takes the rest of the line out.
        Battle.deckInfo.RemoveRange(1, Battle.deckInfo.Count - 1);
        Battle.pc!.character.info.SelfDead();
        Game.App.Run(() => Ui.CurPopup<znUIBattleDefeat>(), 20);
        Game.Wait(0.5);
        Assert.Equal((znGameText.GetText("GT_AutoBattleStartStop_Defeat"), false), (Game.Box, Player.isAutoBattleStart));
        // The others may still stand, and a warden who is strong against water has stayed at home.
        Assert.Equal($"{znGameText.GetText("GT_Battle_Defeat_AllDead")}\n{znGameText.GetText("GT_Battle_Defeat_Line", znGameText.GetText("GT_Attr_Nature"))}",
            Game.TextOf("UIBattleDefeat/Advice"));
        Assert.Equal([], Game.Lines);
    }

    /// <summary>
    /// The counterpart to the advice in the test above: here a warden of the right attribute is
    /// already in the line for the next try.
    /// </summary>
    [Fact]
    public void The_defeat_popup_does_not_repeat_advice_that_was_followed()
    {
        Fight(5);
        // Owning all wardens with Nature is not enough to silence the advice; what counts is the
        // line that is set below.
        foreach (var warden in All<znDataInfoCharacter>().Where(row => row is { characterType: znCharacterType.WardenLeader, attribute: znAttributeType.Nature }))
            Give(znRewardType.Leader, warden._key, 1);
        var preset = Player.battleInfo.battleDeckIndex;
        // The preset is emptied first and then holds Boletta at index 1. The battle that is
        // running keeps its own line, so the advice must look at the preset and not at those who
        // fought.
        znBattleDeckClearPacket.Request(preset);
        znDeckSetLeaderPacket.Request(preset, [new() { index = 1, key = Boletta, uid = Player.GetCharacterInfo(Boletta)!.uid }]);
        Assert.NotNull(Player.GetBattleDeckInfo()!.GetLeader(Boletta));
        Battle.pc!.character.info.SelfDead();
        Game.App.Run(() => Ui.CurPopup<znUIBattleDefeat>(), 20);
        Game.Wait(0.5);
        // Only the first line remains; the one about the attribute is gone.
        Assert.Equal(znGameText.GetText("GT_Battle_Defeat_AllDead"), Game.TextOf("UIBattleDefeat/Advice"));
    }

    [Fact]
    public void The_boss_bar_passes_to_the_second_boss_when_the_first_falls()
    {
        Fight(75);
        var bosses = znCharacterManager.Instance.characterList.Where(actor => actor.info.data.characterType == znCharacterType.Boss).ToList();
        // Makes sure that lamp 75 really has two bosses, because the test says nothing with fewer.
        Assert.Equal(2, bosses.Count);
        var bar = Ui.CurPanel<znUIBattle>()!.contentsUI!.Node.Find("HPBar")!.Get<Bar>()!;
        bosses[0].info.SelfDead();
        Game.Wait(1);
        // The fight goes on meanwhile, so the bar may lag a little behind the health of the second
        // boss.
        Assert.Equal(bosses[1].info.hpRate, bar.Value, 0.2f);
    }

    [Fact]
    public void The_title_plate_of_a_battle_grows_with_its_text()
    {
        Fight(22);
        var names = Game.App.Scene.Find("StageInfo")!.Get<znUIBattleStageInfo>()!;
        Assert.True(WidthFor("The Road") < WidthFor("The Road Behind the Old Mill"));

        float WidthFor(string title)
        {
            // Sets the text and reads the width at once, without a step between, so the plate has
            // to be resized within the call.
            names.SetTitle(title);
            return names.Node.Parent!.Rect!.Size.X;
        }
    }

    [Fact]
    public void The_captain_and_his_effects_are_drawn_in_front_of_the_wardens()
    {
        Fight(4);
        var (captain, warden) = (Battle.pc!.character, Battle.uiBattle!.leaderInfos.itemList[0].character!);
        // Stopped actors keep their places, so the order of drawing cannot change by a movement.
        znCharacterManager.Instance.AllStop(true);
        // Neither has moved aside for the other yet.
        warden.position = captain.position - new Vector3(0, 0.3f, 0);
        Game.App.Step();
        var slash = znEffectManager.Instance.ProcessAttachEffect(captain, znEffectManager.Instance.GetData("Slash"), isCenter: false)!;
        // A greater DrawOrder is in front. The warden is 0.3 units lower, at nearly the same
        // place, and still must not cover the captain or the effect attached to him.
        Assert.True(warden.Node.DrawOrder < captain.Node.DrawOrder && captain.Node.DrawOrder < slash.Node.DrawOrder);
    }

    [Fact]
    public void The_chosen_battle_speed_is_saved()
    {
        Fight(4);
        var isDouble = Player.isSpeedX2;
        Game.Press("BtnSpeedX2");
        Assert.Equal(!isDouble, Player.isSpeedX2);
        // The next start reads it from the device.
        Player.isSpeedX2 = isDouble;
        Player.ConfigData(znConfigType.SpeedX2, false, false);
        Assert.Equal(!isDouble, Player.isSpeedX2);
    }

    /// <summary>
    /// Actors have a position, by which they fight, and a seenPosition, at which they are drawn.
    /// The test puts a whole line on one spot and watches how the drawn places part.
    /// </summary>
    [Fact]
    public void Actors_on_the_same_spot_are_drawn_side_by_side_below_their_health_bars()
    {
        Fight(4);
        var (line, place) = (Battle.deckInfo.ConvertAll(entry => entry.leader), Battle.pc!.character.position);
        znCharacterManager.Instance.AllStop(true);
        foreach (var one in line) one.position = place;
        // The fighters move aside gradually, so they need time before they are measured.
        Game.Wait(2);
        var seen = line.ConvertAll(one => one.seenPosition);
        Assert.All(line, one =>
        {
            // Nobody is drawn more than 1.5 units from where he really stands; the small rest
            // allows for rounding.
            Assert.InRange(Vector3.Distance(one.position, one.seenPosition), 0, 1.501f);
            Assert.InRange(one.seenPosition.Y, -3.75f, -1.05f);
            // Each pair has to be more than 0.8 units apart, or the figures would hide one
            // another.
            Assert.All(line, other => Assert.True(one == other || Vector3.Distance(one.seenPosition, other.seenPosition) > 0.8f));
            var head = znGameCamera.camera!.ToScreen(one.HeadPosition);
            // The bar follows the drawn figure and not the true position: on the screen it may be
            // at most one pixel away from the head.
            Assert.Equal(0, Vector2.Distance(head, one.comActor!.hpBar!.Node.Find("Info")!.WorldPosition.AsVector2()), 1);
        });
        // After that no fighter moves aside any more.
        Game.Wait(1);
        // Exact equality: the places are settled, and no figure trembles to and fro.
        Assert.Equal(seen, line.ConvertAll(one => one.seenPosition));

        // The picture shows a part of the field, and an archer may stand at its edge.
        foreach (var one in line) one.position = place with { X = 8 };
        Game.Wait(2);
        // The left edge of the picture in world units, taken once the camera has followed the
        // captain to x = 8.
        var left = znGameCamera.camera!.ToWorld(Vector2.Zero).X;
        line[^1].position = place with { X = left };
        Game.Wait(2);
        // The camera must not turn towards the archer, since the edge would then have moved and
        // the next check would mean nothing.
        Assert.Equal(left, znGameCamera.camera.ToWorld(Vector2.Zero).X, 0.1f);
        // He is drawn between one and two units inside the edge, so that his whole figure can be
        // seen.
        Assert.InRange(line[^1].seenPosition.X, left + 1, left + 2);
    }

    [Fact]
    public void A_buff_name_is_shown_only_once_for_a_group_of_actors()
    {
        Player.ConfigData(znConfigType.SpeedX2, true, false);
        Fight(4);
        Game.Wait(0.3);
        znCharacterManager.Instance.AllStop(true);
        var (line, foe) = (Battle.deckInfo.ConvertAll(entry => entry.leader), znCharacterManager.Instance.GetCharacter(Marauder)!);
        // The whole line and the foe get the same name in the same moment. Two words are expected,
        // one for the line and one for the foe.
        foreach (var actor in line.Append(foe)) ShowBuffName(actor, "Braced");
        Game.Wait(0.1);
        var words = BuffNames();
        Assert.Equal(2, words.Count);
        var heads = line.ConvertAll(one => znGameCamera.camera!.ToScreen(one.HeadPosition));
        // A larger Y is higher on the screen here. The word of the group hangs above the highest
        // head and in the middle between the outermost ones, with a tolerance of one pixel.
        Assert.Contains(words, word => word.Node.WorldPosition.Y > heads.Max(head => head.Y)
            && Math.Abs(word.Node.WorldPosition.X - (heads.Min(head => head.X) + heads.Max(head => head.X)) / 2) < 1);

        // There is no room for a second name above him, so it appears beside the first.
        Game.Wait(1);
        foe.position += new Vector3(0, 4, 0);
        ShowBuffName(foe, "Braced");
        ShowBuffName(foe, "Faster");
        Game.Wait(0.1);
        words = BuffNames();
        var apart = words[1].Node.WorldPosition - words[0].Node.WorldPosition;
        Assert.Equal((2, 0), (words.Count, apart.Y));
        // At the same height they must be further apart than the width of the text, or they would
        // overlap.
        Assert.True(Math.Abs(apart.X) > words[0].Node.Find("Damage")!.Get<Text>()!.Measure(0).X);
    }

    [Fact]
    public void The_health_bar_shows_stored_overheal()
    {
        Fight(4);
        znCharacterManager.Instance.AllStop(true);
        var captain = Battle.pc!.character;
        var overHeal = captain.comActor!.hpBar!.Node.Find("OverHealHp")!.Get<Image>()!;
        // Allows the captain to store overheal up to half of his health, but nothing is stored
        // yet, so the strip must stay hidden.
        captain.info.InitOverHeal(0.5f);
        Game.Wait(0.1);
        Assert.False(overHeal.Enabled);
        // A fifth of his full health is below that limit, is stored whole and fills 0.2 of the
        // bar.
        captain.info.AddOverHeal(captain.info.GetStat(znE_STAT.HP) / 5, 0.5f);
        Game.Wait(0.1);
        Assert.Equal((true, 0.2f), (overHeal.Enabled, overHeal.Amount));
    }

    /// <summary>
    /// Both ends are reached without a step between them. The first one counts, and the second must
    /// not overwrite it.
    /// </summary>
    [Theory]
    [InlineData(true, znBattleEndReason.AllDead)]
    [InlineData(false, znBattleEndReason.Clear)]
    public void The_first_death_decides_if_captain_and_last_boss_fall_in_the_same_frame(bool isCaptainFirst, znBattleEndReason reason)
    {
        Fight(10);
        var captain = Battle.pc!.character;
        var fallen = new List<znCharacter>();
        znCharacter[] foes = [.. znCharacterManager.Instance.characterList.Where(actor => actor.info.data.teamType == znTeamType.Enemy)];
        // Adds to the handlers instead of replacing them, because the battle learns of the deaths
        // through the same callback.
        foreach (var actor in foes.Append(captain)) actor.cbDead += fallen.Add;
        // The only difference between the two cases is whether the captain stands at the front or
        // at the end of this row.
        foreach (var actor in isCaptainFirst ? foes.Prepend(captain) : foes.Append(captain)) actor.info.SelfDead();
        Game.App.Run(() => Battle.uiDialog || Ui.CurPopup<znUIBattleDefeat>(), 20);
        // After a boss there is a line of dialog.
        if (Battle.uiDialog) Battle.uiDialog.Doen();
        Game.Wait(5);
        // Client and server have to agree on the reason, and the reward may appear only after a
        // win.
        Assert.Equal((reason, reason, reason == znBattleEndReason.Clear), (Player.battleInfo.reason, Server.db_battle.battleInfo.reason, (bool)Ui.CurPopup<znUIBattleReward>()));
        // Nobody is reported dead twice, even though the battle ends in the middle of the deaths.
        Assert.Equal(fallen.Count, fallen.Distinct().Count());
        Assert.Equal([], Game.Lines);
    }

    /// <summary>
    /// Building the battle fails here. The player must get a message and a way back, and not be
    /// left with a scene that never begins.
    /// </summary>
    [Fact]
    public void A_battle_with_a_foe_that_cannot_be_placed_leads_back_to_the_lobby()
    {
        Game.Named();
        Showcase.SetNextLamp(2);
        // The battle is prepared by hand, because the list of foes has to be changed between the
        // answer of the server and the building of the scene.
        Player.battleInfo.SetData(otherData.battleStageKey, 0, 2, 0);
        znBattleStartPacket.Request();
        // One foe more than the map provides for, so there is no place for it.
        Player.stageMobInfo.mobList.Add(new() { key = Marauder, uid = 1 });
        Game.App.Run(() => Ui.IsMessageBox(), 20);
        Assert.Equal("BattleScene", Game.App.Scene.Name);
        // There is only one button, and the text mentions no other.
        Assert.Null(Game.App.Scene.Find("BTN_Cancel"));
        Assert.DoesNotContain(znGameText.GetText("GT_Cancel"), Game.Box);
        Game.Press("BTN_OK");
        // Waits for the lobby panel and not only for the scene, so that a message that came up
        // again would be seen.
        Game.App.Run(() => Game.App.Scene.Name == "LobbyScene" && Ui.CurPanel<znUILobby>(), 10);
        Assert.False(Ui.IsMessageBox());
    }

    [Fact]
    public void Battle_records_count_damage_and_healing_until_the_battle_ends()
    {
        Fight(4);
        var records = Battle.damageRecordManager;
        // Fight has already let half a second pass, in which blows may have been recorded.
        records.Clear();
        var (captain, foe) = (Battle.pc!.character, znCharacterManager.Instance.characterList.First(actor => actor.info.data.teamType == znTeamType.Enemy));
        // Three kinds of entry: 70 dealt by the captain, 30 healed, 20 dealt to him. They must
        // land in three different sums.
        records.AddRecord(new() { damage = 70 }, captain, foe.info);
        records.AddRecord(new() { damage = -30 }, captain, captain.info);
        records.AddRecord(new() { damage = 20 }, foe, captain.info);
        var shielded = new znDamageInfo { damage = 500 };
        // Damage marked as taken by a shield does not count: the attack stays at 70 and does not
        // become 570.
        shielded.attr.SetAttr(znDamageAttr.Shield);
        records.AddRecord(shielded, captain, foe.info);
        var sum = records.GetTotalRecord();
        Assert.Equal((70, 20, 30, captain.info.key), (sum.attackRecord, sum.defenceRecord, sum.healRecord, Battle.GetBattleBestDamageCharacterKey(false)));
        // Nobody to choose from gives key 0 and no exception.
        Assert.Equal(0, records.GetBattleBestDamageCharacterKey([]));
        // An arrow can outlive its archer: the light then stays on the last attacker who was seen.
        foreach (var striker in (ulong[])[captain.info.uid, 7]) foe.ShowDamage(new() { damage = 1, ownerUID = striker });
        Assert.Equal(captain, Battle.show!.Striker);

        // Damage after the end of the battle no longer counts.
        var dealt = records.GetTotalRecord().attackTotal;
        Battle.BattleEnd(znBattleEndReason.AllDead);
        // The blow is still shown, for instance from an arrow in flight, but the sum must stay as
        // it was.
        foe.ShowDamage(new() { damage = 50, ownerUID = captain.info.uid });
        Assert.Equal(dealt, records.GetTotalRecord().attackTotal);
    }

    [Fact]
    public void Dialogs_advance_by_click_and_during_auto_start_by_themselves()
    {
        Fight(10);
        // Goes on counting over all dialogs of the test, so the expected values are running
        // totals: 1, 2 and 3.
        var ended = 0;
        znUIBattleDialog OpenDialog()
        {
            var dialog = znAddressables.LoadPrefab("UIBattleDialog", Ui.GetNode(znUINode.Tutorial))!.Get<znUIBattleDialog>()!;
            dialog.SetData([101, 102], () => ended++, znDataInfoType.Dialog);
            // A press right after the dialogue has opened was meant for the fight, and does not count.
            Game.Press("Back", new(640, 400));
            // After this second the dialog accepts presses. The time counts for the dialog that
            // advances by itself, too.
            Game.Wait(1);
            return dialog;
        }
        OpenDialog();
        Assert.Equal(znGameText.GetText("GT_Dialog_101"), Game.TextOf("TalkText"));
        Game.Press("Back", new(640, 400));
        Assert.Equal((znGameText.GetText("GT_Dialog_102"), 0), (Game.TextOf("TalkText"), ended));
        Game.Press("Back", new(640, 400));
        Assert.Equal(0, ended);
        Game.Wait(1);
        Game.Press("Back", new(640, 400));
        Assert.Equal(1, ended);
        OpenDialog();
        // The space bar does the same as a click on the dialog.
        Game.App.Input.PressKey(Microsoft.Xna.Framework.Input.Keys.Space);
        Game.Wait(0.1);
        Assert.Equal(znGameText.GetText("GT_Dialog_102"), Game.TextOf("TalkText"));
        // Skips what is left of the dialog and still calls the end, once.
        Game.Press("BtnSkip");
        Assert.Equal(2, ended);

        Player.isAutoBattleStart = true;
        var dialog = OpenDialog();
        // With the second inside OpenDialog the dialog has now been visible for 8 seconds and must
        // not have ended yet.
        Game.Wait(7);
        // The pause hides it; afterwards it goes on.
        dialog.SetActive(false);
        Game.Wait(5);
        dialog.SetActive(true);
        // The 5 hidden seconds must not be made up for in the moment when the dialog reappears.
        Assert.Equal(2, ended);
        Game.Wait(6);
        Assert.Equal(3, ended);
        Assert.Equal([], Game.Lines);
    }

    /// <summary>
    /// Normally the fallen are cleared away. While the dialog after the battle is running, they
    /// must still lie there.
    /// </summary>
    [Fact]
    public void The_last_words_are_spoken_over_the_fallen()
    {
        Fight(121);
        var foes = znCharacterManager.Instance.characterList.FindAll(actor => actor.info.data.teamType == znTeamType.Enemy);
        foes.ForEach(foe => foe.info.SendDead());
        Game.App.Run(() => Battle.state == znBattleState.Dialog, 20);
        // The death animation has reached its end and is held there, and the figure has not begun
        // to dissolve.
        Assert.All(foes, foe => Assert.Equal(("death", 1f, 0f), (foe.animator.State, foe.animator.Progress, foe.figure.Look.Dissolve)));
        Game.Wait(1);
        Game.Press("BtnSkip");
        Game.App.Run(() => Ui.CurPopup<znUIBattleReward>(), 20);
        // With the dialog over, the fallen leave the list after all.
        Assert.DoesNotContain(znCharacterManager.Instance.characterList, foe => foe.isDead);
        Assert.Equal([], Game.Lines);
    }

    /// <summary>
    /// The seed makes the sequence of actions repeatable, so a failure can be looked into by
    /// running the same case again.
    /// </summary>
    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    public void A_battle_still_ends_after_random_clicks_drags_pauses_and_resizes(int seed)
    {
        Fight(6);
        var random = new Random(seed);
        Vector2 Spot() => new Vector2(random.NextSingle(), random.NextSingle()) * Game.App.Screen.Size;
        // Plays for up to 60 seconds of real time on the game clock, or until the battle is
        // decided by itself.
        for (var end = Game.App.Clock.RealNow + 60; Game.App.Clock.RealNow < end && !Battle.isBattleComplete;)
        {
            // Yes would leave the battle.
            if (Ui.IsMessageBox() || random.Next(40) == 0) Game.Back();
            else if (random.Next(60) == 0)
            {
                Game.App.Pause(true);
                Game.App.Step();
                Game.App.Pause(false);
            }
            else if (random.Next(60) == 0) Game.App.Screen.Resize(random.Next(300, 2400), random.Next(300, 1200));
            else Drag(Spot(), random.Next(2) == 0 ? Spot() : Game.App.Input.Position);
        }
        // The random actions may have left a menu open, which would hold the battle for good. A
        // few steps back close it; the limit of 9 keeps this from running on if a popup does not
        // close.
        for (var i = 0; i < 9 && Ui.IsPopupShow() && !Battle.isBattleComplete; i++) Game.Back();
        // After all the disturbance the battle only has to reach some end, a win or a defeat.
        Game.App.Run(() => Ui.CurPopup<znUIBattleReward>() || Ui.CurPopup<znUIBattleDefeat>(), 240);
        Assert.Equal([], Game.Lines);
    }

    /// <summary>Shows the name of a buff above an actor.</summary>
    static void ShowBuffName(znCharacter actor, string name)
    {
        // Goes the way of a real buff: a report without damage, marked as BuffText, given to the
        // callback of the actor. The actor must therefore already belong to a battle that listens
        // to it.
        var state = new znDamageInfo { buffName = name };
        state.attr.SetAttr(znDamageAttr.BuffText);
        actor.cbDamage!(actor, state);
    }

    /// <summary>
    /// Words that have faded out can still be in the tree but are inactive, so only the visible
    /// ones are counted.
    /// </summary>
    static List<znDamageUI> BuffNames() => [.. Ui.GetNode(znUINode.GameInstance3).GetAll<znDamageUI>().Where(word => word.ActiveInTree)];

    /// <summary>
    /// Starts the lamp of the main stage directly, without map or deck panel, and fails at once if
    /// that is not possible. The lamp becomes the sector of the battle info. The half second lets
    /// the scene settle before the first press.
    /// </summary>
    void Fight(int lamp)
    {
        Assert.True(Showcase.Fight(otherData.battleStageKey, lamp));
        Game.Wait(0.5);
    }

    /// <summary>
    /// Leads the mouse through a whole drag. Each step lets the game see one phase: the press at
    /// the start, the pointer at its goal and the release. Without the step after the press, the
    /// game would know only the last position and see no drag. With a condition, the button stays
    /// down until it holds, for up to 10 seconds.
    /// </summary>
    void Drag(Vector2 from, Vector2 to, Func<bool>? until = null)
    {
        Game.App.Input.Move(from);
        Game.App.Input.Press();
        Game.App.Step();
        Game.App.Input.Move(to);
        if (until is null) Game.App.Step();
        else Game.App.Run(until, 10);
        Game.App.Input.Release();
        Game.App.Step();
    }
}
