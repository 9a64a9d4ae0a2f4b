/*
 * Shows the mail and lets the player take letters, singly or all at once. The panel fills the
 * list, which either asks for the removal of expired letters or fills one item per letter. Taking
 * and removing both go out as packets that carry letter ids; nothing here changes postList itself.
 * A letter that brings a rune needs a free place in the rune inventory, which is tested once for a
 * single letter and counted down over the list when all are taken.
 */
namespace Wardens.Game;

/// <summary>The mail: letters with what they bring.</summary>
public sealed class znUIPostPanel : znUIPopup
{
    [Child("ListView")] znUIPostListView listView;
    [Child("BtnAll")] Button btnAll;
    [Child("TextEmpty")] Node empty;

    public override void SetData()
    {
        empty.Active = Player.postList.Count == 0;
        btnAll.Interactable = !empty.Active;
        listView.SetData();
    }

    /// <summary>Takes all that there is room for.</summary>
    [Button("BtnAll", "GT_GetAll")]
    void All()
    {
        // Only letters that bring a rune use up a place, since the decrement stands behind the
        // type test. With 2 places and three such letters, free goes to 1, 0 and -1, so the third
        // is left out while letters with other rewards are still added.
        var free = Player.GetRuneInventoryMax() - Player.runeInfoList.Count;
        var (ids, isFull) = (new List<string>(), false);
        foreach (var letter in Player.postList.Where(letter => !letter.isGet))
            if (letter.reward.pType == znRewardType.Rune && --free < 0) isFull = true;
            else ids.Add(letter.id);
        if (ids.Count > 0) znPostGetPacket.Request(ids);
        else znUIManager.Instance.MessageBoxGameText(isFull ? znUIPostItem.NoRoom : "GT_NotExitPost");
    }
}

/// <summary>The letters: first those that still bring something.</summary>
public sealed class znUIPostListView : znUIListView<znUIPostItem>
{
    public void SetData()
    {
        // Untaken letters all get the sort key 0, and the sort is stable, so they keep their order
        // from postList; taken ones follow, latest endTime first.
        var (letters, now) = (znGameInfo.Instance.postList, znGameUtil.GetCurrentSeconds());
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

    [Child("Title")] Text _title;
    [Child("Message")] Text _message;
    [Child("RewardIcon")] Image _rewardIcon;
    [Child("RewardCount")] Text _rewardCount;
    [Child("RemainTime")] Text _remainTime;
    [Child("Complete")] Node _goComplete;
    [Child("BtnGet")] Node _btnGet;

    znPostInfoParam _info = new();
    Job _co;

    double Left => _info.endTime - znGameUtil.GetCurrentSeconds();

    public void SetData(znPostInfoParam letter)
    {
        _info = letter;
        var isGameText = letter.param.isAdminReward;
        _title.Value = isGameText ? znGameText.GetText(letter.title) : letter.title;
        _message.Value = isGameText ? znGameText.GetText(letter.message) : letter.message;
        if (letter.reward.pType != znRewardType.CashProduct) znGameUtil.SetRewardIcon(letter.reward, _rewardIcon);
        else if ((letter.reward.isVIP ? Find<znDataInfoShopVip>(letter.reward.pValue) : Find<znDataInfoShop>(letter.reward.pValue)) is { } product)
            znAddressables.LoadImage(product.atlas, product.image, _rewardIcon);
        _rewardCount.Value = znGameText.GetNumberShort(letter.reward.pCount);
        (_goComplete.Active, _btnGet.Active) = (letter.isGet, !letter.isGet);
        // C_Count reads _info anew on each pass, so a job left from an earlier fill would go on
        // with the new letter and could ask for its removal as well.
        _co.Stop();
        SetTime(letter.isRemovePost ? Left : -1);
        if (letter.isRemovePost && Left < LastHours) _co = Run(C_Count());
    }

    public bool CheckGetRewardPost(bool showMessage)
    {
        if (_info.reward.pType != znRewardType.Rune || znGameInfo.Instance.runeInfoList.Count < znGameInfo.Instance.GetRuneInventoryMax()) return true;
        if (showMessage) znUIManager.Instance.MessageBoxGameText(NoRoom);
        return false;
    }

    void SetTime(double seconds) => _remainTime.Value = seconds < 0 ? "" : znGameText.GetTimeTwoPartShortString(Math.Floor(seconds));

    IEnumerator<Wait> C_Count()
    {
        // Left comes from the clock each time, so late ticks do not add up.
        for (; Left > 0; SetTime(Left)) yield return Wait.RealSeconds(1);
        znPostRemovePacket.Request([_info.id]);
    }

    [Button("BtnGet", "GT_Get")]
    void Take()
    {
        if (CheckGetRewardPost(showMessage: true)) znPostGetPacket.Request([_info.id]);
    }
}
