/*
 * Lets the player choose a sweep count between 1 and what the tickets and the general limit allow.
 * SetData works out the limit, and every change of the count then goes through SetCount, which
 * also updates the buttons and the rewards. Subclasses supply the ticket, the cost, the reward
 * list and the sweep itself, and read the choice from sweepCnt.
 */
namespace Wardens.Game;

/// <summary>Chooses how often something is swept, and shows what that costs and gives.</summary>
public abstract class SweepPopup<T> : znUIPopup<T>
{
    [Child("Title")] Text TextTitle;
    [Child] Text TextCostCount, TextCount, SweepInfoHelpText;
    [Child] Image Icon;
    [Child] protected znUIContentsRewardList Rewards;
    [Child] Node RewardGroup;
    [Child] Button BtnPlus, BtnMinus, BtnMax, BtnMin;

    int _max;

    protected int sweepCnt { get; private set; }

    protected abstract string TitleName { get; }

    protected abstract znE_GOODS_TYPE Ticket { get; }

    protected abstract double Cost { get; }

    /// <summary>An extra line of help, hidden when empty.</summary>
    protected virtual string Help => "";

    public override void SetData()
    {
        var held = Player.goodsInfo.GetGoods(Ticket);
        // The cast drops the fraction: 25 tickets at a cost of 10 give 2. A cost of 0 would divide
        // by zero, so the number held is the limit then.
        _max = (int)Math.Min(Cost > 0 ? held / Cost : held, otherData.maxContentsSweepCount);
        TextTitle.Value = TitleName;
        TextCostCount.Value = $"x{znGameText.GetCommaString(held)}";
        znAddressables.LoadImage(znGameUtil.CommonAtlas, znGameUtil.GetGoodsIcon(Ticket), Icon);
        SweepInfoHelpText.Value = Help;
        SweepInfoHelpText.Node.Active = Help.Length > 0;
        // A refresh keeps the chosen count but lowers it to a smaller limit; it shows 1 even when
        // _max is 0.
        SetCount(Math.Clamp(sweepCnt, 1, Math.Max(_max, 1)));
    }

    protected override void ReceiveSubject(T subject)
    {
        base.ReceiveSubject(subject);
        sweepCnt = 1;
    }

    /// <summary>Shows what the chosen number gives; false when there is nothing to list.</summary>
    protected abstract bool SetRewards();

    protected abstract void Sweep();

    protected override void Created()
    {
        RepeatWhileHeld(BtnPlus, _ => SetCount(sweepCnt + 1), hurries: false);
        RepeatWhileHeld(BtnMinus, _ => SetCount(sweepCnt - 1), hurries: false);
    }

    /// <summary>Returns false when the count is out of range.</summary>
    bool SetCount(int count)
    {
        if (count < 1 || count > Math.Max(_max, 1)) return false;
        sweepCnt = count;
        TextCount.Value = $"{count}";
        BtnPlus.Interactable = BtnMax.Interactable = _max > count;
        BtnMinus.Interactable = BtnMin.Interactable = count > 1;
        // SetRewards takes no count, so sweepCnt must be set before this call.
        RewardGroup.Active = SetRewards();
        return true;
    }

    [Button("BtnMax")]
    void SetMaxCount() => SetCount(_max);

    [Button("BtnMin")]
    void SetMinCount() => SetCount(1);

    [Button("BtnSweep")]
    void Begin()
    {
        Close();
        Sweep();
    }
}
