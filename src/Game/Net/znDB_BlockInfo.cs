namespace Wardens.Game;

/// <summary>What an account can be shut out of.</summary>
public enum znBlockType { None, Connect, Chat, Shop, Count }

/// <summary>What an account is shut out of; at most one entry of each kind.</summary>
public sealed class znBlockInfo
{
    public List<znBlockItem> list = [];

    public znBlockItem? Get(znBlockType type)
    {
        foreach (var item in list)
            if (item.type == type.ToString()) return item;
        return null;
    }
}

/// <summary>One thing that an account is shut out of, and the reason that the player is told.</summary>
public sealed class znBlockItem
{
    public string type = "", desc = "";
}

/// <summary>The blocks on accounts; they stand in the login database, where they can be read before anything else.</summary>
public sealed class znDB_BlockInfo
{
    const string Node = "blockInfo";

    IDisposable? _player;

    public znBlockInfo blockInfo { get; private set; } = new();

    /// <summary>Hears from now on what the player is shut out of, and calls back once that is known.</summary>
    public void UpdateBlockInfo(Action callback)
    {
        _player?.Dispose();
        Action? known = callback;
        _player = znFBManager.Instance.login.reference.Listen([Node, znAccountManager.Instance.accountID], Change.Value, change =>
        {
            blockInfo = Read(change.Json);
            known?.Invoke();
            known = null;
        });
    }

    public void GetBlockInfo(string accountID, Action<znBlockInfo> callback) => znFBManager.Instance.login.GetValue(
        json => callback(Read(json)), Node, accountID);

    /// <summary>Blocks an account, or changes the reason. Tells whether it was written.</summary>
    public void AddBlock(string accountID, znBlockType type, string desc, Action<bool>? callback = null) => GetBlockInfo(accountID, info =>
    {
        if (info.Get(type) is { } known) known.desc = desc;
        else info.list.Add(new() { type = type.ToString(), desc = desc });
        znFBManager.Instance.login.reference.Set([Node, accountID], SavedJson.Write(info), answer => callback?.Invoke(!answer.Failed));
    });

    static znBlockInfo Read(string? json) => json is null ? new() : SavedJson.Read<znBlockInfo>(json);
}
