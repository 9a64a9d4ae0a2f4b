using System.Reflection;

namespace Wardens.Game;

/// <summary>Knows the class of the rows of each kind: it is named after the kind, unless several kinds share one.</summary>
static class RowClass
{
    static readonly Dictionary<znDataInfoType, string> Shared = new()
    {
        [znDataInfoType.GuideQuest] = "Quest",
        [znDataInfoType.DailyQuest] = "Quest",
        [znDataInfoType.WeekQuest] = "Quest",
        [znDataInfoType.Achieve] = "Quest",
        [znDataInfoType.PassDailyQuest] = "PassQuest",
        [znDataInfoType.PassWeeklyQuest] = "PassQuest",
        [znDataInfoType.PassAchieveQuest] = "PassQuest",
        [znDataInfoType.Portrait] = "PortraitFrame",
        [znDataInfoType.DialogContents] = "Dialog",
        [znDataInfoType.DialogSubQuest] = "Dialog",
        [znDataInfoType.DialogRanking] = "Dialog",
        [znDataInfoType.DialogTrial] = "Dialog",
        [znDataInfoType.DialogStory] = "Dialog",
        [znDataInfoType.EventRewardGruop] = "EventRewardGroup",
    };

    static readonly ConstructorInvoker?[] Makers = [.. Enum.GetValues<znDataInfoType>().SkipLast(1).Select(MakerOf)];

    public static Type? FindType(znDataInfoType kind) =>
        typeof(RowClass).Assembly.GetType($"{typeof(RowClass).Namespace}.znDataInfo{Shared.GetValueOrDefault(kind, kind.ToString())}");

    /// <summary>Makes a row of the kind from the columns that the reader is at.</summary>
    public static znDataInfoBase? Make(znDataInfoType kind, RowReader r) => (znDataInfoBase?)Makers[(int)kind]?.Invoke(r);

    static ConstructorInvoker? MakerOf(znDataInfoType kind) =>
        FindType(kind)?.GetConstructor([typeof(RowReader)]) is { } made ? ConstructorInvoker.Create(made) : null;
}

/// <summary>Knows the kind whose rows are of class T.</summary>
static class RowClass<T> where T : znDataInfoBase
{
    public static readonly znDataInfoType Kind = Enum.GetValues<znDataInfoType>().First(kind => RowClass.FindType(kind) == typeof(T));
}
