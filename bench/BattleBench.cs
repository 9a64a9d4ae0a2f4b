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

    /// <summary>The bytes that the frames of a shown battle allocate in which nobody strikes or casts, the least first.</summary>
    public static long[] Garbage(string content) => In(content, app =>
    {
        Showcase.Fight(znDataInfoManager.otherData.battleStageKey, Lamp);
        var offscreen = new Offscreen();
        using var picture = offscreen.Picture(app, 3);
        var (allocated, isQuiet) = (new List<long>(), true);
        foreach (var actor in znCharacterManager.Instance.characterList)
        {
            var told = actor.cbDamage;
            actor.cbDamage = (who, damage) =>
            {
                isQuiet = false;
                told?.Invoke(who, damage);
            };
        }
        while (znGameInfo.Instance.battleInfo.reason == znBattleEndReason.None && allocated.Count < 3000)
        {
            isQuiet = true;
            var before = GC.GetAllocatedBytesForCurrentThread();
            app.Frame(1 / 60d);
            if (isQuiet) allocated.Add(GC.GetAllocatedBytesForCurrentThread() - before);
        }
        picture.Read();
        allocated.Sort();
        return allocated.ToArray();
    });

    /// <summary>The seconds of the game that one core plays in a second while nobody watches.</summary>
    public static double Headless(string content) => In(content, app =>
    {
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
        return played / watch.Elapsed.TotalSeconds;
    });

    /// <summary>Measures in a game whose player stands in the lobby.</summary>
    static T In<T>(string content, Func<App, T> measure)
    {
        var data = Directory.CreateTempSubdirectory("wardens-");
        T result;
        using (var app = new App(new AppSetup { Content = content, Data = data.FullName }))
        {
            using var services = GameServices.Local(new LocalSetup(app.Files.PathOf("game.db"), "1.0") { Seed = znLoginDB.Seed("1.0") }, new ServiceContext(app.Deliveries, app.Time, Log.Warning)).Value!;
            GameHost.Begin(services, GameSettings.Read(content), new Random(1));
            // What it knows is of the game before.
            znGlobalObject.getInstance();
            Showcase.Start();
            result = measure(app);
        }
        data.Delete(recursive: true);
        return result;
    }
}
