using System.Text.Json;

namespace Wardens.Game;

/// <summary>Whether a server lets players in.</summary>
public enum znConnectState { Disable, Enable, Maintenance }

/// <summary>What the operators tell about their server.</summary>
public sealed class znFBConnectInfo
{
    /// <summary>A name of <see cref="znConnectState"/>.</summary>
    public string state = nameof(znConnectState.Disable);

    /// <summary>The text key of the message during maintenance, and the time that it names.</summary>
    public string message = "GT_Server_Maintenace", time = "";

    /// <summary>The text key of a notice for all players.</summary>
    public string notice = "";

    public znConnectState STATE => state switch
    {
        nameof(znConnectState.Enable) => znConnectState.Enable,
        nameof(znConnectState.Maintenance) => znConnectState.Maintenance,
        _ => znConnectState.Disable,
    };

    public string GetMessage() => znGameText.GetText(message, time.Length == 0 ? "" : znGameText.GetText("GT_Server_Maintenace_Time", time));

    public string GetNotice() => znGameText.GetText(notice);

    public bool isNoticeExist() => notice.Length > 0 && GetNotice().Trim() is { Length: > 0 } text && text != notice;
}

/// <summary>The first database of a server: whether it is open and for which versions, its accounts, and the game databases that they are spread over.</summary>
public sealed class znLoginDB : znFirebaseDBBase
{
    internal const string UserNode = "UserInfo";

    const string ConnectNode = "ConnectInfo", VersionNode = "Version";

    /// <summary>None before the first answer.</summary>
    public znFBConnectInfo? connectInfo { get; private set; }

    /// <summary>False when the server asks for a newer version.</summary>
    public bool isVersionSame { get; private set; } = true;

    public znConnectState state => connectInfo?.STATE ?? znConnectState.Disable;

    /// <summary>The first content of a new server's database: it is open for this version, and has one game database.</summary>
    public static Dictionary<string, string> Seed(string version) => new()
    {
        ["login"] = JsonSerializer.Serialize(new
        {
            ConnectInfo = new { state = nameof(znConnectState.Enable) },
            Version = version,
            gateway = new { dbInfos = new[] { new { URL_DB = "game", URL_Community = "community", URL_Ranking = "ranking" } } },
        }),
    };

    /// <summary>Opens the database, and hears from now on whether the server is open, and for which versions.</summary>
    public override void Init(string url)
    {
        connectInfo = null;
        base.Init(url);
        // The version comes first, so that both are known to those who wait for the state.
        reference.Listen([VersionNode], Change.Value, version => UpdateVersionCheck(version.Json));
        reference.Listen([ConnectNode], Change.Value, info =>
        {
            if (info.Json is null) SetValue(connectInfo = new(), ConnectNode);
            else connectInfo = SavedJson.Read<znFBConnectInfo>(info.Json);
        });
    }

    /// <summary>The first number that differs decides. Versions that are written otherwise count as too old.</summary>
    public static bool IsNewEnough(string version, string oldest)
    {
        if (oldest.Length == 0 || version == oldest) return true;
        var (own, asked) = (version.Split('.'), oldest.Split('.'));
        if (own.Length != asked.Length) return false;
        foreach (var (mine, other) in own.Zip(asked))
        {
            if (!int.TryParse(mine, out var a) || !int.TryParse(other, out var b)) return false;
            if (a != b) return a > b;
        }
        return true;
    }

    public void SaveUserInfo(znAccountData account)
    {
        if (account.accountID.Length == 0) Log.Error("firebase setvalue id null !");
        else if (znFBManager.Instance.duplicateLogin) Log.Error("중복 로그인 상태!");
        else SetValue(account, UserNode, account.accountID);
    }

    /// <summary>Compares this version with the oldest that the server accepts.</summary>
    void UpdateVersionCheck(string? json)
    {
        var oldest = json is null ? "" : JsonSerializer.Deserialize<string>(json)!;
        isVersionSame = IsNewEnough(GameHost.Services.Device.Version, oldest);
        if (!isVersionSame) Log.Warning($"The server asks for version {oldest}");
    }
}
