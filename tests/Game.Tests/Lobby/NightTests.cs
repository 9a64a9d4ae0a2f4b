namespace Wardens.Game.Tests;

/// <summary>A game that was left open while the machine slept.</summary>
public sealed class NightTests : FolderTest
{
    [Fact]
    public void The_quests_of_the_next_day_begin_anew_before_the_players_eyes()
    {
        using var game = new TestGame(Folder, gold: 6000).Started().SignedIn().Named();
        Guide(7);
        znCharacterLevelUpPacket.Request(1, false);
        game.Press("BtnQuest");
        game.Wait(1);
        Assert.StartsWith("03h", game.TextOf("RemainTimeInfo/Time"));
        Assert.Contains(Quests(), quest => quest.value > 0);
        game.App.Step(TimeSpan.FromHours(22).TotalSeconds);
        // Resets are looked for once a minute.
        game.Wait(61);
        Assert.StartsWith("05h", game.TextOf("RemainTimeInfo/Time"));
        Assert.DoesNotContain(Quests(), quest => quest.value > 0);
        Assert.Equal([], game.Lines);

        static List<znQuestItemData> Quests() => Player.questGroupInfos.Find(group => group.type == znE_QUEST_GROUP_TYPE.Daily)!.infoList;
    }

    [Fact]
    public void The_lobby_is_filled_anew_by_a_new_day_and_not_by_each_minute()
    {
        using var game = new TestGame(Folder).Started().SignedIn().Named();
        game.App.Scene.Find("txtUserName")!.Get<Text>()!.Value = "as it was";
        game.Wait(61);
        Assert.Equal("as it was", game.TextOf("txtUserName"));
        game.App.Step(TimeSpan.FromHours(22).TotalSeconds);
        game.Wait(61);
        Assert.Equal("Rowan", game.TextOf("txtUserName"));
    }
}
