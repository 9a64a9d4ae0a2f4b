namespace Wardens.Game;

/// <summary>Buttons that lead to what opens in the course of the game.</summary>
static class Doors
{
    /// <summary>The longest wait for texts of the operators, in real seconds.</summary>
    const double Patience = 2;

    /// <summary>Puts a lock before those that are still closed.</summary>
    public static void Lock(Node screen, params ReadOnlySpan<(string Button, znE_CONTENTS_OPEN_TYPE Contents)> doors)
    {
        foreach (var (button, contents) in doors) znGameUtil.SetOpen(screen, button, contents);
    }

    /// <summary>Hides those that are still closed.</summary>
    public static void Hide(Node screen, params ReadOnlySpan<(string Button, znE_CONTENTS_OPEN_TYPE Contents)> doors)
    {
        foreach (var (button, contents) in doors) znGameUtil.SetHide(screen, button, contents);
    }

    /// <summary>Opens a popup that shows what operators wrote.</summary>
    public static void OpenNews(string popup) => WithNews(() => Ui.CreatePopup(popup));

    /// <summary>Opens something once the newest texts of the operators have arrived, or the wait is over.</summary>
    public static void WithNews(Action open) => znCoroutineRunner.SetCoroutine(Newest(), open);

    /// <summary>Asks for the newest texts of the operators. The condition holds once they have arrived, or the wait is over.</summary>
    public static Func<bool> Newest()
    {
        var (check, limit) = (znAddressables.CheckText(), App.Current.Clock.RealNow + Patience);
        return () => !check.Running || App.Current.Clock.RealNow >= limit;
    }
}
