namespace Wardens.Game;

/// <summary>A question with one or two answers.</summary>
public class znUIMessageBox : znUIPopup
{
    [Child] Text Text;
    [Child] Button BTN_Cancel;

    Action? _cb_ok, _cb_cancel;

    /// <summary>Asks; without an answer to "cancel" there is no button for it.</summary>
    public void Show(string message, Action? cb_ok, Action? cb_cancel)
    {
        Text.Value = message;
        BTN_Cancel.Node.Active = cb_cancel is not null;
        (_cb_ok, _cb_cancel) = (cb_ok, cb_cancel);
        // Nobody writes on in a field that lies below.
        App.Current.Pointers.Focus = null;
        Node.Active = true;
        Node.Index = int.MaxValue;
    }

    /// <summary>Going back means no, or yes where nothing else can be said.</summary>
    public override void Close() => Answer(_cb_cancel ?? _cb_ok);

    [Button("BTN_OK")]
    internal void Ok() => Answer(_cb_ok);

    [Button("BTN_Cancel")]
    protected void Cancel() => Answer(_cb_cancel);

    // Only an answer leads on.
    [Button("TouchClose")]
    void Stay()
    {
    }

    /// <summary>The box is gone before the answer runs, which may ask the next question.</summary>
    protected void Answer(Action? answer)
    {
        (_cb_ok, _cb_cancel) = (null, null);
        znGlobalObject.getInstance().ForceMoveClear(true);
        ShowUI(false);
        answer?.Invoke();
    }
}
