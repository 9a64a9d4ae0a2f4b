namespace Wardens.Game.Tests;

/// <summary>A test about a player who has come far enough for passes and events, on the first evening of 2027.</summary>
public abstract class FeastTest : FolderTest
{
    private protected TestGame Game { get; private set; }

    protected FeastTest()
    {
        Game = Open();
        Game.Named();
        Grow();
    }

    protected static znLocalServer Server => znLocalServer.Instance;

    protected static znGameInfo Player => znGameInfo.Instance;

    public override void Dispose()
    {
        Game.Dispose();
        base.Dispose();
    }

    protected static double Held(znE_GOODS_TYPE goods) => Player.goodsInfo.GetGoods(goods);

    protected static void Give(znE_GOODS_TYPE goods, int count) => Give(znRewardType.Goods, (int)goods, count);

    protected static void Give(znRewardType type, int value, int count) => Server.ProcessRewards([new() { pType = type, pValue = value, pCount = count }]);

    protected static znEventInfoItem Info(int key) => Player.eventInfo.Find(info => info.key == key)!;

    /// <summary>Opens the window of the events on one of them, as a banner does.</summary>
    protected void OpenEvent(int key)
    {
        Clear();
        znUIManager.Instance.CreatePopup("UIEvent", Info(key));
        Game.App.Step();
        Game.App.Step();
    }

    /// <summary>Ends the game and opens it again on the same evening.</summary>
    protected void Restart()
    {
        var gone = Game.App.Clock.RealNow / 86400;
        Game.Dispose();
        _days += gone;
        Game = Open();
        Game.App.Run(() => znUIManager.Instance.CurPanel<znUILobby>());
        Game.Wait(1);
    }

    /// <summary>Lets the clock run on. The game hears of it within a minute.</summary>
    protected void Sleep(double days = 1)
    {
        Game.App.Step(days * 86400);
        Game.Wait(61);
    }

    /// <summary>Closes what has opened by itself, or what was got, until nothing more comes.</summary>
    protected void Clear()
    {
        if (Game.Box.Length > 0) Game.Press("BTN_OK");
        do
        {
            Game.Wait(1);
            znUIManager.Instance.AllClosePopup();
            Game.Wait(0.2);
        }
        while (znUIManager.Instance.IsPopupShow());
    }

    double _days = -1100;

    TestGame Open() => new TestGame(Folder, days: _days).Started().SignedIn();

    /// <summary>The guide has led through all that opens.</summary>
    static void Grow()
    {
        Server.db_account.guideQuest.NewData(znE_QUEST_GROUP_TYPE.Guide, znDataInfoManager.Find<znDataInfoQuest>(58, znDataInfoType.GuideQuest)!, Server);
        Server.db_account.guideQuest.TutoDone(true);
        Server.db_account.SaveQuest();
        znGuideQuestInfoPacket2.Request();
        znUIManager.Instance.CurPanel<znUILobby>()!.SetData();
    }
}
