using System.Globalization;
using System.Text.Json;

namespace Wardens.Game;

/// <summary>The kinds of chat messages. The game writes the proud ones, which tell what a player has achieved.</summary>
public enum znChatType { System, Normal, Guild, Proud, Count }

/// <summary>Something that a player said to all others.</summary>
public sealed class znChatMessageInfo
{
    public string nick_name = "", message = "";
    public int portrait;
    public string gameID = "", accountID = "";

    /// <summary>When it was said.</summary>
    public long ticks;

    public znChatType type;
    public int frame;
    public bool isGameMaster;

    /// <summary>The sender's place in the ranking of the road, or -1.</summary>
    public int ranking = -1;

    /// <summary>A message of this player.</summary>
    public static znChatMessageInfo Create(znChatType chatType, string message)
    {
        var account = znAccountManager.Instance;
        return new()
        {
            type = chatType, message = message, nick_name = account.nickName, gameID = account.gameID, accountID = account.accountID,
            isGameMaster = account.isGameMaster, portrait = Player.portraitId, frame = Player.portraitFrameId,
            ranking = znRankingManager.Instance.GetCompleteMyRanking(znRankingType.High_Stage,
                znRankingManager.RANKING_SEASON) is { RANKING: > 0 and <= znRankingScoreData.MAX_RANKING_COUNT } place ? place.RANKING : -1,
        };
    }
}

public sealed partial class znCommunityDB
{
    /// <summary>Only the last ones are kept.</summary>
    const int MostMessages = 60;

    const int LongestMessage = 300;

    static readonly string[] Chat = ["COMMUNITY", "CHAT"];

    IDisposable? _noticeListener, _playerListener;
    long _lastTicks;

    /// <summary>What players said to all others, the oldest first.</summary>
    public List<znChatMessageInfo> chatInfoList { get; } = [];

    /// <summary>What the game itself has to say to all, the oldest first.</summary>
    public List<znChatMessageInfo> systemChatInfoList { get; } = [];

    /// <summary>The players that this one has blocked: their ids with their names, the latest at the end.</summary>
    public OrderedDictionary<string, string> blockUserDic { get; private set; } = [];

    /// <summary>Raised when messages were added or removed.</summary>
    public event Action? ChatChanged;

    static string Me => znAccountManager.Instance.gameID;

    static string[] MyRecords => ["COMMUNITY", "RECORD", Me];

    static string[] BlackList => [.. Chat, "BLACK_LIST", Me];

    /// <summary>Starts listening to the chat, beginning with the messages that are stored there.</summary>
    public void InitChatData()
    {
        ClearChat();
        _noticeListener = ListenTo(znChatType.System);
        RemoveMyChetMessage(Key(znGameUtil.GetServerTime().AddDays(-otherData.chatMessageStoragePeriod).Ticks));
        var reads = reference;
        reference.Get(BlackList, answer =>
        {
            // Another player may have signed in meanwhile.
            if (!isComplete || reference != reads) return;
            if (answer.Value is { } json) blockUserDic = ReadBlackList(json);
            ListenToPlayers();
        });
    }

    /// <summary>Says something to all players. It comes back to this one as to the others.</summary>
    public void SendMessage(znChatMessageInfo info) => Send(info, info.type);

    /// <summary>Lets all players know what one of them has achieved.</summary>
    public void SendMessageProud(znChatMessageInfo info) => Send(info, znChatType.Normal);

    /// <summary>Blocks a player.</summary>
    public void SendBlackList(string gameID, string nickname)
    {
        if (Me.Length == 0 || nickname.Length == 0 || gameID == Me || !blockUserDic.TryAdd(gameID, nickname)) return;
        chatInfoList.RemoveAll(message => message.gameID == gameID);
        SetValue(blockUserDic, BlackList);
        ChatChanged?.Invoke();
    }

    /// <summary>Unblocks a player, whose earlier messages appear again.</summary>
    public void RemoveBlackList(string gameID)
    {
        if (Me.Length == 0 || !blockUserDic.Remove(gameID)) return;
        SetValue(blockUserDic, BlackList);
        ListenToPlayers();
    }

    void ListenToPlayers()
    {
        _playerListener?.Dispose();
        chatInfoList.Clear();
        _playerListener = ListenTo(znChatType.Normal);
        ChatChanged?.Invoke();
    }

    void ClearChat()
    {
        _noticeListener?.Dispose();
        _playerListener?.Dispose();
        chatInfoList.Clear();
        systemChatInfoList.Clear();
        blockUserDic.Clear();
    }

