namespace Wardens.Game;

/// <summary>One step on the way into the game.</summary>
/// <param name="Name">Whom it starts, for the log.</param>
/// <param name="Run">What it does.</param>
/// <param name="Done">Whether that has led somewhere; the game waits for it.</param>
/// <param name="IsConnecting">Tells the player meanwhile that a server is asked.</param>
sealed record StartStep(string Name, Func<IEnumerator<Wait>> Run, Func<bool> Done, bool IsConnecting = false)
{
    public static StartStep Call(string name, Action call) => Until(name, call, () => true);

    public static StartStep Until(string name, Action call, Func<bool> done, bool isConnecting = false) => new(name, () => Once(call, done), done, isConnecting);

    public static StartStep Task(string name, Func<IEnumerator<Wait>> task, Func<bool>? done = null, bool isConnecting = false) =>
        new(name, task, done ?? (() => true), isConnecting);

    static IEnumerator<Wait> Once(Action call, Func<bool> done)
    {
        call();
        yield return Wait.Until(done);
    }
}
