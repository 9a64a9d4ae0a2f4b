/*
 * Mirrors the last entry of the community's chat list, redrawing it on ChatChanged while the
 * widget is active, and opens the chat on a click.
 */
namespace Wardens.Game;

/// <summary>The latest chat message, with a button that opens the chat.</summary>
public sealed class znUISimpleChat : Widget
{
    const int LongestName = 4, LongestMessage = 8;

    [Child] Text LastChatNickName;
    [Child] Text LastChatMessage;
    [Child] Node Quiet;

    static znCommunityDB Community => znFBManager.Instance.community;

    public void Refresh()
    {
        var last = Community.chatInfoList.LastOrDefault();
        // With no message or an empty name the label stays blank, so that no lone colon appears.
        LastChatNickName.Value = last is { nick_name.Length: > 0 } ? $"{Cut(last.nick_name, LongestName)} :" : "";
        LastChatMessage.Value = last is null ? "" : Cut(last.message, LongestMessage);
        Quiet.Active = last is null;
    }

    protected override void Created() => Ui.EnsureChat();

    protected override void Activated()
    {
        // Changes made while the widget was inactive did not reach it, hence the Refresh right
        // after subscribing.
        Community.ChatChanged += Refresh;
        Refresh();
    }

    protected override void Deactivated()
    {
        // Without this, each new activation would add one more Refresh per change.
        Community.ChatChanged -= Refresh;
        Ui.CloseChatting();
    }

    [Button("BtnChat")]
    void Chat() => Ui.SetChatting();

    /// <summary>Text from players is shown literally, without markup.</summary>
    static string Cut(string text, int most) => Text.Escape(znGameText.GetSubString(text, most, "…"));
}
