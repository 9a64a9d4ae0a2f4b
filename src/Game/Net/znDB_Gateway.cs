namespace Wardens.Game;

/// <summary>The game databases of a server.</summary>
public sealed class znFBDBGateway
{
    public List<znFBDBInfo> dbInfos = [];

    /// <summary>The one with the fewest players; of several the first.</summary>
    public znFBDBInfo? GetDBInfo() => dbInfos.MinBy(info => info.userCount);

    public znFBDBInfo? GetDBInfo(int index)
    {
        if (index >= 0 && index < dbInfos.Count) return dbInfos[index];
        Log.Error("Gateway Index Error!");
        return null;
    }
}

/// <summary>The addresses of a game database and of those that belong to it, and how many players it holds.</summary>
public sealed class znFBDBInfo
{
    public int userCount;
    public string URL_DB = "", URL_Community = "", URL_Ranking = "";
}

/// <summary>Spreads the players over the game databases.</summary>
public sealed class znDB_Gateway
{
    const string Node = "gateway";

    public bool isLoaded { get; private set; }

    public znFBDBGateway gateway { get; private set; } = new();

    public void Load()
    {
        isLoaded = false;
        znFBManager.Instance.login.GetValue(json =>
        {
            if (json is not null) gateway = SavedJson.Read<znFBDBGateway>(json);
            isLoaded = gateway.dbInfos.Count > 0;
            if (!isLoaded) Log.Error("DBInfo Count == 0");
        }, Node);
    }

    /// <summary>Gives a new account its place and opens it.</summary>
    public void NewUser(znAccountData account)
    {
        if (gateway.GetDBInfo() is not { } info) return;
        info.userCount++;
        account.gatewayIndex = gateway.dbInfos.IndexOf(info);
        var login = znFBManager.Instance.login;
        login.SetValue(info.userCount, Node, nameof(gateway.dbInfos), $"{account.gatewayIndex}", nameof(info.userCount));
        login.SaveUserInfo(account);
        InitGameDB(account.gatewayIndex);
    }

    public void InitGameDB(int index)
    {
        if (gateway.GetDBInfo(index) is { } info) znFBManager.Instance.InitGameDB(info);
    }
}
