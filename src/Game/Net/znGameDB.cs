namespace Wardens.Game;

/// <summary>Identifies the running game that a player is signed in with.</summary>
public sealed class znDeviceInfo
{
    public string deviceID = "";
}

/// <summary>The database with the players' documents. It tells a game when its player has gone on in another one.</summary>
public sealed class znGameDB : znFirebaseDBBase
{
    /// <summary>The node that holds a <see cref="znDeviceInfo"/> for each player.</summary>
    internal const string LoginNode = "LAST_LOGIN_CHECK";

    IDisposable? DataRef_LAST_LOGIN_CHECK;

    /// <summary>Identifies this running game. Two on the same device differ as well.</summary>
    static string ThisGame => $"{GameHost.Services.Device.Id} {GameHost.Services.Device.RunId}";

    /// <summary>Notes that the player is here now, and watches whether he turns up elsewhere.</summary>
    public void SaveDeviceInfo()
    {
        Clear();
        string[] path = [LoginNode, znAccountManager.Instance.gameID];
        reference.Set(path, SavedJson.Write(new znDeviceInfo { deviceID = ThisGame }));
        DataRef_LAST_LOGIN_CHECK = reference.Listen(path, Change.Value, LastLoginCheckChanged);
    }

    public override void Clear()
    {
        DataRef_LAST_LOGIN_CHECK?.Dispose();
        DataRef_LAST_LOGIN_CHECK = null;
    }

    void LastLoginCheckChanged(Entry change)
    {
        if (change.Json is null || SavedJson.Read<znDeviceInfo>(change.Json).deviceID == ThisGame) return;
        Clear();
        Ui.ImmutabilityMessageBoxGameText("GT_Error_OtherConnect", znGlobalObject.Quit, isQuit: true);
        znFBManager.Instance.duplicateLogin = true;
    }
}
