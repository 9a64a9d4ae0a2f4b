using Wardens.Engine;
using Wardens.Game;

namespace Wardens.Bench;

/// <summary>An evening in the lobby that nobody touches: the watch walks and talks, foes come out of the dark, and all is drawn.</summary>
public static class LobbyBench
{
    const int Frames = 3600;

    /// <summary>What is not measured passes in longer frames.</summary>
    const double Long = 0.1;

    /// <summary>The bytes that 99 of 100 frames of a minute stay within in which nothing comes out of the dark.</summary>
    public static long Quiet() => Run(isWave: false, 0.99);

    /// <summary>The same for 98 of 100 while foes or their loot are about, of those frames of the minute in which nobody speaks, appears, strikes or falls.</summary>
    public static long Waves() => Run(isWave: true, 0.98);

    static long Run(bool isWave, double share) => BenchGame.Play(app =>
    {
        // The arrow of the guide leads him on.
        Player.guideQuestInfo.SetData(new() { groupType = znE_QUEST_GROUP_TYPE.Guide, key = 60, level = 1, _destValue = 60 });
        znTutorialManager.Instance.RunGuideArrow();
        // What is allocated does not ask how large the picture is; how long it takes does.
        app.Screen.Resize(320, 180);
        using var picture = new Offscreen().Picture(app, 0);
        var allocated = new List<long>(Frames);
        var waves = app.Scene.Find("Camp")!.Get<LobbyWaves>()!;
        var foes = waves.Foes;
        var bubbles = Ui.GetNode(znUINode.GameInstance2);
        if (!isWave)
        {
            waves.Destroy();
            foreach (var foe in foes) foe.info.SelfDead();
        }
        // The first minute is there to get warm.
        for (var warm = app.Clock.Now + 60; app.Clock.Now < warm;) app.Frame(Long);
        for (var frame = 0; frame < Frames; frame++)
        {
            var count = foes.Count;
            var before = GC.GetAllocatedBytesForCurrentThread();
            app.Frame(1 / 60d);
            var bytes = GC.GetAllocatedBytesForCurrentThread() - before;
            if (!isWave || count == foes.Count && IsStill()) allocated.Add(bytes);
        }
        // Waits for the last picture, which would else be drawn into the next measure.
        picture.Read();
        // A camp that never rests has not been measured.
        if (allocated.Count < Frames / 4) throw new InvalidOperationException($"Only {allocated.Count} of {Frames} frames were still.");
        allocated.Sort();
        return allocated[(int)(allocated.Count * share)];

        bool IsStill() => znCharacterManager.Instance.characterList.TrueForAll(actor => actor.comAction.busyFrame < app.Clock.Frame)
            && !bubbles.GetAll<znSpeechBubble>().Any(bubble => bubble.ActiveInTree);
    });
}
