using System.Diagnostics;
using Wardens.Engine;
using Wardens.Game;
using Wardens.Services;

namespace Wardens.Bench;

/// <summary>A captain and four wardens against eight, at double speed and 60 frames a second.</summary>
public static class BattleBench
{
    /// <summary>A lamp with eight foes, and how much of the game's time is fought there.</summary>
    const int Lamp = 8, Seconds = 600;

    /// <summary>The seconds of the game that one core plays in a second while nobody watches.</summary>
    public static double Headless(string content)
    {
        var data = Directory.CreateTempSubdirectory("wardens-");
        using var app = new App(new AppSetup { Content = content, Data = data.FullName });
        using var services = GameServices.Local(new LocalSetup(app.Files.PathOf("game.db"), "1.0") { Seed = znLoginDB.Seed("1.0") }, new ServiceContext(app.Deliveries, app.Time, Log.Warning)).Value!;
        GameHost.Begin(services, GameSettings.Read(content), new Random(1));
        Showcase.Start();
        znBattleSceneBase.isUnseen = true;
        znGameInfo.Instance.ConfigData(znConfigType.SpeedX2, true, true);
        var (played, watch, isWarm) = (0d, new Stopwatch(), false);
        while (played < Seconds)
        {
            Showcase.Fight(znDataInfoManager.otherData.battleStageKey, Lamp);
            var start = app.Clock.Now;
            watch.Start();
            while (znGameInfo.Instance.battleInfo.reason == znBattleEndReason.None) app.Step();
            watch.Stop();
            if (isWarm) played += app.Clock.Now - start;
            else watch.Reset();
            isWarm = true;
        }
        znBattleSceneBase.isUnseen = false;
        data.Delete(recursive: true);
        return played / watch.Elapsed.TotalSeconds;
    }
}
