namespace Wardens.Game;

/// <summary>The languages of the game's texts.</summary>
public enum znE_LANGUAGE_TYPE { KOR, ENG, JPN, CHN, TWN, DEU, ESP, FRA, ITA, RUS, SWE, TUR, IDN, PRT, THA, VNM }

/// <summary>The game servers.</summary>
public enum znServerType { KOR, GLOBAL, JA, Asia }

/// <summary>The player's language and game server.</summary>
public static class znRegionConfig
{
    const string Language = "Language", GameServer = "GameServer";

    static readonly string[] Flags = ["KR", "US", "JP", "CN", "TW", "DE", "ES", "FR", "IT", "RU", "SE", "TR", "ID", "BR", "TH", "VM"];

    public static znE_LANGUAGE_TYPE LANGUAGE_TYPE
    {
        get;
        set
        {
            field = value;
            Fonts.Language = value.ToString();
        }
    } = znE_LANGUAGE_TYPE.TWN;

    /// <summary>True when the machine has no font for the player's language, so that the game is in English.</summary>
    public static bool isFontMissing { get; private set; }

    public static znServerType SERVER_TYPE { get; set; }

    public static string STR_SERVER_TYPE => znGameText.GetText(GetServerTypeName(SERVER_TYPE));

    public static string GetServerTypeName(znServerType type) => type switch
    {
        znServerType.KOR => "GT_New_GameServer_KO",
        znServerType.GLOBAL => "GT_New_GameServer_Global",
        znServerType.JA => "GT_New_GameServer_JA",
        znServerType.Asia => "GT_New_GameServer_Asia",
        _ => "",
    };

    public static void LanguageInit() => LanguageInit(GameHost.Services.Device.Language, GameHost.Services.Device.Region);

    /// <summary>Sets the player's language, or English when the machine has no font for it.</summary>
    public static void LanguageInit(string language, string region)
    {
        var wanted = LanguageFor(language, region);
        isFontMissing = !Fonts.CanWrite(wanted.ToString());
        LANGUAGE_TYPE = isFontMissing ? znE_LANGUAGE_TYPE.ENG : wanted;
    }

    /// <summary>Sets the game server that the player chose, else the one for the device's language.</summary>
    public static void GameServerInit()
    {
        SERVER_TYPE = GameHost.Services.Device.Language switch { "ja" => znServerType.JA, "ko" => znServerType.KOR, _ => znServerType.GLOBAL };
        var stored = LoadLocalGameServer();
        if (Enum.TryParse<znServerType>(stored, out var chosen) && Enum.IsDefined(chosen))
        {
            SERVER_TYPE = chosen;
            return;
        }
        if (stored.Length > 0)
        {
            Log.Error($"There is no game server \"{stored}\"");
            SERVER_TYPE = znServerType.GLOBAL;
        }
        SetLocalGameServer(SERVER_TYPE.ToString());
    }

    public static string LoadLocalGameServer() => Load(GameServer);

    public static void SetLocalGameServer(string value) => znSecurePrefs.Set(GameServer, value);

    public static string LoadLocalLanguage() => Load(Language);

    public static void SetLocalLanguage(string value) => znSecurePrefs.Set(Language, value);

    /// <summary>The language that the player chose, else that of his device. When the game has no texts in it: Traditional Chinese for Chinese, else English.</summary>
    public static znE_LANGUAGE_TYPE LanguageFor(string language, string region) => ConvertToGameLanguage(language, region) switch
    {
        _ when Enum.TryParse<znE_LANGUAGE_TYPE>(LoadLocalLanguage(), out var chosen) && HasTexts(chosen) => chosen,
        var spoken when HasTexts(spoken) => spoken,
        znE_LANGUAGE_TYPE.CHN => znE_LANGUAGE_TYPE.TWN,
        _ => znE_LANGUAGE_TYPE.ENG,
    };

    /// <summary>The text language for a language code and a region code of two letters each.</summary>
    public static znE_LANGUAGE_TYPE ConvertToGameLanguage(string language, string region) => (language, region) switch
    {
        ("zh", "TW" or "HK" or "MO") => znE_LANGUAGE_TYPE.TWN,
        ("zh", _) => znE_LANGUAGE_TYPE.CHN,
        ("ko", _) => znE_LANGUAGE_TYPE.KOR,
        ("th", _) => znE_LANGUAGE_TYPE.THA,
        ("vi", _) => znE_LANGUAGE_TYPE.VNM,
        _ => znE_LANGUAGE_TYPE.ENG,
    };

    public static string GetFlagIconName(znE_LANGUAGE_TYPE language) => Flags.ElementAtOrDefault((int)language) ?? "";

    static bool HasTexts(znE_LANGUAGE_TYPE language) => App.Current.Assets.Has($"GameText_{language}");

    static string Load(string name) => znSecurePrefs.Get(name, out var value) ? value : "";
}
