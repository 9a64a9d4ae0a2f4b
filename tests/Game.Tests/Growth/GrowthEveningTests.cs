/*
 * Plays two evenings on one save folder. In the first test the captain and a warden grow through
 * button presses, AssertGain compares each announced value with the one that follows, and the text
 * from Seen must be equal after the game has been closed and started again. The second test writes
 * unknown keys and shortened lists into the saved documents and checks that the next start can
 * still be played. Both rely on the first game being disposed before the second one opens the
 * folder.
 */
namespace Wardens.Game.Tests;

/// <summary>An evening on which the captain and one warden are raised on every page, and the next one, on which nothing is lost.</summary>
public sealed class GrowthEveningTests : FolderTest
{
    const int Odda = 10210001, OldCaptain = 340002, SundayGate = 340003, Mace = 310101, Blade = 301021, FirstSkill = 2100001;

    /// <summary>
    /// Looked up at each use, so it belongs to whichever game is running and not to the one that
    /// has been closed.
    /// </summary>
    static znCharacterInfo Warden => Player.GetCharacterInfo(Odda)!;

    [Fact]
    public void Gains_that_the_screens_announce_come_true_and_last_until_the_next_evening()
    {
        string seen;
        using (var game = new TestGame(Folder).Started().SignedIn().Named())
        {
            Guide(60);
            Give(game);
            GrowCaptain(game);
            game.Back();
            game.Wait(0.5);
            GrowWarden(game);
            game.Back();
            Assert.Equal([], game.Lines);
            // Taken as the last step of the evening, after the screens have closed, so it holds
            // what the save must give back.
            seen = Seen;
        }
        using var next = new TestGame(Folder).Started().SignedIn();
        Assert.Equal(seen, Seen);
        Assert.Equal([], next.Lines);
    }

    [Fact]
    public void A_save_with_items_missing_from_the_tables_and_with_missing_slots_is_repaired()
    {
        const int Gone = 999;
        using (var game = new TestGame(Folder).Started().SignedIn().Named())
        {
            Give(game);
            // The damage is done to the server's documents and not to the copies in Player,
            // because the documents are what gets saved below.
            var (server, captain, warden) = (Server, Server.db_player.info, Server.db_leader.GetCharacterInfo(Odda)!);
            captain.itemEquipInfo.Add(new() { key = Gone });
            captain.skillEquipInfoList.Add(new() { key = Gone });
            (captain.costumeKey, warden.costumeKey, warden.specialWeaponInfo.key) = (Gone, Gone, Gone);
            // Leaves the presets one short. The next start must bring them back to three, and the
            // sync list shortened below back to four.
            warden.potentialInfo.presetInfo.RemoveAt(2);
            server.db_leader.levelSyncInfo.itemList.RemoveAt(3);
            // Two kinds of damage to runes: here a whole rune with an unknown key, and below a
            // known rune with one unknown option, which the warden then wears.
            server.db_rune.runeInfoList.Add(new() { uid = 7, key = Gone, options = [new() { uid = 8, grade = 9, statType = Gone, value = 1 }] });
            var rune = server.db_rune.runeInfoList[0];
            rune.options.Add(new() { uid = 9, grade = rune.options[0].grade, statType = Gone, value = 1 });
            (warden.runeEquipInfo, rune.ownerKey) = (new() { uid = rune.uid, itemType = rune.itemType }, warden.key);
            server.db_account.inventoryItems.infoList.Add(new() { key = Gone, count = 1 });
            server.db_library.relationWrapper.infoList.Add(new() { key = Gone, activeLevelList = [0] });
            // The records were changed directly, so each document that was touched is saved by
            // hand.
            foreach (var document in (znDB_GameBase[])[server.db_player, server.db_leader, server.db_rune, server.db_account, server.db_library]) document.Save();
            game.Wait(2);
        }
        using var next = new TestGame(Folder).Started().SignedIn();
        Assert.DoesNotContain(Player.inventory, item => item.key == Gone);
        Guide(60);
        // The gifts of a new evening open one after the other.
        do Close(next);
        while (Ui.IsPopupShow());
        next.Press("BtnCharacter");
        next.Press("BtnLevelUp");
        next.Wait(0.5);
        // Level 2 and an empty message box show that the level-up went through and was not turned
        // down with a message.
        Assert.Equal((2, ""), (Player.pcInfo.level, next.Box));
        // The lists have their full length again, and the unknown special weapon has become key 0,
        // an empty slot.
        Assert.Equal((4, 3, 0), (Player.levelSyncInfo.itemList.Count, Warden.potentialInfo.presetInfo.Count, Warden.param.specialWeaponInfo.key));
        // The rune that the tables lack stays in the save, but is shown nowhere.
        Assert.Equal((1, 1), (Player.runeInfoList.Count, Server.db_rune.resting[nameof(znDB_Rune.runeInfoList)].Count));
        next.Back();
        // Opens the page that shows runes, since the known rune still came from a save with an
        // unknown option.
        RulesHost.Now.Screens.OpenPanel("UIL_WardenRuneLab", null);
        next.Wait(0.5);
        Assert.NotNull(next.App.Scene.Find("RuneLookView"));
        // Unlike the first test, this one accepts other log lines and objects only to exceptions.
        Assert.DoesNotContain(next.Lines, line => line.Contains("Exception"));
    }

