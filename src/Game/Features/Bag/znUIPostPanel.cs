namespace Wardens.Game;

/// <summary>The mail: letters with what they bring.</summary>
public sealed class znUIPostPanel : znUIPopup
{
    [Child] znUIPostListView ListView;
    [Child] Button BtnAll;
    [Child] Node TextEmpty;

    public override void SetData()
    {
        TextEmpty.Active = Player.postList.Count == 0;
        BtnAll.Interactable = !TextEmpty.Active;
        ListView.SetData();
    }

    /// <summary>Takes all that there is room for.</summary>
    [Button("BtnAll")]
    void All()
    {
        var free = Player.GetRuneInventoryMax() - Player.runeInfoList.Count;
        var (ids, isFull) = (new List<string>(), false);
        foreach (var letter in Player.postList.Where(letter => !letter.isGet))
            if (letter.reward.pType == znRewardType.Rune && --free < 0) isFull = true;
            else ids.Add(letter.id);
        if (ids.Count > 0) znPostGetPacket.Request(ids);
        else Ui.MessageBoxGameText(isFull ? znUIPostItem.NoRoom : "GT_NotExitPost");
    }
}

/// <summary>The letters: first those that still bring something.</summary>
public sealed class znUIPostListView : znUIListView<znUIPostItem>
{
    public void SetData()
    {
        var (letters, now) = (Player.postList, znGameUtil.GetCurrentSeconds());
        // The answer shows what is left.
        if (letters.Where(letter => letter.isRemovePost && letter.endTime < now).Select(letter => letter.id).ToList() is { Count: > 0 } old) znPostRemovePacket.Request(old);
        else Fill([.. letters.OrderBy(letter => letter.isGet).ThenByDescending(letter => letter.isGet ? letter.endTime : 0)], (item, letter) => item.SetData(letter));
    }
}

/// <summary>A letter: what it says, what it brings and how long it stays.</summary>
public sealed class znUIPostItem : Widget
{
    internal const string NoRoom = "GT_CANT_GET_POST_RESONE_RUNE_MAX";

    /// <summary>From so many seconds on it counts down.</summary>
    const double LastHours = 10800;

    [Child] Text Title;
    [Child] Text Message;
    [Child] Image RewardIcon;
    [Child] Text RewardCount;
    [Child] Text RemainTime;
    [Child] Node Complete;
    [Child] Node BtnGet;

    znPostInfoParam _info = new();
    Job _co;

    double Left => _info.endTime - znGameUtil.GetCurrentSeconds();

    public void SetData(znPostInfoParam letter)
    {
        _info = letter;
        var isGameText = letter.param.isAdminReward;
        Title.Value = isGameText ? znGameText.GetText(letter.title) : letter.title;
        Message.Value = isGameText ? znGameText.GetText(letter.message) : letter.message;
        if (letter.reward.pType != znRewardType.CashProduct) znGameUtil.SetRewardIcon(letter.reward, RewardIcon);
        else if ((letter.reward.isVIP ? Find<znDataInfoShopVip>(letter.reward.pValue) : Find<znDataInfoShop>(letter.reward.pValue)) is { } product)
            znAddressables.LoadImage(product.atlas, product.image, RewardIcon);
        RewardCount.Value = znGameText.GetNumberShort(letter.reward.pCount);
        (Complete.Active, BtnGet.Active) = (letter.isGet, !letter.isGet);
        _co.Stop();
        SetTime(letter.isRemovePost ? Left : -1);
        if (letter.isRemovePost && Left < LastHours) _co = Run(C_Count());
    }

    public bool CheckGetRewardPost(bool showMessage)
    {
        if (_info.reward.pType != znRewardType.Rune || Player.runeInfoList.Count < Player.GetRuneInventoryMax()) return true;
        if (showMessage) Ui.MessageBoxGameText(NoRoom);
        return false;
    }

    void SetTime(double seconds) => RemainTime.Value = seconds < 0 ? "" : znGameText.GetTimeTwoPartShortString(Math.Floor(seconds));

    IEnumerator<Wait> C_Count()
    {
        for (; Left > 0; SetTime(Left)) yield return Wait.RealSeconds(1);
        znPostRemovePacket.Request([_info.id]);
    }

    [Button("BtnGet")]
    void Take()
    {
        if (CheckGetRewardPost(showMessage: true)) znPostGetPacket.Request([_info.id]);
    }
}
