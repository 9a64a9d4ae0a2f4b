using System.Globalization;

namespace Wardens.Game;

/// <summary>What the operators announce beside the game.</summary>
public enum znClientNoticeType { None, ServerCheck, ClientCheck }

/// <summary>Whether there is a newer version, and whether it is needed.</summary>
public enum znClientUpdateType { None, Necessary, Advice }

/// <summary>What the web tells about the client: announcements, the newest version, and where its files lie.</summary>
public static class znWebClientInfo
{
    const char ByteOrderMark = '\uFEFF';

    public static znClientNoticeType p_client_notice_type { get; private set; }
    public static string p_notic_end_time { get; private set; } = "";
    public static znClientUpdateType p_client_update_type { get; private set; }

    /// <summary>The folders of the policies and of all other files on the web. Without one nothing is fetched.</summary>
    public static string _TOS_CDN { get; set; } = "";

    /// <inheritdoc cref="_TOS_CDN"/>
    public static string _DATA_CDN { get; set; } = "";

    public static string TOS_PRIVACY_POLICY => $"TOS_PrivacyPolicy_{znRegionConfig.LANGUAGE_TYPE}.txt";

    public static string TOS_ACCESS_TERMS => $"TOS_AccessTerms_{znRegionConfig.LANGUAGE_TYPE}.txt";

    /// <summary>Reads the version text: "key=value", one a line. Missing, duplicate and invalid entries leave the known value.</summary>
    public static void LoadInfo(string strInfo)
    {
        var entries = strInfo.Replace("\r", "").TrimStart(ByteOrderMark).Split('\n').Where(line => !line.StartsWith(';'))
            .Select(line => line.Split('=', 2)).Where(entry => entry is [_, { Length: > 0 }]).ToLookup(entry => entry[0].ToLowerInvariant(), entry => entry[1]);
        if (entries["notice"].ToList() is [var notice] && int.TryParse(notice, CultureInfo.InvariantCulture, out var type) && Enum.IsDefined((znClientNoticeType)type))
            p_client_notice_type = (znClientNoticeType)type;
        if (entries["notice_time"].ToList() is [var time]) p_notic_end_time = time;
    }

    /// <summary>Compares this version with the one that is asked for: "major.minor.patch".</summary>
    public static void SetClientVersion(string client_version)
    {
        if (GetUpdateType(client_version, GameHost.Services.Device.Version) is not znClientUpdateType.None and var update) p_client_update_type = update;
    }

    internal static znClientUpdateType GetUpdateType(string asked, string build)
    {
        if (Parts(asked) is not var (major, minor, patch) || Parts(build) is not var (ownMajor, ownMinor, ownPatch)) return znClientUpdateType.None;
        var order = (ownMajor, ownMinor).CompareTo((major, minor));
        return order < 0 ? znClientUpdateType.Necessary : order == 0 && ownPatch < patch ? znClientUpdateType.Advice : znClientUpdateType.None;
    }

    public static void _Info_LoadTOSPrivacyPolicy(string version) => Load("tos_privacy_policy", _TOS_CDN, TOS_PRIVACY_POLICY, version);

    public static void _Info_LoadTOSAccessTerms(string version) => Load("tos_access_terms", _TOS_CDN, TOS_ACCESS_TERMS, version);

    public static void _Info_LoadGameData(string version) => Load("data", _DATA_CDN, "GameData.byte", version);

    public static void _info_laodGameText(string version) => Load("text", _DATA_CDN, znGameText.p_bin_text_file_service_name + ".byte", version);

    internal static void _SaveGameData(znDownInfo downInfo, bool error)
    {
        if (error) znDownloadManager.Instance.p_error_key = "GT_Web_Down_Error_Ver";
    }

    static void Load(string key, string folder, string file, string version)
    {
        if (folder.Length > 0) znDownloadManager.Instance.AddDown(new(key, file, version, folder + file, save_local: true, null));
    }

    static (int Major, int Minor, int Patch)? Parts(string version) =>
        version.Split('.') is [var a, var b, var c, ..] && int.TryParse(a, CultureInfo.InvariantCulture, out var major)
        && int.TryParse(b, CultureInfo.InvariantCulture, out var minor) && int.TryParse(c, CultureInfo.InvariantCulture, out var patch) ? (major, minor, patch) : null;
}
