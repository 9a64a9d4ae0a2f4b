namespace Wardens.Game;

/// <summary>Asks the player for a name when he first comes to the lobby.</summary>
public sealed class znTutorial_BattleEnd : znTutorial
{
    /// <summary>Seconds for which the player sees only the camp.</summary>
    const float Quiet = 1;

    protected override void AddSteps()
    {
        AddInit("Nickname", OpenNickname, () =>
        {
            if (!Ui.IsPopupShow()) Next();
        }, Quiet);
        AddInit("End", Cancel);
    }

    /// <summary>Without a name, nothing is saved, and the player is asked again next time.</summary>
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
            RetryStep();
            return;
        }
        Ui.CreatePopup("UINickName")?.Node.MoveTo(Ui.GetNode(znUINode.Tutorial), keepPlace: true);
        Found();
    }
}