    static void GrowCaptain(TestGame game)
    {
        game.Press("BtnCharacter");
        AssertGain(game, "LevelPanel", "BtnLevelUp", "LevelPanel");

        game.Press("BtnItem");
        game.Press("ItemPanel/BtnAutoEquip");
        Assert.True(Player.isEquipItem(Blade));
        game.Press("ItemPanel/ItemInfoCard4");
        AssertGain(game, "UIMainItemDescUI", "UIMainItemDescUI/BtnLevelup", "UIMainItemDescUI");
        game.Press("UIMainItemDescUI/BtnCombine");
        game.Wait(0.5);
        // Forging turns copies of one key into the item with the next key, which starts at level
        // 1.
        Assert.Equal(1, Player.GetItemByKey(Blade + 1)!.level);
        Close(game);

        game.Press("UIL_CharacterPanel/BtnSkill");
        game.Press("SkillPanel/Btn_AutoEquip");
        Assert.True(Player.isEquipSkill(FirstSkill));
        // All skills that he knows are equipped now.
        Assert.True(game.App.Scene.Find("Btn_AutoEquip")!.Get<Button>()!.LooksDisabled);
        game.Press("SkillPanel/SkillGridItem0");
        // Only one effect may announce a next value. The first two characters of that text are
        // dropped, because the value shown after the level-up comes without them.
        var announced = Assert.Single(Effects(game).Select(effect => Text(effect, "Next")), next => next.Length > 0)[2..];
        game.Press("UIMainSkillDescUI/BtnLevelup");
        // Searches inside the text, since the value may stand among other words.
        Assert.Contains(Effects(game), effect => Text(effect, "Value").Contains(announced));
        game.Press("BtnTapReinforce");
        game.Press("UIMainSkillDescUI/BtnReinforce");
        Assert.Equal(1, Player.GetSkillByKey(FirstSkill)!.reinforce);
        Close(game);

        WearLast(game, "UIL_CharacterPanel/BtnCostume");
    }

    static void GrowWarden(TestGame game)
    {
        game.Press("BtnWarden");
        game.Press("SyncLeaderList/UILeaderGridItem");
        Assert.Equal(Warden, znUIWardenPanel.current);
        // With level 6 she learns a skill that makes her stronger, too.
        while (Warden.level < 6) AssertGain(game, "LeaderStatInfoView", "LeaderStatInfoView/BtnLevelup", "LeaderStatInfoView");

        game.Press("TapButtons/BtnGradeUpTap");
        AssertGain(game, "LeaderGradeInfoView", "LeaderGradeInfoView/BtnGradeUp", "LeaderGradeInfoView");
        Close(game);
        // Goes on from the rank reached by the grade-up above to the one that opens the first
        // potential slot. If that were 3 and she stood at 1, it would press twice. Close clears
        // the popups between presses, so that the button can be reached again.
        for (var rank = Warden.reinforce; rank < otherDataList.leaderPotentialOpenGradeInfo[0]; rank++)
        {
            game.Press("LeaderGradeInfoView/BtnGradeUp");
            Close(game);
        }

        game.Press("TapButtons/BtnSkill");
        game.Press("LeaderSkillInfoView/LeaderSkillInfoItem0");
        // The skill's name carries the rank as a plus, so the grade-ups must show here too.
        Assert.Contains($"+{Warden.reinforce}", game.TextOf("UISkillDescUI/Name"));
        Close(game);

        game.Press("TapButtons/BtnRune");
        game.Press("LeaderRuneListView/RuneInfoItem0");
        game.Press("RuneView/BtnEquip");
        // A uid of 0 stands for no rune.
        Assert.NotEqual(0ul, Warden.runeEquipInfo!.uid);

        game.Press("TapButtons/BtnSpecialWeapon");
        game.Press("LeaderSpecialWeaponListView/BtnAutoEquip");
        Assert.Equal(Mace, Warden.param.specialWeaponInfo.key);
        game.Press("LeaderInfoView/EquipSpecialWeapon");
        AssertGain(game, "UICommonSpecialWeaponInfoPopup", "UICommonSpecialWeaponInfoPopup/BtnLevelup", "UICommonSpecialWeaponInfoPopup");
        Close(game);

        game.Press("TapButtons/BtnPotential");
        game.Press("BtnPotentialRoll");
        // The rank was raised only as far as the first slot, so one roll gives exactly one option.
        Assert.Single(Warden.GetPotentialPresetInfo(0)!.options);

        WearLast(game, "TapButtons/BtnCostume");
    }

