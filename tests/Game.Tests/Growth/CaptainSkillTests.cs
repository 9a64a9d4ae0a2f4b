/*
 * Plays the captain's skills through the real screens, from getting them to using them in battle.
 * Each test starts with a signed-in, named player for whom everything is open, gives him skills as
 * rewards, and opens the skill panel with Open. Buttons and packets then change the player, and
 * the tests compare his skills, goods and power with values noted before. Equipped and Skill read
 * the player afresh at each use, so they show the state after the last step.
 */
namespace Wardens.Game.Tests;

public sealed class CaptainSkillTests : SignedInTest
{
    /// <summary>Eight of the captain's skills, of which the third and the fifth are passive; and the best five that can be cast.</summary>
    static readonly int[] Skills = [.. Enumerable.Range(2100001, 8)], Cast = [2100001, 2100002, 2100004, 2100006, 2100008];

    public CaptainSkillTests()
    {
        // The name comes first, because Named waits for the name box in the lobby and for its
        // tutorial to end. Only then is the guide moved on.
        Game.Named();
        Guide(60);
    }

    static IEnumerable<int> Equipped => Player.pcInfo.param.skillEquipInfoList.OrderBy(skill => skill.slotIndex).Select(skill => skill.key);

    static znSkillInfo Skill(int key) => Player.GetSkillByKey(key)!;

    znUISkillPanel Open()
    {
        // Presses land at a position on the screen, so a popup left open could take them.
        Ui.AllClosePopup();
        Ui.CreatePanel("UIL_CharacterPanel");
        Game.Wait(0.2);
        Game.Press("BtnSkill");
        Game.Wait(0.5);
        return Ui.CurPanel<znUICharacterPanel>()!.Node.GetAll<znUISkillPanel>()[0];
    }

    [Fact]
    public void Auto_equip_fills_all_slots_with_the_best_active_skills()
    {
        foreach (var key in Skills) Give(znRewardType.Skill, key, 1);
        Open();
        Game.Press("Btn_AutoEquip");
        // Sorted by key, as the slot that each skill gets does not matter here. Without the
        // passive 2100003 and 2100005 six skills remain for five slots, and 2100007 is the one
        // left out.
        Assert.Equal(Cast, Equipped.Order());
        Assert.Equal(5, Player.pcInfo.skillInfoList.Count(slot => slot.uiSlotIndex >= 0));
        Refused(() => znSkillEquipPacket.Request(Player.pcInfo.key, Cast[0], true));
        // Frees a slot, so that the next two refusals cannot come from full slots: 2100003 is
        // passive, and 2100009 was not given.
        znSkillEquipPacket.Request(Player.pcInfo.key, Cast[2], false);
        Refused(() => znSkillEquipPacket.Request(Player.pcInfo.key, 2100003, true));
        Refused(() => znSkillEquipPacket.Request(Player.pcInfo.key, 2100009, true));
        znSkillEquipPacket.Request(Player.pcInfo.key, Cast[2], true);
        // This button has taken the place of the other, so a press at once would count for that one.
        Game.Wait(0.4);
        Game.Press("Btn_Clear");
        Assert.Empty(Equipped);
    }

    [Fact]
    public void Raising_and_reinforcing_a_skill_costs_its_price_and_increases_power()
    {
        Give(znRewardType.Skill, Skills[0], 40);
        Give(znE_GOODS_TYPE.SkillPoint, 100_000);
        var panel = Open();
        // Calls the click handler of the card directly, so it does not matter where the card lies
        // in the grid.
        panel.GetSkillGridItem(Skills[0])!.Get<znUISkillGridItem>()!.Event_Click("");
        Game.Wait(0.3);
        // Noted after the gift and just before the press, so the difference is the price of this
        // one level.
        var points = Held(znE_GOODS_TYPE.SkillPoint);
        Game.Press("UIMainSkillDescUI/BtnLevelup");
        Assert.Equal((2, points - znGrowthFormula.GetSkillLevelUpGoods(Skills[0], 1, 1)), (Skill(Skills[0]).level, Held(znE_GOODS_TYPE.SkillPoint)));
        Game.Press("BtnTapReinforce");
        var (power, copies) = (Player.GetTotalCombat(), Skill(Skills[0]).count);
        Game.Press("UIMainSkillDescUI/BtnReinforce");
        // The price is that of the step from reinforcement 0, and it is paid in copies of the
        // skill itself.
        Assert.Equal((1, copies - otherDataList.GetSkillReinforceCost(0, Skill(Skills[0]).data.grade)), (Skill(Skills[0]).reinforce, Skill(Skills[0]).count));
        Assert.True(Player.GetTotalCombat() > power);
        Game.Press("BtnEquip");
        Assert.Equal([Skills[0]], Equipped);
        Assert.False(Ui.CurPopup<znUIMainSkillDescUI>());

        Game.Press("Btn_ReinforceAll");
        Assert.True(Ui.CurPopup<znUISkillReinforceReward>());
        Assert.True(Skill(Skills[0]).reinforce > 1);
        // One press goes on until the skill cannot be reinforced any further.
        Assert.False(Player.IsReinforceSkill(Skill(Skills[0]), checkMaxReinforce: true));
    }

