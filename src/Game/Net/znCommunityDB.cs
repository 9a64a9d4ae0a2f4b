namespace Wardens.Game;

/// <summary>The database of what players share, and of the letters that the operators send.</summary>
public sealed partial class znCommunityDB : znFirebaseDBBase
{
    Func<znPostInfoParam, int, bool>? _checkReward;
    Action<znPostInfoParam, int>? _addReward;

    /// <summary>Letters that came before anybody could take them.</summary>
    public List<znAdminRewardInfo> adminRewardList { get; } = [];

    /// <summary>Who decides whether a letter is to be given, and gives it; both get the hour from which on it is given.</summary>
    public void SetRewardCallback(Func<znPostInfoParam, int, bool> check, Action<znPostInfoParam, int> add) => (_checkReward, _addReward) = (check, add);

    /// <summary>Looks for letters to all players, or for those to chosen ones.</summary>
    public void GetReward(bool isAll)
    {
        var node = isAll ? "Reward" : "Reward_Personal";
        reference.Query([node], null, 0, answer =>
        {
            foreach (var entry in answer.Value ?? []) OnReward(node, entry);
        });
    }

    public override void Clear()
    {
        adminRewardList.Clear();
        (_checkReward, _addReward) = (null, null);
    }

    void OnReward(string node, Entry entry)
    {
        if (!znAccountManager.Instance.loaded || entry.Json is null) return;
        var info = SavedJson.Read<znAdminRewardInfo>(entry.Json);
        var now = znGameUtil.GetServerTime();
        if (now.Ticks > info.removeTime)
        {
            reference.Set([node, entry.Key], null);
            return;
        }
        var isForMe = info.target.Length == 0 || info.target.Split(',').Contains(znAccountManager.Instance.accountID);
        if (now.Ticks > info.period || !isForMe || now.Hour < info.sendHour) return;
        if (_checkReward is null)
        {
            if (!adminRewardList.Exists(known => known.rewardInfo.id == info.rewardInfo.id)) adminRewardList.Add(info);
        }
        else if (_checkReward(info.rewardInfo, info.sendHour)) _addReward!(info.rewardInfo, info.sendHour);
    }
}
