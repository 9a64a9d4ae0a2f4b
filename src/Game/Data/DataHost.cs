namespace Wardens.Game;

/// <summary>What the game data needs from the layers above it. Always replaced as a whole: anything that is not set gets its default, as without a game.</summary>
public sealed record DataHost
{
    public static DataHost Now { get; set; } = new();

    public Func<DateTime> ServerTime { get; init; } = () => DateTime.MinValue;

    /// <summary>Receives the first stats and the main skill of each warden, to find the bounds of the stat graphs.</summary>
    public Action<znDataInfoStat, znDataInfoSkill?> SetGraphStat { get; init; } = (_, _) => { };

    public Random Random { get; init; } = new();

    /// <summary>The random source for what is only seen and heard, so that a battle ends the same way whether it is shown or not.</summary>
    public Random CosmeticRandom { get; init; } = new();

    public IPlayerFacts Player { get; init; } = new Nobody();

    /// <summary>Shows a short message to the player.</summary>
    public Action<string> Toast { get; init; } = _ => { };

    /// <summary>True when the server list marks this game as an evaluation version.</summary>
    public bool IsEvaluation { get; init; }

    sealed class Nobody : IPlayerFacts;
}

/// <summary>The few facts about the player that the tables ask for. Without a player there are none.</summary>
public interface IPlayerFacts
{
    int? CharacterLevel => null;

    /// <summary>The index of the current guide quest.</summary>
    int? GuideQuestIndex => null;

    bool IsTrialValid => false;

    /// <summary>Whether a product is used up; none when the player has no record of it.</summary>
    bool? IsShopComplete(int key) => null;

    /// <summary>Whether a costume is owned; none when the player has no record of it.</summary>
    bool? HasCostume(int key) => null;

    bool HasGoods(znE_GOODS_TYPE type, double amount) => false;

    /// <summary>The level at which artifacts are drawn.</summary>
    int ArtifactGachaLevel => 0;

    IReadOnlyList<IOwnedArtifact> Artifacts => [];

    /// <summary>The three-day pass: whether it was bought, its day, and the last day whose reward was taken.</summary>
    (bool IsBuy, int Day, int RewardDay) ThreeDayPass => default;
}

/// <summary>A player's record of an artifact.</summary>
public interface IOwnedArtifact
{
    int pKey { get; }

    /// <summary>0 until the player has it.</summary>
    int pLevel { get; }

    float pCount { get; }
}
