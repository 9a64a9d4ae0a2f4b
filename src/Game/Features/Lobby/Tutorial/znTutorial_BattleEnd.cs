namespace Wardens.Game;

/// <summary>Asks the player for a name when he first comes to the lobby.</summary>
public sealed class znTutorial_BattleEnd : znTutorial
{
    /// <summary>He sees the camp first.</summary>
    const float Quiet = 1;

    protected override void AddSteps()
    {
        AddInit("Nickname", OpenNickname, () =>
        {
            if (!Ui.IsPopupShow()) Next();
        }, Quiet);
        // Whose name could not be kept is asked again the next time.
        AddInit("End", () =>
        {
            if (znAccountManager.Instance.nickName.Length > 0) EndDoneSave(true);
            else End();
        });
    }

    /// <summary>The box stands above the cover.</summary>
    void OpenNickname()
    {
        if (Ui.IsFade()) NotYet();
        else Ui.CreatePopup("UINickName")?.Node.MoveTo(Ui.GetNode(znUINode.Tutorial), keepPlace: true);
    }
}
