/*
 * Goes through a table of guide quests and checks two things for each: that Move opens the
 * expected page, and that the matching request makes the quest count. The gifts at the start pay
 * for all the requests, which build on one another in the order of the table. Each result becomes
 * a line of text, and all lines are compared at the end, so one failing quest does not hide the
 * others.
 */
namespace Wardens.Game.Tests;

/// <summary>The guide's quests about growth: each leads to the page on which it is done, and counts what is done there.</summary>
public sealed class GuideWayTests : SignedInTest
{
    const int Odda = 10210001, Mace = 310101, Blade = 301021, Skill = 2100001;

    /// <summary>The quest, the page to which it leads, and the request that fulfils it.</summary>
    static readonly (int Quest, string Page, Action Act)[] Ways =
    [
        (5, "Warden 0", () => znLeaderLevelUpPacket.Request(Odda, 1)),
        (9, "Captain 1", () => znItemAutoEquipPacket.Request(Player.pcInfo.key, znE_ITEM_TYPE.Weapon)),
        (11, "Captain 2", () => znSkillAutoEquipPacket.Request()),
        (14, "Wardens", () => znLeaderGradeUpPacket.Request(Odda)),
        (18, "Captain 1", () => znItemLevelupPacket.Request((int)znE_ITEM_TYPE.Weapon, Blade, 1, false)),
        (21, "Warden 0", () => znLeaderLevelUpPacket.Request(Odda, 1)),
        (27, "Captain 1", () => znItemCombinePacket.Request((int)znE_ITEM_TYPE.Weapon, Blade, 1)),
        (31, "Captain 2", () => znSkillLevelUpPacket.Request(Skill)),
        (38, "Warden 4", () => znSpecialWeaponAutoEquipPacket.Request(Odda)),
        (45, "Warden 5", () => znLeaderPotentialRollPacket.Request(Odda, 0)),
        (54, "Wardens", () => znLeaderGradeUpPacket.Request(Odda)),
        (58, "Warden 4", () => znSpecialWeaponLevelUpPacket.Request(Mace, 1)),
    ];

    [Fact]
    public void Each_growth_quest_leads_to_its_page_and_counts_the_action_there()
    {
        Game.Named();
        Give(znRewardType.Leader, Odda, 60);
        Give(znRewardType.Item, Blade, 9);
        Give(znRewardType.Skill, Skill, 9);
        Give(znRewardType.SpecialWeapon, Mace, 9);
        foreach (var goods in (znE_GOODS_TYPE[])[znE_GOODS_TYPE.KExp, znE_GOODS_TYPE.ItemPoint, znE_GOODS_TYPE.SkillPoint, znE_GOODS_TYPE.PotentialDice]) Give(goods, 5000);
        // Sets the rank directly, because a potential roll is refused while no slot is open.
        Server.db_leader.GetCharacterInfo(Odda)!.reinforce = 5;
        var found = new List<string>();
        foreach (var (quest, _, act) in Ways)
        {
            Guide(quest);
            Player.guideQuestInfo.Move();
            Game.Wait(0.3);
            // Names the open page together with its tab, as in "Warden 4"; an unexpected page
            // gives an empty name and so fails the comparison.
            var page = Ui.CurPanel<znUIWardenPanel>() is { } warden ? $"Warden {warden.tapIndex}" : Ui.CurPanel<znUICharacterPanel>() is { } captain
                ? $"Captain {captain.tapIndex}" : Ui.CurPanel<znUIWardensListPanel>() ? "Wardens" : "";
            // Read after the page has opened, so that only the request itself can raise it.
            var before = Player.guideQuestInfo.info!.param.value;
            act();
            // Completion counts as well as a higher value, so a quest that this action finishes is
            // accepted too.
            found.Add($"{quest} {page} {Player.guideQuestInfo.info!.param.value > before || Player.guideQuestInfo.IsComplete()}");
            Game.Wait(0.5);
            // Returns to the lobby, so that the page of this quest cannot be taken for that of the
            // next.
            Ui.AllClosePopup();
            Ui.AllBackUI();
            Game.Wait(0.3);
        }
        Assert.Equal(string.Join("\n", Ways.Select(way => $"{way.Quest} {way.Page} True")), string.Join("\n", found));
        Assert.Equal([], Game.Lines);
    }
}
