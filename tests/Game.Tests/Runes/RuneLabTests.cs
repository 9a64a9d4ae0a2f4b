/*
 * Plays the rune table through its buttons: drawing, locking, wearing, combining, grinding and
 * automatic rolling of options. Each test starts its own TestGame on the Folder of the test, signs
 * in and gives itself the goods it needs. The long test ends that game and starts a second one on
 * the same folder, then compares the text made by Seen to prove that everything was kept. Waits
 * between presses let panels and popups come up before the next button is looked for.
 */
namespace Wardens.Game.Tests;

/// <summary>The rune table, as the player uses it.</summary>
public sealed class RuneLabTests : FolderTest
{
    const int Warden = 10210001;

    /// <summary>
    /// Puts the runes and the dust into one text, so that two games can be compared with a single
    /// assertion. Sorting by uid makes the text independent of the order of the list.
    /// </summary>
    static string Seen => string.Join(' ', Player.runeInfoList.OrderBy(rune => rune.uid).Select(rune =>
        $"{rune.key % 10}{rune.param.isLock}{rune.param.ownerKey}:{string.Join(',', rune.options.Select(option => $"{option.statType}{option.isLock}{option.value}"))}")) + Player.goodsInfo.GetGoods(znE_GOODS_TYPE.RuneDismentle);

