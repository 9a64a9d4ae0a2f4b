namespace Wardens.Game;

/// <summary>How a player signs in.</summary>
public enum znLoginType { None, Google, Guest, Apple, Editor }

/// <summary>An account as the login database keeps it.</summary>
public sealed class znAccountData
{
    public znLoginType loginType;

    /// <summary>The id of the sign-in, and the id under which the player's documents stand.</summary>
    public string accountID = "", gameID = "";

    public string nickName = "";
    public int level = 1;
    public bool skipTutorial;

    /// <summary>Which of the game databases holds the player's documents.</summary>
    public int gatewayIndex;

    public bool admin, gameMaster;

    /// <summary>The languages of the devices that were used, separated by commas.</summary>
    public string cultureName = "";
}

/// <summary>Knows who plays.</summary>
public sealed partial class znAccountManager : znSingleton<znAccountManager>
{
    /// <summary>None before the sign-in.</summary>
    public znAccountData? data { get; set; }

    public bool loaded => data is not null;
    public string accountID => data?.accountID ?? "";
    public string gameID => data?.gameID ?? "";
    public bool isAdmin => data?.admin == true;
    public bool isGameMaster => data?.gameMaster == true;
}
