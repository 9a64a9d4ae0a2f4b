/*
 * Plays a new player's first day, closes the game and opens it again on the same Folder to see
 * what was kept. Each TestGame is disposed before the next one starts, so the folder is the link
 * between them, and the days argument shifts the clock at which a game begins. The second test
 * uses the same means to leave a reward time in the future.
 */
namespace Wardens.Game.Tests;

public sealed class LoginTests : FolderTest
{
    /// <summary>
    /// Looked up on each use, because Server belongs to the running game and a test starts several.
    /// </summary>
    static int Warden => Server.db_leader.wardensList[0].key;

    static int Weapon => Server.db_item.itemInfoList.Find(item => item.itemType == (int)znE_ITEM_TYPE.Weapon)!.key;

    [Fact]
    public void A_new_players_first_day_is_unchanged_after_a_restart()
    {
        string documents, purse;
        using (var game = new TestGame(Folder).Started().SignedIn())
        {
            Assert.Equal((Server.db_player.info.uid, 1), (Player.pcInfo.uid, Player.pcInfo.level));
            Assert.Equal(Server.db_leader.wardensList.Count(leader => Find<znDataInfoCharacter>(leader.key)!.isOpen), Player.leaderInfolist.Count);
            Assert.Equal(1, Player.guideQuestInfo.key);

            Post(znRewardType.Goods, (int)znE_GOODS_TYPE.Gold, 500);
            Post(znRewardType.Leader, Warden, 3);
            Post(znRewardType.Item, Weapon, 2);
            znPostGetPacket.Request([.. Player.postList.Select(letter => letter.id)]);
            Assert.Empty(Player.postList);
            // Of three copies, the first hires the warden and two become stones.
            Assert.Equal((1, 2), (Player.GetCharacterInfo(Warden)!.level, Player.goodsInfo.GetLeaderStoneCount(Warden)));
            znItemEquipPacket.Request(Player.pcInfo.key, (int)znE_ITEM_TYPE.Weapon, Weapon, true);

            // The day changes while the game runs.
            var tickets = Player.goodsInfo.GetGoods(znE_GOODS_TYPE.Stamina_Gold);
            // Marked as paid, so that the daily reset has something to undo.
            var quest = Server.db_quest.GetGroup(znE_QUEST_GROUP_TYPE.Daily)!.infoList[0];
            quest.isGetReward = true;
            // The game starts on the 5th, late enough for 4.1 hours to reach the 6th. The tickets
            // go up once the reset has run, which the next line waits for.
            game.App.Step(TimeSpan.FromHours(4.1).TotalSeconds);
            game.App.Run(() => Player.goodsInfo.GetGoods(znE_GOODS_TYPE.Stamina_Gold) > tickets, limit: 0.1);
            Assert.False(quest.isGetReward);
            Assert.False(Player.questGroupInfos[0].infoList[0].IsGetReward());
            Assert.Equal(6, new DateTime(Server.db_account.lastLoginTick).Day);
            Assert.Equal([], game.Lines);
            (documents, purse) = (PlayerGame.Documents, SavedJson.Write(Player.goodsInfo));
        }
        // 0.2 days are 4.8 hours, later than the 4.1 played but still the 6th, so no further reset
        // may alter the documents.
        using (var game = new TestGame(Folder, days: 0.2).Started().SignedIn())
        {
            Assert.Equal(documents, PlayerGame.Documents);
            Assert.Equal(purse, SavedJson.Write(Player.goodsInfo));
            Assert.True(Player.isEquipItem(Weapon));
            Assert.Equal([], game.Lines);
        }
        // After some days away, the resets happen at the login.
        using (var game = new TestGame(Folder, days: 3).Started().SignedIn())
        {
            Assert.Equal(8, new DateTime(Server.db_account.lastLoginTick).Day);
            Assert.Equal([], game.Lines);
        }
    }

    [Fact]
    public void A_clock_that_was_once_a_year_ahead_does_not_block_the_toll()
    {
        // Claims a year ahead, which leaves a claim time in the future in the folder.
        using (new TestGame(Folder, days: 365).Started().SignedIn()) znOfflineRewardGetPacket.Request();
        using var game = new TestGame(Folder).Started().SignedIn();
        game.App.Step(3600);
        game.App.Step();
        var (before, rates) = (Player.goodsInfo.GetGoods(znE_GOODS_TYPE.Gold), Find<znDataInfoOfflineReward>(0)!);
        znOfflineRewardGetPacket.Request();
        // One hour pays 3600 times the rate. The lower bound forgives one coin, the upper one
        // allows another minute.
        Assert.InRange(Player.goodsInfo.GetGoods(znE_GOODS_TYPE.Gold) - before, 3600 * rates.GetRewardCount(znE_GOODS_TYPE.Gold) - 1,
            3660 * rates.GetRewardCount(znE_GOODS_TYPE.Gold));
    }

    /// <summary>
    /// The id is the name of the reward type, so letters waiting together must differ in type.
    /// </summary>
    static void Post(znRewardType type, int key, int count) =>
        znPostAddPacket.Request([new() { id = $"{type}", reward = new() { pType = type, pValue = key, pCount = count } }]);
}
