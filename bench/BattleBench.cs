using System.Diagnostics;
using Wardens.Engine;
using Wardens.Game;

namespace Wardens.Bench;

/// <summary>A captain and four wardens against eight, at double speed and 60 frames a second.</summary>
public static class BattleBench
{
    /// <summary>Here eight foes wait.</summary>
    public const int Lamp = 8;

    /// <summary>How much of the game's time is fought there.</summary>
    const int Seconds = 600;

    /// <summary>Seconds until the loot of somebody who fell has flown home.</summary>
    const double Loot = 4;

    /// <summary>The frame in which somebody was hit last.</summary>
    static long _lastHit;

    /// <summary>When somebody fell last.</summary>
    static double _lastFall;

    /// <summary>The bytes that the frames of a shown battle allocate in which nobody strikes, casts or has just fallen, the least first; and what a second of it allocates,
    /// from the first frame to the last blow. Only the frames in which somebody falls are left out of that: the server then judges, rewards and saves.</summary>
    public static (long[] Quiet, double Second) Garbage(string content) => BenchGame.Play(content, app =>
    {
        using var picture = new Offscreen().Picture(app, 0);
        // What is drawn for the first time is kept.
        Fight(app, _ => { });
        var (quiet, all, start) = (new List<long>(10000), 0L, app.Clock.RealNow);
        Fight(app, bytes =>
        {
            if (_lastFall < app.Clock.Now) all += bytes;
            if (_lastHit < app.Clock.Frame && _lastFall < app.Clock.Now - Loot && znCharacterManager.Instance.characterList.TrueForAll(actor => actor.comAction.busyFrame < app.Clock.Frame)) quiet.Add(bytes);
        });
        picture.Read();
        quiet.Sort();
        return (quiet.ToArray(), all / (app.Clock.RealNow - start));
    });

    /// <summary>Shows a battle to its end, and tells what each frame allocates.</summary>
    static void Fight(App app, Action<long> told)
    {
        Showcase.Fight(znDataInfoManager.otherData.battleStageKey, Lamp);
        foreach (var actor in znCharacterManager.Instance.characterList)
        {
            actor.cbDamage += (_, _) => _lastHit = app.Clock.Frame;
            actor.cbDead += _ => _lastFall = app.Clock.Now;
        }
        for (var end = app.Clock.RealNow + 60; Player.battleInfo.reason == znBattleEndReason.None && app.Clock.RealNow < end;)
        {
            var before = GC.GetAllocatedBytesForCurrentThread();
            app.Frame(1 / 60d);
            told(GC.GetAllocatedBytesForCurrentThread() - before);
        }
    }

    /// <summary>The seconds of the game that one core plays in a second while nobody watches.</summary>
    public static double Headless(string content) => BenchGame.Play(content, app =>
    {
        znBattleSceneBase.isUnseen = true;
        Player.ConfigData(znConfigType.SpeedX2, true, true);
        var (played, watch, isWarm) = (0d, new Stopwatch(), false);
        while (played < Seconds)
        {
            Showcase.Fight(znDataInfoManager.otherData.battleStageKey, Lamp);
            var start = app.Clock.Now;
            watch.Start();
            while (Player.battleInfo.reason == znBattleEndReason.None) app.Step();
            watch.Stop();
            if (isWarm) played += app.Clock.Now - start;
            else watch.Reset();
            isWarm = true;
        }
        znBattleSceneBase.isUnseen = false;
        return played / watch.Elapsed.TotalSeconds;
    });
}
