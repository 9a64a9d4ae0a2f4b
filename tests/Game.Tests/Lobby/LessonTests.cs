/*
 * Plays the tutorials with a scripted player and checks which buttons they point at and what ends,
 * interrupts or restarts them. Begin brings the player to a guide quest with what he would own by
 * then. Its isTaught flag decides whether the lesson of that quest starts by itself in the lobby
 * or counts as done, which leaves room to run another one by hand. Pupil then takes over: Step
 * goes one step and notes the pressed button in the given list, and Follow goes on to the end and
 * returns the names joined by spaces.
 */
namespace Wardens.Game.Tests;

/// <summary>All tutorials, with a player who follows them and with one who does not.</summary>
public sealed class LessonTests : GameTest
{
    /// <summary>A quest to use an item from the bag. The guide itself has none.</summary>
    const int BagQuest = 900, TollPurse = 350001;

    /// <summary>
    /// A weapon that Begin gives to players past quest 9 and has them wear.
    /// </summary>
    const int TollBlade = 301021;

    /// <summary>Asks for gear to be forged, and so begins with crates.</summary>
    const int ForgeQuest = 27;

    /// <summary>Things that a player collects over time from the road, dungeons and letters.</summary>
    static readonly (znRewardType Type, int Key)[] Found =
    [
        (znRewardType.SpecialWeapon, 310001), (znRewardType.SpecialWeapon, 310001),
        (znRewardType.Leader, 10210011), (znRewardType.Leader, 10210005), (znRewardType.InventoryUse, TollPurse),
    ];

    /// <summary>
    /// Feast sets the days for the game of each test here. A test that starts a second game has to
    /// pass it again.
    /// </summary>
    public LessonTests() : base(Feast)
    {
    }

    static znTutorialManager Lessons => znTutorialManager.Instance;

