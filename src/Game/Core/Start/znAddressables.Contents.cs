using System.Diagnostics.CodeAnalysis;
using System.Security.Cryptography;
using System.Text.Json;

namespace Wardens.Game;

/// <summary>The version of game data or event texts, as it is stored and served.</summary>
public sealed record GameDataVersion(string DataNo = "");

public static partial class znAddressables
{
    const string DataNoByte = "DataNo.byte", GameDataByte = "GameData.byte", TextNo = "TextNo.json", LanguageText = "Language.json";

    static readonly TimeSpan CheckInterval = TimeSpan.FromSeconds(30);
    static DateTime _checkedTime;

    /// <summary>The version of served game data that failed to load, so that the game goes on with its old data.</summary>
    static GameDataVersion? _refused;

    /// <summary>The address of the content server.</summary>
    public static string CDN { get; private set; } = "";

    /// <summary>Where the pictures of the maintenance notice lie: 1.png, 2.png and so on.</summary>
    public static string MaintenenceImgURL => $"{CDN}/MaintenenceImage/";

    /// <summary>The text keys of the words for ten thousand, a hundred million and so on.</summary>
    public static List<string> NumberUnit { get; } = [];

    public static bool isNumberTextLoad { get; private set; }

    /// <summary>The game data has been loaded since the last start or return to the login.</summary>
    public static bool isGameDataLoad { get; private set; }

    static string GameText => $"{znGameText.p_event_text_service_name}.json";

    static string Url(string file) => $"{CDN}/{GameHost.Services.Device.Version}/Data/{file}";

    /// <summary>Finds the content server: the one of the settings, or the game's own.</summary>
    /// <param name="isRenewed">Builds the game's own server anew, in case its files are damaged.</param>
    public static IEnumerator<Wait> FindContentServer(bool isRenewed)
    {
        (CDN, _checkedTime) = (GameHost.Settings.ContentServer.TrimEnd('/'), default);
        if (CDN.Length > 0) yield break;
        var folder = App.Current.Files.PathOf("content-server");
        var version = GameHost.Services.Device.Version;
        var isBuilt = false;
        App.Current.Deliveries.RunInBackground(() =>
        {
            try
            {
                ContentServer.Build(version, folder, isRenewed);
                return new Uri(folder).AbsoluteUri;
            }
            catch (Exception fault) when (Files.IsTrouble(fault))
            {
                Log.Error($"The content could not be made ready: {fault.Message}");
                return "";
            }
        }, address => (CDN, isBuilt) = (address ?? "", true));
        yield return Wait.Until(() => isBuilt);
    }

    /// <summary>Fetches the list of servers.</summary>
    public static IEnumerator<Wait> C_CheckLoadData()
    {
        znConnectInfo.ConnectInfoLoadComplete = false;
        return znWebGet.C_WebGet(Url("Android/ServerConnect.json"), znConnectInfo.LoadConnectInfoJson);
    }

    /// <summary>Looks now and then whether the content server has something newer. New texts are taken in at once, new game data at the next login.</summary>
    public static void CheckDataVersion()
    {
        var now = znGameUtil.GetServerTime();
        if (now - _checkedTime <= CheckInterval) return;
        _checkedTime = now;
        znGlobalObject.getInstance().Run(C_CheckDataVersion());
        CheckText();
    }

    /// <summary>Takes in new event texts. They are there when the task has ended.</summary>
    public static Job CheckText() => znGlobalObject.getInstance().Run(C_CheckGameTextVersionAndLoadData(false));