    /// <summary>Presses a button that raises something, and checks that each stat gets the value that was announced beside it.</summary>
    static void AssertGain(TestGame game, string before, string button, string after)
    {
        // Waits until the page has settled before reading it. Stats takes the current value
        // wherever no next value is shown, so stats that the step does not touch are expected to
        // stay as they are.
        game.Wait(0.5);
        var announced = Stats(game, before, isNext: true);
        // At least one announced value must differ from the present one. Without this, a button
        // that did nothing would pass the comparison below.
        Assert.Contains(announced, stat => !Stats(game, before, isNext: false).Contains(stat));
        game.Press(button);
        game.Wait(0.5);
        // Gains that reach all wardens, such as that of a collection, may add to it.
        Assert.Equal(announced, Stats(game, after, isNext: false));
    }

    /// <summary>The values of all stats on a page: those of now, or what the next step makes of them.</summary>
    static List<string> Stats(TestGame game, string page, bool isNext) =>
    [
        .. game.App.Scene.Find(page)!.GetAll<znUIStatItem>().Where(item => item.ActiveInTree).Select(item =>
            $"{Text(item, "StatName")} {(isNext && Text(item, "NextValue") is { Length: > 0 } next ? next[2..] : Text(item, "CurValue"))}"),
    ];

    /// <summary>
    /// Hidden entries are left out, since they may still hold old texts.
    /// </summary>
    static IEnumerable<SkillEffectItem> Effects(TestGame game) => game.App.Scene.Find("UIMainSkillDescUI")!.GetAll<SkillEffectItem>().Where(effect => effect.ActiveInTree);

    static string Text(Component item, string name) => item.Node.Find(name)!.Get<Text>()!.Value;

    /// <summary>
    /// Serves the captain and the warden alike: only the tab differs, and both lead to a
    /// CostumePanel with the same buttons.
    /// </summary>
    static void WearLast(TestGame game, string tab)
    {
        game.Press(tab);
        game.Press("CostumePanel/UICostumeInfoItem1/TouchItemArea");
        game.Press("CostumePanel/BtnEquip");
        // Its wearer cannot put it on again.
        Assert.False(game.App.Scene.Find("CostumePanel")!.Find("BtnEquip")!.Get<Button>()!.Interactable);
    }

    static void Close(TestGame game)
    {
        // Waits first, so that a popup still about to open is closed as well, and afterwards lets
        // the page below come back.
        game.Wait(0.5);
        Ui.AllClosePopup();
        game.Wait(0.2);
    }

    static void Give(TestGame game)
    {
        (znRewardType Type, int Key, int Count)[] gifts =
        [
            (znRewardType.Leader, Odda, 1), (znRewardType.Leader, Odda, 60), (znRewardType.Item, Blade, 7),
            (znRewardType.Skill, FirstSkill, 12), (znRewardType.SpecialWeapon, Mace, 8),
            (znRewardType.Rune, 320004, 1), (znRewardType.Costume, OldCaptain, 1), (znRewardType.Costume, SundayGate, 1),
        ];
        znE_GOODS_TYPE[] goods = [znE_GOODS_TYPE.Gold, znE_GOODS_TYPE.KExp, znE_GOODS_TYPE.ItemPoint, znE_GOODS_TYPE.SkillPoint, znE_GOODS_TYPE.PotentialDice];
        // Hands over all gifts and 3000 of each kind of goods in one call, so that popups have to
        // be cleared only once.
        Server.ProcessRewards(
        [
            .. gifts.Select(gift => new znRewardInfoParam { pType = gift.Type, pValue = gift.Key, pCount = gift.Count }),
            .. goods.Select(kind => Reward(znRewardType.Goods, (int)kind, 3000)),
        ]);
        game.Wait(1);
        Ui.AllClosePopup();
        game.Wait(0.5);
    }

    /// <summary>All that has grown.</summary>
    static string Seen
    {
        get
        {
            var (captain, warden) = (Player.pcInfo, Warden);
            // Puts everything into one text, so a single comparison covers it and a failure shows
            // which line differs. Combat power is cut to whole numbers, which keeps small
            // differences in the fraction out of most comparisons.
            return string.Join('\n',
            [
                $"{captain.level} {captain.param.costumeKey} {Math.Truncate(captain.GetDeckCombat())}",
                string.Join(' ', captain.itemEquipInfo.Select(item => $"{item.key}:{Player.GetItemByKey(item.key)?.level}")),
                string.Join(' ', captain.param.skillEquipInfoList.Select(skill =>
                    $"{skill.slotIndex}:{skill.key}:{Player.GetSkillByKey(skill.key)!.level}:{Player.GetSkillByKey(skill.key)!.reinforce}")),
                $"{warden.level} {warden.reinforce} {warden.param.costumeKey} {warden.runeEquipInfo?.uid} {Math.Truncate(warden.GetDeckCombat())}",
                $"{warden.param.specialWeaponInfo.key}:{Player.GetSpecialWeaponInfo(Mace)!.level}",
                string.Join(' ', warden.GetPotentialPresetInfo(0)!.options.Select(option => $"{option.statType} {option.value}")),
            ]);
        }
    }
}
