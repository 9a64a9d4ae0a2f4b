using Wardens.Engine;
using Wardens.Game;

namespace Wardens.Bench;

/// <summary>An evening in the lobby that nobody touches: the watch walks and talks, and all is drawn.</summary>
public static class LobbyBench
{
    const int Frames = 3600;

    /// <summary>Seconds in which those who fought sit down again.</summary>
    const int Rest = 5;

    /// <summary>The bytes that each frame of a minute allocates in which nothing comes out of the dark, the least first.</summary>
    public static long[] Run(string content) => BenchGame.Play(content, app =>
    {
        // The arrow of the guide leads him on.
        Player.guideQuestInfo.SetData(new() { groupType = znE_QUEST_GROUP_TYPE.Guide, key = 60, level = 1, _destValue = 60 });
        znTutorialManager.Instance.RunGuideArrow();
        var offscreen = new Offscreen();
        using var picture = offscreen.Picture(app, 60);
        var allocated = new long[Frames];
        var waves = app.Scene.Find("Camp")!.Get<LobbyWaves>()!;
        var calm = 0d;
        for (var i = 0; i < Frames;)
        {
            if (waves.Foes.Count > 0) calm = app.Clock.Now + Rest;
            var before = GC.GetAllocatedBytesForCurrentThread();
            app.Frame(1 / 60d);
            if (app.Clock.Now > calm) allocated[i++] = GC.GetAllocatedBytesForCurrentThread() - before;
        }
        // Waits for the last picture, which would else be drawn into the next measure.
        picture.Read();
        Array.Sort(allocated);
        return allocated;
    });
}
