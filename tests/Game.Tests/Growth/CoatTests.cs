/*
 * Follows coats from their source to the screen. One is bought in an event shop and put on a
 * leader, then has to show on the figure and portrait in battle and again after a restart. Others
 * have to be missing just before one particular action and owned right after it. The tests press
 * buttons or send packets directly, then read the result from Player or from the scene, and Light
 * plays a whole battle without any screens.
 */
namespace Wardens.Game.Tests;

/// <summary>Where coats come from, and where they are seen.</summary>
public sealed class CoatTests : FeastTest
{
    const int Tamba = 10210019, Puddle = 10210005, JustInCase = 340009, JarOfPuddle = 3975;

    [Fact]
    public void A_bought_coat_is_seen_in_battle_and_in_the_camp_on_the_next_evening()
    {
        // The first battle has a line of its own.
        Light(1);
        Light(2);
        Restart();
        Give(znRewardType.Leader, Tamba);
        // The balance must be 0 after the purchase, so the coat has to use up these 400 coins.
        Give(znE_GOODS_TYPE.EventShopCoin_01, 400);
        OpenEvent(21);
        Game.Press("StallItem5/BtnBuy");
        Game.Press("BtnBuyOk");
        Assert.Equal(0, Held(znE_GOODS_TYPE.EventShopCoin_01));
        Clear();
        Game.Press("BtnWarden");
        Game.Press("SyncLeaderList/UILeaderGridItem");
        Assert.Equal(Tamba, znUIWardenPanel.current!.key);
        Game.Press("TapButtons/BtnCostume");
        Game.Press("CostumePanel/UICostumeInfoItem1/TouchItemArea");
        Game.Press("CostumePanel/BtnEquip");
        Game.Back();
        Game.Back();
        foreach (var button in "BtnMission Ember UIStagePopup/BtnEnter BtnAutoSet BtnBattleStart".Split(' '))
        {
            Game.Press(button);
            Game.Wait(0.5);
        }
        Game.Wait(3);
        Assert.Equal("HalfALion", Worn());
        var portrait = Game.App.Assets.LoadNow<Sprite>("CharacterIconAtlas[Tamba_Window_HalfALion]");
        Assert.Contains(Game.App.Scene.Find("UIBattle")!.GetAll<Image>(), image => image.Sprite == portrait);
        Restart();
        Assert.True(Ui.CurPanel<znUILobby>());
        Assert.Equal("HalfALion", Worn());
        Assert.Equal([], Game.Lines);

        // Reads the skin from the figure itself, not from the saved choice, so the same check
        // serves in battle and in the lobby.
        static string Worn() => znCharacterManager.Instance.characterList.First(actor => actor.info.key == Tamba).figure.Skin;
    }

    [Fact]
    public void Coats_come_from_the_place_that_their_card_names()
    {
        var season = Find<znDataInfoPassRewardSeason>(Player.battlepass.Single().seasonKey)!;
        Give(znE_GOODS_TYPE.ContentsPoint_Ranking, 300);
        Give(znE_GOODS_TYPE.TrialPoint, 900);
        Give(znE_GOODS_TYPE.ExChangePoint, 300);
        // Points for 18 season levels, so that the single request for all pass rewards below
        // reaches the coat.
        Give(season.pointType, season.levelupCost * 18);
        Server.db_contents.GetStoryGroupInfo(Puddle)!.storyList[^1].count = 7;
        // Sets the record to 79, one below the sector 80 that the last entry of the table wins.
        Server.db_worldmap.stageClearInfo.clearIndex = 79;
        foreach (var (coat, getIt) in new (int, Action)[]
        {
            (340013, () => znShopPurchasePacket.Request(522, (int)znShopGetType.Contents, 1)),
            (340026, () => znShopPurchasePacket.Request(517, (int)znShopGetType.Contents, 1)),
            (340011, () => znExChangeBuyPacket.Request(13)),
            (340022, () => znBattlePassRewardAllPacket.Request(season)),
            (JustInCase, () => znMilegeRewardGetPacket2.Request(54, Puddle, 4)),
            (340025, () => Light(80)),
        })
        {
            // Checked right before its own action, so a coat that an earlier entry had already
            // handed out would fail here.
            Assert.False(Has(coat), $"{coat} before");
            getIt();
            Assert.True(Has(coat), $"{coat}");
        }

        static bool Has(int coat) => Player.costumeList.Find(info => info.key == coat)!.isGet;
    }

    [Fact]
    public void A_jar_shows_its_coat_until_the_player_has_it()
    {
        Assert.Equal(JustInCase, znGameUtil.GetNextReward(JarOfPuddle)!.value);
        Server.ProcessRewards(znGameUtil.DrawRewards(JarOfPuddle));
        Assert.Equal(znRewardType.Leader, znGameUtil.GetNextReward(JarOfPuddle)!.type);
    }

    static void Light(int lamp)
    {
        // The sector is set before the start request, and everything is felled before the end
        // request reports a clear.
        Player.battleInfo.SetData(new() { bastionKey = 101, sector = lamp });
        znBattleStartPacket.Request();
        FellAll();
        znBattleEndPacket.Request(znBattleEndReason.Clear, clearTime: 10);
    }
}