    [Fact]
    public void Runes_can_be_drawn_worn_tuned_combined_and_ground()
    {
        string seen;
        // The block ends the first game before the second one opens the same folder.
        using (var game = new TestGame(Folder).Started().SignedIn().Named())
        {
            Give(znRewardType.Goods, (int)znE_GOODS_TYPE.RuneTicket, 8);
            RulesHost.Now.Screens.OpenPanel("UIL_WardenRuneLab", null, (znUIMetaType.RuneTap, (int)znRuneLabTab.Summon));
            game.Wait(0.5);
            game.Press("BtnSummon_Max");
            Take(game);
            // Eight tickets give eight runes, and the three given next bring the list to eleven,
            // the number that the combining steps below rely on.
            Assert.Equal((8, 0), (Player.runeInfoList.Count, Player.goodsInfo.GetGoods(znE_GOODS_TYPE.RuneTicket)));
            Give(znRewardType.Rune, 320001, 3);

            game.Press("BtnInfo");
            game.Press("RuneInfoItem0");
            game.Press("BtnLock");
            // The uid is kept rather than the object: this locked rune must outlast combining and
            // grinding, and is looked up again by its uid.
            var kept = Assert.Single(Player.runeInfoList, rune => rune.param.isLock).uid;

            Give(znE_GOODS_TYPE.Crystal, otherData.runeInventoryLevelupCost);
            // Read after the gift, because the player may have held crystals before; the upgrade
            // must take exactly its price.
            var crystals = Held(znE_GOODS_TYPE.Crystal);
            game.Press("BtnInvenLevelup");
            game.Press("UIRuneInventoryLevelupPopup/BtnConfirm");
            Assert.Equal((1, crystals - otherData.runeInventoryLevelupCost), (Player.runeInventoryLevel, Held(znE_GOODS_TYPE.Crystal)));

            // The first warden wears the rune while its options are rolled.
            Give(znRewardType.Leader, Warden, 1);
            Give(znRewardType.Goods, (int)znE_GOODS_TYPE.RuneDismentle, 1000);
            Guide(54);
            // The panel opened below shows the current warden, so he is chosen first.
            znUIWardenPanel.current = Player.GetCharacterInfo(Warden);
            // The power without a rune. It must rise when the rune is put on and return to exactly
            // this value when it is taken off.
            var power = znUIWardenPanel.current!.combat;
            RulesHost.Now.Screens.OpenPanel("UIL_WardenPanel", null, (znUIMetaType.Tap, (int)znWardenTab.Rune));
            game.Wait(0.5);
            game.Press("LeaderRuneListView/RuneInfoItem0");
            game.Press("RuneView/BtnEquip");
            Assert.Equal((kept, true), (znUIWardenPanel.current.runeEquipInfo!.uid, znUIWardenPanel.current.combat > power));
            game.Press("LeaderInfoView/RuneInfoItem");
            game.Press("LeaderView/BtnUnEquip");
            Assert.Equal((0, power), (Player.GetRuneInfo(kept)!.param.ownerKey, znUIWardenPanel.current.combat));
            game.Back();
            game.Wait(0.5);

            // Taking the runes back before they are combined keeps them all.
            game.Press("BtnCombine");
            game.Press("RuneInfoItem9");
            game.Press("BtnCombineAll");
            game.Press("RuneCombineView/BtnCombine");
            game.Wait(0.2);
            game.Press("BtnClear");
            game.Wait(2);
            Assert.Equal(11, Player.runeInfoList.Count);
            game.Press("BtnCombineAuto");
            // The question is read while its box is open but compared only after combining,
            // because its second number is the count of runes that will be left. The first is 10:
            // all eleven without the locked one.
            var asked = game.TextOf("UIMessageBox/Text");
            game.Press("UIMessageBox/BTN_OK");
            Take(game);
            Assert.Equal(znGameText.GetText("GT_Rune_CombineAll_Ask", 10, Player.runeInfoList.Count - 1), asked);
            // Three runes of one key make a set, so a group of three or more would mean that a set
            // was left over.
            Assert.All(Player.runeInfoList.Where(rune => rune.uid != kept).GroupBy(rune => rune.key), grade => Assert.InRange(grade.Count(), 1, 2));
            Assert.True(game.App.Scene.Find("BtnCombineAuto")!.Get<Button>()!.LooksDisabled);

            game.Press("BtnDismentle");
            // Chooses all six grades; the locked rune must still stay out of the grinding.
            for (var grade = 1; grade <= 6; grade++) game.Press($"TG_{grade}");
            // The announced yield, read before grinding empties the view. The 1000 given earlier
            // is taken off the total below to compare the two.
            var dust = game.TextOf("RuneDismentleView/Count");
            game.Press("RuneDismentleView/BtnDismentle");
            Take(game);
            Assert.Equal((kept, dust), (Player.runeInfoList.Single().uid, znGameText.GetCommaString(Player.goodsInfo.GetGoods(znE_GOODS_TYPE.RuneDismentle) - 1000)));
            Assert.Equal([], game.Lines);
            // Taken while this game still runs, since Seen reads the player of the running game.
            seen = Seen;
        }
        using var next = new TestGame(Folder).Started().SignedIn();
        Assert.Equal(seen, Seen);
    }

    [Fact]
    public void Leaving_a_rune_page_clears_its_selection()
    {
        using var game = new TestGame(Folder).Started().SignedIn().Named();
        Give(znRewardType.Rune, 320001, 3);
        // Two pages and three ways to leave them make six rounds. Each opens the panel anew and
        // ends with AllBackUI, so no round builds on the screens of the one before.
        foreach (var page in (string[])["BtnCombine", "BtnDismentle"])
            foreach (var leave in (Action[])[() => game.Press("BtnSummon"), game.Back, () => Ui.CreatePanel("InventoryPanel")])
            {
                Ui.CreatePanel("UIL_WardenRuneLab");
                game.Wait(0.5);
                game.Press(page);
                game.Press("RuneListView/RuneInfoItem0");
                Assert.True(IsAnyChosen());
                leave();
                game.Wait(0.5);
                Assert.False(IsAnyChosen());
                Ui.AllBackUI();
            }

        // The choice is a flag on the rune itself, not on the page, so it would outlive the page
        // if leaving did not clear it.
        static bool IsAnyChosen() => Player.runeInfoList.Exists(rune => rune.attr.IsAttr(znRuneListAttr.Select));
    }