    [Fact]
    public void Passive_skills_need_no_slot_and_strengthen_the_watch_with_each_level()
    {
        const int NightDrill = 2100005, Odda = 10210001;
        Give(znRewardType.Leader, Odda);
        // Night drill is held back, so that the attack can be measured without it and its own
        // effect shows up when it is given.
        foreach (var key in Skills.Where(key => key != NightDrill)) Give(znRewardType.Skill, key);
        Give(znE_GOODS_TYPE.SkillPoint, 1000);
        var before = Attack(Odda);
        Give(znRewardType.Skill, NightDrill);
        var panel = Open();
        Game.Press("Btn_AutoEquip");
        var card = panel.GetSkillGridItem(NightDrill)!;
        // The passive skill is marked as having news, but auto equip has not put it in a slot.
        Assert.Equal((true, false), (card.Find("Notify")!.Active, card.Find("Equip")!.Active));
        card.Get<znUISkillGridItem>()!.Event_Click("");
        Game.Wait(0.3);
        // Both are noted after learning and before the level, which separates the gain of owning
        // the skill from that of raising it.
        var (learnt, power) = (Attack(Odda), Power());
        Game.Press("UIMainSkillDescUI/BtnLevelup");
        Assert.True(before < learnt && learnt < Attack(Odda));
        // The message shows this gain, not those of the gifts before.
        Game.App.Run(() => Game.TextOf("UITotalCombatMessage/Text").Contains($"+{znGameText.GetCommaString(Power() - power)}<", StringComparison.Ordinal), 0.5);

        Player.stageClearInfo.clearIndex = 1;
        Showcase.SetNextLamp(2);
        // Odda must be in the deck before the battle starts, or Fighter would find no actor for
        // her key and throw.
        Player.GetBattleDeckInfo()!.deckList.Add(new() { index = 1, key = Odda, uid = 1 });
        Player.battleInfo.SetData(otherData.battleStageKey, 0, 2, 0);
        Assert.True(Showcase.StartBattle());
        var (captain, warden) = (Fighter(Player.pcInfo.key), Fighter(Odda));
        // The fighters must enter battle with the same attack that the player's own characters
        // show outside it.
        Assert.Equal((Attack(captain.info.key), Attack(Odda)), (captain.info.GetStat(znE_STAT.Attack), warden.info.GetStat(znE_STAT.Attack)));
        // Each of the slots must hold a skill, and none of them a passive one.
        Assert.Equal(Cast, Enumerable.Range(0, znDB_Skill.MaxEquipped).Select(place => captain.comSkill.GetActiveSkillByUISlotIdx(place)!.info.data._key).Order());

        // The power of Odda and of the captain with his members. There are no other wardens yet.
        static double Power() => Player.pcInfo.GetDeckCombat() + Player.GetCharacterInfo(Odda)!.GetCombat(0);

        static float Attack(int key)
        {
            Player.GetCharacterInfo(key)!.GetTotalStatResult(out var grown, 0, 0);
            return grown.GetStat(znE_STAT.Attack);
        }

        static znCharacter Fighter(int key) => znCharacterManager.Instance.characterList.First(actor => actor.info.key == key);
    }
}