    /// <summary>First the lessons of guide quests, then the others.</summary>
    [Theory]
    [InlineData(2, "GachaCharacter", "BtnShop BtnGachaBatch BtnGachaStart BtnExit")]
    [InlineData(3, "InsertDeck", "BtnWarden BtnDeck UILeaderDeckGridItem1 BtnInsert UILeaderDeckGridItem1 BtnInsert")]
    [InlineData(4, "MainLevelup", "")]
    [InlineData(5, "LeaderLevelup", "BtnWarden UILeaderGridItem BtnLevelup")]
    [InlineData(6, "TimeReward", "BtnOffline BtnGetOfflineReward")]
    [InlineData(7, "InsertDeck", "BtnWarden BtnDeck UILeaderDeckGridItem1 BtnInsert UILeaderDeckGridItem1 BtnInsert")]
    [InlineData(8, "GachaEquipment", "BtnShop EquipmentGacha BtnGachaBatch BtnGachaStart BtnExit")]
    [InlineData(9, "EquipItem", "BtnCharacter BtnItem ItemInfoCard0 BtnEquip BtnClose")]
    [InlineData(10, "InsertDeck", "BtnWarden BtnDeck UILeaderDeckGridItem2 BtnInsert UILeaderDeckGridItem1 BtnInsert")]
    [InlineData(11, "EquipSkill", "BtnCharacter BtnSkill SkillGridItem0 BtnEquip SkillGridItem1 BtnEquip")]
    [InlineData(12, "LeaderLevelup", "BtnWarden UILeaderGridItem BtnLevelup")]
    [InlineData(14, "Gradeup", "BtnWarden UILeaderGridItem BtnGradeUpTap BtnGradeUp")]
    [InlineData(18, "MainEquipmentLevelUp", "BtnCharacter BtnItem ItemInfoCard4 BtnLevelup BtnClose BtnExit")]
    [InlineData(21, "LeaderLevelup", "BtnWarden UILeaderGridItem BtnLevelup")]
    [InlineData(23, "AccountBuff", "UIAccountBuffInfo BtnActive")]
    [InlineData(25, "StartRequest", "BtnMenu BtnRequestBoard BtnRequestStaffing")]
    [InlineData(27, "GachaEquipment", "BtnShop EquipmentGacha BtnGachaBatch BtnGachaStart BtnExit")]
    [InlineData(33, "DungeonRune", "BtnDungeon BtnEnter BtnEnter")]
    [InlineData(34, "RuneEquip", "BtnWarden UILeaderGridItem BtnRune RuneInfoItem0 BtnEquip BtnExit BtnRune")]
    [InlineData(38, "LeaderEquipSpecialWeapon", "BtnWarden UILeaderGridItem BtnSpecialWeapon SpecialWeaponGridItem10 BtnEquip")]
    [InlineData(40, "Collection", "BtnMenu BtnCollection BtnAll")]
    [InlineData(45, "LeaderPotential", "BtnWarden UILeaderGridItem BtnPotential")]
    [InlineData(47, "Relation", "BtnRelation BtnActive")]
    [InlineData(3, "StartBattle", "BtnMission WorldMapStageItem BtnEnter BtnBattleStart")]
    [InlineData(3, "EquipLeader", "BtnMission WorldMapStageItem BtnEnter UILeaderDeckGridItem0 BtnInsert BtnBattleStart")]
    [InlineData(8, "GachaLeader", "")]
    [InlineData(8, "Talk", "")]
    [InlineData(9, "MainEquipmentEquip", "BtnCharacter BtnItem ItemInfoCard0 BtnEquip BtnExit")]
    [InlineData(11, "MainSkill", "BtnCharacter BtnSkill SkillGridItem1 BtnEquip")]
    [InlineData(14, "LeaderGradeUp", "BtnWarden UILeaderGridItem BtnGradeUpTap BtnGradeUp")]
    [InlineData(16, "Dungeon", "BtnDungeon BtnEnter BtnEnter")]
    [InlineData(25, "Request", "BtnRequestBoard BtnRequestStaffing BtnAutoStaffing BtnRequestStart")]
    [InlineData(34, "LeaderEquipRune", "BtnWarden UILeaderGridItem BtnRune RuneInfoItem0 BtnEquip")]
    [InlineData(45, "LeaderLevelSync", "BtnWarden BtnEditLevelSync UILeaderGridItem0 BtnEditLevelSyncDone BtnExit")]
    [InlineData(53, "SubStory", "BtnSubQuest BtnEnter")]
    [InlineData(53, "TacticalTraining", "BtnSubQuest BtnEnter")]
    [InlineData(53, "WardenLibrary", "BtnSubQuest BtnEnter")]
    [InlineData(53, "RankBattle", "BtnEnter", "BtnRank")]
    [InlineData(BagQuest, "Inventory", "BtnInventory BtnUseableItem InventoryItem1")]
    public void Each_lesson_leads_from_the_lobby_to_the_button_it_teaches(int quest, string name, string pressed, string way = "")
    {
        name = $"Tutorial_{name}";
        // Quest 3, for example, names InsertDeck as its tutorial, so that lesson starts by itself.
        // StartBattle on the same quest does not match, so the quest counts as taught and the
        // lesson is run by hand.
        var isGuide = Find<znDataInfoQuest>(quest, znDataInfoType.GuideQuest)?.tutorial == name;
        Begin(quest, isTaught: !isGuide);
        // Pressing the way opens a screen that starts its own lesson, as BtnRank does for
        // RankBattle, so RunTutorial is not called as well.
        if (way.Length > 0) Game.Press(way);
        else if (!isGuide) Lessons.RunTutorial(name);
        // Both sides are split, so a failure names the step that differs. A lesson without buttons
        // gives one empty entry on either side and still compares equal.
        Assert.Equal(pressed.Split(' '), new Pupil(Game).Follow(name).Split(' '));
        Assert.Equal([], Game.Lines);
        // The quest is done, or can be where it ends; or there is now something to forge.
        if (isGuide && pressed.Length > 0)
            Assert.True(Player.guideQuestInfo.IsComplete() || !Ui.CurPanel<znUILobby>() || Ui.IsPopupShow() || quest == ForgeQuest && Player.itemInfoList.Exists(znItemAlarmCheck.CheckCombine));
    }

    [Theory]
    [InlineData("SubQuest", "BtnAllCall")]
    [InlineData("Order", "Leader_0 BtnAllCall")]
    public void A_battle_pauses_for_its_lesson(string name, string pressed)
    {
        // Quest 7 has a lesson of its own, which must count as done or it would compete with the
        // one under test.
        Begin(7, isTaught: true);
        Showcase.Fight(otherData.battleStageKey, 5);
        Lessons.RunTutorial($"Tutorial_{name}");
        Game.Wait(0.3);
        // The lesson has to stop the battle before the first press, and the battle has to run
        // again once the last step is done.
        Assert.Equal(znBattleState.Pause, znBattleScene.battle!.state);
        Assert.Equal(pressed, new Pupil(Game).Follow($"Tutorial_{name}"));
        Assert.Equal(znBattleState.Play, znBattleScene.battle.state);
        Assert.Equal([], Game.Lines);
    }

