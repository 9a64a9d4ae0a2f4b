using Wardens.Engine;
using Wardens.Game;
using Wardens.Services;

namespace Wardens.Bench;

/// <summary>An evening in the lobby that nobody touches: the watch walks and talks, and all is drawn.</summary>
public static class LobbyBench
{
    const int Frames = 3600;

    /// <summary>The bytes that each frame of a minute allocates in which nothing comes out of the dark, the least first.</summary>
    public static long[] Run(string content)
    {
        var data = Directory.CreateTempSubdirectory("wardens-");
        using var app = new App(new AppSetup { Content = content, Data = data.FullName });
        using var services = GameServices.Local(new LocalSetup(app.Files.PathOf("game.db"), "1.0") { Seed = znLoginDB.Seed("1.0") }, new ServiceContext(app.Deliveries, app.Time, Log.Warning)).Value!;
        GameHost.Begin(services, GameSettings.Read(content));
        app.LoadScene("LoginScene");
        app.Run(() => znGlobalObject.isLoadComplete, 60);
        znAccountManager.Instance.Login(znLoginType.Guest, () => znGlobalObject.getInstance().Run(znGlobalObject.getInstance().C_LoginReq()), _ => { });
        Showcase.ToLobby();
        // Somebody for whom all is open, with the pass of the season and the feasts that take turns.
        Showcase.Fill(znGameInfo.Instance);
        app.Run(() => znUIManager.Instance.CurPanel<znUILobby>(), 60);
        znUIManager.Instance.CurPanel<znUILobby>()!.SetData();
        // The arrow of the guide leads him on.
        znGameInfo.Instance.guideQuestInfo.SetData(new() { groupType = znE_QUEST_GROUP_TYPE.Guide, key = 60, level = 1, _destValue = 60 });
        znTutorialManager.Instance.RunGuideArrow();
        var offscreen = new Offscreen();
        using var picture = offscreen.Picture(app, 60);
        var allocated = new long[Frames];
        var waves = app.Scene.Find("Camp")!.Get<LobbyWaves>()!;
        for (var i = 0; i < Frames;)
        {
            var before = GC.GetAllocatedBytesForCurrentThread();
            app.Frame(1 / 60d);
            if (waves.Foes.Count == 0) allocated[i++] = GC.GetAllocatedBytesForCurrentThread() - before;
        }
        // Waits for the last picture, which would else be drawn into the next measure.
        picture.Read();
        data.Delete(recursive: true);
        Array.Sort(allocated);
        return allocated;
    }
}
