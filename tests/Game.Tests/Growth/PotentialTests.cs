/*
 * Tests rolling a warden's potential and trying on coats. The constructor sets the dice to exactly
 * 900, so prices can be read from what remains, and Open gives the warden a rank before it shows a
 * page, because the rank decides how many slots are open. Rules are checked through the buttons
 * and, with Refused, through direct requests, so the server has to enforce them even without the
 * screen.
 */
namespace Wardens.Game.Tests;

/// <summary>The last two pages of a warden: potential and coats.</summary>
public sealed class PotentialTests : SignedInTest
{
    const int Odda = 10210001, SundayGate = 340003;

    public PotentialTests()
    {
        Game.Named();
        Guide(60);
        Give(znRewardType.Leader, Odda, 1);
        // Adds only what is missing, since the player may already own some dice.
        Give(znE_GOODS_TYPE.PotentialDice, 900 - Held(znE_GOODS_TYPE.PotentialDice));
        Game.Wait(1);
        Ui.AllClosePopup();
    }

    static znCharacterInfo Warden => Player.GetCharacterInfo(Odda)!;

    /// <summary>
    /// Follows the chosen preset, so the same name gives other options after a switch.
    /// </summary>
    static List<znPotentialOptionInfoParam> Options => Warden.GetPotentialPresetInfo(Warden.potentialInfo.preset)!.options;

    /// <summary>The rank that opens a slot.</summary>
    static int Rank(int slot) => otherDataList.leaderPotentialOpenGradeInfo[slot];

    void Open(string tab, int rank)
    {
        // The rank is set on both sides: the server decides on the roll, and the client's copy
        // serves the page.
        Server.db_leader.GetCharacterInfo(Odda)!.reinforce = rank;
        Warden.SetReinforce(rank);
        znUIWardenPanel.current = Warden;
        Ui.CreatePanel("UIL_WardenPanel");
        Game.Wait(0.2);
        Game.Press(tab);
        Game.Wait(0.3);
    }

    [Fact]
    public void A_roll_keeps_locked_options_at_a_higher_price_and_leaves_other_presets_alone()
    {
        Open("BtnPotential", Rank(1));
        Game.Press("BtnPotentialRoll");
        // Two slots are open and nothing is locked, so the roll costs 200 of the 900 dice.
        Assert.Equal((2, 700), (Options.Count, Held(znE_GOODS_TYPE.PotentialDice)));
        var (first, second) = (Options[0].uid, Options[1].uid);
        Game.Press("LeaderPotentialItem/TgLock");
        Assert.True(Options[0].isLock);
        // An option of a high grade is replaced only if the player agrees.
        Options[1].grade = 5;
        Game.Press("BtnPotentialRoll");
        Assert.Equal(znGameText.GetText("GT_HaveHighGradeOption"), Game.Box);
        Game.Press("BTN_OK");
        // With one option locked the roll costs 300, which takes 700 down to 400. The locked
        // option keeps its uid, and the other gets a new one.
        Assert.Equal((first, 400), (Options[0].uid, Held(znE_GOODS_TYPE.PotentialDice)));
        Assert.NotEqual(second, Options[1].uid);

        znLeaderPotentialPresetPacket.Request(Odda, 2);
        Assert.Empty(Options);
        znLeaderPotentialPresetPacket.Request(Odda, 0);
        Assert.Equal(first, Options[0].uid);
        // The presets are numbered 0 to 2, so 3 is the first number outside the range.
        Refused(() => znLeaderPotentialPresetPacket.Request(Odda, 3));
    }

    [Fact]
    public void A_roll_without_an_open_slot_is_refused_and_costs_no_dice()
    {
        // One rank below the first slot, the closest case that must still be refused.
        Open("BtnPotential", Rank(0) - 1);
        Game.Press("BtnPotentialRoll");
        Assert.Equal(znGameText.GetText("GT_LeaderSkillLockReinforce", Rank(0)), Game.Box);
        Refused(() => znLeaderPotentialRollPacket.Request(Odda, 0));
        Assert.Equal(900, Held(znE_GOODS_TYPE.PotentialDice));
    }

    [Fact]
    public void Any_coat_can_be_tried_on_but_only_owned_coats_can_be_worn()
    {
        Open("BtnCostume", 0);
        var page = Ui.CurPanel<znUIWardenPanel>()!.Node.GetAll<znCostumePanel>()[0];
        page.TryOn(SundayGate);
        var wear = page.Node.Find("BtnEquip")!.Get<Wardens.Engine.Button>()!;
        Assert.False(wear.Interactable);
        Refused(() => znLeaderCostumeChangePacket.Request(Odda, SundayGate));
        Give(znRewardType.Costume, SundayGate, 1);
        Game.Wait(0.5);
        Ui.AllClosePopup();
        // Tries the coat on again, so that the button is judged anew now that the coat is owned.
        page.TryOn(SundayGate);
        Assert.True(wear.Interactable);
        Game.Press("CostumePanel/BtnEquip");
        Assert.Equal(SundayGate, Warden.param.costumeKey);
    }
}