    /// <summary>The screens are hidden, so no tutorial finds its buttons.</summary>
    [Fact]
    public void A_lesson_that_finds_no_buttons_ends()
    {
        Begin(7, isTaught: true);
        // The lessons are found by address, so a new one is covered without a change here. Nodes
        // without a znTutorial drop out, and so do the two battle kinds.
        var names = Game.App.Assets.All.Select(file => file.Address).Where(name => name.StartsWith("Tutorial_", StringComparison.Ordinal)
            && Game.App.Assets.LoadNow<Node>(name)?.Get<znTutorial>() is not (null or znTutorial_Battle or znTutorial_BattleEnd)).ToList();
        // With an empty list the loop below would check nothing and the test would still pass.
        Assert.NotEmpty(names);
        foreach (var name in names)
        {
            // This has to come before the lesson starts, so that it meets hidden screens from its
            // first step.
            Ui.AllHide(true);
            Assert.True(Lessons.RunTutorial(name), name);
            // Each lesson gets ten seconds on the real clock to give up. The pupil keeps stepping
            // meanwhile, and its presses go into a list that nobody reads.
            var end = Game.App.Clock.RealNow + 10;
            while (Lessons.isRun && Game.App.Clock.RealNow < end) new Pupil(Game).Step([]);
            Assert.False(Lessons.isRun, name);
            Ui.AllBackUI();
            Ui.AllHide(false);
            Game.Wait(0.3);
        }
        // The menu opens, the first step back closes it and the second asks whether to quit. That
        // works only if no lesson still holds the input.
        Game.Press("BtnMenu");
        Game.Back();
        Game.Back();
        Assert.Equal(znGameText.GetText("GT_GameQuit"), Game.Box);
    }

    [Theory]
    [InlineData("InsertDeck")]
    [InlineData("EquipLeader")]
    public void A_lesson_ends_when_the_player_leaves_its_screen(string name)
    {
        Begin(3, isTaught: true);
        Lessons.RunTutorial($"Tutorial_{name}");
        // The pupil goes no further than BtnInsert here, so the lesson has to finish without the
        // drag.
        Assert.EndsWith("BtnInsert", new Pupil(Game) { Drags = false }.Follow($"Tutorial_{name}"));
        Assert.True(Ui.CurPanel<znUILobby>());
        // Opening the menu shows that the lobby takes presses again.
        Game.Press("BtnMenu");
        Assert.True(Ui.CurPopup<znUILobbyMenu>());
    }

    /// <summary>A player who has emptied the line would fight alone, so the lesson comes back to him.</summary>
    [Theory]
    [InlineData("BtnAutoSet", false)]
    [InlineData("BtnClear", true)]
    public void Filling_or_clearing_the_line_ends_the_lesson_about_it(string button, bool isTaughtAgain)
    {
        Begin(3, isTaught: false);
        Game.App.Run(() => Lessons.isRun, 20);
        // For quest 3 the loop stops at the first of two BtnInsert steps, so the lesson is still
        // under way when the line is filled or cleared. An empty list has no last entry, so at
        // least one step is taken.
        var (pupil, pressed) = (new Pupil(Game), new List<string>());
        while (pressed.LastOrDefault() != "BtnInsert") pupil.Step(pressed);
        Game.Wait(0.5);
        Game.Press(button);
        Game.Wait(0.5);
        Assert.False(Lessons.isRun);
        Assert.True(Ui.CurPanel<znUIBattleDeckPanel>());
        Game.Press("BtnLobby");
        Game.Wait(2);
        // Whether the lesson starts again is decided on the return to the lobby: a cleared line
        // needs it, a filled one does not.
        Assert.Equal(isTaughtAgain, Lessons.isRun);
        Assert.Equal([], Game.Lines);
    }

