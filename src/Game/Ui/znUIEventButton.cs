namespace Wardens.Game;

/// <summary>Tells a screen, by a name, what happens to the control on its node.</summary>
public sealed class znUIEventButton : Component, IClick, IPress
{
    public Widget? eventReceiver { get; set; }

    public string eventName { get; set; } = "";

    /// <summary>What a switch says while it is on, and while it is off.</summary>
    public string? OnLabel { get; set; }

    public string? OffLabel { get; set; }

    bool IsAccepted => Node.Get<Control>() is not { InteractableInTree: false };

    /// <summary>Binds a control to a screen, and writes its label.</summary>
    /// <param name="eventName">The control's own name unless given.</param>
    public static znUIEventButton EventBind(Widget receiver, Node control, string? eventName = null, string? gameText = null)
    {
        // All that can be clicked is a control: it makes a sound, and can be switched off.
        if (control.Get<Control>() is null) control.Add<Button>();
        var bound = control.GetOrAdd<znUIEventButton>();
        (bound.Enabled, bound.eventReceiver, bound.eventName) = (true, receiver, eventName ?? control.Name);
        if (gameText is not null) control.GetAll<Text>().FirstOrDefault()?.Key = gameText;
        return bound;
    }

    public void Click(Pointer pointer)
    {
        if (!IsAccepted) return;
        if (Node.Get<Toggle>() is { } toggle && (toggle.On ? OnLabel : OffLabel) is { } label) Node.GetAll<Text>().FirstOrDefault()?.Key = label;
        if (eventReceiver) eventReceiver.Event_Click(eventName);
    }

    public void Down(Pointer pointer)
    {
        if (IsAccepted && eventReceiver) eventReceiver.Event_Down(eventName);
    }

    /// <summary>Hides what was explained while the button was held down, even if the button has been hidden or switched off meanwhile.</summary>
    public void Up(Pointer pointer)
    {
        if (eventReceiver) eventReceiver.Event_Up(eventName);
    }
}
