using System.Runtime.CompilerServices;

namespace Wardens.Game;

/// <summary>How far the loading has come; screens show it.</summary>
public enum znAssetLoadState { Check, Init, Download, Load, Complete }

/// <summary>Brings what the game shows and plays: layouts, pictures and scenes from the content, data and texts from the content server.</summary>
public static partial class znAddressables
{
    /// <summary>Assets with this label are loaded at the start and kept.</summary>
    const string Preload = "Asset_Preload";

    /// <summary>Assets with this label are loaded in the background after the start, and kept.</summary>
    const string LoadAheadLabel = "Asset_Ahead";

    // The picture that was last requested for each image. An earlier one that arrives late is not shown.
    static readonly ConditionalWeakTable<Image, string> Wanted = [];
    static IDisposable? _start, _loadedAhead, _battle;

    public static znAssetLoadState state { get; private set; }

    /// <summary>Progress of the current loading, from 0 to 1.</summary>
    public static float loadRate { get; private set; }

    /// <summary>Called at each change of <see cref="state"/>.</summary>
    public static Action<znAssetLoadState>? onChangeStateCB { get; set; }

    /// <summary>Loads what every scene needs.</summary>
    public static IEnumerator<Wait> Init()
    {
        OnChangeState(znAssetLoadState.Check);
        OnChangeState(znAssetLoadState.Init);
        var before = _start;
        var preload = C_PreLoad(App.Current.Assets.Labelled(Preload), out _start);
        before?.Dispose();
        return preload;
    }

    /// <summary>Reads the screens of the lobby, so that none of them has to be waited for.</summary>
    public static void LoadAhead()
    {
        var before = _loadedAhead;
        _loadedAhead = App.Current.Assets.Hold(App.Current.Assets.Labelled(LoadAheadLabel), () => { });
        before?.Dispose();
    }

    /// <summary>Loads the place and the figures of a battle and keeps them until <see cref="ReleaseBattle"/>.</summary>
    public static void LoadBattle(IReadOnlyList<string> loadData)
    {
        ReleaseBattle();
        znGlobalObject.getInstance().Run(C_PreLoad(loadData, out _battle));
    }

    public static void ReleaseBattle()
    {
        _battle?.Dispose();
        _battle = null;
    }

    /// <summary>Makes the nodes of a layout; null, with a line in the log, when there is none.</summary>
    public static Node? LoadPrefab(string name, Node? parent = null) => App.Current.Assets.LoadNow<Node>(name)?.Clone(parent);

    /// <summary>Shows a picture of an atlas, which may take a few frames. Of several pictures requested for one image, the last is shown.</summary>
    public static void LoadImage(string atlas, string name, Image image, bool setNativeSize = false, Action? cb = null)
    {
        if (atlas.Length > 0 && name.Length > 0) LoadTexture($"{atlas}[{name}]", image, setNativeSize, cb);
    }

    /// <summary>As <see cref="LoadImage"/>, for a picture that stands alone.</summary>
    public static void LoadTexture(string name, Image image, bool setNativeSize = false, Action? cb = null)
    {
        image.Node.Active = true;
        if (App.Current.Assets.GetLoaded<Sprite>(name) is { } ready)
        {
            Wanted.Remove(image);
            Show(image, ready, setNativeSize);
            cb?.Invoke();
        }
        else FetchTexture(name, image, setNativeSize, cb);
    }

    /// <summary>A method of its own, so that no closure is allocated for a picture that is ready.</summary>
    static void FetchTexture(string name, Image image, bool setNativeSize, Action? cb)
    {
        // An image with nothing to show yet stays out of sight.
        image.Enabled = image.Sprite is not null;
        Wanted.AddOrUpdate(image, name);
        App.Current.Assets.Load<Sprite>(name, sprite =>
        {
            if (image && Wanted.TryGetValue(image, out var wanted) && wanted == name) Show(image, sprite ?? Sprite.Missing, setNativeSize);
            cb?.Invoke();
        });
    }

    static void Show(Image image, Sprite sprite, bool isNativeSize)
    {
        (image.Sprite, image.Enabled) = (sprite, true);
        if (isNativeSize) image.SetNativeSize();
    }

    /// <summary>Hides an image until its next picture has loaded. A picture that is still loading for it is dropped.</summary>
    public static void HideImage(Image image)
    {
        Wanted.Remove(image);
        (image.Enabled, image.Sprite) = (false, null);
    }

    static IEnumerator<Wait> C_PreLoad(IReadOnlyList<string> names, out IDisposable hold)
    {
        OnChangeState(znAssetLoadState.Load);
        var count = 0;
        hold = App.Current.Assets.Hold(names, () => loadRate = ++count / (float)names.Count);
        return Finish();

        IEnumerator<Wait> Finish()
        {
            yield return Wait.Until(() => count == names.Count);
            OnChangeState(znAssetLoadState.Complete);
        }
    }

    static void OnChangeState(znAssetLoadState value)
    {
        state = value;
        onChangeStateCB?.Invoke(value);
    }
}
