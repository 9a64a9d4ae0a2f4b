namespace Wardens.Game;

/// <summary>A popup that reveals what the player got. It cannot be closed before all of it was seen.</summary>
public abstract class RevealPopup<T> : znUIPopup<IReadOnlyList<T>>
{
    protected const float Interval = 0.1f;

    /// <summary>The button that ends it, hidden until all was shown.</summary>
    protected abstract Node Done { get; }

    public override bool isFilledOnce => true;

    public override void Close()
    {
        if (Done.Active) base.Close();
    }

    public override bool OnBack() => !Done.Active;

    public override void Show(bool isShow)
    {
        Done.Active = false;
        base.Show(isShow);
        if (isShow) znSoundManager.Instance.Play("RewardUI");
    }

    protected void ShowCompete() => Done.Active = true;
}

/// <summary>Shows rewards.</summary>
public sealed class znUIPopupReward : RevealPopup<znRewardInfoParam>
{
    [Child] znUIRewardListView RewardListView;
    [Child("BtnGet")] Node goBtn;

    IReadOnlyList<znRewardInfoParam> _rewards = [];
    bool _isOpen;

    protected override Node Done => goBtn;

    /// <summary>Adds rewards that arrive together, or while the popup is open, to those already shown.</summary>
    protected override void ReceiveSubject(IReadOnlyList<znRewardInfoParam> subject)
    {
        _rewards = [.. _rewards, .. subject];
        if (_isOpen) ShowBase(true);
    }

    public override void Show(bool isShow)
    {
        _isOpen = isShow;
        if (!isShow) _rewards = [];
        base.Show(isShow);
    }

    public override void SetData() => RewardListView.SetData(_rewards, ShowCompete, Interval);

    public override void Close()
    {
        if (!Done.Active) return;
        var seen = RewardListView.Node.GetAll<znUIOfflineRewardItem>().Where(cell => cell.Node.ActiveInTree).Select(cell => (cell.icon, cell.info)).ToList();
        base.Close();
        GoodsFlight.Start(seen);
    }

    [Button("BtnGet")]
    void Get() => Close();
}
