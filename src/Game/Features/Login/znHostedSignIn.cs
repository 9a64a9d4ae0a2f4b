namespace Wardens.Game;

/// <summary>Signs players in through the service of this device, and remembers them, so that they are asked only once.</summary>
public sealed class znHostedSignIn : znSingleton<znHostedSignIn>
{
    /// <summary>Where the id of the last account of each kind is stored; the first one that is there counts.</summary>
    static readonly (znLoginType Type, string Key)[] Stored =
        [(znLoginType.Google, "GoogleIdToken"), (znLoginType.Apple, "FBAppleId"), (znLoginType.Guest, "GuestLogin")];

    static ISignIn Service => GameHost.Services.SignIn;

    /// <summary>Whether players can sign in this way here.</summary>
    public static bool Offers(znLoginType type) => Service.Providers.Contains(type.ToString());

    /// <summary>How the player signed in the last time; None for a new one.</summary>
    public znLoginType isBeforeLoginCheck() => Stored.FirstOrDefault(entry => Offers(entry.Type) && Load(entry.Type).Length > 0).Type;

    /// <summary>Answers with the id of the account. A known guest needs no service for that, unless the save has no such account,
    /// because it was copied from elsewhere or begins anew.</summary>
    public void SignIn(znLoginType type, Action<Answer<string>> done)
    {
        var known = Load(type);
        if (known.Length == 0) Ask();
        else if (type != znLoginType.Guest) Service.SignInSilently(answer => done(Keep(type, answer)));
        else znFBManager.Instance.login.reference.Get([znLoginDB.UserNode, known], account =>
        {
            if (account is { Failed: false, Value: null }) Ask();
            else done(new(known, account.Error));
        });

        void Ask() => Service.SignIn(type.ToString(), answer => done(Keep(type, answer)));
    }

    /// <summary>Links a guest's account to a provider, so that he can use it on other devices.</summary>
    public void Link(znLoginType type, Action linked) => Service.Link(type.ToString(), answer =>
    {
        if (answer.Failed)
        {
            Log.Warning($"The account was not linked to {type}: {answer.Error}");
            Ui.MessageBox(znGameText.GetText("GT_CreateLingking_Failure", answer.Error!));
            return;
        }
        Keep(type, answer);
        Clear(znLoginType.Guest);
        znAccountManager.Instance.checkLoginType = type;
        Ui.MessageBoxGameText("GT_CreateLingking_Success", linked);
    });

    public void SignOut(Action<Answer<string>> done) => Service.SignOut(answer => done(Forget(answer)));

    /// <summary>Gives the account up for good.</summary>
    public void DeleteAccount(Action<Answer<string>> done) => Service.Delete(answer => done(Forget(answer)));

    static Answer<string> Keep(znLoginType type, Answer<string> answer)
    {
        if (!answer.Failed) znSecurePrefs.Set(KeyOf(type), answer.Value!);
        else if (type != znLoginType.Guest) Clear(type);
        return answer;
    }

    static Answer<string> Forget(Answer<string> answer)
    {
        // A service that lost its records knows no account, and has nothing left to forget.
        if (answer.Failed && answer.Error != LocalSignIn.NobodySignedIn) return answer;
        Clear(znAccountManager.Instance.checkLoginType);
        znAccountManager.Instance.checkLoginType = znLoginType.None;
        return answer with { Error = null };
    }

    static string Load(znLoginType type) => znSecurePrefs.Get(KeyOf(type), out var id) ? id : "";

    static void Clear(znLoginType type) => znSecurePrefs.Delete(KeyOf(type));

    static string KeyOf(znLoginType type) => Array.Find(Stored, entry => entry.Type == type).Key;
}
