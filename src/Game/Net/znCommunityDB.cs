using System.Text.Json;

namespace Wardens.Game;

/// <summary>The database of what players share, and of the letters that the operators send.</summary>
public sealed partial class znCommunityDB : znFirebaseDBBase
{
    static readonly string[] IngameMessage = ["INGAME_MESSAGE", "INGAME_MESSAGE_INFO", "ADMIN"];

    Action<znAdminRewardInfo>? _takeReward;
    readonly List<IDisposable> _rewardListeners = [];
    IDisposable? _ingameMessage;
    long _lastNoticeTicks;

    /// <summary>Letters that came before <see cref="SetRewardCallback"/>.</summary>
    public List<znAdminRewardInfo> adminRewardList { get; } = [];

    /// <summary>Sets what delivers letters to the player. Letters that are already waiting are delivered at once.</summary>
    public void SetRewardCallback(Action<znAdminRewardInfo> take)
    {
        _takeReward = take;
        adminRewardList.ForEach(take);
        adminRewardList.Clear();
    }

    /// <summary>Shows the operators' note to all players, now and whenever they write another.</summary>
    public void SyncIngameMessage()
    {
        _ingameMessage?.Dispose();
        _ingameMessage = reference.Listen(IngameMessage, Change.Value, entry =>
        {
            if (Read<znIngameMessageInfo>(entry) is not { } info) return;
            var isNew = info.ticks != _lastNoticeTicks;
            _lastNoticeTicks = info.ticks;
            Ui.SetIngameMessageNotice(info, isNew);
        });
    }

    /// <summary>Hears of letters as they are written.</summary>
    public void RefreshReward()
    {
        foreach (var node in (string[])[GetRewardNode(true), GetRewardNode(false)]) _rewardListeners.Add(reference.Listen([node], Change.Added, entry => OnReward(node, entry)));
    }

    /// <summary>Looks again for letters to all players, or to chosen ones, because some are not delivered before a certain hour of the day.</summary>
    public void GetReward(bool isAll)
    {
        var node = GetRewardNode(isAll);
        reference.Query([node], null, 0, answer =>
        {
            foreach (var entry in answer.Value ?? []) OnReward(node, entry);
        });
    }

    public override void Clear()
    {
        adminRewardList.Clear();
        _takeReward = null;
        _ingameMessage?.Dispose();
        _rewardListeners.ForEach(letters => letters.Dispose());
        _rewardListeners.Clear();
        ClearChat();
    }

    /// <summary>Reads a record that others have written, so it can be anything. Returns null when it is not of this type.</summary>
    static T? Read<T>(Entry entry) where T : class
    {
        try
        {
            return entry.Json is null ? null : SavedJson.Read<T>(entry.Json);
        }
        catch (JsonException fault)
        {
            Log.Info($"{entry.Key} is no {typeof(T).Name}: {fault.Message}");
            return null;
        }
    }

    static string GetRewardNode(bool isAll) => isAll ? "Reward" : "Reward_Personal";

    void OnReward(string node, Entry entry)
    {
        if (!znAccountManager.Instance.loaded || Read<znAdminRewardInfo>(entry) is not { } info) return;
        var now = znGameUtil.GetServerTime();
        if (now.Ticks > info.removeTime)
        {
            reference.Set([node, entry.Key], null);
            return;
        }
        var isForMe = info.target.Length == 0 || info.target.Split(',').Contains(znAccountManager.Instance.accountID);
        if (now.Ticks > info.period || !isForMe || now.Hour < info.sendHour) return;
        if (!info.rewardInfo.isPlausible) Log.ErrorOnce($"The letter {entry.Key} has a number that cannot be: nobody gets it");
        else if (_takeReward is not null) _takeReward(info);
        else if (!adminRewardList.Exists(known => known.rewardInfo.id == info.rewardInfo.id)) adminRewardList.Add(info);
    }
}
