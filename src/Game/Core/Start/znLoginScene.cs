namespace Wardens.Game;

/// <summary>The gate to the game: it starts all managers, and lets the player in.</summary>
public sealed class znLoginScene : znSceneBase
{
    const float TitleVolume = 0.6f;

    [Child] Camera Camera = null!;

    Sprite _sky = null!;
    SoundPlayer? _title;
    Job _entering;

    public override bool CanPause => false;

    /// <summary>True once the title can be seen with its texts.</summary>
    public bool isReady => _title && znGameText.loadComplete;

    /// <summary>True while the player's data is being loaded on the way into the game.</summary>
    public bool isEntering => _entering.Running;

    /// <summary>Lets the signed-in player into the game. If the server is closed, tells him so and returns false.</summary>
    public bool LoginRequest()
    {
        var server = znFBManager.Instance;
        if (server.CheckConnect() || znAccountManager.Instance.isAdmin)
        {
            _entering = Run(znGlobalObject.getInstance().C_LoginReq());
            return true;
        }
        server.DisableConnectProcess();
        return false;
    }

    /// <summary>Stops the loading, so that the player stays at the title.</summary>
    public void StopEntering() => _entering.Stop();

    public void PlayTitleSound(bool isPlay)
    {
        if (!_title) return;
        if (isPlay) _title.Play();
        else _title.Stop();
    }

    /// <summary>Clears the player's data only now, because the previous scene shows it until the end of its last frame.</summary>
    protected override void Created()
    {
        base.Created();
        Player.Clear();
        _sky = App.Current.Assets.LoadNow<Sprite>("Title_sky")!;
    }

    protected override void Started()
    {
        var (volume, mute) = (znSecurePrefs.Get("VolumeBGM", 1f), znSecurePrefs.Get("MuteBGM", false));
        _title = Node.Add<SoundPlayer>();
        (_title.Loop, _title.Volume, _title.Mute) = (true, volume * TitleVolume, mute);
        // Fades in, because the music is a loop: started from silence, its first sample would click.
        if (App.Current.Sounds?.Find("TitleBGM") is { } music) _title.Change(music, 0.5f);
        znRegionConfig.GameServerInit();
        Ui.CreateSceneUI("UILogin");
        znGlobalObject.getInstance().Init();
    }

    protected override void Update()
    {
        // The settings can be opened here too.
        if (znSoundManager.Instance is { isInit: true } sound) (_title!.Volume, _title.Mute) = (sound.GetBGMVolume() * TitleVolume, sound.muteBGM);
    }

    // Gives the land the same scale as the interface in front of it, in every window. One that is wider than the sky shows less of its height.
    protected override void LateUpdate() => Camera.Size = App.Current.Screen.Size.Y / 2 * Math.Min(1, _sky.Size.X / App.Current.Screen.Size.X);
}
