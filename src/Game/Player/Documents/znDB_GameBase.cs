using System.Text.Json;

namespace Wardens.Game;

/// <summary>The documents of a player, which are saved under these names.</summary>
public enum znDBType
{
    Account, Player, Leader, Item, Rune, Skill, WorldMap, BattleDeck, Battle, Contents, Quest, Library, BattlePass, Portrait, SubQuest,
    RequestBoard, Shop, SpecialWeapon, Costume, Artifact, AttendPass, CommonPass, RelayShop, ExChange, VIP, PurchaseEvent, Count
}

/// <summary>
/// A part of the player's save: its public fields are stored. At a login the local server runs each step for all documents before the next one:
/// InitProcess, FollowTables, PostProcess, LoadPostProcessAffter. So a hook can rely on what earlier steps have done in every document.
/// </summary>
public abstract class znDB_GameBase
{
    /// <summary>True until the first login is complete.</summary>
    public bool isFirst = true;

    public string gameID = "";
    public znDBType type;

    /// <summary>Saved records that have no table row at present, by the list that they belong to.</summary>
    public Dictionary<string, List<JsonElement>> resting = [];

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

    /// <summary>Fills a new player's document with what depends on other documents.</summary>
    public virtual void FirstLoginLoadPostProcess()
    {
    }

    /// <summary>Brings the lists in line with their tables; see <see cref="Follow"/>.</summary>
    public virtual void FollowTables()
    {
    }

    /// <summary>Removes references to things that the player does not have, and starts the counting of quests.</summary>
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

    /// <summary>Brings a list in line with its table: each row gets a record.
    /// A record whose row is missing rests in the save, out of sight, until the row is back. True when anything has changed and was saved.</summary>
    /// <param name="field">The field of the document in which the list stands.</param>
    /// <param name="make">Makes the record of a row; null for a row that needs none.</param>
    /// <param name="part">Tells the lists of one field apart.</param>
    /// <param name="isKept">False for records that begin anew after a while anyway: they are deleted when their row is missing.</param>
    /// <param name="resting">Where records without a row rest; by default in the document itself.</param>
    internal bool Follow<T, TRow>(string field, List<T> records, Func<T, int> key, IEnumerable<TRow> rows, Func<TRow, int> rowKey, Func<TRow, T?> make,
        object? part = null, bool isKept = true, Dictionary<string, List<JsonElement>>? resting = null) where T : class
    {
        resting ??= this.resting;
        var place = part is null ? field : $"{field} {part}";
        // The usual case. It has to be quick, because some lists are checked every minute.
        if (!resting.ContainsKey(place) && IsInLine()) return false;
        var open = rows.DistinctBy(rowKey).ToList();
        var order = open.Select(rowKey).Index().ToDictionary(row => row.Item, row => row.Index);
        var rested = resting.GetValueOrDefault(place, []).ConvertAll(record => SavedJson.Read<T>(record.GetRawText()));

        var have = records.Concat(rested).Where(HasRow).ToList();
        var missing = order.Keys.Except(have.Select(key)).ToHashSet();
        have.AddRange(open.Where(row => missing.Contains(rowKey(row))).Select(make).OfType<T>());
        var left = records.Concat(rested).Where(record => !HasRow(record) && isKept).ToList();
        if (have.Count == records.Count && records.TrueForAll(HasRow) && left.Count == rested.Count) return false;

        // If every row has a record, the records follow the order of the rows; otherwise they stay in the order in which they came.
        records.ReplaceWith(have.Count == order.Count ? [.. have.OrderBy(record => order[key(record)])] : have);
        resting.Remove(place);
        if (left.Count > 0) resting[place] = left.ConvertAll(record => JsonSerializer.Deserialize<JsonElement>(SavedJson.Write(record)));
        SaveData1s(field);
        SaveData1s(nameof(resting));
        return true;

        bool HasRow(T record) => order.ContainsKey(key(record));

        bool IsInLine()
        {
            using var row = rows.GetEnumerator();
            foreach (var record in records)
                if (!row.MoveNext() || rowKey(row.Current) != key(record)) return false;
            return !row.MoveNext();
        }
    }

    /// <summary>Keeps a level between 1 and the last one of its table. A higher level rests in the save until the table is as long again.</summary>
    /// <param name="field">The field of the document in which the level stands.</param>
    protected int FollowLevel(string field, int level, int last)
    {
        var place = $"{field} level";
        if (resting.Remove(place, out var rested)) level = Math.Max(level, rested[0].GetInt32());
        else if (level >= 1 && level <= last) return level;
        if (level > last) resting[place] = [JsonSerializer.SerializeToElement(level)];
        SaveData1s(field);
        SaveData1s(nameof(resting));
        return Math.Max(Math.Min(level, last), 1);
    }

    /// <summary>The rest of the path that leads from a group of dungeons or side quests to a cleared step.</summary>
    protected static object[] PathOf(ContentsProgress group, int key, znContentsClearInfoParam clear)
    {
        var contents = group.GetContentsInfo(key)!;
        return [nameof(group.contentsList), contents, nameof(contents.clearList), clear];
    }
}
