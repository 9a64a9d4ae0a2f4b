namespace Wardens.Game.Tests;

public sealed class NewPlayerTests : FolderTest
{
    [Fact]
    public void A_new_player_gets_all_documents_and_finds_them_again_after_every_reset()
    {
        string documents;
        using (var game = new TestGame(Folder).Started().SignedIn())
        {
            Assert.DoesNotContain("\"isFirst\":true", PlayerGame.Documents);
            // Each of these needs a hook of another document to have run before.
            Assert.True(Server.db_player.info.uid > 0);
            Assert.Equal(Server.db_player.info.uid, Server.db_deck.GetDeckByIndex(3, 0)!.uid);
            Assert.Equal((znE_QUEST_GROUP_TYPE.Guide, 1), (Server.db_account.guideQuest.groupType, Server.db_account.guideQuest.key));
            Assert.True(Server.db_requstboard.requestInfo.infoList[1] is { state: znRequestState.Common, requestKey: > 0 });
            Assert.Equal([], game.Lines);
            documents = PlayerGame.Documents;
        }
        using (var game = new TestGame(Folder, days: 0.01).Started().SignedIn())
        {
            Assert.Equal(documents, PlayerGame.Documents);

            var daily = Server.db_shop.shopInfo.itemList.Find(item =>
                znDataInfoManager.Instance.GetDataInfo<znDataInfoShop>(item.key, znDataInfoType.Shop)!.resetType == znE_TIMER_TYPE.Daily)!;
            daily.buyCount = 0;
            Server.db_account.SaveAttendance(true);
            foreach (var reset in (Action[])[Server.OnResetDaily, Server.OnResetWeekly, Server.OnResetWeekly2, Server.OnResetMonthly]) reset();
            Assert.Equal((false, 1), (Server.db_account.isAttendance, Server.db_account.attendance));
            Assert.True(daily.buyCount > 0);
            Assert.True(Server.db_account.goodsInfo.GetGoods(znE_GOODS_TYPE.Stamina_Gold) > 0);
            Assert.Equal([], game.Lines);
            znAttendanceInfoPacket.Request();
            documents = PlayerGame.Documents;
        }
        using (new TestGame(Folder, days: 0.02).Started().SignedIn()) Assert.Equal(documents, PlayerGame.Documents);
    }
}
