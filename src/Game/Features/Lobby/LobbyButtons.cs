namespace Wardens.Game;

/// <summary>Buttons that lead to what opens in the course of the game.</summary>
static class LobbyButtons
{
    /// <summary>The longest wait for texts of the operators, in real seconds.</summary>
    const double NewsTimeout = 2;

    /// <summary>Puts a lock before those that are still closed.</summary>
    public static void Lock(Node screen, params ReadOnlySpan<(string Button, znE_CONTENTS_OPEN_TYPE Contents)> buttons)
    {
        foreach (var (button, contents) in buttons) znGameUtil.SetOpen(screen, button, contents);
    }

    /// <summary>Hides those that are still closed.</summary>
    public static void Hide(Node screen, params ReadOnlySpan<(string Button, znE_CONTENTS_OPEN_TYPE Contents)> buttons)
    {
        foreach (var (button, contents) in buttons) znGameUtil.SetHide(screen, button, contents);
    }

    /// <summary>Opens a popup that shows what operators wrote.</summary>
    public static void OpenNews(string popup) => OpenAfterNews(() => Ui.CreatePopup(popup));

    /// <summary>Opens something once the newest texts of the operators have arrived, or the wait is over.</summary>
    public static void OpenAfterNews(Action open) => znCoroutineRunner.SetCoroutine(LoadNews(), open);

    /// <summary>Asks for the newest texts of the operators. The condition holds once they have arrived, or the wait is over.</summary>
    public static Func<bool> LoadNews()
    {
        var (check, limit) = (znAddressables.CheckText(), App.Current.Clock.RealNow + NewsTimeout);
        return () => !check.Running || App.Current.Clock.RealNow >= limit;
    }
}
