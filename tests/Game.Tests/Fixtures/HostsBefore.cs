namespace Wardens.Game.Tests;

/// <summary>Remembers the hosts before a test or a game replaces them, and restores them at the end.</summary>
sealed class HostsBefore : IDisposable
{
    readonly DataHost _data = DataHost.Now;
    readonly RulesHost _rules = RulesHost.Now;
    readonly (Action<string>?, Func<string, string>) _texts = (znErrorLog.ShowBox, Text.Translate);

    public void Dispose()
    {
        (DataHost.Now, RulesHost.Now) = (_data, _rules);
        (znErrorLog.ShowBox, Text.Translate) = _texts;
        znGameText.Clear();
        // The currency sign of the store that was open last.
        znDataInfoShop.nationValue = "";
    }
}
