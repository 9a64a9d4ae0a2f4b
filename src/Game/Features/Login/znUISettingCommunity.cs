/*
 * Lists the community pages from the data table, one item with a link for each row. Shown picks
 * the rows and also tells znUISetting whether its community button is needed.
 */
namespace Wardens.Game;

/// <summary>Pages on which players meet, in the player's language or else in English.</summary>
public sealed class znUISettingCommunity : znUIBase
{
    [Child] znUIListView<znUISettingCommunityItem> ScrollView;

    public static List<znDataInfoSettingCommunity> Shown
    {
        get
        {
            var rows = All<znDataInfoSettingCommunity>().ToList();
            var own = rows.FindAll(row => row.languageType == znRegionConfig.LANGUAGE_TYPE);
            // The languages are not mixed: a single row in the player's own language keeps all
            // English ones out. With neither, the list is empty.
            return own.Count > 0 ? own : rows.FindAll(row => row.languageType == znE_LANGUAGE_TYPE.ENG);
        }
    }

    public override void SetData() => ScrollView.Fill(Shown, (item, row) => item.SetData(row));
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
