namespace Wardens.Game;

/// <summary>A question with one or two answers.</summary>
public sealed class znUIMessageBox : Component
{
    [Child] Text Text = null!;
    [Child] Button BTN_OK = null!;
    [Child] Button BTN_Cancel = null!;

    Action? _cb_ok, _cb_cancel;

    public void Show(string message, Action? cb_ok, Action? cb_cancel)
    {
        (_cb_ok, _cb_cancel) = (cb_ok, cb_cancel);
        Text.Value = message;
        BTN_Cancel.Node.Active = cb_cancel is not null;
        Node.Active = true;
        Node.Index = int.MaxValue;
    }

    protected override void Created()
    {
        BTN_OK.Clicked += () => Close(_cb_ok);
        BTN_Cancel.Clicked += () => Close(_cb_cancel);
    }

    void Close(Action? answer)
    {
        znGlobalObject.getInstance().ForceMoveClear(true);
        Node.Active = false;
        answer?.Invoke();
    }
}
