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
        AddInit("End", Cancel);
    }

    /// <summary>Whoever has no name after all is asked again the next time.</summary>
    public override void Cancel()
    {
        if (znAccountManager.Instance.nickName.Length > 0) base.Cancel();
        else End();
    }

    /// <summary>The box stands above the cover.</summary>
    void OpenNickname()
    {
        if (Ui.IsFade())
        {
            NotYet();
            return;
        }
        Ui.CreatePopup("UINickName")?.Node.MoveTo(Ui.GetNode(znUINode.Tutorial), keepPlace: true);
        Found();
    }
}