    [Fact]
    public void The_best_rune_stands_first()
    {
        using var game = new TestGame(Folder).Started().SignedIn().Named();
        // The best rune is given second of three, so neither the order of arrival nor its reverse
        // would put it first.
        foreach (var rune in (int[])[320001, 320004, 320002]) Give(znRewardType.Rune, rune, 1);
        RulesHost.Now.Screens.OpenPanel("UIL_WardenRuneLab");
        game.Wait(0.5);
        game.Press("BtnInfo");
        game.Wait(0.3);
        Assert.Equal(320004, game.App.Scene.Find("RuneInfoItem0")!.Get<znUIRuneInfoItem>()!.info!.data!._key);
    }

    [Fact]
    public void Automatic_rolling_stops_at_the_wanted_option_or_without_dust()
    {
        using var game = new TestGame(Folder).Started().SignedIn().Named();
        Give(znRewardType.Rune, 320004, 1);
        // Enough for two rolls at 500 each: 1200, 700, 200. The third cannot be paid and stops the
        // rolling.
        Give(znRewardType.Goods, (int)znE_GOODS_TYPE.RuneDismentle, 1200);
        RulesHost.Now.Screens.OpenPanel("UIL_WardenRuneLab");
        game.Wait(0.5);
        game.Press("BtnOption");
        game.Wait(0.5);
        game.Press("UIRuneOption/BtnLock");
        // This button has taken the place of the other, so a press at once would count for that one.
        game.Wait(0.4);
        game.Press("UIRuneOption/BtnUnLock");
        Assert.False(Player.runeInfoList.Single().param.isLock);
        game.Press("BtnChangeOptionFilter");
        game.Wait(0.5);
        game.Press("BtnAutoStart");
        // Without a chosen filter the start is refused with a message, and no dust is spent.
        Assert.Equal(znGameText.GetText("GT_NeedCheckGrade"), game.Box);
        game.Press("BTN_OK");
        var toggles = game.App.Scene.Find("UIRuneOptionFilter")!.GetAll<Toggle>();
        // Two rolls will not bring the highest attack.
        (toggles[5].On, toggles[6].On) = (true, true);
        // Set just before the start, so that the rolls always begin at the same point of the
        // random sequence.
        DataHost.Now = DataHost.Now with { Random = new Random(1) };
        game.Press("BtnAutoStart");
        game.Wait(0.3);
        Assert.Equal(700, Dust);
        game.Wait(1);
        Assert.Equal(200, Dust);
        game.Wait(1);
        Assert.Equal(znGameText.GetText("GT_NotEnoughChangeGoods"), game.Box);
        game.Press("BTN_OK");

        Give(znRewardType.Goods, (int)znE_GOODS_TYPE.RuneDismentle, 5000);
        // Lets the open popup take in the dust that was given behind its back.
        Ui.CurPopup<znUIRuneOptionPopup>()!.SetData();
        game.Press("BtnChangeOptionFilter");
        game.Wait(0.5);
        // With every filter on, the first roll is already a hit: 200 + 5000 - 500 = 4700.
        foreach (var toggle in game.App.Scene.Find("UIRuneOptionFilter")!.GetAll<Toggle>()) toggle.On = true;
        game.Press("BtnAutoStart");
        game.Wait(0.3);
        Assert.Equal((znGameText.GetText("GT_GetFilterOption"), 4700), (game.Box, Dust));
        game.Wait(2);
        // Two more seconds would be time for further rolls, so the unchanged dust shows that the
        // rolling has ended.
        Assert.Equal(4700, Dust);
        Assert.Equal([], game.Lines);
    }

    static double Dust => Player.goodsInfo.GetGoods(znE_GOODS_TYPE.RuneDismentle);

    static void Take(TestGame game)
    {
        game.Await("UIPopupReward/BtnGet");
        game.Press("UIPopupReward/BtnGet");
        game.Wait(0.5);
    }
}
