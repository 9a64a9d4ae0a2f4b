namespace Wardens.Game;

/// <summary>The portrait of a player in its PortraitFrame.</summary>
public sealed class znUIPortraitSetter : Component
{
    [Child] Image PortraitIcon;
    [Child] Image PortraitFrame;

    /// <param name="portraitKey">0 for a player who has not chosen one yet, which shows the first.</param>
    public void SetData(int portraitKey, int frameKey)
    {
        znGameUtil.SetPortraitIcon(portraitKey > 0 ? portraitKey : znDataInfoManager.Instance.GetDatas(znDataInfoType.Portrait).Keys.FirstOrDefault(), PortraitIcon);
        znGameUtil.SetPortraitFrameIcon(frameKey, PortraitFrame);
    }
}
