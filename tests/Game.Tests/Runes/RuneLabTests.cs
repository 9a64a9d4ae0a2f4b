using Wardens.Engine;

namespace Wardens.Game.Tests;

/// <summary>The rune table, as the player uses it.</summary>
public sealed class RuneLabTests : FolderTest
{
    static znGameInfo Player => znGameInfo.Instance;

    static string Grades => string.Join("", Player.runeInfoList.Select(rune => rune.data!.grade));

    static string Seen => string.Join(' ', Player.runeInfoList.OrderBy(rune => rune.uid).Select(rune =>
        $"{rune.key % 10}{rune.param.isLock}{rune.param.ownerKey}:{string.Join(',', rune.options.Select(option => $"{option.statType}{option.isLock}{option.value}"))}")) + Player.goodsInfo.GetGoods(znE_GOODS_TYPE.RuneDismentle);

    [Fact]
    public void A_rune_is_drawn_combined_and_ground()
    {
        string seen;
        using (var game = new TestGame(Folder).Started().SignedIn().Named())
        {
            znLocalServer.Instance.ProcessRewards([new() { pType = znRewardType.Goods, pValue = (int)znE_GOODS_TYPE.RuneTicket, pCount = 8 }]);
            DataHost.Now = DataHost.Now with { Random = new Loaded(0) };
            RulesHost.Now.Screens.OpenPanel("UIL_WardenRuneLab", null, (znUIMetaType.RuneTap, (int)znRuneLabTab.Summon));
            game.Wait(0.5);
            game.Press("BtnSummon_Max");
            Take(game);
            Assert.Equal("11111111", Grades);

            game.Press("BtnInfo");
            game.Press("RuneInfoItem0");
            game.Press("BtnLock");
            Assert.Single(Player.runeInfoList, rune => rune.param.isLock);

            // Whoever takes one back before they have come together keeps them all.
            game.Press("BtnCombine");
            game.Press("RuneInfoItem0");
            game.Press("BtnCombineAll");
            game.Press("RuneCombineView/BtnCombine");
            game.Wait(0.2);
            game.Press("BtnClear");
            game.Wait(2);
            Assert.Equal("11111111", Grades);
            game.Press("BtnCombineAuto");
            Take(game);
            Assert.Equal("2211", Grades);

            game.Press("BtnDismentle");
            game.Press("TG_1");
            Assert.Equal("10", game.TextOf("RuneDismentleView/Count"));
            game.Press("RuneDismentleView/BtnDismentle");
            Take(game);
            Assert.Equal(("221", 10), (Grades, Player.goodsInfo.GetGoods(znE_GOODS_TYPE.RuneDismentle)));
            Assert.Equal([], game.Lines);
            seen = Seen;
        }
        using var next = new TestGame(Folder).Started().SignedIn();
        Assert.Equal(seen, Seen);
    }

    static void Take(TestGame game)
    {
        game.Await("UIPopupReward/BtnGet");
        game.Press("UIPopupReward/BtnGet");
        game.Wait(0.5);
    }
}
