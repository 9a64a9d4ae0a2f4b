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
    static readonly Dictionary<znBlockType, string> blockDesc = new()
    {
        [znBlockType.Connect] = "GT_Block_Connect", [znBlockType.Chat] = "BlackUser", [znBlockType.Shop] = "BlackUser",
    };

    /// <summary>How the player signed in the last time; None for a new one.</summary>
    public znLoginType checkLoginType { get; set; }

    /// <summary>None before the sign-in.</summary>
    public znAccountData? data { get; set; }

    public bool loaded => data is not null;
    public string accountID => data?.accountID ?? "";
    public string gameID => data?.gameID ?? "";
    public string nickName => data?.nickName ?? "";
    public int level => data?.level ?? 0;
    public bool isAdmin => data?.admin == true;
    public bool isGameMaster => data?.gameMaster == true;

    /// <summary>Tells whether the account may do something; one that may not even play is told so, and the game ends.</summary>
    public bool CheckBlock(znBlockType type)
    {
        if (znLocalServer.Instance.db_blockInfo.blockInfo.Get(type) is null) return true;
        if (blockDesc.TryGetValue(type, out var text)) Ui.ImmutabilityMessageBoxGameText(text, znGlobalObject.Quit, isQuit: true);
        else znErrorLog.Print(true, znErrorLog.ERROR_CONNECT, type);
        return false;
    }
}
