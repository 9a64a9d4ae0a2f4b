using Wardens.Engine;
using Wardens.Game;

namespace Wardens.Bench;

/// <summary>An evening in the lobby without any input: the watch walks and talks, foes come out of the dark, and all is drawn.</summary>
public static class LobbyBench
{
    const int Frames = 3600;

    /// <summary>Length of a frame in seconds while nothing is measured.</summary>
    const double Long = 0.1;

    /// <summary>The bytes that 99 of 100 frames do not exceed, in a minute without foes.</summary>
    public static long Quiet() => Run(isWave: false, 0.99);

    /// <summary>The same for 98 of 100 frames while foes or their loot are about. Frames in which an actor speaks, appears, strikes or falls do not count.</summary>
    public static long Waves() => Run(isWave: true, 0.98);

    static long Run(bool isWave, double share) => BenchGame.Play(app =>
    {
        // Show the guide's arrow too.
        Player.guideQuestInfo.SetData(new() { groupType = znE_QUEST_GROUP_TYPE.Guide, key = 60, level = 1, _destValue = 60 });
        znTutorialManager.Instance.RunGuideArrow();
        // The size of the picture changes how long a frame takes, but not what it allocates.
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
        // The first minute only warms up.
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
        // Too few still frames say nothing about the camp.
        if (allocated.Count < Frames / 4) throw new InvalidOperationException($"Only {allocated.Count} of {Frames} frames were still.");
        allocated.Sort();
        return allocated[(int)(allocated.Count * share)];

        bool IsStill() => znCharacterManager.Instance.characterList.TrueForAll(actor => actor.comAction.busyFrame < app.Clock.Frame)
            && !bubbles.GetAll<znSpeechBubble>().Any(bubble => bubble.ActiveInTree);
    });
}
