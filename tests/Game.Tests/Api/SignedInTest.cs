namespace Wardens.Game.Tests;

/// <summary>A test about a player who has just signed in for the first time.</summary>
public abstract class SignedInTest : GameTest
{
    protected SignedInTest() => Game.SignedIn();

    protected static znLocalServer Server => znLocalServer.Instance;

    protected static znGameInfo Player => znGameInfo.Instance;

    protected static void Give(znRewardType type, int key, int count) => Server.ProcessRewards([Reward(type, key, count)]);

    protected static void Give(znE_GOODS_TYPE goods, double count) => Give(znRewardType.Goods, (int)goods, (int)count);

    protected static double Held(znE_GOODS_TYPE goods) => Player.goodsInfo.GetGoods(goods);

    protected static znRewardInfoParam Reward(znRewardType type, int key, int count) => new() { pType = type, pValue = key, pCount = count };

    /// <summary>Sends a request that must be refused: nothing changes, and the log says why.</summary>
    protected void Refused(Action request)
    {
        var (documents, lines) = (PlayerGame.Documents, Game.Lines.Count);
        request();
        Assert.Equal(documents, PlayerGame.Documents);
        Assert.NotEqual(lines, Game.Lines.Count);
        Game.Lines.Clear();
    }
}
