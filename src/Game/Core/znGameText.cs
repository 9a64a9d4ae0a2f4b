using System.Globalization;
using System.Runtime.InteropServices;
using System.Text.Json;

namespace Wardens.Game;

/// <summary>The kinds of text files: what the start shows, all the rest, and what the content server adds between updates.</summary>
public enum znTextKind { Start, Data, Event }

/// <summary>All texts of the game by their keys, in the player's language, and the formats of numbers and times.</summary>
public static partial class znGameText
{
    /// <summary>Start of the log message for a missing text; its key follows.</summary>
    internal const string Missing = "게임텍스트 없음! : ";

    internal static readonly JsonDocumentOptions Json = new() { CommentHandling = JsonCommentHandling.Skip, AllowTrailingCommas = true };

    // Keys are kept as hashes; two keys with the same hash are one.
    static readonly Dictionary<int, string> _TextList = [];
    static readonly Dictionary<int, string> _eventTextList = [];
    static znSlangFilter _slangfilter = new();

    /// <summary>False while texts are being loaded.</summary>
    public static bool loadComplete { get; internal set; }

    public static bool loadFilterComplete { get; private set; }

    public static string p_start_text_file_name => $"GameStartText_{znRegionConfig.LANGUAGE_TYPE}";

    public static string p_bin_text_file_service_name => $"GameText_{znRegionConfig.LANGUAGE_TYPE}";

    public static string p_event_text_service_name => $"GameEventText_{znRegionConfig.LANGUAGE_TYPE}";

    public const string p_filter_text_file_name = "StringFilterText";

    /// <summary>The text of a key, or the key itself where there is none.</summary>
    public static string GetText(string strKey, bool is_error_log = true)
    {
        var hash = GetHash(strKey);
        if (_TextList.TryGetValue(hash, out var text) || _eventTextList.TryGetValue(hash, out text)) return text;
        if (is_error_log) Log.ErrorOnce(Missing + strKey);
        return strKey;
    }

    /// <summary>The text of a key with values in place of {0}, {1} and so on.</summary>
    public static string GetText(string strKey, params ReadOnlySpan<object?> args)
    {
        var text = GetText(strKey);
        try
        {
            return string.Format(CultureInfo.InvariantCulture, text, args);
        }
        catch (FormatException)
        {
            Log.ErrorOnce($"{strKey}: \"{text}\" does not take {args.Length} values");
            return text;
        }
    }

    /// <summary>The text of a key with one of its words replaced.</summary>
    public static string Replace(string text_key, string old_string, string new_string) => GetText(text_key).Replace(old_string, new_string);

    /// <summary>Whether the game has a text of its own for the key; those of events do not count.</summary>
    public static bool IsHasText(string strKey) => _TextList.ContainsKey(GetHash(strKey));

    public static void Clear()
    {
        loadComplete = false;
        _TextList.Clear();
        _eventTextList.Clear();
    }

    /// <summary>Clears all texts and loads the few that the start needs.</summary>
    public static void LoadJsonStartText()
    {
        Clear();
        LoadText(p_start_text_file_name, znTextKind.Start);
    }

    public static void LoadJsonText() => LoadText(p_bin_text_file_service_name, znTextKind.Data);

    public static void LoadJsonFilterText()
    {
        loadFilterComplete = false;
        App.Current.Assets.Load<string>(p_filter_text_file_name, text =>
        {
            if (text is null || !Read(text, p_filter_text_file_name, SetStringFilter)) Log.Error($"Load 실패 - {p_filter_text_file_name}");
            else loadFilterComplete = true;
        });
    }

    /// <summary>Takes in a text file. False when it is no JSON object: then all stays as it was.</summary>
    public static bool LoadTextJson(string text, znTextKind type)
    {
        if (!Read(text, $"{type} texts", root =>
        {
            if (type == znTextKind.Event) _eventTextList.Clear();
            foreach (var member in root.EnumerateObject())
                if (type != znTextKind.Data) Add(member, type);
                else if (member.Value.ValueKind == JsonValueKind.Object)
                    foreach (var entry in member.Value.EnumerateObject()) Add(entry, type);
        })) return false;
        return loadComplete = true;
    }

    /// <summary>Masks forbidden words; true when there were any.</summary>
    public static bool GetStringFilter(string filterTarget, out string filterString) => _slangfilter.Filter(filterTarget, out filterString);

    /// <summary>Whether a name has only letters of the player's language, Latin letters and digits. Languages without a rule allow every letter.</summary>
    public static bool CheckFilterName(string strString) => strString.All(letter => char.IsAsciiLetterOrDigit(letter) || znRegionConfig.LANGUAGE_TYPE switch
    {
        znE_LANGUAGE_TYPE.KOR => letter is >= '\uAC00' and <= '\uD7A3',
        znE_LANGUAGE_TYPE.JPN => letter is >= '\u3040' and <= '\u30FF' or >= '\u4E00' and <= '\u9FCF',
        _ => true,
    });

    public static bool IsEnglishOrNumber(string strText) => strText.All(char.IsAsciiLetterOrDigit);

    public static bool IsAlphabet(string strText) => strText is [var letter] && char.IsAsciiLetter(letter);

    /// <summary>The one hash for the names of texts, sounds and messages.</summary>
    public static int GetHash(string key)
    {
        unchecked
        {
            int h1 = 5381, h2 = 5381;
            for (var i = 0; i < key.Length; i += 2)
            {
                h1 = h1 * 33 ^ key[i];
                if (i + 1 < key.Length) h2 = h2 * 33 ^ key[i + 1];
            }
            return h1 + h2 * 1566083941;
        }
    }

    static void LoadText(string file, znTextKind type)
    {
        loadComplete = false;
        App.Current.Assets.Load<string>(file, text =>
        {
            if (text is null || !LoadTextJson(text, type)) Log.Error($"Load 실패 - {file}");
        });
    }

    static bool Read(string text, string name, Action<JsonElement> read)
    {
        try
        {
            using var document = JsonDocument.Parse(text, Json);
            if (document.RootElement.ValueKind == JsonValueKind.Object)
            {
                read(document.RootElement);
                return true;
            }
            Log.Error($"{name}: expected an object with a member for each text");
        }
        catch (JsonException fault)
        {
            Log.Error($"{name}: {fault.Message}");
        }
        return false;
    }

    static void Add(JsonProperty member, znTextKind type)
    {
        ref var text = ref CollectionsMarshal.GetValueRefOrAddDefault(type == znTextKind.Event ? _eventTextList : _TextList, GetHash(member.Name), out var exists);
        if (exists) Log.Error($"Key값 중복! {member.Name}");
        else text = member.Value.ToString().Replace("\\n", "\n");
    }

    /// <summary>Reads the forbidden words. The list CHO_JUNG_JONG holds parts of letters, not words.</summary>
    static void SetStringFilter(JsonElement lists)
    {
        _slangfilter = new();
        foreach (var list in lists.EnumerateObject())
            if (list.Value.ValueKind == JsonValueKind.Array && list.Name != "CHO_JUNG_JONG")
                foreach (var entry in list.Value.EnumerateArray())
                    if (entry.ValueKind == JsonValueKind.Object && entry.TryGetProperty("FILTER", out var word)) _slangfilter.AddSlang(word.ToString());
    }
}
