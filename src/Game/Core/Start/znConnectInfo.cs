using System.Text.Json;

namespace Wardens.Game;

/// <summary>The servers of one game server region.</summary>
public sealed record znVersion
{
    /// <summary>The set of servers and the region: Live_GLOBAL.</summary>
    public string Name { get; init; } = "";

    public string FB_LOGIN_URL { get; init; } = "";
    public string FB_SERVER_CONTENTS_IP { get; init; } = "";
    public string FB_SERVER_COUPON_URL { get; init; } = "";
    public string FB_SERVER_LOG_URL { get; init; } = "";
    public int CONTENTSPORT { get; init; }
}

/// <summary>The list of servers that the content server names.</summary>
public sealed record znURL
{
    /// <summary>The set of servers to use.</summary>
    public string ConnectInfo { get; init; } = "";

    /// <summary>Marks an evaluation version, which signs in as a guest by itself.</summary>
    public bool isEvaluation { get; init; }

    public string FB_SERVER_TIME_URL { get; init; } = "";
    public List<znVersion> versionList { get; init; } = [];

    /// <summary>The servers of the player's region, or none.</summary>
    public znVersion? GetVersion()
    {
        var name = $"{ConnectInfo}_{znRegionConfig.SERVER_TYPE}";
        return versionList.Find(version => version.Name == name);
    }
}

/// <summary>Which servers the game talks to.</summary>
public static class znConnectInfo
{
    public static bool ConnectInfoLoadComplete { get; internal set; }

    public static znURL info { get; private set; } = new();

    /// <summary>Reads the list of servers. A text that is not valid is logged, and the last list stays.</summary>
    public static void LoadConnectInfoJson(string text)
    {
        try
        {
            info = JsonSerializer.Deserialize<znURL>(text, znJsonAssetLoader.Options) ?? new();
            DataHost.Now = DataHost.Now with { IsEvaluation = info.isEvaluation };
            ConnectInfoLoadComplete = true;
        }
        catch (JsonException fault)
        {
            Log.Error($"ServerConnect.json: {fault.Message}");
        }
    }

    public static znVersion? GetVersion() => info.GetVersion();

    public static znFBServerInfo GetServerInfo()
    {
        if (GetVersion() is { } version) return new(version.FB_SERVER_CONTENTS_IP, version.FB_SERVER_COUPON_URL, version.FB_SERVER_LOG_URL, version.CONTENTSPORT);
        Log.Error($"ServerConnect.json names no servers {info.ConnectInfo}_{znRegionConfig.SERVER_TYPE}");
        return new("", "", "", 0);
    }
}

/// <summary>The addresses that the contents server and its companions have now.</summary>
public sealed record znFBServerInfo(string Server_Contents_IP, string Server_Coupon_URL, string Server_Log_URL, int Content_port);
