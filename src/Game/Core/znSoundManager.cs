namespace Wardens.Game;

/// <summary>Plays music and effects by name, as loud as the player wants them.</summary>
public sealed class znSoundManager : znSingleton<znSoundManager>
{
    const string SOUND_LIST = "SoundList";
    const float BGM_VOLUME = 0.6f, updateTime = 0.1f, MusicFade = 0.5f;

    /// <summary>How many copies of one effect can sound at once.</summary>
    const int MostCopies = 11;

    readonly Dictionary<string, Sound> _dataList = new(StringComparer.OrdinalIgnoreCase);
    readonly znPool<znSoundRecord> _playListPool = new();
    SoundPlayer? _bgmSource, _source;
    float _acctime;

    /// <summary>The list of sounds has been read.</summary>
    public bool isInit => _dataList.Count > 0;

    public bool muteBGM => Music.Mute;

    public bool muteSFX => Effects.Mute;

    SoundPlayer Music => _bgmSource ? _bgmSource : _bgmSource = NewPlayer(loop: true, BGM_VOLUME);

    SoundPlayer Effects => _source ? _source : _source = NewPlayer(loop: false, 1);

    public void Init()
    {
        _dataList.Clear();
        foreach (var row in znXmlDocument.LoadAll(SOUND_LIST, "Sound"))
        {
            var (name, sound) = ("", "");
            row.GetAttr("Name", ref name);
            row.GetAttr("Sound", ref sound);
            if (App.Current.Sounds?.Find(sound) is not { } clip) row.ErrorPrint($"AudioClip {sound} 비정상!");
            else if (!_dataList.TryAdd(name, clip)) row.ErrorPrint($"{name} Sound Data 중복!");
        }
        Music.Mute = znSecurePrefs.Get("MuteBGM", false);
        Effects.Mute = znSecurePrefs.Get("MuteSFX", false);
        Music.Volume = znSecurePrefs.Get("VolumeBGM", 1f) * BGM_VOLUME;
        Effects.Volume = znSecurePrefs.Get("VolumeSFX", 1f);
    }

    /// <summary>Finds a sound by its name, ignoring case. When there is none, logs that and returns null.</summary>
    public Sound? GetData(string key)
    {
        if (_dataList.TryGetValue(key, out var sound)) return sound;
        Log.ErrorOnce($"Sound Data Find Error {key}");
        return null;
    }

    /// <summary>Plays an effect once, unless too many of it sound already.</summary>
    public void Play(string name)
    {
        if (GetData(name) is not { } sound) return;
        var copies = 0;
        foreach (var record in _playListPool.usingList)
            if (record.clip == sound) copies++;
        if (copies >= MostCopies) return;
        var played = _playListPool.New();
        (played.clip, played.time) = (sound, sound.Length);
        Effects.PlayOnce(sound);
    }

    /// <summary>Fades from the current piece to another one, which goes on where it was last left.</summary>
    public void PlayBGM(string name)
    {
        if (GetData(name) is not { } sound) return;
        Music.Change(sound, MusicFade);
    }

    public void StopBGM() => Music.Stop();

    /// <summary>Lowers the music to a fraction of its volume until the next piece.</summary>
    public void DimBGM(float level, float seconds) => Music.Dim(level, seconds);

    /// <summary>Cuts every effect that sounds.</summary>
    public void StopSound() => Effects.Stop();

    public void MuteBGM(bool isMute, bool isSave = true)
    {
        Music.Mute = isMute;
        if (isSave) znSecurePrefs.Set("MuteBGM", isMute);
    }

    public void MuteSFX(bool isMute, bool isSave = true)
    {
        Effects.Mute = isMute;
        if (isSave) znSecurePrefs.Set("MuteSFX", isMute);
    }

    /// <summary>Unmutes the music, unless the player has muted it in the settings.</summary>
    public void PlayBGMCheckMute()
    {
        if (!znSecurePrefs.Get("MuteBGM", false)) Music.Mute = false;
    }

    public float GetBGMVolume() => Music.Volume / BGM_VOLUME;

    public void SetBGMVolume(float amount, bool isSave = true)
    {
        Music.Volume = amount * BGM_VOLUME;
        if (isSave) znSecurePrefs.Set("VolumeBGM", amount);
    }

    public float GetSFXVolume() => Effects.Volume;

    public void SetSFXVolume(float amount, bool isSave = true)
    {
        Effects.Volume = amount;
        if (isSave) znSecurePrefs.Set("VolumeSFX", amount);
    }

    /// <summary>Forgets effects that have ended. On real time, like the sounds themselves.</summary>
    public void UpdateSound()
    {
        var playing = _playListPool.usingList;
        if (playing.Count == 0) return;
        _acctime += App.Current.Clock.RealDelta;
        if (_acctime < updateTime) return;
        _acctime = 0;
        for (var i = playing.Count - 1; i >= 0; i--)
            if ((playing[i].time -= updateTime) < 0) _playListPool.Remove(playing[i]);
    }

    /// <summary>The music of a scene ends with it.</summary>
    public void Clear()
    {
        _playListPool.RemoveAll();
        if (!_bgmSource) return;
        _bgmSource.Stop();
        _bgmSource.Clip = null;
    }

    static SoundPlayer NewPlayer(bool loop, float volume)
    {
        var player = znGlobalObject.getInstance().Node.Add<SoundPlayer>();
        (player.Loop, player.Volume) = (loop, volume);
        return player;
    }

    /// <summary>An effect that sounds now.</summary>
    sealed class znSoundRecord
    {
        public Sound? clip;
        public float time;
    }
}