    [Theory]
    [InlineData(2, "GachaCharacter", "BtnShop BtnGachaBatch BtnGachaStart BtnExit")]
    [InlineData(3, "InsertDeck", "BtnWarden BtnDeck UILeaderDeckGridItem1 BtnInsert UILeaderDeckGridItem1 BtnInsert")]
    [InlineData(6, "TimeReward", "BtnOffline BtnGetOfflineReward")]
    [InlineData(9, "EquipItem", "BtnCharacter BtnItem ItemInfoCard0 BtnEquip BtnClose")]
    public void A_lesson_goes_on_after_popups_that_interrupt_it(int quest, string name, string pressed)
    {
        Begin(quest, isTaught: false);
        Game.App.Run(() => Lessons.isRun, 20);
        // The node in last has been disturbed already. Without it the same step would be
        // interrupted on each round of the loop.
        var (pupil, done, last) = (new Pupil(Game), new List<string>(), default(Node));
        while (Lessons.isRun)
        {
            if (Shown() is { } shown && shown != last) Disturb(last = shown);
            pupil.Step(done);
        }
        // The interruptions must neither add a press nor swallow one, so the path is the same as
        // in an undisturbed lesson.
        Assert.Equal(pressed, string.Join(' ', done));
        Assert.Equal([], Game.Lines);

        // A pointed button is a mirrored copy, so the original behind it is taken, which can be
        // compared before and after. Without a button it is the node of whoever speaks, and null
        // between steps.
        static Node? Shown() => Pupil.Pointed?.Get<Mirror>()!.Original ?? Pupil.Speaker?.Node;

        void Disturb(Node shown)
        {
            // The lesson may be running inside a popup of its own, which has to be the current one
            // again after the others have closed.
            var popup = Ui.CurPopup<znUIPopup>();
            Ui.MessageBoxGameText("GT_OK");
            Game.Wait(5);
            Game.Press("UIMessageBox/BTN_OK");
            Ui.CreatePopup("UIContentsOpenPopup", znE_CONTENTS_OPEN_TYPE.Attendance);
            Game.Wait(5);
            Game.Press("UIContentsOpenPopup/BtnExit");
            Game.App.Pause(true);
            Game.Wait(5);
            Game.App.Pause(false);
            Game.Wait(1);
            // The machine sleeps for a day, and the game hears of it within a minute.
            Game.App.Step(TimeSpan.FromDays(1).TotalSeconds);
            Game.WaitMinute();
            // The same step, the same popup and no open message box: the lesson stands exactly
            // where it was.
            Assert.Equal((shown, popup, ""), (Shown(), Ui.CurPopup<znUIPopup>(), Game.Box));
        }
    }

    /// <summary>The game is killed right after a reward or a step, and started again.</summary>
    /// <param name="pressed">The buttons that the lesson then points at; empty if only the reward is left.</param>
    [Theory]
    [InlineData(2, "BtnGachaStart", "")]
    [InlineData(3, "BtnInsert", "BtnWarden BtnDeck UILeaderDeckGridItem2 BtnInsert UILeaderDeckGridItem2 BtnInsert")]
    [InlineData(5, "BtnLevelup", "BtnWarden UILeaderGridItem BtnLevelup")]
    [InlineData(8, "BtnGachaStart", "")]
    public void A_lesson_killed_after_its_reward_continues_without_paying_again(int quest, string deed, string pressed)
    {
        Begin(quest, isTaught: false);
        // The lesson is not run by hand. The lobby starts it, as it would for a player who arrives
        // at this quest.
        Game.App.Run(() => Lessons.isRun, 20);
        // Signs the night book, which would otherwise open first.
        Server.db_account.SaveAttendance(true);
        znAttendanceInfoPacket.Request();
        var (pupil, done) = (new Pupil(Game), new List<string>());
        while (done.LastOrDefault() != deed) pupil.Step(done);
        // What the player owns is noted right after the deed, without any wait, so that the game
        // ends in the middle of the lesson.
        var had = PlayerGame.Seen;
        // The first game has to let go of the folder before the second one opens it. The second
        // then goes on from what the first has saved there.
        Game.Dispose();
        Game = new TestGame(Folder, days: Feast).Started().SignedIn();
        // A reward paid twice, or one lost in the restart, would show as a difference here.
        Assert.Equal(had, PlayerGame.Seen);
        // The lesson begins again at the lobby but goes on from what was saved. For quest 3 the
        // first warden is already in the line, so it now points at UILeaderDeckGridItem2 where a
        // fresh lesson points at UILeaderDeckGridItem1. If no steps are left, the lesson about the
        // reward comes instead and ends at BtnGet.
        if (pressed.Length > 0) Assert.Equal(pressed, new Pupil(Game).Follow(Find<znDataInfoQuest>(quest, znDataInfoType.GuideQuest)!.tutorial));
        else Assert.Equal("BtnGet", new Pupil(Game).Follow("Tutorial_GuideReward"));
        Assert.Equal([], Game.Lines);
    }

