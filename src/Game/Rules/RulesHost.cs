namespace Wardens.Game;

/// <summary>What the rules ask of the program around them. Clock, dice and facts about the player stand in <see cref="DataHost"/>.</summary>
public sealed record RulesHost
{
    public static RulesHost Now { get; set; } = new();

    public Func<bool> IsOnline { get; init; } = () => true;

    public IScreens Screens { get; init; } = new NoScreens();

    /// <summary>Shows a picture of an atlas: atlas, picture, image.</summary>
    public Action<string, string, Image> SetImage { get; init; } = (_, _, _) => { };

    /// <summary>The characters among which a named search looks for targets. Passive skills need to know that outside of battles too.</summary>
    public Func<string, znFindType> GetFindType { get; init; } = _ => znFindType.Self;

    /// <summary>Tells the guide quest what the player did: the kind, what exactly, and how much of it.</summary>
    public Action<znE_QUEST_TYPE, string, double> ReportGuideQuest { get; init; } = (_, _, _) => { };

    sealed class NoScreens : IScreens
    {
        public void MessageBox(string message, Action? cb_ok, Action? cb_cancel) => Log.Info(message);
    }
}

/// <summary>The characters among which a target is sought.</summary>
public enum znFindType
{
    All, Ally, Enemy, AITarget, Collider, Self, AllyWithoutSelf, AllWithoutSelf, RandomEnemy, FarEnemy, AllyHPLow, Deck, AllLeader,
    Position, ShieldTarget, Attribute, TribeType
}
