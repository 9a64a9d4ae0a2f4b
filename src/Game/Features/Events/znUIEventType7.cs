/*
 * Fills the page of a prize wheel and plays its spin. A push on BtnClick sends a request, whose
 * answer comes to ResultRouletteProcess with the rewards and the index of the prize; C_Turn then
 * turns the wheel there and Pay shows the rewards. When the page is not active or the index has no
 * item, Pay runs without the spin. _rewardList and _successIndex carry the answer between these
 * steps, and _isTurning keeps a second push out until the wheel stops.
 */
namespace Wardens.Game;

/// <summary>A wheel with eight prizes. It stops with the player's prize at the bottom.</summary>
public sealed class znUIEventType7 : znUIEventTypeBase
{
    /// <summary>Degrees between two prizes.</summary>
    const float Sector = 45;

    /// <summary>
    /// SpinDegrees must be a whole number of turns, here ten, or the wheel would stop away from the
    /// prize.
    /// </summary>
    const float SpinDegrees = 3600, Radius = 158;

    [Child] Node Wheel;
    [Child] Node Prizes;
    [Child] znUIListView<znUIRewardGoods> RewardList;
    [Child] Text RemainTokenCount;
    [Child] Text RouletteRemainTime;
    [Child] Text toolTip;
    [Child] Button BtnClick;
    [Child] Node EyesOpen;
    [Child] Node EyesShut;

    IReadOnlyList<znUIRouletteItem> _rouletteItems = [];
    List<znRewardInfoParam> _rewardList = [];
    int _successIndex = -1;
    bool _isTurning;

    /// <summary>What hangs on the wheel.</summary>
    znDataInfoRewardGroup? Group => _info.data.rewardList is [var first, ..] ? Need<znDataInfoRewardGroup>(first.reward) : null;

    znRouletteEventInfo Game => (znRouletteEventInfo)_info;

    public override void SetData(znEventInfoItem info)
    {
        // Group and Game read _info, so the base call has to store it first.
        base.SetData(info);
        if (info is not znRouletteEventInfo game || Group is not { } group) return;
        var prizes = new List<znDataInfoReward>();
        group.GetAllRewards(prizes);
        // While the wheel turns no item is marked, since a refresh in the middle would give the
        // prize away. Prizes beyond the items on the wheel appear only in RewardList.
        for (var i = 0; i < Math.Min(prizes.Count, _rouletteItems.Count); i++) _rouletteItems[i].SetData(prizes[i].GetInfoParam(), !_isTurning && i == _successIndex);
        RewardList.Fill(prizes, (cell, prize) => cell.SetData(prize.GetInfoParam()));
        RemainTokenCount.Value = $"{game.tokenCount} / {otherData.rouletteTokenCount}";
        toolTip.Value = znGameText.GetText("GT_Roulette_Tooltip", otherData.rouletteTokenCount);
        RunEachSecond(ShowWaitTime);
    }

    /// <summary>Called with the prize. Turns the wheel to it before showing it.</summary>
    public void ResultRouletteProcess(List<znRewardInfoParam> rewardList, int index, bool isSuccess)
    {
        // A failed request leaves the last prize in place; ShowWaitTime decides at its next tick
        // whether the button opens again.
        if (!isSuccess) return;
        (_rewardList, _successIndex) = (rewardList, Math.Max(index, 0));
        // A prize that has no place on the wheel is shown at once.
        if (ActiveInTree && _successIndex < _rouletteItems.Count) Run(C_Turn());
        else Pay();
    }

    protected override void Created()
    {
        _rouletteItems = Prizes.GetAll<znUIRouletteItem>();
        BtnClick.Refused += () =>
        {
            if (Game.tokenCount < 1) Ui.MessageBoxGameText("GT_Remain_AD_Count_Zero");
        };
        Turn(0);
    }

    /// <summary>Shows the prize at once when the player leaves while the wheel turns.</summary>
    protected override void Deactivated()
    {
        if (_isTurning) Pay();
    }

