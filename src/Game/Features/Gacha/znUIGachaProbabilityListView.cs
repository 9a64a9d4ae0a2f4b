namespace Wardens.Game;

/// <summary>Lists what can come and how likely that is: a row for each grade, which folds out to all of it. It can have several pages, such as the levels of a draw.</summary>
public sealed class znUIGachaProbabilityListView : Widget
{
    [Child] Text TextLabel;
    [Child] Button BtnPrev, BtnNext;
    [Child] znUIListView<znUIGachaProbabilityListItem> ListView;

    /// <summary>The rows that the player has folded in.</summary>
    readonly HashSet<int> _folded = [];

    Func<int, (string Title, IReadOnlyList<OddsRow> Rows)> _pages = _ => ("", []);
    int _count, _page;

    /// <param name="pages">The title and the rows of each page.</param>
    /// <param name="first">The page that shows first.</param>
    public void SetData(Func<int, (string Title, IReadOnlyList<OddsRow> Rows)> pages, int count = 1, int first = 0)
    {
        (_pages, _count, _page) = (pages, count, Math.Clamp(first, 0, count - 1));
        BtnPrev.Node.Active = BtnNext.Node.Active = count > 1;
        Turn(0);
    }

    [Button("BtnPrev")]
    void Previous() => Turn(-1);

    [Button("BtnNext")]
    void Next() => Turn(1);

    void Turn(int by)
    {
        _page = Math.Clamp(_page + by, 0, _count - 1);
        (BtnPrev.Interactable, BtnNext.Interactable) = (_page > 0, _page < _count - 1);
        var (title, rows) = _pages(_page);
        TextLabel.Value = title;
        TextLabel.Node.Parent!.Active = title.Length > 0;
        ListView.Fill([.. rows.Index()], (item, row) => item.SetData(row.Item, !_folded.Contains(row.Index), () => Fold(row.Index)));
    }

    void Fold(int index)
    {
        if (!_folded.Remove(index)) _folded.Add(index);
        ListView.Refresh(index);
    }
}

/// <summary>A grade in a list of odds. A click folds it out or in.</summary>
public sealed class znUIGachaProbabilityListItem : Widget
{
    [Child] Text Rate;
    [Child] Image Icon;
    [Child] Node ArrowUp, ArrowDown;
    [Child] znUIListView<znUIGachaProbabilityListDetailItem> DetailList;

    Action? _fold;

    public void SetData(OddsRow row, bool isOpen, Action fold)
    {
        _fold = fold;
        Rate.Value = Percent(row.Rate);
        znAddressables.LoadImage(znGameUtil.CommonAtlas, row.Icon, Icon);
        (ArrowUp.Active, ArrowDown.Active) = (isOpen, !isOpen);
        DetailList.Node.Active = isOpen && row.Entries.Count > 0;
        DetailList.Fill(isOpen ? row.Entries : [], (cell, entry) => cell.SetData(entry));
    }

    /// <summary>At most four decimals, without trailing zeros. For a certain reward, a word instead of a number.</summary>
    public static string Percent(double rate) =>
        rate >= 1 ? znGameText.GetText("GT_Acquisition_Amount") : rate.ToString("0.####%", System.Globalization.CultureInfo.InvariantCulture);

    [Button("Head")]
    void Fold()
    {
        _fold?.Invoke();
        IgnoreDoubleClick();
    }
}

/// <summary>One thing in a list of odds.</summary>
public sealed class znUIGachaProbabilityListDetailItem : Component
{
    [Child] znUIOfflineRewardItem? Item;
    [Child] Text txtName, txtRate;
    [Child] Node? PickUpEffect, TextHave;

    znEffectObject? _eo;

    /// <param name="isOwned">The player has it already.</param>
    /// <param name="isChoice">The player can choose it, so it has no odds.</param>
    public void SetData(OddsEntry entry, bool isOwned = false, bool isChoice = false)
    {
        if (TextHave) TextHave.Active = isOwned;
        if (Item) Item.Node.Active = entry.Reward is not null;
        if (Item && entry.Reward is { } reward)
        {
            Item.SetData(reward);
            // That it is one goes without saying.
            Item.SetCountTextColorAlpha(reward.pCount > 1 ? 255 : 0);
        }
        txtName.Value = entry.Reward is { } named ? znGameUtil.GetRewardTitle(named) : entry.Text;
        txtName.Node.Active = txtName.Value.Length > 0;
        txtRate.Value = znUIGachaProbabilityListItem.Percent(entry.Rate);
        txtRate.Node.Active = !isChoice;
        znEffectManager.Instance.Destroy(ref _eo);
        if (entry.IsPickUp && PickUpEffect) _eo = znEffectManager.Instance.CreateGrowthEffect("UI_AttendanceReward", PickUpEffect);
    }
}
