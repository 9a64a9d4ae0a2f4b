using static Wardens.Game.znDataInfoManager;

namespace Wardens.Game;

/// <summary>Buttons that lead to what opens in the course of the game.</summary>
static class Doors
{
    /// <summary>Puts a lock before those that are still closed.</summary>
    public static void Lock(Node screen, params ReadOnlySpan<(string Button, znE_CONTENTS_OPEN_TYPE Contents)> doors)
    {
        foreach (var (button, contents) in doors) screen.Find(button)?.Find("LockInfo")?.Active = !otherDataList.IsContentsOpen(contents);
    }

    /// <summary>Hides those that are still closed.</summary>
    public static void Hide(Node screen, params ReadOnlySpan<(string Button, znE_CONTENTS_OPEN_TYPE Contents)> doors)
    {
        foreach (var (button, contents) in doors) screen.Find(button)?.Active = otherDataList.IsContentsOpen(contents);
    }

    /// <summary>True when the player may go there; otherwise he is told what is missing.</summary>
    public static bool IsOpen(znE_CONTENTS_OPEN_TYPE contents) => otherDataList.ContentsCheckAndMessage(contents);

    /// <summary>Brings the texts up to date before it opens a popup that shows what operators wrote.</summary>
    public static void OpenNews(string popup)
    {
        znAddressables.CheckText();
        znCoroutineRunner.SetCoroutine(() => znGameText.loadComplete, () => znUIManager.Instance.CreatePopup(popup));
    }
}
