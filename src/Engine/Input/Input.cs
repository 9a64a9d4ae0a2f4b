using Microsoft.Xna.Framework.Input;

namespace Wardens.Engine;

/// <summary>One pointer, its wheel and the keys. The window and the tests feed it in the same way, and its state stays the same for a whole frame.</summary>
public sealed class Input
{
    readonly List<Event> _arrived = [];
    readonly HashSet<Keys> _held = [], _pressedKeys = [];

    // Keys that were held when the event now being handled came in: on a slow machine, Ctrl can go up in the same frame in which V is struck.
    readonly HashSet<Keys> _heldAtEvent = [];
    string _clipboard = "", _committedText = "";

    // The key that leaves a text field must not also close the screen.
    bool _takenAtStart;
    bool _isHandedOn, _isAway;

    internal enum Kind { Move, Press, Release, Scroll, KeyDown, KeyUp, Text, Compose, LeaveWindow }

    internal readonly record struct Event(Kind Kind, Vector2 Position = default, float Amount = 0, Keys Key = default, string Text = "");

    /// <summary>Where the pointer is, in units of the interface.</summary>
    public Vector2 Position { get; private set; }

    /// <summary>The button is held down.</summary>
    public bool IsDown { get; private set; }

    /// <summary>The button went down in this frame.</summary>
    public bool WasPressed { get; private set; }

    /// <summary>The button went up in this frame.</summary>
    public bool WasReleased { get; private set; }

    /// <summary>Notches of the wheel in this frame, up positive.</summary>
    public float Wheel { get; private set; }

    /// <summary>The pointer was over the interface when the frame began, and counts as such until it ends.</summary>
    public bool OverUi { get; internal set; }

    /// <summary>True while the game responds to the player: an event is being handled, or a key went down in this frame.</summary>
    public bool IsHandlingInput => _isHandedOn || _pressedKeys.Count > 0;

    /// <summary>A text field has the focus: the keys belong to it alone.</summary>
    internal bool KeysTaken
    {
        get => field || _takenAtStart;
        set;
    }

    /// <summary>The clipboard of the desktop, or one of its own without a window.</summary>
    public string Clipboard
    {
        get => SystemClipboard is { } desktop ? desktop.Get() : _clipboard;
        set
        {
            _clipboard = value;
            SystemClipboard?.Set(value);
        }
    }

    internal (Func<string> Get, Action<string> Set)? SystemClipboard { get; set; }

    /// <summary>Whether either key is held, even while a text field has the focus; for the field itself.</summary>
    internal bool IsEitherHeld(Keys key, Keys other) => _heldAtEvent.Contains(key) || _heldAtEvent.Contains(other);

    /// <summary>Where text is being written; an input method shows its choices there.</summary>
    internal Box? Caret { get; set; }

    /// <summary>The input method must drop its unfinished text.</summary>
    internal bool MustDropComposition { get; set; }

    /// <summary>A field has written the unfinished text of the input method, which must now drop it.</summary>
    internal void CommitComposition(string text) => (MustDropComposition, _committedText) = (true, text);

    /// <summary>Whether the key went down in this frame. Never while a new screen waits for its pictures, because the player still sees the old one.</summary>
    public bool WasKeyPressed(Keys key) => !KeysTaken && _pressedKeys.Contains(key) && App.Current.Renderer.IsSeen;

    public void Move(Vector2 to)
    {
        // A mouse reports up to a thousand steps a second: only the last one counts.
        if (_arrived is [.., { Kind: Kind.Move }]) _arrived.RemoveAt(_arrived.Count - 1);
        _arrived.Add(new Event(Kind.Move, to));
    }

    public void Press() => _arrived.Add(new Event(Kind.Press));

    public void Release() => _arrived.Add(new Event(Kind.Release));

    public void Scroll(float notches) => _arrived.Add(new Event(Kind.Scroll, Amount: notches));

    public void PressKey(Keys key)
    {
        // Without a window manager, no event tells that the player is back.
        _isAway = false;
        _arrived.Add(new Event(Kind.KeyDown, Key: key));
    }

    public void ReleaseKey(Keys key) => _arrived.Add(new Event(Kind.KeyUp, Key: key));

    /// <summary>Finished text from the keyboard or an input method, which makes Chinese letters of several keys.</summary>
    public void Type(string text)
    {
        if (!_isAway) _arrived.Add(new Event(Kind.Text, Text: text));
    }

    /// <summary>The unfinished text of an input method, and the index of the caret in it; below 0 for its end.</summary>
    public void Compose(string text, int at = -1)
    {
        if (_isAway) return;
        // Only the last one counts: unfinished text that was dropped since can still arrive when a field gets the focus, and would replace the selection.
        if (_arrived is [.., { Kind: Kind.Compose }]) _arrived.RemoveAt(_arrived.Count - 1);
        _arrived.Add(new Event(Kind.Compose, Amount: at, Text: text));
    }

    /// <summary>The player goes to another window. What an input method says from now on is about text that the field has already taken.</summary>
    public void LeaveWindow()
    {
        _arrived.Add(new Event(Kind.LeaveWindow));
        _isAway = true;
    }

    /// <summary>The player is back, and the keys go to the same field as before.</summary>
    public void ReturnToWindow() => _isAway = false;

    /// <summary>Takes what arrived since the last frame, then hands each event on in order.</summary>
    internal void Read(Action<Event> handle, Action read)
    {
        _takenAtStart = false;
        _takenAtStart = KeysTaken;
        WasPressed = WasReleased = false;
        Wheel = 0;
        _pressedKeys.Clear();
        foreach (var e in _arrived)
        {
            switch (e.Kind)
            {
                case Kind.Move: Position = e.Position; break;
                case Kind.Press: IsDown = WasPressed = true; break;
                case Kind.Release: (IsDown, WasReleased) = (false, true); break;
                case Kind.Scroll: Wheel += e.Amount; break;
                case Kind.KeyDown: if (_held.Add(e.Key)) _pressedKeys.Add(e.Key); break;
                case Kind.KeyUp: _held.Remove(e.Key); break;
            }
        }
        read();
        _isHandedOn = true;
        for (var i = 0; i < _arrived.Count; i++)
        {
            var e = _arrived[i];
            if (e.Kind == Kind.KeyDown) _heldAtEvent.Add(e.Key);
            else if (e.Kind == Kind.KeyUp) _heldAtEvent.Remove(e.Key);
            if (!RepeatsCommittedText(e)) handle(e);
        }
        _isHandedOn = false;
        _arrived.Clear();
    }

    /// <summary>Whether an event repeats text that a field has already written. Some input methods still write unfinished text that they were told to drop.</summary>
    bool RepeatsCommittedText(Event e)
    {
        // The player is writing again, perhaps the same text, and that must count.
        if (e.Kind == Kind.KeyDown && Caret is not null || e.Kind == Kind.Compose && e.Text.Length > 0) _committedText = "";
        if (e.Kind != Kind.Text || !_committedText.StartsWith(e.Text, StringComparison.Ordinal)) return false;
        // A long text comes in pieces.
        _committedText = _committedText[e.Text.Length..];
        return true;
    }
}
