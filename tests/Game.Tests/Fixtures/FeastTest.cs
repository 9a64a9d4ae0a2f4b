namespace Wardens.Game.Tests;

/// <summary>A test about a player who has come far enough for passes and events, on the first evening of 2027.</summary>
public abstract class FeastTest : GameTest
{
    const int Days = -1100;

    double _gone;

    protected FeastTest() : base(Days)
    {
        Game.SignedIn().Named();
        // At this quest of the guide, every feature is open.
        Guide(58);
        Ui.CurPanel<znUILobby>()!.SetData();
    }

    /// <summary>All goods of the player, added up.</summary>
    protected static double Wealth => Enum.GetValues<znE_GOODS_TYPE>().SkipLast(1).Sum(Held);

    protected static znEventInfoItem Info(int key) => Player.eventInfo.Find(info => info.key == key)!;

    /// <summary>Opens the event window at one event, as its banner does.</summary>
    protected void OpenEvent(int key)
    {
        Clear();
        Ui.CreatePopup("UIEvent", Info(key));
        Game.App.Step();
        Game.App.Step();
    }

    /// <summary>Ends the game and opens it again on the same evening.</summary>
    protected void Restart()
    {
        _gone += Game.App.Clock.RealNow / 86400;
        Game.Dispose();
        Game = new TestGame(Folder, days: Days + _gone).Started().SignedIn();
        Game.App.Run(() => Ui.CurPanel<znUILobby>());
        Game.Wait(1);
    }

    /// <summary>Lets the clock run on. The game notices it within a minute.</summary>
    protected void Sleep(double days = 1)
    {
        Game.App.Step(days * 86400);
        Game.WaitMinute();
    }

    /// <summary>Closes message boxes, rewards and other popups until no more open.</summary>
    protected void Clear()
    {
        if (Game.Box.Length > 0) Game.Press("BTN_OK");
        do
        {
            Game.Wait(1);
            Ui.AllClosePopup();
            Game.Wait(0.2);
        }
        while (Ui.IsPopupShow());
    }
}
