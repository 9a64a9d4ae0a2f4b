/*
 * Checks when the Notify image of a button is lit. The constructor first brings the player to a
 * state without dots by spending goods and wearing the best gear and skills, so that a new dot can
 * be tied to what a test gives. The theory follows a path of buttons with Lit and returns to the
 * lobby with Close, while the two facts ask the alarm checks directly, without looking at the
 * screen.
 */
namespace Wardens.Game.Tests;

/// <summary>Red dots lead from the lobby to the button to press, and go out afterwards.</summary>
public sealed class DotTrailTests : SignedInTest
{
    const int Odda = 10210001;

    public DotTrailTests()
    {
        Game.Named();
        Guide(60);
        Give(znRewardType.Leader, Odda, 1);
        // Uses up everything else that would light a dot.
        foreach (var goods in (znE_GOODS_TYPE[])[znE_GOODS_TYPE.Gold, znE_GOODS_TYPE.KExp, znE_GOODS_TYPE.SkillPoint, znE_GOODS_TYPE.ItemPoint])
            if (Held(goods) > 0) Server.ConsumeGoods(goods, Held(goods));
        WearBest();
        znSkillAutoEquipPacket.Request();
        Close();
    }

    /// <summary>A reward, and the buttons that lead to its use. Each has a dot until the last one has been pressed.</summary>
    [Theory]
    [InlineData(znRewardType.Leader, Odda, 2, "BtnWarden SyncLeaderList/UILeaderGridItem TapButtons/BtnGradeUpTap BtnGradeUp")]
    [InlineData(znRewardType.Item, 301021, 1, "BtnCharacter BtnItem ItemPanel/BtnAutoEquip")]
    [InlineData(znRewardType.Item, 301011, 3, "BtnCharacter BtnItem ItemPanel/BtnCombineAll")]
    [InlineData(znRewardType.Skill, 2100001, 1, "BtnCharacter BtnSkill Btn_ReinforceAll")]
    [InlineData(znRewardType.Rune, 320004, 1, "BtnWarden SyncLeaderList/UILeaderGridItem TapButtons/BtnRune")]
    public void Red_dots_lead_to_the_button_that_uses_a_new_reward(znRewardType type, int key, int count, string path)
    {
        var buttons = path.Split(' ');
        // A dot that was lit before the gift would prove nothing about it.
        Assert.False(Lit(buttons[0]), $"{buttons[0]} already has a dot");
        Give(type, key, count);
        Close();
        foreach (var button in buttons)
        {
            // Looks before pressing, because the press may put the dot out.
            Assert.True(Lit(button), $"{button} has no dot");
            Game.Press(button);
            Game.Wait(0.5);
        }
        // A new thing also lights the dot until it is used.
        if (type == znRewardType.Item) WearBest();
        // A leader needs no step here, since its path already ends on the grade-up that uses the
        // copies.
        if (type == znRewardType.Skill) znSkillAutoEquipPacket.Request();
        if (type == znRewardType.Rune) znRuneAutoEquipPacket.Request(Odda);
        Close();
        Assert.False(Lit(buttons[0]), $"{buttons[0]} still has its dot");
    }

    [Fact]
    public void A_red_dot_announces_only_runes_of_a_higher_grade_that_increase_power()
    {
        // Counts the rounds in which a rune of a higher grade is owned but not announced. It must
        // end above 0, or that case was never tried.
        var (odda, silent) = (Player.GetCharacterInfo(Odda)!, 0);
        // The best of ten is stronger than some runes of the next grade.
        for (var i = 0; i < 10; i++) Give(znRewardType.Rune, 320001);
        // MaxBy wears each rune in order to measure it and leaves the last one on, so the
        // strongest has to be put on again.
        Wear(Player.runeInfoList.MaxBy(Wear)!);
        for (var i = 0; i < 60; i++)
        {
            // Ten runes of each key: rounds 0 to 9 give 320001, rounds 50 to 59 give 320006.
            Give(znRewardType.Rune, 320001 + i / 10);
            // The worn rune and its power are read before MaxBy(Wear) below starts to swap runes.
            var (worn, power) = (Player.GetRuneInfo(odda.runeEquipInfo!.uid)!, odda.GetCombat(0));
            var isAnnounced = IsAnnounced();
            var higher = Player.runeInfoList.FindAll(rune => rune.data!.grade > worn.data!.grade);
            var best = higher.MaxBy(Wear);
            Assert.Equal(isAnnounced, best is not null && Wear(best) > power);
            // After an announcement the comparison above has left the best rune on, so nothing
            // more may be announced. Otherwise the earlier rune goes back on for the next round.
            if (isAnnounced) Assert.False(IsAnnounced());
            else Wear(worn);
            if (!isAnnounced && higher.Count > 0) silent++;
        }
        Assert.NotEqual(0, silent);

        bool IsAnnounced() => znRuneEquipAlarmCheck.Check(odda).attr != 0;

        // Measures by really equipping the rune, so each call changes what the warden wears.
        float Wear(znRuneInfo rune)
        {
            znRuneEquipPacket.Request(rune.uid, Odda, true);
            return odda.GetCombat(0);
        }
    }

    [Fact]
    public void A_red_dot_announces_better_gear_once_it_can_be_raised_to_the_worn_level()
    {
        const int Sabre = 301011, Better = 301012;
        Give(znRewardType.Item, Sabre, 1);
        WearBest();
        Give(znE_GOODS_TYPE.ItemPoint, 5000);
        znItemLevelupPacket.Request((int)znE_ITEM_TYPE.Weapon, Sabre, 9, false);
        // With no points left, the better weapon cannot be raised to the level of the worn one,
        // and the alarm has to stay off until 5000 more arrive.
        Server.ConsumeGoods(znE_GOODS_TYPE.ItemPoint, Held(znE_GOODS_TYPE.ItemPoint));
        Give(znRewardType.Item, Better, 1);
        Assert.False(znItemAlarmCheck.CheckAutoEquip(znE_ITEM_TYPE.Weapon));
        Give(znE_GOODS_TYPE.ItemPoint, 5000);
        Assert.True(znItemAlarmCheck.CheckAutoEquip(znE_ITEM_TYPE.Weapon));
    }

    static void WearBest()
    {
        foreach (var kind in (znE_ITEM_TYPE[])[znE_ITEM_TYPE.Weapon, znE_ITEM_TYPE.Armor, znE_ITEM_TYPE.Accessory])
            if (znGameUtil.GetHighestItem(kind, Player.itemInfoList) is { } best && !Player.isEquipItem(best.key)) znItemAutoEquipPacket.Request(Player.pcInfo.key, kind);
    }

    bool Lit(string button)
    {
        Game.Await(button);
        // Finds the first part anywhere in the scene and each further part below the node before
        // it: for "ItemPanel/BtnAutoEquip", the button inside that panel.
        var dot = button.Split('/').Aggregate<string, Node?>(null, (at, part) => at is null ? Game.App.Scene.Find(part) : at.Find(part))!.Find("Notify")!;
        return dot.ActiveInTree && dot.Get<Image>()!.Enabled;
    }

    /// <summary>Goes back to the lobby, which updates all dots.</summary>
    void Close()
    {
        // Repeats with pauses, so that popups which open late or after another has closed are
        // caught too.
        for (var i = 0; i < 3; i++)
        {
            Game.Wait(0.5);
            Ui.AllClosePopup();
            Ui.AllBackUI();
        }
        Game.Wait(1);
    }
}
