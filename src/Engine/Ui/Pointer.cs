namespace Wardens.Engine;

/// <summary>What a control learns of the pointer, in units of the interface.</summary>
/// <param name="Pressed">Where the button went down.</param>
/// <param name="Moved">How far it came since the last event.</param>
/// <param name="Dragged">What is being dragged.</param>
public readonly record struct Pointer(Vector2 Position, Vector2 Pressed, Vector2 Moved, Node? Dragged);

/// <summary>Hears when it is pressed and let go.</summary>
public interface IPress
{
    void Down(Pointer pointer);
    void Up(Pointer pointer);
}

/// <summary>Hears a press that was let go on it.</summary>
public interface IClick
{
    void Click(Pointer pointer);
}

/// <summary>Changes what it shows in one place, as a list's cell does, or comes up by itself. A press does not count for what the player cannot have seen yet.</summary>
public interface IChanging
{
    /// <summary>Since when the player can have seen what stands there now, in real seconds.</summary>
    double SeenSince { get; }
}

/// <summary>Can be dragged; a press below it that moves away belongs to it.</summary>
public interface IDrag
{
    void DragBegin(Pointer pointer);
    void Drag(Pointer pointer);
    void DragEnd(Pointer pointer);

    /// <summary>Whether it wants a drag in this direction; else it goes to something above.</summary>
    bool CanDrag(Vector2 way) => true;
}

/// <summary>Takes what is dropped on it.</summary>
public interface IDrop
{
    void Drop(Pointer pointer);
}

/// <summary>Hears the wheel.</summary>
public interface IWheel
{
    void Wheel(Pointer pointer, float notches);
}

/// <summary>Gets the keys while it has the focus.</summary>
public interface IKeyboardTarget
{
    void KeyDown(Microsoft.Xna.Framework.Input.Keys key);
    void Type(string text);
    void Compose(string text, int at);
    void Blur();
}
