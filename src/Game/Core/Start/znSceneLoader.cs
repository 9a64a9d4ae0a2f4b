/*
 * Switches scenes by name through znGlobalObject; the change to the login first stops the local
 * server and clears managers, while the others go straight to the load.
 */
namespace Wardens.Game;

/// <summary>Leads from scene to scene.</summary>
public static class znSceneLoader
{
    /// <summary>Leaves everything behind and begins again at the login.</summary>
    public static void LoadLoginScene()
    {
        znGlobalObject.getInstance().ForceMoveClear(true);
        znGlobalObject.isLoadComplete = false;
        znLocalServer.Instance.SaveAndStop();
        znFBManager.Instance.Clear();
        znRankingManager.Instance.Clear();
        // Comes last, so the local server has been told to save and stop before the change is
        // requested.
        znGlobalObject.LoadScene("LoginScene");
    }

    public static void LoadLobbyScene() => znGlobalObject.LoadScene("LobbyScene");

    public static void LoadBattleScene() => znGlobalObject.LoadScene("BattleScene");

    public static void LoadEmptyScene() => znGlobalObject.LoadScene("EmptyScene");

    public static void LoadStoryScene() => znGlobalObject.LoadScene("StoryScene");
}
