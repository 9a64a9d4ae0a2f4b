namespace Wardens.Game.Tests;

public sealed class NewPlayerTests : FolderTest
{
    [Fact]
    public void A_new_player_gets_all_documents_and_finds_them_again_after_every_reset()
    {
        string documents;
        using (var game = new TestGame(Folder).Started().SignedIn())
        {
            var server = znLocalServer.Instance;
            Assert.DoesNotContain("\"isFirst\":true", PlayerGame.Documents);
            // Each of these needs a hook of another document to have run before.
            Assert.True(server.db_player.info.uid > 0);
            Assert.Equal(server.db_player.info.uid, server.db_deck.GetDeckByIndex(3, 0)!.uid);
            Assert.Equal((znE_QUEST_GROUP_TYPE.Guide, 1), (server.db_account.guideQuest.groupType, server.db_account.guideQuest.key));
            Assert.True(server.db_requstboard.requestInfo.infoList[1] is { state: znRequestState.Common, requestKey: > 0 });
            Assert.Equal([], game.Lines);
            documents = PlayerGame.Documents;
        }
        using (var game = new TestGame(Folder, days: 0.01).Started().SignedIn())
        {
            var server = znLocalServer.Instance;
            Assert.Equal(documents, PlayerGame.Documents);

            var daily = server.db_shop.shopInfo.itemList.Find(item => znDataInfoManager.Instance.GetDataInfo<znDataInfoShop>(item.key, znDataInfoType.Shop)!.resetType == znE_TIMER_TYPE.Daily)!;
            daily.buyCount = 0;
            server.db_account.SaveAttendance(true);
            foreach (var reset in (Action[])[server.OnResetDaily, server.OnResetWeekly, server.OnResetWeekly2, server.OnResetMonthly]) reset();
            Assert.Equal((false, 1), (server.db_account.isAttendance, server.db_account.attendance));
            Assert.True(daily.buyCount > 0);
            Assert.True(server.db_account.goodsInfo.GetGoods(znE_GOODS_TYPE.Stamina_Gold) > 0);
            Assert.Equal([], game.Lines);
            znAttendanceInfoPacket.Request();
            documents = PlayerGame.Documents;
        }
        using (new TestGame(Folder, days: 0.02).Started().SignedIn()) Assert.Equal(documents, PlayerGame.Documents);
    }
}
