/*
 * Plays one evening of growth, closes the game, opens it again on the same folder and expects the
 * same player. The first game gives rewards, spends them on levels, ranks and gear, and keeps its
 * documents and the player's view as text. The second game starts 0.1 days later and must produce
 * both texts again. The first must be disposed before the second opens the folder.
 */
namespace Wardens.Game.Tests;

public sealed class GrownPlayerTests : FolderTest
{
    const int Weapon = (int)znE_ITEM_TYPE.Weapon;

    [Fact]
    public void Levels_ranks_and_gear_are_unchanged_on_the_next_evening()
    {
        string documents, player;
        int warden, sword;
        using (var game = new TestGame(Folder).Started().SignedIn())
        {
            warden = Player.leaderInfolist[0].key;
            var weapons = Player.itemInfoList.FindAll(item => item.param.itemType == Weapon);
            // The sword is the third weapon because nine copies of the first combine into three of
            // the second, and these into one of the third.
            sword = weapons[2].key;
            var relic = Player.artifactInfo.infoList[0].key;
            Server.ProcessRewards(
            [
                Reward(znRewardType.Leader, warden, 50), Reward(znRewardType.Item, weapons[0].key, 9), Reward(znRewardType.Artifact, relic, 3),
                .. from goods in (znE_GOODS_TYPE[])[znE_GOODS_TYPE.Gold, znE_GOODS_TYPE.KExp, znE_GOODS_TYPE.ItemPoint] select Reward(znRewardType.Goods, (int)goods, 100_000),
            ]);
            var power = Player.GetTotalCombat();

            // Each loop raises one level at a time from level 1: five steps reach 6, and seven
            // reach 8 for the warden.
            for (var i = 0; i < 5; i++) znCharacterLevelUpPacket.Request(1, true);
            for (var i = 0; i < 7; i++) znLeaderLevelUpPacket.Request(warden, 1);
            znLeaderGradeUpAllPacket.Request([warden]);
            // The order matters: combining makes the sword, equipping then finds it, and three
            // raises take it from level 1 to 4.
            znItemCombineAllPacket.Request(znE_ITEM_TYPE.Weapon);
            znItemAutoEquipPacket.Request(Player.pcInfo.key, znE_ITEM_TYPE.Weapon);
            for (var i = 0; i < 3; i++) znItemLevelupPacket.Request(Weapon, sword, 1, false);
            znArtifactLevelupPacket.Request(relic);

            Assert.Equal((6, 8, 4, 2), (Player.pcInfo.level, Player.GetCharacterInfo(warden)!.level, Player.GetItemByKey(sword)!.level, Player.artifactInfo.infoList[0].level));
            Assert.True(Player.GetCharacterInfo(warden)!.reinforce > 0);
            Assert.True(Player.isEquipItem(sword));
            Assert.True(Player.GetTotalCombat() > power);
            Assert.Equal([], game.Lines);
            (documents, player) = (PlayerGame.Documents, PlayerGame.Seen);
        }
        using (var game = new TestGame(Folder, days: 0.1).Started().SignedIn())
        {
            // The documents show that the save is the same, and the second text that the player is
            // shown the same from it.
            Assert.Equal(documents, PlayerGame.Documents);
            Assert.Equal(player, PlayerGame.Seen);
            Assert.Equal([], game.Lines);
        }
    }
}
