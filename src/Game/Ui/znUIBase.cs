namespace Wardens.Game;

/// <summary>Something that a screen was opened with, such as the tab to show; each screen gives the kinds their meaning.</summary>
public sealed record znUIMeta(znUIMetaType type, int value = 0, ulong ulValue = 0);

/// <summary>What all screens share. A screen is filled one frame after it was opened, so the code that opens it can still say what it is to show.</summary>
public abstract class znUIBase : Widget
{
    Job _init;

    public List<znUIMeta> meta { get; } = [];

    /// <summary>The screen tells of one moment, or holds what the player has begun to choose or to write: nothing fills it anew while it is open.</summary>
    public virtual bool isFilledOnce => false;

    /// <summary>Called when the player wants to go back. Returns true when the screen has handled that itself.</summary>
    public virtual bool OnBack() => false;

    /// <summary>The screen has opened or closed.</summary>
    public virtual void Show(bool isShow)
    {
        if (!isShow) return;
        Opened();
        SetData();
    }

    /// <summary>Called when the screen has opened, just before it is filled. Resets what the player can choose on it, such as a tab.</summary>
    protected virtual void Opened()
    {
    }

    /// <summary>Follows <see cref="Show"/>, for what a whole kind of screens does.</summary>
    public virtual void ShowSub(bool isShow)
    {
    }

    /// <summary>The player has come back to this screen.</summary>
    public virtual void BackShow()
    {
    }

    /// <summary>Sets what the screen is about, before it is filled.</summary>
    public void SetSubject(object subject)
    {
        if (this is not IHasSubject screen || !screen.TryReceiveSubject(subject)) Log.Error($"{Node.Name} cannot be about {subject}");
    }

    /// <summary>Fills the screen with the current state of the player. This can happen at any time while it is open, so it must keep what he has chosen.</summary>
    public virtual void SetData()
    {
    }

    /// <summary>Refills the screen if it is open and allows that. A screen that is just opening is filled anyway.</summary>
    internal void Refill()
    {
        if (ActiveInTree && !isFilledOnce && !_init.Running) SetData();
    }

    /// <summary>Opens or closes the screen. Closed before it was filled, it is not filled any more.</summary>
    public void ShowUI(bool isShow)
    {
        _init.Stop();
        if (isShow) App.Current.Renderer.Hold();
        Node.Active = isShow;
        if (isShow && ActiveInTree) _init = Run(C_Init());
        else ShowBase(isShow);
    }

    public void ShowBase(bool isShow)
    {
        Show(isShow);
        ShowSub(isShow);
    }

    /// <summary>Returns the first parameter of a kind, and removes it from the list unless told otherwise.</summary>
    public znUIMeta? GetMeta(znUIMetaType type, bool isRemove = true)
    {
        var found = PeekMeta(type);
        if (isRemove && found is not null) meta.Remove(found);
        return found;
    }

    public znUIMeta? PeekMeta(znUIMetaType type) => meta.Find(entry => entry.type == type);

    public bool IsMeta(znUIMetaType type) => PeekMeta(type) is not null;

    /// <summary>Takes the value of a parameter; -1 without one.</summary>
    public int GetMetaValue(znUIMetaType type, bool isLog = false)
    {
        if (GetMeta(type) is { } found) return found.value;
        if (isLog) Log.Error("해당 메타 없음");
        return -1;
    }

    public void AddMeta(znUIMetaType type, int value) => AddMeta(new znUIMeta(type, value));

    public void AddMeta(znUIMetaType type, ulong value) => AddMeta(new znUIMeta(type, ulValue: value));

    /// <summary>Adds a parameter; of two of a kind the first one stays.</summary>
    public void AddMeta(znUIMeta added)
    {
        // Quick fingers press two buttons before the screen of the first has opened.
        if (IsMeta(added.type)) Log.Info($"znUIMeta 이미 있음 {added.type}");
        else meta.Add(added);
    }

    /// <summary>Takes over all parameters of another screen.</summary>
    public void AddMeta(List<znUIMeta> metaList)
    {
        meta.AddRange(metaList);
        metaList.Clear();
    }

    public void ClearMeta() => meta.Clear();

    /// <summary>Drops parameters that were left unread when the screen was opened before. They stay while it is still waiting to be filled.</summary>
    internal void ClearOldMeta()
    {
        if (!_init.Running) ClearMeta();
    }

    /// <summary>Makes a part of the screen from a layout of its own.</summary>
    public T? CreateUI<T>(Node parent, string templateName) where T : Component => znUIManager.Make<T>(templateName, parent);

    public T? CreateUI<T>(string parent, string templateName) where T : Component => Node.Find(parent) is { } found ? CreateUI<T>(found, templateName) : Missing<T>(parent);

    T? Missing<T>(string name) where T : Component
    {
        Log.Error($"FindChild null [{Node.Name}/{name}]");
        return null;
    }

    IEnumerator<Wait> C_Init()
    {
        // It is neither shown nor pressed while it is empty.
        var veil = Node.GetOrAdd<Veil>();
        (veil.Color, veil.Interactable) = (Color.Transparent, false);
        try
        {
            yield return Wait.NextFrame;
        }
        finally
        {
            (veil.Color, veil.Interactable) = (Color.White, true);
        }
        ShowBase(true);
    }
}
