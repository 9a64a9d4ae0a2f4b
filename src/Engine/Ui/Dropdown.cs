using Microsoft.Xna.Framework.Input;

namespace Wardens.Engine;

/// <summary>Shows one of several texts on a button, and all of them in a list when it is clicked.</summary>
/// <remarks>Below its node lie Text, Choices (all over the screen while open; a click beside the box closes it), Box in it, and List in that.</remarks>
public sealed class Dropdown : Component, IKeyboardTarget
{
    // The most rows that the box shows; the others scroll.
    const int MostRows = 6;

    [Child] Text Text = null!;
    [Child] Button Choices = null!;
    [Child] Rect Box = null!;
    [Child] List List = null!;

    int _index = -1;
    Node? _home;

    /// <summary>What can be chosen.</summary>
    public IReadOnlyList<string> Options { get; private set; } = [];

    /// <summary>Index of the chosen text, or -1; setting it raises no event.</summary>
    public int Index
    {
        get => _index;
        set => Set(value);
    }

    public bool IsOpen => _home is not null;

    /// <summary>The player chose another one, or code did with <c>notify</c>.</summary>
    public event Action<int>? Changed;

    /// <summary>Offers other texts; the first one is chosen.</summary>
    public void SetOptions(params IEnumerable<string> options)
    {
        Options = [.. options];
        _index = -1;
        Set(0);
    }

    public void Set(int index, bool notify = false)
    {
        index = Math.Clamp(index, -1, Options.Count - 1);
        if (_index == index) return;
        _index = index;
        Text.Value = index < 0 ? "" : Options[index];
        if (IsOpen) List.Refresh();
        if (notify) Changed?.Invoke(index);
    }

    public void Open()
    {
        if (IsOpen || Options.Count == 0) return;
        var button = Node.Rect!;
        Vector2 low = button.FromLocal(button.Local.Min), high = button.FromLocal(button.Local.Max);
        _home = Choices.Node.Parent;
        Choices.Node.MoveTo(UiRoot.Of(Node), keepPlace: false);
        Choices.Node.Active = true;
        var row = List.Cell!.Rect!.Size.Y;
        var size = new Vector2(button.Size.X, row * Math.Min(Options.Count, MostRows) + List.Node.Rect!.OffsetMin.Y - List.Node.Rect.OffsetMax.Y);
        Box.Size = size;
        // Below the button, or above it where the screen ends.
        var bottom = low.Y - 4 - size.Y >= 0 ? low.Y - 4 - size.Y : high.Y + 4;
        Box.Node.WorldPosition = new Vector3(new Vector2(low.X, bottom) + size * Box.Pivot, 0);
        List.SetCount(Options.Count);
        List.MoveTo(_index);
        App.Current.Pointers.Focus = this;
    }

    public void Close()
    {
        if (!IsOpen) return;
        Choices.Node.Active = false;
        Choices.Node.MoveTo(_home, keepPlace: false);
        _home = null;
        if (App.Current.Pointers.Focus == this) App.Current.Pointers.Focus = null;
    }

    void IKeyboardTarget.KeyDown(Keys key)
    {
        if (key == Keys.Escape) Close();
    }

    void IKeyboardTarget.Type(string text) { }

    void IKeyboardTarget.Compose(string text, int at) { }

    void IKeyboardTarget.Blur() { }

    protected override void Created()
    {
        Choices.Node.Active = false;
        Choices.Clicked += Close;
        if (Node.Get<Button>() is { } button) button.Clicked += Open;
        List.Fill = Write;
    }

    protected override void Deactivated() => Close();

    void Write(int index, Node cell)
    {
        cell.Find("Text")!.Get<Text>()!.Value = Options[index];
        var toggle = cell.Get<Toggle>()!;
        toggle.On = index == _index;
        toggle.Clicked += () =>
        {
            Close();
            Set(index, notify: true);
        };
    }
}
