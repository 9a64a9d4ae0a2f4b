using System.Globalization;
using Microsoft.Xna.Framework.Input;

namespace Wardens.Engine;

/// <summary>A line that the player writes. While it has the focus, all keys belong to it.</summary>
/// <remarks>Its nodes are Text, Hint (shown while nothing is written), Caret and Selection, all on one node that moves in the field.</remarks>
public sealed class TextField : Control, IKeyboardTarget, IPress, IDrag
{
    [Child] Text Text = null!, Hint = null!;
    [Child] Rect Caret = null!, Selection = null!;

    string _value = "", _composed = "";
    // The selection reaches from one to the other.
    int _caret, _anchor;
    // Place of the caret in the unfinished text of an input method.
    int _composedAt;
    double _since;

    /// <summary>Setting it raises no event; <see cref="Set"/> can.</summary>
    public string Value
    {
        get => _value;
        set => Set(value);
    }

    /// <summary>The most letters that it takes; 0 sets no limit.</summary>
    public int Limit { get; set; }

    public bool Focused => App.Current.Pointers.Focus == this;

    /// <summary>The player wrote something, or code did with <c>notify</c>.</summary>
    public event Action<string>? Changed;

    /// <summary>Enter was struck.</summary>
    public event Action<string>? Submitted;

    public void Set(string value, bool notify = false)
    {
        value = Shortened(string.Concat(value.Where(letter => !char.IsControl(letter))), Limit);
        if (_value == value) return;
        _value = value;
        _caret = _anchor = Math.Min(_caret, value.Length);
        if (IsCreated) Show();
        if (notify) Changed?.Invoke(value);
    }

    /// <summary>Takes the keys, with all of the text selected.</summary>
    public void Focus()
    {
        App.Current.Pointers.Focus = this;
        (_anchor, _caret) = (0, _value.Length);
        Show();
    }

    public void Down(Pointer pointer)
    {
        if (!InteractableInTree) return;
        App.Current.Pointers.Focus = this;
        CommitComposition();
        MoveTo(IndexAt(pointer.Position), App.Current.Input.IsEitherHeld(Keys.LeftShift, Keys.RightShift));
    }

    public void Up(Pointer pointer) { }

    public void DragBegin(Pointer pointer) { }

    public void Drag(Pointer pointer)
    {
        if (Focused) MoveTo(IndexAt(pointer.Position), select: true);
    }

    public void DragEnd(Pointer pointer) { }

    void IKeyboardTarget.Type(string text)
    {
        _composed = "";
        Write(text);
    }

    void IKeyboardTarget.Compose(string text, int at)
    {
        if (text.Length > 0 && _caret != _anchor) Write("");
        _composed = text;
        _composedAt = at < 0 ? text.Length : Math.Min(at, text.Length);
        Show();
    }

    void IKeyboardTarget.Blur()
    {
        CommitComposition();
        if (!IsDestroyed) Show();
    }

    void IKeyboardTarget.KeyDown(Keys key)
    {
        // The keys belong to the input method until its text is done.
        if (_composed.Length > 0) return;
        var input = App.Current.Input;
        var select = input.IsEitherHeld(Keys.LeftShift, Keys.RightShift);
        if (input.IsEitherHeld(Keys.LeftControl, Keys.RightControl))
        {
            switch (key)
            {
                case Keys.A: (_anchor, _caret) = (0, _value.Length); Show(); break;
                case Keys.C or Keys.X when _caret != _anchor:
                    input.Clipboard = _value[Math.Min(_caret, _anchor)..Math.Max(_caret, _anchor)];
                    if (key == Keys.X) Write("");
                    break;
                case Keys.V: Write(input.Clipboard); break;
            }
            return;
        }
        switch (key)
        {
            case Keys.Left: MoveTo(select || _caret == _anchor ? PreviousIndex(_caret) : Math.Min(_caret, _anchor), select); break;
            case Keys.Right: MoveTo(select || _caret == _anchor ? NextIndex(_caret) : Math.Max(_caret, _anchor), select); break;
            case Keys.Home: MoveTo(0, select); break;
            case Keys.End: MoveTo(_value.Length, select); break;
            case Keys.Back: Erase(PreviousIndex(_caret)); break;
            case Keys.Delete: Erase(NextIndex(_caret)); break;
            case Keys.Escape: App.Current.Pointers.Focus = null; break;
            case Keys.Enter: Submitted?.Invoke(_value); break;
        }
    }

