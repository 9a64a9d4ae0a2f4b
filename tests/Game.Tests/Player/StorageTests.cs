/*
 * Checks what happens to a save on disk when it is damaged, comes with unknown content, or is
 * taken over by another device. Each test plays one or more games over the same folder: one game
 * writes or damages documents through Store, and the next loads what is there. A game must be
 * disposed before the next begins, as the state in Server is shared.
 */
namespace Wardens.Game.Tests;

public sealed class StorageTests : FolderTest
{
    [Fact]
    public void An_unreadable_document_is_kept_and_replaced_by_the_last_good_copy()
    {
        using (var game = Play().Loaded())
        {
            Server.db_worldmap.stageClearInfo.clearIndex = 7;
            Server.db_worldmap.SaveStageClearInfo();
            Server.db_account.goodsInfo.AddCashCrystal(30, true);
            Server.db_account.SaveGoods();
        }
        // This second sign-in is needed: the copies under LAST_LOGIN are taken from what it loads,
        // so they hold the 7 and the 30 before the damage is done.
        using (var game = Play().Loaded())
        {
            Assert.Equal(7, Server.db_worldmap.stageClearInfo.clearIndex);
            game.Store("""{"stageClearInfo":"mud"}""", "DB_WorldMap", game.Id);
            game.Store("\"mud\"", "DB_Account", game.Id, "goodsInfo", "cashCrystal", "sValue");
            game.Store(null, "DB_Shop", game.Id);
            // The value can be read, but is no valid quest type.
            game.Store("99", "DB_Quest", game.Id, "questTypeInfos", "0", "type");
        }
        using (var game = Play())
        {
            GameData.Lines(() => game.Loaded());
            Assert.Equal(7, Server.db_worldmap.stageClearInfo.clearIndex);
            Assert.Equal(30, Server.db_account.goodsInfo.cashCrystal.value);
            Assert.False(Server.db_shop.isFirst);
            Assert.Equal(znE_QUEST_GROUP_TYPE.Daily, Server.db_quest.questTypeInfos[0].type);
            Assert.True(Server.isRestored);
            // The repaired document is already stored again, and the damaged text is kept under
            // DAMAGED with the time at which the game began.
            Assert.Contains("\"clearIndex\":7", game.Stored("DB_WorldMap", game.Id));
            Assert.Equal("""{"stageClearInfo":"mud"}""", game.Stored("DAMAGED", game.Id, "DB_WorldMap 2026-03-02 08-00-00"));
        }
    }

    [Theory]
    [InlineData("\"mud\"", "DB_Item")]
    [InlineData("99", "DB_Quest", "questTypeInfos", "0", "type")]
    public void Without_a_readable_copy_a_damaged_save_is_left_unchanged(string damage, string page, params string[] place)
    {
        // Damages the copy in the same way as the document, so nothing is left to restore from.
        using (var game = Play().Loaded())
        {
            game.Store(damage, [page, game.Id, .. place]);
            game.Store(damage, ["LAST_LOGIN", page, game.Id, .. place]);
        }
        using (var game = Play())
        {
            GameData.Lines(() =>
            {
                // Loaded cannot be used here, as loading never completes; the test waits for the
                // message instead.
                Server.Load();
                game.App.Run(() => game.Box.Length > 0);
            });
            game.Pass(TimeSpan.FromSeconds(5));
            Assert.False(Server.complete);
            Assert.Equal(damage, game.Stored([page, game.Id, .. place]));
        }
    }

    [Fact]
    public void Unknown_members_are_kept_and_numbers_may_be_stored_as_text()
    {
        using (var game = Play().Loaded())
        {
            game.Store("""{"vipGroupKey":"3","vipValue":12.5,"fromTomorrow":{"a":[1]}}""", "DB_VIP", game.Id, "vipParam");
            game.Store("\"False\"", "DB_Battle", game.Id, "isTutorialBattle");
        }
        using (var game = Play().Loaded())
        {
            Assert.Equal((3, 12.5), (Server.db_vip.vipParam.vipGroupKey, Server.db_vip.vipParam.vipValue));
            Assert.False(Server.db_battle.isTutorialBattle);
            Server.db_vip.SaveVipParam();
            // Saving is delayed, so time must pass before the stored text can be compared.
            game.Pass(TimeSpan.FromSeconds(2));
            Assert.Contains("\"fromTomorrow\":{\"a\":[1", game.Stored("DB_VIP", game.Id, "vipParam"));
        }
    }

    [Fact]
    public void A_sign_in_on_another_device_stops_saving_here()
    {
        using var game = Play().Loaded();
        // The game's own record must be there first, and must raise no message by itself.
        PlayerGame.Database.SaveDeviceInfo();
        game.Pass(TimeSpan.FromSeconds(2));
        Assert.Equal("", game.Box);

        game.Store("""{"deviceID":"another"}""", "LAST_LOGIN_CHECK", game.Id);
        game.Pass(TimeSpan.FromSeconds(0.8));
        Assert.Equal(znGameText.GetText("GT_Error_OtherConnect"), game.Box);
        // Once the message is shown, neither a single change nor a full save may reach the disk,
        // so the stored portrait stays 0.
        Server.db_account.portraitId = 5;
        Server.db_account.SavePortrait();
        Server.Save();
        Assert.Equal("0", game.Stored("DB_Account", game.Id, "portraitId"));
    }

    PlayerGame Play() => new(Folder, new DateTime(2026, 3, 2, 8, 0, 0), new GameData().Text);
}