    [Button("BtnClick")]
    void Push()
    {
        if (_isTurning || !Game.IsValidUse()) return;
        BtnClick.Interactable = false;
        znEventRouletteRewardPacket3.Request(ResultRouletteProcess, EventKey);
    }

    [Button("BtnProbability")]
    void Probability() => Ui.CreatePopup("UIProbabilityPopup", Group);

    IEnumerator<Wait> C_Turn()
    {
        (_isTurning, BtnClick.Interactable) = (true, false);
        (EyesOpen.Active, EyesShut.Active) = (false, true);
        foreach (var item in _rouletteItems) item.Select(false);
        var from = Wheel.Angle;
        yield return Wait.For(Tween.Run(0.1f, Ease.Linear, t => Turn(from * (1 - t)), real: true));
        // Prize 2 gives 90 - 3600 = -3510 degrees, the same position as 90. The tween starts from
        // 0, which is why the wheel is first brought back there.
        var to = _successIndex * Sector - SpinDegrees;
        yield return Wait.For(Tween.Run(1, Ease.Linear, t => Turn(to * t), real: true));
        _rouletteItems[_successIndex].Select(true);
        yield return Wait.For(Tween.Run(0.16f, Ease.OutBack, t => _rouletteItems[_successIndex].Node.Scale = new Vector3(0.9f + 0.1f * t, 0.9f + 0.1f * t, 1), real: true));
        Pay();
        // Comes after Pay has cleared _isTurning, so the prize keeps its mark.
        SetData(_info);
    }

    void Pay()
    {
        _isTurning = false;
        (EyesOpen.Active, EyesShut.Active) = (true, false);
        // Leaves out the full turns, and also sets the wheel right when the spin was cut short or
        // did not run.
        Turn(_successIndex * Sector);
        Ui.ShowRewardUI(_rewardList);
        // A new list instead of Clear, since ShowRewardUI was handed the old one.
        _rewardList = [];
    }

    /// <summary>Turns the wheel. The prizes go round with it but stay upright, like the cabins of a wheel at a fair.</summary>
    void Turn(float angle)
    {
        Wheel.Angle = angle;
        for (var i = 0; i < _rouletteItems.Count; i++)
        {
            // Each index lies 45 degrees further back from the bottom, which is at -90. Prize 2
            // with the wheel at 90 gives 90 - 90 - 90 = -90, the point (0, -158).
            var at = float.DegreesToRadians(angle - 90 - i * Sector);
            _rouletteItems[i].Node.Rect!.Place = new Vector2(MathF.Cos(at), MathF.Sin(at)) * Radius;
        }
    }

    /// <summary>Counts down to the next push.</summary>
    void ShowWaitTime()
    {
        // An actionTick of 0 means no wait. With a rouletteUseTime of 30, a tick at 12:00 and a
        // server time of 12:10, 20 minutes remain.
        var rest = Game.actionTick > 0 ? new DateTime(Game.actionTick).AddMinutes(otherData.rouletteUseTime) - znGameUtil.GetServerTime() : TimeSpan.Zero;
        BtnClick.Interactable = !_isTurning && Game.IsValidUse();
        RouletteRemainTime.Value = rest > TimeSpan.Zero && Game.tokenCount > 0 ? znGameText.GetTimeTwoPartShortString(rest) : "";
    }
}

/// <summary>A prize on the wheel.</summary>
public sealed class znUIRouletteItem : Component
{
    [Child] Image Icon;
    [Child] Text Count;
    [Child] Node SelectItem;

    public void SetData(znRewardInfoParam reward, bool isSelect)
    {
        znGameUtil.SetRewardIcon(reward, Icon);
        Count.Value = znGameText.GetCommaString(reward.pCount);
        Select(isSelect);
    }

    public void Select(bool isSelect) => SelectItem.Active = isSelect;
}
