using Wardens.Engine;
using Wardens.Game;

namespace Wardens.Bench;

/// <summary>An evening in the lobby that nobody touches: the watch walks and talks, foes come out of the dark, and all is drawn.</summary>
public static class LobbyBench
{
    const int Frames = 3600, WaveFrames = 600;

    /// <summary>What is not measured passes in longer frames.</summary>
    const double Long = 0.1;

    /// <summary>The bytes that each frame of a minute allocates in which nothing comes out of the dark, the least first.</summary>
    public static long[] Quiet() => Run(Frames, isWave: false);

    /// <summary>The same for frames in which foes are about or their loot lies there, and nobody speaks, appears, strikes or falls.</summary>
    public static long[] Waves() => Run(WaveFrames, isWave: true);

    static long[] Run(int frames, bool isWave) => BenchGame.Play(app =>
    {
        // The arrow of the guide leads him on.
        Player.guideQuestInfo.SetData(new() { groupType = znE_QUEST_GROUP_TYPE.Guide, key = 60, level = 1, _destValue = 60 });
        znTutorialManager.Instance.RunGuideArrow();
        using var picture = new Offscreen().Picture(app, 0);
        var allocated = new List<long>(frames);
        var waves = app.Scene.Find("Camp")!.Get<LobbyWaves>()!;
        var foes = waves.Foes;
        var bubbles = Ui.GetNode(znUINode.GameInstance2);
        if (!isWave)
        {
            waves.Destroy();
            foreach (var foe in foes) foe.info.SelfDead();
        }
        // The first minute is there to get warm.
        for (var warm = app.Clock.Now + 60; allocated.Count < frames;)
        {
            var (count, isMeasured) = (foes.Count, app.Clock.Now > warm);
            var before = GC.GetAllocatedBytesForCurrentThread();
            app.Frame(isMeasured ? 1 / 60d : Long);
            var bytes = GC.GetAllocatedBytesForCurrentThread() - before;
            if (isMeasured && (!isWave || count == foes.Count && IsStill())) allocated.Add(bytes);
        }
        // Waits for the last picture, which would else be drawn into the next measure.
        picture.Read();
        allocated.Sort();
        return allocated.ToArray();

        bool IsStill() => znCharacterManager.Instance.characterList.TrueForAll(actor => !actor.isDead && actor.comAction.busyFrame < app.Clock.Frame)
            && !bubbles.GetAll<znSpeechBubble>().Any(bubble => bubble.ActiveInTree);
    });
}
