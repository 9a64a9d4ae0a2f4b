using Wardens.Engine;

namespace Wardens.Game.Tests;

/// <summary>What the hosts held before a test or a game put something of its own there; they get it back at the end.</summary>
sealed class HostsBefore : IDisposable
{
    readonly (Func<DateTime>, Random, IPlayerFacts, Action<string>, Action<znDataInfoStat, znDataInfoSkill?>) _data =
        (DataHost.ServerTime, DataHost.Random, DataHost.Player, DataHost.Toast, DataHost.SetGraphStat);

    readonly (IScreens, Action<string, string, Image>, Func<bool>, Func<string, znFindType>, Action<znE_QUEST_TYPE, string, double>) _rules =
        (RulesHost.Screens, RulesHost.SetImage, RulesHost.IsOnline, RulesHost.GetFindType, RulesHost.ReportGuideQuest);

    readonly (Action<string>?, Func<string, string>) _texts = (znErrorLog.ShowBox, Text.Translate);

    public void Dispose()
    {
        (DataHost.ServerTime, DataHost.Random, DataHost.Player, DataHost.Toast, DataHost.SetGraphStat) = _data;
        (RulesHost.Screens, RulesHost.SetImage, RulesHost.IsOnline, RulesHost.GetFindType, RulesHost.ReportGuideQuest) = _rules;
        (znErrorLog.ShowBox, Text.Translate) = _texts;
        znGameText.Clear();
    }
}
