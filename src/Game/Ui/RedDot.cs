namespace Wardens.Game;

/// <summary>The red dot of a button, its child "Notify": something waits behind it.</summary>
static class RedDot
{
    /// <summary>The dot of a button; none, with a line in the log, when its layout has none.</summary>
    public static Node? FindIn(Node button)
    {
        if (button.Find("Notify") is { } dot) return dot;
        Log.Error($"{button.Name} / Notify 없음!");
        return null;
    }

    public static void ShowDotIf(this Node button, bool isWaiting)
    {
        if (FindIn(button) is { } dot) dot.Active = isWaiting;
    }

    public static void ShowDotIf(this Component button, bool isWaiting) => button.Node.ShowDotIf(isWaiting);

    /// <summary>A button that is grey, and has no dot, as long as there is nothing to use it for; a press then says so.</summary>
    public static void GreyOutUnless(this Button button, bool isPossible)
    {
        button.LooksDisabled = !isPossible;
        button.ShowDotIf(isPossible);
    }

    /// <summary>A button that can be pressed only while it has something to give, and says so.</summary>
    public static void EnableIf(this Button button, bool isPossible)
    {
        button.Interactable = isPossible;
        button.ShowDotIf(isPossible);
    }
}
