using Wardens.Engine;

namespace Wardens.Game.Tests;

/// <summary>The rune table, as the player uses it.</summary>
public sealed class RuneLabTests : FolderTest
{
    static znGameInfo Player => znGameInfo.Instance;

    static string Seen => string.Join(' ', Player.runeInfoList.OrderBy(rune => rune.uid).Select(rune =>
        $"{rune.key % 10}{rune.param.isLock}{rune.param.ownerKey}:{string.Join(',', rune.options.Select(option => $"{option.statType}{option.isLock}{option.value}"))}")) + Player.goodsInfo.GetGoods(znE_GOODS_TYPE.RuneDismentle);

    [Fact]
    public void A_rune_is_drawn_combined_and_ground()
    {
        string seen;
        using (var game = new TestGame(Folder).Started().SignedIn().Named())
        {
            Give(znRewardType.Goods, (int)znE_GOODS_TYPE.RuneTicket, 8);
            RulesHost.Now.Screens.OpenPanel("UIL_WardenRuneLab", null, (znUIMetaType.RuneTap, (int)znRuneLabTab.Summon));
            game.Wait(0.5);
            game.Press("BtnSummon_Max");
            Take(game);
            Assert.Equal((8, 0), (Player.runeInfoList.Count, Player.goodsInfo.GetGoods(znE_GOODS_TYPE.RuneTicket)));
            Give(znRewardType.Rune, 320001, 3);

            game.Press("BtnInfo");
            game.Press("RuneInfoItem0");
            game.Press("BtnLock");
            var kept = Assert.Single(Player.runeInfoList, rune => rune.param.isLock).uid;

            // Whoever takes one back before they have come together keeps them all.
            game.Press("BtnCombine");
            game.Press("RuneInfoItem9");
            game.Press("BtnCombineAll");
            game.Press("RuneCombineView/BtnCombine");
            game.Wait(0.2);
            game.Press("BtnClear");
            game.Wait(2);
            Assert.Equal(11, Player.runeInfoList.Count);
            game.Press("BtnCombineAuto");
            Take(game);
            Assert.All(Player.runeInfoList.Where(rune => rune.uid != kept).GroupBy(rune => rune.key), grade => Assert.InRange(grade.Count(), 1, 2));

            game.Press("BtnDismentle");
            for (var grade = 1; grade <= 6; grade++) game.Press($"TG_{grade}");
            var dust = game.TextOf("RuneDismentleView/Count");
            game.Press("RuneDismentleView/BtnDismentle");
            Take(game);
            Assert.Equal((kept, dust), (Player.runeInfoList.Single().uid, znGameText.GetCommaString(Player.goodsInfo.GetGoods(znE_GOODS_TYPE.RuneDismentle))));
            Assert.Equal([], game.Lines);
            seen = Seen;
        }
        using var next = new TestGame(Folder).Started().SignedIn();
        Assert.Equal(seen, Seen);
    }

    static void Give(znRewardType type, int value, int count) => znLocalServer.Instance.ProcessRewards([new() { pType = type, pValue = value, pCount = count }]);

    static void Take(TestGame game)
    {
        game.Await("UIPopupReward/BtnGet");
        game.Press("UIPopupReward/BtnGet");
        game.Wait(0.5);
    }
}
