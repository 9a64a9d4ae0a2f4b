using System.Globalization;
using System.Text.Json;

namespace Wardens.Game;

public sealed partial class znAccountManager
{
    /// <summary>Real seconds after which a service that does not answer counts as failed.</summary>
    const float ServiceTimeout = 20;

    int _attempt;

    public bool isFirstLogin => checkLoginType == znLoginType.None;

    /// <summary>A sign-in is on its way.</summary>
    public bool isLogining { get; private set; }

    static string CultureName => $"{GameHost.Services.Device.Language}-{GameHost.Services.Device.Region}".TrimEnd('-');

    /// <summary>Finds out how the player signed in last, and drops a sign-in that is still under way.</summary>
    public void Init()
    {
        _attempt++;
        isLogining = false;
        checkLoginType = znHostedSignIn.Instance.isBeforeLoginCheck();
    }

    /// <summary>Signs the player in and opens the account; a new player gets one.</summary>
    /// <param name="failed">Called with the reason if the sign-in fails.</param>
    public void Login(znLoginType type, Action cb, Action<string> failed)
    {
        if (isLogining) return;
        isLogining = true;
        var attempt = ++_attempt;
        znCoroutineRunner.SetCoroutine(ServiceTimeout, () => End("no answer"), real_time: true);
        znHostedSignIn.Instance.SignIn(type, answer =>
        {
            if (attempt != _attempt) return;
            if (answer.Failed)
            {
                End(answer.Error);
                return;
            }
            checkLoginType = type;
            OpenAccount(type, answer.Value!, End);
        });

        void End(string? error)
        {
            // What is answered too late does not count.
            if (attempt != _attempt) return;
            _attempt++;
            isLogining = false;
            if (error is null)
            {
                if (CheckBlock(znBlockType.Connect)) cb();
                return;
            }
            data = null;
            Log.Warning($"Nobody could be signed in as {type}: {error}");
            failed(error);
        }
    }

    /// <summary>Renames the player.</summary>
    public void SetNickname(string name)
    {
        if (data is null) return;
        data.nickName = name;
        Save();
    }

    public void Save() => znFBManager.Instance.login.SaveUserInfo(data!);

    /// <summary>Deletes the account with its save, the player's messages and his places in the rankings, and frees his name.</summary>
    public void Delete(Action done)
    {
        znLocalServer.Instance.DBDelete();
        znRankingManager.Instance.RemovePlayer();
        znFBManager.Instance.login.reference.Set([znLoginDB.UserNode, accountID], null);
        data!.nickName = Player.profileIntroduce = "";
        znVirtualServerManager.instance.SendSyncAccount((int)znServerDeckType.Profile, []);
        znFBManager.Instance.community.Leave(() =>
        {
            GameHost.Services.File?.Wipe();
            done();
        });
        znCoroutineRunner.SetCoroutine(ServiceTimeout, done, real_time: true);
    }

    /// <summary>Reads the account with its blocks, or creates it. Calls done with the error, or null.</summary>
    void OpenAccount(znLoginType type, string uid, Action<string?> done)
    {
        var attempt = _attempt;
        znFBManager.Instance.login.reference.Get([znLoginDB.UserNode, uid], answer =>
        {
            if (attempt != _attempt) return;
            try
            {
                if (!answer.Failed) SetInfo(uid, type, answer.Value);
            }
            catch (JsonException fault)
            {
                answer = new(null, $"{znLoginDB.UserNode} {uid}: {fault.Message}");
            }
            if (answer.Failed) done(answer.Error);
            else znLocalServer.Instance.db_blockInfo.UpdateBlockInfo(() => done(null));
        });
    }

    void SetInfo(string uid, znLoginType type, string? json)
    {
        var gateway = znLocalServer.Instance.db_gateway;
        if (json is null)
        {
            data = new()
            {
                accountID = uid, loginType = type, gameID = znGlobalObject.GenerateID64().ToString(CultureInfo.InvariantCulture),
                cultureName = CultureName, admin = GameHost.Settings.IsForMakers,
            };
            gateway.NewUser(data);
            return;
        }
        data = SavedJson.Read<znAccountData>(json);
        gateway.InitGameDB(data.gatewayIndex);
        if (AddCulture(data, CultureName)) Save();
    }

    /// <summary>Notes the language of a device among those that the account was used with; false when it is known.</summary>
    internal static bool AddCulture(znAccountData account, string culture)
    {
        if (account.cultureName.Replace(" ", "").Split(',').Contains(culture)) return false;
        account.cultureName += account.cultureName.Length == 0 ? culture : $",{culture}";
        return true;
    }
}
