/*
 * Shows the maintenance message and a row of numbered pictures, of which one at a time is
 * downloaded. The arrows change the index through Turn, and Refresh then brings the arrows, the
 * order marks and the picture in line with it.
 */
namespace Wardens.Game;

/// <summary>Says that the server is under maintenance and for how long, with pictures to pass the time.</summary>
public sealed class znUIMaintenencePopup : znUIPopup
{
    const int maxIndex = 5;

    /// <summary>
    /// The keys are names of nodes as well as of buttons: Created finds the nodes by them and Visit
    /// looks up the address, so all three places must agree.
    /// </summary>
    static readonly Dictionary<string, string> Links = new()
    {
        ["BannerImg"] = "GT_officialSiteUrlMainbanner", ["OfficialSiteBtn"] = "GT_officialSiteUrl",
        ["faceBookBtn"] = "GT_faceBookCommunicationURL", ["BahamuteBtn"] = "GT_BahamuteSiteURL",
    };

    [Child] Text MaintenenceInfoText;
    [Child] Image BannerImg;
    [Child] Node NoBannerImg, LeftBtn, RightBtn;
    [Child] ToggleGroup BannerOrder;

    int _index;
    Job _download;

    public override void SetData()
    {
        MaintenenceInfoText.Value = znFBManager.Instance.login.connectInfo?.GetMessage() ?? "";
        Refresh();
    }

    protected override void Created()
    {
        // A button without an address in the current language is hidden. The banner is left out
        // because Show decides whether it is visible.
        foreach (var (button, address) in Links)
            if (button != "BannerImg") Node.Find(button)!.Active = znGameText.GetText(address).Length > 0;
    }

    [Button("LeftBtn")]
    void Left() => Turn(-1);

    [Button("RightBtn")]
    void Right() => Turn(1);

    [Button("BannerImg"), Button("OfficialSiteBtn"), Button("faceBookBtn"), Button("BahamuteBtn")]
    void Visit(string button) => GameHost.Services.Links.Open(znGameText.GetText(Links[button]));

    void Turn(int by)
    {
        _index = Math.Clamp(_index + by, 0, maxIndex - 1);
        Refresh();
    }

    void Refresh()
    {
        BannerOrder.Index = _index;
        LeftBtn.Active = _index > 0;
        RightBtn.Active = _index < maxIndex - 1;
        Show(null);
        _download.Stop();
        // The old download is stopped first, so that a late picture cannot replace the one now
        // chosen. File names count from one: index 2 loads 3.png.
        _download = Run(znWebGet.C_WebGetTexture($"{znAddressables.MaintenenceImgURL}{_index + 1}.png", Show));
    }

    void Show(Sprite? banner)
    {
        BannerImg.Sprite = banner;
        BannerImg.Node.Active = banner is not null;
        NoBannerImg.Active = banner is null;
    }
}
