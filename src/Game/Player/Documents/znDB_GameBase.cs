namespace Wardens.Game;

/// <summary>The documents of a player. The names stand in the database.</summary>
public enum znDBType
{
    Account, Player, Leader, Item, Rune, Skill, WorldMap, BattleDeck, Battle, Contents, Quest, Library, BattlePass, Portrait, SubQuest,
    RequestBoard, Shop, SpecialWeapon, Costume, Artifact, AttendPass, CommonPass, RelayShop, ExChange, VIP, PurchaseEvent, Count
}

/// <summary>
/// A part of what is saved of a player: its public fields. The local server calls the hooks, at a login in the order in which they stand here,
/// each for all documents before the next; what a hook needs is thus there already.
/// </summary>
public abstract class znDB_GameBase
{
    /// <summary>True until the first login is complete.</summary>
    public bool isFirst = true;

    public string gameID = "";
    public znDBType type;

    protected znLocalServer Server { get; private set; } = null!;

    /// <summary>Where the document stands in the database.</summary>
    internal IReadOnlyList<string> Place => znLocalServer.PlaceOf(type, gameID);

    /// <summary>Fills a new player's document.</summary>
    public virtual void FirstLogin()
    {
    }

    /// <summary>Runs after every load.</summary>
    public virtual void Init()
    {
    }

    /// <summary>Fills a new player's document with what needs the others.</summary>
    public virtual void FirstLoginLoadPostProcess()
    {
    }

    /// <summary>Brings the document in line with the game data.</summary>
    public virtual void LoadPostProcess()
    {
    }

    public virtual void LoadPostProcessAffter()
    {
    }

    public virtual void OnResetDaily()
    {
    }

    public virtual void OnResetWeekly()
    {
    }

    public virtual void OnResetWeekly2()
    {
    }

    public virtual void OnResetMonthly()
    {
    }

    internal void InitProcess(znLocalServer server)
    {
        Server = server;
        if (isFirst) FirstLogin();
        Init();
    }

    internal void PostProcess()
    {
        if (isFirst) FirstLoginLoadPostProcess();
        LoadPostProcess();
        if (!isFirst) return;
        isFirst = false;
        Save();
    }

    /// <summary>Writes the whole document.</summary>
    public void Save() => SaveDataNow();

    /// <summary>Writes a part of the document with this frame; for the path see <see cref="DocumentPart"/>.</summary>
    protected void SaveDataNow(params object[] path) => Server.AddUpdateDB(new(this, path), znDBSaveQueue.SAVE_NOW);

    /// <summary>Writes a part of the document with the frame in which the player hears of it, else within a second; for the path see <see cref="DocumentPart"/>.</summary>
    protected void SaveData1s(params object[] path) => Server.AddUpdateDB(new(this, path), znDBSaveQueue.SAVE_TIME_1);

    /// <summary>Adds a record for each row that has none, in the order of the rows, and drops those without a row if wanted. True when anything
    /// changed: the list is to be saved as a whole then.</summary>
    protected static bool Reconcile<T, TRow>(List<T> records, Func<T, int> key, IEnumerable<TRow> rows, Func<TRow, int> rowKey, Func<TRow, T> make,
        bool dropOrphans = false)
    {
        var before = records.Count;
        if (dropOrphans)
        {
            var rowKeys = rows.Select(rowKey).ToHashSet();
            records.RemoveAll(record => !rowKeys.Contains(key(record)));
        }
        var dropped = before - records.Count;
        var known = records.Select(key).ToHashSet();
        records.AddRange(rows.Where(row => known.Add(rowKey(row))).Select(make));
        return dropped > 0 || records.Count > before;
    }

    /// <summary>The rest of the path that leads from a group of dungeons or side quests to a cleared step.</summary>
    protected static object[] PathOf(ContentsProgress group, int key, znContentsClearInfoParam clear)
    {
        var contents = group.GetContentsInfo(key)!;
        return [nameof(group.contentsList), contents, nameof(contents.clearList), clear];
    }
}
