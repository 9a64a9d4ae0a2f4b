namespace Wardens.Game;

/// <summary>A question with one or two answers.</summary>
public class znUIMessageBox : znUIPopup
{
    [Child] Text Text;
    [Child] Button BTN_Cancel, BTN_OK;
    [Child] Node? BTN_Danger;

    Action? _cb_ok, _cb_cancel;

    /// <summary>The box of the popup below, which would stick out behind this one.</summary>
    Veil? _below;

    internal string message => Text.Value;

    /// <summary>True when the player's answer leads to an action.</summary>
    internal bool isAsking => (_cb_ok ?? _cb_cancel) is not null;

    /// <summary>Asks; without an answer to "cancel" there is no button for it.</summary>
    /// <param name="danger">Text key of a red button that replaces "OK" and says what it does. The Enter key does not press it.</param>
    public void Show(string message, Action? cb_ok, Action? cb_cancel, string? danger = null)
    {
        Text.Value = message;
        BTN_Cancel.Node.Active = cb_cancel is not null;
        (_cb_ok, _cb_cancel) = (cb_ok, cb_cancel);
        SetDanger(danger);
        // The player must not go on writing in a text field below.
        App.Current.Pointers.Focus = null;
        Node.Active = true;
        Node.Index = int.MaxValue;
        Uncover();
        _below = Ui.CurPopup<znUIPopup>()?.Node.Children.FirstOrDefault(static part => part.Name == "Box")?.GetOrAdd<Veil>();
        if (_below) _below.Opacity = 0;
    }

    protected override void Deactivated()
    {
        base.Deactivated();
        Uncover();
    }

    void Uncover()
    {
        if (_below) _below.Opacity = 1;
        _below = null;
    }

    void SetDanger(string? answer)
    {
        if (!BTN_Danger) return;
        BTN_Danger.Active = answer is not null;
        BTN_OK.Node.Active = answer is null;
        if (answer is not null) BTN_Danger.GetAll<Text>()[0].Key = answer;
    }

    /// <summary>The Enter key says yes, except to what is gone for good.</summary>
    internal void Enter()
    {
        // A frame later, so that the same press does not also go on in a dialog below.
        if (BTN_OK.Node.Active) NextFrame(Ok);
    }

    /// <summary>Going back means no, or yes where nothing else can be said.</summary>
    public override void Close() => Answer(_cb_cancel ?? _cb_ok);

    [Button("BTN_OK"), Button("BTN_Danger", Optional = true)]
    protected void Ok() => Answer(_cb_ok);

    [Button("BTN_Cancel")]
    protected void Cancel() => Answer(_cb_cancel);

    // A click beside the box does not close it.
    [Button("TouchClose")]
    void IgnoreOutsideClick()
    {
    }

    /// <summary>The box is gone before the answer runs, which may ask the next question.</summary>
    protected void Answer(Action? answer)
    {
        (_cb_ok, _cb_cancel) = (null, null);
        znGlobalObject.getInstance().ForceMoveClear(true);
        ShowUI(false);
        answer?.Invoke();
        Ui.AskNext();
    }
}
