using System.Diagnostics;
using Wardens.Engine;
using Wardens.Game;

namespace Wardens.Bench;

/// <summary>A captain and four wardens against eight, at double speed and 60 frames a second.</summary>
public static class BattleBench
{
    /// <summary>A lamp with eight foes.</summary>
    public const int Lamp = 8;

    /// <summary>Seconds of the game's time that are fought there.</summary>
    const int Seconds = 600;

    /// <summary>Frames of a second.</summary>
    const int Second = 60;

    /// <summary>Seconds until the loot of a fallen foe has flown to the player.</summary>
    const double Loot = 4;

    /// <summary>The frame of the last hit.</summary>
    static long _lastHit;

    /// <summary>When an actor last fell.</summary>
    static double _lastFall;

    static (long[] Quiet, double Second)? _garbage;

    /// <summary>The bytes that three drawn battles allocate: those of each frame in which no fighter strikes, casts or has just fallen, the least first, and those of an average
    /// second. The average leaves out only the frames in which a character falls, because the server then judges, rewards and saves.</summary>
    public static (long[] Quiet, double Second) Garbage() => _garbage ??= BenchGame.Play(app =>
    {
        using var picture = new Offscreen().Picture(app, 0);
        // The first fight fills the caches of what is drawn.
        Fight(app, _ => { });
        var (quiet, all, start) = (new List<long>(10000), 0L, app.Clock.RealNow);
        // A fight has only about a hundred quiet frames, and some still draw a letter for the first time, because words over a head can stand between two pixels.
        for (var fight = 0; fight < 3; fight++)
            Fight(app, bytes =>
            {
                if (_lastFall < app.Clock.Now) all += bytes;
                if (_lastHit < app.Clock.Frame && _lastFall < app.Clock.Now - Loot
                    && znCharacterManager.Instance.characterList.TrueForAll(actor => actor.comAction.busyFrame < app.Clock.Frame)) quiet.Add(bytes);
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

    /// <summary>The milliseconds of processor time, of all threads together, that a drawn frame takes in the heaviest second with at least this many foes.</summary>
    public static double Drawn(int stage, int step, int foes) => BenchGame.Play(app =>
    {
        using var picture = new Offscreen().Picture(app, 0);
        var row = znDataInfoManager.Find<znDataInfoStage>(stage)!;
        var heaviest = 0d;
        // In the first fight pictures are drawn, and code is compiled.
        foreach (var isMeasured in (bool[])[false, true])
        {
            if (!Showcase.Fight(stage, step, Showcase.OpenWay(row, step))) throw new InvalidOperationException($"Step {step} of stage {stage} cannot be fought.");
            while (Standing() >= foes)
            {
                var before = Environment.CpuUsage.TotalTime;
                for (var frame = 0; frame < Second; frame++) app.Frame(1d / Second);
                // Waits for the last picture.
                picture.Read();
                if (isMeasured) heaviest = Math.Max(heaviest, (Environment.CpuUsage.TotalTime - before).TotalMilliseconds / Second);
            }
            app.Run(static () => Player.battleInfo.reason != znBattleEndReason.None, 100);
        }
        return heaviest;

        static int Standing() => znCharacterManager.Instance.characterList.Count(actor => !actor.isDead && actor.info.data.teamType == znTeamType.Enemy);
    });

    /// <summary>The seconds of an unseen game that one core plays in a second.</summary>
    public static double Headless() => BenchGame.Play(app =>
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
