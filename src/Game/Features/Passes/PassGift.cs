namespace Wardens.Game;

/// <summary>What a pass pays in one place: it shines while it can be taken, and grows faint when that has been done.</summary>
public sealed class PassGift : Widget
{
    /// <summary>Opacity of a gift that was taken, is locked, or cannot be taken yet.</summary>
    const float TakenOpacity = 0.34f, LockedOpacity = 0.42f, WaitingOpacity = 0.6f;

    [Child("OfflineRewardItem")] znUIOfflineRewardItem _item;
    [Child("AvailableReward")] Node _available;
    [Child("Clear")] Node _clear;

    /// <summary>Does something with a click, in place of telling what it is.</summary>
    public Action<string>? OnClick { set => _item.onClick = value; }

    /// <param name="isGoal">The main gift of the pass, which stays bright until it is taken.</param>
    public void SetData(int groupKey, bool isAvailable, bool isTaken, bool isLocked, bool isGoal = false)
    {
        if ((isTaken ? Need<znDataInfoRewardGroup>(groupKey)?.GetReward() : znGameUtil.GetNextReward(groupKey)) is { } reward) _item.SetData(reward.GetInfoParam());
        (_available.Active, _clear.Active) = (isAvailable, isTaken);
        _item.Node.GetOrAdd<Veil>().Opacity = isAvailable || isGoal && !isTaken ? 1 : isTaken ? TakenOpacity : isLocked ? LockedOpacity : WaitingOpacity;
    }
}
