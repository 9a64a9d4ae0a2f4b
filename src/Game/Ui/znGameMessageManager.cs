namespace Wardens.Game;

/// <summary>Shows short notes to the player, one after the other.</summary>
public sealed class znGameMessageManager : znSingleton<znGameMessageManager>
{
    readonly znObjectPool<znUIGameMessage> _pool = new();

    // The first one is shown, the others wait.
    readonly List<znUIGameMessage> _list = [];

    public void Init()
    {
        _list.Clear();
        _pool.Init(Ui.GetNode(znUINode.MessageInstance), "GameMessage");
    }

    public void SetGameText(string text, int count = 1) => SetText(znGameText.GetText(text), count);

    /// <summary>Shows a text once those before it are gone. At most "count" texts are kept, and the oldest makes room. One that is already shown starts again.</summary>
    public void SetText(string message, int count = 1)
    {
        if (!_pool.isInit) Init();
        if (_list.Count >= count) Remove(_list[0]);
        if (_list.Find(shown => shown.message == message) is { } same)
        {
            if (same == _list[0]) same.SetActive();
            return;
        }
        if (_pool.New() is not { } next) return;
        next.SetText(message);
        _list.Add(next);
        if (_list.Count == 1) next.SetActive();
    }

    /// <summary>Called by a message whose time is over.</summary>
    public void Remove(znUIGameMessage inst)
    {
        var wasShown = _list.IndexOf(inst) == 0;
        if (!_list.Remove(inst)) return;
        _pool.Remove(inst);
        if (wasShown && _list.Count > 0) _list[0].SetActive();
    }
}

/// <summary>A note that <see cref="znGameMessageManager"/> shows.</summary>
public sealed class znUIGameMessage : RisingMessage
{
    public string message { get; private set; } = "";

    /// <summary>A fight has its clock and the progress towards its goal at the top.</summary>
    static readonly Vector2 BelowTheClock = new(0, -120);

    /// <summary>Beside a page the note is narrower, so that it does not cover the name of the character that the page is about.</summary>
    protected override float? MostWidth => IsBesideThePage ? 330 : 600;

    static bool IsBesideThePage => !Ui.IsPopupShow() && Ui.CurPanel<znUIPanelHaveTitleBar>();

    /// <summary>Below the title bar, whose goods may have just been spent, and left of the page, which begins in the middle.</summary>
    Vector2 BesideThePage => new(-Node.Rect!.Size.X / 2, -72);

    protected override Vector2 PlaceFrom(Vector2 layout) =>
        layout + (IsBesideThePage ? BesideThePage : !Ui.IsPopupShow() && Ui.CurPanel<znUIBattle>() ? BelowTheClock : default);

    public void SetText(string text)
    {
        message = text;
        Node.Active = false;
    }

    public void SetActive() => Show(message);

    protected override void Ended() => znGameMessageManager.Instance.Remove(this);
}
