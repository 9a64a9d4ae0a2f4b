using static Wardens.Game.znDataInfoManager;

namespace Wardens.Game.Tests;

/// <summary>All tutorials, followed by somebody who presses what he is shown.</summary>
public sealed class LessonTests : SignedInTest
{
    static znUIManager Ui => znUIManager.Instance;

    [Theory]
    [InlineData(2, "GachaCharacter", "BtnShop BtnGachaBatch BtnGachaStart BtnExit")]
    [InlineData(3, "InsertDeck", "BtnWarden BtnDeck UILeaderDeckGridItem0 BtnInsert")]
    [InlineData(4, "MainLevelup", "")]
    [InlineData(5, "LeaderLevelup", "BtnWarden UILeaderGridItem BtnLevelup")]
    [InlineData(6, "TimeReward", "BtnOffline BtnGetOfflineReward")]
    [InlineData(8, "GachaEquipment", "BtnShop EquipmentGacha BtnGachaBatch BtnGachaStart BtnExit")]
    [InlineData(9, "EquipItem", "BtnCharacter BtnItem ItemInfoCard0 BtnEquip BtnClose")]
    [InlineData(11, "EquipSkill", "BtnCharacter BtnSkill SkillGridItem0 BtnEquip")]
    [InlineData(14, "Gradeup", "BtnWarden UILeaderGridItem BtnGradeUpTap BtnGradeUp")]
    [InlineData(18, "MainEquipmentLevelUp", "BtnCharacter BtnItem ItemInfoCard0 BtnLevelup BtnExit")]
    [InlineData(23, "AccountBuff", "UIAccountBuffInfo BtnActive")]
    [InlineData(25, "StartRequest", "BtnMenu BtnRequestBoard BtnRequestStaffing")]
    [InlineData(33, "DungeonRune", "BtnDungeon BtnEnter BtnEnter")]
    [InlineData(34, "RuneEquip", "BtnWarden UILeaderGridItem BtnRune RuneInfoItem0 BtnEquip")]
    [InlineData(38, "LeaderEquipSpecialWeapon", "BtnWarden UILeaderGridItem BtnSpecialWeapon SpecialWeaponGridItem10 BtnEquip")]
    [InlineData(45, "LeaderPotential", "BtnWarden UILeaderGridItem BtnPotential")]
    [InlineData(47, "Relation", "BtnRelation BtnActive")]
    public void It_leads_from_the_lobby_to_the_deed(int quest, string name, string pressed)
    {
        Begin(quest);
        Assert.Equal(pressed.Split(' '), new Pupil(Game).Follow($"Tutorial_{name}").Split(' '));
        Assert.Equal([], Game.Lines);
    }

    /// <summary>Leads the player to a quest of the guide, of which he knows nothing yet. All quests before have paid.</summary>
    void Begin(int quest)
    {
        Game.Named();
        TestGame.EndOffers();
        var done = All<znDataInfoQuest>(znDataInfoType.GuideQuest).Where(row => row._key < quest).ToList();
        Server.db_worldmap.stageClearInfo.clearIndex = (int)done.Where(row => row.type == znE_QUEST_TYPE.StageClear).Max(row => row.param1);
        znWorldMapClearInfosPacket.Request();
        var rewards = new List<znRewardInfoParam>();
        foreach (var row in done) znGameUtil.GetRewardInfoParamFromGroup(row.rewardGroupKey, rewards, isAll: true);
        // What the first ten rings brought, and the dungeons and letters later on.
        if (quest > 2) znGameUtil.GetRewardInfoParamFromGroup(otherData.tutorialGachaCharacterRewardKey, rewards, isAll: true);
        if (quest > 33) rewards.AddRange([Reward(znRewardType.Rune, 320001, 1), Reward(znRewardType.SpecialWeapon, 310001, 2), Reward(znRewardType.Leader, 10210011, 1)]);
        Server.ProcessRewards(rewards);
        TestGame.Guide(quest, isTaught: false);
        Ui.CurPanel<znUILobby>()!.SetData();
    }
}
