/*
 * Lets hours or days pass in a single step, as for a machine that slept, and checks that screens
 * left open catch up with the resets they missed. Each test starts its own game in the test's
 * folder, prepares the player, jumps ahead and then waits a minute, because resets are noticed by
 * a check that runs once a minute. What is shown or stored afterwards is compared with the state
 * before the jump.
 */
namespace Wardens.Game.Tests;

/// <summary>A game that was left open while the machine slept.</summary>
public sealed class NightTests : FolderTest
{
    [Fact]
    public void Daily_quests_reset_in_an_open_list_after_a_long_night()
    {
        using var game = new TestGame(Folder, gold: 6000).Started().SignedIn().Named();
        Guide(7);
        // The level-up gives a daily quest some progress. The check for a value above zero below
        // makes sure there is something to reset.
        znCharacterLevelUpPacket.Request(1, false);
        game.Press("BtnQuest");
        game.Wait(1);
        Assert.StartsWith("03h", game.TextOf("RemainTimeInfo/Time"));
        Assert.Contains(Quests(), quest => quest.value > 0);
        game.App.Step(TimeSpan.FromHours(22).TotalSeconds);
        // Resets are looked for once a minute.
        game.WaitMinute();
        // With three hours and some minutes left, a jump of 22 hours passes the reset by about 18
        // hours, which leaves five hours and some minutes of the new day.
        Assert.StartsWith("05h", game.TextOf("RemainTimeInfo/Time"));
        Assert.DoesNotContain(Quests(), quest => quest.value > 0);
        Assert.Equal([], game.Lines);

        static List<znQuestItemData> Quests() => Player.questGroupInfos.Find(group => group.type == znE_QUEST_GROUP_TYPE.Daily)!.infoList;
    }

    [Fact]
    public void The_lobby_is_refilled_by_a_new_day_but_not_every_minute()
    {
        using var game = new TestGame(Folder).Started().SignedIn().Named();
        // The text serves as a marker: a refill of the lobby overwrites it with the player's name.
        // It must survive an ordinary minute and be gone after the day has changed.
        game.App.Scene.Find("txtUserName")!.Get<Text>()!.Value = "as it was";
        game.WaitMinute();
        Assert.Equal("as it was", game.TextOf("txtUserName"));
        game.App.Step(TimeSpan.FromHours(22).TotalSeconds);
        game.WaitMinute();
        Assert.Equal("Rowan", game.TextOf("txtUserName"));
    }

    /// <summary>Open screens show used-up things while the machine sleeps. Afterwards they show the same as after a restart.</summary>
    [Fact]
    public void Open_screens_show_what_a_new_period_resets()
    {
        using var game = new TestGame(Folder, days: -1090, gold: 1).Started().SignedIn().Named();
        Guide(60);
        // Gives plenty of each kind of goods, so that none of the purchases below fails for lack
        // of means.
        for (var goods = 0; goods < (int)znE_GOODS_TYPE.Count; goods++) Give(znRewardType.Goods, goods, 10_000);
        (string Screen, object? About, string? Tab, Action Spend)[] cases =
        [
            ("UIShopSpecialRewardPopup", Find<znDataInfoShopSpecialRewardGroup>(1), null, () => znShopPurchasePacket.Request(102, (int)znShopGetType.None, 2)),
            ("UIPurchaseEventPanel", null, "Thanks2", () =>
            {
                // Sets the sum directly on the server instead of making purchases; the request
                // then brings it to the player.
                Server.db_purchaseEvent.purchaseEventParam.dataList[1].sumValue = 3;
                znVIPInfosPacket2.Request();
            }),
            ("UITrialPanel", null, "BtnNormalExchange", () => znShopPurchasePacket.Request(504, (int)znShopGetType.Contents, 5)),
            ("UIExChangePanel", null, null, () => znExChangeBuyPacket.Request(5)),
        ];
        foreach (var (screen, about, tab, spend) in cases)
        {
            // Spending comes before the screen is opened, so the first look already shows the
            // used-up state.
            spend();
            game.Wait(1);
            Ui.AllBackUI();
            var before = Look();
            // 31 days are at least as long as any month, so daily, weekly and monthly periods all
            // end within the jump.
            game.App.Step(TimeSpan.FromDays(31).TotalSeconds);
            game.WaitMinute();
            // Reads the screen that stayed open, without opening it again. The comparison below
            // then opens it afresh and expects the same words.
            var after = Words();
            // The screen's name is in both tuples only so that a failure tells which case it was.
            Assert.NotEqual((screen, before), (screen, after));
            Ui.AllBackUI();
            Assert.Equal((screen, Look()), (screen, after));
            Ui.AllBackUI();

            string Look()
            {
                if (game.App.Assets.LoadNow<Node>(screen)!.Get<znUIPanel>()) Ui.CreatePanel(screen, about);
                else Ui.CreatePopup(screen, about);
                game.Wait(0.5);
                if (tab is not null)
                {
                    game.Press(tab);
                    // Makes sure the press reached the tab, since otherwise the words of another
                    // tab would be compared.
                    Assert.True(game.App.Scene.Find(tab)!.Get<Toggle>()!.On);
                }
                return Words();
            }

            // How much time is left changes by itself.
            string Words() => string.Join('\n', game.App.Scene.Find(screen)!.GetAll<Text>()
                .Where(text => text.ActiveInTree && !text.Node.Name.Contains("Time")).Select(text => $"{text.Node.Name}: {text.Value}"));
        }
    }
}