    /// <summary>Loads the game data from the content server when that is newer, else from the stored copy.</summary>
    public static IEnumerator<Wait> C_CheckGameDataVersionAndLoadData()
    {
        var files = App.Current.Files;
        (isGameDataLoad, _refused) = (false, null);
        var stored = Version(files.Read(DataNoByte));
        GameDataVersion? served = null;
        yield return Wait.For(C_ServedVersion(version => served = version));
        var isCurrent = stored is not null && (served ?? stored) == stored;
        if (isCurrent && LoadData(files.Read(GameDataByte))) yield break;

        byte[]? data = null;
        yield return Wait.For(znWebGet.C_WebGetByte(Url(GameDataByte), body => data = body));
        if (LoadData(data))
        {
            // The version comes last: without it the data counts as missing, and is fetched once more.
            var version = new GameDataVersion(znDataInfoManager.Instance._data_version);
            if (files.Write(GameDataByte, data)) files.Write(DataNoByte, znCryptoHelper.Encrypt(JsonSerializer.Serialize(version)));
        }
        else if (!isCurrent && LoadData(files.Read(GameDataByte)))
        {
            _refused = served;
            Ui.MessageBoxGameText("GT_Data_Kept");
        }
    }

    /// <summary>Loads event texts when the content server has new ones or the player has changed the language; stored ones only with isLoad.</summary>
    public static IEnumerator<Wait> C_CheckGameTextVersionAndLoadData(bool isLoad)
    {
        var files = App.Current.Files;
        GameDataVersion? served = null;
        yield return Wait.For(znWebGet.C_WebGet(Url(TextNo), text => served = Parse(text)));
        if (served is null) Log.Warning("CDN TextNo 비정상!");

        var isStored = files.Exists(GameText) && files.ReadText(LanguageText) == znGameText.p_event_text_service_name;
        if (served is not null && !(isStored && Parse(files.ReadText(TextNo)) == served))
        {
            var file = GameText;
            string? text = null;
            yield return Wait.For(znWebGet.C_WebGet(Url(file), answer => text = answer));
            if (text is not null && znGameText.LoadTextJson(text, znTextKind.Event))
            {
                if (files.WriteText(file, text) && files.WriteText(LanguageText, Path.GetFileNameWithoutExtension(file))) files.WriteText(TextNo, JsonSerializer.Serialize(served));
                yield break;
            }
        }
        if (isLoad && isStored) znGameText.LoadTextJson(files.ReadText(GameText)!, znTextKind.Event);
    }

    public static void LoadNumberUnit()
    {
        isNumberTextLoad = false;
        App.Current.Assets.Load<string>("NumberUnit", text =>
        {
            NumberUnit.Clear();
            if (text is not null) NumberUnit.AddRange(text.Split(','));
            isNumberTextLoad = true;
        });
    }

    /// <summary>Sends the player back to the login when the content server has other game data than the game runs with.</summary>
    static IEnumerator<Wait> C_CheckDataVersion()
    {
        GameDataVersion? served = null;
        yield return Wait.For(C_ServedVersion(version => served = version));
        if (served is not null && served != _refused && served.DataNo != znDataInfoManager.Instance._data_version)
            Ui.ImmutabilityMessageBoxGameText("GT_NAK_Error_DataVersion", znSceneLoader.LoadLoginScene);
    }

    /// <summary>Asks for the version of the game data that the content server has.</summary>
    static IEnumerator<Wait> C_ServedVersion(Action<GameDataVersion> answer)
    {
        GameDataVersion? served = null;
        yield return Wait.For(znWebGet.C_WebGetByte(Url(DataNoByte), data => served = Version(data)));
        if (served is null) Log.Warning("CDN DataNo 비정상!");
        else answer(served);
    }

    static bool LoadData([NotNullWhen(true)] byte[]? data) => isGameDataLoad = Decipher(data) is { } json && znDataInfoManager.Instance.LoadData(json);

    static GameDataVersion? Version(byte[]? data) => Parse(Decipher(data));

    static GameDataVersion? Parse(string? json)
    {
        try
        {
            return json is not null && JsonSerializer.Deserialize<GameDataVersion>(json) is { DataNo.Length: > 0 } version ? version : null;
        }
        catch (JsonException)
        {
            return null;
        }
    }

    static string? Decipher(byte[]? data)
    {
        try
        {
            return data is null ? null : znCryptoHelper.DecryptToString(data);
        }
        catch (CryptographicException fault)
        {
            Log.Error($"Game data that cannot be deciphered: {fault.Message}");
            return null;
        }
    }
}
