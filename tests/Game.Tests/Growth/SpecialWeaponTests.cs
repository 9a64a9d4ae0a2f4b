/*
 * Puts special weapons through the warden page and through direct requests, and checks who wears
 * what, how many copies are free and what a level costs. The constructor leaves two wardens, one
 * mace and no open popup, and xUnit builds the class anew for each test, so the counts start from
 * there. Tests then give more weapons, and where a button press follows such a gift they first
 * wait and close the popups.
 */
namespace Wardens.Game.Tests;

public sealed class SpecialWeaponTests : SignedInTest
{
    /// <summary>Merle and his own bow, two weapons that belong to others, of which the second is better, and one without an owner.</summary>
    const int Merle = 10210017, Other = 10210001, Blackbird = 310002, HarbourLamp = 310001, SkyAnvil = 310006, Mace = 310101;

    public SpecialWeaponTests()
    {
        Game.Named();
        Guide(60);
        Give(znRewardType.Leader, Merle, 1);
        Give(znRewardType.Leader, Other, 1);
        Give(znRewardType.SpecialWeapon, Mace, 1);
        Game.Wait(1);
        Ui.AllClosePopup();
    }

    static znCharacterInfo Warden(int key) => Player.GetCharacterInfo(key)!;

    /// <summary>The figure at the left of the panel.</summary>
    static Figure Shown => znUICharacterRenderManager.Instance.goRootCharacterView.GetAll<Figure>()[0];

    /// <summary>
    /// Free and worn copies are counted apart: a single mace reads (0, 1) while it is worn and (1,
    /// 0) once it is back in stock.
    /// </summary>
    static (float Ready, int Worn) Copies(int key) => (Player.GetSpecialWeaponInfo(key)!.count, Player.GetSpecialWeaponInfo(key)!.equipCount);

    /// <summary>
    /// The page takes its warden from the static field, so that is set before the panel is created.
    /// </summary>
    void Open(int key)
    {
        znUIWardenPanel.current = Warden(key);
        Ui.CreatePanel("UIL_WardenPanel");
        Game.Wait(0.2);
        Game.Press("BtnSpecialWeapon");
        Game.Wait(0.2);
    }

    [Fact]
    public void Auto_equip_prefers_a_wardens_own_weapon_which_teaches_him_its_skill()
    {
        Open(Merle);
        Game.Press("BtnAutoEquip");
        Assert.Equal((Mace, (0f, 1)), (Warden(Merle).param.specialWeaponInfo.key, Copies(Mace)));
        Game.Wait(0.5);
        // Nothing better is in stock now, so the second press must answer with a box, which has to
        // be closed before the page can be used again.
        Game.Press("BtnAutoEquip");
        Assert.Equal(znGameText.GetText("GT_AutoEquip_Weapon_Duplicate"), Game.Box);
        Game.Press("BTN_OK");

        // Counted while he wears the mace, so the one skill more expected below comes from his own
        // weapon and not from wearing just anything.
        var skills = Warden(Merle).skillInfoList.Count;
        Give(znRewardType.SpecialWeapon, SkyAnvil, 1);
        Give(znRewardType.SpecialWeapon, Blackbird, 1);
        Game.Wait(0.5);
        Ui.AllClosePopup();
        Game.Press("BtnAutoEquip");
        Assert.Equal((Blackbird, skills + 1, (1f, 0)), (Warden(Merle).param.specialWeaponInfo.key, Warden(Merle).skillInfoList.Count, Copies(Mace)));
        Assert.False(znGameUtil.CheckHighestSpecialWeapon(Warden(Merle), Player.specialWeaponInfoList));
        Assert.Equal("Blackbird", Shown.Skin);
        // Trying on the coat that he wears leaves it in his hands.
        Ui.CurPanel<znUIWardenPanel>()!.infoView.ChangeLeaderCostume(Warden(Merle).param.costumeKey);
        Assert.Equal("Blackbird", Shown.Skin);

        // Its only copy is in his hands.
        Refused(() => znSpecialWeaponEquipPacket.Request(Other, Blackbird, true));
        // Key 0 with false empties his hands. This frees the copy, so the request that was refused
        // above now goes through.
        znSpecialWeaponEquipPacket.Request(Merle, 0, false);
        Assert.NotEqual("Blackbird", Shown.Skin);
        znSpecialWeaponEquipPacket.Request(Other, Blackbird, true);
        Assert.Equal((0, Blackbird, skills), (Warden(Merle).param.specialWeaponInfo.key, Warden(Other).param.specialWeaponInfo.key, Warden(Merle).skillInfoList.Count));
    }

    [Fact]
    public void Auto_equip_chooses_the_weapon_of_others_that_gives_the_most_power()
    {
        Give(znRewardType.SpecialWeapon, HarbourLamp, 20);
        Give(znRewardType.SpecialWeapon, SkyAnvil, 1);
        znSpecialWeaponAutoEquipPacket.Request(Other);
        Assert.Equal(SkyAnvil, Warden(Other).param.specialWeaponInfo.key);
        // Starts at 2 because the first request lifts the lamp from level 1 to 2. The anvil stays
        // as it is while the lamp grows, so a choice by power can never make him weaker.
        for (var level = 2; level <= otherData.specialWeaponMaxLevel; level++)
        {
            var power = Warden(Other).GetCombat(0);
            znSpecialWeaponLevelUpPacket.Request(HarbourLamp, 1);
            znSpecialWeaponAutoEquipPacket.Request(Other);
            Assert.True(Warden(Other).GetCombat(0) >= power, $"He is weaker with the lamp at level {level}");
        }
        Assert.Equal(HarbourLamp, Warden(Other).param.specialWeaponInfo.key);
    }

    [Fact]
    public void Raising_a_special_weapon_costs_copies_but_never_the_last_one()
    {
        Open(Merle);
        var weapon = Player.GetSpecialWeaponInfo(Mace)!;
        Refused(() => znSpecialWeaponLevelUpPacket.Request(Mace, 1));
        Give(znRewardType.SpecialWeapon, Mace, 30);
        // Even 1 + 30 = 31 copies do not allow this step of two levels, while the step of one
        // below succeeds.
        Refused(() => znSpecialWeaponLevelUpPacket.Request(Mace, 2));
        Game.Wait(0.5);
        Ui.AllClosePopup();
        // Read before the request, because afterwards the property speaks of the following level.
        var price = weapon.NextLevelupCost;
        znSpecialWeaponLevelUpPacket.Request(Mace, 1);
        Assert.Equal((2, 31 - price), (weapon.level, (int)weapon.count));
        Ui.CurPanel<znUIWardenPanel>()!.SetData();
        Game.Press("BtnLevelupAll");
        Assert.True(Ui.CurPopup<znUISpecialWeaponLevelupReward>());
        // Raising stops when the copies no longer exceed the price: with a price of 5, 6 copies
        // would still buy a level and leave 1, but 5 would leave none.
        Assert.True(weapon.level > 2 && weapon.count >= 1 && (weapon.isMaxLevel || weapon.count <= weapon.NextLevelupCost));
    }
}
