namespace Wardens.Game;

/// <summary>The gate to the game: it starts all managers, and lets the player in.</summary>
public sealed class znLoginScene : znSceneBase
{
    const float TitleVolume = 0.6f;

    static readonly string[] States = [.. Enum.GetNames<znAssetLoadState>().Select(state => $"GT_Addressable_{state}")];

    [Child] Text LoadingState = null!;

    SoundPlayer? _title;

    public override bool CanPause => false;

    /// <summary>There is something to see, with words in it.</summary>
    public bool isReady => _title && znGameText.loadComplete;

    /// <summary>Leads the signed-in player into the game.</summary>
    public void LoginRequest() => Run(znGlobalObject.getInstance().C_LoginReq());

    public void PlayTitleSound(bool isPlay)
    {
        if (!_title) return;
        if (isPlay) _title.Play();
        else _title.Stop();
    }

    protected override void Started()
    {
        var (volume, mute) = (1f, false);
        znSecurePrefs.Get("VolumeBGM", ref volume);
        znSecurePrefs.Get("MuteBGM", ref mute);
        _title = Node.Add<SoundPlayer>();
        (_title.Clip, _title.Loop, _title.Volume, _title.Mute) = (App.Current.Sounds?.Find("TitleBGM"), true, volume * TitleVolume, mute);
        _title.Play();
        znRegionConfig.GameServerInit();
        znGlobalObject.getInstance().Init();
    }

    protected override void Update()
    {
        LoadingState.Node.Active = znGameText.loadComplete && !znGlobalObject.isLoadComplete;
        if (LoadingState.Node.Active) LoadingState.Key = States[(int)znAddressables.state];
    }
}
