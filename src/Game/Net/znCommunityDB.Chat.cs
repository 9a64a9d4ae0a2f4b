using System.Globalization;

namespace Wardens.Game;

/// <summary>What kind of message it is; proud ones are written by the game for a player.</summary>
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

    /// <summary>The place of who said it on the road, or -1.</summary>
    public int ranking = -1;

    /// <summary>A message of this player.</summary>
    public static znChatMessageInfo Create(znChatType chatType, string message)
    {
        var (account, player) = (znAccountManager.Instance, znGameInfo.Instance);
        return new()
        {
            type = chatType, message = message, nick_name = account.nickName, gameID = account.gameID, accountID = account.accountID,
            isGameMaster = account.isGameMaster, portrait = player.portraitId, frame = player.portraitFrameId,
            ranking = znRankingManager.Instance.GetCompleteMyRanking(znRankingType.High_Stage, znRankingManager.RANKING_SEASON) is { RANKING: > 0 and <= znRankingScoreData.MAX_RANKING_COUNT } place ? place.RANKING : -1,
        };
    }
}

public sealed partial class znCommunityDB
{
    /// <summary>Only the last ones are kept.</summary>
    const int MostMessages = 60;

    static readonly string[] NormalChat = ["COMMUNITY", "CHAT", "Normal"];

    IDisposable? _normalChat;

    /// <summary>What players said to all others, the oldest first.</summary>
    public List<znChatMessageInfo> chatInfoList { get; } = [];

    /// <summary>Something was said.</summary>
    public event Action? ChatChanged;

    /// <summary>Begins to hear what players say, the last messages first.</summary>
    public void InitChatData()
    {
        _normalChat?.Dispose();
        chatInfoList.Clear();
        _normalChat = reference.Listen(NormalChat, Change.Added, OnChat);
    }

    /// <summary>Says something to all players. It comes back to this one as to the others.</summary>
    public void SendMessage(znChatMessageInfo info)
    {
        info.ticks = znGameUtil.GetServerTime().Ticks;
        SetValue(info, [.. NormalChat, info.ticks.ToString(CultureInfo.InvariantCulture)]);
    }

    void OnChat(Entry entry)
    {
        if (entry.Json is null || SavedJson.Read<znChatMessageInfo>(entry.Json) is not { gameID.Length: > 0, accountID.Length: > 0 } info) return;
        chatInfoList.Add(info);
        if (chatInfoList.Count > MostMessages) chatInfoList.RemoveAt(0);
        ChatChanged?.Invoke();
    }
}
