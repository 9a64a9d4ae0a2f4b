namespace Wardens.Game;

/// <summary>One step on the way into the game.</summary>
/// <param name="Name">Its name in the log.</param>
/// <param name="Run">What it does.</param>
/// <param name="Done">Whether the step has succeeded; only then does the next one begin.</param>
/// <param name="IsConnecting">Shows the player meanwhile that the game is connecting.</param>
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