    /// <summary>Follows the lesson about levels until it points at the drill button.</summary>
    Pupil BeginDrill()
    {
        Begin(5, isTaught: false);
        Game.App.Run(() => Lessons.isRun, 20);
        // The loop looks before it steps, so the pupil stops at BtnLevelup without pressing it.
        // The first press is left to the test.
        var pupil = new Pupil(Game);
        while (Pupil.Pointed?.Name != "BtnLevelup") pupil.Step([]);
        return pupil;
    }

    /// <summary>The lesson moves on to the next warden while the button is still held.</summary>
    [Fact]
    public void Holding_the_drill_button_in_a_lesson_drills_only_the_current_warden()
    {
        var pupil = BeginDrill();
        var seen = znUIWardenPanel.current!;
        // Held for five seconds, the button outlasts the change to the next warden, which the next
        // check confirms.
        Game.Hold("BtnLevelup", 5);
        Assert.NotEqual(seen, znUIWardenPanel.current);
        // Untouched wardens are at level 1, so a single level gained by the next one would add it
        // to this list.
        Assert.Equal([seen], Player.leaderInfolist.Where(leader => leader.level > 1));
        pupil.Follow();
    }

    /// <summary>The next warden comes only when the player rests.</summary>
    [Fact]
    public void Pressing_the_drill_button_again_and_again_in_a_lesson_drills_the_same_warden()
    {
        var pupil = BeginDrill();
        var seen = znUIWardenPanel.current!;
        // The warden begins at level 1, so three presses bring levels 2, 3 and 4. The second of
        // rest after each press is too short for the lesson to move on.
        for (var level = 2; level <= 4; level++)
        {
            Game.Press("BtnLevelup");
            Game.Wait(1);
            Assert.Equal((seen, level), (znUIWardenPanel.current, seen.level));
        }
        // Together with the last second in the loop this makes three seconds without a press,
        // which is enough for the next warden to come.
        Game.Wait(2);
        Assert.NotEqual(seen, znUIWardenPanel.current);
        pupil.Follow();
    }

    [Fact]
    public void The_lesson_points_at_its_button_again_after_a_pause()
    {
        var pupil = BeginDrill();
        Assert.True(IsDark());
        Game.Press("BtnLevelup");
        Game.Wait(1);
        Assert.False(IsDark());
        // One second after the press the screen is still clear. Three more bring the darkness
        // back, and with it the pointer to the button.
        Game.Wait(3);
        Assert.True(IsDark());

        bool IsDark() => Game.App.Scene.Find("Tutorial_BackGround") is not null;
    }

    [Fact]
    public void The_lesson_about_a_second_skill_is_skipped_without_one()
    {
        Begin(11, isTaught: false);
        // The player is left with one skill. The server is changed first, then the requests bring
        // the new list to the client and have that skill worn.
        Server.db_skill.Reset([otherData.tutorialLearnMainSkillKey]);
        znSkillInfosPacket.Request();
        znSkillAutoEquipPacket.Request();
        // The lesson has to be marked as done although nobody has pressed anything.
        Game.App.Run(() => Player.guideQuestInfo.tutorialDone, 20);
        Assert.False(Lessons.isRun);
        Assert.Equal([], Game.Lines);
    }

    /// <summary>Levels are asked for three times, and explained once.</summary>
    [Theory]
    [InlineData(5, true)]
    [InlineData(12, false)]
    public void A_repeated_lesson_explains_nothing_twice(int quest, bool isTold)
    {
        // Quests 5 and 12 use the same lesson, LeaderLevelup. Begin at quest 12 puts the player
        // past the first of them.
        Begin(quest, isTaught: false);
        // The run stops at whichever comes first. A lesson with an explanation opens with a
        // speaker, a repeated one points at its button at once.
        Game.App.Run(() => Pupil.Speaker is not null || Pupil.Pointed is not null, 20);
        Assert.Equal(isTold, Pupil.Speaker is not null);
    }

    [Fact]
    public void The_lesson_about_the_line_is_skipped_once_the_line_is_full()
    {
        // The lesson counts as done at first, so that it does not get in the way while the line is
        // filled by hand.
        Begin(7, isTaught: true);
        foreach (var button in new[] { "BtnWarden", "BtnDeck", "BtnAutoSet", "BtnLobby" })
        {
            Game.Press(button);
            Game.Wait(0.5);
        }
        // Now the same quest is set as not yet taught, and SetData makes the lobby look at it
        // again. With a full line it should be marked as done without running.
        Guide(7, isTaught: false);
        Ui.CurPanel<znUILobby>()!.SetData();
        Game.App.Run(() => Player.guideQuestInfo.tutorialDone, 20);
        Assert.False(Lessons.isRun);
        Assert.Equal([], Game.Lines);
    }

