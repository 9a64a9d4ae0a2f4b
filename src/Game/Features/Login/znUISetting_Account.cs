/*
 * Shows the account and carries out what the player does with it: linking, signing out, deleting,
 * coupons and the language. Linking fills the page again, while signing out and deleting pass
 * through Leave and end the game. A change of language goes back to the title instead.
 */
namespace Wardens.Game;

/// <summary>Who plays, how to leave or to keep the account, the language, and the terms.</summary>
public sealed class znUISetting_Account : znUIBase
{
    [Child] Text TextUserID, LoginText;
    [Child] Image LoginLogo;
    [Child] Dropdown DropdownChangeLanguage;
    [Child] TextField InputFieldCoupon;
    [Child] Node Coupontem, UserID, BtnLinkGoogle, BtnLinkApple, BtnLogout, BtnDeleteAccount;

    static znAccountManager Account => znAccountManager.Instance;

    static List<znGlobalSupportLanguage> Languages => otherDataList.globalSupportLanguage;

    /// <summary>
    /// A language that is not in the list gives -1, which becomes 0, the first entry.
    /// </summary>
    static int CurrentLanguage => Math.Max(0, Languages.FindIndex(row => row.nationType == znRegionConfig.LANGUAGE_TYPE));

    public override void SetData()
    {
        // At the title the player may not be signed in yet.
        var type = Account.loaded ? Account.checkLoginType : znLoginType.None;
        // Only a guest can link, so the buttons vanish when SetData runs after a successful link.
        var isGuest = type == znLoginType.Guest;
        TextUserID.Value = $"{znGameText.GetText("GT_User_Id")} : {Account.accountID}";
        LoginText.Key = $"GT_Logined_{type}";
        UserID.Active = BtnLogout.Active = BtnDeleteAccount.Active = Account.loaded;
        Coupontem.Active = Account.loaded && !znConnectInfo.info.isEvaluation;
        BtnLinkGoogle.Active = isGuest && znHostedSignIn.Offers(znLoginType.Google);
        BtnLinkApple.Active = isGuest && znHostedSignIn.Offers(znLoginType.Apple);
        var logo = znGameUtil.GetLoginLogoIconStr(type);
        LoginLogo.Node.Active = logo.Length > 0;
        znAddressables.LoadImage(znGameUtil.CommonAtlas, logo, LoginLogo);
    }

    protected override void Created()
    {
        InputFieldCoupon.Submitted += _ => ConfirmCoupon();
        DropdownChangeLanguage.SetOptions(Languages.Select(row => row.nation));
        DropdownChangeLanguage.Index = CurrentLanguage;
        // Attached after the index is set, so that filling in the current language cannot ask the
        // player to confirm a change.
        DropdownChangeLanguage.Changed += ChangeLanguage;
    }

    [Button("BtnConfirmCoupon")]
    void ConfirmCoupon()
    {
        if (string.IsNullOrWhiteSpace(InputFieldCoupon.Value))
        {
            znGameMessageManager.Instance.SetGameText("GT_Coupon_Empty");
            return;
        }
        znCouponPacket.Request(InputFieldCoupon.Value);
        InputFieldCoupon.Value = "";
    }

    [Button("BtnCopy")]
    void Copy()
    {
        App.Current.Input.Clipboard = Account.accountID;
        znGameMessageManager.Instance.SetGameText("GT_Copy_Complete");
    }

    [Button("BtnLinkGoogle")]
    void LinkGoogle() => Link(znLoginType.Google, "GT_LinkingMessage");

    [Button("BtnLinkApple")]
    void LinkApple() => Link(znLoginType.Apple, "GT_Linking_Apple_Message");

    /// <summary>
    /// Signing out removes the stored id of the account, so a guest is asked with a text of his
    /// own.
    /// </summary>
    [Button("BtnLogout")]
    void Logout() => Ui.AskGameText(Account.checkLoginType == znLoginType.Guest ? "GT_LogoutMessage_Guest" : "GT_LogoutMessage",
        () => znHostedSignIn.Instance.SignOut(answer => Leave(answer, isDeleted: false)));

    [Button("BtnDeleteAccount")]
    void DeleteAccount() => Ui.AskDanger(znGameText.GetText("GT_DeleteAccountMessage"), "GT_Delete",
        () => znHostedSignIn.Instance.DeleteAccount(answer => Leave(answer, isDeleted: true)));

    [Button("BtnShowTerms")]
    void ShowTerms() => WebPages.Terms();

    [Button("BtnShowPrivacy")]
    void ShowPrivacy() => WebPages.Privacy();

    [Button("BtnShowCustomerService")]
    void ShowCustomerService() => WebPages.CustomerService();

    /// <summary>
    /// SetData runs only after a successful link; a failure is reported by znHostedSignIn and
    /// leaves the page as it was.
    /// </summary>
    void Link(znLoginType type, string text) => Ui.AskGameText(text, () => znHostedSignIn.Instance.Link(type, SetData));

    /// <summary>The game ends with the account, so that the next start begins at the sign-in.</summary>
    static void Leave(Answer<string> answer, bool isDeleted)
    {
        // Nothing has been given up at this point, so the game goes on and the player can try
        // again.
        if (answer.Failed)
        {
            Log.Warning($"The account stays as it is: {answer.Error}");
            Ui.MessageBox(znGameText.GetText("GT_Account_Failed", Disk.Trouble ?? answer.Error!));
            return;
        }
        if (!isDeleted)
        {
            znGlobalObject.Quit();
            return;
        }
        // Noted before the deletion, since that ends by quitting the game. Delete calls Quit when
        // the community has answered, or after its timeout if no answer comes.
        znAnalyticsManager.Instance.EventDataGameDeletion(Account.accountID);
        Account.Delete(znGlobalObject.Quit);
    }

    /// <summary>The new language begins at the title.</summary>
    void ChangeLanguage(int index)
    {
        // The options were made from Languages in the same order, so the index fits both. Nothing
        // is stored until the player confirms; if he declines, CurrentLanguage still gives the old
        // entry and the dropdown returns to it.
        var chosen = Languages[index].nationType;
        Ui.MessageBoxGameText("GT_LanguageChange", () =>
        {
            znRegionConfig.SetLocalLanguage(chosen.ToString());
            znSceneLoader.LoadLoginScene();
        }, () => DropdownChangeLanguage.Index = CurrentLanguage);
    }
}
