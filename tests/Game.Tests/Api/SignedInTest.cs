namespace Wardens.Game.Tests;

/// <summary>A test about a player who has just signed in for the first time.</summary>
[Collection(nameof(GameData))]
public abstract class SignedInTest : IDisposable
{
    readonly Random _random = DataHost.Random;
    readonly string _folder = Directory.CreateTempSubdirectory("wardens-").FullName;

    protected SignedInTest() => Game = new TestGame(_folder).Started().SignedIn();

    private protected TestGame Game { get; }

    protected static znLocalServer Server => znLocalServer.Instance;

    protected static znGameInfo Player => znGameInfo.Instance;

    public void Dispose()
    {
        Game.Dispose();
        DataHost.Random = _random;
        Directory.Delete(_folder, recursive: true);
        GC.SuppressFinalize(this);
    }

    protected static void Give(znRewardType type, int key, int count) => Server.ProcessRewards([Reward(type, key, count)], false, znLogReason.Unknown);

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