    /// <summary>In the lobby, and in a list that has just scrolled.</summary>
    [Theory]
    [InlineData(1024, 768)]
    [InlineData(1280, 720)]
    [InlineData(2400, 1080)]
    public void The_highlighted_copy_of_a_button_covers_it_at_any_window_size(int width, int height)
    {
        Begin(38, isTaught: false);
        Game.App.Screen.Resize(width, height);
        var pupil = new Pupil(Game);
        // The loop goes on to the weapon in the scrolled list and compares copy and original at
        // each button on the way. While no lesson runs yet there is nothing to step, so it only
        // waits.
        while (!Lessons.isRun || Pupil.Pointed?.Name != "SpecialWeaponGridItem10")
        {
            if (Lessons.isRun) pupil.Step([]);
            else Game.Wait(0.1);
            if (Pupil.Pointed is not { } shown) continue;
            Assert.Equal(Corners(shown.Get<Mirror>()!.Original!), Corners(shown));
        }
        // The window changes while the lesson is pointing, so the copy has to follow its button
        // and not just start in the right place.
        Game.App.Screen.Resize(1000, 1000);
        Game.Wait(0.1);
        Assert.Equal(Corners(Pupil.Pointed!.Get<Mirror>()!.Original!), Corners(Pupil.Pointed));

        // The corners are compared in whole pixels, because copy and original reach them through
        // different parents and may differ by a fraction.
        static (int, int, int, int) Corners(Node node)
        {
            var (min, max) = (node.Rect!.FromLocal(node.Rect.Local.Min), node.Rect.FromLocal(node.Rect.Local.Max));
            return ((int)MathF.Round(min.X), (int)MathF.Round(min.Y), (int)MathF.Round(max.X), (int)MathF.Round(max.Y));
        }
    }

    /// <summary>Brings the player to a guide quest, with the rewards and finds of all quests before it.</summary>
    void Begin(int quest, bool isTaught)
    {
        // The row for BagQuest is added for each quest, but it stays out of the list below, which
        // takes only smaller keys.
        Game.With((znDataInfoType.GuideQuest, new
        {
            Key = BagQuest, Name = "GT_Guide_1", MoveTooltip = "GT_Quest_StageClear",
            RewardKey = 2001, Type = "Item", SubType1 = "InventoryUse", SubType2 = $"{TollPurse}", Param1 = 1, Index = 60,
        })).SignedIn().Named();
        TestGame.EndOffers();
        var done = All<znDataInfoQuest>(znDataInfoType.GuideQuest).Where(row => row._key < quest).ToList();
        // The road is open up to the furthest stage that an earlier quest asked for. Max fails on
        // an empty list, so at least one stage quest has to lie before the given one; quest 2 is
        // the lowest used here.
        Server.db_worldmap.stageClearInfo.clearIndex = (int)done.Where(row => row.type == znE_QUEST_TYPE.StageClear).Max(row => row.param1);
        Server.db_worldmap.SaveStageClearInfo();
        znWorldMapClearInfosPacket.Request();
        var rewards = new List<znRewardInfoParam>();
        foreach (var row in done) znGameUtil.GetRewardInfoParamFromGroup(row.rewardGroupKey, rewards, isAll: true);
        // And the first ten rings.
        if (quest > 2) znGameUtil.GetRewardInfoParamFromGroup(otherData.tutorialGachaCharacterRewardKey, rewards, isAll: true);
        // All of these come together from quest 34 on, so the lessons about runes and special
        // weapons find something to equip.
        if (quest > 33) rewards.AddRange(Found.Select(found => new znRewardInfoParam { pType = found.Type, pValue = found.Key, pCount = 1 }));
        // The first chests hold it, and an earlier lesson has shown how to wear the best.
        if (quest > 9) rewards.Add(new() { pType = znRewardType.Item, pValue = TollBlade, pCount = 1 });
        Server.ProcessRewards(rewards);
        // Quest 9 itself teaches how to put on gear, so there the best weapon must still lie in
        // the bag.
        if (quest > 9) znItemAutoEquipPacket.Request(Player.pcInfo.key, znE_ITEM_TYPE.Weapon);
        // This comes last, because the lobby decides in SetData whether a lesson starts, and by
        // then the player has to own what it needs.
        Guide(quest, isTaught);
        Ui.CurPanel<znUILobby>()!.SetData();
    }
}
