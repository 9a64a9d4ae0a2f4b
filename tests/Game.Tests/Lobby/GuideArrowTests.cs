/*
 * Plays a running game in its lobby and checks what the arrow of the current guide quest points
 * at. The theory puts a made-up quest in place with Ask, then presses each button that the arrow
 * targets until the expected path is used up. The fact keeps the quest that a new player has and
 * checks when the arrow hides and returns. Arrow tells which node is targeted, while Place tells
 * whether the arrow can be seen at all.
 */
namespace Wardens.Game.Tests;

public sealed class GuideArrowTests : GameTest
{
    const int Key = 900;

    static znUIGuideArrow? Arrow => znTutorialManager.Instance.guideArrowUI;

    /// <summary>Where the arrow is; none while it is hidden.</summary>
    Vector3? Place => Game.App.Scene.Find("UIGuideArrow")?.Find("GuideArrow") is { ActiveInTree: true } arrow ? arrow.WorldPosition : null;

    /// <summary>Gives a guide quest to a player with everything open.</summary>
    void Ask(string type, string subType = "", string subType2 = "")
    {
        // The added row and the player's quest carry the same key and the same goal of 1000, so
        // both describe one quest.
        Game.With((znDataInfoType.GuideQuest, new { Key, Type = type, SubType1 = subType, SubType2 = subType2, Param1 = 1000, Index = 60 })).SignedIn().Named();
        Showcase.Fill();
        Player.guideQuestInfo.SetData(new() { groupType = znE_QUEST_GROUP_TYPE.Guide, key = Key, level = 1, _destValue = 1000 });
        // The quest was set straight on the player and not through the server, so the arrow is
        // started by hand.
        znTutorialManager.Instance.RunGuideArrow();
    }

    /// <summary>
    /// The first string lists the expected targets in order, separated by spaces; the rest is the
    /// type and subtypes of the quest.
    /// </summary>
    [Theory]
    [InlineData("BtnWarden UILeaderGridItem BtnLevelup", "Leader", "TotalLevel")]
    [InlineData("BtnWarden UILeaderGridItem BtnPotential BtnPotentialRoll", "Leader", "PotentialRoll")]
    [InlineData("BtnCharacter BtnLevelUp", "Character", "TotalLevel")]
    [InlineData("BtnCharacter BtnSkill", "Character", "SkillLevel")]
    [InlineData("BtnCharacter BtnItem ItemInfoCard0 BtnLevelup", "Item", "TypeLevel")]
    [InlineData("BtnCharacter BtnItem BtnCombineAll", "Item", "CombineCount")]
    [InlineData("BtnCharacter BtnItem BtnAutoEquip", "Item", "EquipItem")]
    [InlineData("BtnMission Sign BtnEnter", "StageClear")]
    [InlineData("BtnDungeon BtnEnter", "DungionClear", "ClearCount", "Exp")]
    [InlineData("BtnDungeon", "DungionClear", "ClearCount")]
    [InlineData("BtnMenu BtnArtifact BtnSummon", "Artifact", "Summon")]
    [InlineData("BtnMenu BtnArtifact BtnLevelupAll", "Artifact", "TotalLevel")]
    [InlineData("BtnMenu BtnRune", "Rune", "CombineCount")]
    [InlineData("BtnMenu BtnRune BtnSummon BtnSummon", "Rune", "Summon")]
    [InlineData("BtnOffline BtnImmediately BtnFirstFree", "ETC", "Get_Immediately_TimeReward")]
    [InlineData("UIAccountBuffInfo", "ETC", "AccountBuff_Active")]
    [InlineData("", "Goods", "Get", "Gold")]
    public void The_guide_arrow_leads_from_the_lobby_to_the_button_of_each_quest(string buttons, string type, string subType = "", string subType2 = "")
    {
        Ask(type, subType, subType2);
        foreach (var button in buttons.Split(' ', StringSplitOptions.RemoveEmptyEntries))
        {
            Game.Wait(1.2);
            // The target is checked before the press, so a wrong lead fails at the step where it
            // happens.
            Assert.Equal(button, Arrow!.Target?.Name);
            // The arrow lies over the button but does not take the click.
            Game.Press(button, Vector2.Transform(Vector2.Zero, Arrow.Target!.Flat));
        }
        if (buttons.Length == 0)
        {
            Game.Wait(1.2);
            Assert.Null(Place);
        }
    }

    [Fact]
    public void The_guide_arrow_hides_behind_popups_and_comes_back()
    {
        Game.SignedIn().Named();
        Game.Wait(1);
        Assert.Equal("BtnMission", Arrow!.Target?.Name);
        Assert.NotNull(Place);
        Game.Press("BtnQuest");
        Assert.Null(Place);
        Game.Back();
        Game.Wait(0.6);
        Assert.NotNull(Place);
        // The button that it points at is created again.
        var lobby = Ui.CurPanel<znUILobby>()!;
        lobby.Node.Find("BtnMission")!.Destroy();
        Game.Wait(0.1);
        Assert.Null(Place);
        // A bare node of the same name is enough, so the arrow has to look its button up again by
        // name.
        _ = new Node("BtnMission", lobby.Node).Add<Rect>();
        Game.Wait(0.6);
        Assert.NotNull(Place);
        // Progress does not move the arrow; the end of the quest removes it.
        var quest = Server.db_account.guideQuest;
        znGuideQuestInfoPacket2.Request();
        Assert.NotNull(Place);
        // The first request brought the quest unchanged; this one brings it with its goal reached.
        quest.value = quest.destValue;
        znGuideQuestInfoPacket2.Request();
        Game.Wait(1);
        Assert.Null(Place);
    }
}
