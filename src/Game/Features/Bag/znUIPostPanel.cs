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
        (BtnAll.Interactable, BtnAll.LooksDisabled) = (!TextEmpty.Active, GetTakeableLetters(out _).Count == 0);
        ListView.SetData();
    }

    /// <summary>Takes all that there is room for.</summary>
    [Button("BtnAll")]
    void All()
    {
        if (GetTakeableLetters(out var obstacle) is { Count: > 0 } taken) znPostGetPacket.Request(taken.ConvertAll(letter => letter.id));
        else Ui.MessageBoxGameText(obstacle);
    }

    /// <summary>The letters that can be taken together.</summary>
    /// <param name="obstacle">Key of the text that says why a letter was left out.</param>
    static List<znPostInfoParam> GetTakeableLetters(out string obstacle)
    {
        var taken = new List<znPostInfoParam>();
        obstacle = "GT_NotExitPost";
        foreach (var letter in Player.postList.Where(letter => letter is { isGet: false, isOver: false }))
            if (znUIPostItem.GetObstacle(letter, taken) is { } reason) obstacle = reason;
            else taken.Add(letter);
        return taken;
    }
}

/// <summary>The letters: first those that still bring something.</summary>
public sealed class znUIPostListView : znUIListView<znUIPostItem>
{
    public void SetData()
    {
        // The answer fills the list again.
        if (Player.postList.Where(letter => letter.isOver).Select(letter => letter.id).ToList() is { Count: > 0 } old) znPostRemovePacket.Request(old);
        else Fill([.. Player.postList.OrderBy(letter => letter.isGet).ThenByDescending(letter => letter.isGet ? letter.endTime : 0)], (item, letter) => item.SetData(letter));
    }
}

/// <summary>A letter: what it says, what it brings and how long it stays.</summary>
public sealed class znUIPostItem : Widget
{
    /// <summary>Seconds before its end from which a letter counts down.</summary>
    const double CountdownSeconds = 10800;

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
        else if (znGameUtil.ProductOf(letter.reward) is { } product) znAddressables.LoadImage(product.atlas, product.image, RewardIcon);
        else znAddressables.HideImage(RewardIcon);
        RewardCount.Value = znGameText.GetNumberShort(letter.reward.pCount);
        // What was taken cannot run out.
        (Complete.Active, BtnGet.Active, RemainTime.Node.Active) = (letter.isGet, !letter.isGet, !letter.isGet);
        _co.Stop();
        SetTime(letter.isRemovePost ? Left : -1);
        if (letter.isRemovePost && Left < CountdownSeconds) _co = Run(C_Count());
    }

    /// <summary>The text that says why a letter cannot be taken together with others; none when it can.</summary>
    internal static string? GetObstacle(znPostInfoParam letter, List<znPostInfoParam> others)
    {
        if (!znGameUtil.IsRewardKnown(letter)) return "GT_Post_Waits";
        if (letter.reward.pType == znRewardType.Rune && Player.runeInfoList.Count + others.Count(other => other.reward.pType == znRewardType.Rune) >= Player.GetRuneInventoryMax())
            return "GT_CANT_GET_POST_RESONE_RUNE_MAX";
        return Player.goodsInfo.HasRoom(others.Append(letter).SelectMany(znGameUtil.GetAllRewards)) ? null : "GT_Ticket_Max";
    }

    public bool CheckGetRewardPost(bool showMessage)
    {
        var obstacle = GetObstacle(_info, []);
        if (showMessage && obstacle is not null) Ui.MessageBoxGameText(obstacle);
        return obstacle is null;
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