    IDisposable ListenTo(znChatType room)
    {
        string[] path = [.. Chat, $"{room}"];
        var (said, forgotten) = (reference.Listen(path, Change.Added, OnChat), reference.Listen(path, Change.Removed, entry => Forget(room, entry.Key)));
        return new CombinedListener(said, forgotten);
    }

    void OnChat(Entry entry)
    {
        if (ReadMessage(entry) is not { } info || IsBlocked(info)) return;
        var list = info.type == znChatType.System ? systemChatInfoList : chatInfoList;
        list.Add(info);
        if (list.Count > MostMessages) list.RemoveAt(0);
        ChatChanged?.Invoke();
    }

    void Forget(znChatType room, string key)
    {
        if ((room == znChatType.System ? systemChatInfoList : chatInfoList).RemoveAll(message => Key(message.ticks) == key) > 0) ChatChanged?.Invoke();
    }

    /// <summary>Proud messages come through even from blocked players. A blocked player with a new name is listed by the new one.</summary>
    bool IsBlocked(znChatMessageInfo info)
    {
        if (info.type != znChatType.Normal || !blockUserDic.TryGetValue(info.gameID, out var name)) return false;
        if (name == info.nick_name || info.nick_name.Length == 0) return true;
        blockUserDic[info.gameID] = info.nick_name;
        SetValue(info.nick_name, [.. BlackList, info.gameID]);
        return true;
    }

    /// <summary>Stores a message under its time, and a note of it under its sender, whose game deletes the message when it is old.</summary>
    void Send(znChatMessageInfo info, znChatType room)
    {
        // Two messages sent in one frame must not have the same time.
        info.ticks = _lastTicks = Math.Max(znGameUtil.GetServerTime().Ticks, _lastTicks + 1);
        var key = Key(info.ticks);
        SetValues((info, [.. Chat, $"{room}", key]), ($"{info.type}", [.. Chat, "RECORD", key]), ((int)info.type, [.. MyRecords, key]));
    }

    /// <summary>Deletes all messages of this player, and his list of blocked players.</summary>
    public void Leave(Action done)
    {
        reference.Set(BlackList, null);
        RemoveMyChetMessage(null, done);
    }

    /// <summary>Deletes this player's messages that were sent before the given key, or all of them without one.</summary>
    void RemoveMyChetMessage(string? oldest, Action? done = null)
    {
        if (Me.Length == 0) return;
        var records = MyRecords;
        reference.Query(records, null, 0, answer =>
        {
            foreach (var (key, type) in (answer.Value ?? []).TakeWhile(entry => oldest is null || string.CompareOrdinal(entry.Key, oldest) < 0))
            {
                var room = type == $"{(int)znChatType.System}" ? znChatType.System : znChatType.Normal;
                reference.SetAll([([.. Chat, $"{room}", key], null), ([.. Chat, "RECORD", key], null), ([.. records, key], null)]);
            }
            done?.Invoke();
        });
    }

    static string Key(long ticks) => ticks.ToString(CultureInfo.InvariantCulture);

    /// <summary>Returns null for anything that cannot be shown as a message.</summary>
    static znChatMessageInfo? ReadMessage(Entry entry)
    {
        if (!long.TryParse(entry.Key, NumberStyles.None, CultureInfo.InvariantCulture, out var ticks) || ticks > DateTime.MaxValue.Ticks
            || Read<znChatMessageInfo>(entry) is not { } info) return null;
        (info.ticks, info.message, info.nick_name) = (ticks, OneLine(info.message), OneLine(info.nick_name));
        return info.message.Length > 0 && (info.type == znChatType.System
            || info is { type: znChatType.Normal or znChatType.Proud, gameID.Length: > 0, accountID.Length: > 0 }) ? info : null;
    }

    /// <summary>Cuts a text to one line of limited length, so that no player can fill the window of the others.</summary>
    static string OneLine(string text) => string.Concat(text.Take(LongestMessage).Select(letter => char.IsControl(letter) ? ' ' : letter));

    static OrderedDictionary<string, string> ReadBlackList(string json)
    {
        try
        {
            return SavedJson.Read<OrderedDictionary<string, string>>(json);
        }
        catch (JsonException fault)
        {
            Log.Error($"The list of blocked players cannot be read: {fault.Message}");
            return [];
        }
    }

    /// <summary>Listens for new and for deleted messages until it is disposed.</summary>
    sealed class CombinedListener(IDisposable said, IDisposable forgotten) : IDisposable
    {
        public void Dispose()
        {
            said.Dispose();
            forgotten.Dispose();
        }
    }
}
