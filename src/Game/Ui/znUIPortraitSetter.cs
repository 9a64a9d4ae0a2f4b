namespace Wardens.Game;

/// <summary>The portrait of a player in its frame.</summary>
public sealed class znUIPortraitSetter : Component
{
    [Child("PortraitIcon")] Image icon;
    [Child("PortraitFrame")] Image frame;

    /// <param name="portraitKey">Who has not chosen one yet has the first.</param>
    public void SetData(int portraitKey, int frameKey)
    {
        znGameUtil.SetPortraitIcon(portraitKey > 0 ? portraitKey : znDataInfoManager.Instance.GetDatas(znDataInfoType.Portrait).Keys.FirstOrDefault(), icon);
        znGameUtil.SetPortraitFrameIcon(frameKey, frame);
    }
}
