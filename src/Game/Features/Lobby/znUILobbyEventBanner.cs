namespace Wardens.Game;

/// <summary>Banners of what is on at the moment, which take turns. A click leads there.</summary>
public sealed class znUILobbyEventBanner : Widget
{
    /// <summary>How long a banner stays, and how long it takes to come.</summary>
    const float time = 5, moveTime = 0.3f;

    [Child] znUIListView<znUIEventBannerItem> Banners;

    Job _turns;

    public void SetData()
    {
        var now = znGameUtil.GetServerTime();
        var rows = All<znDataInfoEventBanner>().Where(row => row.isOpen && row.bannerImage.Length > 0 && row.startTime <= now
            && now < row.endTime && znUIEventBannerItem.Leads(row)).ToList();
        Node.Active = rows.Count > 0;
        var isSame = rows.Count == Banners.List.Count;
        Banners.Fill(rows, (cell, row) => cell.SetData(row));
        // With the same number of banners, the turns go on.
        if (isSame && _turns.Running) return;
        Clear();
        if (rows.Count > 1 && ActiveInTree) _turns = Run(C_ScrollSnap(rows.Count));
    }

    public void Clear() => _turns.Stop();

    /// <summary>Goes to the last one and back again.</summary>
    IEnumerator<Wait> C_ScrollSnap(int count)
    {
        for (int index = 0, step = 1; ; index += step)
        {
            Banners.MoveChild(index, moveTime);
            yield return Wait.Seconds(time);
            if (index + step < 0 || index + step >= count) step = -step;
        }
    }
}

/// <summary>A banner: a picture, a name and a way. In the last days it says when it ends.</summary>
public sealed class znUIEventBannerItem : Widget
{
    const int LastDays = 3;

    [Child] Image Picture;
    [Child] Text Title, RemainTime;
    [Child] Node Ending;

    znDataInfoEventBanner _row = null!;

    /// <summary>True while something waits where the banner leads.</summary>
    public static bool Leads(znDataInfoEventBanner row) =>
        Enum.TryParse<znE_SHORTCUT_TYPE>(row.shortCut, out var type) && (type != znE_SHORTCUT_TYPE.None || EventOf(row)?.CheckTotalComplete() == false);

    public void SetData(znDataInfoEventBanner row)
    {
        _row = row;
        znAddressables.LoadImage("EventAtlas", row.bannerImage, Picture);
        Title.Value = znGameText.GetText(row._name_key);
        Ending.Active = row.endTime - znGameUtil.GetServerTime() < TimeSpan.FromDays(LastDays);
        RunEachSecond(Ending.Active ? () => RemainTime.Value = znGameText.GetText("GT_Event_Ending", znGameText.GetTimeTwoPartShortString(row.endTime)) : null);
        if (row.titleFontColor.Length > 0) Title.Color = Theme.ColorOf(row.titleFontColor);
        if (row.titleFontRoundColor.Length > 0) Title.OutlineColor = Theme.ColorOf(row.titleFontRoundColor);
    }

    static znEventInfoItem? EventOf(znDataInfoEventBanner row) => Player.eventInfo.Find(info => $"{info.key}" == row.param1);

    [Button]
    void Open()
    {
        if (!Leads(_row)) return;
        if (Enum.Parse<znE_SHORTCUT_TYPE>(_row.shortCut) is not znE_SHORTCUT_TYPE.None and var type) znGameUtil.MoveShortCut(type, _row.param1, _row.param2);
        else Ui.CreatePopup("UIEvent", EventOf(_row));
    }
}
