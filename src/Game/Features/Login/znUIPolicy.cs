namespace Wardens.Game;

/// <summary>Asks once, before the first sign-in, whether the player agrees to the terms. There is no way around it but out of the game.</summary>
public sealed class znUIPolicy : znUIPopup
{
    const string Policy_Agree = "Policy_Agree";

    [Child] Toggle tg_Policy, tg_Privacy;

    public static bool IsAgreed => znSecurePrefs.Get(Policy_Agree, false);

    bool agreeAll => tg_Policy.On && tg_Privacy.On;

    public override bool OnBack()
    {
        Ui.AskGameText("GT_GameQuit", znGlobalObject.Quit);
        return true;
    }

    [Button("TouchClose")]
    void IgnoreOutsideClick()
    {
    }

    [Button("BtnQuitGame")]
    void QuitGame() => OnBack();

    [Button("BtnStart")]
    void Agree()
    {
        if (agreeAll) PolicyAgree();
        else Ui.AskGameText("GT_Agree_All_Message", PolicyAgree);
    }

    [Button("BtnShowPolicy")]
    void ShowPolicy() => WebPages.Terms();

    [Button("BtnShowPrivacy")]
    void ShowPrivacy() => WebPages.Privacy();

    void PolicyAgree()
    {
        znSecurePrefs.Set(Policy_Agree, true);
        Close();
    }
}
