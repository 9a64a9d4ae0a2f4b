using System.Globalization;

namespace Wardens.Game;

/// <summary>The accounts to which an operator has sent a reward.</summary>
public sealed class znAdminEventRewardGetUserInfo
{
    public List<string> userList = [];
}

/// <summary>What the operators write. Their tools call it; the game only reads.</summary>
public sealed partial class znCommunityDB
{
    const string Receivers = "GET_REWARD_USER_LISE";

    /// <summary>Lets a note run over all screens, and puts it among the notices; an empty one ends it.</summary>
    /// <param name="message">The text for languages that have none of their own.</param>
    public void SetInGameMessage(string message, int repeat, string messageENG, string messageJPN, string messageCHN, string messageTWN)
    {
        var isShown = message.Length > 0;
        SetValue(new znIngameMessageInfo
        {
            message = message, messageENG = messageENG, messageJPN = messageJPN, messageCHN = messageCHN, messageTWN = messageTWN,
            show = isShown, ticks = isShown ? znGameUtil.GetServerTime().Ticks : 0, repeat = repeat,
        }, IngameMessage);
        if (isShown) SetSystemMessage(message);
    }

    public void SetSystemMessage(string message) => SendMessage(new() { type = znChatType.System, message = message });

    /// <summary>Sends a letter to all players, or to the accounts that it names.</summary>
    public void SetReward(znAdminRewardInfo info, bool targetAll)
    {
        var title = info.rewardInfo.title;
        if (title.Length > 0) SetValue(info, GetRewardNode(targetAll), $"{title}({znGameUtil.GetServerTime().ToString("yyyy-MM-dd-hh-mm-ss", CultureInfo.InvariantCulture)})");
    }

    /// <summary>Asks which accounts have already got a reward; null when none has.</summary>
    public void UserDuplicateCheck(string path, Action<znAdminEventRewardGetUserInfo?> callback)
    {
        if (path.Length > 0) GetValue(json => callback(json is null ? null : SavedJson.Read<znAdminEventRewardGetUserInfo>(json)), Receivers, path);
    }

    /// <summary>Adds accounts, separated by commas, to those that have already got a reward.</summary>
    public void SetUserList(string accounts, string path)
    {
        if (accounts.Length == 0) return;
        UserDuplicateCheck(path, known =>
        {
            known ??= new();
            known.userList = [.. known.userList.Union(accounts.Split(','))];
            SetValue(known, Receivers, path);
        });
    }
}