    internal override void Animate()
    {
        if (!Focused) return;
        // The caret blinks: half a second on, half a second off.
        var seen = (App.Current.Clock.RealNow - _since) % 1 < 0.5;
        if (Caret.Node.Active != seen) Caret.Node.Active = seen;
    }

    protected override void Created() => Show();

    protected override void Show()
    {
        if (Text is null || Hint is null || Caret is null || Selection is null) return;
        var (from, to) = (Math.Min(_caret, _anchor), Math.Max(_caret, _anchor));
        // The unfinished text of an input method stands at the caret in another colour.
        Text.Value = _composed.Length == 0 ? Text.Escape(_value)
            : $"{Text.Escape(_value[.._caret])}<color=#FFB454>{Text.Escape(_composed)}</color>{Text.Escape(_value[_caret..])}";
        Hint.Node.Active = _value.Length + _composed.Length == 0;
        var (start, end) = (Text.PlaceOf(from), Text.PlaceOf(to + (_composed.Length > 0 ? _composedAt : 0)));
        var focused = Focused;
        Selection.Node.Active = focused && from != to;
        Selection.Size = Selection.Size with { X = end - start };
        Selection.Place = Selection.Place with { X = (start + end) / 2 };
        var caret = _composed.Length > 0 || _caret == to ? end : start;
        Caret.Place = Caret.Place with { X = caret };
        Caret.Node.Active = focused;
        _since = App.Current.Clock.RealNow;
        if (Caret.ParentRect is not { ParentRect: { } room } line) return;
        // A long line moves so that the caret stays in sight, and leaves no gap at its end.
        var free = room.Size.X - Caret.Size.X;
        var shift = Math.Clamp(line.Place.X, -caret, Math.Max(-caret, free - caret));
        line.Place = line.Place with { X = Math.Clamp(shift, Math.Min(0, free - Text.PlaceOf(int.MaxValue)), 0) };
        if (focused) App.Current.Input.Caret = Box.Of(Caret.FromLocal(Caret.Local.Min), Caret.Size);
    }

    /// <summary>Writes in place of the selection, as much as there is room for.</summary>
    void Write(string text)
    {
        var (from, to) = (Math.Min(_caret, _anchor), Math.Max(_caret, _anchor));
        var rest = _value.Remove(from, to - from);
        text = string.Concat(text.Where(letter => !char.IsControl(letter)));
        if (Limit > 0) text = Shortened(text, Math.Max(0, Limit - new StringInfo(rest).LengthInTextElements), isRoom: true);
        _caret = _anchor = from + text.Length;
        var changed = from != to || text.Length > 0;
        _value = rest.Insert(from, text);
        Show();
        if (changed) Changed?.Invoke(_value);
    }

    /// <summary>Takes over unfinished text: a player who presses elsewhere, such as on "OK", or goes to another window means all that the field shows.</summary>
    void CommitComposition()
    {
        if (_composed.Length == 0) return;
        var composed = _composed;
        _composed = "";
        App.Current.Input.CommitComposition(composed);
        Write(composed);
    }

    void Erase(int to)
    {
        if (_caret == _anchor) _anchor = to;
        if (_caret != _anchor) Write("");
    }

    void MoveTo(int index, bool select)
    {
        _caret = index;
        if (!select) _anchor = index;
        Show();
    }

    int IndexAt(Vector2 position) => Math.Min(_value.Length, Text.IndexAt(Text.Node.Rect!.ToLocal(position).X - Text.Node.Rect.Local.Min.X));

    // What a reader takes for one letter can be several characters.
    int NextIndex(int index) => index >= _value.Length ? index : index + StringInfo.GetNextTextElementLength(_value, index);

    int PreviousIndex(int index)
    {
        var before = 0;
        for (var next = 0; next < index; next = NextIndex(next)) before = next;
        return before;
    }

    static string Shortened(string text, int letters, bool isRoom = false)
    {
        if (letters <= 0) return isRoom ? "" : text;
        var info = new StringInfo(text);
        return info.LengthInTextElements <= letters ? text : info.SubstringByTextElements(0, letters);
    }
}
