namespace Wardens.Game;

/// <summary>Pages on which players meet, in the player's language or else in English.</summary>
public sealed class znUISettingCommunity : znUIBase
{
    [Child] znUIListView<znUISettingCommunityItem> ScrollView;
    [Child] Text NoCommunityText;

    public override void SetData()
    {
        var rows = All<znDataInfoSettingCommunity>().ToList();
        var own = rows.FindAll(row => row.languageType == znRegionConfig.LANGUAGE_TYPE);
        var shown = own.Count > 0 ? own : rows.FindAll(row => row.languageType == znE_LANGUAGE_TYPE.ENG);
        ScrollView.Fill(shown, (item, row) => item.SetData(row));
        NoCommunityText.Node.Active = shown.Count == 0;
    }
}

/// <summary>One page on which players meet.</summary>
public sealed class znUISettingCommunityItem : Widget
{
    [Child] Text TextCommunityName;

    string _url = "";

    public void SetData(znDataInfoSettingCommunity row)
    {
        _url = row.url;
        TextCommunityName.Key = row.communityName;
    }

    [Button("BtnGo")]
    void Go() => GameHost.Services.Links.Open(_url);
}
