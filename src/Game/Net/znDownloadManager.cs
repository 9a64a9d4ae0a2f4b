namespace Wardens.Game;

/// <summary>A file that is fetched from the web.</summary>
/// <param name="_file_name">Its name there, with folders or without.</param>
/// <param name="_cb">Told once how it went; true for an error.</param>
public sealed class znDownInfo(string _file_name, string _url, Action<znDownInfo, bool>? _cb)
{
    Sprite? _texture;

    /// <summary>A file of the client, whose failure the player is told.</summary>
    /// <param name="config_key">What the version is kept under.</param>
    public znDownInfo(string config_key, string file_name, string version, string url, bool save_local, Action<znDownInfo, bool>? callback) : this(file_name, url, callback) =>
        (_save_key, _ver, _save_local) = (config_key, version, save_local);

    public string _save_key { get; } = "";
    public string _ver { get; } = "";
    public bool _save_local { get; }

    public string url => _url;

    /// <summary>The content of the file; null until it has arrived.</summary>
    public byte[]? bytes { get; internal set; }

    /// <summary>The content as a picture; null when it is something else.</summary>
    public Sprite? texture
    {
        get
        {
            if (bytes is not null) _texture ??= Sprite.FromImage(GetFileName(), bytes);
            return _texture == Sprite.Missing ? null : _texture;
        }
    }

    /// <summary>Identifies the file: its name without folders, in capital letters.</summary>
    public string key => KeyOf(_file_name);

    public string GetFileName() => Path.GetFileName(_file_name);

    public void Done(bool error)
    {
        if (_save_local) znWebClientInfo._SaveGameData(this, error);
        _cb?.Invoke(this, error);
    }

    internal static string KeyOf(string file) => Path.GetFileName(file).ToUpperInvariant();
}

public enum znDownState { Idle, Download, Error, Stop }

/// <summary>Fetches files from the web one after another, and keeps what came.</summary>
public sealed class znDownloadManager : Component
{
    static readonly TimeSpan Timeout = TimeSpan.FromSeconds(60);
    static znDownloadManager? _instance;

    readonly Queue<znDownInfo> que_download = [];
    readonly Dictionary<string, znDownInfo> dic_resource = [];
    znDownInfo? current_down_info;

    public static znDownloadManager Instance
    {
        get
        {
            if (_instance) return _instance;
            var node = new Node("DownLoader");
            node.Persist();
            return _instance = node.Add<znDownloadManager>();
        }
    }

    public znDownState p_down_state { get; private set; }

    /// <summary>The text about the last file of the client that could not be had.</summary>
    public string p_error_key { get; set; } = "";

    public bool p_complete_web_down => p_down_state == znDownState.Idle && que_download.Count == 0;

    public static void Init() => Instance.Clear();

    public void Clear()
    {
        dic_resource.Clear();
        que_download.Clear();
    }

    /// <summary>Fetches a file. If it is there already, the caller is told at once.</summary>
    public void AddDown(znDownInfo job)
    {
        if (dic_resource.ContainsKey(job.key)) job.Done(false);
        else que_download.Enqueue(job);
    }

    /// <summary>Fetches a file anew.</summary>
    /// <param name="play_remove_event">Runs the callback of the old file with an error.</param>
    public void AddNewDown(znDownInfo job, bool play_remove_event)
    {
        RemoveDownloadFile(job.key, play_remove_event);
        que_download.Enqueue(job);
    }

    /// <summary>Forgets a file, also one that is on its way.</summary>
    public void RemoveDownloadFile(string fileName, bool play_remove_event)
    {
        var key = fileName.ToUpperInvariant();
        if (dic_resource.Remove(key, out var old) && play_remove_event) old.Done(true);
        if (current_down_info?.key == key) End();
    }

    public void DownStop() => p_down_state = znDownState.Stop;

    public void DownStart() => p_down_state = current_down_info is null ? znDownState.Idle : znDownState.Download;

    public byte[]? GetDownloadBytes(string name) => dic_resource.GetValueOrDefault(name.ToUpperInvariant())?.bytes;

    public Sprite? GetDownloadTexture(string name) => dic_resource.GetValueOrDefault(name.ToUpperInvariant())?.texture;

    public bool DownloadCompleteTexture(string name) => GetDownloadTexture(name) is not null;

    protected override void Update()
    {
        if (p_down_state != znDownState.Idle || !que_download.TryDequeue(out var job)) return;
        (current_down_info, p_down_state) = (job, znDownState.Download);
        Log.Info($"DownInfo - {job.url}");
        GameHost.Services.Web.Send(new(job.url, HttpMethod.Get) { TimeLimit = Timeout }, answer =>
        {
            // A file that was removed meanwhile is no longer wanted.
            if (this && job == current_down_info) Complete(job, answer);
        });
    }

    void Complete(znDownInfo job, Answer<WebReply> answer)
    {
        End();
        var isThere = answer.Value is { Succeeded: true };
        if (isThere)
        {
            job.bytes = answer.Value!.Body;
            dic_resource[job.key] = job;
        }
        else Log.Error($"Down error - {answer.Error ?? $"{answer.Value!.Status}"}({job.url})");
        job.Done(!isThere);
    }

    void End()
    {
        current_down_info = null;
        if (p_down_state == znDownState.Download) p_down_state = znDownState.Idle;
    }
}

/// <summary>Puts a picture from the web into an image as soon as it has come, and gives up after a while.</summary>
public sealed class znDownLoadTextureSetter : Component
{
    /// <summary>Real seconds until it gives up, and between two checks.</summary>
    const float LongestWait = 60, LookEvery = 0.2f;

    Image? texture;
    string file_name = "";
    Job _wait;

    public bool p_loadComplete { get; private set; }

    public void LoadTexture(Image texture, string fileName)
    {
        (this.texture, file_name, p_loadComplete) = (texture, znDownInfo.KeyOf(fileName), false);
        _wait.Stop();
        if (!SetTexture()) _wait = Run(C_Wait());
    }

    public bool SetTexture()
    {
        if (!texture || znDownloadManager.Instance.GetDownloadTexture(file_name) is not { } picture) return false;
        texture.Sprite = picture;
        return p_loadComplete = true;
    }

    IEnumerator<Wait> C_Wait()
    {
        for (var since = App.Current.Clock.RealNow; texture && App.Current.Clock.RealNow - since <= LongestWait;)
        {
            yield return Wait.RealSeconds(LookEvery);
            if (SetTexture()) yield break;
        }
    }
}
