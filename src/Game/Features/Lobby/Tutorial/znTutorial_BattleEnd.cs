namespace Wardens.Game;

/// <summary>Asks the player for a name when he first comes to the lobby.</summary>
public sealed class znTutorial_BattleEnd : znTutorial
{
    protected override void AddSteps()
    {
        AddInit("Nickname", OpenNickname, () =>
        {
            if (!znUIManager.Instance.IsPopupShow()) Next();
        });
        // Whose name could not be kept is asked again the next time.
        AddInit("End", () =>
        {
            if (znAccountManager.Instance.nickName.Length > 0) EndDoneSave(true);
            else End();
        });
    }

    /// <summary>The box stands above the cover.</summary>
    static void OpenNickname() =>
        znUIManager.Instance.CreatePopup("UINickName")?.Node.MoveTo(znUIManager.Instance.GetNode(znUINode.Tutorial), keepPlace: true);
}
